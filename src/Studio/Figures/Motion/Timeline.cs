namespace Kestrin.Studio.Figures;

static class Timeline
{
    public const int FramesPerSecond = 30;

    /// <summary>The number of a neighbouring frame. The last frame of a loop repeats the first one.</summary>
    public static int Wrap(int frame, int count, bool loops) =>
        loops ? (frame % (count - 1) + count - 1) % (count - 1) : Math.Clamp(frame, 0, count - 1);
}
