using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.RewardBox;

/// <summary>The open chest, and what was in it.</summary>
public sealed partial class PieceRewardBoxResult : UIPopupCtrl
{
    public Sprite boxSprite;
    public Grid grid;
    public SceneObject preResultSlot;
    public Button nextBtn;

    Action? closed;

    public void OpenWindow(int itemTableID, List<_OBTAIN_ITEM> found, Action then)
    {
        Open();
        closed = then;
        var chest = Tables.GetChestInfoTableList().Find(row => row.item_id == itemTableID);
        UGameStatices.SetImage(chest?.open_resource ?? 0, boxSprite);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Expedition_Reward);
        foreach (var old in grid.Object.Children)
            World.Destroy(old);
        foreach (var item in found)
            UGameStatices
                .AddWidgetChild<UIItemStatInform>(grid.Object, preResultSlot)
                ?.SetItemStat(item.TableType, item.ItemId, item.ItemQty);
        grid.RepositionPending = true;
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        var then = closed;
        closed = null;
        then?.Invoke();
    }
}
