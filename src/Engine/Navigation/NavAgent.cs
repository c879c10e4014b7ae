using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Walks its object over the navigation mesh, once a frame in scaled time. It never turns the object and never replans by itself:
/// to follow something that moves, set the destination again and again. While it is off its calls do nothing.
/// </summary>
public sealed class NavAgent : Component
{
    /// <summary>From so far away an agent finds onto the ground, in metres.</summary>
    const float Reach = 1.5f;

    /// <summary>A corner counts as seen when the view ends this near to it: corners lie on the edge of the ground.</summary>
    const float Near = 0.05f;

    /// <summary>In metres and seconds.</summary>
    public float Speed = 3.5f,
        Acceleration = 8;

    /// <summary>Degrees a second, for those who turn the object.</summary>
    public float AngularSpeed = 120;

    /// <summary>Has arrived when it is as near as this.</summary>
    public float StoppingDistance;
    public float Radius = 0.5f,
        Height = 2;

    /// <summary>The higher number gives way.</summary>
    public int AvoidancePriority = 50;

    /// <summary>Nobody who runs into it pushes it aside, whatever their priorities, unless that one is firm too.</summary>
    public bool IsFirm;

    /// <summary>0 to 4, from none to the most careful. Without it an agent neither avoids others nor is it avoided.</summary>
    public int AvoidanceQuality = 4;

    /// <summary>The areas of the ground that it may walk on, a bit each.</summary>
    public int AreaMask = -1;

    internal int StepPlace;

    readonly List<Vector2> corners = [];
    NavMap? map;
    Spot spot;
    Vector3 placed,
        destination;
    Vector2 velocity;
    int corner;

    /// <summary>How near it has come to its goal, and for how long it has come no nearer.</summary>
    float nearest,
        stuck;
    bool walks,
        planned,
        written;

    /// <summary>A turn that it has taken to avoid somebody: 1 left, -1 right, 0 none.</summary>
    internal int Side;

    internal Vector2 Flat => new(placed.X, placed.Z);
    internal Vector2 Going => velocity;

    /// <summary>Where the path ends; the object's own place without one. Setting it searches for a path.</summary>
    public Vector3 Destination
    {
        get => walks ? destination : Transform.Position;
        set
        {
            if (!IsActive)
                return;
            destination = value;
            walks = true;
            planned = false;
            nearest = float.MaxValue;
            stuck = 0;
        }
    }

    /// <summary>There is a path that it has not walked to its end.</summary>
    public bool HasPath => walks;

    /// <summary>It stands until <see cref="Resume"/>, and keeps its path.</summary>
    public bool IsStopped { get; private set; }

    /// <summary>
    /// How fast it walks, exactly zero when it stands. One that is set holds for this frame's step, whatever the way says; after
    /// that it brakes, or goes on with its way.
    /// </summary>
    public Vector3 Velocity
    {
        get => new(velocity.X, 0, velocity.Y);
        set
        {
            if (!IsActive)
                return;
            velocity = new(value.X, value.Z);
            written = true;
        }
    }

    /// <summary>It stands on walkable ground.</summary>
    public bool IsOnMesh => IsActive && Settle();

    internal override void Attend(bool present)
    {
        Navigation.Attend(this, present);
        if (present)
            return;
        ResetPath();
        map = null;
        velocity = default;
        written = false;
        IsStopped = false;
    }

    public void ResetPath()
    {
        walks = planned = false;
        corners.Clear();
    }

    /// <summary>Stands at once.</summary>
    public void Stop()
    {
        if (!IsActive)
            return;
        IsStopped = true;
        velocity = default;
        written = false;
    }

    public void Resume() => IsStopped = false;

    /// <summary>Moves the object at once, as far as the ground reaches, and keeps it at the ground's height.</summary>
    public void Move(Vector3 delta)
    {
        if (IsActive && Settle())
            Go(spot.At + new Vector2(delta.X, delta.Z));
    }

    /// <summary>Whether the straight way over the ground to this point is blocked, and where it ends.</summary>
    public bool Ray(Vector3 to, out Vector3 end)
    {
        end = Transform.Position;
        if (!IsOnMesh)
            return true;
        var blocked = map!.Ray(spot, new(to.X, to.Z), AreaMask, out var last);
        end = map.Place(last);
        return blocked;
    }

    internal void Advance(float seconds)
    {
        if (!Settle())
        {
            velocity = default;
            written = false;
            return;
        }
        if (written)
            written = false;
        else
        {
            var goal = Vector2.Zero;
            if (walks && !IsStopped && !Follow(seconds, out goal))
                return;
            if (goal != Vector2.Zero && AvoidanceQuality > 0)
                goal = Avoidance.Steer(this, goal, corners[^1]);
            var change = goal - velocity;
            var most = Acceleration * seconds;
            velocity = change.LengthSquared() <= most * most ? goal : velocity + change / change.Length() * most;
        }
        if (velocity != Vector2.Zero)
            Go(spot.At + velocity * seconds);
    }

    /// <summary>The velocity that the path asks for; false when it has just come to its end.</summary>
    bool Follow(float seconds, out Vector2 goal)
    {
        goal = default;
        if (!planned)
            Plan();
        // The next corner comes early when it is in sight, so an agent that was pushed aside does not go back for the last one.
        while (corner + 1 < corners.Count && Sees(corners[corner + 1]))
            corner++;
        if (corner < corners.Count && !Sees(corners[corner]))
            Plan();
        if (!walks)
            return true;
        var way = corners[corner] - spot.At;
        var left = way.Length();
        var isLast = corner == corners.Count - 1;
        var arrives = isLast && left - StoppingDistance <= Math.Max(velocity.Length() * seconds, 0.001f);
        if (arrives && left > StoppingDistance)
            Go(spot.At + way * (1 - StoppingDistance / left));
        if (arrives || isLast && IsTaken(left, seconds))
        {
            ResetPath();
            velocity = default;
            return false;
        }
        if (left < 0.001f)
            return true;
        var speed = Speed;
        if (isLast)
            speed = Math.Min(speed, MathF.Sqrt(2 * Acceleration * (left - StoppingDistance)));
        goal = way / left * speed;
        return true;
    }

    /// <summary>Another agent stands at the goal, and can't be pushed any farther.</summary>
    bool IsTaken(float left, float seconds)
    {
        if (left > Radius * 4 || Speed <= 0)
            return false;
        stuck += seconds;
        if (left < nearest - 0.02f)
        {
            nearest = left;
            stuck = 0;
        }
        return stuck > 0.4f;
    }

    bool Sees(Vector2 point) => !map!.Ray(spot, point, AreaMask, out var end) || (end.At - point).LengthSquared() < Near * Near;

    void Plan()
    {
        planned = true;
        corner = 0;
        if (!map!.Find(destination, 1e4f, AreaMask, out var end))
            ResetPath();
        else if (!map.Ray(spot, end.At, AreaMask, out _))
        {
            corners.Clear();
            corners.Add(end.At);
        }
        else
            Navigation.Paths.Find(spot, end, AreaMask, corners);
    }

    internal bool MeetsWall(Vector2 way) => map!.Ray(spot, spot.At + way, AreaMask, out _);

    internal void Push(Vector2 way) => Go(spot.At + way);

    /// <summary>Finds the ground below it, after others have moved the object or the ground has changed.</summary>
    bool Settle()
    {
        var now = Navigation.Map;
        if (now == map && Transform.Position == placed)
            return spot.Tile >= 0;
        if (now != map)
            planned = false;
        map = now;
        placed = Transform.Position;
        if (!now.Find(placed, Reach, AreaMask, out spot))
            return false;
        Go(spot.At);
        return true;
    }

    void Go(Vector2 to)
    {
        spot = map!.Slide(spot, to, AreaMask);
        Transform.Position = map.Place(spot);
        placed = Transform.Position;
    }
}
