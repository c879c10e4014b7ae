/*
 * Answers what players ask of the war map outside battle: looking at islands, building,
 * harvesting, using items, posting guards and buying rest or stamina. A handler that changes an
 * island gets the running war, finds the tile, refuses by throwing through Refusal.Unless, takes
 * the price, changes the tile and ends with war.Changed, then builds its answer from the changed
 * state. The handlers share the tiles, the manas and reset count of each warrior, and the guard
 * flag and last-use time on the heroes. The helpers at the end hold the common checks and
 * payments, and IsFree decides there whether a hero may be posted.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What players do on the islands, battles aside.</summary>
[Operations]
static class WarFieldOperations
{
    /// <summary>
    /// Cost lists name manas by id, and the id less this number is the index into a warrior's
    /// Manas: 4001 is index 0 and 4003 is index 2.
    /// </summary>
    const int FirstMana = 4001;
    /// <summary>
    /// Any other cost type in a request is paid with manas and stamina instead.
    /// </summary>
    const byte PaidWithRubies = 1;

    /// <summary>The target type of an item that is put on an island of somebody else.</summary>
    const int ForAttackers = 2;

    /// <summary>
    /// Asks for the known war, not the running one, because a settled war is still shown here.
    /// </summary>
    static GuildDominationMapRes ShowMap(Call call, GuildDominationMapReq request)
    {
        var war = War.Known(call);
        // A client that was elsewhere when the war ended hears it again.
        if (war.IsSettled)
            call.Server.War.Tell(war, new PROTOCOL_GUILD_DOMINATION_GAME_END_RES(), call.Info.GuildNo);
        return new GuildDominationMapRes { listMap = war.Tiles.ConvertAll(tile => war.ShowAnew(call, tile)) };
    }

    static GuildDominationMapXYRes ShowIsland(Call call, GuildDominationMapXYReq request)
    {
        var war = War.Running(call);
        var shown = war.ShowAnew(call, war.Tile(request.TargetMap));
        return new GuildDominationMapXYRes { Map = shown, ListTeam = shown.ListTeam };
    }

    /// <summary>
    /// A tile keeps its marks by guild number, so a guild has at most one on an island, and the
    /// other guild's marks are left out of the answer.
    /// </summary>
    static GuildDominationMarkingRes ListMarks(Call call, GuildDominationMarkingReq request)
    {
        var war = War.Running(call);
        var own = call.Info.GuildNo;
        return new GuildDominationMarkingRes
        {
            ListMarking =
            [
                .. war
                    .Tiles.Where(tile => tile.Marks.ContainsKey(own))
                    .Select(tile => new PROTOCOL_GUILD_DOMINATION_MAP_MARKING
                    {
                        GuildNo = own,
                        Action = eGuildDominationMarkingAction.Enter,
                        Marking = tile.Marks[own].Kind,
                        MarkingNumber = tile.Marks[own].Number,
                        MapKey = war.Warrior(call.Account.No).Key,
                        X = tile.X,
                        Y = tile.Y,
                    }),
            ],
        };
    }

    /// <summary>Builds on an empty island, or makes a building better.</summary>
    static GuildDominationBuildRes Build(Call call, GuildDominationBuildReq request)
    {
        var war = War.Running(call);
        var tile = Own(call, war, request.TargetMap);
        var before = call.Tables.GetDominionTileTable(tile.Id)!;
        // The tile id comes from the client, so one without a row is refused here, before anything
        // is compared or paid.
        var after =
            call.Tables.GetDominionTileTable(request.TileId) ?? throw new Refusal(ResultCode.eDOMINATION_BUILD_INVALID_MAP);
        // It is an upgrade when the present row names the wanted one as its next. Otherwise the
        // island must be open to development, and the wanted row must be level 1 of the same
        // group: with function_develop 3, a level 1 row of group 3 passes, and level 2 of group 3
        // or level 1 of group 4 is refused. The test against 0 keeps an island that can't be
        // developed from matching a row whose group is 0.
        var isUpgrade = before.function_next_id == after.id;
        Refusal.Unless(
            isUpgrade || before.function_develop != 0 && before.function_develop == after.develop_group && after.tile_lv == 1,
            ResultCode.eDOMINATION_BUILD_BEFORE_OHTER_BUILD
        );
        // A tile has an attacker other than 0 while it is being attacked, and its building must
        // not change during that time.
        Refusal.Unless(tile.Attacker == 0, ResultCode.eDOMINATION_BUILD_RESTRICT);
        Pay(
            call,
            war,
            after.cost_count,
            after.GetCostTypeList(),
            after.GetCostValueList(),
            after.cost_pay_value,
            ResultCode.eDOMINATION_BUILD_COST_NOT_ENOUGH
        );
        // Whatever is looked up by the tile's id follows the new row from here on. A harvest that
        // was ready before an upgrade is therefore paid at the upgraded amount, while a new
        // building has to wait a full cycle for its first one.
        tile.Id = after.id;
        // What an upgraded building has ready stays to be collected.
        if (!isUpgrade)
            tile.Harvested = call.Now;
        new WarBattles(call, war).Earn(call.Account.No, eGuildDominationPointType.Build);
        war.Changed(call, tile, eDominationMessageType.Reinforce, call.Account.No);
        return new GuildDominationBuildRes
        {
            TargetMap = war.Show(call, tile, call.Account.No),
            DominationUser = WarLobbyOperations.Show(call, war),
            Stamina = Stamina(call),
        };
    }

    /// <summary>
    /// The waiting time belongs to the island, but the yield goes to the member who asks. One
    /// member's harvest therefore makes the whole guild wait for the next.
    /// </summary>
    static GuildDominationCollectResourceRes Harvest(Call call, GuildDominationCollectResourceReq request)
    {
        var war = War.Running(call);
        var tile = Own(call, war, request.TargetMap);
        var row = call.Tables.GetDominionTileTable(tile.Id)!;
        // Mills give flour, paper mills paper, quarries brick.
        var kind = Array.FindIndex(Products, row.HasRoleType);
        // FindIndex gives -1 for a building that produces nothing, and that is refused with the
        // same code as coming too early. With a cycle of 3600 seconds, an island harvested at
        // 12:00:00 can be harvested again from 13:00:00 on, that second included.
        Refusal.Unless(
            kind >= 0
                && tile.Harvested.AddSeconds(Value(call, UGameDefine.GUILD_VALUE.DOMINION_RESOURCE_PRODUCTION_CYCLE)) <= call.Now,
            ResultCode.eDOMINATION_MANA_COLLECT_NOT_ENOUGH
        );
        call.Staminas.Pay(
            eStaminaType.GuildDomination,
            Value(call, UGameDefine.GUILD_VALUE.DOMINION_STAMINA_COST_REAP),
            ResultCode.eDOMINATION_COLLECT_STAMINA_NOT_ENOUGH
        );
        // The index found in Products is also the index into Manas, and passing the element by
        // reference changes the warrior's balance in place.
        Purse.Add(ref war.Warrior(call.Account.No).Manas[kind], row.GetRoleValue(Products[kind]));
        // The cycle starts anew from now, not from when the yield became ready, so waiting for
        // three cycles still gives one yield.
        tile.Harvested = call.Now;
        new WarBattles(call, war).Earn(call.Account.No, eGuildDominationPointType.Natural);
        war.Changed(call, tile, eDominationMessageType.Collect, call.Account.No);
        return new GuildDominationCollectResourceRes
        {
            TargetMap = war.Show(call, tile, call.Account.No),
            DominationUser = WarLobbyOperations.Show(call, war),
            Stamina = Stamina(call),
        };
    }

    /// <summary>
    /// The order matters: the position of a role here is the position of its mana in Manas, and so
    /// must agree with the ids counted from FirstMana. Reordering would credit harvests to the
    /// wrong mana.
    /// </summary>
    static readonly UGameDefine.GUILD_DOMINION_ROLE_TYPE[] Products =
    [
        UGameDefine.GUILD_DOMINION_ROLE_TYPE.ResourceProduction_Life,
        UGameDefine.GUILD_DOMINION_ROLE_TYPE.ResourceProduction_Wisdom,
        UGameDefine.GUILD_DOMINION_ROLE_TYPE.ResourceProduction_Aspire,
    ];

    /// <summary>
    /// An item with a target is put on one island, and one without works through ForGuild. Both
    /// ways start with the same payment and the same points.
    /// </summary>
    static GuildDominationUseItemRes UseItem(Call call, GuildDominationUseItemReq request)
    {
        var war = War.Running(call);
        var item = PayItem(call, war, request.Item, request.CostType);
        new WarBattles(call, war).Earn(call.Account.No, eGuildDominationPointType.Item);
        GUILD_DOMINATION_MAP shown;
        if (item.HasSelectTarget())
        {
            var tile = war.Tile(request.TargetMap);
            // The island's row must accept items at all. Meteors are turned away because they hit
            // several islands and have their own request, handled by DropMeteor.
            Refusal.Unless(
                call.Tables.GetDominionTileTable(tile.Id)!.function_item != 0
                    && !item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.Meteor),
                ResultCode.eDOMINATION_ITEM_INVALID_MAP
            );
            // For this target type it is enough that the island doesn't belong to the caller's
            // guild; it isn't checked whose it is. Items of other target types need an island of
            // the own guild.
            if (item.target_type == ForAttackers)
                Refusal.Unless(tile.GuildNo != call.Info.GuildNo, ResultCode.eDOMINATION_ITEM_INVALID_MAP);
            else
                Refusal.Unless(tile.GuildNo == call.Info.GuildNo, ResultCode.eDOMINATION_NOT_GUILD_LOCATION);
            Refusal.Unless(tile.Attacker == 0, ResultCode.eDOMINATION_ITEM_DURING_BATTLE);
            // Whether an earlier item still occupies the island depends on the time, so the check
            // and Put below use the same call.Now.
            Refusal.Unless(!tile.IsOccupiedByItem(call.Now), ResultCode.eDOMINATION_ITEM_IN_USE);
            tile.Put(item, call.Now);
            war.Changed(call, tile, eDominationMessageType.ItemUse, call.Account.No);
            shown = war.Show(call, tile, call.Account.No);
        }
        else
        {
            ForGuild(call, war, item);
            // No island is involved, so the answer carries just the key and the item, and the
            // coordinates keep their defaults.
            shown = new GUILD_DOMINATION_MAP { MapKey = war.Warrior(call.Account.No).Key, Item = request.Item };
        }
        return new GuildDominationUseItemRes
        {
            TargetMap = shown,
            DominationUser = WarLobbyOperations.Show(call, war),
            Stamina = Stamina(call),
            Ruby = call.Info.Ruby,
            FreeRuby = call.Info.FreeRuby,
        };
    }

    /// <summary>
    /// An item that works for the whole guild: stamina or refreshed heroes. It is refused, and costs nothing, when nobody needs it.
    /// </summary>
    static void ForGuild(Call call, War war, UTable_DominionItem item)
    {
        // Neighbours are sorted out before the accounts are looked up, and each member who remains
        // is expected to have an account.
        var neighbours = Neighbours.Of(call.Store);
        var members = Guild
            .Of(call)
            .Members.Where(member => !neighbours.Contains(member.No))
            .Select(member => call.Store.FindAccount(member.No)!)
            .ToList();
        // The first role that matches decides, and the others aren't looked at. An item for one
        // player goes through the same Refresh, with the caller as the sole member of the list.
        if (item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.RecoverStamina_All))
            Refresh(members, item.GetRoleValue(UGameDefine.GUILD_DOMINION_ROLE_TYPE.RecoverStamina_All));
        else if (item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.RecoverStamina_One))
            Refresh([call.Account], item.GetRoleValue(UGameDefine.GUILD_DOMINION_ROLE_TYPE.RecoverStamina_One));
        else if (item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.ClearLimit))
        {
            // Only tiredness is asked about, so a tired hero is rested even when it is also on
            // guard, and its guard flag stays as it is.
            var tired = members.SelectMany(member => member.Info._listUnitInfo).Where(hero => IsTired(call, hero)).ToList();
            Refusal.Unless(tired.Count > 0, ResultCode.eDOMINATION_NOT_USED_FUNCTION_LIMITATION);
            // IsTired compares the last use with today, so moving it back a day frees the hero: a
            // use at 14:00 today becomes one at 14:00 yesterday.
            tired.ForEach(hero => hero._dtGuildDominationUseDatetime = call.Now.AddDays(-1));
        }
        else
            throw new Refusal(ResultCode.eDOMINATION_ITEM_NOT_USED_FUNCTION);
        // Reached only when the item has had an effect, since each branch above throws when nobody
        // gains from it.
        call.Server.War.Tell(
            war,
            new PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM
            {
                UserName = call.Info.UserName,
                GuildNo = call.Info.GuildNo,
                UseItem = (eGuildDominationItem)item.id,
            }
        );

        void Refresh(List<Account> thirsty, int points)
        {
            var given = 0;
            foreach (var member in thirsty)
            {
                var staminas = new Staminas(member, call.Tables, call.Now);
                // Comes before the gap is measured, so that what is missing is counted from the
                // refilled balance.
                staminas.Refill();
                var missing = staminas.Limit(eStaminaType.GuildDomination) - staminas[eStaminaType.GuildDomination].Qty;
                // Nobody is lifted above the limit, and whoever is already above it loses nothing.
                // With a limit of 10 and an item of 5 points, a member with 8 gains 2, one with 3
                // gains 5 and one with 12 gains 0.
                var gained = Math.Clamp(missing, 0, points);
                staminas.Add(eStaminaType.GuildDomination, gained);
                given += gained;
            }
            // One member who gains a single point is enough; the item is refused only when all of
            // them together gained nothing.
            Refusal.Unless(given > 0, ResultCode.eDOMINATION_MAX_STAMINA);
        }
    }

    /// <summary>
    /// A meteor clears the guards off an island and those around it, and is never aimed near a base. The cheap one can't be aimed: it
    /// falls anywhere, whatever goal is asked for.
    /// </summary>
    static GuildDominationUseItemMultiMapRes DropMeteor(Call call, GuildDominationUseItemMultiMapReq request)
    {
        var war = War.Running(call);
        // The list must have an entry because an aimed meteor reads the first one below. Further
        // entries are ignored, as the islands hit are worked out here.
        Refusal.Unless(request.ListTargetMap.Count > 0, ResultCode.eDOMINATION_ITEM_INVALID_MAP);
        var item = PayItem(call, war, request.Item, request.CostType);
        var goal = item.HasSelectTarget() ? war.Tile(request.ListTargetMap[0]) : war.Tiles[call.Random.Next(war.Tiles.Count)];
        List<WarTile> hit = [goal, .. war.Around(goal)];
        // Looks at the islands around those that are hit, one ring further than the meteor
        // reaches. A base two steps from the goal thus forbids the shot, though it would not be
        // hit itself. A meteor that falls at random skips this check.
        Refusal.Unless(
            !item.HasSelectTarget()
                || !hit.SelectMany(war.Around)
                    .Any(tile =>
                        call.Tables.GetDominionTileTable(tile.Id)!.tile_type
                            is (int)UGameDefine.GUILD_DOMINION_TILE_TYPE.StartingBase
                                or (int)UGameDefine.GUILD_DOMINION_TILE_TYPE.Base
                    ),
            ResultCode.eDOMINATION_ITEM_INVALID_MAP
        );
        Refusal.Unless(
            item.HasRoleType(UGameDefine.GUILD_DOMINION_ROLE_TYPE.Meteor),
            ResultCode.eDOMINATION_ITEM_NOT_USED_FUNCTION
        );
        // Dismiss runs only when its results are read, so the ToList below is needed: without it
        // the guards would still stand while the islands are announced and shown.
        var battles = new WarBattles(call, war);
        battles.Earn(call.Account.No, eGuildDominationPointType.Item);
        // An attack that runs goes on.
        var limits = hit.Where(tile => tile.Attacker == 0).SelectMany(battles.Dismiss).ToList();
        // The notice below tells of the meteor. An island's own item isn't used anew.
        foreach (var tile in hit)
            war.Changed(call, tile, eDominationMessageType.None, call.Account.No);
        // The notice is built separately for each receiver, since Show takes the number of the
        // player who will see the island.
        call.Server.War.TellEach(
            war,
            link => new PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES
            {
                UserName = call.Info.UserName,
                GuildNo = call.Info.GuildNo,
                UseItem = request.Item,
                ListTargetMap = hit.ConvertAll(tile => war.Show(call, tile, link.UserNo)),
            }
        );
        return new GuildDominationUseItemMultiMapRes
        {
            ListTargetMap = hit.ConvertAll(tile => war.Show(call, tile, call.Account.No)),
            DominationUser = WarLobbyOperations.Show(call, war),
            Stamina = Stamina(call),
            Ruby = call.Info.Ruby,
            FreeRuby = call.Info.FreeRuby,
            ListUserLimit = limits,
        };
    }

    // Guards

    static GuildDominationDefenseTeamSetRes Guard(Call call, GuildDominationDefenseTeamSetReq request)
    {
        var war = War.Running(call);
        var tile = Own(call, war, request.TargetMap);
        // Only the six team types of the guild war can stand guard, and a team without a leader
        // counts as not set up.
        Refusal.Unless(
            request.TeamType is >= eTeamType.GUILD_DOMINATION_TEAM_1 and <= eTeamType.GUILD_DOMINATION_TEAM_6
                && League.HasLeader(call.Account, request.TeamType),
            ResultCode.eDOMINATION_DEFENSE_NOT_SET
        );
        Refusal.Unless(tile.Attacker == 0, ResultCode.eDOMINATION_DEFENSE_DURING_BATTLE);
        // A team can guard one island at a time, so the whole map is searched for it and not just
        // this tile.
        Refusal.Unless(
            !Placed(call, war).Any(placed => placed.Team.Type == request.TeamType),
            ResultCode.eDOMINATION_DEFENSE_OVERLAP
        );
        // A hero keeps its slot number as its index, and an empty slot stays 0. With heroes 11 and
        // 13 in slots 0 and 2 this becomes 11, 0, 13, 0. Slots from 4 upwards are skipped, as they
        // would fall outside the array.
        var heroes = new long[4];
        foreach (
            var slot in call.Info._listTeamInfo.Where(slot =>
                slot.TeamType == (byte)request.TeamType && slot.TeamSlot < heroes.Length
            )
        )
            heroes[slot.TeamSlot] = slot.UnitNo;
        // Slots for which no hero is found drop out here, so the checks and flags below deal with
        // real heroes, while the placed team keeps all four positions.
        var team = heroes.Select(call.Account.FindHero).OfType<_UNIT_INFO>().ToList();
        Refusal.Unless(team.TrueForAll(hero => IsFree(call, hero)), ResultCode.eDOMINATION_BATTLE_INVALID_UNIT);
        // Place does the adding and reports by its result whether the island had room, so it must
        // be called exactly once.
        Refusal.Unless(
            war.Place(
                call,
                tile,
                new PlacedTeam
                {
                    UserNo = call.Account.No,
                    Type = request.TeamType,
                    Heroes = [.. heroes],
                }
            ),
            ResultCode.eDOMINATION_DEFENSE_TEAM_SLOT_NOT_ENOUGH
        );
        call.Staminas.Pay(
            eStaminaType.GuildDomination,
            Value(call, UGameDefine.GUILD_VALUE.DOMINION_STAMINA_COST_DEFENSE),
            ResultCode.eDOMINATION_STAMINA_NOT_ENOUGH
        );
        // From here on IsFree turns these heroes down for another guard. The flag is set before
        // the limits are made from the same heroes and sent out.
        foreach (var hero in team)
            hero._dominationDefense = true;
        new WarBattles(call, war).Earn(call.Account.No, eGuildDominationPointType.Defense);
        TellLimits(call, war, call.Account.No, team.ConvertAll(WarBattles.Limit));
        war.Changed(call, tile, eDominationMessageType.Arrangement, call.Account.No);
        return new GuildDominationDefenseTeamSetRes
        {
            TargetMap = war.Show(call, tile, call.Account.No),
            listArrangement = Arrangement(call, war),
            Stamina = Stamina(call),
        };
    }

    static GuildDominationDefenseTeamRemoveRes Withdraw(Call call, GuildDominationDefenseTeamRemoveReq request)
    {
        var war = War.Running(call);
        // Passing the caller's own number means that a player can take back only their own teams
        // this way.
        var tile = Withdraw(call, war, request.TargetMap, call.Account.No, request.TeamType);
        return new GuildDominationDefenseTeamRemoveRes
        {
            TargetMap = war.Show(call, tile, call.Account.No),
            listArrangement = Arrangement(call, war),
        };
    }

    static GuildDominationDefenseTeamRemoveByMasterRes SendHome(Call call, GuildDominationDefenseTeamRemoveByMasterReq request)
    {
        var war = War.Running(call);
        var guild = Guild.Of(call);
        // The team's owner is taken from the request, so the rank has to be checked before the
        // shared Withdraw, which doesn't ask who is calling.
        guild.RequireOfficer(call);
        var tile = Withdraw(call, war, request.TargetMap, request.UserNo, request.TeamType);
        return new GuildDominationDefenseTeamRemoveByMasterRes { TargetMap = war.Show(call, tile, call.Account.No) };
    }

    /// <summary>
    /// Shared by a player's own withdrawal and an officer's order. The island must belong to the
    /// caller's guild, and userNo is the owner of the team, who needn't be the caller.
    /// </summary>
    static WarTile Withdraw(Call call, War war, GUILD_DOMINATION_SIMPLE_MAP place, long userNo, eTeamType type)
    {
        var tile = Own(call, war, place);
        Refusal.Unless(tile.Attacker == 0, ResultCode.eDOMINATION_DEFENSE_CHANGE_DURING_BATTLE);
        // Both owner and type are compared, because two members may have teams of the same type on
        // one island.
        var team =
            tile.Teams.Find(team => team.UserNo == userNo && team.Type == type)
            ?? throw new Refusal(ResultCode.eDOMINATION_DEFENSE_NOT_SET);
        tile.Teams.Remove(team);
        // The spread reads all that Release returns before the message is sent. The limits go out
        // under the owner's number, since it is the owner's heroes that come back.
        TellLimits(call, war, userNo, [.. new WarBattles(call, war).Release(team)]);
        war.Changed(call, tile, eDominationMessageType.None, call.Account.No);
        return tile;
    }

    /// <summary>
    /// Lists heroes for either reason that IsFree knows: being engaged in the war or having fought
    /// today.
    /// </summary>
    static GuildDominationTeamArrangementRes ShowTeams(Call call, GuildDominationTeamArrangementReq request) =>
        new()
        {
            listArrangement = Arrangement(call, War.Running(call)),
            // Heroes that aren't named here are free.
            listUnitUseLimit = [.. call.Info._listUnitInfo.Where(hero => !IsFree(call, hero)).Select(WarBattles.Limit)],
        };

    // For rubies

    static GuildDominationUnitResetRes WakeHero(Call call, GuildDominationUnitResetReq request)
    {
        // A hero who is already rested is answered in the same way, but nothing is paid and the
        // reset count stays.
        var war = War.Running(call);
        var hero = call.Hero(request.UnitNo, ResultCode.eDOMINATION_BATTLE_INVALID_UNIT);
        // Midnight lets all heroes rest, also while the player is asked about the price.
        if (IsTired(call, hero))
        {
            var warrior = war.Warrior(call.Account.No);
            // The price depends on how many resets this warrior has had before, so it is read
            // ahead of the increment. A missing price is an error in the tables and not a refusal
            // to the player.
            var price = WarFieldRules.HeroResetPrice(call.Tables, warrior.Resets);
            call.Purse.Pay(eShopPriceType.RUBY, price ?? throw new InvalidOperationException("no price for a tired hero"));
            warrior.Resets++;
            // Yesterday's time makes IsTired false, the same way the guild item does it in
            // ForGuild.
            hero._dtGuildDominationUseDatetime = call.Now.AddDays(-1);
        }
        return new GuildDominationUnitResetRes
        {
            DominationUser = WarLobbyOperations.Show(call, war),
            Unit = WarBattles.Limit(hero),
            Ruby = call.Info.Ruby,
            FreeRuby = call.Info.FreeRuby,
        };
    }

    /// <summary>
    /// Uses the same lookup as FillStamina, so the price told is the price charged as long as the
    /// tables stay the same.
    /// </summary>
    static GuildDominationStaminaPriceRes TellStaminaPrice(Call call, GuildDominationStaminaPriceReq request) =>
        new() { Price = PriceOfStamina(call) };

    static GuildDominationStaminaRecoveryRes FillStamina(Call call, GuildDominationStaminaRecoveryReq request)
    {
        // Checked before paying, so nobody spends rubies on a full or overfull stamina.
        Refusal.Unless(Stamina(call).Qty < call.Staminas.Limit(eStaminaType.GuildDomination), ResultCode.eDOMINATION_MAX_STAMINA);
        call.Purse.Pay(eShopPriceType.RUBY, PriceOfStamina(call));
        call.Staminas.Fill(eStaminaType.GuildDomination);
        return new GuildDominationStaminaRecoveryRes
        {
            Stamina = Stamina(call),
            Ruby = call.Info.Ruby,
            FreeRuby = call.Info.FreeRuby,
        };
    }

    /// <summary>
    /// The price isn't set directly: a guild value names an item row, and that row holds it. The
    /// row must exist, as there is no fallback.
    /// </summary>
    static int PriceOfStamina(Call call) =>
        call.Tables.GetDominionItemTable(Value(call, UGameDefine.GUILD_VALUE.DOMINION_STAMINA_ITEM_TABLE_ID))!.price_value;

    // Shared

    /// <summary>Whether a hero is neither on guard nor used up for today.</summary>
    public static bool IsFree(Call call, _UNIT_INFO hero) =>
        hero is { _dominationDefense: false, _dominationBattle: false } && !IsTired(call, hero);

    /// <summary>Whether a hero has fought today.</summary>
    static bool IsTired(Call call, _UNIT_INFO hero) => !Calendar.IsNewDay(hero._dtGuildDominationUseDatetime, call.Now);

    public static _STAMINA_INFO Stamina(Call call) => call.Staminas[eStaminaType.GuildDomination];

    public static int Value(Call call, UGameDefine.GUILD_VALUE value) => call.Tables.GetGuildTableValue(value);

    /// <summary>
    /// The whole war hears this, so the message names the player whose heroes are meant.
    /// </summary>
    public static void TellLimits(Call call, War war, long userNo, List<_UNIT_USE_LIMIT> limits) =>
        call.Server.War.Tell(
            war,
            new PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES { ListUserLimit = [new() { UserNo = userNo, ListUnitLimit = limits }] }
        );

    /// <summary>
    /// The common gate for building, harvesting and guarding: it finds the island and refuses it
    /// unless it belongs to the caller's guild now.
    /// </summary>
    static WarTile Own(Call call, War war, GUILD_DOMINATION_SIMPLE_MAP place)
    {
        var tile = war.Tile(place);
        Refusal.Unless(tile.GuildNo == call.Info.GuildNo, ResultCode.eDOMINATION_NOT_GUILD_LOCATION);
        return tile;
    }

    /// <summary>
    /// Evaluated anew at each reading, so an answer made after a change shows the teams as they
    /// then stand.
    /// </summary>
    static IEnumerable<(WarTile Tile, PlacedTeam Team)> Placed(Call call, War war) =>
        war.Tiles.SelectMany(tile => tile.Teams.Where(team => team.UserNo == call.Account.No).Select(team => (tile, team)));

    static List<_Guild_Domination_Team_Arrangement> Arrangement(Call call, War war) =>
        [
            .. Placed(call, war)
                .Select(placed => new _Guild_Domination_Team_Arrangement
                {
                    TeamType = placed.Team.Type,
                    TargetMap = new()
                    {
                        MapKey = war.Warrior(call.Account.No).Key,
                        X = placed.Tile.X,
                        Y = placed.Tile.Y,
                    },
                }),
        ];

    /// <summary>
    /// Paying with rubies takes just the price and leaves manas and stamina alone. An unknown item
    /// id is refused before anything is paid.
    /// </summary>
    static UTable_DominionItem PayItem(Call call, War war, eGuildDominationItem id, byte cost)
    {
        var item = call.Tables.GetDominionItemTable((int)id) ?? throw new Refusal(ResultCode.eDOMINATION_ITEM_NOT_USED_FUNCTION);
        if (cost == PaidWithRubies)
            call.Purse.Pay(eShopPriceType.RUBY, item.price_value, ResultCode.eDOMINATION_ITEM_COST_NOT_ENOUGH_2);
        else
            Pay(
                call,
                war,
                item.cost_count,
                item.GetCostTypeList(),
                item.GetCostValueList(),
                item.cost_pay_value,
                ResultCode.eDOMINATION_ITEM_COST_NOT_ENOUGH
            );
        return item;
    }

    /// <summary>
    /// Takes the first count entries of the two lists, which belong together by position and must
    /// each be at least that long. The code given is for missing mana; missing stamina has its own.
    /// </summary>
    static void Pay(Call call, War war, int count, List<int> manas, List<int> amounts, int stamina, ResultCode code)
    {
        var own = war.Warrior(call.Account.No).Manas;
        for (var i = 0; i < count; i++)
        {
            // Each mana is taken before the next is checked, so one that is listed twice must
            // cover both amounts. For id 4002 the index is 1, and a balance of 50 with a cost of
            // 30 leaves 20.
            Refusal.Unless(own[manas[i] - FirstMana] >= amounts[i], code);
            own[manas[i] - FirstMana] -= amounts[i];
        }
        // A cost of 0 means that no stamina is needed, and the stamina is then not touched.
        if (stamina > 0)
            call.Staminas.Pay(eStaminaType.GuildDomination, stamina, ResultCode.eDOMINATION_STAMINA_NOT_ENOUGH);
    }
}
