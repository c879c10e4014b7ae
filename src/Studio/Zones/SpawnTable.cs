/*
 * Joins the stage table, the places and the lines of spawns.csv into zones with their groups of
 * monsters. The constructor does all the work: it loads the tables, gives a zone to each stage
 * whose scene belongs to a place, and then hands the lines to Take in file order. That order
 * matters, because each line is judged against the last group its zone has accepted. Problems with
 * stages and lines are gathered in Mistakes instead of being thrown.
 */
using Kestrin.Data;
using Kestrin.Studio.AnimSets;
using Kestrin.Studio.Places;

namespace Kestrin.Studio.Zones;

/// <summary>Who appears in each zone, from spawns.csv. A wrong line is left out and listed in <see cref="Mistakes"/>.</summary>
sealed class SpawnTable
{
    public const string File = "tables/spawns.csv";
    const string AtOnce = "at once",
        OnTheRoad = "on the road",
        Teaches = "tutorial";

    /// <param name="Number">From 1; the group stands at the place's mark "wave" with this number.</param>
    public sealed record Group(int Number, bool IsAtOnce, UTable_Monster[] Monsters)
    {
        /// <summary>The row of tutorial_flow that begins when the group fights, in a tutorial's battle; 0 for none.</summary>
        public int Tutorial { get; set; }
    }

    /// <summary>
    /// Groups starts empty and is filled by Take, in ascending order of number.
    /// </summary>
    public sealed record Zone(UTable_StageScene Row, Ground Ground, List<Group> Groups);

    readonly SetTables units;
    readonly Dictionary<int, Zone> zones = [];

    public IEnumerable<Zone> Zones => zones.Values;
    public List<Mistake> Mistakes { get; } = [];

    public SpawnTable(ContentFolder content)
    {
        units = new SetTables(content);
        var stages = units.Rows.All.OfType<CSVDataTable<UTable_StageScene>>().Single();
        stages.Load();
        units.Rows.All.OfType<CSVDataTable<UTable_TutorialFlow>>().Single().Load();
        // A place with several scenes appears once under each scene's name. ToDictionary throws if
        // two scenes share a name.
        var grounds = Ground
            .All(content)
            .SelectMany(ground => PlaceSheet.Scenes(ground.Text).Select(scene => (Name: Ground.SceneName(scene.Id), ground)))
            .ToDictionary();
        foreach (var row in stages.Rows)
            if (grounds.TryGetValue(row.scene_file, out var ground))
                zones[row.id] = new Zone(row, ground, []);
            else
                Mistakes.Add(units.MistakeIn(row, $"no place has the scene '{row.scene_file}'"));

        var lines = content.Text(File).Split('\n');
        for (var i = 1; i < lines.Length; i++)
            if (lines[i].Trim() is not "" and var line && Take(line.Split(';')) is { } reason)
                Mistakes.Add(new Mistake(File, i + 1, reason));
    }

    /// <summary>
    /// A figure with a reach of 0 shoots; a monster without a figure counts as melee.
    /// </summary>
    public bool Shoots(UTable_Monster monster) => units.Figures.GetValueOrDefault(monster.unit_id) is { Reach: 0 };

    /// <summary>Adds the line's group to its zone, or says why not.</summary>
    string? Take(string[] cells)
    {
        if (cells is not [var scene, var number, var trigger, var names])
            return "a line is scene;group;trigger;monsters";
        if (!int.TryParse(scene, out var id) || !zones.TryGetValue(id, out var zone))
            return $"stage_scene has no row '{scene}'";
        var last = zone.Groups.LastOrDefault();
        // The number is compared as text with the zone's last group: after group 3, "3" fits but
        // "03" does not.
        if (trigger == Teaches)
            return number == $"{last?.Number}" ? TakeTutorial(last, names) : $"a '{Teaches}' follows the line of its group";
        // Gaps are allowed, steps back are not: after group 1, 3 passes, and then 2 is refused. A
        // refused group doesn't count as the last one.
        if (!int.TryParse(number, out var group) || group <= (last?.Number ?? 0))
            return $"the groups of a scene count upwards from 1, and '{number}' does not";
        if (!zone.Ground.Has($"wave{group}"))
            return $"the place {zone.Ground.Name} has no point 'wave{group}'";
        if (trigger is not (AtOnce or OnTheRoad))
            return $"a group comes '{AtOnce}' or '{OnTheRoad}', not '{trigger}'";
        var monsters = new List<UTable_Monster>();
        // One unknown id refuses the whole line. The group is added only after this loop, so no
        // partial group remains. An id written twice gives two monsters.
        foreach (var name in names.Split('/'))
            if (int.TryParse(name, out var monster) && units.Rows.GetMonsterTable(monster) is { } row)
                monsters.Add(row);
            else
                return $"monster has no row '{name}'";
        zone.Groups.Add(new Group(group, trigger == AtOnce, [.. monsters]));
        return null;
    }

    string? TakeTutorial(Group? group, string flow)
    {
        if (!int.TryParse(flow, out var id) || units.Rows.GetTutorialFlowTable(id) == null)
            return $"tutorial_flow has no row '{flow}'";
        // A further tutorial line for the same group replaces the earlier value.
        group?.Tutorial = id;
        return null;
    }
}
