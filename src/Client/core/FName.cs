namespace Kestrin.Client;

/// <summary>A name that is quick to compare: two names are the same when their hash codes are. "None" is the empty name.</summary>
public struct FName : IEquatable<FName>
{
    string? text;

    public FName(string? name) => SetString(name);

    public readonly string dataString => text ?? "";

    public int hashCode { get; private set; }

    public void SetString(string? name)
    {
        text = UGameStatices.IsNullString(name) ? null : name;
        hashCode = text?.GetHashCode() ?? 0;
    }

    public void Empty() => SetString(null);

    public readonly bool Equals(FName other) => hashCode == other.hashCode;

    public override readonly bool Equals(object? other) => other is FName name && Equals(name);

    public override readonly int GetHashCode() => hashCode;

    public override readonly string ToString() => dataString;

    public static bool operator ==(FName a, FName b) => a.Equals(b);

    public static bool operator !=(FName a, FName b) => !a.Equals(b);

    public static bool operator ==(FName name, string text) => name.dataString == text;

    public static bool operator !=(FName name, string text) => name.dataString != text;
}
