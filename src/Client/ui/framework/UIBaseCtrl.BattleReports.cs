/*
 * Builds the game events for a battle's start and end as maps of keys and values, and hands them
 * to KestrinLogAPI. Both senders first call BattleReport, which fills in the shared values and
 * returns the map, the mode to report and the team; then they add keys or overwrite shared ones.
 * Amounts from before the battle are worked back from the present ones, so wallet and items must
 * be up to date before a sender runs. The end sender can also change the scene data, through
 * CheckLevelCap.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UTable_ThemaGroup;

namespace Kestrin.Client;

// The game events of a battle's start and end.
public abstract partial class UIBaseCtrl
{
    /// <summary>
    /// Each name ends three keys of both events, UseStamina_, BefStamina_ and MyStamina_, so
    /// changing a name here changes the keys that are sent.
    /// </summary>
    static readonly (EStaminaType Kind, string Name)[] reportedStaminas =
    [
        (EStaminaType.Stamina_Stage, "Adventure"),
        (EStaminaType.Stamina_PVP, "Pvp"),
        (EStaminaType.Stamina_Tower, "Infinite"),
        (EStaminaType.StaminaSpecialPVP, "SpecialPvP"),
        (EStaminaType.GuildRaid, "Suppression"),
    ];

    static ULocalPlayer Reporter => Player;

    /// <summary>After the server has let the player into a battle.</summary>
    /// <param name="inPlayMode">An <see cref="EStageType"/>.</param>
    public static void SendGamePlayStartLog(
        int inPlayMode,
        int inUseStaminaType,
        int inStaminaCount,
        int inStageId,
        int inStageDifficult,
        int inUseRuby
    )
    {
        // The returned mode can differ from inPlayMode: PVP becomes SPECIAL_PVP while a special
        // league is selected.
        var (report, mode, team) = BattleReport(inPlayMode, inUseStaminaType, inStaminaCount, inStageId);
        // Adventure difficulties are reported one lower, so 1 goes out as 0; titans and raid
        // bosses report 1 whatever was passed. The end event sends its difficulty as it gets it.
        report["StageDifficulty"] = mode switch
        {
            EStageType.ADVENTURE => inStageDifficult - 1,
            EStageType.TITAN or EStageType.RAIDBOSS => 1,
            _ => inStageDifficult,
        };
        // Replaces the player's own setting that BattleReport wrote. It tests the mode as passed
        // in, so a PVP battle that is reported as SPECIAL_PVP gets the 2 as well.
        if ((EStageType)inPlayMode == EStageType.PVP)
            report["AutoSkillType"] = 2;
        // The wallet has already paid at this point, so the price is added back for BefRuby: 70
        // left after paying 30 gives 100.
        var ruby = Reporter.playerWallet.GetUserReource(EWalletType.Cash);
        report["MyGold"] = Reporter.playerWallet.GetUserReource(EWalletType.Gold);
        report["MyRuby"] = ruby;
        report["UseRuby"] = inUseRuby;
        report["BefRuby"] = ruby + inUseRuby;
        report["EnterTeamPower"] = team.Power;
        report["ClearAdvantage"] = HasStageBonus(inStageId) ? "1" : "0";
        // Outside raids the key is still sent, with an empty text.
        report["SuppressionBoost"] =
            mode == EStageType.RAID ? string.Join(',', Reporter.playerSceneData.ingameStartGuildRaidBuffTableIDList) : "";
        KestrinLogAPI.GameStart(report);
    }

    /// <summary>When a battle has ended, or a stage was cleared without one.</summary>
    /// <param name="ownValues">What a kind of battle reports otherwise than a stage.</param>
    public static void SendGamePlayEndLog(
        int inPlayMode,
        int inUseStaminaType,
        int inStaminaCount,
        int inStageId,
        string inFirstClear,
        List<_REWARD_ITEM>? inRewardList,
        int inStageDifficut,
        int inEndType,
        int inPlayTime,
        int inStarCount,
        int inGetGold,
        int inUseRuby,
        string ClearInfo,
        int inOldIndividualPoint,
        int inCurrentIndividualPoint,
        int inOldGuildPoint,
        int inCurrentGuildPoint,
        int inOldSuppressionPoint,
        int inCurrentSuppressionPoint,
        JsonMap? ownValues = null
    )
    {
        var player = Reporter;
        // Null when a stage was cleared without a battle. The counts below then fall back to 0 and
        // MyUseSkillInfo is left out, while the totals still come from the player's battle log.
        var battle = UInGamePlayerData.instance;
        var totals = Reporter.gameplayBattleLog;
        var rewards = inRewardList ?? [];
        var (report, mode, team) = BattleReport(inPlayMode, inUseStaminaType, inStaminaCount, inStageId);
        // Versus battles are left out because the check reads the stage team, which they don't
        // fight with.
        if (mode is not (EStageType.PVP or EStageType.SPECIAL_PVP))
            CheckLevelCap();

        // Defaults that keep these keys in the event for every mode; ownValues can replace them
        // further down.
        foreach (var key in (string[])["PvpScore", "PvpLeague", "PvpWinSt", "PvpFriend"])
            report[key] = 0;
        report["EndType"] = inEndType;
        report["PlayTime"] = inPlayTime;
        report["StarReward"] = inStarCount;
        report["StageDifficulty"] = inStageDifficut;
        report["FirstClear"] = inFirstClear;
        report["ClearInfo"] = ClearInfo;
        report["RevivalCount"] = battle?.reviveCount ?? 0;
        report["StageZonePlayTime"] = battle?.GetPlayTimeEachZone();
        report["ClearAdvantage"] = battle?.IsEnableStageMasterBonus() == true ? "1" : "0";
        report["MaxAttack"] = (int)(battle?.dmgInfo.damagedMax ?? 0);
        report["MaxHealing"] = (int)(battle?.dmgInfo.healedMax ?? 0);
        if (battle != null)
            report["MyUseSkillInfo"] = TeamReport.Skills(totals.mySkillUseCount);
        report["RewardList"] = string.Join(',', rewards.Select(item => $"{(int)item.TableType}-{item.ItemID}-{item.ItemQty}"));

        var gold = player.playerWallet.GetUserReource(EWalletType.Gold);
        var ruby = player.playerWallet.GetUserReource(EWalletType.Cash);
        // Expects the gold to be credited already: 1500 now with 500 won reports GetGold 500,
        // BefGold 1000 and MyGold 1500.
        Gain("Gold", gold - inGetGold, gold);
        report["UseRuby"] = inUseRuby;
        report["BefRuby"] = ruby + inUseRuby;
        report["MyRuby"] = ruby;
        Gain("IndividualPoint", inOldIndividualPoint, inCurrentIndividualPoint);
        Gain("GuildPoint", inOldGuildPoint, inCurrentGuildPoint);
        Gain("SuppressionPoint", inOldSuppressionPoint, inCurrentSuppressionPoint);
        // The count already includes the reward, so the amount won is taken off to get the earlier
        // one. Without such a reward both are equal and the gain is 0.
        var money = player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney);
        Gain("EventMoney", money - (rewards.Find(item => item.ItemID == (int)EItemID.OperationEventMoney)?.ItemQty ?? 0), money);

        totals.WriteTotalsTo(report);
        report["MyTotal_Uncontrol"] = totals.total_my_uncontrol;
        report["MyTotal_Uncontrol_No_Brake"] = totals.total_my_uncontrol_no_brake;
        report["EnemyTotal_Uncontrol"] = totals.total_enemy_uncontrol;
        report["EnemyTotal_Uncontrol_No_Brake"] = totals.total_enemy_uncontrol_no_brake;
        // Comes last so that a battle's own values win over whatever was written under the same
        // key.
        foreach (var (key, value) in ownValues ?? [])
            report[key] = value;
        KestrinLogAPI.GameEnd(report);
        AccountReports.Rubies();

        // Writes the three keys of one amount. The gain is the difference, so it is negative when
        // points were lost: 120 before and 100 now gives -20.
        void Gain(string what, int before, int now)
        {
            report[$"Get{what}"] = now - before;
            report[$"Bef{what}"] = before;
            report[$"My{what}"] = now;
        }
    }

    /// <summary>The values that the start and the end event share, and some that only one of them uses.</summary>
    static (JsonMap Report, EStageType Mode, TeamReport Team) BattleReport(
        int playMode,
        int usedStamina,
        int staminaCount,
        int stage
    )
    {
        var player = Reporter;
        var account = Reporter.netPlayerData;
        var place = Reporter.playerSceneData;
        // Null unless the selected row is a special league. It decides the mode, the team and
        // PvPTypeID together, but only in versus battles, as the row may be set in other modes
        // too.
        var league = player.selectSpecialPVPTable is { } row && row.IsSpecialPVP() ? row : null;
        var isVersus = (EStageType)playMode is EStageType.PVP or EStageType.SPECIAL_PVP;
        var mode = isVersus && league != null ? EStageType.SPECIAL_PVP : (EStageType)playMode;
        // The team has to match the kind of battle, since all hero values in the report are
        // computed from it.
        var team = new TeamReport(
            !isVersus ? account.CurrStageTeamData
            : league != null ? account.CurrSpecialPVPTeamData
            : Battle.UGameplayInfo_PVP.AttackTeam
        );
        var friend = player.joinFriendUnitData;
        // A raid names the guild noted when the battle started; a secret stage that a guild owns
        // names its opener. Other modes send an empty name and 0.
        var (guild, guildNo) = mode switch
        {
            EStageType.RAID => (place.ingameStartGuildRaidGuildName, place.ingameStartGuildRaidGuildNo),
            EStageType.SECRET when place.currentOwnerType == eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_GUILD => (
                place.currentSecretStageOpenUserName,
                place.currentSecretStageOpenerNo
            ),
            _ => ("", 0),
        };

        var report = new JsonMap
        {
            ["PlayMode"] = (int)mode,
            ["Stage"] = stage,
            ["PlayType"] = place.isAutoPlay ? 1 : 0,
            ["AutoSkillType"] = (int)UClientGameDataUtil.clientData.battleGameAutoType,

            ["EnterCharacterInfo"] = team.Info,
            ["EnterCharacterAttack"] = team.Attack,
            ["EnterCharacterHealthPoint"] = team.Health,
            ["EnterCharacterArmorPoint"] = team.Armor,
            ["EnterCharacterBattleType"] = team.BattleType,
            ["TeamAttack"] = team.Average(hero => hero.strengthPower),
            ["TeamHealthPoint"] = team.Average(hero => hero.health),
            ["TeamArmorPoint"] = team.Average(hero => hero.defencePower),
            ["ItemIdx"] = RunningBoosts(mode, stage),
            ["AddFriend"] = friend.IsValid() ? "Y" : "N",
            ["Friend_Idx"] = friend.IsValid() ? friend.friendUserNo : 0,
            ["TopClear"] = place.GetFarAwayWorldMapStage(),
            ["GuildName"] = guild,
            ["GuildSN"] = guildNo,
            ["PvPTypeID"] = !isVersus ? 0 : league?.id ?? 1,
            ["TaticsType"] = player.selectPVPTacticsIDOnlyLog,
            ["TypeBuff"] = isVersus ? team.TypeBuff : 0,
        };
        // Every kind is reported, used or not. With 5 spent and 20 left, Bef is 25; for the other
        // kinds Use is 0 and Bef equals My.
        foreach (var (kind, name) in reportedStaminas)
        {
            var used = (int)kind == usedStamina ? staminaCount : 0;
            var left = player.playerWallet.GetStaminaCount(kind);
            report[$"UseStamina_{name}"] = used;
            report[$"BefStamina_{name}"] = used + left;
            report[$"MyStamina_{name}"] = left;
        }
        return (report, mode, team);
    }

    /// <summary>More experience 0 or 3, more gold 1 or 4, less stamina 5, more honour 6.</summary>
    static string RunningBoosts(EStageType mode, int stage)
    {
        // These stay 0 for a stage without an attribute row, so marks 3, 4 and 5 can't appear
        // then.
        var stamina = 0f;
        var gold = 0f;
        var experience = 0f;
        if (Tables.GetStageAttributeTable(stage) is { } row)
            Reporter.GetStageEventValueAmount(row.stage_group_id, out stamina, out gold, out experience);
        (bool IsRunning, int Mark)[] boosts =
        [
            (Reporter.IsBoostEnable(eBoostOption.INCREASE_EXP_PER_UNIT_CLEAR_STAGE), 0),
            (Reporter.IsBoostEnable(eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE), 1),
            (experience > 0, 3),
            (gold > 0, 4),
            (stamina > 0, 5),
            (mode == EStageType.PVP && Reporter.IsWorldEventEnable(eWorldEvent.INCREASE_HONOR_POINT_REWARD_PVP), 6),
        ];
        // Marks keep the order of the array. A player's experience boost together with a stage
        // event for gold gives "0,4"; nothing running gives an empty text.
        return string.Join(',', boosts.Where(boost => boost.IsRunning).Select(boost => boost.Mark));
    }

    /// <summary>Stars already won strengthen the team.</summary>
    static bool HasStageBonus(int stage)
    {
        // A missing row is looked up further as id 0, and without a condition there is no bonus.
        // The stars are counted from the selected stage in the scene data, not from the argument,
        // so both must mean the same stage. If the condition asks for 3, two stars give false.
        var tables = Tables;
        var bonus = tables.GetPassiveSkillTable(tables.GetStageEnterTable(stage)?.master_ability ?? 0);
        return tables.GetPassiveSkillCondition(bonus?.leader_skill_condition ?? 0) is { } condition
            && UGameStatices.UseStageClearType(stage)
            && UGameStatices.GetStageClearRankCount((int)Reporter.playerSceneData.selectStageClearTypeData)
                >= (int)condition.ivalue1;
    }

    /// <summary>Repeated battles may stop when a hero has reached the highest level of its grade in this one.</summary>
    static void CheckLevelCap()
    {
        var account = Reporter.netPlayerData;
        var place = Reporter.playerSceneData;
        // Matters only for repeated battles, and only if the player wants them to stop at the
        // highest level.
        if (!place.isAutoPlay || !place.isAutoPlayUnitLevelMaxCheck)
            return;
        // Slots of the starting levels and of the stage team belong together by index; -1 marks a
        // slot to skip. The hero must have risen in this battle: with a maximum of 40, going from
        // 39 to 40 sets the flag, while starting at 40 doesn't. The flag is only ever set here,
        // not cleared.
        for (var slot = 0; slot < place.ingameStartUnitLevel.Length; slot++)
            if (
                account.FindUnitData(account.CurrStageTeamData[slot]) is { } hero
                && place.ingameStartUnitLevel[slot] is not -1 and var before
                && hero.unitLevel != before
                && hero.unitLevel == LevelRules.MaxHeroLevel(Tables, hero.unitGrade)
            )
                place.isUnitLevelMax = true;
    }
}
