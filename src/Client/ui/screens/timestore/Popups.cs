/*
 * Runs the confirmation popups of a shop stall. MainCtrl finds the stall in the world and picks
 * the popup by kind; StallPopup opens it and lets the subclass fill in texts, price and the
 * confirm action. Confirming hands control back to the stall, which makes the purchase or refresh;
 * only AddSlotCtrl sends its own request, between the stall's BeginRequest and a reset of the
 * scene. The popups get their stall and slot anew at each opening.
 */
using Kestrin.Client.CashStore;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.TimeStore.Popup;

/// <summary>Opens a stall's popups by their kind. The ruby shop has only the two that confirm a purchase.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    /// <summary>
    /// Each value is an index into Popups, so a new kind must take the same position in both:
    /// OrbPurchaseConfirm is 4 and reads the fifth entry.
    /// </summary>
    public enum POPUP_TYPE
    {
        PurchaseConfirm,
        AddSlot,
        RefreshFreeConfirm,
        RefreshChargeConfirm,
        OrbPurchaseConfirm,
    }

    public PurchaseConfirmCtrl purchaseConfirmCtrl;
    public OrbPurchaseConfirmCtrl orbPurchaseConfirmCtrl;
    public AddSlotCtrl? addSlotCtrl;
    public RefreshConfirmFreeCtrl? refreshConfirmFreeCtrl;
    public RefreshConfirmChargeCtrl? refreshConfirmChargeCtrl;

    /// <summary>By <see cref="POPUP_TYPE"/>.</summary>
    StallPopup?[] Popups =>
        [purchaseConfirmCtrl, addSlotCtrl, refreshConfirmFreeCtrl, refreshConfirmChargeCtrl, orbPurchaseConfirmCtrl];

    public void OpenWindow(POPUP_TYPE type, ProductItemSlot? param = null)
    {
        // Nothing opens when the world has no stall, or when this shop leaves the popup of that
        // kind unset.
        if (World.Find<StallCtrl>() is { } stall)
            Popups[(int)type]?.OpenWindow(stall, param);
    }

    public void CloseAllPopup()
    {
        foreach (var popup in Popups)
            popup?.CloseWindow();
    }
}

/// <summary>A question of a stall, with one button that costs rubies, gold or nothing.</summary>
public abstract class StallPopup : UIPopupCtrl
{
    public Button confirmBtn;
    public GoodsPrice? cost;

    public void OpenWindow(StallCtrl stall, ProductItemSlot? slot)
    {
        Open();
        Fill(stall, slot);
    }

    /// <summary>
    /// Runs after the popup is open. The slot is null for questions that concern no single place,
    /// such as a refresh.
    /// </summary>
    protected abstract void Fill(StallCtrl stall, ProductItemSlot? slot);

    /// <summary>Other currencies get no button.</summary>
    protected void Offer(eShopPriceType? type, int price, Action confirmed)
    {
        // A missing type hides the button too, and the cost is then shown as NONE.
        confirmBtn.Object.SetActive(type is eShopPriceType.RUBY or eShopPriceType.GOLD);
        confirmBtn.Clicked.Set(confirmed);
        cost?.Show(type ?? eShopPriceType.NONE, price);
    }
}

/// <summary>Asks once more about an item, a hero or pieces of one.</summary>
public class PurchaseConfirmCtrl : StallPopup
{
    /// <summary>Above the shop's own popups.</summary>
    const int OpinionsDepth = 34;

    public UIItemStatInform picture;
    public Label productCountLabel;
    public Button? heroStaticBtn;

    /// <summary>
    /// Kept from the last fill for OnBtnHeroStatic; null when the goods belong to no hero, which
    /// also hides that button.
    /// </summary>
    UTable_Unit? hero;

    protected override void Fill(StallCtrl stall, ProductItemSlot? slot)
    {
        if (slot?.ServerData is not { } goods)
            return;
        Offer(goods.nPriceType, goods.nPriceQty, () => stall.Purchase(slot));
        // The picture is given a count of 1 because the title below already carries the quantity.
        picture.SetItemStat(goods.nItemType, goods.nItemId, 1);
        productCountLabel.Text = ProductItemSlot.Title(goods);
        hero = Tables.GetUnitTable(stall.HeroOf(goods));
        heroStaticBtn?.Object.SetActive(hero != null);
    }

    public void OnBtnHeroStatic()
    {
        // The row is copied into a local, so the callback shows this hero even if the popup is
        // filled for other goods before the window arrives.
        if (hero is { } row)
            this.OpenWindowOnce(
                UGameStatices.CONST_Evaluate,
                UGameStatices.CONST_TAG_HeroStaticCtrl,
                window =>
                {
                    var opinions = (HeroStatic.MainCtrl)window;
                    opinions.MakeContents(HeroStatic.TOP_TOGGLE.HeroVote, DisplayUnit(row));
                    opinions.UpdateCameraDepth(OpinionsDepth);
                }
            );
    }
}

/// <summary>Asks once more about an orb, and tells its value and its set.</summary>
public sealed class OrbPurchaseConfirmCtrl : PurchaseConfirmCtrl
{
    public Sprite orbMainAbilityIconSprite,
        setSprite;
    public Label orbMainAbilityNameLabel,
        orbMainAbiliyPointLabel,
        setNameLabel,
        set2DescLabel,
        set4DescLabel;

    protected override void Fill(StallCtrl stall, ProductItemSlot? slot)
    {
        // The base sets price, picture and confirm action and writes the ordinary title, which the
        // orb's name then replaces; run later, it would overwrite that name.
        base.Fill(stall, slot);
        if (Tables.GetOrbTable(slot?.ServerData.nItemId ?? 0) is not { } orb)
            return;
        productCountLabel.Text = orb.GetOrbName(0);
        if (Tables.GetOrbAbilityTable(orb.orb_ability) is { } ability)
        {
            orbMainAbilityNameLabel.Text = Text(ability.ui_string);
            orbMainAbiliyPointLabel.Text = $"+{ability.GetValueString(ability.GetPoint(0))}";
            UGameStatices.SetImage(ability.prefix_icon, orbMainAbilityIconSprite);
        }
        // The ability block above is skipped on its own when its row is missing, but without a set
        // row there is nothing left to fill.
        if (Tables.GetOrbSetTable(orb.set_category) is not { } set)
            return;
        UGameStatices.SetImage(set.icon_id, setSprite);
        setNameLabel.Text = Text(set.ui_string);
        // Both lines share one note text and differ only in the number: a set_ability2 of 10 ends
        // this one in "+10%".
        set2DescLabel.Text = $"{Text(set.note_ui_string)} +{set.set_ability2}%";
        set4DescLabel.Text = $"{Text(set.note_ui_string)} +{set.set_ability4}%";
    }
}

/// <summary>Sells the time store's next place.</summary>
public sealed class AddSlotCtrl : StallPopup
{
    public Label beforeCountLabel,
        afterCountLabel;

    protected override void Fill(StallCtrl stall, ProductItemSlot? slot)
    {
        if (slot == null || stall.StoreInfo is not { } shop)
            return;
        // Bought places plus those open from the start: 2 and 6 show 8 before and 9 after.
        var places = shop.OpenSlotCount + shop.DefaultOpenSlotCount;
        beforeCountLabel.Text = $"{places}";
        afterCountLabel.Text = $"{places + 1}";
        // With no SlotPrice the type is null, so Offer hides the button and the place can't be
        // bought.
        Offer(slot.SlotPrice?.SlotPriceType, slot.SlotPrice?.SlotPriceQty ?? 0, () => OnBtnConfirm(stall, slot));
    }

    static void OnBtnConfirm(StallCtrl stall, ProductItemSlot slot)
    {
        // The request goes out only if BeginRequest accepts the price. It names just the shop; the
        // slot's number serves the log entry alone.
        if (slot.SlotPrice is { } price && stall.BeginRequest(price.SlotPriceType, price.SlotPriceQty))
            UGameProtocol.instance.RequestTimeStoreLockSlotOpen(
                answer => OnOpened(stall, slot.SlotIndex, (TimeShopBalanceRes)answer),
                stall.EndRequest,
                (int)stall.ShopId
            );
    }

    static void OnOpened(StallCtrl stall, int number, TimeShopBalanceRes answer)
    {
        // Set before ResetScene at the end, so that the reset finds the reason for it and the new
        // wallet already in place.
        stall.sceneRefreshType = StallCtrl.SCENE_REFRESH_TYPE.SlotAdded;
        KestrinLogAPI.SlotOpen([$"{number}", .. StallCtrl.SpentRubies(answer), Progress.GetFarAwayWorldMapStage()]);
        StallCtrl.SetWallet(answer);
        AccountReports.Rubies();
        UGameStatices.Play2DSound(ESoundID.UI_TimeShop_Add_Slot);
        stall.ResetScene();
    }
}

/// <summary>
/// Sets only the confirm action and leaves the button's visibility and the cost as they are, since
/// no price is offered. The stall must be a Ctrl.MainCtrl; the cast is made while filling, so
/// another stall throws on opening and not on the click.
/// </summary>
public sealed class RefreshConfirmFreeCtrl : StallPopup
{
    protected override void Fill(StallCtrl stall, ProductItemSlot? slot) =>
        confirmBtn.Clicked.Set(((Ctrl.MainCtrl)stall).RefreshProduct);
}

public sealed class RefreshConfirmChargeCtrl : StallPopup
{
    /// <summary>
    /// The cast to Ctrl.MainCtrl happens here as well, before the price is shown.
    /// </summary>
    protected override void Fill(StallCtrl stall, ProductItemSlot? slot) =>
        Offer(eShopPriceType.RUBY, stall.StoreInfo?.RenewalPriceQty ?? 0, ((Ctrl.MainCtrl)stall).RefreshProduct);
}
