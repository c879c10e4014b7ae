using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// A rectangle on a panel. Units are design pixels, y up. The plain widget draws nothing: it gives size, depth and alpha to
/// what is below it. Alpha multiplies downward.
/// </summary>
public class Widget : Component, IPlaced
{
    [Authored]
    int width = 100,
        height = 100,
        depth;

    [Authored]
    Pivot pivot = Pivot.Center;

    [Authored]
    Color color = Color.White;

    [Authored]
    Material? ownMaterial;

    internal Panel? Host;
    internal DrawCall? Call;
    internal Material? Seen;
    internal Shape? Shape;
    internal Matrix4x4 Placing;

    /// <summary>The vertices it holds in its draw call's mesh.</summary>
    internal int Slot,
        SlotSize;

    /// <summary>What of it has to be looked at again.</summary>
    internal bool Displaced,
        Unranked,
        Unchecked,
        Unfilled,
        Unplaced;

    Action<DrawCall>? beforeDraw;

    /// <summary>Runs each frame before the draw call that holds this widget.</summary>
    public Action<DrawCall>? BeforeDraw
    {
        get => beforeDraw;
        set
        {
            beforeDraw = value;
            if (Host != null)
                Host.Stale = Host.Unsorted = true;
        }
    }

    public int Width
    {
        get
        {
            Settle();
            return width;
        }
        set => Resize(value, height);
    }

    public int Height
    {
        get
        {
            Settle();
            return height;
        }
        set => Resize(width, value);
    }

    public Vector2 Size
    {
        get => new(Width, Height);
        set => Resize((int)MathF.Round(value.X), (int)MathF.Round(value.Y));
    }

    /// <summary>Sets width and height at once; never below 0.</summary>
    public virtual void Resize(int newWidth, int newHeight)
    {
        newWidth = Math.Max(0, newWidth);
        newHeight = Math.Max(0, newHeight);
        if (width == newWidth && height == newHeight)
            return;
        (width, height) = (newWidth, newHeight);
        MarkChanged();
    }

    /// <summary>Called before its size is read, for widgets whose content decides on it.</summary>
    private protected virtual void Settle() { }

    /// <summary>It lies exactly on the window's pixels while it is neither turned nor scaled.</summary>
    internal virtual bool IsCrisp => false;

    /// <summary>The object stands at this point of the rectangle. Changing it moves the rectangle, not the object.</summary>
    public Pivot Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value)
                return;
            pivot = value;
            MarkChanged();
        }
    }

    /// <summary>Higher ones lie above, within one panel; equal ones in the order of the hierarchy.</summary>
    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            Host?.Rank(this);
        }
    }

    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            var faded = color.A != value.A;
            color = value;
            if (faded)
                FadeBelow(Object);
            else
                MarkChanged();
        }
    }

    public float Alpha
    {
        get => color.A;
        set => Color = color with { A = value };
    }

    /// <summary>Its alpha times that of all widgets and panels above it.</summary>
    public float FinalAlpha => color.A * AlphaAbove(Object);

    /// <summary>Its colour with the final alpha, as vertices want it.</summary>
    protected uint FinalColor => (color with { A = FinalAlpha }).Packed;

    /// <summary>Active, and not faded to nothing.</summary>
    public bool IsVisible => IsActive && FinalAlpha > 0;

    /// <summary>The drawing rectangle in its own space: left, bottom, right, top.</summary>
    public virtual Vector4 Rect
    {
        get
        {
            var offset = pivot.Offset();
            float left = -offset.X * Width,
                bottom = -offset.Y * Height;
            return new Vector4(left, bottom, left + Width, bottom + Height);
        }
    }

    /// <summary>In the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] Corners => CornersOf(Rect, Transform);

    /// <summary>The panel that draws it: the nearest above.</summary>
    public Panel? Panel => Host ?? Above<Panel>();

    /// <summary>What it is drawn with; widgets that lie together with the same one share a draw call. Nothing draws nothing.</summary>
    public virtual Material? Material => ownMaterial;

    /// <summary>A material of its own also gives it a draw call of its own.</summary>
    public Material? OwnMaterial
    {
        get => ownMaterial;
        set
        {
            ownMaterial = value;
            MarkChanged();
        }
    }

    /// <summary>
    /// Adds what is to be seen, in its own space, four vertices a rectangle. Colours are packed and hold the final alpha; texture
    /// coordinates count from the picture's top left.
    /// </summary>
    public virtual void Fill(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors) { }

    /// <summary>It looks different: it is filled anew before the next drawing.</summary>
    public void MarkChanged()
    {
        Unfilled = Unchecked = true;
        if (Host != null)
            Host.Stale = true;
    }

    /// <summary>A depth above all widgets on and below this object.</summary>
    public static int NextDepth(SceneObject o)
    {
        var highest = -1;
        foreach (var widget in o.AllBelow<Widget>(inactive: true))
            highest = Math.Max(highest, widget.depth);
        return highest + 1;
    }

    internal override void Attend(bool present)
    {
        if (present)
        {
            Transform.Watched = true;
            Displace();
        }
        else if (Host != null)
            Host.Drop(this);
    }

    /// <summary>Large pictures are decoded while the screen that shows them is still being set up.</summary>
    private protected static void Prepare(Picture? picture, float density = 0)
    {
        if (Graphics.Device is not NoGraphics)
            picture?.Prepare(density);
    }

    void IPlaced.Moved()
    {
        Unplaced = true;
        if (Host != null)
            Host.Stale = true;
    }

    void IPlaced.Rehung()
    {
        if (Running)
            Displace();
    }

    /// <summary>Its panel is looked for again.</summary>
    internal void Displace()
    {
        if (Displaced)
            return;
        Displaced = true;
        Panels.Displaced.Add(this);
    }

    /// <summary>All widgets from here down have another final alpha.</summary>
    internal static void FadeBelow(SceneObject o)
    {
        foreach (var component in o.Components)
            if (component is Widget widget)
                widget.MarkChanged();
        foreach (var child in o.ChildList)
            FadeBelow(child);
    }

    /// <summary>Of everything above the object, and of a panel on it.</summary>
    internal static float AlphaAbove(SceneObject o)
    {
        var alpha = 1f;
        for (var at = o; at != null; at = at.Parent)
            foreach (var component in at.Components)
                if (component is Widget widget)
                    alpha *= at == o ? 1 : widget.color.A;
                else if (component is Panel panel)
                    alpha *= panel.Alpha;
        return alpha;
    }

    internal static Vector3[] CornersOf(Vector4 rect, Transform transform) =>
        [
            transform.ToWorld(new(rect.X, rect.Y, 0)),
            transform.ToWorld(new(rect.X, rect.W, 0)),
            transform.ToWorld(new(rect.Z, rect.W, 0)),
            transform.ToWorld(new(rect.Z, rect.Y, 0)),
        ];
}
