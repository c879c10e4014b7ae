using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Lines of the game itself in the one log.</summary>
public static partial class UGameStatices
{
    public static void Log_Default(string text) => Log.Info(text);
    public static void Log_Warnning(string text) => Log.Warn(text);
    public static void Log_Error(string text) => Log.Error(text);
}
