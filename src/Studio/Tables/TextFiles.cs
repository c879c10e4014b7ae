/*
 * Reads the text files into rows and checks that their keys are well formed and unambiguous. Rows
 * goes through the files that exist, in the order game, launcher, keyed, and finds cells by the
 * column names of each header. Check runs through Rows twice, first for surplus cells and then for
 * keys, remembering the first row of each key and id.
 */
using System.Text.RegularExpressions;
using Kestrin.Data;

namespace Kestrin.Studio.Tables;

/// <summary>The authored texts that scenes and code can name by a key.</summary>
public static partial class TextFiles
{
    public const string Game = "texts/game_string.csv",
        Launcher = "texts/app_string.csv",
        Keyed = "texts/keyed_string.csv";

    /// <param name="Key">Empty for a text that only tables refer to.</param>
    /// <param name="HasExtraCells">A semicolon has cut a text in two, and its rest stands where the next text belongs.</param>
    public sealed record Row(string File, int Line, string Id, string Key, string English, string Korean, bool HasExtraCells);

    public static IEnumerable<Row> Rows(ContentFolder content)
    {
        foreach (var file in new[] { Game, Launcher, Keyed }.Where(content.Has))
        {
            var lines = content.Text(file).Split('\n');
            var columns = lines[0].Split(';');
            for (var i = 2; i < lines.Length; i++)
            {
                if (lines[i] == "")
                    continue;
                var cells = lines[i].Split(';');
                // Keyed texts have their id worked out from the key; the other files state it.
                var id = file == Keyed ? $"{TextKey.DeriveId(Cell("key"))}" : Cell("id");
                var hasExtraCells = cells.Length > columns.Length;
                yield return new Row(file, i + 1, id, Cell("key"), Cell("English"), Cell("Korean"), hasExtraCells);

                // A missing column or a row that is too short gives "", never null.
                string Cell(string column) => cells.ElementAtOrDefault(Array.IndexOf(columns, column)) ?? "";
            }
        }
    }

    public static IEnumerable<Mistake> Check(ContentFolder content)
    {
        foreach (var row in Rows(content).Where(row => row.HasExtraCells))
            yield return new(row.File, row.Line, "has more cells than the header: a text can't hold a semicolon");
        Dictionary<string, Row> byKey = [],
            byId = [];
        // Rows without a key are passed over, except in the keyed file, where the empty key then
        // fails KeyForm and is reported.
        foreach (var row in Rows(content).Where(row => row.Key != "" || row.File == Keyed))
        {
            var sameKey = byKey.GetValueOrDefault(row.Key);
            var sameId = byId.GetValueOrDefault(row.Id);
            // At most one mistake of this chain is reported for a row. A key may stand in two
            // files if its id is the same in both, but not twice in one file.
            if (!KeyForm().IsMatch(row.Key))
                yield return new(row.File, row.Line, $"'{row.Key}' is no key: it is written like NotEnoughGold");
            else if (sameKey != null && (sameKey.Id != row.Id || sameKey.File == row.File))
                yield return new(row.File, row.Line, $"the key {row.Key} stands in {sameKey.File}:{sameKey.Line} already");
            else if (sameId != null && sameId.Key != row.Key)
                yield return new(row.File, row.Line, $"{row.Key} has the same id as {sameId.Key}: choose another key");
            // TryAdd keeps the first row, so later clashes point back to it.
            byKey.TryAdd(row.Key, row);
            byId.TryAdd(row.Id, row);
        }
    }

    [GeneratedRegex(@"^[A-Za-z]\w*$")]
    private static partial Regex KeyForm();
}
