/*
 * Lists the reward boxes of the guild raid and shows what the chosen one holds. OnSelect brings up
 * the tab, and MakeSlot builds a slot for each row of the box table, then chooses the first so
 * that the details aren't left blank. OnBtnSelect goes from the slot's row to the chest with the
 * same item id, fills the labels from it and moves the mark. The slots last until OnDisabled, and
 * while they exist MakeSlot does nothing.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.GuildRaid;

/// <summary>The tab of the boxes that stars earn, and what the chosen one holds. It stands on the tab's root.</summary>
public sealed class RewardCtrl : UIBaseCtrl
{
    public MainCtrl screen;
    public Grid grid;
    public SceneObject rewardBoxSlot;
    public Label boxNameLabel,
        itemNameLabel,
        ItemCountLabel,
        unitPieceLabel;
    public Sprite itemIconSprite;

    /// <summary>Each is shown and hidden with its parent.</summary>
    public Label[] fixCountLabel;

    readonly List<RewardBoxSlot> attachedList = [];

    public void OnSelect()
    {
        screen.UpdateContentsView(MainCtrl.ContentsType.Reward);
        MakeSlot();
    }

    public void MakeSlot()
    {
        if (attachedList.Count > 0)
            return;
        foreach (var row in Tables.GetGuildRaidRewardBoxTableList())
        {
            var slot = attachedList.AddSlot(grid, rewardBoxSlot);
            slot.MakeSlot(row);
            // The variable is declared inside the loop, so each handler keeps its own slot.
            slot.selectBtn.Clicked.Set(() => OnBtnSelect(slot));
        }
        grid.Reposition();
        if (attachedList is [var first, ..])
            OnBtnSelect(first);
    }

    public void OnBtnSelect(RewardBoxSlot slot)
    {
        // A box whose reward_id matches no chest changes nothing. The check stands before all the
        // writes, so the mark and the details keep telling of the same box.
        if (Tables.GetChestInfoTableList().Find(row => row.item_id == slot.RewardBoxTable.reward_id) is not { } chest)
            return;
        UpdateItemCount(chest);
        UpdatePieceMax(chest);
        UpdatePieceFix(chest);
        UpdateBoxName(slot.RewardBoxTable);
        // Going over all slots clears the old mark without having to remember where it was.
        foreach (var box in attachedList)
            box.UpdateSelectMark(box == slot);
    }

    void UpdateItemCount(UTable_ChestInfo chest)
    {
        var wealth = Tables.GetItemTable(chest.get_wealth);
        wealth?.SetItemIcon(itemIconSprite);
        itemNameLabel.Text = wealth?.GetItemName() ?? "";
        ItemCountLabel.Text = $"{chest.wealth_min:N0} ~ {chest.wealth_max:N0}";
    }

    void UpdatePieceMax(UTable_ChestInfo chest) => unitPieceLabel.Text = $"x{chest.max_count:N0}";

    void UpdateBoxName(UTable_GuildRaidRewardBox box) => boxNameLabel.Text = Text(box.reward_string_id);

    void UpdatePieceFix(UTable_ChestInfo chest)
    {
        var certain = ChestLines.Certain(chest);
        // Walks the labels, not the lines: with two lines and four labels the last two parents are
        // hidden, while lines beyond the last label aren't shown.
        foreach (var (i, label) in fixCountLabel.Index())
        {
            label.Object.Parent?.SetActive(i < certain.Count);
            label.Text = certain.ElementAtOrDefault(i) ?? "";
        }
    }

    public override void OnDisabled() => attachedList.DestroyCells();
}

/// <summary>A box and the stars that it needs.</summary>
public sealed class RewardBoxSlot : UIBaseCtrl
{
    public Sprite boxIconSprite;
    public Label levelLabel,
        nameLabel,
        needCountLabel;
    public SceneObject selectMark;
    public Button selectBtn;

    /// <summary>
    /// Null until MakeSlot has run, which therefore has to come before the first click, since
    /// OnBtnSelect reads the row.
    /// </summary>
    public UTable_GuildRaidRewardBox RewardBoxTable { get; private set; } = null!;

    public void MakeSlot(UTable_GuildRaidRewardBox row)
    {
        RewardBoxTable = row;
        UGameStatices.SetImage(row.reward_icon_id, boxIconSprite);
        nameLabel.Text = Text(row.reward_string_id);
        levelLabel.Text = $"Lv.{row.id}";
        needCountLabel.Text = Text(row.reward_condition_string_id, row.reward_condition);
    }

    public void UpdateSelectMark(bool isShow) => selectMark.SetActive(isShow);
}
