using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap;

/// <summary>Whatever stands for a stage or a group of stages on the world map: a realm's icon, a category, a row of a list.</summary>
public abstract class StageInfoBase : UIBaseCtrl
{
    public enum EStageState
    {
        Impossible,
        AbleEnter,
        Clear,
    }

    /// <summary>The values are the ids of the themes on the map's back.</summary>
    public enum REVERSE_STAGE_TYPE
    {
        None = 0,
        Week = 1,
        Advent = 120000,
        Giant = 1000000,
        Event = 1100000,
    }

    public int themaGroupID;

    /// <summary>The screen that owns the slot binds it.</summary>
    public Button selectBtn;
    public Button[] goToStageRankBtns = [];
    public SceneObject? lockMark;

    public bool isSecretStage { get; protected set; }
    public bool isGiantStage { get; protected set; }
    public EStageState SlotState { get; protected set; }
    public UTable_ThemaGroup? ThemaGroupTable { get; protected set; }

    /// <summary>The stage of a row; nothing for icons and categories.</summary>
    public UTable_StageEnter? StageEnterTable { get; protected set; }

    /// <summary>An icon's stages, or a row's own.</summary>
    public List<UTable_StageAttribute> StageAttributeTableList { get; } = [];

    public int StageID => StageEnterTable?.id ?? 0;
    public int StaminaCost => UGameStatices.GetStageStaminaCount(themaGroupID, StageID, out _);

    public abstract void SetThemaGroupTable();

    public abstract void SetStageAttributeTableList(int inIndex);

    /// <param name="inParam">By the kind of slot: its parent, a stage's id, an open stage's record, or nothing.</param>
    public abstract void MakeSlot(object? inParam = null);

    public abstract void SetSlotState();

    /// <summary>Shows the slot as a group that opens next.</summary>
    public virtual void SetNextOpen() { }

    /// <param name="inRank">Stars, 0 to 3.</param>
    public virtual void SetStageRank(int inRank) { }

    public virtual void SetSelectMark(bool isSelect) { }

    public virtual REVERSE_STAGE_TYPE GetReverseStageType() => REVERSE_STAGE_TYPE.None;

    public virtual bool IsOpenThema() =>
        ThemaGroupTable is { } theme
        && (theme is { thema_open_groupid: 0, thema_open_stageid: 0 } || Progress.IsClearStage(theme.thema_open_stageid));

    /// <summary>The last cleared stage of the slot's group; 0 for none.</summary>
    protected int ClearedStageID => Progress.GetStageClearID(StageAttributeTableList[0].stage_group_id);

    /// <summary>Within a theme, the stage after the last cleared one can be entered.</summary>
    protected void SetStageIsAbleEnter()
    {
        var cleared = ClearedStageID;
        var next = ThemaGroupTable?.GetThisGroupNextStage(cleared) ?? -1;
        if (cleared == 0)
            SlotState = EStageState.Impossible;
        else if (cleared >= StageID || next == 0)
            SlotState = EStageState.Clear;
        else if (next <= StageID)
            SlotState = next == StageID ? EStageState.AbleEnter : EStageState.Impossible;
    }

    protected void BindRankButtons()
    {
        foreach (var button in goToStageRankBtns)
            button.Clicked.Set(OnBtnGoToStageRank);
    }

    public void OnBtnGoToStageRank() => Popups.OpenWindow(POPUP_TYPE.PlayerRank, this);
}
