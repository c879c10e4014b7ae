using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The program's version, and the clipboard.</summary>
public static class IOSPlugin
{
    /// <summary>"major.build.patch"; every version that the game compares begins here.</summary>
    public static string GetBundleVersionString() => Device.Version;

    public static void SetClipboard(string text) => Input.Source.Clipboard = text;

    public static string GetClipboard() => Input.Source.Clipboard;
}
