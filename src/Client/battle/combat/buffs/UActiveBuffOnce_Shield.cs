namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public class UActiveBuffOnce_Shield : UActiveBuffOnce;

public sealed class UActiveBuffOnce_ShieldHP : UActiveBuffOnce_Shield
{
    public int ShieldHP => 0;
    public int ShieldHPMax => 0;
}
