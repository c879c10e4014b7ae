/*
 * Plays a puzzle sound by its id. The row in the sound table decides first; an id without a row
 * falls back to the clip path listed here, which is loaded when the sound is played. An id found
 * in neither place stays silent, without an error.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Festival.Puzzle;

/// <summary>The puzzle's sounds. During the first download there is no table of sounds yet, so the installed clips stand in.</summary>
static class PuzzleSounds
{
    /// <summary>
    /// The ids from Puzzle_15 to Puzzle_20, which the result's fireworks draw from, have no entry,
    /// so they make no sound until the table has rows for them.
    /// </summary>
    static readonly Dictionary<ESoundID, string> installed = new()
    {
        [ESoundID.Puzzle_01] = "sound/fx/puzzle_ready",
        [ESoundID.Puzzle_02] = "sound/fx/puzzle_start",
        [ESoundID.Puzzle_03] = "sound/fx/puzzle_link_1",
        [ESoundID.Puzzle_04] = "sound/fx/puzzle_no_link",
        [ESoundID.Puzzle_05] = "sound/fx/puzzle_good",
        [ESoundID.Puzzle_06] = "sound/fx/puzzle_great",
        [ESoundID.Puzzle_07] = "sound/fx/puzzle_excellent",
        [ESoundID.Puzzle_08] = "sound/fx/puzzle_score",
        [ESoundID.Puzzle_09] = "sound/fx/puzzle_clear",
        [ESoundID.Puzzle_10] = "sound/fx/puzzle_bomb_appears",
        [ESoundID.Puzzle_11] = "sound/fx/puzzle_bomb",
        [ESoundID.Puzzle_12] = "sound/fx/puzzle_shuffle",
        [ESoundID.Puzzle_13] = "sound/fx/puzzle_hurry",
        [ESoundID.Puzzle_14] = "sound/fx/puzzle_fall",
        [ESoundID.Puzzle_21] = "sound/fx/puzzle_end",
        [ESoundID.Puzzle_22] = "sound/fx/puzzle_time_lost",
    };

    public static void Play(ESoundID id)
    {
        // Asked anew on each call, so the table takes over as soon as it has the row.
        if (Tables.GetSoundFXTable((int)id) != null)
            UGameStatices.Play2DSound(id);
        else if (installed.TryGetValue(id, out var path))
            UGameStatices.Play2DSound(Resources.Load<AudioClip>(path));
    }
}
