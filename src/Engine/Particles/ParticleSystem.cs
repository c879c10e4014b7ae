using System.Numerics;

namespace Kestrin.Engine;

public enum EmitShape
{
    Point,
    Sphere,
    Dome,
    Cone,
    Circle,
    Box,
}

/// <summary>
/// Throws small pictures that face the camera, in scaled time. Pairs of numbers are the smallest and largest value of a single
/// particle; curves run over its life. Switching the object off and on starts it anew.
/// </summary>
public class ParticleSystem : Renderer
{
    static readonly Roster roster = new();

    /// <summary>How long it emits, in seconds, and whether it begins again then.</summary>
    public float Duration = 1;
    public bool Loops;
    public float Delay;
    public bool PlayAutomatically = true;

    /// <summary>Goes on while the game is paused or slow.</summary>
    public bool InRealTime;

    /// <summary>Particles a second; all at once at the start of each round.</summary>
    public float Rate = 10;
    public int Burst;
    public int Most = 200;

    public EmitShape Shape = EmitShape.Cone;

    /// <summary>Radius of the shape in metres; half the size of a box.</summary>
    public Vector3 Extent = new(0.1f);

    /// <summary>How far a cone opens from the object's up axis, in degrees.</summary>
    public float Angle = 25;

    public Vector2 Life = new(1, 1),
        Speed = new(1, 1),
        Size = new(0.1f, 0.1f);

    /// <summary>Turned by so many degrees at first, and turning by so many a second.</summary>
    public Vector2 Turn,
        Spin;

    /// <summary>Metres per second and second, in the world's axes.</summary>
    public Vector3 Pull;

    /// <summary>The share of speed that is lost in a second.</summary>
    public float Drag;

    /// <summary>Longer along its way by this many seconds of it.</summary>
    public float Stretch;

    /// <summary>
    /// Drawn so many metres nearer to the camera, at the same place and size on the screen: no body swallows its sparks. Below 0 it
    /// stays behind the body instead.
    /// </summary>
    public float Nearer;

    /// <summary>Particles stay behind when the object moves.</summary>
    public bool InWorld = true;

    public Color StartColor = Color.White,
        EndColor = Color.White;
    public Curve Fade = new(new CurveKey(0, 1), new CurveKey(0.6f, 1), new CurveKey(1, 0));
    public Curve Grow = Curve.Constant(1);

    /// <summary>Without materials of its own: this picture, a round spot when none is given, laid over what is behind or added to it.</summary>
    public Picture? Picture;
    public bool Additive;

    /// <summary>The picture holds this many columns and rows of frames, which run over a particle's life.</summary>
    public Vector2 Frames = Vector2.One;

    struct Particle
    {
        public Vector3 Position,
            Velocity;
        public float Age,
            Life,
            Size,
            Turn,
            Spin;
    }

    Particle[] particles = [];
    int count,
        place;
    float time,
        owed;
    uint chance;
    bool isPlaying,
        isFresh;
    Mesh? mesh;

    public int Count => count;

    /// <summary>It emits or still has particles, or one of the systems below it has. True in the very call that starts it.</summary>
    public bool IsAlive(bool withChildren = true)
    {
        if (isPlaying || count > 0)
            return true;
        if (withChildren)
            foreach (var child in Object.ChildList)
                if (IsAliveBelow(child))
                    return true;
        return false;
    }

    static bool IsAliveBelow(SceneObject o)
    {
        if (!o.ActiveSelf)
            return false;
        if (o.Get<ParticleSystem>() is { Enabled: true } system && system.IsAlive(false))
            return true;
        foreach (var child in o.ChildList)
            if (IsAliveBelow(child))
                return true;
        return false;
    }

    /// <summary>Starts from the beginning, or goes on when it is playing.</summary>
    public void Play(bool withChildren = true)
    {
        if (!isPlaying)
        {
            isPlaying = true;
            isFresh = true;
            time = -Delay;
            owed = 0;
        }
        if (IsActive)
            roster.Add(this);
        if (withChildren)
            ForChildren(static system => system.Play(false));
    }

    /// <summary>Emits no more; what is in the air lives on.</summary>
    public void Stop(bool withChildren = true)
    {
        isPlaying = false;
        if (withChildren)
            ForChildren(static system => system.Stop(false));
    }

    public void Clear(bool withChildren = true)
    {
        count = 0;
        if (withChildren)
            ForChildren(static system => system.Clear(false));
    }

    void ForChildren(Action<ParticleSystem> action)
    {
        foreach (var system in Object.AllBelow<ParticleSystem>(inactive: true))
            if (system != this)
                action(system);
    }

    public override void OnCreated()
    {
        if (SharedMaterials.Length > 0)
            return;
        SharedMaterials = [new Material(Additive ? Shaders.Additive : Shaders.Blended) { MainPicture = Picture ?? Spot }];
    }

    public override void OnEnabled()
    {
        isPlaying = false;
        if (PlayAutomatically)
            Play(false);
        else if (count > 0)
            roster.Add(this);
    }

    public override void OnDisabled()
    {
        roster.Remove(this);
        isPlaying = false;
        count = 0;
    }

    internal static void StepAll() => roster.Walk();

    void Step()
    {
        var passed = (float)(InRealTime ? Clock.RealDelta : Clock.Delta);
        Age(passed);
        if (isPlaying)
            Emit(passed);
        if (!isPlaying && count == 0)
            roster.Remove(this);
    }

    void Age(float passed)
    {
        var kept = Math.Max(0, 1 - Drag * passed);
        for (var i = count - 1; i >= 0; i--)
        {
            ref var p = ref particles[i];
            p.Age += passed;
            if (p.Age >= p.Life)
            {
                p = particles[--count];
                continue;
            }
            p.Velocity = (p.Velocity + Pull * passed) * kept;
            p.Position += p.Velocity * passed;
            p.Turn += p.Spin * passed;
        }
    }

    void Emit(float passed)
    {
        time += passed;
        if (time < 0)
            return;
        if (isFresh)
            Throw(Burst);
        isFresh = false;
        owed += Rate * Math.Min(passed, time);
        Throw((int)owed);
        owed -= (int)owed;
        if (time < Duration)
            return;
        if (Loops && Duration > 0)
        {
            time %= Duration;
            Throw(Burst);
        }
        else
            isPlaying = false;
    }

    void Throw(int howMany)
    {
        howMany = Math.Min(howMany, Most - count);
        if (howMany <= 0)
            return;
        if (particles.Length < count + howMany)
            Array.Resize(ref particles, Math.Min(Most, Math.Max(16, (count + howMany) * 2)));
        for (; howMany > 0; howMany--)
        {
            var (from, way) = Start();
            if (InWorld)
            {
                from = Transform.ToWorld(from);
                way = Transform.DirectionToWorld(way);
            }
            particles[count++] = new Particle
            {
                Position = from,
                Velocity = way * Between(Speed),
                Life = Math.Max(0.01f, Between(Life)),
                Size = Between(Size),
                Turn = Between(Turn),
                Spin = Between(Spin),
            };
        }
    }

    (Vector3 From, Vector3 Way) Start()
    {
        float around = Chance() * MathF.Tau,
            up = Chance() * 2 - 1,
            across = MathF.Sqrt(1 - up * up);
        var way = new Vector3(MathF.Cos(around) * across, up, MathF.Sin(around) * across);
        switch (Shape)
        {
            case EmitShape.Sphere:
                return (way * Extent, way);
            case EmitShape.Dome:
                way.Y = MathF.Abs(way.Y);
                return (way * Extent, way);
            case EmitShape.Circle:
                way = new Vector3(MathF.Cos(around), 0, MathF.Sin(around));
                return (way * Extent, way);
            case EmitShape.Box:
                return (new Vector3(Chance() * 2 - 1, up, Chance() * 2 - 1) * Extent, Vector3.UnitY);
            case EmitShape.Cone:
                var open = Angle * Angles.ToRadians * MathF.Sqrt(Chance());
                var flat = new Vector3(MathF.Cos(around), 0, MathF.Sin(around));
                return (flat * Extent * MathF.Sqrt(Chance()), flat * MathF.Sin(open) + Vector3.UnitY * MathF.Cos(open));
            default:
                return (Vector3.Zero, way);
        }
    }

    float Between(Vector2 range) => range.X + (range.Y - range.X) * Chance();

    /// <summary>
    /// A random number from 0 to 1. Effects have their own generator, so that none of them changes how a battle goes.
    /// </summary>
    float Chance()
    {
        if (chance == 0)
            chance = (uint)Sequence * 2654435761 | 1;
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        return (chance >> 8) / (float)(1 << 24);
    }

    // --- drawing ---

    public override (Vector3 Middle, float Radius) Bounds => (Transform.Position, float.MaxValue);

    protected override void Draw(DrawList list, Camera camera, float distance)
    {
        if (count == 0)
            return;
        mesh ??= Mesh.Quads(particles.Length);
        if (mesh.Positions.Length < count * 4)
            mesh.MakeRoom(particles.Length);
        var placed = InWorld ? Matrix4x4.Identity : Transform.Matrix;
        var scale = MathF.Abs(Transform.WorldScale.X);
        Vector3 right = camera.Transform.Right,
            up = camera.Transform.Up;
        for (var i = 0; i < count; i++)
            Put(mesh, i, particles[i], placed, scale, right, up);
        if (Nearer != 0)
            BringNearer(mesh.Positions.AsSpan(0, count * 4), camera.Transform.Position);
        mesh.VertexCount = count * 4;
        mesh.IndexCount = count * 6;
        mesh.Touch();
        var (clip, softEdge) = Page?.WorldClip ?? default;
        list.Add(
            new DrawItem
            {
                Mesh = mesh,
                Material = MaterialOf(0),
                Matrix = Matrix4x4.Identity,
                Queue = QueueAmongWidgets,
                Distance = distance,
                Clip = clip,
                SoftEdge = softEdge,
            }
        );
    }

    void BringNearer(Span<Vector3> corners, Vector3 eye)
    {
        // Never more than half the way, so that they stay in the camera's view.
        var share = MathF.Min(0.5f, Nearer / Vector3.Distance(eye, Transform.Position));
        foreach (ref var corner in corners)
            corner = Vector3.Lerp(corner, eye, share);
    }

    void Put(Mesh mesh, int i, in Particle p, in Matrix4x4 placed, float scale, Vector3 right, Vector3 up)
    {
        var part = p.Age / p.Life;
        var half = p.Size * Grow.At(part) * scale / 2;
        var color = Color.Lerp(StartColor, EndColor, part);
        var packed = color.WithAlpha(color.A * Fade.At(part)).Packed;
        var middle = Vector3.Transform(p.Position, placed);
        var (sin, cos) = MathF.SinCos(p.Turn * Angles.ToRadians);
        Vector3 x = (right * cos + up * sin) * half,
            y = (up * cos - right * sin) * half;
        if (Stretch > 0)
        {
            var way = InWorld ? p.Velocity : Vector3.TransformNormal(p.Velocity, placed);
            // Only what of the way lies across the view can be seen.
            way = right * Vector3.Dot(way, right) + up * Vector3.Dot(way, up);
            var length = way.Length();
            if (length > 0.001f)
            {
                y = way / length * (half + length * Stretch / 2);
                x = Vectors.Unit(Vector3.Cross(way, Vector3.Cross(right, up))) * half;
            }
        }
        mesh.SetQuad(i, middle, x, y, packed);
        if (Frames == Vector2.One)
            return;
        var at = i * 4;
        int columns = Math.Max(1, (int)Frames.X),
            rows = Math.Max(1, (int)Frames.Y),
            frame = Math.Min((int)(part * columns * rows), columns * rows - 1);
        float left = frame % columns / (float)columns,
            top = frame / columns / (float)rows,
            wide = 1f / columns,
            high = 1f / rows;
        mesh.Uvs![at] = new Vector2(left, top + high);
        mesh.Uvs[at + 1] = new Vector2(left, top);
        mesh.Uvs[at + 2] = new Vector2(left + wide, top);
        mesh.Uvs[at + 3] = new Vector2(left + wide, top + high);
    }

    static Picture? spot;

    static Picture Spot => spot ??= MakeSpot(64);

    static Picture MakeSpot(int size)
    {
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var away = new Vector2(i % size + 0.5f - size / 2f, i / size + 0.5f - size / 2f).Length();
            pixels.AsSpan(i * 4, 3).Fill(255);
            pixels[i * 4 + 3] = (byte)(Math.Clamp(size / 2f - 1 - away, 0, 1) * 255);
        }
        return new Picture(size, size, pixels) { Name = "Spot" };
    }

    sealed class Roster() : Roster<ParticleSystem>("particles")
    {
        protected override ref int Place(ParticleSystem system) => ref system.place;

        protected override void Turn(ParticleSystem system) => system.Step();
    }
}
