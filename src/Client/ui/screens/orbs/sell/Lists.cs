/*
 * Shows the two halves of the selling screen: the list of items for sale and the numbered places
 * for the chosen ones. Neither half stores the choice; both read it from the main control and
 * report presses to it, and it then redraws them. MakeSlot must build the places before UpdateSlot
 * can fill them, and leaving the screen destroys them again.
 */
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.OrbMultiSell;

/// <summary>What can be sold. A press chooses an item, a second one takes it back.</summary>
public sealed class SellItemCtrl : GearList
{
    public MainCtrl mainCtrl;

    /// <summary>The sort popups fill it.</summary>
    public List<UNetworkOrbData> OrbDataList { get; set; } = [];

    protected override IReadOnlyList<UNetworkOrbData> Items => OrbDataList;

    protected override void Mark(OrbAndEmblemSlotBase slot)
    {
        // PlaceOf counts from 0 and gives -1 for an item that isn't chosen, so the first chosen
        // item shows 1 and the others get no number.
        if (mainCtrl.PlaceOf(slot.ServerData) is var place and >= 0)
            ((MultiSellSlotSpec)slot).SetNumber(place + 1);
    }

    protected override void Choose(OrbAndEmblemSlotBase slot) => OnBtnSelect(slot);

    public void OnBtnSelect(OrbAndEmblemSlotBase slot)
    {
        if (mainCtrl.PlaceOf(slot.ServerData) >= 0)
            mainCtrl.UnRegSlot(slot.ServerData);
        else
            mainCtrl.RegSlot(slot.ServerData);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        OrbDataList = [];
    }
}

/// <summary>The twenty places for what will be sold.</summary>
public sealed class SellRegItemCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public SceneObject preSlot;
    public Grid grid;

    readonly List<MultiSellSlotSpec> slotList = [];

    public void MakeSlot()
    {
        // Fills up to the limit, so a second call without a clearing in between adds no places.
        while (slotList.Count < ITEM_SELL_REG_MAX_COUNT)
        {
            var slot = UGameStatices.AddWidgetChild(grid.Object, preSlot).Get<MultiSellSlotSpec>()!;
            slotList.Add(slot);
            slot.Object.Name = $"{slotList.Count:000}";
            // The variable is declared inside the loop, so each handler keeps its own slot.
            slot.selectBtnBody?.Clicked.Set(() => OnBtnSelect(slot));
        }
        grid.Reposition();
    }

    public void UpdateSlot()
    {
        // With three items chosen, places 0 to 2 show them and the next one is empty with the
        // number 4. Taking an item back moves the later ones up.
        foreach (var (i, slot) in slotList.Index())
            if (i < mainCtrl.RegOrbInfoList.Count)
                slot.MakeSlot(mainCtrl.RegOrbInfoList[i]);
            else
                slot.MakeEmptySlot(i + 1);
    }

    public void OnBtnSelect(MultiSellSlotSpec slot)
    {
        if (mainCtrl.PlaceOf(slot.ServerData) >= 0)
            mainCtrl.UnRegSlot(slot.ServerData);
    }

    public override void OnDisabled()
    {
        foreach (var slot in slotList)
            World.Destroy(slot.Object);
        slotList.Clear();
    }
}

/// <summary>An item on the selling screen, with its number among the chosen ones; or an empty place for one.</summary>
public sealed class MultiSellSlotSpec : OrbAndEmblemSlotBase
{
    public SceneObject? root,
        emptyRoot;
    public Label? numberLabel,
        emptyNumberLabel;

    public override void MakeSlot(_ORB_INFO record)
    {
        base.MakeSlot(record);
        // Slots are filled again with other items, so the old mark has to go; SetNumber sets it
        // anew for a chosen one.
        SetSelectMark(false);
        root?.SetActive(true);
        emptyRoot?.SetActive(false);
    }

    public void MakeEmptySlot(int number)
    {
        // A blank record replaces the former item, so that a press on the empty place doesn't
        // refer to it any longer.
        ServerData = new();
        Write(emptyNumberLabel, $"{number}");
        root?.SetActive(false);
        emptyRoot?.SetActive(true);
    }

    public void SetNumber(int number)
    {
        Write(numberLabel, $"{number}");
        SetSelectMark(true);
    }
}
