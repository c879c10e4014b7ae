/*
 * Compares the third column of two semicolon-separated tables with the names in the catalogue and
 * describes the rows without a match. The name set is built at the call, but the tables are read
 * only during enumeration.
 */
namespace Kestrin.Studio.Sound.Checks;

/// <summary>Whatever the game's tables name must exist.</summary>
static class Names
{
    private static readonly string[] Tables = ["resource_sound_fx.csv", "resource_game_bgm.csv"];

    public static IEnumerable<string> Faults(Catalogue catalogue, string folder)
    {
        var names = catalogue.Entries.Select(entry => entry.Name).ToHashSet();
        return from table in Tables
               from line in File.ReadLines(Path.Combine(folder, table)).Skip(2) // names and kinds of the columns
               let cells = line.Split(';')
               where cells.Length > 2 && !names.Contains(cells[2])
               select $"{table}, row {cells[0]}: nobody has written {cells[2]}";
    }
}
