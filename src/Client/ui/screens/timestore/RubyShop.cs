/*
 * Runs the shared stall for a shop that is open only while its event lasts. Goods that arrive pass
 * through OnGoods, which looks up the running event; the base clock then calls Tick every second,
 * and Tick leaves the screen when the event's end is reached. A refused request, or an answer
 * without this shop, leaves it at once.
 */
using System.Collections;
using Kestrin.Client.CashStore;
using Kestrin.Client.TimeStore;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.RubyShop.Ctrl;

/// <summary>The ruby shop: it is open while its world event runs.</summary>
public sealed class MainCtrl : StallCtrl
{
    public Label rubyShopCloseTimeLabel;
    public SceneObject closeTimeRoot,
        taiwanRuleDesc;

    _WORLD_EVENT? opening;

    public override TIMESHOP_ID ShopId => TIMESHOP_ID.RubyShop;
    protected override LogEvent BuyEvent => KestrinLogAPI.RubyShopBuyItem;
    protected internal override int TitleKey => TextKey.RubyShop;

    protected override IEnumerator SetUp()
    {
        taiwanRuleDesc.SetActive(RegionalRules.IsTaiwan);
        return base.SetUp();
    }

    public override int HeroOf(_TIMESHOP_GOODS goods) => goods.nItemType == eTableType.UNIT ? goods.nItemId : 0;

    protected override void OnGoods(_TIMESHOP shop)
    {
        opening = Player.worldEventList.Find(running => running.EventID == eWorldEvent.OPEN_RUBY_STORE);
        closeTimeRoot.SetActive(opening != null);
    }

    protected override void OnNoGoods() => GoBackScene();

    protected override void OnClosedSlot(ProductItemSlot slot) =>
        UISystemDialog.ShowSlideMessage(TextKey.Selected_Item_Is_Already_Purchased_You_Need_Wait_To_Refresh);

    protected override bool Tick()
    {
        // Without an event there is no end to count to, and the clock then serves the goods'
        // renewal alone.
        if (opening == null || ShowTimeLeft(rubyShopCloseTimeLabel, opening.EndDateTime) > 0)
            return true;
        GoBackScene();
        return false;
    }

    public void GoBackScene() => TopBar?.OnBtnBack();
}
