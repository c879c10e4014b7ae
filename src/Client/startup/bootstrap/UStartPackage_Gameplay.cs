/*
 * Builds a battle when its scene is created. After the shared start-up of the base class, the
 * current scene mode is looked up as a BattleKind, which supplies the controller type, the HUD
 * type and the templates. StartBattle wires these together first and sends PostAwake last. Without
 * a tagged holder or a known kind no battle is made, but multi-touch is still switched on.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>For the scenes of battles: it makes the controller and the HUD of the kind of battle that the player has come for.</summary>
public sealed class UStartPackage_Gameplay : UStartPackage
{
    /// <summary>The widgets of the tutorial's battles.</summary>
    public SceneObject? tutorialRoot;

    public override void OnCreated()
    {
        base.OnCreated();
        if (
            World.FindByTag(UGameStatices.CONST_TAG_GameController) is { } holders
            && BattleKind.Of(Player.currentSceneMode) is { } kind
        )
            StartBattle(holders, kind, Player.currentSceneMode);
        UGameStatices.UiCameraMulitTouch(true);
    }

    void StartBattle(SceneObject holders, BattleKind kind, ESceneModeType sceneMode)
    {
        // The casts require the kind's types to derive from UGameplayInfo and UGameplayHUD;
        // anything else throws here.
        var controller = (UGameplayInfo)new SceneObject(kind.ObjectName ?? kind.Controller.Name).Add(kind.Controller);
        controller.Kind = kind;
        var hud = (UGameplayHUD)new SceneObject(kind.Hud.Name).Add(kind.Hud);

        // The mode object already below the holder goes before the chosen templates are copied in.
        // A kind without templates leaves modeGameResources unset.
        World.Destroy(holders.Below<UGameplayModePrefabs>()?.Object);
        if (holders.Get<UGameplayResourceDatas>() is { } resources && kind.Templates(resources) is { } templates)
        {
            controller.modeGameResources = World.Copy(templates, holders);
            controller.modeGameResources.Name = $"{sceneMode} Mode";
            UGameStatices.ZeroTransform(controller.modeGameResources.Transform);
        }

        // Without a camera both parents are null, and AddAnchor then gives null anchors.
        var camera = controller.uiMainCamera;
        hud.parent_DefaultUI_Object = camera?.Object.FindBelow("GameObject (Default UI)");
        hud.parent_SpecialUI_Object = camera?.Object.FindBelow("GameObject (Special UI)");
        hud.defaultModeRootAnchor = AddAnchor(hud.parent_DefaultUI_Object, "Anchor (Center Default)", camera);
        hud.specialModeRootAnchor = AddAnchor(hud.parent_SpecialUI_Object, "Anchor (Center Special)", camera);

        // Sent only now, so that receivers find Kind, the mode's resources and the HUD's anchors
        // already set; the holder's components come before the controller's.
        holders.Send(nameof(UGameplayInfo.PostAwake));
        controller.Object.Send(nameof(UGameplayInfo.PostAwake));

        if (sceneMode == ESceneModeType.Scene_InGameTutorial && tutorialRoot.Lives())
        {
            var tutorial = World.Copy(tutorialRoot);
            tutorial.Name = "(Pre)UI Root InGame Tutorial";
            UGameStatices.ZeroTransform(tutorial.Transform);
        }
        // Static, so it outlasts the scene: each battle started here sets it anew, by versus rules
        // or not.
        UCalculateDamage.CDamageCalcValue = Tables.GetClientDataToFloat(
            kind.HasVersusRules ? EClientGameDataID.DAMAGE_CalcValue_PVP : EClientGameDataID.DAMAGE_CalcValue_PVE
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
