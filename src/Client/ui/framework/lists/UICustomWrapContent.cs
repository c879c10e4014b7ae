using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// A list or grid of any length made of few items: at least twice as many as fit in the view. What leaves the pool's extent on one
/// side comes back on the other and is filled anew; scrolling makes and destroys nothing.
/// </summary>
public sealed class UICustomWrapContent : WrapList
{
    /// <summary>The axis along which the items of one line stand.</summary>
    public enum Arrangement
    {
        Horizontal,
        Vertical,
    }

    /// <summary>To which side further lines go.</summary>
    public enum Direction
    {
        Down,
        Up,
    }

    public Arrangement arrangement;
    public Direction direction;

    /// <summary>0 for one line without an end.</summary>
    public int maxPerLine;
    public int itemWidth = 100,
        itemHeight = 100;

    /// <summary>How many items a full pool has. While there are no more data than that, nothing is moved.</summary>
    int minimumCount;

    /// <summary>How many data there are.</summary>
    public int Count => MaxIndex;

    public IReadOnlyList<Transform> Pool => Items;

    /// <summary>The pool is there only when a screen has asked for it.</summary>
    public override void OnStarted() { }

    /// <summary>
    /// Makes the items for so many data, for a full pool unless said, in place of those that are there; nothing without a scroll view
    /// of one direction around it.
    /// </summary>
    /// <param name="fill">Gets an item's object, its place in the pool and the number of what it shall show.</param>
    public IReadOnlyList<Transform>? MakeChildren(SceneObject template, Action<SceneObject, int, int> fill, int? count = null)
    {
        RemoveChildren();
        if (!FindScroll())
            return null;
        minimumCount = FullPool(Panel!.ViewSize);
        MinIndex = 0;
        MaxIndex = count ?? minimumCount;
        OnInitializeItem = fill;
        for (var i = 0; i < Math.Min(MaxIndex, minimumCount); i++)
            Make(template, i);
        Items.Clear();
        foreach (var child in Object.Children)
            Items.Add(child.Transform);
        Items.Sort((a, b) => string.CompareOrdinal(a.Name, b.Name));
        ResetChildPositions();
        WrapContent();
        FirstTime = false;
        return Items;
    }

    /// <summary>Of whole lines, because the pool moves by its whole length.</summary>
    int FullPool(Vector2 view)
    {
        var cells = 2 * Fitting(view.X, itemWidth) * Fitting(view.Y, itemHeight);
        var line = Math.Max(1, maxPerLine);
        // A view that is little higher than a line can show parts of three.
        var lines = 1 + (int)MathF.Ceiling(Horizontal ? view.X / itemWidth : view.Y / itemHeight);
        return Math.Max((cells + line - 1) / line, lines) * line;
    }

    static int Fitting(float room, int size) => Math.Max(1, (int)MathF.Round(room / size));

    Transform Make(SceneObject template, int place)
    {
        var item = UGameStatices.AddWidgetChild(Object, template);
        item.Name = $"{place:0000}";
        // Dragging on a cell's buttons must scroll the list.
        foreach (var touched in item.AllBelow<Collider>(inactive: true))
            touched.Object.GetOrAdd<DragScroll>();
        item.SetActive(true);
        return item.Transform;
    }

    /// <summary>One more of the data. Gives back the item that was made for it, if the pool wasn't full.</summary>
    [Obsolete(Uncalled.SoFar)]
    public SceneObject? AddChild(SceneObject template)
    {
        var added = MaxIndex < minimumCount ? Make(template, Items.Count) : null;
        if (added != null)
            Items.Add(added);
        MaxIndex++;
        LayOutAgain();
        return added?.Object;
    }

    /// <summary>Makes the items that are missing when the view has grown since the others were made, which stay.</summary>
    public void FillView(SceneObject template)
    {
        minimumCount = Math.Max(minimumCount, FullPool(Panel!.ViewSize));
        while (Items.Count < Math.Min(MaxIndex, minimumCount))
            Items.Add(Make(template, Items.Count));
    }

    public void RemoveChild()
    {
        if (MaxIndex <= 0)
            return;
        if (MaxIndex <= minimumCount && Items.Count > 0)
        {
            World.Destroy(Items[^1].Object);
            Items.RemoveAt(Items.Count - 1);
        }
        MaxIndex--;
        LayOutAgain();
    }

    public void RemoveChildren()
    {
        foreach (var item in Items)
            World.Destroy(item.Object);
        Items.Clear();
        MaxIndex = 0;
        Get<ListExtent>()?.Cover(default);
    }

    /// <summary>Fills all items again where they are.</summary>
    public void UpdateChildren()
    {
        for (var i = 0; i < Items.Count; i++)
            UpdateItem(Items[i], i);
    }

    /// <summary>The data have become more or fewer. The view stays where it is, as far as they reach.</summary>
    public void SetCount(int count)
    {
        MaxIndex = count;
        ResetChildPositions();
        Scroll.Alive()?.RestrictNow();
        WrapContent();
    }

    /// <summary>Back to the start of the data.</summary>
    public void ResetPosition()
    {
        ResetChildPositions();
        foreach (var item in Items)
            item.Object.SetActive(true);
        Scroll.Alive()?.ResetPosition();
    }

    void LayOutAgain()
    {
        ResetChildPositions();
        WrapContent();
    }

    public override void ResetChildPositions()
    {
        for (var i = 0; i < Items.Count; i++)
        {
            Items[i].LocalPosition = new Vector3(CellOf(i), Items[i].LocalPosition.Z);
            UpdateItem(Items[i], i);
        }
        Object.GetOrAdd<ListExtent>().Cover(Extent());
    }

    Vector2 CellOf(int number)
    {
        var (line, place) = maxPerLine > 0 ? Math.DivRem(number, maxPerLine) : (0, number);
        if (direction == Direction.Down)
            line = -line;
        return arrangement == Arrangement.Horizontal
            ? new Vector2(itemWidth * place, itemHeight * line)
            : new Vector2(itemWidth * line, itemHeight * place);
    }

    /// <summary>Of all cells, with or without an item.</summary>
    Vector4 Extent()
    {
        if (MaxIndex == 0)
            return default;
        var half = new Vector2(itemWidth, itemHeight) / 2;
        Vector2 first = CellOf(0),
            last = CellOf(MaxIndex - 1),
            endOfLine = CellOf(Math.Min(MaxIndex, Math.Max(1, maxPerLine)) - 1);
        Vector2 low = Vector2.Min(Vector2.Min(first, last), endOfLine) - half,
            high = Vector2.Max(Vector2.Max(first, last), endOfLine) + half;
        return new Vector4(low, high.X, high.Y);
    }

    public override void WrapContent()
    {
        if (!Panel.Lives() || !Scroll.Lives())
            return;
        var view = Panel.ClipRect;
        var low = Along(Transform.FromWorld(Panel.Transform.ToWorld(new Vector3(view.X, view.Y, 0))));
        var high = Along(Transform.FromWorld(Panel.Transform.ToWorld(new Vector3(view.Z, view.W, 0))));
        float middle = (low + high) / 2,
            cell = Horizontal ? itemWidth : itemHeight;
        var length = Items.Count * cell / Math.Max(1, maxPerLine);
        for (var i = 0; i < Items.Count; i++)
        {
            var item = Items[i];
            var away = Along(item.LocalPosition) - middle;
            if (Math.Abs(away) > length / 2)
            {
                // More than one length after a jump to another part of the list.
                var way = -MathF.Round(away / length) * length;
                var wrapped = item.LocalPosition + (Horizontal ? new Vector3(way, 0, 0) : new Vector3(0, way, 0));
                if (minimumCount < MaxIndex && HasData(wrapped))
                {
                    item.LocalPosition = wrapped;
                    UpdateItem(item, i);
                }
            }
            else if (FirstTime)
                UpdateItem(item, i);
            if (!CullContent || UICamera.IsPressed(item.Object))
                continue;
            var at = Along(item.LocalPosition);
            item.Object.SetActive(HasData(item.LocalPosition) && at > low - cell && at < high + cell);
        }
    }

    public override void UpdateItem(Transform item, int index) =>
        OnInitializeItem?.Invoke(item.Object, index, GetRealIndex(item.LocalPosition));

    bool HasData(Vector3 position) => GetRealIndex(position) is var number && number >= 0 && number < MaxIndex;

    /// <summary>The number of the data that belong to a cell.</summary>
    int GetRealIndex(Vector3 position)
    {
        int column = (int)MathF.Round(position.X / itemWidth),
            row = (int)MathF.Round(position.Y / itemHeight);
        var (place, line) = arrangement == Arrangement.Horizontal ? (column, row) : (row, column);
        return place + (direction == Direction.Up ? line : -line) * Math.Max(1, maxPerLine);
    }

    float Along(Vector3 position) => Horizontal ? position.X : position.Y;
}
