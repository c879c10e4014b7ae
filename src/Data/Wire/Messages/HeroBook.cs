/*
 * Carries the unit book messages: acquired units, ratings, comments, collection and grade
 * achievements with their rewards, a black list and statistics. Requests and replies are separate
 * classes, each tied to its own Packet id, and Fields hands their members to Wire in a fixed
 * order. UnitRatingVotes gives the two rating replies one shared body. Several replies do not
 * repeat the ids from the request, so the caller has to keep them to know what an answer belongs
 * to.
 */
namespace Kestrin.Data;

public sealed class UnitBookReq() : Protocol(Packet.UnitBookReq);

public sealed class UnitBookRes() : Protocol(Packet.UnitBookRes)
{
    /// <summary>
    /// Both int lists go through Numbers, the call for plain values; lists of records use List
    /// instead. Their order in Fields is all that separates them.
    /// </summary>
    public List<int> listAcquiredUnitId = [];
    public List<int> listUnitBookGradeAchieveMaxCateId = [];
    public bool bUnitBookAchieve;

    public override void Fields(Wire wire)
    {
        wire.Numbers(ref listAcquiredUnitId);
        wire.Numbers(ref listUnitBookGradeAchieveMaxCateId);
        wire.Bool(ref bUnitBookAchieve);
    }
}

public sealed class UnitRatingReq() : Protocol(Packet.UnitRatingReq)
{
    public int UnitCateID;

    public override void Fields(Wire wire) => wire.Int(ref UnitCateID);
}

/// <summary>
/// Both rating replies inherit this body and pass in their own packet, so a member added here
/// changes the answer to a read and to a vote alike.
/// </summary>
public abstract class UnitRatingVotes(Packet packet) : Protocol(packet)
{
    public int UnitCateID;
    public byte UserVote;
    /// <summary>
    /// Good votes go before bad ones. With 7 good and 2 bad, the body ends 7, 2, and reversing the
    /// calls would silently swap the totals.
    /// </summary>
    public int VoteGoodCount,
        VoteBadCount;

    public override void Fields(Wire wire)
    {
        wire.Int(ref UnitCateID);
        wire.Byte(ref UserVote);
        wire.Int(ref VoteGoodCount);
        wire.Int(ref VoteBadCount);
    }
}

public sealed class UnitRatingRes() : UnitRatingVotes(Packet.UnitRatingRes);

public sealed class UnitRatingVoteReq() : Protocol(Packet.UnitRatingVoteReq)
{
    public int UnitCateID;
    public byte UserVote;

    public override void Fields(Wire wire)
    {
        wire.Int(ref UnitCateID);
        wire.Byte(ref UserVote);
    }
}

/// <summary>
/// Returns the totals along with the vote, so a caller can show the new counts without sending
/// UnitRatingReq afterwards.
/// </summary>
public sealed class UnitRatingVoteRes() : UnitRatingVotes(Packet.UnitRatingVoteRes);

public sealed class UnitCommentReadReq() : Protocol(Packet.UnitCommentReadReq)
{
    public byte CommentOrder;
    public int UnitMaxLevelCateID;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref CommentOrder);
        wire.Int(ref UnitMaxLevelCateID);
    }
}

/// <summary>
/// Repeats the order that was asked for but not the unit, so the caller must remember which
/// UnitMaxLevelCateID the comments belong to.
/// </summary>
public sealed class UnitCommentReadRes() : Protocol(Packet.UnitCommentReadRes)
{
    public byte CommentOrder;
    public List<_UNIT_COMMENT> Comment = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref CommentOrder);
        wire.List(ref Comment);
    }
}

public sealed class UnitCommentWriteReq() : Protocol(Packet.UnitCommentWriteReq)
{
    /// <summary>
    /// UnitID and UnitCateID are separate ints sent side by side, so mixing them up raises no
    /// compile error.
    /// </summary>
    public int UnitID,
        UnitCateID,
        UnitLevel;
    public byte UnitGrade,
        UnitUltimateGrade;
    public string Comment = "";
    /// <summary>
    /// Goes last, after the text, and not next to the other ints.
    /// </summary>
    public int CostumeId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref UnitID);
        wire.Int(ref UnitCateID);
        wire.Int(ref UnitLevel);
        wire.Byte(ref UnitGrade);
        wire.Byte(ref UnitUltimateGrade);
        wire.Text(ref Comment);
        wire.Int(ref CostumeId);
    }
}

public sealed class UnitCommentWriteRes() : Protocol(Packet.UnitCommentWriteRes)
{
    /// <summary>
    /// Sits where UnitCommentReadRes has CommentOrder and is also a byte, but the bodies are not
    /// interchangeable because a CostumeId follows the list here.
    /// </summary>
    public byte OrderType;
    public List<_UNIT_COMMENT> Comment = [];
    public int CostumeId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref OrderType);
        wire.List(ref Comment);
        wire.Int(ref CostumeId);
    }
}

public sealed class UnitCommentDeleteReq() : Protocol(Packet.UnitCommentDeleteReq)
{
    public long CommentNo;

    public override void Fields(Wire wire) => wire.Long(ref CommentNo);
}

/// <summary>
/// Has no content, so it does not say which comment was deleted. The caller has to keep the
/// CommentNo from its request.
/// </summary>
public sealed class UnitCommentDeleteRes() : Protocol(Packet.UnitCommentDeleteRes);

public sealed class UnitCommentLikeReq() : Protocol(Packet.UnitCommentLikeReq)
{
    public long CommentNo;

    public override void Fields(Wire wire) => wire.Long(ref CommentNo);
}

/// <summary>
/// Brings back neither the comment number nor a new like count; a caller that shows one has to
/// update it itself or read the comments again.
/// </summary>
public sealed class UnitCommentLikeRes() : Protocol(Packet.UnitCommentLikeRes);

public sealed class UnitBookAchieveListReq() : Protocol(Packet.UnitBookAchieveListReq);

public sealed class UnitBookAchieveListRes() : Protocol(Packet.UnitBookAchieveListRes)
{
    /// <summary>
    /// The nation and unit lists have the same element type, so their order in Fields is what keeps
    /// them apart.
    /// </summary>
    public List<_UNITBOOK_ACHIEVE_INFO> NationCollectAchieveList = [];
    public List<_UNITBOOK_ACHIEVE_INFO> UnitCollectAchieveList = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref NationCollectAchieveList);
        wire.List(ref UnitCollectAchieveList);
    }
}

public sealed class UnitBookNationCollectAchieveRewardReq() : Protocol(Packet.UnitBookNationCollectAchieveRewardReq)
{
    public int UnitBookNationCollectAchieveId;

    public override void Fields(Wire wire) => wire.Int(ref UnitBookNationCollectAchieveId);
}

public sealed class UnitBookNationCollectAchieveRewardRes() : Protocol(Packet.UnitBookNationCollectAchieveRewardRes)
{
    public _REWARD_ITEM Reward = new();
    public _USER_INFO User = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref Reward);
        wire.Record(ref User);
    }
}

/// <summary>
/// Mirrors the nation reward request, but the id refers to a unit collection achievement. Both ids
/// are ints, so the compiler does not stop one being used for the other.
/// </summary>
public sealed class UnitBookUnitCollectAchieveRewardReq() : Protocol(Packet.UnitBookUnitCollectAchieveRewardReq)
{
    public int UnitBookUnitCollectAchieveId;

    public override void Fields(Wire wire) => wire.Int(ref UnitBookUnitCollectAchieveId);
}

public sealed class UnitBookUnitCollectAchieveRewardRes() : Protocol(Packet.UnitBookUnitCollectAchieveRewardRes)
{
    public _REWARD_ITEM Reward = new();
    public _USER_INFO User = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref Reward);
        wire.Record(ref User);
    }
}

public sealed class UnitGradeAchieveListReq() : Protocol(Packet.UnitGradeAchieveListReq)
{
    public int UnitMaxLevelCategoryId;

    public override void Fields(Wire wire) => wire.Int(ref UnitMaxLevelCategoryId);
}

/// <summary>
/// Does not name the category the list belongs to; that is known only from the request.
/// </summary>
public sealed class UnitGradeAchieveListRes() : Protocol(Packet.UnitGradeAchieveListRes)
{
    public List<_UNITBOOK_ACHIEVE_INFO> UnitGradeAchieveList = [];

    public override void Fields(Wire wire) => wire.List(ref UnitGradeAchieveList);
}

public sealed class UnitGradeAchieveRewardReq() : Protocol(Packet.UnitGradeAchieveRewardReq)
{
    /// <summary>
    /// Both ids are needed: the category picks the unit and the second id picks the achievement
    /// within it. The category is sent first.
    /// </summary>
    public int UnitMaxLevelCategoryId,
        UnitGradeAchieveId;

    public override void Fields(Wire wire)
    {
        wire.Int(ref UnitMaxLevelCategoryId);
        wire.Int(ref UnitGradeAchieveId);
    }
}

public sealed class UnitGradeAchieveRewardRes() : Protocol(Packet.UnitGradeAchieveRewardRes)
{
    public _REWARD_ITEM Reward = new();
    public _USER_INFO User = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref Reward);
        wire.Record(ref User);
    }
}

public sealed class UnitBlackListReq() : Protocol(Packet.UnitBlackListReq);

public sealed class UnitBlackListRes() : Protocol(Packet.UnitBlackListRes)
{
    public List<_UNIT_BLACK_LIST> UnitBlackList = [];

    public override void Fields(Wire wire) => wire.List(ref UnitBlackList);
}

/// <summary>
/// Claims by category only. Unlike UnitGradeAchieveRewardReq it sends no achievement ids, so the
/// answering side decides which rewards are due.
/// </summary>
public sealed class UnitGradeAchieveRewardAllReq() : Protocol(Packet.UnitGradeAchieveRewardAllReq)
{
    public List<int> MaxLevelCateIds = [];

    public override void Fields(Wire wire) => wire.Numbers(ref MaxLevelCateIds);
}

public sealed class UnitGradeAchieveRewardAllRes() : Protocol(Packet.UnitGradeAchieveRewardAllRes)
{
    /// <summary>
    /// A list here, where the single claims return one record. Nothing in this body links an item
    /// to the category that earned it.
    /// </summary>
    public List<_REWARD_ITEM> Reward = [];
    public _USER_INFO User = new();

    public override void Fields(Wire wire)
    {
        wire.List(ref Reward);
        wire.Record(ref User);
    }
}

public sealed class UnitStatisticsListReq() : Protocol(Packet.UnitStatisticsListReq)
{
    public eUnitStatisticsType StatisticsType;
    public int UnitMaxLevelCateId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref StatisticsType);
        wire.Int(ref UnitMaxLevelCateId);
    }
}

public sealed class UnitStatisticsListRes() : Protocol(Packet.UnitStatisticsListRes)
{
    /// <summary>
    /// Member and type share the name UnitStatistics. C# resolves the one inside the angle brackets
    /// as the type, so this compiles as written.
    /// </summary>
    public List<UnitStatistics> UnitStatistics = [];
    public List<OrbStatistics> OrbStatistics = [];
    /// <summary>
    /// Reuses the OrbStatistics type, so assigning this list to the member above by mistake would
    /// not be reported.
    /// </summary>
    public List<OrbStatistics> OrbExStatistics = [];
    /// <summary>
    /// The dates follow all three lists in the same order, so the first list pairs with the fourth
    /// Wire call, the second with the fifth and the third with the sixth.
    /// </summary>
    public DateTime UnitStatisticsUpdateDate,
        OrbStatisticsUpdateDate,
        OrbExStatisticsUpdateDate;

    public override void Fields(Wire wire)
    {
        wire.List(ref UnitStatistics);
        wire.List(ref OrbStatistics);
        wire.List(ref OrbExStatistics);
        wire.Date(ref UnitStatisticsUpdateDate);
        wire.Date(ref OrbStatisticsUpdateDate);
        wire.Date(ref OrbExStatisticsUpdateDate);
    }
}
