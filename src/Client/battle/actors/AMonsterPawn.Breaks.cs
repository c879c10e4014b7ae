using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UIWeakBreakDirecter;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A strong monster's weak moments ("spots") and its guard. Its actions open the spots; the uncontrol buffs decide when the guard
/// loses points, staggers ("break") or is broken ("weak break"). The monster keeps the numbers and shows what happens.
/// </summary>
public partial class AMonsterPawn
{
    /// <summary>A hero's skill that the HUD has marked for a spot.</summary>
    public readonly record struct UUnitSkillSpotData(ETeamSlotType skillSlotType, ESkillEnumType skillEnumType);

    readonly List<UUnitSkillSpotData> skillPreSpotDataList = [],
        skillSpotDataList = [];
    SceneObject? spotEffectObject,
        spotTimerObject;

    /// <summary>An uncontrol staggers it now, and takes points of its guard.</summary>
    public bool IsBreakSpotState { get; private set; }

    /// <summary>An uncontrol takes points of its guard now, but only the last point stops the skill.</summary>
    public bool IsSpotNCState { get; private set; }

    /// <summary>An uncontrol cancels its skill now, and leaves the guard alone.</summary>
    public bool IsCancelSpot { get; private set; }
    public int GuardStackMaxPoint { get; private set; }
    public int CurrentGuardStackPoint { get; set; }
    public int StackOverBreakCount { get; set; }

    protected bool IsFullBreak => MyActiveSkillBuff is { IsFullBreakTime: true };
    protected static UIWeakBreakDirecter? Directer => UIWeakBreakDirecter.instance;

    static ARemoteLeaderPawn? PlayersLeader => (UGameplayInfo.instance as UGameplayInfo_Adventrue)?.LeaderRemotePawn.Alive();

    /// <summary>Its own bar, if that shows a guard.</summary>
    UIMonsterStatusBar? GuardBar => IsEliteOrGimmick ? MonsterStatusBar : null;

    protected SceneObject? ShowEffect(SceneObject? effect, string? bone) =>
        UGameplayInfo.instance?.ShowUnitEffect(this, effect, bone ?? "None");

    // --- spots ---

    public virtual void SetPreSkillSpot(bool isPreSkillSpot)
    {
        if (isPreSkillSpot)
            ShowEffect(Res?.eliteSkillAlertFXPrefab, Res?.skillAlertEffectBoneName);
        else
            EndPreSkillSpot();
    }

    public virtual void EndPreSkillSpot() => skillPreSpotDataList.Clear();

    public void SetSkillPreSpotData(ETeamSlotType inSkillSlotType, ESkillEnumType inSkillEnumType) =>
        skillPreSpotDataList.Add(new(inSkillSlotType, inSkillEnumType));

    public void SetSkillSpotData(ETeamSlotType inSkillSlotType, ESkillEnumType inSkillEnumType) =>
        skillSpotDataList.Add(new(inSkillSlotType, inSkillEnumType));

    public void SetSkillSpot(bool isSkillSpot, float inSpotTime)
    {
        // Nothing reaches a monster in its death act, so it has no weak moments.
        IsBreakSpotState = isSkillSpot && !IsPlayDeathAct;
        if (IsBreakSpotState)
            ShowSpot(inSpotTime);
        else
            EndSkillSpot();
    }

    public void StartSpotNC(float inSpotTime)
    {
        if (IsPlayDeathAct)
            return;
        IsSpotNCState = true;
        ShowSpot(inSpotTime);
        SetChangeRimLightColor(ERimColorPriority.SkillImmune_NC, true);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.WeekPoint);
    }

    public void EndSpotNC()
    {
        IsSpotNCState = false;
        SetChangeRimLightColor(ERimColorPriority.SkillImmune_NC, false);
        EndSkillSpot();
    }

    void ShowSpot(float seconds)
    {
        // The marks of a spot that is still open would never be taken away.
        EndSkillSpot();
        UGameplayInfo.instance?.CheckWeakBreakSkillType(this);
        spotTimerObject = Directer?.ShowSkillSpotTimer(this, seconds);
        spotEffectObject = ShowEffect(IsBossMonster ? Res?.skillSpotFXPrefab : Res?.eliteSkillSpotFXPrefab, null);
    }

    public virtual void EndSkillSpot()
    {
        var panels = UGameplayInfo.instance?.gameplayHUD?.PlayerSkillHUDs ?? [];
        foreach (var marked in skillSpotDataList)
            panels.ElementAtOrDefault((int)marked.skillSlotType).Alive()?.EndWeakBreakSkillActiveDirection(marked.skillEnumType);
        skillSpotDataList.Clear();
        // The timer is pooled, and may stand over another monster by now.
        if (spotTimerObject.Alive()?.Get<UISkillSpotTimer>() is { } timer && timer.target == this)
            timer.DisableSkillSpotTimer();
        World.Destroy(spotEffectObject);
        spotEffectObject = null;
    }

    public void SetCancelSpot(bool inCancelSpot)
    {
        IsCancelSpot = inCancelSpot;
        SetChangeRimLightColor(ERimColorPriority.ReserveSkill, inCancelSpot);
    }

    public void SetSkillImmune(bool inIsSkillImmune, ERimColorPriority inColorType)
    {
        MyActiveSkillBuff?.IsNotifySkillImmune = inIsSkillImmune;
        SetChangeRimLightColor(inColorType, inIsSkillImmune);
    }

    /// <summary>The notifies don't close the spots of the dead, and its next life must not begin within one.</summary>
    void EndAllSpots()
    {
        EndPreSkillSpot();
        IsBreakSpotState = false;
        EndSpotNC();
        SetCancelSpot(false);
        MyActiveSkillBuff?.IsBreakTime = false;
    }

    /// <summary>It has resisted a hero's ability, and with that the chance to break it is gone.</summary>
    public void CheckResistWeakBreak(APawn? inInstigator, bool isSkillResist)
    {
        if (IsBreakSpotState)
            SetSkillSpot(false, 0);
        else if (IsSpotNCState)
            EndSpotNC();
        else if (MyActiveSkillBuff is not { IsNotifySkillImmune: true })
            return;
        DrawResistWeakBreak(inInstigator, isSkillResist);
    }

    // --- the guard ---

    public virtual void GuardStackCounting(int inCancelCount, APawn? inFromPawn, int inSkillId)
    {
        if (IsEliteOrGimmick && SubtractGuard(inCancelCount, inFromPawn, inSkillId) && CurrentGuardStackPoint > 0)
            MonsterStatusBar?.ShowGuardCancelDirection(inCancelCount);
    }

    /// <summary>False when the guard is down already, or this cast of the skill has been counted.</summary>
    protected bool SubtractGuard(int points, APawn? from, int skill)
    {
        if (CurrentGuardStackPoint < 1 || from?.IsSubtractBreakStack(this, skill) == true)
            return false;
        from?.AddSubtractBreakStack(this, skill);
        CurrentGuardStackPoint = StackOverBreakCount = Math.Max(0, CurrentGuardStackPoint - points);
        return true;
    }

    public virtual void StartSkillCancel() => PushMaterialColor(EMatPriorityImpactType.WeakBreakTimeTakeHit);

    public virtual void EndSkillCancel() => PopMaterialColor(EMatPriorityImpactType.WeakBreakTimeTakeHit);

    public virtual void StartBreak() => PushMaterialColor(EMatPriorityImpactType.WeakBreakTimeTakeHit);

    public virtual void EndBreak()
    {
        EndPreSkillSpot();
        PopMaterialColor(EMatPriorityImpactType.WeakBreakTimeTakeHit);
        GuardBar?.DiableGuardCancelTimer();
    }

    public virtual void StartWeakBreak(APawn? inInstigator, int inSubtractBreakPoint)
    {
        DrawWeakBreak(inInstigator);
        PushMaterialColor(EMatPriorityImpactType.WeakBreakTimeTakeHit);
        if (IsSpotNCState)
            EndSpotNC();
        else
            SetSkillSpot(false, 0);
        if (this is ABossMonsterPawn boss)
            Directer?.ShowBossBreakImg(boss, inSubtractBreakPoint);
        else if (IsEliteOrGimmick)
            Directer?.ShowEliteBreakImg(this, inSubtractBreakPoint);
        GuardBar?.SetGuardImgCount(0);
        GuardBar?.SetActiveGuardBreakTimeGauge(true);
        UIBreakTimeMsg.instance?.StartBreakMsg();
        UInGamePlayerData.instance?.breakCount += 1;
        PlayersLeader?.StrikeWhileBroken(this);
    }

    public virtual void EndWeakBreak()
    {
        PopMaterialColor(EMatPriorityImpactType.WeakBreakTimeTakeHit);
        if (IsFullBreak)
            UIBreakTimeMsg.instance?.ShowResult();
        StackOverBreakCount = 0;
        CurrentGuardStackPoint = GuardStackMaxPoint;
        if (MyActorStat is not { HealthPoint: > 0 })
            return;
        PlayersLeader?.StopStrikingBroken(this);
        if (GuardBar is not { } bar)
            return;
        bar.ResetGuardImg();
        bar.SetGuardImgCount(CurrentGuardStackPoint);
        bar.SetActiveGuardBreakTimeGauge(false);
    }

    public override void DrawWeakBreak(APawn? inInstigator)
    {
        UInGamePlayerData.instance?.Achieve_GuardBreakCount += 1;
        if (!IsEliteOrGimmick)
            return;
        ShowEffect(Res?.skillWeakBreakFXPrefab, Res?.skillWeakBreakEffectBoneName);
        Directer?.ShowBreakTypeTextImg(this, NoBuffType, ETextType.GuardBreak);
        UGameStatices.Play2DSound(Res?.skillWeakBreakEliteSoundFXClip);
    }

    public override void DrawResistWeakBreak(APawn? inInstigator, bool isSkillNotifyResist)
    {
        if (!IsEliteOrGimmick)
            return;
        var effect = isSkillNotifyResist ? Res?.skillResistWeakBreakByNotifyFXPrefab : Res?.skillResistWeakBreakFXPrefab;
        ShowEffect(effect, Res?.skillWeakBreakEffectBoneName);
        Directer?.ShowBreakTypeTextImg(this, NoBuffType, isSkillNotifyResist ? ETextType.Miss : ETextType.Resist);
    }
}
