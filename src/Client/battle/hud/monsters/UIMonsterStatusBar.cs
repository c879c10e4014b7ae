/*
 * Keeps a small bar over one monster and plays the loss of its guard. Initialize has to come
 * first, since it sets the target and picks the plain or the elite gauge; from then on OnLate
 * places the bar, shows or hides it and refreshes health and shield. ShowGuardCancelDirection adds
 * up lost guard points in currentRemainCount, and Cor_GuardCancel takes them off the row one by
 * one between GuardCancelStop's Play and Release. OnShutdown sets isDie, which keeps the bar
 * hidden until Initialize is called again.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Client.Battle.AMonsterPawn;

namespace Kestrin.Client.Battle;

/// <summary>The bar over a monster that is no boss, while the leader is near: its health and shield, and an elite's guard.</summary>
public sealed class UIMonsterStatusBar : Component
{
    const int STACK_PER_LINE = 5;

    /// <summary>The bar begins so far to the left of the monster.</summary>
    const float sideOffset = 33;

    public ProgressBar normalHpProgressBar,
        eliteHpProgressBar;
    public Sprite? normalIconBattle,
        eliteIconBattle;
    public SceneObject? hpShieldObject;
    public ClipPlayer? hpShieldAnimation;
    public Sprite? hpShieldGauge;

    public SceneObject guardStackRoot,
        guardStackObject;
    public Grid grid;
    public ProgressBar guardBreakTimeGauge;
    public SceneObject rubyMonsterMark,
        goldMonsterMark,
        portalMonsterMark;

    AMonsterPawn? targetPawn;
    /// <summary>
    /// Whichever of the two gauges Initialize chose. Its own active state is the record of whether
    /// the bar is shown.
    /// </summary>
    ProgressBar? hpProgressBar;
    float showDist = 15,
        offset;
    bool isDie,
        isPlayGuardStackAnim;
    /// <summary>
    /// Lost points that the row of cells still shows. Cor_GuardCancel counts them down, and a new
    /// blow may add to them meanwhile.
    /// </summary>
    int currentRemainCount;

    /// <summary>Points lost since the stagger began.</summary>
    public int totalCount { get; private set; }

    GuardCells Cells => field ??= new(this, grid, guardStackObject, STACK_PER_LINE);
    ShieldLook Shield => field ??= new(hpShieldObject, hpShieldAnimation, hpShieldGauge, opensAfter: 0.1f, closesIn: 1);

    /// <param name="inOffset">Its height above the monster's feet.</param>
    public void Initialize(AMonsterPawn inTargetPawn, float inOffset, float inShowDist)
    {
        isDie = false;
        targetPawn = inTargetPawn;
        offset = inOffset;
        showDist = inShowDist;
        var hasGuard = targetPawn.IsEliteOrGimmick;
        // Both go off, so a bar used before for the other kind of monster leaves no gauge behind;
        // OnLate turns the chosen one on.
        normalHpProgressBar.Object.SetActive(false);
        eliteHpProgressBar.Object.SetActive(false);
        hpProgressBar = hasGuard ? eliteHpProgressBar : normalHpProgressBar;
        hpProgressBar.Value = targetPawn.MyActorStat?.Union_HealthRatio ?? 0;
        (hasGuard ? eliteIconBattle : normalIconBattle)?.Source = UGameStatices.GetBattleTypeToAtlas(
            targetPawn.BattleType,
            false
        );
        // A monster without a guard has the whole row hidden, and its cells are not built.
        guardStackRoot.SetActive(hasGuard);
        if (hasGuard)
        {
            SetActiveGuardBreakTimeGauge(false);
            Cells.Build(targetPawn.GuardStackMaxPoint);
        }
        ShowBonusMark(BonusKind.None);
    }

    public override void OnEnabled()
    {
        if (isPlayGuardStackAnim && targetPawn != null)
            Cells.ShowAtOnce(targetPawn.CurrentGuardStackPoint);
    }

    /// <summary>After the camera has moved, or the bar would trail behind its monster.</summary>
    public override void OnLate()
    {
        // Covers the time before Initialize, after OnShutdown and after the monster's death.
        if (isDie || !targetPawn.Lives() || hpProgressBar == null)
            return;
        var anchor = targetPawn.ActorPosition + targetPawn.BodyShift + new Vector3(0, offset, 0);
        if (!IsWorthShowing(targetPawn) || !UGameStatices.IsCameraVisibleGameObject(anchor, 0))
        {
            HideMonsterStatus();
            return;
        }
        Transform.PlaceOver(anchor, right: -sideOffset);
        ShowMonsterStatus();
        hpProgressBar.Value = targetPawn.MyActorStat?.Union_HealthRatio ?? 0;
        Shield.Show(ShieldLook.ShieldOf(targetPawn), this, nameof(SetPlayHPShieldAnimation), nameof(SetDeactiveHPShieldObject));
    }

    /// <summary>
    /// Without a battle or a living leader the answer is no. The distance must be strictly smaller:
    /// with showDist 15, a monster at exactly 15 has no bar.
    /// </summary>
    bool IsWorthShowing(APawn monster) =>
        monster is { ignoreStatusBar: false, IsGhostMode: false }
        && UGameplayInfo.instance is { isTagChainSkill: false } battle
        && battle.GetLocalLeaderRemote().Alive() is { } leader
        && UGameStatices.GetDistance2D(leader.ActorPosition, monster.ActorPosition) < showDist;

    public void ShowMonsterStatus()
    {
        // OnLate calls this in each frame that the bar is wanted, so it acts only when the gauge
        // is off. The bonus mark is thus read once per appearance.
        if (isDie || hpProgressBar is not { Object.ActiveSelf: false })
            return;
        hpProgressBar.Object.SetActive(true);
        ShowBonusMark(targetPawn?.Bonus ?? BonusKind.None);
    }

    public void HideMonsterStatus()
    {
        // The counterpart for frames without a bar: the shield and the marks are put away only at
        // the moment of hiding.
        if (hpProgressBar is not { Object.ActiveSelf: true })
            return;
        hpProgressBar.Object.SetActive(false);
        Shield.Hide();
        ShowBonusMark(BonusKind.None);
    }

    void ShowBonusMark(BonusKind kind)
    {
        goldMonsterMark.SetActive(kind == BonusKind.Gold);
        rubyMonsterMark.SetActive(kind == BonusKind.Ruby);
        portalMonsterMark.SetActive(kind == BonusKind.Portal);
    }

    public void OnShutdown()
    {
        // Set before hiding, so that neither OnLate nor ShowMonsterStatus can bring the bar back.
        isDie = true;
        HideMonsterStatus();
    }

    /// <summary>A stop that is cut short must not leave the game slowed.</summary>
    public override void OnDisabled()
    {
        if (currentRemainCount > 0)
            GuardCancelStop.Release();
        // Otherwise the next blow would add to points left over from the stop that was cut short.
        currentRemainCount = 0;
    }

    public void SetPlayHPShieldAnimation() => Shield.Play();

    public float SetEndHPShieldAnimation() => Shield.Close();

    public void SetDeactiveHPShieldObject() => Shield.Deactivate();

    // --- the guard ---

    public void StartGaurdStackAnim()
    {
        if (isPlayGuardStackAnim)
            return;
        isPlayGuardStackAnim = true;
        SetGuardImgCount(Cells.stackMaxCount);
    }

    /// <inheritdoc cref="GuardCells.SetCount"/>
    public void SetGuardImgCount(int inCurrentStackCount) =>
        StartTask(Cells.SetCount(inCurrentStackCount), "Cor_SetGuardImgCount");

    /// <inheritdoc cref="GuardCells.Recover"/>
    public void SetShowGuardImgCount(int inCurrentStackCount) =>
        StartTask(Cells.Recover(inCurrentStackCount), "Cor_SetShowGuradImgCount");

    public void ResetGuardImg() => Cells.HidePoints();

    /// <summary>While the guard is broken, the time that is left stands in the place of its cells.</summary>
    public void SetActiveGuardBreakTimeGauge(bool isActive)
    {
        guardBreakTimeGauge.Object.SetActive(isActive);
        Cells.SetShown(!isActive);
        if (isActive)
            guardBreakTimeGauge.Value = 1;
    }

    public void UpdateGuardBreakTimeGauge(float inCurrnt) => guardBreakTimeGauge.Value = inCurrnt;

    /// <summary>
    /// Expects the monster's points to be lowered already. With a maximum of 10, 7 points left and
    /// 2 still waiting, a blow of 5 gives 7, which is cut to the 3 points that are really missing.
    /// </summary>
    public void ShowGuardCancelDirection(int inCount)
    {
        if (inCount == 0 || targetPawn is not { IsEliteOrGimmick: true })
            return;
        // A blow may be worth more than there are points, and the index of the maximum would fill the row.
        currentRemainCount = Math.Min(currentRemainCount + inCount, Cells.stackMaxCount - targetPawn.CurrentGuardStackPoint);
        // The running task is about to be replaced and will not reach its own release.
        GuardCancelStop.Release();
        RestartTask(nameof(Cor_GuardCancel), targetPawn);
    }

    IEnumerator Cor_GuardCancel(AMonsterPawn monster)
    {
        yield return null;
        yield return GuardCancelStop.Play(monster);
        // Worked out once from the points waiting now; a further blow restarts the task and so
        // gets a new step.
        var step = GuardCancelStop.Step(currentRemainCount);
        while (currentRemainCount > 0)
        {
            // Lowered before drawing, so the row ends at the true value: with 7 points left and 3
            // waiting it shows 9, 8, 7.
            currentRemainCount--;
            SetGuardImgCount(monster.CurrentGuardStackPoint + currentRemainCount);
            totalCount++;
            yield return step;
        }
        GuardCancelStop.Release();
    }

    public void DiableGuardCancelTimer() => totalCount = 0;

    /// <summary>
    /// Keeps totalCount readable for the delay before it goes back to zero.
    /// </summary>
    public void DiableGuardCancelTimer_Delay() => StartTask(nameof(Cor_DisableStackObj));

    IEnumerator Cor_DisableStackObj()
    {
        yield return Wait.Seconds(GuardCancelStop.GUARD_CANCEL_DELAY_TIME);
        DiableGuardCancelTimer();
    }
}
