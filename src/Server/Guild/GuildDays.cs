using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What the neighbours do in a guild from day to day. It is caught up on when a member opens the guild.</summary>
[Stored("GuildDays")]
public sealed class GuildDays
{
    const int MostMissedDays = 14;

    /// <summary>What a neighbour's missions bring in a day, beside the attendance.</summary>
    const int PointsForMissions = 20;

    /// <summary>Of a special quest's target, for each neighbour and day.</summary>
    const double QuestShare = 0.04;

    /// <summary>Neighbours move to a player's guild until it has so many, but leave their own no smaller than that.</summary>
    const int MostNewcomers = 8;
    const int SmallestGuild = 6;

    /// <summary>The grade from which a find is worth a notice.</summary>
    const int Rare = 5;

    /// <summary>How long a neighbour who leads a guild takes to answer a request.</summary>
    static readonly TimeSpan AnswerTime = TimeSpan.FromMinutes(3);

    static readonly ILookup<string, string[]> lines = Spoken.Read("lines.csv").ToLookup(row => row[0]);

    /// <summary>The last day that has been played.</summary>
    public DateTime Day { get; set; }

    /// <summary>Admits the player to the first guild whose master is a neighbour and has had time to answer.</summary>
    public static void AnswerApplications(Call call)
    {
        var own = call.Get<GuildApplications>();
        var answering = own
            .Guilds.Where(no => Calendar.HasCome(own.Asked.GetValueOrDefault(no) + AnswerTime, call.Now, AnswerTime))
            .Intersect(Guild.All(call.Store))
            .Select(no => Guild.Of(call.Store, no))
            .FirstOrDefault(guild => IsLedByNeighbour(call, guild) && guild.HasRoom(call));
        if (answering != null && call.Info.GuildNo == 0)
            GuildOperations.Enter(call, answering, call.Account);
    }

    /// <param name="guild">The asking player's.</param>
    public static void CatchUp(Call call, Guild guild)
    {
        var days = call.Store.Open(guild.Info.GuildNo).Get<GuildDays>();
        var today = call.Now.Date;
        // A neighbours' guild was lively before the player came; a player's own begins today.
        if (days.Day == default || Calendar.IsFromWrongClock(days.Day, call.Now))
            days.Day = IsLedByNeighbour(call, guild) ? today.AddDays(-2) : today;
        var missed = Math.Min(MostMissedDays, (today - days.Day).Days);
        if (missed <= 0)
            return;
        for (var ago = missed - 1; ago >= 0; ago--)
            Play(call, guild, call.Now.AddDays(-ago));
        // Their raid fights are caught up on, too, since a banner shows the points.
        GuildRaid.Of(call, guild);
        days.Day = today;
        guild.Board = [.. guild.Board.OrderByDescending(line => line.RegDateTime)];
    }

    /// <summary>A neighbour without a guild joins, or asks to.</summary>
    public static void Knock(Call call, Guild guild, Account neighbour)
    {
        if (guild.Info.AutoReg)
            GuildOperations.Enter(call, guild, neighbour);
        else
            GuildOperations.Apply(call, guild, neighbour);
    }

    public static bool IsLedByNeighbour(Call call, Guild guild) =>
        guild.Members.Exists(member => member.Position == eGuildPosition.Master && Neighbours.Of(call.Store).Contains(member.No));

    static void Play(Call call, Guild guild, DateTime time)
    {
        var neighbours = guild.Members.FindAll(member => Neighbours.Of(call.Store).Contains(member.No));
        foreach (var member in neighbours)
        {
            member.Attended = time;
            guild.Earn(call, member, GuildLifeOperations.PointsForAttendance + call.Random.Next(PointsForMissions + 1));
            if (member.Comment == "")
                member.Comment = Motto(call, guild);
        }
        var quests = GuildQuests.Of(call, guild);
        quests.Advance(call, guild, neighbours.Count * QuestShare);
        if (neighbours.Count > 0)
            WriteBoard(call, guild, neighbours, time);
        if (IsLedByNeighbour(call, guild))
            Lead(call, guild, quests);
        else if (neighbours.Count + guild.Applicants.Count < MostNewcomers && guild.Members.Count < guild.MostMembers(call))
            Recruit(call, guild);
    }

    /// <summary>The master starts a quest and teaches the cheapest skill, as far as the guild's points go.</summary>
    static void Lead(Call call, Guild guild, GuildQuests quests)
    {
        var quest = quests
            .Offers.Where(offer => !offer.IsActive)
            .Select(offer => call.Tables.GetQuestTable(offer.QuestId)!)
            .FirstOrDefault(row => row.price_type != (int)eShopPriceType.RUBY && row.price_value <= guild.Info.Point);
        if (quest != null && quests.Offers.Count(offer => offer.IsActive) < quests.Most)
            quests.Start(call, quest.id);

        var skills = call.Store.Open(guild.Info.GuildNo).Get<GuildSkills>();
        var skill = call
            .Tables.GetGuildBonusTableList()
            .Where(row => row.upgrade_need <= guild.Level(call) && skills.IsNext(call, row))
            .MinBy(row => row.upgrade_cost);
        if (skill?.upgrade_cost <= guild.Info.Point)
            skills.Learn(call, skill);
    }

    /// <summary>A neighbour without a guild comes, or else the last member of the largest guild that has only neighbours.</summary>
    static void Recruit(Call call, Guild guild)
    {
        var neighbours = Neighbours.Of(call.Store);
        var newcomer = neighbours
            .Steps.Keys.Where(no => !guild.Applicants.Contains(no) && !guild.Banned.ContainsKey(no))
            .Select(no => call.Store.FindAccount(no)!)
            .FirstOrDefault(account => account.Info.GuildNo == 0);
        if (newcomer == null)
        {
            var largest = Guild
                .All(call.Store)
                .Select(no => Guild.Of(call.Store, no))
                .Where(other =>
                    other.Members.Count > SmallestGuild && other.Members.TrueForAll(member => neighbours.Contains(member.No))
                )
                .MaxBy(other => other.Members.Count);
            if (largest?.Members.FindLast(member => member.Position == eGuildPosition.Member) is not { } leaving)
                return;
            largest.Remove(call, leaving);
            newcomer = call.Store.FindAccount(leaving.No)!;
        }
        Knock(call, guild, newcomer);
    }

    /// <summary>One neighbour pins something up, and another has found a rare hero or orb.</summary>
    static void WriteBoard(Call call, Guild guild, List<GuildMember> neighbours, DateTime time)
    {
        var writer = Any(call, neighbours);
        Pin(
            writer,
            new _GUILD_BOARD
            {
                Message = AnyLine(call, "guild"),
                MemberName = NameOf(writer),
                MemberPosition = writer.Position,
            }
        );
        var finder = Any(call, neighbours);
        if (time.DayOfYear % 2 == 0)
        {
            var hero = Any(call, SummonPool.Heroes(call.Tables, Rare));
            Pin(
                finder,
                Guild.Notice(
                    call,
                    GuildNotice.NewUnit,
                    NameOf(finder),
                    (int)UGameDefine.EChattingType.Unit,
                    TextKey.Summon,
                    hero,
                    Rare
                )
            );
        }
        else
        {
            var orb = Any(call, [.. call.Tables.GetOrbTableList().Rows.Where(row => row.slot <= 4 && row.grade >= Rare)]);
            Pin(
                finder,
                Guild.Notice(
                    call,
                    GuildNotice.NewOrb,
                    NameOf(finder),
                    (int)UGameDefine.EOrbGainPlace.Summon,
                    (int)UGameDefine.EChattingType.Orb,
                    orb.id
                )
            );
        }

        string NameOf(GuildMember member) => call.Store.FindAccount(member.No)!.Info.UserName;

        // Some time in the hours before.
        void Pin(GuildMember member, _GUILD_BOARD line)
        {
            line.RegDateTime = time - TimeSpan.FromHours(6) * call.Random.NextDouble();
            call.Store.FindAccount(member.No)!.Get<Session>().Hear(line.RegDateTime, call.Now);
            guild.Write(line);
        }
    }

    /// <summary>What nobody else in the guild says, as long as there is something left.</summary>
    static string Motto(Call call, Guild guild)
    {
        var all = lines["motto"].Select(line => Spoken.In(call.Server.Language, line, 1)).ToList();
        var unsaid = all.FindAll(motto => !guild.Members.Exists(member => member.Comment == motto));
        return Any(call, unsaid.Count > 0 ? unsaid : all);
    }

    static string AnyLine(Call call, string kind) => Spoken.In(call.Server.Language, Any(call, [.. lines[kind]]), 1);

    static T Any<T>(Call call, List<T> choices) => choices[call.Random.Next(choices.Count)];
}
