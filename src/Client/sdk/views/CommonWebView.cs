using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Shows any page of the web above the game.</summary>
public static class CommonWebView
{
    public static int COMMON_WEBVIEW => Bridge.Int("hvg_commonWebView_getLocation");

    public static void Show(string url, Action<UIViewState>? callback) =>
        Bridge.Ask("hvg_commonWebView_show", callback, UIView.Tell, url);

    public static void Show(string url, CommonWebViewConfiguration look, Action<UIViewState>? callback) =>
        Bridge.Ask("hvg_commonWebView_show", callback, UIView.Tell, url, look.ToJsonString());
}

public sealed class CommonWebViewConfiguration() : ViewConfiguration("commonWebView", on: ["useTitleBar", "useDetailTitleBar"]);
