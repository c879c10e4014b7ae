using System.Numerics;

namespace Kestrin.Studio.Sound.Checks;

/// <summary>The mean spectrum of a clip, for questions like "how much of it is harsh?".</summary>
sealed class Spectrum
{
    private const int Window = 4096;

    /// <summary>A long piece is heard through this many windows, spread over its length.</summary>
    private const int Most = 250;

    private readonly double[] power = new double[Window / 2];

    public Spectrum(Clip clip)
    {
        var frame = new Complex[Window];
        int step = Math.Max(Window / 2, clip.Length / Most);
        for (int start = 0; start == 0 || start + Window <= clip.Length; start += step)
        {
            for (int i = 0; i < Window; i++)
            {
                double sample = start + i < clip.Length ? clip.Left[start + i] + clip.Right[start + i] : 0;
                frame[i] = sample * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / Window));
            }
            Transform(frame);
            for (int i = 0; i < power.Length; i++)
                power[i] += frame[i].Real * frame[i].Real + frame[i].Imaginary * frame[i].Imaginary;
        }
    }

    /// <summary>Share of the power between two frequencies, in decibels below the whole.</summary>
    public double Share(double from, double to)
    {
        double all = power.Sum();
        double part = power.Where((_, i) => Hertz(i) >= from && Hertz(i) < to).Sum();
        return 10 * Math.Log10(Math.Max(1e-12, part / Math.Max(1e-12, all)));
    }

    /// <summary>
    /// The strongest single tone between two frequencies: how far it stands out of its surroundings
    /// (an octave around it), in decibels, and where.
    /// </summary>
    public (double Decibels, double Hertz) Peak(double from, double to)
    {
        double all = power.Max();
        int place = Enumerable.Range(0, power.Length).Where(i => Hertz(i) >= from && Hertz(i) < to).MaxBy(i => power[i]);
        return (10 * Math.Log10(Math.Max(1e-12, power[place] / Math.Max(1e-12, all))), Hertz(place));
    }

    private static double Hertz(int place) => (double)place * Clip.Rate / Window;

    private static void Transform(Complex[] data)
    {
        for (int i = 1, j = 0; i < data.Length; i++)
        {
            int bit = data.Length >> 1;
            for (; (j & bit) != 0; bit >>= 1)
                j ^= bit;
            j ^= bit;
            if (i < j)
                (data[i], data[j]) = (data[j], data[i]);
        }
        for (int size = 2; size <= data.Length; size <<= 1)
        {
            Complex turn = Complex.FromPolarCoordinates(1, -2 * Math.PI / size);
            for (int start = 0; start < data.Length; start += size)
            {
                Complex factor = Complex.One;
                for (int i = start; i < start + size / 2; i++)
                {
                    Complex other = data[i + size / 2] * factor;
                    data[i + size / 2] = data[i] - other;
                    data[i] += other;
                    factor *= turn;
                }
            }
        }
    }
}
