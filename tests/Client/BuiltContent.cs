using Kestrin.Engine;
using Kestrin.Studio;

namespace Kestrin.Tests;

/// <summary>The game's content, brought up to date once a process; several processes of tests can then read it side by side.</summary>
static class BuiltContent
{
    public static IResourceSource Files { get; } = Build();

    static FolderSource Build()
    {
        var folder = Checkout.Path("out/content");
        var result = ContentPipeline.Build(Checkout.Path("content"), folder);
        Assert.True(result.Mistakes.Count == 0, string.Join('\n', result.Mistakes));
        return new FolderSource(folder);
    }
}
