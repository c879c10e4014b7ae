using Kestrin.Client.Battle;
using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>A team as game events tell it: four places, the leader first and the tag hero last, joined by commas.</summary>
public sealed class TeamReport
{
    static readonly int[] places = [0, 1, 2, 5];

    readonly List<UNetworkUnitData?> heroes;

    public TeamReport(UNetworkTeamData? team)
    {
        var account = Player.netPlayerData;
        heroes = [.. places.Select(place => account.FindUnitData(team?[place] ?? 0))];
        var all = (team?.AllUnitNos ?? [])
            .Where(hero => hero != 0)
            .Select(hero => Row(account.FindUnitData(hero)))
            .OfType<UTable_Unit>()
            .ToList();
        TypeBuff = ULocalPlayer.GetPVPBattleTypeBuffCount(all) switch
        {
            4 => Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.PVP_BattleTypeBuff_3),
            3 => Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.PVP_BattleTypeBuff_2),
            2 => Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.PVP_BattleTypeBuff_1),
            _ => 0,
        };
    }

    static UTable_Unit? Row(UNetworkUnitData? hero) => Tables.GetUnitTable(hero?.unitTableID ?? 0);

    /// <summary>Kind, grade and level of each hero.</summary>
    public string Info => Each(hero => $"{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}", "0-0-0");
    public string Attack => Each(hero => $"{hero.strengthPower}");
    public string Health => Each(hero => $"{hero.health}");
    public string Armor => Each(hero => $"{hero.defencePower}");
    public string BattleType => Each(hero => $"{(int)(Row(hero)?.battle_type ?? 0)}");

    /// <summary>Of the heroes who are there; no number without any.</summary>
    public string Average(Func<UNetworkUnitData, int> value)
    {
        var there = heroes.OfType<UNetworkUnitData>().ToList();
        return $"{there.Sum(value) / (float)there.Count:0}";
    }

    public int Power => heroes.OfType<UNetworkUnitData>().Sum(hero => Player.GetFightingPower(hero));

    /// <summary>What heroes of one type give to a versus team. All six places count.</summary>
    public int TypeBuff { get; }

    /// <summary>
    /// Main and sub skills, and the tag hero's chain skill, with how often each was used. They are those of the battle's pawns: a
    /// borrowed hero is in none of the account's teams.
    /// </summary>
    /// <param name="uses">By <see cref="UGameDefine.ESkillArrayType"/>.</param>
    public static string Skills(int[] uses)
    {
        var pawns = UGameplayInfo.instance?.GetLocalRemotes() ?? [];
        var skills = Array.ConvertAll(places, place => pawns.ElementAtOrDefault(place)?.MySkillSystemForRemote);
        var pairs = new List<string>();
        for (var hero = 0; hero < places.Length - 1; hero++)
        {
            pairs.Add(Pair(skills[hero]?.MainSkill, uses[2 * hero]));
            pairs.Add(Pair(skills[hero]?.SubSkill, uses[2 * hero + 1]));
        }
        pairs.Add(Pair(skills[^1]?.ChainSkill, uses[^1]));
        return string.Join(", ", pairs);

        static string Pair(FSkillDateRemote? skill, int count) => skill?.table is { } row ? $"{row.id}-{count}" : "0-0";
    }

    string Each(Func<UNetworkUnitData, string> value, string nobody = "0") =>
        string.Join(',', heroes.Select(hero => hero == null ? nobody : value(hero)));
}
