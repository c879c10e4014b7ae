namespace Kestrin.Client.Battle;

// UNBUILT(hud)
/// <summary>Taps, holds and drags on the skill buttons.</summary>
public partial class UGameplayHUD
{
    /// <summary>Is told whether the aimed skill was cancelled.</summary>
    public delegate void OneBooleanParam(bool isCancel);

    public virtual void OnRemoteCTRL_PressDOWN(bool hideCoolTime) { }

    public virtual void OnRemoteCTRL_DragOutSkill() { }

    public virtual void OnRemoteCTRL_PressUP(OneBooleanParam? _param) { }

    public virtual void OnRemoteCTRL_ClickSkill() { }

    public virtual void OnRemoteCTRL_PressDOWNBossSkill(bool hideCoolTime) { }

    public virtual void OnRemoteCTRL_DragOutBossSkill() { }

    public virtual void OnRemoteCTRL_PressUPBossSkill(OneBooleanParam? _param) { }

    public virtual void OnRemoteCTRL_ShowTooltip() { }

    public virtual void OnRemoteCTRL_HideTooltip() { }
}
