using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Requests the shop's products, once after the start of the game.</summary>
public sealed class LobbyRemainTransaction : UIBaseCtrl
{
    public List<_GOODS_ITEM> productList { get; private set; } = [];
    public List<_GOODS> categoryInProductList { get; private set; } = [];

    /// <summary>Ends with the answer, also when it is a refusal.</summary>
    public IKeepWaiting RequestStoreInfo() =>
        UGameProtocol.instance.RequestStoreInfo(
            answer =>
            {
                if (answer is ShopGoodsRes goods)
                {
                    productList = goods.GoodsItem;
                    categoryInProductList = goods.Goods;
                }
            },
            null,
            eShopCateType.NORMAL
        );
}
