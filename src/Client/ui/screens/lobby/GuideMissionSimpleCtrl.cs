using Kestrin.Client.Achievements;
using Kestrin.Client.Missions;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The one guide mission to do now, in the lobby and on the world map: the button leads to where it is done, or claims what it
/// brings. The player can fold it away.
/// </summary>
public sealed class GuideMissionSimpleCtrl : UIBaseCtrl, ITakesAnswer<GuideAchieveRes>
{
    public enum State
    {
        Closed,
        Opened,
    }

    const string UI_Animation_GuideOpen = "UI_Animation_GuideOpen",
        UI_Animation_GuideClosed = "UI_Animation_GuideClosed";
    const int LastMission = 30105;

    /// <summary>The open button's size once the panel has closed.</summary>
    const float ClosedScale = 1.1f;

    /// <summary>Its object is the whole panel.</summary>
    public ClipPlayer openAnimation;
    public Button selectBtn,
        openBtn,
        closeBtn;
    public Label descLabel,
        stateLabel,
        countLabel;
    public ProgressBar progressBar;
    public UIItemStatInform reward;

    /// <summary>Something can be claimed.</summary>
    public SceneObject newMark;
    public SceneObject? lobbyLightEffect;

    List<_ACHIEVE_INFO> achieveList = [];
    _ACHIEVE_INFO? currentInfo;
    UTable_Achieve? currentAchieveTable;

    public State currentState { get; private set; }

    public override void OnCreated()
    {
        openAnimation.Object.SetActive(false);
        selectBtn.Clicked.Set(OnBtnSelect);
        openBtn.Clicked.Set(OnBtnOpen);
        closeBtn.Clicked.Set(OnBtnClose);
    }

    /// <summary>The lobby and the world map each ask the server for their own panel, when they are shown.</summary>
    public static void RefreshPanels()
    {
        World.Find<ServerCheckCtrl>()?.RequestExtern(Packet.GuideAchieveReq);
        World.Find<WorldMap.MainCtrl>()?.RequestGuideMissionExtern();
    }

    void ITakesAnswer<GuideAchieveRes>.Take(GuideAchieveRes answer) => Response(answer);

    public void Response(GuideAchieveRes answer)
    {
        achieveList = GuideChapters.Sorted(answer);
        var rows = GuideChapters.GetAchieveTableListInGroupSort(GuideChapters.GetGroupSort(achieveList));
        currentAchieveTable = rows.Find(row => !RecordOf(row.id).IsCleared()) ?? rows.LastOrDefault();
        var isShown = currentAchieveTable != null && !IsAllMissionClear();
        openAnimation.Object.SetActive(isShown);
        lobbyLightEffect?.SetActive(isShown);
        if (!isShown)
            return;
        MakeSlot(currentAchieveTable!);
        var isRewardWaiting = rows.Exists(row => RecordOf(row.id).IsReady());
        newMark.SetActive(isRewardWaiting);
        CheckOpenAndClose(isRewardWaiting);
    }

    _ACHIEVE_INFO? RecordOf(int id) => achieveList.Find(record => record.achieveId == id);

    bool IsAllMissionClear() => RecordOf(LastMission).IsCleared();

    void MakeSlot(UTable_Achieve row)
    {
        currentInfo = RecordOf(row.id);
        var done = Math.Min(currentInfo?.qty ?? 0, row.achieve_qty);
        descLabel.Text = Tables.GetGameStringTableText(row.achieve_name);
        stateLabel.Text = Tables.GetGameStringTableText(currentInfo.IsReady() ? TextKey.GetReward : TextKey.ShortCut);
        countLabel.Text = $"{done:N0}/{row.achieve_qty:N0}";
        progressBar.Value = GoalProgress.Share(done, row);
        reward.SetItemStat((eTableType)row.achieve_reward_type, row.achieve_reward_id, row.achieve_reward_count);
        // Whoever wants the present presses its picture, and a name would only stand in the way.
        reward.toolTipSender?.toolTipBtn.Clicked.Set(OnBtnSelect);
    }

    void CheckOpenAndClose(bool isRewardWaiting)
    {
        if (Player.isTutorialRunning)
            OnBtnClose();
        else if (isRewardWaiting || !Player.guideSimpleMissionClose && currentState == State.Closed)
            OnBtnOpen();
        else if (Player.guideSimpleMissionClose && currentState == State.Opened)
            OnBtnClose();
    }

    public void OnBtnOpen() => Fold(State.Opened, UI_Animation_GuideOpen);

    public void OnBtnClose() => Fold(State.Closed, UI_Animation_GuideClosed);

    void Fold(State state, string clip)
    {
        currentState = state;
        Player.guideSimpleMissionClose = state == State.Closed;
        // The last pose is set first: a hidden panel plays nothing, and has to be right when it is shown.
        openAnimation.Sample(clip, 1);
        if (openAnimation.Object.ActiveInHierarchy)
            openAnimation.Replay(clip);
    }

    /// <summary>Finishes a closing that was cut short when the panel was hidden.</summary>
    public void ResetAnimation()
    {
        if (currentState == State.Closed && openBtn.Transform.LocalScale.X != ClosedScale)
            openAnimation.Replay(UI_Animation_GuideClosed);
    }

    public void OnBtnSelect()
    {
        if (Player.isTutorialRunning || currentAchieveTable is not { } row || currentInfo.IsCleared())
            return;
        if (currentInfo.IsReady())
            GetUIBaseChildComponent<UISystemMessage_AchiveFullScreen>()?.ShowFullScreen(row, inIsGuideMissionSimpleCall: true);
        else
            GoalLinks.Follow(this, row, backTo: SceneName.Lobby);
    }
}
