using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Nears its goal by a fixed share in equal times, lands on it exactly, and switches itself off.</summary>
public abstract class Spring : Motion
{
    /// <summary>What is left of the way falls to a third in 1 / strength seconds.</summary>
    public float Strength = 10;

    /// <summary>Within its parent.</summary>
    public Vector3 Goal;
    public EventList Finished = new();

    float near;

    protected abstract void Move(Vector3 way);

    protected override void Advance(double seconds)
    {
        var way = Goal - Transform.LocalPosition;
        if (near == 0)
            near = way.Length() / 1000;
        if (way.Length() <= near)
        {
            Move(way);
            near = 0;
            Enabled = false;
            Finished.Fire();
        }
        else
            Move(way * (1 - MathF.Exp(-Strength * (float)seconds)));
    }

    protected static T Begin<T>(SceneObject o, Vector3 goal, float strength)
        where T : Spring, new()
    {
        var spring = o.GetOrAdd<T>();
        spring.Goal = goal;
        spring.Strength = strength;
        spring.near = 0;
        spring.Finished.Clear();
        spring.Enabled = true;
        return spring;
    }
}

/// <summary>Moves an object.</summary>
public sealed class SpringPosition : Spring
{
    /// <summary>The scroll bars of the view around it follow.</summary>
    public bool UpdateScrollView;

    protected override void Move(Vector3 way)
    {
        Transform.LocalPosition += way;
        if (UpdateScrollView)
            Above<ScrollView>()?.UpdateBars();
    }

    public static SpringPosition Begin(SceneObject o, Vector3 goal, float strength) => Begin<SpringPosition>(o, goal, strength);
}

/// <summary>Scrolls a panel: its content moves, what it clips stays.</summary>
public sealed class SpringPanel : Spring
{
    protected override void Move(Vector3 way)
    {
        if (Get<Panel>() is { } panel)
            panel.Scroll(new Vector2(way.X, way.Y));
        else
            Transform.LocalPosition += way;
        Get<ScrollView>()?.UpdateBars();
    }

    public static SpringPanel Begin(SceneObject o, Vector3 goal, float strength) => Begin<SpringPanel>(o, goal, strength);
}
