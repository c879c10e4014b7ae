/*
 * Tests two sets of rules on small inputs: the order of adventure stages and the price after
 * discounts. The first builds a table of realms whose rows stand out of order and follows their
 * links. The second adds the shares of events and guild bonuses and passes the sum to
 * PriceRules.Discounted.
 */
namespace Kestrin.Data.Tests;

public sealed class RulesTests
{
    /// <summary>A realm may get a tenth stage, and its row may stand anywhere.</summary>
    [Fact]
    public void TheAdventureGoesFromRealmToRealmAsTheTableOpensThem()
    {
        var tables = Edited.With(
            "CSVTable/thema_group",
            Realm(type: 1, id: 10001, after: 20000, 10111),
            Realm(type: 1, id: 20000, after: 10000, 20011, 20021),
            Realm(type: 2, id: 1000, after: 0, 1001),
            Realm(type: 1, id: 10000, after: 0, 10011, 10091, 10101),
            Realm(type: 1, id: 10003, after: 99991, 10311)
        );
        // The way starts at the realm after 0 and follows the links: 10000, 20000, 10001. Type 2
        // is left out, and 10003 is never reached because no realm 99991 exists.
        Assert.Equal([10011, 10091, 10101, 20011, 20021, 10111], AdventureRules.Stages(tables));
        // Steps count from 1, so 20011 comes fourth; 0 means the stage isn't on the way.
        Assert.Equal((4, 0), (AdventureRules.StepOf(tables, 20011), AdventureRules.StepOf(tables, 10311)));

        // Pads the stages with zeros to 15 slots, so a realm can have 15 at most.
        static string Realm(int type, int id, int after, params int[] stages) =>
            $"{id};default;{type};0;0;{stages.Length};0;{after};0;{string.Join(';', stages.Concat(new int[15 - stages.Length]))}";
    }

    /// <summary>
    /// Events add up (10 + 20 takes 30 % off), but of the guild bonuses 25 and 50 only 50 counts. A
    /// price of 2.5 becomes 3, and 160 % off stops at 0.
    /// </summary>
    [Theory]
    [InlineData(3000, new byte[] { 10 }, new byte[] { 5 }, 2550)]
    [InlineData(3000, new byte[] { 10, 20 }, new byte[] { }, 2100)]
    [InlineData(3000, new byte[] { }, new byte[] { 25, 50 }, 1500)]
    [InlineData(5, new byte[] { 50 }, new byte[] { }, 3)]
    [InlineData(100, new byte[] { 80, 80 }, new byte[] { }, 0)]
    public void EventsAddUpAndTheBestGuildBonusCounts(int price, byte[] events, byte[] bonuses, int expected)
    {
        const eWorldEvent Sale = eWorldEvent.REDUCE_GOLD_UNIT_POWERUP;
        const eGuildBonus Bonus = eGuildBonus.UNIT_REINFORCE_COST_DOWN;
        // Runs in each case and must not change the price, as its id differs from the one asked
        // for.
        var otherEvent = new _WORLD_EVENT { EventID = eWorldEvent.REDUCE_GOLD_UNIT_EVOLVE, ValuePer = 40 };
        var running = events.Select(percent => new _WORLD_EVENT { EventID = Sale, ValuePer = percent }).Append(otherEvent);
        var learnt = bonuses.Select(percent => new _GUILD_BONUS { BonusType = Bonus, BonusPer = percent });
        var discount = PriceRules.EventShare(running, Sale) + PriceRules.GuildShare(learnt, Bonus);
        Assert.Equal(expected, PriceRules.Discounted(price, discount));
    }
}
