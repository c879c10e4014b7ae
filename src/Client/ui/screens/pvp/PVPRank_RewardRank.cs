/*
 * Fills the reward tab of a league's page, with daily, weekly league and rank lines for the normal
 * league, and missions, leagues and ranks for a special one. Answers are stored when they arrive,
 * even while the tab is hidden, and ShowRewardTab builds the lines from them. The two special
 * lists fetch for themselves each time they are chosen, then hand the answer back to
 * PVPRank_RewardRank, whose new mark depends on it. IsSpecial and SpecialLeague, read anew on each
 * call, decide which kind applies.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The third tab: what matches, leagues and ranks bring. Its object stays active while the page is hidden.</summary>
public sealed class PVPRank_RewardRank : UIBaseCtrl
{
    /// <summary>
    /// The values are indexes into subRootObj, grid and toggle, so their order must match those
    /// arrays and the handlers in Init. None is no valid index; it only says that no sub tab is
    /// remembered.
    /// </summary>
    public enum ERewardType
    {
        None = -1,
        Daily,
        WeeklyLeague,
        WeeklyRank,
        SpecialMission,
        SpecialLeague,
    }

    public SceneObject rootObj,
        newMarkMain;

    /// <summary>By <see cref="ERewardType"/>.</summary>
    public SceneObject[] subRootObj;
    public Grid[] grid;
    public Toggle[] toggle;

    /// <summary>The lines of the first three kinds.</summary>
    public SceneObject[] preRewardSlotItem;
    public Label participateCountLabel;
    public SpecialMissionRewardCtrl specialMissionCtrl;
    public SpecialLeagueRewardCtrl specialLeagueCtrl;

    readonly List<DailyRewardSlotSpec> dailyRewardSlotList = [];
    readonly List<WeeklyLeagueRewardSlotSpec> weeklyLeagueRewardAttachedList = [];
    readonly List<WeeklyRankRewardSlotSpec> rankRewardAttachedList = [];

    /// <summary>A line that is claimed says so in its record.</summary>
    List<_ACHIEVE_INFO> dailyRewardList = [],
        specialRewardList = [];
    ERewardType currentRewardType = ERewardType.None;

    public void Init()
    {
        HideRewardTab();
        ForgetSubTab();
        Bind(
            toggle,
            OnDailyToggle,
            OnWeeklyLeagueToggle,
            OnWeeklyRankToggle,
            specialMissionCtrl.OnSelect,
            specialLeagueCtrl.OnSelect
        );
    }

    /// <summary>
    /// The screen calls this when it turns to the hub, so a normal league opened from there starts
    /// on its daily rewards again.
    /// </summary>
    public void ForgetSubTab() => currentRewardType = ERewardType.None;

    public void SetDailRewardList(List<_ACHIEVE_INFO> list)
    {
        dailyRewardList = list;
        SetReadyToReward();
        // This answer also comes at the start of the screen and after midnight, when the tab may
        // be hidden. Then storing it is enough, since ShowRewardTab builds the lines anew.
        if (!rootObj.ActiveInHierarchy)
            return;
        CreateDailyRewardList();
        Arrange(grid[(int)ERewardType.Daily]);
    }

    public void SetSpecialRewardList(SpecialPvpAchieveRes answer)
    {
        specialRewardList = answer.listSpecialPvpAchieveList;
        SetReadyToReward();
    }

    /// <summary>
    /// Looks at the list of the current kind of league only, so it has to run again after either
    /// list is replaced.
    /// </summary>
    public void SetReadyToReward() => UpdateNewMark((IsSpecial ? specialRewardList : dailyRewardList).Exists(IsClaimable));

    public void UpdateNewMark(bool isShown) => newMarkMain.SetActive(isShown);

    public void ShowRewardTab()
    {
        rootObj.SetActive(true);
        CreateDailyRewardList();
        CreateWeeklyLeagueRewardList();
        CreateWeeklyRankRewardList();
        foreach (var (type, choice) in toggle.Index())
            choice.Object.SetActive(IsOffered((ERewardType)type));
        // A special league starts on its missions whatever was open before. A normal one returns
        // to the remembered sub tab if it has that tab: WeeklyRank stays, while SpecialMission or
        // None becomes Daily.
        var first =
            IsSpecial ? ERewardType.SpecialMission
            : IsOffered(currentRewardType) ? currentRewardType
            : ERewardType.Daily;
        Choose(toggle[(int)first]);
    }

    /// <summary>
    /// Ranks are offered in both kinds of league; None falls to the last case and gives false.
    /// </summary>
    static bool IsOffered(ERewardType type) =>
        type switch
        {
            ERewardType.Daily or ERewardType.WeeklyLeague => !IsSpecial,
            ERewardType.SpecialMission or ERewardType.SpecialLeague => IsSpecial,
            _ => type == ERewardType.WeeklyRank,
        };

    public void HideRewardTab() => rootObj.SetActive(false);

    public void OnDailyToggle() => SwapRewardView(ERewardType.Daily);

    public void OnWeeklyLeagueToggle() => SwapRewardView(ERewardType.WeeklyLeague);

    public void OnWeeklyRankToggle() => SwapRewardView(ERewardType.WeeklyRank);

    public void SwapRewardView(ERewardType type)
    {
        currentRewardType = type;
        ShowOnly(subRootObj, (int)type);
        Arrange(grid[(int)type]);
    }

    /// <summary>
    /// Works for the first three kinds only, as preRewardSlotItem has no entry for the special
    /// ones.
    /// </summary>
    T AddLine<T>(List<T> lines, ERewardType type)
        where T : Component => lines.AddCell(grid[(int)type].Object, preRewardSlotItem[(int)type]);

    void CreateDailyRewardList()
    {
        dailyRewardSlotList.DestroyCells();
        foreach (var record in dailyRewardList)
            AddLine(dailyRewardSlotList, ERewardType.Daily).MakeSlot(record);
        // The last record gives the progress and its line the goal, such as "3 / 10" for a qty of
        // 3 and a GetQty of 10. Each record has just added one line, so a last line exists
        // whenever a last record does.
        participateCountLabel.Text = dailyRewardList is [.., var last] ? $"{last.qty} / {dailyRewardSlotList[^1].GetQty()}" : "";
    }

    /// <summary>The highest league stands first.</summary>
    void CreateWeeklyLeagueRewardList()
    {
        weeklyLeagueRewardAttachedList.DestroyCells();
        foreach (var row in Tables.GetPVPTableList().Where(row => row.pvp_group == 0).Reverse())
            AddLine(weeklyLeagueRewardAttachedList, ERewardType.WeeklyLeague).MakeSlot(row);
    }

    void CreateWeeklyRankRewardList()
    {
        rankRewardAttachedList.DestroyCells();
        // The normal league has no SpecialLeague and takes rank group 0.
        var group = SpecialLeague?.pvp_rank_group_id ?? 0;
        foreach (var row in Tables.GetPvPRankTableList().Where(row => row.pvp_rank_group == group))
            AddLine(rankRewardAttachedList, ERewardType.WeeklyRank).MakeSlot(row);
    }
}

/// <summary>A list of a special league's achievements, which is fetched whenever it is chosen. What can be claimed stands first.</summary>
public abstract class SpecialRewardList : UIBaseCtrl
{
    public SceneObject preSlot;
    public Grid grid;

    readonly List<UIBaseCtrl> attachedList = [];
    /// <summary>
    /// Keeps a list from asking again while its answer is on the way. Success, failure and
    /// OnDisabled clear it; if one of them didn't, the list would stop refreshing.
    /// </summary>
    bool isServerRequestRun;

    protected abstract eAchieveGroupType Group { get; }
    protected abstract PVPRank_RewardRank.ERewardType View { get; }

    protected abstract int OrderOf(_ACHIEVE_INFO record);

    protected abstract void Fill(SceneObject line, _ACHIEVE_INFO record);

    public void OnSelect()
    {
        PvpLobby.pvpRank.rewardRank.SwapRewardView(View);
        // The view has already been swapped, so the earlier lines stay visible until the answer
        // replaces them.
        if (isServerRequestRun || SpecialLeague is not { } league)
            return;
        isServerRequestRun = true;
        // As DuePage, the request also holds up the screen's SetUp while it is still waiting for
        // its first page.
        PvpLobby.DuePage = Server.RequestSpecialPVPReward(
            answer => OnResponseRewardSuccess((SpecialPvpAchieveRes)answer),
            OnResponseRewardFail,
            LeagueOf(league)
        );
    }

    void OnResponseRewardSuccess(SpecialPvpAchieveRes answer)
    {
        isServerRequestRun = false;
        PvpLobby.pvpRank.rewardRank.SetSpecialRewardList(answer);
        MakeSlot(answer.listSpecialPvpAchieveList);
    }

    void OnResponseRewardFail() => isServerRequestRun = false;

    public void MakeSlot(List<_ACHIEVE_INFO> list)
    {
        attachedList.DestroyCells();
        // The answer holds achievements of more than one group, and each list keeps its own. A
        // record without a table row compares null with the group and drops out.
        var records = list.Where(record => Tables.GetAchieveTable(record.achieveId)?.achieve_group_id == (int)Group);
        // True sorts above false, so claimable records come first and OrderOf decides within each
        // half. Missions 10 and 11, not claimable, and 12, claimable, come out as 12, 10, 11.
        foreach (var record in records.OrderByDescending(IsClaimable).ThenBy(OrderOf))
            Fill(attachedList.AddCell(grid.Object, preSlot).Object, record);
        Arrange(grid);
    }

    /// <summary>
    /// Reads the lines and not the records, so it is false before the first answer and after
    /// OnDisabled.
    /// </summary>
    public bool IsReadyToReward() => attachedList.Exists(line => line.Below<RewardClaim>() is { IsReady: true });

    public override void OnDisabled()
    {
        isServerRequestRun = false;
        attachedList.DestroyCells();
    }
}

public sealed class SpecialMissionRewardCtrl : SpecialRewardList
{
    protected override eAchieveGroupType Group => eAchieveGroupType.SPECIAL_PVP_MISSION;
    protected override PVPRank_RewardRank.ERewardType View => PVPRank_RewardRank.ERewardType.SpecialMission;

    protected override int OrderOf(_ACHIEVE_INFO record) => record.achieveId;

    protected override void Fill(SceneObject line, _ACHIEVE_INFO record) => line.Get<DailyRewardSlotSpec>()?.MakeSlot(record);
}

public sealed class SpecialLeagueRewardCtrl : SpecialRewardList
{
    protected override eAchieveGroupType Group => eAchieveGroupType.SPECIAL_PVP_LEAGUE;
    protected override PVPRank_RewardRank.ERewardType View => PVPRank_RewardRank.ERewardType.SpecialLeague;

    /// <summary>
    /// Negated so that the highest league row comes first: rows 3 and 5 give -3 and -5, and 5
    /// leads. A record without a league row gets 0 and follows those with positive ids.
    /// </summary>
    protected override int OrderOf(_ACHIEVE_INFO record) => -(SpecialPVPLeagueRewardSlot.LeagueRowOf(record)?.id ?? 0);

    protected override void Fill(SceneObject line, _ACHIEVE_INFO record) =>
        line.Get<SpecialPVPLeagueRewardSlot>()?.MakeSlot(record);
}
