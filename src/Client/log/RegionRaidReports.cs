/*
 * Builds the two log events that frame a region raid and hands them to KestrinLogAPI. Both start
 * from the same map of stage, team and play key, to which Started adds stamina and lobby standings
 * and Ended adds crystals, skill use, battle totals and raid damage. Everything but the arguments
 * is read from shared player and battle state at the moment of the call, so each method must run
 * while that state still describes this raid.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The game events of a region raid's start and end.</summary>
public static class RegionRaidReports
{
    /// <summary>The tag hero isn't reported.</summary>
    static readonly int[] places = [0, 1, 2, 3, 4];

    /// <summary>
    /// Call this once the wallet has paid the cost: the stamina before is worked out backwards, so
    /// 4 left after a cost of 1 is reported as 5 before.
    /// </summary>
    public static void Started(int stage, int cost, StageDragonRaidLobbyRes lobby)
    {
        var report = Common(stage);
        var left = Player.playerWallet.GetStaminaCount(EStaminaType.RegionRaid);
        report["UseStamina_ThemeBoss"] = cost;
        report["BefStamina_ThemeBoss"] = left + cost;
        report["MyStamina_ThemeBoss"] = left;
        report["ThemeBossBestDamage"] = lobby.SlayerRank.Score;
        report["ThemeBossTotalDamage"] = lobby.Slayer.TotalDamage;
        report["ThemeBossRank"] = lobby.Slayer.Rank;
        KestrinLogAPI.ThemeBossStart(report);
    }

    /// <summary>
    /// The caller must have read crystalsBefore ahead of the reward, since the gain is the wallet's
    /// present count minus it.
    /// </summary>
    public static void Ended(END_TYPE end, _DRAGON_RAID_USER_INFO slayer, int crystalsBefore)
    {
        var battle = UInGamePlayerData.instance;
        var totals = Player.gameplayBattleLog;
        var crystals = Player.playerWallet.GetUserReource(EWalletType.DragonCrystal);
        // The ids come in ESkillArrayType order, and the cut drops Tag_Skill and what follows it.
        // Without local pawns each id is 0.
        var skills = TeamReport.SkillIDs(UGameplayInfo.instance?.GetLocalRemotes() ?? [])[..(int)ESkillArrayType.Tag_Skill];
        var report = Common(StageResult.StageID);
        report["EndType"] = (int)end;
        // Whole seconds: 2 minutes and 5 seconds give 125.
        report["PlayTime"] = StageResult.Elapsed.Minute * 60 + StageResult.Elapsed.Second;
        report["GetDragonCrystal"] = crystals - crystalsBefore;
        report["BefDragonCrystal"] = crystalsBefore;
        report["MyDragonCrystal"] = crystals;
        // Without battle data this is 0; the cast drops any fraction.
        report["MaxAttack"] = (int)(battle?.dmgInfo.damagedMax ?? 0);
        report["MaxHealing"] = (int)(battle?.dmgInfo.healedMax ?? 0);
        // Ids and use counts are paired by index, so both must keep the same order; an empty place
        // gives "0-0" whatever its count.
        report["MyUseSkillInfo"] = string.Join(
            ", ",
            skills.Zip(totals.mySkillUseCount, (id, uses) => id == 0 ? "0-0" : $"{id}-{uses}")
        );
        report["Total_Attack"] = totals.total_attack;
        report["Total_Damage"] = totals.total_damage;
        report["Total_Healing"] = totals.total_healing;
        report["Total_Vamp_Damage"] = totals.total_vamp_damage;
        report["Total_Shield_invincible"] = totals.total_shield_invincible;
        report["Total_Shield_HP"] = totals.total_shield_hp;
        report["Total_Shield_DmgReflection"] = totals.total_shield_dmg_reflection;
        report["Total_CoolSubt"] = totals.total_cool_subt;
        report["Total_CoolAcc"] = totals.total_cool_acc;
        report["Total_CoolAdd"] = totals.total_cool_add;
        report["Total_CoolDeAcc"] = totals.total_cool_deacc;
        report["Total_BuffTimeAdd"] = totals.total_bufftime_add;
        report["Total_DeBuffTimeAdd"] = totals.total_debufftime_add;
        report["Total_Uncontrol"] = totals.total_my_uncontrol;
        report["Total_Uncontrol_No_Brake"] = totals.total_my_uncontrol_no_brake;
        // A record of 500 stands against 300 damage now, while 700 replaces it.
        report["ThemeBossBestDamage"] = Math.Max(totals.high_regionraid_attack_damage, slayer.DamagePoint);
        // This battle's damage is added to the slayer's total: 300 and 1200 give 1500.
        report["ThemeBossTotalDamage"] = slayer.DamagePoint + slayer.TotalDamage;
        report["ThemeBossRank"] = slayer.Rank;
        report["ThemeBossDamage"] = slayer.DamagePoint;
        report["ThemeBossBrakeCount"] = battle?.breakCount ?? 0;
        report["ThemeBossDebuffCount"] = battle?.debuffCount ?? 0;
        KestrinLogAPI.ThemeBossEnd(report);
    }

    static JsonMap Common(int stage)
    {
        // The explicit places replace TeamReport's usual four. An empty one still takes its
        // position in the joined texts, but the averages skip it: 100 and 200 with three empty
        // places average 150.
        var team = new TeamReport(Player.netPlayerData.regionRaidTeamData, slots: places);
        return new JsonMap
        {
            ["Stage"] = stage,
            ["AutoSkillType"] = (int)UClientGameDataUtil.clientData.battleGameAutoType,
            ["CharacterInfo"] = team.Info,
            ["CharacterAttack"] = team.Attack,
            ["CharacterHealthPoint"] = team.Health,
            ["CharacterArmorPoint"] = team.Armor,
            ["CharacterBattleType"] = team.BattleType,
            ["TeamAttack"] = team.Average(hero => hero.strengthPower),
            ["TeamHealthPoint"] = team.Average(hero => hero.health),
            ["TeamArmorPoint"] = team.Average(hero => hero.defencePower),
            ["PlayKey"] = Player.stageToken,
            ["TopClear"] = Player.playerSceneData.GetFarAwayWorldMapStage(),
        };
    }
}
