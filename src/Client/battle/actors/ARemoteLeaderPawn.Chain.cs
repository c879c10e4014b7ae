/*
 * Carries the chain gauge from its first point to the end of a chain skill. SetChainGauge clamps
 * and draws a change, and the change that fills the gauge calls OnFull_ChainGauge and tells the
 * battle. OnLock_ChainGauge then arms the full gauge, which TryPlayChainSkill requires;
 * OnFinishedChainSkill takes back the god mode and icon locks set there. CanChainSkill and
 * IsLockChainGauge are switched together by SetArmed.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UIChainGauge;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Battle;

/// <summary>The chain gauge, which fills as the party gives and takes blows, and the chain skill that empties it.</summary>
public sealed partial class ARemoteLeaderPawn
{
    /// <summary>Without it the gauge stands still.</summary>
    public UIChainGauge? ChainGaugeUI { get; set; }
    /// <summary>
    /// PreStart_LeaderRemote takes it from the tag hero's chain skill level, or else from the game
    /// data. Until then it is 0 and the clamp below cuts any points to 0.
    /// </summary>
    public int ChainGaugeMax { get; private set; }
    public int CurrChainGauge
    {
        get;
        set => field = Math.Max(0, Math.Min(value, ChainGaugeMax));
    }
    /// <summary>
    /// The cast comes before the division, or 50 of 100 would give 0 and not 0.5. A maximum of 0
    /// gives 0, so an unset gauge never counts as full.
    /// </summary>
    public float ChainGaugeRatio => ChainGaugeMax > 0 ? (float)CurrChainGauge / ChainGaugeMax : 0;

    /// <summary>Damage taken since the gauge last gained from it.</summary>
    public int ChainGaugeDamageValue { get; set; }

    /// <summary>The gauge is armed: the next hero who dashes for a skill sets off the chain skill.</summary>
    public bool CanChainSkill { get; set; }

    /// <summary>Only forced changes reach the gauge.</summary>
    public bool IsLockChainGauge { get; set; }
    public bool IsEnableChainSkill => IsGaugeFull && CanChainSkill;

    /// <summary>Who has set off the last chain skill from an armed gauge.</summary>
    public ETeamSlotType chainSkillActuatorSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;

    bool IsGaugeFull => ChainGaugeRatio >= 1;

    // --- filling ---

    public void SetChainGauge(int inPoint, bool bForce)
    {
        // A missing or disabled gauge stops even a forced change; the lock stops only unforced
        // ones.
        if (ChainGaugeUI is not { IsDisableChainGauge: false } gauge || IsLockChainGauge && !bForce)
            return;
        var before = CurrChainGauge;
        CurrChainGauge = inPoint;
        gauge.SetProgressBar(ChainGaugeRatio, bForce);
        // Points added to a full gauge are clamped away and leave it equal to before, so the
        // effects and the battle's notice don't repeat.
        if (CurrChainGauge == before || !IsGaugeFull)
            return;
        OnFull_ChainGauge();
        Battle?.FullChainGauge(this);
    }

    /// <summary>
    /// Rounds up, so a small gain isn't lost: 3 points at a rate of 0.5 make 1.5 and add 2.
    /// </summary>
    public void AddChainGauge(int inAdd, float inValueRate) =>
        SetChainGauge(CurrChainGauge + (int)MathF.Ceiling(inAdd * inValueRate), false);

    /// <summary>The gauge gains once for each hundredth of the party's health, and at most once from a blow.</summary>
    public override void DamageForSubtractHealthPoint(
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
        // Read before the base call, so that a shield used up by this very blow still keeps it
        // from counting.
        var wasShielded = HasOnceBuff(EOnceApplyType.Shield_HP);
        base.DamageForSubtractHealthPoint(
            inFromPawn,
            inSubtract,
            inValueRate,
            out out_Damage,
            isCritical,
            inHitSoundFXID,
            ref ref_ResultType,
            inReflectDamage,
            inFixedDamage,
            inFromSkillDamage
        );
        if (wasShielded || out_Damage < 1)
            return;
        ChainGaugeDamageValue += out_Damage;
        // For a maximum of 1250 the step is 13. Blows of 5 and 9 make 14 and gain once; the 1 left
        // over is dropped.
        var step = (int)MathF.Ceiling(Union_HealthPointMax / 100f);
        if (step <= 0 || ChainGaugeDamageValue < step)
            return;
        AddChainGauge(Battle?.Damage_Chaingauge_Recovery ?? 0, 1);
        // Cleared even if a locked gauge refused the points, so damage taken meanwhile is not
        // saved up.
        ChainGaugeDamageValue = 0;
    }

    public void OnFull_ChainGauge()
    {
        if (IsLockChainGauge || ChainGaugeUI is not { } gauge)
            return;
        gauge.SetChangeChainGauge(EChainGaugeState.ELock, ChainGaugeRatio);
        gauge.PlayFullGaugeEffect();
        // The flag sits on the player data, so the sound stays silent until that is false again.
        if (UInGamePlayerData.instance is not { isChainGaugeFullSoundAready: false } stage)
            return;
        stage.isChainGaugeFullSoundAready = true;
        UGameStatices.Play2DSound(ESoundID.ChainGageFull);
    }

    // --- arming ---

    public void OnLock_ChainGauge()
    {
        if (CanChainSkill || !IsGaugeFull)
            return;
        SetArmed(true, EChainGaugeState.ELock);
        ChainGaugeUI?.PlayActiveStateEffect();
        UGameStatices.Play2DSound(ESoundID.ChainBtnTouch);
    }

    public void OnInactive_ChainGauge()
    {
        // Must come first: it lifts the lock, under which OnFull_ChainGauge would return at once.
        SetArmed(false, EChainGaugeState.EInactive);
        // The chain skill's own blows may have filled it again; no later one would show that.
        if (IsGaugeFull)
            OnFull_ChainGauge();
    }

    void SetArmed(bool isArmed, EChainGaugeState look)
    {
        // Locking while armed keeps unforced changes from moving the gauge off full before the
        // skill is set off.
        CanChainSkill = IsLockChainGauge = isArmed;
        ChainGaugeUI?.SetChangeChainGauge(look, ChainGaugeRatio);
        foreach (var panel in Battle?.gameplayHUD?.GetRemoteSkillHUDs(this) ?? [])
            panel.Alive()?.ActiveChainSkillEffect(isArmed, isArmed);
    }

    // --- the chain skill ---

    public bool IsChainSkillActuator(ARemotePawn inRemote) =>
        chainSkillActuatorSlotType != ETeamSlotType.TeamSlot_INVALID && chainSkillActuatorSlotType == inRemote.TeamSlotType;

    /// <summary>False unless the gauge is armed.</summary>
    public bool TryPlayChainSkill(ARemotePawn? inActuator)
    {
        // Checked before anything changes, so a refusal leaves the gauge armed.
        if (inActuator == null || !IsEnableChainSkill || IsChainSkillRunning || TagHero?.MyTagController == null)
            return false;
        IsGod = true;
        inActuator.bIgnoreStausAnimSpeed = true;
        // Not reset when the skill ends, so IsChainSkillActuator goes on answering for the last
        // actuator.
        chainSkillActuatorSlotType = inActuator.TeamSlotType;
        inActuator.ActiveBulletTime(BulletTimeType.ChainSkill);
        Battle?.StartChainSkill(inActuator);
        ChainGaugeUI?.PlayZeroProgressBar();
        foreach (var skills in SkillsWithIcons)
        foreach (var slot in SkillSlots.Both)
            skills.LockSkillIcon(EPriorityLockSkillIconType.ChainSkillAction, slot);
        return true;
    }

    public void OnFinishedChainSkill()
    {
        Battle?.EndChainSkill(this);
        IsGod = false;
        // Must name the same lock type and slots as TryPlayChainSkill, or icons would stay locked.
        foreach (var skills in SkillsWithIcons)
        foreach (var slot in SkillSlots.Both)
            skills.UnlockSkillIcon(EPriorityLockSkillIconType.ChainSkillAction, slot);
        UInGamePlayerData.instance?.nextTeamMainCtrl.Alive()?.Object.SetActive(true);
    }

    /// <summary>
    /// Empty for anyone but the local player, which turns both icon loops into nothing. OfType
    /// drops empty places and heroes without a skill system.
    /// </summary>
    IEnumerable<USkillSystemRemote> SkillsWithIcons =>
        IsLocalPlayer && Battle is { } battle
            ? battle.GetLocalGameplayingRemotes().Select(hero => hero?.MySkillSystemForRemote).OfType<USkillSystemRemote>()
            : [];

    /// <summary>Steps back to make room for the tag hero.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void TagToTargetPosition()
    {
        var ahead = Vectors.Unit(Battle?.GameplayDirection ?? ActorDirection);
        TagCurrentPosition = ActorPosition;
        // Subtracting moves it backwards: at 10 along its way with a distance of 2, the target is
        // 8.
        TagTargetPosition = ActorPosition - ahead * Tables.GetClientDataToFloat(EClientGameDataID.TAG_Leader_Move_Distance);
        ActorDirection = ahead;
        MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_TagLeaderBackMove;
    }

    /// <summary>
    /// Sets only the next AI state; both tag positions keep what TagToTargetPosition stored.
    /// </summary>
    public void TagToDefaultPosition() => MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_TagLeaderFrontMove;
}
