using Kestrin.Studio.Places;

namespace Kestrin.Studio.Zones;

/// <summary>
/// The battle scenes: each is a place at one time of day, the marks that its kind of battle looks for, and the template
/// "battle/zone", which all of them share.
/// </summary>
public sealed class ZoneBuilder : IBuilder
{
    public string Kind => "zones";
    public IReadOnlyList<string> Sources => ["Zones"];

    public IEnumerable<BuildStep> Steps(ContentFolder content) =>
        from ground in Ground.All(content)
        from scene in PlaceSheet.Scenes(ground.Text)
        select BuildStep.Writing($"scenes/zones/{Ground.SceneName(scene.Id)}.xml", Scene(ground, scene.Time, scene.Kind));

    static string Scene(Ground ground, string time, string kind)
    {
        var victory = ground.Marks("victory");
        var (left, right) = (victory[1] - victory[0], victory[2] - victory[0]);
        // The winners look back along the road, with the landmark behind them.
        return $"""
            <scene>
              <use template="places/{ground.Name}" name="Place"><Place time="{time}" /><ABattleScenery /></use>
              <object name="Party" tag="PlayerSpawnPoint" at="{At(ground, "start")}"><ARemoteSpawnPoint /></object>
              <object name="Opening" tag="PlayerCinemaMoveTarget" at="{At(ground, "cinema")}" />
              {Goal(ground, kind)}
              <object name="Root_VictoryCinemaTarget" at="{ground.At(victory[0])}" turn="0 180 0">
                <object name="GameObject (Leader)" />
                <object name="GameObject (Secondary1)" at="{Ground.Numbers(-left.X, 0, -left.Y)}" />
                <object name="GameObject (Secondary2)" at="{Ground.Numbers(-right.X, 0, -right.Y)}" />
              </object>
              <use template="battle/zone" />
            </scene>
            """;
    }

    /// <summary>Where the party heads. In the territory war the meeting point is also the way into the next round.</summary>
    static string Goal(Ground ground, string kind) =>
        kind switch
        {
            "" => $"""<use template="battle/portal" at="{At(ground, "portal")}" />""",
            "versus" => $"""<object name="FightPoint" at="{At(ground, "fight")}" />{Opponents(ground)}""",
            "territory" =>
                $"""<use template="battle/portal" name="FightPoint" at="{At(ground, "fight")}" />{Opponents(ground)}""",
            _ => throw new ContentException(
                PlaceBook.MistakeIn(ground.Text, $"a scene is 'versus' or 'territory', not '{kind}'")
            ),
        };

    static string Opponents(Ground ground) =>
        $"""

              <object name="Opponents" tag="MatchSpawnPoint" at="{At(ground, "matchstart")}" turn="0 180 0" />
              <object name="Opponents' Opening" tag="MatchCinemaMoveTarget" at="{At(ground, "matchcinema")}" turn="0 180 0" />
            """;

    static string At(Ground ground, string mark) => ground.At(ground.Mark(mark));

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        _ = Steps(content).Count(); // a missing mark shows when the text is put together
        return [];
    }
}
