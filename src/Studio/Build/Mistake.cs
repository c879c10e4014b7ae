namespace Kestrin.Studio;

/// <summary>Something wrong in the content, as a person wants to read it. Line 0 means the file as a whole.</summary>
public sealed record Mistake(string File, int Line, string Reason)
{
    public override string ToString() => Line > 0 ? $"{File}:{Line}: {Reason}" : $"{File}: {Reason}";
}

/// <summary>Thrown by a step whose input can't be built; the other steps go on.</summary>
public sealed class ContentException(Mistake mistake, Exception? inner = null) : Exception(mistake.ToString(), inner)
{
    public Mistake Mistake => mistake;
}
