using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Kestrin.Studio;

/// <summary>
/// Ties a run to the program that has started it and holds its input open. The system closes that input when the program ends,
/// also when it crashes or is killed, and so nobody has to remember to end this one. What it was writing then is built again the
/// next time.
/// </summary>
public static class Attachment
{
    public const string Option = "--attached";

    static PosixSignalRegistration? interrupt;

    public static void Begin()
    {
        // Ctrl+C in a console reaches both. The other program ends in its own time, and this one with it, without a fault to tell.
        interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, signal => signal.Cancel = true);
        new Thread(EndWithInput) { IsBackground = true }.Start();
    }

    static void EndWithInput()
    {
        using var input = Console.OpenStandardInput();
        while (input.ReadByte() >= 0) { }
        // A gentle exit would wait for nothing either, and pull the libraries away from under the threads that still draw.
        Process.GetCurrentProcess().Kill();
    }
}
