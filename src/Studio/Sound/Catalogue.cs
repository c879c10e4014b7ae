using Kestrin.Studio.Sound.Effects;
using Kestrin.Studio.Sound.Music;

namespace Kestrin.Studio.Sound;

/// <summary>All sounds that the texts of one folder describe.</summary>
sealed class Catalogue
{
    /// <summary>One file to be: <paramref name="Name"/> is its path without extension, as the game's tables write it.</summary>
    public sealed record Entry(string Name, bool Loops, Func<Clip> Render);

    public Catalogue(string folder)
    {
        Effects = EffectReader.Read(Path.Combine(folder, "effects.txt"));
        string music = Path.Combine(folder, "music");
        const string theme = "ship.txt";
        var phrases = PieceReader.ReadPhrases(Path.Combine(music, theme));
        Pieces = [.. Directory.GetFiles(music, "*.txt").Order()
            .Where(path => Path.GetFileName(path) != theme)
            .Select(path => PieceReader.Read(path, phrases))];
    }

    public IReadOnlyList<Effect> Effects { get; }
    public IReadOnlyList<Piece> Pieces { get; }

    /// <summary>The long ones first, so that no core is left alone with them at the end.</summary>
    public IEnumerable<Entry> Entries =>
        Pieces.Select(piece => new Entry("music/" + piece.Name, Loops: true, () => PiecePlayer.Play(piece)))
            .Concat(from effect in Effects
                    from take in Enumerable.Range(0, effect.Takes)
                    select new Entry("sound/fx/" + effect.FileName(take), effect.Loop > 0, () => EffectPlayer.Play(effect, take)));
}
