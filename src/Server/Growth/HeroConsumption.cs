using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Heroes who go on shore leave: as material, by sale, by exchange.</summary>
sealed class HeroConsumption(Call call)
{
    readonly _USER_INFO info = call.Info;

    /// <summary>
    /// The player's heroes with these numbers. Nobody may be named twice, and nobody goes who is locked, bound to a team or under way.
    /// </summary>
    public List<_UNIT_INFO> Choose(List<long> numbers, ResultCode code, long except = 0)
    {
        Refusal.Unless(numbers.Count == numbers.Distinct().Count() && !numbers.Contains(except), code);
        var heroes = numbers.ConvertAll(no => call.Hero(no, code));
        Refusal.Unless(heroes.TrueForAll(IsFree), code);
        return heroes;
    }

    /// <summary>What they wear goes with them; costumes stay.</summary>
    public void Consume(List<_UNIT_INFO> heroes)
    {
        var gone = heroes.Select(hero => hero._nUnitNo).ToHashSet();
        info._listUnitInfo.RemoveAll(hero => gone.Contains(hero._nUnitNo));
        info._listOrbInfo.RemoveAll(orb => gone.Contains(orb.UnitNo));
        foreach (var costume in info._listCostumeInfo.Where(costume => gone.Contains(costume.UnitNo)))
            costume.UnitNo = 0;
        foreach (var slot in info._listTeamInfo.Where(slot => gone.Contains(slot.UnitNo)))
        {
            slot.UnitNo = 0;
            slot.UnitID = 0;
        }
        call.Goals.Did(Goal.ConsumeHero, times: heroes.Count);
    }

    bool IsFree(_UNIT_INFO hero) =>
        hero is { _bLock: false, _nExploreCardNo: 0, _dominationDefense: false }
        && !info._listTeamInfo.Exists(slot => slot.UnitNo == hero._nUnitNo && Binds((eTeamType)slot.TeamType));

    /// <summary>The client offers heroes of these teams, too: they leave their places empty.</summary>
    static bool Binds(eTeamType team) =>
        team
            is not (
                eTeamType.RAID_1
                or eTeamType.RAID_2
                or >= eTeamType.PVP_DEFENSE_LEAGUE_1
                and <= eTeamType.PVP_DEFENSE_LEAGUE_5
            );
}
