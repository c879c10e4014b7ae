/*
 * Reads the sources in src and the XML in content as plain text and compares declared operations
 * with the words that occur there. An operation whose name stands once in all sources and in no
 * scene must carry the mark; one that a scene names must not. Only bare words are compared, so two
 * operations that share a name count as uses of each other.
 */
using System.Text.RegularExpressions;

namespace Kestrin.Client.Tests;

/// <summary>
/// Whoever mends an operation that nothing calls mends nothing, so such an operation says so. When code calls one that is marked, the
/// compiler reports it.
/// </summary>
public partial class UncalledTests
{
    /// <summary>Found by its return type.</summary>
    const string Nameless = "IntColumns";

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }

    /// <summary>
    /// Takes out lines that are only a comment, so that a mention there is no use. A comment behind
    /// code stays and counts.
    /// </summary>
    [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
    private static partial Regex Comment { get; }

    /// <summary>An operation with its body in braces. Shorter ones are seen through at a glance.</summary>
    [GeneratedRegex(
        @"^ +(public|internal|protected)(?! override)( [^\s(]+)+ (?<name>\w+)(<[^(]+>)?\(((?!=>)[^{};])*\n +\{",
        RegexOptions.Multiline | RegexOptions.ExplicitCapture
    )]
    private static partial Regex Operation { get; }

    [Fact]
    public void OperationsThatNothingCallsAreMarked()
    {
        var sources = Read("src", "*.cs").Select(text => Comment.Replace(text, "")).ToList();
        var scenes = Words(Read("content", "*.xml")).ToHashSet();
        // The declaration is counted too, so 1 means that nothing else in src has the word.
        var named = Words(sources).CountBy(word => word).ToDictionary();
        List<string> unmarked = [],
            wired = [];
        foreach (var text in sources)
        foreach (Match operation in Operation.Matches(text))
        {
            var name = operation.Groups["name"].Value;
            // The match begins at the declaration's indent, so the mark must be the last thing
            // before it.
            var isMarked = text.AsSpan(0, operation.Index)
                .TrimEnd()
                .EndsWith($"[Obsolete({nameof(Uncalled)}.{nameof(Uncalled.SoFar)})]");
            if (isMarked && scenes.Contains(name))
                wired.Add(name);
            if (!isMarked && !scenes.Contains(name) && named[name] == 1 && name != Nameless)
                unmarked.Add(name);
        }
        Assert.True(
            unmarked.Count == 0,
            $"""
            Nothing in src or content names {string.Join(", ", unmarked)}.
            Was a call or a scene's handler forgotten? If not, delete it, or put [Obsolete(Uncalled.SoFar)] before it.
            """
        );
        Assert.True(wired.Count == 0, $"A scene names {string.Join(", ", wired)}: remove [Obsolete(Uncalled.SoFar)].");
    }

    static IEnumerable<string> Read(string folder, string files) =>
        Directory
            .EnumerateFiles(Checkout.Path(folder), files, SearchOption.AllDirectories)
            .Where(file => !file.Contains("/obj/"))
            .Select(File.ReadAllText);

    static IEnumerable<string> Words(IEnumerable<string> texts) =>
        texts.SelectMany(text => Word.Matches(text)).Select(word => word.Value);
}
