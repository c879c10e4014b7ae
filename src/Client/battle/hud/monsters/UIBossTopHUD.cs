using System.Collections;
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// The boss's bar at the top of the screen: health with a tail that follows it down, and the guard. While the boss is broken, a
/// second gauge and the time that is left take their places.
/// </summary>
public sealed class UIBossTopHUD : UIHealthGaugeBar
{
    const int STACK_PER_LINE = 8;
    const float MarkSeconds = 0.3f;

    /// <summary>The tail of the broken layout waits so many seconds, and then loses so much in a usual frame.</summary>
    const float BreakTailWait = 1,
        BreakTailStep = 0.002f;

    public TextureWidget? texture_BossIcon;
    public Sprite? sprite_BattleIcon;
    public Label? label_BossName;
    public UIBuffSortIcons? UIBuffSortIconsComp;

    public Color color_NormalHPGauge = Color.White,
        color_TakenHPDamageGauge = new(1, 0, 0, 1);
    public ProgressBar slider_MiddleGaugeBar;
    public SceneObject? object_DamageGaugeMark;

    // While it is broken.
    public ProgressBar slider_BreakHpGaugeBar;
    public ProgressBar? slider_BreakHpGaugeBar_2,
        guardBreakTimeGauge;
    public Label? label_BreakHpGaugeText;
    public SceneObject? object_BreakHpGaugeMark,
        object_DamgeEffect;
    public ParticleSystem? particle_Damage;

    /// <summary>Jumps with each blow in a region raid, whose boss loses no health.</summary>
    public SceneObject? obj_BossDamageShake;
    public Vector3 bossDamageShake_changeScale = Vector3.One;
    public float bossDamageShake_Duration = 0.2f;

    public Grid grid;
    public SceneObject guardStackObject;

    // A shield for each of the two layouts.
    public SceneObject? object_HPShield,
        object_BreakHPShield;
    public ClipPlayer? animation_HPShield,
        animation_BreakHPShield;
    public Sprite? gauge_HPShield,
        gauge_BreakHPShield;

    public SceneObject? object_BuffInvalidStatus;
    public ProgressBar? slider_BuffInvalidStatus;
    public SceneObject bossSkillSlotParent;
    public UIRemoteBossSkillHUD[] bossSkillSlotList = [];

    Vector3? bossDamageShakeDefaultScale;
    float middleGaugeValue = 1,
        waitingTime = -1;
    long oldDamagePoint;
    bool isPlayGuardStackAnim,
        isSlidOut;

    /// <summary>What the label says; it is written anew only when that changes.</summary>
    (int Health, int Max) labelled;

    public ABossMonsterPawn? BossPawn { get; private set; }

    GuardCells Cells => field ??= new(this, grid, guardStackObject, STACK_PER_LINE);
    ShieldLook Shield => field ??= new(object_HPShield, animation_HPShield, gauge_HPShield, opensAfter: 0.01f, closesIn: 0);
    ShieldLook BreakShield =>
        field ??= new(object_BreakHPShield, animation_BreakHPShield, gauge_BreakHPShield, opensAfter: 0.01f, closesIn: 0);
    bool IsBreakLayout => slider_BreakHpGaugeBar.Object.ActiveInHierarchy;
    AStatBase? Stat => targetPawn.Alive()?.MyActorStat;

    public override bool ShowGaugeBar(APawn? inTarget)
    {
        if (inTarget is not ABossMonsterPawn boss || !base.ShowGaugeBar(boss))
            return false;
        BossPawn = boss;
        if (isSlidOut)
            Slide(isShown: true);
        ShowSkillSlots(boss);
        texture_BossIcon?.Picture = boss.UnitTable?.GetUnitIconTexture();
        sprite_BattleIcon?.Source = UGameStatices.GetBattleTypeToAtlas(boss.BattleType, true);
        label_BossName?.Text = boss.UnitTable?.GetUnitName() ?? "";
        bossDamageShakeDefaultScale ??= obj_BossDamageShake?.Transform.LocalScale;
        slider_MiddleGaugeBar.Value = middleGaugeValue = Stat?.HealthRatio ?? 1;
        waitingTime = -1;
        ReflashGauge(false);
        Reflash_ShieldHPText();
        return true;
    }

    /// <summary>Slides out, until another boss takes the bar.</summary>
    public void Hide() => Slide(isShown: false);

    void Slide(bool isShown)
    {
        isSlidOut = !isShown;
        Object.Parent?.Get<TweenPosition>()?.Play(isShown);
    }

    public override void OnEnabled()
    {
        base.OnEnabled();
        if (isPlayGuardStackAnim && BossPawn != null)
            Cells.ShowAtOnce(BossPawn.CurrentGuardStackPoint);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        BossPawn = null;
        Cells.Clear();
    }

    // --- a giant's skills ---

    void ShowSkillSlots(ABossMonsterPawn boss)
    {
        var skills = boss.IsGigantesMonster ? boss.Patterns?.SkillInfos : null;
        bossSkillSlotParent.SetActive(skills != null);
        if (skills == null)
            return;
        foreach (var slot in bossSkillSlotList)
            slot.Object.SetActive(false);
        var zone = Tables.GetStageScene(UInGamePlayerData.instance?.CurrPlayingSceneTableID ?? 0);
        if (zone?.boss_id != boss.monsterTableID)
            return;
        var used = 0;
        foreach (var (i, number) in zone.bossSkillSlotNums.Index())
        {
            if (used == bossSkillSlotList.Length || skills.Find(known => known.OrgIndex == number - 1) is not { } skill)
                continue;
            var slot = bossSkillSlotList[used++];
            slot.Object.SetActive(true);
            slot.PreStart(
                boss,
                skill,
                zone.bossSkillSlotIconIDs[i],
                zone.bossSkillSlotToolTipTitles[i],
                zone.bossSkillSlotToolTipDescs[i],
                ""
            );
        }
    }

    public void UpdateBossSkillSlotCoolTime()
    {
        foreach (var slot in bossSkillSlotList)
            slot.UpdateCoolTime();
    }

    // --- health ---

    public override void ReflashGauge(bool isIgnoreHealthChangeEffect)
    {
        PulseOnRaidDamage();
        if (slider_GaugeBar is not { } gauge || Stat is not { } stat)
            return;
        var ratio = stat.Union_HealthRatio;
        DrainTail(ratio);
        if (gauge.Object.ActiveSelf)
            ShowHealth(gauge, stat);
        Reflash_ShieldHPText();
        Reflash_BuffInvalidStatus();
        if (ratio == oldRatio)
            return;
        if (isIgnoreHealthChangeEffect)
            middleGaugeValue = ratio;
        else if (ratio < oldRatio)
        {
            Flash(object_DamageGaugeMark, nameof(object_DamageGaugeMark));
            gauge.Foreground?.Color = color_TakenHPDamageGauge;
            slider_MiddleGaugeBar.Object.SetActive(true);
            slider_MiddleGaugeBar.Value = middleGaugeValue;
            waitingTime = UGameplayInfo.instance?.gameplayUIRes.middleGaugeDecreaseWaitingTime ?? 0;
        }
        else if (ratio >= middleGaugeValue)
        {
            gauge.Object.SetActive(true);
            gauge.Foreground?.Color = color_NormalHPGauge;
            slider_MiddleGaugeBar.Object.SetActive(false);
        }
        oldRatio = ratio;
        middleGaugeValue = Math.Max(middleGaugeValue, ratio);
        CheckSubGuage();
    }

    void ShowHealth(ProgressBar gauge, AStatBase stat)
    {
        gauge.Value = stat.Union_HealthRatio;
        if (labelled == (stat.Union_HealthPoint, stat.Union_HealthPointMax))
            return;
        labelled = (stat.Union_HealthPoint, stat.Union_HealthPointMax);
        label_GaugeText?.Text = $"{labelled.Health:N0} / {labelled.Max:N0}";
    }

    void DrainTail(float ratio)
    {
        if (!slider_MiddleGaugeBar.Object.ActiveSelf || UGameplayInfo.instance is not { } battle)
            return;
        waitingTime -= battle.ActorDeltaTime;
        if (waitingTime >= 0)
            return;
        waitingTime = -1;
        middleGaugeValue = Math.Max(ratio, middleGaugeValue - battle.gameplayUIRes.middleGaugeDecreaseValue);
        slider_MiddleGaugeBar.Value = middleGaugeValue;
        if (middleGaugeValue > ratio)
            return;
        slider_MiddleGaugeBar.Object.SetActive(false);
        slider_GaugeBar?.Object.SetActive(true);
    }

    void PulseOnRaidDamage()
    {
        var total = Player.gameplayBattleLog.total_regionraid_attack_damage;
        if (obj_BossDamageShake == null || total == oldDamagePoint)
            return;
        oldDamagePoint = total;
        obj_BossDamageShake.Transform.LocalScale = bossDamageShake_changeScale;
        TweenScale.Begin(obj_BossDamageShake, bossDamageShake_Duration, bossDamageShakeDefaultScale ?? Vector3.One).RealTime =
            false;
    }

    void Flash(SceneObject? mark, string name)
    {
        if (mark == null || !Object.ActiveInHierarchy)
            return;
        mark.SetActive(true);
        StopTask(name);
        StartTask(HideSoon(mark), name);
    }

    static IEnumerator HideSoon(SceneObject mark)
    {
        yield return Wait.Seconds(MarkSeconds);
        mark.SetActive(false);
    }

    // --- while it is broken ---

    public void SetActiveGuardBreakTimeGauge(bool isActive)
    {
        label_GaugeText?.Object.SetActive(!isActive);
        guardBreakTimeGauge?.Object.SetActive(isActive);
        slider_BreakHpGaugeBar.Object.SetActive(isActive);
        // The gauge has stood still since the last break.
        slider_BreakHpGaugeBar_2?.Value = slider_BreakHpGaugeBar.Value = Stat?.Union_HealthRatio ?? 0;
        slider_BreakHpGaugeBar_2?.Object.SetActive(isActive);
        object_BreakHpGaugeMark?.SetActive(isActive);
        object_DamgeEffect?.SetActive(isActive);
        Cells.SetShown(!isActive);
        if (isActive)
            UpdateGuardBreakTimeGauge(1);
        ReflashGauge(false);
        CheckSubGuage();
    }

    public void UpdateGuardBreakTimeGauge(float inCurrnt) => guardBreakTimeGauge?.Value = inCurrnt;

    public override void CheckSubGuage()
    {
        if (!IsBreakLayout || Stat is not { } stat)
            return;
        Flash(object_BreakHpGaugeMark, nameof(object_BreakHpGaugeMark));
        slider_BreakHpGaugeBar.Value = stat.Union_HealthRatio;
        label_BreakHpGaugeText?.Text = $"{stat.Union_HealthPoint} / {stat.Union_HealthPointMax}";
        if (object_DamgeEffect != null)
        {
            particle_Damage?.Transform.LocalPosition = object_DamgeEffect.Transform.LocalPosition;
            particle_Damage?.Play();
            object_DamgeEffect.SetActive(true);
        }
        StopTask(nameof(Cor_DelayDiscountGuage));
        StartTask(Cor_DelayDiscountGuage(), nameof(Cor_DelayDiscountGuage));
    }

    IEnumerator Cor_DelayDiscountGuage()
    {
        yield return Wait.Seconds(BreakTailWait);
        RestartTask(nameof(Cor_CheckMainHpGauge));
    }

    IEnumerator Cor_CheckMainHpGauge()
    {
        while (IsBreakLayout && slider_BreakHpGaugeBar_2 is { } tail && tail.Value > slider_BreakHpGaugeBar.Value)
        {
            tail.Value -= BreakTailStep * Clock.UsualFrames;
            yield return null;
        }
    }

    // --- the guard ---

    /// <summary>For the first boss, and again for each who takes its place.</summary>
    public void InitGuardBreak()
    {
        UIBuffSortIconsComp?.PostAwake();
        Cells.Build(BossPawn?.GuardStackMaxPoint ?? 0);
        SetActiveGuardBreakTimeGauge(BossPawn is { MyActiveSkillBuff.IsFullBreakTime: true });
        if (isPlayGuardStackAnim)
            Cells.ShowAtOnce(BossPawn?.CurrentGuardStackPoint ?? 0);
    }

    public void StartGaurdStackAnim()
    {
        if (isPlayGuardStackAnim)
            return;
        isPlayGuardStackAnim = true;
        SetGuardImgCount(Cells.stackMaxCount);
    }

    /// <inheritdoc cref="GuardCells.SetCount"/>
    public void SetGuardImgCount(int inCurrentStackCount)
    {
        StartTask(Cells.SetCount(inCurrentStackCount), "Cor_SetGuardImgCount");
        if (UIGTutoMgr.Instance is { IsGuideMission: true } tutorial)
            tutorial.QuestCheck(TutoGuide.TutoQuestTYpe.UseBreak);
    }

    /// <inheritdoc cref="GuardCells.Recover"/>
    public void SetShowGuardImgCount(int inCurrentStackCount) =>
        StartTask(Cells.Recover(inCurrentStackCount), "Cor_SetShowGuradImgCount");

    public void ResetGuardImg() => Cells.HidePoints();

    // --- shield and immunity ---

    public void Reflash_ShieldHPText()
    {
        var buff = ShieldLook.ShieldOf(BossPawn.Alive());
        if (IsBreakLayout)
        {
            Shield.Hide();
            BreakShield.Show(buff, this, nameof(SetPlayBreakHPShieldAnimation), nameof(SetDeactiveBreakHPShieldObject));
        }
        else
        {
            BreakShield.Hide();
            Shield.Show(buff, this, nameof(SetPlayHPShieldAnimation), nameof(SetDeactiveHPShieldObject));
        }
    }

    public void SetPlayHPShieldAnimation() => Shield.Play();

    public void SetDeactiveHPShieldObject() => Shield.Deactivate();

    public void SetPlayBreakHPShieldAnimation() => BreakShield.Play();

    public void SetDeactiveBreakHPShieldObject() => BreakShield.Deactivate();

    public void Reflash_BuffInvalidStatus()
    {
        var isImmune = BossPawn.Lives() && BossPawn.HasOnceBuff(EOnceApplyType.Invalid);
        object_BuffInvalidStatus?.SetActive(isImmune);
        if (isImmune)
            slider_BuffInvalidStatus?.Value = Stat?.HealthRatio ?? 0;
    }
}
