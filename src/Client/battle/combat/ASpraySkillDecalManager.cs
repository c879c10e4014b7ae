using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public sealed class ASpraySkillDecalManager : Component
{
    public static ASpraySkillDecalManager CreateSpraySkillDecalMng() =>
        new SceneObject("_InstanceSprayDecal").Add<ASpraySkillDecalManager>();

    public void DestroyDecal(APawn inPawn) { }
}
