using System.Numerics;

namespace Kestrin.Engine;

/// <summary>One thing that a camera draws.</summary>
public struct DrawItem
{
    public Mesh Mesh;
    public Material Material;
    public Matrix4x4 Matrix;

    /// <summary>For skinned meshes: from bind pose to world, one a bone. <see cref="Matrix"/> does not count then.</summary>
    public Matrix4x4[]? Bones;

    /// <summary>For skinned meshes: how large a metre of the mesh is in the world.</summary>
    public float Scale;

    /// <summary>How far the glowing parts of a figure have gone out: 0 they shine, 1 they are dark.</summary>
    public float Dimmed;

    /// <summary>Overrules the material's queue when not 0.</summary>
    public int Queue;

    /// <summary>From the camera, along its view.</summary>
    public float Distance;

    /// <summary>In the mesh's own x and y: left, bottom, right, top. Nothing outside is drawn.</summary>
    public Vector4? Clip;

    /// <summary>How far inside the clip region things begin to fade, in x and y.</summary>
    public Vector2 SoftEdge;

    public readonly bool IsOpaque => (Queue != 0 ? Queue : Material.Queue) < 2500;
}

/// <summary>What a camera sees this frame. Lists are reused from frame to frame.</summary>
public sealed class DrawList
{
    DrawItem[] items = new DrawItem[256];

    public int Count { get; private set; }
    public ReadOnlySpan<DrawItem> Items => items.AsSpan(0, Count);

    public void Clear()
    {
        Array.Clear(items, 0, Count);
        Count = 0;
    }

    public void Add(in DrawItem item)
    {
        if (Count == items.Length)
            Array.Resize(ref items, Count * 2);
        items[Count++] = item;
    }

    /// <summary>Opaque things nearest first, then transparent ones by queue, farthest first; ties as they were added.</summary>
    public void Sort()
    {
        // Lists are nearly sorted from frame to frame and short: an insertion sort is stable and allocates nothing.
        for (var i = 1; i < Count; i++)
        {
            var item = items[i];
            var at = i;
            while (at > 0 && Compare(items[at - 1], item) > 0)
            {
                items[at] = items[at - 1];
                at--;
            }
            if (at != i)
                items[at] = item;
        }
    }

    static int Compare(in DrawItem a, in DrawItem b)
    {
        int queueA = a.Queue != 0 ? a.Queue : a.Material.Queue,
            queueB = b.Queue != 0 ? b.Queue : b.Material.Queue;
        bool clearA = queueA >= 2500,
            clearB = queueB >= 2500;
        if (clearA != clearB)
            return clearA ? 1 : -1;
        if (queueA != queueB)
            return queueA.CompareTo(queueB);
        return clearA ? b.Distance.CompareTo(a.Distance) : a.Distance.CompareTo(b.Distance);
    }
}

/// <summary>Whatever a camera may draw: renderers of figures and places, panels of widgets, particles.</summary>
public interface IDrawable
{
    /// <summary>Adds what this camera sees of it. Layers are the drawable's own affair: it asks <see cref="Camera.Sees"/>.</summary>
    void Draw(Camera camera, DrawList list);
}
