/*
 * Reports attacks, guard changes, stamina purchases and hero releases on the field to the game
 * log. Guild, map key and team are read from shared war and account data at the moment of the
 * call. Callers note the balance before the action and pass it in, while the methods read the
 * present one, so a report must run after the balance has changed.
 */
using Kestrin.Data;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>The game events of the field.</summary>
static class WarReports
{
    /// <summary>
    /// Without guild info the reports still go out, with an empty name and number 0.
    /// </summary>
    static string GuildName => War.playerGuildInfo?.GuildName ?? "";
    static long GuildNo => War.playerGuildInfo?.GuildNo ?? 0;
    static string Country => HVSDKController.Instance.GetCountryCodeFromSession();
    static TeamReport Team => new(Account.CurrGuildDominionTeamData);

    static string Place(GUILD_DOMINATION_MAP tile) => $"{tile.TileId},{tile.X},{tile.Y}";

    /// <summary>
    /// The cost is what was there before minus what is left: 30 before and 25 now are logged as 5,
    /// 30, 25.
    /// </summary>
    public static void Attack(GuildDominationBattleStartRes start, UTable_DominionTile row, int staminaBefore)
    {
        var team = Team;
        KestrinLogAPI.DominionAttack(
            GuildName,
            GuildNo,
            War.mapKey,
            row.map_id,
            Place(start.TargetMap),
            staminaBefore - Stamina,
            staminaBefore,
            Stamina,
            team.Info,
            team.Attack,
            team.Health,
            team.Armor,
            team.Average(hero => hero.strengthPower),
            team.Average(hero => hero.health),
            team.Average(hero => hero.defencePower),
            team.Power,
            start.BattleToken
        );
    }

    /// <summary>
    /// The caller chooses the log event by passing it in, so different guard changes share this one
    /// list of arguments.
    /// </summary>
    public static void Guard(LogEvent change, GUILD_DOMINATION_MAP tile, int teamNumber) =>
        change(GuildName, GuildNo, War.mapKey, Place(tile), teamNumber, Team.Info);

    /// <summary>
    /// Rubies are logged as before minus now and stamina as now minus before, so a purchase gives
    /// two positive numbers.
    /// </summary>
    public static void StaminaBought(int rubiesBefore, int staminaBefore)
    {
        KestrinLogAPI.DominionBuyStamina(
            Country,
            GuildName,
            GuildNo,
            War.mapKey,
            rubiesBefore - Rubies,
            rubiesBefore,
            Rubies,
            Stamina - staminaBefore,
            staminaBefore,
            Stamina
        );
        AccountReports.Rubies();
    }

    public static void HeroReleased(UNetworkUnitData? hero, int rubiesBefore)
    {
        // A hero with table id 1001, grade 5 and level 40 becomes "1001-5-40"; null gives an empty
        // text.
        var who = hero == null ? "" : $"{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}";
        KestrinLogAPI.DominionBuyUnitRelease(
            Country,
            GuildName,
            GuildNo,
            War.mapKey,
            who,
            rubiesBefore - Rubies,
            rubiesBefore,
            Rubies
        );
        AccountReports.Rubies();
    }
}
