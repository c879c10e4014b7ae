/*
 * Hands experience to LevelRules together with the shared Tables, so that callers needn't supply
 * them; for a hero the grade goes along too.
 */
using Kestrin.Data;

namespace Kestrin.Client;

/// <summary><see cref="LevelRules"/> with the game's tables.</summary>
public static partial class UGameStatices
{
    public static (int Level, int Exp, float Percent) CalculUnitLevel(int exp, int grade) =>
        LevelRules.OfHero(Tables, exp, grade);

    public static (int Level, int Exp, float Percent) CalculUserLevel(int exp) => LevelRules.OfAccount(Tables, exp);

    public static (int Level, int Exp, float Percent) CalculGuildLevel(int exp) => LevelRules.OfGuild(Tables, exp);
}
