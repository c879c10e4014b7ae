using Kestrin.Client.HowToGet;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The popup that all menu screens share.</summary>
public static class CommonTopMenuPopupManager
{
    /// <summary>Says where to get what the player lacks. It is made when it is needed, and goes when it closes.</summary>
    public static GetOperatorPopupCtrl? getOperatorPopup =>
        World.Find<GetOperatorPopupCtrl>() ?? Overlays.OpenOver<GetOperatorPopupCtrl>("Root HowToGet", "ui/how-to-get");
}
