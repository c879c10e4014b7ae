using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap;

/// <summary>What a stage may give, under its row. Empty boxes fill the first line; more rewards go on in a second.</summary>
public sealed class StageRewardStrip : UIBaseCtrl
{
    public Grid rewardItemGrid;
    public SceneObject preRewardItemSlot,
        emptyBox;

    /// <summary>Grows downward with the lines.</summary>
    public Widget background;

    readonly List<StageListInSlotInRewardItemSlot> rewardList = [];

    /// <summary>The strip is built once.</summary>
    public void SetRewardItem(StageInfoBase stage)
    {
        if (rewardList.Count > 0)
            return;
        StageListInSlotInRewardItemSlot.Fill(rewardList, rewardItemGrid, preRewardItemSlot, stage, "reward");
        var places = rewardItemGrid.MaxPerLine;
        var boxes = new List<Widget>();
        while (rewardList.Count + boxes.Count < places)
            boxes.AddSlot(rewardItemGrid, emptyBox, "spare");
        background.Height += Math.Max(0, rewardList.Count - 1) / places * (int)rewardItemGrid.CellHeight;
        rewardItemGrid.Reposition();
    }
}

/// <summary>One possible reward of a stage, and when it is given.</summary>
public sealed class StageListInSlotInRewardItemSlot : UIBaseCtrl
{
    public UIPreviewRewardSlot icon;
    public Label? howToGetLabel;

    /// <summary>Nothing for the event's money.</summary>
    public UTable_StagePreview? RewardTable { get; private set; }

    /// <summary>Adds the stage's rewards to a grid, and last the money of an event that runs in its theme.</summary>
    public static void Fill(
        List<StageListInSlotInRewardItemSlot> slots,
        Grid grid,
        SceneObject template,
        StageInfoBase stage,
        string prefix = ""
    )
    {
        foreach (var row in (stage.StageEnterTable?.GetStageRewardList() ?? []).OrderBy(row => row.id))
            slots.AddSlot(grid, template, prefix).MakeSlot(row);
        if (Player.IsOperationEventOnThemeGroup(stage.themaGroupID))
            slots.AddSlot(grid, template, prefix).MakeSlotEventMoney();
    }

    public void MakeSlot(UTable_StagePreview inData)
    {
        RewardTable = inData;
        icon.SetPreviewSlot(inData.id);
        Write(howToGetLabel, Text(inData.ui_string));
    }

    public void MakeSlotEventMoney()
    {
        RewardTable = null;
        icon.ShowEventMoney();
        var money = Tables.GetItemTable((int)UGameDefine.EItemID.OperationEventMoney);
        Write(howToGetLabel, money == null ? "" : Text(money.note_ui_string));
    }
}
