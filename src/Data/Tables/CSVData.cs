using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>
/// A row of a table. After the id and the region key its public fields are the file's columns, in the file's order; what a row
/// works out from them is a property or a method.
/// </summary>
public abstract class CSVData
{
    public int id;
    public string regionKey = CSVParser.DefaultRegion;

    /// <summary>Line of the file, from 1.</summary>
    internal int Line;

    /// <summary>Where the row finds the texts and rows that it names.</summary>
    public UGameTableManager Tables { get; set; } = null!;

    /// <summary>True for the tables whose second column is data already.</summary>
    public virtual bool IsIgnoreRegionKey => false;

    /// <summary>Called once when all columns are read.</summary>
    public virtual void AfterParse() { }

    /// <summary>Adds the assets that the row names, itself or through other rows.</summary>
    public virtual void CollectionAssetData(List<FAssetInfo> assets) { }

    /// <summary>Loads ahead what must be in memory when the row is used.</summary>
    public virtual void PreLoad() { }

    /// <summary>What is wrong with the row beyond its single columns; asked by <see cref="TableCheck"/>.</summary>
    internal virtual string? Mistake() => null;

    /// <summary>A mistake when a range is empty or doesn't begin where the one before it ends.</summary>
    protected static string? Gap(int from, int to, int? before) =>
        to < from ? $"{from} to {to} is empty"
        : before + 1 != from && before != null ? $"{from} doesn't follow {before}"
        : null;

    public override string ToString() => $"ID:{id} / ";

    protected static void AddAssetData(EGameAssetType type, List<FAssetInfo> assets, params ReadOnlySpan<string> paths)
    {
        foreach (var path in paths)
            if (!CellText.IsNone(path))
                assets.Add(new FAssetInfo(path, type));
    }

    /// <summary>The assets of other rows; ids without a row are passed over.</summary>
    protected static void Collect(List<FAssetInfo> assets, Func<int, CSVData?> find, params ReadOnlySpan<int> ids)
    {
        foreach (var id in ids)
            find(id)?.CollectionAssetData(assets);
    }

    protected string GameText(int text) => Tables.GetGameStringTableText(text);

    /// <summary>Puts values into a text's places {0}, {1} ...; a text that asks for more stays as it is.</summary>
    protected string Fill(string text, params object[] values)
    {
        try
        {
            return string.Format(text, values);
        }
        catch (FormatException)
        {
            Log.Error($"{GetType().Name} {id}: '{text}' can't be filled with {values.Length} values");
            return text;
        }
    }

    /// <summary>The value with this number, from 1; 0 or nothing outside.</summary>
    protected static T? Pick<T>(int number, params ReadOnlySpan<T> values) =>
        number >= 1 && number <= values.Length ? values[number - 1] : default;

    /// <summary>The number of the first place with this value, from 1; 0 when there is none.</summary>
    protected static int PlaceOf(int value, params ReadOnlySpan<int> places) => places.IndexOf(value) + 1;

    protected static List<int> Used(params ReadOnlySpan<int> places)
    {
        var used = new List<int>(places.Length);
        foreach (var value in places)
            if (value != 0)
                used.Add(value);
        return used;
    }
}

/// <summary>An asset to load before it is needed.</summary>
public sealed record FAssetInfo(string assetPath, EGameAssetType assetType);
