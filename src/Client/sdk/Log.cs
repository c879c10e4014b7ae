using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The publisher's log of game events.</summary>
public static class Log
{
    public static void SendGameLog(int logId, int detailId, string pcSeq, JsonMap values) =>
        Bridge.Call("hvg_log_sendGameLog", logId, detailId, pcSeq, Json.Write(values));
}
