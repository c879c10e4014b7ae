using System.Collections;
using Kestrin.Client.Friends;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The lobby's buttons. The scene says where each leads: to a screen with <see cref="Go"/>, or to a window over the lobby.
/// </summary>
public sealed partial class HUDCtrl : UIBaseCtrl
{
    public const string GuideMissionTag = "SequenceMissionMainCtrl";

    public SceneObject etcWindowRoot;

    /// <summary>Locked until their stages are cleared.</summary>
    public Button pvpBtn,
        expeditionBtn;
    public SceneObject pvpLockMark,
        expeditionLockMark;

    /// <summary>Hidden until the ship has come in: bottom, left, right, top.</summary>
    public SceneObject?[] buttonGroup;

    /// <summary>Lets the groups slide in.</summary>
    public ClipPlayer uiAnimation;

    /// <summary>Folds the offers out and in.</summary>
    public ClipPlayer eventSubBtnAnim;

    public SceneObject eventSubBtnRoot;

    bool isShowEventSubBtn;

    /// <summary>A window lies over the lobby. The windows set and clear it.</summary>
    public bool isActiveLobbyContent { get; set; }

    /// <summary>A button has led away already: windows that are still being loaded close again.</summary>
    public bool checkDuplicateBtn { get; private set; }

    /// <summary>The player was quicker than a window that now comes for the lobby.</summary>
    bool HasLeft => checkDuplicateBtn || Player.loadingToNextSceneMode != ESceneModeType.Scene_Lobby;

    /// <summary>The window of event achievements is open. It says itself when it closes.</summary>
    public bool isEventAchievementActive;

    /// <summary>Each time the lobby is shown.</summary>
    public void Init()
    {
        checkDuplicateBtn = false;
        etcWindowRoot.SetActive(false);
        CheckOpenContents(CONTENTS_LOCK.PvP, pvpBtn, pvpLockMark);
        CheckOpenContents(CONTENTS_LOCK.Expedition, expeditionBtn, expeditionLockMark);
        SetHUDBtnState();
        SetBoost();
    }

    public void StartUIAnimation()
    {
        foreach (var group in buttonGroup)
            group.Alive()?.SetActive(true);
        uiAnimation.Play();
    }

    public override void OnDisabled()
    {
        foreach (var group in buttonGroup)
            group.Alive()?.SetActive(false);
        eventSubBtnRoot.SetActive(false);
        isShowEventSubBtn = false;
        DestroyContentsLockDTO();
    }

    /// <summary>Goes to a screen. A button with a clip of its own plays it first; touches are blocked meanwhile.</summary>
    public void Go(SceneName scene)
    {
        checkDuplicateBtn = true;
        StartTask(Leave(scene, Button.Current?.Get<ClipPlayer>()));
    }

    IEnumerator Leave(SceneName scene, ClipPlayer? press)
    {
        if (press.Lives())
        {
            var screens = CommonSceneManager.Instance;
            screens.Expect(scene);
            screens.IsScreenOnItsWay = true;
            UISystemDialog.SetNoTouch(true);
            try
            {
                press.Play();
                while (press.Lives() && press.IsPlaying())
                    yield return null;
            }
            finally
            {
                screens.IsScreenOnItsWay = false;
                UISystemDialog.SetNoTouch(false);
            }
        }
        switch (scene)
        {
            case SceneName.Help:
                Player.selectHelpCategory = HELP_CATEGORY.Battle;
                break;
            case SceneName.Statistics:
                Player.goToStatisticsType = 1;
                Player.goToStatisticsSubTypeMiddle = 0;
                Player.goToStatisticsSubTypeBottom = 0;
                break;
            case SceneName.RubyShop:
                UClientGameDataUtil.clientData.rubyStoreRefreshTime = $"{Player.GetNowTime().DayOfWeek}";
                UClientGameDataUtil.SaveClientData();
                break;
        }
        Menus.GoTo(scene, backTo: SceneName.Lobby);
    }

    /// <summary>The heroes of the player who is visited.</summary>
    public void OnBtnBuddyUnit()
    {
        Go(SceneName.HeroManagement1);
        GetUIBaseChildComponent<BuddyInfoCtrl>()?.CloseWindow();
    }

    public void OnBtnEtc()
    {
        etcWindowRoot.SetActive(!etcWindowRoot.ActiveSelf);
        // The window may have been closed while they were folding.
        ShowGoogleSubBtn(isShowGoogleSubBtn);
        if (isShowGoogleSubBtn)
            googleSubBtnAnim.Sample("services-open", float.MaxValue);
        MoveBoosts();
    }

    /// <summary>Also after the back key or a click elsewhere.</summary>
    public void OnBtnCloseEtcWindow()
    {
        etcWindowRoot.SetActive(false);
        MoveBoosts();
    }

    public void OnBtnEvent()
    {
        isShowEventSubBtn = !isShowEventSubBtn;
        eventSubBtnAnim.Play(isShowEventSubBtn ? "offers-open" : "offers-close");
    }

    /// <summary>After the back key or a click elsewhere. The button itself has folded them in already.</summary>
    public void FoldOffersIn()
    {
        if (isShowEventSubBtn)
            OnBtnEvent();
    }

    // --- windows over the lobby ---

    public void OnBtnGuideMission() => OpenWindowOnce("SequenceMission", GuideMissionTag);

    public void OnBtnOption() => OpenWindowOnce(UGameStatices.CONST_Option, UGameStatices.CONST_TAG_GameOptionCtrl);

    public void OnBtnUltimateItem() => OpenWindowOnce("UltimateItem", UGameStatices.CONST_TAG_UltimateItemCtrl);

    public void OnBtnEventAchievement()
    {
        if (!isEventAchievementActive)
            OpenWindowOnce(
                "UI_EventAchievements",
                UGameStatices.CONST_TAG_EventAchievementCtrl,
                _ => isEventAchievementActive = Player.achieveManager.isDisableNotice = true
            );
    }

    public void OnBtnAttendance() => GetUIBaseChildComponent<UISystemMessage_Attendance>()?.ShowAttendanceOnly();

    public void OnBtnOperationEventBanner() =>
        OpenWindowOnce(
            "IngameEvent",
            "OperationPopupCtrl",
            window =>
            {
                if (window is not OperationEventPopupCtrl popup)
                    return;
                if (HasLeft)
                    popup.CloseWindow();
                else
                    popup.OpenWindow();
                checkDuplicateBtn = false;
            }
        );

    public void OnBtnBoost() => Get<BoostListCtrl>()?.OpenWindow(BoostListCtrl.TYPE.Boost);

    public void OnBtnRegionBuff() => Get<BoostListCtrl>()?.OpenWindow(BoostListCtrl.TYPE.RegionBuff);
}
