using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>
/// Hears every press and release of a mouse button and every notch of the wheel in an X11 window. The window's library tells only
/// whether a button is down when it is asked, and so misses a touchpad's tap, which goes down and up at once.
/// </summary>
static unsafe partial class X11Buttons
{
    /// <param name="At">In the window, from its upper left.</param>
    internal readonly record struct Change(int Button, bool IsDown, Vector2 At);

    const int ButtonPress = 4;
    const int ButtonRelease = 5;

    /// <summary>The beginning of the system's XButtonEvent.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct ButtonEvent
    {
        public int Type;
        public nuint Serial;
        public int WasSent;
        public nuint Display,
            Window,
            Root,
            Subwindow,
            Time;
        public int X,
            Y,
            RootX,
            RootY;
        public uint State,
            Button;
    }

    static readonly ConcurrentQueue<Change> changes = [];
    static int notchesUp,
        notchesLeft;

    /// <summary>The system's own conversion of a received event; it is the same for presses and releases.</summary>
    static delegate* unmanaged<nint, ButtonEvent*, nint, int> convert;

    /// <summary>Begins to listen to the window that has just opened. False where that is no X11 window.</summary>
    internal static bool Listen()
    {
        if (!OperatingSystem.IsLinux())
            return false;
        try
        {
            var display = CurrentDisplay();
            if (display == 0)
                return false;
            changes.Clear();
            convert = SetConversion(display, ButtonPress, &ConvertAndNote);
            SetConversion(display, ButtonRelease, &ConvertAndNote);
            return true;
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            return false;
        }
    }

    /// <summary>Those since the last call: X to the left, Y up.</summary>
    internal static Vector2 TakeNotches() =>
        new(Interlocked.Exchange(ref notchesLeft, 0), Interlocked.Exchange(ref notchesUp, 0));

    internal static bool TryTake(out Change change) => changes.TryDequeue(out change);

    [UnmanagedCallersOnly]
    static int ConvertAndNote(nint display, ButtonEvent* converted, nint received)
    {
        var isKept = convert(display, converted, received);
        if (isKept != 0 && converted->Type == ButtonPress)
            NoteWheel(converted->Button);
        // X11 counts left, middle, right; the numbers above are the wheel's.
        int? button = converted->Button switch
        {
            1 => 0,
            2 => 2,
            3 => 1,
            _ => null,
        };
        if (isKept != 0 && button != null)
            changes.Enqueue(new(button.Value, converted->Type == ButtonPress, new Vector2(converted->X, converted->Y)));
        return isKept;
    }

    static void NoteWheel(uint button)
    {
        if (button is 4 or 5)
            Interlocked.Add(ref notchesUp, button == 4 ? 1 : -1);
        else if (button is 6 or 7)
            Interlocked.Add(ref notchesLeft, button == 6 ? 1 : -1);
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged<nint, ButtonEvent*, nint, int> SetConversion(
        nint display,
        int eventType,
        delegate* unmanaged<nint, ButtonEvent*, nint, int> conversion
    );
}
