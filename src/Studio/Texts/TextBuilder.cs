/*
 * Copies the authored text folders unchanged to the places where the game looks for them, and
 * checks the tables among them. Steps makes one step for each folder that has files, with all its
 * files as inputs and their copies as outputs.
 */
using Kestrin.Data;

namespace Kestrin.Studio.Texts;

/// <summary>What the game reads as it is written: tables, minds of monsters, scenes and templates.</summary>
public sealed class TextBuilder : IBuilder
{
    const string Tables = "tables";

    /// <summary>Folders of the content and what the game calls them.</summary>
    static readonly (string From, string To)[] folders =
    [
        ($"{Tables}/CSVTable", "CSVTable"), ($"{Tables}/CSVTable_Localize", "CSVTable_Localize"), ($"{Tables}/Table", "Table"),
        ($"{Tables}/monsterai", "monsterai"), ("scenes", "scenes"), ("templates", "templates"),
    ];

    public string Kind => "texts";
    public IReadOnlyList<string> Sources => ["Texts"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        foreach (var (from, to) in folders)
        {
            var files = content.Files(from, "*", deep: true);
            if (files.Length == 0) continue;
            // Swaps the folder's prefix: "tables/Table/a.csv" becomes "Table/a.csv". The copies
            // keep the order of the files, which the Zip in the step relies on.
            string[] copies = [.. files.Select(file => to + file[from.Length..])];
            yield return new($"texts/{to}", files, copies, step =>
            {
                foreach (var (file, copy) in files.Zip(copies)) File.Copy(content.FullPath(file), step.Out(copy), overwrite: true);
            });
        }
    }

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        // Each subfolder's name counts as a language; sorting makes their order independent of the
        // file system.
        string[] languages = [.. Directory.GetDirectories(content.FullPath($"{Tables}/CSVTable_Localize")).Select(f => Path.GetFileName(f)).Order()];
        return TableCheck.Run(new TableFolder(content.FullPath(Tables)), languages)
            .Select(mistake => new Mistake($"{Tables}/{mistake.File}.csv", mistake.Line, $"{mistake.Column}: {mistake.Reason}"));
    }
}
