using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.RewardBox;

/// <summary>The closed chest, and what is certain to be in it.</summary>
public sealed partial class PieceRewardBox : UIPopupCtrl
{
    public Sprite boxSprite;
    public Label boxNameLabel,
        wealthLabel,
        guaranteedLabel;
    public Button confirmBtn,
        closeBtn;

    public void OpenWindow(int itemTableID, Action confirmed)
    {
        Open();
        confirmBtn.Clicked.Set(confirmed);
        var chest = Tables.GetChestInfoTableList().Find(row => row.item_id == itemTableID);
        UGameStatices.SetImage(chest?.close_resource ?? 0, boxSprite);
        Write(boxNameLabel, NameOf(itemTableID));
        Write(wealthLabel, chest == null ? "" : $"{NameOf(chest.get_wealth)} {chest.wealth_min:N0} ~ {chest.wealth_max:N0}");
        Write(
            guaranteedLabel,
            chest == null
                ? ""
                : string.Join(
                    '\n',
                    Enumerable
                        .Range(1, 5)
                        .Where(i =>
                            chest.GetSummonGroup(i) != 0 && chest.GetSummonGroupString(i) != 0 && chest.GetSummonGroupMin(i) != 0
                        )
                        .Select(i =>
                            $"{Tables.GetGameStringTableText(chest.GetSummonGroupString(i))} x{chest.GetSummonGroupMin(i):N0}"
                        )
                )
        );
    }

    static string NameOf(int item) => Tables.GetGameStringTableText(Tables.GetItemTable(item)?.ui_string ?? 0);
}
