using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Short lists that are built anew each time.</summary>
public static class Cells
{
    /// <summary>Appends a copy of the template. It is named by its place, by which a grid orders it.</summary>
    public static T AddCell<T>(this List<T> cells, SceneObject parent, SceneObject template)
        where T : Component
    {
        var cell = UGameStatices.AddWidgetChild<T>(parent, template)!;
        cells.Add(cell);
        cell.Object.Name = $"{cells.Count:0000}";
        cell.Object.SetActive(true);
        return cell;
    }

    /// <summary>As <see cref="AddCell"/>, with a prefix that sets several kinds apart within one layout.</summary>
    public static T AddSlot<T>(this List<T> slots, Component parent, SceneObject template, string prefix = "")
        where T : Component
    {
        var slot = slots.AddCell(parent.Object, template);
        slot.Name = $"{prefix}{slots.Count:000}";
        return slot;
    }

    /// <summary>Makes a cell for each entry in place of the old ones, and shows the list from its start.</summary>
    public static void Rebuild<T, TEntry>(
        this List<T> cells,
        Grid grid,
        SceneObject template,
        IEnumerable<TEntry> entries,
        Action<T, TEntry> fill
    )
        where T : Component
    {
        cells.DestroyCells();
        foreach (var entry in entries)
            fill(cells.AddCell<T>(grid.Object, template), entry);
        grid.LayOutFromStart();
    }

    public static void LayOutFromStart(this Grid grid)
    {
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
    }

    /// <summary>Hides the sprite when the table of images has no such row.</summary>
    public static void ShowImage(this Sprite sprite, int image)
    {
        var row = Tables.GetGameImgTable(image);
        sprite.Object.SetActive(row != null);
        row?.SettingSpriteImg(sprite);
    }

    /// <summary>Hides the cells first, because a layout would count them until the frame's end.</summary>
    public static void DestroyCells<T>(this List<T> cells)
        where T : Component
    {
        foreach (var cell in cells.Where(cell => cell.Lives()))
        {
            cell.Object.SetActive(false);
            World.Destroy(cell.Object);
        }
        cells.Clear();
    }
}
