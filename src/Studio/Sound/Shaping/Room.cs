namespace Kestrin.Studio.Sound.Shaping;

/// <summary>
/// A reverb like a small wooden room: a feedback delay network of eight lines, whose lengths have no common measure and which
/// lose treble in each round, so that no single echo can be heard.
/// </summary>
sealed class Room
{
    private static readonly int[] Lengths = [1021, 1249, 1493, 1693, 1931, 2203, 2521, 2791];

    private readonly double decaySeconds;
    private readonly double size;

    /// <param name="decaySeconds">Until a sound has died away by 60 dB.</param>
    public Room(double decaySeconds)
    {
        this.decaySeconds = decaySeconds;
        size = Math.Clamp(0.45 + decaySeconds * 0.35, 0.5, 1.3);
    }

    /// <summary>Adds the room's answer to <paramref name="send"/> to <paramref name="target"/>.</summary>
    public void Answer(float[] send, Clip target)
    {
        int count = Lengths.Length;
        var lines = new float[count][];
        var loss = new double[count];
        var wall = new double[count];
        for (int i = 0; i < count; i++)
        {
            int length = (int)(Lengths[i] * size);
            lines[i] = new float[length];
            loss[i] = Math.Pow(10, -3.0 * length / (decaySeconds * Clip.Rate));
        }
        var places = new int[count];
        var heard = new double[count];
        int delay = Clip.Samples(0.008 + 0.008 * size); // the way to the first wall

        for (int n = 0; n < target.Length; n++)
        {
            double input = n >= delay && n - delay < send.Length ? send[n - delay] : 0;
            double sum = 0;
            for (int i = 0; i < count; i++)
            {
                wall[i] += (lines[i][places[i]] - wall[i]) * 0.45;
                heard[i] = wall[i] * loss[i];
                sum += heard[i];
            }
            double shared = sum * 2 / count;
            double left = 0,
                right = 0;
            for (int i = 0; i < count; i++)
            {
                lines[i][places[i]] = (float)(heard[i] - shared + input);
                if (++places[i] == lines[i].Length)
                    places[i] = 0;
                double sign = (i & 2) == 0 ? 1 : -1;
                if ((i & 1) == 0)
                    left += heard[i] * sign;
                else
                    right += heard[i] * sign;
            }
            target.Left[n] += (float)(left * 0.8);
            target.Right[n] += (float)(right * 0.8);
        }
    }
}
