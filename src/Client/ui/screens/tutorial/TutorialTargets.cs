using Kestrin.Engine;

namespace Kestrin.Client.Tutorial;

/// <summary>Finds the control that a row of the flow names.</summary>
public static class TutorialTargets
{
    public const string ToLobby = "Button (Lobby)",
        ToWorldMap = "Button (WorldMap)";

    /// <summary>The buttons of a battle's result: the flow's name for each, and the scene's.</summary>
    static readonly Dictionary<string, string> exits = new()
    {
        [ToLobby] = "goLobbyButton",
        [ToWorldMap] = "goWorldButton",
        ["Button (Retry)"] = "retryButton",
        ["Button (NextInfinityFloor)"] = "nextFloorButton",
        ["Button (NextStage)"] = "nextStageButton",
    };

    /// <summary>The same for the menus. All other controls go by the scene's name.</summary>
    static readonly Dictionary<string, string> ways = new()
    {
        ["Button (Adventure)"] = "adventureBtn",
        ["Button (Summon)"] = "summonBtn",
        ["Button (PVP)"] = "pvpBtn",
        ["Button (Expedition)"] = "expeditionBtn",
        ["Button (UnitManagement)"] = "unitBtn",
        ["Button (HeroShortcut)"] = "heroesBtn",
        ["Button (LeaderHero)"] = "leader",
        ["Button (SubHero2)"] = "partner2",
        ["Button (CurrentDifficult)"] = "normalWorldDifficultyBtn",
        ["Button (Hard)"] = "difficultyHardBtn",
        ["Button (Back)"] = "btnGoBack",
        ["Button (Jarvis)"] = "riruVivCallBtn",
    };

    public static bool LeavesBattle(string name) => exits.ContainsKey(name);

    /// <summary>Nothing while it isn't shown, or is neither a button nor a toggle.</summary>
    public static SceneObject? Find(string name)
    {
        var found = World.Find(exits.GetValueOrDefault(name) ?? ways.GetValueOrDefault(name, name));
        return found?.Get<Button>() != null || found?.Get<Toggle>() != null ? found : null;
    }
}
