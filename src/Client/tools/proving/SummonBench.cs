/*
 * Feeds the summon cinematic and the ruby shop with results made here, so no summon or shop
 * request is sent from this code. Heroes are picked from the unit table by grade, orbs and
 * materials go through ShowItem as a ready answer, and the shop gets its goods as if the server
 * had replied.
 */
using Kestrin.Client.Summon;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>Presents heroes of chosen grades as a summon does, without drawing any, and rubies for money, which nobody sells.</summary>
public sealed class SummonBench : Component
{
    /// <param name="grades">A digit for each hero.</param>
    public void Show(string grades)
    {
        var summonable = Tables.GetUnitTableList().FindAll(unit => unit.id < 800 && unit.ultimate < 2);
        var heroes = new List<int>();
        foreach (var grade in grades)
        {
            var suitable = summonable.FindAll(unit => unit.grade == grade - '0');
            // The count of heroes so far picks the row, so repeated grades vary: with three
            // suitable units, "5535" takes rows 0, 1 and 0 for its fives. A grade without suitable
            // units divides by zero.
            heroes.Add(suitable[heroes.Count % suitable.Count].id);
        }
        SummonCinematic.Show(SUMMON_TYPE.Default, heroes, SceneName.HeroSummon);
    }

    /// <summary>
    /// Without any orb in the account the number is 0.
    /// </summary>
    public void ShowOrb() => ShowItem(eSummonCate.Orb, Player.netPlayerData.orbDatas.Keys.FirstOrDefault());

    public void ShowMaterial() => ShowItem(eSummonCate.Material, (int)EMaterial.HighQ_Crystal);

    static void ShowItem(eSummonCate category, long number) =>
        SummonCinematic.Show(
            SUMMON_TYPE.Default,
            [],
            SceneName.HeroSummon,
            new SummonRes { SummonCate = category, ResultsNo = [number] }
        );

    public void ShowRubies()
    {
        var shop = World.Find<SummonPurchaseCtrl>()!;
        shop.OpenWindow();
        // The goods are handed over out of their order, 3, 1, 2, which shows whether the shop
        // sorts them by OrderNo.
        shop.ResponseStoreInfoSuccess(new ShopGoodsRes { Goods = [Rubies(3), Rubies(1), Rubies(2)] });
    }

    public static _GOODS Rubies(byte order) =>
        new()
        {
            GoodsId = order,
            OrderNo = order,
            StringId = TextKey.Summon,
            DetailStringId = TextKey.Summon,
            Price = [new() { PriceType = eShopPriceType.CASH }],
        };
}
