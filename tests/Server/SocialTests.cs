/*
 * Plays friends, guilds, versus and raids through the requests that players send, and checks the
 * answers. xUnit makes a new instance for each test and each InlineData row, so each starts with a
 * new TestServer on which the constructor has logged in ada and ben. Ask names the type of answer
 * it expects, Refused the result code. server.Change reaches into the stored state to set up what
 * would take long to play for. Time passes only where a test moves the server's clock, and the
 * steps within a test build on each other, so their order matters.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>Friends, guilds, versus and raids: what players do with and against each other.</summary>
public sealed class SocialTests : IDisposable
{
    readonly TestServer server = new() { TriesHostileVariants = true };
    readonly Player ada;
    /// <summary>
    /// Not readonly, because a test that restarts the server logs Ben in again and replaces the
    /// player.
    /// </summary>
    Player ben;

    public SocialTests()
    {
        // Without a name the player is called Ada, which the checks of names in letters and raids
        // rely on.
        ada = server.LogIn();
        ben = server.LogIn("Ben");
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Null means that the other isn't on the player's list. This sends a real request: the server
    /// then takes it that the player knows what the list said, which
    /// ARequestThatWasJustAcceptedIsNotTakenBack depends on.
    /// </summary>
    static eFriendState? StateOf(Player player, long userNo) =>
        player.Ask<FriendListRes>(new FriendListReq()).Friends.Find(friend => friend.nUserNo == userNo)?.nState;

    /// <summary>
    /// Keeps the time of day. A test that starts shortly before midnight or the end of a week
    /// therefore has to set the clock itself.
    /// </summary>
    void NextDay(int days = 1) => server.Clock.Now = server.Clock.Now.AddDays(days);

    [Fact]
    public void ThoseWhoKnowEachOtherFromALinkedChannelFindEachOtherHere()
    {
        // Ben links two ids in turn. The second replaces the first, so that "ben.old" leads
        // nowhere below.
        ben.Ask<SynchronizeChannelInfoRes>(Link("ben.old"));
        ben.Ask<SynchronizeChannelInfoRes>(Link("ben"));
        ada.Ask<SynchronizeChannelInfoRes>(Link("ada"));
        ada.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = ben.UserNo });

        // Of five ids one entry is left: "nobody" is unknown, "ada" is the one who asks, "ben.old"
        // has been replaced, and "ben", though given twice, is listed once.
        var found = Assert.Single(Find(ada, "nobody", "ada", "ben.old", "ben", "ben").Friends);
        Assert.Equal(("ben", "Ben", ben.UserNo), (found.UserPlatformID, found.UserName, found.UserNo));
        // The same invitation looks different from each side: REQUEST to the one who sent it,
        // WAIT_ACCEPT to the one who has to answer.
        Assert.Equal(eFriendState.REQUEST, found.StateType);
        Assert.Equal(eFriendState.WAIT_ACCEPT, Assert.Single(Find(ben, "ada").Friends).StateType);

        // Who links the same player to another account plays on there.
        server.LogIn("Cleo").Ask<SynchronizeChannelInfoRes>(Link("ben"));
        // An id belongs to one account at a time, so "ben" now finds Cleo and no longer Ben.
        Assert.Equal("Cleo", Assert.Single(Find(ada, "ben").Friends).UserName);

        static SynchronizeChannelInfoReq Link(string id) =>
            new()
            {
                HalvornCID = new() { ChannelType = HalvornChannelType.Facebook, ChannelId = id },
            };

        static FriendOutGameUserInfoRes Find(Player player, params string[] ids) =>
            player.Ask<FriendOutGameUserInfoRes>(new FriendOutGameUserInfoReq { FriendsUserPlatformID = [.. ids] });
    }

    /// <summary>
    /// Follows one friendship from the invitation through gifts and a rank to its end and a new
    /// start. Each refusal is caused by the step before it, so no step can be moved alone.
    /// </summary>
    [Fact]
    public void FriendsGiveEachOtherPointsOnceADay()
    {
        ada.Refused(ResultCode.eFRIEND_INVALID_INVITE_MYSELF, new FriendInviteReq { RequestUserNo = ada.UserNo });
        Assert.Equal(
            eFriendState.REQUEST,
            ada.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = ben.UserNo }).Friend.nState
        );
        // Ben has been asked but hasn't accepted yet, and a gift needs a friendship that both
        // sides want.
        ada.Refused(ResultCode.eFRIEND_SEND_POINT_IS_NOT_FRIEND, new FriendSendPointReq { UserNo = ben.UserNo });
        Assert.Equal(eFriendState.WAIT_ACCEPT, StateOf(ben, ada.UserNo));
        ben.Ask<FriendInviteAcceptRes>(new FriendInviteAcceptReq { AcceptUserNo = ada.UserNo });
        Assert.Equal(eFriendState.FRIEND, StateOf(ada, ben.UserNo));

        Assert.Equal(10, ada.Ask<FriendSendPointRes>(new FriendSendPointReq { UserNo = ben.UserNo }).FriendshipPoint);
        ada.Refused(ResultCode.eFRIEND_SEND_POINT_ALREADY_SEND_TODAY, new FriendSendPointReq { UserNo = ben.UserNo });
        // The gift arrives as a letter, and the newest letter is the last of the list. Its
        // quantity is the same 10 that ada was told of.
        var mail = ben.Ask<LoadMailListRes>(new LoadMailListReq()).mail[^1];
        Assert.Equal((eMailRecv.FRIEND, "Ada", 10), (mail.RecvType, mail.FromUserName, mail.ItemQty));

        // The second gift fills the first rank; its reward has to be taken before the next one.
        NextDay();
        ada.Ask<EveryFriendSendPointRes>(new EveryFriendSendPointReq());
        NextDay();
        // A new day has begun, so it isn't the daily limit that refuses here but the full rank,
        // although the code is the same. The reward taken next clears the way for the gift after
        // it.
        ada.Refused(ResultCode.eFRIEND_SEND_POINT_ALREADY_SEND_TODAY, new EveryFriendSendPointReq());
        var friend = ada.Ask<FriendPointRewardRes>(new FriendPointRewardReq { FriendsUserNo = ben.UserNo }).Friend;
        // Two gifts have filled rank 1. Taking the reward raises the friendship to rank 2, whose
        // progress starts at 0.
        Assert.Equal((2, 0), (friend.nUserFRank, friend.nUserFRankExp));
        ada.Ask<FriendSendPointRes>(new FriendSendPointReq { UserNo = ben.UserNo });
        ada.Ask<FriendRemoveRes>(new FriendRemoveReq { RemoveUserNo = ben.UserNo });
        // One side is enough to end a friendship: ada has also gone from Ben's list.
        Assert.Null(StateOf(ben, ada.UserNo));

        // Who makes friends again has given today's gift all the same. The second to ask answers the first.
        ben.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = ada.UserNo });
        // Ben has already asked, so ada's own invitation counts as her consent and no separate
        // acceptance is needed.
        Assert.Equal(
            eFriendState.FRIEND,
            ada.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = ben.UserNo }).Friend.nState
        );
        ada.Refused(ResultCode.eFRIEND_SEND_POINT_ALREADY_SEND_TODAY, new FriendSendPointReq { UserNo = ben.UserNo });
        // The daily limit holds for each giver. Ben has given nothing today, so his gift passes
        // where ada's was refused.
        ben.Ask<FriendSendPointRes>(new FriendSendPointReq { UserNo = ada.UserNo });
    }

    [Fact]
    public void ARequestThatWasJustAcceptedIsNotTakenBack()
    {
        // The first recommended user is Ben, a real player, as NeighboursAreThereFromTheFirstDay
        // checks. The second is a neighbour, who accepts invitations without anybody playing him.
        var neighbour = ada.Ask<FriendSearchRes>(new FriendSearchReq()).RecommendUser[1].UserNo;
        ada.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = ben.UserNo });
        ada.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = neighbour });
        // Ada's list is fetched while both invitations are still open, so the last thing she knows
        // is that she has asked.
        Assert.Equal(eFriendState.REQUEST, StateOf(ada, ben.UserNo));
        ben.Ask<FriendInviteAcceptRes>(new FriendInviteAcceptReq { AcceptUserNo = ada.UserNo });
        // Two minutes are enough for the neighbour to accept as well. Ada hasn't fetched her list
        // since, so to her a removal would still mean taking back a request, and both are refused.
        server.Clock.Now = server.Clock.Now.AddMinutes(2);
        long[] others = [ben.UserNo, neighbour];
        foreach (var other in others)
            ada.Refused(ResultCode.eFRIEND_INVITE_ALREADY_FRIEND, new FriendRemoveReq { RemoveUserNo = other });
        // Once the list has told of them, ending the friendship is meant.
        Assert.All(others, other => Assert.Equal(eFriendState.FRIEND, StateOf(ada, other)));
        // The same requests as before now pass, because StateOf has fetched the list in between
        // and shown ada both friendships.
        foreach (var other in others)
            ada.Ask<FriendRemoveRes>(new FriendRemoveReq { RemoveUserNo = other });
    }

    [Fact]
    public void LettersToSomebodyWhoNoLongerPlaysExpire()
    {
        var before = ben.Ask<LoadMailListRes>(new LoadMailListReq()).mail.Count;
        // The first round lets 31 days pass and sends a letter, the second sends another at the
        // same moment. Ben asks for nothing in between, so old letters have to go without his
        // help.
        foreach (var day in (int[])[31, 0])
        {
            NextDay(day);
            server.Change(ada, call => call.Post.Send(Ben(call), eMailRecv.NOTIFY, eTableType.ITEM, Items.Ruby, 1));
        }
        // One letter was there at the start and two were sent. That makes three, but only two are
        // left, so the oldest has expired and both new ones have stayed.
        server.Change(ada, call => Assert.Equal((1, 2), (before, Ben(call).Mails.Count)));

        // Looks the account up by its number in the store of the call at hand instead of keeping
        // it from one call to the next.
        Account Ben(Call call) => call.Store.FindAccount(ben.UserNo)!;
    }

    [Fact]
    public void NeighboursAreThereFromTheFirstDay()
    {
        var guests = ada.Ask<FriendListRes>(new FriendListReq()).Friends;
        // Three friends with heroes of their own are on the list before ada has invited anybody.
        Assert.Equal(3, guests.Count);
        Assert.All(guests, guest => Assert.NotEmpty(guest.Unit));
        var strangers = ada.Ask<FriendSearchRes>(new FriendSearchReq()).RecommendUser;
        // Ben comes first although he is only one of ten: real players are recommended before
        // neighbours.
        Assert.Equal(("Ben", 10), (strangers[0].UserName, strangers.Count));
        var stranger = strangers[1];
        ada.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = stranger.UserNo });
        // A neighbour answers an invitation after a while, not at once; after two minutes it has
        // been accepted.
        server.Clock.Now = server.Clock.Now.AddMinutes(2);
        Assert.Equal(eFriendState.FRIEND, StateOf(ada, stranger.UserNo));
        // They return gifts.
        ada.Ask<FriendSendPointRes>(new FriendSendPointReq { UserNo = stranger.UserNo });
        Assert.Equal(stranger.UserName, ada.Ask<LoadMailListRes>(new LoadMailListReq()).mail[^1].FromUserName);

        // A friend's help is used up by entering: the second request is identical and comes at the
        // same moment, yet it is refused.
        ada.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011, nFriendNo = stranger.UserNo });
        ada.Refused(
            ResultCode.eSTAGE_ENTER_WITH_FRIEND_ALREADY_USE,
            new StageEnterReq { nStageId = 10011, nFriendNo = stranger.UserNo }
        );
        // No player has written about this hero in the test, so the comments found here come from
        // the server's own neighbours.
        Assert.NotEmpty(
            ada.Ask<UnitCommentReadRes>(new UnitCommentReadReq { CommentOrder = 1, UnitMaxLevelCateID = 701 }).Comment
        );
    }

    [Fact]
    public void NeighboursDontOverfillTheListOfFriends()
    {
        // The limit comes from the game's tables, so the test goes on working when that value
        // changes.
        var most = server.Game.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.FRIEDN_MAX_COUNT);
        server.Change(
            ada,
            call =>
            {
                // There aren't enough of them for a whole list.
                var neighbours = Neighbours.Of(call.Store).Steps.Keys.ToList();
                // The same bond is repeated until one place is left. The slice then takes the
                // neighbours at indexes 1, 2 and 3 for open requests, so that three of them
                // compete for a single place.
                var friends = Enumerable.Repeat(Friendships.Bond(call, neighbours[0], eFriendState.FRIEND), most - 1);
                var asked = neighbours[1..4].Select(no => Friendships.Bond(call, no, eFriendState.REQUEST));
                call.Get<Friendships>().Bonds = [.. friends, .. asked];
            }
        );
        server.Clock.Now = server.Clock.Now.AddMinutes(2);
        var friends = ada.Ask<FriendListRes>(new FriendListReq()).Friends;
        // If the limit were 50, there would be 49 friends and three requests. Were all three
        // accepted, 52 would be counted; exactly 50 must be.
        Assert.Equal(most, friends.Count(friend => friend.nState == eFriendState.FRIEND));
    }

    [Fact]
    public void CommentIsLikedOnceAndDeletedByItsWriter()
    {
        var hero = ada.Load()._listUnitInfo[0]._nUnitId;
        var written = ada.Ask<UnitCommentWriteRes>(
            new UnitCommentWriteReq
            {
                UnitID = hero,
                UnitCateID = 701,
                Comment = "bright",
            }
        ).Comment[0];
        Assert.Equal("bright", written.Comment);
        // Apart from the text, only the UnitID differs from the request that passed, so it is hero
        // 99 that is refused.
        ada.Refused(
            ResultCode.eCOMMENT_WRITE_FAIL,
            new UnitCommentWriteReq
            {
                UnitID = 99,
                UnitCateID = 701,
                Comment = "nobody",
            }
        );
        ben.Ask<UnitCommentLikeRes>(new UnitCommentLikeReq { CommentNo = written.CommentNo });
        ben.Refused(ResultCode.eCOMMENT_ALREADY_LIKED, new UnitCommentLikeReq { CommentNo = written.CommentNo });
        // Ben may read and like the comment, but only ada, who wrote it, may delete it.
        ben.Refused(ResultCode.eCOMMENT_DELETE_FAIL, new UnitCommentDeleteReq { CommentNo = written.CommentNo });
        server.Change(ada, call => call.Store.Rename(call.Account, "Grace"));
        var read = ben.Ask<UnitCommentReadRes>(new UnitCommentReadReq { UnitMaxLevelCateID = 701 }).Comment;
        // Ada was renamed after writing. The comment shows her present name, so it has to follow
        // the account and not keep the name of the day it was written.
        Assert.Equal("Grace", read.Find(comment => comment.CommentNo == written.CommentNo)!.UserName);
        ada.Ask<UnitCommentDeleteRes>(new UnitCommentDeleteReq { CommentNo = written.CommentNo });

        var before = ada.Ask<UnitRatingRes>(new UnitRatingReq { UnitCateID = 701 });
        ada.Ask<UnitRatingVoteRes>(new UnitRatingVoteReq { UnitCateID = 701, UserVote = 2 });
        var after = ada.Ask<UnitRatingVoteRes>(new UnitRatingVoteReq { UnitCateID = 701, UserVote = 1 });
        // The first vote was a bad one and the second a good one. The second replaces the first:
        // good votes grow by one and bad ones are back where they were, so nobody counts twice.
        Assert.Equal((before.VoteGoodCount + 1, before.VoteBadCount), (after.VoteGoodCount, after.VoteBadCount));
    }

    /// <summary>The level and the gold that founding a guild takes.</summary>
    void LetFound(Player player) =>
        server.Change(
            player,
            call =>
            {
                call.Info.Exp = 5000;
                call.Info.Gold = 50_000;
            }
        );

    /// <summary>
    /// Makes the player the master of a new guild called Lamps. An open guild takes in whoever asks
    /// to join, as the shop and raid tests need; in a closed one the request waits for an officer's
    /// answer. The name must be unique on the server, so call this once per test.
    /// </summary>
    GuildCreateRes Found(Player player, bool isOpen = false)
    {
        LetFound(player);
        return player.Ask<GuildCreateRes>(
            new GuildCreateReq
            {
                szGuildName = "Lamps",
                nGuildEmblem = [11, 1],
                bAutoJoin = isOpen,
            }
        );
    }

    [Fact]
    public void NoTextOfAGuildIsTooLong()
    {
        LetFound(ada);
        // One character more than a notice may have. The other texts are cut from it or built like
        // it, each to one character above its own limit.
        var text = new string('x', GuildTexts.LongestNotice + 1);
        Refuse(new GuildCreateReq { szGuildName = "Lamps", szGuildIntroduceText = text });
        // The refusal comes before anything is paid: ada has no guild and still has all of her
        // 50,000 gold.
        Assert.Equal((0, 50_000), (ada.Load().GuildNo, ada.Load().Gold));
        Found(ada);
        Refuse(new GuildNoticeReq { Notice = text });
        Refuse(new GuildWriteIntroduceTextReq { Message = text });
        // The limit for a line on the board isn't LongestLine itself but what LongestMasked makes
        // of it, hence a text of its own.
        Refuse(new GuildWriteBoardReq { Message = new string('x', ChatRules.LongestMasked(GuildTexts.LongestLine) + 1) });
        // The slice works only as long as a comment may not be longer than a notice; otherwise it
        // would reach past the end of the text.
        Refuse(new GuildWriteUserCommentReq { Comment = text[..(GuildTexts.LongestComment + 1)] });
        // Without its first character the text is exactly as long as allowed, which shows that the
        // limit itself still passes.
        ada.Ask<GuildNoticeRes>(new GuildNoticeReq { Notice = text[1..] });

        void Refuse(Protocol request) => ada.Refused(ResultCode.eCOMMENT_WRITE_FAIL, request);
    }

    [Fact]
    public void MasterNamesDeputiesChangesTheCrestAndExpels()
    {
        var guild = Found(ada).Guild.GuildNo;
        // Puts Ben straight into the guild, without a request to join and an answer to it, which
        // other tests cover.
        server.Change(ben, call => Guild.Of(call.Store, guild).Add(call.Account, call.Now));
        var named = ada.Ask<GuildNominateSecondMasterRes>(new GuildNominateSecondMasterReq { UserNo = ben.UserNo });
        // The master comes first in the list, so Ben, the only other member, is at index 1.
        Assert.Equal(eGuildPosition.DeputyMaster, named.listMemberInfo[1].Position);
        ben.Refused(ResultCode.eGUILD_INVALID_AUTH, new GuildBanReq { UserNo = ada.UserNo });
        var crest = new GuildChangeEmblemReq { NewEmblemId = [11, 1] };
        // A deputy may change the crest. It is the one the guild was founded with, so choosing the
        // same again is allowed and founding doesn't count as the day's change.
        Assert.Equal([11, 1], ben.Ask<GuildChangeEmblemRes>(crest).GuildInfo.EmblemId);
        // The limit of one change a day belongs to the guild, not to the officer: ada has changed
        // nothing herself and is refused because Ben has.
        ada.Refused(ResultCode.eGUILD_ALREADY_CHANGE_EMBLEM_TODAY, crest);
        var released = ada.Ask<GuildRemoveSecondMasterRes>(new GuildRemoveSecondMasterReq { UserNo = ben.UserNo });
        Assert.Equal(eGuildPosition.Member, released.listMemberInfo[1].Position);
        Assert.Single(ada.Ask<GuildBanRes>(new GuildBanReq { UserNo = ben.UserNo }).listMemberInfo);
        // Being expelled has a lasting effect: Ben can't even ask to come back.
        ben.Refused(ResultCode.eGUILD_CANNOT_JOIN_BAN_GUILD, new GuildJoinReq { GuildNo = guild });
    }

    /// <summary>One of them costs guild points, the other rubies. Whoever has paid these gets a letter when another officer gives up.</summary>
    [Theory]
    [InlineData(4, 0, 100)]
    [InlineData(5, 50, 0)]
    public void GuildQuestIsGivenUpOnceAndItsPriceGoesBack(int id, int rubies, int points)
    {
        var guild = Found(ada).Guild.GuildNo;
        server.Change(
            ben,
            call => Guild.Of(call.Store, guild).Add(call.Account, call.Now).Position = eGuildPosition.DeputyMaster
        );
        server.Change(ben, call => call.Info.FreeRuby = 120);
        server.Change(ada, call => Guild.Of(call).Info.Point = 1000);
        // Overwrites the first offer, so that the quest under test is sure to be on offer.
        server.Change(ada, call => GuildQuests.Of(call, Guild.Of(call)).Offers[0] = new _SPECIAL_QUEST_INFO { QuestId = id });
        var started = ben.Ask<SpecialQuestBuyRes>(new SpecialQuestBuyReq { QuestId = id });
        // Quest 4 leaves Ben 120 rubies and the guild 900 points; quest 5 leaves him 70 rubies and
        // the guild all of its 1000 points.
        Assert.Equal((120 - rubies, 1000 - points), (started.UserWealth.FreeRuby, started.GuildPoint));
        // Who has paid must outlast a restart, or the price couldn't go back to Ben afterwards.
        server.Restart();

        var before = ada.Load().FreeRuby;
        var cancel = new SpecialQuestCancelReq { QuestId = id };
        var left = ada.Ask<SpecialQuestCancelRes>(cancel);
        Assert.DoesNotContain(left.QuestInfo, offer => offer.IsActive);
        // Ada gives up what Ben started. The guild has its points again, but her own rubies are
        // unchanged, since she didn't pay.
        Assert.Equal((before, 1000), (left.UserWealth.FreeRuby, left.GuildPoint));
        ada.Refused(ResultCode.eGUILD_DISABLE_QUEST, cancel);
        var letters = ben.Ask<LoadMailListRes>(new LoadMailListReq())
            .mail.Where(mail => mail.RecvType == eMailRecv.SPECIAL_QUEST);
        // Ben gets his rubies by letter: 50 for quest 5. For quest 4 the sum is 0, as the price
        // went back to the guild.
        Assert.Equal(rubies, letters.Sum(mail => mail.ItemQty));

        ben.Ask<SpecialQuestBuyRes>(new SpecialQuestBuyReq { QuestId = id });
        left = ben.Ask<SpecialQuestCancelRes>(cancel);
        // Whoever gives up a quest of their own is repaid at once. For quest 5 Ben goes from 70 to
        // 20 and back to 70; the 50 of the first round are still in the unopened letter.
        Assert.Equal((120 - rubies, 1000), (left.UserWealth.FreeRuby, left.GuildPoint));
    }

    /// <summary>It was started before anybody noted who pays.</summary>
    [Theory]
    [InlineData(4, 100)]
    [InlineData(5, 0)]
    public void GuildQuestOfAnOlderGameCanBeGivenUp(int id, int points)
    {
        Found(ada);
        // Set active by hand rather than bought, so nothing on record says who paid for it.
        var quest = new _SPECIAL_QUEST_INFO { QuestId = id, IsActive = true };
        server.Change(ada, call => GuildQuests.Of(call, Guild.Of(call)).Offers[0] = quest);
        var before = ada.Ask<GuildInfoRes>(new GuildInfoReq()).Guild.Point;
        var left = ada.Ask<SpecialQuestCancelRes>(new SpecialQuestCancelReq { QuestId = id });
        Assert.DoesNotContain(left.QuestInfo, offer => offer.IsActive);
        // The 100 points of quest 4 go back to the guild, which needs no payer's name. For quest 5
        // nothing is repaid, but giving it up must work all the same.
        Assert.Equal(before + points, left.GuildPoint);
    }

    [Fact]
    public void TwoOfficersMayGiveTheSameAnswerButNotBoth()
    {
        var guild = Found(ada).Guild.GuildNo;
        var cora = server.LogIn("Cora");
        server.Change(
            cora,
            call => Guild.Of(call.Store, guild).Add(call.Account, call.Now).Position = eGuildPosition.DeputyMaster
        );
        // Refusing comes first, because after an acceptance Ben would be a member and couldn't ask
        // again for the second round.
        foreach (var isAccept in new[] { false, true })
        {
            ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild });
            var answer = new GuildJoinResponseReq { UserNo = ben.UserNo, IsAccept = isAccept };
            ada.Ask<GuildJoinResponseRes>(answer);
            // Cora repeats the answer that ada has just given and gets a normal result, not an
            // error. The list has ada and Cora, and Ben as the third if he was accepted.
            Assert.Equal(isAccept ? 3 : 2, cora.Ask<GuildJoinResponseRes>(answer).listGuildMember.Count);
            answer.IsAccept = !isAccept;
            // The opposite answer comes too late: the request has been settled, and it must not be
            // overturned.
            cora.Refused(ResultCode.eGUILD_NOT_EQUAL_MEMBER, answer);
        }
    }

    [Fact]
    public void TwoOfficersWhoExchangeTheSameQuestsPayOnce()
    {
        var guild = Found(ada).Guild.GuildNo;
        server.Change(ada, call => Guild.Of(call).Info.Point = 5000);
        server.Change(
            ben,
            call => Guild.Of(call.Store, guild).Add(call.Account, call.Now).Position = eGuildPosition.DeputyMaster
        );
        // Both officers look at the same quests. This matters, as the server judges an exchange by
        // the quests that the officer was shown last.
        ada.Ask<GuildAchieveListRes>(new GuildAchieveListReq());
        ben.Ask<GuildAchieveListRes>(new GuildAchieveListReq());
        var left = ada.Ask<SpecialQuestChangeRes>(new SpecialQuestChangeReq()).GuildPoint;
        // Ada's exchange has replaced the quests that Ben still sees. His request is turned down,
        // and the guild's points stay where her payment left them.
        ben.Refused(Refusal.Gone, new SpecialQuestChangeReq());
        Assert.Equal(left, ada.Ask<GuildInfoRes>(new GuildInfoReq()).Guild.Point);

        ben.Ask<GuildAchieveListRes>(new GuildAchieveListReq());
        // After fetching the new list Ben knows what he gives away, so his exchange counts as a
        // second one and costs points again.
        Assert.True(ben.Ask<SpecialQuestChangeRes>(new SpecialQuestChangeReq()).GuildPoint < left);
    }

    [Fact]
    public void GuildIsFoundedJoinedAndHandedOver()
    {
        ada.Refused(ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO, new GuildInfoReq());
        // Ada is refused for her level here. Found then grants her the experience and the gold
        // before it asks again.
        ada.Refused(ResultCode.eGUILD_CREATE_NOT_ENOUGH_LEVEL, new GuildCreateReq { szGuildName = "Lamps" });
        var guild = Found(ada).Guild.GuildNo;
        // The name differs from the existing one only in capitals and still counts as taken.
        ben.Refused(ResultCode.eGUILD_DUPLICATE_GUILD_NAME, new GuildNameDuplicateCheckReq { szGuildName = "LAMPS" });
        // The guild is closed, so this only leaves a request, which ada has to accept below.
        Assert.Equal(guild, ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild }).listGuildInfo[0].GuildNo);

        // Neighbours without a guild ask, too.
        var answer = ada.Ask<GuildJoinResponseRes>(new GuildJoinResponseReq { UserNo = ben.UserNo, IsAccept = true });
        // Ada and Ben are the members. The three requests still open are the neighbours' own.
        Assert.Equal((2, 3), (answer.listGuildMember.Count, answer.listRecvJoinReqUser.Count));
        ben.Refused(ResultCode.eGUILD_INVALID_AUTH, new GuildNoticeReq { Notice = "mine" });
        // A master can't leave the guild without a head. Once Ben has taken over, the same request
        // passes.
        ada.Refused(ResultCode.eGUILD_MASTER_CANNOT_ESCAPE, new GuildEscapeReq());
        ada.Ask<GuildDelegateMasterRes>(new GuildDelegateMasterReq { NewMasterUserNo = ben.UserNo });
        Assert.Equal("Ben", ada.Ask<GuildInfoRes>(new GuildInfoReq()).Guild.MasterName);
        Assert.Equal(0, ada.Ask<GuildEscapeRes>(new GuildEscapeReq()).UserBase.GuildNo);
        // Whoever has just left must wait before joining again, even the guild they founded.
        ada.Refused(ResultCode.eGUILD_JOIN_DELAY_TIME, new GuildJoinReq { GuildNo = guild });

        server.Restart();
        // The player from before the restart is replaced by a new login, which finds the guild
        // with Ben as its only member.
        ben = server.LogIn("Ben");
        Assert.Equal(
            ["Ben"],
            ben.Ask<GuildMemberListRes>(new GuildMemberListReq { nGuildNo = guild })
                .listGuildMember.Select(member => member.UserName)
        );
        // No player has written on the board in this test, so its four entries were made by the
        // server, and they have survived the restart.
        Assert.Equal(4, ben.Ask<GuildLoadBoardRes>(new GuildLoadBoardReq()).Board.Count);
    }

    [Fact]
    public void GuildLearnsSkillsAndFinishesQuestsTogether()
    {
        var guild = Found(ada).Guild.GuildNo;
        var before = ada.Ask<GuildInfoRes>(new GuildInfoReq());
        Assert.False(before.GuildMember.IsAttendance);
        var attended = ada.Ask<GuildCheckAttendanceRes>(new GuildCheckAttendanceReq());
        // Attending gives the member 10 points of her own, and the guild's account then stands at
        // 510.
        Assert.Equal((510, 10, true), (attended.GuildInfo.Point, attended.GuildMember.Point, attended.GuildMember.IsAttendance));
        ada.Refused(ResultCode.eGUILD_ALREADY_CHECK_ATTENDANCE, new GuildCheckAttendanceReq());

        // The bonus costs 500, as the fall from 5000 to 4500 below shows, so 499 is the highest
        // amount that must be refused.
        server.Change(ada, call => Guild.Of(call).Info.Point = 499);
        ada.Refused(ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT, new GuildBonusOpenReq { BonusId = 10201 });
        server.Change(ada, call => Guild.Of(call).Info.Point = 5000);
        // There are points enough now, so the refusal is about bonus 10202 itself, which is asked
        // for before 10201 is open.
        ada.Refused(Refusal.Gone, new GuildBonusOpenReq { BonusId = 10202 });
        Assert.Equal(4500, ada.Ask<GuildBonusOpenRes>(new GuildBonusOpenReq { BonusId = 10201 }).Guild.Point);
        // The bonus has to reach the members too: ada finds it among her active boosts.
        Assert.Equal(eGuildBonus.INCREASE_STAGE_CLEAR_GOLD, ada.Ask<BoostRes>(new BoostReq()).ActiveGuildBonus[0].BonusType);

        server.Change(ada, call => GuildQuests.Of(call, Guild.Of(call)).Offers[0] = new _SPECIAL_QUEST_INFO { QuestId = 4 });
        ada.Ask<SpecialQuestBuyRes>(new SpecialQuestBuyReq { QuestId = 4 });
        // Reports 150 gifts at once, enough to finish quest 4, instead of sending them one by one.
        // A finished quest is no longer active and brings two letters.
        server.Change(ada, call => call.Goals.Did(Goal.SendGift, times: 150));
        Assert.DoesNotContain(
            ada.Ask<GuildAchieveListRes>(new GuildAchieveListReq()).listSpecialQuestInfo,
            quest => quest.QuestId == 4 && quest.IsActive
        );
        Assert.Equal(
            2,
            ada.Ask<LoadMailListRes>(new LoadMailListReq()).mail.Count(mail => mail.RecvType == eMailRecv.SPECIAL_QUEST)
        );
        Assert.Equal(guild, ada.Load().GuildNo);
    }

    [Fact]
    public void GuildShopTakesPointsAndOpensADoorForAll()
    {
        var guild = Found(ada, isOpen: true).Guild.GuildNo;
        // The guild is open, so Ben is a member from here on without an officer's answer.
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild });
        var shop = ben.Ask<ShopGoodsRes>(new ShopGoodsReq { ShopCateType = eShopCateType.GUILD });
        Assert.All(shop.Goods, goods => Assert.Contains(shop.GoodsItem, item => item.GoodsId == goods.GoodsId));
        // The same goods are refused for different reasons: Ben lacks the office, while ada has it
        // and lacks only the points.
        ben.Refused(ResultCode.eGUILD_INVALID_AUTH, new ShopGoodsBuyReq { GoodsId = 6101 });
        ada.Refused(ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT, new ShopGoodsBuyReq { GoodsId = 6101 });
        server.Change(ada, call => Guild.Of(call).Info.Point = 3000);
        var bought = ada.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 6101 });
        // The goods cost 800 of the 3000 points.
        Assert.Equal(2200, bought.Guild.Point);
        // Ada has bought the secret stage, and Ben finds the same one on his map, so it is open to
        // the whole guild.
        Assert.Equal(
            bought.OpenGuildSecretStageGroupId,
            Assert.Single(ben.Ask<StageWorldMapRes>(new StageWorldMapReq()).SecretStage).StageGroupId
        );
        Assert.Equal(
            "Lanterns",
            ada.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 6103, NewName = "Lanterns" }).Guild.Name
        );
        // The search finds the guild under its new name, whatever the capitals, and its number has
        // stayed the same.
        Assert.Equal(guild, ben.Ask<GuildSearchRes>(new GuildSearchReq { szGuildName = "lanterns" }).GuildInfo.GuildNo);
    }

    [Fact]
    public void InAFullGuildANeighbourMakesRoomForAPlayerButNoPlayerDoes()
    {
        var no = Found(ada, isOpen: true).Guild.GuildNo;
        server.Change(
            ada,
            call =>
            {
                var guild = Guild.Of(call);
                // Fills the guild with neighbours up to its limit. The filter is checked as each
                // one is reached, so it sees the members added so far.
                foreach (var neighbour in Neighbours.Of(call.Store).Steps.Keys.Where(no => guild.Find(no) is null))
                {
                    if (guild.Members.Count == guild.MostMembers(call))
                        break;
                    var account = call.Store.FindAccount(neighbour)!;
                    // A neighbour may already belong to another guild and has to leave it first,
                    // or two guilds would list him.
                    if (account.Info.GuildNo != 0 && Guild.Of(call.Store, account.Info.GuildNo) is var former)
                        former.Remove(call, former.Find(neighbour)!);
                    guild.Add(account, call.Now);
                }
            }
        );
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = no });
        var members = ben.Ask<GuildMemberListRes>(new GuildMemberListReq { nGuildNo = no }).listGuildMember;
        // The guild was full with 30 members and still is, with Ben among them, so a neighbour has
        // given up his place.
        Assert.Equal(30, members.Count);
        Assert.Contains(members, member => member.UserNo == ben.UserNo);

        // Neighbours who hold an office don't make room. With everyone a deputy nobody can be
        // replaced, and the guild is truly full for Cyd.
        server.Change(ada, call => Guild.Of(call).Members.ForEach(member => member.Position = eGuildPosition.DeputyMaster));
        server.LogIn("Cyd").Refused(ResultCode.eGUILD_FULL_MAX_MEMBER, new GuildJoinReq { GuildNo = no });
    }

    [Fact]
    public void OneMemberAtATimeFightsARaidBoss()
    {
        var guild = Found(ada, isOpen: true).Guild.GuildNo;
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild });
        var boss = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).RaidStage[0];
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var entered = ada.Ask<StageEnterRes>(new StageEnterReq { nStageId = boss.Id, listTeamUnitNo = team });
        // Nobody has fought this boss yet, so ada meets it with all of its health.
        Assert.Equal(boss.BossHP, entered.GuildRaidBossHP);
        // The refusal carries a full answer, which tells Ben the name of the member who is
        // fighting.
        Assert.Equal(
            "Ada",
            (
                (StageGuildRaidPlayingUserRes)
                    ben.Refused(ResultCode.eGUILD_RAID_NOT_YET_FINISH, new StageGuildRaidPlayingUserReq { StageId = boss.Id })
            ).szPlayingUserName
        );

        var end = new StageClearReq
        {
            nStageId = boss.Id,
            szToken = entered.szToken,
            // The tag hero is named apart.
            listTeamUnitNo = team[..2],
            nRemainBossHP = 1000,
            nSuppressionPoint = 1000,
        };
        Assert.Equal(20, ada.Ask<StageClearRes>(end).nGetGuildPoint);
        // The token is spent with the first report, so the same fight can't be counted twice.
        ada.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, end);
        // Ada's third hero wasn't in the team list of her report but did enter the fight, so it
        // counts as used as well.
        ada.Refused(
            ResultCode.eGUILD_RAID_ALREADY_USE_UNIT,
            new StageEnterReq { nStageId = boss.Id, listTeamUnitNo = team[2..] }
        );
        // The fight is over, so Ben may enter. He finds the boss with the 1000 health points that
        // ada left it.
        Assert.Equal(
            1000,
            ben.Ask<StageEnterRes>(
                new StageEnterReq
                {
                    nStageId = boss.Id,
                    listTeamUnitNo = ben.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo),
                }
            ).GuildRaidBossHP
        );
        var ranking = ada.Ask<StageGuildRaidRankingRes>(new StageGuildRaidRankingReq()).Ranking;
        Assert.Equal(1000, ranking.Find(member => member.UserName == "Ada")!.Score);
        // Ben has entered but not reported an end, so he has no score yet and comes last.
        Assert.Equal("Ben", ranking[^1].UserName);

        NextDay(7);
        var season = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq());
        // Only Ben is behind ada, so her rank is one less than the length of the list. In a list
        // of five she would be fourth.
        Assert.Equal((true, ranking.Count - 1), (season.ShowRewardYN, season.SeasonRewardRank));
        // The season's reward is shown once. The request just before has used that up.
        Assert.False(ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).ShowRewardYN);
    }

    [Fact]
    public void NeighboursAreSeenNowAndThenAndNeverGoBackInTime()
    {
        var ada = server.LogIn();
        var name = ada.Ask<FriendSearchRes>(new FriendSearchReq()).RecommendUser[^1].UserName;
        var seen = new List<DateTime>();
        // Looks 288 times, every ten minutes for two days.
        for (var minutes = 0; minutes < 2 * 24 * 60; minutes += 10)
        {
            seen.Add(ada.Ask<UserSearchRes>(new UserSearchReq { UserName = name }).User.LoginDateTime);
            // The time last seen must not lie in the future, nor more than ten hours back.
            Assert.InRange(server.Game.Now - seen[^1], TimeSpan.Zero, TimeSpan.FromHours(10));
            server.Pass(TimeSpan.FromMinutes(10));
        }
        Assert.Equal(seen.Order(), seen);
        // The neighbour has to come back several times in two days, but not at each look: 8 to 12
        // different times among 288 answers.
        Assert.InRange(seen.Distinct().Count(), 8, 12);
    }

    [Fact]
    public void ARaidBossWaitsForNobodyWhoHasClosedTheGameDuringTheFight()
    {
        var guild = Found(ada, isOpen: true).Guild.GuildNo;
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild });
        var boss = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).RaidStage[0];
        Enter(ada);
        ben.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq());
        ben.Refused(ResultCode.eGUILD_RAID_NOT_YET_FINISH, new StageGuildRaidPlayingUserReq { StageId = boss.Id });
        // A revived team has the whole time once more.
        server.Change(ada, call => call.Info.FreeRuby = 100);
        // Nine minutes before the revival and nine after it make 18 since ada entered. The boss is
        // still hers only because the revival has started her time afresh.
        server.Pass(TimeSpan.FromMinutes(9));
        ada.Ask<StageRevivalRes>(new StageRevivalReq { StageId = boss.Id });
        server.Pass(TimeSpan.FromMinutes(9));
        ben.Refused(ResultCode.eGUILD_RAID_NOT_YET_FINISH, new StageGuildRaidPlayingUserReq { StageId = boss.Id });
        // Logging in again means that the game was closed during the fight. Once ada has then
        // asked for the raids, the boss is free, although her time isn't up.
        ada.LogIn("Ada");
        ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq());
        Enter(ben);

        void Enter(Player player) =>
            player.Ask<StageEnterRes>(
                new StageEnterReq
                {
                    nStageId = boss.Id,
                    listTeamUnitNo = player.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo),
                }
            );
    }

    [Fact]
    public void ARaidFightThatEndsAfterMidnightCountsForTheNewSeason()
    {
        // Two minutes before the next week begins. The four minutes added during the fight thus
        // end it two minutes into the new season.
        server.Clock.Now = Tally.Week(server.Clock.Now.UtcDateTime).AddDays(7).AddMinutes(-2);
        Found(ada, isOpen: true);
        var bosses = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).RaidStage;
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var entered = ada.Ask<StageEnterRes>(new StageEnterReq { nStageId = bosses[0].Id, listTeamUnitNo = team });
        server.Clock.Now = server.Clock.Now.AddMinutes(4);
        var end = new StageClearReq
        {
            nStageId = bosses[0].Id,
            szToken = entered.szToken,
            nRemainBossHP = entered.GuildRaidBossHP - 1000,
            nSuppressionPoint = 1000,
        };
        // The report is accepted although its token was given out in the old season, and the
        // points appear in the new season's total.
        Assert.True(ada.Ask<StageClearRes>(end).nSuppressionPoint > 0);
        var later = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq());
        Assert.True(later.SuppressionPoint > 0);
        Assert.All(later.RaidStage, boss => Assert.Equal(later.SeasonEndDateTime, boss.EndDateTime));
        // The boss that was being fought stays in the new season, while the other two give way to
        // new ones.
        Assert.Equal([true, false, false], later.RaidStage.Zip(bosses, (now, old) => now.StageNo == old.StageNo));
    }

    [Fact]
    public void ALonePlayersGuildEarnsABoxWithItsNeighbours()
    {
        // One hour into a new week, so that the three days below still fall within the same
        // season.
        server.Clock.Now = Tally.Week(server.Clock.Now.UtcDateTime).AddDays(7).AddHours(1);
        Found(ada, isOpen: true);
        var boss = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).RaidStage[0];
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var entered = ada.Ask<StageEnterRes>(new StageEnterReq { nStageId = boss.Id, listTeamUnitNo = team });
        var end = ada.Ask<StageClearRes>(
            new StageClearReq
            {
                nStageId = boss.Id,
                szToken = entered.szToken,
                nRemainBossHP = boss.BossHP - 300_000,
                nSuppressionPoint = int.MaxValue,
            }
        );
        // The request claims the largest int as its points. The server grants only what fits the
        // 300,000 of damage done, at most half as much again.
        Assert.InRange(end.nSuppressionPoint, 300_000, 450_000);

        NextDay(3);
        var later = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).RaidStage[0];
        // Ada hasn't fought since, so further damage is the neighbours' work. If they have beaten
        // the boss, another stage has taken its place.
        Assert.True(later.StageNo != boss.StageNo || later.BossHP < boss.BossHP - 300_000);
        NextDay(30);
        var season = ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq());
        Assert.InRange(season.SeasonRewardStarCount, 1, 5);
        Assert.Equal(1, season.SeasonRewardStar.ItemQty);
    }

    /// <summary>
    /// Puts all of the player's heroes into the given team. The counter changes inside the query,
    /// which must run only once: slots are then 0, 1, 2 and so on, in the order of the hero list.
    /// </summary>
    void SetTeam(Player player, eTeamType team)
    {
        byte slot = 0;
        player.Ask<UpdateTeamInfoRes>(
            new UpdateTeamInfoReq
            {
                teamType = team,
                updateTeam =
                [
                    .. player.Load()._listUnitInfo.Select(hero => new _TEAM_INFO { TeamSlot = slot++, UnitNo = hero._nUnitNo }),
                ],
            }
        );
    }

    [Fact]
    public void VersusMovesScoresAndPaysItsSeasonOnce()
    {
        var user = ada.Ask<PvpUserRes>(new PvpUserReq());
        Assert.Equal(10, user.MatchList.Count);
        Assert.All(user.MatchList, entry => Assert.Equal(entry.Team.Count, entry.Unit.Count));
        // Players see a bot as "Rival" and its leader's name.
        Assert.Distinct(user.MatchList.FindAll(entry => entry.IsBot).Select(entry => entry.Unit[0]._nUnitId));
        // Find takes the first bot here and FindLast another one further down, as nobody can be
        // fought twice from the same list.
        var bot = user.MatchList.Find(entry => entry.IsBot)!;
        var match = new PvpMatchReq
        {
            TargetUserNo = bot.UserNo,
            IsBot = true,
            SelectedTeamType = eTeamType.PVP,
        };
        // Ada has set up no versus team yet. She needs one to attack with and one to defend with
        // before a match may start.
        ada.Refused(ResultCode.ePVP_DEFENSE_TEAM_NOT_FOUND, match);
        SetTeam(ada, eTeamType.PVP);
        SetTeam(ada, eTeamType.PVP_DEFENSE);

        var token = ada.Ask<PvpMatchRes>(match).token;
        var result = ada.Ask<PvpResultRes>(new PvpResultReq { token = token, resultType = ePvpResultType.WIN });
        Assert.True(result.score > 1000);
        Assert.Equal((1, 10), (result.winCount, result.honorPoint));
        // The token is good for a single result, so a win can't be reported again, and the beaten
        // bot can't be challenged a second time.
        ada.Refused(ResultCode.eINVALID_PVP_OPPONENT_USER, new PvpResultReq { token = token, resultType = ePvpResultType.WIN });
        ada.Refused(ResultCode.eINVALID_PVP_OPPONENT_USER, match);
        var rank = ada.Ask<PvpRankRes>(new PvpRankReq { rankType = eRankType.PVP_TOP_100 }).pvpRank;
        // FindIndex counts from 0 and ranks from 1. Were ada missing from the list, the sum would
        // be 0 and the check would fail.
        Assert.Equal(result.rank, rank.FindIndex(place => place.userNo == ada.UserNo) + 1);

        // Both battles without a reported end count as lost.
        match.TargetUserNo = user.MatchList.FindLast(entry => entry.IsBot)!.UserNo;
        ada.Ask<PvpMatchRes>(match);
        match.TargetUserNo = user.MatchList.Find(entry => !entry.IsBot)!.UserNo;
        match.IsBot = false;
        Assert.Equal(4, ada.Ask<PvpMatchRes>(match).opponentTeam.Count);
        // Neither match was ended by a result. Both are settled as defeats by the time ada asks
        // for her standing.
        Assert.Equal(2, ada.Ask<PvpUserRes>(new PvpUserReq()).Pvp.DefeatCount);

        NextDay(7);
        var season = ada.Ask<PvpRewardRes>(new PvpRewardReq());
        Assert.Equal((true, 2), (season.IsShowReward, season.Reward.Count));
        // The reward for the past season was handed out by the request before, so it isn't shown
        // again.
        Assert.False(ada.Ask<PvpRewardRes>(new PvpRewardReq()).IsShowReward);
    }

    [Fact]
    public void AFriendWithoutADefenceTeamSendsTheStageTeamToAMatch()
    {
        var match = ada.Ask<PvpFriendMatchRes>(new PvpFriendMatchReq { targetUserNo = ben.UserNo });
        // Ben has never set a defence team, yet his heroes appear, in the order of his own list.
        // Their places are marked as a defence team, as the next check shows.
        Assert.Equal(ben.Load()._listUnitInfo.Select(hero => hero._nUnitNo), match.opponentUnit.Select(hero => hero._nUnitNo));
        Assert.All(match.opponentTeam, place => Assert.Equal((byte)eTeamType.PVP_DEFENSE, place.TeamType));
        ada.Refused(ResultCode.eINVALID_PVP_OPPONENT_USER, new PvpFriendMatchReq { targetUserNo = ada.UserNo });
    }

    [Fact]
    public void ARivalWhoTakesTheDefenceTeamApartIsNoLongerListed()
    {
        SetTeam(ben, eTeamType.PVP_DEFENSE);
        ada.Ask<PvpUserRes>(new PvpUserReq());
        // Ben is entered as a rival by hand, so that the test doesn't depend on whom the server
        // picks. Standings must have its first entry by then.
        server.Change(ada, call => call.Get<VersusRecord>().Standings[0].Rivals.Add(new Rival(ben.UserNo, false)));
        Assert.Contains(ada.Ask<PvpUserRes>(new PvpUserReq()).MatchList, rival => rival.UserName == "Ben");
        // An update that names no heroes empties the team, and Ben can no longer be attacked.
        ben.Ask<UpdateTeamInfoRes>(new UpdateTeamInfoReq { teamType = eTeamType.PVP_DEFENSE });
        Assert.DoesNotContain(ada.Ask<PvpUserRes>(new PvpUserReq()).MatchList, rival => rival.UserName == "Ben");
    }

    [Fact]
    public void SpecialLeagueKeepsToItsRules()
    {
        var group = ada.Ask<PvpScheduleRes>(new PvpScheduleReq()).nowSchedule.LeagueGroup;
        // With four groups, the remainder plus one gives the next group, and 1 again after 4. It
        // always differs from the one that is open now, so it must be refused.
        ada.Refused(
            ResultCode.ePVP_SEASON_CALCULATE_TIME,
            new PvpUserReq
            {
                League = new() { LeagueGroup = group % 4 + 1, LeagueNumber = 1 },
            }
        );
        var league = new _PVP_LEAGUE { LeagueGroup = group, LeagueNumber = 1 };
        var rival = ada.Ask<PvpUserRes>(new PvpUserReq { League = league }).MatchList[0];
        SetTeam(ada, eTeamType.PVP_LEAGUE_1);
        SetTeam(ada, eTeamType.PVP_DEFENSE_LEAGUE_1);
        var match = new PvpMatchReq
        {
            League = league,
            TargetUserNo = rival.UserNo,
            IsBot = rival.IsBot,
            SelectedTeamType = eTeamType.PVP_LEAGUE_1,
        };
        // Both teams could be saved with all of ada's heroes. The league's rules are applied only
        // when the match is to start.
        ada.Refused(ResultCode.eSPECIAL_PVP_TEAM_JOIN_ERROR, match);
    }

    [Fact]
    public void RegionRaidKeepsTheBestBlow()
    {
        var boss = ada.Ask<StageWorldMapRes>(new StageWorldMapReq()).OpenDragon.Id;
        SetTeam(ada, eTeamType.DRAGON_RAID_1);
        var start = ada.Ask<StageDragonRaidStartRes>(new StageDragonRaidStartReq { nStageId = boss });
        var end = ada.Ask<StageDragonRaidEndRes>(
            new StageDragonRaidEndReq
            {
                nStageId = boss,
                Token = start.szToken,
                Damage = 50_000,
            }
        );
        // The crystals ada now owns equal the first reward, so it has been credited and not just
        // announced.
        Assert.Equal((50_000, 0, end.Rewards[0].ItemQty), (end.Slayer.DamagePoint, end.Slayer.TotalDamage, end.DragonCrystal));
        // The same report once more: its token is spent, so the blow can't count again.
        ada.Refused(
            ResultCode.eSTAGE_TOKEN_NOT_MATCHING,
            new StageDragonRaidEndReq
            {
                nStageId = boss,
                Token = start.szToken,
                Damage = 50_000,
            }
        );
        var lobby = ada.Ask<StageDragonRaidLobbyRes>(new StageDragonRaidLobbyReq { nStageId = boss });
        Assert.Equal(50_000, lobby.SlayerRank.Score);
        Assert.All(lobby.ListAchieveInfo, goal => Assert.Equal(50_000, goal.qty));
        // Gives Ben the same score as ada directly on the ladder, for the comparison of ranks
        // after the week has ended.
        server.Change(ben, call => RegionRaid.Ladder(call).Raise(ben.UserNo, 50_000));
        NextDay(7);
        // Equal scores share a rank, whoever reached them first.
        server.Change(ben, call => Assert.Equal(RankOf(call, ada), RankOf(call, ben)));
        // In the new season ada's damage is 0, her 50,000 are kept as last season's, and a reward
        // is waiting. Once it has been fetched, only the last value falls to 0.
        Assert.Equal((0, 50_000, 1), Past());
        Assert.True(ada.Ask<StageDragonRaidRewardRes>(new StageDragonRaidRewardReq()).IsShowReward);
        Assert.False(ada.Ask<StageDragonRaidRewardRes>(new StageDragonRaidRewardReq()).IsShowReward);
        Assert.Equal((0, 50_000, 0), Past());

        static int RankOf(Call call, Player player) => RegionRaid.Ladder(call).LastRankOf(player.UserNo);

        (long, long, int) Past()
        {
            // Asks for the open boss again, as a new week may have brought another.
            var next = ada.Ask<StageWorldMapRes>(new StageWorldMapReq()).OpenDragon.Id;
            var now = ada.Ask<StageDragonRaidLobbyRes>(new StageDragonRaidLobbyReq { nStageId = next });
            Assert.All(now.ListAchieveInfo, goal => Assert.Equal(0, goal.qty));
            var slayer = now.Slayer;
            Assert.InRange(slayer.LateRank, 1, 1000);
            return (slayer.DamagePoint, slayer.LateDamagePoint, slayer.ShowRewardYn);
        }
    }

    [Fact]
    public void ARegionRaidsGoalKeepsItsRewardBeyondTheSeason()
    {
        // The goal that stands at 100,000 damage. The 150,000 dealt below are more than it takes.
        const int first = 7001;
        SetTeam(ada, eTeamType.DRAGON_RAID_1);
        var boss = Boss();
        var start = ada.Ask<StageDragonRaidStartRes>(new StageDragonRaidStartReq { nStageId = boss });
        ada.Ask<StageDragonRaidEndRes>(
            new StageDragonRaidEndReq
            {
                nStageId = boss,
                Token = start.szToken,
                Damage = 150_000,
            }
        );
        NextDay(7);
        // Counting stops at the goal's 100,000. A week later the finished goal is still there with
        // its reward, although other progress starts again at 0.
        Assert.Equal((100_000, eAchieveType.ACHIEVE_TYPE_READY_REWARD), Goal());
        ada.Ask<AchieveRewardRes>(new AchieveRewardReq { listTableId = [first] });
        // Taking the reward sets the goal back: it counts from 0 again, for the season that is now
        // running.
        Assert.Equal((0, eAchieveType.ACHIEVE_TYPE_PROGRESS), Goal());

        int Boss() => ada.Ask<StageWorldMapRes>(new StageWorldMapReq()).OpenDragon.Id;

        (int, eAchieveType) Goal()
        {
            var goals = ada.Ask<StageDragonRaidLobbyRes>(new StageDragonRaidLobbyReq { nStageId = Boss() }).ListAchieveInfo;
            var goal = goals.Single(goal => goal.achieveId == first);
            return (goal.qty, (eAchieveType)goal.progressType);
        }
    }
}
