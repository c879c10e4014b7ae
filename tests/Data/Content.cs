namespace Kestrin.Data.Tests;

/// <summary>The game's authored content, found from the folder in which the tests run.</summary>
static class Content
{
    public static readonly string Folder = Find();

    static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (Directory.Exists(Path.Combine(folder, "content", "tables"))) return Path.Combine(folder, "content");
        throw new DirectoryNotFoundException("No content folder above " + AppContext.BaseDirectory);
    }
}
