using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public class ADropItem : Component
{
    public virtual bool InitDropItem(ARemotePawn? inTargetPawn, UTable_MonsterDrop? inTable) => false;

    public void DestroyApplyDrop() { }
}
