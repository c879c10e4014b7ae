using System.Diagnostics;
using System.Runtime.InteropServices;
using Kestrin.Studio;

namespace Kestrin;

/// <summary>
/// Runs the Studio as a process of its own. It needs several times the memory of the game, and only the end of a process gives
/// that back for certain. It ends with the game, however that ends: see <see cref="Attachment"/>.
/// </summary>
static class StudioProcess
{
    /// <summary>Waits for its end; true when it has done all its work. It tells mistakes itself, where the game would.</summary>
    /// <param name="command">As one would type it: "build", "--out", "out/content".</param>
    /// <param name="told">Gets each line that it prints.</param>
    public static bool Run(IEnumerable<string> command, Action<string> told)
    {
        using var studio = Start(command);
        while (studio.StandardOutput.ReadLine() is { } line)
            told(line);
        studio.WaitForExit();
        return studio.ExitCode == 0;
    }

    public static Process Start(IEnumerable<string> command) =>
        Process.Start(
            new ProcessStartInfo(DotNet, [typeof(ContentPipeline).Assembly.Location, .. command, Attachment.Option])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            }
        )!;

    /// <summary>The one that runs the game: it may have been started in other ways than by "dotnet", which then isn't in the path.</summary>
    static string DotNet =>
        Path.GetFullPath(
            Path.Combine(
                RuntimeEnvironment.GetRuntimeDirectory(),
                "../../..",
                OperatingSystem.IsWindows() ? "dotnet.exe" : "dotnet"
            )
        );
}
