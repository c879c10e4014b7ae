/*
 * Runs one instant buff on a pawn, from its table row to its clean-up. The order is Initialize,
 * OnEnter, OnTick while time is left, OnShutdown, which calls OnLeave, and Dispose at the end. The
 * base class handles time, visuals and the owner's count of buffs per ability. The derived kinds
 * put their effect into OnEnter, and into OnLeave if something has to be taken back; they call the
 * base first.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>An instant buff. One without a time lasts until it is replaced.</summary>
public class UInstantBuffBase
{
    protected APawn? instigator;
    SceneObject? loopFX;

    public AInstantBuffSystem? Owner { get; private set; }
    public UTable_InstantAbility? Table { get; private set; }
    public UTable_BuffVisual? BuffVisualTable { get; private set; }
    public bool IsShutdown { get; private set; }

    /// <summary>Seconds left.</summary>
    public float Duration { get; private set; }
    /// <summary>
    /// Looked up anew at each use, so a pawn that is gone counts as none and the visuals are
    /// skipped.
    /// </summary>
    protected APawn? OwnerPawn => Owner?.OwnerPawn.Alive();

    public virtual void Initialize(AInstantBuffSystem inOwner, UTable_InstantAbility inTable, APawn? inInstigator)
    {
        Owner = inOwner;
        Table = inTable;
        instigator = inInstigator;
        BuffVisualTable = Tables.GetBuffVisualTable(inTable.buff_visual_id);
        Duration = Seconds(inTable.time_value);
        IsShutdown = false;
        // Counted from here and not from OnEnter. Dispose takes the count back, so each Initialize
        // needs its Dispose, and the buff still counts while OnLeave runs.
        inOwner.ApplidCount[(int)inTable.ability]++;
    }

    public virtual void OnEnter()
    {
        if (BuffVisualTable is { } look && OwnerPawn is { } pawn)
        {
            BuffVisuals.ShowWord(pawn, look);
            BuffVisuals.PlayStart(pawn, look);
        }
        ReflashLoopFX(Owner, instigator);
    }

    public virtual void ReflashLoopFX(AInstantBuffSystem? inOwner, APawn? inInstigator)
    {
        Owner = inOwner;
        instigator = inInstigator;
        World.Destroy(loopFX);
        if (BuffVisualTable is not { } look || OwnerPawn is not { } pawn)
            return;
        loopFX = BuffVisuals.PlayLoop(pawn, look, false);
        BuffVisuals.PushTint(pawn, look);
    }

    public virtual void OnTick()
    {
        // The subtraction is part of the condition, so time passes only while the buff is live and
        // a battle exists. With 0.5 seconds left and frames of 0.2 it goes to 0.3, 0.1 and -0.1,
        // and ends on the third tick. A Duration of 0 at the start never gets that far.
        if (!IsShutdown && Duration > 0 && UGameplayInfo.instance is { } battle && (Duration -= battle.ActorDeltaTime) <= 0)
            OnShutdown();
    }

    public virtual void OnShutdown()
    {
        if (IsShutdown)
            return;
        // Set before OnLeave, so that a shutdown called from within it returns at once and the end
        // is played only once.
        IsShutdown = true;
        OnLeave();
        if (this is UInstantStat && OwnerPawn is ARemoteLeaderPawn leader)
            leader.MyActorStatForRemote?.UnionReflashAllStat(false, true);
    }

    public virtual void OnLeave()
    {
        if (BuffVisualTable is { } look && OwnerPawn is { } pawn)
            BuffVisuals.PlayEnd(pawn, look);
    }

    public virtual void Dispose()
    {
        // Stops OnTick and OnShutdown from doing anything later. OnLeave is not called from here,
        // so a buff whose effect must be taken back has to go through OnShutdown first.
        IsShutdown = true;
        // Owner and Table become null below, so a second Dispose doesn't lower the count again.
        if (Table != null)
            Owner?.ApplidCount[(int)Table.ability] -= 1;
        // Has to come before Owner and BuffVisualTable are cleared, because OwnerPawn is read
        // through Owner.
        BuffVisuals.PopTint(OwnerPawn, BuffVisualTable);
        World.Destroy(loopFX);
        loopFX = null;
        Owner = null;
        Table = null;
        BuffVisualTable = null;
        instigator = null;
    }
}

/// <summary>Raises or lowers a value by its first value in percent, and some also by its second in points.</summary>
public sealed class UInstantStat : UInstantBuffBase
{
    public override void OnEnter()
    {
        base.OnEnter();
        UpdateStat();
    }

    public override void OnLeave()
    {
        base.OnLeave();
        UpdateStat();
    }

    void UpdateStat()
    {
        // The row supplies only the ability; the owner works out the value. This needs Table and
        // Owner, so it must run before Dispose.
        if (Table != null)
            Owner?.UpdateStat(Table.ability);
    }
}

/// <summary>Shifts cool-downs once by the first value's milliseconds: a hero's chosen skills, or one of a monster's by chance.</summary>
public sealed class UInstantCooltime : UInstantBuffBase
{
    public override void OnEnter()
    {
        base.OnEnter();
        if (Table is not { } row)
            return;
        var seconds = Seconds(row.ivalue1);
        // Abilities other than CoolSubt lengthen the cool-down. The shift is not taken back in
        // OnLeave.
        var isShortened = row.ability == EInstantBuff.CoolSubt;
        if (OwnerPawn is ARemotePawn hero)
            SkillSlots.Choose(hero, row.ivalue2, row.ivalue3, instigator).ShiftCooltimes(hero, seconds, isShortened);
        else if (isShortened)
            (OwnerPawn as AMonsterPawn)?.Patterns?.SubCoolTimeOne(seconds);
        else
            (OwnerPawn as AMonsterPawn)?.Patterns?.AddCoolTimeOne(seconds);
    }
}

/// <summary>The hero attacks by the AI row and at the level that its first two values name.</summary>
public sealed class UInstantChgNormalAtk : UInstantBuffBase
{
    public override void OnEnter()
    {
        base.OnEnter();
        if (Table is { } row)
            (OwnerPawn as ARemotePawn)?.ChangeNormalAttackForInstantBuff(Nearest(row.ivalue1), Nearest(row.ivalue2));
    }

    public override void OnLeave()
    {
        base.OnLeave();
        // This one is still counted.
        if (instigator?.MyInstantBuff?.ApplidCount[(int)EInstantBuff.ChgNormalAtk] is not > 1)
            (OwnerPawn as ARemotePawn)?.ChangeNormalAttackForInstantBuff(0, 0);
    }
}

/// <summary>While it lasts, a skill's notify may add a further action.</summary>
public sealed class UInstantAddAnim : UInstantBuffBase;
