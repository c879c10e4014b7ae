/*
 * Shows how many players voted for and against a hero's category, and lets the player cast or
 * change a vote. Make resets the display and asks for the ratings; their answer passes through
 * Take into the counts and then starts the comment board. Cast marks the chosen side at once, and
 * the server's answer confirms it or a failure puts the former mark back. Answers can come late,
 * so Take drops those for another category.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.HeroStatic.UIUnitCommentBoard;

namespace Kestrin.Client.HeroStatic;

/// <summary>Votes on a hero. All forms of one hero share them.</summary>
public sealed class EvaluateCtrl : UIBaseCtrl
{
    /// <summary>Between two votes.</summary>
    static readonly TimeSpan pause = TimeSpan.FromSeconds(3);

    const int JustVoted = TextKey.Error_CurrentVoted;

    public UIUnitCommentBoard commentBoardCtrl;
    public Label goodVoteCountLabel,
        badVoteCountLabel;
    public SceneObject goodSelectMark,
        badSelectMark;
    public ClipPlayer goodVoteAnimRoot,
        badVoteAnimRoot;

    UNetworkUnitData? unitData;
    int category;
    EVoteType own;
    DateTime votedAt;

    public void Make(UNetworkUnitData hero, int inCategory)
    {
        unitData = hero;
        category = inCategory;
        // Clears the former hero's counts and mark, which would otherwise stay until the answer
        // arrives.
        Show(EVoteType.None, 0, 0);
        commentBoardCtrl.Init(hero, inCategory);
        ServerConnect();
    }

    public void ServerConnect() => UGameProtocol.instance.Req_UnitRatingReq(SuccessConnectServer_UnitRating, null, category);

    /// <summary>The comments come after the votes: one request at a time.</summary>
    void SuccessConnectServer_UnitRating(object response)
    {
        Take(response);
        // OnDisabled sets unitData to null, so an answer that comes after closing loads no
        // comments.
        if (this.Lives() && unitData != null)
            commentBoardCtrl.SetCommentBoard(unitData, category);
    }

    public override void OnDisabled()
    {
        unitData = null;
        category = 0;
        // The default time lies far in the past, so the pause does not hold back the first vote
        // after reopening.
        votedAt = default;
        HideEffects();
    }

    void HideEffects()
    {
        goodVoteAnimRoot.Object.SetActive(false);
        badVoteAnimRoot.Object.SetActive(false);
    }

    void Take(object answer)
    {
        if (this.Lives() && answer is UnitRatingVotes votes && votes.UnitCateID == category)
            Show((EVoteType)votes.UserVote, votes.VoteGoodCount, votes.VoteBadCount);
    }

    void Show(EVoteType vote, int good, int bad)
    {
        own = vote;
        Write(goodVoteCountLabel, $"{good:N0}");
        Write(badVoteCountLabel, $"{bad:N0}");
        ShowOwn();
    }

    void ShowOwn()
    {
        goodSelectMark.SetActive(own == EVoteType.Good);
        badSelectMark.SetActive(own == EVoteType.Bad);
    }

    public void OnUnitGoodBtn() => Cast(EVoteType.Good);

    public void OnUnitBadBtn() => Cast(EVoteType.Bad);

    /// <summary>A vote can be changed, not repeated.</summary>
    void Cast(EVoteType vote)
    {
        if (vote == own)
            return;
        // With an answer taken at 10:00:00, a press at 10:00:02 is refused and one at 10:00:03
        // goes through.
        if (Clock.UtcNow - votedAt < pause)
        {
            UISystemDialog.ShowSlideMessage(JustVoted);
            return;
        }
        // Kept for the failure handler. As own changes before the request goes out, a second press
        // on the same side is ignored while the answer is awaited.
        var before = own;
        own = vote;
        ShowOwn();
        UGameProtocol.instance.Req_UnitRatingVoteReq(
            answer =>
            {
                if (!this.Lives() || !Object.ActiveInHierarchy)
                    return;
                // The pause runs from the server's answer, not from the press, and a failed vote
                // does not start it.
                votedAt = Clock.UtcNow;
                Take(answer);
                // Both effects go off first, so that a changed vote does not leave the other
                // side's effect showing.
                HideEffects();
                (own == EVoteType.Good ? goodVoteAnimRoot : badVoteAnimRoot).Replay();
            },
            () =>
            {
                if (!this.Lives())
                    return;
                own = before;
                ShowOwn();
            },
            vote,
            category
        );
    }
}
