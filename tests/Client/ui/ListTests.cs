/*
 * Checks the scrolling list UICustomWrapContent, which shows many data rows with few cells, and
 * lastly the grid that piles up chat lines. The constructor builds a clipped panel with a scroll
 * view and the list inside it. Fill passes a callback that notes in shown which number a cell
 * carries at the moment, and the tests scroll the panel and compare the numbers in view.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class ListTests : WorldTest
{
    readonly SceneObject template = SceneObject.Template("Cell");
    readonly Panel panel;
    readonly UICustomWrapContent list;
    /// <summary>
    /// Keyed by cell, so a reused cell overwrites its old number. Removed cells stay in as keys,
    /// which is why Seen skips dying ones.
    /// </summary>
    readonly Dictionary<SceneObject, int> shown = [];

    public ListTests()
    {
        template.Add<Label>().Resize(90, 90);
        var root = new SceneObject("Root");
        root.Add<UIRoot>();
        panel = new SceneObject("List", root).Add<Panel>();
        panel.Clipping = Clipping.Hard;
        panel.ClipRegion = new Vector4(0, 0, 500, 300);
        panel.Object.Add<ScrollView>();
        list = new SceneObject("Content", panel.Object).Add<UICustomWrapContent>();
        // The view reaches from -250 to 250 across and from -150 to 150 in height. Cells 100 apart
        // from here put three lines of five, 15 centres, inside it.
        list.Transform.LocalPosition = new Vector3(-200, 100, 0);
        list.maxPerLine = 5;
        World.Step();
    }

    void Fill(int count) => list.MakeChildren(template, (cell, _, number) => shown[cell] = number, count);

    /// <summary>What can be seen: numbers of the active cells inside the view, by place.</summary>
    int[] Seen() =>
        [
            .. shown
                .Where(cell => !cell.Key.Dying && cell.Key.ActiveInHierarchy && panel.Shows(cell.Key.Transform.Position))
                .Select(cell => cell.Value)
                .Order(),
        ];

    [Fact]
    public void A_long_list_shows_every_row_and_nothing_beyond_its_ends()
    {
        Fill(1000);
        // Thirty cells are six lines, twice what the view holds, however long the list.
        Assert.Equal(30, list.Pool.Count);
        Assert.Equal(Enumerable.Range(0, 15), Seen());
        for (var row = 1; row < 198; row++)
        {
            panel.Scroll(new Vector2(0, 100));
            Assert.Equal(Enumerable.Range(row * 5, 15), Seen());
        }
        panel.Scroll(new Vector2(0, -19700));
        Assert.Equal(Enumerable.Range(0, 15), Seen());
        Assert.All(shown.Values, number => Assert.InRange(number, 0, 999));
    }

    [Fact]
    public void A_low_list_also_shows_the_lines_that_are_cut_by_its_edges()
    {
        panel.ClipRegion = new Vector4(0, 0, 500, 140);
        list.Transform.LocalPosition = new Vector3(-200, 20, 0);
        Fill(1000);
        panel.Scroll(new Vector2(0, 180));
        // The view spans -70 to 70. After scrolling 180 the lines at 100, 0 and -100 touch it,
        // being 90 high, which makes cells 5 to 19. Seen would miss the outer two, since it tests
        // centres.
        Assert.Equal(Enumerable.Range(5, 15), shown.Where(cell => cell.Key.ActiveInHierarchy).Select(cell => cell.Value).Order());
    }

    [Fact]
    public void The_scroll_view_knows_the_whole_list()
    {
        var scroll = panel.Get<ScrollView>()!;
        Fill(998);
        scroll.SetDragAmount(0, 1);
        // 998 cells leave three in the last line, so the end shows 5 + 5 + 3 = 13. Pulled 500
        // beyond it, the list must have returned after 120 steps.
        Assert.Equal(Enumerable.Range(985, 13), Seen());
        scroll.MoveBy(new Vector2(0, 500));
        for (var i = 0; i < 120; i++)
            World.Step();
        Assert.Equal(Enumerable.Range(985, 13), Seen());
        scroll.SetDragAmount(0, 0.5f);
        Assert.Contains(499, Seen());
        scroll.ResetPosition();
        Assert.Equal(Enumerable.Range(0, 15), Seen());
    }

    [Fact]
    public void Data_come_and_go()
    {
        // One short of the 30 cells the pool holds. The next child gets a cell, the one after only
        // raises the count and returns null. Removing likewise destroys a cell only once the count
        // falls below 30.
        Fill(29);
        Assert.NotNull(list.AddChild(template));
        Assert.Null(list.AddChild(template));
        Assert.Equal((31, 30), (list.Count, list.Pool.Count));
        list.RemoveChild();
        Assert.Equal((30, 30), (list.Count, list.Pool.Count));
        list.RemoveChild();
        Assert.Equal((29, 29), (list.Count, list.Pool.Count));
        list.RemoveChildren();
        Assert.Equal((0, 0), (list.Count, list.Object.Children.Count));
        list.RemoveChild();
        Assert.Equal(0, list.Count);
        Fill(3);
        Assert.Equal([0, 1, 2], Seen());
    }

    [Fact]
    public void Lines_of_any_length_stay_on_their_cells()
    {
        list.maxPerLine = 4;
        Fill(1000);
        // 5000 is 50 lines of 100, and with four to a line the first cell in view is 200.
        panel.Scroll(new Vector2(0, 5000));
        Assert.All(list.Pool, cell => Assert.Equal(0, cell.LocalPosition.Y % 100, 0.01));
        Assert.Equal(Enumerable.Range(200, 12), Seen());
    }

    [Fact]
    public void Scrolling_costs_no_garbage()
    {
        // Built beforehand, so that the callback itself allocates no strings while scrolling is
        // measured.
        var texts = Enumerable.Range(0, 1000).Select(number => $"Hero {number}").ToArray();
        list.MakeChildren(template, (cell, _, number) => cell.Get<Label>()!.Text = texts[number], 1000);
        // Warms up first, so that one-time allocations fall outside the measurement.
        Roll(600);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Roll(300);
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 300, 0, 16);

        void Roll(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // Goes back and forth but gains 30 every two frames, so lines are recycled
                // throughout. 900 frames come to 13500, short of the list's end at 19700.
                panel.Get<ScrollView>()!.MoveBy(new Vector2(0, i % 2 == 0 ? 37 : -7));
                World.Step();
            }
        }
    }

    [Fact]
    public void A_chat_piles_its_lines_up()
    {
        var grid = new SceneObject("Lines", panel.Object).Add<UIUpVerticalGrid>();
        grid.MaxPerLine = 2;
        grid.CellWidth = 100;
        grid.CellHeight = 50;
        for (var i = 0; i < 5; i++)
            _ = new SceneObject($"{i}", grid.Object);
        grid.Reposition();
        // Lines grow upwards: child 4 is in column 4 % 2 = 0 and row 4 / 2 = 2, so it lies at (0,
        // 100).
        Assert.Equal(
            [(0, 0), (100, 0), (0, 50), (100, 50), (0, 100)],
            grid.Object.Children.Select(line => ((int)line.Transform.LocalPosition.X, (int)line.Transform.LocalPosition.Y))
        );
    }
}
