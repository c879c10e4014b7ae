/*
 * Handles a defeat: it shows the title, offers a paid revival while the stage allows one, and
 * otherwise reports the loss. OnActive gives up at once or starts PlayAnimation, which ends in
 * OnGiveup or in the offer of ShowFailReward. A revival goes through OnRevive and ConfirmRevive to
 * ReviveServerSuccess, which returns the player to the battle. The ways of giving up meet in
 * OnGiveup, whose answer reaches Fail_ResultCtrl through ShowEarnings. The static flags
 * bUserCanGiveup and bTimeOver steer both the path and the title.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UIStageFailCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The title of a defeat, and the offer of a revival. Who declines it, or gets none, has the defeat reported.</summary>
public sealed class Fail_YouDiedCtrl : Component
{
    const string TitleClip = "UI_Animation_Adventrue(Fail)";

    public SceneObject blackBG,
        failTitle;
    public ClipPlayer titleAnim;
    public Label titleLabel;

    // The offer shows what the stage may still give.
    public SceneObject rootRewardItemPopup;
    public Grid rewardItemGrid;
    public Slot_FailReward copyRewardSlot;
    public Button reviveButton,
        giveupButton;
    public Label reviveCostLabel,
        enableReviveCountLabel;

    readonly List<Slot_FailReward> rewardSlots = [];

    /// <summary>The server takes the end of a battle only once.</summary>
    bool isReported;

    static int Revivals => UInGamePlayerData.instance?.reviveCount ?? 0;
    /// <summary>
    /// The price of the next revival: after one revival, row 2 is read. It is null when the table
    /// has no such row, and OnRevive then does nothing.
    /// </summary>
    static int? Price => Tables.GetReviveTable(Revivals + 1)?.value;
    static UGameplayHUD_Adventrue? Hud => UGameplayInfo.instance?.gameplayHUD as UGameplayHUD_Adventrue;

    public void OnActive()
    {
        var progress = Player.playerSceneData;
        Player.RevertCondtionTypeTutorial(TUTORIAL_ID.ConditionDayDoungeon);
        // A defeat in battle leaves auto play as it was, and PlayAnimation then gives up without
        // an offer. When the time runs out it is switched off, so the offer can appear.
        if (bUserCanGiveup || bTimeOver)
            progress.isAutoPlay = false;
        progress.isFailMission = true;
        Hud?.DisAppearEffect();
        UGameplayInfo.instance?.joystickInput?.Object.SetActive(false);
        // Giving up outranks the clock: a player who declines after the time ran out reads "STAGE
        // FAIL".
        titleLabel.Text = bTimeOver && !bUserCanGiveup ? "TIME OVER" : "STAGE FAIL";
        blackBG.SetActive(false);
        failTitle.SetActive(true);
        // With a revive_count of 3, the third revival is the last and the next defeat is reported
        // at once. Without a stage row the comparison is false, and the offer may still appear.
        if (Player.CheckCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoFirstDie) || Revivals >= StageResult.Row?.revive_count)
            OnGiveup();
        else
            RestartTask(nameof(PlayAnimation));
    }

    public void OnInactive()
    {
        blackBG.SetActive(false);
        failTitle.SetActive(false);
        rootRewardItemPopup.SetActive(false);
        copyRewardSlot.Object.SetActive(false);
        reviveButton.Clicked.Clear();
        giveupButton.Clicked.Clear();
    }

    IEnumerator PlayAnimation()
    {
        titleAnim.Play(TitleClip);
        while (titleAnim.IsPlaying())
            yield return null;
        // bUserCanGiveup is set by OnBtnGiveUp, which plays the title a second time. This test
        // then reports the defeat instead of repeating the offer.
        if (bUserCanGiveup || Player.playerSceneData.isAutoPlay)
            OnGiveup();
        else
            ShowFailReward();
    }

    void ShowFailReward()
    {
        var stage = StageResult.Row;
        // Without a price or a stage row the labels keep their text, but the popup still opens so
        // that the player can give up.
        if (Price is { } price && stage != null)
        {
            reviveCostLabel.Text = $"{price:N0}";
            enableReviveCountLabel.Text = string.Format(
                Tables.GetGameStringTableText(TextKey.EnableReviveCount),
                Revivals,
                stage.revive_count
            );
        }
        // After a revival the player may fall again. The slots from the first offer are kept, so
        // they are not added twice.
        if (rewardSlots.Count == 0)
            foreach (var row in stage?.GetStageRewardList().Where(StillWaits) ?? [])
                AddSlot(row);
        rootRewardItemPopup.SetActive(true);
        rewardItemGrid.Reposition();
        reviveButton.Clicked.Set(OnRevive);
        giveupButton.Clicked.Set(OnBtnGiveUp);
    }

    /// <summary>What the first clear brings is gone for whoever has it already.</summary>
    static bool StillWaits(UTable_StagePreview row) =>
        row.ui_string != TextKey.FirstTime
        || Tables.GetStageAttributeTable(row.stage_id) is not { } stage
        || Player.playerSceneData.GetStageClearID(stage.stage_group_id) < stage.id;

    void AddSlot(UTable_StagePreview row)
    {
        // The copy is shown if OnSettingSlot accepts the row. It joins the list either way, which
        // is what stops a second filling.
        var slot = World.Copy(copyRewardSlot, rewardItemGrid.Object);
        slot.Object.SetActive(slot.OnSettingSlot(row));
        rewardSlots.Add(slot);
    }

    // --- revival ---

    public void OnRevive()
    {
        if (Price is not { } price)
            return;
        // Holding exactly the price is enough.
        if (Player.playerWallet.GetUserReource(EWalletType.Cash) < price)
            UISystemDialog.ShowPopupDialog_One(
                TextKey.Revival,
                TextKey.EnoghtReviveRuby,
                UStringDefine.EStrID.Confirm,
                OnEnoghtReviveRuby
            );
        else
            UISystemDialog.ShowPopupDialog_Two(TextKey.Revival, TextKey.Can_Revive_Msg, TextKey.Yes, TextKey.No, ConfirmRevive);
    }

    /// <summary>
    /// Confirming the shortage of cash reports the defeat directly, without the second title that
    /// OnBtnGiveUp plays.
    /// </summary>
    public void OnEnoghtReviveRuby() => OnGiveup();

    public void ConfirmRevive() =>
        UGameProtocol.instance.Req_StageRevival(ReviveServerSuccess, ReviveServerFailed, StageResult.StageID);

    public void ReviveServerSuccess()
    {
        Get<UIStageFailCtrl>()?.OnChangeState(EStageFailState.EState_Inactive);
        // Counted after the server has agreed, so a refused revival raises neither the next price
        // nor the count against the stage's limit.
        UInGamePlayerData.instance?.reviveCount += 1;
        // Otherwise a later defeat would still count as a time-out, with its title and the loss of
        // auto play.
        bTimeOver = false;
        // Before the revival, which may end the zone and send the HUD away again.
        Hud?.AppearEffect();
        UGameplayInfo.instance?.joystickInput?.Object.SetActive(true);
        UGameplayInfo.instance?.OnReviviePlayer();
        EndAlarm();
    }

    /// <summary>The offer stays open behind the refusal's dialog.</summary>
    public static void ReviveServerFailed() { }

    // --- giving up ---

    public void OnBtnGiveUp()
    {
        // The flag must be set before OnActive runs again, since it decides the title and sends
        // PlayAnimation to OnGiveup. OnInactive first closes the offer and clears both buttons, so
        // they cannot be tapped during the replay.
        bUserCanGiveup = true;
        OnInactive();
        OnActive();
    }

    public void OnGiveup()
    {
        if (isReported)
            return;
        isReported = true;
        rootRewardItemPopup.SetActive(false);
        // The panel notes the player's values before the request, so that it can count up from
        // them after the answer.
        Get<Fail_ResultCtrl>()?.SetBeforePlayerData();
        if (StageResult.IsRegionRaid)
            UGameProtocol.instance.Req_StageDragonRaidEndReq(StageFailDragonRaid, ProtocolError);
        else
            UGameProtocol.instance.Req_StageClearReq(StageFail, ProtocolError, 0, inIsClear: false);
    }

    /// <summary>The refusal's own dialog leads out of the battle.</summary>
    public static void ProtocolError() { }

    public void StageFail(object? inClearData)
    {
        // A late answer is dropped when this component no longer lives.
        if (inClearData is not StageClearRes answer || !this.Lives())
            return;
        StageResult.LogEnd(answer, END_TYPE.Stage_GiveUp, "N", 0, "");
        ShowEarnings(answer);
    }

    /// <summary>Nothing is earned here, but the player needs the buttons that follow.</summary>
    public void StageFailDragonRaid(object? inClearData) => ShowEarnings(new StageClearRes());

    void ShowEarnings(StageClearRes answer)
    {
        // Handed over before the state changes, because Fail_ResultCtrl reads it to recognise a
        // first defeat.
        Get<Fail_ResultCtrl>()?.protocolRes = answer;
        Get<UIStageFailCtrl>()?.OnChangeState(EStageFailState.EState_StageFailExp);
    }
}
