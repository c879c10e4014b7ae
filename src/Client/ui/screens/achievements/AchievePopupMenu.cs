/*
 * Lists rewards in a popup, one cell each. Both overloads of ShowPopupMenu give Show a list and a
 * way to fill a cell; achievements without a table row drop out on the way. Show opens the window
 * and rebuilds the grid, and closing destroys the cells.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Achievements;

/// <summary>Lists what a claim has brought, in the template ui/reward-popup.</summary>
public sealed class AchievePopupMenu : UIPopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject sourceItem;
    public Button confirmBtn;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<AchievePopupItem> items = [];

    /// <summary>Each achievement has a line of its own.</summary>
    public void ShowPopupMenu(List<_ACHIEVE_INFO> rewarded) =>
        Show(
            rewarded.Select(record => Tables.GetAchieveTable(record.achieveId)).OfType<UTable_Achieve>(),
            (cell, row) => cell.MakeSlotExtend(row)
        );

    public void ShowPopupMenu(List<_REWARD_ITEM> rewards) =>
        Show(rewards, (cell, reward) => cell.MakeSlotExtend((int)reward.TableType, reward.ItemID, reward.ItemQty));

    void Show<T>(IEnumerable<T> rewards, Action<AchievePopupItem, T> fill)
    {
        Open();
        // Without this, a second claim shown while the popup is open would be added below the
        // first.
        items.DestroyCells();
        foreach (var reward in rewards)
            fill(items.AddSlot(grid, sourceItem), reward);
        confirmBtn.Clicked.Set(CloseWindow);
        // The cells get their places before the scroll view is reset to them.
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        items.DestroyCells();
    }

    /// <summary>
    /// Hidden by other means than its button, it still closes and drops its cells.
    /// </summary>
    public override void OnDisabled() => CloseWindow();
}
