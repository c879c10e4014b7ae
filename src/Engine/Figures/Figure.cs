using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Position, turn and scale below the parent.</summary>
public record struct Placement(Vector3 Position, Quaternion Turn, Vector3 Scale)
{
    public static readonly Placement None = new(Vector3.Zero, Quaternion.Identity, Vector3.One);
}

/// <summary>The bones of a figure. They are objects like all others: things hang on them, and code may move them late.</summary>
public class Figure : Component
{
    public Transform[] Bones = [];

    /// <summary>How the bones stand when no clip moves them.</summary>
    public Placement[] Rest = [];

    /// <summary>How far the glowing parts have gone out; clips write it.</summary>
    public float Dimmed;

    internal int Find(string bone)
    {
        for (var i = 0; i < Bones.Length; i++)
            if (Bones[i].Name == bone)
                return i;
        return -1;
    }
}

/// <summary>Draws a mesh whose vertices follow bones.</summary>
public class SkinnedRenderer : Renderer
{
    public Mesh? Mesh;
    public Figure? Figure;

    /// <summary>Which bones of the figure move the mesh, in the order in which its vertices name them.</summary>
    public int[] Joints = [];

    /// <summary>From the mesh at rest to each joint.</summary>
    public Matrix4x4[] ToJoint = [];

    Matrix4x4[] pose = [];

    public override (Vector3 Middle, float Radius) Bounds
    {
        get
        {
            if (Mesh == null || Joints.Length == 0 || Figure == null)
                return (Transform.Position, 0);
            // Clips carry the body away from the object; the second joint, the hips, goes along.
            var body = Figure.Bones[Joints[Math.Min(1, Joints.Length - 1)]];
            var scale = Vector3.Abs(Transform.WorldScale);
            return (body.Position, (Mesh.Max - Mesh.Min).Length() * 0.75f * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
        }
    }

    protected override void Draw(DrawList list, Camera camera, float distance)
    {
        if (Mesh == null || Figure == null)
            return;
        list.Add(
            new DrawItem
            {
                Mesh = Mesh,
                Material = MaterialOf(0),
                Matrix = Matrix4x4.Identity,
                Bones = Pose(),
                Scale = MathF.Abs(Transform.WorldScale.Y),
                Queue = QueueOf(MaterialOf(0)),
                Distance = distance,
                Dimmed = Figure.Dimmed,
            }
        );
    }

    Matrix4x4[] Pose()
    {
        if (pose.Length != Joints.Length)
            pose = new Matrix4x4[Joints.Length];
        for (var i = 0; i < pose.Length; i++)
            pose[i] = ToJoint[i] * Figure!.Bones[Joints[i]].Matrix;
        return pose;
    }

    /// <summary>A mesh of the present pose that no longer moves, in the space of this renderer's object.</summary>
    public Mesh? Bake()
    {
        if (Mesh == null || Figure == null)
            return null;
        Matrix4x4.Invert(Transform.Matrix, out var back);
        var bones = Pose();
        var baked = new Mesh
        {
            Name = Mesh.Name,
            Positions = new Vector3[Mesh.VertexCount],
            Normals = new Vector3[Mesh.VertexCount],
            Colors = Mesh.Colors,
            Outline = Mesh.Outline == null ? null : new Vector4[Mesh.VertexCount],
            Uvs = Mesh.Uvs,
            Indices = Mesh.Indices,
            VertexCount = Mesh.VertexCount,
            IndexCount = Mesh.IndexCount,
        };
        for (var i = 0; i < Mesh.VertexCount; i++)
        {
            var bone = Skin.Blend(Mesh, i, bones) * back;
            baked.Positions[i] = Vector3.Transform(Mesh.Positions[i], bone);
            var (x, y, z) = Skin.Cofactors(bone);
            baked.Normals[i] = Turn(Mesh.Normals![i]);
            if (Mesh.Outline is { } lines)
                baked.Outline![i] = new Vector4(Turn(lines[i].AsVector3()), lines[i].W);

            Vector3 Turn(Vector3 v) => Vectors.Unit(x * v.X + y * v.Y + z * v.Z);
        }
        baked.Measure();
        return baked;
    }
}
