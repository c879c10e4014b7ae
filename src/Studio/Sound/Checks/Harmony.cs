/*
 * Checks the sung notes of a piece against the chords below them, the scale and each other, and
 * gives a sentence for each fault. Faults works through them in that order; ChordsDuring finds the
 * chords that sound with a note, and Tones makes them comparable with keys. Times are in quarters,
 * and pitches are compared within the octave by their remainder of 12.
 */
using Kestrin.Studio.Sound.Music;

namespace Kestrin.Studio.Sound.Checks;

/// <summary>Finds what would sound like a wrong note, by reading the notes.</summary>
static class Harmony
{
    private static readonly string[] Names = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    /// <summary>Quarters that two notes must last together before anybody minds.</summary>
    private const double Bearable = 0.8;

    /// <summary>
    /// Key 60 gives C4: remainder 0, and 60 / 12 - 1 is 4.
    /// </summary>
    public static string NameOf(int key) => Names[key % 12] + (key / 12 - 1);

    public static IEnumerable<string> Faults(Piece piece)
    {
        if (piece.Themes.Count == 0)
            yield return $"{piece.Name}: the ship's theme doesn't come";
        // The order by start lets the search for pairs below stop early.
        var sung = piece
            .Tracks.SelectMany(t => t.Notes.Where(n => n.Sung).Select(n => (Track: t, Note: n)))
            .OrderBy(n => n.Note.At)
            .ToList();
        foreach (var (track, note) in sung)
        {
            string place = $"{piece.Name}, bar {Math.Floor(note.At / piece.Bar) + 1}, {track.Name} {NameOf(note.Key)}";
            foreach (var (at, chord, end) in ChordsDuring(piece, note))
            {
                // The overlap runs from the later start to the earlier end.
                double together = Math.Min(end, note.At + note.Length) - Math.Max(at, note.At);
                if (together < Bearable)
                    continue;
                int[] tones = Tones(piece, chord);
                // Over C, E and G, an F is 5 and lies one above E, so it rubs; a B is 11 and
                // passes.
                int own = note.Key % 12;
                // A half step above a tone of the chord hurts; one below is a friendly major seventh, unless it is the root's.
                if (!tones.Contains(own) && tones.Any(t => (own - t + 12) % 12 == 1))
                    yield return $"{place} rubs against its chord";
            }
            // A note outside the scale is excused by any chord that it touches and that contains
            // it, however briefly.
            if (
                !piece.Scale.Contains(note.Key)
                && !ChordsDuring(piece, note).Any(c => Tones(piece, c.Chord).Contains(note.Key % 12))
            )
                yield return $"{place} is outside the key";
        }
        for (int i = 0; i < sung.Count; i++)
        {
            // Later notes start no earlier, so the first one past the end finishes the search. The
            // margin lets notes that barely overlap pass.
            for (int j = i + 1; j < sung.Count && sung[j].Note.At < sung[i].Note.At + sung[i].Note.Length - 0.01; j++)
            {
                Note a = sung[i].Note,
                    b = sung[j].Note;
                double together = Math.Min(a.At + a.Length, b.At + b.Length) - Math.Max(a.At, b.At);
                int apart = Math.Abs(a.Key - b.Key);
                // Catches half steps, also with octaves between them, and major sevenths. Whole
                // steps count only when held for more than 1.5 quarters.
                if (together >= Bearable && (apart % 12 == 1 || apart == 11 || (apart == 2 && together > 1.5)))
                    yield return $"{piece.Name}, bar {Math.Floor(b.At / piece.Bar) + 1}, {sung[i].Track.Name} {NameOf(a.Key)} and {sung[j].Track.Name} {NameOf(b.Key)} are too close";
            }
        }
    }

    /// <summary>
    /// Chord tones count from the tonic: with a tonic of 7, the tones 0, 4 and 7 become 7, 11 and
    /// 2.
    /// </summary>
    private static int[] Tones(Piece piece, Chord chord) => [.. chord.Tones.Select(t => (t + piece.Scale.Tonic) % 12)];

    private static IEnumerable<(double At, Chord Chord, double End)> ChordsDuring(Piece piece, Note note)
    {
        for (int i = 0; i < piece.Chords.Count; i++)
        {
            // A chord lasts until the next one starts, the last until the piece ends, so the
            // chords must be in order of time.
            double end = i + 1 < piece.Chords.Count ? piece.Chords[i + 1].At : piece.Quarters;
            if (piece.Chords[i].At < note.At + note.Length && end > note.At)
                yield return (piece.Chords[i].At, piece.Chords[i].Chord, end);
        }
    }
}
