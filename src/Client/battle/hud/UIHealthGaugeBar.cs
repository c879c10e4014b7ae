using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A bar that follows the health of a pawn, for a hero that of its whole party, while time passes.</summary>
public class UIHealthGaugeBar : Component
{
    public ProgressBar? slider_GaugeBar;
    public Label? label_GaugeText;

    /// <summary>The share that was drawn last.</summary>
    protected float oldRatio { get; set; }
    public APawn? targetPawn { get; protected set; }

    public override void OnDestroyed() => targetPawn = null;

    public override void OnFrame()
    {
        if (Clock.Scale != 0 && targetPawn.Lives())
            ReflashGauge(false);
    }

    public virtual bool ShowGaugeBar(APawn? inTarget)
    {
        if (inTarget == null)
            return false;
        Object.SetActive(true);
        targetPawn = inTarget;
        return true;
    }

    [Obsolete(Uncalled.SoFar)]
    public virtual void HideGaugeBar()
    {
        targetPawn = null;
        Object.SetActive(false);
    }

    /// <param name="isIgnoreHealthChangeEffect">The maximum has changed, which must not look like a blow.</param>
    public virtual void ReflashGauge(bool isIgnoreHealthChangeEffect)
    {
        if (slider_GaugeBar == null || targetPawn?.MyActorStat is not { } stat || stat.Union_HealthRatio == oldRatio)
            return;
        oldRatio = stat.Union_HealthRatio;
        slider_GaugeBar.Value = oldRatio;
        label_GaugeText?.Text = $"{stat.Union_HealthPoint:N0} / {stat.Union_HealthPointMax:N0}";
        CheckSubGuage();
    }

    /// <summary>After the drawn share has changed.</summary>
    public virtual void CheckSubGuage() { }

    public virtual void DisableHpWarningHud() { }
}
