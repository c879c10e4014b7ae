/*
 * Lists the war items and leads from a chosen one to the question before its use. ShowContent
 * fills the list, selects the first slot and sets payment to material; SelectSlot and SwapCost
 * then change the choice. OnBtnAccept opens the question, or aims the item and waits for a tile.
 * Whether an item is being aimed is kept in MainCtrl's SelectType, so a change of item or payment
 * here has to reset it there.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

/// <summary>The list of war items. It leaves the map in sight, because most items need a tile.</summary>
public sealed class ItemCtrl : UIPopupCtrl
{
    /// <summary>
    /// The numbers index costTypeToggles and are sent to the server by ItemConfirmCtrl, so the
    /// order must stay.
    /// </summary>
    public enum COST_TYPE
    {
        Material,
        Ruby,
    }

    public SceneObject preItem,
        staminaRoot;
    public ManaCosts manaCosts;
    public Label nameLabel,
        descLabel,
        remainLabel,
        messageLabel,
        staminaLabel,
        rubyLabel;
    public ScrollView itemScrollView;
    public Grid itemGrid,
        manaGrid;

    /// <summary>By <see cref="COST_TYPE"/>.</summary>
    public Toggle[] costTypeToggles;

    /// <summary>While the item waits for its tile, a strip stands in for the window and leaves the whole map free.</summary>
    public SceneObject window,
        aimingStrip;
    public MainCtrl mainCtrl;

    readonly List<Item_ItemSlot> slotList = [];
    GUILD_DOMINATION_MAP? mapData;
    Item_ItemSlot? selectSlot;

    /// <summary>What the panel offers to use, and how it is paid. The question and the tapped tile ask for these, too.</summary>
    public UTable_DominionItem? Item => selectSlot?.DominionItemTable;
    public COST_TYPE CostType { get; private set; }

    /// <summary>The next tap on a tile chooses it for the item. Only an item with a target is ever aimed.</summary>
    bool IsAiming => mainCtrl.SelectType is SELECT_TYPE.UseItem or SELECT_TYPE.UseItem_By_Ruby;

    public new bool IsActive() => rootObj.ActiveInHierarchy;

    /// <param name="tile">The tile that the item is for, if one is chosen already.</param>
    public void ShowContent(GUILD_DOMINATION_MAP? tile)
    {
        mainCtrl.CloseSidePanels();
        // Set after the panels are closed, as OnDisabled clears it, and before SelectSlot, whose
        // texts depend on it.
        mapData = tile;
        Open();
        var items = Tables.GetDominionItemTableList().Where(item => item.view_item != 0);
        slotList.FillRows(itemGrid, preItem, items, (slot, item) => slot.SetSlot(this, item));
        itemScrollView.ResetPosition();
        if (slotList is [var first, ..])
            SelectSlot(first);
        // Called directly, since OnToggle would do nothing if CostType were already Material.
        SwapCost(COST_TYPE.Material);
    }

    public void HideContent() => CloseWindow();

    public void OnBtnClose() => CloseWindow();

    public override void CloseWindow()
    {
        mainCtrl.SetSelect(SELECT_TYPE.None, 0);
        base.CloseWindow();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        mapData = null;
        // Dropped along with the rows, so that Item does not come from a destroyed slot.
        selectSlot = null;
        slotList.DestroyRows();
    }

    public void SelectSlot(Item_ItemSlot slot)
    {
        selectSlot = slot;
        StopAiming();
        SetInfo();
        slotList.ForEach(other => other.SetActiveSelectMark(other == slot));
    }

    /// <summary>A tile must not get another item, or another price, than the panel shows.</summary>
    public void StopAiming()
    {
        // Other selections of the map are left alone.
        if (IsAiming)
            mainCtrl.SetSelect(SELECT_TYPE.None, 0);
    }

    public void ShowChoice()
    {
        // The strip shows while an item is aimed without a tile; a panel opened for a tile keeps
        // its window.
        var waitsForTile = IsAiming && mapData == null;
        window.SetActive(!waitsForTile);
        aimingStrip.SetActive(waitsForTile);
    }

    public void SetInfo()
    {
        if (Item is not { } item)
            return;
        SetDesc(item);
        SetCost(item);
    }

    void SetDesc(UTable_DominionItem item)
    {
        Describe(item, nameLabel, descLabel, remainLabel);
        messageLabel.Text = Text(item.HasSelectTarget() && mapData == null ? TextKey.Select_Sort : TextKey.Use_Select_Item);
    }

    public static void Describe(UTable_DominionItem item, Label name, Label effect, Label duration)
    {
        name.Text = Text(item.ui_string);
        effect.Text = item.Effect();
        // Time is shown as a sixtieth of keep_value, so 7200 gives 120; a kind not listed leaves
        // the label empty.
        duration.Text = item.Keeps() switch
        {
            GUILD_DOMINION_KEEP_TYPE.Time => Text(TextKey.Keep_Time_With_Colon, item.keep_value / 60),
            GUILD_DOMINION_KEEP_TYPE.Count => Text(TextKey.Keep_Count_With_Colon, item.keep_value),
            GUILD_DOMINION_KEEP_TYPE.Immediately => Text(TextKey.Immediately),
            GUILD_DOMINION_KEEP_TYPE.AfterAttack => Text(TextKey.After_Attack),
            _ => "",
        };
    }

    void SetCost(UTable_DominionItem item)
    {
        manaCosts.Show(ManaCosts.Of(item));
        // A cost of 0 hides this part; the grid is laid out last, once it is settled what shows.
        staminaRoot.SetActive(item.cost_pay_value != 0);
        ManaCosts.ShowPrice(staminaLabel, item.cost_pay_value, Stamina);
        ManaCosts.ShowPrice(rubyLabel, item.price_value, Rubies);
        manaGrid.Reposition();
    }

    public void SwapCost(COST_TYPE type)
    {
        // Set before the toggle, whose change may call OnToggle: that then finds CostType equal
        // and does not start over.
        CostType = type;
        costTypeToggles[(int)type].Value = true;
        StopAiming();
    }

    public void OnToggleMaterial() => OnToggle(COST_TYPE.Material);

    public void OnToggleRuby() => OnToggle(COST_TYPE.Ruby);

    void OnToggle(COST_TYPE type)
    {
        if (costTypeToggles[(int)type].Value && CostType != type)
            SwapCost(type);
    }

    /// <summary>
    /// Three ways lead on. An item with a target is aimed, and the question opens at once if the
    /// panel has a tile, say Y 4 and X 7; otherwise it waits for a tap. A meteor without a target
    /// takes a random tile, and nothing opens if there is none. Other items ask with 0, 0.
    /// </summary>
    public void OnBtnAccept()
    {
        if (Item is not { } item)
            return;
        if (item.HasSelectTarget())
            mainCtrl.SetSelect(CostType == COST_TYPE.Ruby ? SELECT_TYPE.UseItem_By_Ruby : SELECT_TYPE.UseItem, item.id);
        var isMeteor = item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.Meteor);
        if (!item.HasSelectTarget() && !isMeteor)
            mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.ItemConfirm, 0, 0);
        else if ((item.HasSelectTarget() ? mapData : mainCtrl.GetRandomTile()?.MapData) is { } target)
            mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.ItemConfirm, target.Y, target.X);
    }
}

public sealed class Item_ItemSlot : Component
{
    public SceneObject selectMark;
    public Sprite iconSprite;

    ItemCtrl? itemCtrl;

    public UTable_DominionItem? DominionItemTable { get; private set; }

    public void SetSlot(ItemCtrl panel, UTable_DominionItem row)
    {
        itemCtrl = panel;
        DominionItemTable = row;
        SetActiveSelectMark(false);
        iconSprite.ShowImage(row.icon_id);
    }

    public void SetActiveSelectMark(bool enable) => selectMark.SetActive(enable);

    /// <summary>
    /// Does nothing until SetSlot has named the panel.
    /// </summary>
    public void OnBtnSelect() => itemCtrl?.SelectSlot(this);
}
