using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.WorldMap;

/// <summary>The controllers of the world map, for each other, and what several of them need.</summary>
static class MapParts
{
    /// <summary>Only for what lives in the map's scene.</summary>
    public static MainCtrl Map => (MainCtrl)CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.WorldMap)!;

    public static HUD.MainCtrl Hud => Map.hud;
    public static NormalStageCtrl Realms => Map.normalStageCtrl;
    public static NormalStageIntermissionCtrl Steps => Map.intermissionCtrl;
    public static Popup.MainCtrl Popups => Map.popupCtrl;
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

    /// <summary>Adds a copy of the template to a list. It is named after its position, by which grids and tables sort.</summary>
    public static T AddSlot<T>(List<T> slots, Component parent, SceneObject template, string prefix = "")
        where T : Component
    {
        var slot = UGameStatices.AddWidgetChild<T>(parent.Object, template)!;
        slots.Add(slot);
        slot.Name = $"{prefix}{slots.Count:000}";
        slot.Object.SetActive(true);
        return slot;
    }

    public static void DestroySlots<T>(List<T> slots)
        where T : Component
    {
        foreach (var slot in slots.Where(slot => slot.Lives()))
        {
            slot.Object.SetActive(false);
            World.Destroy(slot.Object);
        }
        slots.Clear();
    }

    /// <summary>A hero that the player doesn't own, at its starting values.</summary>
    public static UNetworkUnitData DisplayUnit(UTable_Unit row) => new(0, row.id, row.grade, 0, 0);

    /// <summary>Rewards as the event log has them: "1-30-500,2-131-1".</summary>
    public static string RewardList(IEnumerable<_REWARD_ITEM> rewards) =>
        string.Join(',', rewards.Select(item => $"{(int)item.TableType}-{item.ItemID}-{item.ItemQty}"));

    public static void Notify(int title, int text, Action? confirmed = null) =>
        UISystemDialog.ShowPopupDialog_One(title, text, TextKey.Confirm, confirmed);

    /// <summary>False for an unknown stage, and for one whose clears are used up, which the player is told.</summary>
    public static bool CheckClearLimit(int stage)
    {
        if (Tables.GetStageAttributeTable(stage) is not { } row)
            return false;
        var open = Progress.openWeekStageDatas.Find(open => open.openStageGroupID == row.stage_group_id);
        if (open == null || open.maxClearCount == 0 || open.useClearCount < open.maxClearCount)
            return true;
        Notify(TextKey.Str_Notification, TextKey.StageUsedMax);
        return false;
    }
}
