using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A widget as a person sees it; the rectangle counts from the upper left of the logical screen.</summary>
public readonly record struct SeenWidget(
    SceneObject Object,
    string Kind,
    string Text,
    float X,
    float Y,
    float Width,
    float Height
)
{
    public override string ToString() =>
        $"{Object.Path}  {Kind}  \"{Text.Replace("\n", "\\n")}\"  {X:0},{Y:0} {Width:0}x{Height:0}";
}

/// <summary>
/// Plays the game from outside: finds what a person would see by name or text, and works pointer and keys. Nothing happens
/// before the next frames; <see cref="Step"/> runs them, or the program does.
/// </summary>
public sealed class Driver
{
    readonly ScriptedInput input = new();

    /// <summary>From now on the game listens to this driver.</summary>
    public Driver() => Input.Source = input;

    /// <summary>What it was told to do has not all been done.</summary>
    public bool IsBusy => input.Pending > 0;

    /// <summary>Something is on its way to the screen: a scene, a transfer, an input.</summary>
    public bool IsPending => IsBusy || World.LoadsPending > 0 || Transfer.Pending > 0;

    /// <summary>Runs frames.</summary>
    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            World.Step();
    }

    /// <summary>Runs frames until nothing is pending, and one more for what that led to. False when the time runs out.</summary>
    public bool Settle(double seconds = 60)
    {
        for (var end = Clock.SinceStart + seconds; Clock.SinceStart < end; )
        {
            Step();
            if (IsPending)
                continue;
            Step();
            if (!IsPending)
                return true;
        }
        return false;
    }

    /// <summary>
    /// The shown object that this means: its name, the end of its path ("Panel/enterButton"), or a text that stands on it. Of
    /// several the first that can be touched.
    /// </summary>
    public static SceneObject? Find(string what)
    {
        var found = new List<SceneObject>();
        foreach (var scene in World.Scenes)
        foreach (var root in scene.Roots)
            Collect(root, o => IsNamed(o, what), found);
        if (found.Count == 0)
            found.AddRange(Seen().Where(widget => widget.Text == what).Select(widget => widget.Object));
        return found.Find(o => WhyNot(o) == null) ?? found.FirstOrDefault();
    }

    /// <summary>A text, or a part of one, that a person can read now.</summary>
    public static bool Shows(string text) =>
        Seen().Any(widget => widget.Text.Contains(text, StringComparison.Ordinal))
        || Overlay.Shown().Any(part => part.Text.Contains(text, StringComparison.Ordinal));

    /// <summary>What is wrong with each visible text that is too small or cut off.</summary>
    public static IEnumerable<string> IllegibleTexts() =>
        from widget in Seen()
        let reason = widget.Object.Get<Label>()?.Illegibility
        where reason != null
        select $"{widget.Object.Path}: {reason}";

    /// <summary>All widgets that can be seen at least in part and mean something: texts, pictures, what can be touched.</summary>
    public static IEnumerable<SeenWidget> Seen()
    {
        foreach (var widget in World.FindAll<Widget>())
        {
            if (!widget.IsVisible || EyeOf(widget.Object) is not { } eye)
                continue;
            var text = widget is Label label ? Markup.Visible(label.Text) : "";
            if (widget.GetType() == typeof(Widget) && widget.Get<Collider>() == null || widget is Label && text == "")
                continue;
            var corners = widget.Corners;
            Vector2 low = new(float.MaxValue),
                high = new(float.MinValue);
            foreach (var corner in corners)
            {
                var seen = eye.WorldToScreen(corner);
                var point = new Vector2(seen.X, seen.Y);
                (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
            }
            if (high.X <= 0 || high.Y <= 0 || low.X >= Graphics.Width || low.Y >= Graphics.Height || IsClippedAway(widget))
                continue;
            yield return new SeenWidget(
                widget.Object,
                KindOf(widget),
                text,
                low.X,
                Graphics.Height - high.Y,
                high.X - low.X,
                high.Y - low.Y
            );
        }
    }

    /// <summary>A click in its middle would reach it.</summary>
    public static bool CanClick(SceneObject o) => WhyNot(o) == null;

    /// <summary>Clicks in its middle; why that can't be done, or nothing.</summary>
    public string? Click(string what)
    {
        if (Find(what) is { } o)
            return Click(o);
        foreach (var part in Overlay.Shown())
            if (part.IsButton && part.Text.Trim() == what)
            {
                Click(part.Place.Middle);
                return null;
            }
        return $"'{what}' is not there";
    }

    public string? Click(SceneObject o)
    {
        if (WhyNot(o) is { } reason)
            return reason;
        input.Click(MiddleOf(o)!.Value);
        return null;
    }

    /// <summary>Points count from the upper left.</summary>
    public void Click(Vector2 at) => input.Click(FromTop(at));

    public void Drag(Vector2 from, Vector2 to) => input.Drag(FromTop(from), FromTop(to));

    /// <summary>Holds it for a moment, so that it is picked up, and drops it at the other point.</summary>
    public void Carry(Vector2 from, Vector2 to) => input.Drag(FromTop(from), FromTop(to), hold: 40);

    /// <summary>Puts the finger down; it stays there until <see cref="Release()"/>.</summary>
    public void PressAt(Vector2 at) => input.MoveTo(FromTop(at)).Press();

    /// <summary>Puts the finger down in its middle; why that can't be done, or nothing.</summary>
    public string? PressOn(string what)
    {
        if (Find(what) is not { } o)
            return $"'{what}' is not there";
        if (WhyNot(o) is { } reason)
            return reason;
        input.MoveTo(MiddleOf(o)!.Value).Press();
        return null;
    }

    /// <summary>Moves the pointer over a few frames, as a hand does.</summary>
    public void MoveTo(Vector2 to) => input.Glide(Input.Pointer, FromTop(to), steps: 5);

    public void Release() => input.Release();

    public void Press(Key key, params Key[] held) => input.Strike(key, held);

    public void Hold(Key[] keys) => input.Then(events => Array.ForEach(keys, events.Press));

    public void Release(Key[] keys) => input.Then(events => Array.ForEach(keys, events.Release));

    /// <summary>Writes into the field that is being edited, or into the only one; what stood there goes.</summary>
    public string? Type(string text)
    {
        var field = TextInput.Focused;
        if (field == null)
        {
            var fields = World.FindAll<TextInput>().Where(candidate => MiddleOf(candidate.Object) != null).ToArray();
            if (fields.Length != 1)
                return fields.Length == 0 ? "there is no text field" : "there are several text fields: click one first";
            if (Click(fields[0].Object) is { } reason)
                return reason;
        }
        input.Strike(Key.A, Key.LeftControl).Strike(Key.Backspace).Type(text);
        return null;
    }

    static Vector2 FromTop(Vector2 point) => new(point.X, Graphics.Height - point.Y);

    static void Collect(SceneObject o, Predicate<SceneObject> wanted, List<SceneObject> into)
    {
        if (!o.ActiveSelf)
            return;
        if (wanted(o))
            into.Add(o);
        foreach (var child in o.Children)
            Collect(child, wanted, into);
    }

    static bool IsNamed(SceneObject o, string path)
    {
        var at = o;
        var names = path.Split('/');
        for (var i = names.Length - 1; i >= 0; i--, at = at.Parent)
            if (at == null || at.Name != names[i])
                return false;
        return true;
    }

    /// <summary>Why a person could not click it, or nothing.</summary>
    static string? WhyNot(SceneObject o)
    {
        if (MiddleOf(o) is not { } middle)
            return $"'{o.Path}' can't be seen";
        if (middle.X < 0 || middle.Y < 0 || middle.X > Graphics.Width || middle.Y > Graphics.Height)
            return $"'{o.Path}' lies outside the screen";
        Touches.GatherCameras();
        var met = Touches.Find(middle, out var hit, out _) ? hit.Object : null;
        if (Touches.IsSecondHalf(middle, met))
            return $"'{o.Path}' is there only since the last click";
        if (met?.Get<Button>() is { Once: true } && Touches.IsRepeated(middle, met))
            return $"'{o.Path}' would take this for a double click";
        // A text stands on its button, and the button may hold the part that takes the touch.
        if (met != null && (met == o || met.IsBelow(o) || o.IsBelow(met) || met.Parent == o.Parent && o.Get<Collider>() == null))
            return null;
        return met == null ? $"'{o.Path}' takes no touches" : $"'{o.Path}' is covered by '{met.Path}'";
    }

    /// <summary>On the logical screen, origin bottom left.</summary>
    static Vector2? MiddleOf(SceneObject o)
    {
        if (!o.ActiveInHierarchy || EyeOf(o) is not { } eye)
            return null;
        var middle =
            o.Get<Widget>() is { } widget ? (widget.Corners[0] + widget.Corners[2]) / 2
            : o.Get<Collider>() is { } collider ? (collider.Bounds.Min + collider.Bounds.Max) / 2
            : o.Transform.Position;
        var seen = eye.WorldToScreen(middle);
        return seen.Z < 0 ? null : new Vector2(seen.X, seen.Y);
    }

    /// <summary>The highest camera that draws it onto the screen.</summary>
    static Camera? EyeOf(SceneObject o) =>
        World
            .FindAll<Camera>()
            .Where(camera => camera.IsActive && !camera.Target.Lives() && Panels.IsShownBy(camera, o))
            .MaxBy(camera => camera.Depth);

    static bool IsClippedAway(Widget widget)
    {
        var corners = widget.Corners;
        return widget.Panel is { } panel && !panel.Shows((corners[0] + corners[2]) / 2);
    }

    static string KindOf(Widget widget)
    {
        foreach (var component in widget.Object.AllComponents)
            if (component is IClick or IPress or TextInput)
                return component.GetType().Name;
        return widget.GetType().Name;
    }
}
