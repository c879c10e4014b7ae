using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Counts how long a skill button is held. Its collider covers all these buttons: a finger that leaves it begins to aim.</summary>
public sealed class UIRemoteSkillHUD_Tooltip : Component
{
    const float NoDelay = -1;

    /// <summary>In real seconds, since holding a button slows the battle.</summary>
    public float delayTooltipDuration = 0.5f;
    public EventList onEvent_ShowTooltip = new(),
        onEvent_HideTooltip = new();

    float remainingDelayTooltip = NoDelay;

    public static UIRemoteSkillHUD_Tooltip? instance
    {
        get => field.Alive();
        private set;
    }
    public static BoxCollider? instanceCollider => instance?.Get<BoxCollider>();

    /// <summary>Stays on until the next press, so that the click after a long press can be told from a tap.</summary>
    public bool IsShowTooltip { get; private set; }
    public UISlot_Skill? pressSkillSlot { get; set; }

    public void PostAwake() => instance = this;

    public void OnStartDelayTooltipTime()
    {
        if (remainingDelayTooltip > 0)
            return;
        IsShowTooltip = false;
        remainingDelayTooltip = delayTooltipDuration;
    }

    public override void OnFrame()
    {
        if (remainingDelayTooltip <= 0)
            return;
        remainingDelayTooltip -= UICamera.RealDelta;
        if (remainingDelayTooltip > 0)
            return;
        IsShowTooltip = true;
        OnShowTooltip();
    }

    public void OnShowTooltip() => onEvent_ShowTooltip.Fire();

    public void OnHideTooltip()
    {
        remainingDelayTooltip = NoDelay;
        onEvent_HideTooltip.Fire();
    }

    /// <summary>An open tooltip follows the finger to another button.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void OnChangeDragOverRemoteCtrl(UISlot_Skill inSlot)
    {
        if (pressSkillSlot == inSlot)
            return;
        pressSkillSlot = inSlot;
        if (IsShowTooltip && UGameplayInfo.instance?.draggableSkill == null)
            OnShowTooltip();
    }

    public override void OnDestroyed()
    {
        onEvent_ShowTooltip.Clear();
        onEvent_HideTooltip.Clear();
        pressSkillSlot = null;
        if (instance == this)
            instance = null;
    }
}
