using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.WorldMap;

/// <summary>The controllers of the world map, for each other.</summary>
static class MapParts
{
    /// <summary>Only for what lives in the map's scene.</summary>
    public static MainCtrl Map => (MainCtrl)CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.WorldMap)!;

    public static HUD.MainCtrl Hud => Map.hud;
    public static NormalStageCtrl Realms => Map.normalStageCtrl;
    public static NormalStageIntermissionCtrl Steps => Map.intermissionCtrl;
    public static Popup.MainCtrl Popups => Map.popupCtrl;

    /// <summary>False for an unknown stage, and for one whose clears are used up, which the player is told.</summary>
    public static bool CheckClearLimit(int stage)
    {
        if (Tables.GetStageAttributeTable(stage) is not { } row)
            return false;
        var open = Player.playerSceneData.openWeekStageDatas.Find(open => open.openStageGroupID == row.stage_group_id);
        if (open == null || open.maxClearCount == 0 || open.useClearCount < open.maxClearCount)
            return true;
        ScreenParts.Notify(TextKey.Str_Notification, TextKey.StageUsedMax);
        return false;
    }
}
