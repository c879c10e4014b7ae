/*
 * Answers the requests about a hero's board: votes, comments and likes. Requests that name the
 * hero go straight to Opinions.Of, which refuses an unknown category and lets the neighbours fill
 * a board without votes, so even reading can change the store. A like or a deletion names only the
 * comment, and Find gets the board through CommentPlaces. Board and CommentPlaces must therefore
 * change together whenever a comment comes or goes. A Refusal thrown at any point makes
 * OperationTable undo the operation.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// OperationTable finds the handlers by their two parameters, a Call and a type whose name ends in
/// Req, so nothing here calls them. Helpers need another signature, and a second handler for the
/// same request would make the table's constructor throw.
/// </summary>
[Operations]
static class OpinionOperations
{
    const int ShortestComment = 2;
    const int Shown = 50;

    /// <summary>Likes that earn the mark of a good comment.</summary>
    const int LikesForMark = 5;

    /// <summary>
    /// The client sends these numbers as the order it wants; any other number sorts by likes.
    /// </summary>
    const byte NewestAndBest = 1;
    const byte Newest = 2;

    static UnitRatingRes Show(Call call, UnitRatingReq request) => Votes(call, request.UnitCateID, new UnitRatingRes());

    static UnitRatingVoteRes Vote(Call call, UnitRatingVoteReq request)
    {
        // The cast accepts any byte, so the value is checked here. Votes counts everything that
        // isn't GOOD as bad and relies on this.
        Refusal.Unless((eUnitVote)request.UserVote is eUnitVote.GOOD or eUnitVote.BAD, ResultCode.eCOMMENT_RATING_FAIL);
        // Stored by account, so voting again replaces the earlier vote.
        Opinions.Of(call, request.UnitCateID).Votes[call.Account.No] = request.UserVote;
        return Votes(call, request.UnitCateID, new UnitRatingVoteRes());
    }

    static UnitCommentReadRes Read(Call call, UnitCommentReadReq request) =>
        new()
        {
            CommentOrder = request.CommentOrder,
            Comment = Sorted(call, Opinions.Of(call, request.UnitMaxLevelCateID), request.CommentOrder),
        };

    static UnitCommentWriteRes Write(Call call, UnitCommentWriteReq request)
    {
        Refusal.Unless(
            request.Comment.Length is >= ShortestComment and <= UGameDefine.Const_MaxCommentStringCount
                && IsDecent(call, request.Comment),
            ResultCode.eCOMMENT_WRITE_FAIL
        );
        Refusal.Unless(CanBeDrawn(call.Tables, request), ResultCode.eCOMMENT_WRITE_FAIL);
        var opinions = Opinions.Of(call, request.UnitCateID);
        var comment = new _UNIT_COMMENT
        {
            CommentNo = call.Store.NextNo(),
            UnitID = request.UnitID,
            UnitCateID = request.UnitCateID,
            UnitLevel = request.UnitLevel,
            UnitGrade = request.UnitGrade,
            UnitUltimateGrade = request.UnitUltimateGrade,
            UserNo = call.Account.No,
            UserName = call.Info.UserName,
            UserLevel = call.Level,
            Comment = request.Comment,
            CostumeId = request.CostumeId,
        };
        opinions.Comments.Add(comment);
        // Without this entry Find would refuse every later like or deletion of the comment.
        call.Store.World.Get<CommentPlaces>().Heroes[comment.CommentNo] = request.UnitCateID;
        call.Goals.Did(Goal.Comment);
        return new UnitCommentWriteRes
        {
            OrderType = Newest,
            Comment = Sorted(call, opinions, Newest),
            CostumeId = request.CostumeId,
        };
    }

    /// <summary>Every reader's client draws the hero beside the comment, if the writer has one.</summary>
    static bool CanBeDrawn(UGameTableManager tables, UnitCommentWriteReq request) =>
        (request.UnitID == 0 || tables.GetUnitTable(request.UnitID) is not null)
        && request.UnitGrade is >= 0 and <= UGameDefine.Const_MaxGrade
        && request.UnitUltimateGrade is >= 0 and <= UGameDefine.Const_MaxUltimateGrade
        && request.UnitLevel >= 0
        && request.UnitLevel <= LevelRules.MaxHeroLevel(tables, UGameDefine.Const_MaxGrade)
        && (request.CostumeId == 0 || tables.GetCostumeInfoTable(request.CostumeId) is not null);

    static UnitCommentDeleteRes Delete(Call call, UnitCommentDeleteReq request)
    {
        var (opinions, comment) = Find(call, request.CommentNo, ResultCode.eCOMMENT_DELETE_FAIL);
        Refusal.Unless(comment.UserNo == call.Account.No, ResultCode.eCOMMENT_DELETE_FAIL);
        opinions.Comments.Remove(comment);
        opinions.Likes.Remove(comment.CommentNo);
        call.Store.World.Get<CommentPlaces>().Heroes.Remove(comment.CommentNo);
        return new UnitCommentDeleteRes();
    }

    static UnitCommentLikeRes Like(Call call, UnitCommentLikeReq request)
    {
        var (opinions, comment) = Find(call, request.CommentNo, ResultCode.eCOMMENT_RATING_FAIL);
        if (!opinions.Likes.TryGetValue(comment.CommentNo, out var fans))
            opinions.Likes[comment.CommentNo] = fans = [];
        // Add returns false for an account that is already in the set, so LikeQty grows once for
        // each account.
        Refusal.Unless(fans.Add(call.Account.No), ResultCode.eCOMMENT_ALREADY_LIKED);
        comment.LikeQty++;
        call.Goals.Did(Goal.Like);
        return new UnitCommentLikeRes();
    }

    static (Opinions, _UNIT_COMMENT) Find(Call call, long commentNo, ResultCode code)
    {
        if (!call.Store.World.Get<CommentPlaces>().Heroes.TryGetValue(commentNo, out var hero))
            throw new Refusal(code);
        var opinions = Opinions.Of(call, hero);
        return (opinions, opinions.Comments.Find(comment => comment.CommentNo == commentNo) ?? throw new Refusal(code));
    }

    static List<_UNIT_COMMENT> Sorted(Call call, Opinions opinions, byte order)
    {
        // The marks are renewed for the whole board before sorting, because one of the orders
        // sorts by them.
        foreach (var comment in opinions.Comments)
            comment.BestIcon = comment.LikeQty >= LikesForMark;
        // LINQ sorting is stable, so the orders built on this one keep newer comments first among
        // equals. Take comments 7, 8 and 9 with 9, 0 and 5 likes: Newest gives 9, 8, 7,
        // NewestAndBest gives 9, 7, 8, and by likes it is 7, 9, 8.
        var newest = opinions.Comments.OrderByDescending(comment => comment.CommentNo);
        List<_UNIT_COMMENT> shown =
        [
            .. (
                order switch
                {
                    Newest => newest,
                    // The good ones first, but those without the mark by their age.
                    NewestAndBest => newest.OrderByDescending(comment => comment.BestIcon),
                    _ => newest.OrderByDescending(comment => comment.LikeQty),
                }
            ).Take(Shown),
        ];
        // Some writers have taken a new name since.
        foreach (var comment in shown)
            comment.UserName = call.Store.NameOf(comment.UserNo) ?? comment.UserName;
        return shown;
    }

    static T Votes<T>(Call call, int hero, T answer)
        where T : UnitRatingVotes
    {
        var votes = Opinions.Of(call, hero).Votes;
        answer.UnitCateID = hero;
        // An account that hasn't voted gets 0.
        answer.UserVote = votes.GetValueOrDefault(call.Account.No);
        answer.VoteGoodCount = votes.Values.Count(vote => vote == (byte)eUnitVote.GOOD);
        answer.VoteBadCount = votes.Count - answer.VoteGoodCount;
        return answer;
    }

    /// <summary>
    /// Matches parts of words too and ignores case, so a listed word inside a longer one is enough
    /// to refuse the comment.
    /// </summary>
    static bool IsDecent(Call call, string text) =>
        !call
            .Tables.GetFilteringIDTypeATables()
            .Exists(word => word.filtering != "" && text.Contains(word.filtering, StringComparison.OrdinalIgnoreCase));
}
