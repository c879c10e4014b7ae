/*
 * Checks the effects of the "reward" group in one pass: pitches outside D major are reported
 * unless a drum plays them, and so is a note sequence that an earlier reward already has. Results
 * depend on the order of the effects, since the first owner of a sequence keeps it.
 */
using Kestrin.Studio.Sound.Effects;
using Kestrin.Studio.Sound.Music;
using Kestrin.Studio.Sound.Sources;

namespace Kestrin.Studio.Sound.Checks;

/// <summary>Each reward is known by its notes: all of one key, and no two alike.</summary>
static class RewardTunes
{
    private static readonly Scale Key = new("D major");

    public static IEnumerable<string> Faults(IEnumerable<Effect> effects)
    {
        var known = new Dictionary<string, string>();
        foreach (Effect effect in effects.Where(e => e.Group == "reward"))
        {
            foreach (string pitch in effect.Layers.SelectMany(layer => layer.Pitches))
            {
                // Pitches for which ParseKey gives null are passed over.
                if (Pitch.ParseKey(pitch) is { } key && !Key.Contains(key) && !IsDrum(effect, pitch))
                    yield return $"{effect.Name}: {pitch} isn't in D major";
            }
            // Order and spelling count: "D6 A6" and "A6 D6" are different figures. Layers that
            // strike several pitches at once, with no gap, don't qualify.
            string figure = FigureOf(effect);
            if (!known.TryAdd(figure, effect.Name))
                yield return $"{effect.Name}: has the notes of {known[figure]} ({figure})";
        }
    }

    /// <summary>The notes of the layer that plays most of them one after another.</summary>
    private static string FigureOf(Effect effect) =>
        string.Join(
            ' ',
            effect.Layers.Where(layer => layer.Gap > 0 || layer.Pitches.Count == 1).MaxBy(layer => layer.Pitches.Count)?.Pitches
                ?? []
        );

    private static bool IsDrum(Effect effect, string pitch) =>
        effect.Layers.First(layer => layer.Pitches.Contains(pitch)).Source is "snare" or "drum" or "bigdrum" or "handdrum";
}
