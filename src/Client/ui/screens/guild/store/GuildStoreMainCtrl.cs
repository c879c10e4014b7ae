/*
 * Runs the guild's shop: it lists the goods, checks limits and balances, and takes a purchase
 * through its windows to the server. A click on a slot leads to the confirmation window, or first
 * to the window for a new guild name, which stores the name in the slot. Confirming sends a check
 * request and, once that succeeds, the purchase itself. The answer is logged against the old
 * balances, then replaces them, and the goods are loaded again after the player has seen the
 * notice. The slot is handed along the whole way, since it carries both the goods and the chosen
 * name.
 */
using System.Collections;
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>The tab of the guild's shop, with the three kinds of points that it takes.</summary>
public sealed class GuildStoreMainCtrl : GuildTabCtrl
{
    /// <summary>
    /// These goods take a path of their own: a name is asked for before the confirmation, and the
    /// guild screen is reopened afterwards.
    /// </summary>
    public const int PRODUCT_GUILD_NAME_CHANGE_ID = 6103;

    /// <summary>The collected item that is the event's money.</summary>
    const int OperationEventMoney = 72;

    /// <summary>In the game's events: a secret stage was opened by a purchase in this shop.</summary>
    const string OpenedByPurchase = "10";

    public SceneObject preProduct;
    public Label guildPointLabel,
        myGuildPointLabel,
        guildDominionPoint;
    public Grid table;

    public List<GuildStoreSlotBase> ProductList { get; } = [];

    /// <summary>What is being bought, until its result has been read.</summary>
    public GuildStoreSlotBase? selectSlotBase { get; private set; }

    protected override void Open()
    {
        guildMainCtrl.SwapGuildMemberChildRootView(GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildStore);
        ReDrawRunningPlayerResource();
        // The old goods are hidden and removed before the request, so none of them can be clicked
        // while the answer is awaited.
        SetProduct(isView: false, isDelete: true);
        MakeProduct();
    }

    /// <summary>
    /// Visibility is set before the optional removal, so slots that are about to be destroyed are
    /// switched first.
    /// </summary>
    public void SetProduct(bool isView, bool isDelete)
    {
        foreach (var slot in ProductList)
            slot.Object.SetActive(isView);
        if (isDelete)
            ProductList.DestroyCells();
    }

    void MakeProduct() => Server.RequestGuildStoreProductList(answer => MakeSlots((ShopGoodsRes)answer), AskAgainAtNextTouch);

    void MakeSlots(ShopGoodsRes answer)
    {
        // The answer to an earlier opening of the tab may have come in the meantime.
        ProductList.DestroyCells();
        foreach (var goods in answer.Goods.OrderBy(goods => goods.OrderNo))
        {
            var slot = ProductList.AddSlot(table, preProduct);
            slot.MakeSlot(new GuildGoodsDTO(goods, answer));
            // The handler holds its own slot, so the click needs no lookup in ProductList.
            slot.GetPurchaseBtn().Clicked.Set(() => PurchaseBtnLink(slot));
        }
        LayOut(table);
    }

    public override void ReDrawRunningPlayerResource()
    {
        guildPointLabel.Text = $"{OwnGuild.Point:N0}";
        myGuildPointLabel.Text = $"{OwnMember.Point:N0}";
        guildDominionPoint.Text = $"{OwnMember.DominationPoint:N0}";
    }

    public void PurchaseBtnLink(GuildStoreSlotBase slot)
    {
        // The limit is tested first, and a failure there skips the balance, so the player gets at
        // most one refusal.
        if (IsValidProductLimit(slot) && HasProductCoast(slot))
            OpenPopup(
                slot.ProductServerData.Goods.GoodsId == PRODUCT_GUILD_NAME_CHANGE_ID
                    ? GuildPopupCtrl.OPEN_POPUP_TYPE.GuildStoreGuildNameChangeCheck
                    : GuildPopupCtrl.OPEN_POPUP_TYPE.GuildStoreProductPurchaseConfirm,
                slot
            );
    }

    /// <summary>A running wait needs no message: the slot counts it down.</summary>
    public bool IsValidProductLimit(GuildStoreSlotBase slot)
    {
        if (slot.HasDayLimit && !slot.IsDayLimitEnd)
            return false;
        // The types with a day limit share the rule of their plain counterparts, because a running
        // wait has already returned above.
        return slot.productLimitType switch
        {
            GuildStoreSlotBase.PRODUCT_LIMIT_TYPE.GuildAdminOnly or GuildStoreSlotBase.PRODUCT_LIMIT_TYPE.DayLimitAndGuildAdmin =>
                guildMainCtrl.CheckOfficer(TextKey.Guild_Product_Purchase_Member_Err),
            GuildStoreSlotBase.PRODUCT_LIMIT_TYPE.GuildMasterOnly
            or GuildStoreSlotBase.PRODUCT_LIMIT_TYPE.DayLimitAndGuildMasterOnly => OwnMember.Position == eGuildPosition.Master
                || guildMainCtrl.RefuseForNow(TextKey.Guild_Product_Purchase_MasterOnly),
            _ => true,
        };
    }

    public bool HasProductCoast(GuildStoreSlotBase slot)
    {
        var price = slot.ProductServerData.Price;
        // A balance equal to the price is enough: 300 points buy goods for 300. Where the points
        // are short, the right side of || runs and its return value becomes the answer. Other
        // price types pass without a check here.
        return price.PriceType switch
        {
            eShopPriceType.GUILD_MEMBER_POINT => OwnMember.Point >= price.Price
                || Toast(TextKey.Guild_Product_Purchase_Err_MyPoint),
            eShopPriceType.GUILD_POINT => guildMainCtrl.HasGuildPoints(price.Price),
            eShopPriceType.DOMINION_POINT => OwnMember.DominationPoint >= price.Price
                || Toast(TextKey.Has_GuildDominion_Point_Is_Short),
            _ => true,
        };
    }

    /// <summary>
    /// Two requests in a row: the purchase is sent from the success callback of the check, so a
    /// check that fails buys nothing.
    /// </summary>
    public void PurchaseProduct(GuildStoreSlotBase slot)
    {
        selectSlotBase = slot;
        Server.RequestCashStoreInvalidPurchase(
            () => ResponseProductInvalidCheckSuccess(slot),
            null,
            slot.ProductServerData.Goods.GoodsId
        );
    }

    /// <summary>
    /// The slot's ChangeGuildName goes out with whatever goods are bought, not just with a change
    /// of name.
    /// </summary>
    void ResponseProductInvalidCheckSuccess(GuildStoreSlotBase slot) =>
        Server.RequestGuildStoreProductPurchase(
            answer => ResponseProductPurchaseSuccess((ShopGoodsBuyResultRes)answer, slot),
            null,
            slot.ProductServerData.Goods.GoodsId,
            slot.ChangeGuildName
        );

    void ResponseProductPurchaseSuccess(ShopGoodsBuyResultRes answer, GuildStoreSlotBase slot)
    {
        var guild = answer.Guild;
        var product = slot.ProductServerData;
        // A group id of 0 means that the purchase opened no secret stage; otherwise it is
        // announced in the chat and, further down, logged.
        var secretStage = answer.OpenGuildSecretStageGroupId;
        if (secretStage != 0)
            UIChattingManager.instance?.OpenGuildSecretStageMessage(secretStage, OwnGuild.Name);
        // LogPurchase reads the first item, so goods without items must not reach it.
        if (product.GoodsItem.Count > 0)
            LogPurchase(answer, product);
        // A rename is logged when the name in the answer differs from the one known so far and is
        // the one chosen in this slot. A name changed by someone else in the meantime is therefore
        // not logged as this purchase.
        if (guild.Name != OwnGuild.Name && guild.Name == slot.ChangeGuildName)
            KestrinLogAPI.GuildNameChange(guild.GuildNo, guildMainCtrl.GetGuildLevel(guild), OwnGuild.Name, guild.Name);

        // The logs above compare with OwnGuild and OwnMember, so the new records may not be stored
        // any earlier.
        guildMainCtrl.PlayerGuildInfo = guild;
        guildMainCtrl.PlayerGuildInInfo = answer.GuildMember;
        Player.playerWallet.SetUserResource(EWalletType.Cash, answer.UserBase.Ruby, answer.UserBase.FreeRuby);
        RunningSceneInPlayerResourceUpdate();
        guildMainCtrl.guildPopupCtrl.guildProductPurchaseConfirmCtrl.CloseWindow();
        // The product is held in a local, and the cleanup waits for the notice's callback;
        // selectSlotBase stays set until then.
        Notify(TextKey.Guild_Store, TextKey.Product_Purchase_End_Short, () => OnPurchaseResult(product.Goods));
        if (secretStage != 0)
            KestrinLogAPI.SecretStage(
                OpenedByPurchase,
                secretStage,
                Progress.GetFarAwayWorldMapStage(),
                guild.Name,
                guild.GuildNo
            );
    }

    void LogPurchase(ShopGoodsBuyResultRes answer, GuildGoodsDTO product)
    {
        var item = product.GoodsItem[0];
        // The entries are read by position, so their order and number must stay. Wallet and Points
        // add three entries for each currency: the amount spent, the balance before and the
        // balance after.
        KestrinLogAPI.ItemBuy([
            $"{product.Goods.GoodsCateId}-{product.Goods.GoodsId}",
            $"{(int)item.eTableType}-{item.ItemId}-{item.ItemQty}",
            .. Wallet(eShopPriceType.GOLD),
            .. Wallet(eShopPriceType.RUBY, answer.UserBase.Ruby + answer.UserBase.FreeRuby),
            .. Wallet(eShopPriceType.HONOR),
            .. Wallet(eShopPriceType.DRAGON_CRYSTAL),
            .. Wallet(eShopPriceType.FRIENDSHIP_POINT),
            .. Points(OwnGuild.Point, answer.Guild.Point),
            .. Points(OwnMember.Point, answer.GuildMember.Point),
            Paid(eShopPriceType.EVENT_MONEY),
            Player.netPlayerData.GetCollectItemInfoCount(OperationEventMoney),
            answer.OperationEventMoney.Id == OperationEventMoney ? answer.OperationEventMoney.Qty : 0,
            Progress.GetFarAwayWorldMapStage(),
        ]);
        AccountReports.Rubies();

        int Paid(eShopPriceType kind) => product.Price.PriceType == kind ? product.Price.Price : 0;

        // Without a value for after, the balance counts as unchanged. For goods at 100 rubies and
        // a wallet of 500, the ruby entry is 100, 500, 400 and the gold entry is 0 followed by the
        // gold balance twice.
        object[] Wallet(eShopPriceType kind, int? after = null)
        {
            var before = Player.playerWallet.GetUserReource(kind);
            return [Paid(kind), before, after ?? before];
        }

        // The amount spent comes from the two balances, not from the price: 1200 before and 900
        // after give 300, 1200, 900.
        static object[] Points(int before, int after) => [before - after, before, after];
    }

    void OnPurchaseResult(_GOODS goods)
    {
        selectSlotBase = null;
        // Goods sent by mail raise the mail flag at once, and the redraw follows so that the
        // running scene can show it.
        if (goods.IsSendMail)
        {
            Player.netPlayerData.isHasMail = true;
            RunningSceneInPlayerResourceUpdate();
        }
        // A new name concerns the whole guild screen, so that is reopened; after other goods the
        // content of this tab is made again.
        if (goods.GoodsId == PRODUCT_GUILD_NAME_CHANGE_ID)
            GuildMainCtrl.Reopen();
        else
            MakeContent(true);
    }

    public override void OnDisabled()
    {
        ProductList.DestroyCells();
        selectSlotBase = null;
    }
}

/// <summary>Asks once more before a purchase.</summary>
public sealed class GuildProductPurchaseConfirmCtrl : GuildWindowCtrl
{
    public Label titleLabel,
        productDescLabel;
    public GuildGoodsLook look;
    public Button purchaseBtn;

    public void OpenWindow(GuildStoreSlotBase slot)
    {
        Open();
        var goods = slot.ProductServerData.Goods;
        titleLabel.Text = Text(goods.StringId);
        productDescLabel.Text =
            slot.ChangeGuildName == ""
                ? ReplaceNewLineToWhithSpace(Text(goods.DetailStringId))
                : Text(TextKey.Guild_Name_Change, slot.ChangeGuildName);
        look.Show(slot.ProductServerData);
        // Set at each opening, so the button buys the slot shown now and not that of an earlier
        // opening.
        purchaseBtn.Clicked.Set(() => guildMainCtrl.guildStoreMainCtrl.PurchaseProduct(slot));
    }
}

/// <summary>Finds a free name before the guild's new name is bought.</summary>
public sealed class GuildProductGuildNameChangeCtrl : GuildWindowCtrl
{
    public TextInput guildNameInput;
    public Label checkResultLabel;
    public Button confirmBtn;

    public void OpenWindow(GuildStoreSlotBase slot)
    {
        Open();
        guildNameInput.Value = "";
        guildNameInput.Focus();
        // Called by hand to put the hint back and lock the button, so a name tested in an earlier
        // opening can't be confirmed untested.
        OnNameEdited();
        confirmBtn.Clicked.Set(() => OnBtnPurchase(slot));
    }

    /// <summary>Only a name that has been tested can be bought.</summary>
    public void OnNameEdited()
    {
        checkResultLabel.Text = Text(TextKey.Guild_Name_Insert);
        confirmBtn.IsEnabled = false;
    }

    public void OnSubmitCheckName()
    {
        // Kept for the callback, which has to know which text was tested.
        var name = guildNameInput.Value;
        confirmBtn.IsEnabled = false;
        TestName(
            name,
            (verdict, isFree) =>
            {
                checkResultLabel.Text = Text(verdict);
                // The text may have been edited while the answer was on its way: if Alpha was
                // tested and the field now says Beta, the button stays locked even though Alpha is
                // free.
                confirmBtn.IsEnabled = isFree && guildNameInput.Value == name;
            }
        );
    }

    void OnBtnPurchase(GuildStoreSlotBase slot)
    {
        // Stored before the next window opens, because that window shows the name and
        // PurchaseProduct later sends it from the slot.
        slot.ChangeGuildName = guildNameInput.Value;
        CloseWindow();
        OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildStoreProductPurchaseConfirm, slot);
    }
}
