using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Where an object is. The world is left-handed, y up and z forward, in metres; angles in degrees turn about z, then x,
/// then y. Every object has exactly one.
/// </summary>
public sealed class Transform : Component
{
    Vector3 position,
        scale = Vector3.One;
    Quaternion rotation = Quaternion.Identity;
    bool stale = true;
    Matrix4x4 matrix = Matrix4x4.Identity;
    Quaternion worldRotation = Quaternion.Identity;
    int version;
    static int versions;

    /// <summary>Some component of this object is <see cref="IPlaced"/>.</summary>
    internal bool Watched;

    public Transform? Parent => Object.Parent?.Transform;

    public Vector3 LocalPosition
    {
        get => position;
        set
        {
            if (position == value)
                return;
            position = value;
            Touch();
        }
    }

    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            if (rotation == value)
                return;
            rotation = value;
            Touch();
        }
    }

    public Vector3 LocalScale
    {
        get => scale;
        set
        {
            if (scale == value)
                return;
            scale = value;
            Touch();
        }
    }

    /// <summary>All three at once, for those who pose whole skeletons.</summary>
    internal void SetLocal(Vector3 newPosition, Quaternion newRotation, Vector3 newScale)
    {
        if (position == newPosition && rotation == newRotation && scale == newScale)
            return;
        position = newPosition;
        rotation = newRotation;
        scale = newScale;
        Touch();
    }

    public Vector3 LocalAngles
    {
        get => Angles.Of(rotation);
        set => LocalRotation = Angles.Turn(value);
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is { } parent ? parent.FromWorld(value) : value;
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return worldRotation;
        }
        set => LocalRotation = Parent is { } parent ? Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * value) : value;
    }

    public Vector3 WorldAngles
    {
        get => Angles.Of(Rotation);
        set => Rotation = Angles.Turn(value);
    }

    /// <summary>The product of all scales up to the root; exact unless turned objects are scaled unevenly.</summary>
    public Vector3 WorldScale => Parent is { } parent ? parent.WorldScale * scale : scale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From this object's space to the world's.</summary>
    public ref readonly Matrix4x4 Matrix
    {
        get
        {
            Update();
            return ref matrix;
        }
    }

    /// <summary>Changes whenever the placement in the world does.</summary>
    public int Version
    {
        get
        {
            Update();
            return version;
        }
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, Matrix);

    public Vector3 FromWorld(Vector3 point) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    /// <summary>Turned, but neither moved nor scaled.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    public Vector3 DirectionFromWorld(Vector3 direction) => Vector3.Transform(direction, Quaternion.Inverse(Rotation));

    /// <summary>Turns about the object's own axes, or the world's.</summary>
    public void Rotate(Vector3 angles, bool ownAxes = true) =>
        Rotation = Quaternion.Normalize(ownAxes ? Rotation * Angles.Turn(angles) : Angles.Turn(angles) * Rotation);

    public void LookAt(Vector3 point) => Rotation = Angles.Look(point - Position);

    /// <summary>From this object's space to that of an object above it, free of what the way over the world would round off.</summary>
    internal Matrix4x4 Within(SceneObject above)
    {
        if (Object == above)
            return Matrix4x4.Identity;
        var all = LocalMatrix;
        for (var at = Object.Parent; at != null && at != above; at = at.Parent)
            all *= at.Transform.LocalMatrix;
        return all;
    }

    Matrix4x4 LocalMatrix
    {
        get
        {
            var local = Matrix4x4.CreateScale(scale);
            if (!rotation.IsIdentity)
                local *= Matrix4x4.CreateFromQuaternion(rotation);
            local.Translation = position;
            return local;
        }
    }

    internal void Place(Vector3 worldPosition, Quaternion worldRotation, Vector3 worldScale)
    {
        Position = worldPosition;
        Rotation = worldRotation;
        var above = Parent?.WorldScale ?? Vector3.One;
        LocalScale = new Vector3(Ratio(worldScale.X, above.X), Ratio(worldScale.Y, above.Y), Ratio(worldScale.Z, above.Z));
    }

    static float Ratio(float a, float b) => b == 0 ? 0 : a / b;

    internal void CopyFrom(Transform other)
    {
        position = other.position;
        rotation = other.rotation;
        scale = other.scale;
        Touch();
    }

    /// <summary>What is below a stale transform is stale already.</summary>
    internal void Touch()
    {
        if (stale)
            return;
        stale = true;
        if (Watched)
            foreach (var component in Object.Components)
                (component as IPlaced)?.Moved();
        foreach (var child in Object.ChildList)
            child.Transform.Touch();
    }

    internal void TellRehung()
    {
        if (Watched)
            foreach (var component in Object.Components)
                (component as IPlaced)?.Rehung();
        foreach (var child in Object.ChildList)
            child.Transform.TellRehung();
    }

    void Update()
    {
        if (!stale)
            return;
        matrix = LocalMatrix;
        worldRotation = rotation;
        if (Parent is { } parent)
        {
            matrix *= parent.Matrix;
            worldRotation = parent.worldRotation * rotation;
        }
        version = ++versions;
        stale = false;
    }
}
