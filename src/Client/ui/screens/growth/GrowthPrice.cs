using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>The price on a button, with what festivals and the guild take off it.</summary>
public sealed class GrowthPrice : UIBaseCtrl
{
    /// <summary>Struck out beside the price while there is a discount.</summary>
    public Label fullPriceLabel;
    public Sprite strike;
    public Label costLabel,
        discountLabel;
    public SceneObject discountRoot;
    public Button button;

    /// <summary>Which event and which guild bonus count here.</summary>
    public eWorldEvent worldEvent;
    public eGuildBonus guildBonus;

    public int cost { get; private set; }

    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    public bool IsAffordable => Gold >= cost;

    public void Show(int fullPrice)
    {
        var discount = Player.GetWorldEventValueAmount(worldEvent) + Player.GetGuildBonusValueAmount(guildBonus);
        cost = PriceRules.Discounted(fullPrice, discount);
        var isCheaper = cost < fullPrice;
        Write(fullPriceLabel, isCheaper ? $"{fullPrice:N0}" : "");
        strike.Width = (int)fullPriceLabel.TextSize.X;
        Write(
            costLabel,
            $"{(!IsAffordable ? Palette.Loss.Code : isCheaper ? Palette.Gain.Code : Palette.Parchment.Code)}{cost:N0}[-]"
        );
        discountRoot.SetActive(discount > 0);
        Write(discountLabel, $"-{discount:P0}");
        button.IsEnabled = fullPrice > 0;
    }
}
