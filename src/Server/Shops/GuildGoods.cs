/*
 * Keeps the fixed stock of the guild's shop and the rules that go with it. ShopOperations asks
 * Shelf for copies priced for the caller, sends Limits to the client, calls Check before a
 * purchase and then OpenDoor or Rename for the two goods that act on the guild itself. Paying,
 * testing the waits and counting purchases stay with ShopOperations, so nothing here takes points.
 * OpenDoor and Rename test no position themselves and count on Check having run first.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What a guild's shop sells: for the points of the guild, for a member's own, and for those of the territory war.</summary>
static class GuildGoods
{
    /// <summary>
    /// ShopOperations.Buy uses this number and the next as case labels, so both must stay
    /// constants. Find there takes the first goods with a number, so it must not occur on another
    /// shelf.
    /// </summary>
    public const int SecretDoor = 6101;
    public const int NewName = 6103;

    /// <summary>
    /// Goes with a Rest: this only fills Condition, while the wait itself is reckoned from Rest, so
    /// set or remove both together.
    /// </summary>
    const int EverySoOften = 2000022780;
    const int MasterOnly = 2000022600;
    const int OfficersOnly = 2000022610;

    static readonly TimeSpan Day = TimeSpan.FromDays(1);
    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    /// <summary>
    /// The first two have no Content because Buy handles them by number. The others go out by mail
    /// from their Content, so new goods of that kind need only an entry here.
    /// </summary>
    static readonly Goods[] All =
    [
        new(SecretDoor, ShopPage.Guild, 2000022620, 2000022630, 40000100, (eShopPriceType.GUILD_POINT, 800))
        {
            Buyer = eGuildPosition.DeputyMaster,
            Condition = OfficersOnly,
        },
        new(NewName, ShopPage.Guild, 1900061030, 1900061031, 60501014, (eShopPriceType.GUILD_POINT, 2000))
        {
            Buyer = eGuildPosition.Master,
            Condition = MasterOnly,
        },
        new(6104, ShopPage.Guild, 2000022640, 2000022650, 40000035, (eShopPriceType.GUILD_MEMBER_POINT, 60))
        {
            Content = [(eTableType.ITEM, Items.Stamina, 60)],
            Rest = Day,
            Condition = EverySoOften,
        },
        new(6105, ShopPage.Guild, 2000022660, 2000022670, 40000030, (eShopPriceType.GUILD_MEMBER_POINT, 50))
        {
            Content = [(eTableType.ITEM, Items.Gold, 20_000)],
            Rest = Day,
            Condition = EverySoOften,
        },
        new(6106, ShopPage.Guild, 400000090, 2000022680, 40000009, (eShopPriceType.GUILD_MEMBER_POINT, 40))
        {
            Content = [(eTableType.ITEM, 9, 2)],
        },
        new(6107, ShopPage.Guild, 400000690, 2000022690, 40000069, (eShopPriceType.GUILD_MEMBER_POINT, 80))
        {
            Content = [(eTableType.ITEM, Items.OptionTicket, 1)],
        },
        new(6108, ShopPage.Guild, 400000010, 2000022790, 40000001, (eShopPriceType.GUILD_MEMBER_POINT, 50))
        {
            Content = [(eTableType.ITEM, Items.SummonTicket, 1)],
        },
        new(6109, ShopPage.Guild, 400000020, 2000022800, 40000002, (eShopPriceType.DOMINION_POINT, 150))
        {
            Content = [(eTableType.ITEM, Items.HighSummonTicket, 1)],
            Rest = Day,
            Condition = EverySoOften,
        },
        new(6110, ShopPage.Guild, 400000280, 2000022810, 40000028, (eShopPriceType.DOMINION_POINT, 400))
        {
            Content = [(eTableType.ITEM, Items.RainbowStone, 1)],
            Rest = Week,
            Condition = EverySoOften,
        },
    ];

    /// <summary>At the price of the asking player's guild.</summary>
    public static List<Goods> Shelf(Call call) =>
        [
            .. All.Select(goods =>
                goods with
                {
                    Price =
                    [
                        .. goods.Price.Select(price =>
                            (price.Kind, call.Boosts.Price(price.Amount, eGuildBonus.DISCOUNT_GUILD_SHOP_GOODS))
                        ),
                    ],
                    // The shop's cells hold an icon for each of them.
                    IconName = $"GuildShop{goods.Id}",
                }
            ),
        ];

    /// <summary>Waits and positions as the client reads them.</summary>
    public static IEnumerable<_GOODS_LIMIT> Limits(Goods goods)
    {
        const byte wait = 1,
            position = 2;
        // The wait goes out in whole seconds: a Day is 86,400 and a Week 604,800. Goods with
        // neither a Rest nor a Buyer yield no record at all.
        if (goods.Rest > TimeSpan.Zero)
            yield return new _GOODS_LIMIT
            {
                GoodsId = goods.Id,
                LimitType = wait,
                LimitTypeValue = (int)goods.Rest.TotalSeconds,
            };
        // SecretDoor is sent as 2 and NewName as 3. This only informs the client; Check is what
        // holds a buyer to the position.
        if (goods.Buyer != eGuildPosition.None)
            yield return new _GOODS_LIMIT
            {
                GoodsId = goods.Id,
                LimitType = position,
                LimitTypeValue = goods.Buyer == eGuildPosition.Master ? 3 : 2,
            };
    }

    /// <summary>
    /// Goods without a Buyer are open to any member, so None falls through both branches. Another
    /// position would need its own branch here and its own value in Limits.
    /// </summary>
    public static void Check(Call call, Goods goods)
    {
        var guild = Guild.Of(call);
        if (goods.Buyer == eGuildPosition.Master)
            guild.Require(call, eGuildPosition.Master);
        else if (goods.Buyer == eGuildPosition.DeputyMaster)
            guild.RequireOfficer(call);
    }

    /// <summary>The stage behind the door is open for every member for a while.</summary>
    public static int OpenDoor(Call call)
    {
        var guild = Guild.Of(call);
        var opened = SecretStageOperations.OpenForGuild(call, guild.Info);
        // Comes after the opening because the notice carries the stage group that the opening
        // chose.
        guild.Announce(call, GuildNotice.SecretStage, opened.StageGroupId);
        return opened.StageGroupId;
    }

    public static void Rename(Call call, string name)
    {
        GuildOperations.CheckName(call, name);
        // The name stands in two places, the guild's Info and the world's Names under the guild's
        // number. Both are set in one statement, after the check, so that they stay equal.
        call.Store.World.Get<Guilds>().Names[call.Info.GuildNo] = Guild.Of(call).Info.Name = name;
    }
}
