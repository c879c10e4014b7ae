using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WakeUp;

/// <summary>The awakening screen: one step for gold and crystals. A step that changes the hero's look has a scene of its own.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public UnitInfoCtrl unitInfoCtrl;
    public WakeUpStepCtrl wakeUpStepCtrl;
    public WakeUpConfirmCtrl wakeUpConfirmCtrl;
    public WakeUpResultCtrl wakeUpResultCtrl;

    long unitNo;

    /// <summary>As they were when the request was sent.</summary>
    int beforeGold,
        beforeUnitTableID;

    protected internal override int TitleKey => TextKey.UltimateUp;
    protected override bool ShowsDiscounts => true;

    UNetworkUnitData? Hero => Player.netPlayerData.FindUnitData(unitNo);
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    protected override IEnumerator SetUp()
    {
        unitNo = GetLobbyMenuData().CurrentTargetUnitUID;
        if (Hero is not { } hero)
        {
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
            yield break;
        }
        unitInfoCtrl.Init();
        unitInfoCtrl.MakeContents(unitNo);

        // A request that never got its answer leaves the id behind, too; the hero has its old look then.
        var isBackFromCinematic =
            Player.wakeUpUnitTableID != 0 && Player.wakeUpUnitTableID != hero.unitTableID && hero.ChangedLook;
        Player.wakeUpUnitTableID = 0;
        if (!isBackFromCinematic)
            yield break;
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        wakeUpResultCtrl.OpenWindow(unitNo, isSkipCombineAnim: true, isSkipCheckLook: true);
    }

    /// <summary>The result shows the panel anew when it closes, and checks for a tutorial itself.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (Hero != null && !wakeUpResultCtrl.IsActivePopup())
            unitInfoCtrl.MakeContents(unitNo);
    }

    public void RequestWakeUp()
    {
        if (Hero is not { NextStep: { } step } hero)
            return;
        beforeGold = Gold;
        beforeUnitTableID = hero.unitTableID;
        if (step.unit_id != 0)
            Player.wakeUpUnitTableID = hero.unitTableID;
        UGameProtocol.instance.Req_UnitUltimateUp(ResponseWakeUpSuccess, ResponseWakeUpFail, unitNo);
    }

    public void ResponseWakeUpSuccess()
    {
        if (Hero is not { LastStep: { } step } hero)
            return;
        KestrinLogAPI.CharacterUltimateUp(
            unitNo,
            beforeUnitTableID,
            GrowthLog.Describe([hero]),
            DescribeMaterials(step),
            beforeGold - Gold,
            beforeGold,
            Gold,
            Player.playerSceneData.GetFarAwayWorldMapStage(),
            hero.ultimateGrade
        );
        wakeUpConfirmCtrl.CloseWindow();
        wakeUpResultCtrl.OpenWindow(unitNo, isSkipCombineAnim: false, isSkipCheckLook: false);
    }

    /// <summary>A comma stands before every place but the first, also when the first is empty.</summary>
    static string DescribeMaterials(UTable_UnitUltimateUp step) =>
        string.Concat(
            WakeUpRules
                .Places(step)
                .Select((place, i) => place.ItemID > 0 ? $"{(i > 0 ? "," : "")}{place.ItemID}-{place.NeedCount}" : "")
        );

    public void ResponseWakeUpFail() => Player.wakeUpUnitTableID = 0;

    public void OnBtnStepInfo() => wakeUpStepCtrl.OpenWindow(unitNo);

    public void OnBtnItemList() => OpenWindowOnce(UGameStatices.CONST_UltimateItem, UGameStatices.CONST_TAG_UltimateItemCtrl);

    public void OnBtnGetOperatorPopup() =>
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideUnitAwakeningResource);

    public override void OnDisabled()
    {
        base.OnDisabled();
        unitNo = 0;
        beforeGold = 0;
        beforeUnitTableID = 0;
    }
}
