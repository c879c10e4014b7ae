using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>An event as the publisher gets it.</summary>
public readonly record struct GameEvent(int LogId, int DetailId, string PcSeq, JsonMap Values);

/// <summary>The last reported events, in memory only, as no publisher listens. It works until the very end of the program.</summary>
public static class GameEventLog
{
    const int Kept = 1000;

    static readonly Queue<GameEvent> events = [];

    public static event Action<GameEvent>? Written;

    public static IReadOnlyCollection<GameEvent> Events => events;

    public static void Write(GameEvent report)
    {
        events.Enqueue(report);
        if (events.Count > Kept)
            events.Dequeue();
        Written?.Invoke(report);
    }
}
