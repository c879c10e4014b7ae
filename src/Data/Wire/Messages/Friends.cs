/*
 * Request and response messages for friends: searching, listing, inviting, accepting, removing,
 * and sending or collecting friend points. Each class fixes its Packet value through the Protocol
 * constructor, and those with data list their fields for Wire in an overridden Fields. Responses
 * that concern one friend mostly carry a whole _FRIEND_USER_INFO record, while requests name the
 * user by a long number. Call order in Fields sets the layout, and it differs between responses
 * that look alike.
 */
namespace Kestrin.Data;

/// <summary>
/// No search text is carried here; a search by name has its own pair, UserSearchReq and
/// UserSearchRes.
/// </summary>
public sealed class FriendSearchReq() : Protocol(Packet.FriendSearchReq);

public sealed class FriendSearchRes() : Protocol(Packet.FriendSearchRes)
{
    public List<_FRIEND_SEARCH_INFO> RecommendUser = [];

    public override void Fields(Wire wire) => wire.List(ref RecommendUser);
}

public sealed class FriendListReq() : Protocol(Packet.FriendListReq);

public sealed class FriendListRes() : Protocol(Packet.FriendListRes)
{
    public List<_FRIEND_USER_INFO> Friends = [];
    public int TodayRemoveCount;
    public List<_ACHIEVE_INFO> ActiveAcheive = [];
    public List<_EXACHIEVE_INFO> ActiveExAcheive = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref Friends);
        wire.Int(ref TodayRemoveCount);
        wire.List(ref ActiveAcheive);
        // The two achievement lists have different element types but go through the same List
        // call, so the compiler would not notice if these two lines were swapped.
        wire.List(ref ActiveExAcheive);
    }
}

public sealed class FriendInviteReq() : Protocol(Packet.FriendInviteReq)
{
    public long RequestUserNo;
    public eFriend FriendType;

    public override void Fields(Wire wire)
    {
        wire.Long(ref RequestUserNo);
        // The enum goes through Byte, as a plain byte field does, so members of eFriend need
        // values from 0 to 255.
        wire.Byte(ref FriendType);
    }
}

public sealed class FriendInviteRes() : Protocol(Packet.FriendInviteRes)
{
    public _FRIEND_USER_INFO Friend = new();

    public override void Fields(Wire wire) => wire.Record(ref Friend);
}

public sealed class FriendInviteAcceptReq() : Protocol(Packet.FriendInviteAcceptReq)
{
    public long AcceptUserNo;

    public override void Fields(Wire wire) => wire.Long(ref AcceptUserNo);
}

public sealed class FriendInviteAcceptRes() : Protocol(Packet.FriendInviteAcceptRes)
{
    public _FRIEND_USER_INFO Friend = new();
    public List<_ACHIEVE_INFO> ActiveAchieve = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref Friend);
        wire.List(ref ActiveAchieve);
    }
}

public sealed class FriendRemoveReq() : Protocol(Packet.FriendRemoveReq)
{
    public long RemoveUserNo;

    public override void Fields(Wire wire) => wire.Long(ref RemoveUserNo);
}

public sealed class FriendRemoveRes() : Protocol(Packet.FriendRemoveRes)
{
    /// <summary>
    /// The response names the removed user by number only, with no friend record, so a receiver has
    /// to find the matching entry in its own list. TodayRemoveCount has the same type as in
    /// FriendListRes and can replace the count held from there.
    /// </summary>
    public long RemovedUserNo;
    public int TodayRemoveCount;

    public override void Fields(Wire wire)
    {
        wire.Long(ref RemovedUserNo);
        wire.Int(ref TodayRemoveCount);
    }
}

public sealed class FriendSendPointReq() : Protocol(Packet.FriendSendPointReq)
{
    public long UserNo;

    public override void Fields(Wire wire) => wire.Long(ref UserNo);
}

public sealed class FriendSendPointRes() : Protocol(Packet.FriendSendPointRes)
{
    public _FRIEND_USER_INFO Friend = new();
    public int FriendshipPoint;
    public List<_ACHIEVE_INFO> ActiveAchieve = [];

    public override void Fields(Wire wire)
    {
        // The points sit between the friend and the achievements here. EveryFriendSendPointRes
        // puts its points last, after the achievements, so the body of one cannot be copied to the
        // other.
        wire.Record(ref Friend);
        wire.Int(ref FriendshipPoint);
        wire.List(ref ActiveAchieve);
    }
}

public sealed class FriendPointRewardReq() : Protocol(Packet.FriendPointRewardReq)
{
    public long FriendsUserNo;

    public override void Fields(Wire wire) => wire.Long(ref FriendsUserNo);
}

public sealed class FriendPointRewardRes() : Protocol(Packet.FriendPointRewardRes)
{
    public List<_ACHIEVE_INFO> ActiveAchieve = [];
    public _FRIEND_USER_INFO Friend = new();
    public eTableType TableType;
    public int ItemID,
        ItemQty;

    public override void Fields(Wire wire)
    {
        // Achievements come before the friend record in this response, the reverse of
        // FriendInviteAcceptRes and FriendSendPointRes. Keep this order when aligning the classes.
        wire.List(ref ActiveAchieve);
        wire.Record(ref Friend);
        // TableType and ItemID are passed as a pair, the enum through Byte and the id through Int,
        // with the quantity after them. An unset response carries 0 for the three of them.
        wire.Byte(ref TableType);
        wire.Int(ref ItemID);
        wire.Int(ref ItemQty);
    }
}

public sealed class EveryFriendSendPointReq() : Protocol(Packet.EveryFriendSendPointReq);

public sealed class EveryFriendSendPointRes() : Protocol(Packet.EveryFriendSendPointRes)
{
    public List<_FRIEND_USER_INFO> SentFriends = [];
    public List<_ACHIEVE_INFO> ActiveAchieve = [];
    public int FriendPoint;

    public override void Fields(Wire wire)
    {
        wire.List(ref SentFriends);
        wire.List(ref ActiveAchieve);
        wire.Int(ref FriendPoint);
    }
}

public sealed class FriendOutGameUserInfoReq() : Protocol(Packet.FriendOutGameUserInfoReq)
{
    public List<string> FriendsUserPlatformID = [];

    /// <summary>
    /// These strings go through RawTexts, a different Wire call from the Text used for UserName
    /// below. Do not swap one for the other without checking both ends.
    /// </summary>
    public override void Fields(Wire wire) => wire.RawTexts(ref FriendsUserPlatformID);
}

public sealed class FriendOutGameUserInfoRes() : Protocol(Packet.FriendOutGameUserInfoRes)
{
    public List<_FRIEND_OUT_GAME_INFO> Friends = [];

    public override void Fields(Wire wire) => wire.List(ref Friends);
}

public sealed class UserSearchReq() : Protocol(Packet.UserSearchReq)
{
    public string UserName = "";

    public override void Fields(Wire wire) => wire.Text(ref UserName);
}

public sealed class UserSearchRes() : Protocol(Packet.UserSearchRes)
{
    /// <summary>
    /// One record rather than a list, unlike FriendSearchRes, which uses the same element type. If
    /// nothing is assigned, a default record is passed, so a receiver cannot rely on null to mean
    /// that no user was found.
    /// </summary>
    public _FRIEND_SEARCH_INFO User = new();

    public override void Fields(Wire wire) => wire.Record(ref User);
}

public sealed class FriendClearUnlimitTowerReq() : Protocol(Packet.FriendClearUnlimitTowerReq);

public sealed class FriendClearUnlimitTowerRes() : Protocol(Packet.FriendClearUnlimitTowerRes)
{
    public List<_FRIEND_CLEAR_TOWER_STAGE> ClearTowerStage = [];

    public override void Fields(Wire wire) => wire.List(ref ClearTowerStage);
}
