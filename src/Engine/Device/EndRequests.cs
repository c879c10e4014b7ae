using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>
/// Ctrl+C, the system's shutdown and a closed terminal would end the program at once. With this it is only asked to end, and can
/// save everything first.
/// </summary>
public sealed class EndRequests(Action end) : IDisposable
{
    readonly PosixSignalRegistration[] signals =
    [
        .. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal =>
            PosixSignalRegistration.Create(
                signal,
                request =>
                {
                    request.Cancel = true;
                    end();
                }
            )
        ),
    ];

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
    }
}
