/*
 * Plays guild wars against a test server, with ada as founder of a guild and ben as its member. A
 * test signs the guild up with Join, enters the field with Enter and then fights, builds or places
 * guards on tiles, which At turns into the form that requests take. Moving the clock by 61 minutes
 * ends a war, and longer steps end a season; rewards, history and ranking are then checked. Inside
 * server.Change, War.Running gives direct access to the war, so it and KeepNeighboursStill need a
 * Join before them.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class WarTests : IDisposable
{
    readonly TestServer server = new() { TriesHostileVariants = true };
    /// <summary>
    /// Their rights differ: ada founds the guild and may sign it up for a war, while ben's attempt
    /// is refused.
    /// </summary>
    readonly Player ada,
        ben;

    public WarTests()
    {
        ada = server.LogIn();
        ben = server.LogIn("Ben");
        server.Change(
            ada,
            call =>
            {
                call.Info.Exp = 5000;
                call.Info.Gold = 50_000;
            }
        );
        var guild = ada.Ask<GuildCreateRes>(
            new GuildCreateReq
            {
                szGuildName = "Lamps",
                nGuildEmblem = [11, 1],
                bAutoJoin = true,
            }
        ).Guild.GuildNo;
        // The guild was founded with bAutoJoin, so ben is a member after this request and ada
        // doesn't have to accept him.
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild });
    }

    public void Dispose() => server.Dispose();

    GuildDominationEnterRes Enter(Player player) => player.Ask<GuildDominationEnterRes>(new GuildDominationEnterReq());

    static List<GUILD_DOMINATION_MAP> Map(Player player) =>
        player.Ask<GuildDominationMapRes>(new GuildDominationMapReq()).listMap;

    static GUILD_DOMINATION_SIMPLE_MAP At(GUILD_DOMINATION_MAP tile) =>
        new()
        {
            MapKey = tile.MapKey,
            X = tile.X,
            Y = tile.Y,
        };

    /// <summary>
    /// Before the sign-up ben is refused twice for different reasons: he may not sign the guild up,
    /// and there's no war to enter. Once ada has signed up, the lobby shows him a battle with a
    /// named enemy and equal scores.
    /// </summary>
    [Fact]
    public void OfficersJoinAndStrangersStayOut()
    {
        Assert.Equal(eGuildDominationState.Apply, ben.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq()).State);
        ben.Refused(ResultCode.eDOMINATION_ENTER_INVALID_AUTH, new GuildDominationJoinReq());
        ben.Refused(ResultCode.eDOMINATION_ENTER_INVALID_DATE, new GuildDominationEnterReq());
        // The listener has to be open before ada signs up, or the message about it would be
        // missed.
        using var chat = Listener.Chat(ben);
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
        // Here the sign-up leads straight to a war, so the first message is 0/2. With a matching
        // time set, 0/1 comes first and 0/2 follows when the war begins.
        Assert.Equal("0/2", chat.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo.szMessage);
        var lobby = ben.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq());
        Assert.Equal(
            (eGuildDominationState.Battle, true, eGuildDominationCurrentState.Battle),
            (lobby.State, lobby.IsJoin, lobby.IsCurrentState)
        );
        Assert.NotEqual("", lobby.EnemyGuildInfo.GuildName);
        Assert.Equal(lobby.GuildInfo.NowGameScore, lobby.EnemyGuildInfo.NowGameScore);

        // The key opens the channel for its owner only.
        using var stranger = new Listener(ben, Enter(ada).dominationServer);
        stranger.Send(new PROTOCOL_GUILD_DOMINATION_LOGIN_REQ { UserNo = ben.UserNo, MapKey = Enter(ada).mapKey });
        Assert.True(stranger.IsClosed());
    }

    /// <summary>
    /// Cleo's team guards the island, but her Info record is deleted during the restart, so her
    /// account can't be read afterwards. The attack has to start all the same, against a single bot
    /// in place of her team.
    /// </summary>
    [Fact]
    public void StandInsDefendAnIslandWhoseGuardHasAnUnreadableAccount()
    {
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
        var cleo = server.LogIn("Cleo");
        server.Change(ada, call => War.Running(call).Tile(3, 1).Teams.Add(new PlacedTeam { UserNo = cleo.UserNo, Heroes = [1] }));
        // The error has to be announced before the restart that brings it about.
        server.ExpectError("The account Cleo is closed");
        server.Restart(() => server.Sql($"DELETE FROM record WHERE kind = 'Info' AND owner = {cleo.UserNo}"));

        var goal = Map(ada).Find(tile => tile is { X: 3, Y: 1 })!;
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var start = ada.Ask<GuildDominationBattleStartRes>(
            new GuildDominationBattleStartReq { TargetMap = At(goal), ListTeamUnitNo = team }
        );
        Assert.True(start.ListEnemy is [{ IsBot: true }]);
    }

    /// <summary>
    /// Follows one island from the attack to its capture, then through guards placed, removed by
    /// the master and withdrawn. The watcher listens as ben from the start, to check that what ada
    /// does reaches the other members.
    /// </summary>
    [Fact]
    public void IslandIsTakenGuardedAndShownToAll()
    {
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
        using var watcher = Listener.War(ben);
        Enter(ada);
        var map = Map(ada);
        var own = ada.Load();
        var goal = map.Find(tile => tile is { X: 3, Y: 1 })!;
        var team = own._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        // The same team may attack 3, 1 a moment later, so it's the tile that is refused here and
        // not the heroes.
        ada.Refused(
            ResultCode.eDOMINATION_BATTLE_INVALID_MAP,
            new GuildDominationBattleStartReq { TargetMap = At(map.Find(tile => tile is { X: 6, Y: 1 })!), ListTeamUnitNo = team }
        );
        // The mark is put on the tile directly, so that the capture has something to clear. Both
        // the answer to ada and the message to the watcher are checked for that.
        server.Change(
            ada,
            call =>
                War.Running(call).Tile(goal.X, goal.Y).Marks[own.GuildNo] = (
                    eGuildDominationMarking.Attack,
                    eGuildDominationMarkingNumber.Marking_1
                )
        );
        var start = ada.Ask<GuildDominationBattleStartRes>(
            new GuildDominationBattleStartReq { TargetMap = At(goal), ListTeamUnitNo = team }
        );
        Assert.True(start.ListEnemy is [{ IsBot: true, OrderNo: 1 }]);
        Assert.Equal(
            (eGuildDominationLocationState.Battle, "Ada"),
            (start.TargetMap.LocationState, start.TargetMap.EventUserName)
        );
        // While ada's battle runs, nobody else may attack the tile, not even a member of her own
        // guild.
        ben.Refused(
            ResultCode.eDOMINATION_BATTLE_IN,
            new GuildDominationBattleStartReq { TargetMap = At(goal), ListTeamUnitNo = team }
        );

        var end = new GuildDominationBattleEndReq
        {
            TargetMap = At(goal),
            BattleToken = start.BattleToken,
            BattleResult = 1,
            ListTeamUnitNo = team,
        };
        var taken = ada.Ask<GuildDominationBattleEndRes>(end).TargetMap;
        Assert.Equal((own.GuildNo, eGuildDominationMarking.None), (taken.GuildNo, taken.Marking));
        // A battle can be reported once. The same token is refused the second time.
        ada.Refused(ResultCode.eDOMINATION_BATTLE_END_TIME_LIMIT, end);
        Assert.Equal(eGuildDominationMarking.None, watcher.Hear<PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES>().Marking);
        // The channel also carries updates of other tiles and the earlier state of this one, from
        // when the battle began. The loop skips them until the goal shows ada's guild as its
        // owner.
        GUILD_DOMINATION_MAP pushed;
        do pushed = watcher.Hear<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE>().TargetMap;
        while (pushed.X != goal.X || pushed.Y != goal.Y || pushed.GuildNo != own.GuildNo);
        Assert.Equal(Enter(ben).mapKey, pushed.MapKey);
        Assert.True(pushed.UpdateDateTime > start.TargetMap.UpdateDateTime);

        // The attacker's heroes are used up for today, the other player's aren't.
        SetTeam(ada);
        ada.Refused(
            ResultCode.eDOMINATION_BATTLE_INVALID_UNIT,
            new GuildDominationDefenseTeamSetReq { TargetMap = At(goal), TeamType = eTeamType.GUILD_DOMINATION_TEAM_1 }
        );
        SetTeam(ben);
        var guard = ben.Ask<GuildDominationDefenseTeamSetRes>(
            new GuildDominationDefenseTeamSetReq { TargetMap = At(goal), TeamType = eTeamType.GUILD_DOMINATION_TEAM_1 }
        );
        Assert.Equal(4, guard.TargetMap.ListTeam.Count);
        Assert.Single(guard.listArrangement);
        // When the master removes a guard, the heroes have to be free again, so ben's list of used
        // heroes ends up empty.
        ada.Ask<GuildDominationDefenseTeamRemoveByMasterRes>(
            new GuildDominationDefenseTeamRemoveByMasterReq
            {
                TargetMap = At(goal),
                UserNo = ben.UserNo,
                TeamType = eTeamType.GUILD_DOMINATION_TEAM_1,
            }
        );
        Assert.Empty(ben.Ask<GuildDominationTeamArrangementRes>(new GuildDominationTeamArrangementReq()).listUnitUseLimit);

        // Rubies wake the attacker's heroes and fill the stamina.
        server.Change(ada, call => call.Info.FreeRuby = 1000);
        foreach (var hero in team)
            ada.Ask<GuildDominationUnitResetRes>(new GuildDominationUnitResetReq { UnitNo = hero });
        Assert.True(ada.Ask<GuildDominationStaminaRecoveryRes>(new GuildDominationStaminaRecoveryReq()).FreeRuby < 1000);
        // The first purchase has filled the stamina that the attack had used, so a second one is
        // refused.
        ada.Refused(ResultCode.eDOMINATION_MAX_STAMINA, new GuildDominationStaminaRecoveryReq());
        // The very request that was refused after the attack goes through now, because each hero
        // has been reset.
        ada.Ask<GuildDominationDefenseTeamSetRes>(
            new GuildDominationDefenseTeamSetReq { TargetMap = At(goal), TeamType = eTeamType.GUILD_DOMINATION_TEAM_1 }
        );
        var withdrawn = ada.Ask<GuildDominationDefenseTeamRemoveRes>(
            new GuildDominationDefenseTeamRemoveReq { TargetMap = At(goal), TeamType = eTeamType.GUILD_DOMINATION_TEAM_1 }
        );
        Assert.Empty(withdrawn.listArrangement);
    }

    static void SetTeam(Player player)
    {
        // The lambda below raises this slot by one for each hero, so the heroes get slots 0, 1, 2
        // in the order of the player's list.
        byte slot = 0;
        player.Ask<UpdateTeamInfoRes>(
            new UpdateTeamInfoReq
            {
                teamType = eTeamType.GUILD_DOMINATION_TEAM_1,
                updateTeam =
                [
                    .. player.Load()._listUnitInfo.Select(hero => new _TEAM_INFO { TeamSlot = slot++, UnitNo = hero._nUnitNo }),
                ],
            }
        );
    }

    /// <summary>
    /// The building gets 20 minutes to produce before it's upgraded from 231 to 232, and what is
    /// ready by then mustn't be lost. The second collection is refused because the first has taken
    /// everything.
    /// </summary>
    [Fact]
    public void AnUpgradedMillKeepsTheFlourThatIsReady()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        // GuildNo leaves out the tiles without an owner, and X < 3 keeps the search at ada's end
        // of the map, where she may build.
        var plain = Map(ada).Find(tile => tile.GuildNo != 0 && tile.TileId == 21 && tile.X < 3)!;
        ada.Ask<GuildDominationBuildRes>(new GuildDominationBuildReq { TargetMap = At(plain), TileId = 231 });
        // All three manas are set to 100, so the sum below doesn't depend on what the first
        // building cost.
        server.Change(ada, call => War.Of(call)!.Warrior(call.Account.No).Manas = [100, 100, 100]);
        server.Clock.Now = server.Clock.Now.AddMinutes(20);
        ada.Ask<GuildDominationBuildRes>(new GuildDominationBuildReq { TargetMap = At(plain), TileId = 232 });
        // This collection brings 20. In ManasBuildAndItemsProtect a 231 that isn't upgraded brings
        // 10 after the same 20 minutes, from 40 to 50.
        var collected = ada.Ask<GuildDominationCollectResourceRes>(
            new GuildDominationCollectResourceReq { TargetMap = At(plain) }
        );
        // The upgrade has cost 20.
        Assert.Equal(100 - 20 + 20, collected.DominationUser.LifeMana);
        ada.Refused(
            ResultCode.eDOMINATION_MANA_COLLECT_NOT_ENOUGH,
            new GuildDominationCollectResourceReq { TargetMap = At(plain) }
        );
    }

    /// <summary>
    /// Goes through both ways of paying: buildings cost mana, and an item can be bought with rubies
    /// by setting CostType to 1. Neighbours are kept still so that none of their attacks changes
    /// the tile meanwhile.
    /// </summary>
    [Fact]
    public void ManasBuildAndItemsProtect()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        var plain = Map(ada).Find(tile => tile.GuildNo != 0 && tile.TileId == 21 && tile.X < 3)!;
        var built = ada.Ask<GuildDominationBuildRes>(new GuildDominationBuildReq { TargetMap = At(plain), TileId = 231 });
        Assert.Equal(
            (231, 40, 20, 20),
            (
                built.TargetMap.TileId,
                built.DominationUser.LifeMana,
                built.DominationUser.WisdomMana,
                built.DominationUser.AspireMana
            )
        );
        // Nothing has been produced yet right after building, so there's nothing to collect.
        ada.Refused(
            ResultCode.eDOMINATION_MANA_COLLECT_NOT_ENOUGH,
            new GuildDominationCollectResourceReq { TargetMap = At(plain) }
        );
        server.Clock.Now = server.Clock.Now.AddMinutes(20);
        Assert.Equal(
            50,
            ada.Ask<GuildDominationCollectResourceRes>(
                new GuildDominationCollectResourceReq { TargetMap = At(plain) }
            ).DominationUser.LifeMana
        );
        // Without CostType the shield isn't paid in rubies, and ada can't afford it. With CostType
        // 1 the same shield takes exactly the 10 rubies she is given next.
        ada.Refused(
            ResultCode.eDOMINATION_ITEM_COST_NOT_ENOUGH,
            new GuildDominationUseItemReq { TargetMap = At(plain), Item = eGuildDominationItem.Shield }
        );
        server.Change(ada, call => call.Info.FreeRuby = 10);
        var used = ada.Ask<GuildDominationUseItemRes>(
            new GuildDominationUseItemReq
            {
                TargetMap = At(plain),
                Item = eGuildDominationItem.Shield,
                CostType = 1,
            }
        );
        Assert.Equal((eGuildDominationLocationState.Protection, 0), (used.TargetMap.LocationState, used.FreeRuby));
        // LifeMana is still 50, so the shield was paid in rubies alone.
        Assert.Equal(50, ada.Ask<GuildDominationUserInfoRes>(new GuildDominationUserInfoReq()).DominationUser.LifeMana);

        server.Change(ada, call => call.Info.FreeRuby = 1000);
        var farFromBases = Map(ada).Find(tile => tile is { X: 5, Y: 1 })!;
        var meteor = new GuildDominationUseItemMultiMapReq
        {
            ListTargetMap = [At(farFromBases)],
            Item = eGuildDominationItem.MeteorRandom,
            CostType = 1,
        };
        // One tile was named, but the random meteor has to strike several.
        Assert.True(ada.Ask<GuildDominationUseItemMultiMapRes>(meteor).ListTargetMap.Count > 1);
    }

    /// <summary>
    /// Both items serve the whole guild, so the shop has to look at every member's need and not
    /// just the buyer's. The 35 rubies cover both: 20 for the soup leave 15, and the coffee takes
    /// those.
    /// </summary>
    [Fact]
    public void SoupAndCoffeeAreSoldOnlyWhileAMemberNeedsThem()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        server.Change(ada, call => call.Info.FreeRuby = 35);
        var soup = new GuildDominationUseItemReq { Item = eGuildDominationItem.StaminaRecoveryAll, CostType = 1 };
        var coffee = new GuildDominationUseItemReq { Item = eGuildDominationItem.UnitLimitRelease, CostType = 1 };
        ada.Refused(ResultCode.eDOMINATION_MAX_STAMINA, soup);
        ada.Refused(ResultCode.eDOMINATION_NOT_USED_FUNCTION_LIMITATION, coffee);
        // ben gets one stamina less and one used hero. ada lacks nothing herself, yet both items
        // can be bought now.
        server.Change(
            ben,
            call =>
            {
                call.Staminas[eStaminaType.GuildDomination].Qty--;
                call.Info._listUnitInfo[0]._dtGuildDominationUseDatetime = call.Now;
            }
        );
        Assert.Equal(15, ada.Ask<GuildDominationUseItemRes>(soup).FreeRuby);
        Assert.Equal(0, ada.Ask<GuildDominationUseItemRes>(coffee).FreeRuby);
    }

    /// <summary>
    /// With the watcher listening, ten minutes are enough for someone other than ada to fight. That
    /// fighter has to look like a real visitor: a search by name finds a login within those ten
    /// minutes.
    /// </summary>
    [Fact]
    public void NeighboursFightWhileSomebodyWatches()
    {
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
        using var watcher = Listener.War(ada);
        Pass(minutes: 10);
        var fighter = watcher.Hear<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE>().TargetMap.EventUserName;
        Assert.NotEqual("Ada", fighter);
        var seen = ada.Ask<UserSearchRes>(new UserSearchReq { UserName = fighter }).User.LoginDateTime;
        Assert.InRange(server.Clock.Now - seen, TimeSpan.Zero, TimeSpan.FromMinutes(10));
    }

    /// <summary>
    /// Puts the neighbours' next move a day ahead, so that a test can count on tiles changing by
    /// its own requests. It needs a running war, hence the order Join, then this.
    /// </summary>
    void KeepNeighboursStill() => server.Change(ada, call => War.Running(call).NextMove = call.Now.AddDays(1));

    void Pass(double minutes) => server.Clock.Now = server.Clock.Now.AddMinutes(minutes);

    GuildDominationLobbyRes Lobby() => ada.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq());

    void Join() => ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());

    /// <summary>
    /// Matching takes 30 seconds here, and each step of 0.3 minutes is 18 seconds. After 18 seconds
    /// the guild is still being matched and can't enter; after 36 the war has begun. The matching
    /// time is set before the restart.
    /// </summary>
    [Fact]
    public void AGuildSignsUpIsMatchedAndOnlyThenEnters()
    {
        server.WarMatching = TimeSpan.FromSeconds(30);
        server.Restart();
        using var chat = Listener.Chat(ben);
        Join();
        Assert.Equal("0/1", chat.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo.szMessage);
        Assert.True(Lobby() is { State: eGuildDominationState.Apply, IsJoin: true });
        ada.Refused(ResultCode.eDOMINATION_ENTER_OVERLAP, new GuildDominationJoinReq());
        Pass(minutes: 0.3);
        Assert.Equal(eGuildDominationState.Match, Lobby().State);
        ada.Refused(ResultCode.eDOMINATION_ENTER_MATCH_TIME, new GuildDominationEnterReq());
        Pass(minutes: 0.3);
        Enter(ada);
        Assert.Equal("0/2", chat.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo.szMessage);
    }

    /// <summary>
    /// Leaves MapKey unset and names the tile by its place alone, which is enough for the requests
    /// that use it.
    /// </summary>
    static GUILD_DOMINATION_SIMPLE_MAP At(int x, int y) => new() { X = x, Y = y };

    /// <summary>
    /// ben has a guard on 2, 3 and ada an attack running on 3, 1 when all members are removed. No
    /// tile may keep either of them, and ben's heroes mustn't stay marked as defenders.
    /// </summary>
    [Fact]
    public void MembersWhoLeaveTakeTheirGuardsAlongAndBreakOffTheirAttacks()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        Enter(ben);
        SetTeam(ben);
        ben.Ask<GuildDominationDefenseTeamSetRes>(
            new GuildDominationDefenseTeamSetReq { TargetMap = At(2, 3), TeamType = eTeamType.GUILD_DOMINATION_TEAM_1 }
        );
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        ada.Ask<GuildDominationBattleStartRes>(new GuildDominationBattleStartReq { TargetMap = At(3, 1), ListTeamUnitNo = team });
        server.Change(
            ada,
            call =>
            {
                // War and guild are both looked up while ada is still a member, since the removals
                // below take her guild away.
                var war = War.Running(call);
                var guild = Guild.Of(call);
                // ToList makes a copy to walk through, because Remove changes the list of members.
                guild.Members.ToList().ForEach(member => guild.Remove(call, member));
                Assert.DoesNotContain(war.Tiles, tile => tile.Attacker != 0 || tile.Teams.Count > 0);
            }
        );
        Assert.DoesNotContain(ben.Load()._listUnitInfo, hero => hero._dominationDefense);
    }

    /// <summary>
    /// Neither ben's entry nor ada's new login ends the battle she left; her own next Enter does.
    /// From then on the old token is refused, and the same attack can start again.
    /// </summary>
    [Fact]
    public void AnAttackThatWasLeftByClosingTheGameBlocksTheIslandNoLonger()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var attack = new GuildDominationBattleStartReq { TargetMap = At(3, 1), ListTeamUnitNo = team };
        var token = ada.Ask<GuildDominationBattleStartRes>(attack).BattleToken;
        Enter(ben);
        ada.LogIn("Ada");
        ada.Refused(ResultCode.eDOMINATION_BATTLE_IN, attack);
        Enter(ada);
        ada.Refused(ResultCode.eDOMINATION_BATTLE_END_TIME_LIMIT, new GuildDominationBattleEndReq { BattleToken = token });
        ada.Ask<GuildDominationBattleStartRes>(attack);
    }

    /// <summary>
    /// After 61 minutes the first war has run out, but nobody has asked about it. When another
    /// guild signs up and is given the former rival, that old war has to be settled before the
    /// rival gets a new one.
    /// </summary>
    [Fact]
    public void ARivalsUnwatchedWarIsSettledBeforeItsNext()
    {
        Join();
        Pass(minutes: 61);
        server.Change(
            ada,
            call =>
            {
                var first = War.Find(call.Store, GuildWarRecord.Of(call, call.Info.GuildNo).War)!;
                var others = Guild.All(call.Store).Except(first.Guilds).ToList();
                // The former rival is the closest in strength to the guild that signs up now.
                GuildWarRecord.Of(call, others[0]).Score = 9000;
                // Guilds[1] is the rival of ada's guild. With 9000 points on both sides the
                // matching has a clear choice.
                GuildWarRecord.Of(call, first.Guilds[1]).Score = 9000;
                War.Start(call, Guild.Of(call.Store, others[0]));
                Assert.True(first.IsSettled);
            }
        );
    }

    /// <summary>
    /// Three members of the rival guild guard the tile, and the report gives them the results 0, 1
    /// and 2. Only the second has held and may be credited. The report names neither tile nor
    /// heroes, so the server has to know both from the start of the battle.
    /// </summary>
    [Fact]
    public void OnlyTheTeamThatHeldIsCreditedAndTheAttackersTireWhateverTheReportSays()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        List<long> guards = [];
        server.Change(
            ada,
            call =>
            {
                var war = War.Running(call);
                var tile = war.Tile(3, 4);
                // The tile is handed to the enemy guild first, so that its own members stand there
                // as guards.
                tile.GuildNo = war.EnemyOf(call.Info.GuildNo);
                guards = [.. Guild.Of(call.Store, tile.GuildNo).Members.Take(3).Select(member => member.No)];
                tile.Teams = guards.ConvertAll(no => new PlacedTeam { UserNo = no });
            }
        );
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var attack = new GuildDominationBattleStartReq { TargetMap = At(3, 4), ListTeamUnitNo = team };
        var token = ada.Ask<GuildDominationBattleStartRes>(attack).BattleToken;
        // BattleResult, TargetMap and ListTeamUnitNo are left out on purpose. Without a
        // BattleResult of 1 the attack counts as failed.
        var end = ada.Ask<GuildDominationBattleEndRes>(
            new GuildDominationBattleEndReq
            {
                BattleToken = token,
                listEnmeyTeam = [new() { Result = 0 }, new() { Result = 1 }, new() { Result = 2 }],
            }
        );
        Assert.Equal(
            [eDominationMessageType.AttackFail, eDominationMessageType.DefensiveFail, eDominationMessageType.DefensiveSuccess],
            end.ListBattleEvent.Select(news => news.MessageType)
        );
        server.Change(
            ada,
            call => Assert.Equal([0, 1, 0], guards.Select(no => War.Running(call).Warrior(no).Actions.DefenseSuccess))
        );
        // The heroes are used up for today although the report didn't list them.
        ada.Refused(ResultCode.eDOMINATION_BATTLE_INVALID_UNIT, attack);
    }

    /// <summary>
    /// Enters every war of the day and leaves it to run out. The wars have to be fought without a
    /// watcher, and their rewards, left unclaimed, have to come together in a single answer.
    /// </summary>
    [Fact]
    public void UnwatchedWarsAreFoughtAndTheirRewardsAddUp()
    {
        for (var war = 0; war < GuildWarRecord.WarsADay; war++)
        {
            Join();
            Enter(ada);
            Pass(minutes: 61);
        }
        // The lobby stays open after the last war of the day.
        Assert.Equal(eGuildDominationState.Battle, Lobby().State);
        ada.Refused(ResultCode.eDOMINATION_ENTER_INVALID_DATE, new GuildDominationJoinReq());
        var history = ada.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq()).ListHistory;
        // At least one war needs a clear result, which shows that the unwatched wars were really
        // played.
        Assert.Contains(history, war => war.Score != war.EnemyScore);
        // Two idle players aren't overrun by a larger guild.
        Assert.All(history, war => Assert.True(war.Score * 3 > war.EnemyScore, $"{war.Score}:{war.EnemyScore}"));
        var reward = ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq()).DailyReward;
        Assert.Equal(3, reward.ListRewardItem.Count);
        Assert.InRange(reward.DailyPoint, 120, 300);
    }

    /// <summary>
    /// Everything is done 300 days ahead first: the expulsion, a war and the ranking. Back at the
    /// true time none of it may stand in the way, so the guild can sign up, ben can join again and
    /// the ranking runs from today.
    /// </summary>
    [Fact]
    public void AClockThatWasFarAheadHoldsUpNeitherWarNorRankingNorAnExpelledMember()
    {
        server.Pass(TimeSpan.FromDays(300));
        ada.Ask<GuildBanRes>(new GuildBanReq { UserNo = ben.UserNo });
        Join();
        server.Change(ada, WarLadder.CatchUp);

        server.Pass(TimeSpan.FromDays(-300));
        Assert.True(Lobby() is { State: eGuildDominationState.Apply, IsJoin: false });
        Join();
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = server.Game.Store.FindAccount(ada.UserNo)!.Info.GuildNo });
        server.Change(
            ada,
            call =>
            {
                WarLadder.CatchUp(call);
                // CatchUp has to bring Day back from the far future to tomorrow, and not wait
                // until the clock reaches it.
                Assert.Equal(call.Now.Date.AddDays(1), call.Store.World.Get<WarLadder>().Day);
            }
        );
    }

    /// <summary>
    /// A guild's history has to be backed by its members: wherever wars are on record, somebody
    /// must have earned points in them.
    /// </summary>
    [Fact]
    public void TheWarsOfGuildsWithoutPlayersAreTheirMembersDoing() =>
        server.Change(
            ada,
            call =>
            {
                WarLadder.CatchUp(call);
                var fighters = Guild.All(call.Store).Where(no => GuildWarRecord.Of(call, no).History.Count > 0).ToList();
                // Assert.All passes on an empty list, so this makes sure that there's something to
                // check.
                Assert.NotEmpty(fighters);
                Assert.All(fighters, no => Assert.Contains(Guild.Of(call.Store, no).Members, member => member.WarPoints > 0));
            }
        );

    /// <summary>
    /// Every other guild is tied to one made-up war that ends in an hour, so nobody is free as a
    /// rival. The sign-up then counts as a win at once, and ben has a reward although he never
    /// entered.
    /// </summary>
    [Fact]
    public void WithoutAFreeRivalTheWarIsWonByDefault()
    {
        server.Change(
            ada,
            call =>
            {
                var busy = call.Store.NextNo();
                call.Store.Open(busy).Get<War>().End = call.Now.AddHours(1);
                foreach (var no in Guild.All(call.Store).Where(no => no != call.Info.GuildNo))
                    GuildWarRecord.Of(call, no).War = busy;
            }
        );
        Join();
        Assert.True(Lobby() is { IsUnearnedWin: true, GuildInfo.WinCnt: 1 });
        Assert.Equal("", ben.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq()).DailyReward.EnemyGuildName);
        // With the clock a day back, the win lies in the future and mustn't be shown.
        server.Pass(TimeSpan.FromDays(-1));
        Assert.False(Lobby().IsUnearnedWin);
    }

    /// <summary>
    /// A single draw is enough for a season reward. The clock goes to 30 minutes before the
    /// season's end, then 35 minutes on, which is five minutes past it. The reward has to show the
    /// rank that the lobby gave at the last look.
    /// </summary>
    [Fact]
    public void ASeasonClosesCountsAndPaysEvenForDrawsWhileOtherGuildsFight()
    {
        var end = DateTime.MinValue;
        server.Change(
            ada,
            call =>
            {
                GuildWarRecord.Of(call, call.Info.GuildNo).Note(call, eDominationDailyResultType.DRAW, null, 5, 5);
                end = GuildWarRecord.EndOf(GuildWarRecord.SeasonRow(call));
            }
        );
        server.Clock.Now = end.AddMinutes(-30);
        var last = Lobby();
        Assert.Equal(eGuildDominationState.SeasonEnd, last.State);
        var ranks = ada.Ask<GuildDominationLobbyRankRes>(new GuildDominationLobbyRankReq()).listTopRank;
        // More than two different scores mean that the other guilds have fought too, and not just
        // stood at their starting score.
        Assert.True(ranks.DistinctBy(guild => guild.Score).Count() > 2);
        Pass(minutes: 35);
        Assert.Equal(eGuildDominationState.SeasonCalculate, Lobby().State);
        var reward = ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq { RewardType = 1 }).SeasonReward;
        Assert.Equal(last.GuildInfo.GuildRank, reward.SeasonRank);
        Assert.NotEmpty(reward.ListRewardItem);
    }

    /// <summary>
    /// The war runs out unseen, and the first look comes 20 minutes after the season's end. Its win
    /// has to go to the closed season, so both rewards are waiting while the new season still
    /// counts no win.
    /// </summary>
    [Fact]
    public void AWarThatEndsUnwatchedCountsForTheSeasonInWhichItWasFought()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        var end = DateTime.MinValue;
        server.Change(
            ada,
            call =>
            {
                // All free tiles go to ada's guild, so that it leads when the war is settled.
                War.Running(call).Tiles.FindAll(tile => tile.GuildNo == 0).ForEach(tile => tile.GuildNo = call.Info.GuildNo);
                end = GuildWarRecord.EndOf(GuildWarRecord.SeasonRow(call));
            }
        );
        server.Clock.Now = end.AddMinutes(20);
        var info = ada.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq());
        Assert.True(info is { DominationDailyRewardYn: true, DominationRewardYn: true });
        Assert.Equal(0, Lobby().GuildInfo.WinCnt);
    }

    static int Letters(Call call, eMailRecv kind) => call.Account.Mails.Count(mail => mail.RecvType == kind);

    /// <summary>
    /// Nobody looks for 75 days, so one war and its season are settled long after they ended. ben
    /// leaves first and gets his share by mail; ada stays and claims hers. Neither may be paid
    /// again, nor may ben's new guild offer him anything.
    /// </summary>
    [Fact]
    public void WhoWasAwayForSeasonsIsPaidOnceForAnUnwatchedWarAndItsSeason()
    {
        Join();
        Enter(ada);
        Enter(ben);
        server.Pass(TimeSpan.FromDays(75));
        server.Restart();
        // Ben leaves before anybody has looked, and founds a guild of his own.
        ben.Ask<GuildEscapeRes>(new GuildEscapeReq());
        var (boxes, shares) = (0, 0);
        server.Change(
            ben,
            call =>
            {
                (boxes, shares) = (
                    Letters(call, eMailRecv.GUILD_DOMINATION_DAILY),
                    Letters(call, eMailRecv.GUILD_DOMINATION_SEASON)
                );
                call.Info.Exp = 5000;
                call.Info.Gold = 50_000;
            }
        );
        Assert.Equal(1, boxes);
        Assert.NotEqual(0, shares);
        ben.Ask<GuildCreateRes>(new GuildCreateReq { szGuildName = "Ropes", nGuildEmblem = [11, 1] });
        Assert.True(
            ben.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq())
                is { DominationDailyRewardYn: false, DominationRewardYn: false }
        );

        Assert.True(Lobby().GuildInfo is { WinCnt: 0, LoseCnt: 0 });
        Assert.Single(ada.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq()).ListHistory);
        Assert.Single(ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq()).DailyReward.ListRewardItem);
        var season = new GuildDominationRewardReq { RewardType = 1 };
        // ben's season letters were counted before, and ada's claim has to hold as many items, so
        // both got the same share.
        Assert.Equal(shares, ada.Ask<GuildDominationRewardRes>(season).SeasonReward.ListRewardItem.Count);
        // The restart shows that the claims were saved: both kinds of reward are still refused
        // afterwards.
        server.Restart();
        ada.Refused(ResultCode.eDOMINATION_NOT_HAVE_RECENT_RECORD, season);
        ada.Refused(ResultCode.eDOMINATION_NOT_HAVE_RECENT_RECORD, new GuildDominationRewardReq());
    }

    /// <summary>
    /// Rebuilds a state in which the season has turned while an old war is still open. When that
    /// war is settled later, it may bring its daily reward, but the season that ada has already
    /// claimed mustn't be offered again.
    /// </summary>
    [Fact]
    public void AnOldWarLeftOpenBySavedGamesBringsNoOldSeasonBack()
    {
        server.Change(
            ada,
            call => GuildWarRecord.Of(call, call.Info.GuildNo).Note(call, eDominationDailyResultType.DRAW, null, 5, 5)
        );
        Join();
        Enter(ada);
        server.Pass(TimeSpan.FromDays(40));
        server.Change(
            ada,
            call =>
            {
                // Seasons used to turn without a look at the wars that had run out.
                var record = GuildWarRecord.AsStored(call.Store, call.Info.GuildNo);
                var war = War.Find(call.Store, record.War)!;
                // Of would settle the war on its way to the new season. Marking it settled for the
                // length of that call makes the season turn without it, and the mark is then taken
                // back. AsStored was used above to reach the record before any of this happens.
                war.IsSettled = true;
                GuildWarRecord.Of(call, call.Info.GuildNo);
                war.IsSettled = false;
            }
        );
        ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq { RewardType = 1 });
        Assert.True(
            ada.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq())
                is { DominationDailyRewardYn: true, DominationRewardYn: false }
        );
    }

    /// <summary>
    /// The clock passes the season's end twice: 12 hours beyond it, back to 12 hours before, then
    /// 36 hours beyond. The season reward claimed the first time mustn't come back, while the war
    /// fought after the step back still pays its daily reward.
    /// </summary>
    [Fact]
    public void AClockThatWasADayAheadEndsNoSeasonTwice()
    {
        Join();
        Enter(ada);
        var end = DateTime.MinValue;
        server.Change(ada, call => end = GuildWarRecord.EndOf(GuildWarRecord.SeasonRow(call)));
        server.Clock.Now = end.AddHours(12);
        ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq { RewardType = 1 });
        Join();

        // Nor does the guild wait a day for the war that it signed up for then.
        server.Clock.Now = end.AddHours(-12);
        ada.Ask<GuildDominationLobbyRankRes>(new GuildDominationLobbyRankReq());
        Join();
        Enter(ada);
        server.Clock.Now = end.AddHours(36);
        Assert.True(
            ada.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq())
                is { DominationDailyRewardYn: true, DominationRewardYn: false }
        );
    }

    /// <summary>
    /// ben leaves, the remaining members are expelled and ada goes last, which dissolves the guild
    /// in the middle of its war. Cat then plays on for the rival, where map, end, reward, history
    /// and ranking all have to work without the other guild.
    /// </summary>
    [Fact]
    public void AGuildThatIsDissolvedInAWarLeavesItsRivalAWarThatEnds()
    {
        Join();
        Enter(ada);
        // The rival's number has to be read now, as ada has no guild to ask about later.
        var rival = Lobby().EnemyGuildInfo.GuildNo;
        ben.Ask<GuildEscapeRes>(new GuildEscapeReq());
        foreach (
            var member in ada.Ask<GuildMemberListRes>(new GuildMemberListReq { nGuildNo = ada.Load().GuildNo }).listGuildMember
        )
            if (member.UserNo != ada.UserNo)
                ada.Ask<GuildBanRes>(new GuildBanReq { UserNo = member.UserNo });
        ada.Ask<GuildEscapeRes>(new GuildEscapeReq());
        var cat = server.LogIn("Cat");
        // Opens the rival guild to newcomers, so that Cat's request makes her a member without
        // anyone's consent.
        server.Change(cat, call => Guild.Of(call.Store, rival).Info.AutoReg = true);
        cat.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = rival });
        Enter(cat);
        Assert.Equal(63, Map(cat).Count);
        Pass(minutes: 61);
        Assert.True(cat.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationDailyRewardYn);
        cat.Ask<GuildDominationEndInfoRes>(new GuildDominationEndInfoReq());
        // The name has to outlive the guild, which no longer exists when the history is read.
        Assert.Equal("Lamps", cat.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq()).ListHistory[0].EnemyGuildName);
        Assert.NotEmpty(cat.Ask<GuildDominationLobbyRankRes>(new GuildDominationLobbyRankReq()).listTopRank);
    }

    /// <summary>
    /// After 40 days the other guilds have a past of their own. Cat sees the history of the one she
    /// joins, but has no claim to the season that closed before she came and no points in its
    /// latest war.
    /// </summary>
    [Fact]
    public void WhoJoinsALongStandingGuildFindsItsWarsButNotTheRewardOfTheSeasonBefore()
    {
        Lobby();
        server.Pass(TimeSpan.FromDays(40));
        var cat = server.LogIn("Cat");
        var guild = cat.Ask<GuildRecommendListRes>(new GuildRecommendListReq())
            .listGuildInfo.Find(guild => guild.AutoReg && guild.Name != "Lamps")!;
        cat.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild.GuildNo });
        Assert.False(cat.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationRewardYn);
        var history = cat.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq());
        Assert.NotEmpty(history.ListHistory);
        var best = history.ListUserHistoryRank[0];
        // The first in the ranking must have scored in the latest war, and no more there than in
        // all wars together.
        Assert.InRange(PointsOfLatestWar(best.userNo), 1, best.totalDominationPoint);
        Assert.Equal(0, PointsOfLatestWar(cat.UserNo));
        var own = cat.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq()).GuildInfo;
        // Tuples differ as soon as one part does, so either a score other than 1000 or a single
        // decided war is enough.
        Assert.NotEqual((1000, 0), (own.Score, own.WinCnt + own.LoseCnt));

        int PointsOfLatestWar(long member) =>
            cat.Ask<GuildDominationUserHistoryRes>(new GuildDominationUserHistoryReq { UserNo = member }).UserAction.Point;
    }

    /// <summary>
    /// The damage item starts with two uses, and a battle takes one, even a lost one. The defensive
    /// item is refused on the same tile because the guild doesn't own it.
    /// </summary>
    [Fact]
    public void ACountedItemHelpsForItsBattlesAndOnlyAnAimedMeteorShunsBases()
    {
        Join();
        Enter(ada);
        server.Change(ada, call => call.Info.FreeRuby = 1000);
        var goal = Map(ada).Find(tile => tile is { X: 3, Y: 1 })!;
        GuildDominationUseItemReq Use(eGuildDominationItem item) =>
            new()
            {
                TargetMap = At(goal),
                Item = item,
                CostType = 1,
            };
        ada.Refused(ResultCode.eDOMINATION_NOT_GUILD_LOCATION, Use(eGuildDominationItem.DamageReceivedReduced));
        Assert.Equal(2, ada.Ask<GuildDominationUseItemRes>(Use(eGuildDominationItem.DamageIncreased)).TargetMap.RemainItemQty);
        var team = ada.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        var start = ada.Ask<GuildDominationBattleStartRes>(
            new GuildDominationBattleStartReq { TargetMap = At(goal), ListTeamUnitNo = team }
        );
        Assert.Equal(eGuildDominationItem.DamageIncreased, start.TargetMap.Item);
        // No BattleResult is given, so the battle is lost and the tile keeps its owner and its
        // item.
        var lost = new GuildDominationBattleEndReq { TargetMap = At(goal), BattleToken = start.BattleToken };
        Assert.Equal(1, ada.Ask<GuildDominationBattleEndRes>(lost).TargetMap.RemainItemQty);

        var onBase = new GuildDominationUseItemMultiMapReq
        {
            ListTargetMap = [At(Map(ada).Find(tile => tile is { X: 9, Y: 4 })!)],
            Item = eGuildDominationItem.MeteorTarget,
            CostType = 1,
        };
        ada.Refused(ResultCode.eDOMINATION_ITEM_INVALID_MAP, onBase);
        // The cheap one falls anywhere, also on a base, whatever goal is asked for.
        onBase.Item = eGuildDominationItem.MeteorRandom;
        // Nothing is sent on this line: the ten requests go out when the next line counts the
        // results. Each names the same base, so more than one place struck shows that the aim is
        // ignored.
        var struck = Enumerable.Range(0, 10).Select(_ => ada.Ask<GuildDominationUseItemMultiMapRes>(onBase).ListTargetMap[0]);
        Assert.True(struck.DistinctBy(tile => (tile.X, tile.Y)).Count() > 1);
    }

    /// <summary>
    /// The war is over, but not settled, when ada expels ben. The expulsion has to settle it while
    /// he is still a member, and since he can't claim from the guild any more, his box comes by
    /// mail.
    /// </summary>
    [Fact]
    public void WhoeverIsExpelledAfterAWarStillGetsItsBox()
    {
        Join();
        KeepNeighboursStill();
        Enter(ben);
        // Nobody has looked at its outcome.
        server.Pass(TimeSpan.FromMinutes(61));
        ada.Ask<GuildBanRes>(new GuildBanReq { UserNo = ben.UserNo });
        server.Change(ben, call => Assert.Single(call.Account.Mails, mail => mail.RecvType == eMailRecv.GUILD_DOMINATION_DAILY));
    }

    /// <summary>
    /// ada entered the war and ben didn't, so only she has a reward waiting. The win gives her 100
    /// points, and a second claim is refused. The restart in between checks that an unsettled war
    /// is kept.
    /// </summary>
    [Fact]
    public void EndPaysThoseWhoWereThereOnce()
    {
        Join();
        KeepNeighboursStill();
        Enter(ada);
        // With all free tiles in the hands of ada's guild, the war can be expected to end in a
        // win.
        server.Change(
            ada,
            call => War.Running(call).Tiles.FindAll(tile => tile.GuildNo == 0).ForEach(tile => tile.GuildNo = call.Info.GuildNo)
        );
        server.Clock.Now = server.Clock.Now.AddMinutes(61);
        server.Restart();
        Assert.True(ada.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationDailyRewardYn);
        Assert.False(ben.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationDailyRewardYn);
        var end = ada.Ask<GuildDominationEndInfoRes>(new GuildDominationEndInfoReq());
        Assert.Equal((eGuildDominationEndState.Win, 0), (end.GameEndState, end.ListMvp.Count));
        ada.Refused(ResultCode.eDOMINATION_ENTER_BATTLE_OVER, new GuildDominationEnterReq());
        // Whoever still looks at the old field hears how that war went, and not that the next one is open.
        Join();
        end = ada.Ask<GuildDominationEndInfoRes>(new GuildDominationEndInfoReq());
        Assert.Equal(eGuildDominationEndState.Win, end.GameEndState);
        var reward = ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq());
        Assert.Equal((eDominationDailyResultType.WIN, 100), (reward.DailyReward.DailyResult, reward.GuildMember.DominationPoint));
        ada.Refused(ResultCode.eDOMINATION_NOT_HAVE_RECENT_RECORD, new GuildDominationRewardReq());
        // The second war is already open, but the history lists finished ones, so there's one
        // entry.
        Assert.Single(ada.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq()).ListHistory);
    }
}
