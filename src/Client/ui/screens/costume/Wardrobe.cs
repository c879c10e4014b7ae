using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Costume;

/// <summary>A screen that needs the costumes on sale. It opens also when the shop can't be read, without offers.</summary>
public abstract class CostumeScreenCtrl : UIScreenCtrl
{
    public ShopGoodsRes? ShopGoodsRes { get; private set; }

    protected IKeepWaiting RequestStoreInfo() =>
        UGameProtocol.instance.RequestStoreInfo(ResponseStoreInfoSuccess, ResponseStoreInfoFail, eShopCateType.COSTUME);

    public void ResponseStoreInfoSuccess(object result) => ShopGoodsRes = result as ShopGoodsRes;

    public void ResponseStoreInfoFail() => ShopGoodsRes = null;

    public override void OnDisabled()
    {
        base.OnDisabled();
        ShopGoodsRes = null;
    }
}

/// <summary>Which costumes a hero has, who can wear them, and which goods sell them.</summary>
public static class Wardrobe
{
    /// <summary>The first 0 ends the list.</summary>
    public static IEnumerable<UTable_CostumeInfo> CostumesOf(UTable_CostumeLink? link) =>
        (link?.GetCostumeIDList() ?? []).TakeWhile(id => id != 0).Select(Tables.GetCostumeInfoTable).OfType<UTable_CostumeInfo>();

    public static _GOODS_ITEM? GoodsItemOf(UTable_CostumeInfo costume, ShopGoodsRes? shop) =>
        shop?.GoodsItem.Find(item => item.ItemId == costume.item_id);

    public static _GOODS? GoodsOf(UTable_CostumeInfo costume, ShopGoodsRes? shop) =>
        GoodsItemOf(costume, shop) is { } item ? shop?.Goods.Find(goods => goods.GoodsId == item.GoodsId) : null;

    public static bool HasLimitedCostume(UTable_CostumeLink link, ShopGoodsRes? shop) =>
        CostumesOf(link).Any(costume => GoodsOf(costume, shop) is { ShowLimitYn: true });

    /// <summary>The player's heroes of one kind, in any grade and form.</summary>
    public static IEnumerable<UNetworkUnitData> Wearers(int unitCategory) =>
        Player.netPlayerData.unitDatas.Values.Where(hero =>
            Tables.GetUnitTable(hero.unitTableID)?.unit_category_ID == unitCategory
        );
}
