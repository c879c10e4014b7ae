using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.HowToGet;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Tests;

/// <summary>The player could not go on; the message says where.</summary>
sealed class DeadEnd(string message) : Exception(message);

/// <summary>The game with its own server, which one player starts day after day. Time passes only by frames and by waiting.</summary>
sealed class GuideGame : IDisposable
{
    const string Name = "Ada",
        Times = "times.txt";

    /// <summary>Simulated seconds.</summary>
    const double LongestWait = 120,
        LongestBattle = 20 * 60;

    /// <summary>The hero book's offer, an achievement's reward, and a hero's highest level.</summary>
    const string Dismissals = "dismiss bookWindow/Window/NoButton\ndismiss storyConfirm\ndismiss maxWindow/Window/OkButton\n";

    readonly string folder = Directory.CreateTempSubdirectory("kestrin-guide-").FullName;
    readonly IResourceSource content;
    readonly LocalServer server;
    readonly ErrorWatch errors;
    readonly int seed;

    /// <summary>Stages that are tried on auto play next time.</summary>
    readonly HashSet<int> lostByHand = [];

    /// <param name="saved">A folder that <see cref="Save"/> has made; without one the player is new.</param>
    public GuideGame(IResourceSource content, ErrorWatch errors, int seed, string? saved = null)
    {
        this.content = content;
        this.errors = errors;
        this.seed = seed;
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Begun = new WorldSettings().StartsAt.Date.AddHours(8);
        var now = Begun;
        if (saved != null)
        {
            foreach (var file in Directory.GetFiles(AccountsIn(saved)))
                File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
            var times = File.ReadAllLines(Path.Combine(saved, Times)).Select(line => DateTime.Parse(line).ToUniversalTime());
            (Begun, now) = (times.First(), times.Last());
        }
        StartWorld(now);
        server = LocalServer.Start(
            new ServerOptions
            {
                Data = folder,
                Tables = new TableFolder(Checkout.Path("content/tables")),
                Random = new Random(seed),
                ChatPause = TimeSpan.FromDays(1),
                WarMatching = TimeSpan.Zero,
                Time = new ServerClock(followsFrames: true),
            }
        );
        GameServers.Use($"{server.Address}");
    }

    public Action<string>? Trace { get; init; }

    /// <summary>The player's first day.</summary>
    public DateTime Begun { get; }

    static ULocalPlayer Player => ULocalPlayer.Instance;

    /// <summary>On the own ship, not on a friend's.</summary>
    public static bool IsInLobby =>
        CommonSceneManager.Instance?.CurrentActiveScene() == SceneName.Lobby
        && Player.currentNetworkType == UGameDefine.EUnitNetworkType.Player;

    public void Dispose()
    {
        World.Quit();
        SceneTexts.Find = null;
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Before the first start: the account stands where a steady player does, with the missions before this one done.</summary>
    public void BeginWith(int mission)
    {
        var rows = server.Game.Tables.GetAchieveTableList().FindAll(row => row.achieve_group_id == (int)eAchieveGroupType.GUIDE);
        var done = rows.FindAll(row => row.id < mission);
        HeadStart.CreateAccount(
            server.Game,
            Name,
            done.Last(row => (Goal)row.achieve_condition_type == Goal.ClearStage).achieve_condition_value
        );
        OnServer(call =>
        {
            foreach (
                var goal in call.Goals.Of(eAchieveGroupType.GUIDE).Where(goal => done.Exists(row => row.id == goal.achieveId))
            )
                goal.progressType = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;
            if (done.Exists(row => (Goal)row.achieve_condition_type == Goal.JoinGuild))
                Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now);
        });
    }

    /// <summary>Where the game itself keeps them, so that it can be started with a saved folder.</summary>
    static string AccountsIn(string saved) => Path.Combine(saved, "server");

    /// <summary>Keeps the accounts and the time, to go on from there with other rules or another player.</summary>
    public void Save(string to) =>
        server.Game.Run(() =>
        {
            if (Directory.Exists(to))
                Directory.Delete(to, recursive: true);
            Directory.CreateDirectory(AccountsIn(to));
            foreach (var file in Directory.GetFiles(folder, "accounts.db*"))
                File.Copy(file, Path.Combine(AccountsIn(to), Path.GetFileName(file)));
            File.WriteAllLines(Path.Combine(to, Times), [$"{Begun:O}", $"{Clock.UtcNow:O}"]);
        });

    public void OnServer(Action<Call> act) =>
        server.Game.Run(() => act(new Call(server.Game, server.Game.Store.FindAccount(Name)!)));

    /// <summary>The game begins anew and ends in the lobby, with all its news read.</summary>
    public void Start()
    {
        StartWorld(Clock.UtcNow);
        SignIn.Run(Name, $"{SceneName.Lobby}");
        Until(() => IsInLobby, "the lobby");
        Play("sleep 7");
        CloseMessages();
    }

    void StartWorld(DateTime at) =>
        GameWorld.Start(new WorldSettings { StartsAt = at, Seed = seed + (int)at.DayOfYear }, content);

    /// <summary>Plays a drive script. Messages that lie over a button are closed.</summary>
    public void Play(string script)
    {
        Trace?.Invoke($"  {script.Replace("\n", "; ")}");
        if (DriveScript.Play($"{Dismissals}{script}", errors) is { } failure)
            throw new DeadEnd($"{failure} (on {Screen()})");
    }

    public void Until(Func<bool> condition, string what, double seconds = LongestWait)
    {
        for (var end = Clock.SinceStart + seconds; !condition(); World.Step())
        {
            if (errors.Unexpected is { } error)
                throw new DeadEnd($"an error was logged: {error}");
            if (Clock.SinceStart > end)
                throw new DeadEnd($"waited in vain for {what} on {Screen()}");
        }
    }

    public static string Screen() =>
        $"{World.Active?.Name}, {CommonSceneManager.Instance?.CurrentActiveScene()}, popup {UIBaseCtrl.GetActivePopup()?.GetType().FullName}, "
        + $"offered: {string.Join(' ', RandomHand.Targets().Select(o => o.Name))}\n{string.Join(" | ", Driver.Seen().Where(w => w.Text != "").Select(w => w.Text.Replace("\n", " ")))}";

    /// <summary>Reads what the game has to tell.</summary>
    public void CloseMessages()
    {
        for (Play("sleep 1"); UIBaseCtrl.GetActivePopup() != null; )
            Play("key escape\nsleep 1");
    }

    /// <summary>Back to the lobby from wherever the player is.</summary>
    public void GoHome()
    {
        CloseMessages();
        for (var tries = 0; !IsInLobby; tries++)
        {
            if (tries > 12)
                throw new DeadEnd($"found no way back to the lobby from {Screen()}");
            Play("key escape\nsleep 2");
            CloseMessages();
        }
    }

    /// <summary>Goes into a stage without the way over the map, if the stamina suffices.</summary>
    public bool Fight(int stage)
    {
        var price = UGameTableManager.Instance.GetStageAttributeTable(stage)!.stamina_count;
        if (Player.playerWallet.GetStaminaCount(UGameDefine.EStaminaType.Stamina_Stage) < price)
            return false;
        new StageRun(stage, playsAlone: true).Enter();
        Until(() => World.Find<GameLoadingPage>() != null, "the loading page");
        CommonSceneManager.Instance.HideScenes();
        var isWon = Fight();
        Play("click goLobbyButton\nsleep 2");
        GoHome();
        return isWon;
    }

    public void Later(TimeSpan time)
    {
        Clock.Skip(time);
        Play("sleep 2");
    }

    /// <summary>To the result. False for a defeat, and when there isn't enough stamina of the stage's or the tower's kind.</summary>
    public bool Fight()
    {
        Until(
            () => UGameplayInfo.instance != null || UIBaseCtrl.GetActivePopup() is GetOperatorPopupCtrl or UISystemDialog,
            "the battle"
        );
        if (UGameplayInfo.instance == null)
            return false;
        var run = new StageRun(0, playsAlone: true);
        var stage = UInGamePlayerData.instance?.FirstStageSceneTableID ?? 0;
        var hand = lostByHand.Contains(stage) ? null : new SkilledHand();
        Until(
            () =>
            {
                run.Watch();
                hand?.AfterFrame();
                return run.IsOver;
            },
            "the battle's end",
            LongestBattle
        );
        if (!run.IsWon && !lostByHand.Add(stage))
            lostByHand.Remove(stage);
        Trace?.Invoke(
            $"  fought {stage} {(hand == null ? "on auto play" : "by hand")}: {(run.IsWon ? "won" : "lost")} in {run.Seconds:0} s, {run.Stars} stars, "
                + $"{UInGamePlayerData.instance?.breakCount} breaks, power {GuideCrew.Power} of {UGameTableManager.Instance.GetStageEnterTable(stage)?.fighting_power}"
        );
        Play("sleep 1");
        return run.IsWon;
    }

    /// <summary>For battles that end with another result than those of stages. Nobody is revived.</summary>
    public void FightUntil(string button) =>
        Until(
            () =>
            {
                if (IsOffered("giveupButton"))
                    Play("click giveupButton");
                return IsOffered(button);
            },
            button,
            LongestBattle
        );

    /// <summary>It can be seen and clicked.</summary>
    public static bool IsOffered(string button) => Driver.Find(button) is { } found && Driver.CanClick(found);

    /// <summary>Sends a request as a screen does. Nothing when the server has refused it.</summary>
    public T? Ask<T>(Action<UGameProtocol.OnParamDelegate, UGameProtocol.NonParamDelegate> request)
        where T : class
    {
        object? answer = null;
        Send(
            done =>
                request(
                    given =>
                    {
                        answer = given;
                        done();
                    },
                    () => done()
                ),
            () => answer != null
        );
        return answer as T;
    }

    /// <summary>The same for requests whose answer only changes the account. False when the server has refused.</summary>
    public bool Do(Action<UGameProtocol.NonParamDelegate, UGameProtocol.NonParamDelegate> request)
    {
        var isGood = false;
        Send(
            done =>
                request(
                    () =>
                    {
                        isGood = true;
                        done();
                    },
                    () => done()
                ),
            () => isGood
        );
        return isGood;
    }

    void Send(Action<Action> request, Func<bool> isGood)
    {
        Until(() => !UGameProtocol.instance.IsUsingDelegate, "an earlier answer");
        var isDone = false;
        request(() => isDone = true);
        Until(() => isDone, "an answer");
        if (isGood())
            return;
        Trace?.Invoke($"  refused: {request.Method.Name} {Screen()}");
        CloseMessages();
    }
}
