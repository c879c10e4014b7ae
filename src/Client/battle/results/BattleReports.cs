/*
 * Turns the start and the end of a battle into one flat map of keys each and hands it to the game
 * log. The caller passes in a record what only it knows; the rest is read from the player's global
 * state at the moment of the call. Both paths first let BattleReport fill the shared keys, then
 * add or overwrite their own and send the map. Amounts from before the battle are worked back from
 * the current wallet, so it must already show what was spent and won when a report is made.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UTable_ThemaGroup;

namespace Kestrin.Client.Battle;

/// <summary>What only the caller knows of a battle that begins. Most of it are plain numbers, so each has to be named.</summary>
public record GamePlayStart
{
    /// <summary>
    /// BattleReport may report PVP as SPECIAL_PVP, so the mode in the event can differ from this
    /// one.
    /// </summary>
    public required EStageType PlayMode { get; init; }
    public required EStaminaType UseStaminaType { get; init; }
    /// <summary>
    /// Added back to what the wallet still holds to get the count before the battle.
    /// </summary>
    public required int StaminaCount { get; init; }
    public required int StageId { get; init; }
    /// <summary>
    /// Started lowers it by one for an adventure, while Ended writes it unchanged and so expects
    /// the value that Difficulty gives.
    /// </summary>
    public required int StageDifficult { get; init; }
    public int UseRuby { get; init; }
}

/// <summary>The same of a battle that has ended, or of a stage that was cleared without one.</summary>
public sealed record GamePlayEnd : GamePlayStart
{
    /// <summary>"Y" for a first clear, "E" for a later one, "N" for none.</summary>
    public required string FirstClear { get; init; }
    /// <summary>
    /// Must not be null; an empty list is reported as an empty text.
    /// </summary>
    public required IReadOnlyList<_REWARD_ITEM> RewardList { get; init; }
    public required END_TYPE EndType { get; init; }

    /// <summary>In seconds.</summary>
    public required int PlayTime { get; init; }
    public int StarCount { get; init; }
    /// <summary>
    /// Must already be in the wallet, since Ended subtracts it to get the gold before.
    /// </summary>
    public int GetGold { get; init; }

    /// <summary>The conditions that were met.</summary>
    public string ClearInfo { get; init; } = "";
    /// <summary>
    /// These pairs are totals before and after, not gains; a pair left at 0 reports no change.
    /// </summary>
    public int OldIndividualPoint { get; init; }
    public int CurrentIndividualPoint { get; init; }
    public int OldGuildPoint { get; init; }
    public int CurrentGuildPoint { get; init; }
    public int OldSuppressionPoint { get; init; }
    public int CurrentSuppressionPoint { get; init; }

    /// <summary>What a kind of battle reports otherwise than a stage, by its keys in the event.</summary>
    public JsonMap OwnValues { get; init; } = [];
}

/// <summary>The game events of a battle's start and end.</summary>
public static class BattleReports
{
    /// <summary>
    /// The names become the endings of the event's keys. A battle paid with a kind that is not
    /// listed here reports 0 used for each of these.
    /// </summary>
    static readonly (EStaminaType Kind, string Name)[] reportedStaminas =
    [
        (EStaminaType.Stamina_Stage, "Adventure"),
        (EStaminaType.Stamina_PVP, "Pvp"),
        (EStaminaType.Stamina_Tower, "Infinite"),
        (EStaminaType.StaminaSpecialPVP, "SpecialPvP"),
        (EStaminaType.GuildRaid, "Suppression"),
    ];

    /// <summary>After the server has let the player into a battle.</summary>
    public static void Started(GamePlayStart start)
    {
        var (report, mode, team) = BattleReport(start);
        report["StageDifficulty"] = mode switch
        {
            EStageType.ADVENTURE => start.StageDifficult - 1,
            EStageType.TITAN or EStageType.RAIDBOSS => 1,
            _ => start.StageDifficult,
        };
        // Replaces the type that BattleReport wrote. It asks for the caller's mode, so it also
        // holds for a PVP battle that is reported as SPECIAL_PVP.
        if (start.PlayMode == EStageType.PVP)
            report["AutoSkillType"] = 2;
        // This is what is left after paying: with 50 left and 10 used, BefRuby becomes 60.
        var ruby = Player.playerWallet.GetUserReource(EWalletType.Cash);
        report["MyGold"] = Player.playerWallet.GetUserReource(EWalletType.Gold);
        report["MyRuby"] = ruby;
        report["UseRuby"] = start.UseRuby;
        report["BefRuby"] = ruby + start.UseRuby;
        report["EnterTeamPower"] = team.Power;
        report["ClearAdvantage"] = HasStageBonus(start.StageId) ? "1" : "0";
        report["SuppressionBoost"] =
            mode == EStageType.RAID ? string.Join(',', Player.playerSceneData.ingameStartGuildRaidBuffTableIDList) : "";
        KestrinLogAPI.GameStart(report);
    }

    public static void Ended(GamePlayEnd end)
    {
        // Null when a stage was cleared without a battle; the values taken from it then fall back
        // to 0, an empty text or null.
        var battle = UInGamePlayerData.instance;
        var totals = Player.gameplayBattleLog;
        var (report, mode, team) = BattleReport(end);
        // The level check reads the stage team, which does not fight in these two modes.
        if (mode is not (EStageType.PVP or EStageType.SPECIAL_PVP))
            CheckLevelCap();

        // Gives the keys a value in every end event; OwnValues can replace them further down.
        foreach (var key in (string[])["PvpScore", "PvpLeague", "PvpWinSt", "PvpFriend"])
            report[key] = 0;
        report["EndType"] = (int)end.EndType;
        report["PlayTime"] = end.PlayTime;
        report["StarReward"] = end.StarCount;
        report["StageDifficulty"] = end.StageDifficult;
        report["FirstClear"] = end.FirstClear;
        report["ClearInfo"] = end.ClearInfo;
        report["RevivalCount"] = battle?.reviveCount ?? 0;
        report["StageZonePlayTime"] = battle?.GetPlayTimeEachZone();
        report["ClearAdvantage"] = battle?.IsEnableStageMasterBonus() == true ? "1" : "0";
        // The cast drops the fraction.
        report["MaxAttack"] = (int)(battle?.dmgInfo.damagedMax ?? 0);
        report["MaxHealing"] = (int)(battle?.dmgInfo.healedMax ?? 0);
        report["MyUseSkillInfo"] = battle == null ? "" : TeamReport.Skills(totals.mySkillUseCount);
        report["EnemyUseSkillInfo"] = "";
        // Each reward becomes type-id-quantity, so type 2, item 101, five pieces gives "2-101-5",
        // with commas between rewards.
        report["RewardList"] = string.Join(
            ',',
            end.RewardList.Select(item => $"{(int)item.TableType}-{item.ItemID}-{item.ItemQty}")
        );

        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        var ruby = Player.playerWallet.GetUserReource(EWalletType.Cash);
        // With 500 gold now and 120 won, this writes 120 as gained, 380 as before and 500 as now.
        Gain("Gold", gold - end.GetGold, gold);
        report["UseRuby"] = end.UseRuby;
        report["BefRuby"] = ruby + end.UseRuby;
        report["MyRuby"] = ruby;
        Gain("IndividualPoint", end.OldIndividualPoint, end.CurrentIndividualPoint);
        Gain("GuildPoint", end.OldGuildPoint, end.CurrentGuildPoint);
        Gain("SuppressionPoint", end.OldSuppressionPoint, end.CurrentSuppressionPoint);
        var money = Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney);
        // Only the first reward entry with this item counts as the gain; without one the gain is 0
        // and both totals are equal.
        Gain(
            "EventMoney",
            money - (end.RewardList.FirstOrDefault(item => item.ItemID == (int)EItemID.OperationEventMoney)?.ItemQty ?? 0),
            money
        );

        totals.WriteTotalsTo(report);
        report["MyTotal_Uncontrol"] = totals.total_my_uncontrol;
        report["MyTotal_Uncontrol_No_Brake"] = totals.total_my_uncontrol_no_brake;
        report["EnemyTotal_Uncontrol"] = totals.total_enemy_uncontrol;
        report["EnemyTotal_Uncontrol_No_Brake"] = totals.total_enemy_uncontrol_no_brake;
        // Comes after all other keys, so that a kind of battle can replace any value set above.
        foreach (var (key, value) in end.OwnValues)
            report[key] = value;
        KestrinLogAPI.GameEnd(report);
        AccountReports.Rubies();

        // Writes three keys for one currency into the report, and derives the gain from the two
        // totals, so a loss comes out negative.
        void Gain(string what, int before, int now)
        {
            report[$"Get{what}"] = now - before;
            report[$"Bef{what}"] = before;
            report[$"My{what}"] = now;
        }
    }

    /// <summary>A stage's difficulty as the end event counts it.</summary>
    public static int Difficulty(EStageType kind, UTable_StageEnter? stage) =>
        (kind, stage) switch
        {
            (EStageType.DAILY or EStageType.WEEKLY or EStageType.SECRET or EStageType.EVENT, { } row) => row.stage_grade,
            (EStageType.ADVENTURE, { } row) => row.stage_grade - 1,
            _ => 1,
        };

    /// <summary>The values that the start and the end event share, and some that only one of them uses.</summary>
    static (JsonMap Report, EStageType Mode, TeamReport Team) BattleReport(GamePlayStart battle)
    {
        var player = Player;
        var account = player.netPlayerData;
        var place = Player.playerSceneData;
        // Null unless a special table is selected. It decides the mode, the team and the PvPTypeID
        // below, but only in a versus battle, so a selection left over does not affect a stage.
        var league = player.selectSpecialPVPTable is { } row && row.IsSpecialPVP() ? row : null;
        var isVersus = battle.PlayMode is EStageType.PVP or EStageType.SPECIAL_PVP;
        var mode = isVersus && league != null ? EStageType.SPECIAL_PVP : battle.PlayMode;
        // Has to follow the same choice as the mode, or the event would describe a team that did
        // not fight.
        var team = new TeamReport(
            !isVersus ? account.CurrStageTeamData
            : league != null ? account.CurrSpecialPVPTeamData
            : UGameplayInfo_PVP.AttackTeam
        );
        var friend = player.joinFriendUnitData;
        // A secret stage names its opener only when a guild owns it; other modes report an empty
        // name and 0.
        var (guild, guildNo) = mode switch
        {
            EStageType.RAID => (place.ingameStartGuildRaidGuildName, place.ingameStartGuildRaidGuildNo),
            EStageType.SECRET when place.currentOwnerType == eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_GUILD => (
                place.currentSecretStageOpenUserName,
                place.currentSecretStageOpenerNo
            ),
            _ => ("", 0),
        };

        // Started and Ended overwrite some of these keys. PvPTypeID is 0 outside versus battles,
        // the id of the special table if there is one, and otherwise 1.
        var report = new JsonMap
        {
            ["PlayMode"] = (int)mode,
            ["Stage"] = battle.StageId,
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
            ["ItemIdx"] = RunningBoosts(mode, battle.StageId),
            ["AddFriend"] = friend.IsValid() ? "Y" : "N",
            ["Friend_Idx"] = friend.IsValid() ? friend.friendUserNo : 0,
            ["PlayKey"] = "",
            ["TopClear"] = place.GetFarAwayWorldMapStage(),
            ["GuildName"] = guild,
            ["GuildSN"] = guildNo,
            ["PvPTypeID"] = !isVersus ? 0 : league?.id ?? 1,
            ["TaticsType"] = player.selectPVPTacticsIDOnlyLog,
            ["TypeBuff"] = isVersus ? team.TypeBuff : 0,
        };
        foreach (var (kind, name) in reportedStaminas)
        {
            // The wallet has already paid: 3 used and 17 left give 20 before. Kinds that this
            // battle did not use show the same count before and after.
            var used = kind == battle.UseStaminaType ? battle.StaminaCount : 0;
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
        // Stay 0 when the stage has no attribute row, which leaves out marks 3, 4 and 5.
        var stamina = 0f;
        var gold = 0f;
        var experience = 0f;
        if (Tables.GetStageAttributeTable(stage) is { } row)
            Player.GetStageEventValueAmount(row.stage_group_id, out stamina, out gold, out experience);
        (bool IsRunning, int Mark)[] boosts =
        [
            (Player.IsBoostEnable(eBoostOption.INCREASE_EXP_PER_UNIT_CLEAR_STAGE), 0),
            (Player.IsBoostEnable(eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE), 1),
            (experience > 0, 3),
            (gold > 0, 4),
            (stamina > 0, 5),
            (mode == EStageType.PVP && Player.IsWorldEventEnable(eWorldEvent.INCREASE_HONOR_POINT_REWARD_PVP), 6),
        ];
        // A running experience boost and a stage event for gold give "0,4"; with nothing running
        // the text is empty.
        return string.Join(',', boosts.Where(boost => boost.IsRunning).Select(boost => boost.Mark));
    }

    /// <summary>Stars already won strengthen the team.</summary>
    static bool HasStageBonus(int stage)
    {
        // A missing stage or skill row is looked up further as id 0, and without a condition row
        // the answer is false. Otherwise the stage must use clear types and the rank count of the
        // selected type must reach the condition's first value.
        var tables = Tables;
        var bonus = tables.GetPassiveSkillTable(tables.GetStageEnterTable(stage)?.master_ability ?? 0);
        return tables.GetPassiveSkillCondition(bonus?.leader_skill_condition ?? 0) is { } condition
            && UGameStatices.UseStageClearType(stage)
            && UGameStatices.GetStageClearRankCount((int)Player.playerSceneData.selectStageClearTypeData)
                >= (int)condition.ivalue1;
    }

    /// <summary>Repeated battles may stop when a hero has reached the highest level of its grade in this one.</summary>
    static void CheckLevelCap()
    {
        // Compares the levels stored at the start with the current ones, so the heroes' experience
        // must be booked before Ended is called.
        var account = Player.netPlayerData;
        var place = Player.playerSceneData;
        if (!place.isAutoPlay || !place.isAutoPlayUnitLevelMaxCheck)
            return;
        // Slots of both lists belong together, so the team needs at least as many slots as there
        // are stored levels; -1 is skipped. With a highest level of 40, a hero that went from 39
        // to 40 sets the flag, but one that started at 40 does not. The flag is only ever raised
        // here, not cleared.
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
