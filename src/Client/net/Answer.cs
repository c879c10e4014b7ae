using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>How one kind of answer is handled.</summary>
sealed class Answer
{
    public required Packet Packet { get; init; }
    public required Action<Protocol, ResultCode, OpenRequest> Handle { get; init; }

    /// <summary>Runs last, after success and after refusal.</summary>
    public Action? Last { get; init; }

    public static bool IsGood(ResultCode code) => code is ResultCode.Success or ResultCode.OK;

    /// <summary>
    /// The usual way. Success: changes in the account, callback, later changes; without a callback the screens that take this
    /// answer get it. Refusal: a dialog with the server's reason, then the callback, or else the screens that take this refusal.
    /// </summary>
    /// <param name="apply">Changes that the callback's screen will read.</param>
    /// <param name="applyAsked">As <paramref name="apply"/> and before it, for what depends on the request.</param>
    /// <param name="then">Changes after the callback.</param>
    /// <param name="hands">What the callback gets in place of the answer.</param>
    /// <param name="silent">Refusals that the caller explains itself.</param>
    /// <param name="refused">Shows something of its own in place of the dialog, and says so.</param>
    /// <param name="quiet">No refusal shows a dialog.</param>
    /// <param name="surely">Follows a success even when its callback fails.</param>
    public static Answer On<T>(
        Action<T>? apply = null,
        Action<T>? then = null,
        Func<T, object>? hands = null,
        ResultCode[]? silent = null,
        Func<T, ResultCode, bool>? refused = null,
        bool quiet = false,
        Action? last = null,
        Action<T>? surely = null,
        Action<T, OpenRequest>? applyAsked = null
    )
        where T : Protocol, new() =>
        new()
        {
            Packet = new T().Packet,
            Last = last,
            Handle = (message, code, request) =>
            {
                var answer = (T)message;
                if (IsGood(code))
                {
                    applyAsked?.Invoke(answer, request);
                    apply?.Invoke(answer);
                    try
                    {
                        if (request.Success != null)
                            request.Succeed(hands?.Invoke(answer) ?? answer);
                        else
                            foreach (var screen in World.FindAll<ITakesAnswer<T>>())
                                screen.Take(answer);
                    }
                    finally
                    {
                        surely?.Invoke(answer);
                    }
                    then?.Invoke(answer);
                    return;
                }
                if (!quiet && silent?.Contains(code) != true && refused?.Invoke(answer, code) != true)
                    ShowRefusal(code);
                if (request.Failure != null)
                    request.Fail(code);
                else
                    foreach (var screen in World.FindAll<ITakesRefusal<T>>())
                        screen.TakeRefusal(answer, code);
            },
        };

    /// <summary>An answer with a handler of its own.</summary>
    public static Answer Own<T>(Action<T, ResultCode, OpenRequest> handle)
        where T : Protocol, new() =>
        new() { Packet = new T().Packet, Handle = (message, code, request) => handle((T)message, code, request) };

    public static void ShowRefusal(ResultCode code, Action? confirmed = null)
    {
        foreach (var screen in World.FindAll<IFollowsRefusals>())
        {
            var next = screen.Follow(code);
            confirmed ??= next;
        }
        UISystemDialog.ShowPopupDialog_ErrorCode(AWebClientModule.GetServerErrorCodeToStringID(code), confirmed);
    }
}
