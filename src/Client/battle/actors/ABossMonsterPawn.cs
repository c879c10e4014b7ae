/*
 * Shows a boss's guard and breaks on the boss HUD and through the directer, since AMonsterPawn's
 * own bar is made for other grades. AMonsterPawn keeps the numbers and closes the spots; the
 * overrides add the boss's picture, and those that show the guard do so after the base code has
 * changed it. Without a living bossHud the bar is skipped and the rest still runs.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A boss: its health and its guard stand at the top of the screen, and its breaks take the whole picture.</summary>
public class ABossMonsterPawn : AMonsterPawn
{
    /// <summary>The HUD gives it the bar.</summary>
    public UIBossTopHUD? bossHud
    {
        get => field.Alive();
        set;
    }

    /// <summary>Above its head they would lie behind its bar, or beyond the screen.</summary>
    protected override Transform? TextAnchor(string bone) => GetBoneTransform("Fx_Center") ?? base.TextAnchor(bone);

    protected override void UpdateLated()
    {
        if (IsGigantesMonster)
            bossHud?.UpdateBossSkillSlotCoolTime();
    }

    public override void OnDie()
    {
        base.OnDie();
        // On a final death the base call has gone through EndWeakBreak, which hides this boss's
        // bar once no health is left; only then does the next boss get the HUD. During a chain
        // skill the death is merely noted, so nothing is handed over.
        if (UGameplayInfo.instance is { isTagChainSkill: false, SceneSpawnBoss: [var next, ..], gameplayHUD: { } hud })
        {
            hud.SettingBossHUD(next);
            hud.SettingBreakTimeMsg(next);
        }
        DIsableWeakBreakHud();
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        bossHud = null;
    }

    public void DIsableWeakBreakHud() => Directer?.DiableGuardCancelTimer();

    public override void SetPreSkillSpot(bool isPreSkillSpot)
    {
        // Marks set for the alert outlast its end while a break runs; EndBreak clears them then.
        if (isPreSkillSpot)
            ShowEffect(Res?.bossSkillAlertFxPrefab, Res?.skillAlertEffectBoneName);
        else if (!IsFullBreak && MyActiveSkillBuff is not { IsBreakTime: true })
            EndPreSkillSpot();
    }

    public override void GuardStackCounting(int inCancelCount, APawn? inFromPawn, int inSkillId)
    {
        if (!SubtractGuard(inCancelCount, inFromPawn, inSkillId))
            return;
        // With the last point gone no count is shown.
        if (CurrentGuardStackPoint > 0)
            Directer?.ShowGuardCancelDirection(this, inCancelCount);
        AddMvpPoint(inFromPawn, EMvpType.BreakStack, inCancelCount);
    }

    public override void EndBreak()
    {
        base.EndBreak();
        DIsableWeakBreakHud();
    }

    public override void StartWeakBreak(APawn? inInstigator, int inSubtractBreakPoint)
    {
        EndPreSkillSpot();
        base.StartWeakBreak(inInstigator, inSubtractBreakPoint);
        bossHud?.SetGuardImgCount(0);
        bossHud?.SetActiveGuardBreakTimeGauge(true);
        AddMvpPoint(inInstigator, EMvpType.Break, 1);
    }

    public override void EndWeakBreak()
    {
        base.EndWeakBreak();
        // Also reached from OnDie, where the bar has to go instead of being refilled.
        if (MyActorStat is not { Union_HealthPoint: > 0 })
        {
            bossHud?.Hide();
            return;
        }
        bossHud?.ResetGuardImg();
        bossHud?.SetGuardImgCount(CurrentGuardStackPoint);
        bossHud?.SetActiveGuardBreakTimeGauge(false);
    }

    public override void DrawWeakBreak(APawn? inInstigator)
    {
        base.DrawWeakBreak(inInstigator);
        Directer?.ShowWeakBreakDirection(this, inInstigator);
    }

    public override void DrawResistWeakBreak(APawn? inInstigator, bool isSkillNotifyResist) =>
        Directer?.ShowResistWeakBreakDirection(this, inInstigator, isSkillNotifyResist);
}

/// <summary>A boss that can't be moved, and shows its skills beside its bar.</summary>
public sealed class AGigantesMonsterPawn : ABossMonsterPawn;

/// <summary>
/// Adds nothing of its own: the monster_grade of the row, not this class, makes a monster a
/// gimmick.
/// </summary>
public sealed class AGimmickMonsterPawn : AMonsterPawn;
