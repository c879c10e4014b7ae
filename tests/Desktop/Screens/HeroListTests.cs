using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class HeroListTests : ScreenTest
{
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
        List.RepositionList();
        Scroll(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Scroll(200);
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 200, 0, 128);
    }

    static void Scroll(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            List.panel.Scroll(new Vector2(0, 40));
            World.Step();
        }
    }
}
