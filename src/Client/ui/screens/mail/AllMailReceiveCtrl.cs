/*
 * Collects a whole mail category with one request and lists the gifts in a popup. An answer with
 * gifts goes to ShowResult, which makes one cell for each from a template; an empty one goes to
 * ShowWhatIsLeft. The mailbox's marks and button are refreshed as soon as the gifts are shown, but
 * its list is rebuilt only when the popup closes.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.MailBox;

/// <summary>Receives all mails of a category and shows what they brought.</summary>
public sealed class AllMailReceiveCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject allMailReceiveSpec;
    public ScrollView allMailResultScrollView;
    public Grid allMailResultGrid;
    public Button allMailResultCloseBtn;

    readonly List<SceneObject> cells = [];
    MainCtrl? box;

    public void AllMailReceiveRequest(MainCtrl mailbox)
    {
        box = mailbox;
        // The letters of some weeks can hold more than an account may: the server gives those that fit.
        var smallest = mailbox
            .ShownMails.Where(mail => MainCtrl.KindOf(mail) == eItemType.FRIENDSHIP_POINT)
            .Select(mail => mail.mailItemCount)
            .DefaultIfEmpty()
            .Min();
        // The smallest friendship mail decides: with mails of 20, 5 and 10 points, room for 5 is
        // enough to ask. Without such mails DefaultIfEmpty makes it 0, where Min alone would
        // throw.
        if (mailbox.SelectCategoryType == eMail.FRIENDSHIP_POINT && !MainCtrl.HasRoomForFriendship(smallest))
            return;
        UGameProtocol.instance.AllMailReceiveRequest(
            answer =>
            {
                // The popup may have gone by the time the answer arrives.
                if (!this.Lives())
                    return;
                if (((ReceiveAlotMailRes)answer).obtainItem is { Count: > 0 } gifts)
                    ShowResult(gifts.Values);
                else
                    ShowWhatIsLeft(mailbox);
            },
            null,
            mailbox.SelectCategoryType
        );
    }

    /// <summary>The letters have expired meanwhile, or are for guild members and wait until the player is one.</summary>
    static void ShowWhatIsLeft(MainCtrl mailbox)
    {
        mailbox.Refresh();
        // The rebuilt list leaves out mails that have expired.
        mailbox.MakeMailItem(mailbox.SelectCategoryType);
        if (mailbox.ShownMails.Any(mail => MainCtrl.KindOf(mail) is eItemType.GUILD_MEMBER_POINT or eItemType.DOMINION_POIONT))
            UISystemDialog.ShowSlideMessage(TextKey.ErrorGuildRewardMailFailNotExistsGuild);
    }

    void ShowResult(IEnumerable<_OBTAIN_ITEM> gifts)
    {
        Open();
        // Removes the cells of an earlier result, so the names below start at "000" again.
        Clear();
        foreach (var gift in gifts)
        {
            var cell = UGameStatices.AddWidgetChild(allMailResultGrid.Object, allMailReceiveSpec);
            cell.Name = $"{cells.Count:000}";
            cell.SetActive(true);
            cell.Get<MailReceiveSlotSpec>()!.Init(gift);
            cells.Add(cell);
        }
        // Runs once all cells are in place, so that the grid lays them out together.
        allMailResultGrid.Reposition();
        allMailResultScrollView.ResetPosition();
        box?.Refresh();
    }

    void Clear()
    {
        foreach (var cell in cells)
        {
            cell.SetActive(false);
            World.Destroy(cell);
        }
        cells.Clear();
    }

    public override void CloseWindow()
    {
        // Without this check, closing a popup that isn't open would rebuild the mailbox's list for
        // nothing.
        if (!IsActivePopup())
            return;
        base.CloseWindow();
        Clear();
        // Only now do the collected mails leave the list behind the popup.
        if (box is { IsActive: true })
            box.MakeMailItem(box.SelectCategoryType);
    }
}

/// <summary>One kind of gift among them.</summary>
public sealed class MailReceiveSlotSpec : UIBaseCtrl
{
    public UIItemStatInform gift;
    public Label descLabel,
        countLabel;

    public void Init(_OBTAIN_ITEM obtained)
    {
        // A gift without a text leaves the label as the template has it.
        if (MailTexts.ContentOf(obtained) is { } content)
            Write(descLabel, content);
        Write(countLabel, $"x{obtained.ItemQty:N0}");
        // The amount stands in countLabel, so the picture gets a fixed 1.
        gift.SetItemStat(obtained.TableType, obtained.ItemId, 1);
    }
}
