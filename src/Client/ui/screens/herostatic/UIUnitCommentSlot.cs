/*
 * Shows one comment in a row that can be given another one later, and sends likes and deletions to
 * the server. SetUnitComment has to run before the buttons are of use, since it gives the row its
 * comment and its board.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HeroStatic;

/// <summary>A comment on a hero. The writer can take it back.</summary>
public sealed class UIUnitCommentSlot : UIBaseCtrl
{
    public Label unitNickNameLabel,
        unitCommentLabel,
        unitLikeCountLabel;
    public Button commentDeleteButton;
    public ClipPlayer likeAnimation;

    _UNIT_COMMENT comment = new();
    UIUnitCommentBoard? board;

    public void SetUnitComment(_UNIT_COMMENT inComment, UIUnitCommentBoard inBoard)
    {
        comment = inComment;
        board = inBoard;
        Write(unitNickNameLabel, $"Lv.{comment.UserLevel} {comment.UserName}");
        Write(unitCommentLabel, comment.Comment);
        Write(unitLikeCountLabel, $"{comment.LikeQty}");
        commentDeleteButton.Object.SetActive(comment.UserNo == NetGlobalData.Suid);
        // The row may still show the animation from a like of its previous comment.
        likeAnimation.Object.SetActive(false);
    }

    public void OnCommentLikeBtn()
    {
        var liked = comment;
        UGameProtocol.instance.Req_UnitCommentLikeReq(
            () =>
            {
                // This is the object in the board's list, so the new count is still there when a
                // row shows the comment again.
                liked.LikeQty++;
                // The list may have given this row to another comment meanwhile.
                if (!this.Lives() || comment != liked)
                    return;
                Write(unitLikeCountLabel, $"{liked.LikeQty}");
                likeAnimation.Replay();
            },
            code =>
            {
                // Its writer has taken it back meanwhile.
                if (code is ResultCode.eCOMMENT_RATING_FAIL)
                    board.Alive()?.DeleteComment(liked.CommentNo);
            },
            liked.CommentNo
        );
    }

    public void OnCommentDeleteBtn()
    {
        // Kept now, because the row may hold another comment by the time the answer comes.
        var number = comment.CommentNo;
        UGameProtocol.instance.Req_UnitCommentDeleteReq(() => board.Alive()?.DeleteComment(number), null, number);
    }
}
