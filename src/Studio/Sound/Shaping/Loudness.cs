namespace Kestrin.Studio.Sound.Shaping;

/// <summary>Loudness as people hear it, in LUFS (ITU-R BS.1770-4).</summary>
static class Loudness
{
    /// <summary>Of a whole piece: the mean of what isn't quiet.</summary>
    public static double OfMusic(Clip clip)
    {
        double[] energy = Energy(clip.Left, clip.Right);
        int window = Clip.Samples(0.4),
            step = window / 4;
        var blocks = new List<double>();
        for (int start = 0; start + window <= clip.Length; start += step)
            blocks.Add(Mean(energy, start, window));
        double absolute = FromDecibels(-70);
        double relative = blocks.Where(b => b > absolute).DefaultIfEmpty(0).Average() / 10;
        return ToDecibels(blocks.Where(b => b > absolute && b > relative).DefaultIfEmpty(0).Average());
    }

    /// <summary>
    /// Of an effect: its loudest fifth of a second. The ear adds up about that long,
    /// so a short tick needs more level than a long tone to seem as loud.
    /// </summary>
    public static double OfEffect(Clip clip) => Loudest(Energy(clip.Left, clip.Right));

    public static double OfVoice(float[] voice)
    {
        var sums = new double[voice.Length + 1];
        var ear = new Ear();
        for (int i = 0; i < voice.Length; i++)
        {
            double heard = ear.Hear(voice[i]);
            sums[i + 1] = sums[i] + 2 * heard * heard; // from both sides
        }
        return Loudest(sums);
    }

    public static double FromDecibels(double decibels) => Math.Pow(10, (decibels + 0.691) / 10);

    private static double ToDecibels(double energy) => -0.691 + 10 * Math.Log10(Math.Max(energy, 1e-12));

    private static double Loudest(double[] energy)
    {
        int window = Clip.Samples(0.2),
            step = Clip.Samples(0.02);
        double loudest = 0;
        for (int start = 0; start < energy.Length; start += step)
            loudest = Math.Max(loudest, Mean(energy, start, window));
        return ToDecibels(loudest);
    }

    /// <summary>Running sums of both channels' power after the ear's filter, so that any window costs two look-ups.</summary>
    private static double[] Energy(float[] left, float[] right)
    {
        var sums = new double[left.Length + 1];
        var ears = (Left: new Ear(), Right: new Ear());
        for (int i = 0; i < left.Length; i++)
        {
            double l = ears.Left.Hear(left[i]),
                r = ears.Right.Hear(right[i]);
            sums[i + 1] = sums[i] + l * l + r * r;
        }
        return sums;
    }

    private static double Mean(double[] sums, int start, int window) =>
        (sums[Math.Min(start + window, sums.Length - 1)] - sums[start]) / window;

    /// <summary>The standard's K-weighting: a high shelf and a high pass.</summary>
    private sealed class Ear
    {
        private static readonly double[] Head = HeadFilter();
        private static readonly double[] Bass = BassFilter();
        private double h1,
            h2,
            b1,
            b2;

        public double Hear(double input)
        {
            double head = Head[0] * input + h1;
            h1 = Head[1] * input - Head[3] * head + h2;
            h2 = Head[2] * input - Head[4] * head;
            double bass = Bass[0] * head + b1;
            b1 = Bass[1] * head - Bass[3] * bass + b2;
            b2 = Bass[2] * head - Bass[4] * bass;
            return bass;
        }

        private static double[] HeadFilter()
        {
            double k = Math.Tan(Math.PI * 1681.974450955533 / Clip.Rate),
                q = 0.7071752369554196;
            double high = Math.Pow(10, 3.999843853973347 / 20),
                band = Math.Pow(high, 0.4996667741545416);
            double a0 = 1 + k / q + k * k;
            return
            [
                (high + band * k / q + k * k) / a0,
                2 * (k * k - high) / a0,
                (high - band * k / q + k * k) / a0,
                2 * (k * k - 1) / a0,
                (1 - k / q + k * k) / a0,
            ];
        }

        private static double[] BassFilter()
        {
            double k = Math.Tan(Math.PI * 38.13547087602444 / Clip.Rate),
                q = 0.5003270373238773;
            double a0 = 1 + k / q + k * k;
            return [1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0];
        }
    }
}
