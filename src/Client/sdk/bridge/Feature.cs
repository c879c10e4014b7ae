using System.Runtime.CompilerServices;

namespace Kestrin.Client.HalvornS;

/// <summary>A feature whose class on the device has a version of its own.</summary>
public interface IVersioned
{
    string VERSION { get; }
}

/// <summary>What stands behind one of the SDK's features: made at its first use, and anew for another SDK.</summary>
/// <typeparam name="T">Its interface, which has the feature's name after an I.</typeparam>
sealed class Feature<T>
    where T : class
{
    readonly string name = typeof(T).Name[1..];
    readonly string version;
    T? implementation;

    /// <param name="version">Of the game's side; the log names it beside the SDK's.</param>
    public Feature(string version = "")
    {
        this.version = version;
        Bridge.Replaced += () => implementation = null;
    }

    public T Implementation => implementation ??= Load();

    /// <summary>Notes in the log what the game asks. The line never holds passwords or tokens.</summary>
    public T Use([CallerMemberName] string line = "")
    {
        var used = Implementation;
        Log.Debug($"[{name}] {line}");
        return used;
    }

    T Load()
    {
        var loaded = ClassLoader.GetTargetClass(name) as T ?? throw new InvalidOperationException($"The SDK has no {name}");
        if (version != "" && loaded is IVersioned native)
            Log.Debug($"[{name}] HVG Version : {version}({native.VERSION})");
        return loaded;
    }
}
