/*
 * Copies a Mesh into buffers on the graphics card and draws it as triangles. Callers get the copy
 * from Of, which keeps it in the mesh's OnDevice and uploads again through Take when the mesh's
 * Version has changed, and then call Draw. The vertex array remembers buffers and attributes, so
 * Take enables it before anything is put into it. Buffers are reused as long as the new data fits.
 */
using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>A mesh on the graphics card: one buffer an attribute, so that meshes without some of them cost nothing for these.</summary>
sealed unsafe class DeviceMesh : IDisposable
{
    /// <summary>
    /// Each number is the attribute's index for the device and also its place in buffers, so a
    /// further attribute needs a longer array.
    /// </summary>
    public const int Position = 0,
        TexCoord = 1,
        Normal = 2,
        Colors = 3,
        Outline = 4;
    public const int Float = 0x1406,
        Byte = 0x1401,
        SignedByte = 0x1400;

    readonly RaylibGraphics device;
    readonly uint array;
    readonly Buffer[] buffers = new Buffer[5];
    Buffer elements;
    /// <summary>
    /// Survives an upload only for dynamic meshes; PutIndices drops it for the others.
    /// </summary>
    ushort[] shortIndices = [];
    int version,
        count;
    bool indexed;

    struct Buffer
    {
        public uint Id;
        /// <summary>
        /// Room in bytes, which for a dynamic mesh can exceed what is in use.
        /// </summary>
        public int Size;
    }

    DeviceMesh(RaylibGraphics device)
    {
        this.device = device;
        array = Rlgl.LoadVertexArray();
    }

    public static DeviceMesh Of(Mesh mesh, RaylibGraphics device)
    {
        // A copy that belongs to another device is replaced, since its ids mean nothing on this
        // one.
        if (mesh.OnDevice is not DeviceMesh known || known.device != device)
            mesh.OnDevice = known = new DeviceMesh(device);
        if (known.version != mesh.Version)
            known.Take(mesh);
        return known;
    }

    void Take(Mesh mesh)
    {
        version = mesh.Version;
        Rlgl.EnableVertexArray(array);
        // Indices have two bytes; a larger mesh is drawn without any.
        indexed = mesh.VertexCount <= ushort.MaxValue;
        count = mesh.IndexCount;
        if (indexed)
        {
            Put(mesh, Position, mesh.Positions, 3, Float, mesh.VertexCount);
            Put(mesh, TexCoord, mesh.Uvs, 2, Float, mesh.VertexCount);
            Put(mesh, Normal, mesh.Normals, 3, Float, mesh.VertexCount);
            Put(mesh, Colors, mesh.Colors, 4, Byte, mesh.VertexCount);
            Put(mesh, Outline, mesh.Outline, 4, Float, mesh.VertexCount);
            PutIndices(mesh);
        }
        else
        {
            // Without indices every corner needs its own vertex: the indices 0, 1, 2, 0, 2, 3 turn
            // four positions into six, and Draw runs through all count of them.
            Put(mesh, Position, Spread(mesh, mesh.Positions), 3, Float, count);
            Put(mesh, TexCoord, Spread(mesh, mesh.Uvs), 2, Float, count);
            Put(mesh, Normal, Spread(mesh, mesh.Normals), 3, Float, count);
            Put(mesh, Colors, Spread(mesh, mesh.Colors), 4, Byte, count);
            Put(mesh, Outline, Spread(mesh, mesh.Outline), 4, Float, count);
        }
        Rlgl.DisableVertexArray();
    }

    static T[]? Spread<T>(Mesh mesh, T[]? values) =>
        values == null ? null : Array.ConvertAll(mesh.Indices.AsSpan(0, mesh.IndexCount).ToArray(), i => values[i]);

    void Put<T>(Mesh mesh, int attribute, T[]? values, int parts, int type, int vertices)
        where T : unmanaged
    {
        ref var buffer = ref buffers[attribute];
        if (values == null || values.Length < vertices)
        {
            // With the attribute off, the device reads its default instead, such as the white and
            // the upward normal from SetMissingAttributes. The buffer is kept for a version that
            // has the values again.
            if (buffer.Id != 0)
                Rlgl.DisableVertexAttribute((uint)attribute);
            return;
        }
        var size = vertices * sizeof(T);
        fixed (T* data = values)
            if (buffer.Id != 0 && size <= buffer.Size)
                Rlgl.UpdateVertexBuffer(buffer.Id, data, size, 0);
            else
            {
                if (buffer.Id != 0)
                    Rlgl.UnloadVertexBuffer(buffer.Id);
                // Room to grow, as far as the array reaches: widgets change their number all the time.
                buffer.Size = mesh.Dynamic ? values.Length * sizeof(T) : size;
                buffer.Id = Rlgl.LoadVertexBuffer(data, buffer.Size, mesh.Dynamic);
            }
        Rlgl.EnableVertexBuffer(buffer.Id);
        // The attribute takes the buffer that is bound at this moment. Bytes are normalised, so
        // 255 reaches the shader as 1.
        Rlgl.SetVertexAttribute((uint)attribute, parts, type, type == Byte, 0, 0);
        Rlgl.EnableVertexAttribute((uint)attribute);
    }

    void PutIndices(Mesh mesh)
    {
        if (shortIndices.Length < count)
            shortIndices = new ushort[mesh.Dynamic ? mesh.Indices.Length : count];
        // The cast loses nothing: at most 65535 vertices give a highest index of 65534.
        for (var i = 0; i < count; i++)
            shortIndices[i] = (ushort)mesh.Indices[i];
        fixed (ushort* data = shortIndices)
            if (elements.Id != 0 && count * 2 <= elements.Size)
                Rlgl.UpdateVertexBufferElements(elements.Id, data, count * 2, 0);
            else
            {
                if (elements.Id != 0)
                    Rlgl.UnloadVertexBuffer(elements.Id);
                elements.Size = shortIndices.Length * 2;
                elements.Id = Rlgl.LoadVertexBufferElement(data, elements.Size, mesh.Dynamic);
            }
        if (!mesh.Dynamic)
            shortIndices = [];
    }

    public void Draw()
    {
        if (count == 0)
            return;
        // Stays enabled after drawing; the next mesh replaces it, and EndFrame disables the last
        // one.
        Rlgl.EnableVertexArray(array);
        if (indexed)
            Rlgl.DrawVertexArrayElements(0, count, null);
        else
            Rlgl.DrawVertexArray(0, count);
    }

    public void Dispose()
    {
        // Once the device is closed its buffers went with the window, and the ids must not be
        // used.
        if (!device.IsOpen)
            return;
        Rlgl.UnloadVertexArray(array);
        foreach (var buffer in buffers)
            if (buffer.Id != 0)
                Rlgl.UnloadVertexBuffer(buffer.Id);
        if (elements.Id != 0)
            Rlgl.UnloadVertexBuffer(elements.Id);
    }
}
