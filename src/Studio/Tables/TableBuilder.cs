/*
 * Plans the build of the game's tables and of the monsters' AI files, and checks the same content
 * for mistakes. Steps takes the languages from the header of the game's text file, asks a table
 * manager for each language which tables it has, and yields one step for each distinct path; Read
 * is called only when a step's delegate runs. Check chains the general table, text and AI checks
 * with two private ones that compare cells with what the battle code and the planned build can
 * supply. Source and Languages serve both, so both work on the same folder and languages.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.Tables;

/// <summary>Writes the tables as the game asks for them, texts once for each language, and the monsters' AI files.</summary>
public sealed class TableBuilder : IBuilder
{
    public string Kind => "tables";
    public IReadOnlyList<string> Sources => ["Tables"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        // Ends the whole sequence, so without the game's texts the AI files get no steps either.
        if (!content.Has(TextFiles.Game))
            yield break;
        var source = Source(content);
        // The module version id changes with the compiled code that reads the tables. As the Key
        // of each table step, it ties the output to the reader as well as to the input files.
        var reader = typeof(TableFolder).Module.ModuleVersionId.ToString();
        // A table whose path is the same in several languages comes up once for each of them;
        // Distinct keeps two steps from writing one output.
        var paths = Languages(content)
            .SelectMany(language => new UGameTableManager(source) { Language = language }.All)
            .Select(table => table.fullPathName)
            .Distinct();
        foreach (var path in paths)
        {
            var input = Relative(content, source.FileOf(path));
            var output = path + ".csv";
            // The game's texts also depend on the keyed texts, so that step names both files as
            // inputs.
            string[] inputs = input == TextFiles.Game && content.Has(TextFiles.Keyed) ? [input, TextFiles.Keyed] : [input];
            yield return new(path, inputs, [output], folders => File.WriteAllText(folders.Out(output), source.Read(path)))
            {
                Key = reader,
            };
        }
        foreach (var file in content.Files("tables/monsterai", "*.json"))
        {
            // Only the leading folder goes: "tables/monsterai/a.json" becomes "monsterai/a.json".
            var output = file["tables/".Length..];
            yield return new(output, [file], [output], folders => File.Copy(content.FullPath(file), folders.Out(output), true));
        }
    }

    public IEnumerable<Mistake> Check(ContentFolder content) =>
        (
            from mistake in TableCheck.Run(Source(content), Languages(content))
            let reason = $"{mistake.Column} {mistake.Reason}".Trim().Replace(content.Root + Path.DirectorySeparatorChar, "")
            select new Mistake(Relative(content, mistake.File), mistake.Line, reason)
        )
            .Concat(TextFiles.Check(content))
            .Concat(AIFileCheck.Run(content))
            .Concat(BuffsThatDoNothing(content))
            .Concat(FilesThatNobodyBuilds(content));

    /// <summary>Abilities that last need a class; without one the battle passes them by.</summary>
    static IEnumerable<Mistake> BuffsThatDoNothing(ContentFolder content)
    {
        const string file = "tables/CSVTable/active_skill_ability.csv";
        if (!content.Has(file))
            yield break;
        var rows = File.ReadAllLines(content.FullPath(file)).Select(line => line.Split(';')).ToArray();
        string[] columns = ["ability1", "ability2", "ability3"];
        for (var i = 2; i < rows.Length; i++)
            foreach (var column in columns)
                if (
                    Enum.TryParse<EOnceApplyType>(rows[i].ElementAtOrDefault(Array.IndexOf(rows[0], column)), out var kind)
                    && kind != EOnceApplyType.None
                    && UActiveBuffOnce.Create(kind, isForMonster: false) == null
                )
                    yield return new(file, i + 1, $"{column}: UActiveBuffOnce.Create makes no {kind}, so it would do nothing");
    }

    /// <summary>Cells like "fx/hit_light" name what the Studio builds. Folders that it doesn't fill are not its business.</summary>
    static IEnumerable<Mistake> FilesThatNobodyBuilds(ContentFolder content)
    {
        // Each path is held with and without its extension, because cells may leave it out.
        var built = new PlannedContent(content)
            .Paths.SelectMany(path => new[] { path, Path.ChangeExtension(path, null) })
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        var folders = built.Select(FolderOf).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var file in content.Files("tables", "*.csv", deep: true))
        {
            var rows = File.ReadAllLines(content.FullPath(file));
            var columns = rows[0].Split(';');
            for (var i = 2; i < rows.Length; i++)
                foreach (var (column, cell) in columns.Zip(rows[i].Split(';')))
                    if (
                        cell.Contains('/')
                        && folders.Contains(FolderOf(cell))
                        && !built.Contains(cell)
                        && !built.Contains(cell + AnimSets.AnimSetBuilder.SetEnding)
                    )
                        yield return new(file, i + 1, $"{column} There is no '{cell}'.");
        }
    }

    static string FolderOf(string path) => path.Split('/')[0];

    static TableFolder Source(ContentFolder content) => new(content.FullPath("tables"));

    /// <summary>
    /// Forward slashes on every platform let Steps compare the result with TextFiles.Game.
    /// </summary>
    static string Relative(ContentFolder content, string file) => Path.GetRelativePath(content.Root, file).Replace('\\', '/');

    /// <summary>Those in which the game's texts are written.</summary>
    static string[] Languages(ContentFolder content)
    {
        using var texts = File.OpenText(content.FullPath(TextFiles.Game));
        // Header cells that are no Language name, compared with case, are dropped.
        return [.. texts.ReadLine()!.Split(';').Where(name => Enum.TryParse<Language>(name, out _))];
    }
}
