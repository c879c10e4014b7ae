using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>An island in a war. Players get it as <see cref="War.Show"/> makes it for them.</summary>
public sealed class WarTile
{
    public int X { get; set; }
    public int Y { get; set; }
    public int Id { get; set; }

    /// <summary>0 for nobody.</summary>
    public long GuildNo { get; set; }

    public int Item { get; set; }
    public DateTime ItemEnds { get; set; }

    /// <summary>Grows with every change: the client drops what isn't newer.</summary>
    public DateTime Updated { get; set; }

    public DateTime Harvested { get; set; }

    /// <summary>Who attacks it at present, 0 for nobody, and since when.</summary>
    public long Attacker { get; set; }
    public DateTime AttackedSince { get; set; }

    /// <summary>Nobody may attack before.</summary>
    public DateTime ProtectedUntil { get; set; }

    public List<PlacedTeam> Teams { get; set; } = [];

    /// <summary>What each guild has marked here.</summary>
    public Dictionary<long, (eGuildDominationMarking Kind, eGuildDominationMarkingNumber Number)> Marks { get; set; } = [];

    // What happened here last.
    public string EventUser { get; set; } = "";
    public long EventGuild { get; set; }
    public eDominationMessageType Event { get; set; }
}

/// <summary>A team that defends an island, as it was when it was placed.</summary>
public sealed class PlacedTeam
{
    public long UserNo { get; set; }
    public eTeamType Type { get; set; }

    /// <summary>Heroes by slot; 0 for an empty one.</summary>
    public List<long> Heroes { get; set; } = [];
}
