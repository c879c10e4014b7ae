using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The bosses that a guild fights together, kept under the guild's number. One member at a time fights each of them.</summary>
[Stored("GuildRaid")]
public sealed class GuildRaid
{
    /// <summary>How long a fight may last, with what the client needs around it.</summary>
    static readonly TimeSpan LongestFight = TimeSpan.FromMinutes(UGameDefine.GUILD_RAID_INGAME_LIMIT_TIME_MINUTE);

    /// <summary>The neighbours among the members fight about four times a day, at hours that shift from day to day.</summary>
    static readonly TimeSpan BetweenRounds = TimeSpan.FromMinutes(350);

    /// <summary>The rounds that are over when a neighbours' guild first looks at its raid. A player's own begins with the next.</summary>
    const double EarlierRounds = 2.5;
    const int NeighboursARound = 6;

    /// <summary>Of the first boss's health, for each neighbour and round; each harder boss loses half as much of its own.</summary>
    const double NeighboursShare = 0.02;

    public DateTime Season { get; set; }
    public List<Boss> Bosses { get; set; } = [];
    public int Stars { get; set; }
    public int Points { get; set; }
    public DateTime NextRound { get; set; }
    public int Rounds { get; set; }

    /// <summary>How the last season ended, until every member has seen it.</summary>
    public int LastStars { get; set; }
    public int LastPoints { get; set; }
    public List<long> LastRanking { get; set; } = [];
    public HashSet<long> Told { get; set; } = [];

    /// <summary>Results of earlier seasons whose members haven't looked at the raid since.</summary>
    public List<GuildRaidResult> Missed { get; set; } = [];

    public static GuildRaid Of(Call call, Guild guild)
    {
        var raid = call.Store.Open(guild.Info.GuildNo).Get<GuildRaid>();
        if (raid.NextRound == default || Calendar.IsFromWrongClock(raid.NextRound, call.Now))
            raid.NextRound = call.Now + (GuildDays.IsLedByNeighbour(call, guild) ? -EarlierRounds : 1) * BetweenRounds;
        // What the neighbours did before the season ended counts for that season.
        raid.LetNeighboursFight(call, guild);
        raid.TurnTo(call, guild);
        raid.LetNeighboursFight(call, guild);
        raid.WakeBosses(call, call.Now);
        return raid;
    }

    /// <summary>
    /// A boss keeps its wounds for the whole season, so that even a guild of one can bring it down. One that a player fights as the
    /// season ends stays for the next, or the fight would count for nothing.
    /// </summary>
    void WakeBosses(Call call, DateTime time)
    {
        foreach (var boss in Bosses.Where(boss => IsFoughtByPlayer(call, boss, time)))
            boss.End = SeasonEnd;
        Bosses.RemoveAll(boss => Calendar.HasCome(boss.End, time) || boss.Health <= 0);
        foreach (var row in call.Tables.GetGuildRaidStageTableList())
            if (!Bosses.Exists(boss => boss.Stage == row.stage_id))
                Bosses.Add(
                    new Boss
                    {
                        Stage = row.stage_id,
                        No = call.Store.NextNo(),
                        Begin = time,
                        End = SeasonEnd,
                        Health = HealthOf(call, row),
                    }
                );
        Bosses.Sort((one, other) => one.Stage.CompareTo(other.Stage));
    }

    /// <summary>Catches up on the rounds of the present season that are due.</summary>
    void LetNeighboursFight(Call call, Guild guild)
    {
        if (NextRound < Season)
            NextRound += Math.Ceiling((Season - NextRound) / BetweenRounds) * BetweenRounds;
        var neighbours = guild.Members.FindAll(member => Neighbours.Of(call.Store).Contains(member.No));
        for (; NextRound <= call.Now && NextRound < SeasonEnd; NextRound += BetweenRounds)
        {
            Rounds++;
            for (var turn = 0; turn < Math.Min(NeighboursARound, neighbours.Count); turn++)
                Fight(call, neighbours[(Rounds * NeighboursARound + turn) % neighbours.Count]);
        }
    }

    /// <summary>A neighbour's blows at each boss that no player fights. One of the bosses is seen as busy for a while.</summary>
    void Fight(Call call, GuildMember neighbour)
    {
        WakeBosses(call, NextRound);
        var neighbours = Neighbours.Of(call.Store);
        // The stronger neighbours hit harder.
        var strength = 0.6 + 0.8 * neighbours.Steps[neighbour.No] / Math.Max(1, neighbours.Steps.Values.Max());
        foreach (var (grade, boss) in Bosses.Index())
        {
            if (IsFoughtByPlayer(call, boss, NextRound))
                continue;
            var row = GuildRaidFight.Row(call, boss.Stage);
            var damage = Math.Min(boss.Health, (int)(HealthOf(call, row) * strength * NeighboursShare / (1 << grade)));
            Hurt(boss, row, boss.Health - damage);
            Score(neighbour, GuildRaidRules.Points(damage, row.suppression_point_value));
            if (grade != Rounds % Bosses.Count)
                continue;
            boss.Fighter = neighbour.No;
            boss.Since = NextRound;
            call.Store.FindAccount(neighbour.No)!.Get<Session>().Hear(NextRound, call.Now);
        }
    }

    static bool IsFoughtByPlayer(Call call, Boss boss, DateTime time) =>
        boss.Fighter != 0 && !Neighbours.Of(call.Store).Contains(boss.Fighter) && boss.Since + LongestFight > time;

    /// <summary>Gives the stars that the guild has won by it.</summary>
    public int Hurt(Boss boss, UTable_GuildRaidStage row, int healthLeft)
    {
        boss.Health = Math.Clamp(healthLeft, 0, boss.Health);
        var stars = boss.Health == 0 ? row.suppression_clear_stars : 0;
        Stars += stars;
        return stars;
    }

    public void Score(GuildMember member, int points)
    {
        Points = (int)Math.Min(int.MaxValue, (long)Points + points);
        member.RaidPoints = (int)Math.Min(int.MaxValue, (long)member.RaidPoints + points);
    }

    /// <summary>A member who has left the guild, or only the fight, makes room for the next one.</summary>
    public void BreakOff(long userNo)
    {
        foreach (var boss in Bosses.Where(boss => boss.Fighter == userNo))
            boss.Fighter = 0;
    }

    DateTime SeasonEnd => Season.AddDays(7);

    /// <summary>How the oldest season has ended that the member hasn't heard of; from now on it counts as told.</summary>
    public GuildRaidResult? Tell(long userNo)
    {
        if (Missed.Find(result => result.UserNo == userNo) is { } missed)
        {
            Missed.Remove(missed);
            return missed;
        }
        var place = LastRanking.IndexOf(userNo);
        return place >= 0 && Told.Add(userNo) ? new GuildRaidResult(userNo, place + 1, LastStars) : null;
    }

    public static int HealthOf(Call call, UTable_GuildRaidStage row) =>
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
                            GuildPoint = member.TotalPoints,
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
        foreach (var (place, no) in LastRanking.Index())
            if (!Told.Contains(no) && !Neighbours.Of(call.Store).Contains(no))
                Missed.Add(new GuildRaidResult(no, place + 1, LastStars));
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
        foreach (var member in guild.Members)
            member.RaidPoints = 0;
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

        public bool IsFought(Call call) =>
            Fighter != 0 && Fighter != call.Account.No && !Calendar.HasCome(Since + LongestFight, call.Now, LongestFight);
    }
}

/// <summary>A member's place in a season of the guild raid, and the stars of the whole guild.</summary>
public sealed record GuildRaidResult(long UserNo, int Rank, int Stars)
{
    /// <summary>Sends the member the box for the stars. Gives it; none when they are too few.</summary>
    public _OBTAIN_ITEM? SendBox(Call call, Account member)
    {
        if (call.Tables.GetGuildRaidRewardBoxTableList().FindLast(box => box.reward_condition <= Stars) is not { } box)
            return null;
        call.Post.Send(member, eMailRecv.GUILD_RAID_REWARD, eTableType.ITEM, box.reward_id, 1);
        return new _OBTAIN_ITEM
        {
            TableType = eTableType.ITEM,
            ItemId = box.reward_id,
            ItemQty = 1,
        };
    }
}
