/*
 * Plays the reveal of summoned heroes from the horn's call to the way out. OnStarted hands items
 * to itemCtrl, and otherwise starts Run, directly or after a tutorial; Run builds the horn and
 * plays its clip. From there the clip's events drive the scene: OnDiceResultCinematic starts one
 * hero or the spread of cards, and OnDiceUI brings the captions. The field act is shared by
 * coroutines, events and buttons, and decides which of them count at a given moment. Opening a
 * card replays the end of the horn's clip, so single heroes and cards use the same reveal. Leave
 * ends it all.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Client.HeroInformation;
using Kestrin.Client.Preview;
using Kestrin.Client.Story;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Summon;

/// <summary>
/// The scene that presents new heroes. The ship's horn (the "dice") sounds, and the events of its clips carry the scene on
/// to one hero or to a spread of cards.
/// </summary>
public sealed partial class SummonCinematicCtrl : UIBasePopupCtrl
{
    /// <summary>
    /// Luckiest is what LuckOf gives for TopGrade, 5 - 4 + 1 = 2, and also the last index of Dice,
    /// so these must change together.
    /// </summary>
    const int TopGrade = 5,
        RareGrade = 4,
        RareBackground = 3001,
        Luckiest = 2;
    /// <summary>
    /// In seconds, counted from the moment the figure has loaded.
    /// </summary>
    const float HeldBreath = 1.1f;

    /// <summary>Of the bubble; from its middle to what it hangs beside; and where it still fits on the screen.</summary>
    const float TalkHeight = 92,
        TalkDistance = 190,
        RightmostTalk = 440;
    /// <summary>
    /// The grade is appended to give the clip's name, as in "UI_Animation_Summon_Grade5".
    /// </summary>
    const string gradeAnimName = "UI_Animation_Summon_Grade";

    /// <summary>The light in which a new hero stands.</summary>
    const float remote_RimExp = 3.3f,
        remote_RimAmp = 5;
    static readonly Color remote_MainColor = Color.FromBytes(126, 126, 126),
        remote_SpecColor = Color.FromBytes(135, 162, 229),
        remote_RimColor = Color.FromBytes(255, 233, 218),
        outlineColor = new(6, 4.5f, 2); // brighter than any paint, for it is all that shows in the dark

    public SceneObject preSummon3GradeDice,
        preSummon4GradeDice,
        preSummon5GradeDice;
    public SceneObject root,
        modelRoot,
        talkOffset,
        bgEffectRoot,
        curtains,
        characterCover,
        newMark,
        fadeInOut,
        fadeInOut_WithNew,
        sprite_SkipFX;
    public UUnitInformationPreviewUnit spawnRoot;
    public TextureWidget bgTexture;

    /// <summary>Covers the change from the horn to the heroes.</summary>
    public Sprite hornFlash;
    public Button btn_Skip,
        confirmBtn,
        nextBtn,
        linkUnitManagementBtn;
    public Sprite sprite_UnitBattleType;
    public Label label_UnitName,
        label_Talk;
    public UIUnitPositionInfo[] unitPositionInfo;
    public ClipPlayer animObj_Grade_Root;

    /// <summary>Shakes what belongs to the hero, and puts out the lights before one of 5 stars.</summary>
    public UIThemaIntroAnimEvent heroEvents;
    public SceneObject[] animObj_Grade;
    public SummonCinematicValue summonCinematicValue;
    public SummonCinematicPopupCtrl popupCtrl;
    public SumminCenematicItemCtrl itemCtrl;

    /// <summary>What is being played. A press, or an event of a clip, means something in its own act only.</summary>
    enum Act
    {
        /// <summary>The horn calls.</summary>
        Call,

        /// <summary>A hero of 5 stars stands in the dark.</summary>
        Dark,

        /// <summary>A hero stands in the light. The end of the horn's clip brings the captions.</summary>
        Hero,

        /// <summary>Cards fly or turn.</summary>
        Cards,

        /// <summary>The cards wait for the player.</summary>
        Choice,

        /// <summary>The player has left.</summary>
        End,
    }

    /// <summary>
    /// Starts as Call without an assignment, because that is the enum's first value.
    /// </summary>
    Act act;
    SummonHorn? diceCinemaModelObj;
    /// <summary>
    /// Unit table IDs in the order of the result; the index of a hero is also the index of its
    /// card.
    /// </summary>
    readonly List<int> heroes = [];
    /// <summary>
    /// luckyNum runs from 0 to 2 and is the best luck among the heroes; selectUnitTableID is the
    /// hero being revealed.
    /// </summary>
    int luckyNum,
        selectUnitTableID;
    bool first5StartTutorialRun,
        isSkipped;

    /// <summary>
    /// Set for each hero before the illustration opens, and OnBtnNext does nothing while it is
    /// true.
    /// </summary>
    public bool heroSummonillustPopupShow { get; set; }

    static FSummonCinemaResult summonResult => Player.summonCinematicResult;
    ADiceActor? diceModelActor => diceCinemaModelObj?.actor;
    bool isOnceCinemaPawn => heroes.Count == 1;
    /// <summary>
    /// Used both to start and to stop the sound, so luckyNum must not change in between.
    /// </summary>
    ESoundID StartSound => luckyNum == 0 ? ESoundID.UI_Gatcha_01_Start : ESoundID.UI_Gatcha_5Star_01_Start;

    /// <summary>
    /// Ordered by luck, since luckyNum and LuckOf are used as indexes.
    /// </summary>
    SceneObject[] Dice => [preSummon3GradeDice, preSummon4GradeDice, preSummon5GradeDice];

    /// <summary>
    /// Grades 1 to 3 give 0, grade 4 gives 1 and grade 5 gives 2.
    /// </summary>
    static int LuckOf(int hero) => Math.Max(0, GradeOf(hero) - RareGrade + 1);

    /// <summary>
    /// A hero missing from the table counts as grade 1. The clamp to 1..5 lets callers use grade -
    /// 1 as an index into the lists kept by grade.
    /// </summary>
    static int GradeOf(int hero) => Math.Clamp(Tables.GetUnitTable(hero)?.grade ?? 1, 1, TopGrade);

    public override void OnStarted()
    {
        sceneMainRoot ??= Object.Root;
        SetActivePopupID();
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        Bar?.SetCameraShow(false);
        // A count already noted is kept, so it can outlast repeated summons; Leave puts it back to
        // 0.
        if (
            Progress.summonHaveItemCount == 0
            && Player.currentSummonType is not (SUMMON_TYPE.Piece or SUMMON_TYPE.RewardOnly or SUMMON_TYPE.Compose)
        )
            Progress.summonHaveItemCount = summonResult.selectSlot?.haveCount ?? 0;
        // Orbs and materials are shown by itemCtrl. The horn is not built and heroes stays empty.
        if (summonResult.summonRes?.SummonCate is eSummonCate.Orb or eSummonCate.Material)
        {
            root.SetActive(false);
            itemCtrl.StartItemSummon();
            return;
        }
        heroes.AddRange(summonResult.summonUnitTableIDs);
        // With nobody to present, the confirm button is the way on. Init relies on this check,
        // since it takes the maximum of the list.
        if (heroes.Count == 0)
        {
            btn_Skip.Object.SetActive(false);
            confirmBtn.Object.SetActive(true);
            UnloadResources();
            return;
        }
        // The music stays off for the whole scene; OnDestroyed starts the lobby's again.
        ABGMModuleComponent.instance?.OnStopBGM(true);
        // Run is not started in this branch. The tutorial's callback, AdditiveTutorialSuccess,
        // does it through WaitCutScene.
        if (Check5StarTutorial())
        {
            first5StartTutorialRun = true;
            LiftMasks();
            AdditiveTutorial(AdditiveTutorialSuccess);
            return;
        }
        if (Player.isTutorialRunning && Player.currentTutorialID == (int)TUTORIAL_ID.ConditionTutoFirstDie)
            Player.firstDieTutorialUnitTableID = heroes[0];
        StartTask(nameof(Run));
    }

    /// <summary>
    /// Needs a free moment, a hero of 5 stars among the new ones, and a tutorial that may still be
    /// shown.
    /// </summary>
    public bool Check5StarTutorial() =>
        !Player.isTutorialRunning
        && heroes.Exists(hero => GradeOf(hero) == TopGrade)
        && Player.EnableCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoFourStarHeroSummon);

    /// <summary>The horn waits for the end of the tutorial. If there is none, it sounds at once.</summary>
    public void AdditiveTutorialSuccess(bool isSuccess) => StartTask(WaitCutScene(isSuccess));

    IEnumerator WaitCutScene(bool hasTutorial)
    {
        while (hasTutorial && Player.isTutorialRunning)
            yield return null;
        yield return Run();
    }

    IEnumerator Run()
    {
        var dice = Init();
        yield return null;
        UnloadResources();
        dice.ModifyRenderQ();
        // A skip may have been pressed before the horn existed, when PlayDice could do nothing;
        // isSkipped makes up for it here by going straight to the finish.
        PlayDice(isFinish: Player.currentSummonType == SUMMON_TYPE.Compose || isSkipped);
    }

    ADiceActor Init()
    {
        // Comes first because the choice of horn and the flash depend on it. Heroes of grades 3, 3
        // and 5 have luck 0, 0 and 2, so the horn for grade 5 sounds.
        luckyNum = heroes.Max(LuckOf);
        diceCinemaModelObj = UGameStatices.AddWidgetChild<SummonHorn>(modelRoot, Dice[luckyNum])!;
        diceCinemaModelObj.Init();
        ColorFlash(luckyNum);
        var dice = diceCinemaModelObj.actor;
        // The clip's events call these three, so they are set before anything plays.
        dice.onDiceSound = OnDiceSound;
        dice.onDiceResult = OnDiceResultCinematic;
        dice.onDiceUI = OnDiceUI;
        if (heroes.Exists(hero => GradeOf(hero) == TopGrade))
        {
            bgEffectRoot.SetActive(true);
            bgTexture.Picture = Tables.GetGameImgTable(RareBackground)?.GetImgTexture();
        }
        // A single hero is known at once; in a spread, Cor_PlayOpenCard names the hero when a card
        // is chosen.
        if (isOnceCinemaPawn)
            selectUnitTableID = heroes[0];
        else
            SetUpCards();
        return dice;
    }

    /// <summary>The flash has the light of the horn that calls heroes of such luck.</summary>
    void ColorFlash(int luck) => hornFlash.Color = Dice[luck].Below<SummonHorn>(inactive: true)!.light with { A = 0 };

    /// <summary>
    /// Starts the horn's clip and the matching flash together. Before Init has built the horn it
    /// does nothing.
    /// </summary>
    void PlayDice(bool isFinish)
    {
        if (diceCinemaModelObj is not { } horn)
            return;
        horn.Play(isFinish ? horn.actor.finishAnimName : horn.actor.normalAnimName);
        hornFlash.Get<ClipPlayer>()?.Replay(isFinish ? "finish-flash" : "call-flash");
    }

    public void RemoveAllEffectAttachedBone() => diceCinemaModelObj?.RemoveAllEffectAttachedBone();

    public void OnDiceSound()
    {
        // The plainest call gets the card sound on top of its start sound.
        if (luckyNum == 0)
            UGameStatices.Play2DSound(ESoundID.UI_Gatcha_Card);
        UGameStatices.Play2DSound(StartSound);
    }

    /// <summary>The call has gone out: the horn steps aside for those who heard it.</summary>
    public void OnDiceResultCinematic()
    {
        // The finish clip is played again for each card that is opened, and its event must not
        // start the whole reveal anew. From Call, several heroes lead to Cards, a single one of 5
        // stars to Dark, or to Hero if skipped, and any other to Hero.
        if (act != Act.Call)
            return;
        // Who is in a hurry sees the hero at once.
        act =
            !isOnceCinemaPawn ? Act.Cards
            : luckyNum == Luckiest && !isSkipped ? Act.Dark
            : Act.Hero;
        StartTask(nameof(Cor_OnDiceResultCinematic));
    }

    IEnumerator Cor_OnDiceResultCinematic()
    {
        btn_Skip.Object.SetActive(false);
        RemoveAllEffectAttachedBone();
        // The tutorial set off by a hero of 5 stars may have a step at this point; the horn
        // freezes in its pose until the tutorial ends.
        if (first5StartTutorialRun && TutorialCheck())
        {
            diceModelActor?.PauseAnim();
            while (Player.isTutorialRunning)
                yield return null;
            diceModelActor?.ResumePauseAnim();
        }
        StartTask(isOnceCinemaPawn ? CorSummonResultAnimation() : CorTenSummonResultAnimation());
        UGameStatices.Stop2dSound(StartSound);
        // Holds the finishing sound back until HoldBreath turns the lights on. In the other acts
        // it sounds at once.
        while (act == Act.Dark)
            yield return null;
        UGameStatices.Play2DSound(luckyNum == 0 ? ESoundID.UI_Gatcha_02_Finish : ESoundID.UI_Gatcha_5Star_02_Finish);
    }

    /// <summary>
    /// Serves the single hero as well as a chosen card. The caller must have set selectUnitTableID
    /// and act beforehand, as both are read here.
    /// </summary>
    IEnumerator CorSummonResultAnimation()
    {
        if (Tables.GetUnitTable(selectUnitTableID) is not { } row)
            yield break;
        var grade = GradeOf(row.id);
        curtains.SetActive(true);
        // Set well before the popup opens, so that OnBtnNext cannot slip through during the wait
        // for the illustration.
        heroSummonillustPopupShow = Tables.GetGalleryUnitIllust(row.illust_id) != null;
        animObj_10Gachya.Transform.LocalPosition = OutOfView;
        // The lights go out before the figure is loaded, so it first appears in the dark.
        if (act == Act.Dark)
            heroEvents.FadeOut();
        // Greet is handed over as the callback for the loaded figure.
        spawnRoot.LoadLobbyUnitActor(row.id, row.id, Greet);
        // Stars, shaking and background wait here; by the time this returns, act is Hero.
        if (act == Act.Dark)
            yield return HoldBreath();
        if (grade == TopGrade)
            heroEvents.ShakeScreen();
        animObj_Grade_Root.Object.SetActive(true);
        foreach (var star in FindGradeAnimationObject(grade).AllBelow<Sprite>(true))
            star.SpriteName = row.IsUltimateUp() ? "star-awake-small" : "star-small";
        animObj_Grade_Root.Replay(gradeAnimName + grade);
        StartTask(nameof(Cor_SpawnSelectUnitBGEffect), grade);
        if (!heroSummonillustPopupShow)
            yield break;
        yield return Wait.Seconds(summonCinematicValue.waitTimeForIllust);
        popupCtrl.OpenWindow(SummonCinematicPopupCtrl.POPUP_TYPE.HeroSummonIllust, row.illust_id);
    }

    /// <summary>
    /// Dresses the figure according to act. A hero of 5 stars in the dark gets it twice: idle and
    /// black with a bright outline after loading, then with the greeting gesture and normal colours
    /// when HoldBreath calls again.
    /// </summary>
    void Greet()
    {
        var isInTheDark = act == Act.Dark;
        spawnRoot.PlayeAnimation(isInTheDark ? UUnitInformationPreviewUnit.Idle : UUnitInformationPreviewUnit.Emotion);
        if (spawnRoot.PreviewUnit is not { } figure)
            return;
        figure.DisableShadow();
        figure
            .Object.GetOrAdd<ULobbyMaterialColor>()
            .SetColor(
                isInTheDark ? Palette.Ink : remote_MainColor,
                remote_SpecColor,
                isInTheDark ? outlineColor : remote_RimColor,
                remote_RimExp,
                remote_RimAmp,
                1
            );
    }

    /// <summary>A hero of 5 stars stands in the dark for a moment; then the lights go on.</summary>
    IEnumerator HoldBreath()
    {
        // Loading time does not count, so the player sees the outline for the full 1.1 seconds.
        while (spawnRoot.IsLoading)
            yield return null;
        yield return Wait.Seconds(HeldBreath);
        // Must precede Greet, which picks pose and colours by act. It also releases the coroutines
        // that wait for the dark to end.
        act = Act.Hero;
        heroEvents.FadeIn();
        ShowAnew(sprite_SkipFX);
        Greet();
    }

    /// <summary>
    /// Not a mere lookup: it also shows the object for this grade in place of the others. The grade
    /// counts from 1.
    /// </summary>
    public SceneObject FindGradeAnimationObject(int grade)
    {
        ShowOnly(animObj_Grade, grade - 1);
        return animObj_Grade[grade - 1];
    }

    public void OnDiceUI() => StartTask(nameof(CorSummonUIAnimation));

    /// <summary>Shows the captions of the hero who is being revealed, as soon as the hero is there and in the light.</summary>
    IEnumerator CorSummonUIAnimation()
    {
        // Waits for whichever comes last, the light or the figure. During the deal of a spread act
        // is not Hero, so the same clip event brings no captions.
        while (act == Act.Dark || spawnRoot.IsLoading)
            yield return null;
        if (act == Act.Hero)
            ShowCaptions();
    }

    void ShowCaptions()
    {
        if (Tables.GetUnitTable(selectUnitTableID) is not { } row)
            return;
        characterCover.SetActive(true);
        // Must be read before DeleteNewUnit4Summon below, which takes the mark away; newMark and
        // the choice of fade depend on it.
        var isNew = Player.netPlayerData.IsNewUnit4Summon(row.id);
        ShowAnew(isNew ? fadeInOut_WithNew : fadeInOut);
        SetUnitTalk(row.Summon_ui_string);
        newMark.SetActive(isNew);
        Player.netPlayerData.DeleteNewUnit4Summon(row.id);
        row.SetBattleTypeIconPopup(sprite_UnitBattleType);
        label_UnitName.Text = Text(row.ui_string);
        // Pairs badges with the hero's two positions and stops at the shorter list. Position 0
        // means none, and hides the badge.
        foreach (var (badge, position) in unitPositionInfo.Zip([row.position_1, row.position_2]))
        {
            badge.Object.SetActive(position != 0);
            if (position != 0)
                badge.Init(position);
        }
        // A single hero is the end of the show; a hero from a card leads back to the spread.
        if (isOnceCinemaPawn)
            ShowWaysOut();
        else
            nextBtn.Object.SetActive(true);
    }

    /// <summary>
    /// An ID of 0 means the hero says nothing, and the bubble is hidden.
    /// </summary>
    public void SetUnitTalk(int stringId)
    {
        talkOffset.SetActive(stringId != 0);
        if (stringId == 0)
            return;
        label_Talk.Text = Text(stringId);
        PlaceTalk();
    }

    /// <summary>The bubble hangs beside the speaker's head, as near as hat and weapon allow.</summary>
    void PlaceTalk()
    {
        // If a camera, the figure, its head bone or its mesh is missing, the bubble stays where it
        // was.
        if (
            spawnRoot is not { previewCamera: { } eye, PreviewUnit: { } speaker }
            || speaker.GetBoneTransform("Bip001 Head") is not { } head
            || speaker.Object.Below<SkinnedRenderer>() is not { } figure
            || talkOffset.Root.Below<UICamera>()?.Camera is not { } page
        )
            return;
        var captions = talkOffset.Transform.Parent!;
        var mouth = OnPage(head.Position);
        // Looks for the rightmost point of the posed mesh within 46 units above or below the head,
        // which is half the bubble's height. The head's own point is appended so that Max has a
        // value even if no vertex lies in that band.
        var beside = (figure.Bake()?.Positions ?? [])
            .Select(point => OnPage(figure.Transform.ToWorld(point)))
            .Where(point => Math.Abs(point.Y - mouth.Y) < TalkHeight / 2)
            .Append(mouth)
            .Max(point => point.X);
        // With the edge at 200 the bubble goes to 390; at 300 it would be 490 and is held at 440.
        talkOffset.Transform.LocalPosition = new Vector3(Math.Min(beside + TalkDistance, RightmostTalk), mouth.Y, 0);

        // Goes from the world through the hero's camera to the screen, then through the page's
        // camera into the space of the bubble's parent, so that figure and bubble can be compared.
        Vector3 OnPage(Vector3 point) => captions.FromWorld(page.ScreenToWorld(eye.WorldToScreen(point)));
    }

    /// <summary>
    /// Reached when nothing is left to reveal: after a single hero's captions, or once the cards
    /// are all open. SetConsecutively adds the repeat button if the summon can be had again.
    /// </summary>
    void ShowWaysOut()
    {
        confirmBtn.Object.SetActive(true);
        linkUnitManagementBtn.Object.SetActive(true);
        SetConsecutively();
    }

    public void OnPlaySkip()
    {
        // Counts once, and during the call alone; later the reveal has begun and the horn needs no
        // hurrying.
        if (isSkipped || act != Act.Call)
            return;
        isSkipped = true;
        btn_Skip.Object.SetActive(false);
        ShowAnew(sprite_SkipFX);
        StartTask(nameof(CorDelaySkipModelAnim));
    }

    /// <summary>
    /// Jumps to the end of the horn's clip. Besides the skip button, Cor_PlayOpenCard uses it for
    /// each chosen card, so it does not look at isSkipped.
    /// </summary>
    IEnumerator CorDelaySkipModelAnim()
    {
        yield return Wait.Seconds(0.05);
        RemoveAllEffectAttachedBone();
        PlayDice(isFinish: true);
    }

    /// <summary>The back key presses whichever button leads on.</summary>
    public override void CloseWindow()
    {
        // The order is the priority: the first button visible on the screen is clicked. While
        // cards fly and none is visible, the key does nothing.
        Button[] buttons = [btn_Skip, nextBtn, allOpenBtn, confirmBtn, itemCtrl.confirmBtn];
        Array.Find(buttons, button => button.Object.ActiveInHierarchy)?.Click();
    }

    public void OnBtnConfirm()
    {
        // Returns to the place the summon came from: the world map after a reward, the compose
        // screen after composing, and the hero summons otherwise.
        var screen = Player.currentSummonType switch
        {
            SUMMON_TYPE.RewardOnly => SceneName.WorldMap,
            SUMMON_TYPE.Compose => SceneName.Compose,
            _ => SceneName.HeroSummon,
        };
        Leave(screen);
    }

    public void OnLinkUnitManagement() => Leave(SceneName.HeroManagement1);

    /// <summary>To where rubies are had for honour; the way back leads to the summons.</summary>
    public void OnBtnStore()
    {
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Ruby;
        Leave(SceneName.Shop, backTo: SceneName.HeroSummon);
    }

    public void Leave(SceneName screen, SceneName backTo = SceneName.Lobby)
    {
        // Setting act to End makes a second press harmless. A request under way also keeps the
        // scene open.
        if (act == Act.End || Request.IsUnderWay)
            return;
        act = Act.End;
        Player.isContinueSummon = false;
        Progress.summonHaveItemCount = 0;
        // The result is shared through Player and would otherwise outlast the scene; callers must
        // take what they need from it before leaving.
        summonResult.Clear();
        Player.achieveManager.isDisableNotice = false;
        Bar?.SetCameraShow(true);
        Menus.GoTo(screen, backTo);
        DestroyRoot();
    }

    public void OnBtnHeroStatic()
    {
        if (Tables.GetUnitTable(selectUnitTableID) is { } row)
            this.OpenWindowOnce(
                "EvaluateWindow",
                UGameStatices.CONST_TAG_HeroStaticCtrl,
                window => ((HeroStatic.MainCtrl)window).MakeContents(HeroStatic.TOP_TOGGLE.HeroVote, DisplayUnit(row))
            );
    }

    public void DestroyRoot()
    {
        // Repeated here because this method is public and can be called without Leave.
        Player.achieveManager.isDisableNotice = false;
        DestorySceneAndDependence();
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        // The music component may be gone already when the scene is torn down. Otherwise the
        // volume is set from the settings before the lobby's music starts.
        if (ABGMModuleComponent.instance.Alive() is not { } music)
            return;
        music.OnBgmVolume(Settings.bgmVolume);
        music.OnPlayBGM(music.lobbyBGM_ID);
    }
}
