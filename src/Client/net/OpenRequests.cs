using Kestrin.Data;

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

    /// <summary>A request that has no answer yet was made with this success callback.</summary>
    public bool Awaits(Delegate? success) => sent.Concat(interrupted).Any(entry => IsSame(entry.Callbacks.Success, success));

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
        var due = new Waiting(
            foreign.Success == null ? taken.Success : own.Success,
            foreign.Failure == null ? taken.Failure : own.Failure
        );
        // The first answer to a request that was made twice uses up the callbacks of the second.
        foreach (var entry in sent.Where(entry => entry.Request.Packet == answered))
            if (IsSame(entry.Callbacks.Success, due.Success))
                entry.Callbacks = default;
        return (due, foreign);
    }

    static bool IsSame(Delegate? one, Delegate? other) => one != null && ReferenceEquals(one, other);
}
