namespace Kestrin.Client.HalvornS;

/// <summary>Shows any page of the web above the game.</summary>
public static class CommonWebView
{
    public const string VERSION = "1.4.1.4000.1";

    public static int COMMON_WEBVIEW => Bridge.Int("hvg_commonWebView_getLocation");

    public static void Show(string url, UIView.UIViewDelegate? callback) =>
        Bridge.Call("hvg_commonWebView_show", url, UIViewCallback.SetUIViewCallback(callback));

    public static void Show(string url, CommonWebViewConfiguration look, UIView.UIViewDelegate? callback) =>
        Bridge.Call("hvg_commonWebView_show", url, look.ToJsonString(), UIViewCallback.SetUIViewCallback(callback));
}

public sealed class CommonWebViewConfiguration() : ViewConfiguration("commonWebView", on: ["useTitleBar", "useDetailTitleBar"]);
