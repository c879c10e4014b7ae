/*
 * Handles what players do with friends: finding, asking, accepting, ending, giving points,
 * claiming rank rewards and taking a hero along. Operations that read the player's bonds get them
 * through Friendships.Of, which first starts a new day's counts and lets neighbours answer. A
 * friendship between two players is two records, one on each account, so Invite, Accept and Remove
 * must keep both in step; a neighbour keeps none. Give and TakeAlong raise closeness up to what
 * the rank needs, and ClaimRankReward spends it.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class FriendOperations
{
    const int Recommended = 10;
    const int RemovalsADay = 5;
    const int ClosenessOfGift = 5;
    const int ClosenessOfBattle = 2;
    static readonly TimeSpan Lately = TimeSpan.FromDays(14);

    /// <summary>Accounts that are loaded for one list at most: on an old server there are many that nobody plays any more.</summary>
    const int LookedAt = 100;

    /// <summary>What a friendship brings when it reaches the next rank, by the rank so far.</summary>
    static readonly (int Item, int Count)[] RankRewards =
    [
        (Items.FriendshipPoint, 20),
        (Items.SummonTicket, 1),
        (Items.Ruby, 5),
        (Items.SummonTicket, 2),
        (Items.HighSummonTicket, 1),
        (Items.Ruby, 10),
    ];

    /// <summary>
    /// Showing the bonds also clears their Unseen marks. From then on Remove treats a freshly
    /// accepted request as a real friendship.
    /// </summary>
    static FriendListRes List(Call call, FriendListReq request)
    {
        var friends = Friendships.Of(call);
        return new FriendListRes
        {
            Friends = friends.Show(call),
            TodayRemoveCount = friends.RemovedToday,
            ActiveAcheive = call.Goals.Changed(),
            ActiveExAcheive = call.Info._listExAchieveInfo,
        };
    }

    /// <summary>
    /// First the other players who were here lately, then neighbours with about the player's progress; no friends and open
    /// requests.
    /// </summary>
    static FriendSearchRes Recommend(Call call, FriendSearchReq request)
    {
        var friends = Friendships.Of(call);
        var neighbours = Neighbours.Of(call.Store);
        // Neighbours are accounts too, so they are taken out here and come in only through the
        // second list.
        var players = call.Store.AllAccounts().Except(neighbours.Steps.Keys).Where(IsStranger).ToArray();
        // Twice as many as are shown, so that the shuffle varies the choice among the nearest.
        var others = neighbours.Near(call).Where(IsStranger).Take(2 * Recommended).ToArray();
        call.Random.Shuffle(players);
        call.Random.Shuffle(others);
        // The sequence is lazy. Portraits are made one by one until ten have passed, so with four
        // recent players six neighbours follow, and with ten none is looked at. The shuffle before
        // the cut to LookedAt lets each call try other accounts.
        return new FriendSearchRes
        {
            RecommendUser =
            [
                .. players
                    .Take(LookedAt)
                    .Select(no => new Portrait(call, no))
                    .Where(player => player.LastSeen + Lately > call.Now)
                    .Concat(others.Select(no => new Portrait(call, no)))
                    .Take(Recommended)
                    .Select(player => player.ToSearchResult()),
            ],
        };

        // A bond in any state rules somebody out, so open requests in either direction count as
        // well.
        bool IsStranger(long no) => no != call.Account.No && friends.Find(no) is null;
    }

    static UserSearchRes Search(Call call, UserSearchReq request) =>
        new()
        {
            User = new Portrait(
                call,
                call.Store.FindAccount(request.UserName) ?? throw new Refusal(ResultCode.eUSER_SEARCH_NOT_FOUND_USER)
            ).ToSearchResult(),
        };

    static FriendInviteRes Invite(Call call, FriendInviteReq request)
    {
        var friends = Friendships.Of(call);
        var other = Other(call, request.RequestUserNo);
        Refusal.Unless(other.No != call.Account.No, ResultCode.eFRIEND_INVALID_INVITE_MYSELF);
        var bond = friends.Find(other.No);
        // Without a bond the state is null, which differs from both values, so strangers pass
        // these two checks. A bond that passes them is a request from the other side.
        Refusal.Unless(bond?.nState != eFriendState.FRIEND, ResultCode.eFRIEND_ALREADY_FRIEND);
        Refusal.Unless(bond?.nState != eFriendState.REQUEST, ResultCode.eFRIEND_ALREADY_INVITE_RESERVE);
        // A request to somebody who has asked already is accepted at once.
        if (bond is not null)
            return new FriendInviteRes { Friend = Accept(call, friends, bond) };

        // Counts only the player's own unanswered requests. Accepting has returned above, so a
        // full list of requests doesn't hinder it.
        Refusal.Unless(
            friends.Count(eFriendState.REQUEST) < Limit(call, UGameDefine.DEFINE_VALUE.FRIEND_INVITE_MAX_COUNT),
            ResultCode.eFRIEND_INVITE_MAX
        );
        bond = friends.Begin(call, other.No, eFriendState.REQUEST);
        // A neighbour gets no record. Friendships.Of says yes for them on a later call, once their
        // delay is over.
        if (!Neighbours.Of(call.Store).Contains(other.No))
        {
            // Read straight from the other account, because Friendships.Of works for the calling
            // player only.
            var others = other.Get<Friendships>();
            Refusal.Unless(
                others.Count(eFriendState.WAIT_ACCEPT)
                    < call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.FRIEND_WAITING_MAX_COUNT),
                ResultCode.eFRIEND_INVITE_TARGET_ACCEPT_RESERVE_MAX
            );
            // The mirror of the player's REQUEST. Accept and Remove look for this record under the
            // player's number.
            others.Begin(call, call.Account.No, eFriendState.WAIT_ACCEPT);
        }
        call.Goals.Did(Goal.AskFriend);
        return new FriendInviteRes { Friend = new Portrait(call, other).ToFriend(bond) };
    }

    static FriendInviteAcceptRes AcceptInvitation(Call call, FriendInviteAcceptReq request)
    {
        var friends = Friendships.Of(call);
        var bond = friends.Find(request.AcceptUserNo);
        // Checked first so that a second tap on accept gets its own answer. A missing bond passes
        // here and is refused by the next check, which is why the bond can't be null below.
        Refusal.Unless(bond?.nState != eFriendState.FRIEND, ResultCode.eFRIEND_INVITE_ALREADY_FRIEND);
        // It was taken back meanwhile.
        Refusal.Unless(bond?.nState == eFriendState.WAIT_ACCEPT, ResultCode.eFRIEND_INVITE_ACCEPT_INVALID_STATE);
        return new FriendInviteAcceptRes { Friend = Accept(call, friends, bond!), ActiveAchieve = call.Goals.Changed() };
    }

    /// <summary>
    /// Shared by Invite and AcceptInvitation. The caller must have made sure that the bond is a
    /// request from the other side.
    /// </summary>
    static _FRIEND_USER_INFO Accept(Call call, Friendships friends, _FRIEND_BASE_INFO bond)
    {
        var other = Other(call, bond.nUserNo);
        var most = Limit(call, UGameDefine.DEFINE_VALUE.FRIEDN_MAX_COUNT);
        Refusal.Unless(friends.Count(eFriendState.FRIEND) < most, ResultCode.eFRIEND_ACCEPT_ADD_MAX);
        // With a neighbour there is no such record, and only the player's side changes.
        if (other.Get<Friendships>().Find(call.Account.No) is { } theirs)
        {
            // Both limits are checked before either record changes, so a refusal can't leave a
            // friendship that only one side has.
            Refusal.Unless(other.Get<Friendships>().Count(eFriendState.FRIEND) < most, ResultCode.eFRIEND_ACCEPT_TARGET_ADD_MAX);
            // Marks the friendship as unseen for the one who asked. The player's own side needs no
            // mark, since this answer shows it.
            other.Get<Friendships>().SayYes(theirs);
        }
        bond.nState = eFriendState.FRIEND;
        // From here on the date is that of the friendship, no longer that of the request.
        bond.regDateTime = call.Now;
        return new Portrait(call, other).ToFriend(bond);
    }

    /// <summary>Ends a friendship, or takes back or declines a request.</summary>
    static FriendRemoveRes Remove(Call call, FriendRemoveReq request)
    {
        var friends = Friendships.Of(call);
        var bond = friends.Find(request.RemoveUserNo) ?? throw new Refusal(ResultCode.eFRIEND_REMOVE_FRIEND_IS_NULL);
        // Only real friendships count towards the daily limit. Requests can be declined or taken
        // back without using it up.
        if (bond.nState == eFriendState.FRIEND)
        {
            // Who takes back a request that was accepted a moment ago doesn't mean the friendship.
            Refusal.Unless(!friends.Unseen.Contains(bond.nUserNo), ResultCode.eFRIEND_INVITE_ALREADY_FRIEND);
            Refusal.Unless(friends.RemovedToday < RemovalsADay, ResultCode.eFRIEND_REMOVE_LIMIT_REMOVE_COUNT);
            friends.RemovedToday++;
        }
        // The ended bond is kept for the day with its gift and battle dates, and Begin copies them
        // if the two start again.
        friends.End(bond.nUserNo);
        // Does nothing where the other side has no record, as with neighbours.
        Other(call, bond.nUserNo).Get<Friendships>().End(call.Account.No);
        return new FriendRemoveRes { RemovedUserNo = bond.nUserNo, TodayRemoveCount = friends.RemovedToday };
    }

    static FriendSendPointRes SendPoint(Call call, FriendSendPointReq request)
    {
        var friends = Friendships.Of(call);
        var bond = friends.Find(request.UserNo);
        Refusal.Unless(bond?.nState == eFriendState.FRIEND, ResultCode.eFRIEND_SEND_POINT_IS_NOT_FRIEND);
        // The same refusal also covers a rank reward that hasn't been claimed yet.
        Refusal.Unless(IsGiftOpen(call, bond!), ResultCode.eFRIEND_SEND_POINT_ALREADY_SEND_TODAY);
        Give(call, friends, [bond!]);
        return new FriendSendPointRes
        {
            Friend = friends.Show(call, bond!),
            FriendshipPoint = call.Info.FriendshipPoint,
            ActiveAchieve = call.Goals.Changed(),
        };
    }

    static EveryFriendSendPointRes SendPointToAll(Call call, EveryFriendSendPointReq request)
    {
        var friends = Friendships.Of(call);
        Refusal.Unless(friends.Count(eFriendState.FRIEND) > 0, ResultCode.eFRIEND_SEND_POINT_IS_NOT_FRIEND);
        // Friends who had their gift today or whose reward waits are passed over, and the rest
        // still get theirs.
        var open = friends.Bonds.FindAll(bond => bond.nState == eFriendState.FRIEND && IsGiftOpen(call, bond));
        Refusal.Unless(open.Count > 0, ResultCode.eFRIEND_SEND_POINT_ALREADY_SEND_TODAY);
        Give(call, friends, open);
        return new EveryFriendSendPointRes
        {
            SentFriends = open.ConvertAll(bond => friends.Show(call, bond)),
            FriendPoint = call.Info.FriendshipPoint,
            ActiveAchieve = call.Goals.Changed(),
        };
    }

    /// <summary>Both sides get the points: the giver at once, the friend by mail. Neighbours answer with a gift of their own.</summary>
    static void Give(Call call, Friendships friends, List<_FRIEND_BASE_INFO> receivers)
    {
        var points = Limit(call, UGameDefine.DEFINE_VALUE.FRIENDSHIP_POINT);
        // Room is needed for the whole sum: with three receivers, three times the points. If it
        // doesn't fit, nobody gets a gift.
        Refusal.Unless(call.Gifts.HasRoomForFriendship(points * receivers.Count), ResultCode.eFRIENDSHIP_FULL);
        call.Info.FriendshipPoint += points * receivers.Count;
        foreach (var bond in receivers)
        {
            // Closes the gift for today; IsGiftOpen reads this date.
            bond.pointSendDateTime = call.Now;
            GrowCloser(call, bond, ClosenessOfGift);
            // A set, so a friend counts once however often gifts are sent. The goal for different
            // friends below relies on that.
            friends.Gifted.Add(bond.nUserNo);
            var friend = Other(call, bond.nUserNo);
            // A neighbour reads no mail, so the direction is turned round: the player receives the
            // points with the neighbour as sender.
            var (to, from) = Neighbours.Of(call.Store).Contains(friend.No) ? (call.Account, friend) : (friend, call.Account);
            call.Post.Send(to, eMailRecv.FRIEND, eTableType.ITEM, Items.FriendshipPoint, points, from: from);
        }
        call.Goals.Did(Goal.SendGift, times: receivers.Count);
        call.Goals.Reached(Goal.GiftFriends, friends.Gifted.Count);
        call.Goals.DidToday(Goal.GiftDays);
    }

    static FriendPointRewardRes ClaimRankReward(Call call, FriendPointRewardReq request)
    {
        var friends = Friendships.Of(call);
        var bond = friends.Find(request.FriendsUserNo);
        Refusal.Unless(bond?.nState == eFriendState.FRIEND, ResultCode.eFRIEND_POINT_REWARD_IS_NOT_FRIEND);
        // Read before the rank rises, because the amount belongs to the present rank and is taken
        // off below.
        var needed = Needed(call, bond!);
        Refusal.Unless(bond!.nUserFRankExp >= needed, ResultCode.eFRIEND_POINT_REWARD_NOT_ENOUGH_EXP);
        // Rank 1 takes the first entry, 20 friendship points, and rank 3 the third, 5 rubies.
        // Ranks above 6 stay with the last entry, so a longer rank table doesn't run past the
        // list.
        var (item, count) = RankRewards[Math.Clamp(bond.nUserFRank, (byte)1, (byte)RankRewards.Length) - 1];
        call.Post.Send(call.Account, eMailRecv.FRIEND, eTableType.ITEM, item, count, from: Other(call, bond.nUserNo));
        bond.nUserFRankExp -= needed;
        // At the last rank there is no next row. The rank stays, though the closeness has been
        // spent all the same.
        if (call.Tables.GetFriendRankTable(bond.nUserFRank + 1) is not null)
            bond.nUserFRank++;
        return new FriendPointRewardRes
        {
            Friend = friends.Show(call, bond),
            TableType = eTableType.ITEM,
            ItemID = item,
            ItemQty = count,
            ActiveAchieve = call.Goals.Changed(),
        };
    }

    /// <summary>Of the player's friends on the social channel, those who play here.</summary>
    static FriendOutGameUserInfoRes ListOutside(Call call, FriendOutGameUserInfoReq request)
    {
        var friends = Friendships.Of(call);
        var players = ChannelPlayers.Of(call.Store);
        // Repeated ids are dropped first. Ids that nobody here has named, the player's own and
        // accounts that can't be loaded are left out. Players without a bond are listed with the
        // state NONE.
        return new FriendOutGameUserInfoRes
        {
            Friends =
            [
                .. from id in request.FriendsUserPlatformID.Distinct()
                let no = players.Find(HalvornChannelType.Facebook, id)
                where no is not null && no != call.Account.No
                let player = call.Store.LookAt(no.Value)
                where player is not null
                select new Portrait(call, player).ToChannelFriend(id, friends.Find(no.Value)?.nState ?? eFriendState.NONE),
            ],
        };
    }

    /// <summary>
    /// Makes the portraits directly instead of through Show, so reading this list doesn't mark new
    /// friendships as seen.
    /// </summary>
    static FriendClearUnlimitTowerRes ListTower(Call call, FriendClearUnlimitTowerReq request) =>
        new()
        {
            ClearTowerStage =
            [
                .. Friendships
                    .Of(call)
                    .Bonds.Where(bond => bond.nState == eFriendState.FRIEND)
                    .Select(bond => new Portrait(call, bond.nUserNo))
                    .Where(friend => friend.TowerStage > Portrait.Tower)
                    .Select(friend => new _FRIEND_CLEAR_TOWER_STAGE
                    {
                        UserNo = friend.Info.UserNo,
                        UserName = friend.Info.UserName,
                        UserExp = friend.Info.Exp,
                        UnitID = friend.Leader._nUnitId,
                        UnitCostume = friend.LeaderCostume,
                        StageID = friend.TowerStage,
                        GuildName = friend.GuildName,
                    }),
            ],
        };

    /// <summary>A friend's hero comes along into a stage, once a day.</summary>
    public static void TakeAlong(Call call, long userNo)
    {
        var friends = Friendships.Of(call);
        var bond = friends.Find(userNo);
        Refusal.Unless(bond?.nState == eFriendState.FRIEND, ResultCode.eFRIEND_SET_FRIEND_NULL);
        // A new bond starts with this date a day back, so a friend can come along on the very day
        // the friendship begins.
        Refusal.Unless(Calendar.IsNewDay(bond!.withFriendDateTime, call.Now), ResultCode.eSTAGE_ENTER_WITH_FRIEND_ALREADY_USE);
        bond.withFriendDateTime = call.Now;
        GrowCloser(call, bond, ClosenessOfBattle);
        friends.Beside.Add(userNo);
        call.Goals.Reached(Goal.FriendsBeside, friends.Beside.Count);
    }

    /// <summary>One gift a day, and none while the rank's reward waits.</summary>
    static bool IsGiftOpen(Call call, _FRIEND_BASE_INFO bond) =>
        Calendar.IsNewDay(bond.pointSendDateTime, call.Now) && bond.nUserFRankExp < Needed(call, bond);

    /// <summary>
    /// What goes beyond the rank's need is lost: if 20 are needed, 18 and a gift of 5 make 20, not
    /// 23. A battle while the reward waits therefore adds nothing.
    /// </summary>
    static void GrowCloser(Call call, _FRIEND_BASE_INFO bond, int closeness) =>
        bond.nUserFRankExp = Math.Min(bond.nUserFRankExp + closeness, Needed(call, bond));

    /// <summary>
    /// The rank must have a row in the table. Bonds begin at rank 1, and ClaimRankReward raises the
    /// rank only if the next row exists.
    /// </summary>
    static int Needed(Call call, _FRIEND_BASE_INFO bond) => call.Tables.GetFriendRankTable(bond.nUserFRank)!.exp_;

    static int Limit(Call call, UGameDefine.DEFINE_VALUE define) => call.Tables.GetDefineTableValue(define);

    /// <summary>
    /// Refuses instead of returning null, so callers can use the account at once.
    /// </summary>
    static Account Other(Call call, long userNo) =>
        call.Store.FindAccount(userNo) ?? throw new Refusal(ResultCode.eUSER_SEARCH_NOT_FOUND_USER);
}
