using System.Globalization;
using Kestrin.Engine;
using Kestrin.Studio;
using Kestrin.Studio.Bundles;

namespace Kestrin;

/// <summary>
/// Finds the content: beside the program once that is installed; in a checkout the Studio's output, brought up to date first,
/// with the authored scenes over it so that a saved one shows at once. A player's game has only what it needs before the first
/// download; when it begins with a later scene, everything is at hand.
/// </summary>
sealed class ContentHome : IDisposable
{
    const string Mark = "Kestrin.slnx";

    /// <summary>Milliseconds. A quick look that finds nothing to do stays silent.</summary>
    const long Silence = 1500;

    /// <summary>Large pictures of the first two screens: decoded while the window opens, they delay them by half a second less.</summary>
    static readonly string[] shownFirst =
    [
        "atlas/kit.png",
        "atlas/logo.png",
        "textures/title/sky.png",
        "textures/title/clouds.png",
    ];

    static readonly string? checkout = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "content"))
        ? null
        : FindCheckout();

    readonly bool downloads,
        draws;
    readonly string settings;
    readonly Task building;
    readonly long start = Environment.TickCount64;
    LiveScenes? live;
    long next;

    /// <summary>The game's own texts are part of what is being built.</summary>
    (string English, string Korean) step = ("Checking the content", "게임 자료를 확인하고 있어요");

    /// <summary>How much of the step is done, from 0 to 1.</summary>
    float share;

    /// <summary>Begins to bring the content up to date.</summary>
    /// <param name="downloads">The game will fetch it from its server.</param>
    /// <param name="draws">There will be a window.</param>
    /// <param name="settings">The file with the secrets of the downloads; there may be none.</param>
    public ContentHome(bool downloads, bool draws, string settings)
    {
        this.downloads = downloads;
        this.draws = draws;
        this.settings = settings;
        building = Task.Run(() =>
        {
            if (checkout != null)
                Build();
            if (!draws || !downloads)
                return;
            foreach (var file in shownFirst.Select(name => Path.Combine(Output, name)).Where(File.Exists))
                Resources.Prepare(File.ReadAllBytes(file));
        });
    }

    /// <summary>The game lies on a player's computer: with nothing to build, and without what is downloaded.</summary>
    public static bool IsInstalled => checkout == null;

    static string Home => checkout == null ? AppContext.BaseDirectory : Path.Combine(checkout, "out");

    /// <summary>What the game loads.</summary>
    public static string Output => Path.Combine(Home, "content");

    /// <summary>The same as the server hands it out.</summary>
    public static string Downloads => Path.Combine(Home, "patch");

    /// <summary>For the window; nothing when the content lacks it.</summary>
    public static Picture? Icon =>
        Path.Combine(Output, "textures/title/icon.png") is var file && File.Exists(file)
            ? Picture.Decode(File.ReadAllBytes(file))
            : null;

    /// <summary>
    /// Tells a person who waits how far the build is, in the scene made for that. The seconds go on also where a step takes long.
    /// </summary>
    public void ShowState()
    {
        var waited = Environment.TickCount64 - start;
        if (waited < Silence || World.Find("state") == null)
            return;
        var isKorean = Device.Language == "Korean";
        Write("game", isKorean ? "케스트린" : "Kestrin");
        Write("state", isKorean ? $"{step.Korean} ({waited / 1000}초)" : $"{step.English} ({waited / 1000} s)");
        var groove = Line("groove");
        Line("done").Width = (int)(groove.Width * share);

        static void Write(string name, string text) => World.Find(name)!.Get<Label>()!.Text = text;

        static TextureWidget Line(string name)
        {
            var line = World.Find(name)!.Get<TextureWidget>()!;
            line.Picture = Picture.White;
            return line;
        }
    }

    public bool IsReady => building.IsCompleted;

    /// <summary>Authored scenes, which need no building.</summary>
    public void OpenScenes()
    {
        World.AddScenes(new SceneFiles());
        if (checkout != null)
            live = new LiveScenes(Path.Combine(checkout, "content"));
    }

    /// <summary>Everything else, once it is ready.</summary>
    public void Open()
    {
        building.Wait();
        Resources.Add(new FolderSource(Output, downloads ? [.. Installation.BeforeDownloads] : []));
    }

    public void Dispose() => live?.Dispose();

    void Build()
    {
        var authored = Path.Combine(checkout!, "content");
        if (!ContentPipeline.IsBuilt(authored, Output) && !RunStudio("build"))
            Log.Print("The game starts without what could not be built.\n");
        step = ("Preparing the downloads", "내려받을 자료를 준비하고 있어요");
        // A person who begins with a later scene comes to the downloads, too: with another language, or after a lost session.
        if ((downloads || draws) && !ContentPipeline.IsPacked(authored, Output, Downloads))
            RunStudio("pack");

        bool RunStudio(string command) =>
            StudioProcess.Run(
                [command, "--content", authored, "--out", Output, "--patch", Downloads, "--settings", settings],
                ShowProgress
            );
    }

    /// <summary>One line that the next one writes over; a line now and then where nobody watches.</summary>
    /// <param name="line">"12/3400 figures/ida"; the Studio says other things, too.</param>
    void ShowProgress(string line)
    {
        if (line.Split(' ')[0].Split('/') is not [var done, var total])
            return;
        var now = Environment.TickCount64;
        if (now - start < Silence || now < next && done != total)
            return;
        next = now + (Console.IsErrorRedirected ? 5000 : 100);
        share = float.Parse(done, CultureInfo.InvariantCulture) / float.Parse(total, CultureInfo.InvariantCulture);
        step = ($"Building the content: {done} of {total}", $"게임 자료를 만들고 있어요: {done} / {total}");
        Log.Print($"{step.English}{(Console.IsErrorRedirected || done == total ? '\n' : '\r')}");
    }

    static string? FindCheckout()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, Mark)))
                return folder.FullName;
        return null;
    }
}
