namespace Kestrin.Data.Tests;

/// <summary>The game's authored tables.</summary>
static class Content
{
    /// <summary>All tables as the game has them, in English.</summary>
    public static readonly UGameTableManager Tables = Load();

    public static ITableSource Source => new TableFolder(Checkout.Path("content/tables"));

    /// <summary>A table's first line with some of its fields changed.</summary>
    public static string Line(string file, params (string Column, object Value)[] changes)
    {
        var lines = Source.Read(file).Split('\n');
        var names = lines[0].TrimEnd().Split(';');
        var fields = lines[2].TrimEnd().Split(';');
        foreach (var (column, value) in changes)
            fields[Array.FindIndex(names, name => name.StartsWith(column))] = value.ToString()!;
        return string.Join(';', fields);
    }

    static UGameTableManager Load()
    {
        var tables = new UGameTableManager(Source);
        Assert.True(tables.LoadFullCSV());
        return tables;
    }
}

/// <summary>The tables of another source with some files written anew. Without another source the rest is empty.</summary>
sealed class Edited(ITableSource? rest = null) : ITableSource
{
    readonly Dictionary<string, string> files = [];

    public string this[string path]
    {
        get => files.TryGetValue(path, out var text) ? text : rest?.Read(path) ?? "\n";
        set => files[path] = value;
    }

    public string Read(string path) => this[path];

    /// <summary>Tables with these lines in one file and nothing else.</summary>
    public static UGameTableManager With(string path, params string[] lines)
    {
        var tables = new UGameTableManager(new Edited { [path] = "names\nkinds\n" + string.Join('\n', lines) });
        tables.LoadFullCSV();
        return tables;
    }
}
