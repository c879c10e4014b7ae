using Kestrin.Client;
using Kestrin.Client.Tests;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>Plays the normal start through the game's own scenes: title, download, name, lobby.</summary>
public sealed class StartTests : GameTest
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-start-").FullName;
    readonly ContentFixture downloads = new();
    readonly LocalServer server;

    public StartTests()
    {
        Storage.Use(folder);
        Device.Network = Reachability.ReachableViaLocalAreaNetwork;
        // Everything is at hand but for one small bundle.
        downloads.AlsoListed = [.. "linnet rook pipit unit_701 unit_711 unit_721".Split(' ').Select(name => $"figures/{name}")];
        downloads.Publish("1.0.0", ("outgameres.bundle", "downloaded"));
        server = LocalServer.Start(
            new ServerOptions
            {
                Time = new ServerClock(followsFrames: true),
                Data = Path.Combine(folder, "server"),
                Tables = new TableFolder(Checkout.Path("content/tables")),
            }
        );
        GameServers.Use($"{server.Address}");
    }

    void Start()
    {
        StartWorld();
        World.Load("Logo");
    }

    [Fact]
    public void ThePlayerReachesTheLobbyAndIsAskedForDownloadsOnlyOnce()
    {
        Start();
        PlayFile("first-start.drive");
        // The session ends: back to the title, and in again.
        AWebClientModule.instance!.GotoLogin();
        PlayFile("second-start.drive");
        Start();
        PlayFile("second-start.drive");
    }

    [Fact]
    public void AnotherLanguageHoldsFromTheNextTitleOn()
    {
        Start();
        PlayFile("first-start.drive");
        PlayFile("language.drive");
        PlayFile("second-start.drive");
        ExpectKorean();
        Start();
        PlayFile("second-start.drive");
        ExpectKorean();

        static void ExpectKorean() => Assert.Equal("우편", UGameTableManager.Instance.GetGameStringTableText(280));
    }

    protected override void CleanUp()
    {
        server.Dispose();
        downloads.Dispose();
        base.CleanUp();
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Directory.Delete(folder, recursive: true);
    }
}
