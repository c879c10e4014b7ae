/*
 * Resolves what a strike does to the pawn that takes it. OnTakeHitted checks for a miss, resets
 * HitResultData through BeginHit, rolls instant buffs, then lets Lands decide whether ApplyHit
 * runs the strike's abilities. ApplyAbility sends each ability on as a buff or as damage, and
 * damage ends with a call back on the attacker for stolen health and returned damage.
 * HitResultData is one object reused from hit to hit: the steps pass values through it, so
 * clearing it and reading it must keep their order.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Battle;

/// <summary>How a pawn takes a hit: what can cancel it, its chances, and the abilities that it carries.</summary>
public partial class APawn
{
    /// <summary>In place of the attacker's critical roll: it is yet to be made.</summary>
    public const int NotRolled = -1;

    /// <summary>Every strike ends here, whether of a weapon, a projectile or an explosion.</summary>
    public virtual void OnTakeHitted(FHitData inHitData)
    {
        if (IsGhostMode || IsDeath)
            return;
        var attacker = inHitData.fromPawn.Alive();
        // A miss returns before BeginHit, so it neither resets HitResultData nor rolls an instant
        // buff.
        if (IsMissedBy(attacker))
        {
            DrawStatusEffectText(attacker, (int)EStrID.InGame_Miss_Text);
            return;
        }

        BeginHit(inHitData);
        if (inHitData.bInstAbilityIndex_1)
            ApplyInstantBuff(attacker, inHitData.instantAbilityID_1);
        if (inHitData.bInstAbilityIndex_2)
            ApplyInstantBuff(attacker, inHitData.instantAbilityID_2);
        if (inHitData.bInstAbilityIndex_3)
            ApplyInstantBuff(attacker, inHitData.instantAbilityID_3);

        // Without an attacker the instant buffs above are still tried, but no ability follows.
        // BackupCritical is reset once per hit and not per ability, so what is stored there can
        // serve all three abilities.
        if (attacker != null)
        {
            attacker.BackupCritical = NotRolled;
            if (Lands(inHitData, attacker))
                ApplyHit(inHitData, attacker);
        }
        HitResultData.Dispose();
    }

    /// <summary>
    /// Only a blinded enemy can miss here. The buff's IValue1 is taken from 100: with 30 the chance
    /// to hit is 70, and a roll above 70 misses. When less than 1 is left, the strike misses
    /// without a roll.
    /// </summary>
    bool IsMissedBy(APawn? attacker)
    {
        if (attacker?.OnceBuff(EOnceApplyType.Blind) is not { } blind || !attacker.IsEnemy(this))
            return false;
        var chance = Nearest(100 - blind.IValue1);
        return chance < 1 || Rng.Float(0, 100) > chance;
    }

    /// <summary>
    /// Dispose comes first because it would wipe the fields set below. The skill's ID matters
    /// beyond this hit's display: ApplyAbility takes it for the chance roll, and the damage code
    /// treats an ID other than 0 as damage from a skill.
    /// </summary>
    void BeginHit(FHitData hit)
    {
        var result = HitResultData;
        result.Dispose();
        result.hitCount = hit.hitCount;
        result.hitFXData = hit.hitFX;
        result.hitSoundID = hit.soundFXTableID;
        result.fromSkillTableID = hit.skillTableID;
        result.isDrawDefaultHitEffect = hit.isDrawDefaultHitEffect;
        result.isDeath = this is AMonsterPawn { IsChainSkillToDie: true };
    }

    /// <summary>
    /// One roll for the whole strike: if it fails, all three abilities are lost, and if it holds,
    /// each still has its own chance in ApplyAbility. Below 0 or from 100 up there is no roll, and
    /// 0 never lands. With a percent of 40 and an accuracy of 10 the roll must be under 50; exactly
    /// 50 fails.
    /// </summary>
    static bool Lands(FHitData hit, APawn attacker) =>
        hit.abilityTotalPercent switch
        {
            < 0 or >= 100 => true,
            0 => false,
            var percent => GetAccuracyRate(attacker, hit.skillTableID) + percent > Roll(),
        };

    /// <summary>
    /// The condition systems watch the first ability: both see the result before it and again after
    /// it. What they gathered is turned into extra abilities once all three have run.
    /// </summary>
    void ApplyHit(FHitData hit, APawn attacker)
    {
        var result = HitResultData;
        var first = UInGamePlayerData.instance?.conditionSystem_Firset;
        var second = UInGamePlayerData.instance?.conditionSystem_Second;
        // An ID of 0 sets no condition, yet the system's later steps are still called.
        if (hit.conditionID1 != 0)
            first?.SettingCondition(hit.conditionID1);
        if (hit.conditionID2 != 0)
            second?.SettingCondition(hit.conditionID2);
        first?.OnCondition_PreDamage(attacker, this, result);
        second?.OnCondition_PreDamage(attacker, this, result);

        if (hit.bAbilityIndex_1)
            ApplyAbility(attacker, hit.valueRate, hit._1data, hit.hitPosition, 0);
        // Has to come before Clear_Transient, which resets the result that the conditions are
        // given here. The clearing then keeps the first ability's outcome out of the second's.
        first?.OnCondition_PostDamage(attacker, this, result);
        second?.OnCondition_PostDamage(attacker, this, result);
        result.Clear_Transient();

        if (hit.bAbilityIndex_2)
            ApplyAbility(attacker, hit.valueRate, hit._2data, hit.hitPosition, 0);
        result.Clear_Transient();
        if (hit.bAbilityIndex_3)
            ApplyAbility(attacker, hit.valueRate, hit._3data, hit.hitPosition, 0);
        result.Clear_Transient();

        first?.ProcessConditionToResultAbility(hit, this);
        // The second condition also counts a kill by the second or third ability.
        if (second?.Table?.condition is EConditionType.Death or EConditionType.Death_Array)
            second.OnCondition_PostDamage(attacker, this, result);
        second?.ProcessConditionToResultAbility(hit, this);
        // Both systems hang on the shared UInGamePlayerData and not on this pawn, so they are
        // released before another pawn's hit sets its own conditions.
        first?.Dispose();
        second?.Dispose();
    }

    // --- one ability ---

    /// <summary>Applies a buff or damage to this pawn; false when nothing was applied.</summary>
    /// <param name="inArrayIndex">Which of its values an ability with a list takes, from 1 to 4.</param>
    public bool ApplyAbility(
        APawn? inFromPawn,
        float inValueRate,
        FSkillAbilityData? inAbilityData,
        Vector3 inHitPosition,
        int inArrayIndex
    )
    {
        // Death is checked for each ability, since an earlier one of the same strike may have
        // killed this pawn.
        if (inAbilityData is null or { category: ESkillAbilityCategory.None } || !inFromPawn.Lives() || IsDeath)
            return false;
        // Abilities for which RollsForEachBuff holds skip this shared roll. For the others one
        // roll decides the whole ability, with the skill ID that BeginHit stored.
        if (
            !UActiveBuffImmed_ETC.RollsForEachBuff(inAbilityData)
            && !IsApplyAbilityPercent(HitResultData.fromSkillTableID, inAbilityData.percentValue, inFromPawn, this, 0)
        )
            return false;

        HitResultData.resultDamageType = EApplyAbilityResult.None;
        if (MyActiveSkillBuff != null && inAbilityData.IsActiveBuffAbility)
            ApplyAbilityBuffSystem(inFromPawn, inValueRate, inAbilityData, inHitPosition, inArrayIndex, false);
        else if (inAbilityData.IsDamageAbility)
            ApplyAbilityDamage(inFromPawn, inValueRate, inAbilityData, inHitPosition, inArrayIndex);
        else
        {
            // A buff ability gets here when the pawn has no MyActiveSkillBuff to hold it, which is
            // no error. Anything else is neither buff nor damage, so its data is reported.
            if (!inAbilityData.IsActiveBuffAbility)
                Log.ErrorOnce(
                    $"The ability {inAbilityData.abilityTable?.id} names the unknown effect '{inAbilityData.stringEffectType}'"
                );
            return false;
        }
        return true;
    }

    /// <summary>Rolls an ability's chance against the target's resistance. A chance of 0 never holds, one of -1 always.</summary>
    /// <param name="inTrace">Is given the chance that was asked for and, if there was a roll, the final chance and the roll.</param>
    public static bool IsApplyAbilityPercent(
        int inSkillTableID,
        float inPercent,
        APawn? inInstigator,
        APawn inTarget,
        float inAddResist,
        List<int>? inTrace = null
    )
    {
        inTrace?.Add((int)inPercent);
        // Has to precede the test for negatives: a fraction between -1 and 0 rounds up to 0 and
        // fails, so it takes -1 or less to hold without a roll.
        if (Ceiling(inPercent) == 0)
            return false;
        if (inPercent < 0)
            return true;

        // Kept beside the final chance to tell a plain failure from a resisted one. Say a skill
        // has 60 after accuracy and an enemy's resistance of 40 lowers it to 36: a roll of 30
        // holds, 50 fails and shows the resist, 70 fails without showing it.
        var unresisted = inPercent;
        var chance = inPercent + GetAccuracyRate(inInstigator, inSkillTableID);
        if (inSkillTableID != 0)
        {
            chance -= inInstigator?.OnceBuff(EOnceApplyType.AccuDown)?.IValue1 ?? 0;
            unresisted = chance;
            if (inInstigator?.IsEnemy(inTarget) == true)
                chance = Resisted(Math.Clamp(chance, 0, 100), (inTarget.MyActorStat?.Union_ResistPercent ?? 0) + inAddResist);
        }

        // Clamped again after resistance, because a negative resistance can lift the chance past
        // 100: 50 against -30 gives 2500 / 20 = 125.
        var final = Nearest(Math.Clamp(chance, 0, 100));
        var roll = Roll();
        inTrace?.Add(final);
        inTrace?.Add(roll);
        if (final < 1 || unresisted < roll)
            return false;
        if (final < roll)
            BuffVisuals.ShowResist(inTarget);
        return final >= roll;
    }

    /// <summary>
    /// Resistance weakens the chance by proportion, so it never quite reaches 0 by this alone: 60
    /// against 60 gives 30, and 60 against 0 stays 60. A sum of 0 or less would divide by zero or
    /// turn the sign, so the chance is then left as it is.
    /// </summary>
    static float Resisted(float chance, float resist) => chance + resist > 0 ? chance * chance / (chance + resist) : chance;

    /// <summary>In percent. Normal attacks gain from what a hero wears only.</summary>
    public static float GetAccuracyRate(APawn? inInstigator, int inSkillTableID)
    {
        // A stat that isn't an AStatRemote adds nothing from items. The AccuDown buff isn't
        // counted in this method; IsApplyAbilityPercent subtracts it itself.
        var accuracy = (inInstigator?.MyActorStat as AStatRemote)?.ItemAccuPercent ?? 0;
        if (inInstigator == null || inSkillTableID == 0)
            return accuracy;
        return accuracy
            + (inInstigator.MyPassiveSkillBuff?.Percent_Accu ?? 0)
            + (inInstigator.OnceBuff(EOnceApplyType.AccuUp)?.IValue1 ?? 0)
            + (inInstigator.MyInstantBuff?.Percent_Accu ?? 0);
    }

    // --- buffs ---

    /// <summary>Its buff of this kind while that is in force.</summary>
    public UActiveBuffOnce? OnceBuff(EOnceApplyType kind) =>
        HasOnceBuff(kind) ? MyActiveSkillBuff?.GetAppliedOnceBuff(kind) : null;

    /// <summary>The shield that can turn a whole ability away.</summary>
    public UActiveBuffOnce_Shield? BlockingShield =>
        (OnceBuff(EOnceApplyType.Shield_Resurrection) ?? OnceBuff(EOnceApplyType.Shield_Invincible)) as UActiveBuffOnce_Shield;

    /// <summary>Monsters and leaders hold buffs of their own; the other heroes only have copies of their leader's.</summary>
    public bool IsBuffHolder => IsMonsterActor || IsRemoteLeader;

    /// <summary>
    /// Heroes other than the leader are turned away, as their buffs are copies. OnApplyBuff reports
    /// through the ref result whether the debuff was reflected; if so, the attacker becomes the
    /// target of its own ability.
    /// </summary>
    public void ApplyAbilityBuffSystem(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        Vector3 inHitPosition,
        int inArrayIndex,
        bool isIgnoreReflect
    )
    {
        if (IsRemoteActor && !IsRemoteLeader)
            return;
        var result = EApplyAbilityResult.None;
        MyActiveSkillBuff?.OnApplyBuff(inFromPawn, inAbilityData, inHitPosition, ref result, 0, inArrayIndex);
        if (!isIgnoreReflect && result is EApplyAbilityResult.ReflectDebuff or EApplyAbilityResult.ReflectDebuff_Shield)
            inFromPawn.ApplyReflectDebuff(inFromPawn, inValueRate, inAbilityData, result);
    }

    /// <summary>Its own debuff comes back. One that a shield returns always lands, and none is returned twice.</summary>
    public virtual void ApplyReflectDebuff(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        EApplyAbilityResult inResultType
    )
    {
        // A shield's reflection skips the roll; any other rolls the ability's chance anew, now
        // with the attacker as target. The final true stops a second reflection, without which two
        // reflecting pawns could pass a debuff back and forth endlessly.
        if (
            inResultType == EApplyAbilityResult.ReflectDebuff_Shield
            || IsApplyAbilityPercent(inFromPawn.ActiveSkillTableID, inAbilityData.percentValue, inFromPawn, this, 0)
        )
            ApplyAbilityBuffSystem(inFromPawn, inValueRate, inAbilityData, ActorPosition, 0, true);
    }

    /// <summary>A buff for standing in an explosion's zone: without chance or reflection, and marked so that the zone can end it.</summary>
    public virtual void ApplyAreaExplosionToActiveBuff(
        APawn? inFromPawn,
        float inValueRate,
        FSkillAbilityData? inAbilityData,
        int inUniqueID,
        Vector3 inHitPosition
    )
    {
        var result = EApplyAbilityResult.None;
        if (!IsDeath && inFromPawn.Lives())
            MyActiveSkillBuff?.OnApplyBuff(inFromPawn, inAbilityData, inHitPosition, ref result, inUniqueID, 0);
    }

    /// <summary>
    /// Rolls once, even if several heroes then receive the buff. A percent_value under 1 never
    /// holds; with 25, rolls up to 25 do.
    /// </summary>
    public virtual void ApplyInstantBuff(APawn? inFromPawn, int inInstantAbilityID)
    {
        if (MyInstantBuff == null || IsDeath || Tables.GetInstantAbility(inInstantAbilityID) is not { } row)
            return;
        if (row.percent_value < 1 || Rng.Float(0, 100) > row.percent_value)
            return;
        // A remote pawn shares the buff by the row's target. A debuff spreads from the pawn that
        // was hit, any other category from the one that struck; if that centre isn't an
        // ARemotePawn, nobody receives it.
        if (!IsRemoteActor)
            MyInstantBuff.OnApplyInstant(inFromPawn, inInstantAbilityID);
        else if ((row.category == EInstantCategory.Instant_DeBuff ? this : inFromPawn) is ARemotePawn centre)
            foreach (var hero in centre.GetInstantApplyRemotes(row.target))
                hero.MyInstantBuff?.OnApplyInstant(inFromPawn, inInstantAbilityID);
    }

    // --- damage ---

    /// <summary>The factor on this attacker's damage against that pawn.</summary>
    public virtual float GetAbilityFinalRate(float inFinalRate, APawn inDefencePawn) => inFinalRate;

    /// <summary>
    /// AbilityDamage is given both stats, and its outcome is read from HitResultData afterwards.
    /// The rate from GetAbilityFinalRate goes into that calculation alone; the later steps get the
    /// plain inValueRate.
    /// </summary>
    public void ApplyAbilityDamage(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        Vector3 inHitPosition,
        int inArrayIndex
    )
    {
        var result = HitResultData;
        // Abilities outside a hit follow each other without a reset; health would be stolen and damage returned twice.
        result.Clear_Transient();
        var rate = inFromPawn.GetAbilityFinalRate(inValueRate, this);
        UCalculateDamage.AbilityDamage(inFromPawn.MyActorStat, MyActorStat, inAbilityData, rate, inArrayIndex);

        if (result.finalDamage >= ImmuneDamage)
        {
            // finalDamage goes in as calculated and comes back as a whole number after modifiers,
            // before a shield's pool has absorbed its part.
            DamageForSubtractHealthPoint(
                inFromPawn,
                result.finalDamage,
                inValueRate,
                out result.finalDamage,
                result.bCritical,
                result.hitSoundID,
                ref result.resultDamageType,
                false,
                result.isFixedDamage,
                result.fromSkillTableID != 0
            );
            if (result.bCritical && inFromPawn.IsLocalPlayer && UGameplayInfo.instance is { localCamera: { } camera } battle)
                camera.CameraShakeMod.AddCameraShake(battle.gameplayRes.ourCriticalHitCameraShakePrefab, 1);
            if (result.recHP > 0)
                HealForHealthPoint(this, result.recHP, out result.recHP, false);
        }
        // Also runs when no damage was dealt. It is called on the attacker, with this pawn as the
        // target, and reads the stolen and returned amounts, so the result mustn't be cleared
        // before it.
        inFromPawn.PostTakeHittedInFrom(result, this, inValueRate);
    }

    /// <summary>What its own ability brings back to this attacker: stolen health and returned damage.</summary>
    public virtual void PostTakeHittedInFrom(FHitResult inHitResult, APawn? inTarget, float inValueRate)
    {
        if (inTarget == null)
            return;
        if (inHitResult.fromVampHP > 0)
            StealHealth(inHitResult);

        var damage = inHitResult.fromDamage;
        if (damage < 1 || BlocksReturnedDamage(damage, inTarget))
            return;
        // With a Hit_Damage buff the returned damage is recalculated and marked as fixed, which
        // spares it the final damage modifiers. It goes straight to DamageForSubtractHealthPoint
        // and not through ApplyAbilityDamage, so it can't be returned again.
        var fixing = OnceBuff(EOnceApplyType.Hit_Damage) as UActiveBuffOnce_HitDamage;
        var result = EApplyAbilityResult.Damage;
        DamageForSubtractHealthPoint(
            inTarget,
            fixing?.CalculateDamage(inTarget, damage) ?? damage,
            inValueRate,
            out _,
            false,
            0,
            ref result,
            true,
            fixing == null ? EDamageFixedType.None : EDamageFixedType.FixedDamage,
            inHitResult.fromSkillTableID != 0
        );
    }

    /// <summary>
    /// Heals by force, so a healing ban doesn't stop it, but an Invalid buff can cut it to 0. The
    /// forced heal keeps no battle log, hence the counting here, done with the rounded amount that
    /// it writes back to fromVampHP.
    /// </summary>
    void StealHealth(FHitResult hit)
    {
        var result = EApplyAbilityResult.None;
        if (OnceBuff(EOnceApplyType.Invalid) is UActiveBuffOnce_Invalid invalid && invalid.IsInvalidAbility(this, ref result))
            hit.fromVampHP = 0;
        ForceHealForHealthPoint(this, hit.fromVampHP, out hit.fromVampHP);
        if (!IsLocalPlayer)
            return;
        LogTotalHeal += hit.fromVampHP;
        Player.gameplayBattleLog.total_healing += hit.fromVampHP;
        Player.gameplayBattleLog.total_vamp_damage += hit.fromVampHP;
    }

    bool BlocksReturnedDamage(int damage, APawn source)
    {
        // Starts as Damage, and a shield that turns the damage away changes it. No shield, or one
        // that leaves it alone, therefore means that nothing is blocked.
        var result = EApplyAbilityResult.Damage;
        var shield = BlockingShield;
        shield?.IsIgnore_Ability(ESkillAbilityCategory.Damage, ref result);
        if (result == EApplyAbilityResult.Damage)
            return false;
        if (shield is not UActiveBuffOnce_ShieldInvincible)
            return true;

        var log = Player.gameplayBattleLog;
        if (IsLocalPlayer)
            log.total_shield_invincible += damage;
        if (source.IsLocalPlayer)
        {
            log.total_damage += damage;
            log.total_shield_invincible += damage;
        }
        return true;
    }
}
