using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Which heroes, teams and stones the captains of the sky use, counted when somebody asks.</summary>
[Operations]
static class StatisticsOperations
{
    const int ShownTeams = 10;

    /// <summary>Shares of teams are told in hundredths of a percent.</summary>
    const int Whole = 10_000;

    /// <summary>The team that stands for each kind of stage. Waves need more heroes than a team holds: there everybody counts.</summary>
    static readonly (eStageType Stage, eTeamType? Team)[] Places =
    [
        (eStageType.Adventure, eTeamType.STAGE_1),
        (eStageType.Pvp, eTeamType.PVP),
        (eStageType.Wave, null),
        (eStageType.Dragon, eTeamType.DRAGON_RAID_1),
        (eStageType.Raid, eTeamType.STAGE_1),
    ];

    static UnitStatisticsListRes ShowHero(Call call, UnitStatisticsListReq request)
    {
        var captains = Captains(call);
        return request.StatisticsType switch
        {
            eUnitStatisticsType.Orb => new()
            {
                OrbStatistics = Stones(call, captains, request.UnitMaxLevelCateId, eOrb.ORB),
                OrbStatisticsUpdateDate = call.Now,
            },
            eUnitStatisticsType.Orb_Ex => new()
            {
                OrbExStatistics = Stones(call, captains, request.UnitMaxLevelCateId, eOrb.ORB_EX),
                OrbExStatisticsUpdateDate = call.Now,
            },
            _ => new()
            {
                UnitStatisticsUpdateDate = call.Now,
                UnitStatistics =
                [
                    .. Places.Select(place => new UnitStatistics
                    {
                        StageType = place.Stage,
                        Ratio =
                            100
                            * captains.Count(captain =>
                                (place.Team is { } team ? captain.Team(team) : captain.Info._listUnitInfo).Exists(hero =>
                                    IsOf(call, hero, request.UnitMaxLevelCateId)
                                )
                            )
                            / captains.Count,
                    }),
                ],
            },
        };
    }

    /// <summary>The teams of those who have been there, the strongest captains first.</summary>
    static RecommendTeamInfoRes RecommendTeams(Call call, RecommendTeamInfoReq request)
    {
        var answer = new RecommendTeamInfoRes { StatisticsTableId = request.StatisticsTableId, UpdatedDate = call.Now };
        if (call.Tables.GetContentsStatisticsTable(request.StatisticsTableId) is not { } row)
            return answer;
        var teams = Captains(call)
            .Where(captain =>
                row.stage_group == 0 || captain.Info._dicClearedStage.GetValueOrDefault(row.stage_group) >= row.stage_id
            )
            .OrderByDescending(captain => captain.Info.Exp)
            .Select(captain => captain.Team(eTeamType.STAGE_1))
            .Where(team => team.Count > 0)
            .GroupBy(team => string.Join(',', team.Select(hero => hero._nUnitId)))
            .ToList();
        answer.RecommendTeamList =
        [
            .. teams
                .OrderByDescending(same => same.Count())
                .Take(ShownTeams)
                .Select(
                    (same, place) =>
                        new StageTeamInfo
                        {
                            Rank = place + 1,
                            Ratio = Whole * same.Count() / teams.Sum(team => team.Count()),
                            RecommendTeam =
                            [
                                .. same.First()
                                    .Take((int)eTeamSlot.MAX)
                                    .Select((hero, slot) => new RecommendTeam { Slot = (eTeamSlot)slot, UnitId = hero._nUnitId }),
                            ],
                        }
                ),
        ];
        return answer;
    }

    static List<OrbStatistics> Stones(Call call, List<Portrait> captains, int category, eOrb kind)
    {
        var worn = captains
            .SelectMany(captain =>
                captain.Info._listOrbInfo.Where(orb =>
                    orb.UnitNo != 0
                    && orb.OrbType == kind
                    && captain.Info._listUnitInfo.Exists(hero => hero._nUnitNo == orb.UnitNo && IsOf(call, hero, category))
                )
            )
            .ToList();
        return
        [
            .. worn.GroupBy(orb => call.Tables.GetOrbTable(orb.OrbID)!.set_category)
                .OrderByDescending(set => set.Count())
                .Select(set => new OrbStatistics { OrbCategory = (eOrbCateType)set.Key, Ratio = 100 * set.Count() / worn.Count }),
        ];
    }

    static bool IsOf(Call call, _UNIT_INFO hero, int category) =>
        call.Tables.GetUnitTable(hero._nUnitId)?.max_level_category_id == category;

    static List<Portrait> Captains(Call call) =>
        [.. Neighbours.Of(call.Store).Steps.Keys.Append(call.Account.No).Select(no => new Portrait(call, no))];
}
