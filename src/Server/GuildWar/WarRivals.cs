using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What neighbours do in a war: they attack, guard, build and harvest, in both guilds, and never quicker than a player could.</summary>
sealed class WarRivals(Call call, War war)
{
    static readonly TimeSpan Fight = TimeSpan.FromSeconds(40);

    /// <summary>A player who doesn't come back from a battle has lost it.</summary>
    static readonly TimeSpan LongestFight = TimeSpan.FromMinutes(10);

    const int ShortestPause = 6;
    const int LongestPause = 16;

    readonly Neighbours neighbours = Neighbours.Of(call.Store);
    readonly WarBattles battles = new(call, war);

    public void Move()
    {
        foreach (var tile in war.Tiles.Where(tile => tile.Attacker != 0).ToList())
        {
            var isNeighbour = neighbours.Contains(tile.Attacker);
            if (tile.AttackedSince + (isNeighbour ? Fight : LongestFight) <= call.Now)
                battles.End(tile, tile.Attacker, isNeighbour && call.Chance(Strength(tile)));
            if (war.IsSettled)
                return;
        }
        if (war.NextMove > call.Now)
            return;
        war.NextMove = call.Now.AddSeconds(call.Random.Next(ShortestPause, LongestPause));
        var guildNo = war.Guilds[call.Random.Next(2)];
        var members = Guild.Of(call.Store, guildNo).Members.FindAll(member => neighbours.Contains(member.No));
        if (members.Count == 0)
            return;
        var player = members[call.Random.Next(members.Count)].No;
        var luck = call.Random.Next(10);
        if (luck < 5)
            Attack(player, guildNo);
        else if (luck < 8)
            Guard(player, guildNo);
        else if (luck < 9)
            Build(player, guildNo);
        else
            Harvest(player, guildNo);
    }

    /// <summary>Guarded islands hold more often than not, and those of nobody seldom.</summary>
    static double Strength(WarTile tile) =>
        tile.Teams.Count > 0 ? 0.3
        : tile.GuildNo != 0 ? 0.5
        : 0.85;

    void Attack(long player, long guildNo)
    {
        const int atOnce = 2;
        if (
            war.Tiles.Count(tile => tile.Attacker != 0 && neighbours.Contains(tile.Attacker) && tile.EventGuild == guildNo)
            >= atOnce
        )
            return;
        // Whether a war ends early is left to the players.
        if (
            Any(tile =>
                battles.Obstacle(tile, guildNo) is null && Type(tile) != UGameDefine.GUILD_DOMINION_TILE_TYPE.StartingBase
            ) is
            { } goal
        )
            battles.Attack(goal, player);
    }

    void Guard(long player, long guildNo)
    {
        var heroes = new Portrait(call, player).Team(eTeamType.STAGE_1).ConvertAll(hero => hero._nUnitNo);
        if (
            Any(tile => tile.GuildNo == guildNo && tile.Attacker == 0 && !tile.Teams.Exists(team => team.UserNo == player))
                is not { } tile
            || !war.Place(
                call,
                tile,
                new PlacedTeam
                {
                    UserNo = player,
                    Type = eTeamType.GUILD_DOMINATION_TEAM_1,
                    Heroes = heroes,
                }
            )
        )
            return;
        battles.Earn(player, eGuildDominationPointType.Defense);
        war.Changed(call, tile, eDominationMessageType.Arrangement, player);
    }

    void Build(long player, long guildNo)
    {
        if (
            Any(tile =>
                tile.GuildNo == guildNo && tile.Attacker == 0 && call.Tables.GetDominionTileTable(tile.Id)!.function_next_id != 0
            )
            is not { } tile
        )
            return;
        tile.Id = call.Tables.GetDominionTileTable(tile.Id)!.function_next_id;
        battles.Earn(player, eGuildDominationPointType.Build);
        war.Changed(call, tile, eDominationMessageType.Reinforce, player);
    }

    void Harvest(long player, long guildNo)
    {
        // What players could harvest stays theirs.
        if (Guild.Of(call.Store, guildNo).Members.Exists(member => !neighbours.Contains(member.No)))
            return;
        if (Any(tile => tile.GuildNo == guildNo && Type(tile) is UGameDefine.GUILD_DOMINION_TILE_TYPE.Farm) is not { } tile)
            return;
        tile.Harvested = call.Now;
        battles.Earn(player, eGuildDominationPointType.Natural);
        war.Changed(call, tile, eDominationMessageType.Collect, player);
    }

    UGameDefine.GUILD_DOMINION_TILE_TYPE Type(WarTile tile) =>
        (UGameDefine.GUILD_DOMINION_TILE_TYPE)call.Tables.GetDominionTileTable(tile.Id)!.tile_type;

    WarTile? Any(Func<WarTile, bool> fits)
    {
        var fitting = war.Tiles.Where(fits).ToList();
        return fitting.Count == 0 ? null : fitting[call.Random.Next(fitting.Count)];
    }
}
