/*
 * Shows a claimed reward and, after the last claim of a chapter, announces the next chapter.
 * PopupCtrl passes each request to the matching popup. RewardAcquisitionCtrl keeps the row's
 * number and chapter while it is open, because closing it decides what follows: the announcement
 * from MissionOpenCtrl or a fresh request by MainCtrl. PopupCtrl.Init wires the buttons of both
 * popups and has to run before they are used.
 */
using System.Collections;
using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Missions;

/// <summary>Opens the two popups that follow a claim during a tutorial.</summary>
public sealed class PopupCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        RewardAcquisition,
        MissionOpen,
    }

    public RewardAcquisitionCtrl rewardAcquisitionCtrl;
    public MissionOpenCtrl missionOpenCtrl;

    public void Init()
    {
        rewardAcquisitionCtrl.Init();
        missionOpenCtrl.Init();
    }

    /// <param name="inObjects">The row's number and the rewarded records, or the chapter's number.</param>
    public void OpenWindow(POPUP_TYPE inType, params object[] inObjects)
    {
        // The arguments must match in number and type; any other combination opens nothing.
        if (inType == POPUP_TYPE.RewardAcquisition && inObjects is [int index, List<_ACHIEVE_INFO> records])
            rewardAcquisitionCtrl.OpenWindow(index, records);
        else if (inType == POPUP_TYPE.MissionOpen && inObjects is [int chapter])
            missionOpenCtrl.OpenWindow(chapter);
    }
}

/// <summary>The reward of the mission that was just claimed.</summary>
public sealed class RewardAcquisitionCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public MainCtrl missions;
    public SceneObject preRewardSlot;
    public Button closeButton,
        confirmButton;
    public Grid grid;

    readonly List<AchievePopupItem> rewardList = [];
    int index,
        groupSort = 1;

    public void Init()
    {
        closeButton.Clicked.Set(CloseWindow);
        confirmButton.Clicked.Set(CloseWindow);
    }

    public void OpenWindow(int inIndex, List<_ACHIEVE_INFO> inAchieveInfoList)
    {
        Open();
        index = inIndex;
        // SetReward returns early when there is no record or no table row, and the chapter then
        // stays 1 instead of that of an earlier claim.
        groupSort = 1;
        SetReward(inAchieveInfoList);
        TutorialCheck();
    }

    void SetReward(List<_ACHIEVE_INFO> records)
    {
        if (records is not [var first, ..] || Tables.GetAchieveTable(first.achieveId) is not { } row)
            return;
        groupSort = row.achieve_group_sort;
        rewardList.DestroyCells();
        rewardList.AddCell(grid.Object, preRewardSlot).Init(row.achieve_reward_icon, row);
        grid.Reposition();
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        // index counts from 1, so 7 is the chapter's own reward. Closing it in chapter 2 announces
        // chapter 3; after a lower number the missions are requested again.
        if (index == GuideChapters.CHAPTER_MAX_COUNT)
            missions.popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.MissionOpen, groupSort + 1);
        else
            missions.Active();
    }
}

/// <summary>Announces the next chapter. During a tutorial it closes by itself.</summary>
public sealed class MissionOpenCtrl : UIPopupCtrl
{
    const double ShowTime = 3; // seconds

    public Label descLabel;
    public Button selectBtn;

    public void Init() => selectBtn.Clicked.Set(OnBtnSelect);

    public void OpenWindow(int inGroupSort)
    {
        Open();
        descLabel.Text = Text(TextKey.Guide_Mission_Chapter_Open, inGroupSort);
        if (Player.isTutorialRunning)
            RestartTask(nameof(TutorialNext));
    }

    IEnumerator TutorialNext()
    {
        yield return Wait.Seconds(ShowTime);
        CloseWindow();
    }

    void OnBtnSelect()
    {
        // During a tutorial a press does nothing, since TutorialNext closes the popup after
        // ShowTime.
        if (!Player.isTutorialRunning)
            CloseWindow();
    }

    public override void CloseWindow()
    {
        RunningSceneInPlayerResourceUpdate();
        base.CloseWindow();
    }
}
