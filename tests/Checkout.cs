/*
 * Climbs from the folder of the running program until a parent holds Kestrin.slnx, once for the
 * process, and joins names onto the folder found.
 */
namespace Kestrin.Tests;

/// <summary>Where the files of this checkout lie.</summary>
static class Checkout
{
    public static string Root { get; } = Find();

    public static string Path(string file) => System.IO.Path.Combine(Root, file);

    static string Find()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(System.IO.Path.Combine(folder.FullName, "Kestrin.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
