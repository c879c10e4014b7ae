using System.Text.Json.Serialization;

namespace Kestrin.Studio.Sound.Effects;

/// <summary>One sound of <c>effects.txt</c>: some layers, and how loud they are together.</summary>
sealed record Effect(string Name, string Group, IReadOnlyList<Layer> Layers)
{
    /// <summary>Where it is written; no part of the sound.</summary>
    [JsonIgnore]
    public int Line { get; init; }

    /// <summary>How many versions are rendered, so that a sound that repeats quickly doesn't tire.</summary>
    public int Takes { get; init; } = 1;

    /// <summary>How far the pitch of a version may lie from the text, in percent.</summary>
    public double Vary { get; init; }

    /// <summary>LUFS of the group plus what the effect itself adds or takes.</summary>
    public double Loudness { get; init; }

    /// <summary>Share of the room in percent, and its seconds.</summary>
    public (double Share, double Seconds) Room { get; init; }

    /// <summary>Seconds after which it starts over, for sounds that the game plays in a loop; 0 otherwise.</summary>
    public double Loop { get; init; }

    public string FileName(int take) => take == 0 ? Name : $"{Name}-{take + 1}";
}

/// <summary>Notes or noises of one source.</summary>
sealed record Layer(string Source, IReadOnlyList<string> Pitches)
{
    /// <summary>Seconds until the first note, between two notes, and for which each is held.</summary>
    public double At { get; init; }
    public double Gap { get; init; }
    public double Hold { get; init; }

    /// <summary>Seconds after which what still rings is damped; 0 lets it ring.</summary>
    public double Stop { get; init; }

    /// <summary>How often the notes are played through.</summary>
    public int Times { get; init; } = 1;

    /// <summary>Seconds by which chance may move a note.</summary>
    public double Scatter { get; init; }

    /// <summary>Decibels, and how many are added by the last note.</summary>
    public double Level { get; init; }
    public double Grow { get; init; }

    public double Force { get; init; }
    public double Pan { get; init; }

    /// <summary>Hz above and below which the layer is cut; 0 leaves it alone.</summary>
    public double Below { get; init; }
    public double Above { get; init; }
}
