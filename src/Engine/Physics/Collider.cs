using System.Numerics;

namespace Kestrin.Engine;

/// <summary>What a query met. The collider's own object is the one to ask for components, not its parents.</summary>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Object;
}

/// <summary>
/// What is below such a component belongs to the widgets: touches find it, but battles, which stand at the same place, do not.
/// </summary>
public interface IWidgetSpace;

/// <summary>A shape that rays, sweeps, overlaps and touches meet, as long as it is enabled on an active object.</summary>
public abstract class Collider : Component
{
    /// <summary>Things pass through, and both sides are told. All queries meet triggers as well.</summary>
    public bool IsTrigger;

    /// <summary>In the object's own space, as all sizes.</summary>
    public Vector3 Center;

    /// <summary>Rises whenever it appears, so that a contact that was interrupted counts as a new one.</summary>
    internal int Appearances;

    Vector3 seenCenter;
    Vector4 seenMeasures;
    int seenVersion = -1,
        seenMoves = -1;
    bool onWidget;
    Bounds bounds;

    /// <summary>In the world, as it stands now.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>It belongs to the widgets, not to the world.</summary>
    public bool OnWidget
    {
        get
        {
            if (seenMoves == SceneObject.Moves)
                return onWidget;
            seenMoves = SceneObject.Moves;
            return onWidget = Above<IWidgetSpace>() != null;
        }
    }

    internal bool IsListed;

    /// <summary>Scenes are put to use, party and all, while their last objects are still being created.</summary>
    public override void OnCreated() => Physics.Enter(this);

    public override void OnEnabled()
    {
        Appearances++;
        Physics.Enter(this);
    }

    public override void OnDisabled() => Physics.Leave(this);

    public override void OnDestroyed() => Physics.Leave(this);

    /// <summary>Whether a ray meets this one collider within the length, in widget space too.</summary>
    public bool Raycast(Ray ray, out Hit hit, float length = 1000)
    {
        hit = default;
        if (!this.Lives() || !IsActive)
            return false;
        Refresh();
        return Meet(ray, length, out hit);
    }

    /// <summary>All numbers that its shape depends on.</summary>
    protected abstract Vector4 Measures { get; }

    /// <summary>Computes the shape in the world anew and returns its bounds.</summary>
    private protected abstract Bounds Shape();

    private protected abstract bool Meet(in Ray ray, float length, out Hit hit);

    internal abstract bool Meets(in Solid solid);

    internal abstract bool Meets(Collider other);

    internal abstract bool Sweep(in Solid solid, Vector3 direction, float length, out Hit hit);

    private protected void Refresh()
    {
        var version = Transform.Version;
        var measures = Measures;
        if (version == seenVersion && seenCenter == Center && seenMeasures == measures)
            return;
        seenVersion = version;
        seenCenter = Center;
        seenMeasures = measures;
        bounds = Shape();
    }
}

/// <summary>Sphere, capsule or box.</summary>
public abstract class SolidCollider : Collider
{
    private protected Solid Body;

    private protected abstract Solid Place();

    private protected override Bounds Shape()
    {
        Body = Place();
        return Body.Bounds;
    }

    internal override bool Meets(in Solid solid)
    {
        Refresh();
        return Body.Meets(solid);
    }

    internal override bool Meets(Collider other)
    {
        Refresh();
        return other.Meets(Body);
    }

    internal override bool Sweep(in Solid solid, Vector3 direction, float length, out Hit hit)
    {
        Refresh();
        var met = solid.Sweep(Body, direction, length, out var at, out var point, out var normal);
        hit = new Hit(this, point, normal, at);
        return met;
    }

    private protected override bool Meet(in Ray ray, float length, out Hit hit)
    {
        var met = Solid.Sphere(ray.Origin, 0).Sweep(Body, ray.Direction, length, out var at, out _, out var normal);
        hit = new Hit(this, ray.At(at), normal, at);
        return met;
    }

    /// <summary>Radii grow with the largest of these scales.</summary>
    private protected static float Largest(float a, float b, float c = 0) =>
        MathF.Max(MathF.Abs(a), MathF.Max(MathF.Abs(b), MathF.Abs(c)));
}

public sealed class SphereCollider : SolidCollider
{
    public float Radius = 0.5f;

    protected override Vector4 Measures => new(Radius);

    private protected override Solid Place()
    {
        var scale = Transform.WorldScale;
        return Solid.Sphere(Transform.ToWorld(Center), Radius * Largest(scale.X, scale.Y, scale.Z));
    }
}

/// <summary>Upright unless turned: a cylinder with round ends, both within its height.</summary>
public sealed class CapsuleCollider : SolidCollider
{
    public float Radius = 0.5f,
        Height = 2;

    /// <summary>The axis it stands along: 0 x, 1 y, 2 z.</summary>
    public int Direction = 1;

    protected override Vector4 Measures => new(Radius, Height, Direction, 0);

    private protected override Solid Place()
    {
        var scale = Transform.WorldScale;
        var axis = Math.Clamp(Direction, 0, 2);
        var radius = Radius * Largest(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
        var half = MathF.Max(0, Height / 2 * MathF.Abs(scale[axis]) - radius);
        var along =
            axis == 0 ? Transform.Right
            : axis == 1 ? Transform.Up
            : Transform.Forward;
        var center = Transform.ToWorld(Center);
        return Solid.Capsule(center - along * half, center + along * half, radius);
    }
}

/// <summary>Also flat, as those of widgets are.</summary>
public sealed class BoxCollider : SolidCollider
{
    public Vector3 Size = Vector3.One;

    protected override Vector4 Measures => new(Size, 0);

    private protected override Solid Place()
    {
        ref readonly var m = ref Transform.Matrix;
        return Solid.Box(
            Transform.ToWorld(Center),
            new Vector3(m.M11, m.M12, m.M13) * (Size.X / 2),
            new Vector3(m.M21, m.M22, m.M23) * (Size.Y / 2),
            new Vector3(m.M31, m.M32, m.M33) * (Size.Z / 2)
        );
    }

    /// <summary>Exactly, in its own space: touches come this way.</summary>
    private protected override bool Meet(in Ray ray, float length, out Hit hit)
    {
        hit = default;
        if (!Matrix4x4.Invert(Transform.Matrix, out var inverse))
            return false;
        var origin = Vector3.Transform(ray.Origin, inverse);
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        var extents = Vector3.Abs(Size) / 2;
        if (!Bounds.Enter(origin, direction, Center - extents, Center + extents, length, out var at, out var axis))
            return false;
        var normal = -ray.Direction;
        if (axis >= 0)
        {
            var side = Vector3.Zero;
            side[axis] = -MathF.Sign(direction[axis]);
            normal = Transform.DirectionToWorld(side);
        }
        hit = new Hit(this, ray.At(at), normal, at);
        return true;
    }
}
