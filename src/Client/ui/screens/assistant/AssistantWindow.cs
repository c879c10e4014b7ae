using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant;

/// <summary>What the assistant's two windows share. They have one root, so either closes both.</summary>
public abstract class AssistantWindow : UIBasePopupCtrl
{
    public SceneObject rootWindow;

    /// <summary>The assistant's tutorial belongs to this window.</summary>
    public bool isRiruvivTutorialRun { get; protected set; }

    public bool IsHeldByTutorial => isRiruvivTutorialRun && Player.isTutorialRunning;

    /// <summary>The furthest stage, which all of the assistant's game events report.</summary>
    public static int TopClear => Player.playerSceneData.GetFarAwayWorldMapStage();

    /// <summary>The screen below the assistant.</summary>
    public static SceneName Below => CommonSceneManager.Instance.CurrentActiveScene();

    public override void CloseWindow() => OnBtnCloseWindow();

    public void OnBtnCloseWindow()
    {
        if (!IsHeldByTutorial)
            OnCloseNow();
    }

    public void OnCloseNow()
    {
        SetReleasePoupID();
        Player.playerSceneData.isRiruVivRunning = false;
        World.Unload(rootWindow);
    }

    public override void OnDestroyed()
    {
        // There is no player any more while the game quits.
        Player?.isTeamUnitRegReady = false;
        Player?.playerSceneData.isRiruVivRunning = false;
        CommonSceneManager.Instance?.GetSceneMainCtrl(SceneName.Lobby)?.Get<Lobby.HUDCtrl>()?.isActiveLobbyContent = false;
        World.Find<Dominion.Field.CameraCtrl>()?.isActivePopup = false;
        base.OnDestroyed();
    }

    public void OnBtnLobby()
    {
        if (IsHeldByTutorial)
            return;
        if (Below == SceneName.Lobby)
        {
            OnCloseNow();
            return;
        }
        var menus = GetLobbyMenuData();
        menus.SelectSummonEventID = 0;
        menus.regionRaidView = REGION_RAID_VIEW.None;
        if (menus.GetCurrentTopMenuStack() == ECommonTopMenuType.WorldMap)
        {
            Player.playerSceneData.adventureType = EAdventureType.NormalMode;
            Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        }
        Player.guildAchieveHistory = MISS_KIM_LINK_SCENE_DETAIL.None;
        KestrinLogAPI.DiceQuick(TopClear, (int)ShortCut.SHORTCUT_TYPE.Lobby);
        LeaveFor(SceneName.Lobby);
    }

    /// <summary>Closes the assistant and shows a screen, whose back button leads to the one below.</summary>
    public void LeaveFor(SceneName screen)
    {
        GoalLinks.Show(screen, backTo: Below);
        OnCloseNow();
    }

    /// <summary>Closes the assistant and opens the event goals. Their window holds other messages back.</summary>
    public void LeaveForEvents()
    {
        OnCloseNow();
        OpenWindowOnce(
            "UI_EventAchievements",
            UGameStatices.CONST_TAG_EventAchievementCtrl,
            _ => Player.achieveManager.isDisableNotice = true
        );
    }
}
