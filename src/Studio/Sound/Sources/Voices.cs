using System.Collections.Concurrent;
using Kestrin.Studio.Sound.Shaping;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>
/// Plays the band's sources at one common loudness, so that a level in the texts means the same
/// for a tuba and for a triangle.
/// </summary>
static class Voices
{
    private const double Common = -20; // LUFS

    public static float[] Play(string source, Pitch pitch, double seconds, double force, Random random)
    {
        float[] voice = Band.All[source].Play(pitch, seconds, force, random);
        double gain = Math.Pow(10, (Common - Loudness.OfVoice(voice)) / 20);
        for (int i = 0; i < voice.Length; i++)
            voice[i] *= (float)gain;
        return voice;
    }

    /// <summary>
    /// The notes of one piece of music. Most come back many times; two takes of each are enough
    /// for them not to sound copied.
    /// </summary>
    public sealed class Takes
    {
        private readonly ConcurrentDictionary<(string, int, int, int, int), float[]> known = new();

        public float[] Play(string source, int key, double seconds, double force, Random random)
        {
            int length = Math.Max(1, (int)Math.Round(seconds * 50));
            int strength = (int)Math.Round(force * 5);
            int take = random.Next(2);
            return known.GetOrAdd(
                (source, key, length, strength, take),
                _ =>
                    Voices.Play(
                        source,
                        new Pitch(Pitch.OfKey(key)),
                        length / 50.0,
                        strength / 5.0,
                        new Random(key * 31 + length * 7 + take)
                    )
            );
        }
    }
}
