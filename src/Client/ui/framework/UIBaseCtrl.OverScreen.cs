using System.Numerics;
using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Small windows above the screen. Of each kind one is open at a time.</summary>
public abstract partial class UIBaseCtrl
{
    /// <param name="opened">May write more into the window.</param>
    public static void SetToolTip(ToolTipSender sender, Action<ToolTipCtrl>? opened = null)
    {
        if (OpenOver<ToolTipCtrl>("Root ToolTip", "ui/tooltip") is not { } window)
            return;
        window.OpenWindow(sender);
        opened?.Invoke(window);
    }

    /// <summary>All values of a hero.</summary>
    public static void SetHeroStatPopup(Vector3 inPosition, UNetworkUnitData inUnitData, bool isShowHorizontal = false) =>
        OpenOver<HeroStatCtrl>("Root HeroStat", isShowHorizontal ? "ui/hero-stat-wide" : "ui/hero-stat")
            ?.OpenWindow(inPosition, inUnitData);
}
