using System.Collections;

namespace Kestrin.Data;

/// <summary>Where the tables' texts come from: a folder, the downloaded bundles, a test.</summary>
public interface ITableSource
{
    /// <summary>The text of a file such as "CSVTable/unit". Throws when there is none.</summary>
    string Read(string path);

    /// <summary>Work to wait for before the file can be read, if any.</summary>
    IEnumerator? Fetch(string path) => null;

    /// <summary>The file that a person opens to change the table.</summary>
    string FileOf(string path) => path;
}
