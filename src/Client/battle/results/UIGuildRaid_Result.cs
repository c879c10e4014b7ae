/*
 * Leads through the end of a guild raid as a small state machine. OnChangeState resets the screen,
 * stores the new state and enters it. YouDied runs Fall, which offers a revival or, if none is
 * possible, moves on to Complete; that sends the result, and ShowPoints fills the screen from the
 * answer. A paid revival returns to the battle through Inactive. IsStageFail decides which outcome
 * is reported, and while IsReported is set no change of state is accepted.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The end of a guild raid: the offer of a revival after a fall, then the points for guild and member.</summary>
public sealed class UIGuildRaid_Result : RaidResult
{
    public enum EStageResultState
    {
        EState_Inactive,
        EState_Move,
        EState_Complete,
        EState_YouDied,
        EState_Max,
    }

    /// <summary>The revivals of a stage that allows none.</summary>
    const int DO_NOT_REVIVE_NUMBER = 0;

    public TweenPosition tweenPosButtonGroupYouDied;
    public SceneObject bonusMarkRoot;
    public Label titleLabel,
        suppressionPointText,
        individualPointText,
        reviveCostLabel,
        enableReviveCountLabel;
    public Button goGuildRaidButton,
        giveupButton,
        reviveButton;

    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }
    public EStageResultState State { get; private set; } = EStageResultState.EState_Max;

    /// <summary>The player has given up in the pause menu.</summary>
    public bool IsisGiveUp { get; set; }

    static int Revivals => UInGamePlayerData.instance?.reviveCount ?? 0;
    /// <summary>
    /// The price of the next revival: after one revival, that of row 2. Null when the table has no
    /// such row, and then OnRevive does nothing.
    /// </summary>
    static int? RevivePrice => Tables.GetReviveTable(Revivals + 1)?.value;

    public override void OnCreated()
    {
        goLobbyButton.Clicked.Set(GoLobby);
        goGuildRaidButton.Clicked.Set(GoGuildRaid);
        goRetryButton.Clicked.Set(RetryStage);
        giveupButton.Clicked.Set(OnGiveUp);
        reviveButton.Clicked.Set(OnRevive);
    }

    public override void OnDestroyed()
    {
        // Both flags are static and would otherwise carry over into the next raid.
        bUserCanGiveup = false;
        bTimeOver = false;
    }

    public void OnChangeState(EStageResultState newState, bool isForceUpdate)
    {
        // A finished report blocks even a forced update. Force only allows the current state to be
        // entered again.
        if (IsReported || !isForceUpdate && newState == State)
            return;
        Reset(isShown: newState != EStageResultState.EState_Inactive);
        // Stored before the state is entered, because Fall may move on to Complete at once, and a
        // later assignment would overwrite that with YouDied.
        State = newState;
        if (newState == EStageResultState.EState_YouDied)
            Fall();
        else if (newState == EStageResultState.EState_Complete)
            Complete();
        else if (newState == EStageResultState.EState_Move)
            Get<Clear_MoveCtrl>()?.OnActive();
    }

    public override void OnInactive()
    {
        base.OnInactive();
        tweenPosButtonGroupYouDied.Object.SetActive(false);
        bonusMarkRoot.SetActive(false);
        suppressionPointText.Text = "0";
        individualPointText.Text = "0";
    }

    public void OnGiveUp()
    {
        // Giving up counts only before the report, so it can't turn a reported victory into a
        // defeat. The forced update is needed because the offer of a revival is already in
        // YouDied; Fall then runs again, sees the failure and completes the raid.
        IsStageFail |= !IsReported;
        OnChangeState(EStageResultState.EState_YouDied, true);
    }

    public void OnTimeOver()
    {
        // Lets the time run out once, until a revival clears the flag.
        if (bTimeOver)
            return;
        bTimeOver = true;
        UIStageFailCtrl.EndAlarm();
        OnChangeState(EStageResultState.EState_YouDied, false);
    }

    void Fall()
    {
        var stage = StageResult.Row;
        // With three revivals allowed, the offer still comes after two and no longer after three.
        // If the stage has no row, both comparisons with null are false, and only giving up ends
        // the raid here. A failure noted earlier is kept.
        IsStageFail |= bUserCanGiveup || stage?.revive_count == DO_NOT_REVIVE_NUMBER || Revivals >= stage?.revive_count;
        if (IsStageFail)
        {
            OnChangeState(EStageResultState.EState_Complete, false);
            return;
        }
        IsPlayEndButtonAnimation = false;
        bottomUIRoot.SetActive(true);
        SlideIn(tweenPosButtonGroupYouDied);
        BattleHud?.DisAppearBottomEffect();
        if (RevivePrice is not { } price || stage == null)
            return;
        reviveCostLabel.Text = $"{price:N0}";
        enableReviveCountLabel.Text = Text(TextKey.EnableReviveCount, Revivals, stage.revive_count);
    }

    void Complete()
    {
        // Set before the request is sent, so that running out of time or giving up while the
        // answer is on its way can't report the raid twice.
        IsReported = true;
        HideBattle();
        // A refusal's own dialog leads out of the battle.
        UGameProtocol.instance.Req_StageClearReq(ShowPoints, null, 0, inIsClear: !IsStageFail);
    }

    void ShowPoints(object? response)
    {
        // The answer may come when the screen is already gone.
        if (response is not StageClearRes answer || !this.Lives())
            return;
        // Victory is checked first, so IsisGiveUp matters only for a defeat. OnGiveUp doesn't set
        // it, so declining a revival is by itself logged as Stage_Fail.
        var end =
            !IsStageFail ? END_TYPE.Stage_Clear
            : IsisGiveUp ? END_TYPE.Stage_GiveUp
            : END_TYPE.Stage_Fail;
        StageResult.LogEnd(answer, end, IsStageFail ? "N" : "Y", 0, "");
        Player.playerSceneData.ingameStartGuildIndividualPoint = answer.CurrentGuildMemberPoint;
        ShowSections(true);
        titleLabel.Text = Text(IsStageFail ? TextKey.AllDamageAddsUp : TextKey.RaidBossIsAsleep);
        // The mark appears when the server granted other points than the battle log counted, for
        // example 600 against 500, and only after a victory.
        bonusMarkRoot.SetActive(!IsStageFail && answer.nSuppressionPoint != Player.gameplayBattleLog.guildraid_suppressionPoint);
        // Widened to long before adding, so that a large total can't overflow.
        var total = (long)Player.playerSceneData.ingameStartGuildRaidSuppressionPoint + answer.nSuppressionPoint;
        suppressionPointText.Text = Points(total, answer.nSuppressionPoint);
        individualPointText.Text = Points(answer.CurrentGuildMemberPoint, answer.nGetGuildPoint);
        if (EventMoneyIn(answer.Rewards) is > 0 and var money)
            ShowEventReward(money);
        SlideIn(tweenPosButtonGroupComplete);
        PlayScoreAnimation();
    }

    /// <summary>
    /// The total already contains the gain: 12,000 points before and 500 won read as 12,500 (+500).
    /// </summary>
    static string Points(long total, int gain) => $"{Text(TextKey.GuildResultPoint, $"{total:N0}")} (+{gain:N0})";

    public void OnRevive()
    {
        if (RevivePrice is not { } price)
            return;
        // With too little cash the only button of the dialog gives up. Otherwise the request is
        // sent on Yes alone, and No leaves the offer as it was.
        if (Player.playerWallet.GetUserReource(EWalletType.Cash) < price)
            UISystemDialog.ShowPopupDialog_One(TextKey.Revival, TextKey.EnoghtReviveRuby, TextKey.Confirm, OnGiveUp);
        else
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Revival,
                TextKey.Can_Revive_Msg,
                TextKey.Yes,
                TextKey.No,
                () => UGameProtocol.instance.Req_StageRevival(Revived, null, StageResult.StageID)
            );
    }

    void Revived()
    {
        // Leaving YouDied lets the next fall count as a new state; without this, OnTimeOver's
        // unforced change would be ignored.
        OnChangeState(EStageResultState.EState_Inactive, false);
        // Raised only once the server has agreed. The next price and the limit in Fall both follow
        // from this count.
        UInGamePlayerData.instance?.reviveCount += 1;
        bTimeOver = false;
        // Before the revival, which may end the battle and send the HUD away again.
        BattleHud?.AppearBottomEffect();
        ShowJoystick(true);
        UGameplayInfo.instance?.OnReviviePlayer();
        UIStageFailCtrl.EndAlarm();
    }

    public static void GoLobby() => StageResult.Leave(EReturnLobbyType.Lobby);

    public static void GoGuildRaid() => StageResult.Leave(EReturnLobbyType.GuildRaid);

    /// <summary>
    /// A retry leaves the battle like the other exits and differs only in the destination it
    /// stores.
    /// </summary>
    public static void RetryStage() => StageResult.Leave(EReturnLobbyType.GuildRaidRetry);
}
