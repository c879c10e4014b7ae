using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>No way leads to a scene that is missing or can't be opened.</summary>
public sealed class EverySceneTests : ScreenTest
{
    /// <summary>It needs a running tutorial, which <see cref="TutorialWalkTests"/> gives it.</summary>
    const string TutorialOverlay = "Tutorial_OutGame";

    static readonly string[] all = ScenesBelow("content/scenes"),
        forDevelopers = ScenesBelow("content/scenes/proving");

    static string[] ScenesBelow(string folder) =>
        [
            .. Directory
                .EnumerateFiles(Checkout.Path(folder), "*.xml", SearchOption.AllDirectories)
                .Select(file => Path.GetFileNameWithoutExtension(file))
                .Order(),
        ];

    [Fact]
    public void EveryScreenHasItsScene() => Assert.Empty(Enum.GetNames<SceneName>().Except([nameof(SceneName.None)]).Except(all));

    /// <summary>What a screen does after it has been put together is left to its own tests, which come by the player's way.</summary>
    [Fact]
    public void EverySceneIsPutTogetherWithoutAnErrorOrASilentButton()
    {
        Open("Preparing", progress: 20051);
        Assert.All(
            all.Except([TutorialOverlay]),
            name =>
            {
                var errorsBefore = Watch.Logged.Count;
                World.Load(name);
                Until(() => World.Active?.Name == name, $"the scene {name}");
                Assert.Empty(Watch.Logged.Skip(errorsBefore));
                if (!forDevelopers.Contains(name))
                    Assert.Empty(World.FindAll<Button>().Where(IsSilent).Select(button => button.Object.Name));
            }
        );
    }

    /// <summary>What only explains itself, or covers a whole screen to be skipped, needs no sound.</summary>
    static bool IsSilent(Button button) =>
        button.Get<Sprite>() != null && button.Get<ClickSound>() == null && button.Get<ToolTipSender>() == null;
}
