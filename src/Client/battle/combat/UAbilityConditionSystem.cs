namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public sealed class UAbilityConditionSystem
{
    public void Dispose() { }
}
