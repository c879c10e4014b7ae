using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Server;

/// <summary>
/// What neighbours do in a war: they attack, guard, build, harvest, mark and use items, in both guilds, and never quicker than a
/// player could.
/// </summary>
sealed class WarRivals(Call call, War war)
{
    /// <summary>So many neighbours of a guild take part at most.</summary>
    public const int MostActive = 6;

    /// <summary>Seconds between two moves.</summary>
    public const int ShortestPause = 6;
    const int LongestPause = 16;

    const int AttacksAtOnce = 2;

    /// <summary>A player, who has five attacks in a war, weighs less than a neighbour who never tires.</summary>
    const double WeightOfPlayer = 0.5;

    /// <summary>Neighbours go for the starting base when their guild has so many times the other's points.</summary>
    const int Superiority = 3;

    static readonly TimeSpan Fight = TimeSpan.FromSeconds(40);

    /// <summary>A player who isn't back so many minutes after the client's limit for a whole attack has lost it.</summary>
    const int GraceMinutes = 2;

    /// <summary>What each island that a player has taken adds to the guild's spirit, and how many of them count.</summary>
    const double SpiritOfDeed = 0.12;
    const int MostDeeds = 5;

    readonly Neighbours neighbours = Neighbours.Of(call.Store);
    readonly WarBattles battles = new(call, war);

    TimeSpan LongestFight =>
        TimeSpan.FromMinutes(call.Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_INGAME_TOTAL_LIMIT_TIME) + GraceMinutes);

    /// <summary>Makes every move that has come due since anybody last looked, each at its own time, and ends the war on time.</summary>
    public static void CatchUp(Call call, War war)
    {
        if (war.IsFromWrongClock(call.Now))
        {
            war.Begin = call.Now - War.Length;
            war.End = call.Now;
        }
        var until = call.Now < war.End ? call.Now : war.End;
        while (!war.IsSettled && war.NextMove <= until)
            new WarRivals(call.At(war.NextMove), war).Move();
        if (!war.IsSettled)
            new WarRivals(call.At(until), war).EndFights();
        if (!war.IsSettled && war.End <= call.Now)
            new WarEnd(call, war).Settle();
    }

    /// <summary>A war that ran out while nobody looked still counts for the season in which it was fought.</summary>
    public static void EndUnwatched(Call call, DateTime seasonBegin)
    {
        foreach (var no in Guild.All(call.Store).ToList())
            if (
                War.Find(call.Store, GuildWarRecord.AsStored(call.Store, no).War) is { IsSettled: false } war
                && war.End <= seasonBegin
            )
                CatchUp(call, war);
    }

    void EndFights()
    {
        foreach (var tile in war.Tiles.FindAll(tile => tile.Attacker != 0))
        {
            var isNeighbour = neighbours.Contains(tile.Attacker);
            if (!war.IsSettled && tile.AttackedSince + (isNeighbour ? Fight : LongestFight) <= call.Now)
                battles.End(tile, tile.Attacker, isNeighbour && call.Chance(ChanceToTake(tile)));
        }
    }

    void Move()
    {
        war.NextMove = call.Now.AddSeconds(call.Random.Next(ShortestPause, LongestPause));
        EndFights();
        var guildNo = war.Guilds[call.Random.Next(2)];
        var members = NeighboursOf(guildNo);
        if (war.IsSettled || members.Count == 0 || !call.Chance(Activity(guildNo)))
            return;
        var member = members[call.Random.Next(members.Count)];
        call.Store.FindAccount(member.No)!.Get<Session>().Hear(call.Now, call.Server.Now);
        Action<GuildMember, long> deed = call.Random.Next(20) switch
        {
            < 10 => Attack,
            < 14 => Guard,
            < 16 => Build,
            < 18 => Harvest,
            < 19 => UseItem,
            _ => Mark,
        };
        deed(member, guildNo);
    }

    List<GuildMember> NeighboursOf(long guildNo) =>
        Guild.Of(call.Store, guildNo).Members.FindAll(member => neighbours.Contains(member.No));

    /// <summary>The share of its turns that a guild takes: it sends no more hands than the other side has.</summary>
    double Activity(long guildNo)
    {
        var enemy = war.EnemyOf(guildNo);
        var theirNeighbours = NeighboursOf(enemy).Count;
        var theirs = theirNeighbours + WeightOfPlayer * (Guild.Of(call.Store, enemy).Members.Count - theirNeighbours);
        return Math.Min(Math.Min(NeighboursOf(guildNo).Count, theirs), MostActive) / MostActive;
    }

    /// <summary>Guarded islands hold more often than not, and those of nobody seldom.</summary>
    double ChanceToTake(WarTile tile)
    {
        var chance =
            Type(tile) == GUILD_DOMINION_TILE_TYPE.StartingBase ? 0.15
            : tile.Teams.Count > 0 ? 0.3
            : tile.GuildNo != 0 ? 0.5
            : 0.85;
        var attackers = call.Store.FindAccount(tile.Attacker)!.Info.GuildNo;
        chance *= Spirit(attackers) / Spirit(tile.GuildNo);
        return (eGuildDominationItem)tile.ItemAt(call.Now) switch
        {
            eGuildDominationItem.None => chance,
            eGuildDominationItem.DamageIncreased => chance * 1.2,
            _ => chance * 0.7,
        };
    }

    /// <summary>
    /// Neighbours fight better where players lead the way. Without this, a player's few battles would be lost among the neighbours'
    /// many, and chance alone would decide the war.
    /// </summary>
    double Spirit(long guildNo)
    {
        var deeds = war
            .Warriors.Where(one => !neighbours.Contains(one.Key) && call.Store.FindAccount(one.Key)!.Info.GuildNo == guildNo)
            .Sum(one => one.Value.Actions.Clear);
        return guildNo == 0 ? 1 : 1 + SpiritOfDeed * Math.Min(deeds, MostDeeds);
    }

    void Attack(GuildMember member, long guildNo)
    {
        // The island's last event tells nothing about the attacker: an item that clears islands may have hit it since.
        var members = NeighboursOf(guildNo);
        var attacks = war.Tiles.FindAll(tile => tile.Attacker != 0 && members.Exists(one => one.No == tile.Attacker));
        if (attacks.Count >= AttacksAtOnce || attacks.Exists(tile => tile.Attacker == member.No))
            return;
        // What the officers have marked comes first.
        var marked = Any(tile =>
            MayAttack(tile, guildNo) && tile.Marks.GetValueOrDefault(guildNo).Kind == eGuildDominationMarking.Attack
        );
        if ((marked ?? Any(tile => MayAttack(tile, guildNo))) is { } goal)
            battles.Attack(goal, member.No);
    }

    bool MayAttack(WarTile tile, long guildNo) =>
        battles.Obstacle(tile, guildNo) is null
        && (
            Type(tile) != GUILD_DOMINION_TILE_TYPE.StartingBase
            || war.Score(call, guildNo) >= Superiority * war.Score(call, war.EnemyOf(guildNo))
        );

    void Guard(GuildMember member, long guildNo)
    {
        if (AnyQuiet(guildNo, tile => !tile.Teams.Exists(team => team.UserNo == member.No)) is not { } tile)
            return;
        var team = new PlacedTeam
        {
            UserNo = member.No,
            Type = eTeamType.GUILD_DOMINATION_TEAM_1,
            Heroes = new Portrait(call, member.No).Team(eTeamType.STAGE_1).ConvertAll(hero => hero._nUnitNo),
        };
        if (war.Place(call, tile, team))
            Note(member, tile, eGuildDominationPointType.Defense, eDominationMessageType.Arrangement);
    }

    void Build(GuildMember member, long guildNo)
    {
        if (AnyQuiet(guildNo, tile => Row(tile).function_next_id != 0) is not { } tile)
            return;
        tile.Id = Row(tile).function_next_id;
        Note(member, tile, eGuildDominationPointType.Build, eDominationMessageType.Reinforce);
    }

    void Harvest(GuildMember member, long guildNo)
    {
        // What players could harvest stays theirs.
        if (NeighboursOf(guildNo).Count < Guild.Of(call.Store, guildNo).Members.Count)
            return;
        if (AnyQuiet(guildNo, tile => Type(tile) == GUILD_DOMINION_TILE_TYPE.Farm) is not { } tile)
            return;
        tile.Harvested = call.Now;
        Note(member, tile, eGuildDominationPointType.Natural, eDominationMessageType.Collect);
    }

    /// <summary>Neighbours only strengthen the defenders of an island; nothing that they put down shuts a player out.</summary>
    void UseItem(GuildMember member, long guildNo)
    {
        if (AnyQuiet(guildNo, tile => Row(tile).function_item != 0 && !tile.IsOccupiedByItem(call.Now)) is not { } tile)
            return;
        tile.Put(call.Tables.GetDominionItemTable((int)eGuildDominationItem.DamageReceivedReduced)!, call.Now);
        Note(member, tile, eGuildDominationPointType.Item, eDominationMessageType.ItemUse);
    }

    /// <summary>Where a player leads the guild, the marks are left to that player.</summary>
    void Mark(GuildMember member, long guildNo)
    {
        var isLedByNeighbour = NeighboursOf(guildNo).Exists(one => one.Position == eGuildPosition.Master);
        if (isLedByNeighbour && Any(tile => MayAttack(tile, guildNo)) is { } goal)
            call.Server.War.Mark(
                war,
                guildNo,
                goal,
                eGuildDominationMarking.Attack,
                eGuildDominationMarkingNumber.Marking_1,
                true
            );
    }

    void Note(GuildMember member, WarTile tile, eGuildDominationPointType points, eDominationMessageType message)
    {
        battles.Earn(member.No, points);
        war.Changed(call, tile, message, member.No);
    }

    UTable_DominionTile Row(WarTile tile) => call.Tables.GetDominionTileTable(tile.Id)!;

    GUILD_DOMINION_TILE_TYPE Type(WarTile tile) => (GUILD_DOMINION_TILE_TYPE)Row(tile).tile_type;

    /// <summary>One of the guild's own islands that nobody attacks.</summary>
    WarTile? AnyQuiet(long guildNo, Func<WarTile, bool> fits) =>
        Any(tile => tile.GuildNo == guildNo && tile.Attacker == 0 && fits(tile));

    WarTile? Any(Predicate<WarTile> fits)
    {
        var fitting = war.Tiles.FindAll(fits);
        return fitting.Count == 0 ? null : fitting[call.Random.Next(fitting.Count)];
    }
}
