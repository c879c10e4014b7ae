/*
 * Checks how achievement progress is stored, counted by the client and turned into marks for
 * rewards that are ready. Progress() builds entries as the server would send them.
 * WebClientMode_AchieveList fills the manager, OnChangeAchieveInfo updates it, and the
 * ClientAchieve methods add what happened in battle. The last test covers the hero book, which is
 * kept on the player itself. Player and manager are reached through a static instance, so the
 * constructor resets it first.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class AchieveTests : WorldTest
{
    // Kills in stages of kind 1: 100, then 1000 once the first is done. A daily one, one of the guild, one of a special league.
    const int Kills = 4010,
        MoreKills = 4011,
        Daily = 1001,
        Guild = 10001,
        League = 22001;

    readonly UAchieveManager manager;

    public AchieveTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
        // Fetched after the reset, so that the tests work on the manager that belongs to the fresh
        // player.
        manager = ULocalPlayer.Instance.achieveManager;
    }

    static _ACHIEVE_INFO Progress(int id, int qty, eAchieveType type = eAchieveType.ACHIEVE_TYPE_PROGRESS) =>
        new()
        {
            achieveId = id,
            qty = qty,
            progressType = (byte)type,
        };

    [Fact]
    public void Battles_count_what_only_the_client_sees()
    {
        // The same id comes twice, and the first entry wins: the quantity is 95, not 40 or the
        // sum.
        ULocalPlayer.Instance.WebClientMode_AchieveList([Progress(Kills, 95), Progress(Kills, 40)], 12);
        Assert.Equal((12, 95), (manager.achieveScore, manager.progressIDToInfo[Kills].qty));
        // MoreKills waits for Kills, so the client must not count towards it yet.
        Assert.DoesNotContain(manager.clientCheckInfos, info => info.achieveId is MoreKills or Daily);

        var changed = new List<_ACHIEVE_INFO>();
        // The result is true only when the goal is reached. Zero kills change nothing, 4 lead to
        // 99, and 10 would lead to 109 but are held at the goal of 100. The two calls that changed
        // something each put the entry into the list, which makes the count of 2.
        Assert.False(manager.ClientAchieve_NormalKillCount(1, 0, changed));
        Assert.False(manager.ClientAchieve_NormalKillCount(1, 4, changed));
        Assert.True(manager.ClientAchieve_NormalKillCount(1, 10, changed));
        var kills = manager.progressIDToInfo[Kills];
        Assert.Equal(
            (100, (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD, 2),
            (kills.qty, kills.progressType, changed.Count(info => info == kills))
        );
    }

    [Fact]
    public void A_goal_that_starts_again_is_counted_from_nothing()
    {
        const int DailyBreaks = 1009;
        ULocalPlayer.Instance.WebClientMode_AchieveList([Progress(DailyBreaks, 3, eAchieveType.ACHIEVE_TYPE_CLEAR)], 0);
        // The new entry has to replace the finished one with its 3. If the old quantity survived,
        // the two breaks that follow would give 5.
        manager.OnChangeAchieveInfo([Progress(DailyBreaks, 0)]);
        manager.ClientAchieve_GuardBreakCount(2, []);
        Assert.Equal(2, manager.progressIDToInfo[DailyBreaks].qty);
    }

    [Fact]
    public void Marks_show_where_a_reward_is_ready()
    {
        // Read from the table, so that goal - 1 stays just short of it whatever the row says.
        var goal = UGameTableManager.Instance.GetAchieveTable(Daily)!.achieve_qty;
        // Nothing here may set a mark: Daily lacks one, and MoreKills has its 1000 while Kills
        // before it isn't done. Two of the four entries are stored; the unknown id isn't among
        // them.
        manager.OnChangeAchieveInfo([
            Progress(Daily, goal - 1),
            Progress(MoreKills, 1000),
            Progress(League, 1),
            Progress(999999, 1),
        ]);
        Assert.Equal((false, 2), (manager.isNoticeLobby, manager.progressIDToInfo.Count));
        // With Kills cleared, the same 1000 for MoreKills now counts as ready. The guild's goal
        // sets its own mark. Kills isn't listed, as its reward has already been taken.
        manager.OnChangeAchieveInfo([
            Progress(Kills, 100, eAchieveType.ACHIEVE_TYPE_CLEAR),
            Progress(MoreKills, 1000),
            Progress(Guild, 1),
        ]);
        Assert.Equal((true, true), (manager.isNoticeLobby, manager.isNoticeLobbyGuild));
        Assert.Equal([MoreKills, Guild], manager.noticeAchieveIDs);
    }

    [Fact]
    public void The_hero_book_lists_a_category_once()
    {
        var player = ULocalPlayer.Instance;
        // Zero, the repeated id and the id without a table row are all dropped, which leaves 121.
        player.AddAchieveHeroBookUnitCategoryIDList([0, 121, 121, 999999]);
        Assert.Equal([121], player.GetAchieveHeroBookUnitCategoryIDList());
        Assert.Equal(
            (true, true, false),
            (
                player.isNoticeAchieveHeroBook,
                player.CheckAchieveHeroCounty((int)ERealmType.Selvas),
                player.CheckAchieveHeroCounty((int)ERealmType.Inua)
            )
        );
        // Locking the only hero of that realm in the list takes away the realm's mark.
        player.lockUnitTableData.Add(121);
        Assert.False(player.CheckAchieveHeroCounty((int)ERealmType.Selvas));
    }
}
