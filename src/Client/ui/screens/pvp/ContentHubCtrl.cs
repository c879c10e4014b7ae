/*
 * Builds the entry page of the leagues from the server's schedule and leads on to the page of the
 * chosen one. MakeContents gives each MainHubSlot its table row and click handler, and a click
 * goes through OnBtnSelectSlot to Enter, which waits for a due schedule before it changes the
 * page. Each banner other than next week's also runs its own stamina display while it is enabled,
 * reading the wallet without changing it.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The first page: the normal league, this week's special leagues and next week's.</summary>
public sealed class ContentHubCtrl : UIBaseCtrl
{
    public SceneObject root;
    public MainHubSlot[] mainHubSlot;
    public UIMyPVPDataInform myData;

    public void MakeContents(PvpScheduleRes res)
    {
        // The order must match mainHubSlot in the scene, since the two are paired by position:
        // normal league, this week, next week. A null row hides its banner.
        UTable_SpecialPVP?[] specialPVPList =
        [
            Tables.GetSpecialPVPTable(PVPInterMissionCtrl.NormalLeague),
            FirstOf(res.nowSchedule),
            FirstOf(res.nextSchedule),
        ];
        foreach (var (slot, row) in mainHubSlot.Zip(specialPVPList))
        {
            slot.MakeSlot(row);
            slot.selectBtn?.Clicked.Set(() => OnBtnSelectSlot(slot));
        }
        myData.Init();
    }

    /// <summary>
    /// One row stands for the whole group: the first in the table with this week's group number.
    /// </summary>
    static UTable_SpecialPVP? FirstOf(_PVP_SCHEDULE week) =>
        Tables.GetSpecialPVPTableList().Find(row => row.sp_league_group == week.LeagueGroup);

    public void Show() => root.SetActive(true);

    public override void Hide() => root.SetActive(false);

    public void OnBtnSelectSlot(MainHubSlot slot)
    {
        // Next week's league can be looked at but not entered.
        if (slot.currentWeekType == MainHubSlot.WeekType.Next)
            UISystemDialog.ShowSlideMessage(TextKey.SpecialPVPNextNoti);
        else if (slot.SpecilaPVPTable is { } row && PvpLobby.CurrentPVPType == EPVPPageType.ContentsHub)
            StartTask(Enter(slot, row));
    }

    /// <summary>Until this visit's answer is there, the banner may show last week's league.</summary>
    static IEnumerator Enter(MainHubSlot slot, UTable_SpecialPVP row)
    {
        while (PvpLobby.DueSchedule is { KeepWaiting: true })
            yield return null;
        // During the wait a new schedule may have put another league on this banner, or the player
        // may have left the page. The click then no longer means what was tapped and is dropped.
        if (slot.SpecilaPVPTable != row || PvpLobby.CurrentPVPType != EPVPPageType.ContentsHub)
            yield break;
        // Set before the page changes, so that the new page finds its league selected.
        Player.selectSpecialPVPTable = row;
        PvpLobby.ChangePVPPageType(row.IsSpecialPVP() ? EPVPPageType.SpecilLeagueList : EPVPPageType.NormalRankPage, row);
    }
}

/// <summary>The banner of the normal league or of a group of special ones, with the stamina that it takes.</summary>
public sealed class MainHubSlot : UIBaseCtrl
{
    public enum WeekType
    {
        None,
        Now,
        Next,
    }

    /// <summary>
    /// Seconds between two refreshes, a little under one because the countdown shows whole seconds.
    /// </summary>
    const double Tick = 0.96;

    public WeekType currentWeekType;
    public TextureWidget bgTexture;
    public Button helpBtn;
    public Button? selectBtn;
    public Label keyCountLabel,
        keyTimeLabel,
        titleLabel,
        descLabel;
    public SpecialPVPInformCtrl guide;

    public UTable_SpecialPVP? SpecilaPVPTable { get; private set; }

    /// <summary>Without a row the banner is hidden.</summary>
    public void MakeSlot(UTable_SpecialPVP? row)
    {
        // Stored even when null, as the click handlers look here to learn whether there is a
        // league.
        SpecilaPVPTable = row;
        Object.SetActive(row != null);
        if (row == null)
            return;
        helpBtn.Clicked.Set(OnBtnHelp);
        bgTexture.Picture = PictureOf(row.sp_banner_img_id);
        titleLabel.Text = Text(row.sp_banner_title_id);
        descLabel.Text = Text(row.sp_banner_subtitle_id);
    }

    public void OnBtnHelp()
    {
        if (SpecilaPVPTable is { } row)
            guide.OpenWindow(row);
    }

    public override void OnEnabled()
    {
        // Started anew on each enabling. Next week's banner shows no stamina and needs no task.
        if (currentWeekType != WeekType.Next)
            RestartTask(nameof(CorPVPStaminaTimer));
    }

    /// <summary>Only shows the wallet: the top bar adds the points that come due.</summary>
    IEnumerator CorPVPStaminaTimer()
    {
        var kind = currentWeekType == WeekType.Now ? EStaminaType.StaminaSpecialPVP : EStaminaType.Stamina_PVP;
        while (true)
        {
            RefreshStaminaValue(kind);
            yield return Wait.Seconds(Tick);
        }
    }

    void RefreshStaminaValue(EStaminaType kind)
    {
        var serverKind = UPlayerRsourceWallet.ServerKindOf(kind);
        var count = Player.playerWallet.GetStaminaCount(kind);
        var most = StaminaRules.Limit(Tables, serverKind, Account.userLevel);
        keyCountLabel.Text = $"{count:N0}/{most:N0}";
        // At 3 of 5 the time to the next point is shown; at 5 of 5, or above the limit, no point
        // is coming and the text is empty.
        if (count >= most)
            keyTimeLabel.Text = "";
        else
            RefreshStaminaTime(ProcessStaminaUp(kind, StaminaRules.Interval(Tables, serverKind) ?? TimeSpan.Zero));
    }

    /// <summary>
    /// With the last point at 12:00, an interval of 30 minutes and the time 12:10, 20 minutes are
    /// left. Without a start time the result is zero, which shows as no text.
    /// </summary>
    static TimeSpan ProcessStaminaUp(EStaminaType kind, TimeSpan interval) =>
        Player.playerWallet.GetStaminaTime(kind) is var since && since != default
            ? since + interval - Player.GetNowTime()
            : TimeSpan.Zero;

    /// <summary>
    /// Total minutes, so that hours are not lost: 1 hour, 5 minutes and 9 seconds read 65:09.
    /// </summary>
    void RefreshStaminaTime(TimeSpan left) =>
        keyTimeLabel.Text = left <= TimeSpan.Zero ? "" : $"{Text(TextKey.NextIn)} {(int)left.TotalMinutes:00}:{left.Seconds:00}";
}
