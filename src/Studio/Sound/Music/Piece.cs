namespace Kestrin.Studio.Sound.Music;

/// <summary>A piece as the band plays it: every note with its place, counted in quarters from the start.</summary>
sealed record Piece(string Name, string Title, Scale Scale, double Quarters, IReadOnlyList<Track> Tracks)
{
    /// <summary>Quarters a minute.</summary>
    public required double Tempo { get; init; }

    /// <summary>Quarters in a bar, and in the beat to which a foot would tap.</summary>
    public required double Bar { get; init; }
    public required double Beat { get; init; }

    /// <summary>How late the second of two eighths comes, as a share of an eighth.</summary>
    public double Swing { get; init; }

    /// <summary>Milliseconds by which players miss the beat.</summary>
    public double Human { get; init; }

    /// <summary>Share of the room and its seconds.</summary>
    public (double Share, double Seconds) Room { get; init; }

    /// <summary>Chords by their place, for the check of the harmony.</summary>
    public required IReadOnlyList<(double At, Chord Chord)> Chords { get; init; }

    /// <summary>Places at which a phrase of the main theme begins.</summary>
    public required IReadOnlyList<(double At, string Phrase)> Themes { get; init; }

    public double Seconds => Quarters * 60 / Tempo;
}

/// <summary>One player of the band.</summary>
sealed record Track(string Name, string Source)
{
    /// <summary>The octave in which a melody's tonic, or a chord's root, lies.</summary>
    public int Octave { get; init; }

    /// <summary>The pitch of a drum, whose patterns name no notes.</summary>
    public int Drum { get; init; }

    public double Level { get; init; }
    public double Pan { get; init; }

    /// <summary>How much of the piece's room this player gets.</summary>
    public double Room { get; init; }

    /// <summary>How long notes are held, as a share of what is written.</summary>
    public double Hold { get; init; }

    public double Force { get; init; }

    public List<Note> Notes { get; } = [];
}

/// <param name="At">Quarters from the start of the piece.</param>
/// <param name="Length">Quarters.</param>
/// <param name="Accent">Decibels above or below its neighbours.</param>
/// <param name="Sung">Part of a melody, as against a pattern.</param>
readonly record struct Note(double At, double Length, int Key, double Accent, bool Sung);
