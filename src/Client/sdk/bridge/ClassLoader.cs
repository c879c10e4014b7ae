using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Finds the classes behind the SDK's features by their names.</summary>
public static class ClassLoader
{
    const string halvornS_NS = "Kestrin.Client.HalvornS";

    /// <summary>
    /// A new "SessionAndroid" for "Session", which asks the device's SDK, or a "SessionPlatform" where there is none. Nothing for a
    /// feature that isn't known.
    /// </summary>
    public static object? GetTargetClass(string baseName) =>
        typeof(ClassLoader).Assembly.GetType($"{halvornS_NS}.{baseName}{(Bridge.HasSdk ? "Android" : "Platform")}") is { } type
            ? Activator.CreateInstance(type)
            : null;

    /// <summary>Whether the SDK was built with the kit of this class.</summary>
    public static bool ContainsKit(string className) =>
        NativeHandle.Class(GameSettings.Current.playerClass).AskFlag("containsKit", className);
}
