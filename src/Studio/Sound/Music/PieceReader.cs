/*
 * Turns the text of a piece into a Piece in two passes. The first sorts the lines into head,
 * tracks and sections, and keeps each part as plain text with its line number. The second follows
 * the order given in the head and has one PartReader write each section's notes into the tracks,
 * each section starting where the one before it ended. Lines and parts are read inside At, which
 * gives a mistake in the text its file and line.
 */
using System.Globalization;
using Kestrin.Studio.Sound.Sources;

namespace Kestrin.Studio.Sound.Music;

/// <summary>Reads the file of a piece: its head, its tracks, and the sections in their order. <c>sound.md</c> explains how it is written.</summary>
sealed class PieceReader
{
    private readonly ContentFolder content;
    private readonly string file;
    private readonly IReadOnlyDictionary<string, string> phrases;
    private readonly Dictionary<string, string> head = [];
    private readonly Dictionary<string, Track> tracks = [];
    /// <summary>
    /// Parts stay text here, because a section is read anew each time the order names it, at its
    /// new place in the piece.
    /// </summary>
    private readonly Dictionary<string, Section> sections = [];

    private PieceReader(ContentFolder content, string file, IReadOnlyDictionary<string, string> phrases)
    {
        this.content = content;
        this.file = file;
        this.phrases = phrases;
    }

    /// <summary>Who plays what in a section, and where that is written.</summary>
    private sealed record Section(double Level, Dictionary<string, (string Text, int Line)> Parts);

    /// <summary>Reads <c>ship.txt</c>: the theme's phrases by name, which the pieces quote in braces.</summary>
    public static IReadOnlyDictionary<string, string> ReadPhrases(ContentFolder content, string file) =>
        content
            .Text(file)
            .Split('\n')
            .Where(line => line.Length > 0 && line[0] != '#')
            .Select(line => line.Split(' ', 2))
            .ToDictionary(parts => parts[0], parts => parts[1].Trim());

    /// <summary>
    /// Each call takes a fresh reader, as reading fills the dictionaries and adds notes to the
    /// tracks.
    /// </summary>
    public static Piece Read(ContentFolder content, string file, IReadOnlyDictionary<string, string> phrases) =>
        new PieceReader(content, file, phrases).Read();

    private Piece Read()
    {
        string[] lines = content.Text(file).Split('\n');
        Section? section = null;
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line.Length > 0 && line[0] != '#')
                At(i + 1, () => section = ReadLine(line, i + 1, section));
        }

        var scale = new Scale(Head("key"));
        string[] meter = Head("meter").Split('/');
        // Over 8, the head's tempo counts beats of 1.5 quarters: 6/8 at tempo 60 runs at 90
        // quarters a minute, in bars of 6 * 4 / 8 = 3 quarters.
        bool threes = meter[1] == "8"; // three eighths make a beat
        string[] room = Head("room", "25 1.6").Split(' ');
        var notes = new PartReader(scale, Number(meter[0]) * 4 / Number(meter[1]), phrases);
        double length = 0;
        foreach (string name in Head("order").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!sections.TryGetValue(name, out Section? next))
                throw new ContentException(new(file, 1, $"there is no section '{name}'"));
            // The length so far is where the next section starts, so the order "A A B" plays A
            // twice in a row.
            length += Play(next, notes, length);
        }
        return new Piece(Path.GetFileNameWithoutExtension(file), Head("title"), scale, length, [.. tracks.Values])
        {
            Tempo = Number(Head("tempo")) * (threes ? 1.5 : 1),
            Bar = notes.Bar,
            Beat = threes ? 1.5 : 1,
            Swing = Number(Head("swing", "0")) / 100,
            Human = Number(Head("human", "6")),
            Room = (Number(room[0]) / 100, Number(room[1])),
            Chords = notes.Chords,
            Themes = notes.Themes,
        };
    }

    /// <summary>
    /// Returns the section to which the following lines belong; null means that the head is still
    /// being read. A track line leaves the section as it is.
    /// </summary>
    private Section? ReadLine(string line, int number, Section? section)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        string rest = line[words[0].Length..].Trim();
        switch (words[0])
        {
            case "track":
                tracks.Add(words[1], ReadTrack(words));
                return section;
            case "section":
                section = ReadSection(words);
                sections.Add(words[1], section);
                return section;
            case var name when section is null:
                head.Add(name, rest);
                return null;
            // A track must be declared above the parts that name it. A head entry below the first
            // section lands here too, unless a track bears its name.
            case var name when name != "chords" && !tracks.ContainsKey(name):
                throw new FormatException($"there is no track '{name}'");
            case var name:
                // Assigning, where the other cases add, lets a line replace a part taken over by
                // "like".
                section.Parts[name] = (rest, number);
                return section;
        }
    }

    /// <summary>"section B like A level=-2" takes over the parts of A, until a line replaces them.</summary>
    private Section ReadSection(string[] words)
    {
        bool like = words.Length > 3 && words[2] == "like";
        var options = new Options(words.Skip(like ? 4 : 2));
        // The copied dictionary lets B replace parts without changing A, which must stand above
        // it. The level isn't taken over but starts from 0. Parts taken over keep the line on
        // which they were written, so a mistake is reported there.
        var section = new Section(options.Take("level", 0), like ? new(sections[words[3]].Parts) : []);
        options.ExpectNone();
        return section;
    }

    private static Track ReadTrack(string[] words)
    {
        if (!Band.All.ContainsKey(words[2]))
            throw new FormatException($"nobody in the band plays '{words[2]}'");
        var options = new Options(words.Skip(3));
        var track = new Track(words[1], words[2])
        {
            Octave = (int)options.Take("octave", 4),
            Drum = (int)options.Take("drum", 0),
            Level = options.Take("level", 0),
            Pan = options.Take("pan", 0) / 100,
            Room = options.Take("room", 100) / 100,
            Hold = options.Take("hold", 95) / 100,
            Force = options.Take("force", 60) / 100,
        };
        // Only after every Take, since each one removes its option and what remains counts as
        // misspelt.
        options.ExpectNone();
        return track;
    }

    /// <summary>Writes one section's notes into the tracks.</summary>
    /// <returns>Its length in quarters.</returns>
    private double Play(Section section, PartReader notes, double start)
    {
        double length = 0;
        var (chords, line) = section.Parts["chords"];
        // The chords come first, because their length is the section's length, which every other
        // part needs.
        At(line, () => length = notes.ReadChords(chords, start));
        // A part of "-" is silent, which also mutes one taken over from another section.
        foreach (var (name, part) in section.Parts.Where(p => p.Key != "chords" && p.Value.Text != "-"))
        {
            Track track = tracks[name];
            // The track may already hold notes of earlier sections; the loop below adds this
            // section's level only to those written from here on.
            int before = track.Notes.Count;
            At(
                part.Line,
                () =>
                {
                    // A part without text fails here with an IndexOutOfRangeException, which At
                    // reports with its line.
                    if (part.Text[0] == '=')
                    {
                        // "= flute -2": the melody of another track, two steps of the scale lower.
                        string[] words = part.Text[1..].Trim().Split(' ');
                        // The other track's text is taken from this same section and read again
                        // for this track, so the two may differ in octave, hold and sound.
                        notes.ReadMelody(
                            track,
                            section.Parts[words[0]].Text,
                            words.Length > 1 ? int.Parse(words[1]) : 0,
                            start,
                            length
                        );
                    }
                    else if (part.Text[0] is '~' or '!')
                    {
                        // The first sign is cut off and only sets whether the pattern repeats: '~'
                        // does, '!' does not.
                        notes.ReadPattern(track, part.Text[1..], repeats: part.Text[0] == '~', start, length);
                    }
                    else
                    {
                        notes.ReadMelody(track, part.Text, 0, start, length);
                    }
                }
            );
            for (int i = before; i < track.Notes.Count; i++)
                track.Notes[i] = track.Notes[i] with { Accent = track.Notes[i].Accent + section.Level };
        }
        return length;
    }

    private string Head(string name, string? otherwise = null) =>
        head.GetValueOrDefault(name) ?? otherwise ?? throw new ContentException(new(file, 1, $"the head needs '{name}'"));

    /// <summary>
    /// The invariant culture reads "1.6" alike on every machine, even where a comma is the decimal
    /// sign.
    /// </summary>
    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Gives a mistake its place.</summary>
    private void At(int line, Action read)
    {
        try
        {
            read();
        }
        catch (Exception mistake) when (mistake is FormatException or IndexOutOfRangeException or KeyNotFoundException)
        {
            // These three are what bad numbers, missing words and unknown names throw; other
            // exceptions pass through unchanged.
            throw new ContentException(new(file, line, mistake.Message));
        }
    }
}
