/*
 * Turns a fixed weekly table into the world events that run on one given day. The query picks the
 * rows whose weekday matches and gives each a window of one day, and no state changes between
 * calls. Boosts puts the result after its own shop event and looks up discounts in the joined
 * list.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The world events of the week: on most days something about growth or orbs is cheaper, or goes better.</summary>
static class WorldEventCalendar
{
    // Rows of the image table.
    const int ReinforceIcon = 60501017;
    const int StarIcon = 60501015;
    const int AwakeningIcon = 60501018;
    const int OrbIcon = 60501013;
    const int BookIcon = 60501019;

    /// <param name="Name">Text of the name; the effect's text follows it.</param>
    sealed record Entry(DayOfWeek Day, eWorldEvent Kind, byte Percent, int Icon, int Name);

    /// <summary>
    /// A day may have two rows, as Tuesday, or none, as Saturday, which then yields no events. Each
    /// Name also claims the next id: Monday's 1600000150 takes 1600000151 for the effect.
    /// </summary>
    static readonly Entry[] Week =
    [
        new(DayOfWeek.Monday, eWorldEvent.REDUCE_GOLD_UNIT_POWERUP, 20, ReinforceIcon, 1600000150),
        new(DayOfWeek.Tuesday, eWorldEvent.INCREASE_GOOD_RATE_UNIT_POWERUP, 10, BookIcon, 1600000160),
        new(DayOfWeek.Tuesday, eWorldEvent.INCREASE_GREATE_RATE_UNIT_POWERUP, 5, StarIcon, 1600000170),
        new(DayOfWeek.Wednesday, eWorldEvent.REDUCE_GOLD_UNIT_EVOLVE, 10, StarIcon, 1600000180),
        new(DayOfWeek.Thursday, eWorldEvent.REDUCE_GOLD_UNIT_AWAKEN, 10, AwakeningIcon, 1600000190),
        new(DayOfWeek.Friday, eWorldEvent.REDUCE_GOLD_ORB_POWERUP, 20, OrbIcon, 1600000200),
        new(DayOfWeek.Friday, eWorldEvent.INCREASE_RATE_ORB_POWERUP, 10, StarIcon, 1600000210),
        new(DayOfWeek.Sunday, eWorldEvent.REDUCE_GOLD_ORB_UNEQUIP, 50, OrbIcon, 1600000220),
    ];

    /// <summary>
    /// The window starts at the very time passed in, so pass midnight, as Boosts does.
    /// </summary>
    public static IEnumerable<_WORLD_EVENT> On(DateTime day) =>
        Week.Where(entry => entry.Day == day.DayOfWeek)
            .Select(entry => new _WORLD_EVENT
            {
                EventID = entry.Kind,
                ValuePer = entry.Percent,
                BeginDateTime = day,
                EndDateTime = day.AddDays(1),
                IconID = entry.Icon,
                NameID = entry.Name,
                StringID = entry.Name + 1,
            });
}
