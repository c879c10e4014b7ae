using System.Diagnostics;
using Kestrin.Studio;
using Kestrin.Studio.Bundles;

namespace Kestrin.Desktop.Tests;

/// <summary>The game as ./package lays it out for players: the program and its content, with no checkout around them.</summary>
public sealed class InstalledGameTests : IDisposable
{
    /// <summary>Blanks and Korean letters, as in many players' folders.</summary>
    readonly string folder = Path.Combine(Directory.CreateTempSubdirectory("kestrin-installed-").FullName, "내 게임 Kestrin");

    string Program => Path.Combine(folder, Path.GetFileName(typeof(Game).Assembly.Location));

    public InstalledGameTests()
    {
        _ = BuiltContent.Files;
        var (content, patch) = (Checkout.Path("out/content"), Checkout.Path("out/patch"));
        ContentPipeline.Pack(Checkout.Path("content"), content, patch);
        Installation.Copy(content, patch, folder);
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
    }

    [Fact]
    public void ANewPlayerComesToTheLobby()
    {
        var script = Checkout.Path("tests/drive/first-start.drive");
        Assert.Equal((0, ""), Run("--headless", "--seed", "1", "--data", Path.Combine(folder, "data"), "--drive", script));
        // These begin without the downloads.
        var (status, said) = Run("--headless", "--account", "Ada");
        Assert.Equal(2, status);
        Assert.StartsWith("--scene and --account need", said);
    }

    (int Status, string Said) Run(params string[] arguments)
    {
        var info = new ProcessStartInfo("dotnet", [Program, .. arguments])
        {
            RedirectStandardError = true,
            WorkingDirectory = Path.GetTempPath(),
        };
        using var game = Process.Start(info)!;
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        return (game.ExitCode, said);
    }

    public void Dispose() => Directory.Delete(Path.GetDirectoryName(folder)!, recursive: true);
}
