/*
 * Switches a monster's spot states on as a window opens and off as it closes. SpotNotify sends
 * both ends through Switch, which filters the owner, and each subclass turns the result into calls
 * on the monster in Set.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A state of a strong monster that lasts while the window is open. Ordinary monsters, heroes and the dead have none.</summary>
public abstract class SpotNotify<T> : UAnimNotify<T>
    where T : AnimSetNotifyData
{
    /// <summary>
    /// Sealed, so that no subclass can get round the filter in Switch.
    /// </summary>
    public sealed override void Notify(AAnimActor owner) => Switch(owner, true);

    public sealed override void NotifyEnd(AAnimActor owner) => Switch(owner, false);

    void Switch(AAnimActor owner, bool isOpen)
    {
        // Tested anew at the closing, so a monster that died inside the window gets no closing
        // call from here.
        if (owner is AMonsterPawn { IsDeath: false, MonsterGradeType: not EMonsterGradeType.Normal } monster)
            Set(monster, isOpen);
    }

    protected abstract void Set(AMonsterPawn monster, bool isOpen);
}

/// <summary>Warns of a skill.</summary>
public sealed class UNotify_PreSpot : SpotNotify<NotifyPreSpot>
{
    protected override void Set(AMonsterPawn monster, bool isOpen) => monster.SetPreSkillSpot(isOpen);
}

public sealed class UNotify_Spot : SpotNotify<NotifySpot>
{
    /// <summary>
    /// The time matters only for opening; closing passes 0.
    /// </summary>
    protected override void Set(AMonsterPawn monster, bool isOpen) =>
        monster.SetSkillSpot(isOpen, isOpen ? Data.skillSpotTime : 0);
}

public sealed class UNotify_SpotNC : SpotNotify<NotifySpotNC>
{
    protected override void Set(AMonsterPawn monster, bool isOpen)
    {
        if (isOpen)
            monster.StartSpotNC(Data.skillSpotTime);
        else
            monster.EndSpotNC();
    }
}

public sealed class UNotify_CancelSpot : SpotNotify<NotifyCancelSpot>
{
    protected override void Set(AMonsterPawn monster, bool isOpen) => monster.SetCancelSpot(isOpen);
}
