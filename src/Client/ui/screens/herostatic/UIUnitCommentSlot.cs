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
    }

    public void OnCommentLikeBtn() => board!.Like(comment);

    public void OnCommentDeleteBtn() => board!.DeleteComment(comment);
}
