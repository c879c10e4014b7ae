/*
 * Decides whether a condition row holds for a hit, and applies up to two abilities that the row
 * names. SettingCondition loads the row, then OnCondition_PreDamage judges what is known before
 * damage and OnCondition_PostDamage what only the damage reveals. Both store the outcome in
 * nApplyArray, which ProcessConditionToResultAbility reads to fire the follow-ups on the defender
 * or the attacker. The row and the section last until Dispose, which must run before the object
 * serves another condition.
 */
using System.Numerics;
using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EConditionType;
using Category = Kestrin.Data.UGameDefine.ESkillAbilityCategory;

namespace Kestrin.Client.Battle;

/// <summary>
/// Judges one condition of a hit and fires what follows from it. A condition that holds chooses a section from 1 to 4, and abilities
/// with a list take their value from that place.
/// </summary>
public sealed class UAbilityConditionSystem
{
    /// <summary>
    /// Outcome of the roll on a whole ability row, before its abilities are applied one by one.
    /// </summary>
    public enum SpotResult
    {
        /// <summary>
        /// None of the row's abilities is applied.
        /// </summary>
        Refused,

        /// <summary>Applied whatever the abilities' own chances are.</summary>
        Certain,
        /// <summary>
        /// The abilities are applied with their own chances unchanged.
        /// </summary>
        Usual,
    }

    /// <summary>
    /// As a row's total chance it means that no roll is made for the row; as an ability's own
    /// chance, that it takes effect without fail.
    /// </summary>
    const int Always = -1;

    /// <summary>The chosen section; 0 for none.</summary>
    public int nApplyArray { get; private set; }
    /// <summary>
    /// Null before SettingCondition and after Dispose; judging then chooses no section and nothing
    /// follows.
    /// </summary>
    public UTable_AbilityCondition? Table { get; private set; }

    /// <summary>
    /// Leaves nApplyArray alone, so a section left from an earlier condition would make
    /// OnCondition_PostDamage refuse the new one.
    /// </summary>
    public void SettingCondition(int inTableID) => Table = Tables.GetAbilityCondition(inTableID);

    public void Dispose()
    {
        Table = null;
        nApplyArray = 0;
    }

    // --- judging ---

    public bool OnCondition_PreDamage(APawn inAttacker, APawn inDefeder, FHitResult ResultHitData)
    {
        // Overwrites the section, even with 0, so this has to run before OnCondition_PostDamage.
        // Conditions that need the outcome of the damage fall through to 0 and are left to that
        // method.
        nApplyArray = Table?.condition switch
        {
            Hit or Spot_Check => 1,
            EnemyHP_Array => GetCheckArray(HealthPercent(inDefeder)),
            TeamHP_Array => GetCheckArray(HealthPercent(inAttacker)),
            Hit_Array => GetCheckArray(ResultHitData.hitCount),
            _ => 0,
        };
        return nApplyArray > 0;
    }

    /// <summary>After the hit's first ability. A section that is chosen already stays.</summary>
    public bool OnCondition_PostDamage(APawn inAttacker, APawn inDefeder, FHitResult ResultHitData)
    {
        // False means that nothing new was chosen here, not that the condition failed: a section
        // from before the damage still stands in nApplyArray.
        if (Table == null || nApplyArray > 0)
            return false;
        var buffs = inDefeder.MyActiveSkillBuff;
        // A remote pawn's buffs are looked up on its leader. If the defender has no buff component
        // this is null too, and the counts below start from 0.
        var ownSide = buffs == null ? null : ((inAttacker as ARemotePawn)?.LeaderPawn ?? inAttacker).MyActiveSkillBuff;
        // A monster marked to die by a chain skill counts as killed although it is not dead yet.
        var isKilled = inDefeder.IsDeath || inDefeder is AMonsterPawn { IsChainSkillToDie: true };
        // Some cases carry a guard, and when it fails they fall to 0. So Death_Array on a target
        // that was dead before the hit chooses no section at all, and not section 1.
        nApplyArray = Table.condition switch
        {
            SelfCrit_Array => GetCheckArray(ResultHitData.finalCriPercent),
            EnemyHP_Lag_Section => Only(GetCheckSection(HealthPercent(inDefeder))),
            TeamHP_Lag_Section => Only(GetCheckSection(HealthPercent(inAttacker))),
            Critical => Only(ResultHitData.bCritical),
            Critical_Array => Either(ResultHitData.bCritical),
            Death when !ResultHitData.isDeath => Only(isKilled),
            Death_Array when !ResultHitData.isDeath => Either(isKilled),
            AllBuff_Array => ByCount(ownSide, Category.Buff, Category.Heal),
            Enemy_AllDeBuff_Array => ByCount(ownSide, Category.DeBuff, Category.DeBuff_Dot, Category.Uncontrol),
            Buff_Array => ByCount(ownSide, Category.Buff),
            Enemy_DeBuff_Array => ByCount(buffs, Category.DeBuff, Category.DeBuff_Dot),
            Enemy_Heal_Array => ByCount(buffs, Category.Heal),
            Enemy_DeBuff_Dot_Array => ByCount(buffs, Category.DeBuff_Dot),
            Enemy_Uncontrol when buffs != null => Either(buffs.GetAppliedUncontrolType() != EOnceApplyType.None),
            Enemy_Shield when buffs != null => Either(buffs.GetAppliedShieldType(false) != EOnceApplyType.None),
            Enemy_Frost => Only(IsFrozen(inDefeder)),
            Enemy_Frost_Array => Either(IsFrozen(inDefeder)),
            Enemy_Bleed_Array => GetCheckArray(buffs?.Stacks(EOverlapApplyType.Bleed) ?? 0),
            Enemy_Burn_Array => GetCheckArray(buffs?.Stacks(EOverlapApplyType.Burn) ?? 0),
            Enemy_Poison_Array => GetCheckArray(buffs?.Stacks(EOverlapApplyType.Poison) ?? 0),
            Enemy_Shock_Array => GetCheckArray(buffs?.Stacks(EOverlapApplyType.Shock) ?? 0),
            Enemy_Silence => Only(inDefeder.HasOnceBuff(EOnceApplyType.Silence)),
            Enemy_Silence_Array => Either(inDefeder.HasOnceBuff(EOnceApplyType.Silence)),
            Enemy_Blind => Only(inDefeder.HasOnceBuff(EOnceApplyType.Blind)),
            Enemy_Blind_Array => Either(inDefeder.HasOnceBuff(EOnceApplyType.Blind)),
            _ => 0,
        };
        return nApplyArray > 0;
    }

    /// <summary>
    /// For conditions that either hold or don't: 0 means that nothing follows.
    /// </summary>
    static int Only(bool holds) => holds ? 1 : 0;

    /// <summary>
    /// For conditions that pick between two values: section 1 when it doesn't hold, 2 when it does.
    /// Something follows in both cases.
    /// </summary>
    static int Either(bool holds) => holds ? 2 : 1;

    /// <summary>
    /// In whole percent, as the thresholds are integers: a ratio of 0.35 gives 35. A pawn without
    /// values counts as 0.
    /// </summary>
    static int HealthPercent(APawn pawn) => Nearest((pawn.MyActorStat?.Union_HealthRatio ?? 0) * 100);

    /// <summary>
    /// Frozen means slowed down, or held by a time stop whose first value rounds to 1; other time
    /// stops don't count.
    /// </summary>
    static bool IsFrozen(APawn pawn) =>
        pawn.HasOnceBuff(EOnceApplyType.SpeedDown)
        || pawn.OnceBuff(EOnceApplyType.TimeStop) is { } stop && Nearest(stop.IValue1) == 1;

    /// <summary>
    /// Counts valid buffs of the given categories. The categories must differ from each other, or a
    /// buff would count twice.
    /// </summary>
    int ByCount(AActiveSkillBuff? buffs, params ReadOnlySpan<Category> categories)
    {
        var count = 0;
        if (buffs != null)
            foreach (var buff in buffs.TickBuffDatas)
            foreach (var category in categories)
                if (buff.category == category && buff.IsValid)
                    count++;
        // With thresholds of 1, 3, 5 and 7, three buffs give section 2, seven or more give 4, and
        // none gives 0. A missing component counts as no buffs, which can still reach section 1 if
        // the first threshold is 0.
        return GetCheckArray(count);
    }

    /// <summary>The section between the row's four thresholds; 0 below the first.</summary>
    public int GetCheckArray(int inValue) =>
        Table switch
        {
            { } row when row.ivalue1 <= inValue && inValue < row.ivalue2 => 1,
            { } row when row.ivalue2 <= inValue && inValue < row.ivalue3 => 2,
            { } row when row.ivalue3 <= inValue && inValue < row.ivalue4 => 3,
            { } row when inValue >= row.ivalue4 => 4,
            _ => 0,
        };

    /// <summary>
    /// Uses only the first two values, and both ends belong to the range: from 20 to 50, a value of
    /// 50 holds. In GetCheckArray the upper end already belongs to the next section.
    /// </summary>
    public bool GetCheckSection(int inValue) => Table != null && Table.ivalue1 <= inValue && inValue <= Table.ivalue2;

    // --- what follows ---

    public void ProcessConditionToResultAbility(FHitData inHitData, APawn inDefeder)
    {
        if (nApplyArray > 0)
            OnApplyAbilityBuff(inHitData, inDefeder, nApplyArray);
    }

    /// <summary>
    /// Does nothing without a row or an attacker. It takes the section as an argument and doesn't
    /// check nApplyArray.
    /// </summary>
    public void OnApplyAbilityBuff(FHitData inHitData, APawn inDefeder, int inArrayIdx)
    {
        if (Table is not { } row || inHitData.fromPawn is not { } attacker)
            return;
        // The two follow-ups are independent and run in this order, so the second meets a target
        // that the first may already have changed.
        Follow(row.ability_type1, row.ability1_target, row.avalue1);
        Follow(row.ability_type2, row.ability2_target, row.avalue2);

        // Any side other than Target_Enemy means the attacker. A type other than Instant and Buff
        // is passed over.
        void Follow(EAbilityType type, ETargetType side, int id)
        {
            var target = side == ETargetType.Target_Enemy ? inDefeder : attacker;
            if (type == EAbilityType.Instant)
                ApplyInstantBuffSystem(attacker, target, id);
            else if (type == EAbilityType.Buff)
                ApplyNormalBuffSystem(
                    attacker,
                    target,
                    id,
                    inHitData.skillTableID,
                    inArrayIdx,
                    inHitData.valueRate,
                    inHitData.hitPosition
                );
        }
    }

    /// <summary>
    /// An id of 0 stands for an empty cell; dead pawns get nothing.
    /// </summary>
    public void ApplyInstantBuffSystem(APawn inInstigator, APawn inApplyPawn, int inTableID)
    {
        if (inTableID != 0 && !inApplyPawn.IsDeath)
            inApplyPawn.ApplyInstantBuff(inInstigator, inTableID);
    }

    public void ApplyNormalBuffSystem(
        APawn inInstigator,
        APawn inApplyPawn,
        int inAbilityTableID,
        int inSkillTableID,
        int inArrayIdx,
        float inValueRate,
        Vector3 inHitPosition
    )
    {
        // Buffs for a remote pawn go to its leader, so it is the leader's death that counts below.
        var target = (inApplyPawn as ARemotePawn)?.LeaderPawn ?? inApplyPawn;
        if (inAbilityTableID == 0 || target.IsDeath || Tables.GetActiveSkillAbility(inAbilityTableID) is not { } row)
            return;
        // Rolled once for the whole row, so its abilities are refused or made certain together.
        var spot = CheckSpotCheckResult(row, target, inInstigator, inSkillTableID);
        if (spot == SpotResult.Refused)
            return;
        // Walks the slots by counting up, which needs the enum's members to follow each other
        // directly up to Max.
        for (var group = EArraySkillAbility.EArray_1; group < EArraySkillAbility.Max; group++)
        {
            if (FSkillAbilityData.GetUseSkillAbilityData(row, inSkillTableID, group) is not { } ability)
                continue;
            // Changes the borrowed record only; the table row keeps its own chance for later hits.
            if (spot == SpotResult.Certain)
                ability.percentValue = Always;
            target.ApplyAbility(inInstigator, inValueRate, ability, inHitPosition, inArrayIdx);
            // The record is reset here, so ApplyAbility has to be finished with it by the time it
            // returns.
            ability.UnuseSkillAbilityData();
        }
    }

    /// <summary>A monster in its weak moment can't escape what follows.</summary>
    public SpotResult CheckSpotCheckResult(
        UTable_ActiveSkillAbility inAbilityTable,
        APawn inApplyPawn,
        APawn inInstigator,
        int inSkillTableID
    )
    {
        // The chance of the row as a whole, apart from the chance that each ability has of its
        // own.
        var chance = inAbilityTable.total_percent;
        // Only a Spot_Check condition rolls here. For all others the row's total chance isn't used
        // in this method, not even a chance of 0.
        if (Table?.condition != Spot_Check || chance == Always)
            return SpotResult.Usual;
        if (chance == 0)
            return SpotResult.Refused;
        // A failed roll still gives Usual here, so the abilities keep their own chances, where any
        // other target would be refused.
        if (inApplyPawn is AMonsterPawn { IsBreakSpotState: true } or AMonsterPawn { IsSpotNCState: true })
            return Roll() < chance ? SpotResult.Certain : SpotResult.Usual;
        // The attacker's accuracy is added to the chance, and the sum must be greater than the
        // roll: a rate of 20 and a chance of 30 beat a roll of 49 but not one of 50.
        return APawn.GetAccuracyRate(inInstigator, inSkillTableID) + chance > Roll() ? SpotResult.Certain : SpotResult.Refused;
    }
}
