using System.Numerics;
using System.Runtime.CompilerServices;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>
/// A battle without window and server: the game's own zone, classes, tables and figures. A test changes rows, enters with a party,
/// spawns monsters and lets time pass.
/// </summary>
public abstract class BattleFixture : WorldTest
{
    protected const int FirstStage = 10011;

    /// <summary>Three heroes of the first realm.</summary>
    protected static readonly int[] Trio = [111, 121, 131];

    /// <summary>The weakest monster; it fights only when it is attacked.</summary>
    protected const int Mossling = 1001;

    protected BattleFixture() => Restart();

    protected static ULocalPlayer Player => ULocalPlayer.Instance;
    protected static UGameTableManager Tables => UGameTableManager.Instance;
    protected static FClientSaveData Settings => UClientGameDataUtil.clientData;
    protected static ScriptedInput Hand => (ScriptedInput)Input.Source;

    protected static UGameplayInfo_Adventrue Battle => Assert.IsAssignableFrom<UGameplayInfo_Adventrue>(UGameplayInfo.instance);
    protected static UInGamePlayerData Stage => UInGamePlayerData.instance!;
    protected static ARemoteLeaderPawn Leader => Battle.LeaderRemotePawn!;

    /// <summary>By team slot: 0 is the leader, 5 the tag hero.</summary>
    protected static ARemotePawn Hero(int slot) => Battle.AllRemotePawns[slot]!;

    // --- before the battle ---

    /// <summary>An empty world and a new account, for another seed or a second battle. Changed rows stay.</summary>
    protected static void Restart(int seed = 1)
    {
        World.Start(new WorldSettings { Seed = seed });
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Input.Source = new ScriptedInput();
        UGameTableManager.Instance = EditedTables.Shared.Manager;
        Resources.Add(BuiltContent.Files);
        Resources.Add(new FolderSource(Checkout.Path("content"), "scenes", "templates"));
        World.AddScenes(new SceneFiles());
        SceneTexts.Find = GameText.Find;
        UAnimNotifySystem.Reset();
        URootMotionSystem.Reset();
        ULocalPlayer.Reset();
        UClientGameDataUtil.LoadClientData();
    }

    /// <summary>
    /// Changes cells until the test ends: <c>SetRow("monster", 1001, "health=500; armor=0")</c>. A new id makes a new row, blank or
    /// like another. Pawns read their rows when they are built.
    /// </summary>
    protected static void SetRow(string table, int id, string cells, int like = 0) =>
        EditedTables.Shared.SetRow(table, id, cells, like);

    protected static void SetClientData(EClientGameDataID id, float value) =>
        SetRow("client_game_data", (int)id, $"value={value}");

    /// <summary>Gives the account a hero and puts it into the team. Its record may be changed until the battle is entered.</summary>
    protected static UNetworkUnitData Enlist(int slot, int unit, int grade = 3, int exp = 0, int skillLevel = 1)
    {
        var record = new UNetworkUnitData(slot + 1, unit, grade, 0, exp, skillLevel, skillLevel, skillLevel);
        Player.netPlayerData.unitDatas[record.unitNo] = record;
        Player.netPlayerData.CurrStageTeamData[slot] = record.unitNo;
        return record;
    }

    /// <summary>Begins the fight in the first stage's zone without its waves. The party stands until there is an enemy.</summary>
    /// <param name="party">Units by team slot; 0 leaves a slot as it is.</param>
    protected static void Enter(params int[] party)
    {
        SetRow("stage_scene", FirstStage, "spawn_prefeb=None");
        Load(FirstStage, party);
        WaitForOpening();
        Battle.SetChangeAutoType(EBattleGameAutoType.Manual, true);
        Stage.isPlayingAutoMoving = false;
    }

    /// <summary>Loads a stage as it is, and stops before its opening has played.</summary>
    protected static void Load(int stage, params int[] party)
    {
        foreach (var (slot, unit) in party.Index())
            if (unit != 0)
                Enlist(slot, unit);
        Player.playerSceneData.firstStageSceneTableID = stage;
        Player.playerSceneData.stageGroupID = Tables.GetStageAttributeTable(stage)?.stage_group_id ?? 0;
        Player.SceneChange(ESceneModeType.Scene_InGameStage, Tables.GetStageScene(stage)!.scene_file);
        Steps(1);
    }

    protected static void WaitForOpening()
    {
        Steps(1);
        RunUntil(() => Battle.gameplayHUD is not { IsPlayingCinematic: true });
    }

    // --- in the battle ---

    /// <summary>A monster so many metres before the leader and to its right, facing the party.</summary>
    protected static AMonsterPawn Spawn(int monster = Mossling, float ahead = 3, float right = 0)
    {
        var place = Leader.ActorPosition + Leader.Transform.DirectionToWorld(new Vector3(right, 0, ahead));
        var pawn = AMonsterSpawnPool.instance!.OnLoadSpawnMonster(monster, place, Angles.Look(-Leader.ActorDirection));
        Assert.NotNull(pawn);
        Battle.AddMonsterList(pawn);
        return pawn;
    }

    /// <summary>Stops the AI of all who are there: only what the test does happens. Buffs and actions go on.</summary>
    protected static void HoldStill()
    {
        foreach (var pawn in World.FindAll<AAIPawn>())
            pawn.MyVuzuAI?.StopAI();
    }

    /// <summary>Frames for so many seconds of real time.</summary>
    protected static void Run(double seconds) => Steps((int)Math.Round(seconds / Frame));

    /// <summary>Frames until the condition holds; fails after so many seconds of them.</summary>
    protected static void RunUntil(
        Func<bool> condition,
        double seconds = 60,
        [CallerArgumentExpression(nameof(condition))] string what = ""
    )
    {
        for (var time = 0.0; !condition(); time += Frame)
        {
            Assert.True(time < seconds, $"Played {seconds} s in vain for {what}");
            World.Step(Frame);
        }
    }

    protected override void CleanUp()
    {
        SceneTexts.Find = null;
        EditedTables.Shared.Restore();
    }
}
