using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The publisher's log of game events, and the SDK's own lines in the game's log.</summary>
public static class Log
{
    public static void SendGameLog(int logId, int detailId, string pcSeq, JsonMap values) =>
        Bridge.CallUnlogged("hvg_log_sendGameLog", logId, detailId, pcSeq, Json.Write(values));

    /// <summary>Only while the SDK's log is switched on.</summary>
    public static void Debug(object value)
    {
        if (Configuration.GetUseLog())
            Engine.Log.Info($"{value}");
    }

    /// <inheritdoc cref="Debug"/>
    public static void Warning(object value)
    {
        if (Configuration.GetUseLog())
            Engine.Log.Warn($"{value}");
    }

    public static void Error(object value) => Engine.Log.Error($"{value}");
}
