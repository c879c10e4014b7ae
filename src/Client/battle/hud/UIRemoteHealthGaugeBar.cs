/*
 * Draws a party's health on one of two sets of widgets: the main gauge with its lingering part, or
 * the warning gauge below hpWarningValue. ReflashGauge is the central path: it drains the
 * lingering part, writes bar and labels, and, when the ratio differs from oldRatio, animates the
 * change and lets CheckSubGuage swap the sets. ShowHealth finds its set by asking which gauge
 * object is active, so the swap has to come before the final writing. Shield and buff marks are
 * refreshed on the same path and can also be refreshed alone.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A party's health. What a blow took lingers on the middle gauge and then drains; near death a warning gauge takes the place of both.
/// </summary>
public sealed class UIRemoteHealthGaugeBar : UIHealthGaugeBar
{
    public Label? label_GaugeMaxText;
    public ProgressBar slider_HpMiddleDecreaseHud;
    public Color color_NormalHPGauge = Color.White,
        color_TakenHPDamageGauge = Color.Red;
    public SceneObject? object_HpDamageWarningHud;

    // Near death.
    public ProgressBar slider_HpWarningHud;
    public Label? label_HpWarning,
        label_HpWarningMax;
    public SceneObject? object_HpWarningHud;
    public Tween? tw_HpWarningHudTop,
        tw_HpWarningHudBottom;

    // While healing is hindered.
    public Sprite gaugeBG_Normal,
        gaugeBG_Status,
        gaugeBG_WarningStatus,
        sprite_Glow1;
    public SceneObject object_StatusGlow;
    public Color color_NoRecoveryGlow = Color.Red,
        color_DecRecoveryGlow = Color.Yellow;

    // Other buffs.
    public SceneObject? object_BuffDisableMark,
        object_BuffInvalidEffect,
        object_HPShieldEffect;
    public ProgressBar? slider_BuffInvalidEffect;
    public Sprite? hpShieldGauge;

    /// <summary>Its first clip loops, its second closes the shield.</summary>
    public ClipPlayer? anim_HPShieldEffect;

    /// <summary>
    /// ShowGaugeBar sets this back to false, so SetIsMatchPlayer has to be called after it for each
    /// new target.
    /// </summary>
    bool isMatchPlayer;
    EGaugeStatusType debuffStatusType;

    /// <summary>What the labels say; they are formatted anew only when this changes.</summary>
    (Label? Label, int Health, int Maximum, bool IsOpponents) written;

    /// <summary>
    /// Built at first use from the fields as they are then, and kept; the gauges must be assigned
    /// before that, and a later reassignment doesn't reach it.
    /// </summary>
    LingeringGauge Gauge =>
        field ??= new(slider_GaugeBar, slider_HpMiddleDecreaseHud, color_NormalHPGauge, color_TakenHPDamageGauge);
    ShieldLook Shield => field ??= new(object_HPShieldEffect, anim_HPShieldEffect, hpShieldGauge, opensAfter: 0.1f, closesIn: 0);

    public override bool ShowGaugeBar(APawn? inTarget)
    {
        if (!base.ShowGaugeBar(inTarget))
            return false;
        isMatchPlayer = false;
        // A target without a stat counts as empty, with ratio 0.
        Gauge.Set(inTarget?.MyActorStat?.HealthRatio ?? 0);
        Reflash_ShieldHPText();
        Reflash_BuffInvalidStatus();
        ReflashGauge(false);
        return true;
    }

    /// <summary>The opponent's bar reads from the right.</summary>
    public void SetIsMatchPlayer(bool inIsMatchPlayer) => isMatchPlayer = inIsMatchPlayer;

    public override void ReflashGauge(bool isIgnoreHealthChangeEffect)
    {
        if (
            slider_GaugeBar is not { } main
            || targetPawn?.MyActorStat is not { } stat
            || UGameplayInfo.instance is not { } battle
        )
            return;
        var ratio = stat.Union_HealthRatio;
        // Stands before the return for unchanged health, because the lingering part has to go on
        // draining between blows.
        Gauge.Drain(ratio);
        ShowHealth(stat);
        Reflash_ShieldHPText();
        Reflash_BuffInvalidStatus();
        if (ratio == oldRatio)
            return;

        if (isIgnoreHealthChangeEffect)
            Gauge.Set(ratio);
        // Below the limit both normal gauges go out here, so neither the shake nor their change is
        // started. The warning gauge is switched on later, in CheckWarning.
        if (ratio < battle.gameplayRes.hpWarningValue)
        {
            main.Object.SetActive(false);
            slider_HpMiddleDecreaseHud.Object.SetActive(false);
        }
        else if (!isIgnoreHealthChangeEffect)
        {
            // Only a loss shakes the bar; healing passes to the gauge without it.
            if (ratio < oldRatio)
                RestartTask(nameof(Shake));
            Gauge.Change(oldRatio, ratio);
        }
        // Must be stored before CheckSubGuage, as CheckWarning compares oldRatio, not the new
        // ratio, with the limit. If the limit is 0.3 and health falls from 0.35 to 0.25, a late
        // store would leave the warning off.
        oldRatio = ratio;
        CheckSubGuage();
        // The gauges may just have changed places, and no frame may follow: the last blow stops time.
        ShowHealth(stat);
    }

    /// <summary>While no party is on the field.</summary>
    public void ShowEmpty()
    {
        // Forgets what was written last; otherwise a party returning with the same numbers would
        // keep the zeros set below.
        written = default;
        label_GaugeText?.Text = "0";
        label_HpWarning?.Text = "0";
        slider_GaugeBar?.Value = 0;
        slider_HpWarningHud.Value = 0;
    }

    /// <summary>
    /// The main gauge has precedence; if neither gauge is active nothing is written.
    /// </summary>
    void ShowHealth(AStatBase stat)
    {
        if (slider_GaugeBar is { Object.ActiveSelf: true })
            ShowHealth(stat, slider_GaugeBar, label_GaugeText, label_GaugeMaxText);
        else if (slider_HpWarningHud.Object.ActiveSelf)
            ShowHealth(stat, slider_HpWarningHud, label_HpWarning, label_HpWarningMax);
    }

    void ShowHealth(AStatBase stat, ProgressBar gauge, Label? health, Label? maximum)
    {
        gauge.Value = stat.Union_HealthRatio;
        // The label is part of the key: after a swap the same numbers still have to be written to
        // the other set's labels. The bar's value is outside this check and is set on each call.
        var now = (health, stat.Union_HealthPoint, stat.Union_HealthPointMax, isMatchPlayer);
        if (written == now)
            return;
        written = now;
        health?.Text = $"{written.Health:N0}";
        // The maximum's label carries the slash, on the side that faces the health: " / 500"
        // normally, "500 / " for the opponent.
        maximum?.Text = isMatchPlayer ? $"{written.Maximum:N0} / " : $" / {written.Maximum:N0}";
    }

    IEnumerator Shake()
    {
        // The tween is added at the first blow and reused afterwards. It plays forward for 0.005
        // seconds and then backward, which brings the bar back.
        if (Get<TweenPosition>() is not { } tween)
        {
            tween = Object.Add<TweenPosition>();
            tween.Duration = 0.005f;
            tween.To = new Vector3(2, 3, 0);
        }
        tween.Play();
        yield return Wait.Seconds(tween.Duration);
        tween.Play(forward: false);
    }

    // --- the warning ---

    public override void CheckSubGuage()
    {
        CheckWarning();
        object_HpDamageWarningHud?.SetActive(true);
        // Restarted, so a second change within the 0.3 seconds begins the wait anew and the flash
        // isn't cut short by the first one. Healing flashes too, since ReflashGauge comes here for
        // any changed ratio.
        RestartTask(nameof(Cor_DisableDemageEffect));
    }

    IEnumerator Cor_DisableDemageEffect()
    {
        yield return Wait.Seconds(0.3);
        object_HpDamageWarningHud?.SetActive(false);
    }

    void CheckWarning()
    {
        // Without a battle the limit is 0, and a ratio of 0 or more then never counts as low.
        var limit = UGameplayInfo.instance?.gameplayRes.hpWarningValue ?? 0;
        var isLow = oldRatio < limit;
        // The objects are switched only when the warning gauge's state differs from the wanted
        // one. Once the battle is over the gauge may still appear, but object_HpWarningHud stays
        // off.
        if (isLow != slider_HpWarningHud.Object.ActiveSelf)
        {
            slider_GaugeBar?.Object.SetActive(!isLow);
            slider_HpMiddleDecreaseHud.Object.SetActive(!isLow);
            slider_HpWarningHud.Object.SetActive(isLow);
            object_HpWarningHud?.SetActive(isLow && UInGamePlayerData.instance is not { IsGameplayOver: true });
            ShowGaugeStatus();
        }
        if (!isLow)
            return;
        // With a limit of 0.3 the tweens last 0.5 seconds, and 0.25 once the ratio is below 0.15.
        var blink = oldRatio < limit / 2 ? 0.25f : 0.5f;
        tw_HpWarningHudTop?.Duration = blink;
        tw_HpWarningHudBottom?.Duration = blink;
    }

    /// <summary>In battles between players the loser's empty gauge stays in sight.</summary>
    public override void DisableHpWarningHud()
    {
        object_HpWarningHud?.SetActive(false);
        if (UGameplayInfo.instance is { Kind.HasTwoParties: true })
            return;
        slider_HpWarningHud.Object.SetActive(false);
        // A party that has barely won would look dead without any gauge.
        Gauge.Settle();
    }

    // --- buffs ---

    public void SetGaugeStatus(EGaugeStatusType inType)
    {
        debuffStatusType = inType;
        ShowGaugeStatus();
    }

    /// <summary>For both gauges at once: the backgrounds and the glow stay in sight behind the warning gauge.</summary>
    void ShowGaugeStatus()
    {
        var isHindered = debuffStatusType != EGaugeStatusType.None;
        gaugeBG_Normal.Object.SetActive(!isHindered);
        gaugeBG_Status.Object.SetActive(isHindered);
        gaugeBG_WarningStatus.Object.SetActive(isHindered);
        object_StatusGlow.SetActive(isHindered);
        // Any status other than None and NoRecovery takes color_DecRecoveryGlow. With None the
        // glow object is off, so its colour is left alone.
        if (isHindered)
            sprite_Glow1.Color = debuffStatusType == EGaugeStatusType.NoRecovery ? color_NoRecoveryGlow : color_DecRecoveryGlow;
    }

    public void SetBuffDisableStatus(bool bDisable) => object_BuffDisableMark?.SetActive(bDisable);

    public void Reflash_BuffInvalidStatus()
    {
        // Without a target the comparison gives false and the effect is hidden.
        var isInvalid = targetPawn?.HasOnceBuff(EOnceApplyType.Invalid) == true;
        object_BuffInvalidEffect?.SetActive(isInvalid);
        if (isInvalid)
            slider_BuffInvalidEffect?.Value = targetPawn?.MyActorStat?.Union_HealthRatio ?? 0;
    }

    /// <summary>
    /// The two methods below are handed over as names together with this component, not as
    /// delegates, so ShieldLook depends on them although nothing here calls them directly.
    /// </summary>
    public void Reflash_ShieldHPText() =>
        Shield.Show(ShieldLook.ShieldOf(targetPawn), this, nameof(SetStartHPShieldAnimation), nameof(SetDeactiveHPShieldObject));

    public void SetStartHPShieldAnimation() => Shield.Play();

    /// <summary>Tells how long it takes.</summary>
    public float SetEndHPShieldAnimation() => Shield.Close();

    public void SetDeactiveHPShieldObject() => Shield.Deactivate();
}
