/*
 * Checks the scrolling hero list inside its real screens: what it allocates, which marks, filter
 * and position it keeps, when its scroll bar shows, where the sort window stands and which heroes
 * each growth screen offers. Each test opens a scene, with heroes given on the server where it
 * needs them, waits for the screen to settle, and then drives the list by clicks or by calling it
 * directly. The list is found through the world, so a scene that contains one must be open before
 * List is used.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class HeroListTests : ScreenTest
{
    /// <summary>
    /// Found anew on each use, so it still gives the present list after a visit to another screen
    /// has replaced it.
    /// </summary>
    static UIScrollUnitManage List => World.Find<UIScrollUnitManage>()!;

    [Fact]
    public void AThousandHeroesScrollWithoutGarbage()
    {
        Open(
            "Ways",
            call =>
            {
                var heroes = call.Tables.GetUnitTableList().FindAll(unit => unit.unit_exclusive < 2);
                for (var i = 0; i < 1000; i++)
                    call.Gifts.AddHero(heroes[i % heroes.Count].id);
            }
        );
        Play(
            """
            click ReinforceLeader
            wait heroListPlace
            sleep 0.5
            """
        );
        Assert.True(List.GetAllScrollItems().Count > 1000);
        // A cell's name is entered in the world's index when it is first seen.
        Scroll(400);
        // Laying out the list and scrolling on before the measurement keeps the cost of first use
        // out of the count.
        List.RepositionList();
        Scroll(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Scroll(200);
        // The integer average per frame may reach 128 bytes, so up to 25,799 bytes over the 200
        // frames pass. Work on other threads is not counted.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 200, 0, 128);
    }

    [Fact]
    public void TheListKeepsItsMarksItsFilterAndItsPlace()
    {
        const int Tansy = 111;
        Open("HeroManagement1", call => Enumerable.Range(0, 50).ToList().ForEach(_ => call.Gifts.AddHero(Tansy)));
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var last = List.GetAllScrollItems()[^1];
        List.SetUnitLockMark(last.scrollUnitNO, true);
        // Switching teams there and back makes the list renew its team marks; the lock set
        // directly on the last cell has to survive that.
        Play("click team2\nclick team1");
        Assert.True(last.IsActiveLockMark());
        Assert.Equal(3, List.GetAllScrollItems().Count(hero => hero.Cover == EDisableMarkType.TeamSetting));

        Scroll(6);
        var scrolled = List.panel.ClipOffset.Y;
        // A visit to a hero's page and back must return the list to the same offset, within one
        // unit. The same is checked again below from the very end, where a wrong limit would pull
        // it back.
        Play("click 0030\nwait detailBtn\nsleep 1\nkey escape\nwait teamFightingPowerLabel\nsleep 0.5");
        Assert.Equal(scrolled, List.panel.ClipOffset.Y, 1f);
        // The last row's names reach a little below the cells.
        List.view.SetDragAmount(0, 1);
        Assert.True(WidgetBounds.Around(List.view.Object, List.view.Transform, out var all));
        Assert.Equal(List.panel.ClipRect.Y, all.Y, 1f);
        scrolled = List.panel.ClipOffset.Y;
        Play("click 0053\nwait detailBtn\nsleep 1\nkey escape\nwait teamFightingPowerLabel\nsleep 0.5");
        Assert.Equal(scrolled, List.panel.ClipOffset.Y, 1f);
        List.view.SetDragAmount(0, 0.5f);
        scrolled = List.panel.ClipOffset.Y;
        // Deleting a hero from the middle position must not move the view. Fifty given heroes and
        // the three of the account make 53, so 52 remain.
        List.DeleteItem(last.scrollUnitNO);
        Assert.Equal(52, List.AllScrollUnitNOs().Count);
        Assert.Equal(scrolled, List.panel.ClipOffset.Y, 1f);

        // The filter leaves out the fifty copies; choosing an order afterwards must sort what is
        // left and not bring Tansy back.
        List.ShowOnly(hero => hero.Unit.unitTableID != Tansy);
        Play("click SortButton\nsleep 0.3");
        // The lowest corner of the sort window may not lie below the highest corner of the list's
        // background, so the two do not overlap.
        Assert.True(
            List.scrollSort.object_SortWide.Get<Widget>()!.Corners.Min(corner => corner.Y)
                >= List.background.Corners.Max(corner => corner.Y)
        );
        Play("click Highest\nexpect Linnet\nexpect not Tansy");
    }

    [Fact]
    public void TheScrollBarIsSeenWhileTheListMovesAndWhenTheMouseWantsIt()
    {
        Open("HeroManagement1", call => Enumerable.Range(0, 200).ToList().ForEach(_ => call.Gifts.AddHero(111)));
        Play("wait teamFightingPowerLabel\nsleep 1");
        var bar = List.scrollBar;
        Assert.Equal((0, 0.2f), (bar.Alpha, bar.BarSize));
        // As far as a notch of the wheel, which moves the list in one frame.
        Scroll(1);
        Play("sleep 0.3");
        Assert.InRange(bar.Alpha, 0.8f, 1);
        // The track's place is read from what is seen on screen, while the bar is showing, so the
        // drag below can run from near its top to its lower edge.
        var track = Driver.Seen().First(widget => widget.Object.Parent == bar.Object);
        Play("sleep 0.5");
        Assert.Equal(0, bar.Alpha);
        Play($"drag {track.X + 3},{track.Y + 9} {track.X + 3},{track.Y + track.Height}\nsleep 0.5");
        // Value 1 is the end of the list. The bar stays visible although the list has stopped,
        // because the mouse is still on it; the click on SortButton then takes the mouse away.
        Assert.Equal((1, 1), (bar.Value, bar.Alpha));
        Play("click SortButton\nsleep 0.5");
        Assert.Equal(0, bar.Alpha);
    }

    [Theory]
    [InlineData("HeroManagement1", 720)]
    [InlineData("HeroSell", 720)]
    [InlineData("HeroSell", 960)]
    public void TheChoiceOfAnOrderIsInSightBesideTheList(string scene, int height)
    {
        Graphics.FitTo(1280, height);
        Open(scene);
        Play("wait SortButton\nsleep 1\nclick SortButton\nsleep 0.3");
        var seen = Driver.Seen();
        var list = seen.First(widget => widget.Object == List.background.Object);
        var choices = seen.Where(widget => widget.Object.Get<SortChoice>() != null).ToList();
        Assert.NotEmpty(choices);
        Assert.All(
            choices,
            choice =>
            {
                // With a height of 720, a choice 40 high may start anywhere from 64 to 680. The
                // next check accepts a place left of the list or above it.
                Assert.InRange(choice.Y, 64, height - choice.Height);
                Assert.True(choice.X + choice.Width <= list.X || choice.Y + choice.Height <= list.Y);
            }
        );
    }

    [Fact]
    public void EachGrowthScreenIsOfferedItsOwnHeroes()
    {
        const int Linnet = 701,
            Tansy = 111,
            Apprentice = 811;
        Open("HeroManagement1", call => Array.ForEach([Linnet, Tansy, Apprentice], hero => call.Gifts.AddHero(hero)));
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var leader = Player.netPlayerData.CurrStageTeamData[0];
        int[] Listed() => [.. List.GetAllScrollItems().Select(hero => hero.Unit.unitTableID).Order()];

        // The leader is not offered to itself: the Linnet listed is the given one, and without
        // that gift the same call yields an empty list.
        List.CreateSkillLevelUpItemList(leader, _ => { });
        Assert.Equal([Linnet], Listed());
        List.CreateClassUpItemList(leader, _ => { });
        Assert.Equal([Linnet, 711, 721], Listed());
        // Unlike Listed, this keeps the list's own order, so it also requires the free hero to
        // stand before the two team members.
        Assert.Equal(
            [null, EDisableMarkType.TeamSetting, EDisableMarkType.TeamSetting],
            List.GetAllScrollItems().Select(hero => hero.Cover)
        );
        List.CreateComposeChangeItemList(_ => { }, 1);
        Assert.Equal([Tansy], Listed());
        List.CreateUnitSellItemList(_ => { });
        Assert.Equal(6, Listed().Length);
    }

    [Fact]
    public void AnOrderForAnEmptyListLeavesItsWindowOpen()
    {
        // The same clicks run twice: with an empty list the choice leaves the window open, while
        // with heroes to sort it closes it. Between the two, building the new list closes the
        // window itself.
        const string Choose = "click SortButton\nsleep 0.3\nclick Highest\nsleep 0.3";
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        List.CreateSkillLevelUpItemList(Player.netPlayerData.CurrStageTeamData[0], _ => { });
        Assert.Empty(List.GetAllScrollItems());
        Play(Choose);
        Assert.True(List.scrollSort.IsActivePopup());
        List.CreateUnitSellItemList(_ => { });
        Assert.False(List.scrollSort.IsActivePopup());
        Play(Choose);
        Assert.False(List.scrollSort.IsActivePopup());
    }

    [Fact]
    public void AHeroFromALetterCountsAlsoWhereNobodyCanUseIt()
    {
        const int Linnet = 701;
        Open("Ways", call => call.Gifts.AddHero(Linnet));
        UIBaseCtrl.GetLobbyMenuData().CurrentTargetUnitUID = Player.netPlayerData.unitDatas.Keys.Max();
        Menus.GoTo(Data.SceneName.HeroClassup);
        Play("wait classUpBtn\nsleep 1");
        var listed = List.GetAllScrollItems().Count;
        // The new hero does not suit this screen, so the number of cells stays, yet the label must
        // count all heroes owned.
        ReceiveHero(441);
        Assert.Equal(listed, List.GetAllScrollItems().Count);
        Assert.StartsWith($"{Player.netPlayerData.unitDatas.Count}/", List.countLabel.Text);
    }

    /// <summary>
    /// Moves the panel 40 units per frame and steps the world each time, so Scroll(6) asks for 240
    /// units without any waiting in between.
    /// </summary>
    static void Scroll(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            List.panel.Scroll(new Vector2(0, 40));
            World.Step();
        }
    }
}
