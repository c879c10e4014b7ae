/*
 * Checks three-dimensional heroes as the camera sees them, on the hero page and in the lobby. The
 * first test steps through the account's heroes and projects each figure's corners into the view;
 * the second skips the opening flight and looks at light and touch. BelongsToFlight tells the
 * flight's pawns from those that stay.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.HeroInformation;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class LiveFigureTests : ScreenTest
{
    [Fact]
    public void EachHerosPageShowsTheWholeFigureBeforeItsRealm()
    {
        int[] oneOfEachRealm = [111, 221, 311, 431, 531, 651];
        Open("HeroManagement1", call => Array.ForEach(oneOfEachRealm, hero => call.Gifts.AddHero(hero)));
        Play("wait teamFightingPowerLabel\nsleep 0.5\nclick leader\nwait titleButton");
        var page = World.Find<UIUnitInformation>()!;
        var realms = new HashSet<Picture>();
        // The loop needs just the number of heroes: one press for each of them, and the checks
        // follow the press.
        foreach (var _ in Player.netPlayerData.unitDatas)
        {
            Play("click rightUnitButton\nsleep 0.7");
            Assert.NotNull(page.tex_BackGroundImg.Picture);
            realms.Add(page.tex_BackGroundImg.Picture);
            var figure = page.previewUnitModeling.PreviewUnit!.Below<SkinnedRenderer>()!;
            var seen = figure
                .Bake()!
                .Positions.Select(corner =>
                    page.previewUnitModeling.previewCamera!.WorldToViewport(figure.Transform.ToWorld(corner))
                )
                .ToArray();
            var low = seen.Aggregate(Vector3.Min);
            var high = seen.Aggregate(Vector3.Max);
            // In the viewport 0 and 1 are the edges of the picture. The figure must lie wholly
            // between them and reach into the upper half.
            Assert.True(
                low is { X: > 0, Y: > 0 } && high is { X: < 1, Y: > 0.5f and < 1 },
                $"{figure.Mesh!.Name}: {low} to {high}"
            );
        }
        Assert.Equal(7, realms.Count);
    }

    static bool BelongsToFlight(ALobbyPawn hero) => hero.Object.Parent!.Name.Contains("Intro");

    [Fact]
    public void ASkippedFlightEndsInAFlashBeforeHeroesInTheLobbysLight()
    {
        Open("Lobby");
        Play("wait airshipIntroSkipBtn");
        Assert.Equal(3, World.FindAll<ALobbyPawn>().Count(BelongsToFlight));
        Play("click airshipIntroSkipBtn");
        var flash = World.Find("airshipIntroSkipFullScreen")!.Get<Sprite>()!;
        // Read straight after the click, before the flash has time to fade.
        Assert.True(flash.Alpha > 0.5f);
        Play("sleep 1");
        Assert.Equal(0, flash.Alpha);

        var heroes = World.FindAll<ALobbyPawn>().ToArray();
        Assert.Equal(3, heroes.Length);
        Assert.DoesNotContain(heroes, BelongsToFlight);
        var eye = Camera.Main!;
        foreach (var hero in heroes)
        {
            var material = hero.MyMatColor.SourceSkinnedRenderer!.Material!;
            Assert.Equal(LobbyMenuData.Shared.remoteLobby_MainColor, material.Color);
            Assert.Equal(1, material.GetFloat(Shaders.ScreenLight));
            // The ship all round the camera must not catch the taps that are meant for heroes.
            var sight = new Ray(eye.Eye, Vectors.Unit(hero.Transform.Position + Vector3.UnitY - eye.Eye));
            // The ray aims one unit above the hero's position and meets just the layers that the
            // camera draws. Its first hit has to be the hero.
            Assert.True(Physics.Ray(sight, out var hit, 100, eye.CullingMask));
            Assert.Same(hero, hit.Collider.Get<ALobbyPawn>());
        }
    }
}
