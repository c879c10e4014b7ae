namespace Kestrin.Data.Tests;

/// <summary>The authored tables as players get them.</summary>
public class ContentTests
{
    [Fact]
    public void Tables_are_sound() =>
        Assert.Equal("", string.Join('\n', TableCheck.Run(Content.Source, "english", "korean")));

    [Fact]
    public void Every_server_error_has_its_text() =>
        Assert.DoesNotContain(Enum.GetValues<ResultCode>(), code =>
            Content.Tables.GetGameStringTableText(1000 + (int)code) == "");
}
