/*
 * Runs the lobby screen with its four tabs, its popups and the paged help. SetUp asks for the
 * guild first, and only when that is known does SwapView show a tab and let its controller fetch
 * the content. toggleType holds the tab that has been given its content; it keeps a lit tab from
 * loading twice and is emptied after a refusal so that any tab can be tried again. A task
 * refreshes the screen at each new day. OnDisabled drops the guild, so the next visit starts with
 * a new request.
 */
using System.Collections;
using System.Globalization;
using Kestrin.Client.Growth;
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Lobby;

/// <summary>The screen before the territory war: how it stands, past wars, rewards and the ranking.</summary>
public sealed class MainCtrl : UIScreenCtrl, IFollowsRefusals
{
    /// <summary>
    /// The values serve as indexes, so their order must match the arrays of roots and toggles and
    /// the list of handlers in InitComponent.
    /// </summary>
    public enum TOGGLE_TYPE
    {
        Information,
        History,
        Reward,
        Rank,
    }

    // Both by TOGGLE_TYPE.
    public SceneObject[] typeRoots;
    public Toggle[] typeToggles;
    public Label seasonLabel;
    public UnitCtrl unitCtrl;
    public InformationCtrl informationCtrl;
    public HistoryCtrl historyCtrl;
    public RewardCtrl rewardCtrl;
    public RankCtrl rankCtrl;
    public PopupCtrl popupCtrl;

    /// <summary>Nothing while no tab has been given its content.</summary>
    TOGGLE_TYPE? toggleType;

    public _GUILD? PlayerGuildInfo { get; private set; }
    public _GUILD_MEMBER? PlayerGuildMemberInfo { get; private set; }

    protected internal override int TitleKey => TextKey.TerritoryWar;
    protected override SceneName? UsualWayBack => SceneName.Guild;

    Action? IFollowsRefusals.Follow(ResultCode code) => GuildMainCtrl.AfterRefusal(code);

    protected override IEnumerator SetUp()
    {
        UGameStatices.UiCameraMulitTouch(false);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.guildDominion_BGM_ID);
        // Must come before the first view, since it hides all tabs and hooks up the toggles that
        // SwapView then lights.
        InitComponent();
        yield return FirstView(TOGGLE_TYPE.Information);
    }

    /// <summary>After a refusal the mask lifts all the same, so that the bar leads back and the tabs can ask again.</summary>
    IEnumerator FirstView(TOGGLE_TYPE tab)
    {
        yield return UGameProtocol.instance.Req_GuildInfo(Res_GuildInfo_Success, null);
        // The request has no handler for refusals; guild info that is still null is the sign that
        // it failed.
        if (PlayerGuildInfo != null)
            SwapView(tab);
        else
            AskAgainAtNextTouch();
    }

    /// <summary>When a tab was refused what it shows: all go out, since a touch on one that is lit does nothing.</summary>
    public void AskAgainAtNextTouch()
    {
        // With no current tab, OnToggle accepts a touch on any of them, also on the one that was
        // just refused.
        toggleType = null;
        foreach (var toggle in typeToggles)
            toggle.Value = false;
    }

    protected override void Run()
    {
        base.Run();
        RestartTask(nameof(KeepUpWithDays));
    }

    /// <summary>Each day brings other scores, and some a new season with another league. The first tab also asks in between.</summary>
    IEnumerator KeepUpWithDays()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            // Noted before the refresh, so that the rewards are redrawn only if the new answer has
            // changed the league.
            var league = RewardCtrl.OwnLeague;
            yield return informationCtrl.Refresh();
            if (toggleType == TOGGLE_TYPE.Rank)
                rankCtrl.SetContent();
            else if (toggleType == TOGGLE_TYPE.Reward && RewardCtrl.OwnLeague != league)
                rewardCtrl.ShowOwnLeague();
        }
    }

    void InitComponent()
    {
        // No tab has the index -1, so all roots stay hidden until SwapView picks one.
        ShowOnly(typeRoots, -1);
        seasonLabel.Text = "";
        Action[] handlers = [OnToggleInformation, OnToggleHistory, OnToggleReward, OnToggleRank];
        // Toggles and handlers are paired by position.
        foreach (var (toggle, handler) in typeToggles.Zip(handlers))
            toggle.Changed.Set(handler);
    }

    void Res_GuildInfo_Success(object inRes)
    {
        if (inRes is not GuildInfoRes answer)
            return;
        PlayerGuildInfo = answer.Guild;
        PlayerGuildMemberInfo = answer.GuildMember;
    }

    public void SwapView(TOGGLE_TYPE inToggleType)
    {
        toggleType = inToggleType;
        ShowOnly(typeRoots, (int)inToggleType);
        unitCtrl.HideUnit();
        Action setContent = inToggleType switch
        {
            TOGGLE_TYPE.Information => informationCtrl.SetContent,
            TOGGLE_TYPE.History => historyCtrl.SetContent,
            TOGGLE_TYPE.Reward => rewardCtrl.SetContent,
            _ => rankCtrl.SetContent,
        };
        setContent();
        // Lighting the toggle can call its handler. toggleType already holds this tab by now, so
        // OnToggle returns and the content isn't requested twice.
        typeToggles[(int)inToggleType].Value = true;
        if (inToggleType != TOGGLE_TYPE.Information)
            informationCtrl.StopCallState();
    }

    public void OnToggleInformation() => OnToggle(TOGGLE_TYPE.Information);

    public void OnToggleHistory() => OnToggle(TOGGLE_TYPE.History);

    public void OnToggleReward() => OnToggle(TOGGLE_TYPE.Reward);

    public void OnToggleRank() => OnToggle(TOGGLE_TYPE.Rank);

    /// <summary>
    /// A toggle going out reports a change too, so only one that is lit and not yet shown counts.
    /// If the guild is still unknown, it is requested again and this tab opens afterwards.
    /// </summary>
    void OnToggle(TOGGLE_TYPE tab)
    {
        if (!typeToggles[(int)tab].Value || toggleType == tab)
            return;
        if (PlayerGuildInfo != null)
            SwapView(tab);
        else
            RestartTask(nameof(FirstView), tab);
    }

    public void SetSeason(int inSeasonNumber)
    {
        // A season number without a row leaves the label as it was.
        if (Tables.GetDominionSeasonTableList().Find(row => row.season_number == inSeasonNumber) is not { } season)
            return;
        var form = DateForm.Day;
        // The format "O" accepts dates such as 2000-01-31 only. If either day can't be read, the
        // label is emptied instead of showing half a range.
        seasonLabel.Text =
            DateOnly.TryParseExact(season.season_start_day, "O", out var first)
            && DateOnly.TryParseExact(season.season_end_day, "O", out var last)
                ? $"{first.ToString(form, CultureInfo.InvariantCulture)} - {last.ToString(form, CultureInfo.InvariantCulture)}"
                : "";
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var toggle in typeToggles)
            toggle.Changed.Clear();
        // FirstView takes guild info that isn't null as success, so an old one must not last until
        // the next visit.
        PlayerGuildInfo = null;
        PlayerGuildMemberInfo = null;
    }
}

/// <summary>Opens the lobby's popups.</summary>
public sealed class PopupCtrl : UIBaseCtrl
{
    public enum TYPE
    {
        JoinConfirm,
        ContributionInfo,
    }

    public JoinConfirmCtrl joinConfirmCtrl;
    public ContributionInfoCtrl contributionCtrl;

    /// <param name="inObjects">For a contribution, the member's number.</param>
    public void OpenWindow(TYPE inType, params object[] inObjects)
    {
        // A contribution needs a long as its first object. With an int or with nothing at all the
        // pattern fails and no popup opens.
        if (inType == TYPE.JoinConfirm)
            joinConfirmCtrl.OpenWindow();
        else if (inType == TYPE.ContributionInfo && inObjects is [long userNo, ..])
            contributionCtrl.OpenWindow(userNo);
    }
}

/// <summary>How the war goes, on several pages with a dot for each.</summary>
public sealed class HelpPopupCtrl : UIPagedHelp
{
    public SceneObject gridDot;
    public Grid grid;

    readonly List<HelpPopupDotCtrl> dotList = [];

    /// <summary>
    /// Adds only the dots that are missing: five pages make five dots at the first opening and none
    /// at the next. They are made before the window opens, so that ShowPage has them to light.
    /// </summary>
    public new void Open()
    {
        while (dotList.Count < pages.Length)
            dotList.AddCell(grid.Object, gridDot);
        OpenWindow();
        grid.Reposition();
    }

    public override void ShowPage(int page)
    {
        base.ShowPage(page);
        // Dots and pages share their index from 0, so page 2 lights the third dot and puts out the
        // rest.
        foreach (var (index, dot) in dotList.Index())
            dot.UpdateIcon(index == page ? HelpPopupDotCtrl.ActiveType.Active : HelpPopupDotCtrl.ActiveType.NoneActive);
    }
}

public sealed class HelpPopupDotCtrl : Component
{
    public enum ActiveType
    {
        Active,
        NoneActive,
    }

    /// <summary>By <see cref="ActiveType"/>.</summary>
    public SceneObject[] iconSprite;

    public void UpdateIcon(ActiveType type) => ShowOnly(iconSprite, (int)type);
}
