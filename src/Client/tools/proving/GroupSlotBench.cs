/*
 * Fills slots for daily, secret and giant stages and for tower floors with records made on the
 * spot. Fill does all of it in one call, making each slot before marking it as selected. The tower
 * floor then keeps itself going through ShowFloor, which sets the handler for the next click.
 */
using Kestrin.Client.InfinityTower;
using Kestrin.Client.InfinityTower.Popup;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Fills the slots of stage groups and of the tower that no screen builds.</summary>
public sealed class GroupSlotBench : UIBaseCtrl
{
    public int dailyGroup,
        secretGroup;
    public SecretStageListInSlot secretList;
    public WeeklyCategotySlot daily;
    public GiantCategorySlot giants;
    public WeeklyStageListInSlot dailyList;
    public UITowerFloorItem floor;
    public UIFriendPresentFloorItem ownFloor;

    public void Fill()
    {
        var open = new UPlayerSceneData.OpenWeekStageData(new _DYNAMIC_STAGE { StageGroupID = dailyGroup });
        daily.MakeSlot(open);
        giants.MakeSlot();
        dailyList.MakeSlot(open);
        dailyList.SetStageNumber(1);
        dailyList.SetSelectMark(true);
        StartTask(dailyList.SelectCurrentSlot());
        // The end lies an hour ahead of the present, so the map still has time left when it is
        // shown.
        secretList.MakeSlot(
            new FSecretMap(new _SECRET_STAGE_INFO { StageGroupId = secretGroup, EndDateTime = Clock.UtcNow.AddHours(1) })
        );
        secretList.SetSelectMark(true);
        ShowFloor(isOpen: true);
        ownFloor.SetupMyInform();
    }

    void ShowFloor(bool isOpen)
    {
        floor.OnSetUnlock(isUnlock: isOpen, isClear: true);
        // Each click shows the opposite state and sets the handler anew: open after Fill, locked
        // after one click, open again after two.
        floor.onClick = () => ShowFloor(!isOpen);
    }
}
