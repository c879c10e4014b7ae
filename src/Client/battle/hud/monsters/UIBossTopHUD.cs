/*
 * Drives the boss's bar at the top of the screen. ShowGaugeBar takes over a boss and fills the
 * fixed parts; after that ReflashGauge is the path for changes, reading Health and passing the
 * ratio to the gauges, the label, the shield and the immunity mark. SetActiveGuardBreakTimeGauge
 * switches between the usual and the broken layout, and IsBreakLayout, read from the scene, tells
 * the other methods which one to feed. InitGuardBreak reads BossPawn, so it belongs after
 * ShowGaugeBar. Lock gathers the reasons to keep the bar out of sight, and it slides in only when
 * none is held.
 */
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

    /// <summary>The share of a region raid's boss that empties the bar of who has no record yet.</summary>
    const float FirstRaidGoal = 0.1f;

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

    readonly Locks<EBossBarLock> locks = new();
    /// <summary>
    /// Read once, from the first boss shown, before this class changes the scale; a later reading
    /// could catch a pulse halfway and make that size the resting one.
    /// </summary>
    Vector3? bossDamageShakeDefaultScale;
    /// <summary>
    /// The raid damage at the last pulse, so that a refresh for another reason does not pulse
    /// again.
    /// </summary>
    long oldDamagePoint;
    /// <summary>
    /// Stays true once StartGaurdStackAnim has run. Until then neither InitGuardBreak nor OnEnabled
    /// fills the cells.
    /// </summary>
    bool isPlayGuardStackAnim;

    /// <summary>What the label says; it is written anew only when that changes.</summary>
    (long Left, long Whole) labelled;

    public ABossMonsterPawn? BossPawn { get; private set; }

    /// <summary>
    /// Made on first use, since an initializer cannot read the instance's other fields.
    /// </summary>
    GuardCells Cells => field ??= new(this, grid, guardStackObject, STACK_PER_LINE);
    LingeringGauge Gauge =>
        field ??= new(slider_GaugeBar, slider_MiddleGaugeBar, color_NormalHPGauge, color_TakenHPDamageGauge, staysStruck: true);
    ShieldLook Shield => field ??= new(object_HPShield, animation_HPShield, gauge_HPShield, opensAfter: 0.01f, closesIn: 0);
    ShieldLook BreakShield =>
        field ??= new(object_BreakHPShield, animation_BreakHPShield, gauge_BreakHPShield, opensAfter: 0.01f, closesIn: 0);
    /// <summary>
    /// Asks the scene instead of keeping a flag, so SetActiveGuardBreakTimeGauge must switch this
    /// gauge before it calls anything that depends on the layout.
    /// </summary>
    bool IsBreakLayout => slider_BreakHpGaugeBar.Object.ActiveInHierarchy;
    AStatBase? Stat => targetPawn.Alive()?.MyActorStat;

    static long RaidDamage => Player.gameplayBattleLog.total_regionraid_attack_damage;
    static long RaidRecord => Player.gameplayBattleLog.high_regionraid_attack_damage;

    /// <summary>A region raid's boss loses no health. Its bar shows the damage that the player's record still asks for.</summary>
    (long Left, long Whole) Health
    {
        get
        {
            // Without a stat the whole is 1, so the bar reads as empty and callers still get a
            // usable pair.
            if (Stat is not { } stat)
                return (0, 1);
            if (BossPawn is not { IsRegionRaidBoss: true })
                return (stat.Union_HealthPoint, stat.Union_HealthPointMax);
            // With a maximum of 50,000 and no record the goal is 5,000; 1,200 damage leaves 3,800
            // of 5,000, and 6,000 damage leaves 0, not -1,000. The Math.Max with 1 keeps the goal
            // above zero for a tiny maximum.
            var goal = RaidRecord > 0 ? RaidRecord : Math.Max(1, (long)(stat.Union_HealthPointMax * FirstRaidGoal));
            return (Math.Max(0, goal - RaidDamage), goal);
        }
    }

    float HealthRatio => Health is var (left, whole) && whole > 0 ? (float)left / whole : 0;

    public override bool ShowGaugeBar(APawn? inTarget)
    {
        // The type is tested first, so for a pawn that is no boss the base class is not called and
        // the bar keeps its present boss.
        if (inTarget is not ABossMonsterPawn boss || !base.ShowGaugeBar(boss))
            return false;
        BossPawn = boss;
        // Hide leaves this reason set, so the next boss has to lift it. Other reasons stay, and
        // Lock slides the bar in only if none is left.
        if (!locks.IsFree)
            Lock(EBossBarLock.BossIsDead, false);
        ShowSkillSlots(boss);
        texture_BossIcon?.Picture = boss.UnitTable?.GetUnitIconTexture();
        sprite_BattleIcon?.Source = UGameStatices.GetBattleTypeToAtlas(boss.BattleType, true);
        label_BossName?.Text = boss.UnitTable?.GetUnitName() ?? "";
        bossDamageShakeDefaultScale ??= obj_BossDamageShake?.Transform.LocalScale;
        Gauge.Set(HealthRatio);
        ReflashGauge(false);
        Reflash_ShieldHPText();
        return true;
    }

    /// <summary>Stays out until another boss takes the bar.</summary>
    public void Hide() => Lock(EBossBarLock.BossIsDead, true);

    /// <summary>Slides out with the first reason, and back in when none is left.</summary>
    public void Lock(EBossBarLock reason, bool isHidden)
    {
        locks.Set(reason, isHidden);
        Object.Parent?.Get<TweenPosition>()?.Play(locks.IsFree);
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
        // Null for a boss that is no giant as well as for a giant without patterns; both hide the
        // whole row.
        var skills = boss.IsGigantesMonster ? boss.Patterns?.SkillInfos : null;
        bossSkillSlotParent.SetActive(skills != null);
        if (skills == null)
            return;
        // Cleared before the zone is checked, so that leaving early, or using fewer slots, shows
        // nothing of an earlier boss.
        foreach (var slot in bossSkillSlotList)
            slot.Object.SetActive(false);
        var zone = Tables.GetStageScene(UInGamePlayerData.instance?.CurrPlayingSceneTableID ?? 0);
        // Guards against a boss that is not the one the zone's slots describe. A missing zone
        // compares unequal too and ends here.
        if (zone?.boss_id != boss.monsterTableID)
            return;
        var used = 0;
        // Two counters run here: i follows the zone's parallel lists, used the slots on screen. If
        // the second entry finds no skill, the third fills the second slot but still takes its
        // icon and texts from i = 2.
        foreach (var (i, number) in zone.bossSkillSlotNums.Index())
        {
            // The zone counts skills from one and OrgIndex from zero, so number 3 looks for
            // OrgIndex 2.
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
        // Comes before the check for an unchanged ratio: once the raid goal is passed the ratio
        // stays at zero, yet further blows must still pulse.
        PulseOnRaidDamage();
        if (slider_GaugeBar is not { } gauge || Stat == null)
            return;
        var ratio = HealthRatio;
        Gauge.Drain(ratio);
        if (gauge.Object.ActiveSelf)
            ShowHealth(gauge);
        Reflash_ShieldHPText();
        Reflash_BuffInvalidStatus();
        // The shield and the immunity are refreshed above because they can change while health
        // stands still. What follows is for a real change only.
        if (ratio == oldRatio)
            return;
        if (isIgnoreHealthChangeEffect)
            Gauge.Set(ratio);
        else
        {
            // Only a loss flashes the mark; healing just moves the gauge.
            if (ratio < oldRatio)
                Flash(object_DamageGaugeMark, nameof(object_DamageGaugeMark));
            Gauge.Change(oldRatio, ratio);
        }
        oldRatio = ratio;
        CheckSubGuage();
    }

    void ShowHealth(ProgressBar gauge)
    {
        gauge.Value = HealthRatio;
        if (labelled == Health)
            return;
        labelled = Health;
        label_GaugeText?.Text = HealthText("N0");
    }

    /// <summary>
    /// The format reaches only the plain "left / whole" text: "N0" groups the digits, "0" does not.
    /// The raid texts bring their own format.
    /// </summary>
    string HealthText(string format)
    {
        var (left, whole) = Health;
        if (BossPawn is not { IsRegionRaidBoss: true })
            return $"{left.ToString(format)} / {whole.ToString(format)}";
        // Tested before the record, so a player without one also gets this text once the first
        // goal is used up.
        if (left == 0)
            return Tables.GetGameStringTableText(TextKey.RaidRecordBeaten);
        return RaidRecord == 0
            ? Tables.GetGameStringTableText(TextKey.RaidEveryBlowCounts)
            : string.Format(Tables.GetGameStringTableText(TextKey.RaidToYourRecord), $"{left:N0}");
    }

    void PulseOnRaidDamage()
    {
        if (obj_BossDamageShake == null || RaidDamage == oldDamagePoint)
            return;
        oldDamagePoint = RaidDamage;
        // Jumps to the changed scale at once and lets the tween bring it back, so a new blow
        // during a pulse starts again from the full size.
        obj_BossDamageShake.Transform.LocalScale = bossDamageShake_changeScale;
        TweenScale.Begin(obj_BossDamageShake, bossDamageShake_Duration, bossDamageShakeDefaultScale ?? Vector3.One).RealTime =
            false;
    }

    void Flash(SceneObject? mark, string name)
    {
        if (mark == null || !Object.ActiveInHierarchy)
            return;
        mark.SetActive(true);
        // Without stopping the earlier task, its end would hide the mark too soon. Blows at 0 and
        // 0.2 seconds keep it on until 0.5. The name must therefore be a different one for each
        // mark.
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
        slider_BreakHpGaugeBar_2?.Value = slider_BreakHpGaugeBar.Value = HealthRatio;
        slider_BreakHpGaugeBar_2?.Object.SetActive(isActive);
        object_BreakHpGaugeMark?.SetActive(isActive);
        object_DamgeEffect?.SetActive(isActive);
        Cells.SetShown(!isActive);
        if (isActive)
            UpdateGuardBreakTimeGauge(1);
        // Has to follow the switches above, because the shield and the second gauge are chosen by
        // IsBreakLayout.
        ReflashGauge(false);
        // ReflashGauge leaves early when health has not changed, and the broken layout would then
        // open with its old text. When the layout is being closed this returns at once.
        CheckSubGuage();
    }

    public void UpdateGuardBreakTimeGauge(float inCurrnt) => guardBreakTimeGauge?.Value = inCurrnt;

    public override void CheckSubGuage()
    {
        if (!IsBreakLayout || Stat == null)
            return;
        Flash(object_BreakHpGaugeMark, nameof(object_BreakHpGaugeMark));
        // The front gauge drops at once, while the one behind it keeps its value until the tasks
        // below lower it.
        slider_BreakHpGaugeBar.Value = HealthRatio;
        label_BreakHpGaugeText?.Text = HealthText("0");
        if (object_DamgeEffect != null)
        {
            particle_Damage?.Transform.LocalPosition = object_DamgeEffect.Transform.LocalPosition;
            particle_Damage?.Play();
            object_DamgeEffect.SetActive(true);
        }
        // Each call starts the wait anew, so a tail at rest begins to fall one second after the
        // last blow of a series.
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
        // Ends as soon as the layout is left. After healing, the tail is not above the front
        // gauge, and nothing moves.
        while (IsBreakLayout && slider_BreakHpGaugeBar_2 is { } tail && tail.Value > slider_BreakHpGaugeBar.Value)
        {
            // Scaled by the frame's length, so the speed does not hang on the frame rate: from 0.8
            // to 0.7 takes about 50 usual frames.
            tail.Value -= BreakTailStep * Clock.UsualFrames;
            yield return null;
        }
    }

    // --- the guard ---

    /// <summary>For the first boss, and again for each who takes its place.</summary>
    public void InitGuardBreak()
    {
        UIBuffSortIconsComp?.PostAwake();
        // The cells are built for this boss's maximum before the next lines show, hide or fill
        // them. Without a boss the row has none.
        Cells.Build(BossPawn?.GuardStackMaxPoint ?? 0);
        SetActiveGuardBreakTimeGauge(BossPawn is { MyActiveSkillBuff.IsFullBreakTime: true });
        if (isPlayGuardStackAnim)
            Cells.ShowAtOnce(BossPawn?.CurrentGuardStackPoint ?? 0);
    }

    public void StartGaurdStackAnim()
    {
        // Lets the opening animation run once; later bosses get their cells from InitGuardBreak at
        // once.
        if (isPlayGuardStackAnim)
            return;
        isPlayGuardStackAnim = true;
        SetGuardImgCount(Cells.stackMaxCount);
    }

    /// <inheritdoc cref="GuardCells.SetCount"/>
    public void SetGuardImgCount(int inCurrentStackCount)
    {
        StartTask(Cells.SetCount(inCurrentStackCount), "Cor_SetGuardImgCount");
        // Each change of the count through this method is reported to the guide, the first filling
        // included; a recovery through SetShowGuardImgCount is not.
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
        // The two looks exclude each other, so the one that does not belong to the layout is
        // hidden before the other is shown. The names passed along are those of the public methods
        // below, which lead back to the same look.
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
        // Whether the boss lives is asked first, so a missing or dead one is not asked for its
        // buffs and the mark goes off.
        var isImmune = BossPawn.Lives() && BossPawn.HasOnceBuff(EOnceApplyType.Invalid);
        object_BuffInvalidStatus?.SetActive(isImmune);
        if (isImmune)
            slider_BuffInvalidStatus?.Value = Stat?.HealthRatio ?? 0;
    }
}
