using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Shows the publisher's pages above the game. Each has its number, which the classes of the pages know.</summary>
public static class UIView
{
    public delegate void UIViewDelegate(UIViewState state);

    static readonly Feature<IUIView> uiview = new();

    /// <param name="callback">Hears of each change, unless no page can be shown at all.</param>
    public static void Show(int location, UIViewDelegate? callback) => uiview.Use($"Show: {location}").Show(location, callback);
}

public interface IUIView
{
    void Show(int location, UIView.UIViewDelegate? callback);
}

public sealed class UIViewAndroid : IUIView
{
    public void Show(int location, UIView.UIViewDelegate? callback) =>
        Bridge.Call("hvg_uiview_show", location, UIViewCallback.SetUIViewCallback(location, callback));
}

/// <summary>Has no pages. The player is told so of those that a button opens; others come unasked and aren't missed.</summary>
public sealed class UIViewPlatform : IUIView
{
    /// <summary>The number of all pages that players ask for; all others have 0.</summary>
    internal const int AskedFor = 1;

    public void Show(int location, UIView.UIViewDelegate? callback)
    {
        if (location == AskedFor)
            UISystemDialog.ShowSlideMessage(TextKey.PageNotAvailable);
    }
}
