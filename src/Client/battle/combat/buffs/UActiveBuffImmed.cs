/*
 * Buffs that act once on entering and end in the same call. Create picks the class by kind,
 * Initialize reads the kind from the ability data, and OnEnter runs the shared step and then the
 * per-pawn step before it shuts the buff down. Subclasses fill in only those two steps.
 */
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EImmedApplyType;

namespace Kestrin.Client.Battle;

/// <summary>A buff that does one thing when it takes hold, and is over.</summary>
public class UActiveBuffImmed : UActiveBuffBase
{
    /// <summary>
    /// Stays Max until Initialize has run, so nothing may branch on the kind before then.
    /// </summary>
    public EImmedApplyType immedType { get; private set; } = Max;
    public override bool IsImmedBuff => true;

    public static UActiveBuffImmed Create(EImmedApplyType kind) =>
        kind is List_Heal or List_Heal_Fix or Heal ? new UActiveBuffImmed_Heal() : new UActiveBuffImmed_ETC();

    public override void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        base.Initialize(inOwner, inAbilityData, inInstigator);
        immedType = inAbilityData.ImmedForActiveBuffType;
    }

    public override void OnEnter()
    {
        base.OnEnter();
        if (OwnerPawn is { } pawn)
        {
            // The shared step is kept to the pawn marked as holder, or a party effect would land
            // once per member.
            if (pawn.IsBuffHolder)
                CalculateRemoteLeaderAndMonster(pawn);
            CalculateAll(pawn);
        }
        // Reached without a pawn too, so the buff ends either way.
        OnShutdown(false);
    }

    /// <summary>What is done once for a whole party.</summary>
    protected virtual void CalculateRemoteLeaderAndMonster(APawn pawn) { }

    /// <summary>What each hero does for itself.</summary>
    protected virtual void CalculateAll(APawn pawn) { }
}

public sealed class UActiveBuffImmed_Heal : UActiveBuffImmed
{
    protected override void CalculateRemoteLeaderAndMonster(APawn pawn)
    {
        var amount = immedType switch
        {
            List_Heal => ShareOf(Nearest(IValue5), GetListBuffToIValue(ListValue)),
            List_Heal_Fix => GetListBuffToIValue(ListValue),
            _ => IValue5 + ShareOf(Nearest(IValue1), IValue2) + ShareOf(Nearest(IValue3), IValue4),
        };
        pawn.HealForHealthPoint(instigator, amount, out _, false);
    }
}
