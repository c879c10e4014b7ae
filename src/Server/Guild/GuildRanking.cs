/*
 * Picks a guild's best member for each kind of ranking and describes that member with a portrait
 * of the leader hero. Value supplies the number by which members are compared, while LadderOf
 * tells which kinds are shown by their place on a ladder instead. The result is worked out anew at
 * each reading of Best.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The best member of a guild in each of five disciplines, as its banners show them.</summary>
sealed class GuildRanking(Call call, Guild guild)
{
    /// <summary>
    /// A ladder kind is left out when no member has a place on it. The other kinds stay even if
    /// everyone has 0 points, so the guild must have at least one member.
    /// </summary>
    public Dictionary<byte, _GUILD_TOP_RANK> Best =>
        Enum.GetValues<eGuildRankType>()
            .Where(kind => LadderOf(kind) is not { } ladder || guild.Members.Exists(member => ladder.RankOf(member.No) > 0))
            .ToDictionary(
                kind => (byte)kind,
                kind =>
                {
                    // Among equals the first in the member list wins.
                    var best = guild.Members.MaxBy(member => Value(kind, member))!;
                    var player = new Portrait(call, best.No);
                    var leader = player.Leader;
                    return new _GUILD_TOP_RANK
                    {
                        UserNo = best.No,
                        UserName = player.Info.UserName,
                        UserExp = player.Info.Exp,
                        Value = LadderOf(kind)?.RankOf(best.No) ?? (int)Value(kind, best),
                        LeaderUnitId = leader._nUnitId,
                        LeaderUnitLevel = leader._nLevel,
                        LeaderUnitGrade = leader._nGrade,
                        LeaderUnitUltimate = leader._nUltimateGrade,
                        LeaderCostume = player.LeaderCostume,
                    };
                }
            );

    /// <summary>A banner shows the place on a ladder, not the score.</summary>
    Ladder? LadderOf(eGuildRankType kind) =>
        kind switch
        {
            eGuildRankType.PVP => League.LadderOf(call, 0),
            eGuildRankType.DRAGON_RAID => RegionRaid.Ladder(call),
            _ => null,
        };

    /// <summary>
    /// A member missing from a ladder's scores counts as 0. The last arm relies on LadderOf, so a
    /// new kind needs a ladder there or an arm here.
    /// </summary>
    long Value(eGuildRankType kind, GuildMember member) =>
        kind switch
        {
            eGuildRankType.GUILD_RAID => member.RaidPoints,
            eGuildRankType.WEEKLY_GUILD_POINT => member.WeeklyPoints,
            eGuildRankType.GUILD_DOMINATION => member.TotalWarPoints(),
            _ => LadderOf(kind)!.Scores.GetValueOrDefault(member.No),
        };
}
