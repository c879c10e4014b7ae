/*
 * Renders the layers of an effect to voices, mixes them into a stereo clip and adds the room's
 * answer. The clip is then looped, brought to its loudness, trimmed if it doesn't loop, and
 * limited, in that order. All chance comes from one generator seeded by name and take, so adding,
 * dropping or reordering a draw changes the sounds that follow it.
 */
using Kestrin.Studio.Sound.Shaping;
using Kestrin.Studio.Sound.Sources;

namespace Kestrin.Studio.Sound.Effects;

/// <summary>Renders one version of an effect. The same name and version always give the same samples.</summary>
static class EffectPlayer
{
    /// <summary>Peaks stay 2 dB below full scale, since the encoder may lift them a little.</summary>
    public const double Ceiling = 0.79;

    public static Clip Play(Effect effect, int take)
    {
        // The hash is worked out by hand because string.GetHashCode differs from one process to
        // the next.
        var random = new Random(effect.Name.Aggregate(take * 7919 + 17, (seed, letter) => unchecked(seed * 31 + letter)));
        double tune = 1 + effect.Vary / 100 * (random.NextDouble() * 2 - 1);
        // The list is needed: notes are gone through twice below, and a lazy sequence would render
        // them again with other random numbers.
        var notes = effect.Layers.SelectMany(layer => Notes(layer, tune, random)).ToList();

        int end = notes.Max(n => n.Start + n.Voice.Length);
        var clip = new Clip(end + Clip.Samples(effect.Room.Seconds));
        var send = new float[end];
        foreach (var (voice, start, gain, pan) in notes)
        {
            clip.Add(voice, start, gain, pan);
            for (int i = 0; i < voice.Length; i++)
                send[start + i] += (float)(voice[i] * gain * effect.Room.Share / 100);
        }
        if (effect.Room.Share > 0)
            new Room(effect.Room.Seconds).Answer(send, clip);

        bool loops = effect.Loop > 0;
        // Folding the tail onto the start changes the loudness, so it comes before the
        // measurement.
        if (loops)
            clip.Wrap(Clip.Samples(effect.Loop));
        // A clip measured at -30 with a target of -24 is raised by 6 dB, about twice the
        // amplitude.
        clip.Scale(Math.Pow(10, (effect.Loudness - Loudness.OfEffect(clip)) / 20));
        if (!loops)
            clip.Trim(0.0006, 0.02);
        // Limiting comes last because the scaling above can lift peaks past the ceiling.
        Limiter.Apply(clip, Ceiling, loops);
        return clip;
    }

    private static IEnumerable<(float[] Voice, int Start, double Gain, double Pan)> Notes(Layer layer, double tune, Random random)
    {
        int count = layer.Pitches.Count * layer.Times;
        for (int i = 0; i < count; i++)
        {
            Pitch pitch = Pitch.Parse(layer.Pitches[i % layer.Pitches.Count]).Times(tune);
            float[] voice = Voices.Play(layer.Source, pitch, layer.Hold, layer.Force, random);
            Cut(voice, layer);
            if (layer.Stop > 0)
                Fade.Out(voice, layer.Stop, 0.06);
            double start = layer.At + i * layer.Gap + layer.Scatter * random.NextDouble();
            // Four notes with level -4 and grow 6 get -4, -2, 0 and 2 dB; Math.Max avoids dividing
            // by zero for a single note.
            double level = layer.Level + layer.Grow * i / Math.Max(1, count - 1);
            double spread = layer.Scatter > 0 ? (random.NextDouble() - 0.5) * 0.6 : 0;
            yield return (voice, Clip.Samples(start), Math.Pow(10, level / 20), layer.Pan + spread);
        }
    }

    /// <summary>
    /// Below keeps the filter's high output and Above its low one, so with both set a band between
    /// them remains. The voice is changed in place.
    /// </summary>
    private static void Cut(float[] voice, Layer layer)
    {
        if (layer.Below > 0)
        {
            var filter = new Filter(layer.Below, 0.7);
            for (int i = 0; i < voice.Length; i++)
            {
                filter.Step(voice[i]);
                voice[i] = (float)filter.High;
            }
        }
        if (layer.Above > 0)
        {
            var filter = new Filter(layer.Above, 0.7);
            for (int i = 0; i < voice.Length; i++)
            {
                filter.Step(voice[i]);
                voice[i] = (float)filter.Low;
            }
        }
    }
}
