using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.UnitMultiSell;

/// <summary>The heroes that are registered for sale, their price, and the request. The registration outlasts a visit.</summary>
public sealed class UIUnitSellManage : UIBaseCtrl
{
    public MaterialPicker registered;
    public ScrollView scrollView;
    public Button sellBtn;
    public Label costLabel;
    public RegisterCtrl registerCtrl;
    public SellConfirmCtrl sellConfirmCtrl;
    public SellHighGradeConfirmCtrl sellHighGradeConfirmCtrl;

    UIScrollUnitManage scrollUnitManage;
    int cost;

    public override void OnCreated()
    {
        registered.Changed = CalculateCost;
        registered.fullText = TextKey.UnitSellMaxNoti;
        registered.lockedText = TextKey.CantSellLockUnit;
        registered.inTeamText = TextKey.CantSellTeamUnit;
        registered.awayText = TextKey.CantSellExpeditionUnit;
    }

    public void MakeContent(UIScrollUnitManage list)
    {
        scrollUnitManage = list;
        list.CreateUnitSellItemList(registered.Toggle);
        registered.Resume(list);
        scrollView.ResetPosition();
    }

    void CalculateCost()
    {
        cost = registered.Heroes.Sum(hero => Tables.GetUnitPriceTable(hero.unitGrade)?.price ?? 0);
        StartNumberingOnce(cost, 0, costLabel, true, UGameStatices.LABEL_NUMBERING_TIME);
        GrowthPrice.ShowReady(sellBtn, registered.Chosen.Count > 0);
    }

    public void OnBtnRegister() => registerCtrl.OpenWindow(scrollUnitManage.AllScrollUnitNOs());

    /// <summary>The heroes take the place of those that were registered.</summary>
    public void RegisterUnit(List<long> unitNos)
    {
        registered.Replace(unitNos);
        scrollView.ResetPosition();
        registerCtrl.CloseWindow();
    }

    /// <summary>Whether the hero isn't locked or in use. Otherwise the player is told why, unless it is to be quiet.</summary>
    public bool IsAbleToSell(long unitNo, bool inIsShowMsg) =>
        Player.netPlayerData.FindUnitData(unitNo) is { } hero && registered.IsAvailable(hero, quiet: !inIsShowMsg);

    public void ConfirmRegister(long unitNo) => registered.ResistMaterialUnit(unitNo);

    public void UnRegisterUnit(long unitNo) => registered.UnRegistUnit(unitNo);

    public void OnBtnSell()
    {
        if (registered.Chosen.Count == 0)
            UISystemDialog.ShowSlideMessage(EStrID.ResistSellUnit);
        else if (registered.Heroes.Exists(hero => hero.unitGrade >= Const_ConfirmSellUnitGrade))
            sellHighGradeConfirmCtrl.OpenWindow(OpenConfirm);
        else
            OpenConfirm();
    }

    void OpenConfirm() => sellConfirmCtrl.OpenWindow(registered.Heroes, cost, UnitSell);

    /// <summary>A refusal needs no handler: the request layer shows it, and the registration stays.</summary>
    public void UnitSell()
    {
        var sent = new Consumption(registered.Heroes);
        UGameProtocol.instance.Req_ItemSellReq(() => SuccessUnitSell(sent), null, EServerSellItemType.Unit, sent.UnitNos);
    }

    /// <summary>The screen forgets the heroes at once, so that they can't be offered again however the dialog is closed.</summary>
    void SuccessUnitSell(Consumption sent)
    {
        sent.LeaveSavedTeams();
        GrowthLog.Sold(sent);
        CompleteUnitSell(sent.UnitNos);
        UISystemDialog.ShowPopupDialog_One(EStrID.UnitSell, EStrID.SuccessUnitSell, EStrID.Confirm);
    }

    void CompleteUnitSell(List<long> sold)
    {
        sellConfirmCtrl.CloseWindow();
        registered.Replace([]);
        sold.ForEach(scrollUnitManage.DeleteItem);
        scrollUnitManage.RepositionList();
        scrollView.ResetPosition();
    }
}
