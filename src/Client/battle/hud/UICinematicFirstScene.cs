/*
 * Holds the widgets laid over the start of a battle and runs the skip button. PreStart_Initialize
 * hides the parts, after which callers show them through the public fields, ShowBorders and
 * ShowStageMaster. OnActiveSkipButton stores a callback and starts a delayed task that reveals the
 * button. OnClickSkip and HideSkipButton both end that, but only the click runs the callback.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What lies over a battle's opening. The HUD fills and shows the parts that its kind of battle has.</summary>
public sealed class UICinematicFirstScene : Component
{
    const float SkipDelay = 1;

    public Sprite? backgroundNoTouch;
    public SceneObject? topBorder,
        bottomBorder;
    public Label? titleName;

    // The leader's skill, and that of the tag hero.
    public SceneObject? rootMainLeaderSkill,
        rootChainLeaderSkill;
    public Sprite? mainLeaderSkillIcon,
        chainLeaderSkillIcon;
    public Label? mainLeaderSkillName,
        mainLeaderSkillDesc,
        chainLeaderSkillName,
        chainLeaderSkillDesc;
    public SceneObject? mainLeaderSkillLight,
        chainLeaderSkillLight;
    public float mainLeaderSkillLight_delayTime = 1,
        chainLeaderSkillLight_delayTime = 1;

    public Sprite? pvpScoreMark;
    public Label? pvpScoreLabel;

    public Button? skipButton;
    public Sprite? skipFadeOut;

    /// <summary>Stars that say that the stage's bonus holds.</summary>
    public SceneObject? stageMasterRoot;
    public List<Sprite> stageMasterRankStarList = [];
    public string stageMasterRankStarNormalSpriteName = "",
        stageMasterRankStarReverseSpriteName = "";

    Action? delegateClickSkip;

    public void PreStart_Initialize()
    {
        Transform.LocalPosition = Vector3.Zero;
        // Stopped before the borders are hidden, so that their tweens don't carry on from an
        // earlier run.
        UGameStatices.StopTweeners(topBorder);
        UGameStatices.StopTweeners(bottomBorder);
        ShowBorders(false);
        Component?[] widgets = [backgroundNoTouch, titleName, pvpScoreMark, pvpScoreLabel, skipButton, skipFadeOut];
        foreach (var widget in widgets)
            widget?.Object.SetActive(false);
        SceneObject?[] groups =
        [
            stageMasterRoot,
            rootMainLeaderSkill,
            mainLeaderSkillLight,
            rootChainLeaderSkill,
            chainLeaderSkillLight,
        ];
        foreach (var group in groups)
            group?.SetActive(false);
    }

    public void ShowBorders(bool shown)
    {
        topBorder?.SetActive(shown);
        bottomBorder?.SetActive(shown);
    }

    public void ShowStageMaster(bool isReverse)
    {
        stageMasterRoot?.SetActive(true);
        foreach (var star in stageMasterRankStarList)
            star.SpriteName = isReverse ? stageMasterRankStarReverseSpriteName : stageMasterRankStarNormalSpriteName;
    }

    /// <summary>
    /// Calling it again replaces the callback and starts the wait of 1 second over. With a null
    /// callback a click only hides the button.
    /// </summary>
    public void OnActiveSkipButton(Action? delClickSkip)
    {
        skipButton?.Clicked.Set(OnClickSkip);
        delegateClickSkip = delClickSkip;
        RestartTask(nameof(CorActiveSkipButton));
    }

    IEnumerator CorActiveSkipButton()
    {
        yield return Wait.Seconds(SkipDelay);
        skipButton?.Object.SetActive(true);
    }

    public void OnClickSkip()
    {
        // Comes before the callback: if that calls OnActiveSkipButton again, hiding afterwards
        // would stop the new wait.
        HideSkipButton();
        delegateClickSkip?.Invoke();
    }

    /// <summary>Also when it is yet to appear.</summary>
    public void HideSkipButton()
    {
        // Without this, a call during the first second would be undone when the wait ends and the
        // button appears.
        StopTask(nameof(CorActiveSkipButton));
        skipButton?.Object.SetActive(false);
    }
}
