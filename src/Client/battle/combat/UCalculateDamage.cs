namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public static class UCalculateDamage
{
    /// <summary>The constant against which defence is weighed; the kind of battle sets it.</summary>
    public static float CDamageCalcValue { get; set; }
}
