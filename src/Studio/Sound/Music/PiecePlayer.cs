using Kestrin.Studio.Sound.Shaping;
using Kestrin.Studio.Sound.Sources;

namespace Kestrin.Studio.Sound.Music;

/// <summary>Renders a piece as a loop at one loudness.</summary>
static class PiecePlayer
{
    /// <summary>LUFS of every piece.</summary>
    public const double Level = -16;

    public static Clip Play(Piece piece)
    {
        int length = Clip.Samples(piece.Seconds);
        var clip = new Clip(length + Clip.Samples(4));
        var send = new float[clip.Length];
        var takes = new Voices.Takes();
        foreach (Track track in piece.Tracks)
            Play(piece, track, takes, clip, send);
        new Room(piece.Room.Seconds).Answer(send, clip);
        Polish(clip);

        clip.Wrap(length);
        // Turning down the peaks costs a little loudness, so measure again.
        for (int round = 0; round < 3; round++)
        {
            clip.Scale(Math.Pow(10, (Level - Loudness.OfMusic(clip)) / 20));
            Limiter.Apply(clip, Effects.EffectPlayer.Ceiling, loops: true);
        }
        return clip;
    }

    private static void Play(Piece piece, Track track, Voices.Takes takes, Clip clip, float[] send)
    {
        var random = new Random(track.Name.Sum(letter => letter * 37));
        double quarter = 60 / piece.Tempo;
        double mood = 0; // a slow drift of the loudness, as breath and arms have it
        foreach (Note note in track.Notes.OrderBy(n => n.At).ThenBy(n => n.Key))
        {
            mood = mood * 0.9 + (random.NextDouble() - 0.5) * 0.5;

            double inBeat = note.At / 0.5 % 2;
            double late = Math.Abs(inBeat - 1) < 0.01 ? piece.Swing * 0.5 * quarter : 0;
            double miss = (random.NextDouble() + random.NextDouble() - 1) * piece.Human / 1000;
            double start = note.At * quarter + late + miss;

            double accent = note.Accent + mood + Stress(piece, note.At);
            double force = Math.Clamp(track.Force + accent * 0.05, 0.05, 1);
            float[] voice = takes.Play(track.Source, note.Key, note.Length * quarter * track.Hold, force, random);
            double gain = Math.Pow(10, (track.Level + accent) / 20);
            int place = Math.Max(0, Clip.Samples(start));
            clip.Add(voice, place, gain, track.Pan);
            float share = (float)(gain * piece.Room.Share * track.Room);
            for (int i = 0; i < voice.Length && place + i < send.Length; i++)
                send[place + i] += voice[i] * share;
        }
    }

    /// <summary>Decibels by which players lean on the strong places of a bar.</summary>
    private static double Stress(Piece piece, double at)
    {
        double inBar = at % piece.Bar;
        if (inBar < 0.01)
            return 0.8;
        return inBar % piece.Beat < 0.01 ? 0 : -1;
    }

    /// <summary>
    /// Takes away what lies below 35 Hz, which is no music but needs room, and lifts the upper half a little,
    /// so that the tunes come through on small speakers.
    /// </summary>
    private static void Polish(Clip clip)
    {
        foreach (float[] side in new[] { clip.Left, clip.Right })
        {
            var rumble = new Filter(35, 0.7);
            var upper = new Filter(1400, 0.5);
            for (int i = 0; i < side.Length; i++)
            {
                rumble.Step(side[i]);
                upper.Step(rumble.High);
                side[i] = (float)(rumble.High + 0.3 * upper.High);
            }
        }
    }
}
