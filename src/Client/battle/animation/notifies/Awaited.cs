using System.Numerics;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies): these yield to the real members as soon as those exist; then this file goes.
static class Awaited
{
    public static bool AttackProcessingShock(this AActiveSkillBuff buffs) => false;

    public static bool SpawnDecal(this ASpraySkillDecalManager decals, APawn inInstigator, Vector3 offset) => false;
}
