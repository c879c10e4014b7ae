/*
 * Adds to the shared stall places that are bought one by one and a refresh on demand. The button
 * and a press on sold goods both lead to AskAboutRefresh, which opens the window that fits the
 * price. RefreshProduct sends the request, and OnRefreshed updates the wallet and starts the slide
 * out, after which the base class fetches the new goods.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.TimeStore.Popup.MainCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TimeStore.Ctrl;

/// <summary>The time store: its last places are bought one by one, and new goods can be had early.</summary>
public sealed class MainCtrl : StallCtrl
{
    public Label productRefreshNeedCountLabel;

    /// <summary>The button's lower half for a free refresh, and for one that costs rubies.</summary>
    public SceneObject[] refreshRoot;

    public override TIMESHOP_ID ShopId => TIMESHOP_ID.TimeShop;
    protected override LogEvent BuyEvent => KestrinLogAPI.TimeShopBuyItem;
    protected internal override int TitleKey => TextKey.TimeStore;

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        // The lobby asks for the next renewal again, for its red dot.
        Settings.timeStoreRefreshTime = "";
        return base.SetUp();
    }

    /// <summary>
    /// With 6 places open from the start and 2 added this gives 8, so StateOf offers index 8 for
    /// sale and locks those after it.
    /// </summary>
    protected override int OpenSlots(_TIMESHOP shop) => shop.DefaultOpenSlotCount + shop.OpenSlotCount;

    /// <summary>
    /// Pieces of a hero lead through the combine table to the hero that they make; other goods, or
    /// a missing row, give 0.
    /// </summary>
    public override int HeroOf(_TIMESHOP_GOODS goods) =>
        goods.nItemType == eTableType.ITEM && Tables.GetItemTable(goods.nItemId)?.type == (int)eItemType.UNIT_PIECE
            ? Tables.GetItemCombineTable(goods.nItemId)?.combine_item_id ?? 0
            : 0;

    protected override void OnGoods(_TIMESHOP shop) => SetRefreshState(shop);

    void SetRefreshState(_TIMESHOP shop)
    {
        refreshRoot[0].SetActive(shop.RenewalPriceType == eShopPriceType.NONE);
        refreshRoot[1].SetActive(shop.RenewalPriceType == eShopPriceType.RUBY);
        productRefreshNeedCountLabel.Text = $"{shop.RenewalPriceQty:N0}";
    }

    protected override void OnBought(_TIMESHOP_GOODS goods)
    {
        if (goods.nItemType == eTableType.ORB)
            Chat.UIChattingManager.instance?.OrbGainMessage(goods.nItemId, EOrbGainPlace.TimeStore);
    }

    protected override void OnClosedSlot(ProductItemSlot slot)
    {
        if (slot.slotState == ProductItemSlot.SLOT_STATE.Lock)
            AskAboutRefresh();
        else if (slot.slotState == ProductItemSlot.SLOT_STATE.SlotAdd)
            popupMainCtrl.OpenWindow(POPUP_TYPE.AddSlot, slot);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_TimeStoreLock);
    }

    public void OnBtnRefresh()
    {
        // Stops before the question when the price can't be paid. A press on sold goods comes
        // without this check, so BeginRequest looks at the price again before a request leaves.
        if (StoreInfo is { } shop && CheckPlayerResouece(shop.RenewalPriceType, shop.RenewalPriceQty))
            AskAboutRefresh();
    }

    void AskAboutRefresh()
    {
        // A price type other than these two, or no shop yet, opens nothing.
        if (StoreInfo?.RenewalPriceType == eShopPriceType.NONE)
            popupMainCtrl.OpenWindow(POPUP_TYPE.RefreshFreeConfirm);
        else if (StoreInfo?.RenewalPriceType == eShopPriceType.RUBY)
            popupMainCtrl.OpenWindow(POPUP_TYPE.RefreshChargeConfirm);
    }

    public void RefreshProduct()
    {
        popupMainCtrl.CloseAllPopup();
        if (StoreInfo is { } shop && BeginRequest(shop.RenewalPriceType, shop.RenewalPriceQty))
            UGameProtocol.instance.RequestTimeStoreRefresh(OnRefreshed, EndRequest, shop.TimeShopId);
    }

    void OnRefreshed(object response)
    {
        var answer = (TimeShopBalanceRes)response;
        sceneRefreshType = SCENE_REFRESH_TYPE.Refreshed;
        KestrinLogAPI.TimeShopReset([.. SpentRubies(answer), Progress.GetFarAwayWorldMapStage()]);
        SetWallet(answer);
        // EndRequest isn't called here: the flag holds until RequestStoreInfo has its answer, so
        // during the slide nothing is bought and the clock doesn't renew.
        if (IsActiveScene())
            RestartTask(nameof(ProductOutAnimation));
    }
}
