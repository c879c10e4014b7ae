using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>While its object is shown, the top bar is that of the versus lobby.</summary>
public sealed class CallOtherMethod : Component
{
    CommonTopMenuCtrl? topMenuCtrl;

    public override void OnCreated() => topMenuCtrl = World.Find<CommonTopMenuCtrl>();

    public override void OnEnabled() => topMenuCtrl.Alive()?.ChangeTopMenu(ECommonTopMenuType.PVPInterMission, false);

    public override void OnDisabled() => topMenuCtrl.Alive()?.ChangeTopMenu(ECommonTopMenuType.Account, false);
}
