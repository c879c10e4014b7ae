using Kestrin.Data;

namespace Kestrin.Studio.AnimSets;

/// <summary>The table rows that decide each unit's attacks and skills.</summary>
sealed class SetTables
{
    public const string FigureFile = "tables/figures.csv";

    static readonly Type[] used =
    [
        typeof(UTable_AnimSetBinaryName),
        typeof(UTable_RemoteStat),
        typeof(UTable_RemoteAI),
        typeof(UTable_RemoteSkill),
        typeof(UTable_RemoteSkillLevel),
        typeof(UTable_Monster),
        typeof(UTable_MonsterSkill),
        typeof(UTable_ActiveSkillAbility),
        typeof(UTable_DragDecal),
        typeof(UTable_SoundFX),
        typeof(UTable_UnitVisual),
    ];

    readonly ContentFolder content;
    readonly UGameTableManager tables;
    readonly Dictionary<int, FigureRow> figures;

    /// <summary>
    /// Which built figure a unit is, its size, and how far and hard a normal blow of it reaches; it shoots when the reach is 0.
    /// A zone's light doesn't tint who brings a light along.
    /// </summary>
    public sealed record FigureRow(int Unit, string Figure, float Radius, float Height, float Reach, float Blow, bool BringsLight)
    {
        /// <summary>Ground that a figure keeps free around its body, so that those in a fight don't hide each other.</summary>
        const float ElbowRoom = .5f;

        /// <summary>Nobody hides a figure of this radius, and heroes must reach it however far it is scaled up.</summary>
        const float BossRadius = 1;

        /// <summary>How near others come to its middle.</summary>
        public float Room => Radius < BossRadius ? Radius + ElbowRoom : Radius;

        /// <summary>A blow also crosses the free ground of both fighters.</summary>
        public float Carry => Reach + (Room - Radius) + ElbowRoom;
    }

    public IReadOnlyList<string> Files { get; }
    public IReadOnlyDictionary<int, FigureRow> Figures => figures;

    /// <summary>Sounds of blows that arrive, by name: the game plays them by the id of their row.</summary>
    public IReadOnlyDictionary<string, int> Sounds { get; }

    public UGameTableManager Rows => tables;
    public ILookup<int, UTable_Monster> Monsters { get; }

    public SetTables(ContentFolder content)
    {
        this.content = content;
        tables = new(new TableFolder(content.FullPath("tables")));
        var wanted = tables.All.Where(table => used.Contains(table.RowType)).ToArray();
        foreach (var table in wanted)
            table.Load();
        Files = [.. wanted.Select(table => $"tables/{table.Path}.csv"), FigureFile];
        Monsters = RowsOf<UTable_Monster>().ToLookup(monster => monster.unit_id);
        Sounds = RowsOf<UTable_SoundFX>()
            .GroupBy(sound => sound.bgm_file)
            .ToDictionary(group => group.Key, group => group.First().id);
        figures = content
            .Text(FigureFile)
            .Split('\n')
            .Skip(1)
            .Select(line => line.Trim().Split(';'))
            .Where(cells => cells.Length > 5)
            .Select(cells => new FigureRow(
                int.Parse(cells[0]),
                cells[1],
                Xml.Number(cells[2]),
                Xml.Number(cells[3]),
                Xml.Number(cells[4]),
                Xml.Number(cells[5]),
                cells.ElementAtOrDefault(6) == "own"
            ))
            .ToDictionary(row => row.Unit);
    }

    /// <summary>A mistake in a row, with its place.</summary>
    public Mistake MistakeIn(CSVData row, string reason)
    {
        var file = $"tables/{tables.All.Single(table => table.RowType == row.GetType()).Path}.csv";
        return new(file, Array.FindIndex(content.Text(file).Split('\n'), line => line.StartsWith($"{row.id};")) + 1, reason);
    }

    public IEnumerable<T> RowsOf<T>()
        where T : CSVData, new() => tables.All.OfType<CSVDataTable<T>>().Single().Rows;

    /// <summary>The sets that have to be built, each with the first unit that uses it: variants share it.</summary>
    public IEnumerable<(string Set, int Unit)> Sets =>
        RowsOf<UTable_AnimSetBinaryName>()
            .SelectMany(row => SetsOf(row).Select(set => (Set: set, Unit: row.id)))
            .DistinctBy(pair => pair.Set);

    /// <summary>A set is named after a unit. Any other name is a slip, which would be built as a set of its own.</summary>
    public IEnumerable<Mistake> WrongSetNames() =>
        from row in RowsOf<UTable_AnimSetBinaryName>()
        from set in SetsOf(row).Distinct()
        where !figures.Keys.Any(unit => set == $"animset/unit_{unit}")
        select MistakeIn(row, $"There is no animation set '{set}'.");

    static IEnumerable<string> SetsOf(UTable_AnimSetBinaryName row) =>
        new[] { row.character_anim, row.monster_anim, row.lobby_anim }.Where(set => set is not ("" or "None"));
}
