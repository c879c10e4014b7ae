using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using Kestrin.Studio;

namespace Kestrin.Desktop.Tests;

/// <summary>The game's own screens and server: a player who signed in, and a script that does what a person would.</summary>
public abstract class ScreenTest : IDisposable
{
    const string Name = "Ada";

    readonly ContentOnDemand content = Workshop.OnDemand(Checkout.Path("content"), Checkout.Path("out/content"));
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-screens-").FullName;
    LocalServer server;
    readonly List<string> errors = [];

    protected static ULocalPlayer Player => ULocalPlayer.Instance;

    protected ScreenTest()
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Begin();
        Log.Written += Note;
        server = Start(0);
        GameServers.Use($"{server.Address}");
    }

    LocalServer Start(int port) =>
        LocalServer.Start(
            new ServerOptions
            {
                Data = folder,
                Tables = new TableFolder(Checkout.Path("content/tables")),
                Random = new Random(7),
                ChatPause = TimeSpan.FromHours(1),
                Port = port,
            }
        );

    /// <summary>Gives back what starts it again at the same address.</summary>
    protected Action StopServer()
    {
        var port = server.Address.Port;
        server.Dispose();
        return () => server = Start(port);
    }

    void Begin()
    {
        World.Start();
        ULocalPlayer.Reset();
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        Resources.Add(content);
        Resources.Add(new FolderSource(Checkout.Path("content"), "scenes", "templates"));
        World.AddScenes(new SceneFiles());
        SceneTexts.Find = GameText.Find;
    }

    void Note(LogLine line)
    {
        if (line.Level == LogLevel.Error)
            errors.Add(line.Text);
    }

    /// <summary>Signs in and shows the scene.</summary>
    /// <param name="given">What the server's side gives the player beforehand.</param>
    protected void Open(string scene, Action<Call>? given = null)
    {
        if (given != null)
        {
            SignInTo("Preparing");
            OnServer(given);
        }
        SignInTo(scene);
    }

    static void SignInTo(string scene)
    {
        SignIn.Run(Name, scene);
        Until(() => World.Active?.Name == scene);
    }

    /// <summary>Lets frames pass in true time, for what comes from the server.</summary>
    protected static void Until(Func<bool> condition)
    {
        for (var end = DateTime.UtcNow.AddSeconds(30); !condition(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end);
            World.Step();
        }
    }

    /// <summary>The game ends and begins again; the server goes on.</summary>
    protected void Restart(string scene)
    {
        World.Quit();
        Begin();
        SignInTo(scene);
    }

    protected void OnServer(Action<Call> act) =>
        server.Game.Run(() => act(new Call(server.Game, server.Game.Store.FindAccount(Name)!)));

    /// <summary>Fails with the first line that does, and with every error in the log.</summary>
    protected void Play(string script)
    {
        Assert.Null(DriveScript.Play(script));
        Assert.Empty(errors);
    }

    public void Dispose()
    {
        SceneTexts.Find = null;
        Log.Written -= Note;
        World.Quit();
        content.Dispose();
        server.Dispose();
        Directory.Delete(folder, true);
        GC.SuppressFinalize(this);
    }
}
