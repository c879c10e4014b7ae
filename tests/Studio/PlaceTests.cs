/*
 * Builds places from their XML and tests both the output and the rules that make a place playable.
 * The constructor copies the real props and two of the places, which the first tests alter by
 * replacing text and then build or check. The last two tests leave that copy alone: they make
 * Place objects from the real book and measure land, road and walkable strip directly. Places and
 * their sheets count x to the right, the models and the land the other way, so x changes its sign
 * wherever the two meet.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Studio.AnimSets;
using Kestrin.Studio.Places;
using SharpGLTF.Schema2;

namespace Kestrin.Studio.Tests;

public sealed class PlaceTests : IDisposable
{
    const string Places = "places/places.xml";
    static readonly PlaceBuilder builder = new();

    readonly ContentFixture content = new();

    /// <summary>The real kits and props with two of the places.</summary>
    public PlaceTests()
    {
        content.Write("places/props.xml", ContentFixture.Real.Text("places/props.xml"));
        var text = XElement.Load(ContentFixture.Real.FullPath(Places), LoadOptions.PreserveWhitespace);
        // Keeping two places makes a build short, and the kept text stays as it was because
        // whitespace is preserved.
        text.Elements("place").Where(p => (string?)p.Attribute("name") is not ("fern-gate" or "thimble-deck")).Remove();
        content.Write(Places, text.ToString(SaveOptions.DisableFormatting));
    }

    public void Dispose() => content.Dispose();

    [Fact]
    public void APlaceIsAModelAndASheetInTheGamesAxes()
    {
        content.Write(
            Places,
            content.Content.Text(Places).Replace("<use prop=\"sign\" at=\"5.6 8\"", "<use prop=\"sign\" at=\"4 8\"")
        );
        Assert.Empty(content.Build(builder).Mistakes);
        var model = ModelRoot.Load(content.Out("places/fern-gate.glb"));
        var props = model.LogicalNodes.Where(n => n.Mesh?.Primitives[0].Material.Name == "prop").ToArray();
        // More than two nodes for each mesh on average is possible only if props of the same kind
        // point to the same mesh.
        Assert.True(props.Length > 2 * props.Select(n => n.Mesh).Distinct().Count(), "equal props share a mesh");

        var sheet = XElement.Load(content.Out("places/fern-gate.xml"));
        Assert.Equal(["Day", "Dusk", "Night"], sheet.Elements("time").Select(t => (string?)t.Attribute("name")));
        // The sign stands at 4 8: to the right of who walks along the road, so at a negative x in glTF.
        var sign = sheet.Elements("block").Single(b => (string?)b.Attribute("name") == "sign");
        var at = sign.Attribute("at")!.Value.Split(' ').Select(float.Parse).ToArray();
        Assert.InRange(at[0], 4, 5.5f);
        // The sheet's x and the model's x must cancel out: a sign at 4.5 in the sheet stands at
        // -4.5 in the model.
        Assert.Contains(props, n => n.Name == "sign" && MathF.Abs(n.LocalTransform.Translation.X + at[0]) < .01f);
        Assert.Equal(
            "-0.104 0 -3.5",
            (string?)sheet.Elements("mark").First(m => (string?)m.Attribute("name") == "start").Attribute("at")
        );

        var deck = XElement.Load(content.Out("places/thimble-deck.xml"));
        Assert.Equal(5, deck.Elements("drift").Count());
    }

    /// <summary>
    /// Each replacement ends inside an open tag, since the rest of the replaced tag follows it in
    /// the file; an attribute that comes there must not be written a second time. The cases put a
    /// sign on the starting point, name an unknown prop beside a good one, and close the road with
    /// four stalls side by side at 20.
    /// </summary>
    [Theory]
    [InlineData(
        "<use prop=\"sign\" at=\"5.6 8\"",
        "<use prop=\"sign\" at=\"0 -3.5\"",
        "point start at 0 -3.5 is not on free ground"
    )]
    [InlineData(
        "<use prop=\"rootgate\" at=\"0 53\"",
        "<use prop=\"rootgate\" at=\"0 53\" level=\"0\"/><use prop=\"rootgat\" at=\"0 53\"",
        "There is no prop 'rootgat'."
    )]
    [InlineData(
        "<use prop=\"sign\" at=\"5.6 8\"",
        "<row prop=\"stall\" side=\"left\" from=\"20\" to=\"20\" off=\"-8\" turn=\"0\"/><row prop=\"stall\" side=\"left\" from=\"20\" to=\"20\" off=\"-5.5\" turn=\"0\"/><row prop=\"stall\" side=\"left\" from=\"20\" to=\"20\" off=\"-3\" turn=\"0\"/><row prop=\"stall\" side=\"left\" from=\"20\" to=\"20\" off=\"-1\"",
        "no way from start to goal"
    )]
    public void APlaceInWhichNobodyCanPlayIsFound(string right, string wrong, string reason)
    {
        var text = content.Content.Text(Places);
        // Replace does nothing if the text isn't found, and the test would then fail for a reason
        // hard to see.
        Assert.Contains(right, text);
        content.Write(Places, text.Replace(right, wrong));
        // The line number may be any, so edits to the real file don't break the test, but file,
        // place and reason must fit.
        Assert.Contains(
            content.Check(builder),
            m => Regex.IsMatch(m, @"^places/places.xml:\d+: fern-gate: ") && m.Contains(reason)
        );
    }

    /// <summary>Else a pond or a rug hides a part of the ground that a skill is going to strike.</summary>
    [Fact]
    public void WhatIsPaintedOnARoadLiesBelowTheMarksOfSkills()
    {
        var tables = new SetTables(ContentFixture.Real);
        // The lowest mark sets the limit, because paint has to stay below all of them.
        var lowest = tables.RowsOf<UTable_DragDecal>().Min(mark => mark.effect_offset.Y);
        var book = new PlaceBook(ContentFixture.Real);
        foreach (var text in book.Places)
        {
            // Props take long to build.
            var ground = book.Elements(text).Where(e => e.Name.LocalName is not ("use" or "row" or "scatter"));
            var place = new Place(text, [.. ground], book.Props);
            // Corners are in the model's axes and the road in the place's, hence the plus: with
            // the road's middle at 2, a corner at x = -2 is 0 away from it. If no corner lay on
            // the road, Max would throw, so an empty selection can't pass.
            var road = place.Road;
            var painted = place
                .Land.Surface.Corners.Select(corner => corner.Position)
                .Where(at => MathF.Abs(at.X + road.Middle(at.Z)) < road.HalfWidth(at.Z))
                .Max(at => at.Y);
            // The hundredth keeps a gap between paint and mark, as surfaces at the same height
            // would flicker.
            Assert.True(painted + 0.01f < lowest, $"{place.Name}: {painted}");
        }
    }

    /// <summary>One that was thrown to the end of the island lay in the air beside the cliff.</summary>
    [Fact]
    public void ABossOfTheRaidsHasGroundBelowItWhereverItGoes()
    {
        const float radius = 3;
        var book = new PlaceBook(ContentFixture.Real);
        var text = book.Places.Single(place => (string?)place.Attribute("name") == "spare-island");
        var ground = book.Elements(text).Where(e => e.Name.LocalName is not ("use" or "row" or "scatter"));
        var island = new Place(text, [.. ground], book.Props);
        // Goes round each edge point of the strip in steps of 22.5 degrees at the boss's radius,
        // because a body whose centre is at the edge reaches 3 beyond it.
        foreach (var (_, edge) in island.Walk.Strip)
            for (var turn = 0f; turn < MathF.Tau; turn += MathF.PI / 8)
            {
                var at = edge + radius * new Vector2(MathF.Cos(turn), MathF.Sin(turn));
                // The vector's Y holds the z of the place, and x is negated for the land's axes.
                // Ground up to 1 below zero still counts.
                Assert.True(island.Land.Height(-at.X, at.Y) > -1, $"{edge}: no ground at {at}");
            }
    }
}
