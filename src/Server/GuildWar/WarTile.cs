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

    /// <summary>An item lasts until a time, or for a number of battles.</summary>
    public DateTime ItemEnds { get; set; }
    public int ItemUses { get; set; }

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

    /// <summary>The item that is in force; 0 for none.</summary>
    public int ItemAt(DateTime now) => ItemEnds > now || ItemUses > 0 ? Item : 0;

    /// <summary>The protection after a conquest takes an item's place, too.</summary>
    public bool IsOccupiedByItem(DateTime now) => ItemAt(now) != 0 || ProtectedUntil > now;

    public void Put(UTable_DominionItem item, DateTime now)
    {
        const int counted = 2;
        Item = item.id;
        ItemUses = item.keep_type == counted ? item.keep_value : 0;
        ItemEnds = item.keep_type == counted ? now : now.AddSeconds(item.keep_value);
        if (item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.AttackImpossible))
            ProtectedUntil = ItemEnds;
    }
}

/// <summary>A team that defends an island, as it was when it was placed.</summary>
public sealed class PlacedTeam
{
    public long UserNo { get; set; }
    public eTeamType Type { get; set; }

    /// <summary>Heroes by slot; 0 for an empty one.</summary>
    public List<long> Heroes { get; set; } = [];
}
