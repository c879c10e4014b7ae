using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>
/// Moves the vertices of all figures that a camera sees, on all cores, and leaves to the graphics device only triangles that
/// can be seen: the front of each figure, and of its back what borders on the front, where the outline shows. Without a
/// graphics card this takes a third of the time that bones in the vertex shader take.
/// </summary>
sealed unsafe class SkinnedBatch : IDisposable
{
    const int PageSize = ushort.MaxValue;

    [StructLayout(LayoutKind.Sequential)]
    struct Vertex
    {
        public Vector3 Position;
        public uint Normal,
            Outline,
            Color;
    }

    /// <summary>Figures whose vertices two-byte indices can reach together.</summary>
    sealed class Page
    {
        public readonly Vertex[] Vertices = new Vertex[PageSize];
        public ushort[] Indices = new ushort[PageSize];
        public int VertexCount,
            IndexCount;
        public uint Array,
            Buffer,
            Elements;
        public int ElementsSize;
    }

    struct Entry
    {
        public SkinSource Source;
        public Matrix4x4[] Bones;
        public int Page,
            FirstVertex,
            FirstIndex,
            FrontCount,
            EdgeCount,
            CoarseCount;
    }

    readonly Workers workers;
    readonly List<Page> pages = [];
    readonly Action<int> skin;
    Entry[] entries = new Entry[32];
    int count,
        used;
    Vector3 eye,
        view;
    bool parallel;

    public SkinnedBatch(Workers workers)
    {
        this.workers = workers;
        skin = MoveOne;
    }

    public int Count => count;

    public void Begin(Camera camera)
    {
        count = used = 0;
        (eye, view, parallel) = (camera.Transform.Position, camera.Transform.Forward, camera.Orthographic);
    }

    /// <summary>Gives the number by which the figure is drawn later.</summary>
    public int Add(in DrawItem item)
    {
        var source = SkinSource.Of(item.Mesh);
        int vertices = item.Mesh.VertexCount,
            indices = item.Mesh.IndexCount * 2 + source.Coarse.Length;
        if (vertices > PageSize)
            return -1;
        if (used == 0 || pages[used - 1].VertexCount + vertices > PageSize)
        {
            if (used == pages.Count)
                pages.Add(MakePage());
            pages[used].VertexCount = pages[used].IndexCount = 0;
            used++;
        }
        var page = pages[used - 1];
        if (count == entries.Length)
            Array.Resize(ref entries, count * 2);
        entries[count] = new Entry
        {
            Source = source,
            Bones = item.Bones!,
            Page = used - 1,
            FirstVertex = page.VertexCount,
            FirstIndex = page.IndexCount,
        };
        page.VertexCount += vertices;
        page.IndexCount += indices;
        if (page.IndexCount > page.Indices.Length)
            Array.Resize(ref page.Indices, page.IndexCount * 2);
        return count++;
    }

    static Page MakePage()
    {
        var page = new Page { Array = Rlgl.LoadVertexArray() };
        Rlgl.EnableVertexArray(page.Array);
        page.Buffer = Rlgl.LoadVertexBuffer(null, PageSize * sizeof(Vertex), true);
        Attribute(DeviceMesh.Position, 3, DeviceMesh.Float, false, 0);
        Attribute(DeviceMesh.Normal, 4, DeviceMesh.SignedByte, true, 12);
        Attribute(DeviceMesh.Outline, 4, DeviceMesh.SignedByte, true, 16);
        Attribute(DeviceMesh.Colors, 4, DeviceMesh.Byte, true, 20);
        Rlgl.DisableVertexArray();
        return page;

        static void Attribute(int place, int parts, int type, bool normalized, int offset)
        {
            Rlgl.SetVertexAttribute((uint)place, parts, type, normalized, sizeof(Vertex), offset);
            Rlgl.EnableVertexAttribute((uint)place);
        }
    }

    /// <summary>Moves all figures and hands them to the device.</summary>
    public void Finish()
    {
        if (count == 0)
            return;
        workers.Run(count, skin);
        for (var i = 0; i < used; i++)
        {
            var page = pages[i];
            Rlgl.EnableVertexArray(page.Array);
            fixed (Vertex* vertices = page.Vertices)
                Rlgl.UpdateVertexBuffer(page.Buffer, vertices, page.VertexCount * sizeof(Vertex), 0);
            fixed (ushort* indices = page.Indices)
                if (page.IndexCount * 2 <= page.ElementsSize)
                    Rlgl.UpdateVertexBufferElements(page.Elements, indices, page.IndexCount * 2, 0);
                else
                {
                    if (page.Elements != 0)
                        Rlgl.UnloadVertexBuffer(page.Elements);
                    page.ElementsSize = page.Indices.Length * 2;
                    page.Elements = Rlgl.LoadVertexBufferElement(indices, page.ElementsSize, true);
                }
        }
        Rlgl.DisableVertexArray();
    }

    public void DrawFront(int number) => Draw(number, 0, entries[number].FrontCount);

    public void DrawEdge(int number) => Draw(number, entries[number].FrontCount, entries[number].EdgeCount);

    public void DrawCoarse(int number) => Draw(number, entries[number].Source.Mesh.IndexCount * 2, entries[number].CoarseCount);

    void Draw(int number, int offset, int length)
    {
        ref var entry = ref entries[number];
        if (length == 0)
            return;
        Rlgl.EnableVertexArray(pages[entry.Page].Array);
        Rlgl.DrawVertexArrayElements(entry.FirstIndex + offset, length, null);
    }

    void MoveOne(int number)
    {
        ref var entry = ref entries[number];
        var page = pages[entry.Page];
        var to = page.Vertices.AsSpan(entry.FirstVertex, entry.Source.Mesh.VertexCount);
        Move(entry.Source.Mesh, entry.Bones, to);
        Sort(ref entry, to, page.Indices);
    }

    static void Move(Mesh mesh, Matrix4x4[] bones, Span<Vertex> to)
    {
        for (var i = 0; i < to.Length; i++)
        {
            var bone = Skin.Blend(mesh, i, bones);
            var (x, y, z) = Skin.Cofactors(bone);
            ref var vertex = ref to[i];
            vertex.Position = Vector3.Transform(mesh.Positions[i], bone);
            var normal = mesh.Normals![i];
            vertex.Normal = Pack(x * normal.X + y * normal.Y + z * normal.Z, 0);
            vertex.Color = mesh.Colors != null ? mesh.Colors[i] : uint.MaxValue;
            if (mesh.Outline != null)
            {
                var line = mesh.Outline[i];
                vertex.Outline = Pack(x * line.X + y * line.Y + z * line.Z, line.W / 2);
            }
        }
    }

    /// <summary>Four signed bytes; what is shrunk to nothing has no outline either.</summary>
    static uint Pack(Vector3 direction, float width)
    {
        var length = direction.Length();
        if (length < 1e-4f)
            return 0;
        direction *= 127 / length;
        return (byte)(sbyte)direction.X
            | (uint)(byte)(sbyte)direction.Y << 8
            | (uint)(byte)(sbyte)direction.Z << 16
            | (uint)(byte)(Math.Clamp(width, 0, 1) * 127) << 24;
    }

    void Sort(ref Entry entry, ReadOnlySpan<Vertex> vertices, ushort[] into)
    {
        var (mesh, welded) = (entry.Source.Mesh, entry.Source.Welded);
        Span<bool> seen = stackalloc bool[entry.Source.WeldedCount];
        seen.Clear();
        var all = mesh.Indices.AsSpan(0, mesh.IndexCount);
        int first = entry.FirstVertex,
            front = entry.FirstIndex,
            end = entry.FirstIndex + mesh.IndexCount * 2,
            back = end;
        for (var i = 0; i < all.Length; i += 3)
        {
            int a = all[i],
                b = all[i + 1],
                c = all[i + 2];
            var at = vertices[a].Position;
            var normal = Vector3.Cross(vertices[b].Position - at, vertices[c].Position - at);
            if (Vector3.Dot(normal, parallel ? view : at - eye) < 0)
            {
                into[front++] = (ushort)(first + a);
                into[front++] = (ushort)(first + b);
                into[front++] = (ushort)(first + c);
                seen[welded[a]] = seen[welded[b]] = seen[welded[c]] = true;
            }
            else
            {
                // Kept at the far end until all of the front is known.
                into[--back] = (ushort)c;
                into[--back] = (ushort)b;
                into[--back] = (ushort)a;
            }
        }
        entry.FrontCount = front - entry.FirstIndex;
        // Two rows of triangles: those at the very border may be narrower than the outline.
        Span<bool> near = stackalloc bool[entry.Source.WeldedCount];
        seen.CopyTo(near);
        for (var i = back; i < end; i += 3)
            if (seen[welded[into[i]]] || seen[welded[into[i + 1]]] || seen[welded[into[i + 2]]])
                near[welded[into[i]]] = near[welded[into[i + 1]]] = near[welded[into[i + 2]]] = true;
        var edge = front;
        for (var i = end - 3; i >= back; i -= 3)
        {
            ushort a = into[i],
                b = into[i + 1],
                c = into[i + 2];
            if (!near[welded[a]] && !near[welded[b]] && !near[welded[c]])
                continue;
            into[edge++] = (ushort)(first + a);
            into[edge++] = (ushort)(first + b);
            into[edge++] = (ushort)(first + c);
        }
        entry.EdgeCount = edge - front;
        var coarse = entry.Source.Coarse;
        for (var i = 0; i < coarse.Length; i++)
            into[end + i] = (ushort)(first + coarse[i]);
        entry.CoarseCount = coarse.Length;
    }

    public void Dispose()
    {
        foreach (var page in pages)
        {
            Rlgl.UnloadVertexArray(page.Array);
            Rlgl.UnloadVertexBuffer(page.Buffer);
            if (page.Elements != 0)
                Rlgl.UnloadVertexBuffer(page.Elements);
        }
    }
}
