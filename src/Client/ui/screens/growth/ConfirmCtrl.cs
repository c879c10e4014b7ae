using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>The confirm popup of growth screens: the heroes to be consumed, and the price.</summary>
public sealed class ConfirmCtrl : UIPopupCtrl
{
    const int CardPitch = 94;

    public UICharacterStatInform[] cards;
    public Label costLabel;

    /// <summary>Shown when a hero takes orbs or emblems with it.</summary>
    public SceneObject gearWarning;

    Action? confirmed;
    DateTime openedOn;

    public void OpenWindow(List<UNetworkUnitData> heroes, int cost, Action then)
    {
        Open();
        confirmed = then;
        openedOn = DailyEvents.ServerDay;
        foreach (var (i, card) in cards.Index())
        {
            card.SetCharacterStatByData(heroes.ElementAtOrDefault(i));
            var x = (i - (Math.Min(heroes.Count, cards.Length) - 1) / 2f) * CardPitch;
            card.Transform.LocalPosition = new Vector3(x, card.Transform.LocalPosition.Y, 0);
        }
        gearWarning.SetActive(heroes.Exists(WearsGear));
        StartNumberingOnce(cost, 0, costLabel, true, UGameStatices.LABEL_NUMBERING_TIME);
    }

    public static bool WearsGear(UNetworkUnitData hero) => hero.EquipOrb.Concat(hero.EquipEmblem).Any(item => item != 0);

    /// <summary>The screen closes the popup.</summary>
    public void OnBtnConfirm()
    {
        if (!DailyEvents.CloseOutdated(this, openedOn))
            confirmed?.Invoke();
    }
}
