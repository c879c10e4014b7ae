/*
 * Opens one of three popups for a costume cell: two that sell it and one that picks the hero to
 * wear it. PopupCtrl finds the popup by its type's number, and each popup passes the player's
 * decision back to the main screen, which does the buying and equipping. The list of heroes is
 * built anew at each opening and dropped when its popup is disabled.
 */
using Kestrin.Client.Units;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Costume.Shop;

/// <summary>Opens the costume shop's popups, each for one cell of the list.</summary>
public sealed class PopupCtrl : UIBaseCtrl
{
    /// <summary>
    /// The numbers of these values are places in Popups, so both must keep the same order.
    /// </summary>
    public enum POPUP_TYPE
    {
        Purchase,
        PurchaseNoHaveUnit,
        EquipCostume,
    }

    public PurchaseCtrl purchaseCtrl;
    public PurchaseNoHaveUnitCtrl purchaseNoHaveUnitCtrl;
    public EquipCostumeCtrl equipCostumeCtrl;

    CostumePopupCtrl[] Popups => [purchaseCtrl, purchaseNoHaveUnitCtrl, equipCostumeCtrl];

    /// <summary>
    /// PurchaseNoHaveUnit, for example, has the number 1 and so opens the second entry of Popups.
    /// </summary>
    public void OpenWindow(POPUP_TYPE type, CostumeSlot slot) => Popups[(int)type].OpenWindow(slot);

    public void CloseAllWindow()
    {
        foreach (var popup in Popups)
            popup.CloseWindow();
    }
}

public abstract class CostumePopupCtrl : UIPopupCtrl
{
    public MainCtrl mainCtrl;

    public abstract void OpenWindow(CostumeSlot slot);
}

/// <summary>The costume once more, with its price.</summary>
public class PurchaseCtrl : CostumePopupCtrl
{
    public TextureWidget thumbnailTexture;
    public Label nameLabel;
    public Label? descLabel;
    public CostumePrice price;

    public override void OpenWindow(CostumeSlot slot)
    {
        Open();
        slot.ShowCostume(nameLabel, thumbnailTexture);
        Write(descLabel, Tables.GetGameStringTableText(slot.Item?.note_ui_string ?? 0));
        price.Show(slot.Goods);
        // The click is bound to the cell at each opening, because the same popup serves one
        // costume after another.
        price.SetClick(() => OnBtnBuy(slot));
    }

    protected virtual void OnBtnBuy(CostumeSlot slot) => mainCtrl.CheckPurchase(slot);
}

/// <summary>Asks again when the player has nobody to wear the costume. The wallet was checked before it opened.</summary>
public sealed class PurchaseNoHaveUnitCtrl : PurchaseCtrl
{
    /// <summary>
    /// Goes straight to the purchase, where the base class goes through CheckPurchase first.
    /// </summary>
    protected override void OnBtnBuy(CostumeSlot slot) => mainCtrl.PurchaseCostume(slot);
}

/// <summary>The player's heroes that can wear a costume, the strongest first.</summary>
public sealed class EquipCostumeCtrl : CostumePopupCtrl
{
    public SceneObject preEquipCostumeSlot;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<SelectUnitSlot> selectUnitSlotList = [];

    public override void OpenWindow(CostumeSlot slot)
    {
        Open();
        // The popup can be opened for another costume without being disabled in between, so the
        // former heroes are removed here too.
        selectUnitSlotList.DestroyCells();
        // Grade counts before level: a hero of grade 6 and level 10 stands above one of grade 5
        // and level 80. When both are equal, the lower unitTableID comes first, which keeps heroes
        // of one kind together. A cell whose hero has no table row asks for category -1.
        var heroes = Wardrobe
            .Wearers(Tables.GetUnitTable(slot.UnitData.unitTableID)?.unit_category_ID ?? -1)
            .OrderByDescending(hero => hero.ultimateGrade)
            .ThenByDescending(hero => hero.unitLevel)
            .ThenBy(hero => hero.unitTableID);
        foreach (var hero in heroes)
            selectUnitSlotList.AddCell(grid.Object, preEquipCostumeSlot).MakeSlot(hero, slot, mainCtrl);
        // The grid is laid out once all cells are in it, and the view is then set back to its
        // start.
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        selectUnitSlotList.DestroyCells();
    }
}

/// <summary>A hero that could wear the costume.</summary>
public sealed class SelectUnitSlot : UIBaseCtrl
{
    public Button selectBtn;
    public UICharacterStatInform unitInform;

    public UNetworkUnitData UnitData { get; private set; } = new();

    public void MakeSlot(UNetworkUnitData hero, CostumeSlot costume, MainCtrl screen)
    {
        UnitData = hero;
        unitInform.SetCharacterStatByData(hero);
        selectBtn.Clicked.Set(() => OnBtnSelect(costume, screen));
    }

    void OnBtnSelect(CostumeSlot costume, MainCtrl screen)
    {
        // Without the table row there is no name to put into the question, so the click does
        // nothing.
        if (Tables.GetUnitTable(UnitData.unitTableID) is not { } row)
            return;
        // Nothing is equipped by the click itself; EquipCostume runs only from the dialog's
        // confirmation, with the numbers of this hero and this costume.
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.Costume_Equip,
            string.Format(Tables.GetGameStringTableText(TextKey.Equip_Costume), row.GetUnitName()),
            TextKey.Confirm,
            TextKey.Cancel,
            () => screen.EquipCostume(costume, UnitData.unitNo, costume.CostumeData.costumeNo)
        );
    }
}
