using Kestrin.Client.Preview;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The way into the battle, from the step's button or from auto play.</summary>
public abstract partial class StageReadyFriendSettingCtrl
{
    /// <summary>A tutorial of this kind plays a map of its own in place of a stage.</summary>
    const int ReplacesStage = 2;

    StageInfoBase selectStageSlot = null!;

    public void OnBtnNextStep()
    {
        if (CheckClearLimit(selectStageSlot.StageID))
            RequestEnter();
    }

    public void OnBtnNextStepFromAutoPlay(StageInfoBase inSlot)
    {
        selectStageSlot = inSlot;
        Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.Retry;
        if (Progress.IsClearStage(Tables.GetClientDataToInt(EClientGameDataID.AutoSkillEnableStageID)))
        {
            Settings.battleGameAutoType = EBattleGameAutoType.Auto;
            UClientGameDataUtil.SaveClientData();
        }
        RequestEnter();
        if (Player.netPlayerData.CurrStageTeamData.IsValid())
            return;
        // Without a leader nothing is sent, and no answer would end the repeats.
        Progress.SetDisableAutoPlay();
        Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
    }

    void RequestEnter()
    {
        // The request reckons the cost with this theme's discount.
        Progress.stageThemaButtonID = selectStageSlot.themaGroupID;
        Progress.firstStageSceneTableID = selectStageSlot.StageID;
        UGameProtocol.instance.Req_StageEnterReq(
            SuccessConnectServer,
            FailConnectServer,
            selectStageSlot.StageID,
            ESceneModeType.Scene_InGameStage
        );
    }

    void SuccessConnectServer()
    {
        var stage = selectStageSlot.StageAttributeTableList[0];
        Progress.selectStageClearTypeData = (STAGE_CLEAR_TYPE_ORDER)Realms.GetSelectStageClearTypeData(stage.stage_id);
        Progress.stageGroupID = stage.stage_group_id;
        // A step that was left for another screen, and not returned to, is not where the battle leads back to.
        Player.normalStageInterMissionStep = INTERMISSION_STEP.None;
        Player.reverseStageIntermissionStep = INTERMISSION_STEP.None;
        SendGamePlayStartLog(
            new()
            {
                PlayMode = (UTable_ThemaGroup.EStageType)stage.stage_type,
                UseStaminaType = EStaminaType.Stamina_Stage,
                StaminaCount = selectStageSlot.StaminaCost,
                StageId = stage.stage_id,
                StageDifficult = selectStageSlot.StageEnterTable!.stage_grade,
            }
        );
        DestroyDontDestroyObject();

        var tutorial = Tables.GetTutorialConditionTable(Player.currentTutorialID);
        var hasTagHero = Player.netPlayerData.CurrStageTeamData[ETeamSlotType.TeamSlot_TagForLeader] != 0;
        if (tutorial?.id == (int)TUTORIAL_ID.InGame_3 && !hasTagHero)
            UGameProtocol.instance.RequestTutorialUpdate(
                OnResponseStrikerTuto,
                OnResponseStrikerTutoFail,
                tutorial.id,
                Player.GetCurrentTutorialFlowStepID(),
                true
            );
        else if (tutorial is { tutorial_condition_type: ReplacesStage } && tutorial.tutorial_condition_value == stage.stage_id)
        {
            Progress.firstStageSceneTableID = tutorial.tutorial_map_id;
            LoadBattle(ESceneModeType.Scene_InGameTutorial);
        }
        else
            LoadBattle(ESceneModeType.Scene_InGameStage);
    }

    /// <summary>Without a tag hero, the tutorial about it is skipped.</summary>
    static void OnResponseStrikerTuto(object response)
    {
        Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)response).userInfo);
        Player.EndTutorialAndSetNextTutorial();
        LoadBattle(ESceneModeType.Scene_InGameStage);
    }

    /// <summary>The stamina is spent by now, so the battle begins all the same.</summary>
    static void OnResponseStrikerTutoFail() => LoadBattle(ESceneModeType.Scene_InGameStage);

    static void LoadBattle(ESceneModeType mode)
    {
        Player.SetLoadingToNextScene(mode, Tables.GetStageScene(Progress.firstStageSceneTableID)!.scene_file);
        CommonSceneManager.Instance.HideScenes();
    }

    void FailConnectServer(object inResult)
    {
        Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        if (inResult is ResultCode.eFRIEND_SET_FRIEND_NULL or ResultCode.eSTAGE_ENTER_WITH_FRIEND_ALREADY_USE)
            ReturnFriendsHero();
        if (inResult is ResultCode.eSTAGE_NOT_ENOUGH_STAMINA)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideAdventureKey);
        World.Find<AutoPlayCtrl>()?.CloseWindow();
    }

    /// <summary>The friend has ended the friendship meanwhile, or has already helped the player on another computer.</summary>
    void ReturnFriendsHero()
    {
        TeamAndBuddyUnitPreview.Team?.UnRegBuddyUnit();
        UGameProtocol.instance.Req_FriendListReq(
            () =>
            {
                if (friendRoot.ActiveSelf)
                    MakeContents(selectStageSlot);
            },
            null
        );
    }
}
