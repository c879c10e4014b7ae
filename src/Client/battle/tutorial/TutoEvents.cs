using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Runs one step of a battle's tutorial, and ends it when the player has acted.</summary>
public abstract class ITutoEvent
{
    SceneObject? copySkillIcon;

    protected static UIGTutoMgr Manager =>
        UIGTutoMgr.Instance ?? throw new InvalidOperationException("A tutorial's step runs outside its battle");

    public virtual void Reset() { }

    public virtual void StartEvent() { }

    public virtual void EndEvent() { }

    /// <summary>In every frame of the step.</summary>
    public virtual void Process() { }

    /// <summary>Into the manager's box, where it stays bright above the blind.</summary>
    public virtual void CopySkillIcon(SceneObject target)
    {
        if (Manager.tutoArrow.GetActiveArrow()?.Parent is { } box)
            copySkillIcon = Likeness.Make(target, box);
    }

    /// <summary>Beside a copy of the box, with which it is cleared.</summary>
    public virtual void CopySkillIcon(SceneObject target, SceneObject attachParent)
    {
        if (attachParent.Parent is { } point)
            Manager.copyArrowList.Add(Likeness.Make(target, point));
    }

    public virtual void CopySkillIconDelete() => copySkillIcon.Alive()?.SetActive(false);
}

/// <summary>Ends when the stick has been held for long enough; the party then walks by itself.</summary>
public sealed class TMoveCheckEvent : ITutoEvent
{
    /// <summary>Real milliseconds.</summary>
    public long checkTime = 1500;
    long duriation;
    double? heldSince;

    long Held => heldSince is { } since ? (long)((Clock.RealTime - since) * 1000) : 0;

    public override void Reset()
    {
        duriation = 0;
        heldSince = null;
    }

    public override void StartEvent()
    {
        Reset();
        UIGTutoMgr.HoldBattle(false);
    }

    public void TimerTrigger(bool isHeld)
    {
        if (isHeld)
        {
            heldSince ??= Clock.RealTime;
            return;
        }
        duriation += Held;
        heldSince = null;
    }

    public override void Process()
    {
        if (duriation >= checkTime || Held >= checkTime)
            EndEvent();
    }

    public override void EndEvent()
    {
        Reset();
        UIGTutoMgr.HoldBattle(true);
        UGameplayInfo.instance?.SetChangeAutoType(EBattleGameAutoType.SemiAuto, isForce: true);
        Manager.NextStep();
    }
}

/// <summary>A waiting hero joins the party, and a frame later its buttons rise.</summary>
public sealed class TPawnJoinEvent : ITutoEvent
{
    enum Step
    {
        Idle,
        Join,
        Rest,
        ShowSkills,
        End,
    }

    Step state;

    public override void StartEvent() => state = Step.Join;

    public override void Process()
    {
        var battle = UGameplayInfo.instance as UGameplayInfo_Tutorial;
        switch (state)
        {
            case Step.Join:
                battle?.JoinPawnSpawn();
                state = Step.ShowSkills;
                break;
            case Step.ShowSkills:
                battle?.SkillSlotUp();
                state = Step.Rest;
                break;
            case Step.Rest:
                state = Step.End;
                break;
            case Step.End:
                state = Step.Idle;
                EndEvent();
                break;
        }
    }

    public override void EndEvent() => Manager.NextStep();
}

/// <summary>Takes the touches of a guide's box, one box at a time, and reports them as a skill's button would.</summary>
public sealed class TButtonEventListner : InputContainer
{
    public EventList event_PressDown = new(),
        event_PressUP = new(),
        event_Click = new(),
        event_DragOut = new();

    bool mPressed;
    int mTouchID;

    /// <summary>The one whose press or click is being handled.</summary>
    public static TButtonEventListner? current
    {
        get => field.Alive();
        private set;
    }
    public static TButtonEventListner? lastOver => current;
    public static Vector2 draggingPosition { get; private set; }

    /// <summary>The finger has yet to leave the skill buttons.</summary>
    public bool mOnceDragOut { get; set; }
    public Vector2 mStartPos { get; private set; }

    bool IsAnotherInUse => current != null && current != this;

    public override void OnPress(bool pressed)
    {
        if (!Enabled || UICamera.CurrentTouch is not { } touch || IsAnotherInUse)
            return;
        if (pressed && !mPressed)
        {
            mPressed = mOnceDragOut = true;
            mTouchID = touch.Id;
            mStartPos = touch.Position;
            current = this;
            event_PressDown.Fire();
        }
        else if (!pressed && mPressed && touch.Id == mTouchID)
        {
            mPressed = false;
            event_PressUP.Fire();
            current = null;
        }
    }

    public override void OnClick()
    {
        if (IsAnotherInUse)
            return;
        current = this;
        event_Click.Fire();
        current = null;
    }

    public override void OnDrag(Vector2 delta)
    {
        if (current != this || UICamera.CurrentTouch is not { } touch)
            return;
        UISlot_Skill.draggingPosition = draggingPosition = touch.Position;
        if (
            !mOnceDragOut || UISlot_Skill.IsDraggedOver(UIRemoteSkillHUD_Tooltip.instanceCollider, UICamera.CurrentCamera?.Camera)
        )
            return;
        event_DragOut.Fire();
        mOnceDragOut = false;
    }

    /// <summary>A hidden box isn't told of the release, and would keep all others from being pressed.</summary>
    public override void OnDisabled()
    {
        mPressed = false;
        if (current == this)
            current = null;
    }

    public void Clear()
    {
        event_PressDown.Clear();
        event_PressUP.Clear();
        event_Click.Clear();
        event_DragOut.Clear();
    }

    public override void OnDestroyed() => Clear();
}
