using System.Runtime.InteropServices;

namespace Kestrin;

/// <summary>
/// After a double click Windows opens a console for the game, which would stand beside its window and end the game when it is
/// closed. One that the game was typed into stays, for the answers.
/// </summary>
static partial class OwnConsole
{
    /// <summary>Before anything is written.</summary>
    public static void Close()
    {
        if (OperatingSystem.IsWindows() && GetConsoleProcessList(new uint[2], 2) == 1)
            FreeConsole();
    }

    /// <summary>How many programs use this console.</summary>
    [LibraryImport("kernel32")]
    private static partial uint GetConsoleProcessList(uint[] processes, uint length);

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool FreeConsole();
}
