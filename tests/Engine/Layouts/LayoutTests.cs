/*
 * Checks how layouts order and place the children of one holder object, and how lists inside a
 * scroll view behave. Tests make named children under the holder, add a layout component and
 * either call Reposition, whose result can be read at once, or step the world when something
 * glides or scrolls. Lines run downwards, so lower rows have negative y. The two scrolling tests
 * first hang the holder below a view with a panel, and scroll by moving that panel.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class LayoutTests : WorldTest
{
    readonly SceneObject holder;

    public LayoutTests() => holder = new SceneObject("holder");

    /// <summary>
    /// Returns the children in the order given, which need not be the order of their names, so
    /// cells[0] may be placed last.
    /// </summary>
    SceneObject[] Children(params string[] names) => [.. names.Select(name => new SceneObject(name, holder))];

    /// <summary>
    /// Digits compare by value, leading zeros aside, even up to the largest 64-bit number. Letters
    /// compare without case: "A" and "a" are equal, and OrderBy keeps equals in the order given, so
    /// "b A a B" becomes "A a b B".
    /// </summary>
    [Theory]
    [InlineData("10 2 1", "1 2 10")]
    [InlineData("0010 002 01", "01 002 0010")]
    [InlineData("(z999) (Pre)x (a999)", "(a999) (Pre)x (z999)")]
    [InlineData("9223372036854775807 9223372036854775806 2147483647", "2147483647 9223372036854775806 9223372036854775807")]
    [InlineData("b A a B", "A a b B")]
    [InlineData("row10 row9 row", "row row9 row10")]
    public void Names_are_ordered_as_a_person_would(string given, string wanted) =>
        Assert.Equal(wanted, string.Join(' ', given.Split(' ').OrderBy(name => name, NameOrder.Instance)));

    [Fact]
    public void A_hidden_grid_places_who_is_shown_and_lives()
    {
        var old = Children("1", "2");
        var grid = holder.Add<Grid>();
        grid.CellWidth = 100;
        grid.CellHeight = 50;
        grid.MaxPerLine = 2;
        holder.SetActive(false);
        foreach (var cell in old)
            Engine.World.Destroy(cell);
        var cells = Children("10", "3", "hidden", "2");
        cells[2].SetActive(false);
        grid.Reposition();
        Assert.Equal(new Vector3(0, -50, 0), cells[0].Transform.LocalPosition);
        Assert.Equal(new Vector3(100, 0, 0), cells[1].Transform.LocalPosition);
        Assert.Equal(Vector3.Zero, cells[3].Transform.LocalPosition);
    }

    /// <summary>
    /// Six cells, three per line. Horizontally the first and last centres lie 200 by 50 apart, so
    /// the centre pivot puts the first at (-100, 25) and the bottom right one at (-200, 50).
    /// Vertically there are two columns of three, 100 by 100, which gives (-50, 50).
    /// </summary>
    [Theory]
    [InlineData(GridArrangement.Horizontal, Pivot.Center, -100, 25)]
    [InlineData(GridArrangement.Vertical, Pivot.Center, -50, 50)]
    [InlineData(GridArrangement.Horizontal, Pivot.BottomRight, -200, 50)]
    public void The_pivot_says_where_the_grid_s_own_place_is(GridArrangement arrangement, Pivot pivot, float x, float y)
    {
        var cells = Children("1", "2", "3", "4", "5", "6");
        var grid = holder.Add<Grid>();
        grid.Arrangement = arrangement;
        grid.MaxPerLine = 3;
        grid.CellWidth = 100;
        grid.CellHeight = 50;
        grid.Pivot = pivot;
        grid.Reposition();
        Assert.Equal(new Vector3(x, y, 0), cells[0].Transform.LocalPosition);
    }

    /// <summary>
    /// After two steps the cell is still on its way. The new width is applied while it is hidden,
    /// and showing it again must not resume the old glide to the former place.
    /// </summary>
    [Fact]
    public void A_cell_that_was_hidden_while_it_glided_stays_where_it_was_put_meanwhile()
    {
        var cells = Children("1", "2");
        var grid = holder.Add<Grid>();
        grid.AnimateSmoothly = true;
        grid.Reposition();
        Steps(2);
        Assert.InRange(cells[1].Transform.LocalPosition.X, 1, 99);
        holder.SetActive(false);
        grid.CellWidth = 50;
        grid.Reposition();
        holder.SetActive(true);
        Steps(60);
        Assert.Equal(new Vector3(50, 0, 0), cells[1].Transform.LocalPosition);
    }

    /// <summary>
    /// Padding counts on both sides. The columns are 60 + 10 = 70 and 20 + 10 = 30 wide, the first
    /// row 30 + 4 = 34 high. Cell 1 sits at 5 + 20 = 25, cell 2 at 70 + 5 + 10 = 85, and cell 3 at
    /// -(34 + 2 + 10) = -46.
    /// </summary>
    [Fact]
    public void Table_cells_are_as_large_as_their_content()
    {
        var cells = Children("1", "2", "3");
        foreach (var (cell, size) in cells.Zip([new Vector2(40, 10), new Vector2(20, 30), new Vector2(60, 20)]))
            cell.Add<Widget>().Size = size;
        var table = holder.Add<Table>();
        table.Columns = 2;
        table.Padding = new(5, 2);
        table.Reposition();
        Assert.Equal([new(25, -7, 0), new(85, -17, 0), new(35, -46, 0)], cells.Select(cell => cell.Transform.LocalPosition));
    }

    /// <summary>
    /// Six children 100 apart start at y = 200, so they stand for items -2 to 3.
    /// </summary>
    [Fact]
    public void A_wrapping_list_shows_many_items_with_few_objects()
    {
        var view = new SceneObject("view");
        var panel = view.Add<Panel>();
        panel.Clipping = Clipping.Hard;
        panel.ClipRegion = new(0, 0, 100, 300);
        view.Add<ScrollView>();
        holder.SetParent(view, keepWorld: false);
        Children("0", "1", "2", "3", "4", "5");
        foreach (var (child, i) in holder.Children.Select((child, i) => (child, i)))
            child.Transform.LocalPosition = new(0, 200 - i * 100, 0);
        var list = holder.Add<WrapList>();
        // Keyed by object, so a reused child replaces its old number and the values are what is
        // shown now.
        Dictionary<SceneObject, int> shown = [];
        list.MinIndex = -2;
        list.MaxIndex = 50;
        list.OnInitializeItem = (item, _, number) => shown[item] = number;
        Steps(1);
        Assert.Equal([-2, -1, 0, 1, 2, 3], shown.Values.Order());
        // Twenty times 50 is 1000, or ten items further. The lowest number moves from -2 to about
        // 8, still with six objects and no gap between their numbers.
        for (var i = 0; i < 20; i++)
            panel.Scroll(new(0, 50));
        Assert.Equal(6, holder.Children.Count);
        Assert.Equal(Enumerable.Range(shown.Values.Min(), 6), shown.Values.Order());
        Assert.InRange(shown.Values.Min(), 6, 9);
        // With both limits at 0, scrolling no longer makes the list move its children about.
        list.MinIndex = list.MaxIndex = 0;
        var before = holder.Children.Select(child => child.Transform.LocalPosition).ToArray();
        for (var i = 0; i < 20; i++)
            panel.Scroll(new(0, 50));
        Assert.Equal(before, holder.Children.Select(child => child.Transform.LocalPosition));
    }

    /// <summary>
    /// After a pull of 60 the first cell is still nearest, at -60 against 140, but the pull's
    /// direction makes the second the one to centre.
    /// </summary>
    [Fact]
    public void The_next_child_comes_to_the_middle_after_a_pull()
    {
        var view = new SceneObject("view");
        view.Add<Panel>();
        var scroll = view.Add<ScrollView>();
        scroll.Movement = ScrollMovement.Horizontal;
        holder.SetParent(view, keepWorld: false);
        var cells = Children("0", "1", "2");
        for (var i = 0; i < 3; i++)
            cells[i].Transform.LocalPosition = new(i * 200, 0, 0);
        var center = holder.Add<CenterOnChild>();
        Steps(1);
        Assert.Same(cells[0], center.CenteredObject);
        view.Get<Panel>()!.Scroll(new(-60, 0));
        center.Recenter();
        Assert.Same(cells[1], center.CenteredObject);
        Steps(200);
        // The view moves by -200 and the clip offset by 200, so the clipped window stays in place
        // while its content slides.
        Assert.Equal(-200, view.Transform.LocalPosition.X);
        Assert.Equal(200, view.Get<Panel>()!.ClipOffset.X);
    }
}
