/*
 * Lets the player pick one option of an item, lists what it may become and pays for the change.
 * Select is the centre: it sets the chosen number and redraws the candidates, marks and amounts
 * from it. Either pay button passes CanChange and Req_OptionChange; on success the new record goes
 * into the slot, Select runs again and Rest frees the buttons after a pause. Init must have set
 * the costs before.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>Draws one of an item's options anew, for tickets or rubies. Once one was changed, only that one can change again.</summary>
public sealed class OptionChangeCtrl : ItemPopup
{
    public const string CONST_CHANGE_ANIM_NAME = "UI_Animation_Orb_OptionChange";

    /// <summary>So long after a change the buttons rest: a double click must not draw over the new option.</summary>
    const float RestTime = 0.5f;

    /// <summary>What an option may become.</summary>
    public sealed record ItemInfo(int abilityType, int iconID, int descID, float minValue, float maxValue);

    public SceneObject preItem;
    public ScrollView scrollView;
    public Grid grid;
    /// <summary>
    /// Both arrays and changeEffects follow the order of the options; Select uses one index for
    /// both kinds of mark.
    /// </summary>
    public SceneObject[] lockMarks,
        selectMarks;
    public ClipPlayer[] changeEffects;
    public Label havePointLabel,
        haveRubyLabel,
        pointCostLabel,
        rubyCostLabel;
    public SceneObject disablePointObj,
        disableRubyObj;

    /// <summary>
    /// Rows are reused from one selection to the next and destroyed when the popup is disabled.
    /// </summary>
    readonly List<OptionChangeItem> itemList = [];

    /// <summary>From 1; 0 for none.</summary>
    int selectBounsAttributeNumber;
    int pointCost,
        rubyCost,
        logBefRuby,
        logBefPoint;
    /// <summary>
    /// Set from sending until the rest after a success is over, or until the request fails or the
    /// popup is disabled.
    /// </summary>
    bool isChanging;

    public static int Tickets => Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OrbOptionChangeTicket);
    public static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    public void Init()
    {
        pointCost = Tables.GetDefineTableValue(DEFINE_VALUE.ORB_OPTION_CHANGE_POINT_COST);
        rubyCost = Tables.GetDefineTableValue(DEFINE_VALUE.ORB_OPTION_CHANGE_RUBY_COST);
        pointCostLabel.Text = $"{pointCost:N0}";
        rubyCostLabel.Text = $"{rubyCost:N0}";
    }

    protected override void Show()
    {
        foreach (var flash in changeEffects)
            flash.Object.SetActive(false);
        // 0 for an item never changed, so nothing is chosen; otherwise the changed option is
        // chosen at once.
        Select(Record.ChangedOptionSlot);
    }

    void Select(int number)
    {
        // First, because the candidates and the amounts below are worked out from it.
        selectBounsAttributeNumber = number;
        RefreshItems();
        foreach (var (i, mark) in selectMarks.Index())
        {
            mark.SetActive(i + 1 == number);
            // With option 2 changed before, marks 0 and 2 are locked and mark 1 is selected. With
            // 0 nothing is locked.
            lockMarks[i].SetActive(Record.ChangedOptionSlot != 0 && i + 1 != number);
        }
        ShowAmounts();
    }

    void ShowAmounts()
    {
        havePointLabel.Text = $"{Tickets:N0}";
        haveRubyLabel.Text = $"{Rubies:N0}";
        // Dimmed without a choice as well, even if there are tickets enough.
        disablePointObj.SetActive(selectBounsAttributeNumber == 0 || Tickets < pointCost);
        disableRubyObj.SetActive(selectBounsAttributeNumber == 0 || Rubies < rubyCost);
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (IsActivePopup())
            ShowAmounts();
    }

    /// <summary>One for each kind that the change may bring.</summary>
    List<ItemInfo> Candidates()
    {
        // An option that full enchantment has raised stays raised.
        var isRaised = UGameStatices.IsOrbPrefixMaxEnchant(Record.Option.ElementAtOrDefault(selectBounsAttributeNumber - 1));
        // While nothing is chosen the index above is -1, for which ElementAtOrDefault gives 0
        // instead of throwing.
        float ValueOf(UTable_OrbPrefixTable row) => isRaised ? row.upgrade : row.basic;
        // Rows of one ability become one entry: values 10, 20 and 30 show as a range from 10 to
        // 30, with the icon and text of the first row.
        return
        [
            .. OrbRules
                .OptionChoices(Tables, Record, selectBounsAttributeNumber)
                .GroupBy(row => row.ability)
                .Select(rows => new ItemInfo(
                    rows.Key,
                    rows.First().prefix_icon,
                    rows.First().ui_string,
                    rows.Min(ValueOf),
                    rows.Max(ValueOf)
                )),
        ];
    }

    void RefreshItems()
    {
        var candidates = Candidates();
        // Makes only the rows that are missing. With five rows and three candidates none is made,
        // the last two are hidden and Zip fills the first three.
        while (itemList.Count < candidates.Count)
        {
            var row = UGameStatices.AddWidgetChild(grid.Object, preItem);
            row.Name = $"{itemList.Count:000}";
            itemList.Add(row.Get<OptionChangeItem>()!);
        }
        foreach (var (i, row) in itemList.Index())
            row.Object.SetActive(i < candidates.Count);
        foreach (var (row, info) in itemList.Zip(candidates))
            row.RefreshItem(info.abilityType, info.iconID, info.descID, info.minValue, info.maxValue);
        // After the loops above, when it is settled which rows show.
        grid.Reposition();
        scrollView.ResetPosition();
    }

    /// <summary>An empty option has nothing to change.</summary>
    public void OnBtnBounsAttribute(int inSelectBounsAttributeNumber)
    {
        var number = inSelectBounsAttributeNumber;
        // The number counts from 1, so option 1 is at index 0. After a change the choice is fixed,
        // and a press on the chosen option does nothing.
        if (Record.ChangedOptionSlot == 0 && number != selectBounsAttributeNumber && Record.Option[number - 1] != 0)
            Select(number);
    }

    public void OnBtnChangeByPoint()
    {
        if (!CanChange())
            return;
        if (Tickets >= pointCost)
            Req_OptionChange((int)EItemID.OrbOptionChangeTicket);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Option_Change_Ticket_Short);
    }

    public void OnBtnChangeByRuby()
    {
        if (!CanChange())
            return;
        if (Rubies >= rubyCost)
            Req_OptionChange((int)EItemID.Ruby);
        else
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideRubyCharge);
    }

    /// <summary>
    /// Tells the player if nothing is chosen; during a change it refuses without a word.
    /// </summary>
    bool CanChange()
    {
        if (selectBounsAttributeNumber == 0)
            UISystemDialog.ShowSlideMessage(TextKey.Has_Not_Selected_Option);
        return selectBounsAttributeNumber != 0 && !isChanging;
    }

    public void Req_OptionChange(int inCostItemID)
    {
        isChanging = true;
        // Both balances are noted before the request, for the log to compare once it is answered.
        logBefRuby = Rubies;
        logBefPoint = Tickets;
        UGameProtocol.instance.Req_OrbOptionChange(
            Res_OpitonChange_Success,
            Res_OptionChange_Fail,
            Record.OrbNo,
            inCostItemID,
            (eOrbOptionSlot)selectBounsAttributeNumber
        );
    }

    public void Res_OpitonChange_Success(object result)
    {
        // An answer after the popup has closed is neither logged nor shown here; OnDisabled has
        // then cleared isChanging.
        if (result is not ChangeOrbOptionRes answer || !IsActive)
            return;
        // Before MakeSlot, while Record still holds the old option.
        OrbLog.OptionChanged(Record, answer.Orb, logBefRuby, logBefPoint);
        item.MakeSlot(answer.Orb);
        // Before the effect, whose index comes from the selection: with option 2 changed,
        // changeEffects[1] plays.
        Select(Record.ChangedOptionSlot);
        changeEffects[selectBounsAttributeNumber - 1].Replay(CONST_CHANGE_ANIM_NAME);
        StartTask(Rest());
    }

    public void Res_OptionChange_Fail() => isChanging = false;

    IEnumerator Rest()
    {
        yield return Wait.Seconds(RestTime);
        isChanging = false;
    }

    public void GoToCashStore()
    {
        // Set before the scene changes, so that the shop can find it.
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Ruby;
        Menus.GoTo(SceneName.Shop, backTo: SceneName.Lobby);
    }

    public override void CloseWindow() => ReturnToItem();

    public override void OnDisabled()
    {
        base.OnDisabled();
        // Cleared here too, or a change cut short by closing could leave the buttons dead at the
        // next opening.
        isChanging = false;
        foreach (var row in itemList)
            World.Destroy(row.Object);
        // Emptied along with the rows, or RefreshItems would go on filling destroyed ones.
        itemList.Clear();
    }
}
