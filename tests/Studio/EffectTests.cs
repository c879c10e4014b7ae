/*
 * Builds the effects of the real content in a temporary folder, plays them in a running world and
 * checks whether they end as their templates say. A second test spoils the copied table and
 * expects the mistake to be named with its place.
 */
using Kestrin.Engine;
using Kestrin.Studio.Scenes;

namespace Kestrin.Studio.Tests;

public sealed class EffectTests : WorldTest
{
    readonly ContentFixture content = new();

    public EffectTests()
    {
        // Copies, so that a test can spoil the table without touching the repository.
        foreach (var file in ContentFixture.Real.Files("templates/effects", "*.xml").Append("fx/effects.xml"))
            content.Write(file, ContentFixture.Real.Text(file));
    }

    protected override void CleanUp() => content.Dispose();

    [Fact]
    public void EveryEffectOfTheTablePlaysAndEnds()
    {
        Assert.Empty(content.Build(new SceneBuilder(), new EffectBuilder()).Mistakes);
        World.Start();
        try
        {
            Resources.Add(new PlannedContent(ContentFixture.Real)); // for the pictures
            Resources.Add(new FolderSource(content.Out("")));
            foreach (var name in EffectBuilder.Names(content.Content))
            {
                var template = Resources.Load<SceneObject>(name);
                // A mark needs a mesh and nothing more, so it skips the check of its lifetime.
                if (File.Exists(content.Out(name + ".glb"))) // a mark on the ground
                {
                    Assert.True(template?.Below<MeshRenderer>() != null, name);
                    continue;
                }
                if (name.Split('_')[0] is "fx/shot" or "fx/aimed" or "fx/burst") // battles fire these, and test them
                    continue;
                Assert.True(template?.Below<Renderer>() != null, name);
                // An effect is expected to stay if one of its particle systems loops or if nothing
                // destroys it.
                var lasts =
                    template.AllBelow<ParticleSystem>().Any(system => system.Loops) || template.Below<SelfDestroy>() == null;
                var effect = World.Copy(template);
                // 180 steps of 1/60 second are three seconds: an effect that ends must be gone by
                // then, one that lasts must still be there.
                for (var frame = 0; frame < 180; frame++)
                    World.Step(1 / 60.0);
                Assert.True(effect.Lives() == lasts, name);
                World.Destroy(effect);
            }
        }
        finally
        {
            // Also reached when an assertion fails, so the world doesn't run on into the next
            // test.
            World.Quit();
        }
    }

    [Theory]
    [InlineData("like=\"halo\"", "like=\"hallo\"", @"^fx/effects.xml:\d+: There is no templates/effects/hallo.xml.$")]
    [InlineData("rate=", "rat=", @"^fx/effects.xml:\d+: templates/effects/rise.xml has no 'rat'.$")]
    public void MistakesAreNamedWithTheirPlace(string right, string wrong, string mistake)
    {
        // The table has to pass unspoiled first, or the mistake below might not come from the
        // replacement.
        Assert.Empty(content.Check(new EffectBuilder()));
        content.Write("fx/effects.xml", content.Content.Text("fx/effects.xml").Replace(right, wrong));
        Assert.Matches(mistake, content.Check(new EffectBuilder())[0]);
    }
}
