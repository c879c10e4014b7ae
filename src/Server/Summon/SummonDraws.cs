/*
 * Draws heroes for an offer in two steps, first a grade by the offer's odds, then a hero of that
 * grade, for real summons and for an endless preview alike.
 */
namespace Kestrin.Server;

/// <summary>Who hears the horn.</summary>
public static class SummonDraws
{
    /// <summary>Draws of an offer without end. Nothing is paid or given.</summary>
    public static IEnumerable<int> Heroes(Call call, int offerId)
    {
        var offer = Offer.All.First(offer => offer.Id == offerId);
        // Index 0 fills the gap so that an index equals its grade; the lists are built once, ahead
        // of the endless loop.
        var pools = Enumerable.Range(0, offer.Odds.Length + 1).Select(grade => SummonPool.Heroes(call.Tables, grade)).ToList();
        while (true)
            yield return Hero(call, offer, 1, grade => pools[grade]);
    }

    internal static int Hero(Call call, Offer offer, int leastGrade) =>
        Hero(call, offer, leastGrade, grade => SummonPool.Heroes(call.Tables, grade));

    static int Hero(Call call, Offer offer, int leastGrade, Func<int, List<int>> pool)
    {
        var grade = call.Draw(
            [.. Enumerable.Range(1, offer.Odds.Length)],
            grade => grade < leastGrade ? 0 : offer.Odds[grade - 1]
        );
        // The event hero competes within its own grade, so the grade's odds stay as they are.
        if (offer.Event is { } week && call.Tables.GetUnitTable(week.Hero)?.grade == grade && call.Chance(0.5))
            return week.Hero;
        return call.Draw(pool(grade), _ => 1);
    }
}
