using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Studio;

namespace Kestrin.Desktop.Tests;

public sealed class ScenesTests : IDisposable
{
    public ScenesTests()
    {
        World.Start();
        var content = new ContentFolder(Checkout.Path("content"));
        Resources.Add(new PlannedContent(content));
        Resources.Add(new FolderSource(content.Root, "scenes", "templates"));
        var texts = ((string[])["texts/game_string.csv", "texts/app_string.csv"]).SelectMany(file => content.Text(file).Split('\n').Skip(1))
            .Select(line => line.Split(';')).Where(cells => cells.Length > 1).DistinctBy(cells => cells[0]).ToDictionary(cells => cells[0], cells => cells[1]);
        SceneTexts.Find = id => texts.GetValueOrDefault(Enum.TryParse<UStringDefine.EStrID>(id, out var named) ? $"{(int)named}" : id);
    }

    public void Dispose()
    {
        SceneTexts.Find = null;
        World.Quit();
    }

    [Fact]
    public void AllScenesAndTemplatesAreSound()
    {
        var mistakes = SceneCheck.All();
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }
}
