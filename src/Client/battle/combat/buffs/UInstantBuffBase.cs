using Kestrin.Data;

namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public class UInstantBuffBase
{
    public UTable_InstantAbility? table;
}
