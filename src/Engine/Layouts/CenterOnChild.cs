using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Keeps one child of its object in the middle of the scroll view around it, also after the player has pulled the content.</summary>
public sealed class CenterOnChild : Component
{
    public float Strength = 8;

    /// <summary>A pull of at least this many units goes on to the next child.</summary>
    public float NextAfter = 40;

    /// <summary>Another child has come to the middle.</summary>
    public EventList Centered = new();

    ScrollView? followed;
    Vector3 pulledFrom;
    float rolled;

    public SceneObject? CenteredObject { get; private set; }

    public override void OnStarted() => Recenter();

    public override void OnEnabled()
    {
        if (Above<ScrollView>() is not { } scroll || scroll == followed)
            return;
        followed = scroll;
        scroll.Pages = this;
        scroll.Released.Add(this, nameof(Recenter));
    }

    /// <summary>Centres the child that is nearest to the middle, or its neighbour when the player has pulled towards it.</summary>
    public void Recenter()
    {
        if (!Enabled || Above<ScrollView>()?.Panel is not { } panel)
            return;
        var middle = Middle(panel);
        SceneObject? nearest = null;
        var distance = float.MaxValue;
        foreach (var child in Object.Children)
        {
            if (!child.ActiveSelf)
                continue;
            var away = Vector3.DistanceSquared(child.Transform.Position, middle);
            if (away >= distance)
                continue;
            nearest = child;
            distance = away;
        }
        if (nearest != null && nearest == CenteredObject)
            nearest = Neighbour(panel, nearest) ?? nearest;
        CenterOn(nearest);
    }

    /// <summary>Scrolls until this child, or what stands below one, is in the middle.</summary>
    public void CenterOn(SceneObject? child)
    {
        if (!child.Lives() || Above<ScrollView>() is not { Panel: { } panel } scroll)
            return;
        var way = panel.Transform.FromWorld(Middle(panel)) - panel.Transform.FromWorld(child.Transform.Position);
        if (scroll.Movement == ScrollMovement.Vertical)
            way.X = 0;
        if (scroll.Movement == ScrollMovement.Horizontal)
            way.Y = 0;
        way.Z = 0;
        pulledFrom = panel.Transform.LocalPosition + way * panel.Transform.LocalScale;
        SpringPanel.Begin(panel.Object, pulledFrom, Strength).RealTime = true;
        if (CenteredObject == child)
            return;
        CenteredObject = child;
        Centered.Fire();
    }

    SceneObject? Neighbour(Panel panel, SceneObject from)
    {
        var pulled = panel.Transform.LocalPosition - pulledFrom;
        var along = MathF.Abs(pulled.X) > MathF.Abs(pulled.Y) ? pulled.X : -pulled.Y;
        if (MathF.Abs(along) < NextAfter)
            return null;
        return Beside(from, along < 0 ? 1 : -1);
    }

    /// <summary>For the wheel: at the last child nothing moves. A touchpad rolls by parts of a notch, which add up.</summary>
    internal void Turn(float notches)
    {
        rolled += notches;
        if (MathF.Abs(rolled) < 1)
            return;
        if (CenteredObject.Alive() is { } centered)
            CenterOn(Beside(centered, rolled < 0 ? 1 : -1));
        rolled = 0;
    }

    SceneObject? Beside(SceneObject from, int way)
    {
        var children = new List<SceneObject>();
        foreach (var child in Object.Children)
            if (child.ActiveSelf)
                children.Add(child);
        children = [.. children.OrderBy(child => child.Transform.LocalPosition.X - child.Transform.LocalPosition.Y)];
        var at = children.IndexOf(from) + way;
        return at >= 0 && at < children.Count ? children[at] : null;
    }

    static Vector3 Middle(Panel panel)
    {
        var corners = panel.Corners;
        return (corners[0] + corners[2]) / 2;
    }
}
