using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Turns fingers, mouse and wheel into notices to the objects under them, once a frame and at once.</summary>
static class Touches
{
    static readonly List<UICamera> cameras = [];
    static readonly List<PointerTouch> fingers = [];
    static SceneObject? hovered;

    /// <summary>The last click: where and when it was, and what it met.</summary>
    static Vector2 clickedAt;
    static double clickTime = double.MinValue;
    static SceneObject? clicked;

    /// <summary>Until when a click on the same object belongs to a double click. Whoever goes on clicking is heard again then.</summary>
    static double repeatEnd = double.MinValue;

    internal static PointerTouch MouseTouch { get; private set; } = new() { Id = PointerTouch.Mouse };

    internal static void Reset()
    {
        MouseTouch = new PointerTouch { Id = PointerTouch.Mouse };
        fingers.Clear();
        cameras.Clear();
        hovered = null;
        clickTime = repeatEnd = double.MinValue;
        clicked = null;
        UICamera.CurrentTouch = null;
        UICamera.CurrentCamera = null;
        UICamera.LastPosition = default;
    }

    internal static bool IsPressed(SceneObject o)
    {
        if (MouseTouch.IsDown && MouseTouch.Pressed == o)
            return true;
        foreach (var finger in fingers)
            if (finger.Pressed == o)
                return true;
        return false;
    }

    internal static void Step()
    {
        // What is gone must not be held here, with all that it belonged to.
        clicked = clicked.Alive();
        GatherCameras();
        foreach (var touch in Input.TouchList)
            StepFinger(touch);
        if (Input.TouchCount == 0)
            StepMouse();
        if (Input.Wheel != 0 || Input.WheelAcross != 0)
            Roll(Input.Wheel, Input.WheelAcross);
    }

    internal static void GatherCameras()
    {
        cameras.Clear();
        foreach (var type in ComponentType.HeirsOf(typeof(UICamera)))
        foreach (var component in type.Living)
            if (component.IsActive && component is UICamera { Camera.IsActive: true } camera)
                cameras.Add(camera);
        cameras.Sort(
            static (a, b) =>
                a.Camera!.Depth != b.Camera!.Depth ? b.Camera.Depth.CompareTo(a.Camera.Depth) : b.Sequence.CompareTo(a.Sequence)
        );
    }

    internal static bool Find(Vector2 point, out Hit hit, out UICamera? camera)
    {
        if (!Overlay.Covers(point))
            foreach (var candidate in cameras)
                if (candidate.Lives() && candidate.IsActive && candidate.Pick(point, out hit))
                {
                    camera = candidate;
                    return true;
                }
        hit = default;
        camera = null;
        return false;
    }

    static void StepMouse()
    {
        var touch = MouseTouch;
        Move(touch, Input.Pointer);
        if (Input.HasLostFocus)
            touch.CancelClick();
        if (touch.IsDown && Input.ButtonUp())
            Lift(touch);
        if (Input.ButtonDown())
        {
            Press(touch);
            if (!Input.ButtonHeld())
                Lift(touch);
        }
        else if (touch.IsDown && !Input.ButtonHeld())
            Lift(touch);
        Hover(touch.IsDown && touch.Under != touch.Pressed ? null : touch.Under);
    }

    static void StepFinger(Touch finger)
    {
        var touch = fingers.Find(known => known.Id == finger.Id);
        if (touch == null)
        {
            if (finger.Phase != TouchPhase.Began)
                return;
            touch = new PointerTouch { Id = finger.Id, Position = finger.Position };
            Move(touch, finger.Position);
            if (fingers.Count > 0 && touch.Camera is { MultiTouch: false })
                return;
            fingers.Add(touch);
            Press(touch);
            return;
        }
        Move(touch, finger.Position);
        if (finger.Phase is not (TouchPhase.Ended or TouchPhase.Canceled))
            return;
        if (finger.Phase == TouchPhase.Canceled)
            touch.CancelClick();
        fingers.Remove(touch);
        Lift(touch);
    }

    static void Move(PointerTouch touch, Vector2 position)
    {
        touch.Delta = position - touch.Position;
        touch.Position = position;
        touch.Under = Find(position, out var hit, out var camera) ? hit.Object : null;
        if (!touch.IsDown)
        {
            touch.Camera = camera ?? touch.Camera;
            return;
        }
        if (touch.Delta == Vector2.Zero)
            return;
        UICamera.LastPosition = position;
        touch.Strayed = MathF.Max(touch.Strayed, Vector2.Distance(position, touch.Start));
        if (touch.Strayed <= (touch.Withheld == null ? TouchLimits.Drag : TouchLimits.Click))
            return;
        if (touch.Withheld is { } withheld)
        {
            // Whoever pulls a list or steers a hero right after a click does not double-click.
            touch.Withheld = null;
            touch.Pressed = withheld.Alive();
            TellPress(touch, touch.Pressed, true);
        }
        // The first notice holds the whole way.
        var delta = touch.Dragging ? touch.Delta : position - touch.Start;
        touch.Dragging = true;
        Tell<IDrag, Vector2>(touch, touch.Pressed, delta, static (receiver, way) => receiver.OnDrag(way));
        Tell<ScrollView, Vector2>(touch, ListPulledBy(touch), delta, static (list, way) => list.OnDrag(way));
    }

    static void Press(PointerTouch touch)
    {
        touch.IsDown = touch.Clickable = true;
        touch.Dragging = false;
        touch.Strayed = 0;
        touch.Start = UICamera.LastPosition = touch.Position;
        var isSecondHalf = IsSecondHalf(touch.Position, touch.Under);
        touch.Withheld = isSecondHalf ? touch.Under : null;
        touch.Pressed = isSecondHalf ? null : touch.Under;
        if (TextInput.Focused is { } input && input.Object != touch.Pressed)
            input.Blur();
        TellPress(touch, touch.Pressed, true);
    }

    /// <summary>
    /// A double click means what its first half met. The second half must not reach what lies there instead by now: what a window
    /// has covered that closed, the next page, a question, or the next row of a list that has moved up.
    /// </summary>
    internal static bool IsSecondHalf(Vector2 point, SceneObject? under) =>
        Clock.RealTime < clickTime + TouchLimits.DoubleClick
        && Vector2.Distance(point, clickedAt) <= TouchLimits.Click
        && under != clicked
        && under?.Get<Button>() is not { TapsThrough: true };

    internal static bool IsRepeated(Vector2 point, SceneObject? under) =>
        Clock.RealTime < repeatEnd && Vector2.Distance(point, clickedAt) <= TouchLimits.Click && under == clicked;

    static void TellPress(PointerTouch touch, SceneObject? o, bool isDown)
    {
        if (isDown)
            touch.List = o.Lives() && o.Get<IDrag>() is null or DragScroll ? ScrollView.For(o) : null;
        Tell<IPress, bool>(touch, o, isDown, static (receiver, down) => receiver.OnPress(down));
        Tell<ScrollView, bool>(touch, ListPulledBy(touch), isDown, static (list, down) => list.OnPress(down));
    }

    /// <summary>
    /// What takes no pulls itself, such as a row's button, lets them pull the list that it lies in. So does a row that goes while it is
    /// pulled, since its list was filled anew.
    /// </summary>
    static SceneObject? ListPulledBy(PointerTouch touch) =>
        touch.Pressed.Alive()?.Get<IDrag>() is null ? touch.List.Alive()?.Object : null;

    static void Lift(PointerTouch touch)
    {
        var pressed = touch.Pressed;
        var isClick = touch.Clickable && (touch.Strayed <= TouchLimits.Click || StaysInPlace(touch));
        UICamera.LastPosition = touch.Position;
        touch.IsDown = false;
        TellPress(touch, pressed, false);
        touch.Pressed = touch.Withheld = null;
        touch.List = null;
        if (isClick && pressed == touch.Under && pressed is { ActiveInHierarchy: true, Dying: false })
        {
            touch.IsRepeated = IsRepeated(touch.Position, pressed);
            if (!touch.IsRepeated)
                repeatEnd = Clock.RealTime + TouchLimits.DoubleClick;
            clickedAt = touch.Position;
            clickTime = Clock.RealTime;
            clicked = pressed;
            Tell<IClick, bool>(touch, pressed, true, static (receiver, _) => receiver.OnClick());
        }
    }

    /// <summary>
    /// Nothing is pulled at a button that lies in no list: whoever presses it while the mouse still moves, and lets go on it, means it.
    /// </summary>
    static bool StaysInPlace(PointerTouch touch) =>
        touch.List.Alive() == null
        && touch.Pressed.Alive() is { } pressed
        && pressed.Get<IDrag>() is null
        && (pressed.Get<Button>() ?? (Component?)pressed.Get<Toggle>()) != null;

    static void Hover(SceneObject? under)
    {
        if (hovered == under)
            return;
        var left = hovered;
        hovered = under;
        Tell<IHover, bool>(MouseTouch, left, false, static (receiver, over) => receiver.OnHover(over));
        Tell<IHover, bool>(MouseTouch, under, true, static (receiver, over) => receiver.OnHover(over));
    }

    /// <summary>Scrolls the list under the pointer; where there is none, it does what two fingers do.</summary>
    static void Roll(float notches, float across)
    {
        var under = MouseTouch.Under.Alive();
        if (ScrollView.For(under) is { } view)
        {
            view.Roll(view.Movement == ScrollMovement.Horizontal ? notches + across : notches);
            return;
        }
        if (notches == 0)
            return;
        Input.Pinch(notches * TouchLimits.PinchPerNotch);
        Tell<IDrag, Vector2>(MouseTouch, under, new Vector2(0, notches), static (receiver, way) => receiver.OnDrag(way));
    }

    internal static void Tell<TReceiver, TValue>(
        PointerTouch touch,
        SceneObject? o,
        TValue value,
        Action<TReceiver, TValue> notice
    )
        where TReceiver : class
    {
        if (!o.Lives())
            return;
        UICamera.CurrentTouch = touch;
        UICamera.CurrentCamera = touch.Camera;
        // Components that a notice adds are not told of it; none goes before the frame ends.
        for (int i = 0, count = o.Components.Count; i < count; i++)
            if (o.Components[i] is TReceiver receiver)
                try
                {
                    notice(receiver, value);
                }
                catch (Exception e)
                {
                    World.Report(o.Components[i], typeof(TReceiver).Name, e);
                }
        UICamera.CurrentTouch = null;
        UICamera.CurrentCamera = null;
    }
}
