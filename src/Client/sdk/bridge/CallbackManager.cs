using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>
/// The handlers that wait for the SDK, by the number that its answers carry. A handler may be answered any number of times.
/// </summary>
public static class CallbackManager
{
    static readonly Dictionary<int, Action<JsonMap>> handlers = [];
    static HVGameObject? receiver;

    /// <summary>The last number handed out; none is used twice.</summary>
    static int sHandlerNum;

    /// <summary>Takes the answers; it stays over scene loads.</summary>
    public static HVGameObject HalvornGameObject
    {
        get
        {
            if (receiver.Alive() is { } present)
                return present;
            var holder = new SceneObject(nameof(HVGameObject));
            World.KeepOverLoads(holder);
            return receiver = holder.Add<HVGameObject>();
        }
    }

    /// <returns>1 or more; 0 without a handler.</returns>
    public static int AddHandler(Action<JsonMap>? handler)
    {
        if (handler == null)
            return 0;
        var number = Interlocked.Increment(ref sHandlerNum);
        handlers[number] = handler;
        return number;
    }

    public static Action<JsonMap>? GetHandler(int number) => handlers.GetValueOrDefault(number);

    /// <summary>Later answers with this number are dropped.</summary>
    public static void RemoveHandler(int number) => handlers.Remove(number);
}
