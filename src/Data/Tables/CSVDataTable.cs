using RegionDataTable = System.Collections.Generic.Dictionary<int, Kestrin.Data.CSVData>;

namespace Kestrin.Data;

/// <summary>The rows of one table: the default ones by id, and apart from them those of single regions.</summary>
public abstract class CSVDataTable(string path, Type rowType, bool hasRegion)
{
    protected readonly Dictionary<int, CSVData> table = [];
    readonly Dictionary<string, RegionDataTable> regionDataTable = [];

    internal UGameTableManager Owner = null!;

    /// <summary>Folder and name of the file, without its ending; "{lang}" stands for the language.</summary>
    public string Path => path;

    public string fullPathName => path.Replace("{lang}", Owner.Language);

    /// <summary>False for tables whose regional rows never replace others.</summary>
    public bool IsOverlaid { get; init; } = true;

    public Type RowType => rowType;

    internal bool HasRegion => hasRegion;

    public int Count => table.Count;

    internal IEnumerable<CSVData> AllRows => table.Values.Concat(regionDataTable.Values.SelectMany(region => region.Values));

    /// <summary>Reads the file anew. Throws when it is missing or a line can't be read; the rows above that line stay.</summary>
    public void Load(List<TableMistake>? mistakes = null)
    {
        table.Clear();
        regionDataTable.Clear();
        var source = Owner.Source;
        var file = fullPathName;
        CSVParser.ParseToData(source.FileOf(file), source.Read(file), rowType, hasRegion, Add, mistakes);
    }

    bool Add(CSVData row)
    {
        row.Tables = Owner;
        var rows = table;
        if (row.regionKey != CSVParser.DefaultRegion && !regionDataTable.TryGetValue(row.regionKey, out rows))
            regionDataTable[row.regionKey] = rows = [];
        return rows.TryAdd(row.id, row);
    }

    public void UpdateRegionData(string inRegionKey, bool inIsRemoveRegionData = false)
    {
        if (regionDataTable.TryGetValue(inRegionKey, out var region))
            foreach (var (id, row) in region)
                table[id] = row;
        if (inIsRemoveRegionData)
            regionDataTable.Clear();
    }
}

public sealed class CSVDataTable<T>(string path) : CSVDataTable(path, typeof(T), !new T().IsIgnoreRegionKey)
    where T : CSVData, new()
{
    /// <summary>In the file's order.</summary>
    public IEnumerable<T> Rows => table.Values.Cast<T>();

    public T? GetData(int id) => id > 0 && table.TryGetValue(id, out var row) ? (T)row : null;

    /// <summary>A new list of all rows in the file's order.</summary>
    public List<T> GetAllDatas()
    {
        var rows = new List<T>(table.Count);
        foreach (var row in table.Values)
            rows.Add((T)row);
        return rows;
    }
}
