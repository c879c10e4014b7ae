using static Kestrin.Client.UGameProtocol;

namespace Kestrin.Client;

/// <summary>Lets a screen have one request under way at a time, so that a double click asks once.</summary>
public sealed class SingleRequest
{
    public bool IsPending { get; private set; }

    /// <summary>The request layer tells the player of a failure; <paramref name="failed"/> is for what has to be undone.</summary>
    public void Send<T>(Action<OnParamDelegate, NonParamDelegate> ask, Action<T> answered, Action? failed = null)
    {
        if (IsPending)
            return;
        IsPending = true;
        ask(
            result =>
            {
                IsPending = false;
                answered((T)result!);
            },
            () =>
            {
                IsPending = false;
                failed?.Invoke();
            }
        );
    }
}
