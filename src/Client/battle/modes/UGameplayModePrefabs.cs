using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The templates that one kind of battle needs. The bootstrap places the set of the present kind.</summary>
public class UGameplayModePrefabs : Component;

/// <summary>For stages and all battles that go like one.</summary>
public class UGameplayAdventruePrefabs : UGameplayModePrefabs
{
    public SceneObject? panel_StageResult,
        panel_GuildRaidResult,
        panel_RegionRaidResult;

    /// <summary>Carries a <see cref="UGamePlayHUDLinkObject"/>.</summary>
    public SceneObject? panel_playerHUD;
    public SceneObject? object_ResultBox;

    /// <summary>Camera rigs.</summary>
    public SceneObject? enterStageCinematic,
        victoryStageCinematic;
    public SceneObject? revivieFX;

    /// <summary>What a boss plays while it is introduced, and the heroes when they have won.</summary>
    public string bossCinematicAnimName = "Victory",
        victoryAnimName = "Victory";
}

/// <summary>The template sets of the developers' simulator.</summary>
public sealed class UGamePlaySimulationModePrefabs : Component
{
    public bool isDontDestroyObj = true;
    public SceneObject? pvpSimulationModePrefab,
        adventureSimulationModePrefab;

    public override void OnCreated()
    {
        if (isDontDestroyObj)
            World.KeepOverLoads(Object);
    }
}
