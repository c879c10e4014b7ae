/*
 * Runs the game as a program of its own from a folder in the system's temporary place, as a player
 * would. The constructor packs the content and lays it out there with the program, anew for each
 * test, and Dispose removes it. Run starts that copy and returns its exit status and what it wrote
 * to the error stream, so a good run is 0 and an empty text. One test plays on its own, the other
 * against a server started from a copied source.
 */
using System.Diagnostics;
using Kestrin.Studio;
using Kestrin.Studio.Bundles;

namespace Kestrin.Desktop.Tests;

/// <summary>The game as ./package lays it out for players: the program and its content, with no checkout around them.</summary>
public sealed class InstalledGameTests : IDisposable
{
    /// <summary>Blanks and Korean letters, as in many players' folders.</summary>
    readonly string folder = Path.Combine(Directory.CreateTempSubdirectory("kestrin-installed-").FullName, "내 게임 Kestrin");

    /// <summary>
    /// Only the file's name comes from the loaded assembly; the path leads to the copy.
    /// </summary>
    string Program => Path.Combine(folder, Path.GetFileName(typeof(Game).Assembly.Location));

    public InstalledGameTests()
    {
        // Read for what it does, not for its value, before the content is packed.
        _ = BuiltContent.Files;
        var (content, patch) = (Checkout.Path("out/content"), Checkout.Path("out/patch"));
        ContentPipeline.Pack(Checkout.Path("content"), content, patch);
        // This has to come before the program's files: only the parent folder exists so far, and
        // File.Copy makes none. It doesn't overwrite either, so a name found in both would throw.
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

    /// <summary>
    /// Somebody starts the server by itself, in a copy of the source where nobody has played, and keeps secrets of their own.
    /// </summary>
    [Fact]
    public void APlayerFromElsewhereComesToTheLobbyOfAFreshServer()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "./serve is a script for a shell.");
        var home = Path.GetDirectoryName(folder)!;
        var copy = Path.Combine(home, "source");
        // What the other tests have built saves minutes; the downloads aren't there yet.
        CopySource(Checkout.Root, copy);
        // CopySource leaves out every folder named "out", so the built content is copied by
        // itself.
        CopySource(Checkout.Path("out/content"), Path.Combine(copy, "out/content"));
        // Server and player get the same phrase, each in the folder that it is told to use below.
        foreach (var data in (string[])["server/Kestrin", "player"])
            File.WriteAllText(
                Path.Combine(Directory.CreateDirectory(Path.Combine(home, data)).FullName, "settings.json"),
                """{"bundleKeyPhrase":"a phrase of their own"}"""
            );

        // Port 0 lets the system choose a free one, so the address has to be read from the output.
        var info = new ProcessStartInfo(Path.Combine(copy, "serve"), ["--port", "0"]) { RedirectStandardOutput = true };
        info.Environment["XDG_DATA_HOME"] = Path.Combine(home, "server");
        using var server = Process.Start(info)!;
        try
        {
            const string Address = "Listening on ";
            string? line;
            // Skips other lines. When the server ends early the line is null, which also ends the
            // loop and fails the check below.
            do line = server.StandardOutput.ReadLine();
            while (line?.StartsWith(Address) == false);
            Assert.NotNull(line);
            var script = Checkout.Path("tests/drive/first-start.drive");
            var player = Path.Combine(home, "player");
            Assert.Equal(
                (0, ""),
                Run("--headless", "--seed", "1", "--data", player, "--server", line[Address.Length..], "--drive", script)
            );
        }
        finally
        {
            // The script may have started further processes, and disposing of a Process stops
            // none. They must be gone before Dispose deletes their folder.
            server.Kill(entireProcessTree: true);
            server.WaitForExit();
        }
    }

    /// <summary>Without what is built in it.</summary>
    static void CopySource(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
        foreach (
            var part in Directory
                .GetDirectories(from)
                .Where(part => Path.GetFileName(part) is not ("bin" or "obj" or "out" or ".git"))
        )
            CopySource(part, Path.Combine(to, Path.GetFileName(part)));
    }

    (int Status, string Said) Run(params string[] arguments)
    {
        // The working directory lies outside the checkout, so paths in the arguments have to be
        // absolute.
        var info = new ProcessStartInfo("dotnet", [Program, .. arguments])
        {
            RedirectStandardError = true,
            WorkingDirectory = Path.GetTempPath(),
        };
        using var game = Process.Start(info)!;
        // Read to the end before waiting: a child that fills the pipe would otherwise never exit.
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        return (game.ExitCode, said);
    }

    /// <summary>
    /// The parent goes, since the source copy and both data folders lie beside the game's folder.
    /// </summary>
    public void Dispose() => Directory.Delete(Path.GetDirectoryName(folder)!, recursive: true);
}
