using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>
/// Moves the vertices of all figures that a camera sees, on all cores, and leaves to the graphics device only triangles that
/// can be seen: the front of each figure, and the strokes of its ink line. Without a graphics card this takes a third of the
/// time that bones in the vertex shader take.
/// </summary>
sealed unsafe class SkinnedBatch : IDisposable
{
    const int PageSize = ushort.MaxValue;

    /// <summary>The ink line is as wide as this in metres, but within the limits, in units of the logical screen.</summary>
    const float LineMetres = 0.021f,
        ThinnestLine = 1.7f,
        ThickestLine = 3;

    /// <summary>From so many units of the logical screen a metre on, corners show on what is round.</summary>
    const float NearLook = 85;

    [StructLayout(LayoutKind.Sequential)]
    struct Vertex
    {
        public Vector3 Position;
        public uint Normal,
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

    /// <summary>One figure of this frame. Entries and their arrays are used again in the next.</summary>
    sealed class Entry(SkinSource source)
    {
        public readonly InkLine Ink = new();
        public SkinSource Source = source;
        public Matrix4x4[] Bones = [];
        public Vector3[] Positions = [];
        public bool[] IsFront = [];
        public InkView View;
        public int Page,
            FirstVertex,
            FirstIndex,
            FrontCount;
    }

    readonly Workers workers;
    readonly List<Page> pages = [];
    readonly Action<int> skin;
    readonly List<Entry> entries = [];
    int count,
        used;
    Vector3 eye;
    float unit,
        pixelsPerUnit;
    bool parallel;

    public SkinnedBatch(Workers workers)
    {
        this.workers = workers;
        skin = MoveOne;
    }

    public bool AreAllNear { get; private set; }

    /// <param name="pixels">Of the picture that is drawn, for each unit of the camera's viewport.</param>
    public void Begin(Camera camera, float pixels)
    {
        count = used = 0;
        AreAllNear = true;
        parallel = camera.Orthographic;
        eye = camera.Eye;
        unit = camera.UnitSize;
        pixelsPerUnit = pixels;
    }

    /// <summary>Gives the number by which the figure is drawn later.</summary>
    public int Add(in DrawItem item)
    {
        var unitThere = parallel ? unit : unit * MathF.Max(item.Distance, 0.1f);
        var unitsPerMetre = item.Scale / unitThere;
        var source = SkinSource.Of(item.Mesh);
        if (unitsPerMetre > NearLook && source.Round.Mesh.VertexCount <= PageSize)
            source = source.Round;
        int vertices = source.Mesh.VertexCount,
            indices = source.Mesh.IndexCount + source.Coarse.Length;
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
        if (count == entries.Count)
            entries.Add(new Entry(source));
        var entry = entries[count];
        entry.Source = source;
        entry.Bones = item.Bones!;
        AreAllNear &= unitsPerMetre > NearLook;
        entry.Page = used - 1;
        entry.FirstVertex = page.VertexCount;
        entry.FirstIndex = page.IndexCount;
        // Figures far away would drown in their own line.
        var thinnest = MathF.Min(ThinnestLine, unitsPerMetre * LineMetres * 3);
        var width = Math.Clamp(unitsPerMetre * LineMetres, thinnest, ThickestLine);
        entry.View = new InkView(eye, unitThere / pixelsPerUnit, width * pixelsPerUnit);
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
        Attribute(DeviceMesh.Colors, 4, DeviceMesh.Byte, true, 16);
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

    public Mesh InkOf(int number) => entries[number].Ink.Strokes;

    public void DrawCoarse(int number) =>
        Draw(number, entries[number].Source.Mesh.IndexCount, entries[number].Source.Coarse.Length);

    void Draw(int number, int offset, int length)
    {
        var entry = entries[number];
        if (length == 0)
            return;
        Rlgl.EnableVertexArray(pages[entry.Page].Array);
        Rlgl.DrawVertexArrayElements(entry.FirstIndex + offset, length, null);
    }

    void MoveOne(int number)
    {
        var entry = entries[number];
        var page = pages[entry.Page];
        var mesh = entry.Source.Mesh;
        if (entry.Positions.Length < mesh.VertexCount)
            entry.Positions = new Vector3[mesh.VertexCount];
        if (entry.IsFront.Length < mesh.IndexCount / 3)
            entry.IsFront = new bool[mesh.IndexCount / 3];
        Move(entry, page.Vertices.AsSpan(entry.FirstVertex, mesh.VertexCount));
        Sort(entry, page.Indices.AsSpan(entry.FirstIndex));
        entry.Ink.Trace(mesh, entry.Source.Edges, entry.Positions, entry.IsFront, entry.View);
    }

    static void Move(Entry entry, Span<Vertex> to)
    {
        var mesh = entry.Source.Mesh;
        for (var i = 0; i < to.Length; i++)
        {
            var bone = Skin.Blend(mesh, i, entry.Bones);
            var (x, y, z) = Skin.Cofactors(bone);
            ref var vertex = ref to[i];
            vertex.Position = entry.Positions[i] = Vector3.Transform(mesh.Positions[i], bone);
            var normal = mesh.Normals![i];
            vertex.Normal = Pack(x * normal.X + y * normal.Y + z * normal.Z);
            vertex.Color = mesh.Colors != null ? mesh.Colors[i] : uint.MaxValue;
        }
    }

    /// <summary>A direction as three signed bytes.</summary>
    static uint Pack(Vector3 direction)
    {
        var length = direction.Length();
        if (length < 1e-12f)
            return 0;
        direction *= 127 / length;
        return (byte)(sbyte)direction.X | (uint)(byte)(sbyte)direction.Y << 8 | (uint)(byte)(sbyte)direction.Z << 16;
    }

    /// <summary>Writes the triangles that look at the eye, and after the room for all of them those of the shadow.</summary>
    void Sort(Entry entry, Span<ushort> into)
    {
        var mesh = entry.Source.Mesh;
        var at = entry.Positions;
        var front = 0;
        for (var i = 0; i < mesh.IndexCount; i += 3)
        {
            int a = mesh.Indices[i],
                b = mesh.Indices[i + 1],
                c = mesh.Indices[i + 2];
            entry.IsFront[i / 3] = Vector3.Dot(Vector3.Cross(at[b] - at[a], at[c] - at[a]), at[a] - eye) < 0;
            if (!entry.IsFront[i / 3])
                continue;
            into[front++] = (ushort)(entry.FirstVertex + a);
            into[front++] = (ushort)(entry.FirstVertex + b);
            into[front++] = (ushort)(entry.FirstVertex + c);
        }
        entry.FrontCount = front;
        var coarse = entry.Source.Coarse;
        for (var i = 0; i < coarse.Length; i++)
            into[mesh.IndexCount + i] = (ushort)(entry.FirstVertex + coarse[i]);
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
