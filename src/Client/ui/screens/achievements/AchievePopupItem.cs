using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.UIPreviewRewardSlot;

namespace Kestrin.Client.Achievements;

/// <summary>A reward that the player has just received: picture, amount and a line that names it.</summary>
public sealed class AchievePopupItem : UIBaseCtrl
{
    /// <summary>Types of items.</summary>
    const int TitleItem = 14,
        EventItem = 27;

    public UIPreviewRewardSlot icon;
    public Label? rewardContent,
        rewardCount;

    public void InitComponent()
    {
        icon.SetPreviewSlot(EItemType.None, 0);
        Write(rewardContent, "");
        Write(rewardCount, "");
    }

    /// <summary>The cell stays empty when there is no such image. Only items have a line here.</summary>
    public void Init(int imageId, UTable_Achieve row)
    {
        InitComponent();
        if (Tables.GetGameImgTable(imageId) == null)
            return;
        MakeSlotExtend(row.achieve_reward_type, row.achieve_reward_id, row.achieve_reward_count);
        if (icon.itemType == EItemType.Unit)
            Write(rewardContent, "");
    }

    public void MakeSlotExtend(UTable_Achieve row) =>
        MakeSlotExtend(row.achieve_reward_type, row.achieve_reward_id, row.achieve_reward_count);

    public void MakeSlotExtend(int rewardType, int rewardId, int count)
    {
        InitComponent();
        var kind = (EItemType)rewardType;
        var item = kind is EItemType.Item or EItemType.Title ? Tables.GetItemTable(rewardId) : null;
        if (item?.type == EventItem)
            icon.ShowEventMoney();
        else
            icon.SetPreviewSlot(kind, rewardId);
        Write(rewardCount, $"x{count:N0}");

        // Only items that can come by mail have a line.
        var hasLine =
            item == null || item.type == EventItem || Tables.GetMailTableList().Exists(mail => mail.item_type == item.type);
        if (!hasLine || icon.RewardName == "")
            return;
        var kindName = item?.type == TitleItem ? $"[{Text(TextKey.Title)}] " : "";
        Write(rewardContent, Text(TextKey.Acquire, $"{kindName}{icon.RewardName} "));
    }
}
