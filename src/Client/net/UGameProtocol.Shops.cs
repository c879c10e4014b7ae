/*
 * Builds the requests for the shops: product lists, purchases, nickname checks, the time shop and
 * the ruby balance. Each method puts its arguments into one message and leaves the sending to Ask.
 * The guild shop has no messages of its own but reuses the general list and purchase messages, so
 * a change to either affects both shops.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about shops.</summary>
public sealed partial class UGameProtocol
{
    public IKeepWaiting RequestStoreInfo(OnParamDelegate? success, NonParamDelegate? failure, eShopCateType type) =>
        Ask(new ShopGoodsReq { ShopCateType = type }, success, failure);

    public IKeepWaiting RequestPackageProductInfo(OnParamDelegate? success, NonParamDelegate? failure, ePackageCate inType) =>
        Ask(new ShopGoodsPackageReq { ShopPackageCate = inType }, success, failure);

    public void RequestCashStoreInvalidPurchase(NonParamDelegate? success, NonParamDelegate? failure, int inProductID) =>
        Ask(new ShopGoodsBuyReq { GoodsId = inProductID }, success, failure);

    /// <summary>
    /// Some products need a new nickname and others do not, so inNewNickName may be null; it is
    /// replaced here to keep null out of NewName.
    /// </summary>
    public void RequestCashStorePurchase(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int inProductID,
        string? inNewNickName
    ) => Ask(new ShopGoodsBuyResultReq { GoodsId = inProductID, NewName = inNewNickName ?? "" }, success, failure);

    public void RequestDuplicateCheckNickName(OnParamDelegate? success, OnParamDelegate? failure, string inCheckNickName) =>
        Ask(new DuplicateCheckUserNicknameReq { szNickname = inCheckNickName }, success, failure);

    /// <summary>
    /// Equals RequestStoreInfo with eShopCateType.GUILD, except that Ask's result is not returned
    /// and so cannot be waited on.
    /// </summary>
    public void RequestGuildStoreProductList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new ShopGoodsReq { ShopCateType = eShopCateType.GUILD }, success, failure);

    /// <summary>
    /// Uses the message of RequestCashStorePurchase, with the guild's name in NewName. There is no
    /// null fallback here, so the caller must pass a string even when no name changes.
    /// </summary>
    public void RequestGuildStoreProductPurchase(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int inProductID,
        string inChangeGuildName
    ) => Ask(new ShopGoodsBuyResultReq { GoodsId = inProductID, NewName = inChangeGuildName }, success, failure);

    public void RequestTimeStoreProduct(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new TimeShopGoodsReq(), success, failure);

    public void RequestTimeStoreLockSlotOpen(OnParamDelegate? success, NonParamDelegate? failure, int inTimeStoreID) =>
        Ask(new TimeShopSlotOpenReq { TimeShopId = inTimeStoreID }, success, failure);

    public void RequestTimeStoreRefresh(OnParamDelegate? success, NonParamDelegate? failure, int inTimeStoreID) =>
        Ask(new TimeShopRenewalReq { TimeShopId = inTimeStoreID }, success, failure);

    /// <summary>
    /// The first two IDs are both int, shop before goods, so a swap would compile unnoticed. The
    /// slot is a byte and cannot exceed 255.
    /// </summary>
    public void RequestTimeStorePurchase(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int inTimeShopID,
        int inTimeShopGoodsID,
        byte inTimeShopSlotID
    ) =>
        Ask(
            new TimeShopBuyGoodsReq
            {
                TimeShopId = inTimeShopID,
                TimeShopGoodsId = inTimeShopGoodsID,
                TimeShopSlotId = inTimeShopSlotID,
            },
            success,
            failure
        );

    public void RequestPlayerRubySync(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new SyncUserRubyReq(), success, failure);
}
