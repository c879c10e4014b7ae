/*
 * Shows the ready-made kinds of tactics as cards and applies the one the player picks to a team.
 * TacticsSelectConfirm builds a TacticsSlot for each visible table row; picking an open card sends
 * a request, and its callback moves the mark. A locked card closes the list and opens
 * TacticsBuyConfirm, whose CloseWindow opens the list again. Both show a row through
 * TacticsKindView. TacticsInformCtrl takes no part in this and only shows the texts it is given.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The ready-made kinds of tactics. An open one is applied to the current team, a locked one is offered for sale.</summary>
public sealed class TacticsSelectConfirm : UIPopupCtrl
{
    public SceneObject cardTemplate;
    public Grid grid;
    public TacticsBuyConfirm buyConfirm;

    readonly List<TacticsSlot> slotList = [];

    public void MakeContents()
    {
        Open();
        MakeSlot();
    }

    public void MakeSlot()
    {
        // The old cards go first, so each opening rebuilds the list from the table instead of
        // adding to it.
        slotList.DestroyCells();
        foreach (var row in Tables.GetPVPTacticsInfoList().Where(row => row.visible != 0))
        {
            var card = slotList.AddCell(grid.Object, cardTemplate);
            card.MakeSlot(row);
            // Both buttons share a handler, which decides by slotState; MakeSlot shows just one of
            // them.
            card.selectBtn.Clicked.Set(() => OnBtnSelectSlot(card));
            card.unlockBtn.Clicked.Set(() => OnBtnSelectSlot(card));
        }
        grid.Reposition();
    }

    public void OnBtnSelectSlot(TacticsSlot _slot)
    {
        if (_slot.PvpTacticsInfoTable is not { } row)
            return;
        if (_slot.slotState == TacticsSlot.SlotState.Lock)
        {
            CloseWindow();
            buyConfirm.MakeContents(row);
            return;
        }
        // The defence team is meant only while the loaded lobby registers one; with no lobby
        // loaded the pattern fails and the current team is used.
        var team = LoadedLobby is { isStateDefenseTeamReg: true } ? Player.currentDefenseTeamType : Player.currentTeamType;
        // No mark changes here. OnApplied does that when the request calls back.
        Server.RequestTacticsApply(_ => OnApplied(row), null, (byte)row.id, team);
    }

    void OnApplied(UTable_PVPTacticsInfo row)
    {
        Player.selectPVPTacticsIDOnlyLog = row.id;
        foreach (var card in slotList)
            card.ShowApplied(card.PvpTacticsInfoTable == row);
    }
}

/// <summary>A kind of tactics: its name, and how often each hero's skills come.</summary>
public sealed class TacticsKindView : Component
{
    /// <summary>The table counts in hundredths of a per cent.</summary>
    const int PerCent = 100;

    public Label titleLabel,
        descLabel;
    public Label[] rateLabels;

    public void Show(UTable_PVPTacticsInfo row)
    {
        titleLabel.Text = Text(row.name_string_id);
        descLabel.Text = Text(row.detail_string_id);
        // Labels and rates are paired by position, and Zip stops at the shorter side. A rate of
        // 2500 shows as 25%.
        foreach (var (label, rate) in rateLabels.Zip([row.slot_1_rate, row.slot_2_rate, row.slot_3_rate]))
            label.Text = $"{rate / PerCent}%";
    }
}

public sealed class TacticsSlot : UIBaseCtrl
{
    public enum SlotState
    {
        UnLock,
        Lock,
    }

    const int FirstLevel = 1;

    public SlotState slotState;
    public TacticsKindView kind;
    public Label applyLabel,
        levelLabel;
    public Button selectBtn,
        unlockBtn;
    public SceneObject selectedMark;

    public UTable_PVPTacticsInfo? PvpTacticsInfoTable { get; private set; }

    public void MakeSlot(UTable_PVPTacticsInfo _table)
    {
        PvpTacticsInfoTable = _table;
        kind.Show(_table);
        levelLabel.Text = $"Lv.{FirstLevel}";
        unlockBtn.Object.SetActive(slotState == SlotState.Lock);
        selectBtn.Object.SetActive(slotState != SlotState.Lock);
        // A fresh card is unmarked, so a list opened again shows no mark until the next apply.
        ShowApplied(false);
    }

    public void ShowApplied(bool isApplied)
    {
        selectedMark.SetActive(isApplied);
        applyLabel.Text = Text(isApplied ? TextKey.Applaying : TextKey.Applay);
    }
}

/// <summary>The price of a locked kind of tactics. Closing it leads back to the list.</summary>
public sealed class TacticsBuyConfirm : UIPopupCtrl
{
    public TacticsKindView kind;
    public Label costLabel;
    public Sprite costIcon;
    public TacticsSelectConfirm selectConfirm;

    UTable_PVPTacticsInfo? pvpTacticsInfoTable;

    public void MakeContents(UTable_PVPTacticsInfo _table)
    {
        pvpTacticsInfoTable = _table;
        Open();
        kind.Show(_table);
        costLabel.Text = $"{_table.unlock_price_value:N0}";
        // The price type is looked up as an item; an unknown one gives icon 0.
        UGameStatices.SetImage(Tables.GetItemTable(_table.unlock_price_type)?.icon_id ?? 0, costIcon);
    }

    /// <summary>The server sells no tactics, so this only tells a player who is short of the price where to get more.</summary>
    public void OnBtnPurchase()
    {
        if (pvpTacticsInfoTable is not { } row || Tables.GetItemTable(row.unlock_price_type) == null)
            return;
        // An amount equal to the price counts as enough: 500 against 500 changes nothing here, 499
        // goes on.
        if (Player.playerWallet.GetUserReource(row.unlock_price_type) >= row.unlock_price_value)
            return;
        // This CloseWindow also opens the list again, so the operator popup comes up after it.
        CloseWindow();
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideRubyCharge);
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        selectConfirm.MakeContents();
    }
}

/// <summary>Explains a page of the tactics editor.</summary>
public sealed class TacticsInformCtrl : UIPopupCtrl
{
    public Label titleLabel,
        subTitleLabel,
        descLabel;

    /// <summary>
    /// GameText accepts a text key as well as finished text, and Shown is what the labels get.
    /// </summary>
    public void OpenWindow(GameText inTitle, GameText inSubTitle, GameText inDesc)
    {
        Open();
        titleLabel.Text = inTitle.Shown;
        subTitleLabel.Text = inSubTitle.Shown;
        descLabel.Text = inDesc.Shown;
    }
}
