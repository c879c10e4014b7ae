using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Achievements;

/// <summary>Shortcuts that table rows name: from a goal or a recommendation to the screen where it is done.</summary>
public static class GoalLinks
{
    /// <summary>Stands in place of a screen: attendance is a window over the present one.</summary>
    public const string Attendance = "Exception_Scene_Attendance";

    public static ESceneModeType Mode(string shortcut) =>
        Enum.TryParse<ESceneModeType>(shortcut, out var mode) ? mode : ESceneModeType.Scene_None;

    public static MISS_KIM_LINK_SCENE_DETAIL Detail(string detail) =>
        Enum.TryParse<MISS_KIM_LINK_SCENE_DETAIL>(detail, out var page) ? page : MISS_KIM_LINK_SCENE_DETAIL.None;

    public static bool HasShortcut(UTable_Achieve row) =>
        row.operator_short_cut == Attendance || Mode(row.operator_short_cut) != ESceneModeType.Scene_None;

    /// <summary>The lock that guards a shortcut's target, if any.</summary>
    public static CONTENTS_LOCK LockOf(string shortcut, string detail) =>
        (Mode(shortcut), Detail(detail)) switch
        {
            (ESceneModeType.Scene_PVPInterMission, _) => CONTENTS_LOCK.PvP,
            (ESceneModeType.Scene_InfinityTowerInterMission, _) => CONTENTS_LOCK.PromiseTower,
            (ESceneModeType.Scene_Expedition, _) => CONTENTS_LOCK.Expedition,
            (not ESceneModeType.Scene_WorldMap, _) => CONTENTS_LOCK.None,
            (_, MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Weekly) => CONTENTS_LOCK.CrelPasaDaliy,
            (_, MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Giant) => CONTENTS_LOCK.CrelPasaGiant,
            (_, MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_advent) => CONTENTS_LOCK.CrelPasaAdvent,
            (_, MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_EventStage) => CONTENTS_LOCK.CrelPasaEvent,
            (_, MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Festival) => CONTENTS_LOCK.FestivalShop,
            _ => CONTENTS_LOCK.None,
        };

    /// <summary>Whether the target is open. Otherwise the mark shows and the button explains the lock.</summary>
    public static bool CheckLock(UIBaseCtrl from, UTable_Achieve row, Button button, SceneObject mark) =>
        CheckLock(from, row.operator_short_cut, row.operator_short_cut_detail, button, mark);

    public static bool CheckLock(UIBaseCtrl from, string shortcut, string detail, Button button, SceneObject? mark = null)
    {
        mark.Alive()?.SetActive(false);
        var guard = LockOf(shortcut, detail);
        return guard == CONTENTS_LOCK.None || from.CheckOpenContents(guard, button, mark);
    }

    /// <summary>Leads to where a goal is done. False when the row names no screen.</summary>
    public static bool Follow(UIBaseCtrl from, UTable_Achieve row, SceneName backTo) =>
        Follow(from, row.operator_short_cut, row.operator_short_cut_detail, row.operator_short_cut_stage, backTo);

    public static bool Follow(UIBaseCtrl from, string shortcut, string page, int stage, SceneName backTo)
    {
        if (shortcut == Attendance)
        {
            World.Find<UISystemMessage_Attendance>()?.OpenMonthAttendance();
            return true;
        }
        var mode = Mode(shortcut);
        var screen = CommonSceneManager.TransSceneName(mode);
        if (screen == SceneName.None)
            return false;
        from.SetLinkToScene(shortcut, page);
        from.SetLinkToSceneDetail();
        if (stage != 0)
            Player.linkStageTableID = stage;
        ChooseWorld(screen, Detail(page));
        Show(screen, backTo);
        return true;
    }

    /// <summary>The map opens in the world that was left last, which needn't be the linked one.</summary>
    public static void ChooseWorld(SceneName screen, MISS_KIM_LINK_SCENE_DETAIL detail)
    {
        if (screen == SceneName.WorldMap && detail == MISS_KIM_LINK_SCENE_DETAIL.None)
            Player.playerSceneData.adventureType = EAdventureType.NormalMode;
        else if (detail == MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMapRegionRaid)
            ChooseRegionRaid();
    }

    /// <summary>A stage's step that was left for another screen would open again over the raid, or as the raid's own.</summary>
    public static void ChooseRegionRaid()
    {
        UIBaseCtrl.GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        Player.playerSceneData.adventureType = EAdventureType.RegionRaidMode;
    }

    /// <summary>A link to the screen that is shown leaves it first, so that its open steps don't lie over the linked page.</summary>
    public static void Show(SceneName screen, SceneName backTo)
    {
        // A hero's page forgets its hero when it is hidden.
        if (backTo == SceneName.HeroInfomation)
            World.Find<HeroInformation.UnitInformationCtrl>()?.ResistLobbyDataUnitNO();
        DisconnectGuildDominionModule();
        var data = UIBaseCtrl.GetLobbyMenuData();
        data.LeaveByLink();
        if (CommonSceneManager.Instance.CurrentActiveScene() == screen)
            CommonSceneManager.Instance.HideScenes();
        // From one world of the map to another, the way off the map stays as it was.
        if (screen == SceneName.WorldMap && backTo == screen)
            data.ChangeScene(ESceneModeType.Scene_WorldMap, $"{screen}", null);
        else
            Menus.GoTo(screen, backTo);
    }

    /// <summary>The link may stand in a window over the territory war's map.</summary>
    static void DisconnectGuildDominionModule() => AGuildDominionModule.instance?.EndSession();
}
