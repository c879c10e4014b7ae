using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Links from an achievement to the screen that lists it.</summary>
static class AchieveLinks
{
    /// <summary>The screen that is shown now, to which the back button will lead.</summary>
    static string Here =>
        UIBaseCtrl.GetLobbyMenuData().GetCurrentTopMenuStack() is var shown
        && shown is ECommonTopMenuType.Account or ECommonTopMenuType.None
            ? UGameStatices.CONST_LobbySceneName
            : $"{shown}";

    public static void Go(UIBaseCtrl from, UTable_Achieve row)
    {
        var achievements = Player.achieveManager;
        if (achievements.isDisableNotice)
            return;
        switch ((eAchieveGroupType)row.achieve_group_id)
        {
            case eAchieveGroupType.DRAGON_RAID:
                return;
            case eAchieveGroupType.EVENT:
                from.OpenWindowOnce(
                    "UI_EventAchievements",
                    UGameStatices.CONST_TAG_EventAchievementCtrl,
                    _ => achievements.isDisableNotice = true
                );
                break;
            case eAchieveGroupType.GUIDE:
                from.OpenWindowOnce("SequenceMission", "SequenceMissionMainCtrl");
                break;
            case eAchieveGroupType.GUILD_DAILY or eAchieveGroupType.GUILD_WEEKEY:
                Go(from, ECommonTopMenuType.Guild, ESceneModeType.Scene_Guild);
                break;
            default:
                Go(from, ECommonTopMenuType.Achievements, ESceneModeType.Scene_Achievements);
                break;
        }
    }

    public static void Go(UIBaseCtrl from, ECommonTopMenuType screen, ESceneModeType mode)
    {
        if (UIBaseCtrl.GetLobbyMenuData().GetCurrentTopMenuStack() != screen)
            from.ChangeScene(mode, $"{screen}", Here);
    }
}
