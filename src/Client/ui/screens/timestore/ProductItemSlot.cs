/*
 * Shows one shelf place of a stall: goods for sale, sold goods, or the next place to buy. MakeSlot
 * comes first, as it stores the state, price and row that the other methods use. The cost label
 * stays blank until SetCostLabel or CostLabelNumbering fills it, and ReadyInAnimation must precede
 * StartInAnimation, which slides back to the position saved there.
 */
using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TimeStore;

/// <summary>A place on a shelf of the time store or the ruby shop.</summary>
public sealed class ProductItemSlot : UIBaseCtrl
{
    public enum SLOT_STATE
    {
        Open,

        /// <summary>Sold.</summary>
        Lock,

        /// <summary>The next place to buy.</summary>
        SlotAdd,
        SlotAddLock,
    }

    const int PerRow = 5;
    const float GRID_ROW_Y = -241;
    const float HIDE_LEFT_X = 1000;
    const float HIDE_RIGHT_X = 2000;
    const float SLOT_MOVE_TIME = 0.5f;

    /// <summary>
    /// The position here picks the icon in purchaseTypeRoot, so a new currency needs an entry at
    /// the same index in both.
    /// </summary>
    static readonly eShopPriceType[] priceIcons =
    [
        eShopPriceType.RUBY,
        eShopPriceType.GOLD,
        eShopPriceType.FRIENDSHIP_POINT,
        eShopPriceType.HONOR,
        eShopPriceType.GUILD_POINT,
        eShopPriceType.GUILD_MEMBER_POINT,
    ];

    /// <summary>By <see cref="SLOT_STATE"/>.</summary>
    public SceneObject[] slotStateRoot;

    /// <summary>In the order of <see cref="priceIcons"/>.</summary>
    public SceneObject[] purchaseTypeRoot;
    public SceneObject priceRoot;
    public Widget goodsRoot,
        slotAddAlpha;
    public UIItemStatInform picture;
    public Label costLabel,
        titleLabel;
    public Button purchaseBtn;

    int moveIndex,
        price;
    Vector3 originalPos;

    public SLOT_STATE slotState { get; private set; }
    public _TIMESHOP_GOODS ServerData { get; private set; } = new();

    /// <summary>Counted from 0; for the next place to buy, its number among the extra places, from 1.</summary>
    public int SlotIndex { get; private set; }

    /// <summary>What the next place to buy costs.</summary>
    public _TIMESHOP_OPEN_SLOT_PRICE? SlotPrice { get; private set; }

    /// <summary>
    /// Places 0 to 4 leave to the left at x -1000, the later ones to the right at x 2000 on the
    /// second row's height.
    /// </summary>
    Vector3 HidingPlace => moveIndex < PerRow ? new(-HIDE_LEFT_X, 0, 0) : new(HIDE_RIGHT_X, GRID_ROW_Y, 0);

    /// <summary>"Crystal x3".</summary>
    public static string Title(_TIMESHOP_GOODS goods) => $"{Text(goods.nNameStringId)}[F6CB65FF] x{goods.nItemQty:N0}[-]";

    /// <summary>
    /// The goods are read in each state, even where goodsRoot is hidden, so they must not be null.
    /// </summary>
    public void MakeSlot(_TIMESHOP_GOODS goods, SLOT_STATE state, int index, StallCtrl stall)
    {
        ServerData = goods;
        slotState = state;
        SlotIndex = index;
        // Kept apart from SlotIndex, which is renumbered below for a place to buy, while the slide
        // still needs the position on the shelf.
        moveIndex = index;
        slotAddAlpha.Alpha = 0;
        ShowOnly(slotStateRoot, (int)state);
        goodsRoot.Object.SetActive(state is SLOT_STATE.Open or SLOT_STATE.Lock);
        goodsRoot.Alpha = state == SLOT_STATE.Lock ? 0.4f : 1;
        titleLabel.Text = Title(goods);
        picture.SetItemStat(goods.nItemType, goods.nItemId, 1);
        if (state == SLOT_STATE.SlotAdd && stall.StoreInfo is { } shop)
        {
            // Turns the shelf position into the number among extra places: index 8 with 6 default
            // places gives 3, and the price row with CloseSlotIndex 3 is taken.
            SlotIndex = index + 1 - shop.DefaultOpenSlotCount;
            SlotPrice = shop.OpenSlotPrice.Find(row => row.CloseSlotIndex == SlotIndex);
        }
        // The price of a place outranks that of the goods, here and for the currency icon.
        price = SlotPrice?.SlotPriceQty ?? goods.nPriceQty;
        priceRoot.SetActive(state == SLOT_STATE.Open || SlotPrice != null);
        // A currency missing from priceIcons gives -1, which matches no icon.
        ShowOnly(purchaseTypeRoot, Array.IndexOf(priceIcons, SlotPrice?.SlotPriceType ?? goods.nPriceType));
        costLabel.Text = "";
    }

    public void SetCostLabel() => costLabel.Text = $"{price:N0}";

    public void CostLabelNumbering() => StartNumberingOnce(price, 0, costLabel, true, 0.7f);

    public void ReadyInAnimation()
    {
        // Call it once the layout has placed the slot. A second call before the slide in would
        // save the hiding place as the target.
        originalPos = Transform.LocalPosition;
        Transform.LocalPosition = HidingPlace;
    }

    public void StartInAnimation() => TweenPosition.Begin(Object, SLOT_MOVE_TIME, originalPos);

    public void StartOutAnimation() => TweenPosition.Begin(Object, SLOT_MOVE_TIME, HidingPlace);

    public void StartSlotAddAnimation()
    {
        // MakeSlot set this alpha to 0, so the part stays invisible until this fades it in.
        if (slotState == SLOT_STATE.SlotAdd)
            TweenAlpha.Begin(slotAddAlpha.Object, 1, 1);
    }
}
