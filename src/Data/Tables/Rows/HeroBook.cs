/*
 * Holds the row types for the hero book and for the rewards that come from grading up or
 * collecting heroes. A book entry points by id to a realm tab, a group and up to five ways of
 * getting the hero. Rows keep ids and not objects, so GetUnitAcquireList looks its rows up through
 * Tables at each call, and that table has to be loaded by then. A reward is spread over a type, an
 * id and a count, and the id has a meaning only together with its type.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A hero's place in the hero book.</summary>
[Row<UTable_Unit>]
public sealed class UTable_UnitBook : CSVData
{
    public int unit_hide; // 1 hides the hero

    [Row<UTable_UnitBookCountry>]
    public int category_id;

    [Row<UTable_UnitBookGroup>]
    public int group_id;
    public int number;

    [Text]
    public int introduce_id;

    [Row<UTable_UnitBookAcquire>]
    public int acquire_1,
        acquire_2,
        acquire_3,
        acquire_4,
        acquire_5;

    /// <summary>
    /// OfType drops the nulls of ids that have no row, so the list can be shorter than the number
    /// of filled columns. If acquire_2 has no row, the row of acquire_3 moves up, so a position in
    /// the list does not tell the column.
    /// </summary>
    public List<UTable_UnitBookAcquire> GetUnitAcquireList() =>
        [
            .. Used(acquire_1, acquire_2, acquire_3, acquire_4, acquire_5)
                .Select(Tables.GetUnitBookAcquireTable)
                .OfType<UTable_UnitBookAcquire>(),
        ];
}

/// <summary>A group of the hero book.</summary>
public sealed class UTable_UnitBookGroup : CSVData
{
    public int title_icon;

    [Text]
    public int group_string;
    public int sort_id;

    [Image]
    public int title_group_icon;
}

/// <summary>A realm's tab in the hero book.</summary>
public sealed class UTable_UnitBookCountry : CSVData
{
    [Text]
    public int name_string_id;

    [Image]
    public int category_icon_id;

    [Sprite]
    public int icon_id;

    [Image]
    public int select_icon_id,
        character_icon_id;
    public int sort_no;
}

/// <summary>A way to find a hero, as the book shows it.</summary>
public sealed class UTable_UnitBookAcquire : CSVData
{
    public EUnitAquireType acquire_type;

    [Texture]
    public int center_img;

    [Text]
    public int content_string,
        title_string;
    public int level_path;

    [Names<ESceneModeType>]
    public string operator_short_cut = "";

    [Names<MISS_KIM_LINK_SCENE_DETAIL>]
    public string operator_short_cut_detail = "";
}

/// <summary>The reward for raising a hero to a grade.</summary>
public sealed class UTable_UnitGradeReward : CSVData
{
    public enum GradeType
    {
        Normal = 1,
        Awakened = 2,
    }

    public int grade_reward_group;

    [Text]
    public int grade_string;

    [Values<GradeType>]
    public int grade_type;
    public int unit_grade,
        grade_reward_type;

    /// <summary>
    /// The attribute names the column that says what kind of thing this id is; nameof makes the
    /// compiler catch a rename of that column's field.
    /// </summary>
    [Reward(nameof(grade_reward_type))]
    public int grade_reward_id;
    public int grade_reward_count;

    /// <summary>
    /// The cast checks nothing: 2 gives Awakened, but 3 gives a value without a name and no
    /// exception.
    /// </summary>
    public GradeType Stars => (GradeType)grade_type;
}

/// <summary>The reward for collecting heroes of a realm.</summary>
public sealed class UTable_GroupCollectReward : CSVData
{
    public int unit_group;

    [Texture]
    public int unit_group_img;

    [Text]
    public int unit_group_string,
        group_collect_condition_string;
    public int group_collect_condition,
        group_collect_reward_type;

    [Reward(nameof(group_collect_reward_type))]
    public int group_collect_reward_id;
    public int group_collect_reward_count;
}

/// <summary>The reward for owning a set of heroes.</summary>
public sealed class UTable_UnitCollectReward : CSVData
{
    [Row<UTable_Unit>]
    public int collect_unit_id_1,
        collect_unit_id_2,
        collect_unit_id_3,
        collect_unit_id_4,
        collect_unit_id_5;

    [Text]
    public int collect_unit_title_string,
        collect_unit_subtitle_string;
    public int unit_collect_reward_type;

    [Reward(nameof(unit_collect_reward_type))]
    public int unit_collect_reward_id;
    public int unit_collect_reward_count;

    /// <summary>
    /// Gives ids where GetUnitAcquireList gives rows, so an id without a hero stays in the list and
    /// the caller has to handle a failed lookup.
    /// </summary>
    public List<int> GetCollectUnitTableIdList() =>
        Used(collect_unit_id_1, collect_unit_id_2, collect_unit_id_3, collect_unit_id_4, collect_unit_id_5);
}
