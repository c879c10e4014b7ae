using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>For the scenes of battles: it makes the controller and the HUD of the kind of battle that the player has come for.</summary>
public sealed class UStartPackage_Gameplay : UStartPackage
{
    sealed record Mode(
        Type Controller,
        Type Hud,
        Func<UGameplayResourceDatas, UGameplayModePrefabs?> Templates,
        string? ObjectName = null
    );

    static readonly Mode stage = new(
        typeof(UGameplayInfo_Adventrue),
        typeof(UGameplayHUD_Adventrue),
        res => res.adventrueModePrefab
    );

    static readonly Dictionary<ESceneModeType, Mode> modes = new()
    {
        [ESceneModeType.Scene_InGameStage] = stage,
        [ESceneModeType.Scene_InGameInfinityTower] = stage,
        [ESceneModeType.Scene_InGameTutorial] = new(
            typeof(UGameplayInfo_Tutorial),
            typeof(UGameplayHUD_Tutorial),
            res => res.tutorialModePrefab
        ),
        [ESceneModeType.Scene_InGameChronicle] = new(
            typeof(UGameplayInfo_Chronicle),
            typeof(UGameplayHUD_Chronicle),
            res => res.chronicleModePrefab
        ),
        [ESceneModeType.Scene_InGamePVP] = new(typeof(UGameplayInfo_PVP), typeof(UGameplayHUD_PVP), res => res.pvpModePrefab),
        [ESceneModeType.Scene_InGameSkillPreview] = new(
            typeof(UGameplayInfo_SkillPreview),
            typeof(UGameplayHUD_SkillPreview),
            res => res.adventrueModePrefab
        ),
        [ESceneModeType.Scene_InGameGoAndStop] = new(
            typeof(UGamePlayInfo_GoAndStop),
            typeof(UGameplayHUD_GoAndStop),
            res => res.adventrueModePrefab,
            ObjectName: "UGameplayInfo_GoAndStop"
        ),
        [ESceneModeType.Scene_IngameRegionRaid] = new(
            typeof(UGameplayInfo_RegionRaid),
            typeof(UGameplayHUD_RegionRaid),
            res => res.regionRaidModePrefab
        ),
        [ESceneModeType.Scene_InGameAdventureSimulation] = new(
            typeof(Simulator.UGamePlayInfo_AdventureSimulation),
            typeof(Simulator.UGameplayHUD_AdventureSimulation),
            res => res.adventrueModePrefab
        ),
        [ESceneModeType.Scene_InGamePVPSimulation] = new(
            typeof(Simulator.UGameplayInfo_PVPSimulation),
            typeof(Simulator.UGameplayHUD_PVPSimulation),
            res => res.pvpModePrefab
        ),
        [ESceneModeType.Scene_InGameGuildDominion] = new(
            typeof(UGameplayInfo_GuildDominion),
            typeof(UGameplayHUD_GuildDominion),
            res => res.guildDominionModePrefab
        ),
    };

    /// <summary>The widgets of the tutorial's battles.</summary>
    public SceneObject? tutorialRoot;

    public override void OnCreated()
    {
        base.OnCreated();
        if (
            World.FindByTag(UGameStatices.CONST_TAG_GameController) is { } holders
            && modes.TryGetValue(Player.currentSceneMode, out var mode)
        )
            StartBattle(holders, mode, Player.currentSceneMode);
        UGameStatices.UiCameraMulitTouch(true);
    }

    void StartBattle(SceneObject holders, Mode mode, ESceneModeType sceneMode)
    {
        var controller = (UGameplayInfo)new SceneObject(mode.ObjectName ?? mode.Controller.Name).Add(mode.Controller);
        var hud = (UGameplayHUD)new SceneObject(mode.Hud.Name).Add(mode.Hud);

        World.Destroy(holders.Below<UGameplayModePrefabs>()?.Object);
        if (holders.Get<UGameplayResourceDatas>() is { } resources && mode.Templates(resources) is { } templates)
        {
            controller.modeGameResources = World.Copy(templates, holders);
            controller.modeGameResources.Name = $"{sceneMode} Mode";
            UGameStatices.ZeroTransform(controller.modeGameResources.Transform);
        }

        var camera = controller.uiMainCamera;
        hud.parent_DefaultUI_Object = camera?.Object.FindBelow("GameObject (Default UI)");
        hud.parent_SpecialUI_Object = camera?.Object.FindBelow("GameObject (Special UI)");
        hud.defaultModeRootAnchor = AddAnchor(hud.parent_DefaultUI_Object, "Anchor (Center Default)", camera);
        hud.specialModeRootAnchor = AddAnchor(hud.parent_SpecialUI_Object, "Anchor (Center Special)", camera);

        holders.Send(nameof(UGameplayInfo.PostAwake));
        controller.Object.Send(nameof(UGameplayInfo.PostAwake));

        if (sceneMode == ESceneModeType.Scene_InGameTutorial && tutorialRoot.Lives())
        {
            var tutorial = World.Copy(tutorialRoot);
            tutorial.Name = "(Pre)UI Root InGame Tutorial";
            UGameStatices.ZeroTransform(tutorial.Transform);
        }
        var isVersus = sceneMode is ESceneModeType.Scene_InGamePVP or ESceneModeType.Scene_InGamePVPSimulation;
        UCalculateDamage.CDamageCalcValue = Tables.GetClientDataToFloat(
            isVersus ? EClientGameDataID.DAMAGE_CalcValue_PVP : EClientGameDataID.DAMAGE_CalcValue_PVE
        );
    }

    static Anchor? AddAnchor(SceneObject? parent, string name, Camera? camera)
    {
        if (parent == null)
            return null;
        var anchor = new SceneObject(name, parent) { Layer = parent.Layer }.Add<Anchor>();
        anchor.UICamera = camera;
        return anchor;
    }
}
