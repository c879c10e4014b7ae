using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>The inventory's list. A press on an item opens its popup.</summary>
public sealed class OrbCtrl : GearList
{
    public MainCtrl mainCtrl;

    /// <summary>The item that was pressed last; 0 for none.</summary>
    long selectedSlotNo;

    protected override IReadOnlyList<UNetworkOrbData> Items => mainCtrl.sortCtrl.SortedOrbAndEmblemDatas;

    protected override void Mark(OrbAndEmblemSlotBase slot) => slot.SetSelectMark(slot.ServerData.OrbNo == selectedSlotNo);

    protected override void Choose(OrbAndEmblemSlotBase slot) => OnBtnNoneEquipSelect(slot);

    public void OnBtnNoneEquipSelect(OrbAndEmblemSlotBase slot)
    {
        selectedSlotNo = slot.ServerData.OrbNo;
        mainCtrl.popups.OpenWindow(Popup.MainCtrl.POPUP_TYPE.NoneEquipSelect, slot);
        UpdateSlot();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        selectedSlotNo = 0;
    }
}
