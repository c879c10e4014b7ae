using System.Collections;
using Kestrin.Client.Simulator;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// What kind of battle it is, for everybody who is not the battle's own controller. Each kind has to answer every question here. What
/// only one kind does in its own way is a virtual member of its controller.
/// </summary>
public sealed class BattleKind
{
    public required Type Controller { get; init; }

    /// <summary>For a controller whose object isn't called as its class.</summary>
    public string? ObjectName { get; init; }
    public required Type Hud { get; init; }

    /// <summary>Its widgets and films, among those of the scene.</summary>
    public required Func<UGameplayResourceDatas, UGameplayModePrefabs?> Templates { get; init; }

    /// <summary>Loaded before the scene, each with its look.</summary>
    public required Func<IEnumerable<(int Unit, int Visual)>> Heroes { get; init; }

    /// <summary>Finds the monsters that are loaded before the scene.</summary>
    public required Func<GameLoadingPage, IEnumerator> Monsters { get; init; }

    public required Func<UGamePlayUILinkObject, UIPauseMenu?> PauseMenu { get; init; }

    /// <summary>The camera begins far away, and the player's choice for other battles stays as it is.</summary>
    public required bool SetsOwnZoom { get; init; }

    /// <summary>Otherwise the skill buttons only explain.</summary>
    public required bool HasSkillsByHand { get; init; }

    /// <summary>Damage, marks and automatic skills as in a match. The territory war has two parties, but a stage's rules.</summary>
    public required bool HasVersusRules { get; init; }

    /// <summary>Heroes fight heroes, and both sides are steered by their AI.</summary>
    public bool HasTwoParties => Controller.IsSubclassOf(typeof(PartyBattle));

    static readonly BattleKind stage = new()
    {
        Controller = typeof(UGameplayInfo_Adventrue),
        Hud = typeof(UGameplayHUD_Adventrue),
        Templates = res => res.adventrueModePrefab,
        Heroes = ScenePreloads.StageTeam,
        Monsters = ScenePreloads.StageMonsters,
        PauseMenu = UIPauseMenu.OfStage,
        SetsOwnZoom = false,
        HasSkillsByHand = true,
        HasVersusRules = false,
    };

    static readonly Dictionary<ESceneModeType, BattleKind> kinds = new()
    {
        [ESceneModeType.Scene_InGameStage] = stage,
        [ESceneModeType.Scene_InGameInfinityTower] = stage,
        [ESceneModeType.Scene_InGameTutorial] = new()
        {
            Controller = typeof(UGameplayInfo_Tutorial),
            Hud = typeof(UGameplayHUD_Tutorial),
            Templates = res => res.tutorialModePrefab,
            Heroes = ScenePreloads.StageTeam,
            Monsters = ScenePreloads.StageMonsters,
            PauseMenu = UIPauseMenu.OfStage,
            SetsOwnZoom = false,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_InGameChronicle] = new()
        {
            Controller = typeof(UGameplayInfo_Chronicle),
            Hud = typeof(UGameplayHUD_Chronicle),
            Templates = res => res.chronicleModePrefab,
            Heroes = ScenePreloads.StoryHeroes,
            Monsters = ScenePreloads.StageMonsters,
            PauseMenu = UIPauseMenu.OfStage,
            SetsOwnZoom = false,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_InGamePVP] = new()
        {
            Controller = typeof(UGameplayInfo_PVP),
            Hud = typeof(UGameplayHUD_PVP),
            Templates = res => res.pvpModePrefab,
            Heroes = ScenePreloads.VersusTeams,
            Monsters = ScenePreloads.NoMonsters,
            PauseMenu = scene => scene.uiPauseMenu,
            SetsOwnZoom = true,
            HasSkillsByHand = false,
            HasVersusRules = true,
        },
        [ESceneModeType.Scene_InGameSkillPreview] = new()
        {
            Controller = typeof(UGameplayInfo_SkillPreview),
            Hud = typeof(UGameplayHUD_SkillPreview),
            Templates = res => res.adventrueModePrefab,
            Heroes = ScenePreloads.PreviewedHero,
            Monsters = ScenePreloads.StageMonsters,
            PauseMenu = scene => scene.uiPauseMenu,
            SetsOwnZoom = false,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_InGameGoAndStop] = new()
        {
            Controller = typeof(UGamePlayInfo_GoAndStop),
            ObjectName = "UGameplayInfo_GoAndStop",
            Hud = typeof(UGameplayHUD_GoAndStop),
            Templates = res => res.adventrueModePrefab,
            Heroes = ScenePreloads.WaveTeam,
            Monsters = ScenePreloads.WaveMonsters,
            PauseMenu = UIPauseMenu.OfStage,
            SetsOwnZoom = false,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_IngameRegionRaid] = new()
        {
            Controller = typeof(UGameplayInfo_RegionRaid),
            Hud = typeof(UGameplayHUD_RegionRaid),
            Templates = res => res.regionRaidModePrefab,
            Heroes = ScenePreloads.RegionRaidTeam,
            Monsters = ScenePreloads.StageMonsters,
            PauseMenu = UIPauseMenu.OfStage,
            SetsOwnZoom = true,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_InGameGuildDominion] = new()
        {
            Controller = typeof(UGameplayInfo_GuildDominion),
            Hud = typeof(UGameplayHUD_GuildDominion),
            Templates = res => res.guildDominionModePrefab,
            Heroes = ScenePreloads.WarTeams,
            Monsters = page => page.GetSpawnLevelMonsterIDForPrefab(UGameplayInfo_GuildDominion.GimmickPath),
            PauseMenu = scene => scene.uiPauseMenuGuildDominion,
            SetsOwnZoom = false,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_InGameAdventureSimulation] = new()
        {
            Controller = typeof(UGamePlayInfo_AdventureSimulation),
            Hud = typeof(UGameplayHUD_AdventureSimulation),
            Templates = res => res.adventrueModePrefab,
            Heroes = () => [],
            Monsters = ScenePreloads.StageMonsters,
            PauseMenu = UIPauseMenu.OfStage,
            SetsOwnZoom = false,
            HasSkillsByHand = true,
            HasVersusRules = false,
        },
        [ESceneModeType.Scene_InGamePVPSimulation] = new()
        {
            Controller = typeof(UGameplayInfo_PVPSimulation),
            Hud = typeof(UGameplayHUD_PVPSimulation),
            Templates = res => res.pvpModePrefab,
            Heroes = () => [],
            Monsters = ScenePreloads.NoMonsters,
            PauseMenu = scene => scene.uiPauseMenu,
            SetsOwnZoom = true,
            HasSkillsByHand = true,
            HasVersusRules = true,
        },
    };

    /// <summary>Nothing for a menu.</summary>
    public static BattleKind? Of(ESceneModeType mode) => kinds.GetValueOrDefault(mode);
}
