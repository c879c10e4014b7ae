/*
 * Describes the rows of the gallery tables: films, illustrations, music and the pictures tied to
 * sets of heroes. Titles, images and conditions are ids into other tables, while addresses and
 * cut-scene names are strings that start empty and not null. Only UTable_GalleryUnitIllust has
 * logic, which gathers its hero columns into a list.
 */
namespace Kestrin.Data;

/// <summary>A film or cut-scene of the gallery.</summary>
public sealed class UTable_GalleryMovie : CSVData
{
    public int number;

    [Row<UTable_TutorialCondition>]
    public int condition_tutorial_id;

    [Row<UTable_ThemaGroup>]
    public int condition_thema_group_id;

    [Row<UTable_StageEnter>]
    public int condition_stage_id;

    [Texture]
    public int thumbnail_img;

    [Text]
    public int movie_title_string,
        movie_introduce_string;
    public int movie_type;
    public string movie_url = "",
        cutscene_scene = "",
        cutscene_section = "";

    [Row<UTable_ThemaIntro>]
    public int theme_intro_id;
}

/// <summary>An illustration of the gallery.</summary>
public sealed class UTable_GalleryIllust : CSVData
{
    [Row<UTable_UnitCollectReward>]
    public int unit_collect_reward_id;

    [Texture]
    public int thumbnail_img;
    public string illust_url = "";

    [Text]
    public int illust_title_string,
        illust_condition_string,
        illust_collect_string;
}

/// <summary>A piece of music of the gallery.</summary>
public sealed class UTable_GalleryBGM : CSVData
{
    [Text]
    public int bgm_string;

    /// <summary>
    /// Holds the id of a UTable_GameBGM row, not a file name.
    /// </summary>
    [Row<UTable_GameBGM>]
    public int bgm_file;
}

/// <summary>An illustration that a set of heroes opens.</summary>
public sealed class UTable_GalleryUnitIllust : CSVData
{
    public int open_ox,
        line_up;

    [Row<UTable_Unit>]
    public int collect_unit_id_1,
        collect_unit_id_2,
        collect_unit_id_3,
        collect_unit_id_4;

    [Text]
    public int collect_unit_title_string;

    [Texture]
    public int thumbnail_img,
        illust_unit_img,
        illust_bg_img_01,
        illust_bg_img_02;

    [Text]
    public int actress_string;

    [Row<UTable_Voice>]
    public int summon_voice;

    /// <summary>
    /// Builds a new list of four entries on each call, in column order. A column that holds 0 stays
    /// in the list, so heroes 11, 12, 0, 0 give four entries and not two.
    /// </summary>
    public List<int> GetCollectUnitIDs() => [collect_unit_id_1, collect_unit_id_2, collect_unit_id_3, collect_unit_id_4];
}
