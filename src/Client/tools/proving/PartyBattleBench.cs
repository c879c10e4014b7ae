/*
 * Starts ranked, friendly and territory battles by sending the server's requests in the order they
 * depend on each other. Each step runs in the answer callback of the one before, so nothing is
 * entered until teams are stored and the opponent is known. The versus methods share WithRivals,
 * which saves both versus teams and fetches the rivals. Territory saves its team, founds and joins
 * if needed, waits for the battle state, then picks a tile and fills the shared war data before
 * entering.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>Starts the battles of two parties through the server's requests, without their menus. The stage team fights in all.</summary>
public sealed class PartyBattleBench : Component
{
    static UGameProtocol Server => UGameProtocol.instance;
    static UNetworkPlayerData Account => Player.netPlayerData;
    static UPlayerGuildDominionData War => Player.playerGuildDominionData;

    // --- versus ---

    public void Ranked() =>
        WithRivals(rivals =>
        {
            // Takes the first rival whose match status is still None, and throws if the list has
            // none. The target's number and kind are stored before the request, so they are set by
            // the time its answer enters the battle.
            var rival = rivals.First(rival => rival.MatchStatus == eMatchStatus.None);
            Player.PvpTargetVersusUserNo = rival.UserNo;
            Player.PvpTargetVersusUserIsBot = rival.IsBot;
            Server.Req_PvpMatchReq(_ => UGameplayInfo_PVP.Enter(), null, eTeamType.PVP);
        });

    /// <summary>
    /// A friendly match is asked for by user number, so bots are passed over. First throws when the
    /// list holds nothing else.
    /// </summary>
    public void Friendly() =>
        WithRivals(rivals =>
            Server.Req_PvPFriendMatchReq(_ => UGameplayInfo_PVP.Enter(), null, rivals.First(rival => !rival.IsBot).UserNo)
        );

    static void WithRivals(Action<List<_PVP_USER_FOR_MATCH_LIST>> go)
    {
        // The two teams are saved one after the other, and the rivals are asked for once the
        // second is stored.
        SetTeam(eTeamType.PVP, () => SetTeam(eTeamType.PVP_DEFENSE, AskForRivals));

        void AskForRivals() => Server.Req_PvpUserReq(answer => go(((PvpUserRes)answer).MatchList), null);
    }

    static void SetTeam(eTeamType type, Action done)
    {
        // Index numbers the places before the empty ones are dropped, so heroes keep their slots:
        // unit numbers 7, 0, 9 give places 0 and 2, not 0 and 1. ServerSlotOf then turns the place
        // into the server's slot for this team type.
        var places =
            from place in Account.CurrStageTeamData.AllUnitNos.Index()
            where place.Item != 0
            select new _TEAM_INFO
            {
                TeamType = (byte)type,
                TeamSlot = UNetworkUserData.ServerSlotOf((ETeamSlotType)place.Index, type),
                UnitNo = place.Item,
            };
        Server.REQ_UpdateTeamInfo(() => done(), null, [.. places], type);
    }

    // --- the territory war ---

    /// <summary>Founds a guild, joins the war and attacks the first free tile.</summary>
    /// <param name="rounds">So many times its team defends it. Against more than one, both shrines help.</param>
    public void Territory(int rounds)
    {
        // An account that already has a guild goes straight to Enter, without the request to join
        // the war.
        SetTeam(eTeamType.GUILD_DOMINATION_TEAM_1, Account.guildNo == 0 ? Found : Enter);

        void Found() =>
            Server.Req_GuildCreate(
                answer => Join((GuildCreateRes)answer),
                null,
                isAutoJoin: true,
                inLanguage: 0,
                [11, 1],
                "",
                "Provers"
            );
        void Join(GuildCreateRes founded)
        {
            // The number is kept at once, because Attack later finds the guild's own tiles by it.
            Account.guildNo = founded.Guild.GuildNo;
            Server.Req_GuildDominationJoin(_ => Enter(), null);
        }
        void Enter() => StartTask(EnterWhenMatched());
        IEnumerator EnterWhenMatched()
        {
            GuildDominationInfoRes? state = null;
            // While no answer has come, state is null, which also differs from Battle, so the loop
            // asks at least once. The pause before each request keeps it from flooding the server.
            while (state?.DominationState != eGuildDominationState.Battle)
            {
                yield return Wait.Seconds(0.2);
                yield return Server.Req_GuildDominationInfo(answer => state = (GuildDominationInfoRes)answer, null);
            }
            Server.Req_GuildDominationEnter(answer => Look((GuildDominationEnterRes)answer), null);
        }
        void Look(GuildDominationEnterRes entry)
        {
            War.mapKey = entry.mapKey;
            War.endTime = entry.endTime;
            Server.Req_GuildDominationMap(answer => Attack(((GuildDominationMapRes)answer).listMap, rounds), null);
        }
    }

    static void Attack(List<GUILD_DOMINATION_MAP> map, int rounds)
    {
        var own = map.FindAll(tile => tile.GuildNo == Account.guildNo);
        // The goal must be unowned, have a table row with a nonzero function_attack, and lie
        // directly left or right of a held tile. With (4, 2) held, (3, 2) and (5, 2) qualify but
        // (4, 3) does not. First throws if no tile fits.
        var goal = map.First(tile =>
            tile.GuildNo == 0
            && Tables.GetDominionTileTable(tile.TileId) is { function_attack: not 0 }
            && own.Exists(held => held.Y == tile.Y && Math.Abs(held.X - tile.X) == 1)
        );
        Server.Req_GuildDominationBattleStart(
            answer => Begin((GuildDominationBattleStartRes)answer),
            null,
            [.. Account.CurrGuildDominionTeamData.AllUnitNos.Where(hero => hero != 0)],
            new()
            {
                MapKey = goal.MapKey,
                X = goal.X,
                Y = goal.Y,
            }
        );

        void Begin(GuildDominationBattleStartRes start)
        {
            War.mapData = start.TargetMap;
            War.battleToken = start.BattleToken;
            War.curEnemyUserDataIndex = 0;
            War.SetEnemyUserData(start.ListEnemy);
            // SetEnemyUserData has to run first, since entry 1 is read here. With rounds at 3,
            // entries 2 and 3 repeat it; with 1 the loop does nothing.
            for (var round = 2; round <= rounds; round++)
                War.enemyUserDataDic[round] = War.enemyUserDataDic[1];
            War.SetPassiveSkillTableIDList(map, start.TargetMap);
            War.SetOwnedGuildTileCount(map);
            if (rounds > 1)
            {
                // Written after SetOwnedGuildTileCount, so that the count from the real map does
                // not replace these values.
                War.dominionOurTileCounts[(int)GUILD_DOMINION_ROLE_TYPE.Gimmick_Freeze] = 1;
                War.dominionOurTileCounts[(int)GUILD_DOMINION_ROLE_TYPE.Gimmick_ReflectShield] = 1;
            }
            Player.playerSceneData.ingameStartDateTime = Clock.UtcNow;
            UGameplayInfo_GuildDominion.Enter();
        }
    }
}
