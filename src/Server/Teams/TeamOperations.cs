using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Server;

[Operations]
static class TeamOperations
{
    /// <summary>Leader and two partners; the fourth is the tag hero.</summary>
    const int Slots = 4;
    const int RaidSlots = 6;

    static UpdateTeamInfoRes Update(Call call, UpdateTeamInfoReq request)
    {
        Refusal.Unless(Enum.IsDefined(request.teamType), Refusal.Senseless);
        var heroes = new long[request.teamType == eTeamType.DRAGON_RAID_1 ? RaidSlots : Slots];
        // A slot that isn't named is empty; of one that is named twice the last counts.
        foreach (var slot in request.updateTeam)
        {
            Refusal.Unless(slot.TeamSlot < heroes.Length, Refusal.Senseless);
            heroes[slot.TeamSlot] = slot.UnitNo;
        }
        var members = heroes.Where(no => no != 0).Select(no => call.Hero(no, ResultCode.eTITLE_NOT_FOUND_UNIT)).ToList();
        // Units that are only material can't join a team.
        Refusal.Unless(
            members.TrueForAll(hero => call.Tables.GetUnitTable(hero._nUnitId)!.ExclusiveType == EXCLUSIVE_TYPE.None),
            Refusal.WrongHero
        );
        // Some special leagues let two of a kind fight side by side, but nobody in two places.
        var kinds = IsSpecialLeague(request.teamType)
            ? members.Select(hero => hero._nUnitNo)
            : members.Select(hero => (long)call.Tables.GetUnitTable(hero._nUnitId)!.unit_category_ID);
        Refusal.Unless(kinds.Distinct().Count() == members.Count, ResultCode.eSTAGE_WAVE_TEAM_UNIT_DUPLICATE);
        // The leader of a team for the stages can be replaced, but not taken out. Other teams may be taken apart.
        var isForStages = request.teamType <= eTeamType.STAGE_6;
        var losesLeader = heroes[0] == 0 && League.HasLeader(call.Account, request.teamType);
        Refusal.Unless(!isForStages || !losesLeader, ResultCode.eTITLE_NOT_FOUND_UNIT);

        var team = new List<_TEAM_INFO>();
        for (byte slot = 0; slot < heroes.Length; slot++)
            team.Add(
                new _TEAM_INFO
                {
                    TeamType = (byte)request.teamType,
                    TeamSlot = slot,
                    UnitNo = heroes[slot],
                    UnitID = call.Account.FindHero(heroes[slot])?._nUnitId ?? 0,
                }
            );
        call.Info._listTeamInfo.RemoveAll(slot => slot.TeamType == (byte)request.teamType);
        call.Info._listTeamInfo.AddRange(team);
        if (isForStages && heroes[0] != 0)
            call.Info.LeaderUnitNo = heroes[0];
        return new UpdateTeamInfoRes { teamType = request.teamType, updatedTeam = team };
    }

    /// <summary>Teams for versus come in tens; the first of each is that of the normal league.</summary>
    public static bool IsSpecialLeague(eTeamType team) =>
        team is > eTeamType.PVP and < eTeamType.DRAGON_RAID_1 && (int)team % 10 != 0;
}
