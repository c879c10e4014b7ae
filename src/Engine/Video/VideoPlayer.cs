namespace Kestrin.Engine;

public enum VideoState
{
    NOT_READY,
    READY,
    END,
    PLAYING,
    PAUSED,
    STOPPED,
    ERROR,
}

/// <summary>
/// Shows films. Its events come one frame after <see cref="Load"/> at the earliest, so that they may be set after it, and every
/// load ends in one of them. Films run on real time, also where nobody sees them.
/// </summary>
public class VideoPlayer : Motion
{
    /// <summary>The film could not be fetched, or is none.</summary>
    public const int Unreachable = 1,
        Damaged = 2;

    /// <summary>Shows the pictures; the one on its own object when there is none.</summary>
    public TextureWidget? Screen;
    public float Volume = 1;

    /// <summary>Can be played.</summary>
    public EventList Ready = new();
    public EventList Ended = new();

    /// <summary>Gets one of the codes above, and 0.</summary>
    public Action<int, int>? Failed;

    Transfer? transfer;
    VideoFile? film;
    Voice? sound;
    Picture? picture;
    byte[] spare = [];
    Task<bool>? decoding;
    int shown = -1,
        coming;
    double time;
    long began;
    bool wanted;

    public VideoState State { get; private set; }
    public bool IsPlaying => State == VideoState.PLAYING;

    /// <summary>In seconds.</summary>
    public double Time => time;

    /// <summary>From a server, or from the disk.</summary>
    public void Load(string address)
    {
        Unload();
        transfer = Transfer.Get(address);
    }

    /// <summary>Begins as soon as it can, from the start after an end or a stop.</summary>
    public void Play()
    {
        wanted = film == null && transfer != null;
        if (film == null || IsPlaying)
            return;
        if (State == VideoState.PAUSED && sound != null)
            sound.IsPaused = false;
        else if (State != VideoState.PAUSED)
        {
            time = 0;
            sound = Audio.Play(film.Sound, Volume);
        }
        State = VideoState.PLAYING;
        began = Clock.Frame;
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        State = VideoState.PAUSED;
        if (sound != null)
            sound.IsPaused = true;
    }

    public void Stop()
    {
        wanted = false;
        if (film == null)
            return;
        State = VideoState.STOPPED;
        time = 0;
        Silence();
    }

    public void Unload()
    {
        Silence();
        transfer?.Dispose();
        decoding?.Wait();
        transfer = null;
        film = null;
        decoding = null;
        wanted = false;
        State = VideoState.NOT_READY;
        time = 0;
        shown = -1;
        if (Shows is { } screen && screen.Picture == picture)
            screen.Picture = null;
        World.DestroyNow(picture);
        picture = null;
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        Pause();
    }

    public override void OnDestroyed() => Unload();

    TextureWidget? Shows => Screen.Alive() ?? Get<TextureWidget>();

    void Silence()
    {
        sound?.Stop();
        sound = null;
    }

    protected override void Advance(double seconds)
    {
        if (transfer is { IsDone: true })
            Open();
        if (!IsPlaying || film == null || began == Clock.Frame)
            return;
        // A gap is audible but not visible, so pictures follow the sound.
        time = sound is { IsOver: false } ? sound.Time : time + seconds;
        if (sound != null)
            sound.Volume = Volume;
        if (time < film.Seconds - 1e-6)
        {
            if (Graphics.Device.Draws)
                Show(film, (int)(time * film.Rate));
            return;
        }
        time = film.Seconds;
        State = VideoState.END;
        Silence();
        Ended.Fire();
    }

    void Open()
    {
        var fetched = transfer!;
        var plays = wanted;
        transfer = null;
        wanted = false;
        var code = fetched.Error != null ? Unreachable : Damaged;
        try
        {
            if (fetched.Error != null)
                throw new InvalidDataException(fetched.Error);
            film = new VideoFile(fetched.Bytes);
            State = VideoState.READY;
        }
        catch (InvalidDataException e)
        {
            Log.Warn($"The film {fetched.Address} can't be played: {e.Message}");
            State = VideoState.ERROR;
            Failed?.Invoke(code, 0);
            return;
        }
        Ready.Fire();
        if (plays)
            Play();
    }

    /// <summary>Decodes beside the game, into one of two buffers, and shows what is finished.</summary>
    void Show(VideoFile from, int wantedPicture)
    {
        if (decoding is { IsCompleted: false } && !World.Settings.Repeatable)
            return;
        if (decoding != null)
        {
            if (decoding.Result)
                TakeOver(from);
            decoding = null;
        }
        if (shown == wantedPicture)
            return;
        coming = wantedPicture;
        if (spare.Length != from.Width * from.Height * 4)
            spare = new byte[from.Width * from.Height * 4];
        decoding = Task.Run(() => Picture.Decode(from.Picture(wantedPicture), from.Width, from.Height, spare));
    }

    void TakeOver(VideoFile from)
    {
        var old = picture?.Pixels;
        if (picture == null)
            picture = new Picture(from.Width, from.Height, spare) { Name = "Film" };
        else
            picture.Replace(from.Width, from.Height, spare);
        spare = old ?? [];
        shown = coming;
        if (Shows is { } screen)
            screen.Picture = picture;
    }
}
