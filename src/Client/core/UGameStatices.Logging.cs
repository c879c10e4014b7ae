using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Lines of the game itself, unless the downloaded configuration wants none.</summary>
public static partial class UGameStatices
{
    /// <summary>For the time stamps of reports.</summary>
    public static DateTime GetNetworkTime() => NetworkTime.UtcNow;

    static bool UsesLog => SettingConfigScript.ActiveSetting?.useLog ?? true;

    [Obsolete(Uncalled.SoFar)]
    public static void Log_Default(string text)
    {
        if (UsesLog)
            Log.Info(text);
    }

    [Obsolete(Uncalled.SoFar)]
    public static void Log_Warnning(string text)
    {
        if (UsesLog)
            Log.Warn(text);
    }

    [Obsolete(Uncalled.SoFar)]
    public static void Log_Error(string text)
    {
        if (UsesLog)
            Log.Error(text);
    }
}
