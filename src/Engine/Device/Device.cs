using System.ComponentModel;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Kestrin.Engine;

public enum Reachability
{
    NotReachable,
    ReachableViaCarrierDataNetwork,
    ReachableViaLocalAreaNetwork,
}

/// <summary>What the game asks of the machine it runs on, and what it sets there.</summary>
public static partial class Device
{
    /// <summary>By the first two letters of the system's language code; Chinese needs a look at the rest.</summary>
    static readonly Dictionary<string, string> languages = new()
    {
        ["ko"] = "Korean",
        ["en"] = "English",
        ["th"] = "Thai",
        ["id"] = "Indonesian",
        ["ja"] = "Japanese",
        ["tr"] = "Turkish",
        ["fr"] = "French",
        ["de"] = "German",
        ["es"] = "Spanish",
        ["it"] = "Italian",
        ["pt"] = "Portuguese",
        ["ru"] = "Russian",
        ["ar"] = "Arabic",
        ["nl"] = "Dutch",
        ["vi"] = "Vietnamese",
        ["zh"] = "ChineseSimplified",
    };

    static Reachability? network;
    static Reachability lastNetwork;
    static long? askedNetwork;
    static string? language;

    public static string Name { get; set; } = Environment.MachineName;
    public static string Model { get; set; } = $"{RuntimeInformation.OSArchitecture} PC";
    public static string System { get; set; } = RuntimeInformation.OSDescription;

    /// <summary>
    /// The platform that the game believes to run on. With "Android", also on a desktop, the back key works and content has
    /// one name everywhere.
    /// </summary>
    public static string Platform { get; set; } = "Android";

    /// <summary>"major.build.patch" of the program.</summary>
    public static string Version { get; set; } = "1.0.0";

    /// <summary>Languages that there are texts for; when the device's own is not among them it reports the first.</summary>
    public static IReadOnlyList<string> Languages { get; set; } = ["English"];

    public static string Language
    {
        get => (language ??= NameLanguage(SystemLanguage())) is var own && Languages.Contains(own) ? own : Languages[0];
        set => language = value;
    }

    /// <summary>Whether a network is there, not whether a server answers. May be set for tests.</summary>
    public static Reachability Network
    {
        get
        {
            if (network is { } set)
                return set;
            // Loading screens ask every frame, and the system takes its time.
            if (Environment.TickCount64 < askedNetwork + 1000)
                return lastNetwork;
            askedNetwork = Environment.TickCount64;
            return lastNetwork = NetworkInterface.GetIsNetworkAvailable()
                ? Reachability.ReachableViaLocalAreaNetwork
                : Reachability.NotReachable;
        }
        set => network = value;
    }

    public const int HighQuality = 6,
        MediumQuality = 7,
        LowQuality = 8;

    /// <summary>How finely places are drawn.</summary>
    public static int QualityLevel { get; set; } = HighQuality;

    /// <summary>60, or 30 to spare the battery.</summary>
    public static int TargetFrameRate { get; set; } = 60;
    public static bool VerticalSync { get; set; }

    /// <summary>Seconds until the screen goes dark; -1 never, -2 as the system wants.</summary>
    public static int SleepTimeout { get; set; } = -2;

    /// <summary>The <see cref="Orientation"/> that follows the device, within <see cref="AllowedOrientations"/>.</summary>
    public const int AutoRotation = 5;

    /// <summary>Only stored; the window does not turn.</summary>
    public static int Orientation { get; set; }
    public static bool[] AllowedOrientations { get; set; } = [true, true, true, true];

    /// <summary>Set by the program when there is a person to show a page to.</summary>
    public static Action<string>? ShowPage { get; set; }

    /// <summary>Opens a page of the web in the browser; other addresses are refused.</summary>
    public static void Open(string address)
    {
        if (
            Uri.TryCreate(address, UriKind.Absolute, out var uri)
            && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp)
        )
        {
            // What follows the path may hold the player's tokens.
            Log.Info($"Opening {uri.GetLeftPart(UriPartial.Path)}");
            try
            {
                ShowPage?.Invoke(uri.AbsoluteUri);
            }
            catch (Win32Exception e)
            {
                Log.Warn($"This device has no browser: {e.Message}");
            }
        }
        else
            Log.Warn($"'{address.Split('?')[0]}' is no page that can be opened");
    }

    public static INativeCalls Native { get; set; } = new NoNativeCalls();
    public static IGameServices GameServices { get; set; } = new NoGameServices();

    /// <summary>Desktops don't.</summary>
    public static void Vibrate() { }

    /// <summary>Ends the game after this frame.</summary>
    public static void Quit() => World.Post(World.Quit);

    internal static string NameLanguage(string code)
    {
        if (
            code.StartsWith("zh", StringComparison.OrdinalIgnoreCase)
            && (code.Contains("TW") || code.Contains("HK") || code.Contains("Hant", StringComparison.OrdinalIgnoreCase))
        )
            return "ChineseTraditional";
        return code.Length >= 2 && languages.TryGetValue(code[..2].ToLowerInvariant(), out var name) ? name : "English";
    }

    /// <summary>The process itself runs without a culture.</summary>
    static string SystemLanguage()
    {
        if (OperatingSystem.IsWindows())
        {
            var name = new char[85];
            return GetUserDefaultLocaleName(name, name.Length) > 1 ? new string(name).TrimEnd('\0') : "";
        }
        return ((string[])["LC_ALL", "LC_MESSAGES", "LANG"])
                .Select(Environment.GetEnvironmentVariable)
                .FirstOrDefault(value => !string.IsNullOrEmpty(value))
            ?? "";
    }

    [LibraryImport("kernel32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultLocaleName([Out] char[] name, int length);
}
