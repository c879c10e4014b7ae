/*
 * Serves table text to a single shared manager, from the folder at first and from an edited copy
 * once a test has changed a table. SetRow copies the file into memory on its first edit, changes
 * or adds a row and has that table loaded again, which picks up the copy through Read. Edits pile
 * up across calls and stay visible to every user of the shared instance until Restore drops them.
 */
using Kestrin.Data;

namespace Kestrin.Client.Tests;

/// <summary>The game's authored tables, in which a test changes cells and adds rows. They are read once for all tests.</summary>
sealed class EditedTables : ITableSource
{
    /// <summary>A table's first two lines name its columns and their kinds.</summary>
    const int FirstRow = 2;

    readonly TableFolder folder = new(Checkout.Path("content/tables"));
    readonly Dictionary<string, List<string[]>> edited = [];

    public static EditedTables Shared { get; } = new();

    EditedTables()
    {
        Manager = new UGameTableManager(this);
        Assert.True(Manager.LoadFullCSV());
    }

    public UGameTableManager Manager { get; }

    public string Read(string path) =>
        edited.TryGetValue(path, out var lines)
            ? string.Join('\n', lines.Select(line => string.Join(';', line)))
            : folder.Read(path);

    public string FileOf(string path) => folder.FileOf(path);

    /// <summary>
    /// An existing row keeps the cells that aren't named, and like is then ignored. A new row
    /// copies the row like, or gets blanks by column kind if like is 0. For example, "armor=0;
    /// resist=0" sets two cells.
    /// </summary>
    public void SetRow(string table, int id, string cells, int like)
    {
        var path = $"CSVTable/{table}";
        if (!edited.TryGetValue(path, out var lines))
            edited[path] = lines = [
                .. File.ReadLines(folder.FileOf(path)).Where(line => line != "").Select(line => line.Split(';')),
            ];

        var row = Find(lines, id);
        if (row == null)
        {
            row =
                like == 0
                    ? [.. lines[1].Select(Blank)]
                    : [.. Find(lines, like) ?? throw new ArgumentException($"{table} has no row {like}")];
            row[0] = $"{id}";
            if (Array.IndexOf(lines[0], "regionKey") is >= 0 and var region)
                row[region] = "default";
            lines.Add(row);
        }
        foreach (var cell in cells.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = cell.Split('=', 2, StringSplitOptions.TrimEntries);
            var column = Array.IndexOf(lines[0], parts[0]);
            Assert.True(column >= 0, $"{table} has no column {parts[0]}");
            row[column] = parts[1];
        }
        Reload(path);
    }

    static string[]? Find(List<string[]> lines, int id) => lines.Skip(FirstRow).FirstOrDefault(line => line[0] == $"{id}");

    static string Blank(string kind) =>
        kind switch
        {
            "text" => "None",
            "bool" => "false",
            _ => "0",
        };

    /// <summary>Takes all changes back.</summary>
    public void Restore()
    {
        // The paths are saved and the edits cleared before reloading; otherwise Read would hand
        // out the edited text again.
        string[] paths = [.. edited.Keys];
        edited.Clear();
        Array.ForEach(paths, Reload);
    }

    /// <summary>
    /// Single throws unless exactly one table has this path, so a mistyped table name can't pass
    /// unnoticed.
    /// </summary>
    void Reload(string path) => Manager.All.Single(table => table.Path == path).Load();
}
