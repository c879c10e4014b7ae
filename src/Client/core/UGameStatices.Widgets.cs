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

    public static bool UIButtonToChangeImage(Button? button, Atlas atlas, string spriteName)
    {
        if (!button.Lives() || button.Target is not Sprite sprite)
            return false;
        sprite.Source = new SpriteSource(atlas, spriteName);
        button.NormalSprite = spriteName;
        return true;
    }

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

    public static void ReplayTweeners(SceneObject? o, int group = -1)
    {
        foreach (var tween in FindTweeners(o, group))
            tween.Replay();
    }

    public static void StopTweeners(SceneObject? o, int group = -1)
    {
        foreach (var tween in FindTweeners(o, group))
            tween.Enabled = false;
    }

    public static void ResetToBeginning(SceneObject? o)
    {
        foreach (var tween in FindTweeners(o))
            tween.Reset();
    }
}
