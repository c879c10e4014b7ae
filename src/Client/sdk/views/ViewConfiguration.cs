/*
 * Holds the look of one page as a map of named options that is written out as JSON for the SDK.
 * The constructor drops an option the page lacks, then takes the SDK's defaults for the page or,
 * if there are none, turns on the switches the derived class lists. The properties read and write
 * that map, and their writes end in Set, which skips options the map doesn't have.
 * ControllerBarConfiguration turns the nested bar map into a typed value and back.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Which buttons a page's controller bar has.</summary>
public readonly record struct ControllerBarConfiguration(
    bool UseBack,
    bool UseForward,
    bool UseRefresh,
    bool UseBrowser,
    bool UseShare
)
{
    /// <summary>
    /// Passed by position, so the order must match the record's parameters, and the keys must match
    /// those of ToDictionary.
    /// </summary>
    internal static ControllerBarConfiguration Read(JsonMap bar) =>
        new(
            bar.GetBool("useBack"),
            bar.GetBool("useForward"),
            bar.GetBool("useRefresh"),
            bar.GetBool("useBrowser"),
            bar.GetBool("useShare")
        );

    internal JsonMap ToDictionary() =>
        new()
        {
            ["useBack"] = UseBack,
            ["useForward"] = UseForward,
            ["useRefresh"] = UseRefresh,
            ["useBrowser"] = UseBrowser,
            ["useShare"] = UseShare,
        };
}

/// <summary>
/// How one of the publisher's pages looks: the SDK's defaults, or ours where it has none, and what the game changes. An option that
/// a page lacks is off and can't be set.
/// </summary>
public abstract class ViewConfiguration
{
    /// <summary>
    /// The keys here decide which options exist, since Set adds none. The types of the values
    /// matter too: TakeOver finds the switches by their being bool, and the immersive mode is
    /// stored as an int.
    /// </summary>
    readonly JsonMap options = new()
    {
        ["useTitleBar"] = false,
        ["useDetailTitleBar"] = false,
        ["strokeColor"] = "#FFCC00",
        ["useDim"] = false,
        ["useFloatingBackButton"] = false,
        ["useControllerBar"] = false,
        ["controllerBarConfiguration"] = new ControllerBarConfiguration(true, true, true, true, true).ToDictionary(),
        ["useRotation"] = false,
        ["useProgressBar"] = true,
        ["useNotShowToday"] = false,
        ["useLocalData"] = false,
        ["useImmersiveSticky"] = (int)ImmersiveMode.None,
    };

    /// <param name="page">As the SDK's operations call it.</param>
    /// <param name="on">The switches that our default for this page turns on.</param>
    protected ViewConfiguration(string page, string[] on, string lacks = "")
    {
        // Comes before the defaults, so that neither source can bring the option back: for
        // coupons, a useDetailTitleBar of true from the SDK is skipped.
        options.Remove(lacks);
        var defaults = Bridge.Text($"hvg_{page}_getDefaultValue");
        Log.Debug($"[{GetType().Name}] {defaults}");
        // The two sources aren't mixed: with a map from the SDK, the list of switches isn't looked
        // at.
        if (Json.ReadMap(defaults) is { } given)
            TakeOver(given);
        else
            foreach (var option in on)
                Set(option, true);
    }

    /// <summary>The game can't change whether this page turns with the device.</summary>
    protected virtual bool IsRotationFixed => true;

    public bool UseTitleBar
    {
        get => options.GetBool("useTitleBar");
        set => Set("useTitleBar", value);
    }

    public bool UseDetailTitleBar
    {
        get => options.GetBool("useDetailTitleBar");
        set => Set("useDetailTitleBar", value);
    }

    public bool UseDim
    {
        get => options.GetBool("useDim");
        set => Set("useDim", value);
    }

    public bool UseFloatingBackButton
    {
        get => options.GetBool("useFloatingBackButton");
        set => Set("useFloatingBackButton", value);
    }

    public bool UseControllerBar
    {
        get => options.GetBool("useControllerBar");
        set => Set("useControllerBar", value);
    }

    public bool UseProgressBar
    {
        get => options.GetBool("useProgressBar");
        set => Set("useProgressBar", value);
    }

    public bool UseNotShowToday
    {
        get => options.GetBool("useNotShowToday");
        set => Set("useNotShowToday", value);
    }

    public bool UseLocalData
    {
        get => options.GetBool("useLocalData");
        set => Set("useLocalData", value);
    }

    public bool UseRotation
    {
        get => options.GetBool("useRotation");
        set
        {
            // Only writes through the property stop here. The constructor and TakeOver call Set
            // directly, so a default for useRotation gets in even where rotation is fixed.
            if (!IsRotationFixed)
                Set("useRotation", value);
        }
    }

    /// <summary>The frame's colour, as "#RRGGBB".</summary>
    public string StrokeColor
    {
        get => options.GetString("strokeColor");
        set => Set("strokeColor", value);
    }

    public ControllerBarConfiguration ControllerBarConfig
    {
        // Built anew on each read, so to change one button assign a whole value, such as the old
        // one with UseShare false.
        get => ControllerBarConfiguration.Read(options.GetDictionary("controllerBarConfiguration") ?? []);
        set => Set("controllerBarConfiguration", value.ToDictionary());
    }

    public ImmersiveMode UseImmersiveSticky
    {
        get => (ImmersiveMode)options.GetInt("useImmersiveSticky");
        set => Set("useImmersiveSticky", (int)value);
    }

    /// <summary>What the SDK gets: the options that this page has, in order.</summary>
    public IReadOnlyDictionary<string, object?> ToDictionary() => options;

    public string ToJsonString() => Json.Write(ToDictionary());

    /// <summary>For the log.</summary>
    public override string ToString() => $"[{GetType().Name}] {ToJsonString()}";

    void Set(string option, object value)
    {
        if (options.ContainsKey(option))
            options[option] = value;
    }

    void TakeOver(JsonMap given)
    {
        // ToArray takes a copy first, as Set writes to the map being walked. The switches are
        // overwritten from the SDK's map, useRotation among them; the options that aren't bool
        // follow one by one.
        foreach (var (option, _) in options.Where(option => option.Value is bool).ToArray())
            Set(option, given.GetBool(option));
        StrokeColor = given.GetString("strokeColor");
        UseImmersiveSticky = (ImmersiveMode)given.GetInt("useImmersiveSticky");
        // Without a bar from the SDK, the one with all five buttons on stays.
        if (given.GetDictionary("controllerBarConfiguration") is { } bar)
            ControllerBarConfig = ControllerBarConfiguration.Read(bar);
    }
}
