using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Friends;

/// <summary>A friend, and how far the friendship has grown.</summary>
public sealed class UIFriendMineItem : FriendRow
{
    const float FillTime = 0.5f; // seconds

    public SceneObject faceBookMark;
    public Label friendGuildName;
    public Sprite rankImg;
    public ProgressBar rankExpBar;
    public Label rankExpPercent;

    /// <summary>A reward waits.</summary>
    public SceneObject rewardIconMark;

    /// <summary>Points were sent today.</summary>
    public SceneObject disableMark;
    public Button rankRewardButton,
        pointSendButton,
        visitButton,
        battleButton,
        deleteButton;

    public UFriendData? friendData { get; private set; }

    /// <summary>Changes at midnight, also in a list that stays open.</summary>
    public bool isAbleSendPoint => friendData != null && !IsRewardWaiting && !HasTodaysGift;

    /// <summary>Until it is fetched, no gift can be sent.</summary>
    bool IsRewardWaiting => friendData != null && ProgressOf(friendData) >= 1;

    bool HasTodaysGift =>
        friendData != null && Player.GetServerUtcTimeToNow(friendData.friendPointSendTime).Date == Player.GetNowTime().Date;

    /// <summary>Why no gift can be sent, as a text's id.</summary>
    public int GiftRefusal =>
        IsRewardWaiting && !HasTodaysGift ? TextKey.FriendshipRewardWaits : TextKey.Err_Popup_Msg_Cant_Send_FriendShipPoint_Today;

    public UTable_FriendRank? friendRankTable => Tables.GetFriendRankTable(friendData?.friendRankLevel ?? 0);

    protected override bool HasTimeOnOwnLine => true;

    /// <summary>The share of the way to the next rank.</summary>
    public static float ProgressOf(UFriendData friend) =>
        Tables.GetFriendRankTable(friend.friendRankLevel) is { exp_: > 0 } rank ? (float)friend.friendRankExp / rank.exp_ : 0;

    /// <param name="inUseStartProgress">The bar fills before the player's eyes.</param>
    /// <param name="inIsEditMode">Friends can be let go instead of visited.</param>
    public void SetFriendMineItem(UFriendData inFriendData, bool inUseStartProgress, bool inIsEditMode)
    {
        friendData = inFriendData;
        ShowWho(inFriendData);
        Write(friendGuildName, inFriendData.friendGuildName);
        faceBookMark.SetActive(inFriendData.isFaceBookFriend);
        ShowRank(inUseStartProgress);
        ShowGift();
        foreach (var button in new[] { pointSendButton, visitButton, battleButton })
            button.Alive()?.Object.SetActive(!inIsEditMode);
        deleteButton.Object.SetActive(inIsEditMode);
    }

    public void ShowGift() => disableMark.SetActive(!isAbleSendPoint);

    void ShowRank(bool fills)
    {
        var ratio = ProgressOf(friendData!);
        UGameStatices.SetImage(friendRankTable?.grade_icon ?? 0, rankImg);
        if (fills)
            StartProgressValue(rankExpBar, ratio, FillTime);
        else
            rankExpBar.Value = ratio;
        Write(rankExpPercent, $"{MathF.Round(ratio * 100)}%");
        rewardIconMark.SetActive(ratio >= 1);
    }
}
