/*
 * Walks through what the server offers and looks up each id it names in the game's tables. Most
 * tests ask as a logged-in player and pass the answers to `Has`, for pictures and texts, or
 * `Exists`, for goods. Where offers may depend on the date, the test moves the server's clock a
 * day at a time and asks again. The others compare tables with an enumeration, with gifts actually
 * given, or within themselves.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>What the server names by itself has to be in the tables that the client reads.</summary>
public sealed class TableTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player player;

    public TableTests() => player = server.LogIn();

    UGameTableManager Tables => server.Game.Tables;

    public void Dispose() => server.Dispose();

    [Fact]
    public void GoalsHaveTheNamesOfTheirConditions()
    {
        // Only underscores are removed here and only the goal's name is lowered, so a row
        // `7;win_battle` would match `WinBattle = 7`. The names in the file must be in lower case
        // already.
        var conditions = File.ReadLines(Checkout.Path("content/tables/conditions.csv"))
            .Skip(1)
            .Select(line => line.Split(';'))
            .Select(cells => $"{cells[0]} {cells[1].Replace("_", "")}");
        // `Enum.GetValues` sorts by number and `Assert.Equal` compares in order, so the rows must
        // ascend too. A goal without a row fails as much as a row without a goal.
        Assert.Equal(conditions, Enum.GetValues<Goal>().Select(goal => $"{(int)goal} {goal.ToString().ToLowerInvariant()}"));
    }

    [Fact]
    public void OffersHaveTextsPicturesAndContents()
    {
        foreach (var offer in player.Ask<SummonListRes>(new SummonListReq()).listSummon)
            Has(offer.iconId, offer.uiString, offer.explainStringId);
        foreach (var category in (eShopCateType[])[eShopCateType.NORMAL, eShopCateType.COSTUME])
        {
            var shop = player.Ask<ShopGoodsRes>(new ShopGoodsReq { ShopCateType = category });
            foreach (var goods in shop.Goods)
                Has(goods.IconId, goods.StringId, goods.DetailStringId);
            foreach (var page in shop.GoodsCate)
                Has(0, page.StringId);
            // Entries with item 0 name no item and are skipped.
            foreach (var item in shop.GoodsItem.Where(item => item.ItemId != 0))
                Exists(item.eTableType, item.ItemId);
        }
        // Seven days in a row meet each weekday once.
        for (var day = 0; day < 7; day++)
        {
            var boosts = player.Ask<BoostRes>(new BoostReq());
            foreach (var boost in boosts.ActiveBoost.Concat(boosts.ActiveBuffNation))
                Has(boost.IconID, boost.NameID, boost.StringID);
            foreach (var running in boosts.ActiveWorldEvent)
                Has(running.IconID, running.NameID, running.StringID);
            // Only the first content of each attendance list is looked up, so a list without
            // contents throws and fails the test too.
            foreach (var days in player.Ask<AttendanceInfoRes>(new AttendanceInfoReq()).listAttendanceInfo)
                Has(0, days.TitleId, days.ContentIds[0]);
            foreach (var open in player.Ask<DynamicStageRes>(new DynamicStageReq()).DynamicStage)
                Assert.NotNull(Tables.GetStageGroupTable(open.StageGroupID));
            server.Clock.Now = server.Clock.Now.AddDays(1);
        }
    }

    [Fact]
    public void TimeShopsSellWhatThereIs()
    {
        for (var time = 0; time < 60; time++)
        {
            foreach (var goods in player.Ask<TimeShopGoodsRes>(new TimeShopGoodsReq()).TimeShop.SelectMany(shop => shop.Goods))
            {
                Has(0, goods.nNameStringId);
                Exists(goods.nItemType, goods.nItemId);
            }
            // The clock moves after the day's checks, so the first round sees the day of the login
            // and the last one 59 days later.
            server.Clock.Now = server.Clock.Now.AddDays(1);
        }
    }

    /// <summary>The war's page names the content of each league's chests.</summary>
    [Fact]
    public void EveryLeaguesWarChestsHoldWhatTheirRowsSay() =>
        server.Change(
            player,
            call =>
            {
                foreach (var league in Tables.GetDominionLeagueTableList())
                foreach (var id in (int[])[league.reward_win_chest_id, league.reward_draw_chest_id, league.reward_lose_chest_id])
                {
                    var chest = Tables.GetChestInfoTable(id)!;
                    // A chest's amount may vary between its bounds, both of which are allowed, so
                    // each is given five times. This samples the range and does not prove that the
                    // bounds are reached.
                    for (var n = 0; n < 5; n++)
                        Assert.InRange(
                            call.Gifts.Give(eTableType.ITEM, chest.item_id, 1)[0].ItemQty,
                            chest.wealth_min,
                            chest.wealth_max
                        );
                }
            }
        );

    /// <summary>A floor names one amount of gold for each repeat.</summary>
    [Fact]
    public void TheTowersGoldIsNoMatterOfLuck() =>
        Assert.All(
            Tables.GetStageAttributeTableList().Where(stage => (eStageType)stage.stage_type == eStageType.InfinityTower),
            floor => Assert.Equal(floor.gold_max, floor.gold_min)
        );

    /// <param name="icon">0 when the client shows none.</param>
    void Has(int icon, params int[] texts)
    {
        // Only a picture may be 0. Text ids have no such exception, so callers must leave out
        // those that are not meant to be shown.
        Assert.True(icon == 0 || Tables.GetGameImgTable(icon) is not null, $"no picture {icon}");
        Assert.All(texts, text => Assert.True(Tables.GetGameStringTableText(text) != "", $"no text {text}"));
    }

    /// <summary>
    /// Types other than units and orbs are looked up among the items. A type with a table of its
    /// own needs its own arm, or its ids are checked against the wrong table.
    /// </summary>
    void Exists(eTableType table, int id) =>
        Assert.True(
            table switch
            {
                eTableType.UNIT => Tables.GetUnitTable(id) is not null,
                eTableType.ORB => Tables.GetOrbTable(id) is not null,
                _ => Tables.GetItemTable(id) is not null,
            },
            $"no {table} {id}"
        );
}
