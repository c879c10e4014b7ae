namespace Kestrin.Studio.Sound.Shaping;

/// <summary>Turns the clip down around its peaks, smoothly and before they come, so that none exceeds a ceiling.</summary>
static class Limiter
{
    /// <param name="loops">Whether the end runs on into the start; then the gain does so too.</param>
    public static void Apply(Clip clip, double ceiling, bool loops)
    {
        int length = clip.Length,
            reach = Math.Min(Clip.Samples(0.004), length / 4);
        if (reach < 1)
            return;
        var needed = new float[length];
        bool any = false;
        for (int i = 0; i < length; i++)
        {
            double peak = Math.Max(Math.Abs(clip.Left[i]), Math.Abs(clip.Right[i]));
            needed[i] = peak > ceiling ? (float)(ceiling / peak) : 1;
            any |= needed[i] < 1;
        }
        if (!any)
            return;

        // The lowest gain within reach on both sides, then its mean over the same reach:
        // wherever a peak stands, every value in the mean is already low enough.
        int Place(int i) => loops ? (i + length) % length : Math.Clamp(i, 0, length - 1);
        var lowest = new float[length];
        var waiting = new LinkedList<int>();
        for (int i = -reach; i < length + reach; i++)
        {
            while (waiting.Last is { } last && needed[Place(last.Value)] >= needed[Place(i)])
                waiting.RemoveLast();
            waiting.AddLast(i);
            if (waiting.First!.Value < i - 2 * reach)
                waiting.RemoveFirst();
            if (i >= reach)
                lowest[i - reach] = needed[Place(waiting.First!.Value)];
        }
        double sum = 0;
        for (int i = -reach; i <= reach; i++)
            sum += lowest[Place(i)];
        for (int i = 0; i < length; i++)
        {
            float gain = (float)(sum / (2 * reach + 1));
            clip.Left[i] *= gain;
            clip.Right[i] *= gain;
            sum += lowest[Place(i + reach + 1)] - lowest[Place(i - reach)];
        }
    }
}
