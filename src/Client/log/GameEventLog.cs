using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>An event as the publisher gets it.</summary>
public readonly record struct GameEvent(int LogId, int DetailId, string PcSeq, JsonMap Values);

/// <summary>
/// Keeps the reported events on this device, as no publisher listens: the last ones in memory, more of them as lines of JSON in a
/// file beside the player's data. It works until the very end of the program.
/// </summary>
public static class GameEventLog
{
    public const string FileName = "game-events.log";
    const int Kept = 1000;
    const long LargestFile = 1 << 20;
    const string BattleToken = "PlayKey";

    static readonly Queue<GameEvent> events = [];

    public static event Action<GameEvent>? Written;

    public static IReadOnlyCollection<GameEvent> Events => events;

    public static void Write(GameEvent report)
    {
        events.Enqueue(report);
        if (events.Count > Kept)
            events.Dequeue();
        Written?.Invoke(report);
        if (UGameStatices.KestrinDataPath != "")
            Append(Path.Combine(UGameStatices.KestrinDataPath, FileName), Line(report));
    }

    /// <summary>The line for the file. The battle token is masked, since a result could be reported with it.</summary>
    static string Line(GameEvent report)
    {
        var values = new JsonMap();
        foreach (var (key, value) in report.Values)
            values[key] = key == BattleToken && value is not "" ? "***" : value;
        return Json.Write(
            new JsonMap
            {
                ["event"] = KestrinLogAPI.NameOf(report.LogId, report.DetailId),
                ["log"] = report.LogId,
                ["detail"] = report.DetailId,
                ["account"] = report.PcSeq,
                ["values"] = values,
            }
        );
    }

    static void Append(string path, string line)
    {
        try
        {
            if (new FileInfo(path) is { Exists: true, Length: > LargestFile })
                File.Move(path, path + ".old", overwrite: true);
            File.AppendAllText(path, line + "\n");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path}: {e.Message}");
        }
    }
}
