using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>The price on a button, with what world events and the guild take off it.</summary>
public sealed class GrowthPrice : UIBaseCtrl
{
    /// <summary>Struck out beside the price while there is a discount.</summary>
    public Label fullPriceLabel;
    public Sprite strike;
    public Label costLabel,
        discountLabel;
    public SceneObject discountRoot;
    public Button button;

    /// <summary>The icons of the running events, from right to left.</summary>
    public BoostSpec[] boostList;

    /// <summary>Which event and which guild bonus count here.</summary>
    public eWorldEvent worldEvent;
    public eGuildBonus guildBonus;

    /// <summary>Events that have an icon here although they leave the price alone, such as better chances.</summary>
    public eWorldEvent[] otherEvents = [];

    public int cost { get; private set; }

    /// <summary>The discount as a share of 1.</summary>
    public float goldDownCount { get; private set; }

    public bool IsAffordable => Player.playerWallet.GetUserReource(EWalletType.Gold) >= cost;

    /// <param name="isReady">Otherwise the button is grey. It still takes clicks, so that its screen can say why.</param>
    public void Show(int fullPrice, bool isReady = true)
    {
        var oldCost = cost;
        cost = Discounted(fullPrice);
        Write(fullPriceLabel, cost < fullPrice ? $"{fullPrice:N0}" : "");
        strike.Object.SetActive(cost < fullPrice);
        strike.Width = (int)fullPriceLabel.TextSize.X;
        costLabel.Color =
            !IsAffordable ? Palette.Loss
            : goldDownCount > 0 ? Palette.Gain
            : Palette.Parchment;
        StopAllTasks();
        costLabel.Text = $"{cost:N0}";
        if (!Player.isTutorialRunning && Object.ActiveInHierarchy)
            StartNumbering(cost, oldCost, costLabel);
        ShowReady(button, isReady && IsAffordable);
        SetBoostIcon();
    }

    /// <summary>What is left of a price today.</summary>
    public int Discounted(int fullPrice)
    {
        goldDownCount = Player.GetWorldEventValueAmount(worldEvent) + Player.GetGuildBonusValueAmount(guildBonus);
        return PriceRules.Discounted(fullPrice, goldDownCount);
    }

    /// <summary>Makes a button with a price green or grey.</summary>
    public static void ShowReady(Button button, bool isReady) =>
        button.NormalSprite = isReady ? "button-price-normal" : "button-price-disabled";

    /// <summary>For a hero or an item that can't grow any further.</summary>
    public void ShowNone(string dash = "--")
    {
        Show(0, isReady: false);
        StopAllTasks();
        costLabel.Text = dash;
        costLabel.Color = Palette.Parchment;
        discountRoot.SetActive(false);
    }

    void SetBoostIcon()
    {
        discountRoot.SetActive(goldDownCount > 0);
        Write(discountLabel, $"-{goldDownCount * 100:0}%");
        var events = otherEvents.Prepend(worldEvent).SelectMany(Player.WorldEvents).ToList();
        foreach (var (i, icon) in boostList.Index())
        {
            icon.Object.SetActive(i < events.Count);
            if (i < events.Count)
                icon.MakeSlot(events[i], true);
        }
    }

    public override void OnDisabled() => cost = 0;
}
