/*
 * Prints a piece to the console bar by bar: the themes that start there, then a row for each
 * pitched track with notes starting in that bar. IsIn decides for themes and notes alike which bar
 * they belong to.
 */
using Kestrin.Studio.Sound.Music;

namespace Kestrin.Studio.Sound.Checks;

/// <summary>Writes a piece out by bars and players.</summary>
static class Score
{
    public static void Print(Piece piece)
    {
        Console.WriteLine($"{piece.Title}: {piece.Quarters / piece.Bar:f0} bars, {piece.Seconds:f0} s");
        for (double bar = 0; bar < piece.Quarters - 0.01; bar += piece.Bar)
        {
            string themes = string.Join(", ", piece.Themes.Where(t => IsIn(t.At, bar, piece)).Select(t => t.Phrase));
            Console.WriteLine($"\n{bar / piece.Bar + 1:f0}  {themes}");
            foreach (Track track in piece.Tracks.Where(t => t.Drum == 0))
            {
                var notes = track.Notes.Where(n => IsIn(n.At, bar, piece)).OrderBy(n => n.At).ThenBy(n => n.Key).GroupBy(n => n.At);
                // Beats count from 1, so a note at 5.5 in the bar that starts at 4 prints as 2.5.
                string text = string.Join("  ", notes.Select(chord =>
                    $"{chord.Key - bar + 1:0.##} {string.Join('+', chord.Select(n => Harmony.NameOf(n.Key)))}"));
                if (text.Length > 0)
                    Console.WriteLine($"   {track.Name,-10} {text}");
            }
        }
    }

    /// <summary>
    /// Both edges sit 0.01 early, so a start at 3.995 through rounding still counts to the bar at
    /// 4.
    /// </summary>
    private static bool IsIn(double at, double bar, Piece piece) => at > bar - 0.01 && at < bar + piece.Bar - 0.01;
}
