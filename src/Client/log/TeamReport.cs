using Kestrin.Client.Battle;
using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>A team as game events tell it: four places, the leader first and the tag hero last, joined by commas.</summary>
public sealed class TeamReport
{
    static readonly int[] places = [0, 1, 2, 5];
    static readonly int[] skillPlaces = [0, 1, 2, 3, 4, 5, 10];

    readonly List<UNetworkUnitData?> heroes;

    /// <param name="owner">The player, unless it is given.</param>
    /// <param name="slots">In place of the usual four.</param>
    public TeamReport(UNetworkTeamData? team, UNetworkUserData? owner = null, int[]? slots = null)
    {
        var account = owner ?? Player.netPlayerData;
        heroes = [.. (slots ?? places).Select(place => account.FindUnitData(team?[place] ?? 0))];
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

    public string Average(Func<UNetworkUnitData, int> value) => $"{Mean(value):0}";

    /// <summary>Of the heroes who are there; 0 without any.</summary>
    public double Mean(Func<UNetworkUnitData, int> value) =>
        heroes.OfType<UNetworkUnitData>().Select(value).DefaultIfEmpty().Average();

    public int Power => heroes.OfType<UNetworkUnitData>().Sum(hero => Player.GetFightingPower(hero));

    /// <summary>What heroes of one type give to a versus team. All six places count.</summary>
    public int TypeBuff { get; }

    /// <summary>
    /// Main and sub skills, and the tag hero's chain skill, with how often each was used. They are those of the battle's pawns: a
    /// borrowed hero is in none of the account's teams.
    /// </summary>
    /// <param name="uses">By <see cref="UGameDefine.ESkillArrayType"/>.</param>
    public static string Skills(int[] uses) => Skills(SkillIDs(UGameplayInfo.instance?.GetLocalRemotes() ?? []), uses);

    /// <summary>Both by <see cref="UGameDefine.ESkillArrayType"/>. A place without a skill counts no uses.</summary>
    public static string Skills(int[] ids, int[] uses) =>
        string.Join(", ", skillPlaces.Select(i => ids.ElementAtOrDefault(i) == 0 ? "0-0" : $"{ids[i]}-{uses[i]}"));

    /// <summary>The rows of a party's skills by <see cref="UGameDefine.ESkillArrayType"/>; 0 where it has none.</summary>
    public static int[] SkillIDs(ARemotePawn?[] party) =>
        [
            .. from place in Enumerable.Range(0, (int)UGameDefine.ESkillArrayType.Max).Cast<UGameDefine.ESkillArrayType>()
            let hero = party.ElementAtOrDefault((int)UGameStatices.ConvertTeamSlotType(place))
            select hero?.MySkillSystemForRemote?.GetRemoteSkill(UGameStatices.ConvertSkillEnumType(place))?.table?.id ?? 0,
        ];

    public string Each(Func<UNetworkUnitData, string> value, string nobody = "0") =>
        string.Join(',', heroes.Select(hero => hero == null ? nobody : value(hero)));
}
