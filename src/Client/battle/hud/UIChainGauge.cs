/*
 * Draws a circular gauge in one of three looks and moves a marker along the edge of its fill.
 * PreStart_Initialize has to run first: it stores the leader, measures the marker's distance and
 * leaves the gauge in EInactive at 0. After that, callers change looks through SetChangeChainGauge
 * and feed the fill through SetProgressBar. OnFrame switches off finished effects, runs the ring
 * round after PlayZeroProgressBar and calls in a waiting tag hero. UIChainGauge_Event turns
 * touches into events, sharing a static holder of the press, and UIRootSetupChainSkillBG
 * separately ties a background camera to the HUD's.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// The ring that shows a leader's chain gauge, with the button for the chain skill in its middle. By itself it only calls in a tag hero
/// that has been waiting for an enemy.
/// </summary>
public sealed class UIChainGauge : Component
{
    public enum EChainGaugeState
    {
        /// <summary>
        /// Has no look and is refused as a new state. PreStart_Initialize sets it directly so that
        /// the change to EInactive that follows isn't taken for a repeat.
        /// </summary>
        ENone,

        /// <summary>Full, and waiting to be used.</summary>
        ELock,

        /// <summary>Filling.</summary>
        EInactive,
        EActive,
    }

    /// <summary>
    /// The 101 texts are made once, so a label that changes while the gauge fills needs no new
    /// string each time.
    /// </summary>
    static readonly string[] percentTexts = [.. Enumerable.Range(0, 101).Select(percent => $"{percent}%")];

    /// <summary>The tag hero's face.</summary>
    public TextureWidget? icon_UnitTexture;

    // The three looks.
    public SceneObject? waitingObject,
        inactiveObject,
        activeObject;
    public Label? waitingPercentLabel,
        inactivePercentLabel,
        activePercentLabel;
    public TextureWidget? waitingSkillIconTexture,
        activeSkillIconTexture;

    public SceneObject? progressBarObject;
    public Sprite? progressBar;

    /// <summary>They go round with the edge of the fill; the effect is turned by so many degrees more.</summary>
    public Sprite? followGaugeLine;
    public SceneObject? recoveryGaugeFX;
    public float recoveryFX_Euler_AxisZ = 70;

    // When it is full.
    public SceneObject? activeEffect_Chain;
    public AudioClip? fullChainSound;

    // When it is armed.
    public SpriteFrames? activeEffect_Light,
        activeEffect_LightLine,
        activeEffect_Button;
    public AudioClip? activeChainSound;

    public UIChainGauge_Event? chainGaugeEvent;

    /// <summary>Flashes over all of it when a stage begins.</summary>
    public Sprite? allHiddenSprite;

    /// <summary>Seconds in which the ring runs round once more when it is used.</summary>
    public float zeroProgressBarTime = 0.5f;

    public UISlot_Skill? chain_slot;

    /// <summary>How many points of a guard the chain skill breaks.</summary>
    public Sprite? stackCount;
    public SceneObject? skillReserveObject;

    ARemoteLeaderPawn? owner;
    bool enableActiveZeroProgressBar;
    /// <summary>
    /// The first counts the seconds of the running lap; the other two are the radii that
    /// PreStart_Initialize measures and MoveEdge keeps.
    /// </summary>
    float flowZeroProgressBarTime,
        followGaugeLineOffset,
        recoveryFXOffset;

    public EChainGaugeState CurrentState { get; private set; }

    /// <summary>The party has no tag hero.</summary>
    public bool IsDisableChainGauge { get; set; }

    /// <summary>
    /// Reads false without an event component or a collider, and setting it then does nothing.
    /// </summary>
    public bool EnableCollider
    {
        get => chainGaugeEvent?.Get<Collider>() is { Enabled: true };
        set => chainGaugeEvent?.Get<Collider>()?.Enabled = value;
    }

    static bool IsFirstZone => UInGamePlayerData.instance is { IsFirstStageScene: true };

    // --- setting up ---

    /// <param name="inOnLock">Arms the leader's gauge. A press calls the tag hero instead, so it isn't kept.</param>
    public void PreStart_Initialize(ARemoteLeaderPawn inLeader, Action? inOnLock = null)
    {
        HideLooks();
        recoveryGaugeFX?.SetActive(false);
        // The radii come from where the scene has put the riders. Place keeps them at that
        // distance, so measuring again at a later set-up gives the same result.
        recoveryFXOffset = RadiusOf(recoveryGaugeFX?.Transform);
        followGaugeLineOffset = RadiusOf(followGaugeLine?.Transform);
        foreach (var effect in (ReadOnlySpan<SpriteFrames?>)[activeEffect_Light, activeEffect_LightLine, activeEffect_Button])
            effect?.Object.SetActive(false);
        // OnAllFadeOutGaugeUI has the same condition and replays the tween that is stopped here.
        if (allHiddenSprite != null && IsFirstZone)
        {
            allHiddenSprite.Alpha = 0;
            allHiddenSprite.Get<TweenAlpha>()?.Enabled = false;
        }
        owner = inLeader;
        BindSlot(inLeader);
        ShowTagHero(UGameplayInfo.instance?.GetRemotePawn(inLeader, ETeamSlotType.TeamSlot_TagForLeader));

        // A gauge that is set up again, for the next team, has just had its look hidden.
        CurrentState = EChainGaugeState.ENone;
        SetChangeChainGauge(EChainGaugeState.EInactive, 0);
    }

    /// <summary>
    /// A rider without a parent gets 0, and Place leaves such a rider where it is.
    /// </summary>
    static float RadiusOf(Transform? rider) =>
        rider?.Parent is { } hub ? Vector3.Distance(hub.LocalPosition, rider.LocalPosition) : 0;

    void BindSlot(ARemoteLeaderPawn leader)
    {
        if (chain_slot == null)
            return;
        chain_slot.OnPostAwake(ETeamSlotType.TeamSlot_TagForLeader, ESkillEnumType.ChainSkill, leader.InGameSpawnType);
        chain_slot.BindToHUD();
    }

    /// <summary>
    /// With both icon widgets there, a missing hero or skill clears their pictures. The face and
    /// the break count are only touched for a hero that has unit data.
    /// </summary>
    void ShowTagHero(ARemotePawn? hero)
    {
        if (waitingSkillIconTexture == null || activeSkillIconTexture == null)
            return;
        var skill = hero?.MySkillSystemForRemote?.ChainSkill;
        waitingSkillIconTexture.Picture = activeSkillIconTexture.Picture = skill?.table?.GetSkillTexture();
        if (hero?.NetUnitData is not { } unit)
            return;
        icon_UnitTexture?.Picture = UGameStatices.GetUnitTexture(unit.unitTableID, unit.EquipCostumeTableID);
        // A missing skill or level row counts as 0, which hides the mark; a picture is chosen from
        // 1 upwards.
        var breakPoints = skill?.levelTable?.break_point ?? 0;
        stackCount?.Object.SetActive(breakPoints > 0);
        if (stackCount != null && breakPoints > 0)
            UGameStatices.SetStackCountImg(breakPoints, stackCount);
    }

    public void OnDisableChainGauge()
    {
        Object.SetActive(false);
        // Keeps OnFrame from calling in a tag hero.
        IsDisableChainGauge = true;
        SetChangeChainGauge(EChainGaugeState.ELock, 0);
        chain_slot?.Object.SetActive(false);
    }

    public void OnEnableChainGauge()
    {
        Object.SetActive(true);
        IsDisableChainGauge = false;
        inactiveObject?.SetActive(true);
        chain_slot?.Object.SetActive(true);
    }

    public void OnAllFadeOutGaugeUI()
    {
        if (allHiddenSprite != null && IsFirstZone)
            UGameStatices.ReplayTweeners(allHiddenSprite);
    }

    // --- its look and its fill ---

    (SceneObject? Look, Label? Percent) Shown =>
        CurrentState switch
        {
            EChainGaugeState.ELock => (waitingObject, waitingPercentLabel),
            EChainGaugeState.EInactive => (inactiveObject, inactivePercentLabel),
            EChainGaugeState.EActive => (activeObject, activePercentLabel),
            _ => (null, null),
        };

    /// <summary>
    /// The ring and the full effect go too, so a new state has to bring the ring back, which
    /// SetProgressBar does for EInactive above 0.
    /// </summary>
    void HideLooks()
    {
        foreach (
            var look in (ReadOnlySpan<SceneObject?>)
                [waitingObject, inactiveObject, activeObject, activeEffect_Chain, progressBarObject]
        )
            look?.SetActive(false);
    }

    /// <summary>
    /// A call with the present state does nothing, even if the progress differs: EInactive again at
    /// 0.5 leaves the fill alone, so a growing fill has to go through SetProgressBar.
    /// </summary>
    public void SetChangeChainGauge(EChainGaugeState inNewState, float inProgress)
    {
        if (inNewState == EChainGaugeState.ENone || inNewState == CurrentState)
            return;
        HideLooks();
        // Has to be set before Shown is read, here and in SetProgressBar, because Shown picks the
        // look and the label by it.
        CurrentState = inNewState;
        Shown.Look?.SetActive(true);
        SetProgressBar(inProgress, false);
    }

    /// <param name="isForce">The edge moves even when the fill hasn't grown.</param>
    public void SetProgressBar(float inProgress, bool isForce)
    {
        if (progressBarObject == null)
            return;
        if (inProgress > 0 && CurrentState == EChainGaugeState.EInactive)
            progressBarObject.SetActive(true);
        if (progressBar != null)
        {
            // The old fill is kept to tell growth from loss: 0.4 to 0.6 moves the edge and
            // restarts its effect, 0.6 to 0.4 does so only with isForce.
            var before = progressBar.FillAmount;
            progressBar.FillAmount = inProgress;
            if (isForce || before < progressBar.FillAmount)
                MoveEdge(progressBar);
        }
        // The cast drops the fraction, so 0.999 reads 99% and a nearly full ring doesn't claim
        // 100%.
        Shown.Percent?.Text = PercentText((int)(inProgress * 100));
    }

    /// <summary>
    /// Clamping keeps the index inside the table: a progress of 1.2 gives 120 and reads 100%.
    /// </summary>
    static string PercentText(int percent) => percentTexts[Math.Clamp(percent, 0, 100)];

    /// <summary>
    /// The fill's angle and the bar's own turn are added and negated, which runs clockwise from the
    /// top. For an unturned bar filled to 0.25 the angle is -90 degrees, so up becomes right, and a
    /// radius of 50 puts the rider 50 to the right of its hub.
    /// </summary>
    void MoveEdge(Sprite bar)
    {
        var turn = Angles.Turn(0, 0, -(360 * bar.FillAmount + bar.Transform.LocalAngles.Z));
        var outwards = Vector3.Transform(Vector3.UnitY, turn);
        Place(followGaugeLine?.Transform, outwards * followGaugeLineOffset, turn);
        // Both turns are about Z and add up: at -90 the effect faces -90 + 70 = -20 degrees, while
        // its place still follows -90.
        Place(recoveryGaugeFX?.Transform, outwards * recoveryFXOffset, turn * Angles.Turn(0, 0, recoveryFX_Euler_AxisZ));
        // Switching it on restarts it.
        recoveryGaugeFX?.SetActive(false);
        recoveryGaugeFX?.SetActive(true);
        UGameStatices.ReplayTweeners(this);
    }

    static void Place(Transform? rider, Vector3 offset, Quaternion turn)
    {
        if (rider?.Parent is not { } hub)
            return;
        rider.LocalPosition = hub.LocalPosition + offset;
        rider.Rotation = turn;
    }

    public void SetReserveSkillMark(bool isActive) => skillReserveObject?.SetActive(isActive);

    // --- effects ---

    public void PlayFullGaugeEffect()
    {
        // The effect stays on until HideLooks runs at the next change of state or set-up. Without
        // the effect object there is no sound either.
        if (activeEffect_Chain != null)
        {
            activeEffect_Chain.SetActive(true);
            UGameStatices.Play2DSound(fullChainSound);
        }
        progressBarObject?.SetActive(false);
    }

    /// <summary>
    /// OnFrame switches each effect off when it has stopped playing, so it has to be made active
    /// again before its restart.
    /// </summary>
    public void PlayActiveStateEffect()
    {
        foreach (var effect in (ReadOnlySpan<SpriteFrames?>)[activeEffect_Light, activeEffect_LightLine, activeEffect_Button])
        {
            effect?.Object.SetActive(true);
            effect?.Restart();
        }
        UGameStatices.Play2DSound(activeChainSound);
    }

    /// <summary>
    /// Only starts the lap, which OnFrame carries on through RunRound; a call during a lap begins
    /// it again from 0.
    /// </summary>
    public void PlayZeroProgressBar()
    {
        flowZeroProgressBarTime = 0;
        enableActiveZeroProgressBar = true;
    }

    public override void OnFrame()
    {
        foreach (var effect in (ReadOnlySpan<SpriteFrames?>)[activeEffect_Light, activeEffect_LightLine, activeEffect_Button])
            if (effect is { IsPlaying: false })
                effect.Object.SetActive(false);
        if (enableActiveZeroProgressBar && progressBar != null)
            RunRound(progressBar);
        if (!IsDisableChainGauge)
            CallWaitingTagHero();
    }

    /// <summary>
    /// With a lap of 0.5 seconds, 0.2 seconds give a fill of 0.4 and the text 40%. Once the time is
    /// reached the flag drops and the fill ends at exactly 1, so a lap of 0 seconds is over in its
    /// first frame without a division.
    /// </summary>
    void RunRound(Sprite bar)
    {
        flowZeroProgressBarTime += UICamera.RealDelta;
        enableActiveZeroProgressBar = flowZeroProgressBarTime < zeroProgressBarTime;
        bar.FillAmount = enableActiveZeroProgressBar ? flowZeroProgressBarTime / zeroProgressBarTime : 1;
        waitingPercentLabel?.Text = PercentText((int)MathF.Round(bar.FillAmount * 100));
    }

    /// <summary>
    /// Tried each frame for as long as the leader lives and has an enemy and the tag hero is marked
    /// IsReserveSkill.
    /// </summary>
    void CallWaitingTagHero()
    {
        if (
            UGameplayInfo.instance is { } battle
            && owner.Alive() is { IsDeath: false } leader
            && leader.GetEnemy() != null
            && battle.GetRemotePawn(leader, ETeamSlotType.TeamSlot_TagForLeader) is { IsReserveSkill: true } hero
        )
            hero.MyTagController?.SpawnTagRemote();
    }
}

/// <summary>Tells whom the scene names of presses on the gauge. Only one of them is pressed at a time.</summary>
public sealed class UIChainGauge_Event : Component, IPress, IClick
{
    public EventList event_PressDown = new(),
        event_PressUP = new(),
        event_Click = new();

    /// <summary>
    /// With the touch's number it makes sure that a release fires only for the finger whose press
    /// was taken.
    /// </summary>
    bool mPressed;
    int mTouchID;

    /// <summary>The one whose press or click is being handled.</summary>
    public static UIChainGauge_Event? current { get; private set; }

    /// <summary>Where on the screen the press began.</summary>
    public Vector3 mStartPos { get; private set; }

    /// <summary>
    /// The holder is static and can outlive its component, so one that has been destroyed doesn't
    /// block the others.
    /// </summary>
    bool IsAnotherPressed => current.Lives() && current != this;

    public void OnPress(bool pressed)
    {
        if (!Enabled || IsAnotherPressed || UICamera.CurrentTouch is not { } touch)
            return;
        if (pressed && !mPressed)
        {
            mPressed = true;
            mTouchID = touch.Id;
            mStartPos = new Vector3(touch.Position, 0);
            // Set before the event so that handlers can read who called them. It stays set until
            // the release, which keeps the other gauges quiet meanwhile.
            current = this;
            event_PressDown.Fire();
        }
        else if (!pressed && mPressed && touch.Id == mTouchID)
        {
            mPressed = false;
            event_PressUP.Fire();
            // Cleared after the handlers, which may still read it.
            current = null;
        }
    }

    public void OnClick()
    {
        if (IsAnotherPressed)
            return;
        current = this;
        event_Click.Fire();
        current = null;
    }

    /// <summary>
    /// Lets go of the handlers, so that these events no longer hold on to their targets.
    /// </summary>
    public override void OnDestroyed()
    {
        event_PressDown.Clear();
        event_PressUP.Clear();
        event_Click.Clear();
    }
}

/// <summary>A picture behind a chain skill, drawn by a camera of its own between the corners of the HUD's camera.</summary>
public sealed class UIRootSetupChainSkillBG : Component
{
    public TextureWidget? texBackground;

    /// <summary>
    /// Until Initialize has found it, IsActiveChainSkillBG reads false and setting it does nothing.
    /// </summary>
    Panel? childPanel;

    public bool IsActiveChainSkillBG
    {
        get => childPanel is { Object.ActiveSelf: true };
        set => childPanel?.Object.SetActive(value);
    }

    public void Initialize()
    {
        // The parts are found by name, so renaming them in the scene breaks the link. Without this
        // camera and its Viewport nothing further is set up.
        if (Object.FindBelow("Camera (ChainSkill)")?.Get<Viewport>() is not { } viewport)
            return;
        var hudCamera = UGameplayInfo.instance?.uiMainCamera;
        viewport.SourceCamera = hudCamera;
        viewport.TopLeft = hudCamera?.Object.FindBelow("Anchor (TopLeft)");
        viewport.BottomRight = hudCamera?.Object.FindBelow("Anchor (BottomRight)");
        childPanel = Object.FindBelow("Panel")?.Get<Panel>();
        // Has to come after the search, because the setter acts on childPanel.
        IsActiveChainSkillBG = false;
    }

    public void SetColor(Color inColor) => texBackground?.Color = inColor;
}
