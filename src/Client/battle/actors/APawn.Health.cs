/*
 * Carries an amount of damage or healing to the pawn's health and, if that runs out, to its death.
 * DamageForSubtractHealthPoint applies modifiers, limit and shield, counts and shows the damage,
 * then calls SubtractHealthPoint; heals take the same way with a negative amount. SetHealthPoint
 * writes the stat, lets the game mode and passives react, and calls OnDie when health falls from
 * above 0 to below 1. Battle logs are kept before the health changes, so they hold amounts dealt
 * or offered rather than health actually lost or gained.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>How a pawn loses and gains health, and falls.</summary>
public partial class APawn
{
    /// <summary>Seconds for which the last numbers stay above the fallen.</summary>
    const float BattleTextAfterDeath = 5;

    static bool IsBattleOver => UInGamePlayerData.instance?.IsGameplayOver == true;

    // --- losses ---

    /// <summary>Takes damage through its modifiers and the shield, shows and counts it, and subtracts what is left.</summary>
    public virtual void DamageForSubtractHealthPoint(
        APawn? inFromPawn,
        float inSubtract,
        float inValueRate,
        out int out_Damage,
        bool isCritical,
        int inHitSoundFXID,
        ref EApplyAbilityResult ref_ResultType,
        bool inReflectDamage,
        EDamageFixedType inFixedDamage,
        bool inFromSkillDamage
    )
    {
        var attacker = inFromPawn.Alive();
        var amount = IsGod ? ImmuneDamage : inSubtract;
        // Nothing is subtracted or counted here, and ref_ResultType stays as the caller set it. A
        // resisted hit still uses up a cycle of the shield that resisted it.
        if (amount <= 0)
        {
            out_Damage = Floor(amount);
            if (ref_ResultType == EApplyAbilityResult.Damage_Resist && MyActiveSkillBuff is { } buffs)
                OnceBuff(buffs.GetAppliedShieldType(false))?.OnActiveCycle();
            DrawDamageText(attacker, out_Damage, false, EClientGameDataID.ATTR_Neutral_DamageRate);
            return;
        }

        // The fixed type decides how much can alter the damage. None passes through modifiers,
        // limit and shield; PureDamage skips all three; any other type skips just the modifiers.
        var isPure = inFixedDamage == EDamageFixedType.PureDamage;
        if (inFixedDamage == EDamageFixedType.None)
            amount = WithFinalDamageModifiers(amount, attacker);
        if (!isPure && MyPassiveSkillBuff?.IsAppliedAbility(EPassiveAbilityType.DamageLimit, out var limit) == true)
            amount = ((UPassiveBuff_DamageLimit)limit).CalculateDamage(Floor(amount));
        var shield = isPure ? null : OnceBuff(EOnceApplyType.Shield_HP) as UActiveBuffOnce_Shield;
        // The shield first takes its percentage off, before its pool is touched: 200 with an
        // IValue5 of 25 leaves 150.
        if (shield != null)
            amount -= amount * shield.IValue5 / 100;
        // Flat reductions can push the amount below 0, so it is raised to at least 1. The caller
        // and the log get this number, including what the shield's pool is about to absorb.
        out_Damage = Floor(Math.Max(1, amount));
        CountDamage(attacker, out_Damage, inReflectDamage);

        var loss = out_Damage;
        if (shield != null)
        {
            ref_ResultType = EApplyAbilityResult.SubtractShield;
            // From here on loss is what gets past the shield. At 0 the hit ends with
            // SubtractShield as its result; otherwise that is replaced by Success at the end.
            loss = PastShield(shield, out_Damage);
            if (loss == 0)
            {
                DrawDamageText(attacker, 0, false, EClientGameDataID.ATTR_Neutral_DamageRate);
                return;
            }
        }

        PushMaterialColor(isCritical ? EMatPriorityImpactType.TakeCriticalHit : EMatPriorityImpactType.TakeHit);
        // Records and effects come before the subtraction, because that may lead to OnDie, which
        // drops the enemy and the battle text.
        DmgLogInfo.RefreshDmgMax(attacker, loss);
        Simulator.GameMaster.RegisterDamage(attacker, this, loss, isSkill: HitResultData.fromSkillTableID > 0);
        if (IsMonsterActor)
            UInGamePlayerData.instance?.CheckMaximumDmg(DmgLogInfo);
        PostHittedEffect(attacker, loss, isCritical, inHitSoundFXID);

        var leader = (this as ARemotePawn)?.LeaderPawn;
        if (shield == null && isCritical && !inReflectDamage && leader != null)
            PlayBeAttackedVoice();
        // A partner is a ghost to blows; what it brings upon itself is the party's loss.
        (leader ?? this).SubtractHealthPoint(loss);
        ref_ResultType = EApplyAbilityResult.Success;
    }

    /// <summary>
    /// Percentages are added together before they are applied, and flat amounts aren't scaled by
    /// them: 200 with 30 up, 10 down and 15 flat gives 15 + 200 + 200 * 20 / 100 = 255. Without an
    /// attacker, this pawn's own modifiers still count.
    /// </summary>
    float WithFinalDamageModifiers(float amount, APawn? attacker)
    {
        var raised = attacker?.OnceBuff(EOnceApplyType.FinalDmgUp);
        var lowered = attacker?.OnceBuff(EOnceApplyType.FinalDmgDown);
        var instant = attacker?.MyInstantBuff;
        var exposed = OnceBuff(EOnceApplyType.TakenDmgUp);
        var guarded = OnceBuff(EOnceApplyType.TakenDmgDown);

        var up = attacker?.MyPassiveSkillBuff?.Percent_FinalDamageUp ?? 0;
        up += (raised?.IValue1 ?? 0) - (lowered?.IValue1 ?? 0) + (instant?.Rate_finalDmg ?? 0) + (exposed?.IValue1 ?? 0);
        var flat = (raised?.IValue2 ?? 0) - (lowered?.IValue2 ?? 0) + (instant?.Fix_finalDmg ?? 0);
        flat += (exposed?.IValue2 ?? 0) - (guarded?.IValue2 ?? 0);
        var down = (MyPassiveSkillBuff?.Percent_FinalDamageDown ?? 0) + (guarded?.IValue1 ?? 0);
        // Caps the reduction by this pawn's passive and TakenDmgDown. The attacker's FinalDmgDown
        // was taken from the raising side, so it lies outside the cap.
        if (IsRemoteActor)
            down = Math.Min(down, Tables.GetDefineTableValue(DEFINE_VALUE.MAX_LIMIT_DAMAGE_SUB_VALUE));
        return flat + amount + amount * (up - down) / 100;
    }

    /// <summary>
    /// Attacker and target are tested separately, so one blow can count as dealt and as taken.
    /// Returned damage is part of the attack totals and is also listed by itself.
    /// </summary>
    void CountDamage(APawn? attacker, int damage, bool isReturned)
    {
        if (IsBattleOver)
            return;
        var log = Player.gameplayBattleLog;
        if (attacker is { IsLocalPlayer: true })
        {
            attacker.LogTotalAttack += damage;
            log.total_attack += damage;
            log.total_pureAttack += damage;
            if (this is AMonsterPawn { IsBossMonster: true })
                log.total_regionraid_attack_damage += damage;
            log.CalculateGuildRaidSuppressionPoint();
            if (isReturned)
                log.total_shield_dmg_reflection += damage;
        }
        if (IsLocalPlayer)
            log.total_damage += damage;
    }

    /// <summary>The part of the damage that the shield doesn't take.</summary>
    int PastShield(UActiveBuffOnce_Shield shield, int damage)
    {
        // CalculateDamageForShield goes below 0 by the damage that the shield couldn't take. For a
        // hit of 100, -30 means that 30 pass and 70 are logged as absorbed; 20 means that none
        // pass and all 100 are logged.
        var overflow = Math.Max(0, -shield.CalculateDamageForShield(damage));
        shield.OnActiveCycle();
        // The tag hero's shield is a copy of the leader's, and the two wear out together.
        if (this is ARemotePawn { IsTagRemote: true, LeaderPawn: { } leader })
            (leader.OnceBuff(EOnceApplyType.Shield_HP) as UActiveBuffOnce_Shield)?.CalculateDamageForShield(damage);
        if (IsLocalPlayer && damage > overflow)
            Player.gameplayBattleLog.total_shield_hp += damage - overflow;
        return overflow;
    }

    // --- the health itself ---

    /// <summary>An amount below 0 heals.</summary>
    public void SubtractHealthPoint(int inSubtract, bool isIgnoreGameOver = false, bool isIgnorePassiveBuff = false)
    {
        // Ghost and god mode stop losses but not heals. The sum is done in long and saturated, so
        // a huge heal can't wrap round to negative health: 2,000,000,000 plus 500,000,000 ends at
        // 2,147,483,647.
        if (MyActorStat is { } stat && (inSubtract < 1 || !IsGhostMode && !IsGod))
            SetHealthPoint(
                int.CreateSaturating((long)stat.Union_HealthPoint - inSubtract),
                isIgnoreGameOver,
                isIgnorePassiveBuff
            );
    }

    public void SetHealthPoint(int inHealth, bool isIgnoreGameOver = false, bool isIgnorePassiveBuff = false)
    {
        if (MyActorStat is not { } stat || IsDeath || HasFallen || UGameplayInfo.instance is { IsTrial: true })
            return;
        var old = stat.Union_HealthPoint;
        // A region raid boss never has its health written here, and others keep theirs once the
        // battle is over unless the caller ignores that. The game mode and passives are called
        // even so.
        if (!IsRegionRaidBoss && (isIgnoreGameOver || !IsBattleOver))
            stat.Union_HealthPoint = inHealth;
        UGameplayInfo.instance?.SetHPbyGameMode(this);
        if (!isIgnorePassiveBuff)
            OnPassive_ModifyHP(old);
        // Reads the stat again, so health that the game mode or a passive has changed in between
        // decides. Asking for an old value above 0 keeps a pawn already at 0 from dying twice.
        if (old > 0 && stat.Union_HealthPoint < 1)
            OnDie();
    }

    public void SetHealthPointMax(int inMax) => MyActorStat?.Union_HealthPointMax = inMax;

    /// <summary>After every change of its health.</summary>
    public virtual void OnPassive_ModifyHP(int inOldHP) { }

    // --- gains ---

    public virtual void HealForHealthPoint(APawn? inFromPawn, float inHeal, out int out_Heal, bool isVampire)
    {
        // A ban with an IValue1 of 0 blocks the heal entirely; any other value is a percentage
        // taken off. With 30, a heal of 200 becomes 140, and more than 100 gives 0, not damage.
        if (OnceBuff(EOnceApplyType.BanHeal) is { } ban)
            inHeal = ban.IValue1 == 0 ? 0 : Math.Max(0, inHeal - inHeal * ban.IValue1 / 100);
        if (IsLocalPlayer)
        {
            inFromPawn?.LogTotalHeal += (int)inHeal;
            Player.gameplayBattleLog.total_healing += (int)inHeal;
            if (isVampire)
                Player.gameplayBattleLog.total_vamp_damage += (int)inHeal;
        }
        ForceHealForHealthPoint(inFromPawn, inHeal, out out_Heal);
    }

    /// <summary>Heals in spite of a ban.</summary>
    public virtual void ForceHealForHealthPoint(APawn? inFromPawn, float inHeal, out int out_Heal)
    {
        out_Heal = Floor(inHeal);
        DmgLogInfo.RefreshHealMax(inFromPawn, out_Heal);
        if (inFromPawn is { IsRemoteActor: true })
            UInGamePlayerData.instance?.CheckMaximumHeal(DmgLogInfo);
        // Even a heal of 0 goes through, so OnPassive_ModifyHP can still run.
        SubtractHealthPoint(-out_Heal);
        DrawHealText(out_Heal);
        if (out_Heal > 0 && IsRemoteActor && inFromPawn is ARemotePawn healer)
            UInGamePlayerData.instance?.AddMvpPoint(healer.TeamSlotType, EMvpType.HealPoint, out_Heal);
    }

    // --- death and revival ---

    public virtual void OnDie()
    {
        SetEnemy(null);
        MyAnimComp?.PlayDieAction();
        // The text object outlives the pawn's fall by BattleTextAfterDeath, but the pawn lets go
        // of it at once.
        if (battleTextHUD.Lives())
            World.Destroy(battleTextHUD.Object, BattleTextAfterDeath);
        battleTextHUD = null;
        DeleteMyHUDText();
        UGameplayInfo.instance?.spraySkillDecalMng?.DestroyDecal(this);
        OnEndEffectLife();
        EndTargetEffect();
        DeactiveBulletTime();
    }

    /// <summary>Who revives it gives it its health.</summary>
    public virtual void OnRevivie() => MyAnimComp?.PlayDefaultAction(false);
}
