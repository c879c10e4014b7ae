/*
 * Builds the requests for versus matches, rankings, tactics and hero titles. Many versus requests
 * add SelectedLeague, worked out anew on each read from Player.selectSpecialPVPTable; with no row
 * selected it is a default league. Match requests also rely on the target or token already stored
 * in Player. Most methods send one message and finish, but Req_PvPFriendMatchReq may first fetch
 * the versus data and ask for the match only when that answer arrives.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about versus, rankings, tactics and titles.</summary>
public sealed partial class UGameProtocol
{
    public IKeepWaiting Req_PvpUserReq(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new PvpUserReq { League = SelectedLeague }, success, failure);

    /// <summary>The league that the versus lobby has open.</summary>
    static _PVP_LEAGUE SelectedLeague =>
        Player.selectSpecialPVPTable is { } row
            ? new() { LeagueGroup = row.sp_league_group, LeagueNumber = row.sp_league_number }
            : new();

    /// <summary>
    /// Sends the league open in the lobby at the moment of the call, so a row with group 3 and
    /// number 2 asks for the ranking of that league. Change the selection before calling, not
    /// after.
    /// </summary>
    public IKeepWaiting Req_PvpRankReq(OnParamDelegate? success, OnParamDelegate? failure, eRankType inRankType) =>
        Ask(new PvpRankReq { rankType = inRankType, League = SelectedLeague }, success, failure);

    /// <summary>
    /// The opponent is not an argument. PvpTargetVersusUserNo and PvpTargetVersusUserIsBot must
    /// both be set for the same opponent before this is called.
    /// </summary>
    public void Req_PvpMatchReq(OnParamDelegate? success, OnParamDelegate? failure, eTeamType inTeamType) =>
        Ask(
            new PvpMatchReq
            {
                League = SelectedLeague,
                TargetUserNo = Player.PvpTargetVersusUserNo,
                IsBot = Player.PvpTargetVersusUserIsBot,
                SelectedTeamType = inTeamType,
            },
            success,
            failure
        );

    /// <summary>
    /// A win is sent as result 1 and a loss as 2, so 0 is never sent from here. The token is read
    /// from pvpData at the call and must still be that of the match being reported.
    /// </summary>
    public void Req_PvpResultReq(OnParamDelegate? success, OnParamDelegate? failure, bool inIsWin) =>
        Ask(
            new PvpResultReq
            {
                resultType = (ePvpResultType)(inIsWin ? 1 : 2),
                token = Player.netPlayerData.pvpData.token,
                League = SelectedLeague,
            },
            success,
            failure
        );

    public void Req_PvpUserCommentReq(OnParamDelegate? success, OnParamDelegate? failure, string inMessage) =>
        Ask(new PvpUserCommentReq { comment = inMessage }, success, failure);

    public void RequestPVPAchieveList(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new PVPAchieveListReq(), success, failure);

    /// <summary>
    /// The player's score, saved tactics and guild's name come only with the versus data, which may not have been asked for yet, or not
    /// since an officer has accepted the player.
    /// </summary>
    public void Req_PvPFriendMatchReq(OnParamDelegate? success, OnParamDelegate? failure, long inUserNo)
    {
        // Nobody would decide a match without a party.
        if (!Battle.UGameplayInfo_PVP.AttackTeam.IsValid())
        {
            UISystemDialog.ShowSlideMessage((int)UStringDefine.EStrID.Error_NotSetLeader);
            // Leaves without calling success or failure; the message on the screen is the only
            // sign that nothing was sent.
            return;
        }
        // Kept in a local that the nested functions share, so the check and the later match
        // request work on the same account object.
        var account = Player.netPlayerData;
        // The match can be asked for at once only if tactics are there and, for a guild member,
        // the guild's name too. A player with guildNo 0 and saved tactics goes straight on;
        // without tactics the versus data is fetched first. The casts settle which delegate type
        // the two local functions become, as Ask takes more than one.
        if (account.savedTactics != null && (account.guildNo == 0 || account.pvpData.guildName != ""))
            AskForMatch();
        else
            Ask(new PvpUserReq(), (OnParamDelegate)TakeNews, (OnParamDelegate)GoOnWithout);

        void TakeNews(object answer)
        {
            // The caller never sees this answer, so the defence results in it are put aside in
            // Player.untoldDefences; without this they would be lost. The cast requires the answer
            // to be a PvpUserRes.
            Player.untoldDefences.AddRange(((PvpUserRes)answer).NewPvpDefenseResult.DefenseInfo);
            AskForMatch();
        }

        // Friends may fight while a season is counted. Any other refusal has been told.
        void GoOnWithout(object code)
        {
            // The pattern matches only a boxed ResultCode with this very value. The match then
            // goes ahead without fresh versus data, while other codes go to the caller's failure
            // and end the attempt.
            if (code is ResultCode.ePVP_SEASON_CALCULATE_TIME)
                AskForMatch();
            else
                failure?.Invoke(code);
        }

        // All routes to the match end here: directly, after the data has come, or after the season
        // refusal. The readiness check is not repeated, so the versus data is fetched at most once
        // for each call.
        void AskForMatch()
        {
            // Applied before the request goes out, for the team type currently chosen, so that the
            // match uses the saved tactics.
            account.UseSavedTactics(account.currPVPTeamType);
            Ask(new PvpFriendMatchReq { targetUserNo = inUserNo }, success, failure);
        }
    }

    public void Req_EquipUnitTitleReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long InEquipUnitNo,
        int inEquipTitleID
    ) => Ask(new EquipUnitTitleReq { nEquipUnitNo = InEquipUnitNo, nEquipTitleID = inEquipTitleID }, success, failure);

    /// <summary>
    /// Takes the same pair as Req_EquipUnitTitleReq, unit and title, so the caller must know which
    /// title the unit is wearing.
    /// </summary>
    public void Req_UnEquipUnitTitleReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long InUnEquipUnitNo,
        int inUnEquipTitleID
    ) => Ask(new UnEquipUnitTitleReq { nUnEquipUnitNo = InUnEquipUnitNo, nUnEquipTitleID = inUnEquipTitleID }, success, failure);

    public void RequestStagePlayerRanking(OnParamDelegate? success, NonParamDelegate? failure, int stageId) =>
        Ask(new StageRecordRankingReq { StageId = stageId }, success, failure);

    public void RequestStageUseRate(OnParamDelegate? success, NonParamDelegate? failure, int stageId) =>
        Ask(new StageRecordUseHistoryReq { StageId = stageId }, success, failure);

    public void RequestStageRankingComment(OnParamDelegate? success, NonParamDelegate? failure, int stageId, string comment) =>
        Ask(new StageRecordRankingCommentReq { StageId = stageId, Comment = comment }, success, failure);

    public IKeepWaiting RequestPVPScheduleList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new PvpScheduleReq(), success, failure);

    public void RequestPVPSessionReward(OnParamDelegate? success, OnParamDelegate? failure) =>
        Ask(new PvpRewardReq(), success, failure);

    /// <summary>
    /// The league comes from the caller and not from SelectedLeague, so rewards can be asked for a
    /// league that is not open in the lobby.
    /// </summary>
    public IKeepWaiting RequestSpecialPVPReward(OnParamDelegate? success, NonParamDelegate? failure, _PVP_LEAGUE pvpLeague) =>
        Ask(new SpecialPvpAchieveReq { League = pvpLeague }, success, failure);

    public IKeepWaiting RequestSpecialPVPLeagueScore(OnParamDelegate? success, NonParamDelegate? failure, int leagueGroup) =>
        Ask(new SpecialPvpScoreReq { LeagueGroup = leagueGroup }, success, failure);

    /// <summary>
    /// isFree states which kind of refresh the caller wants; whether a free one is left is not
    /// checked here.
    /// </summary>
    public void RequestPvpVersusListRefresh(OnParamDelegate? success, NonParamDelegate? failure, bool isFree) =>
        Ask(new ChangePvpMatchListReq { League = SelectedLeague, IsFree = isFree }, success, failure);

    public void RequestPVPDefenseResult(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new PvpDefenseResultReq { League = SelectedLeague }, success, failure);

    /// <summary>
    /// isInSeries is handed to Ask as a function without being called here, so its result is not
    /// fixed at the time of the request. It may be left out, in which case Ask gets null.
    /// </summary>
    public IKeepWaiting RequestMyTeamTacticsInfo(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        eTeamType teamType,
        Func<bool>? isInSeries = null
    ) => Ask(new UsingTeamStrategyReq { TeamType = teamType }, success, failure, isInSeries: isInSeries);

    public void RequestTacticsApply(OnParamDelegate? success, NonParamDelegate? failure, byte tacticsID, eTeamType teamType) =>
        Ask(new ApplyStrategyReq { TeamType = teamType, StrategyId = tacticsID }, success, failure);

    /// <summary>
    /// Stores the tactics text under its ID and names no team; RequestTacticsApply is what ties an
    /// ID to a team type.
    /// </summary>
    public void RequestSaveTactics(
        NonParamDelegate? success,
        NonParamDelegate? failure,
        byte inTacticsID,
        string inTacticsInfo
    ) => Ask(new SaveStrategyReq { StrategyId = inTacticsID, StrategyInfo = inTacticsInfo }, success, failure);
}
