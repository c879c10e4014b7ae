using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// The part of a skill's icon that takes touches, one at a time among all slots. It only tells what the finger did; the HUD decides
/// what that means.
/// </summary>
public class UISlot_Skill : InputContainer
{
    public EventList event_PressDown = new(),
        event_PressUP = new(),
        event_Click = new(),
        event_DragOut = new();

    bool mPressed;

    /// <summary>From the press until the finger first leaves the skill buttons.</summary>
    bool mOnceDragOut;
    int mTouchID;

    /// <summary>The slot whose press or click is being handled.</summary>
    public static UISlot_Skill? current
    {
        get => field.Alive();
        set;
    }

    /// <summary>Set and cleared together with <see cref="current"/>.</summary>
    public static UISlot_Skill? lastOver
    {
        get => field.Alive();
        set;
    }

    /// <summary>Where on the screen the finger was dragged last.</summary>
    public static Vector2 draggingPosition { get; set; }

    public ETeamSlotType teamSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;
    public ESkillEnumType skillEnumType { get; private set; } = ESkillEnumType.None;
    public ESpawnActorType spawnActorType { get; private set; } = ESpawnActorType.Spawn_LocalRemote;
    public BoxCollider? MyCollider { get; protected set; }
    public Vector2 mStartPos { get; private set; }

    /// <summary>Off: it still fires its events, but the HUD only explains the skill.</summary>
    public bool IsEnable { get; set; } = true;

    public void OnPostAwake(ETeamSlotType inTeamSlotType, ESkillEnumType inSkillEnumType, ESpawnActorType inSpawnActorType)
    {
        MyCollider = Get<BoxCollider>();
        teamSlotType = inTeamSlotType;
        skillEnumType = inSkillEnumType;
        spawnActorType = inSpawnActorType;
    }

    /// <summary>Makes it the button of a hero's skill. In a versus battle heroes choose their skills themselves.</summary>
    public void BindToHUD()
    {
        if (UGameplayInfo.instance is not { gameplayHUD: { } hud } battle)
            return;
        event_PressDown.Set(() => hud.OnRemoteCTRL_PressDOWN(false));
        event_PressUP.Set(() => hud.OnRemoteCTRL_PressUP(null));
        if (!battle.Kind.HasSkillsByHand)
            return;
        event_Click.Set(hud.OnRemoteCTRL_ClickSkill);
        event_DragOut.Set(hud.OnRemoteCTRL_DragOutSkill);
    }

    public static bool IsDraggedOver(Collider? area, Camera? camera) =>
        area.Lives() && camera.Lives() && area.Raycast(camera.ScreenRay(draggingPosition), out _);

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
            current = lastOver = this;
            UIRemoteSkillHUD_Tooltip.instance?.pressSkillSlot = this;
            event_PressDown.Fire();
        }
        else if (!pressed && mPressed && touch.Id == mTouchID)
        {
            mPressed = false;
            event_PressUP.Fire();
            current = lastOver = null;
        }
    }

    public override void OnDrag(Vector2 delta)
    {
        if (current != this || UICamera.CurrentTouch is not { } touch || touch.Id != mTouchID)
            return;
        draggingPosition = touch.Position;
        if (!mOnceDragOut || IsDraggedOver(UIRemoteSkillHUD_Tooltip.instanceCollider, UICamera.CurrentCamera?.Camera))
            return;
        event_DragOut.Fire();
        mOnceDragOut = false;
    }

    public override void OnClick()
    {
        if (IsAnotherInUse || UIRemoteSkillHUD_Tooltip.instance is { IsShowTooltip: true } || !mOnceDragOut)
            return;
        current = lastOver = this;
        event_Click.Fire();
        current = lastOver = null;
    }

    public override void OnDestroyed()
    {
        current = lastOver = null;
        MyCollider = null;
        event_PressDown.Clear();
        event_PressUP.Clear();
        event_Click.Clear();
        event_DragOut.Clear();
    }
}
