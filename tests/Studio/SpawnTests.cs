/*
 * Runs the spawn and zone builders on a copy of the real tables and places. The constructor fills
 * a fresh fixture for each test case, so a test can overwrite one table while the monsters, scenes
 * and points it refers to stay real.
 */
using System.Xml.Linq;
using Kestrin.Studio.Zones;

namespace Kestrin.Studio.Tests;

public sealed class SpawnTests : IDisposable
{
    readonly ContentFixture content = new();

    public SpawnTests()
    {
        var real = ContentFixture.Real;
        foreach (var file in real.Files("tables", "*.csv", deep: true).Concat(real.Files("places", "*.xml")))
            content.Write(file, real.Text(file));
    }

    public void Dispose() => content.Dispose();

    [Fact]
    public void TheGamesOwnZonesAreSound() =>
        Assert.Empty(content.Check(new SpawnBuilder()).Concat(content.Check(new ZoneBuilder())));

    [Fact]
    public void AWrongGroupIsNamedWithItsLineAndLeftOut()
    {
        content.Write(
            "tables/spawns.csv",
            """
            scene;group;trigger;monsters
            10011;1;at once;1001/1002
            10011;1;on the road;1001
            10011;2;later;1001
            10011;2;on the road;1001/77
            10011;4;on the road;1001
            77;1;at once;1001
            10011;2
            """
        );
        Assert.Equal(
            [
                "tables/spawns.csv:3: the groups of a scene count upwards from 1, and '1' does not",
                "tables/spawns.csv:4: a group comes 'at once' or 'on the road', not 'later'",
                "tables/spawns.csv:5: monster has no row '77'",
                "tables/spawns.csv:6: the place fern-gate has no point 'wave4'",
                "tables/spawns.csv:7: stage_scene has no row '77'",
                "tables/spawns.csv:8: a line is scene;group;trigger;monsters",
            ],
            content.Check(new SpawnBuilder())
        );
        Assert.Equal(2, Script(10011).Descendants("ASpawnMonsterPoint").Count());
    }

    /// <summary>
    /// Each string stands for one trigger: "1 2" is a single trigger for both groups, while "1",
    /// "2" are two triggers in document order.
    /// </summary>
    [Theory]
    [InlineData(600001, "1 2")]
    [InlineData(10021, "1", "2")]
    public void GroupsThatComeAtOnceShareATrigger(int zone, params string[] waves) =>
        Assert.Equal(
            waves,
            Script(zone)
                .Descendants("ASpawnTriggerComponent")
                .Select(trigger => trigger.Attribute("delegateSpawnGroupIDs")!.Value)
        );

    /// <summary>
    /// Takes the text straight from the builder's steps, without a build; Single throws unless
    /// exactly one step bears the zone's name.
    /// </summary>
    XElement Script(int zone) =>
        XElement.Parse(new SpawnBuilder().Steps(content.Content).Single(step => step.Name == $"spawn/spawn_{zone}.xml").Text!);
}
