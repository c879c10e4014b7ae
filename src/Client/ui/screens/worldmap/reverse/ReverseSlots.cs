using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;

namespace Kestrin.Client.WorldMap;

/// <summary>A group of the map's back that is open, or opens next.</summary>
public class ReverseStageCategorySlot : GroupCategory
{
    public Label clearCountLabel;

    public OpenWeekStageData StageData { get; private set; } = null!;
    public StageLimitedType limitedType { get; private set; }

    public bool IsUsedUp => limitedType != StageLimitedType.Infinity && StageData.useClearCount >= StageData.maxClearCount;
    public string ClearCount => $"{Text(TextKey.ClearCount)} ({StageData.useClearCount}/{StageData.maxClearCount})";

    /// <summary>Until the group closes, or until it opens.</summary>
    protected override double? SecondsLeft
    {
        get
        {
            if (!StageData.isShowDataTime)
                return null;
            var now = Player.GetNowTime();
            return ((StageData.StartTime > now ? StageData.StartTime : StageData.endTime) - now).TotalSeconds;
        }
    }

    /// <param name="inParam">The group's record.</param>
    public override void MakeSlot(object? inParam = null)
    {
        StageData = (OpenWeekStageData)inParam!;
        limitedType = StageData.GetStageLimitedType(Progress.openWeekStageDatas);
        isGiantStage = StageData.stageType == eStageType.Gigant;
        Show(StageData.openStageGroupID);
        clearCountLabel.Text = limitedType == StageLimitedType.Single ? ClearCount : "";
    }

    public override void SetNextOpen() => clearCountLabel.Text = Text(TextKey.Next_Descended_Hero);
}

/// <summary>A category that is named after its boss and shows no time. Only advent stages show their clears.</summary>
public sealed class WeeklyCategotySlot : ReverseStageCategorySlot
{
    protected override double? SecondsLeft => null;

    public override void MakeSlot(object? inParam = null)
    {
        base.MakeSlot(inParam);
        unitNameLabel.Text = Boss?.GetUnitName() ?? "";
        clearCountLabel.Text = StageData.openThemaID == (int)REVERSE_STAGE_TYPE.Advent ? ClearCount : "";
    }
}

/// <summary>One category for all giants.</summary>
public sealed class GiantCategorySlot : GroupCategory
{
    public override void MakeSlot(object? inParam = null)
    {
        isGiantStage = true;
        SetSelectMark(false);
        bgTexture.Picture = Tables.GetGameImgTable(UGameDefine.giantStageBG)?.GetImgTexture();
    }
}

/// <summary>A daily, event or advent stage.</summary>
public sealed class WeeklySlot : GroupStageRow
{
    protected override int BossUnit => StageGroupTable.GetStageBossUnitID(StageID);
    protected override string StageName => StageEnterTable!.GetStageNameGrade();
}

/// <summary>A giant's stage.</summary>
public sealed class GiantSlot : GroupStageRow;

/// <summary>A stage below a <see cref="WeeklyStageListInSlot"/>.</summary>
public sealed class WeeklyStageListInSlotChildSlot : FoldedStageRow
{
    protected override int BossUnit => StageGroupTable.GetStageBossUnitID(StageID);
}

/// <summary>A category with its stages folded out below it.</summary>
public sealed class WeeklyStageListInSlot : ReverseStageCategorySlot
{
    public StageFold fold;

    public override void MakeSlot(object? inParam = null)
    {
        base.MakeSlot(inParam);
        bgTexture.Picture = Boss?.GetUnitIconTexture();
        fold.Fill(this);
        fold.Chosen = row => World.Find<ReverseStageIntermissionSelectStageCtrl>()?.SetStageSlot(row);
    }

    public void SetStageNumber(int inIndex) => clearCountLabel.Text = $"{Text(TextKey.Stage)} - {inIndex}";

    public override void SetSelectMark(bool isSelect)
    {
        base.SetSelectMark(isSelect);
        fold.Unfold(isSelect);
    }

    /// <summary>Chooses the stage that is to be played next, once the list has unfolded.</summary>
    public IEnumerator SelectCurrentSlot()
    {
        yield return Wait.Seconds(0.25);
        if (fold.ChildSlotList.Find(row => row.SlotState == EStageState.AbleEnter) is { } next)
            fold.OnBtnChildSlot(next);
    }
}
