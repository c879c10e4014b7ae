using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The only path from the game to the publisher's SDK. The classes that end in "Android" use it, one for each feature.</summary>
public static class Bridge
{
    static INativeSdk? native;

    /// <summary>Another SDK is in place: what was learnt from the last one no longer holds.</summary>
    internal static event Action? Replaced;

    /// <summary>Without one the classes that end in "Platform" answer.</summary>
    public static bool HasSdk => native != null;

    /// <summary>Puts an SDK in place, or takes it away. It knows of no session yet.</summary>
    public static void Use(INativeSdk? sdk)
    {
        native = sdk;
        Replaced?.Invoke();
    }

    /// <summary>The SDK gets the numbers of enumerations.</summary>
    public static object? Call(string operation, params object?[] arguments) =>
        native?.Call(operation, [.. arguments.Select(argument => argument is Enum ? (int)argument : argument)]);

    public static string Text(string operation, params object?[] arguments) => Call(operation, arguments) as string ?? "";

    public static int Int(string operation, params object?[] arguments) => Call(operation, arguments) as int? ?? 0;

    public static bool Bool(string operation, params object?[] arguments) => Call(operation, arguments) as bool? ?? false;

    /// <summary>Calls an operation that is answered later; the handler's number follows the arguments.</summary>
    public static void Ask<T>(string operation, T? callback, Action<T, CallbackMessage> answer, params object?[] arguments)
        where T : Delegate => Call(operation, [.. arguments, CallbackManager.AddHandler(callback, answer)]);
}
