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

    /// <summary>Main and sub skills, and the tag hero's chain skill, with how often each was used.</summary>
    /// <param name="uses">By <see cref="UGameDefine.ESkillArrayType"/>.</param>
    public string Skills(int[] uses)
    {
        var rows = heroes.ConvertAll(hero => Tables.GetRemoteStatTable(hero?.unitTableID ?? 0));
        var pairs = Enumerable
            .Range(0, places.Length - 1)
            .SelectMany(hero =>
                new[] { Pair(rows[hero]?.main_skill_id, uses[2 * hero]), Pair(rows[hero]?.sub_skill_id, uses[2 * hero + 1]) }
            );
        return string.Join(", ", [.. pairs, Pair(rows[^1]?.chain_skill_id, uses[^1])]);

        static string Pair(int? skill, int count) => skill is { } id ? $"{id}-{count}" : "0-0";
    }

    string Each(Func<UNetworkUnitData, string> value, string nobody = "0") =>
        string.Join(',', heroes.Select(hero => hero == null ? nobody : value(hero)));
}
