using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class WarTests : IDisposable
{
    readonly TestServer server = new() { TriesHostileVariants = true };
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

    [Fact]
    public void OfficersJoinAndStrangersStayOut()
    {
        Assert.Equal(eGuildDominationState.Apply, ben.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq()).State);
        ben.Refused(ResultCode.eDOMINATION_ENTER_INVALID_AUTH, new GuildDominationJoinReq());
        ben.Refused(ResultCode.eDOMINATION_ENTER_INVALID_DATE, new GuildDominationEnterReq());
        using var chat = Listener.Chat(ben);
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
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
        ada.Refused(
            ResultCode.eDOMINATION_BATTLE_INVALID_MAP,
            new GuildDominationBattleStartReq { TargetMap = At(map.Find(tile => tile is { X: 6, Y: 1 })!), ListTeamUnitNo = team }
        );
        var start = ada.Ask<GuildDominationBattleStartRes>(
            new GuildDominationBattleStartReq { TargetMap = At(goal), ListTeamUnitNo = team }
        );
        Assert.True(start.ListEnemy is [{ IsBot: true, OrderNo: 1 }]);
        Assert.Equal(
            (eGuildDominationLocationState.Battle, "Ada"),
            (start.TargetMap.LocationState, start.TargetMap.EventUserName)
        );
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
        Assert.Equal(own.GuildNo, ada.Ask<GuildDominationBattleEndRes>(end).TargetMap.GuildNo);
        ada.Refused(ResultCode.eDOMINATION_BATTLE_END_TIME_LIMIT, end);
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
        ada.Refused(ResultCode.eDOMINATION_MAX_STAMINA, new GuildDominationStaminaRecoveryReq());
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

    [Fact]
    public void ManasBuildAndItemsProtect()
    {
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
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
        Assert.Equal(50, ada.Ask<GuildDominationUserInfoRes>(new GuildDominationUserInfoReq()).DominationUser.LifeMana);

        server.Change(ada, call => call.Info.FreeRuby = 1000);
        var farFromBases = Map(ada).Find(tile => tile is { X: 5, Y: 1 })!;
        var meteor = new GuildDominationUseItemMultiMapReq
        {
            ListTargetMap = [At(farFromBases)],
            Item = eGuildDominationItem.MeteorRandom,
            CostType = 1,
        };
        Assert.True(ada.Ask<GuildDominationUseItemMultiMapRes>(meteor).ListTargetMap.Count > 1);
    }

    [Fact]
    public void NeighboursFightWhileSomebodyWatches()
    {
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
        using var watcher = Listener.War(ada);
        Assert.NotEqual("Ada", watcher.Hear<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE>().TargetMap.EventUserName);
    }

    [Fact]
    public void EndPaysThoseWhoWereThereOnce()
    {
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
        Enter(ada);
        server.Change(
            ada,
            call => War.Running(call).Tiles.FindAll(tile => tile.GuildNo == 0).ForEach(tile => tile.GuildNo = call.Info.GuildNo)
        );
        server.Clock.Now = server.Clock.Now.AddMinutes(61);
        server.Restart();
        Assert.True(ada.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationDailyRewardYn);
        Assert.False(ben.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationDailyRewardYn);
        var end = ada.Ask<GuildDominationEndInfoRes>(new GuildDominationEndInfoReq());
        Assert.Equal((eGuildDominationEndState.Win, 4), (end.GameEndState, end.ListMvp.Count));
        ada.Refused(ResultCode.eDOMINATION_ENTER_BATTLE_OVER, new GuildDominationEnterReq());
        var reward = ada.Ask<GuildDominationRewardRes>(new GuildDominationRewardReq());
        Assert.Equal((eDominationDailyResultType.WIN, 100), (reward.DailyReward.DailyResult, reward.GuildMember.DominationPoint));
        ada.Refused(ResultCode.eDOMINATION_NOT_HAVE_RECENT_RECORD, new GuildDominationRewardReq());
        Assert.Single(ada.Ask<GuildDominationHistoryRes>(new GuildDominationHistoryReq()).ListHistory);
    }
}
