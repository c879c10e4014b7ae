using System.Runtime.InteropServices;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Kestrin.Studio;

/// <summary>
/// A mesh with one material in a glTF file, as figures and places write it. COLOR_0 is sRGB as it is; its alpha tells how
/// freely light reaches the vertex (up to .97), or that it glows: 254/255 while the lamp or spark burns, 1 always.
/// </summary>
sealed class GlbPrimitive
{
    /// <summary>Vertex attribute of our own: xyz = direction of the outline, w = its width.</summary>
    public const string OutlineAttribute = "_OUTLINE";

    public static readonly AttributeFormat Float3 = new(DimensionType.VEC3),
        Float4 = new(DimensionType.VEC4),
        Byte4 = new(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE),
        Color = new(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true);

    readonly ModelRoot model;
    readonly MeshPrimitive primitive;

    public Mesh Mesh => primitive.LogicalParent;

    public GlbPrimitive(ModelRoot model, string name, string material)
    {
        this.model = model;
        primitive = model.CreateMesh(name).CreatePrimitive();
        primitive.Material = model.LogicalMaterials.FirstOrDefault(m => m.Name == material) ?? model.CreateMaterial(material);
        primitive.DrawPrimitiveType = PrimitiveType.TRIANGLES;
    }

    public void Add<T>(string name, AttributeFormat format, IEnumerable<T> values)
        where T : struct
    {
        var accessor = model.CreateAccessor();
        var stored = values.ToArray();
        accessor.SetVertexData(Store(stored, BufferMode.ARRAY_BUFFER), 0, stored.Length, format);
        primitive.SetVertexAccessor(name, accessor);
    }

    public void AddCorners(IReadOnlyCollection<int> corners)
    {
        var accessor = model.CreateAccessor();
        var stored = Store(corners.Select(corner => checked((ushort)corner)).ToArray(), BufferMode.ELEMENT_ARRAY_BUFFER);
        accessor.SetIndexData(stored, 0, corners.Count, IndexEncodingType.UNSIGNED_SHORT);
        primitive.SetIndexAccessor(accessor);
    }

    BufferView Store<T>(T[] values, BufferMode use)
        where T : struct => model.UseBufferView(MemoryMarshal.AsBytes(values.AsSpan()).ToArray(), target: use);

    public static uint Bytes(Vector4 values)
    {
        static uint Byte(float value) => (uint)Math.Clamp(MathF.Round(value), 0, 255);
        return Byte(values.X) | Byte(values.Y) << 8 | Byte(values.Z) << 16 | Byte(values.W) << 24;
    }
}
