using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public sealed class AInstantBuffSystem : Component
{
    public float Rate_Strength => 0;
    public float Fix_Strength => 0;
    public float Rate_Defence => 0;
    public float Fix_Defence => 0;
    public float Percent_Cri => 0;
    public float Rate_CriDmg => 0;

    public void InitializeCSV(APawn inOwner) { }

    public void Shutdown() { }

    public bool IsAppliedInstantBuff(EInstantBuff inType) => false;

    public UInstantBuffBase? GetInstantBuff(EInstantBuff inType) => null;
}
