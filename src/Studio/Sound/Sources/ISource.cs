namespace Kestrin.Studio.Sound.Sources;

/// <summary>Something that can sound once: an instrument of the band, a breeze, a throat.</summary>
interface ISource
{
    /// <param name="pitch">What it sounds at; a slide is spread over <paramref name="seconds"/>.</param>
    /// <param name="seconds">How long it is held. Most sources ring on after that.</param>
    /// <param name="force">0 barely touched, 1 as hard as it goes. Force changes the colour; the mixer sets the loudness.</param>
    /// <param name="random">Same state, same sound.</param>
    float[] Play(Pitch pitch, double seconds, double force, Random random);
}
