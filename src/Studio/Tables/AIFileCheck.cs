/*
 * Run checks the JSON files of the AI folder, and Check turns the findings for one text into
 * Mistakes with file and line. FewestSkills first tells Run how many skills the monsters using a
 * file have. Check reads the tree strictly, adds unknown move actions, and then lets the
 * controller drop what is missing. Only the controller's list of mistakes is returned; the
 * controller itself is discarded.
 */
using System.Text.RegularExpressions;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using Kestrin.Studio.AnimSets;

namespace Kestrin.Studio.Tables;

/// <summary>Reads the monsters' AI files as the game does, and names what it would leave out or never play.</summary>
public static partial class AIFileCheck
{
    const string Folder = "tables/monsterai",
        Monsters = "tables/CSVTable/monster.csv";

    public static IEnumerable<Mistake> Run(ContentFolder content)
    {
        // A file that no monster uses gets int.MaxValue below, so no skill number counts as too
        // high for it.
        var skills = FewestSkills(content);
        return content
            .Files(Folder, "*.json")
            .SelectMany(file =>
                Check(
                    file,
                    File.ReadAllText(content.FullPath(file)),
                    skills.GetValueOrDefault(Path.GetFileNameWithoutExtension(file), int.MaxValue)
                )
            );
    }

    /// <param name="skills">How many the monsters have that use the file.</param>
    public static IEnumerable<Mistake> Check(string file, string text, int skills)
    {
        var patterns = new AIController();
        try
        {
            if (Json.Read(text) is not JsonMap tree)
                return [new(file, 1, "An AI file holds one object.")];
            patterns.ReadStrictly(tree);
            patterns.Mistakes.AddRange(
                from run in MapsIn(tree)
                where run.GetValueOrDefault("MoveActionName") is string { Length: > 0 } name && !IsAction(name)
                select new AIFormatException(run, "MoveActionName", "is no action of the monster")
            );
        }
        catch (FormatException error)
        {
            var parts = LineAndReason().Match(error.Message).Groups;
            return [new(file, int.Parse(parts[1].Value), parts[2].Value)];
        }
        patterns.DropMissingSkills(skills);
        patterns.DropMissingActions(IsAction);
        patterns.DropMissingGroups();
        return patterns.Mistakes.Select(mistake => new Mistake(file, mistake.LineIn(text), mistake.Message));
    }

    static bool IsAction(string name) => Array.Exists(ActionRule.All, rule => rule.Name == name);

    /// <summary>
    /// Walks the tree to any depth, a map before the maps inside it; plain values and null yield
    /// nothing.
    /// </summary>
    static IEnumerable<JsonMap> MapsIn(object? part) =>
        part switch
        {
            JsonMap map => map.Select(entry => entry.Value).SelectMany(MapsIn).Prepend(map),
            List<object?> items => items.SelectMany(MapsIn),
            _ => [],
        };

    /// <summary>By the name of the file. The cells are read as they stand: the table's own mistakes are named elsewhere.</summary>
    static Dictionary<string, int> FewestSkills(ContentFolder content)
    {
        if (!content.Has(Monsters))
            return [];
        var rows = File.ReadAllLines(content.FullPath(Monsters)).Select(line => line.Split(';')).ToArray();
        // Without this column the index is -1, every row falls under the empty name, and no file
        // finds a count.
        var file = Array.IndexOf(rows[0], "monster_ai");
        // The first two rows hold no monsters. Users with 5 and 3 skills give 3, since the file
        // must suit both.
        return rows.Skip(2)
            .GroupBy(row => Path.GetFileName(row.ElementAtOrDefault(file) ?? ""))
            .ToDictionary(users => users.Key, users => users.Min(SkillsOf));

        int SkillsOf(string[] row) =>
            rows[0].Zip(row).Count(cell => cell.First.StartsWith("skill_id_", StringComparison.Ordinal) && cell.Second != "0");
    }

    [GeneratedRegex(@"line (\d+): (.*)")]
    private static partial Regex LineAndReason();
}
