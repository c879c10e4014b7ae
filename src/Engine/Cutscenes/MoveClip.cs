using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Leads the actor along points and through turns, which follow each other in equal times.</summary>
public class MoveClip : CutsceneClip
{
    /// <summary>In the space of the actor's parent. Without points it stays where it is, without turns it keeps its own.</summary>
    public Vector3[] Path = [],
        Turns = [];

    /// <summary>Looks at this object instead.</summary>
    public SceneObject? LookAt;

    /// <summary>How the way is spread over the time, both from 0 to 1.</summary>
    public Curve Ease = new();

    Vector3 startPlace;
    Quaternion startTurn;

    protected virtual SceneObject? Moved => Actor;

    public override bool IsValid => Path.Length + Turns.Length > 0 || LookAt.Lives();

    public override void OnEnter()
    {
        if (Moved is { } moved)
        {
            startPlace = moved.Transform.LocalPosition;
            startTurn = moved.Transform.LocalRotation;
        }
    }

    public override void OnUpdate(float time)
    {
        if (Moved is { } moved)
            Show(moved.Transform, Ease.At(Length > 0 ? time / Length : 1), Weight(time));
    }

    protected internal override void OnPassed()
    {
        if (Moved is { } moved)
            Show(moved.Transform, 1, 1);
    }

    void Show(Transform moved, float way, float weight)
    {
        if (Path.Length > 0)
            moved.LocalPosition = Vectors.Lerp(startPlace, Along(way), weight);
        if (LookAt.Lives())
            moved.LookAt(LookAt.Transform.Position);
        else if (Turns.Length > 0)
            moved.LocalRotation = Angles.Blend(startTurn, Turned(way), weight);
    }

    /// <summary>A smooth line through all points.</summary>
    Vector3 Along(float way)
    {
        var at = Math.Clamp(way, 0, 1) * (Path.Length - 1);
        var i = Math.Min((int)at, Math.Max(0, Path.Length - 2));
        if (Path.Length < 3)
            return Vectors.Lerp(Path[i], Path[^1], at - i);
        var (t, a, b) = (at - i, Path[i], Path[i + 1]);
        Vector3 into = i > 0 ? (b - Path[i - 1]) / 2 : b - a,
            outOf = i + 2 < Path.Length ? (Path[i + 2] - a) / 2 : b - a;
        return (2 * t * t * t - 3 * t * t + 1) * a
            + (t * t * t - 2 * t * t + t) * into
            + (3 * t * t - 2 * t * t * t) * b
            + (t * t * t - t * t) * outOf;
    }

    Quaternion Turned(float way)
    {
        var at = Math.Clamp(way, 0, 1) * (Turns.Length - 1);
        var i = Math.Min((int)at, Math.Max(0, Turns.Length - 2));
        return Angles.Blend(Angles.Turn(Turns[i]), Angles.Turn(Turns[Math.Min(i + 1, Turns.Length - 1)]), at - i);
    }
}

/// <summary>A shot: moves the director's camera, and changes its field of view from one number of degrees to another.</summary>
public sealed class CameraClip : MoveClip
{
    public Vector2 FieldOfView;

    protected override SceneObject? Moved => Cutscene.Director.Alive()?.Object;

    public override void OnEnter()
    {
        Moved?.SetActive(true);
        base.OnEnter();
    }

    public override void OnUpdate(float time)
    {
        base.OnUpdate(time);
        if (FieldOfView != Vector2.Zero && Cutscene.Director.Lives())
            Cutscene.Director.FieldOfView = Vectors.Lerp(FieldOfView.X, FieldOfView.Y, Length > 0 ? Ease.At(time / Length) : 1);
    }

    public override void OnExit() => EndShot();

    public override void OnReverse() => EndShot();

    void EndShot()
    {
        if (!Cutscene.Pointers.Exists(static pointer => pointer is { Inside: true, Clip: CameraClip }))
            Moved?.SetActive(false);
    }
}
