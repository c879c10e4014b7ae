using Kestrin.Client.RewardBox;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>Shows a chest's windows without a letter that brings one.</summary>
public sealed class RewardBoxBench : Component
{
    public int chest;

    public void Preview() => PieceRewardBoxManager.instance?.PreviewPieceRewardBox(chest);

    /// <summary>Pieces of a hero of each grade, and gold. Only this session's copy of the account gets them.</summary>
    public void ShowResult()
    {
        List<_OBTAIN_ITEM> found = [];
        foreach (
            var piece in Tables.GetChestItemTableList().DistinctBy(row => row.item_grade).OrderByDescending(row => row.item_grade)
        )
        {
            found.Add(new _OBTAIN_ITEM { ItemId = piece.item_id, ItemQty = 5 });
            Player.netPlayerData.collectItemInfoList.Add(new _COLLECT_ITEM_INFO { Id = piece.item_id, Qty = 12 });
        }
        found.Add(new _OBTAIN_ITEM { ItemId = (int)FIXED_ITEM_ID.Gold, ItemQty = 24_000 });
        PieceRewardBoxManager.instance?.OpenPieceRewardBoxResult(chest, found, () => { });
    }
}
