namespace Kestrin.Studio.Sound.Sources;

/// <summary>
/// Bars, strings, skins and bells: bodies that are hit once and then ring by themselves.
/// Each is a sum of dying sines, which differ only in where these lie and how long they last.
/// </summary>
/// <param name="Ratios">Frequencies of the partials as multiples of the pitch.</param>
/// <param name="Levels">Loudness of each partial when struck hard; soft strokes lose the upper ones.</param>
/// <param name="Ring">Seconds until the lowest partial has died away (by 60 dB) at 440 Hz.</param>
/// <param name="RingByPitch">How much longer low notes ring: 1 is twice as long for each octave down.</param>
/// <param name="RingByRatio">How much shorter the upper partials ring: 1 is half as long at twice the frequency.</param>
/// <param name="Knock">Loudness, centre and seconds of the knock of the mallet, nail or stick.</param>
/// <param name="Damping">Seconds in which a held note is damped at its end; 0 lets it ring.</param>
/// <param name="Bend">How far the pitch of a skin starts above its rest, as a factor.</param>
/// <param name="Beating">Cents between two halves of the body. Bells and strings live by it.</param>
sealed record Struck(
    double[] Ratios,
    double[] Levels,
    double Ring,
    double RingByPitch = 0.6,
    double RingByRatio = 0.8,
    (double Level, double Hertz, double Seconds) Knock = default,
    double Damping = 0,
    double Bend = 1,
    double Beating = 0
) : ISource
{
    public float[] Play(Pitch pitch, double seconds, double force, Random random)
    {
        double ring = Math.Clamp(Ring * Math.Pow(440 / pitch.Start, RingByPitch), 0.03, 6);
        double length = Damping > 0 ? Math.Min(ring, seconds + Damping) : ring;
        var sound = new float[Clip.Samples(length + 0.01)];

        for (int i = 0; i < Ratios.Length; i++)
        {
            double ratio = Ratios[i];
            if (pitch.Start * ratio > 14000)
                break;
            double level = Levels[i] * Math.Pow(0.25 + 0.75 * force, Math.Log2(ratio + 1) - 1);
            double fade = ring / Math.Pow(Math.Max(1, ratio), RingByRatio);
            if (Beating > 0 && i < 6) // nobody hears the upper ones beat
            {
                double cents = Beating * (0.7 + 0.6 * random.NextDouble());
                AddPartial(sound, pitch, seconds, ratio, level * 0.6, fade);
                AddPartial(sound, pitch, seconds, ratio * Math.Pow(2, cents / 1200), level * 0.4, fade * 0.9);
            }
            else
            {
                AddPartial(sound, pitch, seconds, ratio, level, fade);
            }
        }

        if (Knock.Level > 0)
            AddKnock(sound, force, random);
        for (int i = 0; i < Clip.Samples(0.0015); i++) // even hard wood gives way a little
            sound[i] *= (float)i / Clip.Samples(0.0015);
        if (Damping > 0)
            Fade.Out(sound, Math.Min(length, seconds), Damping);
        return sound;
    }

    private void AddPartial(float[] sound, Pitch pitch, double seconds, double ratio, double level, double fade)
    {
        const int step = 32; // samples between two looks at the pitch
        double loss = Math.Pow(10, -3 / (fade * Clip.Rate));
        int end = Math.Min(sound.Length, Clip.Samples(fade * 1.1));
        bool moves = pitch.Slides || Bend != 1;
        double sine = 0,
            cosine = level,
            turnSine = 0,
            turnCosine = 0;
        for (int i = 0; i < end; i++)
        {
            if (i == 0 || (moves && i % step == 0))
            {
                double time = (double)i / Clip.Rate;
                double bend = 1 + (Bend - 1) * Math.Exp(-time / 0.035);
                double angle = 2 * Math.PI * pitch.At(time / seconds) * ratio * bend / Clip.Rate;
                turnSine = Math.Sin(angle) * loss;
                turnCosine = Math.Cos(angle) * loss;
            }
            sound[i] += (float)sine;
            (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
        }
    }

    private void AddKnock(float[] sound, double force, Random random)
    {
        var filter = new Shaping.Filter(Knock.Hertz * (0.6 + 0.6 * force), 0.8);
        int end = Math.Min(sound.Length, Clip.Samples(Knock.Seconds * 4));
        double level = Knock.Level * (0.4 + 0.6 * force);
        for (int i = 0; i < end; i++)
        {
            double time = (double)i / Clip.Rate;
            double shape = Math.Min(1, time / 0.0008) * Math.Exp(-time / Knock.Seconds);
            filter.Step(random.NextDouble() * 2 - 1);
            sound[i] += (float)(filter.Band * shape * level);
        }
    }
}
