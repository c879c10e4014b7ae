/*
 * Applies instant buffs from table rows to a pawn, ticks them and keeps the sums of their values.
 * OnApplyInstant checks the row, makes the buff and puts it in TickBuffs; OnFrame ticks the list
 * and disposes of what has ended. The sums are worked out afresh from the list by SumUp, never
 * adjusted step by step, so they can't drift. UpdateStat has to be called when a buff begins or
 * ends, as it renews the sums and then the owner's stat that depends on them.
 */
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EInstantBuff;

namespace Kestrin.Client.Battle;

/// <summary>
/// A pawn's instant buffs: short effects that hits hand out beside their abilities. Each hero has its own, they add up, and nothing
/// clears them.
/// </summary>
public sealed class AInstantBuffSystem : Component
{
    public APawn? OwnerPawn { get; private set; }

    /// <summary>In the order of their arrival. Those that have ended stay, and are counted, until the next tick.</summary>
    public List<UInstantBuffBase> TickBuffs { get; } = [];
    public int[] ApplidCount { get; } = new int[(int)Max];

    // Rates are in percent here.
    public float Rate_Strength { get; private set; }
    public float Fix_Strength { get; private set; }
    public float Rate_Defence { get; private set; }
    public float Fix_Defence { get; private set; }
    public float Rate_finalDmg { get; private set; }
    public float Fix_finalDmg { get; private set; }
    public float Percent_Cri { get; private set; }
    public float Rate_CriDmg { get; private set; }
    public float Percent_Accu { get; private set; }

    /// <summary>Buffs that it still holds, from the last zone, go on with the new pawn.</summary>
    public void InitializeCSV(APawn pawn)
    {
        OwnerPawn = pawn;
        // Needs the new owner to be set, because SumUp also writes the attack speed to the pawn.
        SumUp();
        foreach (var buff in TickBuffs)
            buff.ReflashLoopFX(this, pawn);
    }

    /// <summary>Nothing for a row that is missing or refused.</summary>
    public UInstantBuffBase? OnApplyInstant(APawn? inInstigator, int inTableID)
    {
        if (OwnerPawn is not { } pawn || Tables.GetInstantAbility(inTableID) is not { } row)
            return null;
        if (pawn.IsMonsterActor && row.ability == ChgNormalAtk)
            return null;
        // Only the yes or no matters here; the reason is dropped.
        var result = EApplyAbilityResult.None;
        if (
            row.invalid_value == 0
            && pawn.OnceBuff(EOnceApplyType.Invalid) is UActiveBuffOnce_Invalid invalid
            && invalid.IsInvalidAbility(inInstigator, ref result)
        )
            return null;
        // Made before the old buff is ended, so a kind that can't be made leaves the old one
        // running.
        if (Create(row.ability) is not { } buff)
            return null;

        // A fifth value of 0 adds to what is there. Any other ends the oldest running buff of the
        // kind whose own value is 1, so a buff with 2 can replace but is not replaced.
        if (Ceiling(row.ivalue5) != 0)
            Find(row.ability, isReplaceable: true)?.OnShutdown();
        buff.Initialize(this, row, inInstigator);
        // Listed before OnEnter, since the sums see only what is in the list.
        TickBuffs.Add(buff);
        buff.OnEnter();
        if (buff is UInstantStat && inInstigator is ARemoteLeaderPawn leader)
            leader.MyActorStatForRemote?.UnionReflashAllStat(false, true);
        return buff;
    }

    /// <summary>
    /// The range relies on the stat kinds standing together in the enum, from AtkUp to AccuDown.
    /// </summary>
    static UInstantBuffBase? Create(EInstantBuff kind) =>
        kind switch
        {
            >= AtkUp and <= AccuDown => new UInstantStat(),
            CoolSubt or CoolAdd => new UInstantCooltime(),
            ChgNormalAtk => new UInstantChgNormalAtk(),
            AddAnim => new UInstantAddAnim(),
            _ => null,
        };

    /// <summary>
    /// Goes by the count and not by the list, so it can differ from GetInstantBuff, which passes
    /// over buffs that have ended.
    /// </summary>
    public bool IsAppliedInstantBuff(EInstantBuff inType) => ApplidCount[(int)inType] > 0;

    public UInstantBuffBase? GetInstantBuff(EInstantBuff inType) => Find(inType, isReplaceable: false);

    /// <param name="isReplaceable">Only one whose fifth value is 1.</param>
    UInstantBuffBase? Find(EInstantBuff kind, bool isReplaceable)
    {
        foreach (var buff in TickBuffs)
            if (
                buff is { IsShutdown: false, Table: { } row }
                && row.ability == kind
                && (!isReplaceable || Ceiling(row.ivalue5) == 1)
            )
                return buff;
        return null;
    }

    public override void OnFrame()
    {
        if (UGameplayInfo.instance == null || !OwnerPawn.Lives())
            return;
        // After a removal the next buff slides into the same place, so the index stays. Dispose
        // runs only if this loop did the removing, as OnTick may have led to the list being
        // emptied.
        for (var i = 0; i < TickBuffs.Count; )
        {
            var buff = TickBuffs[i];
            buff.OnTick();
            if (!buff.IsShutdown)
                i++;
            else if (TickBuffs.Remove(buff))
                buff.Dispose();
        }
    }

    /// <summary>Drops all buffs without their end effects.</summary>
    public void Shutdown()
    {
        foreach (var buff in TickBuffs)
            buff.Dispose();
        TickBuffs.Clear();
        // With the list empty this sets the sums to zero and takes the buffs' share out of the
        // owner's attack speed.
        SumUp();
    }

    public override void OnDestroyed()
    {
        // Comes before the owner is let go, so that its attack speed can still be reset.
        Shutdown();
        OwnerPawn = null;
    }

    // --- sums ---

    /// <summary>A buff of this kind has begun or ended; the owner's value follows.</summary>
    public void UpdateStat(EInstantBuff kind)
    {
        // Comes first, so that a stat refreshed below finds the new sums.
        SumUp();
        var stat = OwnerPawn?.MyActorStat;
        // Final damage, accuracy and attack speed have no case: their sums are renewed above, and
        // SumUp hands attack speed to the pawn itself.
        switch (kind)
        {
            case AtkUp or AtkDown:
                stat?.ReflashStrength();
                break;
            case DefUp or DefDown:
                stat?.ReflashDefence();
                (OwnerPawn as ARemotePawn)?.LeaderPawn?.MyActorStatForRemote?.ReflashAVEDefence();
                break;
            case CritUp or CriDown:
                stat?.ReflashCriticalChancePercent();
                break;
            case CritDmgUp:
                stat?.ReflashCriticalDamageRate();
                break;
        }
    }

    void SumUp()
    {
        (Rate_Strength, Fix_Strength) = Net(AtkUp, AtkDown);
        (Rate_Defence, Fix_Defence) = Net(DefUp, DefDown);
        (Rate_finalDmg, Fix_finalDmg) = Net(FinalDmgUp, FinalDmgDown);
        Percent_Cri = Net(CritUp, CriDown).Rate;
        // Max fills the place of a lowering kind, as no buff is made for it.
        Rate_CriDmg = Net(CritDmgUp, Max).Rate;
        Percent_Accu = Net(AccuUp, AccuDown).Rate;
        // With 10 up and 30 down the net is -20, which gives Percent(80). SlowestAction is the
        // floor, however much is taken off.
        OwnerPawn?.RateAttackSpeed_Inst = Math.Max(AActiveSkillBuff.SlowestAction, Percent(100 + Net(AtkSpdUp, AtkSpdDown).Rate));
    }

    (float Rate, float Fixed) Net(EInstantBuff up, EInstantBuff down)
    {
        (float Rate, float Fixed) sum = default;
        // Ended buffs still in the list are left out, so their share goes before the next tick
        // removes them. An up buff of 30 and 5 with a down buff of 10 and 2 gives a rate of 20 and
        // a fixed 3.
        foreach (var buff in TickBuffs)
            if (buff is { IsShutdown: false, Table: { } row } && (row.ability == up || row.ability == down))
            {
                var sign = row.ability == up ? 1 : -1;
                sum.Rate += sign * row.ivalue1;
                sum.Fixed += sign * row.ivalue2;
            }
        return sum;
    }
}
