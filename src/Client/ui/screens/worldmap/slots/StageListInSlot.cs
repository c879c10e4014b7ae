using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap;

/// <summary>A row in the stage list of a theme.</summary>
public abstract class ThemeStageRow : StageRow
{
    /// <summary>The theme's icon, until the row has its stage.</summary>
    protected StageInfoBase? selectStageInfoBase { get; private set; }

    /// <summary>The row's position in the theme, from 0.</summary>
    public int stageCount { get; private set; }

    public override void MakeSlot(object? inParam = null)
    {
        selectStageInfoBase = (StageInfoBase?)inParam;
        SetThemaGroupTable();
        SetSelectMark(false);
        lockMark?.SetActive(false);
        BindRankButtons();
    }

    public override void SetThemaGroupTable()
    {
        themaGroupID = selectStageInfoBase!.themaGroupID;
        ThemaGroupTable = selectStageInfoBase.ThemaGroupTable;
    }

    public override void SetStageAttributeTableList(int inIndex)
    {
        stageCount = inIndex;
        StageAttributeTableList.Clear();
        StageAttributeTableList.Add(selectStageInfoBase!.StageAttributeTableList[inIndex]);
        ShowStage(Tables.GetStageEnterTable(StageAttributeTableList[0].stage_id)!);
        ShowNumber(stageCount + 1);
        SetSlotState();
        lockMark?.SetActive(SlotState == EStageState.Impossible);
        ShowDetails();
        selectStageInfoBase = null;
    }

    /// <summary>What only this kind of row shows; the state is known by now.</summary>
    protected abstract void ShowDetails();
}

/// <summary>A stage of a realm, with its stars and its cost.</summary>
public sealed class StageListInSlot : ThemeStageRow
{
    public SceneObject rankRoot;

    /// <summary>Repeats a star; its width says how often.</summary>
    public Sprite rankSprite;
    public int starWidth = 126;
    public Label staminaLabel;

    /// <summary>"2 - 5" for the fifth stage of the second realm.</summary>
    public string Number => NumberOf(themaGroupID, stageCount);

    public static string NumberOf(int theme, int position) => $"{theme / NormalStageCtrl.RealmStep} - {position + 1}";

    /// <summary>All stages of a theme cost what its first one does.</summary>
    protected override void ShowDetails() =>
        staminaLabel.Text =
            $"{UGameStatices.GetStageStaminaCount(themaGroupID, selectStageInfoBase!.StageAttributeTableList[0].stage_id, out _)}";

    public override void SetSlotState()
    {
        var opener = ThemaGroupTable?.thema_open_stageid ?? 0;
        if (Progress.IsClearStage(StageID))
            SlotState = EStageState.Clear;
        else if (stageCount == 0 && (opener == 0 || Progress.IsClearStage(opener)))
            SlotState = EStageState.AbleEnter;
        else
            SetStageIsAbleEnter();
    }

    public override void SetStageRank(int inRank)
    {
        rankRoot.SetActive(UGameStatices.UseStageClearType(StageID));
        ShowStars(rankSprite, starWidth, inRank);
    }
}

/// <summary>A giant's stage: no stars and no cost, but a mark when it is cleared.</summary>
public sealed class GiantStageListInSlot : ThemeStageRow
{
    public SceneObject clearMark;

    protected override void ShowDetails() => clearMark.SetActive(SlotState == EStageState.Clear);

    public override void SetSlotState()
    {
        if (ClearedStageID == 0 && stageCount == 0)
            SlotState = EStageState.AbleEnter;
        else
            SetStageIsAbleEnter();
    }
}
