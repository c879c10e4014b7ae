namespace Kestrin.Studio.Sound.Music;

/// <summary>
/// A chord by its step of the scale: <c>I vi IV7 bVII Vsus I/3</c>. Capitals have a major third, small letters a minor one.
/// </summary>
sealed class Chord
{
    private static readonly string[] Numerals = ["I", "II", "III", "IV", "V", "VI", "VII"];

    private readonly int[] halfSteps = new int[7]; // of each step above the root
    private readonly int bassStep;
    private readonly bool hasSeventh;

    public Chord(string text, Scale scale)
    {
        string name = text.Split('/')[0];
        bassStep = text.Contains('/') ? int.Parse(text.Split('/')[1]) : 1;
        bool flat = name.StartsWith('b');
        string numeral = string.Concat((flat ? name[1..] : name).TakeWhile(c => "IViv".Contains(c)));
        string kind = name[(numeral.Length + (flat ? 1 : 0))..];
        int step = Array.IndexOf(Numerals, numeral.ToUpperInvariant());
        if (step < 0)
            throw new FormatException($"'{text}' is no chord; try 'vi'");

        Root = scale.HalfSteps(step) - (flat ? 1 : 0);
        for (int i = 0; i < 7; i++)
            halfSteps[i] = scale.HalfSteps(step + i) - scale.HalfSteps(step) + (flat && i > 0 ? 1 : 0);
        halfSteps[2] = char.IsUpper(numeral[0]) ? 4 : 3;
        halfSteps[4] = 7;
        switch (kind)
        {
            case "":
                break;
            case "7":
                hasSeventh = true;
                break;
            case "sus":
                halfSteps[2] = 5;
                break;
            case "o":
                halfSteps[4] = 6;
                break;
            default:
                throw new FormatException($"'{kind}' is no kind of chord");
        }
    }

    /// <summary>Half steps from the tonic to the root.</summary>
    public int Root { get; }

    /// <summary>Half steps from the tonic to the note that the bass plays.</summary>
    public int Bass => Root + (bassStep == 1 ? 0 : HalfSteps(bassStep) - 12);

    public IEnumerable<int> Tones =>
        hasSeventh
            ? [Root, Root + halfSteps[2], Root + halfSteps[4], Root + halfSteps[6]]
            : [Root, Root + halfSteps[2], Root + halfSteps[4]];

    /// <summary>Half steps above the root of a step that counts from 1: 3 is the third, 8 the octave.</summary>
    public int HalfSteps(int step) => (step - 1) / 7 * 12 + halfSteps[(step - 1) % 7];
}
