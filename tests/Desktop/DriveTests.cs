using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>Plays the scripts of tests/drive in the scenes that they are for, without a window.</summary>
public sealed class DriveTests : GameTest
{
    [Theory]
    [InlineData("Story", "story.drive")]
    [InlineData("Figures", "figures.drive")]
    [InlineData("Arena", "arena.drive")]
    [InlineData("Gallery", "gallery.drive")]
    [InlineData("Menus", "menus.drive")]
    [InlineData("MenuEffects", "menu-effects.drive")]
    [InlineData("Dialogs", "dialogs.drive")]
    [InlineData("Languages", "languages.drive")]
    [InlineData("Touches", "touches.drive")]
    public void PlaysToItsEnd(string scene, string script)
    {
        World.Load(scene);
        PlayFile(script);
    }
}
