/*
 * Connects a battle's widgets to the running battle, and shows, hides or moves them as it goes on.
 * PostAwake_Initialize collects the widgets and puts them in their starting state,
 * PreStart_Initialize gives them handlers and heroes, and Start_Initialize starts the task that
 * fades the scene in and then either starts the battle or leaves that to an opening. Places noted
 * while linking are what the hiding methods later restore, so linking has to come first. Widgets
 * may be missing, hence the null checks throughout. Many virtual members answer null or do nothing
 * until a subclass overrides them.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// What every battle shows above the field. It owns no widget: they come from the mode's panel, which a subclass places before
/// <see cref="PostAwake_Initialize"/>, and from the scene's <see cref="UGamePlayUILinkObject"/>.
/// </summary>
public partial class UGameplayHUD : Component
{
    /// <summary>What must keep its tweens and tasks running is hidden by moving it here.</summary>
    const float OffScreenY = -10000;

    /// <summary>
    /// Sizes both arrays that are kept by slot, so a slot's enum value is also its index.
    /// LinkSkills writes six entries and needs at least that many places.
    /// </summary>
    const int SlotCount = (int)ETeamSlotType.TeamSlot_Max;

    /// <summary>Tween groups of the full-screen fade.</summary>
    const int FadeInGroup = 1,
        FadeOutGroup = 2;

    /// <summary>
    /// Holds the reasons that hide the panel at present. SetHideDefaultUI changes it, and brings
    /// the panel back only when the last reason has gone.
    /// </summary>
    readonly Locks<EPanelLock> panelLocks = new();

    /// <summary>Where the heroes' buttons stand while they are shown.</summary>
    readonly Vector3[] playerSkillHUDsPosition = new Vector3[SlotCount];
    /// <summary>
    /// Noted after BreakTimeDrop has been applied, so that showing the panel again does not undo
    /// the drop.
    /// </summary>
    Vector3 breakTimePosition;
    Sprite? uiSlowGameSpeedSprite,
        uiChainSkillSprite,
        enemyTargetAimSprite;
    /// <summary>
    /// The chain skill's banner and the player of its clip. The player is linked only if the banner
    /// exists, and the banner's task needs both.
    /// </summary>
    SceneObject? chainSkillObject;
    ClipPlayer? chainSkillAnimation;
    /// <summary>
    /// Kept in a field because the banner's task needs it only after its waits. The pawn may be
    /// gone by then, so it is read through Alive.
    /// </summary>
    ARemotePawn? tagRemotePawn;
    UIEnemyTargetAim? enemyTargetAim;

    /// <summary>How far below its usual place a break's count of blows stands.</summary>
    protected virtual float BreakTimeDrop => 0;

    // The bootstrap sets them.
    public SceneObject? parent_DefaultUI_Object { get; set; }
    public SceneObject? parent_SpecialUI_Object { get; set; }
    public Anchor? defaultModeRootAnchor { get; set; }
    public Anchor? specialModeRootAnchor { get; set; }
    public Transform? centerDefault => defaultModeRootAnchor?.Transform;

    // Of the mode's panel.
    public UGamePlayHUDLinkObject? gameplayHUDLinkObj { get; protected set; }
    public Button? UIAutoButton { get; protected set; }
    public Transform? UIAutoButtonAnim { get; protected set; }
    public Toggle? UIZoomButton { get; protected set; }
    public Transform? UIZoomButtonBackground { get; protected set; }
    public Button? UiGameSpeedButton { get; protected set; }
    public UIRemoteSkillHUD?[] PlayerSkillHUDs { get; } = new UIRemoteSkillHUD?[SlotCount];
    public UIHealthGaugeBar? PlayerHealthBar { get; protected set; }
    public UIBuffSortIcons? UIBuffSortIconsComp { get; protected set; }
    public UIRemoteSkillHUD_Tooltip? uiRemoteSkillHUDTooltip { get; protected set; }
    public SceneObject? UISkillTooltip { get; protected set; }
    public Label? UISkillToolTipName { get; protected set; }
    public Label? UISkillToolTipDescription { get; protected set; }

    // Of the scene.
    public UICinematicFirstScene? CinematicFirstScene { get; protected set; }
    public UIPauseMenu? uiPauseMenu { get; protected set; }
    public UIPauseMenu? UIPauseMenus => uiPauseMenu;
    public UIIngameChatting? UiChatting { get; protected set; }
    public Sprite? UIFullScreenFade { get; protected set; }
    public SceneObject? TopObject { get; protected set; }
    public SceneObject? BreakTimeObject { get; protected set; }
    public Transform? DraggableSkill_Follow { get; protected set; }
    public Label? UIDraggableSkill_Count { get; protected set; }
    public virtual UIEnemyTargetAim? EnemyTargetAim => enemyTargetAim;

    /// <summary>The battle's clock may go on.</summary>
    public bool isEnableGameplayTime { get; set; } = true;
    /// <summary>
    /// Asks for the state in the hierarchy, so a parent that is switched off also makes this false.
    /// </summary>
    public bool IsEnableChainSkillSprite => uiChainSkillSprite is { Object.ActiveInHierarchy: true };
    public bool IsPlayingChainSkillAnimation => chainSkillAnimation?.IsPlaying() == true;

    /// <summary>The chain skill's banner has begun. The tag hero waits for that, and then for its end.</summary>
    public bool IsPlayChainAnimation { get; set; }

    /// <summary>While it is on, the battle runs at the usual speed whatever the player has chosen.</summary>
    public bool IsPlayingCinematic
    {
        // Writing has a side effect even when the value stays the same: the battle works out its
        // game speed again.
        get;
        set
        {
            // Stored before the call below, so that whatever reads this property during the
            // refresh finds the new value.
            field = value;
            UGameplayInfo.instance?.ReflashGameSpeed();
        }
    }

    // --- starting, in the order of the calls ---

    public virtual void PostAwake_Initialize()
    {
        // The two sources are independent. Without a panel the buttons and skill slots stay null,
        // yet the overlays and menus of the scene are still linked.
        if (gameplayHUDLinkObj is { } panel)
        {
            LinkButtons(panel);
            LinkSkills(panel);
            PlayerHealthBar = panel.playerHealthBar;
            UIBuffSortIconsComp = panel.playerBuffIcons;
            UIBuffSortIconsComp?.PostAwake();
        }
        if (UGamePlayUILinkObject.Instance is { } scene)
        {
            LinkOverlays(scene);
            LinkMenus(scene);
        }
    }

    /// <summary>
    /// Only gathers the widgets; their handlers come in PreStart_Initialize. The auto button's
    /// animation starts switched off, and SetHideDefaultUI decides about it whenever the panel
    /// comes into sight.
    /// </summary>
    void LinkButtons(UGamePlayHUDLinkObject panel)
    {
        UIAutoButton = panel.buttonAuto;
        UIAutoButtonAnim = panel.buttonAutoAnimation?.Transform;
        panel.buttonAutoAnimation?.SetActive(false);
        UIZoomButton = panel.toggleCamera;
        UIZoomButtonBackground = panel.toggleCameraBackground?.Transform;
        UiGameSpeedButton = panel.gameSpeedButton;
    }

    void LinkSkills(UGamePlayHUDLinkObject panel)
    {
        uiRemoteSkillHUDTooltip = panel.playerRemoteSkillToolTip;
        uiRemoteSkillHUDTooltip?.PostAwake();
        uiRemoteSkillHUDTooltip?.onEvent_ShowTooltip.Set(OnRemoteCTRL_ShowTooltip);
        uiRemoteSkillHUDTooltip?.onEvent_HideTooltip.Set(OnRemoteCTRL_HideTooltip);

        // The order is a rule: the index is cast to ETeamSlotType and is also the place in
        // PlayerSkillHUDs. The third entry, for instance, has index 2, is stored at
        // PlayerSkillHUDs[2] and is told that it is slot 2. Swapping two entries would give heroes
        // each other's buttons.
        UIRemoteSkillHUD?[] bySlot =
        [
            panel.skillHUD_PlayerLeader,
            panel.skillHUD_PlayerSecondary1,
            panel.skillHUD_PlayerSecondary2,
            panel.skillHUD_PlayerSecondary3,
            panel.skillHUD_PlayerSecondary4,
            panel.skillHUD_PlayerTagLeader,
        ];
        foreach (var (slot, skills) in bySlot.Index())
        {
            PlayerSkillHUDs[slot] = skills;
            // Read before anything can move the buttons away, as SetHidePlayerSkillHUD takes it
            // for the place to return to. A missing button leaves zero, which is harmless because
            // there is nothing to move.
            playerSkillHUDsPosition[slot] = skills?.Transform.LocalPosition ?? default;
            skills?.PostAwake((ETeamSlotType)slot, ESpawnActorType.Spawn_LocalRemote);
        }

        UISkillTooltip = panel.skillToolTip;
        UISkillTooltip?.SetActive(false);
        UISkillToolTipName = panel.skillToolTipName;
        UISkillToolTipDescription = panel.skillToolTipDescription;
    }

    /// <summary>
    /// Takes the overlays from the scene and switches off those that wait for an event. The
    /// full-screen fade is the exception and starts switched on.
    /// </summary>
    void LinkOverlays(UGamePlayUILinkObject scene)
    {
        uiSlowGameSpeedSprite = scene.slotGameSpeedBG;
        uiSlowGameSpeedSprite?.Object.SetActive(false);
        uiChainSkillSprite = scene.chainSkillBG;
        uiChainSkillSprite?.Object.SetActive(false);
        chainSkillObject = scene.chainSkillObject;
        chainSkillObject?.SetActive(false);
        chainSkillAnimation = chainSkillObject == null ? null : scene.chainSkillObjectAnimation;
        enemyTargetAim = scene.uiEnemyTargetAim;
        enemyTargetAim?.Object.SetActive(false);
        // The search has to include inactive objects, since the aim was switched off just above.
        enemyTargetAimSprite = enemyTargetAim?.Below<Sprite>(inactive: true);

        UIFullScreenFade = scene.sceneFade;
        // Covers the field until SceneFadeIn has ended and OnFinishedSceneFadeIn switches it off.
        UIFullScreenFade?.Object.SetActive(true);
        UIFullScreenFade?.Transform.LocalPosition = Vector3.Zero;
        CinematicFirstScene = scene.uiCinematicFirstScene;
        TopObject = scene.topObject;
        BreakTimeObject = scene.breakTimeObject;
        // Lower first, then note the place. With a drop of 30, an object at y 100 goes to 70, and
        // 70 is what SetHideDefaultUI restores. The change is relative, so linking twice would
        // lower it twice.
        BreakTimeObject?.Transform.LocalPosition -= new Vector3(0, BreakTimeDrop, 0);
        breakTimePosition = BreakTimeObject?.Transform.LocalPosition ?? default;

        DraggableSkill_Follow = scene.draggableSkillMark;
        DraggableSkill_Follow?.Object.SetActive(false);
        UIDraggableSkill_Count = DraggableSkill_Follow == null ? null : scene.draggableSkillMarkLabel;
    }

    void LinkMenus(UGamePlayUILinkObject scene)
    {
        // The kind of battle picks the one menu that this HUD uses. All four of the scene are
        // hidden afterwards, the chosen one included, so none is open at the start.
        uiPauseMenu = UGameplayInfo.instance?.Kind.PauseMenu(scene);
        uiPauseMenu?.PostAwake();
        UIPauseMenu?[] all =
        [
            scene.uiPauseMenu,
            scene.uiPauseMenuWithClearType,
            scene.uiPauseMenuGuildRaid,
            scene.uiPauseMenuGuildDominion,
        ];
        foreach (var menu in all)
            menu?.IsShow = false;

        UiChatting = scene.uiIngameChatting;
        UiChatting?.PostAwake();
        scene.uiInstantChatting?.DisableText();
    }

    public virtual void PreStart_Initialize()
    {
        // Without a battle there is nothing to bind to, so the buttons get no handlers and the
        // skill slots are not filled.
        if (UGameplayInfo.instance is not { } battle)
            return;
        UIAutoButton?.Clicked.Set(battle.OnPressAutoButton);
        UIZoomButton?.Changed.Set(battle.OnCameraZoom);
        UIZoomButton?.Value = battle.BeginsZoomedOut;
        UiGameSpeedButton?.Clicked.Set(battle.OnPressGameSpeedButton);
        CinematicFirstScene?.PreStart_Initialize();
        BuildPlayerSkillHUDs();
    }

    /// <summary>
    /// Binds the health bar to the leader and each skill button to the hero with the same index. An
    /// empty place in the list passes null to its button. The index goes straight into the array,
    /// so the list must not be longer than SlotCount.
    /// </summary>
    public virtual void BuildPlayerSkillHUDs()
    {
        if (UGameplayInfo.instance is not { } battle)
            return;
        PlayerHealthBar?.ShowGaugeBar(battle.GetLocalLeaderRemote());
        foreach (var (slot, hero) in battle.GetLocalGameplayingRemotes().Index())
            PlayerSkillHUDs[slot]?.PreStart(hero?.NetUnitData);
    }

    public virtual void Start_Initialize()
    {
        // Set before the task starts, so the battle keeps its usual speed while the scene fades
        // in. CorGameplayHUDFadeIn clears it, or the opening takes it over.
        IsPlayingCinematic = true;
        StartTask(nameof(CorGameplayHUDFadeIn));
    }

    public virtual IEnumerator CorGameplayHUDFadeIn()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.Seconds(0.1);
        // The fade is started but not awaited: the opening, or the battle, begins under it.
        SceneFadeIn();
        // An opening that returns true takes over the rest: clearing IsPlayingCinematic and
        // calling OnStartBattleScane. Going on here would start the battle during the film.
        if (StartCinemaBeginScene())
            yield break;
        IsPlayingCinematic = false;
        foreach (var tween in TopObject?.AllBelow<TweenPosition>() ?? [])
            tween.Play();
        UGameplayInfo.instance?.OnStartBattleScane();
    }

    public void SceneFadeIn() => Fade(FadeInGroup, OnFinishedSceneFadeIn);

    /// <summary>
    /// The sprite is switched off at the end of the fade, not just left clear. SceneFadeOut has to
    /// switch it on again.
    /// </summary>
    public virtual void OnFinishedSceneFadeIn() => UIFullScreenFade?.Object.SetActive(false);

    /// <summary>True when an opening plays; it is then up to the opening to start the battle.</summary>
    public virtual bool StartCinemaBeginScene() => false;

    /// <summary>The leader's or the tag hero's skill for the whole party, during the opening.</summary>
    public void ShowLeaderSkillUI(UTable_PassiveSkill inTable, bool isChainLeaderSkill)
    {
        if (CinematicFirstScene is not { } film)
            return;
        // The overlay has two sets of widgets, one for the main leader and one for the chain
        // leader, so both skills can be on the screen together.
        var root = isChainLeaderSkill ? film.rootChainLeaderSkill : film.rootMainLeaderSkill;
        var icon = isChainLeaderSkill ? film.chainLeaderSkillIcon : film.mainLeaderSkillIcon;
        var name = isChainLeaderSkill ? film.chainLeaderSkillName : film.mainLeaderSkillName;
        var description = isChainLeaderSkill ? film.chainLeaderSkillDesc : film.mainLeaderSkillDesc;
        // Activated before its tweens are replayed, so that they start on a visible object.
        root?.SetActive(true);
        UGameStatices.ReplayTweeners(root);
        inTable.SetLeaderSkillIcon(icon);
        name?.Text = Tables.GetGameStringTableText(inTable.ui_string);
        description?.Text = Tables.GetGameStringTableText(inTable.note_ui_string);
        StartTask(ShowLater(film.mainLeaderSkillLight, film.mainLeaderSkillLight_delayTime), "PlayLeaderSkillLight_Main");
        StartTask(ShowLater(film.chainLeaderSkillLight, film.chainLeaderSkillLight_delayTime), "PlayLeaderSkillLight_Chain");
    }

    /// <summary>
    /// Waits for its delay and then switches the light on. A missing light is allowed: the wait
    /// passes without effect.
    /// </summary>
    static IEnumerator ShowLater(SceneObject? light, float delay)
    {
        yield return Wait.Seconds(delay);
        light?.SetActive(true);
    }

    // --- ending ---

    public void SceneFadeOut()
    {
        // A fade-in that is still running would hide the sprite at its end.
        UGameStatices.StopTweeners(UIFullScreenFade?.Object, FadeInGroup);
        // The fade-in has left the sprite switched off, so it must be active before its tween is
        // looked up and played.
        UIFullScreenFade?.Object.SetActive(true);
        Fade(FadeOutGroup, OnFinishedFadeOut);
    }

    /// <summary>
    /// Leaves for the next scene only when the screen is covered, or at once if there is no fade to
    /// wait for.
    /// </summary>
    void OnFinishedFadeOut() => UGameplayInfo.instance?.NextSceneGameplay();

    /// <summary>
    /// Plays one tween group of the sprite and calls back at its end. If the sprite or that group
    /// is missing, the callback runs at once, so the flow does not wait for an end that cannot
    /// come: SceneFadeOut without a sprite goes to the next scene within the same call.
    /// </summary>
    void Fade(int group, Action finished)
    {
        if (UGameStatices.FindTweener(UIFullScreenFade?.Object, group) == null)
        {
            finished();
            return;
        }
        // Attached before the replay, so that the end of even a very short tween reaches the
        // callback.
        UGameStatices.SetDelegateTweener(UIFullScreenFade?.Object, group, finished);
        UGameStatices.ReplayTweeners(UIFullScreenFade?.Object, group);
    }

    public override void OnDestroyed()
    {
        // The aim's object is destroyed explicitly along with the HUD. Alive covers the case that
        // it has already gone with the scene.
        World.Destroy(enemyTargetAim.Alive()?.Object);
        enemyTargetAim = null;
        tagRemotePawn = null;
        gameplayHUDLinkObj = null;
        // Empties the array in place, so whoever holds it from GetRemoteSkillHUDs sees empty slots
        // too.
        Array.Clear(PlayerSkillHUDs);
    }

    // --- what only some kinds of battle have ---

    /// <summary>Says why a button of the panel is locked.</summary>
    public virtual LockNoticeWidgets? LockNotice => null;

    /// <summary>
    /// Null is the base's answer for a battle without this widget, so callers must be ready for it;
    /// the same holds for the other getters here that return null.
    /// </summary>
    public virtual UIBossTopHUD? GetBossHUD() => null;

    public virtual void SettingBossHUD(ABossMonsterPawn inBoss) { }

    public virtual void SettingBreakTimeMsg(ABossMonsterPawn inBoss) { }

    public virtual UIHealthGaugeBar? GetRemoteHealthHUD(ARemotePawn inRemote) => null;

    /// <summary>
    /// A slot outside the range gives null rather than an exception. TeamSlot_Max itself is already
    /// outside, being the count and not a slot.
    /// </summary>
    public virtual UIRemoteSkillHUD? GetLocalPlayerSkillHUD(ETeamSlotType inSlotType) =>
        inSlotType is >= 0 and < ETeamSlotType.TeamSlot_Max ? PlayerSkillHUDs[(int)inSlotType] : null;

    /// <summary>
    /// Looks only at the pawn's slot, not at whose side it is on. A battle in which another team
    /// has buttons of its own has to override this.
    /// </summary>
    public virtual UIRemoteSkillHUD? GetRemoteSkillHUD(ARemotePawn inRemote) => GetLocalPlayerSkillHUD(inRemote.TeamSlotType);

    /// <summary>
    /// Returns the HUD's own array whatever pawn is passed, so a write by the caller changes the
    /// HUD.
    /// </summary>
    public virtual UIRemoteSkillHUD?[] GetRemoteSkillHUDs(ARemotePawn inRemote) => PlayerSkillHUDs;

    public virtual void StartSkillSlowTime() { }

    public virtual void EndSkillSlowTime() { }

    public virtual UISkillSlowTimer? SkillSlowTimer() => null;

    public virtual UISkillBuffIcon? AddBuffIcon(APawn inTarget, int inBuffVisualID, float inBuffTime) => null;

    public virtual void ReleaseEntry(APawn inTarget, UISkillBuffIcon inReleaseBuff, bool isForceRelease) { }

    public virtual void ResetSkill() { }

    // --- showing and hiding ---

    [Obsolete(Uncalled.SoFar)]
    public void SetVisivleDefaultUI(bool inVis)
    {
        // Switches the objects themselves and bypasses panelLocks. SetHideDefaultUI only moves
        // them, so it does not undo what is switched off here.
        defaultModeRootAnchor?.Object.SetActive(inVis);
        TopObject?.SetActive(inVis);
    }

    /// <summary>The panel is in sight while no reason hides it.</summary>
    /// <param name="inVis">True hides.</param>
    public void SetHideDefaultUI(EPanelLock reason, bool inVis)
    {
        panelLocks.Set(reason, inVis);
        // From here on the parameter means the state of all reasons together. If two reasons hide
        // the panel and one is released with false, IsFree is still false, inVis becomes true
        // again and the panel stays away.
        inVis = !panelLocks.IsFree;
        var away = new Vector3(0, OffScreenY, 0);
        // The anchor returns to zero, while the break's object returns to its noted place, which
        // need not be zero.
        defaultModeRootAnchor?.Transform.LocalPosition = inVis ? away : Vector3.Zero;
        BreakTimeObject?.Transform.LocalPosition = inVis ? away : breakTimePosition;
        if (inVis)
            return;
        // Matched to the saved setting at each return, as the setting may have changed while the
        // panel was away. Without a battle the pattern fails and the animation is off.
        UIAutoButtonAnim?.Object.SetActive(UGameplayInfo.instance is { SavedAutoType: EBattleGameAutoType.Auto });
    }

    /// <param name="inVis">True hides.</param>
    public void SetHidePlayerSkillHUD(bool inVis)
    {
        // Only the height changes: a button at (120, -200) goes to (120, -10000) and back. Reasons
        // are not counted as for the panel, so the last call decides.
        for (var slot = 0; slot < SlotCount; slot++)
        {
            var place = playerSkillHUDsPosition[slot];
            PlayerSkillHUDs[slot]?.Transform.LocalPosition = inVis ? place with { Y = OffScreenY } : place;
        }
    }

    /// <param name="bEnableTweener">Without it the tint stays clear, as while time stands still.</param>
    public void ShowSlowGameSpeedBG(bool isShow, bool bEnableTweener)
    {
        // Does nothing when the tint is already in the wanted state, so repeated calls do not
        // start its tweens afresh.
        if (uiSlowGameSpeedSprite is not { } tint || tint.Object.ActiveSelf == isShow)
            return;
        tint.Object.SetActive(isShow);
        if (bEnableTweener)
        {
            UGameStatices.ReplayTweeners(tint);
            return;
        }
        // Stopped before the alpha is cleared, because a running tween would write its own alpha
        // over the zero.
        UGameStatices.StopTweeners(tint);
        tint.Alpha = 0;
    }

    public void ChangeLayerChild(SceneObject inparent, string inLayerName) => inparent.SetLayerBelow(Layers.Named(inLayerName));

    // --- the chain skill ---

    public void ShowChainSkillBG(bool isShow) => uiChainSkillSprite?.Object.SetActive(isShow);

    /// <summary>The marks on the field, which would spoil a film.</summary>
    public virtual void ChainSkillVisualControl(bool inShow)
    {
        // Disables only the sprite and leaves the aim's object active, so whether an enemy is
        // aimed at is not lost during the film.
        enemyTargetAimSprite?.Enabled = inShow;
        foreach (var hero in UGameplayInfo.instance?.GetLocalRemotes() ?? [])
            hero.Alive()?.ShowBottomRing(inShow);
    }

    public void OnCahinSkillAnimation(ARemotePawn inTagRemotePawn)
    {
        // Needs both the banner and its player; without either, nothing below happens.
        if (chainSkillObject == null || chainSkillAnimation == null)
            return;
        UInGamePlayerData.instance?.nextTeamMainCtrl.Alive()?.Object.SetActive(false);
        // Has to be set before the task starts, as the task takes the hero from this field and not
        // from a parameter.
        tagRemotePawn = inTagRemotePawn;
        StartTask(nameof(ChainSKillAnimationCheck));
    }

    /// <summary>
    /// Waits for the delay, reports the banner's start through IsPlayChainAnimation, shows the
    /// banner until its clip ends, and then slows the tag hero if the chain skill is still going
    /// on.
    /// </summary>
    IEnumerator ChainSKillAnimationCheck()
    {
        if (UGameplayInfo.instance is not { } battle)
            yield break;
        yield return Wait.Seconds(battle.gameplayRes.tagUIAnimationDelay);
        IsPlayChainAnimation = true;
        UGameStatices.PlaySoundFX(Vector3.Zero, (int)USoundDefine.ESoundID.UI_Stage_Chain);
        chainSkillObject?.SetActive(true);
        // No clip is started here, so activating the object has to do that. If nothing is playing,
        // the loop ends at once and the banner is hidden again in the same step.
        while (IsPlayingChainSkillAnimation)
            yield return null;
        chainSkillObject?.SetActive(false);
        // Stands before the checks below, so it also runs when the tag hero has died or the chain
        // skill has ended during the banner.
        battle.SubtractActorSpeedCount();

        // Asked only now because both may have changed during the waits above.
        if (!battle.isTagChainSkill || tagRemotePawn.Alive() is not { } tagHero)
            yield break;
        tagHero.ActiveBulletTime(UQuorvinGameSpeed.BulletTimeType.ChainSkill);
        tagHero.MyActorMatColor?.PopHiddenMesh();
        // The leader shares the slow motion only while the AI is still moving it back for the tag;
        // in any other state it keeps its speed.
        if (tagHero.LeaderPawn is { MyVuzuAI: { } ai } leader && ai.IsAIState(EVuzuAIState.VuzuAI_TagLeaderBackMove))
            leader.ActiveBulletTime(UQuorvinGameSpeed.BulletTimeType.ChainSkill);
    }
}
