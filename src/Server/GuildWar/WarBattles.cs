/*
 * Carries out the steps of an attack on a war's island and keeps the points that members earn by
 * them. A caller asks Obstacle first, then Attack marks the island as taken, and End frees it
 * again and either hands it over or leaves it with its holder. A victory also sends the guards
 * home through Dismiss and Release, and the fall of a starting base settles the war. The state
 * lies in the war's tiles and warriors and in the heroes' guard flags, so an instance can be made
 * anew for each request.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>How an attack on an island begins and ends, for players and neighbours alike.</summary>
sealed class WarBattles(Call call, War war)
{
    static readonly TimeSpan Protection = TimeSpan.FromSeconds(60);

    /// <summary>
    /// The league of the guild that signed up counts for both sides, so the same deed earns the
    /// same points in either guild. AsStored keeps a new season from changing the score on the way.
    /// </summary>
    UTable_DominionLeague League =>
        call.Tables.GetDominionLeagueTable(
            (int)GuildWarRecord.LeagueOf(call, GuildWarRecord.AsStored(call.Store, war.Guilds[0]).Score)
        )!;

    /// <summary>Why a guild can't attack an island now; nothing when it can.</summary>
    public ResultCode? Obstacle(WarTile tile, long guildNo)
    {
        // An island can be attacked only from an own one beside it, and only if its kind allows
        // attacks.
        if (
            tile.GuildNo == guildNo
            || call.Tables.GetDominionTileTable(tile.Id)!.function_attack == 0
            || !war.Around(tile).Any(other => other.GuildNo == guildNo)
        )
            return ResultCode.eDOMINATION_BATTLE_INVALID_MAP;
        if (tile.Attacker != 0)
            return ResultCode.eDOMINATION_BATTLE_IN;
        // Protection ends at the very moment of ProtectedUntil: from then on the attack is
        // allowed.
        return tile.ProtectedUntil > call.Now ? ResultCode.eDOMINATION_BATTLE_SHILED : null;
    }

    /// <summary>
    /// Tests nothing itself, so Obstacle must have been asked before. The points for attacking are
    /// earned here, whatever the outcome.
    /// </summary>
    public void Attack(WarTile tile, long userNo)
    {
        tile.Attacker = userNo;
        tile.AttackedSince = call.Now;
        Earn(userNo, eGuildDominationPointType.Attact);
        war.Changed(call, tile, eDominationMessageType.Attack, userNo);
    }

    /// <summary>
    /// Who enters the war has left the attack that still seems to run, by closing the game for instance. It has failed, or nobody
    /// could attack there for minutes.
    /// </summary>
    public void EndLeftAttacks(long userNo)
    {
        // With beaten left at 0 the first team on guard, if there is one, counts as the holder and
        // earns the points for a defence. A late report by the client is then refused, since the
        // island no longer names the attacker.
        foreach (var tile in war.Tiles.FindAll(tile => tile.Attacker == userNo))
            End(tile, userNo, isVictory: false);
    }

    /// <summary>Tells the outcome, and hands the island over after a victory.</summary>
    /// <param name="beaten">How many teams a failed attack got past. The next one has held the island; the others didn't fight.</param>
    public List<_Guild_Domination_Battle_End_Event> End(WarTile tile, long userNo, bool isVictory, int beaten = 0)
    {
        var attacker = call.Store.FindAccount(userNo)!.Info;
        // Kept now, because a victory overwrites the owner before the messages go out.
        var before = tile.GuildNo;
        // With teams A, B, C and beaten 1, the first two are taken and B is the holder. If beaten
        // reaches the number of teams, the last one still holds. A victory and an unguarded island
        // have no holder.
        var holder = isVictory ? null : tile.Teams.Take(beaten + 1).LastOrDefault();
        // Teams before the holder have lost; without a holder that means all of them. An owner of
        // several beaten teams is named once.
        var defenders = tile.Teams.TakeWhile(team => team != holder).Select(team => team.UserNo).Distinct().ToList();
        tile.Attacker = 0;
        // A failed attack uses up one use of the item, and never takes the count below 0.
        tile.ItemUses = isVictory ? 0 : Math.Max(0, tile.ItemUses - 1);
        var events = defenders.ConvertAll(no => Event(tile, before, eDominationMessageType.DefensiveFail, NameOf(no)));
        if (holder != null)
            events.Add(Event(tile, before, eDominationMessageType.DefensiveSuccess, NameOf(holder.UserNo)));
        // The outcome of the whole attack goes first, ahead of the lines for single defenders.
        events.Insert(
            0,
            Event(tile, before, isVictory ? eDominationMessageType.Occupation : eDominationMessageType.AttackFail, "")
        );
        if (isVictory)
        {
            // The guards go before the new owner is set, so no team of the old holder stays on the
            // island.
            Dismiss(tile);
            tile.GuildNo = attacker.GuildNo;
            // What was marked for an attack is done.
            var (mark, number) = tile.Marks.GetValueOrDefault(attacker.GuildNo);
            // Only the victor's own attack mark is taken off; a mark of another kind stays, and so
            // do those of the other guild.
            if (mark == eGuildDominationMarking.Attack)
                call.Server.War.Mark(war, attacker.GuildNo, tile, mark, number, isSet: false);
            tile.Item = 0;
            tile.ItemEnds = call.Now;
            tile.ProtectedUntil = call.Now + Protection;
            Earn(userNo, eGuildDominationPointType.Clear);
        }
        else if (holder != null)
            Earn(holder.UserNo, eGuildDominationPointType.DefenseSuccess);
        // This shows the island to everybody, so owner, item and protection must be final by now.
        war.Changed(call, tile, isVictory ? eDominationMessageType.Occupation : eDominationMessageType.AttackFail, userNo);
        call.Server.War.Tell(war, new PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES { ListBattleEvent = events });
        if (
            isVictory
            && call.Tables.GetDominionTileTable(tile.Id)!.tile_type == (int)UGameDefine.GUILD_DOMINION_TILE_TYPE.StartingBase
        )
        {
            // The war is settled last, when the island has changed hands and the outcome has been
            // told.
            war.IsDecidedEarly = true;
            new WarEnd(call, war).Settle(attacker.GuildNo);
        }
        return events;

        string NameOf(long no) => call.Store.FindAccount(no)!.Info.UserName;

        _Guild_Domination_Battle_End_Event Event(WarTile tile, long before, eDominationMessageType what, string defender) =>
            new()
            {
                GuildNo = attacker.GuildNo,
                AttackUserName = attacker.UserName,
                DefenseUserName = defender,
                TileId = tile.Id,
                X = tile.X,
                Y = tile.Y,
                MessageType = what,
                BeforeGuildNo = before,
            };
    }

    /// <summary>Removes the teams from a tile, and tells their owners that the heroes are no longer on guard.</summary>
    public List<_Guild_Domination_User_Unit_Use_Limit> Dismiss(WarTile tile)
    {
        // ToList makes Release run at once. Left lazy, the query would run after Teams is cleared,
        // and no hero would be set free.
        var limits = tile
            .Teams.GroupBy(team => team.UserNo)
            .Select(own => new _Guild_Domination_User_Unit_Use_Limit
            {
                UserNo = own.Key,
                ListUnitLimit = [.. own.SelectMany(team => Release(team))],
            })
            .ToList();
        tile.Teams.Clear();
        if (limits.Count > 0)
            call.Server.War.Tell(war, new PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES { ListUserLimit = limits });
        return limits;
    }

    /// <summary>
    /// Frees the heroes but leaves the team on its tile; the caller has to remove it, as Dismiss
    /// and War.Withdraw do. Heroes that the owner no longer has are skipped.
    /// </summary>
    public List<_UNIT_USE_LIMIT> Release(PlacedTeam team)
    {
        var owner = call.Store.FindAccount(team.UserNo)!;
        var heroes = team.Heroes.Select(owner.FindHero).OfType<_UNIT_INFO>().ToList();
        foreach (var hero in heroes)
            hero._dominationDefense = false;
        return heroes.ConvertAll(Limit);
    }

    /// <summary>
    /// A copy of the hero's state at this moment, so flags and times must be changed before the
    /// call.
    /// </summary>
    public static _UNIT_USE_LIMIT Limit(_UNIT_INFO hero) =>
        new()
        {
            _nUnitNo = hero._nUnitNo,
            _nUnitId = hero._nUnitId,
            _dominationDefense = hero._dominationDefense,
            _dominationBattle = hero._dominationBattle,
            _dtGuildDominationUseDatetime = hero._dtGuildDominationUseDatetime,
        };

    /// <summary>Counts what a member did, with the points that the league gives for it.</summary>
    public void Earn(long userNo, eGuildDominationPointType what)
    {
        // The warrior is made on first use with empty actions, which is why the number is written
        // each time.
        var actions = war.Warrior(userNo).Actions;
        actions.UserNo = userNo;
        Earn(actions, what, League);
    }

    /// <summary>
    /// Each deed raises its own counter by one and the points by the league's value: with 30 for
    /// Clear, 100 points and 2 clears become 130 and 3. A kind that isn't named counts as a
    /// successful defence, so a new one needs its own line.
    /// </summary>
    public static void Earn(_Guild_Domination_User_Action actions, eGuildDominationPointType what, UTable_DominionLeague league)
    {
        actions.Point += what switch
        {
            eGuildDominationPointType.Attact => Count(ref actions.Attact, league.reward_guild_point_attack),
            eGuildDominationPointType.Clear => Count(ref actions.Clear, league.reward_guild_point_clear),
            eGuildDominationPointType.Defense => Count(ref actions.Defense, league.reward_guild_point_defense),
            eGuildDominationPointType.Natural => Count(ref actions.Natural, league.reward_guild_point_natural),
            eGuildDominationPointType.Build => Count(ref actions.Build, league.reward_guild_point_build),
            eGuildDominationPointType.Item => Count(ref actions.Item, league.reward_guild_point_item),
            _ => Count(ref actions.DefenseSuccess, league.reward_guild_point_safe),
        };

        static int Count(ref int times, int points)
        {
            times++;
            return points;
        }
    }
}
