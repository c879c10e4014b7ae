namespace Kestrin.Data.Tests;

public sealed class RulesTests
{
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
        var otherEvent = new _WORLD_EVENT { EventID = eWorldEvent.REDUCE_GOLD_UNIT_EVOLVE, ValuePer = 40 };
        var running = events.Select(percent => new _WORLD_EVENT { EventID = Sale, ValuePer = percent }).Append(otherEvent);
        var learnt = bonuses.Select(percent => new _GUILD_BONUS { BonusType = Bonus, BonusPer = percent });
        var discount = PriceRules.EventShare(running, Sale) + PriceRules.GuildShare(learnt, Bonus);
        Assert.Equal(expected, PriceRules.Discounted(price, discount));
    }
}
