/*
 * Opens screens against the local server of ScreenTest, changes the window with Graphics.FitTo and
 * compares where the drawn widgets stand with positions worked out in screen units. When the size
 * changes under an open screen, a short sleep lets frames pass before anything is measured. The
 * expected numbers share one rule: the window's shape sets a height for a width of 1280 units, and
 * that height stays between 720 and 960. Two tests stand apart: one calls the letterbox
 * calculation without a screen, the other checks the blur behind a dialog.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Lobby;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class ScreenFitTests : ScreenTest
{
    /// <summary>
    /// First throws when no drawn widget has this name, so a call also proves that the widget is
    /// there to be seen.
    /// </summary>
    static SeenWidget Seen(string name) => Driver.Seen().First(widget => widget.Object.Name == name);

    [Fact]
    public void BarsAndCoversFollowTheEdgesWhileTheWindowChangesShape()
    {
        Open("HeroManagement1");
        Play("wait teamInform\nsleep 1\nclick teamInform\nwait TeamInfomationWindow");
        // The third number is the expected height in units. 1280 * 768 / 1024 gives 960 and 1280 *
        // 800 / 1280 gives 800. For 2560 by 1080 the result of 540 is raised to 720, and for 600
        // by 900 the result of 1920 is cut to 960.
        foreach (var (width, height, units) in new[] { (1024, 768, 960), (1280, 800, 800), (2560, 1080, 720), (600, 900, 960) })
        {
            Graphics.FitTo(width, height);
            Play("sleep 0.1");
            Assert.Equal(0, Seen("topMenuRoot").Y, 0.1);
            Assert.Equal(1280, Seen("topMenuRoot").Width, 0.1);
            Assert.Equal(units - 80, Seen("teamInform").Y, 0.1);
            Assert.Equal(units, Seen("Cover").Height, 0.1);
            Assert.Equal("Cover", UICamera.At(new Vector2(5, 5))?.Name);
        }
    }

    [Fact]
    public void ListsUseTheRoomOfATallerWindow()
    {
        // Sixty heroes make more rows than the tallest window can show, so the list has something
        // to fill the added room with.
        Open("HeroManagement1", call => Enumerable.Range(0, 60).ToList().ForEach(_ => call.Gifts.AddHero(111)));
        Play("wait teamInform\nsleep 1");
        // The last number is the height gained over 720 units, such as 960 - 720 = 240. The first
        // size comes again at the end, to show that the list also grows back after shrinking.
        foreach (var (width, height, more) in new[] { (1024, 768, 240), (1280, 800, 80), (1280, 720, 0), (1024, 768, 240) })
        {
            Graphics.FitTo(width, height);
            Play("sleep 0.2");
            CheckHeroList(more);
        }
        // Here the window shrinks while the hero's details are open, so the list has to fit when
        // the player returns to it.
        Play("click leader\nwait detailBtn\nsleep 1");
        Graphics.FitTo(1280, 720);
        Play("sleep 0.2\nkey escape\nwait teamInform\nsleep 1");
        CheckHeroList(0);
    }

    static void CheckHeroList(int more)
    {
        // A row counts as seen when its middle is.
        const float RowAndAHalf = 1.5f * 142;
        var list = Seen("list");
        Assert.Equal(264 + more, list.Height, 2.0);
        Assert.Equal(364, list.Y, 2.0);
        var lowest = Driver.Seen().Where(widget => widget.Object.Get<UIScrollUnitItem>() != null).Max(cell => cell.Y);
        // Y is the top edge and grows downwards. With no extra room the list spans 364 to 628, so
        // the top of the lowest seen row must lie between 415 and 628; a smaller value would mean
        // an empty strip at the bottom.
        Assert.InRange(lowest, list.Y + list.Height - RowAndAHalf, list.Y + list.Height);
    }

    [Fact]
    public void ATallerWindowShowsMoreRowsFromTheFirst()
    {
        Graphics.FitTo(1024, 768);
        Open("Achievements");
        Play("wait receiveAllButton\nsleep 1");
        var view = World.Find<AchievementsCtrl>()!.itemScrollView.Panel!;
        Assert.Equal(680, view.ViewSize.Y, 2.0);
        Assert.Equal(0, view.Transform.LocalPosition.Y, 1.0);
        Assert.True(WidgetBounds.Around(view.Object, view.Transform, out var rows));
        // W is compared for the edge where the first rows stand, and Y further down for the edge
        // where the last ones end.
        Assert.Equal(view.ClipRect.W, rows.W, 12.0);

        // One that was pulled to its end still fills its place when there is more room.
        Graphics.FitTo(1280, 720);
        Play("sleep 0.2");
        view.Get<ScrollView>()!.SetDragAmount(0, 1);
        Graphics.FitTo(1024, 768);
        Play("sleep 0.2");
        Assert.True(WidgetBounds.Around(view.Object, view.Transform, out rows));
        Assert.Equal(view.ClipRect.Y, rows.Y, 12.0);

        // Back in the earlier window it shows the same rows as before.
        Graphics.FitTo(1280, 720);
        Play("sleep 0.2");
        Assert.True(WidgetBounds.Around(view.Object, view.Transform, out rows));
        Assert.Equal(view.ClipRect.Y, rows.Y, 12.0);
    }

    [Theory]
    [InlineData(1920, 1080, 0, 0)]
    [InlineData(2048, 1536, 0, 1 / 12f)]
    [InlineData(2340, 1080, 0.0897f, 0)]
    public void APlaceKeepsItsShapeBetweenBars(int width, int height, float side, float top)
    {
        // The free range lies between 16:10 and 16:9. At 2048 by 1536 the picture is 1280 high,
        // which leaves 128 / 1536 = 1/12 above and below; at 2340 by 1080 it is 1920 wide, which
        // leaves 210 / 2340 = 0.0897 at each side.
        var viewport = UMainCameraResolution.Letterbox(new Vector4(0, 0, 1, 1), width, height);
        Assert.Equal(0, Vector4.Distance(new Vector4(side, top, 1 - 2 * side, 1 - 2 * top), viewport), 0.001);
    }

    [Theory]
    [InlineData(RESOLUTION_TYPE.None, 100, 100)]
    [InlineData(RESOLUTION_TYPE.Top, 100, 220)]
    [InlineData(RESOLUTION_TYPE.Bottom, -100, -220)]
    public void ATooltipWithAPlaceFollowsItsEdge(RESOLUTION_TYPE edge, float place, float shown)
    {
        Open("Menus");
        Graphics.FitTo(1024, 768);
        var sender = World.FindAll<ToolTipSender>().First(sender => sender.toolTipID == 104);
        sender.originalPos = new Vector3(0, place, 0);
        sender.resolutionType = edge;
        sender.OnBtnToolTip();
        Play("sleep 0.5");
        var tooltip = World.Find<ToolTipCtrl>()!;
        var box = Driver.Seen().First(widget => widget.Object == tooltip.windowRoot[0]);
        // This turns the box's middle into its distance above the middle of the screen. At 960
        // units each edge lies 120 further out than at 720, so 100 becomes 220 for Top and -100
        // becomes -220 for Bottom, while None stays at 100.
        Assert.Equal(shown, Graphics.Height / 2 - box.Y - box.Height / 2, 1.0);
    }

    [Fact]
    public void ATooltipStandsAtItsButtonInFrontOfAPlace()
    {
        Open("Lobby");
        // The two windows that come up in the lobby have to be closed first, as they would lie
        // over the button.
        Play("wait weekWindow\nkey escape\nwait monthWindow\nkey escape\nsleep 1");
        var sender = World.Find<GuideMissionSimpleCtrl>()!.reward.toolTipSender!;
        sender.OnBtnToolTip();
        var tooltip = World.Find<ToolTipCtrl>()!;
        // The tooltip was opened once before the loop, so it has to follow its button through each
        // new size without being asked again.
        foreach (var (width, height) in new[] { (1280, 720), (1024, 768), (1280, 800) })
        {
            Graphics.FitTo(width, height);
            Play("sleep 0.5");
            var button = Driver.Seen().First(widget => widget.Object == sender.Object);
            var arrow = Driver.Seen().First(widget => widget.Object == tooltip.arrowSprite.Object);
            Assert.Equal(button.X + button.Width / 2, arrow.X + arrow.Width / 2, 2.0);
            Assert.InRange(arrow.Y, button.Y - 40, button.Y + button.Height + 40);
        }
    }

    [Fact]
    public void TheAmountDialogBlursWhatLiesBelowItUntilItCloses()
    {
        Open("HeroManagement1");
        Play("wait teamInform\nsleep 1");
        UISystemDialog.ShowPopupDialog_CommonCash("Sell", "Really?", "Yes", "No", 5, 30, null);
        Play("expect Really?\nsleep 0.1");
        Assert.Equal(99, Assert.Single(World.FindAll<BlurCamera>()).Get<Camera>()!.Depth);
        Play("key escape\nexpect not Really?\nsleep 0.1");
        // Inactive objects are searched too, so a blur that was merely switched off would fail
        // here.
        Assert.Empty(UISystemDialog.instance!.Object.AllBelow<BlurCamera>(inactive: true));
    }
}
