/*
 * Lists the player's mails by category and receives them one by one or together. Each tab's
 * handler calls MakeMailItem, which fills reusable rows from netMailData. A press on a row goes to
 * OnBtnMailReceive, which first sends heroes, chests and mileage potions their own ways; all of
 * them end in Receive. Its answer runs the follow-up step and the reports, then hides the row and
 * refreshes marks and button. CloseWindow brings the account's mail flags up to date and destroys
 * the window.
 */
using Kestrin.Client.RewardBox;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.MailBox;

/// <summary>
/// The mailbox, over any screen: one category at a time, the mails that expire soonest first. The caller has loaded the mails
/// before.
/// </summary>
public sealed class MainCtrl : UIBasePopupCtrl
{
    public SceneObject root,
        preMailBoxItem;

    /// <summary>By category, as <see cref="eMail"/> from 1.</summary>
    public Toggle[] categoryToggle;
    /// <summary>
    /// Index i stands for category i + 1, as in categoryToggle. Both arrays must keep the same
    /// order, because OnStarted uses an index from one in the other.
    /// </summary>
    public SceneObject[] newMailMark;
    public Button closeMailBoxBtn,
        allReceiveBtn;
    public Grid grid;
    public ScrollView scrollView;
    public SceneObject emptyNotice;
    public SummonCtrl summonCtrl;
    public AllMailReceiveCtrl allMailReceiveCtrl;
    public MileageCtrl mileageCtrl;

    /// <summary>
    /// A pool that grows to the longest list shown so far. Rows not in use are inactive, so its
    /// Count isn't the number of mails on screen.
    /// </summary>
    readonly List<UIMailItem> rows = [];

    static IEnumerable<UNetworkMailData> Mails => Player.netPlayerData.netMailData.Values;

    public eMail SelectCategoryType { get; private set; }

    /// <summary>
    /// Evaluated anew at each use, so it follows changes in netMailData and the selected category.
    /// It includes expired mails, which MakeMailItem filters out.
    /// </summary>
    public IEnumerable<UNetworkMailData> ShownMails => Mails.Where(mail => mail.mailCategory == SelectCategoryType);

    public override void OnCreated()
    {
        SetActivePopupID();
        for (var i = 0; i < categoryToggle.Length; i++)
        {
            // Copies made inside the loop. The handler runs later, when i itself would already be
            // past the last tab.
            var tab = categoryToggle[i];
            var category = (eMail)(i + 1);
            // The toggle that is on at the start reports, too, which fills the first list.
            tab.Changed.Set(() =>
            {
                // A tab that is now off must not put its category in the list.
                if (tab.Value)
                    MakeMailItem(category);
            });
        }
        // OnStarted reads these marks, so they must be set by then.
        SetNewMailMark();
    }

    /// <summary>When the first list is empty, the one opens whose mails the red dot outside has announced.</summary>
    public override void OnStarted()
    {
        var full = Array.FindIndex(newMailMark, mark => mark.ActiveSelf);
        // If tab 0 is on without a mark and the first mark is at index 2, tab 2 is switched on and
        // its handler lists category 3. One tab must be on already, as FindIndex would otherwise
        // give -1 as the index.
        if (full >= 0 && !newMailMark[Array.FindIndex(categoryToggle, tab => tab.Value)].ActiveSelf)
            categoryToggle[full].Value = true;
    }

    public void OnBtnAllReceive() => allMailReceiveCtrl.AllMailReceiveRequest(this);

    public void MakeMailItem(eMail category)
    {
        SelectCategoryType = category;
        // Hides all rows first, so that a shorter list leaves none of the longer one before it.
        foreach (var row in rows)
            row.Object.SetActive(false);
        var count = 0;
        foreach (var mail in ShownMails.Where(mail => !Player.IsPassedDateTime(mail.deltime)).OrderBy(mail => mail.deltime))
        {
            // Makes a row only when the pool is used up: with 3 rows and 5 mails, two are added.
            if (count == rows.Count)
                rows.Add(UGameStatices.AddWidgetChild<UIMailItem>(grid.Object, preMailBoxItem)!);
            var row = rows[count++];
            // Count has already gone up, so the first row is "00001".
            row.Name = $"{count:00000}";
            row.Object.SetActive(true);
            // The handler looks up the row's mail when it is pressed, so a reused row receives the
            // mail it shows then.
            row.InitMailItem(mail, () => OnBtnMailReceive(row), SetGridRepositionDelay);
        }
        grid.Reposition();
        scrollView.ResetPosition();
        emptyNotice.SetActive(count == 0);
        SetAllMailReceiveBtn();
    }

    public void SetNewMailMark()
    {
        for (var i = 0; i < newMailMark.Length; i++)
            newMailMark[i].SetActive(Mails.Any(mail => mail.mailCategory == (eMail)(i + 1)));
    }

    /// <summary>Disables the button when all mails of the category must be opened one by one.</summary>
    public void SetAllMailReceiveBtn()
    {
        // One mail that can be collected with others is enough: a hero beside a ticket leaves the
        // button enabled, a hero alone disables it.
        allReceiveBtn.IsEnabled = ShownMails.Any(mail =>
            mail.mailItemType is not (eTableType.UNIT or eTableType.ORB)
            && KindOf(mail) is not (eItemType.RANDOMBOX or eItemType.MILEAGE_POTION)
        );
    }

    /// <summary>
    /// Heroes, orbs and items missing from the table all give NONE, so callers need no check for
    /// null.
    /// </summary>
    public static eItemType KindOf(UNetworkMailData mail) =>
        mail.mailItemType == eTableType.ITEM && Tables.GetItemTable(mail.mailItemID) is { } item
            ? (eItemType)item.type
            : eItemType.NONE;

    /// <summary>Rearranges the list after a mail has expired.</summary>
    void SetGridRepositionDelay() => CallLater(nameof(CloseGap), 0.2);

    void CloseGap()
    {
        grid.Reposition();
        scrollView.RestrictNow();
        // Asks the rows, not the mails, as an expired or received mail only hides its row.
        emptyNotice.SetActive(!rows.Exists(row => row.Object.ActiveSelf));
    }

    /// <summary>Friendship points beyond the limit would be lost, so their mails are not received.</summary>
    public static bool HasRoomForFriendship(int points)
    {
        if (FriendshipRules.HasRoom(Tables, Player.playerWallet.GetUserReource(EWalletType.FriendShip), points))
            return true;
        // The message is shown here, so callers only have to stop.
        UISystemDialog.ShowSlideMessage(TextKey.FriendShip_Point_Full_Charged_In_Mail);
        return false;
    }

    void OnBtnMailReceive(UIMailItem row)
    {
        var mail = row.MailData;
        // Heroes and orbs are NONE here and pass through to the code below the switch.
        switch (KindOf(mail))
        {
            // With enough room this case doesn't match, and the mail is received below like any
            // other.
            case eItemType.FRIENDSHIP_POINT when !HasRoomForFriendship(mail.mailItemCount):
                return;
            case eItemType.MILEAGE_POTION:
                var mileage = Player.playerWallet.GetUserReource(EWalletType.Mileage);
                if (mileage >= Tables.GetDefineTableValue(DEFINE_VALUE.MILEAGE_MAX_COUNT))
                    UISystemDialog.ShowSlideMessage(TextKey.Mileage_Full_Charged);
                else
                {
                    // MileageCtrl starts its gauge from this value, so it must be stored before
                    // the request, while the wallet still holds the old amount.
                    GetLobbyMenuData().CurrentMileage = mileage;
                    Receive(row, _ => mileageCtrl.OpenWindow(mail.mailItemID));
                }
                return;
            case eItemType.RANDOMBOX:
                // Opening the chest only shows it. The mail is received when the chest calls back.
                PieceRewardBoxManager.instance?.OpenPieceRewardBox(mail.mailItemID, () => OpenChest(row));
                return;
        }
        // Anything but a hero is received straight away. A hero needs room in the inventory first,
        // and the request goes out only from the callback of summonCtrl.
        if (mail.mailItemType != eTableType.UNIT)
            Receive(row);
        else if (IsValidUnitInventoryCount(1 - mail.mailItemCount))
            summonCtrl.MakeContent(mail.mailItemID, () => Receive(row));
    }

    /// <summary>The mailbox would cover the screen that the player has chosen.</summary>
    protected override void GoMakeRoom(SceneName screen)
    {
        CloseWindow();
        base.GoMakeRoom(screen);
    }

    /// <summary>Does nothing when the mail has expired meanwhile.</summary>
    void Receive(UIMailItem row, Action<ReceiveMailRes>? then = null, Action? failed = null)
    {
        // Kept apart from the row, which may show another mail by the time the answer comes.
        var mail = row.MailData;
        // Taken before the request, so that the report can compare it with the amounts afterwards.
        var had = MailReport.Amounts();
        if (!Player.netPlayerData.netMailData.ContainsKey(mail.mailNo))
            return;
        UGameProtocol.instance.Req_ReceiveMailReq(
            answer =>
            {
                // The follow-up and the reports run even if the mailbox has been closed meanwhile.
                // Only the change to the row needs a living window.
                then?.Invoke((ReceiveMailRes)answer);
                MailReport.Write(mail, had, MailReport.Amounts());
                AccountReports.Rubies();
                if (this.Lives())
                    ResponseMailReceiveSuccess(row);
            },
            () => failed?.Invoke(),
            mail.mailNo
        );
    }

    void ResponseMailReceiveSuccess(UIMailItem row)
    {
        // Hidden first, because CloseGap arranges the grid and looks for rows that are still
        // active.
        row.Object.SetActive(false);
        summonCtrl.OnBtnSummonClose();
        CloseGap();
        Refresh();
    }

    void OpenChest(UIMailItem row)
    {
        var chest = row.MailData.mailItemID;
        var wallet = Player.playerWallet;
        // The amounts before the chest, needed for the differences in the log. If gold goes from
        // 500 to 800, the log gets 300, 500 and 800.
        int gold = wallet.GetUserReource(EWalletType.Gold),
            ruby = wallet.GetUserReource(EWalletType.Cash);
        Receive(
            row,
            answer =>
            {
                // Only hero pieces go into the two counts below: 10 of one kind and 5 of another
                // give 2 kinds and 15 pieces. The joined text at the end of the log lists
                // everything.
                var pieces = answer.listObtainItem.FindAll(item =>
                    item.TableType == eTableType.ITEM && Tables.GetItemTable(item.ItemId)?.type == (int)eItemType.UNIT_PIECE
                );
                int nowGold = wallet.GetUserReource(EWalletType.Gold),
                    nowRuby = wallet.GetUserReource(EWalletType.Cash);
                KestrinLogAPI.GetChest(
                    HVSDKController.Instance.GetWorldFromSession(),
                    chest,
                    pieces.Select(piece => piece.ItemId).Distinct().Count(),
                    pieces.Sum(piece => piece.ItemQty),
                    nowGold - gold,
                    gold,
                    nowGold,
                    nowRuby - ruby,
                    ruby,
                    nowRuby,
                    string.Join(',', answer.listObtainItem.Select(item => $"{(int)item.TableType}-{item.ItemId}-{item.ItemQty}"))
                );
                PieceRewardBoxManager.instance?.OpenPieceRewardBoxResult(chest, answer.listObtainItem, CloseChest);
            },
            CloseChest
        );
    }

    /// <summary>
    /// Passed on with the result and also used when the request fails, so that the chest doesn't
    /// stay open then.
    /// </summary>
    static void CloseChest() => PieceRewardBoxManager.instance?.ClosePieceRewardBox();

    /// <summary>After something was received.</summary>
    public void Refresh()
    {
        SetNewMailMark();
        SetAllMailReceiveBtn();
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.ReDrawRunningPlayerResource();
    }

    public override void CloseWindow()
    {
        var account = Player.netPlayerData;
        // Counts what is left in all categories, not just in the one shown.
        account.isHasMail = account.netMailData.Count > 0;
        account.isHasSpecialMail = false;
        RunningSceneInPlayerResourceUpdate();
        SetReleasePoupID();
        // An answer may still arrive after this, which is why Receive checks that the window lives
        // before it touches a row.
        World.Destroy(root);
    }
}
