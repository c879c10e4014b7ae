/*
 * Turns measurements of a finished clip into readable complaints, yielded one at a time as the
 * caller enumerates. Peak level and spectrum are judged for any clip; loops are then tested at
 * their seam, other sounds at their edges and for lateness and length. Names under "music/" must
 * also meet limits on loudness, duration and single tones.
 */
using Kestrin.Studio.Sound.Music;
using Kestrin.Studio.Sound.Shaping;

namespace Kestrin.Studio.Sound.Checks;

/// <summary>Measures rendered sounds: what a listener would notice, without a listener.</summary>
static class Levels
{
    public static IEnumerable<string> Faults(string name, bool loops, Clip clip)
    {
        float[][] sides = [clip.Left, clip.Right];
        double peak = ToDecibels(sides.Max(side => side.Max(Math.Abs)));
        if (peak > -1)
            yield return $"{name}: peaks at {peak:f1} dB";

        if (loops)
        {
            // Across the seam the wave must not jump further than it does elsewhere.
            foreach (float[] side in sides)
            {
                // The largest step between neighbouring samples is the yardstick, so a noisy loop
                // may jump further at its seam than a smooth one.
                double usual = Enumerable.Range(1, side.Length - 1).Max(i => Math.Abs(side[i] - side[i - 1]));
                if (Math.Abs(side[0] - side[^1]) > usual)
                    yield return $"{name}: clicks where it starts over";
            }
        }
        else
        {
            if (sides.Any(side => Math.Abs(side[0]) > 0.003 || Math.Abs(side[^1]) > 0.003))
                yield return $"{name}: clicks at its start or end";
            int first = Enumerable
                .Range(0, clip.Length)
                .First(i => Math.Abs(clip.Left[i]) > 0.003 || Math.Abs(clip.Right[i]) > 0.003);
            // The limit is 3528 samples; a first audible sample at 4410 is reported as 100 ms.
            if (first > Clip.Samples(0.08))
                yield return $"{name}: comes {1000.0 * first / Clip.Rate:f0} ms late";
            if (clip.Seconds > 6)
                yield return $"{name}: lasts {clip.Seconds:f1} s";
        }

        var spectrum = new Spectrum(clip);
        // Above -6 dB means that more than about a quarter of the power lies in this band.
        if (spectrum.Share(2000, 5000) > -6)
            yield return $"{name}: is harsh, {spectrum.Share(2000, 5000):f0} dB of it lie between 2 and 5 kHz";

        if (name.StartsWith("music/"))
        {
            double loudness = Loudness.OfMusic(clip);
            if (Math.Abs(loudness - PiecePlayer.Level) > 0.3)
                yield return $"{name}: has {loudness:f1} LUFS";
            if (clip.Seconds is < 60 or > 100)
                yield return $"{name}: lasts {clip.Seconds:f0} s instead of 60 to 100";
            if (spectrum.Peak(2000, 5000) is var (decibels, hertz) && decibels > -12)
                yield return $"{name}: whistles at {hertz:f0} Hz";
        }
    }

    /// <summary>
    /// The floor keeps silence at -120 dB instead of minus infinity; a level of 0.5 gives about -6
    /// dB.
    /// </summary>
    private static double ToDecibels(double level) => 20 * Math.Log10(Math.Max(level, 1e-6));
}
