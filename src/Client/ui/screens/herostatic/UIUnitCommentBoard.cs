using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.HeroStatic;

/// <summary>What players write about a hero, in one of three orders.</summary>
public sealed class UIUnitCommentBoard : UIBaseCtrl, ITakesAnswer<UnitCommentReadRes>
{
    public enum EVoteType
    {
        None,
        Good,
        Bad,
    }

    /// <summary>Orders of the comments, as the server counts them.</summary>
    public enum ECommentType
    {
        LatestAverage = 1,
        Latest,
        Average,
        None,
    }

    const int Shortest = 2;

    /// <summary>One for each order.</summary>
    public Toggle[] orderToggles;
    public SceneObject commentSlotPrefab,
        nothingYet;
    public UICustomWrapContent wrapContent;
    public TextInput commentInput;

    List<_UNIT_COMMENT> comments = [];
    UNetworkUnitData? unitData;
    int category;

    /// <summary>The order of the comments that are shown.</summary>
    ECommentType currentListType = ECommentType.None;

    /// <summary>Empties the board for this hero. Comments can be written, and read by a tab, even when the votes didn't come.</summary>
    public void Init(UNetworkUnitData hero, int inCategory)
    {
        unitData = hero;
        category = inCategory;
        Show([]);
        ShowOrder(ECommentType.None);
    }

    public void SetCommentBoard(UNetworkUnitData hero, int inCategory)
    {
        Init(hero, inCategory);
        ShowOrder(ECommentType.LatestAverage);
        Read(ECommentType.LatestAverage);
    }

    /// <summary>Switches the tabs without asking the server.</summary>
    void ShowOrder(ECommentType shown)
    {
        currentListType = shown;
        foreach (var toggle in orderToggles)
            toggle.Changed.Clear();
        for (var i = 0; i < orderToggles.Length; i++)
        {
            var toggle = orderToggles[i];
            var order = ECommentType.LatestAverage + i;
            toggle.Value = order == shown;
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    Read(order);
            });
        }
    }

    /// <summary>After a refusal the tab of the comments that are still shown is on again, so that the other can be pressed once more.</summary>
    void Read(ECommentType order) =>
        UGameProtocol.instance.Req_UnitCommentReadReq(
            SuccessConnectServer_CommentList,
            () =>
            {
                if (this.Lives())
                    ShowOrder(currentListType);
            },
            order,
            category
        );

    void ITakesAnswer<UnitCommentReadRes>.Take(UnitCommentReadRes answer) => SuccessConnectServer_CommentList(answer);

    public void SuccessConnectServer_CommentList(object response)
    {
        if (!this.Lives())
            return;
        var read = (UnitCommentReadRes)response;
        ShowOrder((ECommentType)read.CommentOrder);
        Show(read.Comment);
    }

    void Show(List<_UNIT_COMMENT> list)
    {
        comments = list;
        nothingYet.SetActive(list.Count == 0);
        wrapContent.MakeChildren(
            commentSlotPrefab,
            (row, _, number) =>
            {
                if (number >= 0 && number < comments.Count)
                    row.Get<UIUnitCommentSlot>()!.SetUnitComment(comments[number], this);
            },
            list.Count
        );
        wrapContent.ResetPosition();
    }

    public void OnInputMessageText()
    {
        var text = commentInput.Value;
        if (text.Length is < Shortest or > UGameDefine.Const_MaxCommentStringCount)
            UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, EStrID.Error_OverStringCount, EStrID.Confirm);
        else if (UGameStatices.IsIncludeFilteringText(text))
            UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, EStrID.Str_InappropriateWords, EStrID.Confirm);
        else
            UGameProtocol.instance.Req_UnitCommentWriteReq(
                answer =>
                {
                    if (!this.Lives())
                        return;
                    commentInput.Value = "";
                    var written = (UnitCommentWriteRes)answer;
                    ShowOrder((ECommentType)written.OrderType);
                    Show(written.Comment);
                },
                null,
                category,
                text,
                unitData
            );
    }

    /// <summary>Takes a deleted comment off the list, which stays where it is scrolled to.</summary>
    public void DeleteComment(long commentNo)
    {
        if (comments.RemoveAll(comment => comment.CommentNo == commentNo) == 0)
            return;
        nothingYet.SetActive(comments.Count == 0);
        wrapContent.RemoveChild();
        wrapContent.SetCount(comments.Count);
    }
}
