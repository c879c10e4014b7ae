/*
 * Turns the parsed options into one run of the game and its exit code. Run checks what the options
 * need from the disk, sets global state such as storfolder, languages and server, and calls Play,
 * with a window through PlayInWindow. Play starts the world and steps it until GoesOn returns
 * false or the world quits. GoesOn calls Begin once, when the content is ready or nobody watches,
 * and Begin loads the first scene or signs in. The own server starts only when GameServers calls
 * StartServer back, and Run disposes it and the content after play.
 */
using System.Diagnostics;
using System.Net.Sockets;
using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin;

/// <summary>Runs the game, in a window or without one, by hand or by a script.</summary>
sealed class Game(Options options)
{
    /// <summary>
    /// Begin loads FirstScene when neither scene nor account is given; Play loads WaitingScene
    /// before that, unless the content is installed.
    /// </summary>
    const string FirstScene = "Logo",
        WaitingScene = "Preparing";

    readonly ContentHome content = new(options.IsNormalStart, draws: !options.Headless, options.SettingsFile);
    readonly StageRun? battle = options.Stage is { } stage ? new(stage, options.PlaysAlone) : null;
    /// <summary>
    /// Set only by StartServer. If it is still null after GameServers.Gate was read, the run uses
    /// another server, and accounts can't be prepared on it.
    /// </summary>
    LocalServer? server;

    /// <summary>An option asks for what the tables don't hold.</summary>
    bool isRefused;

    /// <summary>
    /// Gives the exit code: 2 when an option can't be met, 1 when the run failed, otherwise 0.
    /// </summary>
    public int Run()
    {
        // Checked this early because Play reads the script only after the world has started.
        if (options.Drive != null && !File.Exists(options.Drive))
        {
            Console.Error.WriteLine($"There is no file {options.Drive}.");
            return 2;
        }
        if (ContentHome.IsInstalled && !options.IsNormalStart)
        {
            Console.Error.WriteLine(
                "--scene and --account need the game's source: here the content is downloaded after the title."
            );
            return 2;
        }
        if (options.PrintsLog)
            Log.Printed = LogLevel.Info;
        Storage.Use(options.DataFolder);
        NetworkTime.Host = GameSettings.Current.timeServer;
        Device.Languages = ["English", "Korean"];
        // The command line goes before the settings, and an empty setting counts as none, which
        // leaves the own server.
        if ((options.Server ?? GameSettings.Current.gameServer) is { Length: > 0 } given)
        {
            GameServers.Use(given);
            // The prefix makes host and port readable as an address. For localhost:7000 it is
            // loopback, so the device counts as connected even without a network.
            if (Uri.TryCreate($"http://{given}", UriKind.Absolute, out var address) && address.IsLoopback)
                PlayWithoutNetwork();
        }
        else
            GameServers.Use(StartServer);
        try
        {
            return options.Headless ? Play(null) : PlayInWindow();
        }
        catch (PlatformNotSupportedException e)
        {
            Console.Error.WriteLine($"{e.Message} With --headless the game runs without one.");
            return 1;
        }
        catch (IOException e) when (options.Account != null && server == null)
        {
            // Without the title there is no dialog to say it.
            Console.Error.WriteLine(e.Message);
            return 1;
        }
        finally
        {
            server?.Dispose();
            content.Dispose();
        }
    }

    /// <summary>The step "size 1024x768" of a drive script: the window's shape changes while something is open.</summary>
    static IEnumerable<string> Resize(Window? window, string text)
    {
        // As an iterator this runs only when its steps are taken, so a bad size throws then.
        // 1024x768 splits into two parts; 1024x768x2 gives three and is refused.
        if (
            text.Split('x') is not [var across, var up]
            || !int.TryParse(across, out var width)
            || !int.TryParse(up, out var height)
        )
            throw new FormatException($"'{text}' is no size like 1024x768");
        if (window != null)
            window.Size = (width, height);
        else
            Graphics.FitTo(width, height);
        yield return "sleep 0.2";
    }

    /// <summary>Plays on a server of its own, which only this machine reaches.</summary>
    string StartServer()
    {
        server = LocalServer.Start(
            new ServerOptions
            {
                Data = Path.Combine(Storage.DataFolder, "server"),
                Tables = new TableFolder(ContentHome.Output),
                Language = (options.Language ?? Device.Language).ToLowerInvariant(),
                PlayersLanguage = () => UGameTableManager.Instance.Language,
                Content = ContentHome.Downloads,
                UnpackedContent = options.IsNormalStart ? null : ContentHome.Output,
                Time = new ServerClock(followsFrames: options.IsUnwatched),
            }
        );
        if (!options.IsUnwatched)
            server.Game.Rehearse();
        PlayWithoutNetwork();
        return server.Address.ToString();
    }

    /// <summary>Nothing beyond this machine is needed.</summary>
    static void PlayWithoutNetwork() => Device.Network = Reachability.ReachableViaLocalAreaNetwork;

    void SignInAs(string account)
    {
        if (options.Language is { } language)
            SignIn.ChooseLanguage(language);
        // Asking for the address starts the game's own server.
        var gate = GameServers.Gate;
        // Fails with an IOException, which Run turns into a message and status 1, since an account
        // is given and server is null.
        if (server == null)
            Reach(gate);
        // Only the loaded tables know which stages exist, so Options.Check can't decide this.
        // Device.Quit ends the loop, and isRefused makes Play return 2.
        if (server != null && options.Progress is { } last && AdventureRules.StepOf(server.Game.Tables, last) == 0)
        {
            Console.Error.WriteLine($"--progress needs a stage of the adventure, and {last} is none");
            isRefused = true;
            Device.Quit();
            return;
        }
        // A tutorial by itself picks the progress it needs, if any stage comes before it. With
        // --progress, --scene or --stage the next branch decides instead: CreateAccount runs
        // inside its condition, and a false result only warns before the sign-in goes on.
        if (server != null && options is { Tutorial: { } taught, Progress: null, Scene: null, Stage: null })
        {
            if (TutorialRun.StageBefore(server.Game.Tables, taught) is { } before)
                HeadStart.CreateAccount(server.Game, account, before);
        }
        else if (
            options.Progress is { } stage
            && (server == null || !HeadStart.CreateAccount(server.Game, account, stage, options.Stock))
        )
            Log.Warn($"--progress changes nothing: {account} is no new account on the game's own server");
        // The first match decides where the player lands: the battle, the tutorial, the scene,
        // then the lobby.
        if (battle != null)
            SignIn.Run(account, battle.Enter, options.Tutorial);
        else if (options is { Tutorial: { } tutorial, Scene: null })
            SignIn.Run(account, () => TutorialRun.Begin(tutorial), tutorial);
        else if (options.Scene is { } scene)
            SignIn.Run(account, scene, options.Tutorial);
        else
            SignIn.Run(account, SignIn.EnterLobby, options.Tutorial);
    }

    /// <summary>Without the title nothing could tell that another server is down: its dialogs come with the first screen.</summary>
    static void Reach(string address)
    {
        var place = new Uri($"http://{address}");
        using var link = new Socket(SocketType.Stream, ProtocolType.Tcp);
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(10));
        try
        {
            // Wait wraps both a refused connection and the cancellation after ten seconds in an
            // AggregateException, so one catch covers both.
            link.ConnectAsync(place.Host, place.Port, patience.Token).AsTask().Wait();
        }
        catch (AggregateException e)
        {
            throw new IOException($"The server {address} can't be reached.", e);
        }
    }

    /// <summary>
    /// The window is disposed when Play returns, before Run disposes the server and the content.
    /// </summary>
    int PlayInWindow()
    {
        using var window = new Window("Kestrin", options.Size.Width, options.Size.Height);
        Device.ShowPage = page => Process.Start(new ProcessStartInfo(page) { UseShellExecute = true })?.Dispose();
        return Play(window);
    }

    int Play(Window? window)
    {
        Graphics.FitTo(options.Size.Width, options.Size.Height);
        // A run starts at the fixed default time only with a seed and nobody watching. With --seed
        // 5 in an ordinary window the seed is fixed, but the time is still the present.
        World.Start(
            new WorldSettings
            {
                Repeatable = options.IsUnwatched,
                Seed = options.Seed ?? Environment.TickCount,
                StartsAt = options.Seed != null && options.IsUnwatched ? new WorldSettings().StartsAt : DateTime.UtcNow,
            }
        );
        SceneTexts.Find = id =>
        {
            // A scene by itself has no start that loads the texts.
            if (options.Scene != null)
                UGameTableManager.Instance.LoadFullCSV();
            return GameText.Find(id);
        };
        using var endRequests = new EndRequests(Device.Quit);
        // The constructor hooks itself into the world's stages and the window. Without --stats
        // this is null, and the script's Reached call does nothing.
        var stats = options.Stats ? new FrameStats(window, battle) : null;
        content.OpenScenes();
        using var errors = new ErrorWatch();
        var drive =
            options.Drive == null
                ? null
                : new DriveScript(File.ReadAllText(options.Drive), errors)
                {
                    DrawsOnDemand = options.Quick,
                    Guides = new Dictionary<string, Func<string, IEnumerable<string>>>
                    {
                        ["follow"] = TutorialFollower.Follow,
                        ["size"] = size => Resize(window, size),
                    },
                    Reached = button => stats?.NoteAnswer(button),
                };
        // Scripts start as a player does, so that they meet the same faults; they begin when the content is there.
        var isWaiting = true;
        // What is installed needs no building, and so no scene that tells how far it is.
        if (!ContentHome.IsInstalled)
            World.Load(WaitingScene);
        try
        {
            // Options.Check guarantees a script for --quick, so drive isn't null here. With
            // --headless as well there is no window, and the last branch runs.
            if (window != null && options.Quick)
                window.RunUnwatched(() => drive!.AwaitsPicture, GoesOn);
            else if (window != null)
                window.Run(GoesOn);
            else
                do World.Step();
                while (!World.IsQuitting && GoesOn());
        }
        finally
        {
            // Also runs when a step throws, and before errors and endRequests are disposed.
            World.Quit();
        }
        if (isRefused)
            return 2;
        if (stats != null)
            Console.WriteLine(stats);
        // Without a script, logged errors count only for a battle that plays alone; a person's run
        // returns 0 in spite of them.
        if (drive == null)
            return battle != null && options.PlaysAlone && errors.Verdict != null ? 1 : 0;
        // The script's own error is named first, then what the log caught, and last a game that
        // quit with steps left.
        var failure = drive.Error ?? errors.Verdict ?? (drive.IsDone ? null : "the game ended before the script did");
        if (failure != null)
            Console.Error.WriteLine($"{options.Drive}, {failure}");
        return failure == null ? 0 : 1;

        // Clears isWaiting first, so that it runs once. The content is opened before the icon and
        // tables are used, and the table manager is set before a server can ask it for the
        // player's language.
        void Begin()
        {
            isWaiting = false;
            content.Open();
            if (window != null && ContentHome.Icon is { } icon)
                window.SetIcon(icon);
            UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
            // The game's own server needs a moment, in which the logo can play.
            if (options.IsNormalStart)
                GameServers.Start();
            if (options.Account == null)
                World.Load(options.Scene ?? FirstScene);
            else
                SignInAs(options.Account);
        }

        // Asked between steps whether the run continues; false ends the loop.
        bool GoesOn()
        {
            // Without a window nobody watches the wait, and a run stays repeatable when no frames pass in it.
            if (isWaiting && (content.IsReady || options.IsUnwatched))
                Begin();
            else if (isWaiting)
                content.ShowState();
            // Set anew each time, so that a frame rate changed during play takes effect.
            if (window != null)
                window.StepsPerSecond = Device.TargetFrameRate;
            battle?.Watch();
            if (options.PlaysAlone && battle is { IsOver: true })
                return false;
            // The script stands still while the content is awaited. Without a script the
            // comparison is null != true, which holds, so the run lasts until the world quits.
            return isWaiting || drive?.Frame() != true;
        }
    }
}
