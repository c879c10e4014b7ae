/*
 * Shows the guild's missions under three toggles, special ones for the whole guild and the
 * member's daily and weekly ones, and lets rewards be claimed and special missions exchanged.
 * Refresh hides the lists and starts a task that fetches everything in one request; Take builds
 * the rows, SetSubRoot shows the selected part and starts the countdown, and the countdown's end
 * leads back to Refresh. Daily and weekly rows share one list and one grid and are told apart by
 * their group, while special rows have their own. After a claim or an exchange the points are
 * updated from the answer without loading the missions again.
 */
using System.Collections;
using Kestrin.Client.Achievements;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>The tab of the missions: special ones for the whole guild, and the member's own of the day and the week.</summary>
public sealed class GuildQuestCtrl : GuildTabCtrl
{
    /// <summary>
    /// Used as indexes into subToggleArr, so the order has to match that array.
    /// </summary>
    public enum TOGGLE_TYPE
    {
        Special,
        Day,
        Week,
    }

    public SceneObject alarmMark,
        dayMark,
        weekMark;
    public Label contributionLabel;

    /// <summary>By <see cref="TOGGLE_TYPE"/>.</summary>
    public Toggle[] subToggleArr;
    public SceneObject preGuildAchieveItem,
        achieveRoot,
        preGuildSpecialItem,
        specialRoot;
    public Label achieveDescLabel,
        remainTimeLabel,
        specialGuildPointLabel,
        specialCountLabel,
        specialRefreshCostLabel;
    public Grid achieveGrid,
        specialGrid;

    readonly List<GuildSpecialSlotSpec> specialList = [];
    /// <summary>
    /// Not readonly like the list above, since SetSubRoot replaces it with a sorted copy.
    /// </summary>
    List<GuildAchieveSlotSpec> achieveList = [];
    TOGGLE_TYPE selectToggleType;

    /// <summary>The server's day on which the missions were asked for. A refused list isn't asked for again before the next one.</summary>
    DateTime listedDay;

    /// <summary>How many special missions may run at once.</summary>
    public int MaxProgressCount { get; private set; }

    static int RefreshCost => Tables.GetGuildTableValue(GUILD_VALUE.SPECIAL_QUEST_REFRESH_COST);

    protected override void Open()
    {
        selectToggleType = TOGGLE_TYPE.Special;
        guildMainCtrl.SwapGuildMemberChildRootView(GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildQuest);
        Refresh();
    }

    public void Refresh()
    {
        // Refresh is also called from outside the tab's opening, such as by the countdown or a
        // refused exchange, and must not start loading while another view is shown.
        if (guildMainCtrl.CurrentView != GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildQuest)
            return;
        achieveRoot.SetActive(false);
        specialRoot.SetActive(false);
        remainTimeLabel.Text = "";
        specialRefreshCostLabel.Text = $"{RefreshCost:N0}";
        SetAlarm();
        ReDrawRunningPlayerResource();
        // Ends a countdown or request still running from an earlier call, which would otherwise go
        // on beside the new one.
        StopAllTasks();
        StartTask(nameof(Req_GuildAchieveList));
    }

    IEnumerator Req_GuildAchieveList()
    {
        // Taken before the request, so if the day changes while waiting, the list still counts as
        // the former day's and the countdown treats it so.
        listedDay = DailyEvents.ServerDay;
        yield return Server.Req_GuildAchieveList(answer => Take((GuildAchieveListRes)answer), AskAgainAtNextTouch);
        SetSubRoot(selectToggleType);
    }

    void Take(GuildAchieveListRes answer)
    {
        // Set before the special rows are built, because MakeSpecialSlot ends by writing this
        // limit into the count label.
        MaxProgressCount = answer.MaxSpecialQuestCount;
        achieveList.DestroyCells();
        // Missions that the local table doesn't know are left out, as sorting, filtering and
        // claiming need the row's table data.
        foreach (var info in answer.listAchieveInfo.Where(info => Tables.GetAchieveTable(info.achieveId) != null))
        {
            var slot = achieveList.AddCell(achieveGrid.Object, preGuildAchieveItem);
            slot.MakeSlot(info);
            slot.rewardBtn.Clicked.Set(() => OnBtnReward(slot));
        }
        MakeSpecialSlot(answer.listSpecialQuestInfo);
        RenewAlarm();
    }

    /// <summary>Rewards that nobody fetched go with yesterday's missions.</summary>
    void RenewAlarm()
    {
        dayMark.SetActive(IsRewardWaiting(GuildAchieveSlotSpec.ACHIEVEMENT_TYPE.Day));
        weekMark.SetActive(IsRewardWaiting(GuildAchieveSlotSpec.ACHIEVEMENT_TYPE.Week));
        // The flag is shared through the player, and SetAlarm reads it, so it is set first. In
        // Refresh, SetAlarm runs before the answer and shows the last known state.
        Player.achieveManager.isNoticeLobbyGuild = dayMark.ActiveSelf || weekMark.ActiveSelf;
        SetAlarm();
    }

    bool IsRewardWaiting(GuildAchieveSlotSpec.ACHIEVEMENT_TYPE group) =>
        achieveList.Exists(row =>
            row.LocalData.achieve_group_id == (int)group && row.currentProgressType == GuildAchieveSlotSpec.PROGRESS_TYPE.Reward
        );

    public void SetAlarm() => alarmMark.SetActive(Player.achieveManager.isNoticeLobbyGuild);

    public override void ReDrawRunningPlayerResource()
    {
        specialGuildPointLabel.Text = $"{OwnGuild.Point:N0}";
        contributionLabel.Text = $"{OwnMember.Point:N0}";
    }

    public void OnToggleSpecial() => OnToggle(TOGGLE_TYPE.Special);

    public void OnToggleDay() => OnToggle(TOGGLE_TYPE.Day);

    public void OnToggleWeek() => OnToggle(TOGGLE_TYPE.Week);

    void OnToggle(TOGGLE_TYPE type)
    {
        if (subToggleArr[(int)type].Value && type != selectToggleType)
            SetSubRoot(type);
    }

    /// <summary>
    /// Has to run after the rows are built, and again whenever they change, since it also sorts and
    /// filters them. It doesn't load anything, so changing the toggle costs no request.
    /// </summary>
    void SetSubRoot(TOGGLE_TYPE type)
    {
        selectToggleType = type;
        specialRoot.SetActive(type == TOGGLE_TYPE.Special);
        achieveRoot.SetActive(type != TOGGLE_TYPE.Special);
        if (type == TOGGLE_TYPE.Special)
        {
            LayOut(specialGrid);
            SetSpecialCount();
        }
        else
        {
            var isWeek = type == TOGGLE_TYPE.Week;
            var group = isWeek ? GuildAchieveSlotSpec.ACHIEVEMENT_TYPE.Week : GuildAchieveSlotSpec.ACHIEVEMENT_TYPE.Day;
            // Sorts the day's and the week's rows together; the next line then shows only those of
            // the wanted group.
            achieveList = [.. achieveList.OrderBy(slot => slot.sortOrderNo)];
            ShowSome(achieveList, achieveGrid, slot => slot.LocalData.achieve_group_id == (int)group);
            achieveDescLabel.Text = Text(isWeek ? TextKey.Guild_Quest_Week_Desc : TextKey.Guild_Quest_Day_Desc);
        }
        subToggleArr[(int)type].Value = true;
        // Restarted each time, because the task reads on starting whether it has to count to the
        // end of the day or of the week.
        RestartTask(nameof(Cor_CheckRemainTime));
    }

    IEnumerator Cor_CheckRemainTime()
    {
        yield return GoalProgress.CountDown(remainTimeLabel, selectToggleType == TOGGLE_TYPE.Week, listedDay);
        Refresh();
    }

    // --- the member's own missions ---

    void OnBtnReward(GuildAchieveSlotSpec slot)
    {
        var report = new ClaimReport();
        Server.Req_AchieveReward([slot.LocalData.id], answer => Claimed((AchieveRewardRes)answer, slot, report), null);
    }

    void Claimed(AchieveRewardRes answer, GuildAchieveSlotSpec slot, ClaimReport report)
    {
        report.Send(answer);
        // Without a member record, or with one that has no position, the guild's totals and the
        // stored member stay untouched.
        if (answer.guildMemberInfo is { Position: not eGuildPosition.None } member)
        {
            // The answer holds no guild record. The guild gets the mission's points, and as many as its member.
            var earned = Math.Max(0, member.Point - OwnMember.Point);
            // With 100 points before, 130 in the answer and 50 guild points for the mission,
            // earned is 30: the guild gains 80 points and 30 experience. A lower total in the
            // answer counts as 0. The member's record is replaced only afterwards, as the
            // difference needs the old one.
            OwnGuild.Point += slot.LocalData.guild_point + earned;
            OwnGuild.Exp += earned;
            guildMainCtrl.PlayerGuildInInfo = member;
        }
        // Rows named in the answer are refilled, not rebuilt, so their button handlers stay; the
        // others keep their state.
        foreach (var row in achieveList)
            if (answer.listAchieveInfo.Find(info => info.achieveId == row.LocalData.id) is { } info)
                row.MakeSlot(info);
        RenewAlarm();
        // Sorts and filters again, since a refilled row may now belong in another place.
        SetSubRoot(selectToggleType);
        RunningSceneInPlayerResourceUpdate();
        OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildQuestResult, slot);
    }

    // --- special missions ---

    public void MakeSpecialSlot(List<_SPECIAL_QUEST_INFO> quests)
    {
        // Running missions come first, then those with the larger Qty, then the smaller id. A
        // running one with Qty 3 therefore stands before an idle one with Qty 9.
        specialList.DestroyCells();
        var ordered = quests
            .OrderByDescending(quest => quest.IsActive)
            .ThenByDescending(quest => quest.Qty)
            .ThenBy(quest => quest.QuestId);
        foreach (var quest in ordered.Where(quest => Tables.GetQuestTable(quest.QuestId) != null))
            specialList.AddCell(specialGrid.Object, preGuildSpecialItem).MakeSlot(quest, guildMainCtrl);
        LayOut(specialGrid);
        SetSpecialCount();
    }

    /// <summary>
    /// Counts the rows, so a mission left out for want of table data isn't counted either.
    /// </summary>
    public int GetCurrentIngSpecialCount() => specialList.Count(slot => slot.SpecialQuestInfo.IsActive);

    public void SetSpecialCount() =>
        specialCountLabel.Text = $"{Text(TextKey.Special_Quest_Count)} : {GetCurrentIngSpecialCount()} / {MaxProgressCount}";

    public void OnBtnSpecialRefresh()
    {
        if (!guildMainCtrl.CheckOfficer())
            return;
        // If every row is running there is nothing left to exchange, for example 3 of 3; an empty
        // list ends here too, as 0 of 0. Only then are the points checked, so the player learns
        // the first reason that applies.
        if (GetCurrentIngSpecialCount() >= specialList.Count)
            Toast(TextKey.Cant_Refresh_Quest);
        else if (guildMainCtrl.HasGuildPoints(RefreshCost))
            Server.Req_SpecialQuestChange(answer => Exchanged((SpecialQuestChangeRes)answer), Refresh);
    }

    void Exchanged(SpecialQuestChangeRes answer)
    {
        // Logged before the guild's points are overwritten, as it needs both totals: going from
        // 5000 to 4700 logs 5000, 300 and 4700.
        KestrinLogAPI.GuildQuestReset([
            .. Logged(OwnGuild),
            OwnGuild.Point,
            OwnGuild.Point - answer.GuildPoint,
            answer.GuildPoint,
        ]);
        OwnGuild.Point = answer.GuildPoint;
        MakeSpecialSlot(answer.QuestInfo);
        RunningSceneInPlayerResourceUpdate();
    }

    public override void OnDisabled()
    {
        MaxProgressCount = 0;
        // The rows don't outlast the tab; the next opening builds them again through Refresh.
        achieveList.DestroyCells();
        specialList.DestroyCells();
    }
}

/// <summary>What a claimed mission has brought.</summary>
public sealed class GuildQuestResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public AchievePopupItem item;

    /// <summary>
    /// Takes its icon and texts from the mission's table data, which the claim doesn't change, so
    /// it doesn't matter that the row was refilled just before.
    /// </summary>
    public void OpenWindow(GuildAchieveSlotSpec slot)
    {
        Open();
        item.Init(slot.LocalData.achieve_reward_icon, slot.LocalData);
    }
}
