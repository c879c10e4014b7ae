/*
 * Carries out the instant effects other than healing: clearing, trading or bursting buffs,
 * changing their time, restoring a monster's guard and shifting cool-downs. IsApplyBuff tells
 * whether the buff has something to work on. On entering, the base class calls the shared step and
 * then the per-pawn step, and both branch on immedType. The kinds that pick several buffs get them
 * from Candidates, which filters the owner's list with Selects. All of this reads immedType and
 * the ability's values, so Initialize must come first.
 */
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EImmedApplyType;
using Category = Kestrin.Data.UGameDefine.ESkillAbilityCategory;

namespace Kestrin.Client.Battle;

/// <summary>
/// The immediate buffs that don't heal. Those that pick among the owner's buffs read their values alike: the first is the order (0
/// from the newest), the second how many (0 all), the third which.
/// </summary>
public sealed class UActiveBuffImmed_ETC : UActiveBuffImmed
{
    /// <summary>Seconds between the words for removed buffs.</summary>
    const float WordInterval = 0.1f;

    /// <summary>
    /// Shield_Resurrection and Shield_Avenge are not in the list, so ShieldClear neither finds nor
    /// ends them.
    /// </summary>
    static readonly EOnceApplyType[] ClearableShields =
    [
        EOnceApplyType.Shield_HP,
        EOnceApplyType.Shield_Invincible,
        EOnceApplyType.Shield_DmgReflection,
        EOnceApplyType.Shield_EffReflection,
        EOnceApplyType.Shield_DeBuff,
    ];

    /// <summary>
    /// Holds for the kinds that pick buffs; for cool-downs the same value chooses skills.
    /// </summary>
    int Count => Nearest(IValue2);

    /// <summary>These kinds roll their chance, and show their word, for each buff and not once.</summary>
    public static bool RollsForEachBuff(FSkillAbilityData ability) =>
        ability
            is { IsImmedForActiveBuff: true, ImmedForActiveBuffType: DeBuffClear or ChangeDebuff or ChangeBuff or BurstDebuff };

    public override void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        base.Initialize(inOwner, inAbilityData, inInstigator);
        // For kinds that roll per buff the general word is turned off, as Remove shows one for
        // each buff it ends.
        isShowBuffVisualText = !RollsForEachBuff(inAbilityData);
    }

    protected override void CalculateRemoteLeaderAndMonster(APawn pawn)
    {
        switch (immedType)
        {
            case DeBuffClear or ChangeDebuff or ChangeBuff or BurstDebuff:
                RemoveByChance(pawn);
                break;
            case BuffClear or God_BuffClear or God_ShieldClear:
                Immed_BuffClear();
                break;
            case ShieldClear:
                ClearableShield?.OnShutdown(true);
                break;
            case List_ApplyAbility:
                ToTargetApplyAbility(pawn, pawn, Nearest(GetListBuffToIValue(ListValue)), 0, true, false);
                break;
            case Brake_Recovery when pawn is AMonsterPawn { IsDeath: false } monster:
                Immed_BrakeRecovery(monster);
                break;
        }
    }

    /// <summary>
    /// These kinds need no holder check, since each pawn works on its own cool-downs or buff list.
    /// </summary>
    protected override void CalculateAll(APawn pawn)
    {
        if (immedType is CoolSubt or CoolAdd)
            Immed_Cooltime(pawn);
        else if (immedType is BuffTimeAdd or DeBuffTimeAdd)
            Immed_BuffTimeAdd(pawn);
    }

    /// <summary>
    /// Kinds that fall to the last arm, such as BurstDebuff and God_BuffClear, pass without a look
    /// at the list, so their work must cope with no candidates.
    /// </summary>
    public override bool IsApplyBuff() =>
        immedType switch
        {
            DeBuffClear or BuffTimeAdd or DeBuffTimeAdd or BuffClear => FindsAny(),
            ChangeDebuff or ChangeBuff => Count >= 0 && FindsAny(),
            ShieldClear => ClearableShield != null,
            Brake_Recovery => OwnerPawn is AMonsterPawn { IsDeath: false } && owner is { IsFullBreakTime: false },
            _ => true,
        };

    // --- which buffs it picks ---

    UActiveBuffOnce? ClearableShield => owner?.GetAppliedOnceBuff(owner.FirstApplied(ClearableShields));

    /// <summary>
    /// An Invalid debuff counts here, while Candidates leaves it out for ChangeDebuff and
    /// DeBuffTimeAdd, so a yes doesn't promise a candidate. BuffClear also asks for a buff that
    /// Immed_BuffClear would not spare.
    /// </summary>
    bool FindsAny() =>
        owner?.TickBuffDatas.Exists(buff =>
            Selects(buff, sparesInvalid: false)
            && (immedType != BuffClear || buff is { IsClear: true, isOriginPassiveBuff: false })
        ) == true;

    /// <summary>A list of its own, since its work ends buffs and begins others.</summary>
    List<UActiveBuffBase> Candidates()
    {
        var candidates = owner?.TickBuffDatas.FindAll(buff => Selects(buff, sparesInvalid: true)) ?? [];
        if (IValue1 == 0)
            candidates.Reverse();
        return candidates;
    }

    /// <summary>
    /// The third value is numbered per kind: 3 means shields for ChangeBuff but heals for
    /// BuffTimeAdd. A pair without an arm, such as BuffClear with 3, selects nothing.
    /// </summary>
    bool Selects(UActiveBuffBase other, bool sparesInvalid)
    {
        var buff = other.category == Category.Buff && (immedType != BuffTimeAdd || other.applyType != EOnceApplyType.CoolAcc);
        var heal = other.category == Category.Heal;
        var shield = other.category == Category.Shield;
        var anyDebuff = other.category == Category.DeBuff;
        // DeBuffClear tests anyDebuff instead, so it can remove an Invalid debuff that the other
        // debuff kinds spare.
        var debuff = anyDebuff && (!sparesInvalid || other.applyType != EOnceApplyType.Invalid);
        var overTime = other.category == Category.DeBuff_Dot;
        var uncontrol = other.category == Category.Uncontrol;
        return (immedType, Nearest(IValue3)) switch
        {
            // A monster can't shake off a stagger.
            (DeBuffClear, _) => other.IsClear
                && (
                    anyDebuff || overTime || uncontrol && other.applyType is >= EOnceApplyType.Stun and <= EOnceApplyType.TimeStop
                ),
            (BuffClear or ChangeBuff or BuffTimeAdd, 1) => buff,
            (BuffClear or ChangeBuff, 2) or (BuffTimeAdd, 3) => heal,
            (ChangeBuff, 3) or (BuffTimeAdd or God_ShieldClear, 2) => shield,
            (BuffClear, 0) or (ChangeBuff or BuffTimeAdd or God_BuffClear, 4) => buff || heal,
            (ChangeBuff or BuffTimeAdd, 0) => buff || heal || shield,
            (God_BuffClear, 3) => (buff || heal) && !other.IsClear,
            (God_ShieldClear, 1) => shield && !other.IsClear,
            (ChangeDebuff or BurstDebuff or DeBuffTimeAdd, 1) => debuff,
            (ChangeDebuff or BurstDebuff, 2) or (DeBuffTimeAdd, 3) => overTime,
            (BurstDebuff, 3) or (DeBuffTimeAdd, 2) => uncontrol,
            (ChangeDebuff or BurstDebuff, 0) or (DeBuffTimeAdd, 4) => debuff || overTime,
            (DeBuffTimeAdd, 0) => debuff || overTime || uncontrol,
            (BurstDebuff, 4) => debuff && other.applyType == EOnceApplyType.SpeedDown,
            _ => false,
        };
    }

    // --- what it does ---

    /// <summary>With a count there are so many rolls, each for the first buff that is left; without one each buff gets a roll.</summary>
    void RemoveByChance(APawn pawn)
    {
        var candidates = Candidates();
        var attempts = 0;
        // Each roll uses up an attempt, won or lost, and under a count a lost roll goes back to
        // the start. With a count of 2 and buffs A and B, a failure and then a success on A end
        // the work and B is not tried; two successes take A and then B. The attempts also bound
        // the restarts.
        for (var i = 0; i < candidates.Count && (Count < 1 || attempts < Count); i++)
        {
            // After a restart this passes over buffs that have already ended, at no cost in
            // attempts.
            if (!candidates[i].IsValid)
                continue;
            if (APawn.IsApplyAbilityPercent(instigatorSkillTableID, PercentValue, instigator, pawn, 0))
                Remove(candidates[i], pawn, attempts * WordInterval);
            else if (Count >= 1)
                i = -1;
            attempts++;
        }
    }

    void Remove(UActiveBuffBase buff, APawn pawn, float wordDelay)
    {
        // A resisted burst leaves the buff in place and fires no linked ability, though the caller
        // still counts the attempt.
        if (
            immedType == BurstDebuff
            && pawn is AMonsterPawn { IsSpotNCState: true, MonsterGradeType: not EMonsterGradeType.Normal }
        )
        {
            BuffVisuals.ShowResist(pawn);
            return;
        }
        buff.OnShutdown(true);
        // A burst names a linked ability, a trade the row of abilities itself.
        if (immedType == BurstDebuff)
            FireLinkedAbility(instigator, pawn);
        else if (immedType != DeBuffClear)
            ToTargetApplyAbility(pawn, pawn, linkedAbilityTableID, 0, true, false);
        if (BuffVisualTable != null)
            BuffVisuals.ShowWord(pawn, BuffVisualTable, wordDelay);
    }

    /// <summary>Buffs that are spared use up places of the count. The stronger kinds let buffs end as if they had run out.</summary>
    void Immed_BuffClear()
    {
        var candidates = Candidates();
        var isOrdinary = immedType == BuffClear;
        // With a count of 2 and a spared buff in first place, only the second can end.
        for (var i = 0; i < candidates.Count && (Count < 1 || i < Count); i++)
            if (!candidates[i].isOriginPassiveBuff && (candidates[i].IsClear || !isOrdinary))
                candidates[i].OnShutdown(isOrdinary);
    }

    void Immed_BuffTimeAdd(APawn pawn)
    {
        var candidates = Candidates();
        // The cap holds only for debuffs lengthened by a remote actor; other additions take
        // TimeValue whole.
        var isCapped = immedType == DeBuffTimeAdd && instigator is { IsRemoteActor: true };
        var cap = Tables.GetDefineTableValue(DEFINE_VALUE.MAX_LIMIT_DEBUFF_ADDTIME_VALUE);
        var log = pawn.IsLocalPlayer ? Player.gameplayBattleLog : null;
        for (var i = 0; i < candidates.Count && (Count == 0 || i < Count); i++)
        {
            var buff = candidates[i];
            // Buffs with a limit are not lengthened, yet they take a place in the count.
            if (buff.LimitValue != 0)
                continue;
            // With a cap of 10, a duration of 8 and 5 to add, 2 are added. At a duration of 12
            // nothing is, so the cap doesn't shorten a debuff that is already beyond it.
            var added = isCapped ? Math.Max(0, Math.Min(TimeValue, cap - buff.Duration)) : TimeValue;
            buff.Duration += added;
            if (immedType == BuffTimeAdd)
                log?.total_bufftime_add += added;
            else
                log?.total_debufftime_add += added;
        }
    }

    void Immed_BrakeRecovery(AMonsterPawn monster)
    {
        // A guard of 3 with 4 restored and a maximum of 5 ends at 5. If the points don't change,
        // the early return also keeps StackOverBreakCount as it was.
        var points = Math.Min(monster.CurrentGuardStackPoint + Nearest(IValue1), monster.GuardStackMaxPoint);
        if (points == monster.CurrentGuardStackPoint)
            return;
        monster.CurrentGuardStackPoint = points;
        monster.StackOverBreakCount = 0;
        if (monster is ABossMonsterPawn)
            BossHud?.SetShowGuardImgCount(points);
        else
            monster.MonsterStatusBar.Alive()?.SetShowGuardImgCount(points);
    }

    /// <summary>The first value is milliseconds; the second and third choose a hero's skills.</summary>
    void Immed_Cooltime(APawn pawn)
    {
        // A value of 1500 gives 1.5 seconds. A hero's shift goes to the chosen slots, a monster's
        // to all its patterns; a monster without patterns is left as it is.
        var seconds = Seconds(IValue1);
        if (pawn is ARemotePawn hero)
            SkillSlots.Choose(hero, IValue2, IValue3, instigator).ShiftCooltimes(hero, seconds, immedType == CoolSubt);
        else if (immedType == CoolSubt)
            (pawn as AMonsterPawn)?.Patterns?.SubCoolTimeAll(seconds);
        else
            (pawn as AMonsterPawn)?.Patterns?.AddCoolTimeAll(seconds);
    }
}
