/*
 * Mixes a sine that drops quickly in pitch, the skin, with filtered noise, the rattle, into a
 * sound of fixed length, whatever seconds says.
 */
using Kestrin.Studio.Sound.Shaping;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>A soft snare drum.</summary>
sealed class Snare : ISource
{
    public float[] Play(Pitch pitch, double seconds, double force, Random random)
    {
        var sound = new float[Clip.Samples(0.28)];
        var rattle = new Filter(2300, 0.6);
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Clip.Rate;
            double skin = Math.Sin(2 * Math.PI * phase) * Math.Exp(-time / 0.035);
            // Starts 35 % sharp and settles at once; only the first pitch counts, so slides have
            // no effect.
            phase += pitch.At(0) * (1 + 0.35 * Math.Exp(-time / 0.012)) / Clip.Rate;
            rattle.Step(random.NextDouble() * 2 - 1);
            double gut = rattle.Band * Math.Min(1, time / 0.002) * Math.Exp(-time / (0.03 + 0.05 * force));
            sound[i] = (float)(skin * 0.8 + gut * 0.9);
        }
        // 0.22 + 0.06 is the full 0.28 s, so the end reaches silence without a click.
        Fade.Out(sound, 0.22, 0.06);
        return sound;
    }
}
