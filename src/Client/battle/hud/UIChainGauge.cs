using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class UIChainGauge : Component
{
    public enum EChainGaugeState
    {
        ENone,
        ELock,
        EInactive,
        EActive,
    }

    public bool isDisableChainGauge { get; set; }

    public void SetChangeChainGauge(EChainGaugeState inNewState, float inProgress) { }

    public void SetReserveSkillMark(bool isActive) { }

    public void OnAllFadeOutGaugeUI() { }

    public void PreStart_Initialize(ARemoteLeaderPawn inLeader, Action inCanActivate) { }

    public void OnDisableChainGauge() { }
}
