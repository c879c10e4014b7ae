using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The sums of a battle, for the result screens, the server and the log. They stay until the next one.</summary>
public sealed class UGamePlay_BattleLog
{
    /// <summary>Skills used in one bout of the territory war by place; for the other side also which skills those were.</summary>
    public sealed record GuildDominionSkillUseCount(int[] skillUseCount, int[] skillTableID);

    public sealed record GuildDominionGimmickMonsterRoleTypeInfo(int roleType, int checkCount);

    /// <summary>Skills begun, by <see cref="ESkillArrayType"/>.</summary>
    public readonly int[] mySkillUseCount = new int[(int)ESkillArrayType.Max],
        enemySkillUseCount = new int[(int)ESkillArrayType.Max];

    // Of the player's heroes, in points.
    public long total_attack,
        total_damage,
        total_healing; // dealt, received, healed
    public long total_vamp_damage,
        total_shield_invincible,
        total_shield_hp,
        total_shield_dmg_reflection;
    public long total_pureAttack;

    // In seconds.
    public float total_cool_subt,
        total_cool_add,
        total_cool_acc,
        total_cool_deacc;
    public float total_bufftime_add,
        total_debufftime_add;
    public float total_my_uncontrol,
        total_my_uncontrol_no_brake,
        total_enemy_uncontrol,
        total_enemy_uncontrol_no_brake;

    public long total_regionraid_attack_damage,
        high_regionraid_attack_damage;

    /// <summary>Of the guild raid.</summary>
    public int guildraid_suppressionPoint { get; private set; }
    int guildraid_suppressionPointRate; // per thousand; 0 until it is looked up

    // The territory war: skills by bout, and roles of the monsters that tiles sent.
    public readonly List<GuildDominionSkillUseCount> guildDominionOurRoundUseSkillCount = [],
        guildDominionEnemyRoundUseSkillCount = [];
    public readonly List<GuildDominionGimmickMonsterRoleTypeInfo> guildDominionOurGimmickMonsterSummonInfo = [],
        guildDominionEnemyGimmickMonsterSummonInfo = [];

    public void Clear()
    {
        ClearSkillCounts();
        total_attack = total_damage = total_healing = total_vamp_damage = total_pureAttack = 0;
        total_shield_invincible = total_shield_hp = total_shield_dmg_reflection = 0;
        total_cool_subt = total_cool_add = total_cool_acc = total_cool_deacc = total_bufftime_add = total_debufftime_add = 0;
        total_my_uncontrol = total_my_uncontrol_no_brake = total_enemy_uncontrol = total_enemy_uncontrol_no_brake = 0;
        total_regionraid_attack_damage = high_regionraid_attack_damage = 0;
        guildraid_suppressionPoint = guildraid_suppressionPointRate = 0;
        guildDominionOurRoundUseSkillCount.Clear();
        guildDominionEnemyRoundUseSkillCount.Clear();
        guildDominionOurGimmickMonsterSummonInfo.Clear();
        guildDominionEnemyGimmickMonsterSummonInfo.Clear();
    }

    /// <summary>The sums that the event of every kind of battle has.</summary>
    public void WriteTotalsTo(JsonMap report)
    {
        report["Total_Attack"] = total_attack;
        report["Total_Damage"] = total_damage;
        report["Total_Healing"] = total_healing;
        report["Total_Vamp_Damage"] = total_vamp_damage;
        report["Total_Shield_Invincible"] = total_shield_invincible;
        report["Total_Shield_HP"] = total_shield_hp;
        report["Total_Shield_DmgReflection"] = total_shield_dmg_reflection;
        report["Total_CoolSubt"] = total_cool_subt;
        report["Total_CoolAcc"] = total_cool_acc;
        report["Total_CoolAdd"] = total_cool_add;
        report["Total_CoolDeAcc"] = total_cool_deacc;
        report["Total_BuffTimeAdd"] = total_bufftime_add;
        report["Total_DeBuffTimeAdd"] = total_debufftime_add;
    }

    void ClearSkillCounts()
    {
        Array.Clear(mySkillUseCount);
        Array.Clear(enemySkillUseCount);
    }

    /// <summary>The fight goes on against the next defender.</summary>
    public void SetGuildDominionUseSkillCountNextRound(int[]? enemySkillTableIDs = null)
    {
        guildDominionOurRoundUseSkillCount.Add(new([.. mySkillUseCount], []));
        guildDominionEnemyRoundUseSkillCount.Add(new([.. enemySkillUseCount], [.. enemySkillTableIDs ?? []]));
        ClearSkillCounts();
    }

    public void SetGuildDominionOurGimmickMomnsterRoleTypeCount(int role, int count) =>
        guildDominionOurGimmickMonsterSummonInfo.Add(new(role, count));

    public void SetGuildDominionEnemyGimmickMomnsterRoleTypeCount(int role, int count) =>
        guildDominionEnemyGimmickMonsterSummonInfo.Add(new(role, count));

    /// <summary>After each blow of a guild raid.</summary>
    public void CalculateGuildRaidSuppressionPoint()
    {
        if (guildraid_suppressionPointRate == 0)
        {
            var stage = Player.playerSceneData.firstStageSceneTableID;
            guildraid_suppressionPointRate =
                Tables.GetGuildRaidStageTableList().Find(row => row.stage_group_id == stage)?.suppression_point_value ?? 0;
        }
        guildraid_suppressionPoint = GuildRaidRules.Points(total_pureAttack, guildraid_suppressionPointRate);
    }
}
