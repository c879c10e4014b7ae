/*
 * Builds the requests for stages, wave stages, dragon and guild raids, puzzles and the festival,
 * plus some for statistics, logs and the world map. Each method passes one message to Ask with the
 * caller's callbacks and keeps no state of its own. The message is normally made here, but
 * RequestPuzzleEnd takes one that the caller has already filled. Methods typed IKeepWaiting return
 * Ask's result, and the others discard it.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about stages, raids and the festival.</summary>
public sealed partial class UGameProtocol
{
    public void RequestStageRank(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new StageRankReq(), success, failure);

    public void Req_DynamicStageListReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new DynamicStageReq(), success, failure);

    /// <summary>
    /// Needs nothing but the stage ID; no team is sent, unlike RequestGoAndStopStageEnter.
    /// </summary>
    public void Req_StageAutoClear(OnParamDelegate? success, NonParamDelegate? failure, int inStageID) =>
        Ask(new StageAutoClearReq { nStageId = inStageID }, success, failure);

    public void Req_StageRevival(NonParamDelegate? success, NonParamDelegate? failure, int inStageID) =>
        Ask(new StageRevivalReq { StageId = inStageID }, success, failure);

    /// <summary>
    /// inOpenType is passed on as a plain byte and inMapPieceID becomes stagePieceId. Neither is
    /// checked, so the caller has to know that the player holds the piece.
    /// </summary>
    public void Req_SecretStageOpenReq(OnParamDelegate? success, NonParamDelegate? failure, byte inOpenType, int inMapPieceID) =>
        Ask(new SecretStageOpenReq { openType = inOpenType, stagePieceId = inMapPieceID }, success, failure);

    public IKeepWaiting RequestGoAndStopInterMissionInit(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new StageWaveInitReq(), success, failure);

    /// <summary>
    /// Each byte key in dicTeamUnitNo stands for one team and its list holds that team's unit
    /// numbers. For example, key 1 with units 10 and 11 sends a single team of two. Empty teams are
    /// not filtered out.
    /// </summary>
    public void RequestGoAndStopStageEnter(
        OnParamDelegate? success,
        OnParamDelegate? failure,
        Dictionary<byte, List<long>> dicTeamUnitNo,
        int nStageId
    ) => Ask(new StageWaveStartReq { dicTeamUnitNo = dicTeamUnitNo, nStageId = nStageId }, success, failure);

    /// <summary>
    /// One message serves both choices: true asks to continue with the next wave and false to stop.
    /// Calling this with false is therefore a real request and not a way to skip it.
    /// </summary>
    public void RequestGoAndStopConfirm(OnParamDelegate? success, OnParamDelegate? failure, bool isGo) =>
        Ask(new StageWaveGoOrStopReq { IsContinueNextWave = isGo }, success, failure);

    /// <summary>
    /// Sends a flat list of unit numbers without team keys, unlike the dictionary used on entering.
    /// </summary>
    public void RequestGoAndStopWaveUp(OnParamDelegate? success, OnParamDelegate? failure, List<long> listUnitNo) =>
        Ask(new StageWaveUpReq { listUnitNo = listUnitNo }, success, failure);

    public void RequestGoAndStopAddTeamOpen(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new StageWaveTeamSlotOpenReq(), success, failure);

    public IKeepWaiting Req_StageDragonRaidWorldMapReq(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new StageDragonRaidWorldMapReq(), success, failure);

    /// <summary>
    /// The stage ID comes before the callbacks here, whereas most methods put their own arguments
    /// after them.
    /// </summary>
    public void Req_StageDragonRaidLobbyReq(int inStageID, OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new StageDragonRaidLobbyReq { nStageId = inStageID }, success, failure);

    public void Req_StageDragonRaidReward(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new StageDragonRaidRewardReq(), success, failure);

    public void RequestPuzzleInit(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new StagePuzzleInitReq(), success, failure);

    public void RequestPuzzleRewardChange(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new StagePuzzleRewardsChangeReq(), success, failure);

    public void RequestPuzzleStart(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new StagePuzzleStartReq(), success, failure);

    /// <summary>
    /// Forwards the caller's message untouched, so every field of result must be filled before the
    /// call. A new field in StagePuzzleEndReq has to be set where the message is built, not here.
    /// </summary>
    public void RequestPuzzleEnd(OnParamDelegate? success, NonParamDelegate? failure, StagePuzzleEndReq result) =>
        Ask(result, success, failure);

    public IKeepWaiting RequestFestivalInitData(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new FestivalStoreReq(), success, failure);

    public void RequestFestivalGacha(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new FestivalStoreBuyReq(), success, failure);

    public IKeepWaiting Req_OperationEventReq(NonParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new OperationEventReq(), success, failure);

    public void RequestGuildRaidInfo(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new StageGuildRaidListReq(), success, failure);

    public void RequestGuildRaidRankingInfo(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new StageGuildRaidRankingReq(), success, failure);

    /// <summary>
    /// Limits the question to one stage, while RequestGuildRaidInfo and RequestGuildRaidRankingInfo
    /// send no stage ID.
    /// </summary>
    public void RequestGuildRaidCheckPlaying(OnParamDelegate? success, OnParamDelegate? failure, int stageID) =>
        Ask(new StageGuildRaidPlayingUserReq { StageId = stageID }, success, failure);

    public void RequestUnitBlackList(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new UnitBlackListReq(), success, failure);

    /// <summary>
    /// The log line is put together at the call from the session's player ID, Device.Network and
    /// Device.Model, so it shows their values at that moment. It passes false for indicator because
    /// the player has not asked for anything and need not see a request running.
    /// </summary>
    public void Request_ClientLogRes(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(
            new ClientLogReq
            {
                log =
                    $"Region =  CountryCode =  PID = {HVSDKController.Instance.GetPlayerIDFromSession()} Network = {Device.Network} Model = {Device.Model}",
            },
            success,
            failure,
            indicator: false
        );

    public IKeepWaiting RequestJarvisUserInfo(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new JarvisUserInfoReq(), success, failure);

    public IKeepWaiting RequestWorldMapInfo(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new StageWorldMapReq(), success, failure);

    /// <summary>
    /// Like Req_StageDragonRaidLobbyReq, this takes its ID ahead of the callbacks. The ID is that
    /// of a statistics table row and not of a stage.
    /// </summary>
    public void RequestRecommendTeamInfoReq(int inStatisticsTableID, OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new RecommendTeamInfoReq { StatisticsTableId = inStatisticsTableID }, success, failure);

    /// <summary>
    /// Two keys pick the statistics: the kind in type and the hero family in unitMaxLevelCateId. A
    /// screen that shows several kinds needs one call for each.
    /// </summary>
    public void RequestUnitStaticInfo(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        eUnitStatisticsType type,
        int unitMaxLevelCateId
    ) => Ask(new UnitStatisticsListReq { StatisticsType = type, UnitMaxLevelCateId = unitMaxLevelCateId }, success, failure);

    public void RequestChangeUnitUltimateShow(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inUnitNo,
        byte inShowNonUltimate
    ) => Ask(new ChangeUnitUltimateShowReq { UnitNo = inUnitNo, UltimateShow = inShowNonUltimate }, success, failure);

    /// <summary>
    /// Belongs with the territory war: it asks for the stamina price, while
    /// Req_GuildDominationStaminaRecovery sends the recovery itself.
    /// </summary>
    public void RequestGuildWarStaminaChargeInfo(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuildDominationStaminaPriceReq(), success, failure);
}
