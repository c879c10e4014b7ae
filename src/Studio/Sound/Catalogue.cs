/*
 * Finds and reads the sound texts through the content folder. Effects and theme phrases are read
 * at their first use and then kept, while Piece reads its file at each call and hands over the
 * theme's phrases.
 */
using Kestrin.Studio.Sound.Effects;
using Kestrin.Studio.Sound.Music;

namespace Kestrin.Studio.Sound;

/// <summary>The texts of all sounds: effects in one file, a file for each piece of music.</summary>
sealed class Catalogue(ContentFolder content)
{
    public const string EffectsFile = "sound/effects.txt",
        MusicFolder = "sound/music",
        ThemeFile = MusicFolder + "/ship.txt";

    private readonly Lazy<List<Effect>> effects = new(() => EffectReader.Read(content, EffectsFile));
    private readonly Lazy<IReadOnlyDictionary<string, string>> theme = new(() => PieceReader.ReadPhrases(content, ThemeFile));

    public IReadOnlyList<Effect> Effects => effects.Value;

    /// <summary>
    /// The theme is left out by comparing paths as text, so they must be written as in ThemeFile.
    /// </summary>
    public IEnumerable<string> PieceFiles => content.Files(MusicFolder, "*.txt").Where(file => file != ThemeFile);

    public Piece Piece(string file) => PieceReader.Read(content, file, theme.Value);
}
