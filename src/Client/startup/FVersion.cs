namespace Kestrin.Client;

/// <summary>A version of the game or of its data: "major.build.patch".</summary>
public sealed record FVersion(string vMajor = "0", string vAppBuild = "0", string vPatchBuild = "0")
{
    /// <summary>Parts that the text doesn't have are 0.</summary>
    public static FVersion Parse(string text) =>
        text.Split('.') is var parts
            ? new(parts[0], parts.ElementAtOrDefault(1) ?? "0", parts.ElementAtOrDefault(2) ?? "0")
            : new();

    public override string ToString() => $"{vMajor}.{vAppBuild}.{vPatchBuild}";
}
