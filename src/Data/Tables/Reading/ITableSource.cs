using System.Collections;

namespace Kestrin.Data;

/// <summary>Where the tables' texts come from: a folder, the downloaded bundles, a test.</summary>
public interface ITableSource
{
    /// <summary>The text of a file such as "CSVTable/unit". Throws when there is none.</summary>
    string Read(string path);

    /// <summary>Work to wait for before the file can be read, if any.</summary>
    IEnumerator? Fetch(string path) => null;
}

/// <summary>Tables as files in a folder.</summary>
public sealed class TableFolder(string folder) : ITableSource
{
    public string Read(string path) => File.ReadAllText(Path.Combine(folder, path + ".csv"));
}
