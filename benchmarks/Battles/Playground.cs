using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Benchmarks;

/// <summary>The game with its content and its own server, in which one new player after another goes into a stage.</summary>
sealed class Playground : IDisposable
{
    /// <summary>The scene in which a player waits between signing in and the battle.</summary>
    const string WaitingScene = "Preparing";

    readonly string folder = Directory.CreateTempSubdirectory("kestrin-battles-").FullName;
    readonly ContentHome content = new(downloads: false, draws: false, settings: "");
    readonly UGameTableManager tables = new(new ResourceTables());
    readonly LocalServer server;
    int accounts;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    string Account => $"Player{accounts}";

    /// <summary>The heroes of the team by their places, the tag hero last.</summary>
    public static IEnumerable<UNetworkUnitData> Team =>
        Player
            .netPlayerData.CurrStageTeamData.AllUnitNos.Select(no => Player.netPlayerData.FindUnitData(no))
            .OfType<UNetworkUnitData>();

    public Playground()
    {
        Log.Printed = LogLevel.Error;
        Device.Languages = ["English"];
        StartWorld(seed: 1, new WorldSettings().StartsAt);
        tables.LoadFullCSV();
        server = LocalServer.Start(
            new ServerOptions
            {
                Data = folder,
                Tables = new TableFolder(ContentHome.Output),
                Random = new Random(1),
                ChatPause = TimeSpan.FromDays(1),
                Time = new ServerClock(followsFrames: true),
            }
        );
        GameServers.Use($"{server.Address}");
    }

    /// <summary>Starts the game anew with a player who has just come as far as the stage's level, and may enter it now.</summary>
    /// <param name="isWatched">Loading goes on in the background, as it does in a window.</param>
    /// <param name="given">What the server gives the player besides.</param>
    /// <param name="later">The player has come so many stages farther, and returns.</param>
    public void SignInBefore(int stage, int seed = 1, bool isWatched = false, Action<Call>? given = null, int later = 0)
    {
        accounts++;
        var stages = AdventureRules.Stages(tables);
        var step = Math.Min(StepBefore(stage) + later, stages.Count);
        if (step > 0)
        {
            HeadStart.CreateAccount(server.Game, Account, stages[step - 1]);
            OpenTheWay(tables.GetStageAttributeTable(stage)!);
        }
        if (given != null)
            OnServer(given);
        StartWorld(seed, Clock.UtcNow, isWatched);
        SignIn.Run(Account, WaitingScene);
        RunUntil(() => World.Active?.Name == WaitingScene);
    }

    /// <summary>From the waiting scene, or from a result.</summary>
    public static void GoToLobby()
    {
        if (World.Active?.Name == WaitingScene)
            CommonSceneManager.Instance.DelayFade(CommonSceneManager.TransSceneName(SceneName.Lobby), $"{SceneName.Lobby}");
        else
            Click("goLobbyButton");
        RunUntil(() => World.Active?.Name == $"{SceneName.Lobby}" && World.Find<GameLoadingPage>() == null);
        var settled = Clock.RealTime + 2;
        RunUntil(() => Clock.RealTime > settled);
    }

    /// <summary>The built-in friend's, as a new player can who has no fourth hero yet.</summary>
    public static void BorrowTagHero()
    {
        Player.friendDataManage.MakeExperienceFriendData();
        var lent = Player.friendDataManage.GetExperienceFriendData()!.unitDatas.Values.First();
        var team = Player.netPlayerData.currStageTeamType;
        Player.joinFriendUnitData.SetFollowUnitInfo(
            team,
            ETeamSlotType.TeamSlot_TagForLeader,
            0,
            lent.unitNo,
            isExperience: true
        );
    }

    public void RefillStamina() => OnServer(call => call.Staminas.Fill(eStaminaType.Adventure));

    /// <summary>Frames until the condition holds.</summary>
    /// <exception cref="TimeoutException">It didn't within two minutes.</exception>
    public static void RunUntil(Func<bool> condition)
    {
        for (var end = DateTime.UtcNow.AddMinutes(2); !condition(); World.Step())
            if (DateTime.UtcNow > end)
                throw new TimeoutException($"The game stands still in the scene {World.Active?.Name}.");
    }

    /// <summary>What the button Start does.</summary>
    public static StageRun Enter(int stage)
    {
        var run = new StageRun(stage, playsAlone: true);
        run.Enter();
        return run;
    }

    /// <summary>Plays on automatic to the end of the result.</summary>
    public static void Finish(StageRun run, Action? afterFrame = null)
    {
        while (!run.IsOver)
        {
            World.Step();
            run.Watch();
            afterFrame?.Invoke();
        }
    }

    static void Click(string button)
    {
        using var errors = new ErrorWatch();
        if (DriveScript.Play($"click {button}", errors) is { } failure)
            Log.Error(failure);
    }

    void StartWorld(int seed, DateTime at, bool isWatched = false)
    {
        World.Start(
            new WorldSettings
            {
                Seed = seed,
                StartsAt = at,
                Repeatable = !isWatched,
            }
        );
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        ULocalPlayer.Reset();
        UGameTableManager.Instance = tables;
        SceneTexts.Find = GameText.Find;
        content.Dispose();
        content.OpenScenes();
        content.Open();
    }

    /// <summary>The tower's first floor is easier than the stage that opens the tower.</summary>
    int StepBefore(int stage)
    {
        var step = tables.GetStageEnterTable(stage)!.boss_lv - 1;
        if ((eStageType)tables.GetStageAttributeTable(stage)!.stage_type != eStageType.InfinityTower)
            return step;
        var gate = tables.GetContentsLockTable((int)CONTENTS_LOCK.PromiseTower)!;
        return Math.Max(step, AdventureRules.StepOf(tables, gate.contents_open_condition));
    }

    /// <summary>Outside the adventure a stage needs the one before it in its group, and an open door or the right day.</summary>
    void OpenTheWay(UTable_StageAttribute stage)
    {
        var kind = (eStageType)stage.stage_type;
        var group = stage.stage_group_id;
        if (kind == eStageType.Adventure)
            return;
        OnServer(call => call.Info._dicClearedStage[group] = stage.id - 1);
        if (kind == eStageType.Secret)
        {
            var door = new _SECRET_STAGE_INFO { StageGroupId = group, EndDateTime = Clock.UtcNow.AddHours(1) };
            OnServer(call => call.Get<SecretStages>().Open.Add(door));
        }
        else if (kind != eStageType.InfinityTower)
            while (!IsOpenToday(group))
                Clock.Skip(Clock.UtcNow.Date.AddDays(1) - Clock.UtcNow);
    }

    /// <summary>A group that is about to close doesn't count.</summary>
    bool IsOpenToday(int group)
    {
        var isOpen = false;
        OnServer(call =>
            isOpen = new OpenStages(call)
                .Now()
                .Exists(open => open.StageGroupID == group && open.EndDateTime > call.Now.AddHours(1))
        );
        return isOpen;
    }

    void OnServer(Action<Call> act) => server.Game.Run(() => act(new Call(server.Game, server.Game.Store.FindAccount(Account)!)));

    public void Dispose()
    {
        World.Quit();
        server.Dispose();
        content.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
