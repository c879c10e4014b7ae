/*
 * Sends the requests for finding, inviting, accepting and removing friends, for friendship points
 * and for a look at another player's orbs. Each method fills one message and leaves the answer to
 * Ask and the callbacks. Players are named by their long user number, except in SearchUserRequest,
 * which takes a nickname, and RequestFaceBookFriendGameInfo, which takes platform IDs.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about friends.</summary>
public sealed partial class UGameProtocol
{
    /// <summary>
    /// Carries no search term; a search by name goes through SearchUserRequest.
    /// </summary>
    public void Req_FriendSearchReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new FriendSearchReq(), success, failure);

    public void Req_FriendListReq(NonParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new FriendListReq(), success, failure);

    public void Req_FriendInviteReq(
        NonParamDelegate? success,
        NonParamDelegate? failure,
        long inReqUserSUID,
        eFriend inFriendType
    ) => Ask(new FriendInviteReq { RequestUserNo = inReqUserSUID, FriendType = inFriendType }, success, failure);

    public void Req_FriendInviteAcceptReq(NonParamDelegate? success, NonParamDelegate? failure, long inAcceptUserNo) =>
        Ask(new FriendInviteAcceptReq { AcceptUserNo = inAcceptUserNo }, success, failure);

    /// <summary>
    /// Despite the parameter's name, this is the number of the friend to be removed.
    /// </summary>
    public void Req_FriendRemoveReq(NonParamDelegate? success, NonParamDelegate? failure, long inAcceptUserNo) =>
        Ask(new FriendRemoveReq { RemoveUserNo = inAcceptUserNo }, success, failure);

    /// <summary>
    /// Needs the owner's number as well as the unit's, as the hero may belong to another player.
    /// </summary>
    public void Req_LoadUnitOrbInfo(NonParamDelegate? success, NonParamDelegate? failure, long inUserNo, long inUnitNo) =>
        Ask(new LoadUnitOrbInfoReq { nUserNo = inUserNo, nUnitNo = inUnitNo }, success, failure);

    public void Req_FriendSendPointReq(NonParamDelegate? success, NonParamDelegate? failure, long inFriendNo) =>
        Ask(new FriendSendPointReq { UserNo = inFriendNo }, success, failure);

    /// <summary>
    /// Names no friend, whereas Req_FriendSendPointReq sends points to a single one.
    /// </summary>
    public void EveryFriendShipPointSendRequest(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new EveryFriendSendPointReq(), success, failure);

    public void SearchUserRequest(OnParamDelegate? success, NonParamDelegate? failure, string inSearchUserNickName) =>
        Ask(new UserSearchReq { UserName = inSearchUserNickName }, success, failure);

    public void Req_FriendPointRewardReq(OnParamDelegate? success, NonParamDelegate? failure, long inFriendNo) =>
        Ask(new FriendPointRewardReq { FriendsUserNo = inFriendNo }, success, failure);

    /// <summary>
    /// These are strings from the platform and can't be swapped for the user numbers used elsewhere
    /// here.
    /// </summary>
    public void RequestFaceBookFriendGameInfo(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        List<string> inFacebookPlayerIdList
    ) => Ask(new FriendOutGameUserInfoReq { FriendsUserPlatformID = inFacebookPlayerIdList }, success, failure);
}
