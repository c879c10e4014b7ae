/*
 * Runs a story's battle on top of the adventure battle. The talk leaves the battle's ID in
 * Player.playerSceneData; Complete_PostAwake looks up its row, then builds the monsters and the
 * party, for which the pawn override puts in the story's heroes. UGameplayHUD_Chronicle places its
 * panels from the templates in UGameplayChroniclePrefabs. Clearing, failing and giving up all end
 * in one of its two result panels, which are reached through GAMEPLAYHUD_CHRONICLE.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The battle of a hero's story: its own four heroes at level 1 fight it, and the server hears nothing of it.</summary>
public class UGameplayInfo_Chronicle : UGameplayInfo_Adventrue
{
    /// <summary>
    /// Set when the player gives up and not reset in this class. From then on neither a finish nor
    /// a fail is handled.
    /// </summary>
    bool hasGivenUp;

    public UTable_ChronicleSceneInfo? ChronicleSceneInfoTable { get; private set; }
    public UGameplayHUD_Chronicle? GAMEPLAYHUD_CHRONICLE => gameplayHUD as UGameplayHUD_Chronicle;
    public UGameplayChroniclePrefabs? MODERESOURCE_CHRONICLE => modeGameResources as UGameplayChroniclePrefabs;
    protected override string? VictoryPose => MODERESOURCE_CHRONICLE?.victoryAnimName;

    public override void Complete_PostAwake()
    {
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.Lobby;
        ChronicleSceneInfoTable = Tables.GetChronicleSceneInfoTable(Player.playerSceneData.chronicleSceneInfoTableID);
        // Without the stage's row or the story's row nothing is built, neither monsters nor party.
        // The story's row must be set before the party is placed, because the pawn override reads
        // it.
        if (StageSceneTable == null || ChronicleSceneInfoTable == null)
            return;
        PostAwake_BuildMonsters();
        PlaceParty(PlayerSpawnPosition, RemoteSpawnPoint?.Transform.Rotation ?? Quaternion.Identity);
        BaseComplate_PostAwake();
    }

    /// <summary>Each slot gets the story's hero in place of the player's.</summary>
    public override ARemotePawn? PostAwake_Adventrue_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        long inUnitNo,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    )
    {
        // The slot's number is the index into the story's unit IDs, and inUnitNo is ignored.
        // Without a row the ID is 0, which creates no pawn.
        var unit = ChronicleSceneInfoTable?.GetChronicleUnitIDs()[(int)inTeamSlot] ?? 0;
        return PostAwake_Chronicle_CreateRemotePawn(inPosition, inRotation, unit, inSpawnType, inTeamSlot, inObjectName);
    }

    public ARemotePawn? PostAwake_Chronicle_CreateRemotePawn(
        Vector3 position,
        Quaternion rotation,
        int inUnitTableID,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamType,
        string inObjName
    )
    {
        // An ID of 0 or less stands for an empty slot, so a story may send fewer than four heroes.
        if (inUnitTableID <= 0)
            return null;
        // Made up on the spot from the table ID, with unit number 0 and no experience, so nothing
        // of the player's own units enters the battle.
        var hero = new UNetworkUnitData(unitNo: 0, inUnitTableID, grade: 1, ultimateGrade: 0, exp: 0);
        return CreateRemotePawn(hero, inUnitTableID, position, rotation, inSpawnType, inTeamType, inObjName);
    }

    /// <summary>The party that has given up still stands, and may not win behind the panel.</summary>
    public override void OnInGameScene_Finish()
    {
        if (!hasGivenUp)
            base.OnInGameScene_Finish();
    }

    /// <summary>
    /// Doesn't call the base, so the story's plain panel is all that this clear opens.
    /// </summary>
    public override void OnStageClear()
    {
        SetGameSpeed(EPriorityType.StageClearDelay, false);
        UInGamePlayerData.instance?.isPlayingAutoMoving = false;
        GAMEPLAYHUD_CHRONICLE?.DisAppearEffect();
        GAMEPLAYHUD_CHRONICLE?.uiChronicleClear?.OnPlayChronicleStageClearUI();
        CheerOnTheSpot();
    }

    public override void OnStageFail()
    {
        // Giving up has already shown the panel. Without this check a later fail would open it
        // again and start the fail music.
        if (hasGivenUp)
            return;
        ShowFailPanel();
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.adventrueFailBGM_ID, isLoop: false);
    }

    public override void OnUserGiveupGameplay()
    {
        // Set before the calls below, so that a finish or fail they might bring about is already
        // ignored.
        hasGivenUp = true;
        ShowFailPanel();
        OnContinueGameplay();
    }

    /// <summary>Nothing is decided any more, so nobody fights on behind the panel.</summary>
    void ShowFailPanel()
    {
        // Shared by failing and giving up. The spawner and the joystick are switched off along
        // with the HUD, and IsGameplayOver is set last.
        StopChainSkill();
        OnCinematicMode(true);
        ASpawnKismet.instance?.Object.SetActive(false);
        joystickInput?.Object.SetActive(false);
        GAMEPLAYHUD_CHRONICLE?.DisAppearEffect();
        GAMEPLAYHUD_CHRONICLE?.PlayerHealthBar?.DisableHpWarningHud();
        GAMEPLAYHUD_CHRONICLE?.uiChronicleFailed?.OnPlayChronicleStageFail();
        UInGamePlayerData.instance?.IsGameplayOver = true;
    }

    /// <summary>
    /// The back button is held off while the delay after a clear is still running.
    /// </summary>
    public override bool IsEnableBackButton() => stageClearDelayTime <= 0;

    public override void OnGotoBackButtonMenu() => OnGotoLobbyMenu();

    /// <summary>The story costs nothing, so no entry is asked for.</summary>
    public override void OnRetryGameplay() => OnNextStage();

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        ChronicleSceneInfoTable = null;
    }
}

/// <summary>
/// Only holds what a story battle needs from its resources. The HUD reads the panels and the
/// cinematic once, in PostAwake_Initialize, and the battle reads the name of the victory pose.
/// </summary>
public sealed class UGameplayChroniclePrefabs : UGameplayModePrefabs
{
    /// <summary>Carries a <see cref="UGamePlayHUDLinkObject"/>.</summary>
    public SceneObject? panel_playerHUD;

    /// <summary>For a player's panel that doesn't bring its skill buttons and boss bar along.</summary>
    public SceneObject? panel_DefaultBottom,
        panel_ChronicleBossHUD;
    public SceneObject? panel_ChronicleClear,
        panel_ChronicleFail;
    public SceneObject? enterStageCinematic;
    public string victoryAnimName = "Victory";
}

/// <summary>A stage's HUD with the two plain panels of a story in place of the result screens.</summary>
public class UGameplayHUD_Chronicle : UGameplayHUD_Adventrue
{
    public UIInGameChronicleStageClear? uiChronicleClear { get; private set; }
    public UIInGameChronicleStageFail? uiChronicleFailed { get; private set; }

    public override void PostAwake_Initialize()
    {
        // Panels are placed only when the running battle is a story with its templates loaded.
        // Otherwise both result panels stay null, and calls to them are skipped.
        if (UGameplayInfo.instance is UGameplayInfo_Chronicle { MODERESOURCE_CHRONICLE: { } templates } battle)
        {
            gameplayHUDLinkObj = PlacePanel(templates.panel_playerHUD)?.Get<UGamePlayHUDLinkObject>();
            PlacePanel(templates.panel_DefaultBottom);
            uiChronicleClear = PlacePanel(templates.panel_ChronicleClear)?.Below<UIInGameChronicleStageClear>();
            uiChronicleFailed = PlacePanel(templates.panel_ChronicleFail)?.Below<UIInGameChronicleStageFail>();
            enterStageCamAnim = templates.enterStageCinematic;
            // The boss's entrance comes from the stage's row and not from the templates, so it can
            // differ from stage to stage.
            spawnBossCamAnim = UGameplayInfo_Adventrue.LoadTemplate(battle.StageSceneTable?.boss_camanim_prefab);
            skillSlowTimer = gameplayHUDLinkObj?.skillSlowTimerBar;
        }
        // Comes last, so that the base finds the link object, the cinematics and the timer already
        // set.
        base.PostAwake_Initialize();
    }

    public override void PreStart_Initialize()
    {
        // The result panels are prepared before the base starts the rest of the HUD.
        uiChronicleClear?.PreStart();
        uiChronicleFailed?.PreStart();
        base.PreStart_Initialize();
    }

    public override void EndSkillSlowTime() => skillSlowTimer?.EndSkillSlowTime();

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        uiChronicleClear = null;
        uiChronicleFailed = null;
    }
}
