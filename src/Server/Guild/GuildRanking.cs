using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The best member of a guild in each of five disciplines, as its banners show them.</summary>
sealed class GuildRanking(Call call, Guild guild)
{
    /// <summary>Disciplines as the client numbers them, in the order of the banners.</summary>
    enum Discipline : byte
    {
        Versus = 1,
        GuildRaid,
        WeeklyPoints,
        RegionRaid,
        TerritoryWar,
    }

    public Dictionary<byte, _GUILD_TOP_RANK> Best =>
        Enum.GetValues<Discipline>()
            .ToDictionary(
                kind => (byte)kind,
                kind =>
                {
                    var best = guild.Members.MaxBy(member => Value(kind, member))!;
                    var player = new Portrait(call, best.No);
                    var leader = player.Leader;
                    return new _GUILD_TOP_RANK
                    {
                        UserNo = best.No,
                        UserName = player.Info.UserName,
                        UserExp = player.Info.Exp,
                        Value = (int)Math.Min(Value(kind, best), int.MaxValue),
                        LeaderUnitId = leader._nUnitId,
                        LeaderUnitLevel = leader._nLevel,
                        LeaderUnitGrade = leader._nGrade,
                        LeaderUnitUltimate = leader._nUltimateGrade,
                        LeaderCostume = player.LeaderCostume,
                    };
                }
            );

    long Value(Discipline kind, GuildMember member) =>
        kind switch
        {
            Discipline.Versus => League.LadderOf(call, 0).Scores.GetValueOrDefault(member.No),
            Discipline.GuildRaid => member.RaidPoints,
            Discipline.WeeklyPoints => member.WeeklyPoints,
            Discipline.RegionRaid => RegionRaid.Ladder(call).Scores.GetValueOrDefault(member.No),
            _ => member.WarPoints,
        };
}
