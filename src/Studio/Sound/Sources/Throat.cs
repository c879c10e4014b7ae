using Kestrin.Studio.Sound.Shaping;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>
/// A formant voice for grunts, laughter and cheers: a buzz from the larynx passes through three resonances of the mouth, which
/// move from the first vowel to the last.
/// </summary>
/// <param name="Vowels">What it says, evenly spread over the sound.</param>
/// <param name="Mouth">Factor on the resonances: small creatures have small mouths.</param>
/// <param name="Breath">Share of breath in the voice.</param>
/// <param name="Attack">Seconds until it is there.</param>
sealed record Throat(Throat.Vowel[] Vowels, double Mouth = 1, double Breath = 0.15, double Attack = 0.025) : ISource
{
    /// <summary>The three lowest resonances of an adult's mouth, in Hz.</summary>
    public readonly record struct Vowel(double First, double Second, double Third);

    public static readonly Vowel Ah = new(730, 1150, 2450);
    public static readonly Vowel Oh = new(500, 850, 2400);
    public static readonly Vowel Oo = new(320, 800, 2250);
    public static readonly Vowel Eh = new(540, 1750, 2450);
    public static readonly Vowel Ee = new(300, 2100, 2800);
    public static readonly Vowel Mm = new(260, 900, 1900);

    public float[] Play(Pitch pitch, double seconds, double force, Random random)
    {
        var sound = new float[Clip.Samples(seconds)];
        Filter[] mouth = [new(500, 6), new(1500, 8), new(2500, 9)];
        double phase = 0,
            wobble = 0,
            tilt = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Clip.Rate;
            double share = time / seconds;
            if (i % 32 == 0)
            {
                Vowel vowel = VowelAt(share);
                mouth[0].Tune(vowel.First * Mouth, 6);
                mouth[1].Tune(vowel.Second * Mouth, 8);
                mouth[2].Tune(vowel.Third * Mouth, 9);
                wobble += (random.NextDouble() - 0.5) * 0.012 - wobble * 0.05;
            }
            phase += pitch.At(share) * (1 + wobble) / Clip.Rate;
            phase -= Math.Floor(phase);
            // The larynx opens slowly and shuts quickly; force makes it shut harder.
            double pulse = phase < 0.6 ? Math.Sin(Math.PI * phase / 0.6) : 0;
            double air = (random.NextDouble() * 2 - 1) * Breath * (0.4 + pulse);
            double buzz = pulse - 0.38 + air;
            tilt += (buzz - tilt) * (0.35 + 0.4 * force);
            double voice = 0;
            for (int m = 0; m < mouth.Length; m++)
            {
                mouth[m].Step(tilt);
                voice +=
                    mouth[m].Band
                    * (
                        m == 0 ? 1
                        : m == 1 ? 1.7
                        : 1.2
                    );
            }
            double level = Math.Min(1, time / Attack) * Math.Pow(Math.Cos(Math.PI / 2 * share), 0.7);
            sound[i] = (float)(voice * level);
        }
        return sound;
    }

    private Vowel VowelAt(double share)
    {
        if (Vowels.Length == 1)
            return Vowels[0];
        double place = share * (Vowels.Length - 1);
        int step = Math.Min((int)place, Vowels.Length - 2);
        double part = place - step;
        Vowel a = Vowels[step],
            b = Vowels[step + 1];
        return new(
            a.First + (b.First - a.First) * part,
            a.Second + (b.Second - a.Second) * part,
            a.Third + (b.Third - a.Third) * part
        );
    }
}
