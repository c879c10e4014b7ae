/*
 * Offers one build step for each piece and for each take of an effect, and checks the texts
 * against each other and against the game's tables. Steps only describes the work: a clip is
 * played, written and tested for flaws when the step's own function runs. Check relies on this, as
 * it lists the steps just to learn their names.
 */
using System.Text.Json;
using Kestrin.Studio.Sound.Checks;
using Kestrin.Studio.Sound.Effects;
using Kestrin.Studio.Sound.Music;

namespace Kestrin.Studio.Sound;

/// <summary>Plays the texts of sounds and music into OGG files, named as the game's tables name them.</summary>
public sealed class SoundBuilder : IBuilder
{
    private static readonly string[] Tables = ["resource_sound_fx", "resource_game_bgm"];
    /// <summary>
    /// The serializer leaves out fields by default, and the values of a tuple are fields, so
    /// without this they would be missing from the key.
    /// </summary>
    private static readonly JsonSerializerOptions WithPairs = new() { IncludeFields = true };

    public string Kind => "sound";
    public IReadOnlyList<string> Sources => ["Sound"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        if (!content.Has(Catalogue.EffectsFile))
            yield break;
        var catalogue = new Catalogue(content);
        // The long ones first, so that no core is left alone with them at the end.
        foreach (string file in catalogue.PieceFiles)
        {
            string name = "music/" + Path.GetFileNameWithoutExtension(file);
            yield return new(
                name,
                [file, Catalogue.ThemeFile],
                [name + ".ogg"],
                folders => Write(folders, name, PiecePlayer.Play(catalogue.Piece(file)), loops: true, new(file, 1, ""))
            );
        }
        foreach (Effect effect in catalogue.Effects)
            for (int i = 0; i < effect.Takes; i++)
            {
                // The function below runs later, when the loop has ended, and would then see the
                // final i: with 3 takes, each step would play take 3. The copy keeps its own
                // number.
                int take = i;
                string name = "sound/fx/" + effect.FileName(take);
                yield return new(
                    name,
                    [],
                    [name + ".ogg"],
                    folders =>
                        Write(
                            folders,
                            name,
                            EffectPlayer.Play(effect, take),
                            effect.Loop > 0,
                            new(Catalogue.EffectsFile, effect.Line, "")
                        )
                )
                {
                    // The effect's own values stand as key here, where a piece lists its files
                    // instead.
                    Key = JsonSerializer.Serialize(effect, WithPairs),
                };
            }
    }

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        var catalogue = new Catalogue(content);
        foreach (string fault in RewardTunes.Faults(catalogue.Effects))
            yield return new(Catalogue.EffectsFile, 0, fault);
        foreach (string file in catalogue.PieceFiles)
        foreach (string fault in Harmony.Faults(catalogue.Piece(file)))
            yield return new(file, 0, fault);

        // Names carry their folder but no ending, such as "music/" and the file's name, and the
        // tables must spell them the same way.
        var names = Steps(content).Select(step => step.Name).ToHashSet();
        foreach (string table in Tables)
        {
            string file = $"tables/CSVTable/{table}.csv";
            // A table that isn't there counts as empty and yields no mistakes.
            string[] lines = content.Has(file) ? content.Text(file).Split('\n') : [];
            for (int i = 2; i < lines.Length; i++) // below the names and the kinds of the columns
                if (lines[i].Split(';') is [_, _, var name, ..] && !names.Contains(name))
                    yield return new(file, i + 1, $"nobody has written {name}");
        }
    }

    /// <summary>A sound with a flaw is written all the same: the game would rather play it than nothing.</summary>
    private static void Write(StepFolders folders, string name, Clip clip, bool loops, Mistake place)
    {
        Ogg.Write(clip, folders.Out(name + ".ogg"));
        string[] faults = [.. Levels.Faults(name, loops, clip)];
        // All flaws go into one exception, since the first throw ends the step; the place brings
        // file and line, and only its reason is replaced.
        if (faults.Length > 0)
            throw new ContentException(place with { Reason = string.Join("; ", faults) });
    }
}
