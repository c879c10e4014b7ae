using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A hero's base values, growth and skills; the id is the hero's.</summary>
[Row<UTable_RemoteAI>, Row<UTable_Unit>]
public sealed class UTable_RemoteStat : CSVData
{
    public int basic_hp,
        basic_attack,
        basic_armor,
        basic_critical,
        basic_critical_dmg,
        basic_resist;

    [Row<UTable_GradeStat>]
    public int grade_stat_id_1,
        grade_stat_id_2,
        grade_stat_id_3,
        grade_stat_id_4,
        grade_stat_id_5,
        grade_stat_id_6;

    [Row<UTable_UnitUltimateUp>]
    public int ultimate_stat_id_1,
        ultimate_stat_id_2,
        ultimate_stat_id_3,
        ultimate_stat_id_4,
        ultimate_stat_id_5,
        ultimate_stat_id_6;
    public int growth_hp,
        growth_attack,
        growth_armor;

    [Values<UNIT_GROW_CURVE>]
    public int growth_curve;
    public int exp_grade;

    [Row<UTable_RemoteSkill>]
    public int chain_skill_id,
        main_skill_id,
        sub_skill_id,
        normal_attack_id;
    public string spirit_pawn_1 = "",
        spirit_pawn_xml_1 = "",
        spirit_pawn_2 = "",
        spirit_pawn_xml_2 = "";

    [Row<UTable_PassiveSkill>]
    public int leader_skill_id;
    public int preview_skill_id;

    public int GetGradeStatTableID(int inGrade) =>
        Pick(inGrade, grade_stat_id_1, grade_stat_id_2, grade_stat_id_3, grade_stat_id_4, grade_stat_id_5, grade_stat_id_6);

    public int GetUnitUltimateUpTableID(int inUltimateGrade) =>
        Pick(
            inUltimateGrade,
            ultimate_stat_id_1,
            ultimate_stat_id_2,
            ultimate_stat_id_3,
            ultimate_stat_id_4,
            ultimate_stat_id_5,
            ultimate_stat_id_6
        );

    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        AddAssetData(EGameAssetType.Template, assets, spirit_pawn_1, spirit_pawn_2);
        Collect(assets, Tables.GetRemoteSkillTable, main_skill_id, sub_skill_id, chain_skill_id, normal_attack_id);
        Collect(assets, Tables.GetPassiveSkillTable, leader_skill_id);
    }
}

/// <summary>What a hero's grade adds to the values.</summary>
public sealed class UTable_GradeStat : CSVData
{
    public int hp,
        attack,
        armor,
        critical,
        critical_dmg,
        resist;

    public int GetStat(UNIT_STAT_TYPE inStatType) => Pick((int)inStatType + 1, hp, attack, armor, critical, critical_dmg, resist);
}

/// <summary>Growth factors of the three curves; the id is the hero's level.</summary>
[Unbroken]
public sealed class UTable_IncreaseUnitStat : CSVData
{
    public float grow_type_1; // Linear
    public float grow_type_2; // Ease_Out
    public float grow_type_3; // Ease_In

    public float GetGrowValue(UNIT_GROW_CURVE inGrowType) =>
        inGrowType switch
        {
            UNIT_GROW_CURVE.Ease_In => grow_type_3,
            UNIT_GROW_CURVE.Ease_Out => grow_type_2,
            _ => grow_type_1,
        };
}

/// <summary>A level of one grade and its experience.</summary>
public sealed class UTable_UnitExp : CSVData
{
    public int grade,
        level,
        exp,
        exp_sum;
    public int exp_min,
        exp_max; // over all levels

    internal override string? Mistake() =>
        Gap(exp_min, exp_max, Tables.GetUnitExpTable(id - 1) is { } before && before.grade == grade ? before.exp_max : null);
}

/// <summary>The price of a class-up; the id is the hero's grade.</summary>
public sealed class UTable_UnitClassUp : CSVData
{
    public int cost,
        grade,
        count;
}

/// <summary>A step of a hero's awakening: what it costs and adds.</summary>
public sealed class UTable_UnitUltimateUp : CSVData
{
    [Text]
    public int ui_string;
    public int ultimate_cost;

    [Row<UTable_Item>]
    public int material_id_1;
    public int material_count_1;

    [Row<UTable_Item>]
    public int material_id_2;
    public int material_count_2;

    [Row<UTable_Item>]
    public int material_id_3;
    public int material_count_3;

    [Row<UTable_Item>]
    public int material_id_4;
    public int material_count_4;

    [Row<UTable_Item>]
    public int material_id_5;
    public int material_count_5;
    public int hp,
        attack,
        armor; // what this and all earlier steps add
    public int slot_open;

    [Row<UTable_Unit>]
    public int unit_id;

    public int GetStat(UNIT_STAT_TYPE inStatType) => Pick((int)inStatType + 1, hp, attack, armor);
}

/// <summary>What a hero sells for; the id is the grade.</summary>
[Unbroken]
public sealed class UTable_UnitPrice : CSVData
{
    public int price;
}

/// <summary>What the next skill level needs.</summary>
public sealed class UTable_UnitSKillLvUp : CSVData
{
    public int grade,
        skillLv,
        value,
        require_count;
}

/// <summary>What a hero used as material is worth, by grade.</summary>
public sealed class UTable_ConsumeExpBonus : CSVData
{
    public int grade_bonus; // by the grade it has
    public int value_bonus; // by the grade it was born with
}

/// <summary>What reinforcing costs; the id is the hero's level.</summary>
[Unbroken]
public sealed class UTable_ConsumeExpCost : CSVData
{
    public int grade_1,
        grade_2,
        grade_3,
        grade_4,
        grade_5,
        grade_6;
}

/// <summary>How far a hero of a grade fills the compose gauge.</summary>
public sealed class UTable_ComposeGauge : CSVData
{
    public int type,
        unit_grade,
        compose_gauge;

    [Row<UTable_Item>]
    public int item_id;
    public int item_qty;
}
