using System.Collections.Concurrent;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Tests;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Tests;

/// <summary>The account with which a random player begins; seeds take them in turn.</summary>
enum RandomAccount
{
    New,
    Advanced,
    GuildMember,
    GuildMaster,
}

/// <param name="Before">The last things that the player and the line did.</param>
sealed record Finding(string Fault, string[] Before)
{
    public override string ToString() => $"{Fault}\n  after:\n    {string.Join("\n    ", Before)}";
}

/// <summary>
/// Plays the game at random on a bad line, and notes what must never happen: a logged error, a screen that takes no input, a
/// wait without end, an account on which client and server disagree. All its times are simulated seconds.
/// </summary>
sealed class RandomPlayer : IDisposable
{
    const double FrameTime = 1 / 30.0;

    /// <summary>The wait indicator gives up by itself after 30 seconds.</summary>
    const double LongestWait = 29;

    /// <summary>How long the same things may be all that can be clicked.</summary>
    const double LongestStandstill = 240;

    /// <summary>Some screens book a gain only when their animation has shown it.</summary>
    const double LongestDisagreement = 12;

    const int KeptSteps = 40;

    /// <summary>The lobby's buttons behind which most of the game lies.</summary>
    static readonly string[] destinations =
    [
        "adventureBtn",
        "adventureBtn",
        "adventureBtn",
        "guildBtn",
        "guildBtn",
        "unitBtn",
        "unitBtn",
        "composeBtn",
    ];

    static readonly double[] lossRates = [0.01, 0.04, 0.12];

    readonly ContentFixture downloads = new();
    readonly int seed;
    readonly IResourceSource content;
    readonly Random chance;
    readonly RandomHand hand;
    readonly UnreliableServer server;
    readonly Queue<string> steps = [];
    readonly ConcurrentQueue<string> errors = [];
    readonly Spell waiting = new();
    readonly Spell blocked = new();
    readonly Spell standstill = new();
    readonly Spell disagreement = new();
    readonly Spell forgotten = new();
    readonly Spell unasked = new();
    string name = "Ada";
    bool isLineSlow;

    /// <summary>The device's data and cache as they were when the game was killed. What it had not written by then is lost.</summary>
    IFiles[]? leftByKill;
    double now;
    double? timeOutAt;

    public RandomPlayer(int seed, IResourceSource content)
    {
        this.seed = seed;
        this.content = content;
        chance = new Random(seed);
        hand = new RandomHand(chance);
        Log.Written += NoteError;
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Device.Network = Reachability.ReachableViaLocalAreaNetwork;
        StartWorld(new WorldSettings().StartsAt.AddDays(chance.Next(7)));
        server = new UnreliableServer(seed);
        GameServers.Use($"{server.Address}");
        PublishDownloads();
        CreateAccount();
    }

    public RandomAccount Account => (RandomAccount)(seed % Enum.GetValues<RandomAccount>().Length);

    public List<Finding> Findings { get; } = [];

    public HashSet<string> ReachedScenes { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Is told of every step.</summary>
    public Action<string>? Trace { get; init; }

    static BinaryWebClient? Client => AWebClientModule.instance?.client;

    static bool IsInBattle => World.Find<UGameplayInfo>() != null;

    static bool HasLeftTheGame => World.IsQuitting;

    static bool IsAtTheTitle => World.Active?.Name is "Logo" or "Certification" or "LocalLogin";

    /// <summary>Another name would be another account.</summary>
    static bool IsAskedForTheName(List<SceneObject> targets) => IsAtTheTitle && targets.Exists(o => o.Name == "enterButton");

    /// <summary>The game remembers who played last.</summary>
    string OfferedName => World.Find<UQuorvin_Login>()?.loginInput.Value is { Length: > 0 } offered ? offered : name;

    public void Play(double seconds)
    {
        server.LossRate = lossRates[chance.Next(lossRates.Length)];
        StartGame();
        while (now < seconds)
        {
            if (leftByKill != null)
                StartAfterKill();
            if (HasLeftTheGame)
                StartGame();
            // The screens of the menus outlive their scenes.
            if (World.Find<CommonSceneManager>() is { } menus)
                ReachedScenes.Add($"{menus.CurrentActiveScene()}");
            var targets = RandomHand.Targets().ToList();
            if (FindFault(targets) is { } fault)
            {
                Report(fault);
                StartGame();
                continue;
            }
            Note(IsAskedForTheName(targets) ? hand.Enter(OfferedName, "enterButton") : hand.Act(targets, mayType: !IsAtTheTitle));
            LetHandFinish();
            if (chance.Next(6) == 0)
                ThinkBetterOfIt();
            Pass(Pause());
            Disturb();
            Wander();
        }
        Finish();
    }

    public void Dispose()
    {
        World.Quit();
        server.Dispose();
        downloads.Dispose();
        Log.Written -= NoteError;
        SceneTexts.Find = null;
    }

    /// <summary>Everything is at hand but for one small bundle.</summary>
    void PublishDownloads()
    {
        var built = Checkout.Path("out/content");
        downloads.AlsoListed =
        [
            .. Directory
                .EnumerateFiles(built, "*", SearchOption.AllDirectories)
                .Select(file =>
                    Path.ChangeExtension(Path.GetRelativePath(built, file), null).Replace('\\', '/').ToLowerInvariant()
                )
                .Select(asset => asset.StartsWith("scenes/") ? Path.GetFileName(asset) : asset)
                .Distinct(),
        ];
        downloads.Publish("1.0.0", ("outgameres.bundle", "downloaded"));
    }

    void CreateAccount()
    {
        if (Account == RandomAccount.New)
            return;
        var stages = AdventureRules.Stages(server.Game.Tables);
        HeadStart.CreateAccount(server.Game, name, stages[chance.Next(39, stages.Count)], stock: 40);
        OnServer(call =>
        {
            call.Purse.AddGold(2_000_000);
            call.Info.FreeRuby += 20_000;
            if (Account == RandomAccount.Advanced)
                return;
            var guild = Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("NightShift"));
            guild.Add(call.Account, call.Now);
            if (Account == RandomAccount.GuildMember)
                return;
            guild.Members[0].Position = eGuildPosition.Member;
            guild.Require(call).Position = eGuildPosition.Master;
        });
    }

    void OnServer(Action<Call> act) => server.Game.Run(() => act(new Call(server.Game, server.Game.Store.FindAccount(name)!)));

    void StartWorld(DateTime at) => GameWorld.Start(new WorldSettings { StartsAt = at, Seed = chance.Next() }, content);

    void StartGame()
    {
        Note("the game starts");
        StartWorld(Clock.UtcNow);
        hand.Attach();
        server.HasLost = false;
        timeOutAt = null;
        foreach (var spell in new[] { waiting, blocked, standstill, disagreement, forgotten, unasked })
            spell.Lasts(null, now);
        World.Load("Logo");
    }

    /// <summary>The game and its server have ended in the middle of an exchange.</summary>
    void StartAfterKill()
    {
        World.Quit();
        Storage.Use(leftByKill![0], leftByKill[1]);
        leftByKill = null;
        server.Restart();
        StartGame();
    }

    static MemoryFiles Copy(IFiles files)
    {
        var copy = new MemoryFiles();
        foreach (var name in files.Names)
            if (files.Read(name) is { } content)
                copy.Write(name, content);
        return copy;
    }

    /// <summary>Mostly as quick as a person, at times quicker than any animation. Battles get time to end.</summary>
    double Pause() =>
        chance.Next(100) switch
        {
            < 15 => 0,
            < 30 when IsInBattle && Clock.Scale > 0 => 15,
            < 85 => 0.2 + 0.6 * chance.NextDouble(),
            < 99 => 2,
            _ => 10,
        };

    void Disturb()
    {
        switch (chance.Next(1000))
        {
            case < 6:
                Note("the channels are cut");
                server.CutChannels();
                break;
            case < 9:
                Note("the server restarts");
                Client?.Await();
                server.Restart();
                break;
            case < 30:
                isLineSlow = !isLineSlow;
                Note(isLineSlow ? "the line becomes slow" : "the line becomes quick");
                break;
            case < 34:
                var hours = chance.Next(1, 30);
                Note($"later {hours}h");
                Client?.Await();
                Clock.Skip(TimeSpan.FromHours(hours));
                break;
            case < 38:
                Note("the game is killed at its next request");
                server.Killed = () => leftByKill = [Copy(Storage.Data), Copy(Storage.Cache)];
                break;
        }
    }

    /// <summary>Clicks alone seldom leave the shops, to which every screen leads: now and then the player heads for another place.</summary>
    void Wander()
    {
        if (hand.IsOnItsWay || chance.Next(25) > 0 || IsInBattle || IsAtTheTitle)
            return;
        var button = destinations[chance.Next(destinations.Length)];
        Note($"heads for {button}");
        for (var tries = 0; tries < 15 && !HasLeftTheGame && UGameProtocol.Existing?.retryReqProtocol == null; tries++)
        {
            var isThere = hand.SetOut(button);
            if (!isThere && !UISystemDialog.IsWaitIndicatorShown)
                Note(hand.Escape());
            Pass(1);
            if (isThere)
                return;
        }
    }

    void LetHandFinish()
    {
        while (hand.IsBusy && !HasLeftTheGame)
            Step();
    }

    /// <summary>What the last click has begun is broken off before it is there.</summary>
    void ThinkBetterOfIt()
    {
        Pass(chance.Next(12) * FrameTime);
        if (HasLeftTheGame || leftByKill != null)
            return;
        Note($"at once {hand.Escape()}");
        LetHandFinish();
    }

    void Pass(double seconds)
    {
        for (var end = now + seconds; now < end && !HasLeftTheGame && leftByKill == null; )
            Step();
    }

    void Step()
    {
        DelayAnswer();
        TimeOutLostExchange();
        World.Step(FrameTime);
        now += FrameTime;
        // What the player does next must not depend on how quick the server is.
        Client?.Await();
        foreach (var scene in World.Scenes)
            if (!ReachedScenes.Contains(scene.Name) && scene.Roots.Any(root => root.ActiveInHierarchy))
                ReachedScenes.Add(scene.Name);
        // A whole battle may pass between two actions, from its opening to the pictures of its result.
        if (blocked.Subject != null && RandomHand.Targets().Any())
            blocked.Lasts(null, now);
        // A question whether to ask again ends the wait, even if the indicator stays behind it.
        var isQuestionOpen = UISystemDialog.instance?.IsActivePopup() == true;
        if (!UISystemDialog.IsWaitIndicatorShown || isQuestionOpen)
            waiting.Lasts(null, now);
        else if (waiting.Lasts("shown", now) > LongestWait)
            Report("The wait indicator stays");
        var isUnasked = UGameProtocol.Existing is { retryReqProtocol: not null, IsRetryUnderWay: false } && !isQuestionOpen;
        if (unasked.Lasts(isUnasked ? "lost" : null, now) > 1)
            Report($"A lost {UGameProtocol.instance.retryReqProtocol?.Packet} is neither sent again nor given up");
        while (errors.TryDequeue(out var error))
            Report($"An error was logged: {error}");
    }

    /// <summary>On a slow line the player acts while answers are on their way: the client looks for them only now and then.</summary>
    void DelayAnswer() => AWebClientModule.instance?.Enabled = !isLineSlow || server.HasLost || chance.Next(12) == 0;

    /// <summary>The client's own time-out counts real time. Here it comes after a few simulated seconds, and never otherwise.</summary>
    void TimeOutLostExchange()
    {
        if (Client is not { } client)
            return;
        client.TimeOut = 600_000;
        if (!server.HasLost)
            return;
        if (timeOutAt == null)
        {
            Note("an exchange is lost");
            timeOutAt = now + 5 * chance.NextDouble();
        }
        else if (now >= timeOutAt)
        {
            Note("the exchange times out");
            client.TimeOut = -1;
            server.HasLost = false;
            timeOutAt = null;
        }
    }

    string? FindFault(List<SceneObject> targets)
    {
        if (blocked.Lasts(targets.Count == 0 ? "blocked" : null, now) > LongestWait)
            return $"Nothing can be clicked in {World.Active?.Name}; in the middle lies {InTheMiddle()}";
        // Many buttons do nothing while somebody waits for an answer.
        var waitsInVain = UGameProtocol.Existing is { IsUsingDelegate: true, AwaitsAnswer: false, retryReqProtocol: null };
        if (forgotten.Lasts(waitsInVain && !IsAtTheTitle ? "waits" : null, now) > LongestDisagreement)
            return "A callback waits for an answer that will never come";
        var offered = string.Join(", ", targets.Select(o => o.Path));
        if (standstill.Lasts(offered, now) > LongestStandstill)
            return $"No way leads on in {World.Active?.Name}: {offered}";
        var difference = Difference();
        return disagreement.Lasts(difference, now) > LongestDisagreement ? $"Client and server disagree on {difference}" : null;
    }

    static string? InTheMiddle() => UICamera.At(new(Graphics.Width / 2f, Graphics.Height / 2f))?.Path;

    /// <summary>Nothing while the client knows that it has missed an answer.</summary>
    string? Difference()
    {
        if (
            server.HasLost
            || HasLeftTheGame
            || IsAtTheTitle
            || World.Active?.Name == "GameLoading"
            || UGameProtocol.Existing is not { retryReqProtocol: null, AwaitsAnswer: false }
        )
            return null;
        return server.Game.Run(() =>
        {
            if (server.Game.Store.FindAccount(NetGlobalData.Suid) is not { } account)
                return null;
            // The player may have bought a new name.
            name = account.Info.UserName;
            return AccountComparison.Difference(account.Info);
        });
    }

    /// <summary>The line becomes good, and what is still on its way arrives.</summary>
    void Finish()
    {
        server.LossRate = 0;
        isLineSlow = false;
        Pass(6);
        UGameProtocol.Existing?.REQ_Retry();
        Pass(2);
        if (Difference() is { } difference)
            Report($"Client and server disagree on {difference}");
    }

    void NoteError(LogLine line)
    {
        if (line.Level == LogLevel.Error)
            errors.Enqueue(line.Text);
    }

    void Note(string step)
    {
        var line = $"{now:0.0}: {step}";
        Trace?.Invoke(line);
        steps.Enqueue(line);
        if (steps.Count > KeptSteps)
            steps.Dequeue();
    }

    void Report(string fault)
    {
        if (Findings.Exists(finding => finding.Fault == fault))
            return;
        Findings.Add(new Finding(fault, [.. steps]));
        Trace?.Invoke($"FAULT {fault}");
    }

    /// <summary>Measures for how long something has stayed the same.</summary>
    sealed class Spell
    {
        double since;

        public string? Subject { get; private set; }

        /// <param name="subject">Nothing ends the spell.</param>
        public double Lasts(string? subject, double now)
        {
            if (subject == null || subject != Subject)
                since = now;
            Subject = subject;
            return now - since;
        }
    }
}
