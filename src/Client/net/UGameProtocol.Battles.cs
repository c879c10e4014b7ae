/*
 * Collects battle state into the messages that open and close stages, dragon raids and festival
 * waves. Req_StageEnterReq refuses locally when the leader or the stamina is missing;
 * Req_StageClearReq later reads the scene data, the team and the running battle, so these must
 * still be in place when the end is reported. After a refusal by the server, the Confirm methods
 * sync the heroes and then leave through a Return method. ReportUnlocked stores an achievement
 * answer in a field, from which a coroutine works through it.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests that lead into battles and report their end: they gather what the player has at stake.</summary>
public sealed partial class UGameProtocol
{
    /// <summary>Drops of the festival's waves whose counts are reported: rubies, then gold.</summary>
    static readonly EDropItemEfficacyType[] bonusDrops = [(EDropItemEfficacyType)6, (EDropItemEfficacyType)5];

    /// <summary>
    /// Compared with stageGroupID in Req_StageClearReq. Suppression points and the boss's remaining
    /// health are sent for this group alone and are 0 for other stages.
    /// </summary>
    const int GuildRaidStages = 300000;

    /// <summary>
    /// The two local refusals differ for the caller: without a leader only a message is shown and
    /// neither callback runs, while too little stamina calls failure with a result code.
    /// </summary>
    public void Req_StageEnterReq(NonParamDelegate? success, OnParamDelegate? failure, int inSceneTableID, ESceneModeType inMode)
    {
        var stages = Player.playerSceneData;
        var team = Player.netPlayerData.CurrStageTeamData;
        // Slot 0 holds the leader, and a unit number of 0 means that the slot is empty.
        if (team[0] == 0)
        {
            UISystemDialog.ShowSlideMessage((int)UStringDefine.EStrID.Error_NotSetLeader);
            return;
        }
        // Guild raids skip this check. Elsewhere the stamina may equal the cost: with a cost of 5,
        // a count of 5 passes and 4 is refused.
        if (
            inMode != ESceneModeType.Scene_InGameRaid
            && Player.playerWallet.GetStaminaCount(StaminaOf(inMode)) < CostOf(inSceneTableID, inMode)
        )
        {
            // Auto play and the return target are reset before failure runs, so that the callback
            // already sees a stopped run.
            stages.isAutoPlay = false;
            stages.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
            failure?.Invoke(ResultCode.eSTAGE_NOT_ENOUGH_STAMINA);
            return;
        }
        // Has to come before the message is built, because the friend numbers in it are read from
        // this same object.
        if (inMode == ESceneModeType.Scene_InGameInfinityTower)
            Player.joinFriendUnitData.ClearFollowInfo();

        // Empty slots are dropped, so a team of 11, 0, 13 is sent as 11, 13 and positions are
        // lost. The buff list is empty when the world has no RaidInfoCtrl.
        var message = new StageEnterReq
        {
            nStageId = inSceneTableID,
            nFriendNo = Player.joinFriendUnitData.friendUserNo,
            nFriendLeaderUnitNo = Player.joinFriendUnitData.friendUnitNo,
            listTeamUnitNo = [.. team.AllUnitNos.Where(unit => unit != 0)],
            listBuffIds = World.Find<GuildRaid.RaidInfoCtrl>()?.GetSelectedBonusEffectTableIdList() ?? [],
        };
        // The opener is named only when a normal stage belongs to another player's secret stage.
        // With an opener of 0 or the own Suid, both fields keep their defaults.
        if (
            inMode == ESceneModeType.Scene_InGameStage
            && stages.currentSecretStageOpenerNo != 0
            && stages.currentSecretStageOpenerNo != NetGlobalData.Suid
        )
        {
            message.nOpenerNo = stages.currentSecretStageOpenerNo;
            message.nOpenerType = stages.currentOwnerType;
        }
        Ask(message, success, failure);
    }

    /// <summary>
    /// A mode without an arm of its own is paid with stage stamina, so a new mode with its own
    /// stamina needs an arm here.
    /// </summary>
    static EStaminaType StaminaOf(ESceneModeType mode) =>
        mode switch
        {
            ESceneModeType.Scene_InGamePVP => EStaminaType.Stamina_PVP,
            ESceneModeType.Scene_InGameInfinityTower => EStaminaType.Stamina_Tower,
            ESceneModeType.Scene_InGameRaid => EStaminaType.GuildRaid,
            _ => EStaminaType.Stamina_Stage,
        };

    /// <summary>
    /// For normal stages the price also depends on stageThemaButtonID, which must be set before
    /// entering. In the last arm a stage without a table row costs 0.
    /// </summary>
    static int CostOf(int stage, ESceneModeType mode) =>
        StaminaOf(mode) switch
        {
            EStaminaType.Stamina_Stage => UGameStatices.GetStageStaminaCount(
                Player.playerSceneData.stageThemaButtonID,
                stage,
                out _
            ),
            EStaminaType.Stamina_Tower => InfinityTower.Floors.CostOf(stage),
            _ => Tables.GetStageAttributeTable(stage)?.stamina_count ?? 0,
        };

    /// <param name="inStageRank">A bit for each of the stage's three conditions: 1, 2, 4.</param>
    public void Req_StageClearReq(OnParamDelegate? success, NonParamDelegate? failure, int inStageRank, bool inIsClear)
    {
        var stages = Player.playerSceneData;
        var battle = UInGamePlayerData.instance;
        var team = Player.netPlayerData.CurrStageTeamData;
        // The striker's slot is left out of listTeamUnitNo below and travels separately as
        // strikerUnitInfo.
        const int striker = (int)ETeamSlotType.TeamSlot_TagForLeader;
        var isRaid = stages.stageGroupID == GuildRaidStages;
        // A lost battle reports a clear time of 0. Meeting the first and third conditions gives a
        // rank of 1 + 4 = 5. The boss's health is sent only for a lost guild raid: that of the
        // first spawned boss, or ingameStartBossHP if there is none.
        var message = new StageClearReq
        {
            nStageId = stages.firstStageSceneTableID,
            listClearedZoneId = battle?.clearSceneIDs ?? [],
            nRank = (byte)inStageRank,
            fClearTime = inIsClear ? battle?.playTime ?? 0 : 0,
            listTeamUnitNo = [.. team.AllUnitNos.Where((unit, slot) => unit != 0 && slot != striker)],
            nFriendUserNo = Player.joinFriendUnitData.friendUserNo,
            szToken = Player.stageToken ?? "",
            nSuppressionPoint = isRaid ? Player.gameplayBattleLog.guildraid_suppressionPoint : 0,
            // A boss that hasn't come onto the field is unhurt.
            nRemainBossHP =
                isRaid && !inIsClear
                    ? UGameplayInfo.instance?.SceneSpawnBoss.FirstOrDefault()?.MyActorStat?.HealthPoint
                        ?? stages.ingameStartBossHP
                    : 0,
        };
        // Without a hero, or with one whose table ID is 0, strikerUnitInfo isn't filled in.
        if (Striker(team[striker]) is { unitTableID: not 0 } hero)
            message.strikerUnitInfo = new()
            {
                _nUnitNo = hero.unitNo,
                _nUnitId = hero.unitTableID,
                _nGrade = (byte)hero.unitGrade,
                _nUltimateGrade = (byte)hero.ultimateGrade,
                _nLevel = hero.unitLevel,
            };
        // Number and opener must both match an entry in secretStageDatas. If none does, the clear
        // is still sent, but without the secret stage's fields.
        if (
            stages.currentSecretStageNO != 0
            && stages.secretStageDatas.Find(map =>
                map.secretDungeonNo == stages.currentSecretStageNO && map.openUserNo == stages.currentSecretStageOpenerNo
            )
                is { } secret
        )
        {
            message.nSecretStageNo = secret.secretDungeonNo;
            message.nOpenerNo = secret.openUserNo;
            message.nOpenerType = secret.ownerType;
        }
        Ask(message, success, failure);
    }

    /// <summary>The hero behind the leader: a friend's, the one on trial, or the own one.</summary>
    static UNetworkUnitData? Striker(long own)
    {
        // A chosen friend comes first and never falls back to the own hero: if the choice isn't
        // valid, or the unit isn't found, the result is null. A friend missing from the friend
        // list is replaced by the trial friend, searched for the same unit number.
        var borrowed = Player.joinFriendUnitData;
        var trial = Player.friendDataManage.GetExperienceFriendData();
        if (borrowed.friendUserNo != 0)
            return borrowed.IsValid()
                ? (Player.friendDataManage.FindFriendUserNo(borrowed.friendUserNo) ?? trial)?.FindUnitData(borrowed.friendUnitNo)
                : null;
        // Without a friend, the trial hero wins over the own one, provided the trial friend holds
        // friendUnitNo.
        return trial?.FindUnitData(borrowed.friendUnitNo) ?? Player.netPlayerData.FindUnitData(own);
    }

    public void Req_StageDragonRaidStartReq(NonParamDelegate? success, OnParamDelegate? failure, int inSceneTableID)
    {
        // Covers both a missing raid team and an empty leader slot. As in Req_StageEnterReq, the
        // player sees a message and neither callback runs.
        if (Player.netPlayerData.FindTeamData(eTeamType.DRAGON_RAID_1)?[0] is null or 0)
            UISystemDialog.ShowSlideMessage((int)UStringDefine.EStrID.Error_NotSetLeader);
        else
            Ask(new StageDragonRaidStartReq { nStageId = inSceneTableID }, success, failure);
    }

    /// <summary>
    /// Counts and time are 0 when no battle is running. The cast cuts off the fraction of the time,
    /// so 92.8 is sent as 92.
    /// </summary>
    public void Req_StageDragonRaidEndReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(
            new StageDragonRaidEndReq
            {
                nStageId = Player.playerSceneData.firstStageSceneTableID,
                Token = Player.stageToken ?? "",
                Damage = Player.gameplayBattleLog.total_regionraid_attack_damage,
                BreakCount = UInGamePlayerData.instance?.breakCount ?? 0,
                DebuffCount = UInGamePlayerData.instance?.debuffCount ?? 0,
                TimeInGame = (int)(UInGamePlayerData.instance?.playTime ?? 0),
            },
            success,
            failure
        );

    /// <summary>With the drops of every bonus monster that fell, rubies before gold.</summary>
    public void RequestGoAndStopCheck(OnParamDelegate? success, OnParamDelegate? failure, bool isClear, string token)
    {
        var battle = UInGamePlayerData.instance;
        // The order has to match bonusDrops, since the index of a type there picks its count here.
        // Both arrays must also have the same length.
        int[] fallen = [battle?.GoandstopRubyMonsterKillCount ?? 0, battle?.GoandstopGoldMonsterKillCount ?? 0];
        // Repeats the ID of the first drop row of each type once per fallen monster: 2 ruby and 1
        // gold monster give the ruby ID twice, then the gold ID once. A type without a row gives 0
        // as its ID.
        var drops = bonusDrops.SelectMany(
            (type, i) =>
                Enumerable.Repeat(Tables.GetMonsterDropTableList().FirstOrDefault(row => row.type == type)?.id ?? 0, fallen[i])
        );
        Ask(
            new StageWaveEndReq
            {
                Token = token,
                IsClear = isClear,
                ExMonsterIds = [.. drops],
            },
            success,
            failure
        );
    }

    // Exits from a battle that the server has refused: the heroes are requested anew, then the battle ends.

    public void ConfirmStageClearError() => Leave(ReturnToLobby);

    public void ConfirmGuildRaidSeasonOver() => Leave(ReturnToGuildLobby);

    public void ConfirmGuildRaidTimeOver() => Leave(ReturnToGuildRaidIntermission);

    /// <summary>
    /// The way out is passed as both success and failure, so the player leaves the battle even if
    /// the sync fails.
    /// </summary>
    void Leave(NonParamDelegate way) => REQ_SyncUnit(way, way, eSyncUnitType.UseGuildRaid);

    public void ReturnToLobby() => Return(UPlayerSceneData.EReturnLobbyType.Lobby);

    public void ReturnToGuildLobby() => Return(UPlayerSceneData.EReturnLobbyType.GuildRaid);

    public void ReturnToGuildRaidIntermission() => Return(UPlayerSceneData.EReturnLobbyType.Retry);

    /// <summary>
    /// The instance methods above exist in a shape that fits NonParamDelegate; the target is fixed
    /// in each of them and carried out here.
    /// </summary>
    static void Return(UPlayerSceneData.EReturnLobbyType where) => Battle.StageResult.Leave(where);

    /// <summary>Tells the platform's game services of the score and of achievements that are done, one a frame.</summary>
    internal void ReportUnlocked(AchieveRewardRes rewards)
    {
        // Stored first, because the coroutine reads the field and not an argument. It is stored
        // during a tutorial too, although nothing is reported then.
        achieveRewardRes = rewards;
        if (Player.isTutorialRunning)
            return;
        if (Player.achieveManager.achieveScore > 0)
            HVSDKController.Instance.SubmitScore(Player.achieveManager.achieveScore);
        RestartTask(nameof(SendUnlockAchievementInfo));
    }

    System.Collections.IEnumerator SendUnlockAchievementInfo()
    {
        // Walks a copy, since the list could change between frames while the coroutine is paused.
        // Without an answer the walk is empty.
        foreach (var goal in achieveRewardRes?.userInfo._listAchieveInfo.ToArray() ?? [])
        {
            // A goal missing from the table is skipped without using up a frame.
            if (Tables.GetAchieveTable(goal.achieveId) is not { } row)
                continue;
            // Needs both a platform ID in the table and the cleared state; other goals only pass
            // by.
            if (!UGameStatices.IsNullString(row.google_achieve_id) && goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR)
                HVSDKController.Instance.UnlockAchievement(row.google_achieve_id);
            yield return null;
        }
    }
}
