/*
 * Takes one player into existing guilds or lets her found one, moves the server's clock, and
 * checks what the other members did meanwhile and which requests are refused. Ask finds a guild by
 * name and requests to join, Look fetches the player's guild, and Pass skips whole days. Where a
 * test needs a rank, points or a running quest, it writes them straight into the store with
 * server.Change before sending requests. The chat tests open a second connection beside the
 * requests.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>What the neighbours do in guilds, and what a plain member may not.</summary>
public sealed class GuildDayTests : IDisposable
{
    readonly TestServer server = new();
    /// <summary>
    /// Not readonly, since Pass replaces it with a new login. Local functions such as Offers read
    /// the field when called and so use the new one.
    /// </summary>
    Player ada;

    public GuildDayTests() => ada = server.LogIn();

    public void Dispose() => server.Dispose();

    GuildInfoRes Look() => ada.Ask<GuildInfoRes>(new GuildInfoReq());

    /// <summary>
    /// Returns the guild's number even if the request is still waiting for an answer, as with
    /// TeaBreak; after asking NightShift the tests use the guild at once.
    /// </summary>
    long Ask(string name)
    {
        var guild = ada.Ask<GuildSearchRes>(new GuildSearchReq { szGuildName = name }).GuildInfo.GuildNo;
        ada.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild });
        return guild;
    }

    /// <summary>
    /// Logs in again after the jump, so later requests come from a session begun on the new day.
    /// </summary>
    void Pass(int days)
    {
        server.Pass(TimeSpan.FromDays(days));
        ada = server.LogIn();
    }

    [Fact]
    public void ANeighbourAnswersARequestAfterSomeMinutes()
    {
        var guild = Ask("TeaBreak");
        ada.Refused(ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO, new GuildInfoReq());
        server.Pass(TimeSpan.FromMinutes(4));
        Assert.Equal(guild, Look().Guild.GuildNo);
    }

    [Fact]
    public void NeighboursWriteLearnAndFinishQuestsOnceADay()
    {
        var guild = Ask("NightShift");
        Look();
        Pass(10);
        var exp = Look().Guild.Exp;
        // A second look on the same day must not add experience again: the ten missed days are
        // made up for once.
        Assert.Equal(exp, Look().Guild.Exp);
        Assert.InRange(ada.Ask<GuildBonusRes>(new GuildBonusReq { GuildNo = guild }).Bonus.Count, 13, 20);
        var board = ada.Ask<GuildLoadBoardRes>(new GuildLoadBoardReq()).Board;
        Assert.Equal(12, board.Count(line => line.MemberName != ""));
        // A notice begins with a text from the guild table, followed by a slash and its values, so
        // the prefix identifies its kind.
        foreach (var row in new[] { 33, 34, 35 })
            Assert.Contains(board, line => line.Message.StartsWith($"{server.Game.Tables.GetGuildTableValue(row)}/"));
        // The last value of this notice is an orb id. Its slot must be 1 to 4, which leaves out
        // the emblems of slot 5.
        Assert.All(
            board.FindAll(line => line.Message.StartsWith($"{server.Game.Tables.GetGuildTableValue(35)}/")),
            line => Assert.InRange(server.Game.Tables.GetOrbTable(int.Parse(line.Message.Split('/')[^1]))!.slot, 1, 4)
        );
    }

    [Fact]
    public void NeighboursOfOneGuildEachSaySomethingElse()
    {
        var guild = Ask("NightShift");
        Look();
        var members = ada.Ask<GuildMemberListRes>(new GuildMemberListReq { nGuildNo = guild }).listGuildMember;
        var mottoes = members.ConvertAll(member => member.Comment).FindAll(motto => motto != "");
        // Keeps the next check meaningful: with hardly any mottoes left after dropping the empty
        // ones, being distinct would prove little.
        Assert.True(mottoes.Count > 5);
        Assert.Distinct(mottoes);
    }

    [Fact]
    public void AFoundedGuildGainsMembersAndPoints()
    {
        server.Change(
            ada,
            call =>
            {
                // Means for founding the guild; they must be in place before the request below.
                call.Info.Exp = 5000;
                call.Info.Gold = 50_000;
            }
        );
        ada.Ask<GuildCreateRes>(
            new GuildCreateReq
            {
                szGuildName = "Lamps",
                nGuildEmblem = [11, 1],
                bAutoJoin = true,
            }
        );
        // Three others have joined the founder by the first look; ten days later there are nine
        // members in all.
        Assert.Equal(4, Look().Guild.CurrentMemberCount);
        // Nobody has fought its raid before it was founded.
        Assert.Equal(0, RaidPoints());
        server.Pass(TimeSpan.FromHours(6));
        Assert.True(RaidPoints() > 0);
        Pass(10);
        var guild = Look().Guild;
        Assert.Equal(9, guild.CurrentMemberCount);
        Assert.True(guild.Point > 1000);
        // Only the player decides what the guild learns.
        Assert.Empty(ada.Ask<GuildBonusRes>(new GuildBonusReq { GuildNo = guild.GuildNo }).Bonus);

        int RaidPoints() => ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).SuppressionPoint;
    }

    [Fact]
    public void APlainMemberIsRefusedAllOffices()
    {
        var guild = Ask("NightShift");
        var other = ada.Ask<GuildMemberListRes>(new GuildMemberListReq { nGuildNo = guild }).listGuildMember[2].UserNo;
        // The answer must be the missing right, not some other error. Several requests here are
        // empty or name things that do not exist, such as a join answer for someone who is already
        // a member, so rank has to be checked before content.
        Protocol[] offices =
        [
            new GuildBanReq { UserNo = other },
            new GuildNominateSecondMasterReq { UserNo = other },
            new GuildRemoveSecondMasterReq { UserNo = other },
            new GuildDelegateMasterReq { NewMasterUserNo = other },
            new GuildJoinResponseReq { UserNo = other },
            new GuildNoticeReq(),
            new GuildWriteIntroduceTextReq(),
            new GuildChangeJoinTypeReq(),
            new GuildChangeLanguageReq(),
            new GuildChangeEmblemReq { NewEmblemId = [11, 1] },
            new GuildBonusOpenReq { BonusId = 10201 },
            new SpecialQuestBuyReq { QuestId = 1 },
            new SpecialQuestCancelReq { QuestId = 1 },
            new SpecialQuestChangeReq(),
            new ShopGoodsBuyResultReq { GoodsId = 6101 },
            new ShopGoodsBuyResultReq { GoodsId = 6103, NewName = "Mine" },
        ];
        foreach (var request in offices)
            ada.Refused(ResultCode.eGUILD_INVALID_AUTH, request);
    }

    [Fact]
    public void ADeputyIsRefusedWhatOnlyTheMasterMay()
    {
        var guild = Ask("NightShift");
        server.Change(ada, call => Guild.Of(call).Require(call).Position = eGuildPosition.DeputyMaster);
        // Relies on the order of the list: the first two entries are members a deputy cannot ban,
        // and the last is one he can, as the final request shows.
        var members = ada.Ask<GuildMemberListRes>(new GuildMemberListReq { nGuildNo = guild }).listGuildMember;
        Protocol[] offices =
        [
            new GuildBanReq { UserNo = members[0].UserNo },
            new GuildBanReq { UserNo = members[1].UserNo },
            new GuildRemoveSecondMasterReq { UserNo = members[1].UserNo },
            new GuildNominateSecondMasterReq { UserNo = members[^1].UserNo },
            new GuildDelegateMasterReq { NewMasterUserNo = members[^1].UserNo },
            new ShopGoodsBuyResultReq { GoodsId = 6103, NewName = "Mine" },
        ];
        foreach (var request in offices)
            ada.Refused(ResultCode.eGUILD_INVALID_AUTH, request);
        // The counterpart to the refusals: the same kind of request succeeds against the last
        // member, so it was the target that mattered and not the request.
        ada.Ask<GuildBanRes>(new GuildBanReq { UserNo = members[^1].UserNo });
    }

    [Fact]
    public void TheChatPassesOnOnlyNoticesThatAreTrue()
    {
        Ask("NightShift");
        var joined = $"{server.Game.Tables.GetGuildTableValue(21)}/Ada";
        using var chat = Listener.GuildChat(ada);
        // The untrue notice goes first. Waiting for a message after each one ensures that both
        // were handled before the history is requested, which may then hold only the true one.
        foreach (var notice in new[] { $"{server.Game.Tables.GetGuildTableValue(24)}/Ada", joined })
        {
            chat.Send(new PROTOCOL_GUILD_CHAT_SEND_MESSAGE { chatInfo = new() { Message = new() { Message = notice } } });
            chat.Hear<PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE>();
        }
        chat.Send(new PROTOCOL_GUILD_CHAT_HISTORY_REQUEST());
        Assert.Equal(joined, Assert.Single(chat.Hear<PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE>().chatInfo).Message);
    }

    [Fact]
    public void TheBoardKeepsWhatAMemberHasFound()
    {
        Ask("NightShift");
        // Built with the server's own writer, so the text has exactly the form that the server
        // recognises.
        var find = GuildNotices.Write(server.Game.Tables, GuildNotice.NewOrb, "Ada", 4, 4, 4024);
        using var chat = Listener.GuildChat(ada);
        chat.Send(new PROTOCOL_GUILD_CHAT_SEND_MESSAGE { chatInfo = new() { Message = new() { Message = find } } });
        // Waits until the chat has handled the message; otherwise the board could be loaded too
        // early.
        chat.Hear<PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE>();
        Assert.Equal(find, ada.Ask<GuildLoadBoardRes>(new GuildLoadBoardReq()).Board[0].Message);
    }

    [Fact]
    public void MidnightBringsOtherQuestsButLeavesTheRunningOne()
    {
        Ask("NightShift");
        // Marks the first offer as running, which is the one that must survive midnight in the
        // same place.
        server.Change(ada, call => GuildQuests.Of(call, Guild.Of(call)).Offers[0].IsActive = true);
        var first = Offers();
        Assert.Equal(first, Offers());
        Pass(1);
        Assert.Equal(first[0], Offers()[0]);
        // Both sides are sorted, so the same quests in another order would not pass as new ones.
        Assert.NotEqual(first.Order(), Offers().Order());

        List<int> Offers() =>
            ada.Ask<GuildAchieveListRes>(new GuildAchieveListReq()).listSpecialQuestInfo.ConvertAll(quest => quest.QuestId);
    }

    [Fact]
    public void SpendingWarPointsCostsNoPlace()
    {
        Ask("NightShift");
        server.Change(
            ada,
            call =>
            {
                // Ada starts with 200 points against 100 for the other member. Her purchase leaves
                // her between 50 and 99, below him, yet she stays first because the ranking goes
                // by the total of 200.
                Guild.Of(call).Members[0].WarPoints = 100;
                Guild.Of(call).Require(call).WarPoints = 200;
            }
        );
        ada.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 6109 });
        var best = ada.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq()).ListUserHistoryRank[0];
        Assert.Equal((ada.UserNo, 200), (best.userNo, best.totalDominationPoint));
        Assert.InRange(best.dominionPoint, 50, 99);
    }
}
