using System.Collections.Concurrent;
using Kestrin.Studio.Sound.Shaping;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>
/// Brass, reeds, flutes, bowed strings and choirs: whatever sounds as long as somebody works at it.
/// A wave of harmonics passes through the fixed resonances of the body and gets brighter with force.
/// </summary>
/// <param name="Slope">Loss of the harmonics in dB for each octave, played softly and played hard.</param>
/// <param name="Body">Resonances: centre in Hz, width in octaves, gain as a factor.</param>
/// <param name="Even">Loudness of the even harmonics; a clarinet has next to none.</param>
/// <param name="Attack">Seconds until the note stands.</param>
/// <param name="Release">Seconds in which it ends.</param>
/// <param name="Sustain">Where the note settles after its attack, as a share of the peak.</param>
/// <param name="Vibrato">Depth in cents, turns a second, and seconds until it begins.</param>
/// <param name="Players">How many play together, each a little out of tune.</param>
/// <param name="Apart">Cents between the middle of a section and its edges.</param>
/// <param name="Scoop">Cents below the note where a lip or breath begins.</param>
/// <param name="Breath">Loudness of the air around the note.</param>
sealed record Held(
    (double Soft, double Hard) Slope,
    (double Hertz, double Width, double Gain)[]? Body = null,
    double Even = 1,
    double Attack = 0.04,
    double Release = 0.12,
    double Sustain = 0.8,
    (double Cents, double Rate, double Delay) Vibrato = default,
    int Players = 1,
    double Apart = 0,
    double Scoop = 0,
    double Breath = 0
) : ISource
{
    private const int WaveLength = 2048;

    private readonly ConcurrentDictionary<(int QuarterTone, double Slope), float[]> waves = new();

    public float[] Play(Pitch pitch, double seconds, double force, Random random)
    {
        double hold = Math.Max(seconds, Attack);
        var sound = new float[Clip.Samples(hold + Release)];
        int quarterTone = (int)Math.Round(24 * Math.Log2(pitch.Start / 440));
        float[] dark = Wave(quarterTone, Slope.Soft);
        float[] bright = Wave(quarterTone, Slope.Hard);

        for (int player = 0; player < Players; player++)
        {
            double offset = Players == 1 ? 0 : Apart * (2.0 * player / (Players - 1) - 1);
            AddPlayer(sound, dark, bright, pitch, hold, force, offset, random);
        }
        if (Breath > 0)
            AddBreath(sound, pitch, hold, random);
        return sound;
    }

    private void AddPlayer(
        float[] sound,
        float[] dark,
        float[] bright,
        Pitch pitch,
        double hold,
        double force,
        double offset,
        Random random
    )
    {
        const int step = 32; // samples between two looks at pitch and colour
        double phase = random.NextDouble() * WaveLength;
        double rate = Vibrato.Rate * (0.93 + 0.14 * random.NextDouble());
        double turn = random.NextDouble() * 6.28;
        double drift = 0.3 + 0.6 * random.NextDouble(); // nobody holds a pitch for long
        double advance = 0,
            colour = 0,
            colourStep = 0,
            level = Level(0, hold),
            levelStep = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            if (i % step == 0)
            {
                double time = (double)i / Clip.Rate;
                double depth = Vibrato.Cents * Math.Clamp((time - Vibrato.Delay) / 0.4, 0, 1);
                double cents =
                    offset
                    + depth * Math.Sin(turn + 6.283 * rate * time)
                    + 2.5 * Math.Sin(turn * 3 + 6.283 * drift * time)
                    - Scoop * Math.Exp(-time / 0.03);
                advance = pitch.At(time / hold) * Math.Pow(2, cents / 1200) * WaveLength / Clip.Rate;
                double next = Level(time + (double)step / Clip.Rate, hold);
                levelStep = (next - level) / step;
                double nextColour = Math.Clamp(next * next * force * 1.2, 0, 1);
                colourStep = (nextColour - colour) / step;
            }
            int place = (int)phase;
            float share = (float)(phase - place);
            int after = (place + 1) % WaveLength;
            float soft = dark[place] + (dark[after] - dark[place]) * share;
            float hard = bright[place] + (bright[after] - bright[place]) * share;
            sound[i] += (float)((soft + (hard - soft) * colour) * level);
            level += levelStep;
            colour += colourStep;
            phase += advance;
            if (phase >= WaveLength)
                phase -= WaveLength;
        }
    }

    private double Level(double time, double hold)
    {
        double attack = time < Attack ? Math.Pow(Math.Sin(Math.PI / 2 * time / Attack), 2) : 1;
        double settle = Sustain + (1 - Sustain) * Math.Exp(-Math.Max(0, time - Attack) / 0.15);
        // Long notes grow towards their middle, as breath and bow do.
        double swell = hold < 0.6 ? 1 : 0.86 + 0.28 * Math.Sin(Math.PI * Math.Min(1, time / hold));
        double release = time < hold ? 1 : 0.5 + 0.5 * Math.Cos(Math.PI * Math.Min(1, (time - hold) / Release));
        return attack * settle * swell * release;
    }

    private void AddBreath(float[] sound, Pitch pitch, double hold, Random random)
    {
        var filter = new Filter(Math.Min(6000, pitch.Start * 2), 1.2);
        for (int i = 0; i < sound.Length; i++)
        {
            filter.Step(random.NextDouble() * 2 - 1);
            sound[i] += (float)(filter.Band * Breath * Level((double)i / Clip.Rate, hold));
        }
    }

    /// <summary>One period; the resonances stay where they are, so each pitch has a wave of its own.</summary>
    private float[] Wave(int quarterTone, double slope) =>
        waves.GetOrAdd((quarterTone, slope), _ => BuildWave(440 * Math.Pow(2, quarterTone / 24.0), slope));

    private float[] BuildWave(double hertz, double slope)
    {
        var wave = new double[WaveLength];
        double power = 0;
        for (int harmonic = 1; harmonic * hertz < 11000 && harmonic <= 60; harmonic++)
        {
            double level = Math.Pow(10, -slope * Math.Log2(harmonic) / 20) * (harmonic % 2 == 0 ? Even : 1);
            double resonance = 1;
            foreach (var (centre, width, gain) in Body ?? [])
            {
                double distance = Math.Log2(harmonic * hertz / centre) / width;
                resonance += gain * Math.Exp(-distance * distance);
            }
            level *= resonance;
            power += level * level;
            double phase = harmonic * harmonic * 0.37; // spreads the energy over the period instead of one sharp peak
            for (int i = 0; i < WaveLength; i++)
                wave[i] += level * Math.Sin(2 * Math.PI * harmonic * i / WaveLength + phase);
        }
        return [.. wave.Select(w => (float)(w / Math.Sqrt(power)))];
    }
}
