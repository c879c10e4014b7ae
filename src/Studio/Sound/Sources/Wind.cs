using Kestrin.Studio.Sound.Shaping;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>Noise through a band that can wander: breezes, cloth, blades in the air, water, sparks.</summary>
/// <param name="Focus">How narrow the band is: 0.5 rushes, 8 whistles.</param>
/// <param name="Peak">Where the loudest moment lies: 0 at the start, 1 at the end.</param>
/// <param name="Flutter">Unevenness of the loudness, as a share: fire and water have it, air has not.</param>
sealed record Wind(double Focus = 1, double Peak = 0.35, double Flutter = 0) : ISource
{
    public float[] Play(Pitch pitch, double seconds, double force, Random random)
    {
        var sound = new float[Clip.Samples(seconds)];
        var filter = new Filter(pitch.Start, Focus);
        var veil = new Filter(pitch.Start * 2, 0.7); // takes the hiss off
        double flutter = 1,
            target = 1;
        for (int i = 0; i < sound.Length; i++)
        {
            double share = (double)i / sound.Length;
            if (i % 32 == 0)
            {
                double centre = pitch.At(share) * (0.8 + 0.2 * force);
                filter.Tune(centre, Focus);
                veil.Tune(centre * 2, 0.7);
            }
            if (i % 700 == 0)
                target = 1 - Flutter * random.NextDouble();
            flutter += (target - flutter) * 0.004;
            double rise = share < Peak ? share / Peak : (1 - share) / (1 - Peak);
            filter.Step(random.NextDouble() * 2 - 1);
            veil.Step(filter.Band);
            sound[i] = (float)(veil.Low * Math.Pow(rise, 1.4) * flutter);
        }
        return sound;
    }
}
