/*
 * Opens a web page above the game through whichever ICommonWebView the Feature holds.
 * CommonWebViewAndroid passes the call over the Bridge to native functions, and
 * CommonWebViewPlatform does nothing. A configuration travels as JSON text, so the implementations
 * don't depend on its class.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>Shows any page of the web above the game.</summary>
public static class CommonWebView
{
    public const string VERSION = "1.4.1.4000.1";

    static readonly Feature<ICommonWebView> commonWebView = new(VERSION);

    public static int COMMON_WEBVIEW => commonWebView.Implementation.COMMON_WEBVIEW;

    public static void Show(string url, UIView.UIViewDelegate? callback) => commonWebView.Use().Show(url, callback);

    public static void Show(string url, CommonWebViewConfiguration look, UIView.UIViewDelegate? callback) =>
        commonWebView.Use().Show(url, look.ToJsonString(), callback);
}

public sealed class CommonWebViewConfiguration() : ViewConfiguration("commonWebView", on: ["useTitleBar", "useDetailTitleBar"]);

public interface ICommonWebView : IVersioned
{
    int COMMON_WEBVIEW { get; }
    void Show(string url, UIView.UIViewDelegate? callback);
    void Show(string url, string look, UIView.UIViewDelegate? callback);
}

public sealed class CommonWebViewAndroid : ICommonWebView
{
    /// <summary>
    /// Both values are fetched over the Bridge once, while the object is being created, and kept
    /// from then on.
    /// </summary>
    public string VERSION { get; } = Bridge.Text("hvg_commonWebView_VERSION");
    public int COMMON_WEBVIEW { get; } = Bridge.Int("hvg_commonWebView_getLocation");

    /// <summary>
    /// The callback itself doesn't cross the Bridge: SetUIViewCallback runs first, and its result
    /// is sent in its place.
    /// </summary>
    public void Show(string url, UIView.UIViewDelegate? callback) =>
        Bridge.Call("hvg_commonWebView_show", url, UIViewCallback.SetUIViewCallback(callback));

    public void Show(string url, string look, UIView.UIViewDelegate? callback) =>
        Bridge.Call("hvg_commonWebView_show", url, look, UIViewCallback.SetUIViewCallback(callback));
}

public sealed class CommonWebViewPlatform : ICommonWebView
{
    public string VERSION => "0.0.0.0000";
    public int COMMON_WEBVIEW => 0;

    /// <summary>
    /// The callback isn't invoked here, so a caller that waits for it before going on would wait
    /// forever.
    /// </summary>
    public void Show(string url, UIView.UIViewDelegate? callback) { }

    public void Show(string url, string look, UIView.UIViewDelegate? callback) { }
}
