/*
 * Walks a logged-in player through missions, daily goals, guild goals and event pages on a fresh
 * server, then checks the answers and the stored account. Progress is made in two ways:
 * server.Change edits the account or counts deeds inside the game, while player.Ask sends a
 * request as a client would. Do fulfils the condition of one table row and Claim takes its reward,
 * so the chapter walk is a loop of the two. Tests that read goal states through player.Load send
 * AchieveListReq first.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class GuideMissionTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player player;

    public GuideMissionTests() => player = server.LogIn();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// The guide's current mission is the last entry of the answer. An empty list makes [^1] throw,
    /// which also fails the test.
    /// </summary>
    _ACHIEVE_INFO Current() => player.Ask<GuideAchieveRes>(new GuideAchieveReq()).GuideAchieveList[^1];

    AchieveRewardRes Claim(int id) => player.Ask<AchieveRewardRes>(new AchieveRewardReq { listTableId = [id] });

    [Fact]
    public void AllFifteenChaptersCanBeFinished()
    {
        // Table order has to match the order in which the server hands missions out: before a row
        // is done, Current() must already name it. A mission that did not finish therefore shows
        // up as a mismatch at the next row.
        foreach (
            var row in server.Game.Tables.GetAchieveTableList().Where(row => row.achieve_group_id == (int)eAchieveGroupType.GUIDE)
        )
        {
            Assert.Equal(row.id, Current().achieveId);
            Do(row);
            Claim(row.id);
        }
        // After the last claim the list is not empty; it stays on 30105, marked as cleared.
        Assert.Equal((30105, (byte)eAchieveType.ACHIEVE_TYPE_CLEAR), (Current().achieveId, Current().progressType));
    }

    /// <summary>The last mission of a chapter is claimed with the chapter, in one message.</summary>
    [Fact]
    public void TheEndOfAChapterNamesAllItsRubies()
    {
        var tables = server.Game.Tables;
        var chapters = tables.GetAchieveTableList().Where(row => row.achieve_condition_type == (int)Goal.WithLast).ToArray();
        Assert.Equal(15, chapters.Length);
        Assert.All(
            chapters,
            chapter =>
            {
                // precede_achieve_id leads from the chapter's row back to its last mission. That
                // mission's text must name both rewards together: with 20 and 30 it would have to
                // read "50 rubies".
                var last = tables.GetAchieveTable(chapter.precede_achieve_id)!;
                var rubies = last.achieve_reward_count + chapter.achieve_reward_count;
                Assert.Equal($"{rubies} rubies", tables.GetGameStringTableText(last.direction_reward_string));
            }
        );
    }

    /// <summary>What follows from the account or from other goals is brought about; for the rest the deed is counted.</summary>
    void Do(UTable_Achieve row)
    {
        // The order of cases matters. Goals that need a special setup come first, then rows whose
        // server_check is not 1, and the last case catches whatever remains and counts it with the
        // row's own value and quantity.
        switch ((Goal)row.achieve_condition_type)
        {
            case Goal.WithLast:
                break;
            case Goal.JoinGuild:
                server.Change(player, call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now));
                break;
            // Claiming goal 10001 is what moves this mission, so a sign-in is counted first. Guild
            // goals become ready only for members, so a JoinGuild row has to come earlier in the
            // walk.
            case Goal.GuildMission:
                server.Change(player, call => call.Goals.Did(Goal.GuildSignIn));
                Claim(10001);
                break;
            case Goal.WearOrbs:
                // The first clear of the stage before it gives them.
                server.Change(
                    player,
                    call =>
                    {
                        var gift = call.Tables.GetStageEnterTable(10051)!.preview_table_id_1;
                        foreach (var reward in call.Tables.GetRewardGroupList().Where(reward => reward.group_id == gift))
                            call.Gifts.Give((eTableType)reward.table_type, reward.item_id, reward.item_count);
                        // Guards the setup: the gift must fill four different slots, or wearing
                        // all of it would not make a full set.
                        Assert.Equal(
                            4,
                            call.Info._listOrbInfo.DistinctBy(orb => call.Tables.GetOrbTable(orb.OrbID)!.slot).Count()
                        );
                        // Writing the unit's number into each orb puts it on without an equip
                        // request.
                        call.Info._listOrbInfo.ForEach(orb => orb.UnitNo = call.Info._listUnitInfo[0]._nUnitNo);
                    }
                );
                break;
            case Goal.WearEmblem:
                WearEmblem();
                break;
            case Goal.AllOfGroup:
                var group = server
                    .Game.Tables.GetAchieveTableList()
                    .Where(other => other.achieve_group_id == row.achieve_condition_value);
                // Rows of the AllOfGroup kind are skipped because Do calls itself here; a group
                // that contains its own summary row would otherwise recurse without end.
                foreach (var other in group.Where(other => other.achieve_condition_type != (int)Goal.AllOfGroup))
                    Do(other);
                break;
            case var _ when row.server_check != 1:
                server.Change(player, call => call.Goals.TakeOver([new() { achieveId = row.id, qty = row.achieve_qty }]));
                break;
            case var goal:
                server.Change(player, call => call.Goals.Did(goal, row.achieve_condition_value, row.achieve_qty));
                break;
        }
    }

    void WearEmblem()
    {
        // Orbs of slot 5 are the emblems; any row of that slot will do, so the first is taken.
        var emblem = server.Game.Tables.GetOrbTableList().Rows.First(row => row.slot == 5);
        server.Change(
            player,
            call =>
            {
                call.Get<StageProgress>().Stars[30091] = 0;
                call.Info._listUnitInfo[0]._nUltimateGrade = 2;
                call.Gifts.Give(eTableType.ORB, emblem.id, 1);
            }
        );
        // Loaded only after the change, because the orb's number exists once the gift has been
        // given. The emblem is then found as the one whose type is not ORB.
        var account = player.Load();
        player.Ask<EquipOrbRes>(
            new EquipOrbReq
            {
                unitNo = account._listUnitInfo[0]._nUnitNo,
                orbNo = account._listOrbInfo.Find(orb => orb.OrbType != eOrb.ORB)!.OrbNo,
                slotId = (byte)emblem.slot,
            }
        );
    }

    [Fact]
    public void ADayWithAllDailyMissionsIsNotForgottenAtMidnight()
    {
        const int AllDailyMissions = 30024;
        Do(server.Game.Tables.GetAchieveTable(AllDailyMissions)!);
        player.Ask<AchieveListRes>(new AchieveListReq());
        server.Pass(TimeSpan.FromDays(1));
        server.Change(
            player,
            call =>
            {
                // The goal just before, 30023, is set to cleared by hand, then 30024 is claimed a
                // day late. Nothing is asserted: the test passes if Claim does not throw.
                call.Info._listAchieveInfo.Find(goal => goal.achieveId == AllDailyMissions - 1)!.progressType = (byte)
                    eAchieveType.ACHIEVE_TYPE_CLEAR;
                call.Goals.Claim(AllDailyMissions);
            }
        );
    }

    [Fact]
    public void ADayWithSomeDailyMissionsStartsAgainAtMidnight()
    {
        // Asks for the list before loading, so that the stored quantity reflects the present day.
        int Finished()
        {
            player.Ask<AchieveListRes>(new AchieveListReq());
            return player.Load()._listAchieveInfo.Find(goal => goal.achieveId == 30024)!.qty;
        }

        server.Change(player, call => call.Goals.Did(Goal.Reinforce));
        Assert.Equal(1, Finished());
        server.Pass(TimeSpan.FromDays(1));
        Assert.Equal(0, Finished());
    }

    [Fact]
    public void TheAssistantAnnouncesOnlyRewardsThatWaitWhereItsCardLeads()
    {
        List<_JARVIS> Cards() =>
            player
                .Ask<JarvisListRes>(new JarvisListReq())
                .listJarvis.FindAll(card => card.type is eJarvisType.ACHIEVE_REWARD_COUNT or eJarvisType.EXACHIEVE_REWARD_COUNT);

        // A guide mission, a title, a weekly mission and a realm's gift are ready.
        server.Change(player, call => call.Goals.Did(Goal.ClearStage, 10011));
        server.Change(player, call => call.Goals.Did(Goal.ClearStage, 10091));
        server.Change(player, call => call.Goals.Did(Goal.ClassUp));
        server.Change(player, call => call.Goals.Did(Goal.ClearStage, 20091));
        player.Ask<AchieveListRes>(new AchieveListReq());
        // None of the four deeds so far may produce a card; only the reinforcement below does,
        // with a count of one.
        Assert.Empty(Cards());
        server.Change(player, call => call.Goals.Did(Goal.Reinforce));
        Assert.Equal(1, Assert.Single(Cards()).value1);
    }

    [Fact]
    public void AGuildsMissionsAreReadyOnlyForItsMembers()
    {
        const int SendThreeGifts = 10002;
        byte State() => player.Load()._listAchieveInfo.Find(goal => goal.achieveId == SendThreeGifts)!.progressType;

        // The gifts are sent before the player has a guild. They count, but the goal stays in
        // progress until he joins, and then becomes ready without a fourth gift.
        server.Change(player, call => call.Goals.Did(Goal.SendGift, times: 3));
        player.Ask<AchieveListRes>(new AchieveListReq());
        Assert.Equal((byte)eAchieveType.ACHIEVE_TYPE_PROGRESS, State());
        server.Change(player, call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now));
        player.Ask<AchieveListRes>(new AchieveListReq());
        Assert.Equal((byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD, State());
    }

    [Fact]
    public void AnEventsPageShowsInItsWeekOrWhileARewardWaits()
    {
        int[] Pages() => [.. player.Ask<ImageEventListRes>(new ImageEventListReq()).EventAchieveList.Select(page => page.nID)];

        var before = Pages();
        server.Pass(TimeSpan.FromDays(7));
        player.LogIn("Ada");
        // Pages 1 and 2 take turns by week, and 3 - before[0] is the other one: if page 1 was
        // shown first, [2, 3, 4] is expected now.
        Assert.Equal([3 - before[0], 3, 4], Pages());
        // The value is built from the page that has just gone, 1100010 for page 1. Its waiting
        // reward brings that page back beside the current one.
        server.Change(player, call => call.Goals.Did(Goal.EventStage, 1100000 + 10 * before[0], times: 3));
        Assert.Equal([1, 2, 3, 4], Pages());
    }

    [Fact]
    public void AClaimDoesNotAnnounceOtherReadyGoalsAgain()
    {
        server.Change(player, call => call.Goals.Did(Goal.Reinforce, times: 50));
        player.Ask<AchieveListRes>(new AchieveListReq());
        // Fifty reinforcements can make several goals ready, yet the answer may list only the
        // claimed one and 3031.
        Assert.Equal([3030, 3031], Claim(3030).listAchieveInfo.Select(goal => goal.achieveId));
    }
}
