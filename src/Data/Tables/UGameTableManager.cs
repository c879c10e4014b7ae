using System.Collections;
using System.Reflection;
using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>
/// Owns every table. The launcher's few come first, from what the game is installed with; the others when their files are there.
/// </summary>
public sealed partial class UGameTableManager
{
    public const int INVALID_TABLE_ID = 0;
    public const string INVALID_STRING = "None";
    const string launcherTablePath = "Table/";

    readonly CSVDataTable[] tables;
    readonly Dictionary<int, List<UTable_ContentsStatistics>> contentsStatisticsGroup = [];

    public UGameTableManager(ITableSource source)
    {
        Source = source;
        tables =
        [
            .. RowShape
                .InOrder(GetType().GetFields(BindingFlags.NonPublic | BindingFlags.Instance))
                .Select(field => field.GetValue(this))
                .OfType<CSVDataTable>(),
        ];
        foreach (var table in tables)
            table.Owner = this;
    }

    /// <summary>The tables of the running game.</summary>
    public static UGameTableManager Instance { get; set; } = new(new NoTables());

    public ITableSource Source { get; }

    /// <summary>Language of the texts, in lower case like the files. Loaded texts stay until <see cref="Reset"/>.</summary>
    public string Language
    {
        get;
        set => field = value.ToLowerInvariant();
    } = "english";

    public bool bLoadLauncherCompleted { get; private set; }
    public bool bLoadDefaultCompleted { get; private set; }

    /// <summary>All tables in the order in which they are loaded.</summary>
    public IReadOnlyList<CSVDataTable> All => tables;

    IEnumerable<CSVDataTable> LauncherTables => tables.Where(table => table.Path.StartsWith(launcherTablePath));
    IEnumerable<CSVDataTable> BundleTables => tables.Where(table => !table.Path.StartsWith(launcherTablePath));

    /// <summary>The launcher's tables, before any download.</summary>
    public bool LoadLauncherCSV() =>
        bLoadLauncherCompleted = bLoadLauncherCompleted || Load(LauncherTables, nameof(LoadLauncherCSV));

    /// <summary>
    /// All tables. A table that can't be read ends the load: those behind it keep what they held. The next call starts anew.
    /// </summary>
    public bool LoadFullCSV()
    {
        if (!LoadLauncherCSV() || bLoadDefaultCompleted)
            return bLoadDefaultCompleted;
        contentsStatisticsGroup.Clear();
        return bLoadDefaultCompleted = Load(BundleTables, nameof(LoadFullCSV));
    }

    /// <summary>
    /// Fetches the files one by one, then loads them. A task; whether all went well tells <see cref="bLoadDefaultCompleted"/>.
    /// </summary>
    public IEnumerator LoadTableToAssetBundle()
    {
        foreach (var table in BundleTables)
            if (Source.Fetch(table.fullPathName) is { } work)
                yield return work;
        LoadFullCSV();
    }

    /// <summary>Lays the rows of a region over the default ones.</summary>
    public void UpdateRegionData(string region)
    {
        foreach (var table in tables.Where(table => table.IsOverlaid))
            table.UpdateRegionData(region.ToLowerInvariant());
    }

    /// <summary>Forgets all rows of the running game, when it goes back to the login.</summary>
    public static void Reset() => Instance = new UGameTableManager(Instance.Source) { Language = Instance.Language };

    static bool Load(IEnumerable<CSVDataTable> tables, string phase)
    {
        try
        {
            foreach (var table in tables)
                table.Load();
            return true;
        }
        catch (Exception e) when (e is FormatException or IOException)
        {
            Log.Error($"Class UGameTableManager - {phase}() {e.Message}");
            return false;
        }
    }

    sealed class NoTables : ITableSource
    {
        public string Read(string path) => throw new FileNotFoundException($"No source of tables is set; {path} is missing.");
    }
}
