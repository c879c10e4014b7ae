using Kestrin.Data;
using static Kestrin.Client.UGameProtocol;

namespace Kestrin.Client;

/// <summary>
/// The requests that have not been answered, in their order. All share the same few callback slots, so without this list an
/// answer would reach the callback of a different request that was made while it was on its way.
/// </summary>
sealed class OpenRequests
{
    sealed class Entry(Protocol request, Delegate? success, Delegate? failure)
    {
        public Protocol Request { get; set; } = request;
        public Waiting Callbacks { get; set; } = new(success, failure);
    }

    readonly List<Entry> sent = [];
    readonly List<Entry> interrupted = [];

    public void Add(Protocol request, Delegate? success, Delegate? failure) =>
        (IsInterrupted ? interrupted : sent).Add(new Entry(request, success, failure));

    /// <summary>After a time-out none of them is on its way any more.</summary>
    public void Interrupt()
    {
        interrupted.AddRange(sent);
        sent.Clear();
    }

    /// <summary>A request was lost, and it has been neither sent again nor given up.</summary>
    public bool IsInterrupted => interrupted.Count > 0;

    /// <summary>The request that timed out is sent again. Gives back those that waited behind it and have never left.</summary>
    public List<Protocol> Resume(Protocol retried)
    {
        // A handshake that timed out is not in the list.
        if (interrupted is [var first, ..] && first.Request.Packet == retried.Packet)
            first.Request = retried;
        var behind = interrupted.Select(entry => entry.Request).Where(request => request != retried).ToList();
        sent.AddRange(interrupted);
        interrupted.Clear();
        return behind;
    }

    /// <summary>The first lost request that isn't of this kind.</summary>
    public Protocol? FirstLostBut(Packet kind) => interrupted.Find(entry => entry.Request.Packet != kind)?.Request;

    public void GiveUpInterrupted() => interrupted.Clear();

    /// <summary>Its answer has come; those before it will get none. Gives back the callbacks with which it was made.</summary>
    public Waiting Close(Protocol request)
    {
        var place = sent.FindIndex(entry => entry.Request == request);
        if (place < 0)
            return default;
        var callbacks = sent[place].Callbacks;
        sent.RemoveRange(0, place + 1);
        return callbacks;
    }

    /// <summary>Nobody hears their answers any more. Callbacks that take a number stay, as in <see cref="ClearDelegate"/>.</summary>
    public void ForgetCallbacks()
    {
        foreach (var entry in sent.Concat(interrupted))
            entry.Callbacks = new(entry.Callbacks.Success as IParamDelegate, entry.Callbacks.Failure as IParamDelegate);
    }

    /// <summary>Divides what stood in the slots into the callbacks to call now, and those that wait for another answer.</summary>
    /// <param name="own">The callbacks of the answered request. An answer out of a batch has none.</param>
    public (Waiting Due, Waiting Foreign) Divide(Protocol answer, Waiting taken, Waiting own)
    {
        // The answer to each kind of request has the next number.
        var answered = answer.Packet - 1;
        var others = sent.FindAll(entry => entry.Request.Packet != answered);
        var foreign = new Waiting(
            others.Exists(entry => IsSame(entry.Callbacks.Success, taken.Success)) ? taken.Success : null,
            others.Exists(entry => IsSame(entry.Callbacks.Failure, taken.Failure)) ? taken.Failure : null
        );
        // An empty slot: the callback that took this one's place has been called already.
        var due = new Waiting(
            (foreign.Success == null ? taken.Success : null) ?? own.Success,
            (foreign.Failure == null ? taken.Failure : null) ?? own.Failure
        );
        // The first answer to a request that was made twice uses up the callbacks of the second.
        foreach (var entry in sent.Where(entry => entry.Request.Packet == answered))
            entry.Callbacks = new(
                IsSame(entry.Callbacks.Success, due.Success) ? null : entry.Callbacks.Success,
                IsSame(entry.Callbacks.Failure, due.Failure) ? null : entry.Callbacks.Failure
            );
        return (due, foreign);
    }

    static bool IsSame(Delegate? one, Delegate? other) => one != null && ReferenceEquals(one, other);
}
