using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Steers the leader. It appears where its area is touched, points along the drag, and fades when it is let go.</summary>
public sealed class UIJoystick : Component, IPress, IDrag, IClick
{
    const float FadeInSeconds = 0.1f;

    /// <summary>The pointer, which turns about the middle of the touch.</summary>
    public Transform target;

    /// <summary>Of the drag, in the pointer's own axes.</summary>
    public Vector3 scale = Vector3.One;

    /// <summary>How far the pointer may leave its middle, and how far a drag must go to count.</summary>
    public float radius = 40,
        deadZone = 2;

    /// <summary>Off: it stays where the scene has put it.</summary>
    public bool centerOnPress = true;

    /// <summary>The direction is given in shares of the radius.</summary>
    public bool normalize;

    /// <summary>Fading begins so many seconds after the release, and takes as long.</summary>
    public float fadeOutDelay = 1,
        fadeOutAlpha = 0.2f;

    /// <summary>Shown by a press, shown by the first drag, and moved to the touch.</summary>
    public List<Widget> widgetsToFade = [],
        widgetsToFadeWhenMoving = [];
    public Transform[] widgetsToCenter = [];

    /// <summary>A second press within so many seconds sends this message to that object.</summary>
    public float doubleTapTimeWindow = 0.5f;
    public string doubleTabMethodeName = "";
    public SceneObject? doubleTapMessageTarget;

    bool mPressed;
    int mTouchID;

    /// <summary>A touch that came down while it wasn't allowed, and is still held.</summary>
    int? waitingTouchID;

    /// <summary>The middle of the touch, in the world of the widgets.</summary>
    Vector3 userInitTouchPos;
    double lastTapTime = double.NegativeInfinity;

    /// <summary>A joystick is running.</summary>
    public static bool enumeratedJoysticks { get; private set; }

    /// <summary>Where it points, as on the screen; zero while it rests.</summary>
    public Vector2 position { get; private set; }
    public bool IsDragMoved { get; private set; }
    public int tapCount { get; private set; }

    public override void OnStarted()
    {
        if (centerOnPress)
            HideJoystick();
    }

    public override void OnFrame() => enumeratedJoysticks = true;

    /// <summary>Hidden in the middle of a drag, it must not go on steering.</summary>
    public override void OnDisabled()
    {
        if (!mPressed)
            return;
        waitingTouchID = mTouchID;
        Release();
        if (centerOnPress)
            HideJoystick();
    }

    public void HideJoystick()
    {
        foreach (var widget in widgetsToFade.Concat(widgetsToFadeWhenMoving))
        {
            widget.Get<TweenColor>()?.Enabled = false;
            widget.Alpha = 0;
        }
    }

    public void Disable()
    {
        Object.SetActive(false);
        enumeratedJoysticks = false;
    }

    public bool GetVisibleActivate() => widgetsToFade.TrueForAll(widget => widget.Alpha > fadeOutAlpha);

    // --- touches ---

    public void OnPress(bool pressed)
    {
        if (UICamera.CurrentTouch is not { } touch)
            return;
        if (waitingTouchID == touch.Id)
            waitingTouchID = null;
        if (pressed)
            Press(touch);
        else if (mPressed && touch.Id == mTouchID)
            Release();
    }

    void Press(PointerTouch touch)
    {
        if (!IsActive || mPressed || UCutSceneManager.isActive || UGameplayInfo.instance is { isTagChainSkill: true })
        {
            waitingTouchID = touch.Id;
            return;
        }
        waitingTouchID = null;
        mPressed = true;
        mTouchID = touch.Id;
        StopAllTasks();
        CountTap();
        // Only now: turned back at the release, the fading knob would jump to the right.
        target.Rotation = Quaternion.Identity;
        userInitTouchPos = centerOnPress ? InWorld(touch.Start) : target.Position;
        ProcessCenterOnPress(touch);
        TellBattle(nameof(UGameplayInfo.InputPressJoystick));
    }

    void CountTap()
    {
        if (Clock.GameTime >= lastTapTime + doubleTapTimeWindow)
            tapCount = 1;
        else if (doubleTapMessageTarget.Lives() && doubleTabMethodeName != "")
        {
            doubleTapMessageTarget.Send(doubleTabMethodeName);
            tapCount++;
        }
        lastTapTime = Clock.GameTime;
    }

    void ProcessCenterOnPress(PointerTouch touch)
    {
        if (!centerOnPress)
        {
            Follow(touch);
            return;
        }
        FadeIn(widgetsToFade);
        foreach (var centred in widgetsToCenter)
            centred.Position = userInitTouchPos;
    }

    void Release()
    {
        mPressed = false;
        ResetJoystick();
        TellBattle(nameof(UGameplayInfo.NonInputPressJoystick));
    }

    void ResetJoystick()
    {
        tapCount = 0;
        position = Vector2.Zero;
        target.Position = userInitTouchPos;
        if (centerOnPress)
            StartTask(fadeOutJoystick());
        IsDragMoved = false;
    }

    public void OnDrag(Vector2 delta)
    {
        if (UICamera.CurrentTouch is not { } touch)
            return;
        // Who has held on through a chain skill steers again without letting go first.
        if (waitingTouchID == touch.Id)
            Press(touch);
        if (mPressed && touch.Id == mTouchID && Enabled && !UCutSceneManager.isActive)
            Follow(touch);
    }

    void Follow(PointerTouch touch)
    {
        var way = (InWorld(touch.Position) - userInitTouchPos) with { Z = 0 };
        var scaled = target.DirectionToWorld(target.DirectionFromWorld(way) * scale);
        target.Position = (userInitTouchPos + scaled) with { Z = 0 };

        var length = target.LocalPosition.Length();
        var isResting = length < deadZone;
        position = isResting ? Vector2.Zero : new Vector2(way.X, way.Y);
        target.LocalPosition = isResting ? Vector3.Zero : Vectors.Towards(Vector3.Zero, target.LocalPosition, radius);
        if (normalize)
            position *= radius == deadZone ? 0 : Math.Clamp((1 - radius) / (deadZone - radius), 0, 1) / radius;
        if (position == Vector2.Zero)
            return;

        target.Rotation = Angles.Turn(0, 0, MathF.Atan2(position.Y, position.X) * Angles.ToDegrees);
        target.Position = userInitTouchPos;
        if (!IsDragMoved)
            FadeIn(widgetsToFadeWhenMoving);
        IsDragMoved = true;
    }

    public void OnClick() => TellBattle(nameof(UGameplayInfo.ClickInputJoystick));

    static void TellBattle(string message) => UGameplayInfo.instance?.Object.Send(message);

    static Vector3 InWorld(Vector2 onScreen) =>
        (UICamera.CurrentCamera?.Camera?.ScreenRay(onScreen).Origin ?? Vector3.Zero) with
        {
            Z = 0,
        };

    // --- fading ---

    static void FadeIn(List<Widget> widgets)
    {
        foreach (var widget in widgets)
            TweenColor.Begin(widget.Object, FadeInSeconds, Color.White).Method = TweenMethod.EaseIn;
    }

    IEnumerator fadeOutJoystick()
    {
        yield return Wait.Seconds(fadeOutDelay);
        foreach (var widget in widgetsToFade.Concat(widgetsToFadeWhenMoving))
            TweenColor.Begin(widget.Object, fadeOutDelay, widget.Color with { A = fadeOutAlpha }).Method = TweenMethod.EaseOut;
    }
}
