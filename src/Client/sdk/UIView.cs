using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Shows the publisher's pages above the game. Each has its number, which the classes of the pages know.</summary>
public static class UIView
{
    /// <param name="callback">Hears of each change, unless no page can be shown at all.</param>
    public static void Show(int location, Action<UIViewState>? callback) =>
        Bridge.Ask("hvg_uiview_show", callback, Tell, location);

    internal static void Tell(Action<UIViewState> tell, JsonMap answer) => tell((UIViewState)answer.GetInt("uiviewState"));
}
