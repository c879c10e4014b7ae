using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Friends;

/// <summary>Somebody who wants to be a friend.</summary>
public sealed class UIFriendReciveItem : FriendRow
{
    public SceneObject faceBookMark;
    public Button acceptButton,
        visitButton,
        deleteButton;

    public UFriendData? FriendData { get; private set; }

    public void SetRecieveItem(UFriendData inFriendData)
    {
        FriendData = inFriendData;
        ShowWho(inFriendData);
        faceBookMark.SetActive(inFriendData.isFaceBookFriend);
    }
}

/// <summary>Somebody whom the player asked.</summary>
public sealed class UIFriendRequestItem : FriendRow
{
    public Button deleteButton;

    public void SetFriendRequestItem(UFriendData inFriendData) => ShowWho(inFriendData);
}

/// <summary>Somebody who could be asked.</summary>
public sealed class UIFriendSearchItem : FriendRow
{
    public Button friendReqeustButton,
        friendVisitButton;

    public void SetFriendSearchItem(_FRIEND_SEARCH_INFO found)
    {
        ShowWho(found);
        ShowRequestButton();
    }

    /// <summary>A search also finds friends, and players who have been asked.</summary>
    public void ShowRequestButton() => friendReqeustButton.Object.SetActive(!Player.friendDataManage.IsInvited(friendUserNo));
}
