/*
 * Runs a battle stage as a lesson. The zone's script and the HUD's opening both come to
 * OnStartTutoral, which hands a flow row to UIGTutoMgr; during the fight, steering, started skills
 * and chain skills are passed on to that manager, whose state also limits pausing. Saving has two
 * ways: OnStageClear saves a tutorial that stands for a stage before the base clears it, and
 * TutorialExit saves one that doesn't on the way to the lobby. Which rules apply depends on the
 * player's current tutorial id, read afresh at each use.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

public sealed class UGameplayTutorialPrefabs : UGameplayAdventruePrefabs
{
    public SceneObject panel_Guide,
        panel_Popup;

    /// <summary>In the order of <see cref="TutoPopup.ContentsType"/>.</summary>
    public SceneObject[] popupContents;
}

/// <summary>A stage in which <see cref="UIGTutoMgr"/> teaches. The first tutorial can't be lost, paused or left.</summary>
public class UGameplayInfo_Tutorial : UGameplayInfo_Adventrue
{
    public enum JoinEventType
    {
        None = -1,
        JoinSec_1,

        /// <summary>The second partner is away.</summary>
        Travel,
        JoinSec_2,
    }

    /// <summary>The zones of the first tutorial.</summary>
    public const int TSTAGEID_1 = 901,
        TSTAGEID_2 = 902,
        TSTAGEID_3 = 903,
        TSTAGEID_4 = 904;

    static readonly Vector3 waitingPlace = new(0, 0.3f, 63),
        waitingLook = new(0, 0.3f, -1);

    /// <summary>
    /// Picks the partner to join: JoinSec_1 means index 0 of JoinPawn, while Travel and JoinSec_2
    /// mean index 1.
    /// </summary>
    public JoinEventType joinType = JoinEventType.None;

    /// <summary>The first and the second partner, while they wait to join.</summary>
    readonly ARemotePawn?[] JoinPawn = new ARemotePawn?[2];

    public UGameplayTutorialPrefabs? MODERESOURCE_TUTORIAL => modeGameResources as UGameplayTutorialPrefabs;

    internal static TUTORIAL_ID Current => (TUTORIAL_ID)Player.currentTutorialID;
    internal static bool IsFirst => Current == TUTORIAL_ID.InGame_1;
    static UIGTutoMgr? Manager => UIGTutoMgr.Instance;

    /// <summary>The stage that the tutorial's map stands for; 0 for none.</summary>
    static int ReplacedStage => Tables.GetTutorialConditionTable(Player.currentTutorialID)?.tutorial_condition_value ?? 0;

    // --- starting ---

    public override void OnEnterStage()
    {
        base.OnEnterStage();
        // There is no pause menu then, so the back key offers to leave the game.
        if (IsFirst)
            Player.isTutorialRunning = true;
    }

    /// <summary>
    /// The first tutorial leaves the tag slot empty, so code that looks up that slot has to accept
    /// null.
    /// </summary>
    public override ARemotePawn? PostAwake_Adventrue_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        long inUnitNo,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    ) =>
        IsFirst && inTeamSlot == ETeamSlotType.TeamSlot_TagForLeader
            ? null
            : base.PostAwake_Adventrue_CreateRemotePawn(inPosition, inRotation, inUnitNo, inSpawnType, inTeamSlot, inObjectName);

    protected override bool MayLendTo(ETeamSlotType slot) => slot == ETeamSlotType.TeamSlot_TagForLeader;

    public override void OnStarted()
    {
        base.OnStarted();
        ASpawnKismet.instance?.SetEventCallback(OnStartTutoral);
    }

    /// <param name="id">A row of the flow table.</param>
    public void OnStartTutoral(int id)
    {
        Manager?.Object.SetActive(true);
        Manager?.StartTutorial(id);
    }

    public override void OnStartBattleScane()
    {
        localCamera?.SetChangeTarget(LeaderRemotePawn?.Transform, true);
        base.OnStartBattleScane();
        var isFirstZone = UInGamePlayerData.instance is { IsFirstStageScene: true };
        var settings = UClientGameDataUtil.clientData;
        // This overwrites the setting, which the call below then reads. In InGame_5 the first zone
        // forces SemiAuto; in later zones IsPlayedByHand is false, and the mode is whatever the
        // setting holds by then.
        if (IsPlayedByHand(isFirstZone))
            settings.battleGameAutoType = EBattleGameAutoType.SemiAuto;
        // No menu has entered this stage.
        if (IsFirst && isFirstZone)
            UGameProtocol.instance.Req_StageEnterReq(null, null, TSTAGEID_1, ESceneModeType.Scene_InGameStage);
        SetChangeAutoType(settings.battleGameAutoType, isForce: true);
        // The first tutorial shows the gauge only after 904 - 901 = 3 cleared zones; with two
        // cleared, or without player data, it is hidden. Other tutorials show it from the start. A
        // disabled gauge is left alone.
        if (LeaderRemotePawn?.ChainGaugeUI is { IsDisableChainGauge: false } gauge)
            gauge.Object.SetActive(!IsFirst || UInGamePlayerData.instance?.clearSceneIDs.Count == TSTAGEID_4 - TSTAGEID_1);
    }

    static bool IsPlayedByHand(bool isFirstZone) =>
        Current switch
        {
            TUTORIAL_ID.InGame_1 or TUTORIAL_ID.InGame_2 or TUTORIAL_ID.InGame_3 or TUTORIAL_ID.InGame_4 => true,
            TUTORIAL_ID.ConditionDayDoungeon => true,
            TUTORIAL_ID.InGame_5 or TUTORIAL_ID.InGame_6 => isFirstZone,
            _ => false,
        };

    // --- fighting ---

    public override void InputPressJoystick() => CountSteering(true);

    public override void NonInputPressJoystick() => CountSteering(false);

    /// <summary>
    /// Steering counts only while the step checks movement; in other states both joystick calls are
    /// dropped.
    /// </summary>
    static void CountSteering(bool isHeld)
    {
        if (Manager is { state: UIGTutoMgr.TutoState.CheckMove } manager)
            manager.moveCheckEvt.TimerTrigger(isHeld);
    }

    /// <summary>
    /// The pattern's "or" binds tighter than &amp;&amp;, so three things must hold: it isn't the
    /// first tutorial, the manager's state is None, Common or null for a missing manager, and the
    /// base agrees.
    /// </summary>
    protected override bool MayPause =>
        !IsFirst && Manager?.state is null or UIGTutoMgr.TutoState.None or UIGTutoMgr.TutoState.Common && base.MayPause;

    public override void OnRemoteStartedSkill(ARemotePawn inRemote, FSkillDateRemote inSkillData)
    {
        base.OnRemoteStartedSkill(inRemote, inSkillData);
        Manager?.SetSkillIconEffect(false, inRemote.TeamSlotType, inSkillData.enumType);
    }

    public override void StartChainSkill(ARemotePawn inActuator)
    {
        // The guide's widgets stay hidden for the length of the chain skill; EndChainSkill has to
        // bring them back.
        base.StartChainSkill(inActuator);
        Manager?.UIRootPrefab.SetActive(false);
    }

    public override void EndChainSkill(ARemoteLeaderPawn inLeader)
    {
        base.EndChainSkill(inLeader);
        Manager?.UIRootPrefab.SetActive(true);
        Manager?.QuestCheck(TutoGuide.TutoQuestTYpe.UseChainSkill);
    }

    public override void SetHPbyGameMode(APawn inPawn)
    {
        // A floor for heroes only: a blow that leaves 0 points is raised to 1. Once the gameplay
        // is over the floor no longer applies.
        if (
            IsFirst
            && UInGamePlayerData.instance is { IsGameplayOver: false }
            && inPawn is ARemotePawn { MyActorStat: { Union_HealthPoint: < 1 } stat }
        )
            stat.Union_HealthPoint = 1;
    }

    /// <summary>Halts the first tutorial's chain skill to introduce the zone's boss.</summary>
    [Obsolete(Uncalled.SoFar)]
    public IEnumerator TutorialChainSkillAction(ARemotePawn actuator)
    {
        if (!IsFirst)
            yield break;
        yield return Wait.Seconds(gameplayUIRes.tutorialBenares);
        // Animation, camera, blur and window are held here and released in the same order after
        // the wait. Anything added to one half needs its counterpart in the other.
        actuator.PauseAnim();
        HoldCamera(true);
        localCamera?.SplitAndBlurEffect();
        UIBossIntroCtrl.instance?.OpenWindow(SceneSpawnBoss.FirstOrDefault()?.UnitTable);
        yield return Wait.Seconds(gameplayUIRes.bossIntroUIShowTime);
        actuator.ResumePauseAnim();
        HoldCamera(false);
        localCamera?.UndoSplitAndBlurEffect();
        UIBossIntroCtrl.instance?.CloseWindow();
    }

    void HoldCamera(bool isHeld)
    {
        localCamera?.isShakeStop = isHeld;
        localCamera?.isDisableUpdate = isHeld;
    }

    // --- heroes who join ---

    /// <summary>Takes the partners who join later out of the party.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void JoinEventSetting()
    {
        if (joinType == JoinEventType.None)
            return;
        // Stored before anyone is removed from the party, because JoinPawnSpawn needs these pawns
        // later to put them back.
        JoinPawn[0] = GetLocalRemotePawn(ETeamSlotType.TeamSlot_Secondary_1);
        JoinPawn[1] = GetLocalRemotePawn(ETeamSlotType.TeamSlot_Secondary_2);
        // JoinSec_1 takes out both partners; Travel and JoinSec_2 start at index 1 and take out
        // only the second. OfType drops empty slots.
        foreach (var hero in JoinPawn[(joinType == JoinEventType.JoinSec_1 ? 0 : 1)..].OfType<ARemotePawn>())
        {
            RemoveFromParty(hero.TeamSlotType);
            hero.LeaderPawn = null;
            if (joinType == JoinEventType.Travel)
                continue;
            hero.ActorPosition = waitingPlace;
            hero.ActorRotation = Angles.Look(waitingLook);
        }
        // The second partner waits in sight only for JoinSec_2, where it is the one to join.
        if (joinType != JoinEventType.JoinSec_2)
            JoinPawn[1]?.Object.SetActive(false);
    }

    public void JoinPawnSpawn()
    {
        // No pawn is stored for None, since JoinEventSetting returns early, and then nobody joins.
        if (JoinPawn[joinType == JoinEventType.JoinSec_1 ? 0 : 1] is not { } hero)
            return;
        hero.Object.SetActive(true);
        // Its buttons find it through the party.
        StaticVar_AddRemotePawn(hero);
        hero.LeaderPawn = LeaderRemotePawn;
        hero.UnReserveSkill(false);
    }

    public void SkillSlotUp()
    {
        var joined =
            joinType == JoinEventType.JoinSec_1 ? ETeamSlotType.TeamSlot_Secondary_1 : ETeamSlotType.TeamSlot_Secondary_2;
        // The hero is looked up in the party, so JoinPawnSpawn has to run first for the buttons to
        // appear.
        gameplayHUD?.GetLocalPlayerSkillHUD(joined)?.Object.SetActive(GetLocalRemotePawn(joined) != null);
        if (gameplayHUD?.GetLocalPlayerSkillHUD(ETeamSlotType.TeamSlot_Secondary_1) is { } buttons)
            StartTask(buttons.Cor_TutoSkillEffect());
    }

    [Obsolete(Uncalled.SoFar)]
    public void ReserveSkillAll()
    {
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot <= ETeamSlotType.TeamSlot_Secondary_2; slot++)
            GetLocalRemotePawn(slot)?.UnReserveSkill(false);
    }

    // --- ending ---

    public override void OnUserGiveupGameplay()
    {
        Manager?.Stop();
        base.OnUserGiveupGameplay();
    }

    /// <summary>From here on the battle counts as the stage that it stood for.</summary>
    public override void OnStageClear()
    {
        Manager?.Stop();
        var stage = ReplacedStage;
        // With no stage to stand for, clearing goes on at once, and saving is left to
        // TutorialExit.
        if (stage == 0)
        {
            base.OnStageClear();
            return;
        }
        Player.playerSceneData.firstStageSceneTableID = stage;
        // The tutorial's own zones give way to those linked to the stage before the base clears,
        // so that it finds that stage's zones as the cleared ones.
        UInGamePlayerData.instance?.clearSceneIDs.Clear();
        UInGamePlayerData.instance?.clearSceneIDs.AddRange(UTable_StageScene.GetLinkSceneIDs(stage));
        // The base's clear waits for a successful answer. By then the current tutorial may be the
        // next one, so it mustn't rely on Current or ReplacedStage.
        SaveTutorial(base.OnStageClear);
    }

    public override IEnumerator CorPlayClearTitleAnimation()
    {
        if (!IsFirst)
        {
            yield return base.CorPlayClearTitleAnimation();
            yield break;
        }
        yield return Wait.Seconds(gameplayUIRes.waitTimeForTitle);
        GAMEPLAYHUD_ADVENTRUE?.StageClearCtrl?.OnChangeState4Tuto(UIStageClearCtrl.EStageClearState.EState_Title);
    }

    /// <summary>From the first tutorial's result to the lobby.</summary>
    public void TutorialExit()
    {
        // A tutorial that stands for a stage is saved by OnStageClear instead.
        if (ReplacedStage != 0)
            return;
        Player.playerSceneData.CheckMapShow(Player.playerSceneData.firstStageSceneTableID);
        SaveTutorial(() =>
        {
            OnLeaveStage();
            Player.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
        });
    }

    /// <summary>Nothing else leads on from here, so a failure offers to send it again.</summary>
    static void SaveTutorial(Action then) =>
        UGameProtocol.instance.RequestTutorialUpdate(
            answer =>
            {
                // Logged first, while the id is still that of the finished tutorial. The answer's
                // user data goes in before the next tutorial is set, and the caller's step comes
                // last. A retry passes the same step on, so a failed attempt doesn't lose it.
                KestrinLogAPI.TutorialEnd(Player.currentTutorialID);
                Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)answer).userInfo);
                Player.EndTutorialAndSetNextTutorial();
                then();
            },
            () =>
                UISystemDialog.ShowPopupDialog_One(
                    UStringDefine.EStrID.Str_Notification,
                    TextKey.TutorialNotSaved,
                    TextKey.TutorialSendAgain,
                    () => SaveTutorial(then)
                ),
            Player.currentTutorialID,
            Player.GetCurrentTutorialFlowStepID(),
            true
        );
}
