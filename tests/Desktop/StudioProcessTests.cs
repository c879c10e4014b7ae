/*
 * Runs the studio's build as a process of its own and checks its progress lines, its result and
 * its end.
 */
namespace Kestrin.Desktop.Tests;

public sealed class StudioProcessTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-studio-").FullName;

    string[] Command => ["build", "--only", "config", "--content", Checkout.Path("content"), "--out", folder];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void ItTellsItsStepsAndWhetherAllWentWell()
    {
        var lines = new List<string>();
        Assert.True(StudioProcess.Run(Command, lines.Add));
        var built = Directory.GetFiles(Path.Combine(folder, "ConfigAsset"));
        // One step per built file: with five files, a line must start with "5/5 ".
        Assert.Contains(lines, line => line.StartsWith($"{built.Length}/{built.Length} "));

        // A directory in the file's place can't be overwritten, so the build must fail.
        File.Delete(built[0]);
        Directory.CreateDirectory(built[0]);
        Assert.False(StudioProcess.Run(Command, _ => { }));
    }

    [Fact]
    public void ItEndsWithTheGame()
    {
        // While somebody else builds, it waits for minutes.
        using var turn = new FileStream(Path.Combine(folder, ".lock"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        using var studio = StudioProcess.Start(Command);
        Assert.False(studio.WaitForExit(TimeSpan.FromSeconds(2)));
        // The lock is still held, so only the closed input can end the process.
        studio.StandardInput.Close();
        Assert.True(studio.WaitForExit(TimeSpan.FromSeconds(30)));
    }
}
