/*
 * Draws the opponent's side of a battle of two parties, plays the opening, hands out the cooldown
 * bonus and runs the clock. LinkWidgets sorts the opponent's skill widgets by team slot and must
 * come before PreStart_Initialize, which ties them and the chain gauges to the heroes. Each stage
 * reports back to the battle through Controller: the end of the opening calls OnStartBattleScane,
 * the end of the bonus EndSubtractBonusCoolTime, and a clock at zero OnTimeOver. The flag
 * isEnableGameplayTime, which the battle also writes, decides whether OnFrame moves the clock.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What lies above a battle of two parties: the opponent's widgets beside the player's, the opening, and the clock.</summary>
public abstract class PartyBattleHUD : UGameplayHUD
{
    /// <summary>What the clock says; it is formatted anew only when this changes.</summary>
    int shownSeconds = -1;

    /// <summary>
    /// Null until LinkWidgets has run and again after OnDestroyed, which is why its users test for
    /// it.
    /// </summary>
    protected PartyBattleWidgets? Widgets { get; private set; }

    /// <summary>By team slot.</summary>
    public UIRemoteSkillHUD?[] matchUserSkillHUD { get; } = new UIRemoteSkillHUD?[(int)ETeamSlotType.TeamSlot_Max];

    /// <summary>The places that the opponent's heroes fill from the first one on.</summary>
    protected List<Vector3> matchUserSkillHUDPositions { get; } = [];
    public UIHealthGaugeBar? matchHealthBar => Widgets?.matchPlayerHealthBar;
    public UIBuffSortIcons? matchUIBuffSortIcons => Widgets?.matchPlayerBuffIcons;
    public SceneObject? playerCinemaMoveTarget { get; private set; }
    public SceneObject? matchCinemaMoveTatget { get; private set; }

    public override UIEnemyTargetAim? EnemyTargetAim => null;
    public override LockNoticeWidgets? LockNotice => Widgets;

    /// <summary>
    /// Null when the running game is not a battle of two parties; most calls through it then simply
    /// do nothing.
    /// </summary>
    protected static PartyBattle? Controller => UGameplayInfo.instance as PartyBattle;
    protected static UInGamePlayerData? StageData => UInGamePlayerData.instance;

    protected abstract SceneObject? OpeningRig { get; }

    /// <summary>The panel for the end that is being shown; nothing during the battle.</summary>
    protected abstract PartyResultPanel? ShownResult { get; }

    // --- setting up ---

    /// <returns>The copy of the results.</returns>
    protected SceneObject? PlacePanels(SceneObject? panel, SceneObject? results)
    {
        // Panel and results are placed independently: if a template or anchor is missing for one,
        // the other is still made.
        if (panel != null && defaultModeRootAnchor != null)
            gameplayHUDLinkObj = UGameStatices.AddWidgetChild<UGamePlayHUDLinkObject>(defaultModeRootAnchor.Object, panel, true);
        return results == null || specialModeRootAnchor == null
            ? null
            : UGameStatices.AddWidgetChild(specialModeRootAnchor.Object, results);
    }

    protected void LinkWidgets(PartyBattleWidgets? widgets)
    {
        Widgets = widgets;
        // Holds the clock until the opening is over. It stands before the null test, so it also
        // holds for a battle without widgets.
        isEnableGameplayTime = false;
        if (widgets == null)
            return;
        widgets.PostAwake_Initialize();
        // The order must be that of ETeamSlotType, because the index is cast to a slot below. A
        // widget in the wrong line would show another hero's skills.
        UIRemoteSkillHUD?[] bySlot =
        [
            widgets.skillHUD_MatchLeader,
            widgets.skillHUD_MatchSecondary1,
            widgets.skillHUD_MatchSecondary2,
            widgets.skillHUD_MatchSecondary3,
            widgets.skillHUD_MatchSecondary4,
            widgets.skillHUD_MatchTagLeader,
        ];
        foreach (var (slot, skills) in bySlot.Index())
        {
            matchUserSkillHUD[slot] = skills;
            if (skills == null)
                continue;
            // Remembers the place from the layout before BuildMatchUserSkillHUD moves the widget.
            // Missing widgets add nothing, so the index in this list is a rank and not a slot:
            // without a widget for the first partner, the second partner's place has index 1.
            matchUserSkillHUDPositions.Add(skills.Transform.LocalPosition);
            skills.PostAwake((ETeamSlotType)slot, ESpawnActorType.Spawn_MatchRemote);
        }
        matchUIBuffSortIcons?.PostAwake();
        ShowTime();
    }

    public override void PreStart_Initialize()
    {
        // Reads the leaders from the battle, so both parties must be built by now.
        SetUpChainGauge(Widgets?.chainGaugePlayer, Controller?.PlayerLeaderRemote);
        SetUpChainGauge(Widgets?.chainGaugeMatchPlayer, Controller?.MatchLeaderRemote);
        base.PreStart_Initialize();
        Controller?.LockJoystick(EJoystickLock.TwoParties, true);
        Controller?.joystickInput?.Object.SetActive(false);
        BuildMatchUserSkillHUD();
    }

    protected static void SetUpChainGauge(UIChainGauge? gauge, ARemoteLeaderPawn? leader)
    {
        if (gauge == null || leader == null)
            return;
        leader.ChainGaugeUI = gauge;
        gauge.PreStart_Initialize(leader, leader.OnLock_ChainGauge);
        // The gauge is of use only with a tag hero. The lookup goes by the leader's own side, so
        // one party may have its gauge disabled while the other keeps it.
        if (Controller?.GetRemotePawn(leader, ETeamSlotType.TeamSlot_TagForLeader) == null)
            gauge.OnDisableChainGauge();
        // Only the player's own gauge may be touched; the opponent's is just for show.
        gauge.EnableCollider = leader.IsLocalPlayer;
    }

    public virtual void BuildMatchUserSkillHUD()
    {
        if (Controller is not { } battle)
            return;
        matchHealthBar?.ShowGaugeBar(battle.MatchLeaderRemote);
        (matchHealthBar as UIRemoteHealthGaugeBar)?.SetIsMatchPlayer(true);
        // Counts the places given away, not the slots, so that gaps close. With a leader, the
        // second partner and a tag hero, the three widgets take the places 0, 1 and 2.
        var place = 0;
        foreach (var (hero, skills) in battle.matchRemotes.Zip(matchUserSkillHUD))
        {
            // Empty slots are started too, with null, so that their widgets learn that they have
            // no hero.
            skills?.PreStart(hero?.NetUnitData);
            skills?.SetEnableSlots(false);
            // Takes the place from the remembered list rather than from where the widget is now,
            // so running this again gives the same layout.
            if (hero != null && skills != null)
                skills.Transform.LocalPosition = matchUserSkillHUDPositions[place++];
        }
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        Widgets = null;
        playerCinemaMoveTarget = matchCinemaMoveTatget = null;
        Array.Clear(matchUserSkillHUD);
        // LinkWidgets appends to this list, so old places left in it would shift those of the next
        // battle.
        matchUserSkillHUDPositions.Clear();
    }

    // --- what pawns and skills ask for ---

    public override UIHealthGaugeBar? GetRemoteHealthHUD(ARemotePawn inRemote) =>
        inRemote.IsLocalPlayer ? PlayerHealthBar : matchHealthBar;

    /// <summary>
    /// A slot without an entry gives null instead of an exception.
    /// </summary>
    public override UIRemoteSkillHUD? GetRemoteSkillHUD(ARemotePawn inRemote) =>
        GetRemoteSkillHUDs(inRemote).ElementAtOrDefault((int)inRemote.TeamSlotType);

    public override UIRemoteSkillHUD?[] GetRemoteSkillHUDs(ARemotePawn inRemote) =>
        inRemote.IsLocalPlayer ? PlayerSkillHUDs : matchUserSkillHUD;

    /// <summary>A monster's buffs are no party's.</summary>
    UIBuffSortIcons? IconsOf(APawn pawn) =>
        pawn.IsLocalPlayer ? UIBuffSortIconsComp
        : pawn.IsRemoteActor ? matchUIBuffSortIcons
        : null;

    public override UISkillBuffIcon? AddBuffIcon(APawn inTarget, int inBuffVisualID, float inBuffTime) =>
        IconsOf(inTarget)?.AddBuffIcon(inBuffVisualID, inBuffTime);

    /// <summary>
    /// Finds the row in the same way as AddBuffIcon, so an icon goes back to the row it came from.
    /// For a monster neither does anything.
    /// </summary>
    public override void ReleaseEntry(APawn inTarget, UISkillBuffIcon inReleaseBuff, bool isForceRelease) =>
        IconsOf(inTarget)?.ReleaseEntry(inReleaseBuff, isForceRelease);

    public override void ChainSkillVisualControl(bool inShow)
    {
        base.ChainSkillVisualControl(inShow);
        foreach (var hero in Controller?.matchRemotes ?? [])
            hero.Alive()?.ShowBottomRing(inShow);
    }

    // --- the opening ---

    public override bool StartCinemaBeginScene()
    {
        // This flag, the lock on the default UI and the cover against touches are all taken back
        // in OnFinishedFirstSceneCameraAnim, which is handed on below as the callback. The lock
        // must use the same key there.
        IsPlayingCinematic = true;
        SetHideDefaultUI(EPanelLock.Opening, true);
        playerCinemaMoveTarget = World.FindByTag(UGameStatices.CONST_TAG_PlayerCinemaMoveTarget);
        matchCinemaMoveTatget = World.FindByTag(UGameStatices.CONST_TAG_MatchCinemaMoveTarget);
        CinematicFirstScene?.backgroundNoTouch?.Object.SetActive(true);
        StartCinemaForTeamLeader(
            Controller?.PlayerLeaderRemote,
            Controller?.Opponent,
            playerCinemaMoveTarget,
            OnFinishedFirstSceneCameraAnim
        );
        return true;
    }

    public void StartCinemaForTeamLeader(
        ARemoteLeaderPawn? inLeader,
        UNetworkUserData? inOpponent,
        SceneObject? inMoveTarget,
        Action inFinished
    )
    {
        if (CinematicFirstScene is { } overlay)
        {
            UGameStatices.SetDelegateTweener(overlay.topBorder, 0, OnFinishedCinematicUI);
            overlay.ShowBorders(true);
            overlay.titleName?.Object.SetActive(true);
            if (inOpponent != null)
                Introduce(overlay, inOpponent);
        }
        // Looks at the first two passives only. One without a table shows nothing but still counts
        // as one of the two.
        foreach (var skill in inLeader?.MyPassiveSkillBuff?.PassiveDatas.Take(2) ?? [])
            if (skill.passiveTable != null)
                ShowLeaderSkillUI(skill.passiveTable, skill.bChainLeader);
        Controller?.localCamera?.SetChangeTarget(inMoveTarget?.Transform, true);
        StartTask(CorBeginRendering(inLeader, inMoveTarget, inFinished));
    }

    /// <summary>Writes the opponent into the opening's upper border.</summary>
    protected abstract void Introduce(UICinematicFirstScene overlay, UNetworkUserData opponent);

    IEnumerator CorBeginRendering(ARemoteLeaderPawn? leader, SceneObject? moveTarget, Action finished)
    {
        yield return Wait.EndOfFrame;
        // The leader's goal and the camera therefore change only after this wait, when
        // StartCinemaForTeamLeader has long returned.
        yield return Wait.Seconds(0.1);
        UGameStatices.ReplayTweeners(CinematicFirstScene?.topBorder);
        UGameStatices.ReplayTweeners(CinematicFirstScene?.bottomBorder);
        // Before the camera: an opening without a rig ends at once, and then the meeting point must stay the goal.
        leader?.MoveGoalTarget = moveTarget?.Transform;
        PlayCinematicCameraAnim(moveTarget, finished);
    }

    public void PlayCinematicCameraAnim(SceneObject? inMoveTarget, Action inFinished)
    {
        var rigs = Controller?.localCamera?.CameraAnimMod;
        // The result is null too when the battle or its camera is missing. The callback is then
        // run directly, as otherwise the opening would never end and the UI would stay locked.
        if (rigs?.AddCameraAnim(inMoveTarget?.Transform, isAttach: true, isTraceGround: true, OpeningRig, inFinished) == null)
            inFinished();
    }

    public void OnFinishedFirstSceneCameraAnim()
    {
        CinematicFirstScene?.backgroundNoTouch?.Object.SetActive(false);
        SetHideDefaultUI(EPanelLock.Opening, false);
        // Set before the battle is told, so that a battle which begins the bonus from there can
        // stop the clock again. Set afterwards, it would undo that.
        isEnableGameplayTime = true;
        Controller?.OnStartBattleScane();
        TopObject?.Below<TweenPosition>()?.Play();
        IsPlayingCinematic = false;
    }

    /// <summary>The borders have left the screen.</summary>
    public void OnFinishedCinematicUI()
    {
        // Triggered by the border's tween and not by the camera, so do not count on a fixed order
        // with OnFinishedFirstSceneCameraAnim.
        if (CinematicFirstScene is not { } overlay)
            return;
        overlay.ShowBorders(false);
        overlay.pvpScoreMark?.Object.SetActive(false);
        overlay.pvpScoreLabel?.Object.SetActive(false);
        overlay.rootMainLeaderSkill?.SetActive(false);
        overlay.rootChainLeaderSkill?.SetActive(false);
    }

    // --- the bonus before the fight ---

    public void StartSubtractBonusCoolTime(ARemotePawn?[] inPlayerRemotes, ARemotePawn?[] inMatchRemotes)
    {
        // Each side has a budget of its own. The animations are started before the task that waits
        // for them, which then watches the skills of both sides together.
        SubtractBonusCoolTime(inPlayerRemotes);
        SubtractBonusCoolTime(inMatchRemotes);
        StartTask(
            CorWaitSubtractBonusCoolTimeAnim([.. PartyBattle.SkillsOf(inPlayerRemotes), .. PartyBattle.SkillsOf(inMatchRemotes)])
        );
    }

    /// <summary>Shares a side's seconds out among its skills, in an order that is drawn.</summary>
    public void SubtractBonusCoolTime(ARemotePawn?[] inRemotes)
    {
        var budget = PartyBattle.Seconds(EClientGameDataID.PVP_SubtractBonusCooltime);
        var most = PartyBattle.Seconds(EClientGameDataID.PVP_SubtractBonusCooltime_Limit);
        foreach (var skill in GetRandomPrioritySkillList(inRemotes))
        {
            // Skills drawn after the budget is used up get nothing. The test also keeps the upper
            // bound of the clamp above zero, provided the limit from the table is; a negative
            // limit would make Math.Clamp throw.
            if (budget <= 0)
                return;
            // A skill that is ready has -1 left, which must not add to the budget.
            var seconds = Math.Clamp(skill.remainingCoolTime, 0, Math.Min(most, budget));
            StartTask(skill.PlaySubtractBonusCoolTimeAnim(seconds));
            // With a budget of 10, a limit of 4 and skills that have 6, 3 and 8 seconds left, the
            // shares are 4, 3 and 3: the last one is cut by what remains of the budget.
            budget -= seconds;
        }
    }

    public static List<FSkillDateRemote> GetRandomPrioritySkillList(ARemotePawn?[] inRemotes)
    {
        var left = PartyBattle.SkillsOf(inRemotes).ToList();
        List<FSkillDateRemote> drawn = [];
        while (left.Count > 0)
        {
            // The upper bound must be exclusive for the index to stay in the list. The order
            // matters because early skills are served first; drawing it keeps the same slots from
            // always gaining.
            drawn.Add(left[Rng.Int(0, left.Count)]);
            left.Remove(drawn[^1]);
        }
        return drawn;
    }

    static IEnumerator CorWaitSubtractBonusCoolTimeAnim(List<FSkillDateRemote> skills)
    {
        // Waits one frame before the first test, so the battle is never told within the call that
        // started the bonus. Without any skills it is told after that frame.
        do yield return null;
        while (IsRemainingBonusCoolTime(skills));
        Controller?.EndSubtractBonusCoolTime();
    }

    public static bool IsRemainingBonusCoolTime(List<FSkillDateRemote> inSkills) =>
        inSkills.Exists(static skill => skill.IsRemainingBonusCoolTime);

    // --- the clock ---

    public override void OnFrame()
    {
        base.OnFrame();
        // The clock stands still without stage data, after the end of play and during a cutscene.
        if (isEnableGameplayTime && StageData is { IsGameplayOver: false } && !UCutSceneManager.isActive)
            UpdateTime();
    }

    public void UpdateTime()
    {
        if (StageData is not { } stage || Controller is not { } battle)
            return;
        stage.saveFlowInGameplayTime = stage.saveFlowInGameplayTime.AddSeconds(battle.ActorDeltaTime);
        // Stops at zero, so the display never goes negative. Both times use the battle's own delta
        // and therefore move in step.
        stage.saveInGameplayRemainTime = Math.Max(0, stage.saveInGameplayRemainTime - battle.ActorDeltaTime);
        // The flag makes this happen once, although the condition stays true until the end. With a
        // threshold of 30 it fires in the first frame at 30 seconds or less.
        if (!stage.isBurningTime && stage.saveInGameplayRemainTime <= stage.inGameplayBurningTime)
        {
            stage.isBurningTime = true;
            PlayBurningTimeAnimation();
        }
        // The time stays at zero, so this is called again in each further frame until
        // IsGameplayOver stops OnFrame from coming here.
        if (stage.saveInGameplayRemainTime <= 0)
            battle.OnTimeOver();
        ShowTime();
    }

    void ShowTime()
    {
        // Rounds up, so 9.2 seconds show as 010 and 0.3 as 001; 000 appears only when the time is
        // really over. The initial -1 can never match, so the first call always writes.
        var seconds = (int)MathF.Ceiling(StageData?.saveInGameplayRemainTime ?? 0);
        if (seconds != shownSeconds)
            Widgets?.remainTime?.Text = $"{seconds:000}";
        shownSeconds = seconds;
    }

    public void PlayBurningTimeAnimation()
    {
        Widgets?.burningTimeAnim?.Object.SetActive(true);
        Widgets?.burningTimeAnim?.Play();
        // The root is switched on before the effect is placed under it.
        Widgets?.burningTimeEffectRoot.SetActive(true);
        PlayBurningTimeFX();
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_PVP_BurningTime);
    }

    public void PlayBurningTimeFX()
    {
        if (Widgets is not { burningTimeEffectRoot: var root })
            return;
        var effect = UGameStatices.AddWidgetChild(root, Widgets.preBurningTimeEffect);
        effect.SetLayerBelow(root.Layer);
        // The template was switched off in PostAwake_Initialize, so its copy has to be switched
        // on.
        effect.SetActive(true);
    }

    // --- the end ---

    public bool IsButtonAnimationEnd() => ShownResult is { IsPlayEndButtonAnimation: true };

    /// <summary>From the winners' film on; nothing comes back after it.</summary>
    public void HideForResult()
    {
        parent_DefaultUI_Object?.SetActive(false);
        TopObject?.SetActive(false);
    }

    // --- for kinds of battle that leave out a step ---

    protected void Base_PostAwake_Initialize() => base.PostAwake_Initialize();

    /// <summary>
    /// Lets a subclass start without the chain gauges, the joystick lock and the opponent's skill
    /// widgets that the override here sets up.
    /// </summary>
    protected void Base_PreStart_Initialize() => base.PreStart_Initialize();
}
