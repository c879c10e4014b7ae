using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A guild, kept under its own number.</summary>
[Stored("Guild")]
public sealed class Guild
{
    const int BoardLines = 50;
    const int Deputies = 1;

    public _GUILD Info { get; set; } = new();
    public List<GuildMember> Members { get; set; } = [];

    /// <summary>Players who have asked to join, oldest first.</summary>
    public List<long> Applicants { get; set; } = [];

    /// <summary>When expelled members may join again.</summary>
    public Dictionary<long, DateTime> Banned { get; set; } = [];

    public List<_GUILD_BOARD> Board { get; set; } = [];
    public DateTime EmblemChanged { get; set; }

    /// <summary>Crests won in the territory war.</summary>
    public List<int> Emblems { get; set; } = [];

    /// <summary>Monday of the week to which the members' weekly points belong.</summary>
    public DateTime Week { get; set; }

    /// <summary>A closed guild has only its number and name.</summary>
    public static Guild Of(Store store, long no)
    {
        var guild = store.Open(no).Get<Guild>();
        if (IsClosed(store, no))
            guild.Info = new _GUILD { GuildNo = no, Name = store.World.Get<Guilds>().Names.GetValueOrDefault(no, "") };
        return guild;
    }

    /// <summary>Whether its stored rows are damaged. The members keep their places for the day when the file is mended.</summary>
    public static bool IsClosed(Store store, long no) => store.Open(no).IsDamaged;

    /// <summary>The numbers of all guilds that aren't closed.</summary>
    public static IEnumerable<long> All(Store store) => store.World.Get<Guilds>().Names.Keys.Where(no => !IsClosed(store, no));

    /// <summary>The asking player's guild; none when it is closed.</summary>
    public static Guild? Own(Call call) =>
        call.Info.GuildNo == 0 || IsClosed(call.Store, call.Info.GuildNo) ? null : Of(call.Store, call.Info.GuildNo);

    /// <summary>The asking player's guild.</summary>
    /// <exception cref="Refusal">The player has none, or it is closed.</exception>
    public static Guild Of(Call call) => Own(call) ?? throw new Refusal(ResultCode.eGUILD_NOT_EXIST_USER_GUILD_INFO);

    /// <summary>The name must be free.</summary>
    public static Guild Found(Store store, string name)
    {
        var no = store.NextNo();
        store.World.Get<Guilds>().Names[no] = name;
        var guild = Of(store, no);
        guild.Info = new _GUILD { GuildNo = no, Name = name };
        return guild;
    }

    public int Level(Call call) => LevelRules.OfGuild(call.Tables, Info.Exp).Level;

    public int MostMembers(Call call) =>
        call.Tables.GetGuildTableValue(UGameDefine.GUILD_VALUE.MEMBER_MAX_COUNT)
        + Skill(call, eGuildBonus.GUILD_MAX_MEMBER_COUNT_UP);

    /// <summary>Whether a player finds a place: in a full guild a neighbour without an office makes room.</summary>
    public bool HasRoom(Call call) => Members.Count < MostMembers(call) || Yielding(call) is not null;

    /// <summary>The neighbour who would leave to make room; none when all members are players or officers.</summary>
    public GuildMember? Yielding(Call call) =>
        Members.FindLast(member => member.Position == eGuildPosition.Member && Neighbours.Of(call.Store).Contains(member.No));

    public int MostDeputies(Call call) => Deputies + Skill(call, eGuildBonus.GUILD_MAX_SECOND_MASTER_COUNT_UP);

    /// <summary>What a guild skill adds; 0 while it isn't learnt.</summary>
    public int Skill(Call call, eGuildBonus kind) =>
        call
            .Store.Open(Info.GuildNo)
            .Get<GuildSkills>()
            .Open.Where(bonus => bonus.BonusType == kind)
            .Select(bonus => bonus.BonusPer)
            .DefaultIfEmpty()
            .Max();

    public GuildMember? Find(long userNo) => Members.Find(member => member.No == userNo);

    public eGuildPosition PositionOf(long userNo) => Find(userNo)?.Position ?? eGuildPosition.None;

    /// <summary>The asking player's place in this guild, if it is one of these.</summary>
    public GuildMember Require(Call call, params ReadOnlySpan<eGuildPosition> positions)
    {
        var member = Find(call.Account.No) ?? throw new Refusal(ResultCode.eGUILD_NOT_EQUAL_MEMBER);
        Refusal.Unless(positions.Length == 0 || positions.Contains(member.Position), ResultCode.eGUILD_INVALID_AUTH);
        return member;
    }

    /// <summary>Master or deputy.</summary>
    public GuildMember RequireOfficer(Call call) => Require(call, eGuildPosition.Master, eGuildPosition.DeputyMaster);

    public GuildMember Add(Account account, DateTime now)
    {
        var member = new GuildMember
        {
            No = account.No,
            Position = eGuildPosition.Member,
            Joined = now,
        };
        Members.Add(member);
        Applicants.Remove(account.No);
        account.Info.GuildNo = Info.GuildNo;
        return member;
    }

    public void Remove(Call call, GuildMember member)
    {
        War.Withdraw(call, Info.GuildNo, member.No);
        var raid = GuildRaid.Of(call, this);
        raid.BreakOff(member.No);
        var account = call.Store.FindAccount(member.No)!;
        // Whoever has left can no longer fetch what the last wars and raids have brought.
        var wars = GuildWarRecord.Of(call, Info.GuildNo);
        wars.SendBoxes(call, account);
        if (!Neighbours.Of(call.Store).Contains(member.No))
        {
            wars.SendSeasonReward(call, this, account);
            while (raid.Tell(member.No) is { } result)
                result.SendBox(call, account);
        }
        Members.Remove(member);
        account.Info.GuildNo = 0;
        call.Store.AfterCommit(() =>
        {
            call.Server.Chat.LeaveGuild(member.No);
            call.Server.War.LeaveGuild(member.No);
        });
        if (Members.Count == 0)
            call.Store.World.Get<Guilds>().Names.Remove(Info.GuildNo);
    }

    /// <summary>Points for a member; the guild gets as many, to spend and for its level.</summary>
    public void Earn(Call call, GuildMember member, int points)
    {
        TurnTo(call);
        Purse.Add(ref Info.Point, points);
        Purse.Add(ref Info.Exp, points);
        Purse.Add(ref member.Points, points);
        Purse.Add(ref member.TotalPoints, points);
        Purse.Add(ref member.WeeklyPoints, points);
    }

    /// <summary>A notice on the board.</summary>
    public void Announce(Call call, GuildNotice notice, params ReadOnlySpan<object> fields) =>
        Write(Notice(call, notice, fields));

    public static _GUILD_BOARD Notice(Call call, GuildNotice notice, params ReadOnlySpan<object> fields) =>
        new() { Message = GuildNotices.Write(call.Tables, notice, fields), RegDateTime = call.Now };

    public void Write(_GUILD_BOARD line)
    {
        Board.Insert(0, line);
        if (Board.Count > BoardLines)
            Board.RemoveRange(BoardLines, Board.Count - BoardLines);
    }

    /// <summary>The guild as its members and others see it.</summary>
    public _GUILD Show(Call call)
    {
        Info.CurrentMemberCount = Members.Count;
        Info.MaxMemberCount = MostMembers(call);
        Info.MaxSecondMasterCount = MostDeputies(call);
        Info.MasterName = Members.Find(member => member.Position == eGuildPosition.Master) is { } master
            ? call.Store.FindAccount(master.No)!.Info.UserName
            : "";
        return Info;
    }

    public List<_GUILD_MEMBER> ShowMembers(Call call) =>
        [.. Members.OrderBy(member => member.Position).Select(member => Show(call, member))];

    public List<_GUILD_MEMBER> ShowApplicants(Call call) => Applicants.ConvertAll(no => Show(call, new GuildMember { No = no }));

    public _GUILD_MEMBER Show(Call call, GuildMember member)
    {
        TurnTo(call);
        var player = new Portrait(call, member.No);
        var leader = player.Leader;
        return new _GUILD_MEMBER
        {
            GuildNo = Info.GuildNo,
            UserNo = member.No,
            UserName = player.Info.UserName,
            UserLevel = player.Level,
            LoginDateTime = player.LastSeen,
            Position = member.Position,
            Comment = member.Comment,
            Point = member.Points,
            AccumPoint = member.TotalPoints,
            WeeklyPoint = member.WeeklyPoints,
            DominationPoint = member.WarPoints,
            IsAttendance = !Calendar.IsNewDay(member.Attended, call.Now),
            LeaderUnitId = leader._nUnitId,
            LeaderUnitLevel = leader._nLevel,
            LeaderUnitGrade = leader._nGrade,
            LeaderUnitUltimate = leader._nUltimateGrade,
            LeaderUnitCostume = player.LeaderCostume,
        };
    }

    /// <summary>Assigns the positions in a neighbours' guild: the member with the most progress leads.</summary>
    public void Settle(Dictionary<long, int> steps)
    {
        Members = [.. Members.OrderByDescending(member => steps[member.No])];
        for (var place = 0; place < Members.Count; place++)
        {
            Members[place].Position = place switch
            {
                0 => eGuildPosition.Master,
                1 => eGuildPosition.DeputyMaster,
                _ => eGuildPosition.Member,
            };
            Members[place].TotalPoints = steps[Members[place].No] * 12;
        }
    }

    /// <summary>Begins a new week, and adds the neighbours' simulated activity since the last one.</summary>
    void TurnTo(Call call)
    {
        if (!Calendar.IsNewWeek(Week, call.Now))
            return;
        Week = Tally.Week(call.Now);
        var steps = Neighbours.Of(call.Store).Steps;
        foreach (var member in Members)
        {
            member.WeeklyPoints = steps.GetValueOrDefault(member.No);
            Purse.Add(ref member.TotalPoints, member.WeeklyPoints);
            Purse.Add(ref Info.Point, member.WeeklyPoints);
            Purse.Add(ref Info.Exp, member.WeeklyPoints);
        }
    }
}

/// <summary>What a guild knows of a member.</summary>
public sealed class GuildMember
{
    public long No { get; set; }
    public eGuildPosition Position { get; set; }
    public DateTime Joined { get; set; }
    public DateTime Attended { get; set; }
    public string Comment { get; set; } = "";

    /// <summary>Points that the member can still spend, and all that were ever earned.</summary>
    public int Points;
    public int TotalPoints;
    public int WeeklyPoints;

    /// <summary>From the territory war.</summary>
    public int WarPoints;
    public int SpentWarPoints { get; set; }

    public void AddWarPoints(int points) => Purse.Add(ref WarPoints, points, int.MaxValue - SpentWarPoints);

    /// <summary>All war points that were ever earned, by which members are ranked.</summary>
    public int TotalWarPoints() => WarPoints + SpentWarPoints;

    /// <summary>Suppression points of this season's guild raid.</summary>
    public int RaidPoints { get; set; }

    /// <summary>The guild's <see cref="GuildQuests.Exchanges"/> when the member was last shown the special quests.</summary>
    public int SeenExchanges { get; set; }
}

/// <summary>All guilds by name, kept with the world.</summary>
[Stored("Guilds")]
public sealed class Guilds
{
    public Dictionary<long, string> Names { get; set; } = [];

    public long Find(string name) =>
        Names.FirstOrDefault(guild => guild.Value.Equals(name, StringComparison.OrdinalIgnoreCase)).Key;
}
