using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Whether lines run to the right, or down; or children snap to the cell they stand in.</summary>
public enum GridArrangement
{
    Horizontal,
    Vertical,
    CellSnap,
}

/// <summary>Places its children in cells of one size, line by line, from its own place to the right and down.</summary>
public class Grid : Layout
{
    public GridArrangement Arrangement;

    /// <summary>Cells in a line; 0 for one endless line.</summary>
    public int MaxPerLine;
    public float CellWidth = 100,
        CellHeight = 100;

    public Vector2 CellSize
    {
        get => new(CellWidth, CellHeight);
        set
        {
            CellWidth = value.X;
            CellHeight = value.Y;
        }
    }

    /// <summary>Children glide to their cells instead of jumping there.</summary>
    public bool AnimateSmoothly;

    /// <summary>Which point of the whole stands at the grid's own place.</summary>
    public Pivot Pivot;

    /// <summary>Afterwards the scroll view around it brings the content back into its region.</summary>
    public bool KeepWithinPanel;

    public override void Reposition()
    {
        ResetPosition(GetChildList());
        if (KeepWithinPanel)
            Above<ScrollView>()?.RestrictNow();
    }

    protected virtual void ResetPosition(List<Transform> list)
    {
        RepositionPending = false;
        int x = 0,
            y = 0,
            lastX = 0,
            lastY = 0;
        foreach (var child in list)
        {
            var at = child.LocalPosition;
            Place(
                child,
                Arrangement switch
                {
                    GridArrangement.Horizontal => Cell(x, y) with { Z = at.Z },
                    GridArrangement.Vertical => Cell(y, x) with { Z = at.Z },
                    _ => Snap(at),
                }
            );
            lastX = Math.Max(lastX, x);
            lastY = Math.Max(lastY, y);
            if (++x < MaxPerLine || MaxPerLine <= 0)
                continue;
            x = 0;
            y++;
        }
        if (Arrangement != GridArrangement.CellSnap)
            AlignToPivot(lastX, lastY);
    }

    protected virtual Vector3 Cell(int column, int row) => new(CellWidth * column, -CellHeight * row, 0);

    /// <summary>At the nearest cell, on the axes whose cells have a size.</summary>
    protected Vector3 Snap(Vector3 at) =>
        new(
            CellWidth > 0 ? MathF.Round(at.X / CellWidth) * CellWidth : at.X,
            CellHeight > 0 ? MathF.Round(at.Y / CellHeight) * CellHeight : at.Y,
            at.Z
        );

    protected void Place(Transform child, Vector3 at)
    {
        if (AnimateSmoothly && child.Object.ActiveInHierarchy)
        {
            var spring = SpringPosition.Begin(child.Object, at, 15);
            spring.RealTime = spring.UpdateScrollView = true;
        }
        else
        {
            // Hidden on its way, it would glide on to its old cell when it is shown again.
            if (AnimateSmoothly)
                child.Object.Get<SpringPosition>()?.Enabled = false;
            child.LocalPosition = at;
        }
    }

    /// <summary>Moves every child so that the pivot's point of all cells comes to the grid's place.</summary>
    protected void AlignToPivot(int lastX, int lastY)
    {
        if (Pivot == Pivot.TopLeft)
            return;
        var (columns, rows) = Arrangement == GridArrangement.Horizontal ? (lastX, lastY) : (lastY, lastX);
        var share = Pivot.Offset();
        var way = new Vector3(-share.X * CellWidth * columns, (1 - share.Y) * CellHeight * rows, 0);
        foreach (var child in Object.Children)
            if (child.Get<SpringPosition>() is { Enabled: true } spring)
                spring.Goal += way;
            else
                child.Transform.LocalPosition += way;
    }
}
