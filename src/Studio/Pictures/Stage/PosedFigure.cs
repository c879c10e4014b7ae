using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Kestrin.Studio.Pictures;

/// <summary>A figure of the glTF files, held still at one moment of a clip. It faces +z; its left is +x.</summary>
sealed class PosedFigure
{
    private const string HeadBone = "Bip001 Head",
        CollarBone = "clav.L";

    /// <summary>From a person's head bone up to the eyes, and how wide the head is, for a figure of the standard size.</summary>
    private const float EyeHeight = 0.145f,
        HeadWidth = 0.41f;

    public PosedFigure(string file, string clip, float seconds)
    {
        ModelRoot model = ModelRoot.Load(file, ValidationMode.Skip);
        Animation? animation = model.LogicalAnimations.FirstOrDefault(a => a.Name == clip);
        Matrix4x4 place(Node node) => animation is null ? node.WorldMatrix : node.GetWorldMatrix(animation, seconds);

        Skin skin = model.LogicalSkins[0];
        var bones = new Matrix4x4[skin.JointsCount];
        for (int i = 0; i < bones.Length; i++)
        {
            var (joint, fromRest) = skin.GetJoint(i);
            bones[i] = fromRest * place(joint);
        }

        MeshPrimitive mesh = model.LogicalMeshes[0].Primitives[0];
        IList<Vector3> positions = mesh.GetVertexAccessor("POSITION").AsVector3Array();
        IList<Vector3> normals = mesh.GetVertexAccessor("NORMAL").AsVector3Array();
        IList<Vector4> joints = mesh.GetVertexAccessor("JOINTS_0").AsVector4Array();
        IList<Vector4> weights = mesh.GetVertexAccessor("WEIGHTS_0").AsVector4Array();
        // An artist's figure may come without colours and without an outline of its own.
        IList<Vector4>? colors = mesh.GetVertexAccessor("COLOR_0")?.AsVector4Array();
        IList<Vector4>? outlines = mesh.GetVertexAccessor("_OUTLINE")?.AsVector4Array();
        Positions = new Vector3[positions.Count];
        Normals = new Vector3[positions.Count];
        Outlines = new Vector3[positions.Count];
        Colors = new Vector4[positions.Count];
        for (int i = 0; i < positions.Count; i++)
        {
            var bone = new Matrix4x4();
            for (int k = 0; k < 4; k++)
                bone += bones[(int)joints[i][k]] * weights[i][k];
            Positions[i] = Vector3.Transform(positions[i], bone);
            Normals[i] = Unit(Turn(normals[i], bone));
            Vector4 outline = outlines?[i] ?? new Vector4(normals[i], 1);
            Outlines[i] = Unit(Turn(new(outline.X, outline.Y, outline.Z), bone)) * outline.W;
            Colors[i] = colors?[i] ?? new Vector4(0.8f, 0.8f, 0.8f, 0.8f);
        }
        Corners = [.. mesh.GetIndices().Select(i => (int)i)];

        Node? head = model.LogicalNodes.FirstOrDefault(n => n.Name == HeadBone);
        Matrix4x4 headPlace = head is null ? Matrix4x4.Identity : place(head);
        HeadTurn = MathF.Atan2(headPlace.M31, headPlace.M33);
        IsPerson = model.LogicalNodes.Any(n => n.Name == CollarBone);
        // The hair's first bone stands 0.2 above the head's, and grows with the head.
        float size = model.LogicalNodes.FirstOrDefault(n => n.Name == "hair1")?.LocalTransform.Translation.Y / 0.2f ?? 1;
        Eyes = Vector3.Transform(new Vector3(0, EyeHeight * size, 0), headPlace);
        HeadSize = HeadWidth * size;
    }

    public Vector3[] Positions { get; }
    public Vector3[] Normals { get; }

    /// <summary>Where a vertex moves for the outline, its length the share of the outline's width.</summary>
    public Vector3[] Outlines { get; }

    /// <summary>Alpha: how freely light reaches the place; above 0.97 it glows by itself.</summary>
    public Vector4[] Colors { get; }
    public int[] Corners { get; }

    public bool IsPerson { get; }
    public Vector3 Eyes { get; }
    public float HeadSize { get; }

    /// <summary>Radians by which the head looks to the figure's left.</summary>
    public float HeadTurn { get; }

    /// <summary>By the cofactors, so that the normals of stretched bones stay right.</summary>
    private static Vector3 Turn(Vector3 v, Matrix4x4 m)
    {
        var x = new Vector3(m.M11, m.M12, m.M13);
        var y = new Vector3(m.M21, m.M22, m.M23);
        var z = new Vector3(m.M31, m.M32, m.M33);
        return v.X * Vector3.Cross(y, z) + v.Y * Vector3.Cross(z, x) + v.Z * Vector3.Cross(x, y);
    }

    private static Vector3 Unit(Vector3 v) => v.LengthSquared() > 1e-12f ? Vector3.Normalize(v) : default;
}
