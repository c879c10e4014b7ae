using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What is seen of a buff: its word and start effect, its icon, loop effect and tint, and the effect of each cycle.</summary>
public partial class UActiveBuffBase
{
    public bool isShowBuffVisualText = true;

    protected UISkillBuffIcon? buffIcon;

    public UTable_BuffVisual? BuffVisualTable { get; private set; }

    /// <summary>Buffs share an effect only when this is the same too.</summary>
    public int VisualEffecctGroupSecondIdx { get; protected init; }

    // Where the owner's states are shown.
    static UGameplayHUD? Hud => UGameplayInfo.instance?.gameplayHUD.Alive();
    protected UIRemoteHealthGaugeBar? LeaderHealthGauge =>
        OwnerPawn is ARemoteLeaderPawn leader ? Hud?.GetRemoteHealthHUD(leader).Alive() as UIRemoteHealthGaugeBar : null;
    protected UIRemoteSkillHUD? SkillHud => OwnerPawn is ARemotePawn hero ? Hud?.GetRemoteSkillHUD(hero).Alive() : null;
    protected UIBossTopHUD? BossHud => (OwnerPawn as ABossMonsterPawn)?.bossHud.Alive();

    void ShowStart()
    {
        if (BuffVisualTable is not { } look || owner == null || OwnerPawn is not { } pawn || !IsApplyBuff())
            return;
        if (isShowBuffVisualText)
            BuffVisuals.ShowWord(pawn, look);
        if (owner.IsAlreadyStartFX(look.start_effect_group, VisualEffecctGroupSecondIdx))
            return;
        BuffVisuals.PlayStart(pawn, look);
        owner.AddBuffStartFX(look.start_effect_group, Amounts.Seconds(look.start_effect_group_time), VisualEffecctGroupSecondIdx);
    }

    /// <summary>Shows what lasts: when it begins, and again on the hero of the next zone.</summary>
    public virtual void OnReflashBuffVisual()
    {
        if (BuffVisualTable == null)
            return;
        ShowBuffIcon();
        owner?.PushVisualLoopFX(this);
        BuffVisuals.PushTint(OwnerPawn, BuffVisualTable);
    }

    void ReleaseVisuals()
    {
        HideBuffIcon();
        if (IsImmedBuff)
            return;
        owner?.PopVisualLoopFX(BuffVisualTable, VisualEffecctGroupSecondIdx);
        BuffVisuals.PopTint(OwnerPawn, BuffVisualTable);
    }

    public SceneObject? ShowLoopFX() =>
        BuffVisualTable is { } look && OwnerPawn is { } pawn
            ? BuffVisuals.PlayLoop(pawn, look, look.ignore_scale_loop_effect)
            : null;

    /// <summary>A pawn shows one cycle effect at a time for each kind that stacks.</summary>
    public virtual void ApplyCycle()
    {
        if (BuffVisualTable is not { } look || owner == null || OwnerPawn is not { } pawn)
            return;
        if (BuffVisuals.PlayCycle(pawn, look) is not { } effect || this is not UActiveBuffOverlap stack)
            return;
        World.Destroy(owner.CycleEffects[(int)stack.OverlapType]);
        owner.CycleEffects[(int)stack.OverlapType] = effect;
    }

    // --- icons, which leaders and bosses have ---

    public void ShowBuffIcon()
    {
        if (BuffVisualTable is not { } look)
            return;
        try
        {
            buffIcon = OwnerPawn is { IsRemoteLeader: true } leader
                ? Hud?.AddBuffIcon(leader, look.id, Duration)
                : BossHud?.UIBuffSortIconsComp?.AddBuffIcon(look.id, Duration);
        }
        catch (Exception error)
        {
            ReportIconError(error);
        }
    }

    public void HideBuffIcon()
    {
        var icon = buffIcon.Alive();
        // The icon will serve another buff, and this object may be used again.
        buffIcon = null;
        if (icon == null || Hud is not { } hud)
            return;
        try
        {
            if (OwnerPawn is { IsRemoteLeader: true } leader)
                hud.ReleaseEntry(leader, icon, IsForcedClear);
            else
                BossHud?.UIBuffSortIconsComp?.ReleaseEntry(icon, IsForcedClear);
        }
        catch (Exception error)
        {
            ReportIconError(error);
        }
    }

    static void ReportIconError(Exception error) => Log.Error($"HideBuffIcon : error({error.Message})");
}
