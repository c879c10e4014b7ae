/*
 * Holds the base of the popups that sell the goods of one cell, the popups for ordinary goods,
 * names and hero places, and a few windows that only inform. Open keeps the chosen cell,
 * OnBtnPurchase closes the popup and hands the cell to the router's purchase controller, and
 * CloseWindow forgets it. A new name takes a longer way: the server checks it, the cell carries
 * it, and the single product popup asks once more before anything is bought.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>A popup that offers the goods of one cell.</summary>
public abstract class ProductPopupCtrl : UIPopupCtrl
{
    /// <summary>
    /// Set by Open and null again after CloseWindow, so code that closes the window must take the
    /// cell into a local first.
    /// </summary>
    protected CashStoreSlotBase? selectStoreSlotBase { get; private set; }

    /// <summary>The popups that this one belongs to; none on the summon screens.</summary>
    protected CashStorePopupCtrl? Router => this.Above<CashStorePopupCtrl>();

    protected void Open(CashStoreSlotBase cell)
    {
        selectStoreSlotBase = cell;
        Open();
    }

    public virtual void OnBtnPurchase()
    {
        // The local outlives CloseWindow, which clears the property. A second press finds null and
        // does nothing, so one opening leads to one purchase at most.
        if (selectStoreSlotBase is not { } cell)
            return;
        CloseWindow();
        Router?.productPurchaseCtrl.PurchaseProduct(cell);
    }

    public virtual void OnBtnCashDetail() => Router?.OpenPop(CashStorePopupCtrl.POP_TYPE.Clause);

    public override void CloseWindow()
    {
        selectStoreSlotBase = null;
        base.CloseWindow();
    }
}

/// <summary>Asks once more about ordinary goods.</summary>
public class PurchaseSingleProductPopupCtrl : ProductPopupCtrl
{
    public Sprite iconSprite;
    public Label titleDescLabel,
        descLabel,
        subDescLabel;

    /// <summary>What the player holds of a currency that the top bar may not show.</summary>
    public GoodsPrice held;
    public Button purchaseBtn;
    public GoodsPrice price;
    public TextureWidget operationEventMoneyTexture,
        operationEventMoneyAmoutTexture;
    public SmallPrint cashPopup;

    public virtual void OpenPop(CashStoreSlotBase cell)
    {
        Open(cell);
        SetProduct(cell);
        var type = cell.PriceType;
        purchaseBtn.Object.SetActive(
            type
                is eShopPriceType.CASH
                    or eShopPriceType.RUBY
                    or eShopPriceType.HONOR
                    or eShopPriceType.FRIENDSHIP_POINT
                    or eShopPriceType.DRAGON_CRYSTAL
                    or eShopPriceType.EVENT_MONEY
        );
        // OnBtnPurchase is virtual, so a subclass's override is what the button calls.
        purchaseBtn.Clicked.Set(OnBtnPurchase);
        price.Show(cell);
        foreach (var token in new[] { operationEventMoneyTexture, operationEventMoneyAmoutTexture })
        {
            token.Object.SetActive(type == eShopPriceType.EVENT_MONEY);
            if (type == eShopPriceType.EVENT_MONEY)
                Player.SetOperationEventItemTexture(token);
        }
        cashPopup.Object.SetActive(type == eShopPriceType.CASH);
        cashPopup.Show(OnBtnCashDetail, hasTaiwanRule: false);
        descLabel.Text = Text(cell.productServerData.DetailStringId);
        SetSubDesc(Text(TextKey.PurchaseConfirm));
        // Null means that the row with the holdings is hidden. Event money is counted among the
        // collected items, while the other two come from the wallet.
        int? owned = type switch
        {
            eShopPriceType.FRIENDSHIP_POINT or eShopPriceType.DRAGON_CRYSTAL => Player.playerWallet.GetUserReource(type),
            eShopPriceType.EVENT_MONEY => Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney),
            _ => null,
        };
        held.Object.SetActive(owned != null);
        held.Show(type, owned ?? 0);
        // This must follow held.Show, which writes the bare number into the same label and would
        // overwrite the longer text.
        held.amount.Text = $"{Text(TextKey.HaveCount)} : {owned:N0}";
    }

    void SetProduct(CashStoreSlotBase cell)
    {
        var goods = cell.productServerData;
        // Goods for event money go by the name and icon of their first item, all others by those
        // of the goods.
        var item = cell.PriceType == eShopPriceType.EVENT_MONEY ? cell.FirstItem : null;
        // For event money the count is that of the first entry. For other prices it is given only
        // if the goods hold a single entry: one entry of 1500 adds x1,500, while two entries add
        // nothing.
        var count = cell.FirstItem != null && (item != null || cell.HaveItemList.Count == 1) ? cell.HaveItemList[0].ItemQty : 0;
        titleDescLabel.Text = Text(item?.ui_string ?? goods.StringId) + (count > 0 ? $" [bbff5e]x{count:N0}[-]" : "");
        UGameStatices.SetImage(item?.icon_id ?? goods.IconId, iconSprite);
    }

    public void SetSubDesc(string text) => subDescLabel.Text = text;
}

/// <summary>Takes a new name, and lets it be bought once the server has found it free.</summary>
public sealed class NickNameDuplicatePopupCtrl : ProductPopupCtrl
{
    public TextInput nameInput;
    public Label checkResultLabel;
    public Button confirmBtn;

    /// <summary>
    /// The name that the server has found free, or null. Accept sets it together with the button,
    /// so a name can be confirmed only while it is known to be free.
    /// </summary>
    string? freeName;

    public void OpenWindow(CashStoreSlotBase cell)
    {
        Open(cell);
        nameInput.Value = "";
        // A name accepted at an earlier opening must not count now. The prompt is written last, so
        // that it stands even if clearing the input has called OnNameChanged.
        Accept(null);
        checkResultLabel.Text = Text(TextKey.Str_NickName_Insert);
        nameInput.Submitted.Set(OnSubmitCheckName);
        nameInput.Changed.Set(OnNameChanged);
        nameInput.Focus();
    }

    void Accept(string? name)
    {
        freeName = name;
        confirmBtn.IsEnabled = name != null;
    }

    void OnNameChanged()
    {
        // Any other text takes the approval back. After "Ann" is accepted, typing "Anna" clears
        // it, and returning to "Ann" needs a new check because freeName is null by then.
        if (nameInput.Value == freeName)
            return;
        Accept(null);
        checkResultLabel.Text = Text(TextKey.NewNameIsUnchecked);
    }

    public void OnSubmitCheckName()
    {
        // The name is held in a local because the input can change before the answer comes; the
        // callback must report the name that was asked about.
        var name = nameInput.Value;
        // Faults that can be found here are told at once, and the server is asked only when the
        // result is 0.
        var fault = UGameStatices.IsIncludeFilteringID(name) switch
        {
            ECheckSpecialCharType.EmptyString => TextKey.Str_NickName_Insert,
            ECheckSpecialCharType.NoticeStringLength => TextKey.Str_NickName_Invalid_Length,
            ECheckSpecialCharType.SpecialCharAndSpace or ECheckSpecialCharType.Emoji => TextKey.Str_NoSpecialCharAndSpace,
            ECheckSpecialCharType.Filtering => TextKey.Str_InappropriateWords,
            _ => 0,
        };
        if (fault != 0)
            checkResultLabel.Text = Text(fault);
        else
            UGameProtocol.instance.RequestDuplicateCheckNickName(_ => OnNameIsFree(name), OnNameRefused, name);
    }

    void OnNameIsFree(string name)
    {
        // The answer may come after the popup is gone or the text has changed. If "Ann" was asked
        // about and the input now says "Anna", the answer is dropped.
        if (!this.Lives() || name != nameInput.Value)
            return;
        Accept(name);
        checkResultLabel.Text = Text(TextKey.NickName_Success);
    }

    void OnNameRefused(object code)
    {
        if (!this.Lives())
            return;
        // Any refusal blocks the confirm button, but only the code for an invalid name changes the
        // text here. The code comes as an object, and a boxed enum doesn't match a boxed int, so
        // both forms are tested.
        Accept(null);
        if (code is ResultCode.eINVALID_NICKNAME or (int)ResultCode.eINVALID_NICKNAME)
            checkResultLabel.Text = Text(TextKey.NickName_Wrong);
    }

    public override void OnBtnPurchase()
    {
        if (selectStoreSlotBase is not { } cell || freeName is not { } name)
            return;
        // The cell carries the name onward; PurchaseLog reads it there too.
        cell.changeNickName = name;
        CloseWindow();
        Router?.OpenPop(CashStorePopupCtrl.POP_TYPE.SingleProduct, cell);
        // The popup's own OpenPop writes the usual question, so the one with the new name has to
        // be set after it.
        Router?.purchaseSingleProductPopupCtrl.SetSubDesc(Text(TextKey.NickName_Confirm, name));
    }
}

/// <summary>Offers more places for heroes.</summary>
public sealed class UnitInventoryAfterCtrl : ProductPopupCtrl
{
    const int UNIT_INVENTORY_PLUS_VALUE = 8;

    public Label currentMaxLabel,
        nextMaxLabel,
        needResourceCountLabel;

    public void OpenWindow(CashStoreSlotBase cell)
    {
        Open(cell);
        var places = Player.netPlayerData.unitInvenMaxCount;
        var most = Tables.GetDefineTableValue(DEFINE_VALUE.UNIT_INVEN_MAX);
        needResourceCountLabel.Text = $"{cell.Price:N0}";
        currentMaxLabel.Text = $"{places}";
        // The table's maximum caps the offer: with 96 places and a maximum of 100, the label says
        // 100 and not 104.
        nextMaxLabel.Text = $"{Math.Min(most, places + UNIT_INVENTORY_PLUS_VALUE)}";
    }
}

/// <summary>The terms of purchase.</summary>
public sealed class ClauseCtrl : UIPopupCtrl
{
    public void OpenWindow() => Open();
}

/// <summary>The two notices that Japan asks of a shop.</summary>
public sealed class JapanPurchaseRulePopup : UIPopupCtrl
{
    /// <summary>
    /// Toggles and texts belong together by index.
    /// </summary>
    public Toggle[] topToggle;
    public SceneObject[] desc;

    public void OpenWindow()
    {
        Open();
        topToggle[0].Value = true;
    }

    public void OnTabOne() => ShowIfChosen(0);

    public void OnTabTwo() => ShowIfChosen(1);

    /// <summary>
    /// A call for a toggle that is now off changes nothing, so only the chosen tab switches the
    /// texts.
    /// </summary>
    void ShowIfChosen(int tab)
    {
        if (topToggle[tab].Value)
            ShowOnly(desc, tab);
    }
}

/// <summary>The chances of the lucky boxes, from the table that the server draws by.</summary>
public sealed class BoxChancesPopup : UIPopupCtrl
{
    /// <summary>
    /// Groups are numbered from 1, so the table's getters are asked for 1 to 5.
    /// </summary>
    const int Groups = 5;

    /// <summary>The chest of each box, and a label for it.</summary>
    public int[] chests;
    /// <summary>
    /// Paired with chests by position; a box without a row in the table gets an empty label.
    /// </summary>
    public Label[] chanceLabels;

    public void OpenWindow()
    {
        Open();
        foreach (var (item, label) in chests.Zip(chanceLabels))
            label.Text = Tables.GetChestInfoTableList().Find(row => row.item_id == item) is { } chest ? Describe(chest) : "";
    }

    static string Describe(UTable_ChestInfo chest)
    {
        // A group with the value 0 is unused and gets no line.
        var groups = Enumerable.Range(1, Groups).Where(group => chest.GetSummonGroup(group) != 0).ToList();
        // The ratios are weights and needn't add up to 100: weights of 1, 1 and 2 give 25, 25 and
        // 50 percent. Without any group no line is made, and so nothing is divided by the zero
        // sum.
        var sum = groups.Sum(chest.GetSummonGroupRatio);
        var lines = groups.Select(group =>
            Text(
                chest.GetSummonGroupMin(group) > 0 ? TextKey.BoxChanceWithLeast : TextKey.BoxChance,
                Text(chest.GetSummonGroupString(group)),
                100 * chest.GetSummonGroupRatio(group) / sum,
                chest.GetSummonGroupMin(group)
            )
        );
        return string.Join(
            '\n',
            lines.Prepend(Text(TextKey.BoxHolds, chest.wealth_min, chest.wealth_max, chest.group_min, chest.group_max))
        );
    }
}
