using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A spot where a living monster's area explosion goes off, as if the monster's action had fired it.</summary>
public sealed class ASpawnFireAreaExplosionPoint : AMovableSpawnPoint
{
    /// <summary>The spawn key of the monster that fires.</summary>
    public int monsterUniqueKey;
    public int activeSkillTableID;
    public float customSpawnScaleRate = 1;

    /// <summary>Written as in an animation set.</summary>
    public NotifyFireAreaExplosion notifyFireAreaExplosion = new();

    public UNotify_FireAreaExplosion? NotifyFireAreaExplosion { get; private set; }

    public override void OnCreated()
    {
        base.OnCreated();
        NotifyFireAreaExplosion = StageScript.CreateNotify<UNotify_FireAreaExplosion>(notifyFireAreaExplosion);
        NotifyFireAreaExplosion?.useCustomPosition = notifyFireAreaExplosion.useCustomPosition;
        NotifyFireAreaExplosion?.useCustomRotation = notifyFireAreaExplosion.useCustomRotation;
        NotifyFireAreaExplosion?.useCustomScale = notifyFireAreaExplosion.useCustomScale;
    }

    public override bool IsInvalidData() => monsterUniqueKey < 1 || activeSkillTableID < 1 || NotifyFireAreaExplosion == null;

    public override Quaternion GetRotation(bool isRefresh) =>
        notifyFireAreaExplosion.useCustomRotation ? Transform.Rotation : Quaternion.Identity;

    public override Vector3 GetScale(bool isRefresh) => new(notifyFireAreaExplosion.useCustomScale ? customSpawnScaleRate : 1);

    /// <summary>One that aims by itself goes for the target of its monster's skill, else for its enemy.</summary>
    protected override Vector3? ChoosePosition()
    {
        var notify = notifyFireAreaExplosion;
        if (!notify.isAutoTarget)
            return base.ChoosePosition();
        if (StageScript.FindLiving(monsterUniqueKey) is not { } owner)
            return null;
        var offset = new Vector3(notify.spawnOffsetX, notify.spawnOffsetY, notify.spawnOffsetZ);
        offset = owner.Transform.DirectionToWorld(notify.ignoreScale ? offset : offset * owner.ActorScale.X);
        if (owner.MySkillSystem is not { IsActiveSkill: true } skills)
            return owner.GetEnemy()?.ActorCenterPosition + offset;
        return skills.SkillTargetPosition == Vector3.Zero ? null : skills.SkillTargetPosition + offset;
    }
}

/// <summary>A spot from which a living monster's projectile starts, as if the monster's action had fired it.</summary>
public sealed class ASpawnFireProjectilePoint : ASpawnPointBase
{
    /// <summary>The spawn key of the monster that fires.</summary>
    public int monsterUniqueKey;
    public int activeSkillTableID;
    public float customSpawnScaleRate = 1;

    /// <summary>Written as in an animation set.</summary>
    public NotifyFireProjectile notifyFireProjectile = new();

    public UNotify_FireProjectile? NotifyFireProjectile { get; private set; }

    public override void OnCreated()
    {
        base.OnCreated();
        NotifyFireProjectile = StageScript.CreateNotify<UNotify_FireProjectile>(notifyFireProjectile);
        NotifyFireProjectile?.useCustomPosition = notifyFireProjectile.useCustomPosition;
        NotifyFireProjectile?.useCustomRotation = notifyFireProjectile.useCustomRotation;
        NotifyFireProjectile?.useCustomScale = notifyFireProjectile.useCustomScale;
    }

    public override bool IsInvalidData() => monsterUniqueKey < 1 || activeSkillTableID < 1 || NotifyFireProjectile == null;

    public override Vector3 GetScale(bool isRefresh) => new(notifyFireProjectile.useCustomScale ? customSpawnScaleRate : 1);
}

/// <summary>A spot for a monster's spirit. Scripts may hold it; the director passes over it.</summary>
public sealed class ASpawnFireSpiritPawnPoint : ASpawnPointBase
{
    public int monsterUniqueKey,
        skillSlot;
}

/// <summary>Marks an object that gathers fire points.</summary>
public class ASpawnFireGroupBase : Component;
