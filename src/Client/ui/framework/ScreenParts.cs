using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>What the controllers of many screens need.</summary>
static class ScreenParts
{
    public static CommonTopMenuCtrl? Bar => World.Find<CommonTopMenuCtrl>();

    public static UPlayerSceneData Progress => Player.playerSceneData;
    public static FClientSaveData Settings => UClientGameDataUtil.clientData;

    public static string Text(int id) => Tables.GetGameStringTableText(id);

    public static string Text(int id, params object[] values) => string.Format(Text(id), values);

    /// <summary>Shows the entry of this index and hides the others; none for an index beyond the list.</summary>
    public static void ShowOnly(IReadOnlyList<SceneObject?> objects, int index)
    {
        for (var i = 0; i < objects.Count; i++)
            objects[i].Alive()?.SetActive(i == index);
    }

    /// <summary>Starts anew what plays whenever the object appears.</summary>
    public static void ShowAnew(SceneObject shown)
    {
        shown.SetActive(false);
        shown.SetActive(true);
    }

    /// <summary>A hero that the player doesn't own, at its starting values.</summary>
    public static UNetworkUnitData DisplayUnit(UTable_Unit row) => new(0, row.id, row.grade, 0, 0);

    /// <summary>Rewards as the event log has them: "1-30-500,2-131-1".</summary>
    public static string RewardList(IEnumerable<_REWARD_ITEM> rewards) =>
        string.Join(',', rewards.Select(item => $"{(int)item.TableType}-{item.ItemID}-{item.ItemQty}"));

    public static void Notify(int title, int text, Action? confirmed = null) =>
        UISystemDialog.ShowPopupDialog_One(title, text, TextKey.Confirm, confirmed);
}
