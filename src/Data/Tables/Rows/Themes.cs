namespace Kestrin.Data;

/// <summary>A theme of the world map: a chapter with its stages in order.</summary>
public sealed class UTable_ThemaGroup : CSVData
{
    [Values<EStageType>]
    public int stage_type;

    [Text]
    public int ui_string;
    public int reward_id;
    public int thema_stage_count; // slots in use
    public int rank_max_count; // stars of all stages
    public int thema_open_groupid; // to clear first

    [Row<UTable_StageEnter>]
    public int thema_open_stageid; // to clear first

    [Row<UTable_StageEnter>]
    public int stage_1,
        stage_2,
        stage_3,
        stage_4,
        stage_5,
        stage_6,
        stage_7,
        stage_8,
        stage_9,
        stage_10,
        stage_11,
        stage_12,
        stage_13,
        stage_14,
        stage_15;

    const int StarsOfStage = 3;

    public enum EStageType
    {
        NONE = 0,
        ADVENTURE = 1,
        INFINITYTOWER = 2,
        DAILY = 3,
        WEEKLY = 4,
        PVP = 5,
        CRONICLE = 6,
        RAID = 7,
        SECRET = 8,
        TITAN = 9,
        EVENT = 10,
        SPECIAL_PVP = 11,
        RAIDBOSS = 12,
    }

    /// <summary>The fifteen slots; empty ones are 0.</summary>
    int[] stages = [];

    public override void AfterParse() =>
        stages = [
            stage_1,
            stage_2,
            stage_3,
            stage_4,
            stage_5,
            stage_6,
            stage_7,
            stage_8,
            stage_9,
            stage_10,
            stage_11,
            stage_12,
            stage_13,
            stage_14,
            stage_15,
        ];

    public EStageType GetStageType() => stage_type is >= 1 and <= 10 or 12 ? (EStageType)stage_type : EStageType.NONE;

    public int GetLastStageID() =>
        thema_stage_count switch
        {
            0 => 0,
            >= 1 and <= 14 => stages[thema_stage_count - 1],
            _ => stage_15,
        };

    public List<int> GetThemaGroupSceneIDs() => Used(stages);

    public bool hasStageId(int inStageId) => inStageId != 0 && stages.Contains(inStageId);

    /// <summary>Unlike <see cref="hasStageId"/>, an empty slot contains the stage 0.</summary>
    public bool isContainStageID(int inStageID) => stages.Contains(inStageID);

    /// <summary>The stage's number in the theme, 0 behind the ninth.</summary>
    public int GetStageLevel(int stageId) => PlaceOf(stageId, stages.AsSpan(0, 9));

    public int GetThemeInNextStageID(int inCurrentStageID) => inCurrentStageID == 0 ? 0 : After(stages, inCurrentStageID);

    /// <summary>The stage that follows, here or in a later theme: 0 behind the last, -1 for a stage before this theme.</summary>
    public int GetNextStageID(int inStageID)
    {
        for (var group = this; group != null; group = Tables.GetThemaGroupTable(group.id + 1))
        {
            if (inStageID < group.stage_1)
                return -1;
            var last = group.GetLastStageID();
            if (inStageID == last)
                return Tables.GetThemaGroupTable(group.id + 1)?.stage_1 ?? 0;
            if (inStageID < last)
                return After(group.stages, inStageID);
        }
        return 0;
    }

    public int GetThisGroupNextStage(int inStageID)
    {
        if (inStageID < stage_1)
            return -1;
        if (inStageID == stage_1)
            return stage_2;
        for (var slot = 1; slot < stages.Length - 1; slot++)
            if (stages[slot] >= inStageID)
                return stages[slot + 1];
        return 0;
    }

    /// <summary>How many stages of the theme can be entered after this one was cleared; 0 when all are done.</summary>
    [Obsolete(Uncalled.SoFar)]
    public int GetAbleEnterStageCount(int inClearID)
    {
        if (inClearID >= GetLastStageID())
            return 0;
        if (inClearID < stage_1)
            return 1;
        var slot = PlaceOf(inClearID, stages);
        return slot == 0 ? 0 : slot + 1;
    }

    /// <summary>The name of the difficulty of a realm's theme, nothing for other themes.</summary>
    public string? GetNormalWorldDifficulyName(int inThemeGroupID) =>
        inThemeGroupID is < 10000 or > 60003
            ? null
            : (inThemeGroupID % 10000) switch
            {
                0 => Tables.GetGameStringTableText(UStringDefine.EStrID.StageGrade_Normal),
                1 => Tables.GetGameStringTableText(UStringDefine.EStrID.StageGrade_Hard),
                2 => Tables.GetGameStringTableText(UStringDefine.EStrID.StageGrade_Hell),
                3 => Tables.GetGameStringTableText(UStringDefine.EStrID.StageGrade_Nightmare),
                _ => null,
            };

    internal override string? Mistake()
    {
        var used = Used(stages);
        if (thema_stage_count != used.Count)
            return $"thema_stage_count is {thema_stage_count}, but there are {used.Count} stages";
        if (GetStageType() == EStageType.ADVENTURE && rank_max_count != StarsOfStage * used.Count)
            return $"rank_max_count is {rank_max_count}, but {used.Count} stages have {StarsOfStage * used.Count} stars";
        return used.Zip(used.Skip(1)).Any(pair => pair.First >= pair.Second) ? "the stages don't ascend" : null;
    }

    internal static int After(int[] stages, int stage)
    {
        var slot = Array.IndexOf(stages, stage);
        return slot >= 0 && slot < stages.Length - 1 ? stages[slot + 1] : 0;
    }
}

/// <summary>A place on the world map with its stages.</summary>
public sealed class UTable_StageGroup : CSVData
{
    [Row<UTable_ThemaGroup>]
    public int stage_thema_group_id;

    [Text]
    public int stage_ui_string;
    public int stage_image;

    [Texture]
    public int stage_background;

    [Row<UTable_Unit>]
    public List<int> stage_boss_unit_id = []; // one for each stage, between slashes
    public int next_check;

    [Row<UTable_StageEnter>]
    public int stage_1,
        stage_2,
        stage_3,
        stage_4,
        stage_5,
        stage_6,
        stage_7,
        stage_8,
        stage_9,
        stage_10,
        stage_11,
        stage_12,
        stage_13,
        stage_14,
        stage_15;

    /// <summary>The fifteen slots; empty ones are 0.</summary>
    int[] stages = [];

    public override void AfterParse() =>
        stages = [
            stage_1,
            stage_2,
            stage_3,
            stage_4,
            stage_5,
            stage_6,
            stage_7,
            stage_8,
            stage_9,
            stage_10,
            stage_11,
            stage_12,
            stage_13,
            stage_14,
            stage_15,
        ];

    public List<int> GetStageSceneIDs() => Used(stages);

    public bool HasStage(int stageID) => stages.Contains(stageID);

    public int GetNextStageID(int stageID) => UTable_ThemaGroup.After(stages, stageID);

    /// <summary>The stage's boss, or the first when it has none of its own.</summary>
    public int GetStageBossUnitID(int stageID)
    {
        var slot = Math.Max(0, Array.IndexOf(stages, stageID));
        return stage_boss_unit_id[slot < stage_boss_unit_id.Count ? slot : 0];
    }
}

/// <summary>Binds the themes that are one chapter at several difficulties.</summary>
public sealed class UTable_StageDifficultyGroup : CSVData
{
    public int group; // the chapter
    public int difficulty;

    public int GetThemeGroupIdFromDifficuly(int difficultyType) =>
        Tables.GetStageDifficultyGroupList().Find(other => other.group == group && other.difficulty == difficultyType)?.id ?? 0;
}

/// <summary>The intro of a theme.</summary>
public sealed class UTable_ThemaIntro : CSVData
{
    [Row<UTable_GameBGM>]
    public string bgm_id = "";

    [Row<UTable_ThemaSequence>]
    public int sequence_1,
        sequence_2,
        sequence_3,
        sequence_4,
        sequence_5,
        sequence_6,
        sequence_7,
        sequence_8,
        sequence_9,
        sequence_10;

    public List<int> GetThemaSequenceList() =>
        Used(
            sequence_1,
            sequence_2,
            sequence_3,
            sequence_4,
            sequence_5,
            sequence_6,
            sequence_7,
            sequence_8,
            sequence_9,
            sequence_10
        );
}

/// <summary>The intro that the launcher plays while it downloads.</summary>
public sealed class UTable_ThemaCDN : CSVData
{
    public string bgm_id = "";

    [Row<UTable_ThemaSequence>]
    public string sequence = ""; // ids between slashes

    public List<int> GetThemaSequenceList() => Used(CellText.Ints(sequence));
}

/// <summary>One step of a theme's intro.</summary>
public sealed class UTable_ThemaSequence : CSVData
{
    public string sequence_animation = "";

    [Text, Row<UTable_AppStrings>]
    public int string_id;
    public float sequence_time;

    [Row<UTable_SoundFX>]
    public string sequence_sound = "";
}

/// <summary>The reward for the last stage of a theme, as the world map shows it.</summary>
public sealed class UTable_LastStageClearReward : CSVData
{
    [Row<UTable_ThemaGroup>]
    public int thema_group_id;
    public float pos_x,
        pos_y;
    public int reward_type;

    [Reward(nameof(reward_type))]
    public int reward_id;
    public int reward_count,
        guide_type;

    [Text]
    public int guide_string,
        reward_string;
    public int summon_type;
}
