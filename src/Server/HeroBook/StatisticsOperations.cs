/*
 * Builds usage statistics from the stored neighbours and the calling player, with nothing kept
 * between requests. ShowHero answers for one kind of hero: either the orbs it wears, through
 * Stones and CommonOptions, or the share of players who field it at each kind of stage.
 * RecommendTeams ranks whole teams for one place: Visitors puts the players in order, BattlesOf
 * turns each position into a weight, and equal teams are added up.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Which heroes, teams and orbs the players use, counted at each request.</summary>
[Operations]
static class StatisticsOperations
{
    const int ShownTeams = 10;
    /// <summary>
    /// Applies to each orb set separately, not to the whole answer.
    /// </summary>
    const int ShownOptions = 3;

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

    /// <summary>
    /// Any type other than the two for orbs gets the stage shares.
    /// </summary>
    static UnitStatisticsListRes ShowHero(Call call, UnitStatisticsListReq request)
    {
        var players = Players(call);
        // Stage ratios are whole percents, rounded down: 7 of 30 players give 23. The divisor
        // can't be 0, because Players includes the caller. Adventure and Raid read the same team
        // and so show the same ratio.
        return request.StatisticsType switch
        {
            eUnitStatisticsType.Orb => new()
            {
                OrbStatistics = Stones(call, players, request.UnitMaxLevelCateId, eOrb.ORB),
                OrbStatisticsUpdateDate = call.Now,
            },
            eUnitStatisticsType.Orb_Ex => new()
            {
                OrbExStatistics = Stones(call, players, request.UnitMaxLevelCateId, eOrb.ORB_EX),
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
                            * players.Count(player =>
                                (place.Team is { } team ? player.Team(team) : player.Info._listUnitInfo).Exists(hero =>
                                    IsOf(call, hero, request.UnitMaxLevelCateId)
                                )
                            )
                            / players.Count,
                    }),
                ],
            },
        };
    }

    /// <summary>The teams of those who have been there, by their share of all battles.</summary>
    static RecommendTeamInfoRes RecommendTeams(Call call, RecommendTeamInfoReq request)
    {
        // An unknown table id isn't refused: the answer goes back with its id and date but no
        // teams.
        var answer = new RecommendTeamInfoRes { StatisticsTableId = request.StatisticsTableId, UpdatedDate = call.Now };
        if (call.Tables.GetContentsStatisticsTable(request.StatisticsTableId) is not { } row)
            return answer;
        var isRegionRaid = row.thema_group_id == (int)UGameDefine.STAGE_THEME_GROUP_ID.Region_Raid;
        var taken = isRegionRaid ? eTeamType.DRAGON_RAID_1 : eTeamType.STAGE_1;
        // The weight hangs on the position among all visitors, so it is given before those without
        // a team drop out; the rest don't move up. Teams are equal only if the same unit ids stand
        // in the same order, so the same heroes in other slots make another team.
        var teams = Visitors(call, row)
            .Select((visitor, place) => (Team: visitor.Team(taken), Battles: BattlesOf(place, row.id)))
            .Where(played => played.Team.Count > 0)
            .GroupBy(played => string.Join(',', played.Team.Select(hero => hero._nUnitId)))
            .Select(same => (same.First().Team, Battles: same.Sum(played => played.Battles)))
            .ToList();
        // The total covers all teams, not just those shown, so the shown ratios can add up to less
        // than Whole. If there are no teams it is 0, but then the loop below doesn't run.
        var all = teams.Sum(team => team.Battles);
        foreach (var (place, (team, battles)) in teams.OrderByDescending(same => same.Battles).Take(ShownTeams).Index())
        {
            var rank = place + 1;
            // Rounded down. With two different teams and a place id divisible by 7, the weights
            // are about 0.723 and 0.480, which gives 6007 and 3992.
            var ratio = (int)(Whole * battles / all);
            // The two kinds of place fill different lists of the answer. The region raid passes on
            // the whole team, the other cuts it at eTeamSlot.MAX; both number the slots from 0 by
            // position.
            if (isRegionRaid)
                answer.RecommendExTeamList.Add(
                    new()
                    {
                        Rank = rank,
                        Ratio = ratio,
                        // The sixth place has no name of its own.
                        RecommendExTeam =
                        [
                            .. team.Select(
                                (hero, slot) => new RecommendExTeam { Slot = (eTeamExtendSlot)slot, UnitId = hero._nUnitId }
                            ),
                        ],
                    }
                );
            else
                answer.RecommendTeamList.Add(
                    new()
                    {
                        Rank = rank,
                        Ratio = ratio,
                        RecommendTeam =
                        [
                            .. team.Take((int)eTeamSlot.MAX)
                                .Select((hero, slot) => new RecommendTeam { Slot = (eTeamSlot)slot, UnitId = hero._nUnitId }),
                        ],
                    }
                );
        }
        return answer;
    }

    /// <summary>Who has been to a place, those who go there most often first. Each place has regulars of its own.</summary>
    static List<Portrait> Visitors(Call call, UTable_ContentsStatistics place)
    {
        // Of the neighbours' progress only the tower is known in such detail.
        var neighbours = Neighbours
            .Of(call.Store)
            .Steps.Keys.Select(no => new Portrait(call, no))
            .Where(neighbour => place.stage_group != Portrait.Tower || neighbour.TowerStage >= place.stage_id)
            .ToArray();
        // Seeding with the place's id gives the same order at each request as long as the same
        // neighbours come in, so the ranking doesn't jump about, while other places get orders of
        // their own.
        new Random(place.id).Shuffle(neighbours);
        // At least 1 is demanded, since a stage_id of 0 would otherwise be met by a player who has
        // no entry for the group.
        var hasBeenThere = call.Info._dicClearedStage.GetValueOrDefault(place.stage_group) >= Math.Max(1, place.stage_id);
        // The caller comes last and so gets the smallest weight of all visitors.
        return hasBeenThere ? [.. neighbours, new Portrait(call, call.Account)] : [.. neighbours];
    }

    /// <summary>Neighbours fight no real battles. Their numbers fall as popularity does: steeply at first, and by place.</summary>
    static double BattlesOf(int rank, int place) => Math.Pow(rank + 1.5, -(0.8 + place % 7 * 0.07));

    /// <summary>The abilities that the options of some orbs raise most often.</summary>
    static List<short> CommonOptions(Call call, IEnumerable<_ORB_INFO> orbs) =>
        [
            .. orbs.SelectMany(orb => orb.Option)
                .Where(option => option != 0)
                .CountBy(option => (short)call.Tables.GetOrbPrefixTable(Math.Abs(option))!.ability)
                .OrderByDescending(ability => ability.Value)
                .Take(ShownOptions)
                .Select(ability => ability.Key),
        ];

    static List<OrbStatistics> Stones(Call call, List<Portrait> players, int category, eOrb kind)
    {
        // An orb counts if it is worn, is of the wanted kind, and its wearer, looked up among the
        // same player's heroes, belongs to the category.
        var worn = players
            .SelectMany(player =>
                player.Info._listOrbInfo.Where(orb =>
                    orb.UnitNo != 0
                    && orb.OrbType == kind
                    && player.Info._listUnitInfo.Exists(hero => hero._nUnitNo == orb.UnitNo && IsOf(call, hero, category))
                )
            )
            .ToList();
        // Ratios are percents of all worn orbs found, rounded down: three sets with one orb each
        // show 33 apiece. When nothing is worn there are no groups, so the division by 0 never
        // happens.
        return
        [
            .. worn.GroupBy(orb => call.Tables.GetOrbTable(orb.OrbID)!.set_category)
                .OrderByDescending(set => set.Count())
                .Select(set => new OrbStatistics
                {
                    OrbCategory = (eOrbCateType)set.Key,
                    Ratio = 100 * set.Count() / worn.Count,
                    OrbOptionAbility = CommonOptions(call, set),
                }),
        ];
    }

    /// <summary>
    /// A hero whose unit id has no table row matches no category, rather than failing the request.
    /// </summary>
    static bool IsOf(Call call, _UNIT_INFO hero, int category) =>
        call.Tables.GetUnitTable(hero._nUnitId)?.max_level_category_id == category;

    /// <summary>
    /// The caller is added at the end, so the list is never empty, and ShowHero relies on that when
    /// it divides.
    /// </summary>
    static List<Portrait> Players(Call call) =>
        [.. Neighbours.Of(call.Store).Steps.Keys.Append(call.Account.No).Select(no => new Portrait(call, no))];
}
