using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Wires buttons and event lists, and plays the tweens of an object. "Set" leaves exactly the new handler.</summary>
public static partial class UGameStatices
{
    public static void SetBtnEvent(Button? button, object target, string method, object? parameter = null) =>
        SetEvent(button.Alive()?.Clicked, target, method, parameter);

    /// <param name="parameter">A fixed value, or a <see cref="Reading"/> of a member when the event fires.</param>
    public static bool SetEvent(EventList? events, object target, string method, object? parameter = null)
    {
        events?.Set(target, method, parameter);
        return events != null;
    }

    /// <summary>False without a list.</summary>
    public static bool SetEventDelegate(EventList? events, object target, string method) => SetEvent(events, target, method);

    /// <summary>The method gets what the field or property holds at the moment of the event.</summary>
    public static bool SetEventDelegateParam(
        EventList? events,
        object target,
        string method,
        EngineObject source,
        string field
    ) => SetEvent(events, target, method, new Reading(source, field));

    /// <summary>Wires the button of the object with this name; the method gets a field or property of that button.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static Button? SetEventDelegateToComponent(string objectName, object target, string method, string field)
    {
        var button = FindObjectToComponent<Button>(objectName);
        if (button != null)
            SetEventDelegateParam(button.Clicked, target, method, button, field);
        return button;
    }

    /// <summary>The button of the object with this name. Without a callback it keeps its handlers.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static Button? FindUIButtonToLinkDelegate(string objectName, Action? callback)
    {
        var button = FindObjectToComponent<Button>(objectName);
        if (callback != null)
            button?.Clicked.Set(callback);
        return button;
    }

    /// <summary>Nothing without a target or a method.</summary>
    public static Handler? CreateEventDelegate(Component? target, string? method, object? argument) =>
        target.Lives() && !IsNullString(method) ? new Handler(target, method!, argument) : null;

    /// <summary>A handler's parameter. A value of the wrong type is reported here, and not only when the event fires.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static object? MakeParameter(object? value, Type type)
    {
        if (value != null && !type.IsInstanceOfType(value))
            Log.Error($"The parameter {value} is no {type.Name}");
        return value;
    }

    public static bool UIButtonToChangeImage(Button? button, Atlas atlas, string spriteName)
    {
        if (!button.Lives() || button.Target is not Sprite sprite)
            return false;
        sprite.Source = new SpriteSource(atlas, spriteName);
        button.NormalSprite = spriteName;
        return true;
    }

    [Obsolete(Uncalled.SoFar)]
    public static bool UISpriteChange(Sprite sprite, string atlasPath, string spriteName)
    {
        if (Resources.Load<Atlas>(atlasPath) is not { } atlas)
            return false;
        sprite.Source = new SpriteSource(atlas, spriteName);
        return true;
    }

    /// <summary>Whether more than one finger counts.</summary>
    public static void UiCameraMulitTouch(bool allow)
    {
        foreach (var camera in World.FindAll<UICamera>())
            camera.MultiTouch = allow;
    }

    /// <summary>The tweens on this very object, disabled ones included; every group for a negative one.</summary>
    public static IEnumerable<Tween> FindTweeners(SceneObject? o, int group = -1) =>
        o.Alive()?.GetAll<Tween>().Where(tween => group < 0 || tween.Group == group) ?? [];

    public static Tween? FindTweener(SceneObject? o, int group) => FindTweeners(o).FirstOrDefault(tween => tween.Group == group);

    /// <summary>The one that ends last, among those that end.</summary>
    public static Tween? FindBestEventTweener(SceneObject? o, int group) =>
        FindTweeners(o)
            .Where(tween => tween.Group == group && tween.Style == TweenStyle.Once && tween.Delay + tween.Duration > 0)
            .MaxBy(tween => tween.Delay + tween.Duration);

    public static void SetDelegateTweener(SceneObject? o, int group, Action finished) =>
        FindTweener(o, group)?.Finished.Set(finished);

    public static void ReplayTweeners(Component component) => ReplayTweeners(component.Object);

    public static void ReplayTweeners(SceneObject? o, int group = -1)
    {
        foreach (var tween in FindTweeners(o, group))
            tween.Replay();
    }

    public static void StopTweeners(Component component) => StopTweeners(component.Object);

    public static void StopTweeners(SceneObject? o, int group = -1)
    {
        foreach (var tween in FindTweeners(o, group))
            tween.Enabled = false;
    }

    public static void ResetToBeginning(Component component) => ResetToBeginning(component.Object);

    public static void ResetToBeginning(SceneObject? o)
    {
        foreach (var tween in FindTweeners(o))
            tween.Reset();
    }
}
