using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Runs its list when it is clicked, and shows its state: by the sprites "x-normal", "x-hover", "x-pressed" and "x-disabled" as
/// far as the atlas has them, otherwise by colours.
/// </summary>
public class Button : Component, IPress, IClick, IHover
{
    static readonly Color pressedTint = new(0.86f, 0.86f, 0.86f),
        disabledTint = new(0.55f, 0.55f, 0.58f);

    const float DisabledFace = 0.5f;

    [Authored]
    Widget? target;

    [Authored]
    bool off;

    /// <summary>What lies on the face: it sinks while the button is pressed, and fades while the button looks disabled.</summary>
    public SceneObject? Face;
    public EventList Clicked = new();

    /// <summary>
    /// The second half of a double click counts for nothing: what the button does is meant once, and the next question may stand
    /// on the same button.
    /// </summary>
    public bool Once;

    /// <summary>
    /// Covers the screen for whoever taps through a talk or a result: it also takes the second half of a double click that began on
    /// something else.
    /// </summary>
    public bool TapsThrough;

    bool pressed,
        hovered,
        left,
        sunk,
        faded,
        tinted,
        grey;
    string normalSprite = "",
        stateSprite = "";
    Color plain;

    /// <summary>The button whose list is running.</summary>
    public static Button? Current { get; private set; }

    /// <summary>What shows the state; nothing shows none.</summary>
    public Widget? Target
    {
        get => target.Alive();
        set
        {
            Untint();
            target = value;
        }
    }

    /// <summary>What the target shows while nothing happens.</summary>
    public string NormalSprite
    {
        get =>
            Target is not Sprite sprite ? ""
            : stateSprite.Length > 0 && sprite.SpriteName == stateSprite ? normalSprite
            : sprite.SpriteName;
        set
        {
            if (Target is Sprite sprite)
                sprite.SpriteName = value;
            Show();
        }
    }

    /// <summary>Takes clicks. Switches its collider with it.</summary>
    public bool IsEnabled
    {
        get => !off && Get<Collider>() is not { Enabled: false };
        set
        {
            off = !value;
            if (Get<Collider>() is { } collider)
                collider.Enabled = value;
            if (!value)
                pressed = hovered = false;
            Show();
        }
    }

    /// <summary>Looks disabled and still takes clicks, to say why.</summary>
    public bool IsGrey
    {
        get => grey;
        set
        {
            grey = value;
            Show();
        }
    }

    public override void OnCreated()
    {
        if (off)
            IsEnabled = false;
    }

    public override void OnDisabled()
    {
        pressed = hovered = false;
        Show();
    }

    public void OnPress(bool down)
    {
        pressed = down && Enabled;
        left = false;
        Show();
    }

    public void OnHover(bool over)
    {
        hovered = over && Enabled;
        // Letting go there does nothing, so it no longer looks pressed.
        left = !over;
        Show();
    }

    /// <summary>The click that is being told of is the second half of a double click, and counts for nothing.</summary>
    internal bool IgnoresClick => Once && UICamera.CurrentTouch is { IsRepeated: true };

    public void OnClick()
    {
        if (Enabled && IsEnabled && !IgnoresClick)
            Click();
    }

    /// <summary>Runs the list.</summary>
    public virtual void Click()
    {
        var outer = Current;
        Current = this;
        Clicked.Fire();
        Current = outer;
    }

    void Show()
    {
        var looksPressed = pressed && !left;
        Sink(looksPressed);
        var looksOff = off || grey;
        Fade(looksOff || NormalSprite.EndsWith("-disabled", StringComparison.Ordinal));
        if (Target is not { } shown)
            return;
        if (
            ShowSprite(
                looksOff ? "disabled"
                : looksPressed ? "pressed"
                : hovered ? "hover"
                : "normal"
            )
            || !looksOff && !looksPressed
        )
        {
            Untint();
            return;
        }
        if (!tinted)
            plain = shown.Color;
        tinted = true;
        shown.Color = plain * (looksOff ? disabledTint : pressedTint) with { A = 1 };
    }

    /// <summary>Only a normal sprite gives way: one that was chosen meanwhile, such as "row-selected", stays.</summary>
    bool ShowSprite(string state)
    {
        if (Target is not Sprite sprite)
            return false;
        sprite.SpriteName = NormalSprite;
        stateSprite = "";
        if (!sprite.SpriteName.EndsWith("-normal", StringComparison.Ordinal))
            return false;
        normalSprite = sprite.SpriteName;
        if (!SpriteStates.Show(sprite, state))
            return false;
        stateSprite = sprite.SpriteName;
        return true;
    }

    void Untint()
    {
        if (tinted && Target is { } shown)
            shown.Color = plain with { A = shown.Alpha };
        tinted = false;
    }

    void Sink(bool down)
    {
        if (sunk == down || !Face.Lives())
            return;
        sunk = down;
        Face.Transform.LocalPosition += new Vector3(0, down ? -2 : 2, 0);
    }

    void Fade(bool isGrey)
    {
        if (faded == isGrey || Face.Alive()?.Get<Widget>() is not { } face || face == Target)
            return;
        faded = isGrey;
        // A factor, since the face may be faded by others, too.
        face.Alpha *= isGrey ? DisabledFace : 1 / DisabledFace;
    }
}
