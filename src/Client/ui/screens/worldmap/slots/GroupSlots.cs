using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap;

/// <summary>A stage of a group that is open for a time.</summary>
public abstract class GroupStageRow : StageRow
{
    public SceneObject clearMark;
    public Label staminaLabel;

    /// <summary>By the stage's grade, from 1.</summary>
    public SceneObject[] difficultyRoot;
    public SceneObject rankRoot,
        noRankRoot;

    /// <summary>Repeats a star; its width says how often.</summary>
    public Sprite rankSprite;
    public int starWidth = 26;

    public UTable_StageGroup StageGroupTable { get; private set; } = null!;

    /// <param name="inParam">The stage's id.</param>
    public override void MakeSlot(object? inParam = null)
    {
        var stage = Tables.GetStageEnterTable((int)inParam!)!;
        StageEnterTable = stage;
        SetStageAttributeTableList(0);
        SetThemaGroupTable();
        SetSlotState();
        SetSelectMark(false);
        BindRankButtons();
        ShowStage(stage);
        staminaLabel.Text = $"{StaminaCost}";
        stageNumberLabel.Text = "";
        ShowOnly(difficultyRoot, stage.stage_grade - 1);
    }

    public override void SetStageAttributeTableList(int inIndex)
    {
        StageAttributeTableList.Clear();
        StageAttributeTableList.Add(Tables.GetStageAttributeTable(StageID)!);
    }

    public override void SetThemaGroupTable()
    {
        StageGroupTable = Tables.GetStageGroupTable(StageAttributeTableList[0].stage_group_id)!;
        themaGroupID = StageGroupTable.stage_thema_group_id;
        ThemaGroupTable = Tables.GetThemaGroupTable(themaGroupID);
    }

    /// <summary>A group is played in its order, unless it waives that.</summary>
    public override void SetSlotState()
    {
        var cleared = StageGroupTable.GetStageSceneIDs().Contains(ClearedStageID) ? ClearedStageID : 0;
        var next = cleared == 0 ? StageGroupTable.stage_1 : StageGroupTable.GetNextStageID(cleared);
        if (cleared >= StageID || next > StageID)
            SlotState = EStageState.Clear;
        else
            SlotState = next == StageID || StageGroupTable.next_check == 0 ? EStageState.AbleEnter : EStageState.Impossible;
        lockMark?.SetActive(SlotState == EStageState.Impossible);
        clearMark.SetActive(SlotState == EStageState.Clear);
    }

    /// <summary>The number takes the place of the difficulty.</summary>
    public void SetNumber(int inStageCount)
    {
        ShowNumber(inStageCount);
        ShowOnly(difficultyRoot, -1);
    }

    public override void SetStageRank(int inRank)
    {
        var hasStars = UGameStatices.UseStageClearType(StageID);
        rankRoot.SetActive(hasStars);
        noRankRoot.SetActive(!hasStars);
        ShowStars(rankSprite, starWidth, inRank);
    }

    /// <summary>Marks one row of a list, and makes room for its rewards.</summary>
    public static void Choose(IEnumerable<StageInfoBase> rows, StageInfoBase? chosen, Table table)
    {
        foreach (var row in rows)
            row.SetSelectMark(row == chosen);
        table.Reposition();
    }
}

/// <summary>A stage that is folded out below its category. Its rewards unroll downwards.</summary>
public abstract class FoldedStageRow : GroupStageRow
{
    public GroupCategory? parentSlot { get; set; }

    protected override string StageName => StageEnterTable!.GetStageNameGrade();
}

/// <summary>A group of stages that is open for a time: its picture, its name, and the time that is left.</summary>
public abstract class GroupCategory : StageInfoBase
{
    public SceneObject selectMark;
    public TextureWidget bgTexture;
    public Sprite countrySprite;
    public Label unitNameLabel,
        timeLeftLabel;

    public UTable_StageGroup StageGroupTable { get; private set; } = null!;

    protected UTable_Unit? Boss => Tables.GetUnitTable(StageGroupTable.GetStageBossUnitID(StageGroupTable.stage_1));

    /// <summary>Nothing when no time is shown.</summary>
    protected virtual double? SecondsLeft => null;

    protected void Show(int group)
    {
        StageGroupTable = Tables.GetStageGroupTable(group)!;
        SetThemaGroupTable();
        SetSelectMark(false);
        unitNameLabel.Text = Text(StageGroupTable.stage_ui_string);
        Boss?.SetUnitCountry(countrySprite, null);
        bgTexture.Picture = Tables.GetGameImgTable(StageGroupTable.stage_background)?.GetImgTexture();
        OnEnabled();
    }

    public override void OnEnabled()
    {
        if (StageGroupTable != null && Object.ActiveInHierarchy)
            RestartTask(nameof(TimeLeft));
    }

    protected IEnumerator TimeLeft()
    {
        timeLeftLabel.Text = "";
        while (SecondsLeft is { } seconds)
        {
            timeLeftLabel.Text = MakeTimeStrFromSeconds(Math.Max(0, seconds), true, true, true, true).TrimStart();
            if (seconds <= 0)
            {
                OnTimeOut();
                yield break;
            }
            yield return Wait.Seconds(1);
        }
    }

    protected virtual void OnTimeOut() { }

    public override void SetThemaGroupTable()
    {
        themaGroupID = StageGroupTable.stage_thema_group_id;
        ThemaGroupTable = Tables.GetThemaGroupTable(themaGroupID);
    }

    /// <summary>A category has neither a stage nor a state of its own.</summary>
    public override void SetStageAttributeTableList(int inIndex) { }

    public override void SetSlotState() { }

    public override void SetSelectMark(bool isSelect) => selectMark.SetActive(isSelect);
}

/// <summary>The stages of a group, folded out below its category while that is chosen.</summary>
public sealed class StageFold : UIBaseCtrl
{
    public Table table;
    public SceneObject preChildSlot;

    public List<FoldedStageRow> ChildSlotList { get; } = [];

    /// <summary>Hears of the chosen stage, and of none when the list folds.</summary>
    public Action<GroupStageRow?>? Chosen { get; set; }

    public void Fill(GroupCategory parent)
    {
        ChildSlotList.DestroyCells();
        foreach (var stage in parent.StageGroupTable.GetStageSceneIDs())
        {
            var row = ChildSlotList.AddSlot(table, preChildSlot);
            row.parentSlot = parent;
            row.MakeSlot(stage);
            row.SetStageRank(0);
            row.selectBtn.Clicked.Set(() => OnBtnChildSlot(row));
        }
    }

    public void Unfold(bool isOpen)
    {
        var folds = !isOpen && table.Object.ActiveSelf;
        table.Object.SetActive(isOpen);
        GroupStageRow.Choose(ChildSlotList, null, table);
        if (folds)
            Chosen?.Invoke(null);
    }

    public void OnBtnChildSlot(GroupStageRow child)
    {
        if (child.SlotState == StageInfoBase.EStageState.Impossible)
            return;
        GroupStageRow.Choose(ChildSlotList, child, table);
        Chosen?.Invoke(child);
    }
}
