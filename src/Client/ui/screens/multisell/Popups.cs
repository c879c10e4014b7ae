using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.UnitMultiSell;

/// <summary>Registers many heroes at once.</summary>
public sealed class RegisterCtrl : RealmAndGradeCtrl
{
    public UIUnitSellManage unitSellManage;

    protected override void Register(List<long> unitNos) => unitSellManage.RegisterUnit(unitNos);
}

/// <summary>The last question before a sale, with what it brings. It stays open until the server has accepted the request.</summary>
public sealed class SellConfirmCtrl : UIPopupCtrl
{
    const float CountTime = 1; // seconds

    public Label questionLabel,
        costLabel;

    /// <summary>Shown when a hero takes orbs or emblems with it.</summary>
    public SceneObject gearWarning;

    Action? confirmed;

    public void OpenWindow(List<UNetworkUnitData> heroes, int cost, Action then)
    {
        confirmed = then;
        Open();
        questionLabel.Text = string.Format(Tables.GetGameStringTableText(TextKey.SendTheChosenOffForGood), heroes.Count);
        gearWarning.SetActive(heroes.Exists(ConfirmCtrl.WearsGear));
        StartNumberingOnce(cost, 0, costLabel, true, CountTime);
    }

    public void OnBtnConfirm() => confirmed?.Invoke();
}

/// <summary>The question that comes first when a hero of a high grade is to be sold.</summary>
public sealed class SellHighGradeConfirmCtrl : UIPopupCtrl
{
    Action? confirmed;

    public void OpenWindow(Action then)
    {
        confirmed = then;
        Open();
    }

    public void OnBtnConfirm()
    {
        CloseWindow();
        confirmed?.Invoke();
    }
}
