using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The only path from the game to the publisher's SDK.</summary>
public static class Bridge
{
    static INativeSdk native = new StandAloneSdk();

    /// <summary>Puts another SDK in place, which knows of no session yet.</summary>
    public static void Use(INativeSdk sdk)
    {
        native = sdk;
        Session.Forget();
        UIViewRotation.Forget();
        BridgeLog.Forget();
    }

    /// <summary>The SDK gets the numbers of enumerations.</summary>
    public static object? Call(string operation, params object?[] arguments)
    {
        BridgeLog.Write(operation, arguments);
        return CallUnlogged(operation, [.. arguments.Select(argument => argument is Enum ? (int)argument : argument)]);
    }

    /// <summary>For the log's own operations.</summary>
    internal static object? CallUnlogged(string operation, params object?[] arguments) => native.Call(operation, arguments);

    public static string Text(string operation, params object?[] arguments) => Call(operation, arguments) as string ?? "";

    public static int Int(string operation, params object?[] arguments) => Call(operation, arguments) as int? ?? 0;

    public static bool Bool(string operation, params object?[] arguments) => Call(operation, arguments) as bool? ?? false;

    /// <summary>Calls an operation that is answered later; the handler's number follows the arguments.</summary>
    public static void Ask<T>(string operation, T? callback, Action<T, JsonMap> answer, params object?[] arguments)
        where T : Delegate => Call(operation, [.. arguments, CallbackManager.AddHandler(callback, answer)]);

    /// <summary>Whether the SDK was built with the kit of this class.</summary>
    public static bool ContainsKit(string className) =>
        NativeHandle.Class(GameSettings.Current.playerClass).AskFlag("containsKit", className);
}
