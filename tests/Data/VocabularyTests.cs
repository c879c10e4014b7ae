/*
 * Checks that a language's text table, below its two heading lines, has a row for each result
 * code, at 1000 plus its number, and for each named text id except 0.
 */
namespace Kestrin.Data.Tests;

public class VocabularyTests
{
    [Theory, InlineData("english"), InlineData("korean")]
    public void Every_text_that_code_names_is_written(string language)
    {
        var file = Path.Combine(Content.Folder, "tables", "CSVTable_Localize", language, $"game_string_{language}.csv");
        var written = File.ReadLines(file).Skip(2).Select(line => int.Parse(line.Split(';')[0])).ToHashSet();

        var errors = Enum.GetValues<ResultCode>().Select(code => 1000 + (int)code);
        var named = Enum.GetValues<UStringDefine.EStrID>().Select(id => (int)id).Where(id => id != 0);
        Assert.Empty(errors.Concat(named).Except(written));
    }
}
