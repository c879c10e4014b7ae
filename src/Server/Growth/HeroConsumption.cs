using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Consumes heroes: as material, by sale, by exchange.</summary>
sealed class HeroConsumption(Call call)
{
    readonly _USER_INFO info = call.Info;

    /// <summary>
    /// The player's heroes with these numbers. Refuses a hero that is named twice, locked, bound to a team or on an expedition.
    /// </summary>
    public List<_UNIT_INFO> Choose(List<long> numbers, ResultCode code, long except = 0)
    {
        Refusal.Unless(numbers.Count == numbers.Distinct().Count() && !numbers.Contains(except), code);
        var heroes = numbers.ConvertAll(no => call.Hero(no, code));
        Refusal.Unless(heroes.TrueForAll(IsFree), code);
        return heroes;
    }

    /// <summary>Removes the heroes with the orbs and emblems that they wear; costumes stay.</summary>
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

    /// <summary>
    /// Whether a team keeps its heroes from being consumed. In the others a consumed hero leaves an empty slot. Of some special
    /// leagues' teams the server hears only with the next battle, so it can't say who is still in them.
    /// </summary>
    static bool Binds(eTeamType team) =>
        team is not (eTeamType.RAID_1 or eTeamType.RAID_2) && !TeamOperations.IsSpecialLeague(team);
}
