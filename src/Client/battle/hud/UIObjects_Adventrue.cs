using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Names the widgets of the player's panel that only stages have, and slides the panel's parts in and out.</summary>
public class UIObjects_Adventrue : LockNoticeWidgets
{
    /// <summary>Where a part waits that must stay active, so that its tweens and tasks go on.</summary>
    public static readonly Vector3 OffScreen = new(0, -10000, 0);

    static readonly Vector3 aboveScreen = new(0, 200, 0);

    public UIBossTopHUD? bossHUD;
    public UIChainGauge? chainGaugePlayer;

    // The time that has passed, and the time that is left.
    public SceneObject? adventrueFlowTimeLabelRoot,
        adventrueLimitTimeLabelRoot;
    public Label? adventrueFlowTimeLabel,
        adventureLimitTimeLabel;
    public Sprite? adventureLimitTimeSprite;
    public ClipPlayer? adventureLimitTimeAnim;

    /// <summary>Ends repeated battles.</summary>
    public Button? autoPlayButton;
    public Button? autoSkillButton;

    public SceneObject? rootStageProgress;
    public UIStageProgress_2Scene? stageProg2Scene;
    public UIStageProgress_3Scene? stageProg3Scene;
    public UIStageProgress_4Scene? stageProg4Scene;

    /// <summary>Each has one position tween, which ends on the screen.</summary>
    public SceneObject? playerHUDGameObj,
        bossHUDGameObj,
        topObject,
        bottomObject;

    public virtual void PostAwake_Initialize()
    {
        Component?[] hidden = [bossHUD, autoPlayButton, stageProg2Scene, stageProg3Scene, stageProg4Scene];
        foreach (var widget in hidden)
            widget?.Object.SetActive(false);
        rootStageProgress?.SetActive(false);
        autoSkillLockNoticePopup?.SetActive(false);
    }

    public UIStageProgressBase? ProgressBarFor(int zones) =>
        zones switch
        {
            2 => stageProg2Scene,
            3 => stageProg3Scene,
            4 => stageProg4Scene,
            _ => null,
        };

    // --- sliding ---

    public void AppearEffect() => SlideUpperParts(shown: true);

    public void DisAppearEffect() => SlideUpperParts(shown: false);

    public void AppearBottomEffect() => Slide(bottomObject, shown: true);

    public void DisAppearBottomEffect() => Slide(bottomObject, shown: false);

    public void DisAppearAllEffect()
    {
        DisAppearEffect();
        DisAppearBottomEffect();
    }

    /// <summary>Brings the boss's bar down while the panel around it is off the screen.</summary>
    public void AppearBossHUDEffect() => SlideBossPart(new Vector3(0, 100, 0) - OffScreen, -OffScreen, shown: true);

    void SlideUpperParts(bool shown)
    {
        Slide(playerHUDGameObj, shown);
        SlideBossPart(aboveScreen, Vector3.Zero, shown);
        Slide(topObject, shown);
    }

    void SlideBossPart(Vector3 from, Vector3 to, bool shown)
    {
        if (bossHUDGameObj?.Get<TweenPosition>() is not { } tween)
            return;
        tween.From = from;
        tween.To = to;
        bossHUD?.Lock(EBossBarLock.Panel, !shown);
    }

    static void Slide(SceneObject? part, bool shown) => part?.Get<TweenPosition>()?.Play(shown);

    public void SetHideUI(bool inVis)
    {
        var place = inVis ? OffScreen : Vector3.Zero;
        playerHUDGameObj?.Transform.LocalPosition = place;
        bossHUDGameObj?.Transform.LocalPosition = place;
        topObject?.Transform.LocalPosition = place;
    }
}
