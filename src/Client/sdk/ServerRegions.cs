/*
 * Sorts country codes into four named server regions, and sends the rest to "global". The table is
 * kept as spaced text and turned into a dictionary once.
 */
namespace Kestrin.Client;

/// <summary>Which part of the world plays on which servers.</summary>
public static class ServerRegions
{
    /// <summary>
    /// Must stand above byCountry, since static fields are filled in the order of the text. Where a
    /// list is split over two strings, the space before the break keeps "TW" and "VN" from becoming
    /// one code.
    /// </summary>
    static readonly (string Region, string Countries)[] regions =
    [
        ("korea", "KP KR"),
        (
            "asia",
            "AP AS AU BN CC CK CN CX FJ FM GU HK HM ID JP KH KI LA MH MM MN MO MP MY NC NF NR NU NZ PF PG PH PW SB SG TH TK TL TO TV TW "
                + "VN VU WF WS"
        ),
        (
            "america",
            "A1 A2 AG AI AQ AR AW BB BD BL BM BO BQ BR BS BT BV BZ CA CL CO CR CU CW DM DO EC FK GB GD GF GL GP GS GT HN HT IN IO JM "
                + "KN KY LC LK MF MQ MS MV MX NI NP O1 PA PE PK PM PN PR PY SR SV SX TC TT UM US UY VC VE VG VI"
        ),
        (
            "europe",
            "AD AL AT AX BA BE BG CH CZ DE DK ES EU FI FO FR GG GI GR HR HU IE IM IS IT JE LI LT LU LV MC ME MK MT NL NO PL PT RO RS SE "
                + "SI SJ SK SM VA"
        ),
    ];

    /// <summary>
    /// A code listed twice would make ToDictionary throw, and the class unusable. "KR" gives
    /// "korea"; "ZA" isn't listed and gives "global", as does "kr", because case counts.
    /// </summary>
    static readonly Dictionary<string, string> byCountry = regions
        .SelectMany(region => region.Countries.Split(' '), (region, country) => (region.Region, country))
        .ToDictionary(pair => pair.country, pair => pair.Region);

    /// <param name="country">Two capital letters.</param>
    public static string CountryToServer(string country) => byCountry.GetValueOrDefault(country, "global");
}
