using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Teaches one skill: the touches on the guide's box are played on its real button, and all other buttons are off.</summary>
public abstract class TSkillEvent : ITutoEvent
{
    /// <summary>After so many drags that reach nobody the next one counts: not every hero can reach a monster from where it stands.</summary>
    const int MostMisses = 3;

    protected const string CaptionName = "HelpMsgCircle";

    int misses;

    /// <summary>Two for each hero, from the leader on: the main skill, then the sub skill.</summary>
    protected int skillIndex { get; set; }
    protected UISlot_Skill? skillSlot { get; set; }
    protected ETeamSlotType hudSlotType => (ETeamSlotType)(skillIndex / 2);
    public bool HasHero => UGameplayInfo.instance?.GetLocalRemotePawn(hudSlotType) != null;

    protected static UGameplayHUD? Hud => UGameplayInfo.instance?.gameplayHUD;

    /// <summary>The button with its picture and marks.</summary>
    protected SceneObject? Icon => skillSlot?.Object.Parent;

    public virtual void SetComponent(int index)
    {
        skillIndex = index;
        misses = 0;
        EnableSlots(false);
        TakeSlot();
        if (Icon is { } icon)
            CopySkillIcon(icon);
    }

    protected void TakeSlot()
    {
        skillSlot = HasHero ? Hud?.GetLocalPlayerSkillHUD(hudSlotType)?.GetSkillSlot((ESkillEnumType)(skillIndex % 2)) : null;
        skillSlot?.IsEnable = true;
    }

    protected static void EnableSlots(bool isEnabled)
    {
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot < ETeamSlotType.TeamSlot_TagForLeader; slot++)
            Hud?.GetLocalPlayerSkillHUD(slot)?.SetEnableSlots(isEnabled);
    }

    protected void MakeCurrent() => UISlot_Skill.current = UISlot_Skill.lastOver = skillSlot;

    public static void ClearCurrent() => UISlot_Skill.current = UISlot_Skill.lastOver = null;

    public static void CancelAim() => UGameplayInfo.instance?.draggableSkill.Alive()?.OnFinishDraggableDecal(true);

    public void Listen(TutoArrow box) => box.SetCallback(OnClick, OnPressUP, OnPressDawn, OnDragOut);

    public virtual void OnClick() { }

    protected void UseByTap()
    {
        MakeCurrent();
        Hud?.OnRemoteCTRL_ClickSkill();
        ClearCurrent();
        EndEvent();
    }

    public void OnPressDawn()
    {
        MakeCurrent();
        Hud?.OnRemoteCTRL_PressDOWN(true);
    }

    public virtual void OnDragOut() => Hud?.OnRemoteCTRL_DragOutSkill();

    public virtual void OnPressUP()
    {
        if (TButtonEventListner.current is not { } listener)
            return;
        var wasDragged = !listener.mOnceDragOut;
        if (CheckInBound() || wasDragged && ++misses > MostMisses)
        {
            Hud?.OnRemoteCTRL_PressUP(null);
            ClearCurrent();
            EndEvent();
            return;
        }
        CancelAim();
        ClearCurrent();
        listener.mOnceDragOut = true;
        Reset();
    }

    /// <summary>A skill for the party counts wherever it is let go.</summary>
    static bool CheckInBound() => UGameplayInfo.instance?.draggableSkill is { InBoundMonster: > 0 } or ADraggableSkill_Buf;

    public override void EndEvent()
    {
        EnableSlots(true);
        HideHint();
        CopySkillIconDelete();
        Manager.NextStep();
    }

    /// <summary>Takes back what the step has shown beside the box.</summary>
    protected virtual void HideHint() => Manager.dragAni.SetActive(false);

    /// <summary>A box of its own over the skill's button, for steps that offer several skills.</summary>
    protected TutoArrow CopyArrow(UTable_TutorialFlow row)
    {
        var copy = World.Copy(Manager.tutoArrow, Manager.unitSkillPoint[skillIndex]);
        copy.Get<UIAdjustTopAndBottomAnchor>()?.Enabled = false;
        copy.Transform.LocalPosition = Vector3.Zero;
        copy.Object.SetActive(true);
        copy.Reset();
        copy.SetArrow(row);
        Manager.copyArrowList.Add(copy.Object);
        foreach (var box in copy.objRoot)
        {
            box.Transform.LocalPosition = Vector3.Zero;
            box.FindBelow(CaptionName)?.SetActive(false);
        }
        Listen(copy);
        if (Icon is { } icon)
            CopySkillIcon(icon, copy.Object);
        return copy;
    }

    /// <summary>Hides a part of the manager's box, and gives it back for showing it again.</summary>
    protected static SceneObject? HideInBox(string name)
    {
        var part = Manager.tutoArrow.ShownBox.FindBelow(name);
        part?.SetActive(false);
        return part;
    }
}

public sealed class TSkillClickEvent : TSkillEvent
{
    const string BreakPanel = "Panel (D21 WeakBeakDirecter)";

    /// <summary>What shows a monster's weak moment comes above the blind.</summary>
    public override void StartEvent() => World.Find(BreakPanel)?.SetLayerBelow(Layers.Named(UGameStatices.CONST_LAYER_Tutorial));

    public override void OnClick()
    {
        if (TButtonEventListner.current != null)
            UseByTap();
    }

    protected override void HideHint() => World.Find(BreakPanel)?.SetLayerBelow(Layers.Named("UI"));
}

/// <summary>Ends with a drag that is let go on monsters.</summary>
public class TSkillDragEvent : TSkillEvent;

/// <summary>A tap will do as well.</summary>
public sealed class TSkillUse : TSkillDragEvent
{
    public override void OnClick() => UseByTap();
}

public sealed class TSkillDragBothSidesEvent : TSkillEvent
{
    protected override void HideHint() => Manager.dragSkillBothSidesAnimation.SetActive(false);
}

/// <summary>A drag that ends on its own button is cancelled.</summary>
public sealed class TSkillDragCancelEvent : TSkillEvent
{
    SceneObject? guideBox,
        guideArrow;

    public override void StartEvent()
    {
        guideBox = HideInBox(CaptionName);
        guideArrow = HideInBox("Arrow");
    }

    public override void OnPressUP()
    {
        if (TButtonEventListner.current != null)
            Hud?.OnRemoteCTRL_PressUP(CheckSkillDragCancel);
    }

    public void CheckSkillDragCancel(bool result)
    {
        ClearCurrent();
        TButtonEventListner.current?.mOnceDragOut = true;
        if (result)
            EndEvent();
    }

    protected override void HideHint()
    {
        Manager.dragSkillCancelAnimation.SetActive(false);
        guideBox?.SetActive(true);
        guideArrow?.SetActive(true);
    }
}

/// <summary>One for each skill of the party; the first that is used ends the step.</summary>
public sealed class TAllUnitSkillEvent : TSkillEvent
{
    UTable_TutorialFlow? flowTable;

    public void MakeArrow(int index, UTable_TutorialFlow row)
    {
        flowTable = row;
        skillIndex = index;
        TakeSlot();
    }

    public override void StartEvent()
    {
        if (flowTable != null && skillSlot != null)
            CopyArrow(flowTable);
    }

    public override void OnClick()
    {
        if (TButtonEventListner.current != null)
            UseByTap();
    }

    protected override void HideHint()
    {
        Manager.ClearCopyArrow();
        base.HideHint();
    }
}

/// <summary>A hand shows the drag until the player takes over, and again after a miss.</summary>
public abstract class TShownDragEvent : TSkillEvent
{
    bool isDragStarted;

    protected abstract void StopHand();

    public override void OnDragOut()
    {
        StopHand();
        CancelAim();
        base.OnDragOut();
        isDragStarted = true;
    }

    public override void OnPressUP()
    {
        if (!isDragStarted || TButtonEventListner.current == null)
            return;
        isDragStarted = false;
        base.OnPressUP();
    }

    /// <summary>Aiming begins without a touch.</summary>
    protected void AimByHand()
    {
        MakeCurrent();
        Hud?.OnRemoteCTRL_DragOutSkill();
    }
}

public sealed class TVirtualDragSkillEvent : TShownDragEvent
{
    SceneObject? guideBox;

    public override void SetComponent(int index)
    {
        base.SetComponent(index);
        AimByHand();
    }

    public override void StartEvent()
    {
        Manager.VirtualDragStart();
        guideBox = HideInBox(CaptionName);
    }

    public override void Reset()
    {
        StartEvent();
        AimByHand();
    }

    protected override void StopHand() => Manager.StopVirtualDrag();

    protected override void HideHint()
    {
        base.HideHint();
        guideBox?.SetActive(true);
    }
}

/// <summary>One of two skills that are shown in turn.</summary>
public sealed class TVirtualDragSkillBothEvent : TShownDragEvent
{
    const string ArrowName = "bothSideArrow_";
    const int BoxSize = 156;

    TutoArrow? copyArrow;

    public override void SetComponent(int index) => skillIndex = index;

    /// <param name="selectToggle">This handler's side, 0 or 1.</param>
    public void SelectEvent(int selectToggle)
    {
        CancelAim();
        EnableSlots(false);
        TakeSlot();
        copyArrow ??= MakeArrow();
        World.Find(selectToggle == 1 ? $"{ArrowName}1" : $"{ArrowName}2")?.SetActive(false);
        copyArrow.Object.SetActive(true);
        AimByHand();
    }

    TutoArrow MakeArrow()
    {
        var row = new UTable_TutorialFlow
        {
            guide_box_type = TutoArrow.WideRoundedBox,
            guide_box_scale_x = BoxSize,
            guide_box_scale_y = BoxSize,
        };
        var copy = CopyArrow(row);
        copy.Name = $"{ArrowName}{skillIndex}";
        return copy;
    }

    public override void Reset()
    {
        Manager.StartToggleBothSideVirtualDragAni();
        MakeCurrent();
    }

    protected override void StopHand() => Manager.StopToggleBothSideVirtualDragAni();

    protected override void HideHint()
    {
        Manager.ClearCopyArrow();
        Manager.dragSkillBothSidesAnimation.SetActive(false);
    }
}
