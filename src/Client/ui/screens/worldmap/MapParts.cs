using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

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

    /// <summary>The realm's name, as its island on the map bears it. A theme's own name stands over its list of stages.</summary>
    public static string NameOnMap(UTable_ThemaGroup theme) =>
        UGameStatices.GetRealmType(theme.id) is > ERealmType.None and var realm
            ? Text(TextKey.Selvas + (int)(realm - ERealmType.Selvas))
            : Text(theme.ui_string);

    /// <summary>Such as "Dusk: Selvas", for who doesn't see which difficulty is meant. By day the realm's name is enough.</summary>
    public static string NameWithDifficulty(UTable_ThemaGroup theme) =>
        theme.id % NormalStageCtrl.RealmStep != 0 && theme.GetNormalWorldDifficulyName(theme.id) is { } difficulty
            ? $"{difficulty}: {NameOnMap(theme)}"
            : NameOnMap(theme);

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
