using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Waits for a download, and gives up when the network goes, changes its kind, or the time is over.</summary>
/// <param name="limit">In seconds.</param>
sealed class FWatchedTransfer(Transfer transfer, double limit = double.PositiveInfinity) : IKeepWaiting
{
    readonly Reachability network = Device.Network;
    readonly double begun = Clock.SinceStart;

    /// <summary>Nothing as long as all is well.</summary>
    public string? Error { get; private set; }

    public bool KeepWaiting
    {
        get
        {
            if (transfer.IsDone)
                Error = transfer.Error;
            else if (Device.Network == Reachability.NotReachable || Device.Network != network)
                Error = "the network has changed";
            else if (Clock.SinceStart - begun >= limit)
                Error = "no answer";
            else
                return true;
            if (Error != null)
                transfer.Dispose();
            return false;
        }
    }
}
