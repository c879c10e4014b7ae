using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// What changes prices, chances and yields for a player right now: the week's calendar and the skills of the player's guild.
/// </summary>
public sealed class Boosts
{
    const int DailyTheme = 1;
    const byte StudyPer = 30;
    const byte PaydayPer = 30;
    const byte RealmPer = 10;
    const byte LuggagePer = 25;
    const int Realms = 5;

    public Boosts(Call call)
    {
        var today = call.Now.Date;
        var monday = Tally.Week(call.Now);
        // The ruby shop is open all year.
        WorldEvents =
        [
            new()
            {
                EventID = eWorldEvent.OPEN_RUBY_STORE,
                BeginDateTime = today,
                EndDateTime = today.AddYears(1),
                IconID = 16022,
                NameID = 1600000140,
                StringID = 1600000141,
            },
            .. WorldEventCalendar.On(today),
        ];
        if (today.DayOfWeek == DayOfWeek.Tuesday)
            Running.Add(
                Boost(new _BOOST(), eBoostOption.INCREASE_EXP_PER_UNIT_CLEAR_STAGE, StudyPer, today, 1, 60501015, 1600000010)
            );
        if (today.DayOfWeek == DayOfWeek.Saturday)
            Running.Add(Boost(new _BOOST(), eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE, PaydayPer, today, 1, 16023, 1600000020));
        if (today.DayOfWeek == DayOfWeek.Sunday)
            StageEvents.Add(
                new()
                {
                    StageThemeID = DailyTheme,
                    ReduceStaminaPer = LuggagePer,
                    BeginDateTime = today,
                    EndDateTime = today.AddDays(1),
                }
            );
        var realm = (byte)(monday.Subtract(DateTime.UnixEpoch).Days / 7 % Realms + 1);
        RealmOfTheWeek =
        [
            Boost(new _BUFF_NATION { BuffNation = realm }, eBoostOption.NONE, RealmPer, monday, 7, 60501015, 1600000040),
        ];
        GuildBonuses = call.Info.GuildNo == 0 ? [] : call.Store.Open(call.Info.GuildNo).Get<GuildSkills>().Open;
    }

    public List<_BOOST> Running { get; } = [];
    public List<_BUFF_NATION> RealmOfTheWeek { get; }
    public List<_WORLD_EVENT> WorldEvents { get; }
    public List<_STAGE_EVENT> StageEvents { get; } = [];
    public List<_GUILD_BONUS> GuildBonuses { get; }

    /// <summary>A price with its discounts.</summary>
    public int Price(int price, eGuildBonus bonus, eWorldEvent sale = eWorldEvent.NONE)
    {
        var discount = (sale == eWorldEvent.NONE ? 0 : Event(sale)) + Guild(bonus);
        return PriceRules.Discounted(price, discount);
    }

    /// <summary>The stamina that a stage costs after discounts.</summary>
    public int Stamina(int theme, int stamina) => PriceRules.Discounted(stamina, StaminaRules.StageDiscount(StageEvents, theme));

    public float Event(eWorldEvent kind) => PriceRules.EventShare(WorldEvents, kind);

    /// <summary>What a boost adds to a stage's yield, as a share of 1.</summary>
    public float Yield(eBoostOption kind) =>
        Running.Where(running => running.OptionType == kind).Sum(running => running.OptionValuePer * 0.01f);

    public float Guild(eGuildBonus kind) => PriceRules.GuildShare(GuildBonuses, kind);

    /// <param name="name">Text of the name; the effect's text follows it.</param>
    static T Boost<T>(T boost, eBoostOption kind, byte percent, DateTime begin, int days, int icon, int name)
        where T : _BOOST
    {
        boost.OptionType = kind;
        boost.OptionValuePer = percent;
        boost.BeginDateTime = begin;
        boost.EndDateTime = begin.AddDays(days);
        boost.IconID = icon;
        boost.NameID = name;
        boost.StringID = name + 1;
        return boost;
    }
}

/// <summary>A guild's skills, kept under its number.</summary>
[Stored("GuildSkills")]
public sealed class GuildSkills
{
    public List<_GUILD_BONUS> Open { get; set; } = [];

    /// <summary>Whether the row is one level above what the guild knows of its kind.</summary>
    public bool IsNext(Call call, UTable_GuildBonus row) =>
        row.skill_lv - 1
        == Open.Where(bonus => (int)bonus.BonusType == row.skill_type)
            .Select(bonus => call.Tables.GetGuildBonusTable(bonus.BonusId)!.skill_lv)
            .DefaultIfEmpty()
            .Max();

    /// <summary>The asking player's guild pays.</summary>
    public void Learn(Call call, UTable_GuildBonus row)
    {
        call.Purse.Pay(eShopPriceType.GUILD_POINT, row.upgrade_cost, ResultCode.eGUILD_NOT_ENOUGH_GUILD_POINT);
        Add(row);
    }

    public void Add(UTable_GuildBonus row)
    {
        Open.Add(
            new _GUILD_BONUS
            {
                BonusId = row.id,
                BonusType = (eGuildBonus)row.skill_type,
                BonusPer = row.skill_value,
            }
        );
    }
}
