using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>Asks once more: who goes on shore leave, and at what price.</summary>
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

    /// <summary>It stays open until the server has agreed.</summary>
    public void OnBtnConfirm() => confirmed?.Invoke();
}
