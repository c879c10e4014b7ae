using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Links from an achievement to the screen that lists it. The back button will lead to the present screen.</summary>
public static class AchieveLinks
{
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
                Go(SceneName.Guild);
                break;
            default:
                Go(SceneName.Achievements);
                break;
        }
    }

    public static void Go(SceneName screen)
    {
        var shown = CommonSceneManager.Instance.CurrentActiveScene();
        // A cinematic is no screen, and the way back leads past it.
        if (shown == SceneName.None)
            Enum.TryParse(UIBaseCtrl.GetLobbyMenuData().GetGoBackScene(), out shown);
        if (shown != screen)
            GoalLinks.Show(screen, backTo: shown);
    }
}
