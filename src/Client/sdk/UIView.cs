using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Shows the publisher's pages above the game. Each has its number, which the classes of the pages know.</summary>
public static class UIView
{
    public delegate void UIViewDelegate(UIViewState state);

    /// <param name="callback">Hears of each change, unless no page can be shown at all.</param>
    public static void Show(int location, UIViewDelegate? callback) =>
        Bridge.Call("hvg_uiview_show", location, UIViewCallback.SetUIViewCallback(location, callback));
}
