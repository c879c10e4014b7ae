using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class GuideMissionTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player player;

    public GuideMissionTests() => player = server.LogIn();

    public void Dispose() => server.Dispose();

    _ACHIEVE_INFO Current() => player.Ask<GuideAchieveRes>(new GuideAchieveReq()).GuideAchieveList[^1];

    AchieveRewardRes Claim(int id) => player.Ask<AchieveRewardRes>(new AchieveRewardReq { listTableId = [id] });

    [Fact]
    public void AllFifteenChaptersCanBeFinished()
    {
        foreach (
            var row in server.Game.Tables.GetAchieveTableList().Where(row => row.achieve_group_id == (int)eAchieveGroupType.GUIDE)
        )
        {
            Assert.Equal(row.id, Current().achieveId);
            Do(row);
            Claim(row.id);
        }
        Assert.Equal((30105, (byte)eAchieveType.ACHIEVE_TYPE_CLEAR), (Current().achieveId, Current().progressType));
    }

    /// <summary>What follows from the account or from other goals is brought about; for the rest the deed is counted.</summary>
    void Do(UTable_Achieve row)
    {
        switch ((Goal)row.achieve_condition_type)
        {
            case Goal.WithLast:
                break;
            case Goal.JoinGuild:
                server.Change(player, call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now));
                break;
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
                        Assert.Equal(
                            4,
                            call.Info._listOrbInfo.DistinctBy(orb => call.Tables.GetOrbTable(orb.OrbID)!.slot).Count()
                        );
                        call.Info._listOrbInfo.ForEach(orb => orb.UnitNo = call.Info._listUnitInfo[0]._nUnitNo);
                    }
                );
                break;
            case Goal.AllOfGroup:
                var group = server
                    .Game.Tables.GetAchieveTableList()
                    .Where(other => other.achieve_group_id == row.achieve_condition_value);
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

    [Fact]
    public void AClaimDoesNotAnnounceOtherReadyGoalsAgain()
    {
        server.Change(player, call => call.Goals.Did(Goal.Reinforce, times: 50));
        player.Ask<AchieveListRes>(new AchieveListReq());
        Assert.Equal([3030, 3031], Claim(3030).listAchieveInfo.Select(goal => goal.achieveId));
    }
}
