using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A finger, or the mouse, and what it has to do with the widgets.</summary>
public sealed class PointerTouch
{
    /// <summary>The mouse; fingers count from 0.</summary>
    public const int Mouse = -1;

    /// <summary>The finger that <see cref="SteeringKeys"/> makes of the keyboard.</summary>
    public const int Keys = -2;

    internal float Strayed;
    internal bool Dragging,
        Clickable;

    /// <summary>What does not hear of the press, since it may be the second half of a double click on something else.</summary>
    internal SceneObject? Withheld;

    /// <summary>The list that it pulls at something in it which takes no pulls itself.</summary>
    internal ScrollView? List;

    public int Id { get; internal set; }

    /// <summary>In the logical screen, origin bottom left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Where it went down.</summary>
    public Vector2 Start { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public bool IsDown { get; internal set; }

    /// <summary>What it went down on.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>What lies under it.</summary>
    public SceneObject? Under { get; internal set; }
    public UICamera? Camera { get; internal set; }

    /// <summary>While a click is told: it is the second half of a double click on this object.</summary>
    public bool IsRepeated { get; internal set; }

    /// <summary>The release will be no click, wherever it is.</summary>
    public void CancelClick() => Clickable = false;
}
