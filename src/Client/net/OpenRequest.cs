using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UGameProtocol;

namespace Kestrin.Client;

/// <summary>
/// A request that has not been answered, and what belongs to it. A task that yields it goes on after the answer's callback, also
/// when that was a refusal, or when no answer will come any more.
/// </summary>
/// <param name="message">Nothing for an answer that came in a batch: nobody has asked for it by itself.</param>
sealed class OpenRequest(Protocol? message, Delegate? success, Delegate? failure) : IKeepWaiting
{
    public Protocol? Message { get; } = message;
    public Delegate? Success { get; private set; } = success;
    public Delegate? Failure { get; private set; } = failure;

    /// <summary>The player waits behind the wait indicator.</summary>
    public bool HasIndicator { get; init; }

    /// <summary>Whether another will follow it, and so on until the player stops them. Nothing for a single request.</summary>
    public Func<bool>? IsInSeries { get; init; }

    /// <summary>Where a costume was chosen, for the event log. The server doesn't need to know.</summary>
    public int logCostumeEquipType { get; init; }

    public bool HasEnded { get; set; }

    bool IKeepWaiting.KeepWaiting => !HasEnded;

    public bool IsClockCheck => Message is KestrinTimeSyncReq;

    public bool IsAwaited => Success != null || Failure != null;

    public void Succeed(object answer) => Tell(Success, answer);

    public void Fail(ResultCode code) => Tell(Failure, code);

    /// <summary>Who takes a number still hears of it: a login goes on.</summary>
    public void ForgetCallbacks()
    {
        Success = Success as IParamDelegate;
        Failure = Failure as IParamDelegate;
    }

    static void Tell(Delegate? callback, object what)
    {
        switch (callback)
        {
            case NonParamDelegate plain:
                plain();
                break;
            case OnParamDelegate one:
                one(what);
                break;
            case IParamDelegate number:
                number(what is ResultCode code ? (int)code : Convert.ToInt32(what));
                break;
        }
    }
}
