using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Events and guild bonuses that change prices, chances and yields for a player right now.</summary>
public sealed class Boosts(Call call)
{
    /// <summary>World events of the present. The ruby shop is always open.</summary>
    public List<_WORLD_EVENT> WorldEvents { get; } =
    [
        new()
        {
            EventID = eWorldEvent.OPEN_RUBY_STORE, BeginDateTime = call.Now.Date, EndDateTime = call.Now.Date.AddYears(1),
        },
    ];

    /// <summary>Skills that the player's guild has opened.</summary>
    public List<_GUILD_BONUS> GuildBonuses { get; } =
        call.Info.GuildNo == 0 ? [] : call.Store.Open(call.Info.GuildNo).Get<GuildSkills>().Open;

    /// <summary>A price with its discounts, to the last coin as the client shows it.</summary>
    public int Price(int price, eGuildBonus bonus, eWorldEvent sale = eWorldEvent.NONE)
    {
        var discount = (sale == eWorldEvent.NONE ? 0 : Event(sale)) + Guild(bonus);
        return price - (int)MathF.Floor(discount * price);
    }

    /// <summary>Events of one kind add up, as a share of 1.</summary>
    public float Event(eWorldEvent kind) => WorldEvents.Where(running => running.EventID == kind).Sum(running => running.ValuePer * 0.01f);

    /// <summary>Of several bonuses of one kind the largest counts, as a share of 1.</summary>
    public float Guild(eGuildBonus kind) =>
        GuildBonuses.Where(bonus => bonus.BonusType == kind).Select(bonus => bonus.BonusPer * 0.01f).DefaultIfEmpty().Max();
}

/// <summary>What a guild has learnt, kept under its number.</summary>
public sealed class GuildSkills
{
    public List<_GUILD_BONUS> Open { get; set; } = [];
}
