namespace Kestrin.Data;

/// <summary>What events and guild bonuses take off a price. Amounts are shares: 0.25 for 25 percent.</summary>
public static class PriceRules
{
    /// <summary>World events of one kind add up.</summary>
    /// <param name="running">Those that have not ended.</param>
    public static float EventShare(IEnumerable<_WORLD_EVENT> running, eWorldEvent kind) =>
        running.Where(info => info.EventID == kind).Sum(info => info.ValuePer) / 100f;

    /// <summary>Of a guild's bonuses of one kind the largest counts.</summary>
    public static float GuildShare(IEnumerable<_GUILD_BONUS> bonuses, eGuildBonus kind) =>
        bonuses.Where(info => info.BonusType == kind).Select(info => info.BonusPer).Append(0).Max() / 100f;

    /// <summary>The discount is rounded down, and no price falls below nothing.</summary>
    public static int Discounted(int price, float discount) => Math.Max(0, price - (int)MathF.Floor(discount * price));
}
