using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The bosses that a guild fights together, kept under the guild's number. One member at a time fights each of them.</summary>
[Stored("GuildRaid")]
public sealed class GuildRaid
{
    /// <summary>How long a fight may last, with what the client needs around it.</summary>
    static readonly TimeSpan LongestFight = TimeSpan.FromMinutes(10);

    /// <summary>A boss that isn't beaten within this time is reset.</summary>
    static readonly TimeSpan BossStays = TimeSpan.FromDays(2);

    public DateTime Season { get; set; }
    public List<Boss> Bosses { get; set; } = [];
    public int Stars { get; set; }
    public int Points { get; set; }

    /// <summary>How the last season ended, until every member has seen it.</summary>
    public int LastStars { get; set; }
    public int LastPoints { get; set; }
    public List<long> LastRanking { get; set; } = [];
    public HashSet<long> Told { get; set; } = [];

    public static GuildRaid Of(Call call, Guild guild)
    {
        var raid = call.Store.Open(guild.Info.GuildNo).Get<GuildRaid>();
        raid.TurnTo(call, guild);
        foreach (var row in call.Tables.GetGuildRaidStageTableList())
        {
            var boss = raid.Bosses.Find(boss => boss.Stage == row.stage_id);
            if (boss is not null && boss.End > call.Now && boss.Health > 0)
                continue;
            if (boss is not null)
                raid.Bosses.Remove(boss);
            raid.Bosses.Add(
                new Boss
                {
                    Stage = row.stage_id,
                    No = call.Store.NextNo(),
                    Begin = call.Now,
                    End = call.Now + BossStays,
                    Health = HealthOf(call, row),
                }
            );
        }
        return raid;
    }

    static int HealthOf(Call call, UTable_GuildRaidStage row) =>
        (int)(call.Tables.GetMonsterTable(row.suppression_boss_id)?.health ?? 1);

    public Boss Find(int stage) => Bosses.Find(boss => boss.Stage == stage) ?? throw new Refusal(ResultCode.eSTAGE_NOT_FOUND_ID);

    public List<_GUILD_MEMBER_RANK> Rank(Call call, Guild guild) =>
        [
            .. guild
                .Members.OrderByDescending(member => member.RaidPoints)
                .Select(
                    (member, place) =>
                    {
                        var player = new Portrait(call, member.No);
                        var leader = player.Leader;
                        return new _GUILD_MEMBER_RANK
                        {
                            UserNo = member.No,
                            UserName = player.Info.UserName,
                            UserExp = player.Info.Exp,
                            GuildPoint = member.Points,
                            Rank = place + 1,
                            Score = member.RaidPoints,
                            Position = member.Position,
                            LeaderUnitId = leader._nUnitId,
                            LeaderUnitLevel = leader._nLevel,
                            LeaderUnitGrade = leader._nGrade,
                            LeaderUnitUltimate = leader._nUltimateGrade,
                            LeaderCostume = player.LeaderCostume,
                        };
                    }
                ),
        ];

    void TurnTo(Call call, Guild guild)
    {
        if (!Calendar.IsNewWeek(Season, call.Now))
            return;
        LastStars = Stars;
        LastPoints = Points;
        Stars = 0;
        Points = 0;
        LastRanking =
        [
            .. guild
                .Members.Where(member => member.RaidPoints > 0)
                .OrderByDescending(member => member.RaidPoints)
                .Select(member => member.No),
        ];
        Told.Clear();
        var steps = Neighbours.Of(call.Store).Steps;
        foreach (var member in guild.Members)
            member.RaidPoints = steps.GetValueOrDefault(member.No) * 10;
        Season = Tally.Week(call.Now);
    }

    public sealed class Boss
    {
        public int Stage { get; set; }
        public long No { get; set; }
        public DateTime Begin { get; set; }
        public DateTime End { get; set; }
        public int Health { get; set; }

        /// <summary>Who fights it, 0 for nobody, and since when.</summary>
        public long Fighter { get; set; }
        public DateTime Since { get; set; }

        public bool IsFought(Call call) => Fighter != 0 && Fighter != call.Account.No && Since + LongestFight > call.Now;
    }
}
