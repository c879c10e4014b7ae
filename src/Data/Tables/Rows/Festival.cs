using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>The scenes of a wave, one of which is drawn.</summary>
[Unbroken]
public sealed class UTable_GoAndStopMap : CSVData
{
    public int wave;

    [Row<UTable_StageScene>]
    public int stage_scene_id_1,
        stage_scene_id_2,
        stage_scene_id_3,
        stage_scene_id_4,
        stage_scene_id_5,
        stage_scene_id_6,
        stage_scene_id_7,
        stage_scene_id_8,
        stage_scene_id_9,
        stage_scene_id_10;

    // Percent.
    public int stage_scene_prob_1,
        stage_scene_prob_2,
        stage_scene_prob_3,
        stage_scene_prob_4,
        stage_scene_prob_5,
        stage_scene_prob_6,
        stage_scene_prob_7,
        stage_scene_prob_8,
        stage_scene_prob_9,
        stage_scene_prob_10;

    public (int Scene, int Percent)[] Slots =>
        [
            (stage_scene_id_1, stage_scene_prob_1),
            (stage_scene_id_2, stage_scene_prob_2),
            (stage_scene_id_3, stage_scene_prob_3),
            (stage_scene_id_4, stage_scene_prob_4),
            (stage_scene_id_5, stage_scene_prob_5),
            (stage_scene_id_6, stage_scene_prob_6),
            (stage_scene_id_7, stage_scene_prob_7),
            (stage_scene_id_8, stage_scene_prob_8),
            (stage_scene_id_9, stage_scene_prob_9),
            (stage_scene_id_10, stage_scene_prob_10),
        ];

    /// <summary>
    /// Draws the wave's scene: the slots have their chance one after the other, and from the first again when none wins or an
    /// empty one does. 0 when no scene can ever win.
    /// </summary>
    public int GetRandomStageSceneId()
    {
        if (Mistake() is { } mistake)
        {
            Log.Error($"goandstop_map {id}: {mistake}");
            return 0;
        }
        while (true)
        {
            var (scene, _) = Array.Find(Slots, slot => Rng.Int(0, 100) < slot.Percent);
            if (scene != 0)
                return scene;
        }
    }

    internal override string? Mistake()
    {
        // A slot that always wins hides those behind it.
        var certain = Array.FindIndex(Slots, slot => slot.Percent >= 100);
        return Slots.Take(certain < 0 ? Slots.Length : certain + 1).Any(slot => slot.Scene != 0 && slot.Percent > 0)
            ? null
            : "no scene can be drawn";
    }
}

/// <summary>How monsters grow from wave to wave.</summary>
public sealed class UTable_GoAndStopBattleLevel : CSVData
{
    public float health,
        attack,
        armor;
    public int rise_category,
        value_type,
        prob_over_wave,
        probability,
        reward_percent;
}

/// <summary>A reward of the wave event.</summary>
public sealed class UTable_GoAndStopReward : CSVData
{
    public enum InitType
    {
        /// <summary>One of these is drawn now and then.</summary>
        Rare = 0,
        EveryWave = 1,
    }

    public int reward_type;

    [Values<InitType>]
    public int init_type;

    [Row<UTable_Item>]
    public int item_id;
    public float min_value,
        max_value;

    [Row<UTable_GoAndStopReward>]
    public int upgrade_id;
    public int upgrade_amount;

    public InitType Frequency => (InitType)init_type;
}

/// <summary>The wave at which a team of a grade may start.</summary>
public sealed class UTable_GoAndStopWaveUp : CSVData
{
    public int unit_grade,
        wave_up_value;
}

/// <summary>A block of the festival's puzzle.</summary>
public sealed class UTable_PuzzleBlock : CSVData
{
    public int block_type;

    [Sprite]
    public int icon_id;

    /// <summary>The player's piece of this kind, attached by the puzzle's screens.</summary>
    public _PUZZLE_PIECE? puzzleServerData { get; set; }
}
