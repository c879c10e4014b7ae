/*
 * Builds a small cast of real content for tests that need figures without the cost of all of them.
 * The constructor copies the figure files, the CSV tables and the list of animation sets into a
 * folder of its own, leaving out other figures and other sets. Build turns that folder into
 * output, and Set and Action read that output back, so they need a Build first. Replace spoils or
 * alters a copied file and has to come before the Build that should see it. BuiltCast does the
 * Build once, and tests that share it must not change it.
 */
using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Studio.AnimSets;
using Kestrin.Studio.Figures;

namespace Kestrin.Studio.Tests;

/// <summary>The real parts, clips and tables with only three of the figures: one who strikes, one who shoots, one creature.</summary>
public sealed class SmallCast : IDisposable
{
    public static readonly IBuilder[] Builders = [new FigureBuilder(), new AnimSetBuilder()];

    static readonly string[] names = ["linnet", "sorrel", "mossling"];
    static readonly string[] units = ["701", "131", "9011"];

    public ContentFixture Folder { get; } = new();

    public SmallCast()
    {
        foreach (var file in ContentFixture.Real.Files("figures", "*.xml"))
        {
            var text = XElement.Load(ContentFixture.Real.FullPath(file), LoadOptions.PreserveWhitespace);
            // The name test binds to "figure" and "hero" alike, while a costume goes whatever its
            // name. Whitespace is kept on loading and saving, so the rest of the text stays as it
            // was.
            text.Elements()
                .Where(e =>
                    e.Name.LocalName is "figure" or "hero" && !names.Contains((string?)e.Attribute("name")) || e.Name == "costume"
                )
                .Remove();
            Folder.Write(file, text.ToString(SaveOptions.DisableFormatting));
        }
        foreach (var file in ContentFixture.Real.Files("tables/CSVTable", "*.csv").Append("tables/figures.csv"))
            Folder.Write(file, ContentFixture.Real.Text(file));
        const string sets = "tables/CSVTable/animset_binary_name.csv";
        var rows = Folder.Content.Text(sets).Split('\n');
        // The first two rows are the table's head and stay; of the others, those whose first cell
        // is one of the units remain.
        Folder.Write(sets, string.Join('\n', rows.Where((row, i) => i < 2 || units.Contains(row.Split(';')[0]))));
    }

    public void Dispose() => Folder.Dispose();

    public BuildResult Build() => Folder.Build(Builders);

    public AnimSetSequenceData Action(int unit, string name) => Set(unit).sequenceDataList.Single(action => action.name == name);

    public AnimSetData Set(int unit) => AnimSetFile.Read(File.ReadAllBytes(Folder.Out($"animset/unit_{unit}_Bin.bytes")))!;

    /// <summary>Writes something else in the first place where a text stands.</summary>
    public void Replace(string file, string text, string other)
    {
        var old = Folder.Content.Text(file);
        var at = old.IndexOf(text, StringComparison.Ordinal);
        // Without this check a text that is no longer in the file would give -1 and a puzzling
        // failure in the slice below.
        Assert.True(at >= 0, text);
        Folder.Write(file, old[..at] + other + old[(at + text.Length)..]);
    }
}

/// <summary>The same, built once for all tests that only look at it.</summary>
public sealed class BuiltCast : IDisposable
{
    public SmallCast Cast { get; } = new();
    public BuildResult Result { get; }

    public BuiltCast() => Result = Cast.Build();

    public void Dispose() => Cast.Dispose();
}
