/*
 * Leads from the list of raid bosses to the start of a battle. Selecting the tab sets a difficulty
 * and asks for the list; the answer goes to the common menu and, while the tab is in sight,
 * becomes slots and figures. Choosing a boss first asks who is fighting it and then for the list
 * again, so that its page opens with fresh data. From there the next button leads to the team, and
 * the start button sends the request that loads the battle. Steps kept in the lobby data let the
 * player return to a boss or team left for another screen.
 */
using System.Collections;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.GuildRaid.MainCtrl;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GuildRaid;

/// <summary>The tab of the bosses, from their list into the battle. It stands on the tab's root.</summary>
public sealed class RaidCtrl : UIBaseCtrl, ITakesAnswer<StageGuildRaidPlayingUserRes>
{
    public MainCtrl screen;
    public RaidResultCtrl resultCtrl;

    /// <summary>A place and a figure for each boss of one difficulty.</summary>
    public Widget[] bossAttachPos;
    public FigureTexture[] bossModeling;
    public SceneObject bossInfoSlot;

    /// <summary>By <see cref="DIFFICULTY"/>.</summary>
    public Toggle[] difficultyToggle;
    public Button nextBtnTeamSetting,
        startRaid;

    /// <summary>
    /// Holds the bosses of the current difficulty alone. A slot's index is also that of its place
    /// and its figure.
    /// </summary>
    readonly List<BossInfoSlot> attachedBossInfoSlotList = [];
    /// <summary>
    /// True until the first answer after the tab was enabled has been handled; a kept boss is
    /// reopened just that once.
    /// </summary>
    bool isFirst = true;
    /// <summary>
    /// The player's cash before entering a stage, from which the spent amount is worked out.
    /// </summary>
    int logOldRuby;

    public DIFFICULTY difficulty { get; private set; } = DIFFICULTY.None;
    public StageGuildRaidListRes? RaidServerData { get; private set; }
    public BossInfoSlot? SelectBossInfoSlot { get; private set; }

    /// <summary>The list has been asked for and hasn't come yet.</summary>
    public bool IsRequesting { get; private set; }

    public override void OnCreated()
    {
        difficultyToggle[(int)DIFFICULTY.Normal].Changed.Set(OnToggleNormal);
        difficultyToggle[(int)DIFFICULTY.Hard].Changed.Set(OnToggleHard);
        difficultyToggle[(int)DIFFICULTY.Hell].Changed.Set(OnToggleHell);
        nextBtnTeamSetting.Clicked.Set(OnBtnNextToTeamSetting);
        startRaid.Clicked.Set(OnBtnStartRaid);
        UpdateNextBtn(StageReadyType.None);
    }

    public override void OnDisabled()
    {
        // Without a difficulty OnToggle ignores the toggles until OnSelect sets one again.
        difficulty = DIFFICULTY.None;
        isFirst = true;
        // An answer that is still out must not block the request made when the tab is opened
        // again.
        IsRequesting = false;
        logOldRuby = 0;
        RaidServerData = null;
        DestroyBosses();
    }

    public void OnSelect()
    {
        screen.UpdateContentsView(ContentsType.Raid);
        // The kept difficulty is read and cleared at once, so it counts for one opening; later
        // ones start with Normal.
        var kept = GetLobbyMenuData().CurrentGuildRaidDifficulty;
        GetLobbyMenuData().CurrentGuildRaidDifficulty = DIFFICULTY.None;
        SetDifficulty(kept == DIFFICULTY.None ? DIFFICULTY.Normal : kept);
    }

    public void OnToggleNormal() => OnToggle(DIFFICULTY.Normal);

    public void OnToggleHard() => OnToggle(DIFFICULTY.Hard);

    public void OnToggleHell() => OnToggle(DIFFICULTY.Hell);

    void OnToggle(DIFFICULTY level)
    {
        // Without a difficulty the tab isn't set up yet.
        if (difficultyToggle[(int)level].Value && difficulty != DIFFICULTY.None && difficulty != level)
            SetDifficulty(level);
    }

    public void SetDifficulty(DIFFICULTY chosen)
    {
        // Set before the toggle, so that a Changed raised by the next line finds the level already
        // current and doesn't come back here.
        difficulty = chosen;
        difficultyToggle[(int)chosen].Value = true;
        RequestGuildRaidInfo();
    }

    public void RequestGuildRaidInfo()
    {
        // One request is open at a time. A difficulty chosen meanwhile isn't lost: the answer
        // isn't bound to one, and MakeBossSlot filters it by the difficulty that is set when it
        // arrives.
        if (IsRequesting)
            return;
        IsRequesting = true;
        UGameProtocol.instance.RequestGuildRaidInfo(OnResponseRaidInfo, OnResponseRaidFail);
    }

    void OnResponseRaidInfo(object response)
    {
        var raid = (StageGuildRaidListRes)response;
        IsRequesting = false;
        if (raid.ShowRewardYN)
        {
            // The log must come before the points are added, since it works out the new total
            // itself. With 100 points and a reward of 50 it reports 100 and 150; after the
            // addition it would report 150 and 200.
            LogSeason(raid);
            Progress.ingameStartGuildIndividualPoint += raid.SeasonRewardGuildPoint;
            resultCtrl.OpenWindow(raid);
        }
        screen.commonMenuCtrl.UpdateRewardBox(raid.TotalStarCount);
        screen.commonMenuCtrl.UpdateTryCount();
        screen.commonMenuCtrl.UpdateEndTime(raid.SeasonEndDateTime);
        // The common menu above is renewed even when another tab or a boss page is in sight, but
        // slots are built just for a visible list.
        if (!Object.ActiveInHierarchy)
            return;
        RaidServerData = raid;
        MakeBossSlot();
        RestartTask(nameof(CorCheckCurrentView));
    }

    static void LogSeason(StageGuildRaidListRes raid) =>
        KestrinLogAPI.GetSuppressionResult(
            Progress.ingameStartGuildRaidGuildName,
            Progress.ingameStartGuildRaidGuildNo,
            Progress.ingameStartGuildRaidGuildLevel,
            raid.SeasonRewardStarCount,
            raid.SeasonRewardRank,
            raid.SeasonRewardGuildPoint,
            Progress.ingameStartGuildIndividualPoint,
            Progress.ingameStartGuildIndividualPoint + raid.SeasonRewardGuildPoint
        );

    void OnResponseRaidFail(object code)
    {
        IsRequesting = false;
        // While the season is being counted the screen is emptied, and closing the message leads
        // back to the guild.
        if (code is ResultCode.eGUILD_RAID_SEASON_CALCULATE_TIME)
        {
            UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.ErrorGuildRaidSeasonCalculateTime, OnGoBackGuild);
            screen.SetRaidResultView();
        }
        // This runs after a failure too, so that the kept boss and step are used or dropped
        // instead of waiting for a later list.
        if (Object.ActiveInHierarchy)
            RestartTask(nameof(CorCheckCurrentView));
    }

    public static void OnGoBackGuild() => Bar?.OnBtnBack();

    public void MakeBossSlot()
    {
        // The chosen slot is one of the cells destroyed here, so the selection has to go with
        // them.
        attachedBossInfoSlotList.DestroyCells();
        SelectBossInfoSlot = null;
        foreach (var boss in RaidServerData?.RaidStage ?? [])
        {
            // Skipped bosses add no slot, so the count is the next free place, without gaps.
            var index = attachedBossInfoSlotList.Count;
            var row = Tables.GetGuildRaidStageTableList().Find(row => row.stage_group_id == boss.StageGroupId);
            // Grades start at 1, so a difficulty of value 1 takes stages of grade 2. A boss
            // without a table row or stage row compares as null and is skipped as well, and so are
            // bosses for which no place is left.
            if (row?.GetStageEnterTable()?.stage_grade != (int)difficulty + 1 || index == bossAttachPos.Length)
                continue;
            var slot = attachedBossInfoSlotList.AddSlot(bossAttachPos[index], bossInfoSlot);
            slot.MakeSlot(boss, row!, bossModeling[index], this);
            slot.selectBtn.Clicked.Set(() => OnBtnSelectRaidBoss(slot));
        }
        // Figures are reused between lists. With five figures and three bosses the last two are
        // cleared, or they would still show bosses of the list before.
        foreach (var unused in bossModeling.Skip(attachedBossInfoSlotList.Count))
            unused.Clear();
    }

    public void UpdateBossModelingShow(bool isShown)
    {
        foreach (var figure in bossModeling)
            figure.Object.SetActive(isShown);
    }

    void DestroyBosses()
    {
        SelectBossInfoSlot = null;
        attachedBossInfoSlotList.DestroyCells();
        foreach (var figure in bossModeling)
            figure.Alive()?.Clear();
    }

    /// <summary>Opens the boss that the player has left for a hero's page, the shop or the statistics.</summary>
    IEnumerator CorCheckCurrentView()
    {
        // Later lists, such as those after a change of difficulty, must not open a boss by
        // themselves.
        if (!isFirst)
            yield break;
        isFirst = false;
        yield return null;
        var data = GetLobbyMenuData();
        // The search covers the slots of the current difficulty. The kept number is cleared right
        // after it, so it opens a boss at most once.
        var kept = attachedBossInfoSlotList.Find(slot => slot.ServerData.StageNo == data.CurrentGuildRaidBossStageNo);
        data.CurrentGuildRaidBossStageNo = 0;
        // Without its boss the kept step has no meaning, and left in place it would send the next
        // chosen boss straight to the team.
        if (kept == null)
            data.CurrentGuildRaidView = StageReadyType.None;
        else
            OnBtnSelectRaidBoss(kept);
    }

    public void OnBtnSelectRaidBoss(BossInfoSlot slot)
    {
        // Set before the request, because the answers work on this selection and not on a slot of
        // their own.
        SelectBossInfoSlot = slot;
        UGameProtocol.instance.RequestGuildRaidCheckPlaying(OnResponseCheckSuccess, OnResponseCheckFail, slot.StageEnterTable.id);
    }

    void OnResponseCheckSuccess(object response)
    {
        // The list may have been rebuilt while the answer was on its way, which clears the
        // selection; there is no page to open then.
        if (response is not StageGuildRaidPlayingUserRes answer || SelectBossInfoSlot == null)
            return;
        UpdatePlayUserInSelectSlot(answer.szPlayingUserName);
        // Another member may have fought it, or even brought it down, since the list came.
        UGameProtocol.instance.RequestGuildRaidInfo(OnResponseBossesAnew, OnResponseBossesAnewFail);
    }

    void OnResponseBossesAnew(object response)
    {
        var raid = (StageGuildRaidListRes)response;
        var boss = raid.RaidStage.Find(boss => boss.Id == SelectBossInfoSlot?.StageEnterTable.id);
        // A season that has ended, or a boss that is no longer in the list, can't be opened. The
        // answer is then handled like an ordinary list, which shows the result or rebuilds the
        // slots.
        if (raid.ShowRewardYN || boss == null)
        {
            ForgetTeamStep();
            OnResponseRaidInfo(raid);
            return;
        }
        // The result adds the battle's points to those that the guild has now.
        RaidServerData = raid;
        // The slot is renewed in place and not rebuilt, as a rebuild would drop the selection that
        // the page needs.
        SelectBossInfoSlot?.Renew(boss);
        ShowSelectedBoss();
    }

    void ShowSelectedBoss()
    {
        if (SelectBossInfoSlot == null)
            return;
        // The kept step is read before it is cleared. Clearing it makes it count for this opening
        // alone.
        var wasEditing = GetLobbyMenuData().CurrentGuildRaidView == StageReadyType.TeamSetting;
        GetLobbyMenuData().CurrentGuildRaidView = StageReadyType.None;
        screen.UpdateContentsCategory(ContentsCategory.StageInfoAndTeamSetting);
        if (wasEditing)
        {
            screen.UpdateStageInfoView(StageReadyType.TeamSetting);
            var list = screen.teamCtrl.ScrollUnitManage;
            // Sorting by raid use changes the order of the heroes, so the scroll position is saved
            // before and restored after it, and the returning player finds the list where it was.
            list.SaveCurrentScrollViewPos();
            list.SortBy(ESortType.RaidUseUnitDown);
            list.LoadCurrentScrollViewPos();
        }
        else
            screen.UpdateStageInfoView(StageReadyType.StageInfo);
        screen.raidInfoCtrl.UpdateBonusItem(SelectBossInfoSlot.StageEnterTable);
    }

    void OnResponseCheckFail(object code)
    {
        // The page isn't switched, so the list stays in sight and another boss can be chosen.
        SelectBossInfoSlot = null;
        ForgetTeamStep();
    }

    /// <summary>The season may have ended since the list came.</summary>
    void OnResponseBossesAnewFail(object code)
    {
        // First the choice is dropped as after a failed check, then the code is handled as for the
        // list, which includes the message while the season is counted.
        OnResponseCheckFail(code);
        OnResponseRaidFail(code);
    }

    /// <summary>Another member fights the chosen boss.</summary>
    public void Take(StageGuildRaidPlayingUserRes answer)
    {
        // The name is written into the chosen slot, so the list shows who is fighting, and no boss
        // page is opened.
        UpdatePlayUserInSelectSlot(answer.szPlayingUserName);
        ForgetTeamStep();
    }

    /// <summary>It was kept for this boss; the next one begins with its own page.</summary>
    static void ForgetTeamStep() => GetLobbyMenuData().CurrentGuildRaidView = StageReadyType.None;

    public void UpdatePlayUserInSelectSlot(string name)
    {
        // The two updates read the name from ServerData, so it has to be stored first. Without a
        // chosen slot all three lines do nothing.
        SelectBossInfoSlot?.ServerData.PlayingUserName = name;
        SelectBossInfoSlot?.UpdatePlayMark();
        SelectBossInfoSlot?.UpdatePlayUserName();
    }

    public void UpdateNextBtn(StageReadyType type)
    {
        // At most one of the two buttons is shown, and None hides both.
        nextBtnTeamSetting.Object.SetActive(type == StageReadyType.StageInfo);
        startRaid.Object.SetActive(type == StageReadyType.TeamSetting);
    }

    public void OnBtnNextToTeamSetting()
    {
        screen.UpdateStageInfoView(StageReadyType.TeamSetting);
        screen.teamCtrl.ScrollUnitManage.SortBy(ESortType.RaidUseUnitDown);
    }

    public void OnBtnStartRaid()
    {
        // Without a chosen boss there is no stage to enter. The stage is held in a local, so the
        // success handler doesn't depend on the selection still being there.
        if (SelectBossInfoSlot is not { StageEnterTable: var stage })
            return;
        // Read before the request, since entering may cost cash. If the wallet falls from 500 to
        // 450, OnSuccessEnterStage logs 50 as spent.
        logOldRuby = Player.playerWallet.GetUserReource(EWalletType.Cash);
        // A friend's hero from an earlier battle would come along.
        Player.joinFriendUnitData.ClearFollowInfo();
        UGameProtocol.instance.Req_StageEnterReq(
            () => OnSuccessEnterStage(stage),
            OnFailedEnterStage,
            stage.id,
            ESceneModeType.Scene_InGameRaid
        );
    }

    void OnSuccessEnterStage(UTable_StageEnter stage)
    {
        DestroyDontDestroyObject();
        // These values outlive the screen. The stage id is also what MainCtrl reads on the way
        // back to find the difficulty that was fought.
        Progress.firstStageSceneTableID = stage.id;
        Progress.ingameStartGuildRaidSuppressionPoint = RaidServerData?.SuppressionPoint ?? 0;
        Progress.ingameStartGuildRaidBuffTableIDList = screen.raidInfoCtrl.GetSelectedBonusEffectTableIdList();
        Progress.stageGroupID = Tables.GetStageGroupTable(stage.id)!.stage_thema_group_id;
        var spent = logOldRuby - Player.playerWallet.GetUserReource(EWalletType.Cash);
        SendGamePlayStartLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.RAID,
                UseStaminaType = EStaminaType.GuildRaid,
                StaminaCount = 1,
                StageId = stage.id,
                StageDifficult = stage.stage_grade,
                UseRuby = spent,
            }
        );
        // The progress values and the log are written before this point, while the raid's controls
        // can still be read for the bonuses and points.
        CommonSceneManager.Instance.HideScenes();
        Player.SetLoadingToNextScene(ESceneModeType.Scene_InGameStage, Tables.GetStageScene(stage.id)!.scene_file);
    }

    void OnFailedEnterStage(object code)
    {
        // Another member has brought the boss down in the meantime, so the player returns to the
        // list, which is asked for anew. Other codes leave the team page open.
        if (code is ResultCode.eGUILD_RAID_ALREADY_DIE_BOSS)
            screen.UpdateContentsCategory(ContentsCategory.Raid);
    }
}
