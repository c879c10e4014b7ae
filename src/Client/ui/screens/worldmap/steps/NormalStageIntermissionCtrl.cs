/*
 * Moves the player between stage list, team and friend steps, keeping the back button, mark depth
 * and title in line with the step. OpenWindow records the step, fills its window and binds the
 * back button to the slot it was given. OnBtnBack then uses currentStep and that slot to close one
 * window and open the one before. The realm remembered by the stage step is what lets the team
 * step find its way back to the list.
 */
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap;

/// <summary>Leads through the steps before a battle of the normal world, and back through them: stage, team, friend.</summary>
public sealed class NormalStageIntermissionCtrl : UIBaseCtrl
{
    /// <summary>Panel depths of the map's marks: beside the stage list, and otherwise.</summary>
    public const int MarksInFront = 300,
        MarksBehind = 1;

    public NormalStageIntermissionSelectStageCtrl selectStageCtrl;
    public NormalStageIntermissionTeamSettingCtrl teamSettingCtrl;
    public NormalStageIntermissionFriendCtrl friendCtrl;

    public INTERMISSION_STEP currentStep { get; set; }

    /// <summary>The realm whose list the way back from the team step leads to.</summary>
    public StageInfoBase? SelectOriginalThemeSlot { get; set; }

    /// <summary>
    /// With no step set, going back takes the default branch and closes everything.
    /// </summary>
    public override void OnDisabled() => currentStep = INTERMISSION_STEP.None;

    /// <param name="slot">A realm's icon for the stage list, a stage's row for the other steps.</param>
    public void OpenWindow(INTERMISSION_STEP step, StageInfoBase slot)
    {
        currentStep = step;
        switch (step)
        {
            case INTERMISSION_STEP.SelectStage:
                SelectOriginalThemeSlot = slot;
                // The list is built from a realm's icon; a stage's row passed with this step fails
                // on the cast.
                selectStageCtrl.MakeContents((StageInfoMapIconSlot)slot);
                Hud.SetHUDPanelDepthHigh();
                break;
            case INTERMISSION_STEP.TeamSetting:
                teamSettingCtrl.MakeContents(slot);
                Hud.SetHUDPanelDepthLow();
                break;
            case INTERMISSION_STEP.FriendSetting:
                friendCtrl.MakeContents(slot);
                break;
            default:
                // Other steps are only recorded; back button, mark depth and title stay as they
                // were.
                return;
        }
        SetTopBtnEvent(slot);
        Map.SetMarkDepth(step == INTERMISSION_STEP.SelectStage ? MarksInFront : MarksBehind);
        Map.SetTitleName();
    }

    /// <summary>
    /// The handler captures the slot, so it has to be bound again whenever the slot changes.
    /// </summary>
    public void SetTopBtnEvent(StageInfoBase slot) => Bar?.SetBackBtnEvent(this, () => OnBtnBack(slot));

    public void CloseAllIntermission()
    {
        friendCtrl.OnBtnCloseWindow();
        teamSettingCtrl.OnBtnCloseWindow();
        selectStageCtrl.OnBtnCloseWindow();
    }

    public void OnBtnBack(StageInfoBase slot)
    {
        switch (currentStep)
        {
            case INTERMISSION_STEP.FriendSetting:
                friendCtrl.OnBtnCloseWindow();
                OpenWindow(INTERMISSION_STEP.TeamSetting, slot);
                break;
            // Must stand before the next case, which would also match a secret stage while a realm
            // is remembered. The way back is a popup and not a realm's list, so step, depth and
            // title are set here without OpenWindow.
            case INTERMISSION_STEP.TeamSetting when slot.isSecretStage:
                teamSettingCtrl.OnBtnCloseWindow();
                currentStep = INTERMISSION_STEP.SelectStage;
                Map.SetMarkDepth(MarksInFront);
                Map.SetTitleName();
                Popups.OpenWindow(POPUP_TYPE.SecretStage);
                break;
            // The slot is a stage's row here, so the remembered icon goes to OpenWindow, and the
            // row to ReturnTo once the list is filled.
            case INTERMISSION_STEP.TeamSetting when SelectOriginalThemeSlot is { } realm:
                teamSettingCtrl.OnBtnCloseWindow();
                OpenWindow(INTERMISSION_STEP.SelectStage, realm);
                selectStageCtrl.ReturnTo(slot);
                break;
            // Reached from the stage list, with no step, or from the team step when no realm is
            // remembered.
            default:
                if (slot.isSecretStage)
                    World.Find<ISecretStages>()?.CloseWindow();
                Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
                CloseAllIntermission();
                break;
        }
    }
}

/// <summary>The normal world's friend step.</summary>
public sealed class NormalStageIntermissionFriendCtrl : StageReadyFriendSettingCtrl;
