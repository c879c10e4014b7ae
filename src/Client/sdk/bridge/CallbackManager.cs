using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>
/// The handlers that wait for the SDK, by the number that its answers carry. A handler may be answered any number of times.
/// </summary>
public static class CallbackManager
{
    static readonly Dictionary<int, OnResponse> handlers = [];
    static HVGameObject? receiver;

    /// <summary>The last number handed out; none is used twice.</summary>
    static int sHandlerNum;

    /// <summary>Takes the answers: the one in the scenes, or a new one. It stays over scene loads.</summary>
    public static HVGameObject HalvornGameObject
    {
        get
        {
            receiver = receiver.Alive() ?? World.Find<HVGameObject>();
            if (receiver != null)
                return receiver;
            return receiver = new SceneObject(nameof(HVGameObject)).Add<HVGameObject>();
        }
    }

    public static int GetetHandlerNum() => Interlocked.Increment(ref sHandlerNum);

    /// <returns>1 or more; 0 without a handler.</returns>
    public static int AddHandler(OnResponse? handler)
    {
        if (handler == null)
            return 0;
        var number = GetetHandlerNum();
        handlers[number] = handler;
        return number;
    }

    /// <param name="tell">Reads an answer for the callback.</param>
    /// <returns>1 or more; 0 without a callback.</returns>
    public static int AddHandler<T>(T? callback, Action<T, CallbackMessage> tell)
        where T : Delegate
    {
        return AddHandler(callback == null ? null : Hear);

        void Hear(CallbackMessage answer)
        {
            WriteAnswer(callback, answer);
            tell(callback, answer);
        }
    }

    /// <summary>
    /// For what the device lacks: whoever has asked hears a frame later that it isn't supported, as an SDK would answer later, and
    /// need not wait for ever.
    /// </summary>
    public static void Refuse(Action<Result> tell) => HalvornGameObject.NextFrame(() => tell(Result.NotSupported));

    /// <summary>An answer is called after the type of the callback that gets it.</summary>
    static void WriteAnswer(Delegate callback, CallbackMessage answer)
    {
        var type = callback.GetType();
        var holdsPassword = callback is Session.IssueOTPDelegate or Session.RequestOTPInfoDelegate;
        Log.Debug(
            $"[{type.DeclaringType?.Name}Callback] {type.Name.Replace("Delegate", "Callback")}: " + (holdsPassword ? "" : answer)
        );
    }

    public static OnResponse? GetHandler(int number) => handlers.GetValueOrDefault(number);

    /// <summary>Later answers with this number are dropped.</summary>
    public static void RemoveHandler(int number) => handlers.Remove(number);
}
