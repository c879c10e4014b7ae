/*
 * Opens the tower's popups and fills the list of how high friends have climbed. OpenWindow picks a
 * window by its type and hands on the parameter. BuddyRankCtrl asks the server first and opens
 * when the answer arrives, with one row for each friend. A row can show the player instead,
 * through SetupMyInform, and keeps a friend's number for the visit button.
 */
using System.Numerics;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.InfinityTower.Popup;

/// <summary>Opens the popups of the tower.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        BuddyRank,
        QuickPlay,
        QuickPlayComplete,
    }

    public BuddyRankCtrl buddyRankCtrl;
    public QuickPlayCtrl quickPlayCtrl;
    public QuickPlayCompleteCtrl quickPlayCompleteCtrl;
    /// <summary>
    /// Has no POPUP_TYPE; BossInfoCtrl opens it directly.
    /// </summary>
    public FightimgPowerDetailCtrl powerDetailCtrl;

    public void OpenWindow(POPUP_TYPE inType, object? inParam = null)
    {
        // Type and parameter must fit together: QuickPlay with null, or with anything but a
        // UTable_StageEnter, opens nothing. BuddyRank takes any parameter and ignores it.
        switch (inType, inParam)
        {
            case (POPUP_TYPE.BuddyRank, _):
                buddyRankCtrl.OpenWindow();
                break;
            case (POPUP_TYPE.QuickPlay, UTable_StageEnter stage):
                quickPlayCtrl.OpenWindow(Floors.Theme, stage);
                break;
            case (POPUP_TYPE.QuickPlayComplete, StageAutoClearRes answer):
                quickPlayCompleteCtrl.OpenWindow(answer);
                break;
        }
    }
}

/// <summary>How high the friends have climbed, the highest first.</summary>
public sealed class BuddyRankCtrl : UIPopupCtrl
{
    public SceneObject preBuddySlot;
    public ScrollView scrollView;
    public Grid grid;
    public Label buddyNoRankMessageLabel;

    readonly List<UIFriendPresentFloorItem> buddyList = [];

    /// <summary>
    /// The window stays closed until the answer comes, since MakeContents is what opens it.
    /// </summary>
    public void OpenWindow() =>
        UGameProtocol.instance.RequestPromiseTowerFirendRank(
            answer => MakeContents(((FriendClearUnlimitTowerRes)answer).ClearTowerStage),
            null
        );

    void MakeContents(List<_FRIEND_CLEAR_TOWER_STAGE> friends)
    {
        Open();
        // The rows of the last opening go first, or the friends would be listed twice.
        buddyList.DestroyCells();
        // The sort is stable, so friends on the same floor keep the order of the answer.
        foreach (var friend in friends.OrderByDescending(friend => friend.StageID))
            buddyList.AddSlot(grid, preBuddySlot, "0").SetupFriend(friend);
        // The grid places the new rows before the scroll view goes back to its start, which
        // depends on where they stand.
        grid.Reposition();
        scrollView.ResetPosition();
        buddyNoRankMessageLabel.Object.SetActive(friends.Count == 0);
    }
}

/// <summary>A friend's highest floor, or the player's own.</summary>
public sealed class UIFriendPresentFloorItem : UIBaseCtrl
{
    /// <summary>The own row's name counts down from here, so that a higher floor sorts first.</summary>
    const int LastName = 99998;

    public SceneObject myInformMark,
        playerInfoRoot;
    public TextureWidget icon_Friend;
    public Label label_Floor,
        label_FriendName,
        label_GuildName;
    public Button visitButton;

    /// <summary>Where the name goes when no guild stands below it.</summary>
    public Vector3 withoutGuild;

    /// <summary>
    /// Stays 0 until SetupFriend sets it, and OnBtnFriendVisit ignores 0.
    /// </summary>
    long userNo;

    public void SetupFriend(_FRIEND_CLEAR_TOWER_STAGE inData)
    {
        userNo = inData.UserNo;
        visitButton.Object.SetActive(true);
        label_Floor.Text = Floors.NameOf(Floors.Of(inData.StageID));
        icon_Friend.Picture = UGameStatices.GetUnitTexture(inData.UnitID, inData.UnitCostume.CostumeId);
        label_FriendName.Text = $"Lv.{UGameStatices.CalculUserLevel(inData.UserExp).Level} {inData.UserName}";
        label_GuildName.Text = inData.GuildName;
        playerInfoRoot.Transform.LocalPosition = inData.GuildName == "" ? withoutGuild : Vector3.Zero;
    }

    public void SetupMyInform()
    {
        visitButton.Object.SetActive(false);
        myInformMark.SetActive(true);
        // The own row is hidden until a floor has been cleared.
        Object.SetActive(Floors.Cleared > 0);
        var account = Player.netPlayerData;
        label_Floor.Text = Floors.NameOf(Floors.Cleared);
        label_FriendName.Text = $"Lv.{account.userLevel} {account.userNick}";
        // Each higher floor lowers the number by 2: a stage id of 30005 would give 39988, and
        // 30006 gives 39986. Five digits with leading zeros make names sort as text in the same
        // order as the numbers.
        Name = $"{LastName - 2 * Floors.StageOf(Floors.Cleared):00000}";
        // If the last leader is no longer among the units, the picture stays as it was.
        if (account.FindUnitData(account.lastPlayTeamLeaderUnitNo) is { } leader)
            icon_Friend.Picture = UGameStatices.GetUnitTexture(leader.unitTableID, leader.EquipCostumeTableID);
    }

    public void OnBtnFriendVisit()
    {
        if (userNo != 0)
            Visits.VisitLobby(userNo, nameof(SceneName.InfinityTowerInterMission));
    }
}
