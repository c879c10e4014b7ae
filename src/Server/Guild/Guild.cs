using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A guild, kept under its own number.</summary>
public sealed class Guild
{
    public _GUILD Info { get; set; } = new();
    public List<GuildMember> Members { get; set; } = [];

    public static Guild Of(Store store, long no) => store.Open(no).Get<Guild>();

    public static Guild Found(Store store, string name)
    {
        var no = store.NextNo();
        store.World.Get<Guilds>().Names[no] = name;
        var guild = Of(store, no);
        guild.Info = new _GUILD { GuildNo = no, Name = name };
        return guild;
    }

    public GuildMember? Find(long userNo) => Members.Find(member => member.No == userNo);

    public eGuildPosition PositionOf(long userNo) => Find(userNo)?.Position ?? eGuildPosition.None;

    public void Add(Account account, DateTime now)
    {
        Members.Add(new GuildMember { No = account.No, Position = eGuildPosition.Member, Joined = now });
        account.Info.GuildNo = Info.GuildNo;
    }

    /// <summary>Gives the members of a new guild their places: who has come farthest leads.</summary>
    public void Settle(Dictionary<long, int> steps)
    {
        Members = [.. Members.OrderByDescending(member => steps[member.No])];
        for (var place = 0; place < Members.Count; place++)
        {
            Members[place].Position = place switch { 0 => eGuildPosition.Master, 1 => eGuildPosition.DeputyMaster, _ => eGuildPosition.Member };
            Members[place].TotalPoints = steps[Members[place].No] * 12;
            Members[place].WeeklyPoints = steps[Members[place].No];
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
    public int Points { get; set; }
    public int TotalPoints { get; set; }
    public int WeeklyPoints { get; set; }
    public int WarPoints { get; set; }
}

/// <summary>All guilds by name, kept with the world.</summary>
public sealed class Guilds
{
    public Dictionary<long, string> Names { get; set; } = [];
}
