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
        var conditions = File.ReadLines(Checkout.Path("content/tables/conditions.csv"))
            .Skip(1)
            .Select(line => line.Split(';'))
            .Select(cells => $"{cells[0]} {cells[1].Replace("_", "")}");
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
            foreach (var item in shop.GoodsItem.Where(item => item.ItemId != 0))
                Exists(item.eTableType, item.ItemId);
        }
        for (var day = 0; day < 7; day++)
        {
            var boosts = player.Ask<BoostRes>(new BoostReq());
            foreach (var boost in boosts.ActiveBoost.Concat(boosts.ActiveBuffNation))
                Has(boost.IconID, boost.NameID, boost.StringID);
            foreach (var running in boosts.ActiveWorldEvent)
                Has(running.IconID, running.NameID, running.StringID);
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
            server.Clock.Now = server.Clock.Now.AddDays(1);
        }
    }

    /// <param name="icon">0 when the client shows none.</param>
    void Has(int icon, params int[] texts)
    {
        Assert.True(icon == 0 || Tables.GetGameImgTable(icon) is not null, $"no picture {icon}");
        Assert.All(texts, text => Assert.True(Tables.GetGameStringTableText(text) != "", $"no text {text}"));
    }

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
