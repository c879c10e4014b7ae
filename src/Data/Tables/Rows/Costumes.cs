/*
 * Rows that lead from a hero to its costumes, and from a costume to its item, look, grade and
 * group. RowShape fills the public fields in the order of their declaration, so moving or
 * inserting one changes which column it reads. The attributes play no part in reading; TableCheck
 * weighs them afterwards.
 */
namespace Kestrin.Data;

/// <summary>The costumes of a hero.</summary>
public sealed class UTable_CostumeLink : CSVData
{
    public bool shopview_onoff;

    [Row<UTable_Unit>]
    public int unit_id;

    [Row<UTable_Unit>(nameof(UTable_Unit.unit_category_ID))]
    public int unit_category_id;
    public int count;

    [Row<UTable_CostumeInfo>]
    public int costume_1,
        costume_2,
        costume_3,
        costume_4,
        costume_5,
        costume_6,
        costume_7,
        costume_8,
        costume_9,
        costume_10;

    /// <summary>
    /// Gives all ten places whatever count holds, in column order and as a new list at each call.
    /// </summary>
    public List<int> GetCostumeIDList() =>
        [costume_1, costume_2, costume_3, costume_4, costume_5, costume_6, costume_7, costume_8, costume_9, costume_10];
}

/// <summary>A costume.</summary>
public sealed class UTable_CostumeInfo : CSVData
{
    public int costume_id;

    [Row<UTable_Item>]
    public int item_id;

    [Row<UTable_UnitVisual>]
    public int unit_visual_id;

    [Row<UTable_CostumeGrade>]
    public int costume_grade_id;

    /// <summary>
    /// Refers to the column costume_group_id of the group's row, not to that row's id.
    /// </summary>
    [Row<UTable_CostumeGroup>(nameof(UTable_CostumeGroup.costume_group_id))]
    public int costume_group_id;
}

/// <summary>What a costume of a grade adds.</summary>
public sealed class UTable_CostumeGrade : CSVData
{
    public int costume_grade,
        add_atk,
        add_def,
        add_hp;
}

/// <summary>Costumes of one occasion.</summary>
public sealed class UTable_CostumeGroup : CSVData
{
    public int costume_group_number,
        costume_group_id;

    [Texture]
    public int background_img_id;

    [Sprite]
    public int costume_group_icon_id;

    [Text]
    public int costume_group_string_id;
}
