using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Plays cut-scenes, each from a scene of its own that is laid over whatever is shown. One that has ended stays loaded and hidden,
/// so that another of its sections begins at once.
/// </summary>
public sealed class UCutSceneManager : Singleton<UCutSceneManager>
{
    /// <summary>Seconds by which a cut-scene without a section goes on, to get past what has just happened.</summary>
    const float Nudge = 0.001f;

    static UCutSceneManager? playing;

    GameCutscene? held;
    bool isLoading;

    /// <summary>The battle that stands still for the cut-scene.</summary>
    UGameplayInfo? frozenBattle;

    /// <summary>Asking doesn't make a manager: battles ask in every frame.</summary>
    public static bool isActive => playing.Lives() && playing.held.Lives();

    /// <summary>A cut-scene plays or is on its way. What opened now would lie unseen below it and take its taps.</summary>
    public static bool IsBusy => playing.Lives();

    /// <summary>Still loads, and will cover whatever is shown by then.</summary>
    public static bool IsOnItsWay => World.Find<UCutSceneManager>()?.isLoading == true;

    public GameCutscene? cutscene => held.Alive();
    public float currentTime { get; set; }
    public string loadSceneName { get; private set; } = "";
    public string activeSceneName { get; private set; } = "";
    public string sectionName { get; private set; } = "";
    public bool IsGalleryCutscene { get; private set; }
    public bool OnSkipCutsceneEvent { get; set; }

    /// <summary>A tutorial asks whether to skip; chat boxes take no taps meanwhile.</summary>
    public bool IsSkipPopup { get; set; }

    /// <summary>Runs when a cut-scene is left or couldn't be loaded. Who sets it clears it.</summary>
    public Action? finishedCallBack { get; set; }

    /// <summary>Loads a cut-scene, and runs <paramref name="finished"/> once at its end.</summary>
    public void Play(string scene, string section, Action finished)
    {
        if (isLoading)
            return;
        RunAtEnd(finished);
        LoadCutScene(scene, section, false);
    }

    public void RunAtEnd(Action finished) =>
        finishedCallBack = () =>
        {
            finishedCallBack = null;
            finished();
        };

    public void SendMessageLoadCutScene(string inSceneName) => LoadCutScene(inSceneName, "", false);

    /// <param name="inSectionName">Empty plays on from where the cut-scene stands.</param>
    public void LoadCutScene(string inSceneName, string inSectionName, bool inIsGalleryCutscene)
    {
        if (isLoading)
            return;
        sectionName = inSectionName;
        IsGalleryCutscene = inIsGalleryCutscene;
        IsSkipPopup = false;
        if (cutscene is { } loaded && inSceneName == activeSceneName && !inIsGalleryCutscene)
        {
            var frame = (float)Math.Min(Clock.RealDelta, Clock.MaxDelta);
            playing = this;
            InGameControll(true);
            Begin(loaded, sectionName == "" ? frame : Nudge);
            return;
        }
        if (inSceneName != activeSceneName || cutscene == null)
        {
            currentTime = 0;
            UnLoadCutScene();
        }
        loadSceneName = inSceneName;
        isLoading = true;
        StartTask(nameof(LoadSceneAdditiveLevel));
    }

    IEnumerator LoadSceneAdditiveLevel()
    {
        // The old copy goes first: there is never more than one scene of a name.
        if (cutscene != null)
        {
            yield return Wait.EndOfFrame;
            yield return Unload();
            yield return UResourceDelegator.UnusedAssets();
            UResourceDelegator.GC_Collect();
        }
        playing = this;
        if (UResourceDelegator.HasScene(loadSceneName))
        {
            UISystemDialog.ShowPushDelayUI();
            yield return UResourceDelegator.LoadSceneAdditiveLevelCoroutine(loadSceneName);
            UISystemDialog.ShowPopDelayUI();
            held = World.Find<GameCutscene>();
        }
        if (cutscene is not { } loaded)
        {
            Log.Error($"There is no cut-scene {loadSceneName}");
            // The end leads on to the next step, so whoever has asked finishes this one first.
            yield return null;
            isLoading = false;
            LeaveCutScene();
            yield break;
        }
        activeSceneName = loadSceneName;
        InGameControll(true);
        loaded.PreInitialize();
        yield return loaded.LoadAssetBundle();
        isLoading = false;
        if (cutscene == null)
            yield break;
        foreach (var listener in loaded.ShownObjects.SelectMany(shown => shown.AllBelow<AudioListener>(inactive: true)))
            World.Destroy(listener);
        Begin(loaded, Nudge);
    }

    void Begin(GameCutscene loaded, float secondsOn)
    {
        // The cut-scene covers the screen from here on, and the caller's blocker would lie above its skip button.
        UISystemDialog.SetNoTouch(false);
        OnSkipCutsceneEvent = false;
        SetActiveCutSceneObject(true);
        if (loaded.FindSection(sectionName) is { } section)
            loaded.PlaySection(section);
        else
            loaded.Play(currentTime + secondsOn);
    }

    public void Resume() => cutscene?.Resume();

    public void SetActiveCutSceneObject(bool isShown)
    {
        foreach (var shown in cutscene?.ShownObjects ?? [])
            shown.SetActive(isShown);
    }

    /// <summary>Holds a running battle still, or lets it go on.</summary>
    public void InGameControll(bool active)
    {
        if (UGameplayInfo.instance is not { } battle)
            return;
        // A tutorial takes the joystick before the film is loaded, and gets it back even if there is none.
        battle.LockJoystick(EJoystickLock.CutScene, active);
        if (active == (frozenBattle == battle))
            return;
        frozenBattle = active ? battle : null;
        if (active)
            battle.AddActorSpeedCount(UQuorvinGameSpeed.BulletTimeType.Cutscene);
        else
            battle.SubtractActorSpeedCount();
        battle.gameplayHUD?.ChainSkillVisualControl(!active);
    }

    public void LeaveCutScene()
    {
        playing = null;
        // As when a scene begins anew: whoever asked during the film finds the next screen free.
        UISystemDialog.instance?.gameExitPopupCtrl.CloseWindow();
        cutscene?.StopVoice();
        SetActiveCutSceneObject(false);
        InGameControll(false);
        UIGTutoMgr.Instance?.NextStep();
        World.Find<Tutorial.MainCtrl>()?.OnCutsceneLeft();
        UGameplayInfo.instance?.localCamera?.CameraAnimMod.StopCameraAnim(false);
        // The callback may ask for the next cut-scene.
        if (IsGalleryCutscene)
            UnLoadCutScene();
        finishedCallBack?.Invoke();
    }

    public void UnLoadCutScene() => Unload();

    /// <summary>Its scene is gone, by whatever way; a reference would keep all of it in memory.</summary>
    internal void Forget(GameCutscene gone)
    {
        if (held == gone)
            held = null;
    }

    Operation? Unload()
    {
        var loaded = cutscene;
        playing = null;
        currentTime = 0;
        InGameControll(false);
        SetActiveCutSceneObject(false);
        held = null;
        if (loaded == null)
            return null;
        loaded.Stop();
        loaded.Director.Alive()?.Object.SetActive(false);
        // The next load must not find it while it waits to be unloaded.
        loaded.Object.SetActive(false);
        return World.Unload(loaded.Object);
    }
}

/// <summary>On a cut-scene's skip button.</summary>
public sealed class UCutSceneController : Component
{
    public void SkipCutScne() => UCutSceneManager.Instance.OnSkipCutsceneEvent = true;
}
