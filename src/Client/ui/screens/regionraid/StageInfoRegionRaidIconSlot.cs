/*
 * Draws a raid boss's island and moves the map for it. MakeSlot loads the tables and picks one of
 * three looks from IsLockMark and IsOpenThema. Opening the lobby calls AdjustIcon, whose task
 * zooms the map while touches are blocked and then fades in the ranking's menu; closing calls
 * ResetIconPosition, which stops the task and restores scale and height. The moves act on the
 * panel of the scroll view above the icon, and without one the map stays still.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap;

/// <summary>A raid boss's island: coming, out of season or open. It moves the map when its lobby opens and closes.</summary>
public sealed class StageInfoRegionRaidIconSlot : StageInfoBase
{
    const float ZoomStrength = 5.5f,
        MoveStrength = 5;

    /// <summary>How far from the middle the icon rests, as a share of the view's width.</summary>
    const float RestingOffset = 0.02f;

    /// <summary>Where the zoom takes the icon, as shares of the view.</summary>
    public float offsetWidth = -0.185f,
        offsetHeight = 0.05f;
    /// <summary>
    /// The map's scale at the end of the zoom, on all axes.
    /// </summary>
    public float scalePower = 1.3f;
    public int stageEnterTableID;
    public SceneObject disableIconRoot,
        seaonOffIcon,
        commingSoonIcon,
        mapIconRoot;
    public Label nameLabel;
    public TextureWidget portrait;

    /// <summary>
    /// True while this icon blocks touches, which lasts as long as the zoom.
    /// </summary>
    public bool isEnableAdjectIconPlay { get; private set; }

    Panel? ClippingPanel => Above<ScrollView>()?.Panel;

    public override void SetThemaGroupTable()
    {
        // Both ids are needed; if either is 0, the tables stay as they were.
        if (stageEnterTableID == 0 || themaGroupID == 0)
            return;
        StageEnterTable = Tables.GetStageEnterTable(stageEnterTableID);
        ThemaGroupTable = Tables.GetThemaGroupTable(themaGroupID);
    }

    public override void SetStageAttributeTableList(int inIndex) { }

    public override void SetSlotState() { }

    public override void MakeSlot(object? inParam = null)
    {
        // Comes first, because IsOpenThema below needs the stage table.
        SetThemaGroupTable();
        var isLocked = IsLockMark();
        var isOpen = !isLocked && IsOpenThema();
        mapIconRoot.SetActive(isOpen);
        disableIconRoot.SetActive(!isOpen);
        commingSoonIcon.SetActive(isLocked);
        seaonOffIcon.SetActive(!isLocked);
        nameLabel.Text = StageEnterTable is { } stage ? Text(stage.boss_ui_string) : "?";
        if (Tables.GetMonsterTable(StageEnterTable?.boss_mon_id ?? 0) is { } boss)
            portrait.Picture = UGameStatices.GetUnitTexture(boss.unit_id, 0);
    }

    /// <summary>
    /// A boss without a schedule row counts as locked, just like one whose row isn't in play.
    /// </summary>
    public bool IsLockMark() => Tables.GetRegionRaidBossScheduleTableToStageID(StageID) is not { isPlayOn: true };

    public override bool IsOpenThema() =>
        StageEnterTable != null && !Map.IsRegionRaidCalculateTime && Map.RegionRaidWorldMapInfo?.OpenDragon.Id == StageID;

    /// <summary>Zooms the map onto the icon, then shows the lobby's ranking.</summary>
    public void AdjustIcon()
    {
        BlockTouches(true);
        RestartTask(nameof(Cor_AdjustIcon));
    }

    IEnumerator Cor_AdjustIcon()
    {
        var ranking = Map.RegionRaidWorld?.lobby.rankingInfoCtrl;
        if (ClippingPanel is not { } panel)
        {
            // Without a scroll view there is nothing to zoom, so the menu is brought in at once
            // and touches are freed.
            ranking?.SetFadeInMenu(isForced: true);
            BlockTouches(false);
            yield break;
        }
        // With the default offsets, a view of 1000 by 600 and the icon at (400, 50), the goal is
        // (185, 30) - (400, 50) = (-215, -20).
        var goal = new Vector3(-panel.ViewSize.X * offsetWidth, panel.ViewSize.Y * offsetHeight, 0) - PlaceIn(panel);
        var spring = SpringPanel.Begin(panel.Object, goal, ZoomStrength);
        var from = panel.Transform.LocalScale;
        for (var time = 0f; time < 1; )
        {
            yield return null;
            // Capped at 1, so that the last step lands exactly on scalePower. Frames of 0.4 give
            // 0.4, 0.8 and 1, and scales of 1.12, 1.24 and 1.3 from a start of 1.
            time = Math.Min(1, time + (float)Clock.Delta);
            panel.Transform.LocalScale = Vector3.Lerp(from, new(scalePower), time);
        }
        ranking?.SetFadeInMenu(isForced: false);
        // The spring may not have arrived yet. It is stopped and the rest is scrolled in one go:
        // with the goal at -215 and the panel at -210, by -5.
        spring.Enabled = false;
        var rest = goal - panel.Transform.LocalPosition;
        panel.Scroll(new(rest.X, rest.Y));
        BlockTouches(false);
    }

    public void ResetIconPosition()
    {
        StopTask(nameof(Cor_AdjustIcon));
        // The stopped task can't reach its own release, so touches are freed here.
        BlockTouches(false);
        if (ClippingPanel is not { } panel)
            return;
        panel.Transform.LocalScale = Vector3.One;
        // The map scrolls only sideways, so a spring that is cut short must not leave it at another height.
        panel.Scroll(new(0, -panel.Transform.LocalPosition.Y));
        MoveTo(-RestingOffset);
    }

    public void AdjustCenterIcon() => MoveTo(RestingOffset);

    void MoveTo(float share)
    {
        // Moves the map sideways. In a view 1000 wide with the icon at 400, a share of -0.02 gives
        // -20 - 400 = -420, and 0.02 gives -380.
        if (ClippingPanel is { } panel)
            SpringPanel.Begin(panel.Object, new(share * panel.ViewSize.X - PlaceIn(panel).X, 0, 0), MoveStrength);
    }

    Vector3 PlaceIn(Panel panel) => panel.Transform.FromWorld(Transform.Position);

    void BlockTouches(bool isBlocked)
    {
        // Passes on changes only, so repeated calls send nothing, and an icon that isn't blocking
        // doesn't lift a block set elsewhere.
        if (isEnableAdjectIconPlay != isBlocked)
            UISystemDialog.SetNoTouch(isBlocked);
        isEnableAdjectIconPlay = isBlocked;
    }

    /// <summary>
    /// Frees touches if the icon is disabled in the middle of its zoom.
    /// </summary>
    public override void OnDisabled() => BlockTouches(false);
}
