using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Studio.Zones.SpawnTable;

namespace Kestrin.Studio.Zones;

/// <summary>The script of each zone: its groups of monsters on the marks of its place, and a trigger for each wave.</summary>
public sealed class SpawnBuilder : IBuilder
{
    /// <summary>A group on the road rises when the leader has come this near, in metres: at the edge of the picture.</summary>
    const float Notice = 8;

    /// <summary>Round a group's mark, from the front to the back. No two stand abreast: the camera looks from the side.</summary>
    static readonly Vector2[] formation =
    [
        new(0.6f, -1.8f),
        new(-1.9f, -1),
        new(2.2f, -0.2f),
        new(-0.6f, 0.6f),
        new(1.4f, 1.5f),
        new(-2.1f, 2.2f),
        new(0.2f, 3),
    ];

    /// <summary>Bosses need more room, and stand behind their followers.</summary>
    static readonly Vector2[] bossFormation = [new(0, 1), new(-1.5f, 5), new(1.5f, 8)];

    public string Kind => "spawns";
    public IReadOnlyList<string> Sources => ["Zones"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        if (!content.Has(SpawnTable.File))
            return [];
        var table = new SpawnTable(content);
        return table.Zones.Select(zone => BuildStep.Writing($"{zone.Row.spawn_prefeb}.xml", Script(table, zone).ToString()));
    }

    public IEnumerable<Mistake> Check(ContentFolder content) =>
        content.Has(SpawnTable.File) ? new SpawnTable(content).Mistakes : [];

    static XElement Script(SpawnTable table, Zone zone)
    {
        var waves = Waves(zone.Groups);
        var escapes = zone
            .Ground.Marks("escape")
            .Select(
                (spot, i) =>
                    Element("object", ("name", $"Escape {i + 1}"), ("at", zone.Ground.At(spot)))
                        .With(Element("AEscapePoint", ("id", i + 1)))
            );
        var triggers = string.Join(' ', waves.Select(wave => $"#trigger{wave[0].Number}"));
        return new XElement(
            "template",
            Element("object", ("name", Path.GetFileName(zone.Row.spawn_prefeb)))
                .With(
                    new XElement("ASpawnKismet"),
                    zone.Groups.Select(group => Points(table, zone.Ground, group)),
                    Element("object", ("name", "Triggers"))
                        .With(
                            Element("ASpawnTriggerGroup", ("triggerComps", triggers)),
                            waves.Select(wave => Trigger(zone.Ground, wave))
                        ),
                    Element("object", ("name", "Escapes")).With(new XElement("AEscapePointGroup"), escapes),
                    Tutorials(zone)
                )
        );
    }

    /// <summary>Each begins when the first monster of its group starts to fight.</summary>
    static IEnumerable<XElement> Tutorials(Zone zone)
    {
        var events = zone
            .Groups.Where(group => group.Tutorial != 0)
            .Select(group =>
                Element("object", ("id", $"tutorial{group.Number}"))
                    .With(
                        Element(
                            "ATutorialEventComponent",
                            ("tutorialID", group.Tutorial),
                            ("condition", "MonsterBattle"),
                            ("EventBattleUniqueKey", group.Number * 100 + 1)
                        )
                    )
            )
            .ToList();
        if (events.Count > 0)
            yield return Element("object", ("name", "Tutorials"))
                .With(Element("ATutorialEventGroup", ("eventComps", "#tutorial*")), events);
    }

    /// <summary>A group that comes at once joins the one before it; one on the road waits until that one has fallen.</summary>
    static List<List<Group>> Waves(List<Group> groups)
    {
        var waves = new List<List<Group>>();
        foreach (var group in groups)
            if (group.IsAtOnce && waves.Count > 0)
                waves[^1].Add(group);
            else
                waves.Add([group]);
        return waves;
    }

    static XElement Trigger(Ground ground, List<Group> wave)
    {
        var number = wave[0].Number;
        var trigger = Element(
            "ASpawnTriggerComponent",
            ("triggerUniqueKey", number),
            ("delegateSpawnGroupIDs", string.Join(' ', wave.Select(group => group.Number)))
        );
        var holder = Element("object", ("id", $"trigger{number}")).With(trigger);
        if (wave[0].IsAtOnce)
            return holder;
        trigger.SetAttributeValue("spawnCondition", "InBound");
        trigger.SetAttributeValue("spawnedTriggerDelayTime", 1);
        trigger.SetAttributeValue("summonCircle_Start", "fx/summon_circle");
        // The volume reaches past the end of the road: a leader who has run ahead is in it, too.
        const float length = 60;
        var begin = ground.Mark($"wave{number}").Y - Notice;
        return holder.With(
            Element("BoxCollider", ("center", Ground.Numbers(0, 0, begin + length / 2)), ("size", Ground.Numbers(40, 10, length)))
        );
    }

    /// <summary>
    /// Melee monsters stand in front, ranged ones behind. A monster's key is its group's number, then its place: 101, 102.
    /// </summary>
    static XElement Points(SpawnTable table, Ground ground, Group group)
    {
        var middle = ground.Mark($"wave{group.Number}");
        var followers = group.Monsters.Where(monster => !IsBoss(monster)).OrderBy(table.Shoots).ToArray();
        var bossesAt = middle + new Vector2(0, followers.Length > 0 ? 2.5f : 0);
        var placed = group
            .Monsters.Where(IsBoss)
            .Select((monster, i) => (Monster: monster, Spot: bossesAt + Spot(bossFormation, i)))
            .Concat(followers.Select((monster, i) => (Monster: monster, Spot: middle + Spot(formation, i))));
        var prefix = $"group{group.Number}-";
        return Element("object", ("name", $"Group {group.Number}"))
            .With(
                Element("ASpawnGroup", ("groupID", group.Number), ("spawnPoins", $"#{prefix}*")),
                placed.Select(
                    (one, i) =>
                        Element("object", ("id", $"{prefix}{i + 1}"), ("at", ground.At(one.Spot)), ("turn", "0 180 0"))
                            .With(
                                Element(
                                    "ASpawnMonsterPoint",
                                    ("levelMonsterTableID", one.Monster.id),
                                    ("monsterUniqueKey", group.Number * 100 + i + 1)
                                )
                            )
                )
            );
    }

    static bool IsBoss(UTable_Monster monster) => monster.monster_grade is EMonsterGradeType.Boss or EMonsterGradeType.Gigantes;

    /// <summary>A group that outgrows its formation begins it again, farther back.</summary>
    static Vector2 Spot(Vector2[] spots, int index) =>
        spots[index % spots.Length] + new Vector2(0, index / spots.Length * (spots[^1].Y - spots[0].Y + 1));

    static XElement Element(string name, params (string Name, object Value)[] values) =>
        new(name, values.Select(value => new XAttribute(value.Name, value.Value)));
}

file static class Nesting
{
    public static XElement With(this XElement element, params object[] content)
    {
        element.Add(content);
        return element;
    }
}
