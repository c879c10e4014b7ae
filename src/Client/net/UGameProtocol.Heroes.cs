/*
 * Builds the requests about the hero book, hero ratings and comments, collection rewards and
 * costumes, along with a few for chat servers, the tower and dynamic stages. Each method fills one
 * message and gives it to Ask with the caller's callbacks. Only Req_UnitCommentWriteReq makes a
 * decision on the way, adding details of the writer's hero when there is one. The callback types
 * differ from method to method: an OnParamDelegate receives an object, a NonParamDelegate does
 * not.
 */
using Kestrin.Client.HeroStatic;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Requests about the hero book, opinions and costumes.</summary>
public sealed partial class UGameProtocol
{
    public void Req_UnitBookReq(NonParamDelegate? success, NonParamDelegate? failure) => Ask(new UnitBookReq(), success, failure);

    public void Req_UnitRatingReq(OnParamDelegate? success, NonParamDelegate? failure, int inUnitCategoryID) =>
        Ask(new UnitRatingReq { UnitCateID = inUnitCategoryID }, success, failure);

    /// <summary>
    /// The vote is sent as the number behind EVoteType, cast to a byte. Reordering the members of
    /// that enum would therefore change what is sent.
    /// </summary>
    public void Req_UnitRatingVoteReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        UIUnitCommentBoard.EVoteType inVoteType,
        int inUnitCategoryID
    ) => Ask(new UnitRatingVoteReq { UserVote = (byte)inVoteType, UnitCateID = inUnitCategoryID }, success, failure);

    /// <summary>
    /// As with votes, the number behind ECommentType is what travels. The category goes into
    /// UnitMaxLevelCateID here, while rating, voting and writing fill UnitCateID.
    /// </summary>
    public void Req_UnitCommentReadReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        UIUnitCommentBoard.ECommentType inListType,
        int inUnitCategoryID
    ) => Ask(new UnitCommentReadReq { CommentOrder = (byte)inListType, UnitMaxLevelCateID = inUnitCategoryID }, success, failure);

    /// <param name="inMyUnitData">The writer's own hero of that family; the comment shows it.</param>
    public void Req_UnitCommentWriteReq(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int inUnitCate,
        string inContent,
        UNetworkUnitData? inMyUnitData
    )
    {
        // The text and category are set first because they are sent whether or not the writer owns
        // a hero.
        var message = new UnitCommentWriteReq { Comment = inContent, UnitCateID = inUnitCate };
        // Matches only a hero that is not null and has a unitNo other than 0. Otherwise the five
        // hero fields keep their defaults and the comment is still sent.
        if (inMyUnitData is { unitNo: not 0 } hero)
        {
            // UnitID takes the table ID, which names the kind of hero, not the unitNo tested
            // above, which names the player's own copy.
            message.UnitID = hero.unitTableID;
            // Grades travel as bytes, so only values from 0 to 255 survive the cast; the level
            // below is assigned without one.
            message.UnitGrade = (byte)hero.unitGrade;
            message.UnitUltimateGrade = (byte)hero.ultimateGrade;
            message.UnitLevel = hero.unitLevel;
            message.CostumeId = hero.EquipCostumeTableID;
        }
        Ask(message, success, failure);
    }

    /// <summary>
    /// Here it is the failure callback that receives an object and success that does not, the
    /// reverse of most requests around it.
    /// </summary>
    public void Req_UnitCommentLikeReq(NonParamDelegate? success, OnParamDelegate? failure, long inCommentID) =>
        Ask(new UnitCommentLikeReq { CommentNo = inCommentID }, success, failure);

    public void Req_UnitCommentDeleteReq(NonParamDelegate? success, NonParamDelegate? failure, long inCommentID) =>
        Ask(new UnitCommentDeleteReq { CommentNo = inCommentID }, success, failure);

    public void REQ_ChatServerInfoReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new ChatServerInfoReq(), success, failure);

    /// <summary>
    /// Sends the same message as REQ_ChatServerInfoReq, so the callbacks are the only thing that
    /// can tell the two uses apart.
    /// </summary>
    public void REQ_ChatServerInfoGuildAfterReq(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new ChatServerInfoReq(), success, failure);

    public void RequestPromiseTowerFirendRank(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new FriendClearUnlimitTowerReq(), success, failure);

    public void RequestDynamicStageReset(OnParamDelegate? success, NonParamDelegate? failure, int inDynamicStageID) =>
        Ask(new DynamicStageClearResetReq { DynamicID = inDynamicStageID }, success, failure);

    public IKeepWaiting RequestUnitBookInformationAchievement(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int maxLevelCategoryId
    ) => Ask(new UnitGradeAchieveListReq { UnitMaxLevelCategoryId = maxLevelCategoryId }, success, failure);

    /// <summary>
    /// Both IDs are int and the achievement comes before the category, so arguments given the other
    /// way round would compile and claim the wrong entry.
    /// </summary>
    public void RequestUnitBookInformationAchievementReward(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int gradeAchieveId,
        int maxLevelCategoryId
    ) =>
        Ask(
            new UnitGradeAchieveRewardReq { UnitMaxLevelCategoryId = maxLevelCategoryId, UnitGradeAchieveId = gradeAchieveId },
            success,
            failure
        );

    /// <summary>
    /// Takes category IDs, not achievement IDs, and covers them in one message. The list is not
    /// checked for being empty or for duplicates.
    /// </summary>
    public void RequestUnitBookInformationAchievementRewardAll(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        List<int> inMaxLevelCateIds
    ) => Ask(new UnitGradeAchieveRewardAllReq { MaxLevelCateIds = inMaxLevelCateIds }, success, failure);

    public void RequestCollectBookList(OnParamDelegate? success, NonParamDelegate? failure) =>
        Ask(new UnitBookAchieveListReq(), success, failure);

    public void RequestCollectBookNationReward(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int unitBookNationCollectAchieveId
    ) =>
        Ask(
            new UnitBookNationCollectAchieveRewardReq { UnitBookNationCollectAchieveId = unitBookNationCollectAchieveId },
            success,
            failure
        );

    public void RequestCollectBookUnitReward(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        int unitBookUnitCollectAchieveId
    ) =>
        Ask(
            new UnitBookUnitCollectAchieveRewardReq { UnitBookUnitCollectAchieveId = unitBookUnitCollectAchieveId },
            success,
            failure
        );

    /// <summary>
    /// inLogCostumeEquipType is handed to Ask beside the message and is not a field of it. The unit
    /// and costume numbers are both long, so keep their order.
    /// </summary>
    public void RequestCostumeEquip(
        OnParamDelegate? success,
        NonParamDelegate? failure,
        long inUnitNo,
        long inCostumeNo,
        int inLogCostumeEquipType
    ) =>
        Ask(
            new CostumeEquipReq { UnitNo = inUnitNo, CostumeNo = inCostumeNo },
            success,
            failure,
            logCostumeEquipType: inLogCostumeEquipType
        );

    /// <summary>
    /// The flag travels as a byte: true sends 1 and false sends 0.
    /// </summary>
    public void RequestCostumeShowYn(OnParamDelegate? success, NonParamDelegate? failure, long inCostumeNo, bool inIsShow) =>
        Ask(new CostumeShowYnReq { CostumeNo = inCostumeNo, ShowYn = (byte)(inIsShow ? 1 : 0) }, success, failure);
}
