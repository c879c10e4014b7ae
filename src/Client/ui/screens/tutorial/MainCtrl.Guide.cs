using System.Numerics;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Engine;

namespace Kestrin.Client.Tutorial;

/// <summary>The control that a row points at: its bright copy, and the box, hand and caption around it.</summary>
public sealed partial class MainCtrl
{
    /// <summary>A row's guide_box_type, less one.</summary>
    public enum EVENT_BTN_TYPE
    {
        Circle,
        Square,
        LongCircle,
        Rounding10px,
        Rounding25px,
        NoneBox,
        None,
    }

    /// <summary>Where the hand stands, as seen from the box, and to which side the caption runs.</summary>
    readonly record struct Pointing(Vector2 Side, float Turn, Pivot Caption);

    /// <summary>The row in which a hero is carried to the tag place.</summary>
    public const int CHAIN_HERO_REG = 12113;

    const string handAniTeamSetting = "TutoTeamSetting";

    /// <summary>Around a control whose row names no size.</summary>
    const int Margin = 8;

    /// <summary>The talk box would hide a control that reaches below this height; the screen reaches from -1 to 1.</summary>
    const float BehindTalk = -0.5f;

    static readonly Vector2 captionDistance = new(88, 85),
        plateMargin = new(24, 4);

    /// <summary>By guide_arrow_direction.</summary>
    static readonly Dictionary<int, Pointing> pointings = new()
    {
        [1] = new(-Vector2.UnitY, -180, Pivot.Left),
        [2] = new(Vector2.UnitY, 0, Pivot.Left),
        [3] = new(Vector2.UnitX, -90, Pivot.Left),
        [4] = new(-Vector2.UnitX, -270, Pivot.Right),
        [5] = new(-Vector2.UnitY, -180, Pivot.Right),
        [6] = new(Vector2.UnitY, 0, Pivot.Right),
    };

    // One for each form.
    public Button[] guideEventBtn;
    public Sprite[] guideEventBtnSprite;
    public SceneObject[] guideEventBtnArrow;
    public Label[] guideArrowMsgLabel;

    /// <summary>Keep the captions apart from the screen's own texts.</summary>
    public Sprite[] guideArrowMsgPlate;

    public SceneObject copyOriginalObjectZone;
    public ClipPlayer handAnimation;

    readonly List<(SceneObject Copy, SceneObject Original)> copyObjectList = [];
    EVENT_BTN_TYPE currentEventBtnType = EVENT_BTN_TYPE.None;
    Button? originalButton;
    Toggle? originalToggle;

    /// <summary>The real control.</summary>
    public SceneObject? Target { get; private set; }

    /// <summary>The box that is shown.</summary>
    public Button? Box => guideEventBtn.ElementAtOrDefault((int)currentEventBtnType);

    Vector2 TargetSize => Target?.Get<BoxCollider>()?.Size.AsVector2() ?? Vector2.Zero;

    // --- the copy ---

    void SetCurrentTutorialFlow()
    {
        Target = Row.HasTarget ? TutorialTargets.Find(Row.next_step_condition) : null;
        originalButton = Target?.Get<Button>();
        originalToggle = Target?.Get<Toggle>();
        if (Target == null)
            return;
        var copyObject =
            Row.id == CHAIN_HERO_REG && Target.Get<UIScrollUnitItem>() is { } cell ? CopyForCarrying(cell) : CopyOf(Target);
        copyObject.Transform.Position = Target.Transform.Position;
        copyObjectList.Add((copyObject, Target));
    }

    /// <summary>In a window of another shape the control stands elsewhere, and what points at it goes along.</summary>
    void FollowTarget()
    {
        if (!IsShowingStep || !Target.Lives())
            return;
        foreach (var (copy, original) in copyObjectList)
            copy.Transform.Position = original.Transform.Position;
        SetGuideBox();
    }

    /// <summary>The copy of a team's place also names the hero who stands there.</summary>
    SceneObject CopyOf(SceneObject target)
    {
        if (target.Get<UIUnitSlotButton>() is not { tutorialStatInfo: { } info } place)
            return Likeness.Make(target, copyOriginalObjectZone);
        var hero = Player.netPlayerData.CurrStageTeamData[place.slotType];
        info.SetCharacterStatByUID(hero);
        info.Object.SetActive(hero != 0);
        var copy = Likeness.Make(target, copyOriginalObjectZone);
        info.Object.SetActive(false);
        return copy;
    }

    /// <summary>This copy works: the player carries its hero to a copy of the tag place.</summary>
    SceneObject CopyForCarrying(UIScrollUnitItem cell)
    {
        var copy = World.Copy(cell, copyOriginalObjectZone);
        copy.Object.SetLayerBelow(copyOriginalObjectZone.Layer);
        World.Destroy(copy.Get<DragScroll>());
        if (cell.UnitData is { } hero)
            copy.SetScrollUnitItem(hero, null);
        World.Find<UIScrollUnitManage>()?.SetTutorialSlot(copy);
        handAnimation.Object.SetActive(true);
        handAnimation.Replay(handAniTeamSetting);
        if (World.Find<HeroManageCtrl>() is { } teams && teams.CoptyChainUnitTutorialSlot(copyOriginalObjectZone) is { } place)
            copyObjectList.Add((place, teams.tutorialChain));
        return copy.Object;
    }

    void HideCopies()
    {
        handAnimation.Object.SetActive(false);
        copyObjectList.ForEach(copied => copied.Copy.SetActive(false));
        copyObjectList.Clear();
    }

    // --- the box ---

    void HideAllEventBtn() => Array.ForEach(guideEventBtn, box => box.Object.SetActive(false));

    void SetGuideBox()
    {
        currentEventBtnType = Row.guide_box_type switch
        {
            0 => EVENT_BTN_TYPE.None,
            > 0 and <= (int)EVENT_BTN_TYPE.None => (EVENT_BTN_TYPE)(Row.guide_box_type - 1),
            _ => currentEventBtnType,
        };
        talkRoot.SetActive(Box == null || Row.HasTarget && !Forwards);
        var pointsLow = Target?.Get<Collider>()?.Bounds.Min.Y < BehindTalk;
        var place =
            Row.id == CHAIN_HERO_REG ? 2
            : pointsLow ? 1
            : 0;
        talkRoot.SetParent(talkPosition[place], keepWorld: false);
        if (Box is not { } box || Row.HasTarget && Target == null)
            return;
        box.Object.SetActive(true);
        SetGuideBoxSound(box);
        AdjustBtnSize();
        AdjustBtnPosition(box);
        AdjustBtnColliderSize(box);
        SetGuideArrowRotate();
        SetArrowMsg();
    }

    void SetGuideBoxSound(Button box)
    {
        var own = box.Object.GetOrAdd<ClickSound>();
        var original = Target?.Get<ClickSound>();
        own.Enabled = original != null;
        if (original == null)
            return;
        own.Clip = original.Clip;
        own.Trigger = original.Trigger;
        own.Volume = original.Volume;
        own.Pitch = original.Pitch;
    }

    void AdjustBtnSize()
    {
        var size =
            Row.guide_box_scale_x == 0 ? TargetSize + new Vector2(2 * Margin) : new(Row.guide_box_scale_x, Row.guide_box_scale_y);
        guideEventBtnSprite[(int)currentEventBtnType].Resize((int)size.X, (int)size.Y);
    }

    /// <summary>The row's place counts from the control, so that the box fits in windows of every shape.</summary>
    void AdjustBtnPosition(Button box)
    {
        if (Target == null)
            return;
        box.Transform.Position = Target.Transform.ToWorld(Target.Get<BoxCollider>()?.Center ?? Vector3.Zero);
        box.Transform.LocalPosition += new Vector3(Row.guide_box_position_x, Row.guide_box_position_y, 0);
    }

    void AdjustBtnColliderSize(Button box)
    {
        if (box.Get<BoxCollider>() is not { } area)
            return;
        // There the copy itself takes the touch.
        area.Enabled = Row.id != CHAIN_HERO_REG;
        area.Size = new Vector3(TargetSize, 0);
    }

    void SetGuideArrowRotate()
    {
        var arrow = guideEventBtnArrow[(int)currentEventBtnType];
        var pointing = pointings.GetValueOrDefault(Row.guide_arrow_direction);
        arrow.SetActive(Row.guide_arrow_direction != 0);
        arrow.Transform.LocalRotation = Angles.Turn(0, 0, pointing.Turn);
        arrow.Transform.LocalPosition = new Vector3(pointing.Side * TargetSize / 2, 0);
    }

    void SetArrowMsg()
    {
        var caption = guideArrowMsgLabel[(int)currentEventBtnType];
        caption.Object.SetActive(Row.guide_arrow_string != 0);
        caption.Text = Tables.GetGameStringTableText(Row.guide_arrow_string);
        if (pointings.TryGetValue(Row.guide_arrow_direction, out var pointing))
        {
            caption.Pivot = pointing.Caption;
            caption.Transform.LocalPosition = new Vector3(pointing.Side * (TargetSize / 2 + captionDistance), 0);
        }
        var plate = guideArrowMsgPlate[(int)currentEventBtnType];
        plate.Size = caption.Size + plateMargin;
        plate.Transform.LocalPosition = new Vector3(
            (caption.Rect.X + caption.Rect.Z) / 2,
            (caption.Rect.Y + caption.Rect.W) / 2,
            0
        );
    }
}
