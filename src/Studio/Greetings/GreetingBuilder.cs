using Kestrin.Studio.Sound;
using Kestrin.Studio.Sound.Checks;
using Kestrin.Studio.Sound.Effects;

namespace Kestrin.Studio.Greetings;

/// <summary>The heroes' voices. They are sounds like others, but lie in a folder for each language.</summary>
public sealed class GreetingBuilder : IBuilder
{
    const string File = "sound/voices.txt",
        Table = "tables/CSVTable/resource_sound_voice.csv";

    /// <summary>Of the languages that the game knows, players can choose the voices of this one.</summary>
    const string Folder = "sound/voice/japanese/";

    public string Kind => "greetings";
    public IReadOnlyList<string> Sources => ["Sound", "Greetings"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        if (!content.Has(File))
            yield break;
        foreach (var voice in EffectReader.Read(content, File))
        {
            var name = Folder + voice.Name;
            yield return new(name, [File], [name + ".ogg"], folders => Write(folders, name, voice));
        }
    }

    static void Write(StepFolders folders, string name, Effect voice)
    {
        var clip = EffectPlayer.Play(voice, 0);
        Ogg.Write(clip, folders.Out(name + ".ogg"));
        if (Levels.Faults(name, loops: false, clip).FirstOrDefault() is { } fault)
            throw new ContentException(new(File, voice.Line, fault));
    }

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        var written = content.Has(File) ? EffectReader.Read(content, File).Select(voice => voice.Name).ToHashSet() : [];
        var lines = content.Has(Table) ? content.Text(Table).Split('\n') : [];
        for (var i = 2; i < lines.Length; i++) // below the names and the kinds of the columns
            if (lines[i].Split(';') is [_, _, var name, ..] && !written.Contains(name))
                yield return new(Table, i + 1, $"nobody has written {name}");
    }
}
