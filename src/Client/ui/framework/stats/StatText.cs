using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A value of a hero as the stat sheet writes it, and what equipment adds to it, which may be nothing.</summary>
public readonly record struct StatText(string Value, string Added = "")
{
    static readonly string Gain = Palette.Gain.Code,
        Red = Palette.Warning.Code;

    /// <summary>Points.</summary>
    public static StatText Whole(int own, float bonus)
    {
        var added = MathF.Round(bonus);
        return new($"{own + added:N0}", Change(added, $"{added:N0}"));
    }

    public static StatText Percent(float own, float bonus) => new($"{own + bonus:N1}%", Change(bonus, $"{bonus:N1}%"));

    static string Change(float change, string text) =>
        change switch
        {
            > 0 => $"{Gain}(+{text})[-]",
            < 0 => $"{Red}({text})[-]",
            _ => "",
        };

    /// <summary>All of it comes from equipment.</summary>
    public static StatText Bonus(float bonus) => new($"{bonus:N1}%", bonus == 0 ? "" : $"{Gain}({bonus:N1}%)[-]");

    /// <summary>Counts up to a limit, and is red beyond; in brackets stands what equipment would give.</summary>
    public static StatText Limited(float bonus, float limit) =>
        bonus > limit ? Bonus(bonus) with { Value = $"{Red}{limit:N1}%[-]" } : Bonus(bonus);

    /// <summary>A chance, which can't be more than certain.</summary>
    /// <param name="showsExcess">In brackets stands all that equipment gives.</param>
    public static StatText Chance(float bonus, bool showsExcess) =>
        bonus < 100 ? Bonus(bonus) : new($"{Red}100%[-]", showsExcess ? Bonus(bonus).Added : $"{Gain}(100%)[-]");
}
