using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// An endless list from few objects: what leaves the view on one side comes back on the other and is filled anew. Subclasses
/// decide where items stand and which number they have.
/// </summary>
public class WrapList : Component
{
    public int ItemSize = 100;

    /// <summary>Items outside of the view are switched off.</summary>
    public bool CullContent = true;

    /// <summary>The numbers that items may take. With both 0 nothing jumps.</summary>
    public int MinIndex,
        MaxIndex;

    /// <summary>Fills an item: object, place in the pool, number.</summary>
    public Action<SceneObject, int, int>? OnInitializeItem;

    protected readonly List<Transform> Items = [];
    protected Panel? Panel;
    protected ScrollView? Scroll;
    protected bool Horizontal;
    protected bool FirstTime = true;

    public override void OnStarted()
    {
        SortBasedOnScrollMovement();
        WrapContent();
        FirstTime = false;
    }

    /// <summary>Collects its children in the order in which one scrolls past them; moves none.</summary>
    public void SortBasedOnScrollMovement()
    {
        if (!FindScroll())
            return;
        Items.Clear();
        foreach (var child in Object.Children)
            Items.Add(child.Transform);
        var sorted = Items.OrderBy(item => Horizontal ? item.LocalPosition.X : -item.LocalPosition.Y).ToArray();
        Items.Clear();
        Items.AddRange(sorted);
    }

    /// <summary>Finds the scroll view around it and follows its movement; false when there is none of one direction.</summary>
    protected bool FindScroll()
    {
        var panel = Above<Panel>();
        var scroll = panel?.Get<ScrollView>();
        if (scroll is not { Movement: ScrollMovement.Horizontal or ScrollMovement.Vertical })
            return false;
        Panel = panel;
        Scroll = scroll;
        Horizontal = scroll.Movement == ScrollMovement.Horizontal;
        panel!.ClipMoved = OnMove;
        return true;
    }

    protected virtual void OnMove(Panel panel)
    {
        if (this.Lives() && !Object.Dying)
            WrapContent();
    }

    /// <summary>Lays all items out from the start and fills them.</summary>
    public virtual void ResetChildPositions()
    {
        for (var i = 0; i < Items.Count; i++)
        {
            Items[i].LocalPosition = Horizontal ? new Vector3(i * ItemSize, 0, 0) : new Vector3(0, -i * ItemSize, 0);
            UpdateItem(Items[i], i);
        }
    }

    /// <summary>Brings items that have left the pool's extent to its other end; runs at every scroll step.</summary>
    public virtual void WrapContent()
    {
        if (Panel.Alive() is not { } panel || Items.Count == 0)
            return;
        var corners = panel.Corners;
        Vector3 low = Transform.FromWorld(corners[0]),
            high = Transform.FromWorld(corners[2]);
        var middle = Along((low + high) / 2);
        var length = Items.Count * ItemSize;
        var allInRange = true;
        for (var i = 0; i < Items.Count; i++)
        {
            var item = Items[i];
            var away = Along(item.LocalPosition) - middle;
            if (Math.Abs(away) > length / 2f)
            {
                var step = new Vector3(Horizontal ? 1 : 0, Horizontal ? 0 : 1, 0) * -MathF.CopySign(length, away);
                var number = IndexAt(item.LocalPosition + step);
                if (MinIndex < MaxIndex && number >= MinIndex && number <= MaxIndex)
                {
                    item.LocalPosition += step;
                    away = Along(item.LocalPosition) - middle;
                    UpdateItem(item, i);
                }
                else
                    allInRange = false;
            }
            else if (FirstTime)
                UpdateItem(item, i);
            if (!CullContent || UICamera.IsPressed(item.Object))
                continue;
            var reach = (Along(high) - Along(low)) / 2 + ItemSize;
            item.Object.SetActive(Math.Abs(away) < reach);
        }
        if (Scroll.Alive() is { } scroll)
            scroll.RestrictWithinPanel = !allInRange || MinIndex >= MaxIndex;
    }

    /// <summary>An item shows another number now.</summary>
    public virtual void UpdateItem(Transform item, int index) =>
        OnInitializeItem?.Invoke(item.Object, index, IndexAt(item.LocalPosition));

    int IndexAt(Vector3 position) => (int)MathF.Round((Horizontal ? position.X : -position.Y) / Math.Max(1, ItemSize));

    float Along(Vector3 position) => Horizontal ? position.X : position.Y;
}
