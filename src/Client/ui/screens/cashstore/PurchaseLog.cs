/*
 * Builds the log events of one purchase by comparing the wallet, which still holds the old
 * amounts, with the server's answer, which holds the new ones. Write first logs a change of name,
 * then either an exchange of currencies or a purchase of items, and last the rubies. ExchangeType
 * decides between the two. If the account had already taken the answer over, the gains would come
 * out as zero and the old amounts would be lost.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>The game events of a purchase in the store. They are written before the account takes the answer over.</summary>
static class PurchaseLog
{
    /// <summary>
    /// A price type without an entry, such as gold or money, is logged as a purchase of items and
    /// never as an exchange.
    /// </summary>
    static readonly Dictionary<eShopPriceType, string> useTypes = new()
    {
        [eShopPriceType.RUBY] = "Ruby",
        [eShopPriceType.HONOR] = "Honor",
        [eShopPriceType.FRIENDSHIP_POINT] = "FriendshipPoint",
        [eShopPriceType.DRAGON_CRYSTAL] = "DragonCrystal",
        [eShopPriceType.EVENT_MONEY] = "EventMoney",
    };

    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    public static void Write(CashStoreSlotBase cell, ShopGoodsBuyResultRes answer)
    {
        var goods = cell.productServerData;
        var now = answer.UserBase;
        var country = HVSDKController.Instance.GetCountryCodeFromSession();
        // An empty string means that no name is being bought. The account still has the old name
        // at this point.
        if (cell.changeNickName != "")
            KestrinLogAPI.NickName(Player.netPlayerData.userNick, cell.changeNickName);
        var goodsIdx = $"{goods.GoodsCateId}-{goods.GoodsId}";
        var isBox = Packages.IsLuckyBox(goods.GoodsId);
        var topClear = Progress.GetFarAwayWorldMapStage();
        // Paid and free rubies are added up. For a price of 50 with 200 held and 150 left, the
        // three values are 50, 200 and 150.
        var rubies = Paid(eShopPriceType.RUBY, now.Ruby + now.FreeRuby);
        var honor = Paid(eShopPriceType.HONOR, now.HonorPoint);
        var friendship = Paid(eShopPriceType.FRIENDSHIP_POINT, now.FriendshipPoint);
        object[] tokens =
        [
            Used(eShopPriceType.EVENT_MONEY),
            Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney),
            answer.OperationEventMoney.Id == 0 ? 0 : answer.OperationEventMoney.Qty,
        ];
        // Boxes are logged as items whatever they cost. The exchange type is asked for last, and
        // null also leads to the item event.
        if (!isBox && useTypes.TryGetValue(cell.PriceType, out var useType) && ExchangeType(cell, answer) is { } exchangeType)
        {
            var gold = Wallet.GetUserReource(EWalletType.Gold);
            // The values are told apart by position alone. Each spread adds three of them, so a
            // change in one shifts all that follow.
            KestrinLogAPI.CashExchange([
                country,
                goodsIdx,
                useType,
                exchangeType,
                .. Gained(EStaminaType.Stamina_Stage, now.StageStamina),
                .. Gained(EStaminaType.Stamina_PVP, now.PvpStamina),
                now.Gold - gold,
                gold,
                now.Gold,
                .. rubies,
                .. honor,
                topClear,
                .. friendship,
                .. Gained(EStaminaType.StaminaSpecialPVP, CashStoreProductPurchaseCtrl.SpecialStamina(answer)?.Qty),
                .. tokens,
            ]);
        }
        else
        {
            // What a box held is known only from the answer; other goods list their contents in
            // the cell.
            var rewards = isBox
                ? answer.BuyGoodsList.Select(item => $"{(int)item.TableType}-{item.ItemId}-{item.ItemQty}")
                : cell.HaveItemList.Select(item => $"{(int)item.eTableType}-{item.ItemId}-{item.ItemQty}");
            // Six zeros fill these places, so that the tokens after them keep their positions.
            object[] noGuildPoints = [0, 0, 0, 0, 0, 0];
            KestrinLogAPI.ItemBuy([
                goodsIdx,
                string.Join(',', rewards),
                .. Paid(eShopPriceType.GOLD, now.Gold),
                .. rubies,
                .. honor,
                .. Paid(eShopPriceType.DRAGON_CRYSTAL, now.DragonCrystal),
                .. friendship,
                .. noGuildPoints,
                .. tokens,
                topClear,
            ]);
        }
        KestrinLogAPI.RubyAmount(
            country,
            Wallet.GetUserReource(EWalletType.Cash),
            Wallet.GetUserReource(EWalletType.PurchasedCash),
            Wallet.GetUserReource(EWalletType.FreeCash)
        );

        // Only the currency of the price has an amount used; the others report 0 but still show
        // what was held and what is left.
        int Used(eShopPriceType type) => type == cell.PriceType ? cell.Price : 0;

        object[] Paid(eShopPriceType type, int left) => [Used(type), Wallet.GetUserReource(type), left];
    }

    static object[] Gained(EStaminaType type, int? now) => [Gain(type, now), Wallet.GetStaminaCount(type), now ?? 0];

    /// <summary>
    /// The subtraction comes before the ??, so a missing new amount gives 0. With 12 now and 10
    /// held the gain is 2.
    /// </summary>
    static int Gain(EStaminaType type, int? now) => now - Wallet.GetStaminaCount(type) ?? 0;

    /// <summary>What one currency was changed into; null for other purchases.</summary>
    static string? ExchangeType(CashStoreSlotBase cell, ShopGoodsBuyResultRes answer)
    {
        var now = answer.UserBase;
        // The order matters: goods for event money count as such even if they bring gold, and gold
        // goes before stamina.
        if (cell.PriceType == eShopPriceType.EVENT_MONEY)
            return "EventMoney";
        if (now.Gold > Wallet.GetUserReource(EWalletType.Gold))
            return "Gold";
        int[] gains =
        [
            Gain(EStaminaType.Stamina_Stage, now.StageStamina),
            Gain(EStaminaType.Stamina_PVP, now.PvpStamina),
            Gain(EStaminaType.Stamina_Tower, now.TowerStamina),
            Gain(EStaminaType.StaminaSpecialPVP, CashStoreProductPurchaseCtrl.SpecialStamina(answer)?.Qty),
        ];
        // One kind of stamina that has grown is enough, whatever the others did.
        return gains.Max() > 0 ? "Stamina" : null;
    }
}
