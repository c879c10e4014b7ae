/*
 * Plays the scene in which a hero changes from its old form to its awakened one. StateSequence
 * drives it: Init prepares the scene, LoadUnit places the figures of both forms, the intro plays,
 * and SetLoopState swaps the forms and starts the stars. The flags isLoaded, isIntroEnd and isSkip
 * tell OnBtnFinish what a click may do at each stage. Player.wakeUpUnitTableID must hold the
 * hero's old form when the scene starts; MainCtrl.RequestWakeUp sets it.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WakeUp;

/// <summary>
/// The scene in which a hero takes its awakened form: the old one stands through the intro, the new one takes its place after it.
/// The scene counts as a popup, so that the back key does what its button does.
/// </summary>
public sealed class WakeUpCinematicCtrl : UIBasePopupCtrl
{
    const float BlendTime = 0.1f;

    /// <summary>Plays the intro and the loop.</summary>
    public AHeroUltimateActor actor;

    /// <summary>Each form stands twice: whole on the stage, and large behind it.</summary>
    public SceneObject[] originalUnitSpawn,
        wakeUpUnitSpawn;

    /// <summary>Shown with the new form.</summary>
    public SceneObject revealRoot;
    public UICharacterStatInform unitInform;
    public WakeUpStars stars;
    public Label finishLabel;
    public Color mainColor = new(126 / 255f, 126 / 255f, 126 / 255f, 1),
        specColor = new(135 / 255f, 162 / 255f, 229 / 255f, 1),
        rimColor = new(1, 233 / 255f, 218 / 255f, 1);
    public float rimExp = 3.3f,
        rimAmp = 5;

    readonly List<ALobbyPawn> originalUnitPawn = [],
        wakeUpUnitPawn = [];
    bool isLoaded,
        isIntroEnd,
        isSkip;
    int grade;

    UAnimComponent Actions => actor.Get<UAnimComponent>()!;

    public override void OnStarted() => StartTask(StateSequence());

    IEnumerator StateSequence()
    {
        try
        {
            Init();
            // The id is read but not cleared here, because MainCtrl.SetUp needs it to recognise
            // the return from this scene and resets it then.
            yield return LoadUnit(Player.wakeUpUnitTableID, originalUnitSpawn, originalUnitPawn);
            yield return LoadUnit(WokenForm(Player.wakeUpUnitTableID), wakeUpUnitSpawn, wakeUpUnitPawn);
            StartAnimationIntro();
        }
        finally
        {
            // Until this is set, the button does nothing. The finally block sets it and unloads
            // the resources even if the setup throws.
            isLoaded = true;
            UnloadResources();
        }
        // Ends when the intro has run out, or when OnBtnFinish has put the loop in its place.
        while (actor.IsPlayingAnim(Actions.introName))
            yield return null;
        isIntroEnd = true;
        SetLoopState();
    }

    void Init()
    {
        SetActivePopupID();
        if (ABGMModuleComponent.instance is { awakeBGM_ID: > 0 } music)
            music.OnPlayBGM(music.awakeBGM_ID, isLoop: false);
        AddBlackMask();
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.SetCameraShow(false);
        Actions.defaultActionName = Actions.introName;
        actor.PreStart();
        actor.PreStart_InitializeCSV();
        // Holds the actor while the forms load; StartAnimationIntro lets it go on.
        actor.PauseAnim();
        var hero = Player.netPlayerData.FindUnitData(GetLobbyMenuData().CurrentTargetUnitUID);
        grade = hero?.ultimateGrade ?? 0;
        unitInform.SetCharacterStatByData(hero);
        // The lobby may show the hero in its old form.
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
    }

    /// <summary>
    /// Goes through the steps from 1 up and takes the first unit_id that isn't 0. If steps 1 and 2
    /// have 0 and step 3 has 7, the result is 7. Without such a step it is 0, for which LoadUnit
    /// places nothing.
    /// </summary>
    static int WokenForm(int unitTableID) =>
        Enumerable
            .Range(1, WakeUpRules.LastStep)
            .Select(step => WakeUpRules.Step(Tables, unitTableID, step)?.unit_id ?? 0)
            .FirstOrDefault(id => id != 0);

    /// <summary>The figures wait hidden. The scene goes on without those of an unknown hero.</summary>
    IEnumerator LoadUnit(int unitTableID, SceneObject[] spawns, List<ALobbyPawn> pawns)
    {
        if (unitTableID == 0)
            yield break;
        yield return UResourceDelegator.Instance.PreLoad_ResourcesForLobbyUnit(unitTableID, unitTableID);
        foreach (var spawn in spawns)
        {
            // A spawn that gets no pawn is passed over, so the list may be shorter than the
            // spawns.
            if (
                UGameUnitPackage.PlaceLobbyUnit(unitTableID, unitTableID, spawn, (int)ETeamSlotType.TeamSlot_INVALID)
                is not { } pawn
            )
                continue;
            pawn.Object.Name += "(Cinematic Unit Preview)";
            if (pawn.MyAnimComp is { isNeedPreloadAsset: true, IsInitialize: false } actions)
                yield return actions.Cor_Init();
            pawn.PauseAnim();
            pawn.DisableShadow();
            pawn.MyMatColor.Alive()?.SetColor(mainColor, specColor, rimColor, rimExp, rimAmp, 1);
            pawns.Add(pawn);
        }
    }

    static void Present(List<ALobbyPawn> pawns, string action)
    {
        foreach (var pawn in pawns)
        {
            // LoadUnit left the pawn paused, so showing it and choosing an action isn't enough: it
            // must be resumed as well.
            pawn.Object.SetActive(true);
            pawn.PlayAnim(action, BlendTime);
            pawn.ResumePauseAnim();
        }
    }

    void StartAnimationIntro()
    {
        Present(originalUnitPawn, UUnitInformationPreviewUnit.Idle);
        actor.ResumePauseAnim();
    }

    void SetLoopState()
    {
        // The new form appears and the old one goes without a yield between them, so no frame is
        // left with an empty stage.
        Present(wakeUpUnitPawn, UUnitInformationPreviewUnit.Emotion);
        foreach (var pawn in originalUnitPawn)
            pawn.Object.SetActive(false);
        revealRoot.SetActive(true);
        finishLabel.Text = Tables.GetGameStringTableText(TextKey.Confirm);
        // Two tasks side by side: the stars light after 1 second, and their sound starts after
        // 1.1, a tenth of a second behind.
        StartTask(StartGradeStarAnimation());
        StartTask(AppearStarSound());
    }

    IEnumerator StartGradeStarAnimation()
    {
        yield return Wait.Seconds(1);
        stars.Light(grade);
    }

    IEnumerator AppearStarSound()
    {
        yield return Wait.Seconds(1.1);
        yield return WakeUpStars.Chime(grade);
    }

    /// <summary>Skips the intro; after it, leads back to the awakening screen.</summary>
    public void OnBtnFinish()
    {
        if (isIntroEnd)
        {
            // Releases the popup directly, since CloseWindow calls this method and would recurse
            // without end.
            SetReleasePoupID();
            GetUIBaseChildComponent<CommonTopMenuCtrl>()?.OnBtnBack();
            DestorySceneAndDependence();
        }
        else if (isLoaded && !isSkip)
        {
            // Stops further clicks from starting the loop again before StateSequence has noticed
            // the end of the intro and set isIntroEnd.
            isSkip = true;
            actor.PlayAnim(Actions.loopName, 0);
        }
    }

    public override void CloseWindow() => OnBtnFinish();
}
