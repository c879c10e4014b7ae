/*
 * Drives the victory screen as a state machine and holds the rules for leaving it. OnChangeState
 * drops repeats, closes the panels by message, switches the root and its collider, then opens the
 * panel of the new step. The reward step also looks at the reply kept by the result panel, to
 * choose between two reward panels. The exits are static and work on the player's scene data; most
 * end in StageResult.Leave, while NextMission notes its destination and goes through the running
 * battle.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The screen of a victory. Each step is a panel on the same object, which asks for the next step when it is done.</summary>
public sealed class UIStageClearCtrl : Component
{
    public enum EStageClearState
    {
        EState_Inactive,
        EState_Move,
        EState_Title,
        EState_StageExp,
        EState_ResultBox,
        EState_Reward,
        EState_Max,
    }

    public SceneObject rootResultObject,
        rootCollider;

    /// <summary>
    /// EState_Max stands for a screen that has not been opened, so a first change to
    /// EState_Inactive still runs and hides it.
    /// </summary>
    public EStageClearState State { get; private set; } = EStageClearState.EState_Max;

    /// <summary>The last buttons have appeared.</summary>
    public bool IsPlayEndButtonAnimation { get; private set; }

    static UPlayerSceneData Progress => Player.playerSceneData;

    public void OnChangeState(EStageClearState newState)
    {
        if (newState == State)
            return;
        // Set before any panel runs: if a panel asks for the next step from within OnActive, that
        // nested change is kept and not overwritten here.
        State = newState;
        // Sent by method name to the whole object, so each panel's method must keep this name. It
        // has to come before the switch, or it would close the panel just opened.
        Object.Send(nameof(Clear_TitleCtrl.OnInactive));
        rootResultObject.SetActive(newState != EStageClearState.EState_Inactive);
        rootCollider.SetActive(newState != EStageClearState.EState_Inactive);
        switch (newState)
        {
            case EStageClearState.EState_Move:
                Get<Clear_MoveCtrl>()?.OnActive();
                break;
            case EStageClearState.EState_Title:
                Get<Clear_TitleCtrl>()?.OnActive();
                break;
            case EStageClearState.EState_StageExp:
                Get<Clear_ResultCtrl>()?.OnActive();
                break;
            case EStageClearState.EState_ResultBox:
                Get<Clear_ResultBoxCtrl>()?.OnActive();
                break;
            // Three rewards open the multiple panel, one or none the single. Without a result
            // panel or reply the comparison is false, which also leads to the single one.
            case EStageClearState.EState_Reward when Get<Clear_ResultCtrl>()?.protocolRes?.Rewards.Count > 1:
                Get<Clear_MultiRewardCtrl>()?.OnActive();
                break;
            case EStageClearState.EState_Reward:
                Get<Clear_RewardCtrl>()?.OnActive();
                break;
        }
    }

    public void OnChangeState4Tuto(EStageClearState newState) => OnChangeState(newState);

    public void OnButtonAnimationEnd()
    {
        // An animation that ends while the screen is closed or not yet opened doesn't count.
        if (State is not (EStageClearState.EState_Inactive or EStageClearState.EState_Max))
            IsPlayEndButtonAnimation = true;
    }

    // --- the ways out; while battles repeat, only the retry is open ---

    public static void GoLobby() => LeaveUnlessRepeating(EReturnLobbyType.Lobby);

    public static void GoWorldMap() => LeaveUnlessRepeating(EReturnLobbyType.World);

    public static void GoSummon() => LeaveUnlessRepeating(EReturnLobbyType.Summon);

    public static void GoSecretStage()
    {
        if (Progress.isAutoPlay)
            return;
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Secret_Create;
        StageResult.Leave(EReturnLobbyType.World);
    }

    public static void NextMission()
    {
        if (Progress.isAutoPlay)
            return;
        // Has to be set before the call below, which starts the way back to the lobby.
        Progress.stageReturnType = EReturnLobbyType.NextStage;
        UGameplayInfo.instance?.OnGotoLobbyMenu();
    }

    public static void RetryStage() => StageResult.Leave(EReturnLobbyType.Retry);

    static void LeaveUnlessRepeating(EReturnLobbyType where)
    {
        if (!Progress.isAutoPlay)
            StageResult.Leave(where);
    }

    public static bool IsEnableRetryStage() => true;

    /// <summary>
    /// Tells whether a stage follows the current one; the tower, adventure themes and the other
    /// stage groups each have their own way to find it.
    /// </summary>
    public static bool IsNextStageAnFloor()
    {
        var stage = Progress.firstStageSceneTableID;
        // The limit itself is excluded: if the tower began at 1000 with a count of 50, 1049 would
        // have a successor and 1050 none.
        if (Progress.stageGroupID == (int)STAGE_THEME_GROUP_ID.Infinity)
            return stage < const_beginTowerTableID + Tables.GetDefineTableValue(DEFINE_VALUE.INFINITY_TOWER_FLOOR_MAX_COUNT);
        var theme = Tables.GetThemaGroupTable(Progress.stageThemaButtonID);
        // A missing theme is looked up by stage group, and a missing group means no next stage. In
        // both tables 0 stands for none.
        return theme?.GetStageType() == UTable_ThemaGroup.EStageType.ADVENTURE
            ? theme.GetThisGroupNextStage(stage) != 0
            : Tables.GetStageGroupTable(Progress.stageGroupID)?.GetNextStageID(stage) is not (null or 0);
    }
}
