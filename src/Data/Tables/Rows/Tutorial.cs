/*
 * Describes tutorials as table rows: when one starts, the steps it runs through, its tasks and the
 * title it grants. A condition row points through tutorial_flow to its first step, each step names
 * its successor in next_step_id, and tutorial_next_id leads on to another tutorial. The rows only
 * hold these ids; whoever plays a tutorial looks them up in the table manager. The small
 * properties on the rows turn the cells' markers for "nothing" into yes or no, so that callers
 * need not know the markers.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>A tutorial: when it starts, where, and what it rewards.</summary>
[Holds<TUTORIAL_ID>]
public sealed class UTable_TutorialCondition : CSVData
{
    public int note_operation;

    [Row<UTable_TutorialFlow>]
    public int tutorial_flow;
    public int tutorial_start_scene,
        tutorial_condition_type,
        tutorial_condition_value;

    [Row<UTable_StageScene>]
    public int tutorial_map_id;

    /// <summary>
    /// Points into this same table, so tutorials form a chain by id.
    /// </summary>
    [Row<UTable_TutorialCondition>]
    public int tutorial_next_id;
    public int tutorial_type; // 0 tutorial, else story
    public int tutorial_table_type_1;

    /// <summary>
    /// The id alone doesn't say what the reward is: the type column of the same number decides how
    /// it is read. Type, id and count must therefore be changed together, in all four groups.
    /// </summary>
    [Reward(nameof(tutorial_table_type_1))]
    public int tutorial_item_id_1;
    public int tutorial_item_count_1,
        tutorial_table_type_2;

    [Reward(nameof(tutorial_table_type_2))]
    public int tutorial_item_id_2;
    public int tutorial_item_count_2,
        tutorial_table_type_3;

    [Reward(nameof(tutorial_table_type_3))]
    public int tutorial_item_id_3;
    public int tutorial_item_count_3,
        tutorial_table_type_4;

    [Reward(nameof(tutorial_table_type_4))]
    public int tutorial_item_id_4;
    public int tutorial_item_count_4;
    public Unread unused_22,
        unused_23,
        unused_24,
        unused_25,
        unused_26,
        unused_27;

    /// <summary>
    /// Keeps the column order and drops a slot as soon as one of its three numbers is 0. So (2, 0,
    /// 5) is left out although it has a type and a count. The filter runs again on each
    /// enumeration.
    /// </summary>
    public IEnumerable<(int Type, int Item, int Count)> Rewards =>
        new[]
        {
            (tutorial_table_type_1, tutorial_item_id_1, tutorial_item_count_1),
            (tutorial_table_type_2, tutorial_item_id_2, tutorial_item_count_2),
            (tutorial_table_type_3, tutorial_item_id_3, tutorial_item_count_3),
            (tutorial_table_type_4, tutorial_item_id_4, tutorial_item_count_4),
        }.Where(reward => reward is { Item1: not 0, Item2: not 0, Item3: not 0 });

    /// <summary>
    /// Any tutorial_type other than 0 takes the story wording. A text that the table lacks comes
    /// back empty, not as null.
    /// </summary>
    public string GetTutorialEndText() =>
        Tables.GetGameStringTableText(
            tutorial_type != 0 ? UStringDefine.EStrID.StoryEndText : UStringDefine.EStrID.TutorialEndText
        );

    public string GetTutorialGuideEndText() =>
        Tables.GetGameStringTableText(
            tutorial_type != 0 ? UStringDefine.EStrID.StoryGuideEndText : UStringDefine.EStrID.TutorialGuideEndText
        );
}

/// <summary>A step of a tutorial.</summary>
public sealed class UTable_TutorialFlow : CSVData
{
    public int freeze_check,
        event_script,
        event_value;
    public string next_step_condition = "";
    public int enable_button_event,
        switch_scene;

    /// <summary>
    /// The next step is a row of this same table, found by id and not by its place in the file.
    /// </summary>
    [Row<UTable_TutorialFlow>]
    public int next_step_id;
    public int tutorial_step;
    public string load_scene = ""; // a member of ESceneModeType
    public string cutscene_scene = "",
        cutscene_section = "";

    [Text]
    public int title_string,
        note_string;
    public int img_type;
    public string img_left = "",
        img_right = "";

    [Sprite]
    public int img_icon_left,
        img_icon_right;

    [Text]
    public int guide_string;
    public float guide_delay_time;
    public int guide_arrow_direction;

    [Text]
    public int guide_arrow_string;
    public int guide_box_type,
        guide_box_position_x,
        guide_box_position_y,
        guide_box_scale_x,
        guide_box_scale_y;

    /// <summary>What a cell of text holds when it names nothing.</summary>
    const string Nothing = "0";

    /// <summary>
    /// Only a cell of exactly "0" means that there is no target.
    /// </summary>
    public bool HasTarget => next_step_condition != Nothing;
    /// <summary>
    /// This column has its own marker, "None", and is not compared with the "0" of the other text
    /// columns.
    /// </summary>
    public bool HasCutscene => cutscene_scene is not ("" or "None");
    /// <summary>
    /// The left image wins: with both images set this is true, so the right one matters only when
    /// img_left is "0".
    /// </summary>
    public bool IsFigureLeft => img_left != Nothing;
    public bool HasFigure => IsFigureLeft || img_right != Nothing;

    /// <summary>
    /// Shared by all rows. The names follow no rule from the enum members (Scene_CashStore is
    /// "Shop"), so a new scene needs an entry of its own.
    /// </summary>
    static readonly Dictionary<ESceneModeType, string> scenes = new()
    {
        [ESceneModeType.Scene_Lobby] = "Lobby",
        [ESceneModeType.Scene_HeroManagement_TeamSetting] = "HeroManagement1",
        [ESceneModeType.Scene_HeroManagement_Ultimate] = "HeroUltimate",
        [ESceneModeType.Scene_HeroManagement_Reinforce] = "HeroUpgrade",
        [ESceneModeType.Scene_HeroManagement_ClassUp] = "HeroClassup",
        [ESceneModeType.Scene_HeroManagement_SkillLevelUp] = "HeroSkillLevelup",
        [ESceneModeType.Scene_HeroManagement_Orb] = "HeroOrb",
        [ESceneModeType.Scene_HeroManagement_Title] = "TitleBook",
        [ESceneModeType.Scene_InfinityTowerInterMission] = "InfinityTowerInterMission",
        [ESceneModeType.Scene_PVPInterMission] = "PVPInterMission",
        [ESceneModeType.Scene_HeroBook] = "HeroBook",
        [ESceneModeType.Scene_HeroInformation] = "HeroInfomation",
        [ESceneModeType.Scene_Buddy] = "Buddy",
        [ESceneModeType.Scene_Summon] = "HeroSummon",
        [ESceneModeType.Scene_WorldMap] = "WorldMap",
        [ESceneModeType.Scene_Achievements] = "Achievements",
        [ESceneModeType.Scene_Expedition] = "Expedition",
        [ESceneModeType.Scene_Guild] = "Guild",
        [ESceneModeType.Scene_CashStore] = "Shop",
        [ESceneModeType.Scene_EventAchievement] = "UI_EventAchievements",
        [ESceneModeType.Scene_SequenceMission] = "SequenceMission",
        [ESceneModeType.Scene_TimeStore] = "TimeShop",
    };

    /// <summary>
    /// Compares load_scene with the member names, upper and lower case included, so "Scene_Lobby"
    /// matches and "scene_lobby" doesn't. Without a match Array.Find gives the enum's zero value
    /// instead of failing.
    /// </summary>
    public ESceneModeType GetSceneModeType() =>
        Array.Find(Enum.GetValues<ESceneModeType>(), mode => mode.ToString() == load_scene);

    /// <summary>
    /// Depends on the argument alone, not on this row's load_scene. A scene without an entry gives
    /// the empty name.
    /// </summary>
    public string GetSceneModeName(ESceneModeType linkToScene) => scenes.GetValueOrDefault(linkToScene, "");
}

/// <summary>A task within a tutorial.</summary>
public sealed class UTable_TutorialEvent : CSVData
{
    public int tutorial_task,
        tutorial_task_count;

    [Text]
    public int tutorial_task_string,
        tutorial_popup_string;
    public int tutorial_popup_count,
        tutorial_popup_1,
        tutorial_popup_2,
        tutorial_popup_3;
}

/// <summary>The title that a tutorial grants.</summary>
public sealed class UTable_TutorialTitle : CSVData
{
    [Text]
    public int title_get_string;

    [Row<UTable_UnitTitle>]
    public int unit_title_id;
}
