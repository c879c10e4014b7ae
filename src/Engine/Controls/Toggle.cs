namespace Kestrin.Engine;

/// <summary>
/// On or off. Its list runs at once and only when the value really changes, also while it is hidden. Of one group within a
/// scene at most one is on: a touch always leaves one, code may switch all off. A sprite on its object shows the state by its
/// family ("check-off" and "check-on", "tab-normal" and "tab-selected").
/// </summary>
public sealed class Toggle : Component, IClick, IHover
{
    [Authored]
    bool value;

    /// <summary>0 belongs to none.</summary>
    public int Group;

    /// <summary>Shown while it is on, and while it is off.</summary>
    public SceneObject? On,
        Off;
    public EventList Changed = new();

    bool wasSet,
        hovered;

    /// <summary>The toggle that is reporting; nothing while no list runs.</summary>
    public static Toggle? Current { get; private set; }

    public bool Value
    {
        get => value;
        set
        {
            wasSet = true;
            if (this.value == value)
                return;
            this.value = value;
            Show();
            if (value && Group != 0)
                SwitchOthersOff();
            Report();
        }
    }

    public override void OnCreated() => Show();

    /// <summary>One that the scene file switched on tells so once, unless code has spoken before.</summary>
    public override void OnStarted()
    {
        if (value && !wasSet)
            Report();
    }

    public void OnClick()
    {
        if (Enabled && (Group == 0 || !value))
            Value = !value;
    }

    public void OnHover(bool over)
    {
        hovered = over;
        Show();
    }

    public override void OnDisabled() => hovered = false;

    void SwitchOthersOff()
    {
        var others = ComponentType
            .Of(typeof(Toggle))
            .Living.FindAll(component =>
                component != this
                && component is Toggle { value: true } other
                && other.Group == Group
                && other.Object.Scene == Object.Scene
            );
        foreach (var other in others)
            ((Toggle)other).Value = false;
    }

    void Report()
    {
        var outer = Current;
        Current = this;
        Changed.Fire();
        Current = outer;
    }

    void Show()
    {
        On.Alive()?.SetActive(value);
        Off.Alive()?.SetActive(!value);
        if (Get<Sprite>() is not { } sprite)
            return;
        if (value)
            SpriteStates.Show(sprite, "selected", "on");
        else if (!hovered || !SpriteStates.Show(sprite, "hover"))
            SpriteStates.Show(sprite, "normal", "off");
    }
}
