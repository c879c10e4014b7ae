using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>A menu bar that counts from the old amount to the new one. Its object has the tag "CommonTopMenu".</summary>
public interface IWalletCounter
{
    void StartNumbering(int now, int before, EWalletType type);
    void StartNumbering(int now, int before, EStaminaType type);
}

/// <summary>Currencies, staminas and awakening crystals, as the server last said. Knows no limits, prices or refills.</summary>
public sealed class UPlayerRsourceWallet
{
    /// <summary>The server numbers the kinds in another order.</summary>
    static readonly Dictionary<eStaminaType, EStaminaType> kinds = new()
    {
        [eStaminaType.Adventure] = EStaminaType.Stamina_Stage,
        [eStaminaType.Pvp] = EStaminaType.Stamina_PVP,
        [eStaminaType.InfinityTower] = EStaminaType.Stamina_Tower,
        [eStaminaType.SpecialPvp] = EStaminaType.StaminaSpecialPVP,
        [eStaminaType.GuildRaid] = EStaminaType.GuildRaid,
        [eStaminaType.DragonRaid] = EStaminaType.RegionRaid,
        [eStaminaType.GuildDomination] = EStaminaType.Stamina_GuildDominion,
    };

    public static eStaminaType ServerKindOf(EStaminaType type) => kinds.FirstOrDefault(pair => pair.Value == type).Key;

    readonly int[] amounts = new int[(int)EWalletType.None];
    readonly int[] staminas = new int[(int)EStaminaType.Stamina_GuildDominion + 1];
    readonly DateTime[] staminaTimes = new DateTime[(int)EStaminaType.Stamina_GuildDominion + 1];
    readonly int[] crystals = new int[(int)EMaterial.Mat_Max];

    public UPlayerRsourceWallet() { }

    public UPlayerRsourceWallet(_USER_INFO user)
    {
        Amount(EWalletType.Gold) = user.Gold;
        Amount(EWalletType.PurchasedCash) = user.Ruby;
        Amount(EWalletType.FreeCash) = user.FreeRuby;
        Amount(EWalletType.Honor) = user.HonorPoint;
        Amount(EWalletType.FriendShip) = user.FriendshipPoint;
        Amount(EWalletType.Mileage) = user.SummonPoint;
        Amount(EWalletType.GoAndStopCoin) = user.FestivalCoin;
        Amount(EWalletType.PioneerPoint) = user.ComposeGauge;
        Amount(EWalletType.DragonCrystal) = user.DragonCrystal;
        SetInitCrystal(user._listCrystalInfo);
        Begin(EStaminaType.Stamina_Stage, user.StageStamina, user.StageStaminaDateTime);
        Begin(EStaminaType.Stamina_PVP, user.PvpStamina, user.PvpStaminaDateTime);
        Begin(EStaminaType.Stamina_Tower, user.TowerStamina, user.TowerStaminaDateTime);
        foreach (var other in user._listStaminaInfo)
            if (other.StaminaType >= eStaminaType.SpecialPvp && kinds.TryGetValue(other.StaminaType, out var type))
                Begin(type, other.Qty, other.UpdateDateTime);

        // Nothing was spent or won, and it may be another player's wallet: no bar counts.
        void Begin(EStaminaType type, int value, DateTime refreshTime)
        {
            staminas[(int)type] = value;
            InitStaminaTime(type, refreshTime);
        }
    }

    ref int Amount(EWalletType type) => ref amounts[(int)type];

    static IWalletCounter? Counter => World.FindByTag("CommonTopMenu")?.Get<IWalletCounter>();

    // The top bar, where there is one, counts from the old to the new value.
    static void NumberingCommonTopMenuResource(EWalletType resourceType, int updateValue, int oldValue) =>
        Counter?.StartNumbering(updateValue, oldValue, resourceType);

    static void NumberingCommonTopMenuStamina(int updateValue, int oldValue, EStaminaType inType) =>
        Counter?.StartNumbering(updateValue, oldValue, inType);

    /// <summary><see cref="EWalletType.Cash"/> is bought and free rubies together.</summary>
    public int GetUserReource(EWalletType type) =>
        type switch
        {
            EWalletType.Cash => GetUserReource(EWalletType.PurchasedCash) + GetUserReource(EWalletType.FreeCash),
            >= 0 and < EWalletType.None => Amount(type),
            _ => 0,
        };

    /// <summary>What the player has to pay a price with; prices in other things than these the wallet can't answer.</summary>
    public int GetUserReource(eShopPriceType price) =>
        GetUserReource(
            price switch
            {
                eShopPriceType.GOLD => EWalletType.Gold,
                eShopPriceType.RUBY => EWalletType.Cash,
                eShopPriceType.HONOR => EWalletType.Honor,
                eShopPriceType.FRIENDSHIP_POINT => EWalletType.FriendShip,
                eShopPriceType.DRAGON_CRYSTAL => EWalletType.DragonCrystal,
                _ => EWalletType.None,
            }
        );

    public int GetUserReource(int itemID) =>
        GetUserReource(
            (FIXED_ITEM_ID)itemID switch
            {
                FIXED_ITEM_ID.Gold => EWalletType.Gold,
                FIXED_ITEM_ID.Ruby => EWalletType.Cash,
                FIXED_ITEM_ID.FestivalCoin => EWalletType.GoAndStopCoin,
                _ => EWalletType.None,
            }
        );

    /// <summary>Gives back the new amount. Rubies change only as <see cref="EWalletType.Cash"/>, both kinds together.</summary>
    public int SetUserResource(EWalletType type, int value, int freeRuby = 0)
    {
        if (type is < 0 or EWalletType.FreeCash or EWalletType.PurchasedCash or >= EWalletType.None)
            return 0;
        var before = GetUserReource(type);
        if (type != EWalletType.Cash)
            Amount(type) = value;
        else
        {
            Amount(EWalletType.PurchasedCash) = value;
            Amount(EWalletType.FreeCash) = freeRuby;
        }
        var now = GetUserReource(type);
        if (type is EWalletType.Gold or EWalletType.Cash or EWalletType.Honor or EWalletType.GoAndStopCoin)
            NumberingCommonTopMenuResource(type, now, before);
        return now;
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

    public void SetStamina(_STAMINA_INFO info)
    {
        if (kinds.TryGetValue(info.StaminaType, out var type))
            SetStamina(type, info.Qty, info.UpdateDateTime);
    }

    /// <param name="refreshTime">Since when the next point grows, in the server's time.</param>
    public void SetStamina(EStaminaType type, int value, DateTime refreshTime)
    {
        SetStaminaCount(type, value);
        InitStaminaTime(type, refreshTime);
    }

    /// <param name="time">In the server's time.</param>
    public void InitStaminaTime(EStaminaType type, DateTime time) => SetStaminaTime(type, Player.GetServerUtcTimeToNow(time));

    public void SetStaminaCount(EStaminaType type, int value)
    {
        if (!Knows(type))
            return;
        var before = staminas[(int)type];
        staminas[(int)type] = value;
        if (type != EStaminaType.Stamina_GuildDominion)
            NumberingCommonTopMenuStamina(value, before, type);
    }

    public int GetStaminaCount(EStaminaType type) => Knows(type) ? staminas[(int)type] : -1;

    /// <param name="time">On the game's clock.</param>
    public void SetStaminaTime(EStaminaType type, DateTime time)
    {
        if (Knows(type))
            staminaTimes[(int)type] = time;
    }

    public DateTime GetStaminaTime(EStaminaType type) => Knows(type) ? staminaTimes[(int)type] : default;

    static bool Knows(EStaminaType type) => type is >= 0 and <= EStaminaType.Stamina_GuildDominion;

    static bool Knows(EMaterial crystal) =>
        crystal is >= EMaterial.LowQ_Crystal and <= EMaterial.TopQ_Emerald or EMaterial.Lengend_Rainbow;

    public void SetUltimateMaterial(EMaterial crystal, int count)
    {
        if (Knows(crystal))
            crystals[(int)crystal] = count;
    }

    /// <summary>A negative balance is stored, but reported as 0.</summary>
    public int AddUltimateMaterial(EMaterial crystal, int count) =>
        Knows(crystal) ? Math.Max(0, crystals[(int)crystal] += count) : 0;

    public int GetUltimateMaterialCount(EMaterial crystal) => Knows(crystal) ? crystals[(int)crystal] : 0;

    /// <summary>Adds to the crystals that are there; what the list names several times counts each time.</summary>
    public void SetInitCrystal(List<_CRYSTAL_INFO> list)
    {
        foreach (var crystal in list)
            AddUltimateMaterial((EMaterial)crystal.Id, crystal.Qty);
    }

    /// <summary>Crystals that the list doesn't name stay.</summary>
    public void ResetCrystal(List<_CRYSTAL_INFO> list)
    {
        foreach (var crystal in list)
            SetUltimateMaterial((EMaterial)crystal.Id, crystal.Qty);
    }
}
