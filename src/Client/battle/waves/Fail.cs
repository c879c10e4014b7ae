using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.GoAndStop.InGame.Confirm;
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GoAndStop.InGame.Fail;

/// <summary>Ends a run that is lost or given up: the coins are kept, and the other rewards are shown as lost.</summary>
public sealed class MainCtrl : WavePanel
{
    const string FAIL_INTRO_ANIMATION = "UI_Animation_GoAndStop(Fail)";

    public ClipPlayer animationRoot;
    public Button mainLobbyBtn,
        goAndStopLobbyBtn;
    public Label coinCountLabel,
        keptLabel;
    public ItemSlot[] itemSlot;
    public OrbSlotSpec[] orbSlot;

    /// <summary>Around the cells; hidden while there was nothing to lose.</summary>
    public SceneObject lostRoot;

    static Confirm.MainCtrl? Question => UInGamePlayerData.instance?.goAndStopConfirmAndResultMainCtrl;

    /// <summary>With true it reports the run's end, and appears when the server has answered.</summary>
    public override void SetShow(bool isShow)
    {
        base.SetShow(false);
        if (!isShow)
            return;
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.adventrueFailBGM_ID, isLoop: false);
        RestartTask(nameof(HideSound));
        UGameProtocol.instance.RequestGoAndStopCheck(
            OnResponseClearCheckSuccess,
            OnResponseClearCheckFail,
            isClear: false,
            Player.goAndStopStageToken ?? ""
        );
    }

    IEnumerator HideSound()
    {
        yield return Wait.Seconds(1);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.CarollBattle_09);
    }

    public void OnResponseClearCheckSuccess(object answer)
    {
        Appear();
        var coins = Question?.ClearServerData?.Rewards.FindAll(item => Confirm.MainCtrl.IsCoin(item) && item.ItemQty > 0) ?? [];
        if (coins.Count > 0)
            Player.netPlayerData.isHasMail = true;
        var end = Player.goAndStopGameGiveUp ? WaveReports.End.GivenUp : WaveReports.End.Lost;
        WaveReports.WaveEnd(end, coins, (UGameplayInfo.instance as UGamePlayInfo_GoAndStop)?.LogMyUseSkillInfo ?? "");
        WaveReports.RunEnd(end, coins);
    }

    /// <summary>The player needs the ways out all the same. The server settles an open run when the next one begins.</summary>
    public void OnResponseClearCheckFail(object code) => Appear();

    void Appear()
    {
        base.SetShow(true);
        UGameplayInfo.instance?.gameplayHUD?.SetHideDefaultUI(EPanelLock.Result, true);
        animationRoot.Replay(FAIL_INTRO_ANIMATION);
        UInGamePlayerData.instance?.nextTeamMainCtrl?.SetShow(false);
        if (Question is not { } question)
            return;
        lostRoot.SetActive(question.ClearServerData != null);
        if (question.ClearServerData == null)
            keptLabel.Text = Tables.GetGameStringTableText(TextKey.WaveFailNothing);
        question.MakeRewardSlotFromFail(itemSlot, coinCountLabel);
        question.MakeOrb(orbSlot);
        mainLobbyBtn.Clicked.Set(question.OnBtnMainLobby);
        goAndStopLobbyBtn.Clicked.Set(question.OnBtnGoAndStopLobby);
    }
}
