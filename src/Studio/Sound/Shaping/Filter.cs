namespace Kestrin.Studio.Sound.Shaping;

/// <summary>A state-variable filter with low, band and high outputs; it may be retuned at any sample without a click.</summary>
sealed class Filter
{
    private double g,
        k,
        scale,
        first,
        second;

    /// <param name="focus">Centre divided by width; 0.7 is neutral for <see cref="Low"/> and <see cref="High"/>.</param>
    public Filter(double hertz, double focus) => Tune(hertz, focus);

    public double Low { get; private set; }

    /// <summary>Full level at the centre, whatever the width.</summary>
    public double Band { get; private set; }

    public double High { get; private set; }

    public void Tune(double hertz, double focus)
    {
        g = Math.Tan(Math.PI * Math.Clamp(hertz, 15, Clip.Rate * 0.45) / Clip.Rate);
        k = 1 / focus;
        scale = 1 / (1 + g * (g + k));
    }

    public void Step(double input)
    {
        double high = (input - (g + k) * first - second) * scale;
        double band = g * high + first;
        double low = g * band + second;
        first = g * high + band;
        second = g * band + low;
        High = high;
        Band = band * k;
        Low = low;
    }
}
