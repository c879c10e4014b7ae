using Kestrin.Client;
using Kestrin.Client.Tests;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using Kestrin.Studio;

namespace Kestrin.Desktop.Tests;

/// <summary>Walks the whole way into the game, through its own scenes: title, download, name, lobby.</summary>
public sealed class StartTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-start-").FullName;
    readonly ContentOnDemand content = Workshop.OnDemand(Checkout.Path("content"), Checkout.Path("out/content"));
    readonly ContentFixture downloads = new();
    readonly LocalServer server;

    public StartTests()
    {
        Storage.Use(folder);
        Device.Network = Reachability.ReachableViaLocalAreaNetwork;
        // Everything is at hand but for one small bundle.
        downloads.Publish("1.0.0", ("outgameres.bundle", "downloaded"));
        server = LocalServer.Start(
            new ServerOptions { Data = Path.Combine(folder, "server"), Tables = new TableFolder(Checkout.Path("content/tables")) }
        );
        GameServers.Use($"{server.Address}");
    }

    static void Play(string script) => Assert.Null(DriveScript.Play(File.ReadAllText(Checkout.Path($"tests/drive/{script}"))));

    void Start()
    {
        World.Start();
        Resources.Add(content);
        Resources.Add(new FolderSource(Checkout.Path("content"), "scenes", "templates"));
        World.AddScenes(new SceneFiles());
        SceneTexts.Find = GameText.Find;
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        World.Load("Logo");
    }

    [Fact]
    public void ThePlayerReachesTheLobbyAndIsAskedForDownloadsOnlyOnce()
    {
        Start();
        Play("first-start.drive");
        // The session ends: back to the title, and in again.
        AWebClientModule.instance!.GotoLogin();
        Play("second-start.drive");
        Start();
        Play("second-start.drive");
    }

    [Fact]
    public void AnotherLanguageHoldsFromTheNextTitleOn()
    {
        Start();
        Play("first-start.drive");
        Play("language.drive");
        Play("second-start.drive");
        ExpectKorean();
        Start();
        Play("second-start.drive");
        ExpectKorean();

        static void ExpectKorean() => Assert.Equal("우편", UGameTableManager.Instance.GetGameStringTableText(280));
    }

    public void Dispose()
    {
        World.Quit();
        SceneTexts.Find = null;
        server.Dispose();
        downloads.Dispose();
        content.Dispose();
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Directory.Delete(folder, recursive: true);
    }
}
