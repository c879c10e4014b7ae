/*
 * Turns territory war actions into messages for Ask, which takes the message together with the
 * caller's success and failure callbacks. Each method builds a single message from its arguments,
 * and the battle, item, building and current rank requests add the league held in
 * Player.playerGuildDominionData. That state is read at the moment of the call, so a request made
 * before the guild info is there goes out with league 0. Methods typed IKeepWaiting hand back what
 * Ask returns so that the caller can hold on to it, while the void ones drop it. Arguments are not
 * checked here, so callers must pass valid numbers, maps and lists.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about the territory war.</summary>
public sealed partial class UGameProtocol
{
    public IKeepWaiting Req_GuildDominationInfo(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationInfoReq(), success, failure);

    /// <summary>
    /// Passes indicator on to Ask, so a caller can refresh the lobby with false;
    /// Req_GuildDominationInfo offers no such choice and takes Ask's own default.
    /// </summary>
    public IKeepWaiting Req_GuildDominationLobby(OnParamDelegate? success, OnParamDelegate? failure, bool indicator = true) =>
        Ask(new GuildDominationLobbyReq(), success, failure, indicator);

    public void Req_GuildDominationHistory(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationHistoryReq(), success, failure);

    /// <summary>
    /// Narrows the history to the user in inUserNo, where Req_GuildDominationHistory sends no
    /// argument. The number is not compared with the player's own, so another user's can be asked
    /// for.
    /// </summary>
    public void Req_GuildDominationUserHistory(OnParamDelegate? success, OnParamDelegate? failure, long inUserNo) =>
        Ask(new GuildDominationUserHistoryReq { UserNo = inUserNo }, success, failure);

    public void Req_GuildDominationLobbyRank(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationLobbyRankReq(), success, failure);

    public void Req_GuildDominationReward(OnParamDelegate? success, OnParamDelegate? failure, byte inType) =>
        Ask(new GuildDominationRewardReq { RewardType = inType }, success, failure);

    public void Req_GuildDominationJoin(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationJoinReq(), success, failure);

    public void Req_GuildDominationEnter(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationEnterReq(), success, failure);

    public IKeepWaiting Req_GuildDominationMap(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationMapReq(), success, failure);

    /// <summary>
    /// Asks about the single map in inTargetMap, while Req_GuildDominationMap sends a message
    /// without arguments.
    /// </summary>
    public void Req_GuildDominationMapXY(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) => Ask(new GuildDominationMapXYReq { TargetMap = inTargetMap }, success, failure);

    /// <summary>
    /// The league comes from stored guild info, not from the caller: info with League 3 sends 3,
    /// and no info sends 0. The null guard covers playerGuildInfo alone, not
    /// playerGuildDominionData itself.
    /// </summary>
    public void Req_GuildDominationUserCurrentRank(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(
            new GuildDominationUserCurrentRankReq { League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0 },
            success,
            failure
        );

    /// <summary>
    /// Sends only the item. League, map and cost type belong to Req_GuildDominationUseItem, so an
    /// item that acts on a map has to go through that method or its multi-map form.
    /// </summary>
    public void Req_GuildDominationStaminaRecovery(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        eGuildDominationItem ItemID
    ) => Ask(new GuildDominationStaminaRecoveryReq { Item = ItemID }, success, failure);

    /// <summary>
    /// Combines the caller's item, cost type and target map with the stored league, which falls
    /// back to 0 without guild info. inCostType goes out as the plain byte given, with no check
    /// that the player can pay.
    /// </summary>
    public void Req_GuildDominationUseItem(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        eGuildDominationItem ItemID,
        byte inCostType,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) =>
        Ask(
            new GuildDominationUseItemReq
            {
                League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0,
                TargetMap = inTargetMap,
                Item = ItemID,
                CostType = inCostType,
            },
            success,
            failure
        );

    /// <summary>
    /// Does the work of Req_GuildDominationUseItem for several maps in one message, so there is one
    /// answer for the whole list. The list is passed on as given: an empty one is still sent, and
    /// duplicates are not removed.
    /// </summary>
    public void Req_GuildDominationUseItemMultiMap(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        eGuildDominationItem ItemID,
        byte inCostType,
        List<GUILD_DOMINATION_SIMPLE_MAP> inTargetMaps
    ) =>
        Ask(
            new GuildDominationUseItemMultiMapReq
            {
                League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0,
                ListTargetMap = inTargetMaps,
                Item = ItemID,
                CostType = inCostType,
            },
            success,
            failure
        );

    /// <summary>
    /// Building and upgrading share this request, and isUpgrade tells them apart. It is a byte
    /// passed through unchanged, so the caller picks the number itself. The tile is named by
    /// inTileID together with the map and the stored league.
    /// </summary>
    public void Req_GuildDominationBuild(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        int inTileID,
        byte isUpgrade,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) =>
        Ask(
            new GuildDominationBuildReq
            {
                League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0,
                TargetMap = inTargetMap,
                TileId = inTileID,
                Upgrade = isUpgrade,
            },
            success,
            failure
        );

    /// <summary>
    /// Names the tile the same way as Req_GuildDominationBuild, by league, map and tile ID, but
    /// without an upgrade mark.
    /// </summary>
    public void Req_GuildDominationCollectResource(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        int inTileID,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) =>
        Ask(
            new GuildDominationCollectResourceReq
            {
                League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0,
                TargetMap = inTargetMap,
                TileId = inTileID,
            },
            success,
            failure
        );

    public void Req_GuildDominationTeamArrangement(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationTeamArrangementReq(), success, failure);

    /// <summary>
    /// The defence team is named by its team type, not by a list of units, so the units themselves
    /// do not travel with this message. No league is sent either.
    /// </summary>
    public void Req_GuildDominationDefenseTeamSet(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        eTeamType inTeamType,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) => Ask(new GuildDominationDefenseTeamSetReq { TargetMap = inTargetMap, TeamType = inTeamType }, success, failure);

    /// <summary>
    /// Mirrors Req_GuildDominationDefenseTeamSet with the same map and team type. It carries no
    /// user number, so use Req_GuildDominationDefenseTeamRemoveByMaster to name the owner of the
    /// team.
    /// </summary>
    public void Req_GuildDominationDefenseTeamRemove(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        eTeamType inTeamType,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) => Ask(new GuildDominationDefenseTeamRemoveReq { TargetMap = inTargetMap, TeamType = inTeamType }, success, failure);

    /// <summary>
    /// Adds inUserNo to the map and team type, which lets the caller point at another member's
    /// team. Whether the player holds the rank for it is not checked here.
    /// </summary>
    public void Req_GuildDominationDefenseTeamRemoveByMaster(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        eTeamType inTeamType,
        long inUserNo,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) =>
        Ask(
            new GuildDominationDefenseTeamRemoveByMasterReq
            {
                TargetMap = inTargetMap,
                TeamType = inTeamType,
                UserNo = inUserNo,
            },
            success,
            failure
        );

    public void Req_GuildDominationUnitReset(OnParamDelegate? success, OnParamDelegate? failure, long inUnitNo) =>
        Ask(new GuildDominationUnitResetReq { UnitNo = inUnitNo }, success, failure);

    /// <summary>
    /// Sends the attacking units as a list of unit numbers in the caller's order, with the target
    /// map and the stored league. An empty list is not stopped here.
    /// </summary>
    public void Req_GuildDominationBattleStart(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        List<long> inTeamUnitNoList,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) =>
        Ask(
            new GuildDominationBattleStartReq
            {
                League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0,
                TargetMap = inTargetMap,
                ListTeamUnitNo = inTeamUnitNoList,
            },
            success,
            failure
        );

    /// <summary>
    /// Reports the outcome of a battle. The token and the league come from
    /// Player.playerGuildDominionData when this is called, so battleToken must still belong to the
    /// battle being reported; a null token is replaced so that the message never carries null.
    /// userNo and guildNo are both long and stand side by side, so swapping them would still
    /// compile. isWin is sent as the byte given.
    /// </summary>
    public void Req_GuildDominationBattleEnd(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        byte isWin,
        long userNo,
        long guildNo,
        List<long> inPlayerUnitNoList,
        List<_Guild_Domination_DefenseTeam_Battle_Result> inEnemyTeamList,
        List<_Guild_Domination_Battle_End_Event> inEndEventList,
        GUILD_DOMINATION_SIMPLE_MAP inTargetMap
    ) =>
        Ask(
            new GuildDominationBattleEndReq
            {
                League = Player.playerGuildDominionData.playerGuildInfo?.League ?? 0,
                BattleToken = Player.playerGuildDominionData.battleToken ?? "",
                BattleResult = isWin,
                UserNo = userNo,
                GuildNo = guildNo,
                ListTeamUnitNo = inPlayerUnitNoList,
                listEnmeyTeam = inEnemyTeamList,
                ListBattleEvent = inEndEventList,
                TargetMap = inTargetMap,
            },
            success,
            failure
        );

    public void Req_GuildDominationEndInfo(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationEndInfoReq(), success, failure);

    public void Req_GuildDominationTcpServer(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new GuildDominationTcpServerReq(), success, failure);
}
