/*
 * Fills a popup with the ways to get something that is missing, and handles a press on one of
 * them. OpenWindow finds the table row, RegisterGuideItems hands its open sources to the items,
 * and a press comes back through PurchaseItem or Go. Goods are known only once the shop has
 * answered, so the items are filled a second time when a source is goods. Both ways out pass
 * through CloseWindowWithEvent, which tells the caller before the popup is destroyed.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.CashStore;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UTable_GetOperator;

namespace Kestrin.Client.HowToGet;

/// <summary>Says where to get what the player lacks, and leads there.</summary>
public sealed class GetOperatorPopupCtrl : UIBasePopupCtrl
{
    public delegate void CloseWindowDelegate(OperatorType ledAway);

    /// <summary>The message shown in place of the popup for gold and rubies while cash products are off.</summary>
    static readonly Dictionary<GetOperatorContentType, int> nothingForMoney = new()
    {
        [GetOperatorContentType.GuideGoldCharge] = TextKey.NotEnoghutGold,
        [GetOperatorContentType.GuideRubyCharge] = TextKey.NotEnoghutRuby,
    };
    static readonly string[] pagesForMoney = ["Scene_CashStore_Package", "Scene_CashStore_Recommend", "Scene_CashStore_Ruby"];

    public Label contents;
    public UIGetOperatorGuideItem[] guideItems;

    CloseWindowDelegate? onPopupCloseEvent;

    /// <summary>The normal shop, when a source is goods and the server has answered.</summary>
    ShopGoodsRes shop = new();

    /// <param name="inPopupCloseEvent">Runs when a source leads away, not when the popup is merely closed.</param>
    public void OpenWindow(GetOperatorContentType inGetType, CloseWindowDelegate? inPopupCloseEvent = null)
    {
        onPopupCloseEvent = inPopupCloseEvent;
        // The lookup limits this to the two types in the table; other types still open, with their
        // paid sources left out by IsOpen.
        if (Player.IsCashProductOff && nothingForMoney.TryGetValue(inGetType, out var reason))
        {
            UISystemDialog.ShowSlideMessage(reason);
            CloseWindow();
            return;
        }
        if (Tables.GetOperatorTable((int)inGetType) is not { } row)
        {
            CloseWindow();
            return;
        }
        SetActivePopupID();
        Write(contents, Tables.GetGameStringTableText(row.get_guide_text_id));
        // The other sources show at once; the goods join them with the shop's answer.
        RegisterGuideItems(row);
        if (!row.operatorGuides.Exists(way => way.operator_type == (int)OperatorType.OpenGoodsItemPopup))
            return;
        UGameProtocol.instance.RequestStoreInfo(
            answer =>
            {
                shop = (ShopGoodsRes)answer;
                if (this.Lives())
                    RegisterGuideItems(row);
            },
            () => { },
            eShopCateType.NORMAL
        );
    }

    void RegisterGuideItems(UTable_GetOperator row)
    {
        // Items are filled by position in the filtered list, so a source that drops out leaves no
        // gap. With goods, a scene and a window as sources and three items, the first pass shows
        // scene and window and hides the third item; after the shop's answer the goods come first
        // and the others move down by one. Sources beyond the number of items aren't shown.
        var ways = row.operatorGuides.FindAll(IsOpen);
        foreach (var (index, item) in guideItems.Index())
        {
            var way = ways.ElementAtOrDefault(index);
            // For an item with no source left, way is null; that isn't goods, so it goes to the
            // other SetData, which hides the item.
            if (GoodsOf(way) is { } goods)
                item.SetData(goods, shop.GoodsItem, PurchaseItem);
            else
                item.SetData(way, Go);
        }
    }

    /// <summary>
    /// Null for a source of another type, before the shop has answered, and when the shop doesn't
    /// have the goods.
    /// </summary>
    _GOODS? GoodsOf(OperatorGuideInfo? way) =>
        way?.operator_type == (int)OperatorType.OpenGoodsItemPopup
            ? shop.Goods.Find(goods => goods.GoodsId == way.operator_number)
            : null;

    /// <summary>Whether a source is offered: what costs money is left out while cash products are off.</summary>
    bool IsOpen(OperatorGuideInfo way) =>
        (OperatorType)way.operator_type switch
        {
            OperatorType.OpenGoodsItemPopup => GoodsOf(way) is { } goods
                && !(Player.IsCashProductOff && goods.Price is [{ PriceType: eShopPriceType.CASH }, ..]),
            OperatorType.ChangeScene or OperatorType.OpenPopupUI => !(
                Player.IsCashProductOff
                && way.operator_short_cut == $"{ESceneModeType.Scene_CashStore}"
                && pagesForMoney.Contains(way.operator_short_cut_detail)
            ),
            _ => false,
        };

    public void PurchaseItem(CashStoreSlotBase cell)
    {
        // When there is no purchase window the result is null, which passes this test; only a busy
        // one blocks the press.
        if (World.Find<CashStoreProductPurchaseCtrl>()?.IsBusy != true)
            RegionalRules.Admit(cell, () => PurchaseItemProcess(cell.productServerData));
    }

    void PurchaseItemProcess(_GOODS goods)
    {
        // The popup closes before the sale begins; goods and shop are still held here, so Sell can
        // be given both.
        CloseWindowWithEvent(OperatorType.OpenGoodsItemPopup);
        PurchaseCounter.Sell(goods, shop);
    }

    void Go(UTable_GetOperator.OperatorGuideInfo way)
    {
        if (way.operator_type == (int)OperatorType.OpenPopupUI)
            GetUIBaseChildComponent<CommonTopMenuCtrl>()?.OpenWindowOnce(way.operator_short_cut, way.operator_short_cut_detail);
        else
        {
            // The lines below read linkToScene and linkToSceneDetail, so the link has to be set
            // first.
            SetLinkToScene(way.operator_short_cut, way.operator_short_cut_detail);
            SetLinkToSceneDetail();
            if (way.operator_number != 0)
                Player.linkStageTableID = way.operator_number;
            else
                GoalLinks.ChooseWorld(CommonSceneManager.TransSceneName(linkToScene), linkToSceneDetail);
            if (linkToScene != ESceneModeType.Scene_CashStore)
                GoalLinks.Show(CommonSceneManager.TransSceneName(linkToScene), backTo: SceneName.Lobby);
            else if (World.Find<CashStoreMainCtrl>() is { } store)
                store.SetProductCategoryToggle();
            else
                // The way back from the store leads to where something was missing.
                Menus.GoTo(SceneName.Shop);
        }
        CloseWindowWithEvent((OperatorType)way.operator_type);
    }

    void CloseWindowWithEvent(OperatorType ledAway)
    {
        onPopupCloseEvent?.Invoke(ledAway);
        // Dropped once it has run, so that a second press can't tell the caller again.
        onPopupCloseEvent = null;
        CloseWindow();
    }

    public override void CloseWindow()
    {
        SetReleasePoupID();
        // Takes down the whole tree that the popup stands in, not just this object, so the popup
        // can't be reused.
        World.Destroy(Object.Root);
    }
}

/// <summary>One source in the popup.</summary>
public sealed class UIGetOperatorGuideItem : UIBaseCtrl
{
    public Sprite guideIcon;
    public Label guideTitle,
        guideDesc;
    public Button shortCutButton;

    /// <summary>Holds the four above; goods show their cell in its place.</summary>
    public SceneObject guideRoot;
    public CashStoreItemSlot cashStoreItemSlot;

    public void SetData(_GOODS goods, List<_GOODS_ITEM> items, Action<CashStoreSlotBase> buy)
    {
        Object.SetActive(true);
        ShowGoods(true);
        cashStoreItemSlot.MakeSlot(goods, items);
        cashStoreItemSlot.GetPurchaseBtn()?.Clicked.Set(() => buy(cashStoreItemSlot));
    }

    void ShowGoods(bool isShown)
    {
        // Both halves are switched each time, because goods that arrive with the shop's answer can
        // take an item that showed a plain source before.
        guideRoot.SetActive(!isShown);
        cashStoreItemSlot.Object.SetActive(isShown);
    }

    public void SetData(UTable_GetOperator.OperatorGuideInfo? way, Action<UTable_GetOperator.OperatorGuideInfo> go)
    {
        // An item hidden here is turned on again by a later call that brings it a source.
        Object.SetActive(way != null);
        if (way == null)
            return;
        ShowGoods(false);
        UGameStatices.SetImage(way.icon_id, guideIcon);
        Write(guideTitle, Tables.GetGameStringTableText(way.name_text_id));
        Write(guideDesc, Tables.GetGameStringTableText(way.guide_text_id));
        shortCutButton.Clicked.Set(() => go(way));
        GoalLinks.CheckLock(this, way.operator_short_cut, way.operator_short_cut_detail, shortCutButton);
    }
}
