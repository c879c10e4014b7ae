using System.Collections;
using Kestrin.Engine;
using static Kestrin.Client.Friends.SortCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Friends;

/// <summary>The friends screen: it fetches the friend list and switches between five tabs.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public enum TOP_TOGGLE_TYPE
    {
        BuddyList,
        FaceBookBuddyList,
        RequestBuddy,
        Receive,
        FaceBookInvite,
        Max,
    }

    /// <summary>By <see cref="TOP_TOGGLE_TYPE"/>, as are the roots.</summary>
    public AGToggleEvent[] topToggle;
    public SceneObject[] childRootView;
    public BuddyListCtrl buddyListCtrl;
    public FaceBookBuddyListCtrl faceBookBuddyListCtrl;
    public RequestBuddyCtrl requestBuddyCtrl;
    public ReceiveListCtrl receiveListCtrl;
    public FaceBookInviteCtrl faceBookInviteCtrl;
    public SortCtrl sortCtrl;

    bool hasFriendList;

    public TOP_TOGGLE_TYPE selectToggleType { get; private set; }

    /// <summary>Each tab remembers its order while the screen is shown.</summary>
    public SORT_TYPE[] SubTapSortType { get; } = new SORT_TYPE[(int)TOP_TOGGLE_TYPE.Max];
    public bool[] SubTapSortReverse { get; } = new bool[(int)TOP_TOGGLE_TYPE.Max];

    protected internal override int TitleKey => TextKey.Friend;
    protected internal override CommonTopMenuCtrl.HONOR_FRIEND_TYPE? TopMenuCurrency =>
        CommonTopMenuCtrl.HONOR_FRIEND_TYPE.Friend;

    /// <summary>In the order of the tabs.</summary>
    FriendTab[] Tabs => [buddyListCtrl, faceBookBuddyListCtrl, requestBuddyCtrl, receiveListCtrl, faceBookInviteCtrl];

    protected override IEnumerator SetUp()
    {
        UGameStatices.UiCameraMulitTouch(false);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        foreach (var tab in Tabs)
            tab.Init();
        sortCtrl.Init();
        Array.Clear(SubTapSortType);
        Array.Clear(SubTapSortReverse);
        yield return RequestFriendList();
    }

    IEnumerator RequestFriendList()
    {
        hasFriendList = false;
        UGameProtocol.instance.Req_FriendListReq(FriendListResSuccess, FriendListResFail);
        // The mask lifts while the player is asked about a lost request.
        while (!hasFriendList && UISystemDialog.IsWaitIndicatorShown)
            yield return null;
    }

    public void FriendListResSuccess() => SequenceEnd();

    /// <summary>The screen goes on with what the account holds.</summary>
    public void FriendListResFail() => SequenceEnd();

    void SequenceEnd()
    {
        hasFriendList = true;
        if (!IsActiveScene())
            return;
        receiveListCtrl.SetReceiveMark();
        SetTopToggle();
    }

    /// <summary>The friend list was asked for again, and its tab stays as it is otherwise.</summary>
    public void ShowNews()
    {
        if (!IsActiveScene())
            return;
        receiveListCtrl.SetReceiveMark();
        Tabs[(int)selectToggleType].ShowNews();
    }

    public void SetTopToggle()
    {
        foreach (var (toggle, tab) in topToggle.Zip(Tabs))
            toggle.SetUp(tab, nameof(FriendTab.MakeContent));
        if (
            Player.currentBuddyDetailType == BUDDY_DETAIL_TYPE.Request
            || Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_Buddy_Request
        )
        {
            SetSwapToggle(TOP_TOGGLE_TYPE.RequestBuddy);
            Player.currentBuddyDetailType = BUDDY_DETAIL_TYPE.None;
        }
        else if (Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_Buddy_Receive)
            SetSwapToggle(TOP_TOGGLE_TYPE.Receive);
        else
            SetSwapToggle(TOP_TOGGLE_TYPE.BuddyList);
    }

    /// <summary>Shows a tab's root and restores its order.</summary>
    public void SetSwapView(TOP_TOGGLE_TYPE inType)
    {
        selectToggleType = inType;
        var tab = (int)inType;
        foreach (var (index, root) in childRootView.Index())
            root.SetActive(index == tab);
        sortCtrl.CloseWindow();
        sortCtrl.SortList(SORT_TYPE.None, false);
        if (SubTapSortType[tab] == SORT_TYPE.None)
            return;
        sortCtrl.IsSortReverse = SubTapSortReverse[tab];
        sortCtrl.SortList(SubTapSortType[tab], true);
    }

    /// <summary>Selects a tab as a press would.</summary>
    public void SetSwapToggle(TOP_TOGGLE_TYPE inType) => topToggle[(int)inType].OnSelectToggle();

    public override void OnDisabled()
    {
        base.OnDisabled();
        selectToggleType = TOP_TOGGLE_TYPE.BuddyList;
    }
}
