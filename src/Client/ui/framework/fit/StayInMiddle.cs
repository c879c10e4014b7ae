using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Keeps its object in the middle of a page or panel that grows around it: see <see cref="GrowWithScreen"/>.</summary>
public sealed class StayInMiddle : ScreenFit
{
    protected override void Fit() { }
}
