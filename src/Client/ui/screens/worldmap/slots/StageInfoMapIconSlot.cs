using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap;

/// <summary>A theme's island on the map: whether it is open, and how many of its stars the player has.</summary>
public sealed class StageInfoMapIconSlot : StageInfoBase
{
    public const int INFINITI_TOWER_THEME_ID = UGameDefine.const_beginTowerTableID;

    const float ScrollStrength = 6;

    public NormalStageCtrl.DIFFICULTY_TYPE currentDifficulty;

    /// <summary>The realm's own name; a theme's name differs from layer to layer.</summary>
    public Label nameLabel;
    public TextureWidget islandTexture;

    /// <summary>Holds the island with its light and the ship; and the name plate with the marks beside it.</summary>
    public Widget islandRoot,
        plateRoot;

    /// <summary>Shown while the theme is open, and while it is closed.</summary>
    public SceneObject? mapIconRoot,
        disableMark;
    public SceneObject? commingSoonLockMark;
    public ClipPlayer? selectAnimation;
    public SceneObject? selectMark,
        rankAmountRoot;
    public Label? rankAmountLabel;

    public int Stars => Realms.StarsOf(rank => rank.StageGroupId == themaGroupID);

    /// <summary>Number and name of the stage to play next here; the last one when all are cleared.</summary>
    public string NextStageTitle
    {
        get
        {
            var position = StageAttributeTableList.FindIndex(row => !Progress.IsClearStage(row.stage_id));
            if (position < 0)
                position = StageAttributeTableList.Count - 1;
            return Tables.GetStageEnterTable(StageAttributeTableList.ElementAtOrDefault(position)?.stage_id ?? 0) is { } stage
                ? $"{StageListInSlot.NumberOf(themaGroupID, position)}  {Text(stage.ui_string)}"
                : "";
        }
    }

    public override void MakeSlot(object? inParam = null)
    {
        SetThemaGroupTable();
        SetStageAttributeTableList(0);
        var isOpen = IsOpenThema();
        disableMark?.SetActive(!isOpen);
        mapIconRoot?.SetActive(isOpen);
        rankAmountRoot?.SetActive(isOpen);
        lockMark?.SetActive(!isOpen);
        SetSelectMark(false);
        commingSoonLockMark?.SetActive(IsLockTheme());
    }

    public override void SetThemaGroupTable() => ThemaGroupTable = Tables.GetThemaGroupTable(themaGroupID);

    public override void SetStageAttributeTableList(int inIndex)
    {
        if (ThemaGroupTable is not { } theme)
            return;
        StageAttributeTableList.Clear();
        StageAttributeTableList.AddRange(
            theme.GetThemaGroupSceneIDs().Select(Tables.GetStageAttributeTable).OfType<UTable_StageAttribute>()
        );
        rankAmountLabel?.Text = $"{Stars} / {theme.rank_max_count}";
    }

    /// <summary>An icon has no state of its own; see <see cref="StageInfoBase.IsOpenThema"/>.</summary>
    public override void SetSlotState() { }

    public override REVERSE_STAGE_TYPE GetReverseStageType() =>
        Enum.IsDefined((REVERSE_STAGE_TYPE)themaGroupID) ? (REVERSE_STAGE_TYPE)themaGroupID : REVERSE_STAGE_TYPE.None;

    /// <summary>The game doesn't have this theme yet.</summary>
    public bool IsLockTheme() => themaGroupID != INFINITI_TOWER_THEME_ID && Tables.GetThemaGroupTable(themaGroupID) == null;

    public override void SetSelectMark(bool isSelect)
    {
        selectMark?.SetActive(isSelect);
        selectAnimation?.Object.SetActive(isSelect);
        if (isSelect)
            selectAnimation?.Play();
    }

    /// <param name="isLifted">The step shows this island itself.</param>
    public void SetBehindStep(bool isBehind, bool isLifted)
    {
        plateRoot.Object.SetActive(!isBehind);
        islandRoot.Object.SetActive(!isLifted);
    }

    /// <summary>To the left, beside the stage list.</summary>
    public void AdjustIcon() => ScrollTo(-0.2f);

    public void AdjustIconToCenter() => ScrollTo(-0.02f, farthest: 10);

    public void AdjustIconToPromiseTower() => ScrollTo(-0.1f);

    /// <param name="share">Of the view's width, from its middle.</param>
    void ScrollTo(float share, float farthest = float.MaxValue)
    {
        if (Hud.scrollView.Panel is not { } panel)
            return;
        var x = share * panel.ViewSize.X - panel.Transform.FromWorld(Transform.Position).X;
        SpringPanel.Begin(panel.Object, new Vector3(Math.Min(x, farthest), panel.Transform.LocalPosition.Y, 0), ScrollStrength);
    }
}
