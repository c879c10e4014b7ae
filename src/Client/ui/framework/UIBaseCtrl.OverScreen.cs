using System.Numerics;
using Kestrin.Client.HowToGet;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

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

    /// <summary>Opens the popup that says where to get what the player lacks.</summary>
    public static void ShowHowToGet(GetOperatorContentType inGetType) =>
        OpenOver<GetOperatorPopupCtrl>("Root HowToGet", "ui/how-to-get")?.OpenWindow(inGetType);

    static T? OpenOver<T>(string holder, string template)
        where T : UIBaseCtrl
    {
        if (World.Find<T>() != null || Templates.Find(template) is not { } window)
            return null;
        return World.Copy(window, new SceneObject(holder)).Below<T>();
    }
}
