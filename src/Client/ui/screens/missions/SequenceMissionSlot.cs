/*
 * Draws a mission with its progress, reward and button, and handles claiming or following its
 * link. MakeSlot and MakeSlotFromRegionRaid store the record and table row, then share Fill, which
 * resets the visuals, moves the bar and lets SetButton pick the state. SetSelectMark comes after
 * Fill and overrides that state for the next mission. A press on the reward button leads to a
 * full-screen message in normal play; during a tutorial it sends the claim and opens the reward
 * popup of MainCtrl. Init has to run first, as it wires the buttons.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.Lobby;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Achievements.GoalProgress;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Missions;

/// <summary>A numbered goal of the guide missions or of the region raid: how far it has come, and its reward.</summary>
public sealed class SequenceMissionSlot : UIBaseCtrl
{
    /// <summary>Marks the mission to do next.</summary>
    public SceneObject? selectObj;

    /// <summary>Covers the reward's button while it can't be claimed.</summary>
    public SceneObject disableObj;
    public SceneObject completeObj;
    public Label? indexLabel,
        eventBtnLabel;
    public Label titleLabel,
        rewardCountLabel,
        progressCountLabel;
    public ProgressBar progressCountSlider;
    public Button rewardBtn;
    public Button? linkBtn;
    public UIItemStatInform itemStatInform;

    readonly SingleRequest claim = new();

    /// <summary>
    /// oldProgessCount is the count drawn last; Fill compares with it to decide whether the bar
    /// should move.
    /// </summary>
    int index,
        currentIngGroupSort,
        oldProgessCount;
    TaskHandle? filling;

    public _ACHIEVE_INFO? AchieveInfo { get; private set; }
    public UTable_Achieve? AchieveTable { get; private set; }

    /// <summary>
    /// MainCtrl passes no records for chapters other than the one in progress, so a lower chapter
    /// number is what shows that the goal was met.
    /// </summary>
    bool IsOfFinishedChapter => AchieveInfo == null && AchieveTable?.achieve_group_sort < currentIngGroupSort;
    /// <summary>
    /// Without a record, a goal of 10 in chapter 1 counts as 10 while chapter 3 is in progress, and
    /// as 0 while the player is still before its chapter.
    /// </summary>
    int Count => AchieveInfo?.qty ?? (IsOfFinishedChapter ? AchieveTable!.achieve_qty : 0);

    public void Init()
    {
        InitComponent();
        itemStatInform.Init();
        rewardBtn.Clicked.Set(OnBtnReward);
        linkBtn?.Clicked.Set(OnBtnLink);
    }

    void InitComponent()
    {
        foreach (var label in (Label?[])[indexLabel, titleLabel, rewardCountLabel, progressCountLabel])
            Write(label, "");
        progressCountSlider.Value = 0;
        selectObj?.SetActive(false);
        disableObj.SetActive(false);
        completeObj.SetActive(false);
        ShowButtons(reward: false, link: false);
    }

    public void MakeSlot(int inIndex, _ACHIEVE_INFO? inAchieveInfo, UTable_Achieve inAchieveTable, int inCurrentIngGroupSort)
    {
        index = inIndex;
        AchieveInfo = inAchieveInfo;
        AchieveTable = inAchieveTable;
        currentIngGroupSort = inCurrentIngGroupSort;
        Fill(inAchieveTable);
        // The tutorial's steps find the buttons by these names.
        rewardBtn.Name = $"ButtonRewardTuto{index}";
        linkBtn?.Name = $"ButtonShortcutsTuto{index}";
    }

    /// <param name="inCreatedValue">The progress counts as shown already, so the bar doesn't fill.</param>
    public void MakeSlotFromRegionRaid(
        int inIndex,
        _ACHIEVE_INFO? inAchieveInfo,
        UTable_Achieve inAchieveTable,
        bool inCreatedValue
    )
    {
        index = inIndex;
        AchieveInfo = inAchieveInfo;
        AchieveTable = inAchieveTable;
        // Making the old count equal to the new one sends Fill down the branch that sets the bar
        // directly.
        if (inCreatedValue)
            oldProgessCount = Count;
        Fill(inAchieveTable);
        // The raid's goals share one name; only their sentence tells them apart.
        titleLabel.Text = GuideText(inAchieveTable);
    }

    void Fill(UTable_Achieve row)
    {
        InitComponent();
        Write(indexLabel, $"{index}");
        titleLabel.Text = Text(row.achieve_name);
        itemStatInform.SetItemStat((eTableType)row.achieve_reward_type, row.achieve_reward_id, 1);
        rewardCountLabel.Text = $"x{row.achieve_reward_count:N0}";
        progressCountLabel.Text = CountText(Count, row);
        // A bar that still fills would end at the value of the chapter shown before.
        filling?.Stop();
        // InitComponent has just put the bar at 0, so even an unchanged count must be written
        // again. The bar is animated when the count differs and the slot is visible.
        if (Count == oldProgessCount || !Object.ActiveInHierarchy)
            progressCountSlider.Value = Share(Count, row);
        else
            filling = StartProgressValue(progressCountSlider, Share(Count, row), BarTime);
        oldProgessCount = Count;
        SetButton(row);
    }

    /// <summary>
    /// The order decides: finished goals show the completed mark, then ready ones the reward
    /// button, then those with a record a link. What remains, including raid goals in progress,
    /// gets the covered reward button.
    /// </summary>
    void SetButton(UTable_Achieve row)
    {
        if (AchieveInfo.IsCleared() || IsOfFinishedChapter)
            completeObj.SetActive(true);
        else if (AchieveInfo.IsReady())
            ShowButtons(reward: true, link: false);
        else if (AchieveInfo != null && row.achieve_group_id != (int)eAchieveGroupType.DRAGON_RAID)
            ShowButtons(reward: false, link: true);
        else
        {
            ShowButtons(reward: true, link: false);
            disableObj.SetActive(true);
        }
    }

    void ShowButtons(bool reward, bool link)
    {
        rewardBtn.Object.SetActive(reward);
        // The link also needs a row with a shortcut, so it stays hidden when Init calls this
        // before a row is stored.
        linkBtn?.Object.SetActive(link && AchieveTable is { } row && GoalLinks.HasShortcut(row));
        Write(eventBtnLabel, Text(link ? TextKey.ShortCut : TextKey.GetReward));
    }

    /// <summary>
    /// Takes off the cover that SetButton puts on a goal without a record, so the next mission
    /// offers its link even before the server has a record of it.
    /// </summary>
    public void SetSelectMark()
    {
        selectObj?.SetActive(true);
        disableObj.SetActive(false);
        ShowButtons(reward: AchieveInfo.IsReady(), link: !AchieveInfo.IsReady() && !AchieveInfo.IsCleared());
    }

    public void OnBtnReward()
    {
        // Checked before the record, so that a press on a covered button is answered with a
        // message.
        if (disableObj.ActiveInHierarchy)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_GuideMissionNext);
            return;
        }
        if (!AchieveInfo.IsReady() || AchieveTable is not { } row)
            return;
        // Outside a tutorial the full-screen message takes over, and this slot sends no request
        // itself.
        if (!Player.isTutorialRunning)
        {
            GetUIBaseChildComponent<UISystemMessage_AchiveFullScreen>()?.ShowFullScreen(row);
            return;
        }
        var report = new ClaimReport();
        claim.Send<AchieveRewardRes>(
            (done, refused) => UGameProtocol.instance.Req_AchieveReward([row.id], done, refused),
            answer => ResponseAchieveRewardSuccess(answer, report)
        );
    }

    void ResponseAchieveRewardSuccess(AchieveRewardRes answer, ClaimReport report)
    {
        // index is the slot's number from 1; the popup compares it with CHAPTER_MAX_COUNT to see
        // whether the chapter's reward was claimed.
        World.Find<MainCtrl>()?.popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.RewardAcquisition, index, answer.listRewardAchieve);
        report.Send(answer);
    }

    public void OnBtnLink()
    {
        // CloseOnly skips the refresh of the lobby's panels that CloseWindow does. The window
        // stays open if the link isn't followed.
        if (AchieveTable is { } row && GoalLinks.Follow(this, row, backTo: SceneName.Lobby))
            World.Find<MainCtrl>()?.CloseOnly();
    }
}
