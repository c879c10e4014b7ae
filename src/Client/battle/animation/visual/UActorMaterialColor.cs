using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies)
public sealed class UActorMaterialColor : Component
{
    public float DefaultDiffusePower { get; set; }

    public void OnPreStart() { }

    public void PushMaterialColor(EMatPriorityImpactType inType) { }

    public void PopMaterialColor(EMatPriorityImpactType inType) { }

    public void SetChangeRimLightColor(ERimColorPriority inType, bool isActive) { }

    public void PushHiddenMesh() { }

    public void PopHiddenMesh() { }
}
