using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>A price in gold after the discounts of world events and the guild, with an icon for each event that counts.</summary>
public sealed class GearPrice : UIBaseCtrl
{
    const int IconPitch = 56;

    public Label costLabel;

    /// <summary>Dims the buttons while the player can't pay. They still take a press, and say why.</summary>
    public SceneObject[] disableObjs;
    public eWorldEvent worldEvent;
    public eGuildBonus guildBonus;

    /// <summary>A second kind of event whose icons show.</summary>
    public eWorldEvent chanceEvent = eWorldEvent.NONE;
    public SceneObject boostZone,
        preBoost;

    readonly List<SceneObject> boostList = [];
    int cost;

    public bool IsAffordable => Gear.Gold >= cost;

    /// <param name="fullPrice">Nothing where there is nothing left to buy.</param>
    public void Show(int? fullPrice)
    {
        var discount = Player.GetWorldEventValueAmount(worldEvent) + Player.GetGuildBonusValueAmount(guildBonus);
        cost = PriceRules.Discounted(fullPrice ?? 0, discount);
        costLabel.Text = fullPrice == null ? "-       " : $"{cost:N0}";
        costLabel.Color =
            !IsAffordable ? Palette.LossLight
            : fullPrice != null && discount > 0 ? Palette.Gain
            : Palette.Parchment;
        foreach (var overlay in disableObjs)
            overlay.SetActive(fullPrice == null || !IsAffordable);
        ShowBoosts();
    }

    void ShowBoosts()
    {
        RemoveBoosts();
        foreach (var running in Player.worldEventList)
        {
            if ((running.EventID != worldEvent && running.EventID != chanceEvent) || Player.IsPassedDateTime(running.EndDateTime))
                continue;
            var icon = UGameStatices.AddWidgetChild(boostZone, preBoost);
            icon.Transform.LocalPosition = new Vector3(IconPitch * boostList.Count, 0, 0);
            icon.Get<BoostSpec>()?.MakeSlot(running, isShowTime: true);
            boostList.Add(icon);
        }
    }

    void RemoveBoosts()
    {
        foreach (var icon in boostList)
            World.Destroy(icon);
        boostList.Clear();
    }

    public override void OnDisabled() => RemoveBoosts();
}
