/*
 * Opens and closes a player's battle in a guild war. Attack checks the island and the heroes,
 * takes the stamina, notes a token, the place and the team in the player's Warrior, and gives the
 * client the defenders. The client fights and reports to End, which accepts the report only with
 * that token and while the island still names the player as attacker. Both leave the island's own
 * change to WarBattles, and End must follow an Attack, since it reads the place and the heroes
 * from the Warrior.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A player's attack on an island: it frames a battle that the client fights.</summary>
[Operations]
static class WarBattleOperations
{
    /// <summary>The team of an island that nobody guards.</summary>
    const int Places = 4;

    /// <summary>The result that the client reports for a defending team that lost its round.</summary>
    const byte Beaten = 0;

    static GuildDominationBattleStartRes Attack(Call call, GuildDominationBattleStartReq request)
    {
        var war = War.Running(call);
        var battles = new WarBattles(call, war);
        var tile = war.Tile(request.TargetMap);
        if (battles.Obstacle(tile, call.Info.GuildNo) is { } code)
            throw new Refusal(code);
        var team = request
            .ListTeamUnitNo.Where(no => no != 0)
            .Select(no => call.Hero(no, ResultCode.eDOMINATION_BATTLE_INVALID_UNIT))
            .ToList();
        Refusal.Unless(
            team.Count > 0 && team.TrueForAll(hero => WarFieldOperations.IsFree(call, hero)),
            ResultCode.eDOMINATION_BATTLE_INVALID_UNIT
        );
        // The item counts as it stands at this moment. Without a row for it the team is not
        // restricted.
        if (call.Tables.GetDominionItemTable(tile.ItemAt(call.Now)) is { } item)
            RefuseUnlessAllowed(call, item, team);
        // Payment follows the checks on island, team and item, so an attack refused by them costs
        // no stamina. It also precedes the first change to the warrior and the tile.
        call.Staminas.Pay(
            eStaminaType.GuildDomination,
            WarFieldOperations.Value(call, UGameDefine.GUILD_VALUE.DOMINION_STAMINA_COST_ATTACK),
            ResultCode.eDOMINATION_BATTLE_STAMINA_NOT_ENOUGH
        );

        var warrior = war.Warrior(call.Account.No);
        // A new token replaces the last one, so only the player's latest battle can be reported.
        warrior.Token = Guid.NewGuid().ToString("N");
        warrior.X = tile.X;
        warrior.Y = tile.Y;
        warrior.Heroes = team.ConvertAll(hero => hero._nUnitNo);
        // The heroes of a damaged account can't be read: nobody would come to fight, and the battle would never end.
        tile.Teams.RemoveAll(placed => call.Store.FindAccount(placed.UserNo)!.IsDamaged);
        battles.Attack(tile, call.Account.No);
        // Defenders are numbered from 1 in the order of tile.Teams. WarBattles.End counts beaten
        // teams from the front of that same list.
        return new GuildDominationBattleStartRes
        {
            TargetMap = war.Show(call, tile, call.Account.No),
            BattleToken = warrior.Token,
            Stamina = WarFieldOperations.Stamina(call),
            ListEnemy =
                tile.Teams.Count > 0
                    ? [.. tile.Teams.Select((placed, order) => Defender(call, placed, order + 1))]
                    : [Wild(call)],
        };
    }

    /// <summary>What the client tells of the battle is its outcome; everything else the server knows.</summary>
    static GuildDominationBattleEndRes End(Call call, GuildDominationBattleEndReq request)
    {
        var war = War.Known(call);
        // The beginning needn't be tested here: a token comes only from Attack, which has passed
        // War.Running.
        Refusal.Unless(!war.IsSettled, ResultCode.eDOMINATION_ENTER_BATTLE_OVER);
        var warrior = war.Warrior(call.Account.No);
        var tile = war.Tile(warrior.X, warrior.Y);
        // The empty token needs its own test, since it would equal an empty one in the request.
        // The attacker is tested as well, because EndLeftAttacks or a withdrawal from the guild
        // can free the island while the token stays.
        Refusal.Unless(
            warrior.Token != "" && warrior.Token == request.BattleToken && tile.Attacker == call.Account.No,
            ResultCode.eDOMINATION_BATTLE_END_TIME_LIMIT
        );
        // The token is used up here, so a second report of the same battle is refused.
        warrior.Token = "";
        // Only numbers were kept since the attack. A hero that the account no longer has is
        // dropped without an error.
        var team = warrior.Heroes.Select(call.Account.FindHero).OfType<_UNIT_INFO>().ToList();
        foreach (var hero in team)
            hero._dtGuildDominationUseDatetime = call.Now;
        // Limit copies the values, so it has to run after the time of use is set, or the client
        // would get the old time.
        var limits = team.ConvertAll(WarBattles.Limit);
        // Counting stops at the first team that wasn't beaten: results 0, 0, 1, 0 give 2, and the
        // third team is the one that held.
        var beaten = request.listEnmeyTeam.TakeWhile(defender => defender.Result == Beaten).Count();
        var isVictory = request.BattleResult == 1;
        var events = new WarBattles(call, war).End(tile, call.Account.No, isVictory, beaten);
        WarFieldOperations.TellLimits(call, war, call.Account.No, limits);
        // The winner and the end of the war are read only now, because the fall of a starting base
        // settles the war within the call above.
        return new GuildDominationBattleEndRes
        {
            TargetMap = war.Show(call, tile, call.Account.No),
            BonusReward = TokenEvent.DropForVictory(call, isVictory),
            ListUnit = limits,
            IsGameEnd = war.IsSettled,
            WinGuildNo = war.Winner,
            ListBattleEvent = events,
        };
    }

    static void RefuseUnlessAllowed(Call call, UTable_DominionItem item, List<_UNIT_INFO> team)
    {
        // The limit itself is still allowed: at 10, grades 3, 3 and 4 pass, while 3, 4 and 4 are
        // refused.
        Refusal.Unless(
            !item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.AttackLimit_Grade)
                || team.Sum(hero => hero._nGrade) <= item.GetRoleValue(UGameDefine.GUILD_DOMINION_ROLE_TYPE.AttackLimit_Grade),
            ResultCode.eDOMINATION_BATTLE_INVALID_UNIT_GRADE
        );
        // Here the value names the barred unit group, and a single hero of it refuses the whole
        // team.
        Refusal.Unless(
            !item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.AttackLimit_Region)
                || !team.Exists(hero =>
                    call.Tables.GetUnitTable(hero._nUnitId)!.unit_group
                    == item.GetRoleValue(UGameDefine.GUILD_DOMINION_ROLE_TYPE.AttackLimit_Region)
                ),
            ResultCode.eDOMINATION_BATTLE_INVALID_UNIT_NATION
        );
    }

    /// <summary>
    /// The account must be readable; Attack has removed the teams of damaged ones before it comes
    /// here.
    /// </summary>
    static _Guild_Domination_Battle_User Defender(Call call, PlacedTeam placed, int order)
    {
        var owner = call.Store.FindAccount(placed.UserNo)!.Info;
        var heroes = owner._listUnitInfo.FindAll(hero => placed.Heroes.Contains(hero._nUnitNo));
        // The team always has four places, and those beyond the placed heroes carry 0 as number
        // and id. Orbs and costumes with unit number 0 are left out, even if a place of the team
        // holds 0 too.
        return new _Guild_Domination_Battle_User
        {
            UserNo = owner.UserNo,
            UserName = owner.UserName,
            enemyTeamType = placed.Type,
            enemyTeamId = order,
            OrderNo = order,
            enemyUnit = heroes,
            enemyTeam =
            [
                .. Enumerable
                    .Range(0, Places)
                    .Select(slot => new _TEAM_INFO
                    {
                        TeamType = (byte)placed.Type,
                        TeamSlot = (byte)slot,
                        UnitNo = placed.Heroes.ElementAtOrDefault(slot),
                        UnitID = heroes.Find(hero => hero._nUnitNo == placed.Heroes.ElementAtOrDefault(slot))?._nUnitId ?? 0,
                    }),
            ],
            enemyOrb = owner._listOrbInfo.FindAll(orb => orb.UnitNo != 0 && placed.Heroes.Contains(orb.UnitNo)),
            costume = owner._listCostumeInfo.FindAll(costume => costume.UnitNo != 0 && placed.Heroes.Contains(costume.UnitNo)),
        };
    }

    /// <summary>The built-in team that defends an unguarded tile. The client knows it by its row.</summary>
    static _Guild_Domination_Battle_User Wild(Call call)
    {
        // The strength follows the attacking guild's present score, not that of the island's
        // holder.
        var group = call
            .Tables.GetDominionLeagueTable((int)GuildWarRecord.LeagueOf(call, GuildWarRecord.Of(call, call.Info.GuildNo).Score))!
            .bot_group;
        // Every group that a league names needs at least one row: for an empty list Next(0) gives
        // 0, and the index would throw.
        var teams = call.Tables.GetSpecialPVPBotTableList().FindAll(bot => bot.bot_group == group);
        return new _Guild_Domination_Battle_User
        {
            IsBot = true,
            BotGroup = group,
            BotId = teams[call.Random.Next(teams.Count)].id,
            OrderNo = 1,
            enemyTeamType = eTeamType.GUILD_DOMINATION_TEAM_1,
        };
    }
}
