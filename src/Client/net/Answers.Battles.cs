/*
 * Handles the answers around battles: opening stages, entering and clearing them, reviving, versus
 * matches, guild raids and region raids. An entry answer stores the stage token, staminas and
 * start time before it runs the caller's callback, and reports changed goals after it. Refused
 * entries first undo the preparations through NoBattle, then explain themselves. Refusals during
 * or after a battle are passed to Refuse together with the action that leads out of it.
 * Player.playerSceneData holds the state of the current stage, and Player.playerWallet the
 * staminas and money.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Answers that lead into battles and out of them.</summary>
static partial class Answers
{
    static void StagesOpened(DynamicStageRes r)
    {
        var stages = Player.playerSceneData;
        stages.SetSecretStage(r.SecretStage);
        stages.SetOpenWeekStageList(r.DynamicStage);
        stages.SetNextOpenWeekStageList(r.NextDynamicStage);
        stages.SetWeekStageEventList(r.StageEvent);
        // The festival contents are kept as plain numbers, in the same list object as before.
        Replace(Player.festivalOpenContentsList, r.FestivalStage.Select(content => (int)content));
    }

    static void SecretStageOpened(SecretStageOpenRes r)
    {
        Player.playerSceneData.AddSecretStage(r.OpenSecretStage);
        Player.playerSceneData.secretStagePoint = r.UserBase.StagePoint;
        Player.WebClientMode_UpdateCollectItemInfo(r.CollectItem);
    }

    static void StageEntered(StageEnterRes r, ResultCode code, OpenRequest request)
    {
        var stages = Player.playerSceneData;
        if (Answer.IsGood(code))
        {
            // Token, wallet and start time are set before Succeed, because the callback may go
            // straight on into the battle and read them. The goals follow it.
            Player.stageToken = r.szToken;
            StageStaminas(r);
            Rubies(r.UserWealth.Ruby, r.UserWealth.FreeRuby);
            Purse(EWalletType.Gold, r.UserWealth.Gold);
            Purse(EWalletType.Honor, r.UserWealth.HonorPoint);
            Purse(EWalletType.FriendShip, r.UserWealth.FriendshipPoint);
            stages.ingameStartBossHP = r.GuildRaidBossHP;
            stages.ingameStartDateTime = Clock.UtcNow;
            request.Succeed(r);
            Goals(r.listAchieveInfo);
        }
        else
        {
            // Comes first for each refusal, so that an automatic repeat is already off when the
            // failure callback runs.
            NoBattle();
            // Two refusals get no dialog. A raid boss that is still being fought brings a sliding
            // message with the name and time of the fighter, and a lack of stamina brings the
            // current amounts, which are put into the wallet. The rest show the server's reason.
            if (code == ResultCode.eGUILD_RAID_NOT_YET_FINISH)
                ShowWhoFights(r.szPlayingUserName, r.dtPlayingBeginTime);
            else if (code == ResultCode.eSTAGE_NOT_ENOUGH_STAMINA)
                StageStaminas(r);
            else
            {
                if (code == ResultCode.eSTAGECLEAR_INVALID_SECRET_NO)
                {
                    // It was a friend's or a guild's, and the player has parted from them meanwhile.
                    stages.secretStageDatas.RemoveAll(door =>
                        door.secretDungeonNo == stages.currentSecretStageNO
                        && door.openUserNo == stages.currentSecretStageOpenerNo
                    );
                    // Reset after the removal, since the test above compares each door with this
                    // number.
                    stages.currentSecretStageOpenerNo = 0;
                }
                Answer.ShowRefusal(code);
            }
            request.Fail(code);
        }
        // Needed on both ways, after success as after refusal.
        AllowManyFingers();
    }

    /// <summary>
    /// Used for a successful entry and for one refused for lack of stamina, as both answers carry
    /// the amounts. The guild raid's stamina comes in a list and may be missing, in which case
    /// Stamina leaves the wallet alone.
    /// </summary>
    static void StageStaminas(StageEnterRes r)
    {
        var wallet = Player.playerWallet;
        wallet.SetStamina(EStaminaType.Stamina_Stage, r.nStageStamina, r.dtStageStamina);
        wallet.SetStamina(EStaminaType.Stamina_PVP, r.nPVPStamina, r.dtPVPStamina);
        wallet.SetStamina(EStaminaType.Stamina_Tower, r.nTowerStamina, r.dtTowerStamina);
        Stamina(r.Stamina.Find(stamina => stamina.StaminaType == eStaminaType.GuildRaid));
    }

    /// <summary>After a refused battle: ends automatic repeats and lets the display sleep again.</summary>
    static void NoBattle()
    {
        Player.playerSceneData.isAutoPlay = false;
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        Device.SleepTimeout = -2;
    }

    /// <summary>"{0} has been fighting this boss for {1}".</summary>
    static void ShowWhoFights(string name, DateTime since)
    {
        // The server's time is first brought to the clock of GetNowTime, or the difference would
        // include the offset between the two. A fight of 3 minutes and 7.5 seconds is shown as
        // 03:07.50.
        var elapsed = Player.GetNowTime() - Player.GetServerUtcTimeToNow(since);
        UISystemDialog.ShowSlideMessage(
            string.Format(Tables.GetGameStringTableText(TextKey.NIsFightingThisBoss), name, elapsed.ToString(@"mm\:ss\.ff"))
        );
    }

    static void RaidChecked(StageGuildRaidPlayingUserRes r, ResultCode code, OpenRequest request)
    {
        if (Answer.IsGood(code))
            request.Succeed(r);
        else if (code == ResultCode.eGUILD_RAID_NOT_YET_FINISH)
        {
            ShowWhoFights(r.szPlayingUserName, r.dtPlayingBeginTime);
            // A boss that is still being fought is a refusal by its code, yet the screens get it
            // through Take like an ordinary answer. Neither callback of the request runs in this
            // case.
            foreach (var screen in World.FindAll<ITakesAnswer<StageGuildRaidPlayingUserRes>>())
                screen.Take(r);
        }
        else
            Refuse(code, request);
    }

    static void StageCleared(StageClearRes r, ResultCode code, OpenRequest request)
    {
        if (!Answer.IsGood(code))
        {
            Refuse(code, request, WayOut(code));
            return;
        }
        var account = Player.netPlayerData;
        var goals = Player.achieveManager;
        // A copy, taken before AccountTrained, because setting the account can change the list of
        // noticed goals.
        var noticed = goals.noticeAchieveIDs.ToList();
        AccountTrained(r.userInfo);
        if (r.UnitMaxLevelReward.Count > 0)
        {
            account.CollectIngameUnitMaxLevelUnitNo();
            // Both lists are copied on purpose: TopLevelReached empties unitMaxLevelUnitNoList
            // before filling it, so the ids just collected there would be lost if the list itself
            // were passed.
            TopLevelReached([.. account.unitMaxLevelUnitNoList], [.. r.UnitMaxLevelReward]);
        }
        // By now the account has its new level and rewards, so the result screen can read them.
        // Goals come after it.
        request.Succeed(r);
        Goals(r.listAchieveInfo);
        // The goals that came with the account may have brought some of them back already.
        goals.noticeAchieveIDs.AddRange(noticed.Except(goals.noticeAchieveIDs));
        Player.isNoticeCollectHeroBook = r.bUnitBookUnitAchieveComplete;
    }

    /// <summary>A stage has brought experience, and perhaps a level, which the next screen with messages will show.</summary>
    static void AccountTrained(_USER_INFO info)
    {
        var account = Player.netPlayerData;
        // Read before the account is set, which overwrites it.
        var level = account.userLevel;
        Player.WebClientMode_PlayerInfoSetting(info);
        // Keeps an earlier rise that hasn't been shown yet: going from 14 to 15 sets the mark, and
        // a next stage that stays at 15 doesn't take it away.
        account.isAccountLevelUp |= account.userLevel > level;
    }

    static void Revived(StageRevivalRes r, ResultCode code, OpenRequest request)
    {
        if (Answer.IsGood(code))
        {
            // Both kinds of rubies are updated before the callback, so that the battle screen goes
            // on with the amounts after payment.
            Rubies(r.RubyQty, r.FreeRubyQty);
            request.Succeed(r);
        }
        else
            Refuse(code, request, WayOut(code));
    }

    /// <summary>Refusals that end the battle; the heroes are requested anew before it is left.</summary>
    static Action WayOut(ResultCode code) =>
        code switch
        {
            ResultCode.eGUILD_RAID_SEASON_CALCULATE_TIME => UGameProtocol.instance.ConfirmGuildRaidSeasonOver,
            ResultCode.eGUILD_RAID_TIME_OVER => UGameProtocol.instance.ConfirmGuildRaidTimeOver,
            _ => UGameProtocol.instance.ConfirmStageClearError,
        };

    static void VersusBegins(PvpMatchRes r)
    {
        Player.WebClientMode_PVPMatchUserSetting(r);
        Player.playerWallet.SetStamina(EStaminaType.Stamina_PVP, r.pvpStaminaQty, r.pvpStaminaDateTime);
        // The league's stamina is optional in the answer; without it the wallet keeps the old one.
        Stamina(r.stamina.Find(stamina => stamina.StaminaType == eStaminaType.SpecialPvp));
    }

    /// <summary>
    /// Unlike Stamina, this sets a fixed wallet kind whatever StaminaType says, and it needs an
    /// object, not null.
    /// </summary>
    static void RegionRaidStamina(_STAMINA_INFO stamina) =>
        Player.playerWallet.SetStamina(EStaminaType.RegionRaid, stamina.Qty, stamina.UpdateDateTime);

    static void RegionRaidBegins(StageDragonRaidStartRes r, ResultCode code, OpenRequest request)
    {
        if (Answer.IsGood(code))
        {
            // The same order as in StageEntered: token, stamina, best score so far and start time
            // first, then the callback, then the goals.
            Player.stageToken = r.szToken;
            RegionRaidStamina(r.DragonRaidStamina);
            Player.playerSceneData.regionRaidHighDamageScore = r.Slayer.DamagePoint;
            Player.playerSceneData.ingameStartDateTime = Clock.UtcNow;
            request.Succeed(r);
            Goals(r.listAchieveInfo);
        }
        else
        {
            // Before Refuse, so that the repeat is off when the refusal is handled.
            NoBattle();
            Refuse(code, request);
        }
        AllowManyFingers();
    }

    static void RegionRaidEnded(StageDragonRaidEndRes r, ResultCode code, OpenRequest request)
    {
        if (!Answer.IsGood(code))
        {
            // ReturnToLobby goes along as the way out, and none of the amounts in a refused answer
            // are used.
            Refuse(code, request, UGameProtocol.instance.ReturnToLobby);
            return;
        }
        // Money and crystals are in place before the callback shows the result; an answer without
        // event money has Id 0 and is passed over.
        EventMoney(r.OperationEventMoney);
        Purse(EWalletType.DragonCrystal, r.DragonCrystal);
        request.Succeed(r);
        Goals(r.ListAchieveInfo);
    }
}
