/*
 * Holds the rows of the story mode: episodes with the conditions that open them, the steps of
 * their talk scenes, the story list, battle line-ups and hero profiles. An episode points to a
 * talk step, steps are linked by next_talk_id, and a step can name a battle line-up, which in turn
 * names its scene. A talk step offers its assets in two ways: CollectionAssetData adds them to a
 * list, while PreLoad loads some of them at once.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A story's episode and what opens it.</summary>
public sealed class UTable_Chronicle : CSVData
{
    /// <summary>
    /// The way into the talk steps; further steps are reached through next_talk_id of the step
    /// found here.
    /// </summary>
    [Row<UTable_ChronicleEp>]
    public int chronicle_ep_table_id;

    [Text]
    public int ep_number_ui_string,
        ep_name_ui_string;
    public int condition_account_lv;

    /// <summary>
    /// One number serves two tables: it is the category of unit rows and the id of a profile row,
    /// so it has to exist in both.
    /// </summary>
    [Row<UTable_Unit>(nameof(UTable_Unit.unit_category_ID)), Row<UTable_ChronicleUnitProfile>]
    public int condition_unit_category_id;

    [Row<UTable_Unit>]
    public int condition_unit_id;

    /// <summary>
    /// Points to another episode in this same table.
    /// </summary>
    [Row<UTable_Chronicle>]
    public int condition_chronicle_id;

    [Row<UTable_Item>]
    public int reward_item_table_id;
}

/// <summary>A step of a talk scene.</summary>
public sealed class UTable_ChronicleEp : CSVData
{
    [Row<UTable_ChronicleEp>]
    public int next_talk_id;

    [Text]
    public int title_string,
        note_string;
    public float string_speed;

    [Image]
    public int back_ground_img_id;
    public int front_unit_img;

    [Texture]
    public int unit_img_1,
        unit_img_2,
        unit_img_3,
        unit_img_4;
    public EFadeInOut fade;
    public string camera = "";

    [Row<UTable_SoundFX>]
    public int sound_fx_table_id;

    [Row<UTable_GameBGM>]
    public int game_bgm_table_id;

    [Row<UTable_ChronicleSceneInfo>]
    public int chronicle_scene_info_table_id;

    /// <summary>
    /// Pictures, sound and music are given as ids with the table to find them in, whereas camera is
    /// itself the asset's name and goes straight to AddAssetData.
    /// </summary>
    public override void CollectionAssetData(List<FAssetInfo> assets)
    {
        Collect(assets, Tables.GetGameImgTable, back_ground_img_id, unit_img_1, unit_img_2, unit_img_3, unit_img_4);
        AddAssetData(EGameAssetType.Template, assets, camera);
        Collect(assets, Tables.GetSoundFXTable, sound_fx_table_id);
        Collect(assets, Tables.GetGameBGMTable, game_bgm_table_id);
    }

    /// <summary>
    /// Loads the unit pictures and the camera object, not the background, sound or music.
    /// </summary>
    public override void PreLoad()
    {
        // The cast gives the bracketed list a type, which foreach needs. An id without an image
        // row is skipped.
        foreach (var image in (int[])[unit_img_1, unit_img_2, unit_img_3, unit_img_4])
            Tables.GetGameImgTable(image)?.PreLoad();
        // The result is dropped; the call is made for the loading itself.
        Resources.Load<SceneObject>(camera);
    }
}

/// <summary>An entry in the list of stories.</summary>
[Unbroken]
public sealed class UTable_ChronicleStory : CSVData
{
    public int sort_order;

    [Row<UTable_TutorialCondition>]
    public int tutorial_condition_id;
    public string herobook_cutscene_scene_name = "",
        herobook_cutscene_section = "",
        direct_cutscene_scene_name = "",
        direct_cutscene_section = "";

    [Row<UTable_StageEnter>]
    public int start_event_stage_id;

    [Text]
    public int title_text_id,
        sub_title_text_id,
        unlock_text_id,
        desc_text_id;

    [Texture]
    public int thumnail_id;

    public string GetUnlockText() => GameText(unlock_text_id);
}

/// <summary>Who fights in a story's battle.</summary>
public sealed class UTable_ChronicleSceneInfo : CSVData
{
    [Row<UTable_StageScene>]
    public int thema_scene_info_table_id;

    [Row<UTable_Unit>]
    public int leader_unit_id,
        second1_unit_id,
        second2_unit_id,
        leader_tag_unit_id;
    public Unread unused_7,
        unused_8;

    /// <summary>The heroes by team slot; empty slots are 0.</summary>
    public int[] GetChronicleUnitIDs()
    {
        // A new array starts with zeros, so slots that are not set below stay empty. Each call
        // builds its own array, which the caller may change freely.
        var units = new int[(int)ETeamSlotType.TeamSlot_Max];
        // Places go by the enum and not by column order, so a renumbered ETeamSlotType still puts
        // each hero in the right slot as long as TeamSlot_Max stays above the others.
        units[(int)ETeamSlotType.TeamSlot_Leader] = leader_unit_id;
        units[(int)ETeamSlotType.TeamSlot_Secondary_1] = second1_unit_id;
        units[(int)ETeamSlotType.TeamSlot_Secondary_2] = second2_unit_id;
        units[(int)ETeamSlotType.TeamSlot_TagForLeader] = leader_tag_unit_id;
        return units;
    }
}

/// <summary>What a story tells about a hero, before and after the awakening.</summary>
public sealed class UTable_ChronicleUnitProfile : CSVData
{
    [Row<UTable_Unit>]
    public int condition_unit_id;

    /// <summary>
    /// This icon and the five texts after it tell of the hero before the awakening. The ultimate
    /// columns repeat them one for one for the time after, so a column added to one set needs its
    /// partner in the other.
    /// </summary>
    [Texture]
    public int unit_icon;

    [Text]
    public int name_string,
        age_string,
        group_string,
        job_string,
        note_string;

    [Image]
    public int ultimate_unit_icon;

    [Text]
    public int ultimate_name_string,
        ultimate_age_string,
        ultimate_group_string,
        ultimate_job_string,
        ultimate_note_string;
}
