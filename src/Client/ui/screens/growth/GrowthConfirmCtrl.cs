using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>The confirm popup of growth screens: the heroes to be consumed, and the price.</summary>
public sealed class GrowthConfirmCtrl : UIPopupCtrl
{
    public UICharacterStatInform[] cards;
    public Label costLabel;

    Action? confirmed;

    public void OpenWindow(List<UNetworkUnitData> heroes, int cost, Action then)
    {
        Open();
        confirmed = then;
        for (var i = 0; i < cards.Length; i++)
            cards[i].SetCharacterStatByData(i < heroes.Count ? heroes[i] : null);
        Write(costLabel, $"{cost:N0}");
    }

    /// <summary>The popup stays open until the server has accepted the request.</summary>
    public void OnBtnConfirm() => confirmed?.Invoke();
}
