/*
 * Lets the content pipeline check the scene builder's work against the content folder, and fails
 * with the mistakes listed one per line.
 */
using Kestrin.Studio;
using Kestrin.Studio.Scenes;

namespace Kestrin.Desktop.Tests;

public sealed class ScenesTests
{
    [Fact]
    public void AllScenesAndTemplatesAreSound()
    {
        var mistakes = ContentPipeline.Check([new SceneBuilder()], new ContentFolder(Checkout.Path("content")));
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }
}
