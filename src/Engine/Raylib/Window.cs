using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>The native window. Opening it makes it the world's device for pictures and sound and the source of its input.</summary>
public sealed partial class Window : IDisposable
{
    /// <summary>More steps than these are not caught up with: time slows down instead.</summary>
    const int MostSteps = 3;

    /// <summary>Shorter absences are not reported.</summary>
    const double ShortestAbsence = 0.5;

    /// <summary>Outside of X11 a button that goes down and up between two looks at the system is missed, so looks are frequent.</summary>
    const double Glance = 0.004;

    readonly RaylibGraphics graphics;
    readonly RaylibInput input;
    readonly RaylibSound sound;
    readonly Stopwatch clock = Stopwatch.StartNew();
    double next,
        awaySince = -1;
    bool isAway,
        hadFocus;

    public Window(string title, int width = Graphics.Width, int height = Graphics.DesignHeight, bool hidden = false)
    {
        if (!HasDisplay)
            throw new PlatformNotSupportedException("There is no display to open a window on.");
        KeepMemory();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Otherwise a minimized window stands still within Poll, and a battle never learns that the player has left.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.AlwaysRunWindow;
        // Smooth edges cost a processor that draws by itself half of its frames; pictures for pages have time.
        if (HasGraphicsCard || hidden)
            flags |= ConfigFlags.Msaa4xHint;
        if (hidden)
            flags |= ConfigFlags.HiddenWindow;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            throw new PlatformNotSupportedException("The window can't be opened.");
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(Graphics.Width / 4, Graphics.DesignHeight / 4);
        Graphics.Device = graphics = new RaylibGraphics { HasRoughEdges = !flags.HasFlag(ConfigFlags.Msaa4xHint) };
        // The first picture's letters are drawn before it begins.
        graphics.FitToWindow();
        Input.Source = input = new RaylibInput(graphics);
        Audio.Device = sound = new RaylibSound();
    }

    /// <summary>
    /// Without a graphics card each draw call takes and frees some megabytes, in pieces of 64 KB. Handing them back to the system
    /// every time takes nine tenths of a frame. Pictures are larger: they go back at once, and so leave no holes between the pieces.
    /// </summary>
    static void KeepMemory()
    {
        if (!OperatingSystem.IsLinux() || HasGraphicsCard)
            return;
        const int trimThreshold = -1,
            topPad = -2,
            mapThreshold = -3;
        try
        {
            SetMemoryOption(trimThreshold, 512 << 20);
            SetMemoryOption(topPad, 32 << 20);
            SetMemoryOption(mapThreshold, 1 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Only the usual C library knows this.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetMemoryOption(int option, int value);

    /// <summary>The library behind the window ends the whole program where there is none.</summary>
    static bool HasDisplay
    {
        get
        {
            if (!OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
                return true;
            var name = Environment.GetEnvironmentVariable("DISPLAY") ?? "";
            if (name == "" || name[0] != ':')
                return name != "";
            // ":0" and ":0.1" are displays of this machine, which listen at a file.
            using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            try
            {
                socket.Connect(new UnixDomainSocketEndPoint($"/tmp/.X11-unix/X{name[1..].Split('.')[0]}"));
                return true;
            }
            catch (SocketException)
            {
                return false;
            }
        }
    }

    static bool HasGraphicsCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    /// <summary>Steps in a second: 60, or 30 when the player wants to spare the battery.</summary>
    public int StepsPerSecond { get; set; } = 60;

    public (int Width, int Height) Size
    {
        get => (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        set
        {
            Raylib.SetWindowSize(value.Width, value.Height);
            // The system answers a moment later, and a run that nobody watches doesn't listen to it.
            for (var i = 0; i < 10; i++)
            {
                Raylib.WaitTime(Glance);
                Raylib.PollInputEvents();
            }
            graphics.FitToWindow();
        }
    }

    /// <summary>The player has asked to close it.</summary>
    public bool ShouldClose { get; private set; }

    /// <summary>Shown by the system in title bar and task bar.</summary>
    public unsafe void SetIcon(Picture icon)
    {
        fixed (byte* pixels = icon.Pixels)
            Raylib.SetWindowIcon(
                new Image
                {
                    Data = pixels,
                    Width = icon.Width,
                    Height = icon.Height,
                    Mipmaps = 1,
                    Format = PixelFormat.UncompressedR8G8B8A8,
                }
            );
    }

    /// <summary>Told how many milliseconds each picture took, from its first step until the system had it.</summary>
    public Action<double>? Shown { get; set; }

    /// <summary>
    /// Steps the world until the player closes the window, the game quits or <paramref name="goesOn"/>, asked after each
    /// picture and before it is shown, says no.
    /// </summary>
    public void Run(Func<bool>? goesOn = null)
    {
        while (!ShouldClose && !World.IsQuitting)
        {
            var steps = Wait();
            var begun = clock.Elapsed;
            Poll();
            for (var i = 1; i <= steps && !World.IsQuitting; i++)
            {
                graphics.Draws = i == steps;
                World.Step(1.0 / StepsPerSecond);
            }
            Clock.KeepUpWith(DateTime.UtcNow);
            graphics.Draws = true;
            if (goesOn?.Invoke() == false)
                return;
            Show();
            var taken = (clock.Elapsed - begun).TotalMilliseconds;
            graphics.SpareTime.Note(taken);
            Shown?.Invoke(taken);
        }
    }

    /// <summary>Steps the world without waiting for the clock, and draws only the frames that are asked for.</summary>
    public void RunUnwatched(Func<bool> draws, Func<bool> goesOn)
    {
        Poll();
        while (!World.IsQuitting)
        {
            graphics.Draws = draws();
            World.Step();
            if (!goesOn())
                return;
            if (graphics.Draws)
                Show();
        }
    }

    /// <summary>Sleeps until the next step is due; gives the number of steps that are due then.</summary>
    int Wait()
    {
        var length = 1.0 / StepsPerSecond;
        for (double left; (left = next - clock.Elapsed.TotalSeconds) > 0; )
        {
            Raylib.WaitTime(Math.Min(left, Glance));
            if (left > Glance)
                Poll();
        }
        var steps = 0;
        while (next <= clock.Elapsed.TotalSeconds && steps < MostSteps)
        {
            next += length;
            steps++;
        }
        if (steps == MostSteps)
            next = Math.Max(next, clock.Elapsed.TotalSeconds);
        return Math.Max(1, steps);
    }

    /// <summary>Takes over what the system has to say: keys, pointer, focus.</summary>
    public void Poll()
    {
        Raylib.PollInputEvents();
        // The next look forgets it.
        ShouldClose |= Raylib.WindowShouldClose();
        input.Poll();
        var away = !Raylib.IsWindowFocused() || Raylib.IsWindowMinimized();
        // On a display without a window manager no window ever has the focus, and the player is there all the same.
        hadFocus |= !away;
        away &= hadFocus;
        var now = clock.Elapsed.TotalSeconds;
        if (!away)
            awaySince = -1;
        else if (awaySince < 0)
            awaySince = now;
        var reported = away && now - awaySince >= ShortestAbsence;
        if (reported == isAway)
            return;
        isAway = reported;
        World.SetFocus(!isAway);
    }

    /// <summary>Shows what has been drawn since the last call.</summary>
    public void Show() => Raylib.SwapScreenBuffer();

    public void Dispose()
    {
        graphics.Dispose();
        Graphics.Device = new NoGraphics();
        Audio.Device = new NoSound();
        sound.Dispose();
        Raylib.CloseWindow();
    }
}
