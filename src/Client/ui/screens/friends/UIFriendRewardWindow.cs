/*
 * Opens a popup for a friendship rank and fills it in a single call: the reward and its amount
 * come from the arguments, the rank's icon and text from the table row of the given level.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Friends;

/// <summary>A friendship has reached its next rank: what there is for it.</summary>
public sealed class UIFriendRewardWindow : UIPopupCtrl
{
    public override bool IsNotice => true;

    public Sprite rankImg;
    public UIItemStatInform reward;
    public Label label_ItemCount,
        decLabel;
    public Button confirmButton;

    /// <param name="inRankLevel">Of the friend, now.</param>
    public void SetRankRewardWindow(eTableType inRewardType, int inItemID, int inItemCount, int inRankLevel)
    {
        Open();
        reward.SetItemStat(inRewardType, inItemID, 1);
        // N0 groups the digits, so 1500 reads x1,500 in an English culture.
        Write(label_ItemCount, $"x{inItemCount:N0}");
        var rank = Tables.GetFriendRankTable(inRankLevel);
        // A level without a table row gives id 0 for the icon and for the text below.
        UGameStatices.SetImage(rank?.grade_icon ?? 0, rankImg);
        Write(decLabel, Tables.GetGameStringTableText(rank?.rank_up_string ?? 0));
    }
}
