using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>Feeds the loudspeakers from a thread of its own, so that neither loading nor a slow frame is heard.</summary>
sealed class RaylibSound : ISoundDevice
{
    /// <summary>Two blocks of this many frames are on their way: 46 ms.</summary>
    const int Block = 1024;

    readonly Mixer mixer = new();
    readonly Thread feeder;
    volatile bool ends;

    internal RaylibSound()
    {
        feeder = new Thread(Feed)
        {
            Name = "Sound",
            IsBackground = true,
            Priority = ThreadPriority.AboveNormal,
        };
        feeder.Start();
    }

    public void Play(Voice voice) => mixer.Add(voice);

    void Feed()
    {
        using (mixer)
            if (HasSoundCard)
                Play();
            else
                Log.Info("This machine has no sound card");
    }

    unsafe void Play()
    {
        // Finding the loudspeakers may take a moment; the window does not wait for it.
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warn("There is nothing to play sounds on");
            return;
        }
        Raylib.SetAudioStreamBufferSizeDefault(Block);
        var stream = Raylib.LoadAudioStream(AudioClip.Rate, sizeof(float) * 8, AudioClip.Channels);
        Raylib.PlayAudioStream(stream);
        var frames = new float[Block * AudioClip.Channels];
        while (!ends)
            if (Raylib.IsAudioStreamProcessed(stream))
            {
                mixer.Mix(frames);
                fixed (float* first = frames)
                    Raylib.UpdateAudioStream(stream, first, Block);
            }
            else
                Thread.Sleep(3);
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>Linux complains at length when it is asked for one that isn't there.</summary>
    static bool HasSoundCard =>
        !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") != null
        || Directory.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/run", "pulse"));

    public void Dispose()
    {
        ends = true;
        feeder.Join(TimeSpan.FromSeconds(2));
    }
}
