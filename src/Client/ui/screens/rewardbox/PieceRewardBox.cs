/*
 * Fills a popup with a chest's picture, its amounts and the pieces that ChestLines.Certain finds
 * guaranteed. OpenWindow stores the type and the callback, and OnBtnConfirm decides by the type
 * whether to run the callback or just close.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.RewardBox;

/// <summary>The closed chest and what is certain to be in it: to look at, or as the question before it is opened.</summary>
public sealed class PieceRewardBox : UIPopupCtrl
{
    public enum TYPE
    {
        None,
        Preview,
        Open,
    }

    public Sprite boxSprite,
        wealthSprite;
    public Label boxNameLabel,
        wealthNameLabel,
        wealthMinMaxCountLabel,
        pieceMaxCountLabel,
        confirmLabel;
    public SceneObject[] guaranteedItemRoots;
    public Label[] guaranteedItemDescLabels;

    TYPE selectType;
    Action? callBack;

    /// <summary>
    /// Takes the first row for the item, or null, with which the window leaves the chest's texts
    /// empty.
    /// </summary>
    internal static UTable_ChestInfo? ChestOf(int itemTableID) =>
        Tables.GetChestInfoTableList().Find(row => row.item_id == itemTableID);

    public void OpenWindow(TYPE type, int itemTableID, Action? confirmed)
    {
        Open();
        selectType = type;
        callBack = confirmed;
        confirmLabel.Text = Tables.GetGameStringTableText(type == TYPE.Open ? TextKey.GetReward : TextKey.Confirm);

        var chest = ChestOf(itemTableID);
        var wealth = Tables.GetItemTable(chest?.get_wealth ?? 0);
        // Cleared first, because without a wealth item no icon is set and the previous one would
        // remain.
        boxSprite.SpriteName = "";
        wealthSprite.SpriteName = "";
        UGameStatices.SetImage(chest?.close_resource ?? 0, boxSprite);
        wealth?.SetItemIcon(wealthSprite);
        boxNameLabel.Text = Tables.GetItemTable(itemTableID)?.GetItemName() ?? "";
        wealthNameLabel.Text = wealth?.GetItemName() ?? "";
        wealthMinMaxCountLabel.Text = chest == null ? "" : $"{chest.wealth_min:N0} ~ {chest.wealth_max:N0}";
        pieceMaxCountLabel.Text = chest == null ? "" : $"x{chest.max_count:N0}";

        var lines = chest == null ? [] : ChestLines.Certain(chest);
        // Roots beyond the lines are hidden, and lines beyond the roots are dropped; each root
        // needs a label at its index.
        foreach (var (index, root) in guaranteedItemRoots.Index())
        {
            root.SetActive(index < lines.Count);
            guaranteedItemDescLabels[index].Text = lines.ElementAtOrDefault(index) ?? "";
        }
    }

    public void OnBtnConfirm()
    {
        // The callback runs with the popup still open, since nothing here closes it.
        if (selectType == TYPE.Open)
            callBack?.Invoke();
        else
            CloseWindow();
    }

    public void OnBtnClose() => CloseWindow();
}
