namespace Kestrin.Client.Battle;

/// <summary>The airship as a model that is shown.</summary>
public sealed class AAirshipActor : AAnimActor
{
    public void StartAirship() => StartPhases();
}
