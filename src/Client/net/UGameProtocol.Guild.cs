/*
 * Sends the guild requests: founding and settings, joining, ranks, quests, bonuses, the board and
 * attendance. Each method fills one message for Ask, and rights, lengths and costs aren't checked
 * before sending. Guild and user numbers are both long and their order differs between methods, so
 * a swapped pair compiles without a warning. Methods that return IKeepWaiting hand on Ask's
 * result; with the others the callbacks are the only sign of the end.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about the guild.</summary>
public sealed partial class UGameProtocol
{
    public IKeepWaiting Req_GuildInfo(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuildInfoReq(), success, failure);

    public void Req_GuildChangeEmblem(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inGuildNo,
        List<int> inGuildEmblemTableIDs
    ) => Ask(new GuildChangeEmblemReq { NewEmblemId = inGuildEmblemTableIDs, GuildNo = inGuildNo }, success, failure);

    /// <summary>
    /// Sends no guild number, unlike the emblem and notice changes around it.
    /// </summary>
    public void Req_GuildChangeLanguage(OnParamDelegate? success, NonParamDelegate? failure, byte inLanguage) =>
        Ask(new GuildChangeLanguageReq { Language = inLanguage }, success, failure);

    /// <summary>
    /// The text comes after the guild number in the arguments. An empty text is sent like any
    /// other.
    /// </summary>
    public void Req_GuildNotice(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo, string inStr) =>
        Ask(new GuildNoticeReq { Notice = inStr, GuildNo = inGuildNo }, success, failure);

    public void Req_GuildWriteIntroduceText(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inGuildNo,
        string inIntroduceText
    ) => Ask(new GuildWriteIntroduceTextReq { Message = inIntroduceText, GuildNo = inGuildNo }, success, failure);

    public void Req_GuildMemberList(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildMemberListReq { nGuildNo = inGuildNo }, success, failure);

    /// <summary>
    /// Asks for requests that players have made to this guild. RequestGuildJoinRequestList is the
    /// other side, the requests the player has sent, and so needs no guild number.
    /// </summary>
    public void Req_GuildRecvJoinRequestList(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildRecvJoinRequestListReq { GuildNo = inGuildNo }, success, failure);

    public void RequestdGuildRecommendList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuildRecommendListReq(), success, failure);

    public void RequestGuildJoinRequestList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuildSendJoinRequestListReq(), success, failure);

    public void RequestGuildJoin(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildJoinReq { GuildNo = inGuildNo }, success, failure);

    public void RequestGuildSearch(OnParamDelegate? success, NonParamDelegate? failure, string inGuildName) =>
        Ask(new GuildSearchReq { szGuildName = inGuildName }, success, failure);

    /// <summary>
    /// The name isn't checked for duplicates on the way; that is a request of its own,
    /// RequestGuildNameDuplicateCheck, which a caller has to make beforehand if it wants to know.
    /// </summary>
    public void Req_GuildCreate(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        bool isAutoJoin,
        byte inLanguage,
        List<int> inGuildEmblemTableIDs,
        string inGuildIntroduce,
        string inGuildName
    ) =>
        Ask(
            new GuildCreateReq
            {
                Language = inLanguage,
                bAutoJoin = isAutoJoin,
                nGuildEmblem = inGuildEmblemTableIDs,
                szGuildIntroduceText = inGuildIntroduce,
                szGuildName = inGuildName,
            },
            success,
            failure
        );

    /// <summary>
    /// failure receives a value here, as in Req_SpecialQuestCancel, while the other methods of this
    /// group call it without one.
    /// </summary>
    public void RequestGuildNameDuplicateCheck(OnParamDelegate? success, OnParamDelegate? failure, string inGuildName) =>
        Ask(new GuildNameDuplicateCheckReq { szGuildName = inGuildName }, success, failure);

    /// <summary>
    /// Withdraws the player's own request to join, named by the guild alone.
    /// </summary>
    public void RequestGuildJoinCancel(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildJoinCancelReq { nGuildNo = inGuildNo }, success, failure);

    /// <summary>
    /// Answers a request to join either way: isAccept false refuses it with the same message. Mind
    /// the order, as the user number comes first here and the guild number last.
    /// </summary>
    public void RequestGuildJoinAccept(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inUserNo,
        bool isAccept,
        long inGuildNo
    ) =>
        Ask(
            new GuildJoinResponseReq
            {
                GuildNo = inGuildNo,
                UserNo = inUserNo,
                IsAccept = isAccept,
            },
            success,
            failure
        );

    /// <summary>
    /// true lets players join without being accepted one by one; the flag is the state wanted, not
    /// a toggle.
    /// </summary>
    public void RequestGuildJoinTypeChange(OnParamDelegate? success, NonParamDelegate? failure, bool inIsAuto, long inGuildNo) =>
        Ask(new GuildChangeJoinTypeReq { GuildNo = inGuildNo, AutoReg = inIsAuto }, success, failure);

    /// <summary>
    /// Guild first, then user, the reverse of RequestGuildJoinAccept.
    /// </summary>
    public void RequestGuildMemberExile(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo, long inUserNo) =>
        Ask(new GuildBanReq { GuildNo = inGuildNo, UserNo = inUserNo }, success, failure);

    /// <summary>
    /// Leaving names no user, since it concerns the player who sends it; removing someone else goes
    /// through RequestGuildMemberExile.
    /// </summary>
    public void RequestGuildDropOut(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildEscapeReq { GuildNo = inGuildNo }, success, failure);

    public void RequestGuildSecondMasterNominate(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inGuildNo,
        long inUserNo
    ) => Ask(new GuildNominateSecondMasterReq { GuildNo = inGuildNo, UserNo = inUserNo }, success, failure);

    /// <summary>
    /// Takes the rank back that RequestGuildSecondMasterNominate gives, with the same pair of
    /// numbers.
    /// </summary>
    public void RequestGuildSecondMasterOut(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo, long inUserNo) =>
        Ask(new GuildRemoveSecondMasterReq { GuildNo = inGuildNo, UserNo = inUserNo }, success, failure);

    /// <summary>
    /// inUserNo is the member who becomes master, not the one who gives the post up.
    /// </summary>
    public void RequestGuildMasterDelegate(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo, long inUserNo) =>
        Ask(new GuildDelegateMasterReq { GuildNo = inGuildNo, NewMasterUserNo = inUserNo }, success, failure);

    /// <summary>
    /// Carries no user number, so a comment can't be written for another member this way.
    /// </summary>
    public void RequestGuildMemberMyComment(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inGuildNo,
        string inCommentText
    ) => Ask(new GuildWriteUserCommentReq { Comment = inCommentText, GuildNo = inGuildNo }, success, failure);

    public IKeepWaiting Req_GuildAchieveList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuildAchieveListReq(), success, failure);

    /// <summary>
    /// Cancelling can fail with a value for the callback; buying and changing quests report failure
    /// without one.
    /// </summary>
    public void Req_SpecialQuestCancel(OnParamDelegate? success, OnParamDelegate? failure, int inQuestTableID) =>
        Ask(new SpecialQuestCancelReq { QuestId = inQuestTableID }, success, failure);

    public void Req_SpecialQuestBuy(OnParamDelegate? success, NonParamDelegate? failure, int inQuestTableID) =>
        Ask(new SpecialQuestBuyReq { QuestId = inQuestTableID }, success, failure);

    /// <summary>
    /// Takes no quest ID, unlike cancelling and buying.
    /// </summary>
    public void Req_SpecialQuestChange(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new SpecialQuestChangeReq(), success, failure);

    public IKeepWaiting Req_GuildBonus(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildBonusReq { GuildNo = inGuildNo }, success, failure);

    /// <summary>
    /// Opens one bonus by its ID, whereas Req_GuildBonus only asks for the guild's bonuses.
    /// </summary>
    public void Req_GuildBonusOpen(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo, int inBonusID) =>
        Ask(new GuildBonusOpenReq { GuildNo = inGuildNo, BonusId = inBonusID }, success, failure);

    /// <summary>
    /// Adds to the guild's board, which RequestGuildArticleLoad reads. Nothing here loads the board
    /// again after writing, so a screen that shows it has to see to that itself.
    /// </summary>
    public void RequestGuildArticleWrite(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inGuildNo,
        string inCommentText
    ) => Ask(new GuildWriteBoardReq { Message = inCommentText, GuildNo = inGuildNo }, success, failure);

    public void RequestGuildArticleLoad(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildLoadBoardReq { GuildNo = inGuildNo }, success, failure);

    public IKeepWaiting Req_GuildCheckAttendance(OnParamDelegate? success, NonParamDelegate? failure, long inGuildNo) =>
        Ask(new GuildCheckAttendanceReq { GuildNo = inGuildNo }, success, failure);

    /// <summary>
    /// success runs without a value, so the caller has to read the delay from wherever the answer
    /// was stored.
    /// </summary>
    public void RequestGuildTime(NonParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new GuildEscapeDelayTimeReq(), success, failure);
}
