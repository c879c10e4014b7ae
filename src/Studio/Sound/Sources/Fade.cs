namespace Kestrin.Studio.Sound.Sources;

static class Fade
{
    /// <summary>Lets a note that was held until <paramref name="start"/> die within <paramref name="seconds"/>.</summary>
    public static void Out(float[] sound, double start, double seconds)
    {
        int first = Clip.Samples(start);
        int length = Clip.Samples(seconds);
        for (int i = Math.Max(0, first); i < sound.Length; i++)
        {
            double share = (double)(i - first) / length;
            sound[i] *= share >= 1 ? 0 : (float)(0.5 + 0.5 * Math.Cos(Math.PI * share));
        }
    }
}
