using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIRemoteHealthGaugeBar : UIHealthGaugeBar
{
    public void SetBuffDisableStatus(bool isDisable) { }

    public void SetGaugeStatus(EGaugeStatusType inType) { }

    public void Reflash_BuffInvalidStatus() { }

    public void Reflash_ShieldHPText() { }
}
