/*
 * Keeps what the server says of a hero and derives its level, six combat values and skill control
 * kinds from the game's tables. The long constructor stores identity and gear, then runs the stat,
 * skill level and skill type steps; Preview goes through it as well to show a supposed change.
 * Assigning unitGrade, ultimateGrade or unitExp directly recomputes nothing, so a change to them
 * has to go through SettingUnitStatDataByEXP. Orbs, emblems, title and costume are only recorded
 * and don't enter the values computed here.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>A hero: what the server says of it, and the level and values that follow from that.</summary>
public sealed class UNetworkUnitData
{
    public long unitNo;
    public int unitTableID;
    public int unitGrade = 1; // stars, 1 to 6
    public int ultimateGrade; // awakening, 0 for none
    public int rareGrade = 1;
    public int unitLevel = 1;
    public int unitExp;

    /// <summary>By <see cref="ESkillEnumType"/>.</summary>
    public readonly int[] skillLevels = new int[3];

    /// <summary>How the main and the sub skill take control of an enemy.</summary>
    public readonly EOnceApplyType[] skillUncontrolType = new EOnceApplyType[3];

    // What it wears; 0 for none.
    public readonly long[] EquipOrb = new long[4];
    public readonly long[] EquipEmblem = new long[4];
    public int EquipTitle;
    public long EquipCostumeNo;
    public int EquipCostumeTableID;

    public bool isLockUnit; // neither sold nor used as material
    public long exploreCardNo; // the expedition card that it is away on
    public EUnitNetworkType networkType;
    public DateTime raidUseDay,
        guildDominionLimitDay; // last use
    public bool isGuildDominionDefense,
        isGuildDominionBattle;
    public bool isShowNonUltimate; // looks as before its awakening

    public int health = 1,
        strengthPower = 1,
        defencePower = 1,
        criticalChance = 1,
        criticalDemage = 1,
        resist = 1;

    public UNetworkUnitData() { }

    public UNetworkUnitData(
        long unitNo,
        int unitTableID,
        int grade,
        int ultimateGrade,
        int exp,
        int mainSkillLevel = 1,
        int subSkillLevel = 1,
        int chainSkillLevel = 1,
        int titleID = 0,
        long costumeNo = 0,
        int costumeTableID = 0,
        bool isLock = false,
        long exploreCardNo = 0,
        bool isShowNonUltimate = false,
        EUnitNetworkType networkType = EUnitNetworkType.Player
    )
    {
        this.unitNo = unitNo;
        this.unitTableID = unitTableID;
        this.exploreCardNo = exploreCardNo;
        this.networkType = networkType;
        EquipTitle = titleID;
        EquipCostumeNo = costumeNo;
        EquipCostumeTableID = costumeTableID;
        isLockUnit = isLock;
        this.isShowNonUltimate = isShowNonUltimate;
        // The table lookups in this call and in SetUnitSkillType start from unitTableID, which
        // must be set by now.
        SettingUnitStatDataByEXP(grade, ultimateGrade, exp);
        SettingUnitSkillLevel(ESkillEnumType.Main, mainSkillLevel);
        SettingUnitSkillLevel(ESkillEnumType.Sub, subSkillLevel);
        SettingUnitSkillLevel(ESkillEnumType.ChainSkill, chainSkillLevel);
        SetUnitSkillType();
    }

    /// <summary>The same hero in the same gear, as a change would make it. It belongs to nobody.</summary>
    public UNetworkUnitData Preview(
        int? grade = null,
        int? ultimate = null,
        int? exp = null,
        int? title = null,
        int? tableID = null
    )
    {
        // Skill levels, lock and expedition card aren't handed over, so the preview has the
        // constructor's defaults for them, such as skill level 1.
        var preview = new UNetworkUnitData(
            0,
            tableID ?? unitTableID,
            grade ?? unitGrade,
            ultimate ?? ultimateGrade,
            exp ?? unitExp,
            titleID: title ?? EquipTitle,
            costumeNo: EquipCostumeNo,
            costumeTableID: EquipCostumeTableID
        );
        // Copies into the preview's own arrays, so changing its gear leaves this hero's alone.
        EquipOrb.CopyTo(preview.EquipOrb, 0);
        EquipEmblem.CopyTo(preview.EquipEmblem, 0);
        return preview;
    }

    /// <summary>Grades, level and values. What has no row in the tables adds nothing.</summary>
    public void SettingUnitStatDataByEXP(int grade, int ultimate, int exp)
    {
        var tables = Tables;
        // A grade outside 1 to Const_MaxGrade or a hero without a stat row changes nothing: a new
        // object keeps its initial values of 1, an existing one its former state.
        if (grade is < 1 or > Const_MaxGrade || tables.GetRemoteStatTable(unitTableID) is not { } stat)
            return;
        unitGrade = grade;
        ultimateGrade = ultimate;
        rareGrade = stat.exp_grade;
        unitExp = exp;
        // The base values are assigned, not added, so calling this again starts afresh instead of
        // piling growth on growth.
        health = stat.basic_hp;
        strengthPower = stat.basic_attack;
        defencePower = stat.basic_armor;
        criticalChance = stat.basic_critical;
        criticalDemage = stat.basic_critical_dmg;
        resist = stat.basic_resist;
        // Must come before the growth row is looked up, because that row is chosen by this level.
        unitLevel = UGameStatices.CalculUnitLevel(exp, grade).Level;

        // If either row is missing, the hero keeps the new level with bare base values, and the
        // awakening bonus is skipped too.
        if (
            tables.GetIncreaseUnitStatTable(unitLevel) is not { } growth
            || tables.GetGradeStat(stat.GetGradeStatTableID(grade)) is not { } gained
        )
            return;
        var rate = growth.GetGrowValue((UNIT_GROW_CURVE)stat.growth_curve);
        // growth_hp works as a percentage of the curve's value, with the fraction cut off: a rate
        // of 250 and a growth of 125 add 312, not 312.5. The critical values and resist get no
        // such share, only the grade's fixed gain.
        health += gained.hp + (int)(rate * stat.growth_hp * 0.01f);
        strengthPower += gained.attack + (int)(rate * stat.growth_attack * 0.01f);
        defencePower += gained.armor + (int)(rate * stat.growth_armor * 0.01f);
        criticalChance += gained.critical;
        criticalDemage += gained.critical_dmg;
        resist += gained.resist;

        // Awakening raises only health, attack and armor; without a row for it the sums so far
        // stand.
        if (tables.GetUnitUltimateUpTable(stat.GetUnitUltimateUpTableID(ultimate)) is not { } awakened)
            return;
        health += awakened.hp;
        strengthPower += awakened.attack;
        defencePower += awakened.armor;
    }

    /// <summary>A level that doesn't exist counts as 1.</summary>
    public void SettingUnitSkillLevel(ESkillEnumType skill, int level)
    {
        // The upper bound comes from the tables. If it were 5, level 5 would be kept, while 0 and
        // 6 would both become 1 rather than the nearest bound.
        var max = Tables.GetDefineTableValue(DEFINE_VALUE.SKILL_LEVEL_MAX_COUNT);
        skillLevels[(int)skill] = level >= 1 && level <= max ? level : 1;
    }

    /// <summary>
    /// Fills only indexes 0 and 1; index 2 keeps its default value.
    /// </summary>
    public void SetUnitSkillType()
    {
        if (Tables.GetRemoteStatTable(unitTableID) is not { } stat)
            return;
        skillUncontrolType[0] = UncontrolOf(stat.main_skill_id);
        skillUncontrolType[1] = UncontrolOf(stat.sub_skill_id);
    }

    /// <summary>
    /// Goes from the skill to its level1 row, to the first ability listed there, and takes that
    /// ability's first Uncontrol effect. The hero's own skill level plays no part, and later
    /// abilities aren't looked at. A missing row, an empty ability list or a name that doesn't
    /// parse gives None.
    /// </summary>
    static EOnceApplyType UncontrolOf(int skill)
    {
        var tables = Tables;
        if (
            tables.GetRemoteSkillTable(skill) is { } row
            && tables.GetRemoteSkillLevelTable(row.level1)?.Skill_Abilitys1 is [var first, ..]
            && tables.GetActiveSkillAbility(first) is { } ability
        )
            foreach (var (category, name) in ability.Effects)
                if (category == ESkillAbilityCategory.Uncontrol)
                    return Enum.TryParse(name, out EOnceApplyType kind) ? kind : EOnceApplyType.None;
        return EOnceApplyType.None;
    }

    public void SetLockUnit(bool isLock) => isLockUnit = isLock;
}
