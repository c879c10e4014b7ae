/*
 * Shows one of two panels after the result of a defeat: a consolation reward, or a guide with four
 * tabs on growing stronger. Both wire their buttons to UIStageFailCtrl's page handlers, let
 * ShowAfterFail bring up the end buttons with a delay, and hide everything again in OnInactive. In
 * the guide each toggle's handler goes through Follow, which closes the views before it opens its
 * own.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Shows the consolation that the server gives for an account's first defeat.</summary>
public sealed class Fail_FirstFailrewardCtrl : UIBaseCtrl
{
    const float RetryDelay = 2;

    /// <summary>Type, item and count, as the game's events list rewards.</summary>
    const string Consolation = "1-61-1";

    public SceneObject failTitle,
        rootFirstFailrewardPopup;

    /// <summary>The offer's buttons, which must not stay beside the last ones.</summary>
    public SceneObject rootBtn;
    public Button goSummonButton;
    public ResultButtons endButtons;

    public void OnActive()
    {
        Player.RevertCondtionTypeTutorial(TUTORIAL_ID.ConditionDayDoungeon);
        failTitle.SetActive(true);
        rootFirstFailrewardPopup.SetActive(true);
        goSummonButton.Clicked.Set(UIStageFailCtrl.GoSummonPage);
        // Without the fail screen the end buttons are not set up, though the popup still shows.
        if (Get<UIStageFailCtrl>() is { } screen)
            endButtons.ShowAfterFail(screen, RetryDelay);
        rootBtn.SetActive(false);
        KestrinLogAPI.FirstFaillReward(Consolation, StageResult.StageID, $"{StageResult.Difficulty}");
        // The first test shields the second: while a tutorial runs, EnableCondtionTypeTutorial is
        // not called at all.
        if (!Player.isTutorialRunning && Player.EnableCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoFirstDie))
            AdditiveTutorial();
    }

    public void OnInactive()
    {
        failTitle.SetActive(false);
        rootFirstFailrewardPopup.SetActive(false);
        endButtons.Hide();
    }
}

/// <summary>Tells a young account that has lost how a team grows stronger: by orbs, heroes, skills and summons.</summary>
public sealed class Fail_DeadGuideCtrl : Component
{
    const float RetryDelay = 4;

    public SceneObject failTitle,
        rootDeadGuidePopup;
    public Toggle orbToggle,
        heroToggle,
        skillToggle,
        summonToggle;
    public SceneObject orbView,
        heroView,
        skillView,
        summmonView;
    public Button goOrbButton,
        goHeroButton,
        goSkillButton,
        goSummonButton;
    public ResultButtons endButtons;

    public void OnActive()
    {
        failTitle.SetActive(true);
        rootDeadGuidePopup.SetActive(true);
        orbToggle.Changed.Set(Change_OrbView);
        heroToggle.Changed.Set(Change_HeroView);
        skillToggle.Changed.Set(Change_SkillView);
        summonToggle.Changed.Set(Change_SummonView);
        // Orbs, heroes and skills share one destination, the hero page. Summoning has its own.
        foreach (var button in (Button[])[goOrbButton, goHeroButton, goSkillButton])
            button.Clicked.Set(UIStageFailCtrl.GoHeroPage);
        goSummonButton.Clicked.Set(UIStageFailCtrl.GoSummonPage);
        if (Get<UIStageFailCtrl>() is { } screen)
            endButtons.ShowAfterFail(screen, RetryDelay);
        // Follow tests the toggle, so this opens the orb view when orbToggle is on and otherwise
        // leaves the views as they were.
        Change_OrbView();
    }

    public void OnInactive()
    {
        failTitle.SetActive(false);
        rootDeadGuidePopup.SetActive(false);
        endButtons.Hide();
    }

    public void Change_OrbView() => Follow(orbToggle, orbView);

    public void Change_HeroView() => Follow(heroToggle, heroView);

    public void Change_SkillView() => Follow(skillToggle, skillView);

    public void Change_SummonView() => Follow(summonToggle, summmonView);

    void Follow(Toggle tab, SceneObject view)
    {
        // A change to off is ignored. Otherwise the tab that loses its mark could close the view
        // that the new tab has just opened.
        if (!tab.Value)
            return;
        InactiveViews();
        view.SetActive(true);
    }

    public void InactiveViews()
    {
        // A new tab's view must be added here too, or it would stay open beside the others.
        foreach (var view in (SceneObject[])[orbView, heroView, skillView, summmonView])
            view.SetActive(false);
    }
}
