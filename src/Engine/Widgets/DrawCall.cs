using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Neighbouring widgets of a panel with one material, drawn as one mesh in the panel's space.</summary>
public sealed class DrawCall
{
    /// <summary>The indices of as many rectangles as any mesh needs, shared by all.</summary>
    static int[] pattern = [];

    public Mesh Mesh { get; } =
        new()
        {
            Dynamic = true,
            Uvs = [],
            Colors = [],
        };
    internal int First,
        Count;

    /// <summary>Its picture when it was put together: a widget whose picture has been unloaded since draws nothing.</summary>
    internal Picture? Picture;

    public Material Material { get; internal set; } = null!;

    /// <summary>Where it stands among all transparent things of its camera; particles with the same number lie just below.</summary>
    public int Queue { get; internal set; }

    /// <summary>Calls that nobody needs at the moment: scrolling lists of pictures change theirs in every frame.</summary>
    static readonly Stack<DrawCall> unused = [];

    internal static DrawCall Take(Material material)
    {
        if (!unused.TryPop(out var call))
            call = new DrawCall();
        call.Material = material;
        return call;
    }

    internal void GiveBack()
    {
        Material = null!;
        Picture = null;
        if (unused.Count < 500)
            unused.Push(this);
        else
            Mesh.Dispose();
    }

    /// <summary>Makes room for this many vertices; the content is lost.</summary>
    internal void Reserve(int vertices)
    {
        if (Mesh.Positions.Length < vertices)
        {
            var size = Math.Max(64, vertices + vertices / 4 & ~3);
            Mesh.Positions = new Vector3[size];
            Mesh.Uvs = new Vector2[size];
            Mesh.Colors = new uint[size];
        }
        Mesh.VertexCount = vertices;
        Mesh.IndexCount = vertices / 4 * 6;
        Mesh.Indices = Pattern(vertices / 4);
    }

    static int[] Pattern(int quads)
    {
        if (pattern.Length >= quads * 6)
            return pattern;
        var longer = new int[Math.Max(1024, quads * 2) * 6];
        for (int i = 0, v = 0; i < longer.Length; i += 6, v += 4)
        {
            longer[i] = v;
            longer[i + 1] = v + 1;
            longer[i + 2] = v + 2;
            longer[i + 3] = v;
            longer[i + 4] = v + 2;
            longer[i + 5] = v + 3;
        }
        return pattern = longer;
    }
}
