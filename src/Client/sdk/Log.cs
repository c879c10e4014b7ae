using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The publisher's log of game events, and the SDK's own lines in the game's log.</summary>
public static class Log
{
    static readonly Feature<ILog> log = new();

    public static void SendGameLog(int logId, int detailId, string pcSeq, JsonMap logDataDic) =>
        log.Implementation.SendGameLog(logId, detailId, pcSeq, logDataDic);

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

public interface ILog
{
    void SendGameLog(int logId, int detailId, string pcSeq, JsonMap logDataDic);
}

public sealed class LogAndroid : ILog
{
    public void SendGameLog(int logId, int detailId, string pcSeq, JsonMap logDataDic) =>
        Bridge.Call("hvg_log_sendGameLog", logId, detailId, pcSeq, Utils.ToJson(logDataDic));
}

/// <summary>Without a publisher who listens, an event leaves nothing behind when the game ends.</summary>
public sealed class LogPlatform : ILog
{
    public void SendGameLog(int logId, int detailId, string pcSeq, JsonMap logDataDic) =>
        GameEventLog.Write(new(logId, detailId, pcSeq, logDataDic));
}
