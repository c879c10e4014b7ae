using System.Reflection;

namespace Kestrin.Data;

/// <summary>
/// The ids of the game's texts under their keys: <c>TextKey.Cancel</c>. The build writes the members from the files in
/// content/texts; see TextKeys.targets.
/// </summary>
public static partial class TextKey
{
    /// <summary>Texts without a number of their own get one in this range, which no table uses.</summary>
    const int FirstFreeId = 1_000_000,
        FreeIds = 99_000_000;

    /// <summary>Scene files name texts by key.</summary>
    public static int IdOf(string key) =>
        typeof(TextKey).GetField(key, BindingFlags.Public | BindingFlags.Static) is { IsLiteral: true } numbered
            ? (int)numbered.GetRawConstantValue()!
            : DeriveId(key);

    /// <summary>Depends on the key alone (FNV-1a), so a patch of the texts and an older program agree on it.</summary>
    public static int DeriveId(string key)
    {
        var hash = 2166136261;
        foreach (var letter in key)
            hash = (hash ^ letter) * 16777619;
        return FirstFreeId + (int)(hash % FreeIds);
    }
}
