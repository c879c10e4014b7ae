/*
 * Plans one build step for each film and language, and makes the film when that step's function is
 * called. Steps takes the shots from Film.Read and the texts from Lines. Make then has a
 * FilmPainter paint the frames, lets Music cut and fade the track, and hands both to VideoFile.
 * Check finds shots whose text is missing in some language.
 */
using Kestrin.Engine;
using Kestrin.Studio.Sound;
using Clip = Kestrin.Studio.Sound.Clip;

namespace Kestrin.Studio.Films;

/// <summary>Makes the films, one for each language: "streaming_movie/intro_korean.mp4", as the game asks for them.</summary>
public sealed class FilmBuilder : IBuilder
{
    const string Texts = "texts/cutscene_string.csv";

    /// <summary>The music fades over the last seconds.</summary>
    const float Fade = 3;

    public string Kind => "films";
    public IReadOnlyList<string> Sources => ["Films"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        foreach (var file in content.Files("films", "*.xml"))
        {
            var film = Film.Read(content, file);
            string[] pictures = [.. film.Shots.Select(shot => shot.Picture).Distinct()];
            foreach (var (language, lines) in Lines(content))
            {
                var output = $"{film.File}_{language.ToLowerInvariant()}.mp4";
                // Make reads the music from the output folder, so it must be there before this
                // step runs. Key holds the texts that this film shows: a change to one of them
                // changes the key, one to other lines doesn't. A missing line counts as empty
                // here.
                yield return new(output, [file], [output], folders => Make(folders, film, lines, output))
                {
                    Needs = [.. pictures, film.Music + ".ogg"],
                    Key = string.Join('|', film.Shots.Select(shot => lines.GetValueOrDefault(shot.Line))),
                };
            }
        }
    }

    /// <summary>
    /// A shot is reported once, however many languages lack its line.
    /// </summary>
    public IEnumerable<Mistake> Check(ContentFolder content) =>
        from file in content.Files("films", "*.xml")
        from shot in Film.Read(content, file).Shots
        where Lines(content).Any(language => !language.Lines.ContainsKey(shot.Line))
        select new Mistake(file, 0, $"there is no line {shot.Line}");

    /// <summary>The films' texts by their numbers, in each language that they are written in.</summary>
    static IEnumerable<(string Language, Dictionary<int, string> Lines)> Lines(ContentFolder content)
    {
        string[][] rows = [.. content.Text(Texts).Split('\n').Select(line => line.TrimEnd('\r').Split(';'))];
        // Column 0 holds the numbers, and the languages follow up to the column "voices", which
        // must exist to end the loop.
        for (var column = 1; rows[0][column] != "voices"; column++)
        {
            var at = column;
            yield return (
                rows[0][at],
                rows.Skip(2).Where(row => row.Length > at).ToDictionary(row => int.Parse(row[0]), row => row[at])
            );
        }
    }

    static void Make(StepFolders folders, Film film, Dictionary<int, string> lines, string output)
    {
        using var painter = new FilmPainter(film, lines, folders);
        var pictures = new List<byte[]>();
        // A started frame counts in full: 1.05 seconds at a rate of 10 make 11 frames. They are
        // all held in memory until the file is written.
        for (var i = 0; i < film.Seconds * film.Rate; i++)
            pictures.Add(painter.Paint(i / film.Rate));
        using var file = File.Create(folders.Out(output));
        VideoFile.Write(file, film.Width, film.Height, film.Rate, pictures, Music(folders, film));
    }

    static byte[] Music(StepFolders folders, Film film)
    {
        var music = new AudioClip(File.ReadAllBytes(folders.Out(film.Music + ".ogg"))).Decode();
        // The samples of left and right alternate, so half their number is the length. Music
        // shorter than the film ends the clip early.
        var clip = new Clip(Math.Min(Clip.Samples(film.Seconds), music.Length / 2));
        for (var i = 0; i < clip.Length; i++)
        {
            // Fades by the time left in the clip, so 1.5 seconds before its end the gain is half.
            // The division also brings 16-bit samples to the range of about -1 to 1.
            var gain = Math.Clamp((clip.Length - i) / (Fade * Clip.Rate), 0, 1) / short.MaxValue;
            clip.Left[i] = music[i * 2] * gain;
            clip.Right[i] = music[i * 2 + 1] * gain;
        }
        var sound = new MemoryStream();
        Ogg.Write(clip, sound);
        return sound.ToArray();
    }
}
