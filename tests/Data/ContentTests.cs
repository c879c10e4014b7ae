/*
 * Checks the authored tables and texts as a whole rather than single rows. TableCheck looks for
 * mistakes in both languages, each ResultCode must have a text, and the text files are read
 * directly to compare their placeholders.
 */
using System.Text.RegularExpressions;

namespace Kestrin.Data.Tests;

/// <summary>The authored tables as players get them.</summary>
public class ContentTests
{
    [Fact]
    public void Tables_are_sound()
    {
        var mistakes = TableCheck.Run(Content.Source, "english", "korean");
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    /// <summary>
    /// The text of a code has the id 1000 + code, and an empty string means there is none.
    /// </summary>
    [Fact]
    public void Every_server_error_has_its_text() =>
        Assert.DoesNotContain(
            Enum.GetValues<ResultCode>(),
            code => Content.Tables.GetGameStringTableText(1000 + (int)code) == ""
        );

    [Fact]
    public void Both_languages_say_the_same_with_the_same_values()
    {
        // Repeats and order don't matter: "{1} of {0}" and "{0}, {1}, {0}" both give {0 and {1.
        static IEnumerable<string> Places(string line, int column) =>
            Regex.Matches(line.Split(';')[column], @"\{\d").Select(place => place.Value).Distinct().Order();

        foreach (var file in Directory.GetFiles(Checkout.Path("content/texts"), "*.csv"))
        {
            var lines = File.ReadAllLines(file);
            var columns = lines[0].Split(';');
            var english = Array.IndexOf(columns, "English");
            var korean = Array.IndexOf(columns, "Korean");
            // The first two lines hold the names and kinds of the columns, not texts.
            Assert.DoesNotContain(lines.Skip(2), line => !Places(line, english).SequenceEqual(Places(line, korean)));
        }
    }
}
