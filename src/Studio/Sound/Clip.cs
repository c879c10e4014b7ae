namespace Kestrin.Studio.Sound;

/// <summary>Stereo samples; 1 is full scale.</summary>
sealed class Clip(int length)
{
    /// <summary>Samples per second of everything that is rendered.</summary>
    public const int Rate = 44100;

    public float[] Left { get; private set; } = new float[length];
    public float[] Right { get; private set; } = new float[length];

    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;

    public static int Samples(double seconds) => (int)Math.Round(seconds * Rate);

    /// <summary>Adds a single voice. <paramref name="pan"/> runs from -1 (left) to 1 (right); what lies outside the clip is dropped.</summary>
    public void Add(float[] voice, int start, double gain, double pan)
    {
        double angle = (Math.Clamp(pan, -1, 1) + 1) * Math.PI / 4;
        float left = (float)(gain * Math.Cos(angle) * Math.Sqrt(2));
        float right = (float)(gain * Math.Sin(angle) * Math.Sqrt(2));
        int from = Math.Max(0, -start);
        int to = Math.Min(voice.Length, Length - start);
        for (int i = from; i < to; i++)
        {
            Left[start + i] += voice[i] * left;
            Right[start + i] += voice[i] * right;
        }
    }

    public void Scale(double gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= (float)gain;
            Right[i] *= (float)gain;
        }
    }

    /// <summary>
    /// Makes a loop: what sounds after <paramref name="length"/> samples is moved to the start,
    /// where a listener hears it anyway in the second round.
    /// </summary>
    public void Wrap(int length)
    {
        Left = Wrapped(Left, length);
        Right = Wrapped(Right, length);
    }

    /// <summary>Cuts the silence at the end and fades the last moments, so that nothing clicks.</summary>
    public void Trim(double threshold, double fadeSeconds)
    {
        int end = Length;
        while (end > 1 && Math.Abs(Left[end - 1]) < threshold && Math.Abs(Right[end - 1]) < threshold)
            end--;
        int fade = Math.Min(end, Samples(fadeSeconds));
        for (int i = 0; i < fade; i++)
        {
            float gain = (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / fade));
            Left[end - 1 - i] *= gain;
            Right[end - 1 - i] *= gain;
        }
        Left = Left[..end];
        Right = Right[..end];
    }

    private static float[] Wrapped(float[] samples, int length)
    {
        var loop = new float[length];
        for (int i = 0; i < samples.Length; i++)
            loop[i % length] += samples[i];
        return loop;
    }
}
