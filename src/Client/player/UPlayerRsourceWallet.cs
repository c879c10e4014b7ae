using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Currencies, staminas and awakening crystals, as the server last said. It knows no limits, prices or refills.</summary>
public sealed class UPlayerRsourceWallet
{
    readonly int[] amounts = new int[(int)EWalletType.None];
    readonly int[] staminas = new int[(int)EStaminaType.Stamina_GuildDominion + 1];
    readonly DateTime[] staminaTimes = new DateTime[(int)EStaminaType.Stamina_GuildDominion + 1];
    readonly int[] crystals = new int[(int)EMaterial.Mat_Max];

    public UPlayerRsourceWallet() { }

    public UPlayerRsourceWallet(_USER_BASE_INFO user)
    {
        UpdateUserWallet(user.GetWealth());
        amounts[(int)EWalletType.Mileage] = user.SummonPoint;
        amounts[(int)EWalletType.PioneerPoint] = user.ComposeGauge;
    }

    /// <summary><see cref="EWalletType.Cash"/> is bought and free rubies together.</summary>
    public int GetUserReource(EWalletType type) => type switch
    {
        EWalletType.Cash => GetUserReource(EWalletType.PurchasedCash) + GetUserReource(EWalletType.FreeCash),
        >= 0 and < EWalletType.None => amounts[(int)type],
        _ => 0,
    };

    /// <summary>What the player has to pay a price with; prices in other things than these the wallet can't answer.</summary>
    public int GetUserReource(eShopPriceType price) => GetUserReource(price switch
    {
        eShopPriceType.GOLD => EWalletType.Gold,
        eShopPriceType.RUBY => EWalletType.Cash,
        eShopPriceType.HONOR => EWalletType.Honor,
        eShopPriceType.FRIENDSHIP_POINT => EWalletType.FriendShip,
        eShopPriceType.DRAGON_CRYSTAL => EWalletType.DragonCrystal,
        _ => EWalletType.None,
    });

    public int GetUserReource(int itemID) => GetUserReource((FIXED_ITEM_ID)itemID switch
    {
        FIXED_ITEM_ID.Gold => EWalletType.Gold,
        FIXED_ITEM_ID.Ruby => EWalletType.Cash,
        FIXED_ITEM_ID.FestivalCoin => EWalletType.GoAndStopCoin,
        _ => EWalletType.None,
    });

    /// <summary>Stores and gives back the new amount. Rubies change only as <see cref="EWalletType.Cash"/>, both kinds together.</summary>
    public int SetUserResource(EWalletType type, int value, int freeRuby = 0)
    {
        switch (type)
        {
            case EWalletType.Cash:
                (amounts[(int)EWalletType.PurchasedCash], amounts[(int)EWalletType.FreeCash]) = (value, freeRuby);
                return value + freeRuby;
            case < 0 or EWalletType.FreeCash or EWalletType.PurchasedCash or >= EWalletType.None:
                return 0;
            default:
                return amounts[(int)type] = value;
        }
    }

    public void UpdateUserWallet(_USER_WEALTH_INFO wealth)
    {
        SetUserResource(EWalletType.DragonCrystal, wealth.DragonCrystal);
        SetUserResource(EWalletType.GoAndStopCoin, wealth.FestivalCoint);
        SetUserResource(EWalletType.Cash, wealth.Ruby, wealth.FreeRuby);
        SetUserResource(EWalletType.FriendShip, wealth.FriendshipPoint);
        SetUserResource(EWalletType.Gold, wealth.Gold);
        SetUserResource(EWalletType.Honor, wealth.HonorPoint);
    }

    /// <param name="refreshTime">Since when the next point grows, in the server's time.</param>
    public void SetStamina(EStaminaType type, int value, DateTime refreshTime)
    {
        SetStaminaCount(type, value);
        SetStaminaTime(type, ULocalPlayer.Instance.GetServerUtcTimeToNow(refreshTime));
    }

    public void SetStaminaCount(EStaminaType type, int value)
    {
        if (Knows(type)) staminas[(int)type] = value;
    }

    public int GetStaminaCount(EStaminaType type) => Knows(type) ? staminas[(int)type] : -1;

    /// <param name="time">On the game's clock.</param>
    public void SetStaminaTime(EStaminaType type, DateTime time)
    {
        if (Knows(type)) staminaTimes[(int)type] = time;
    }

    public DateTime GetStaminaTime(EStaminaType type) => Knows(type) ? staminaTimes[(int)type] : default;

    static bool Knows(EStaminaType type) => type is >= 0 and <= EStaminaType.Stamina_GuildDominion;

    static bool Knows(EMaterial crystal) =>
        crystal is >= EMaterial.LowQ_Crystal and <= EMaterial.TopQ_Emerald or EMaterial.Lengend_Rainbow;

    public void SetUltimateMaterial(EMaterial crystal, int count)
    {
        if (Knows(crystal)) crystals[(int)crystal] = count;
    }

    /// <summary>Keeps a debt, but doesn't tell of it.</summary>
    public int AddUltimateMaterial(EMaterial crystal, int count) =>
        Knows(crystal) ? Math.Max(0, crystals[(int)crystal] += count) : 0;

    public int GetUltimateMaterialCount(EMaterial crystal) => Knows(crystal) ? crystals[(int)crystal] : 0;

    /// <summary>Replaces all crystals; what the list names several times adds up.</summary>
    public void SetInitCrystal(List<_CRYSTAL_INFO> list)
    {
        Array.Clear(crystals);
        foreach (var crystal in list) AddUltimateMaterial((EMaterial)crystal.Id, crystal.Qty);
    }

    /// <summary>Crystals that the list doesn't name stay.</summary>
    public void ResetCrystal(List<_CRYSTAL_INFO> list)
    {
        foreach (var crystal in list) SetUltimateMaterial((EMaterial)crystal.Id, crystal.Qty);
    }
}
