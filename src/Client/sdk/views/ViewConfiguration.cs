using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>How one of the publisher's pages looks: the SDK's defaults, or ours where it has none, and what the game changes.</summary>
public sealed class ViewConfiguration
{
    public const string CommonWebView = "commonWebView",
        Notice = "notice",
        Promotion = "promotion",
        Coupon = "coupon",
        CustomerSupport = "cs",
        Review = "review";

    static readonly string[] switches =
    [
        "useTitleBar",
        "useDetailTitleBar",
        "useDim",
        "useFloatingBackButton",
        "useControllerBar",
        "useRotation",
        "useProgressBar",
        "useNotShowToday",
        "useLocalData",
    ];

    /// <summary>The switches that are on at first, and those that a page lacks.</summary>
    static readonly Dictionary<string, (string[] On, string Lacks)> pages = new()
    {
        [CommonWebView] = (["useTitleBar", "useDetailTitleBar", "useProgressBar"], ""),
        [Notice] = (["useDetailTitleBar", "useDim", "useFloatingBackButton", "useProgressBar"], ""),
        [Promotion] = (["useDim", "useProgressBar"], ""),
        [Coupon] = (["useTitleBar", "useFloatingBackButton", "useRotation", "useProgressBar"], "useDetailTitleBar"),
        [CustomerSupport] = (["useTitleBar", "useDetailTitleBar", "useFloatingBackButton", "useRotation", "useProgressBar"], ""),
        [Review] = (["useTitleBar", "useDetailTitleBar", "useRotation", "useProgressBar"], "useFloatingBackButton"),
    };

    readonly string page;
    readonly JsonMap options;

    public ViewConfiguration(string page)
    {
        this.page = page;
        options = Json.ReadMap(Bridge.Text($"hvg_{page}_getDefaultValue")) ?? Ours(page);
    }

    /// <summary>What a page lacks can't be set, nor whether it turns with the device if it never does.</summary>
    public object? this[string option]
    {
        get => options.GetValueOrDefault(option);
        set
        {
            if (options.ContainsKey(option) && (option != "useRotation" || pages[page].On.Contains(option)))
                options[option] = value;
        }
    }

    public string ToJsonString() => Json.Write(options);

    static JsonMap Ours(string page)
    {
        var (on, lacks) = pages[page];
        var map = new JsonMap();
        foreach (var option in switches.Where(option => option != lacks))
            map[option] = on.Contains(option);
        map["strokeColor"] = "#FFCC00";
        map["controllerBarConfiguration"] = new JsonMap
        {
            ["useBack"] = true,
            ["useForward"] = true,
            ["useRefresh"] = true,
            ["useBrowser"] = true,
            ["useShare"] = true,
        };
        map["useImmersiveSticky"] = 0;
        return map;
    }
}
