/*
 * Follows a small cast of figures from its content to models, clip notes and animation sets, and
 * checks that these agree: a blow falls on the frame where its clip strikes, and an action can be
 * left. FigureTests reads one cast that is built once for the class. FigureChangeTests alters
 * content, so its tests have a cast each, and they check what is built again and how mistakes are
 * named.
 */
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Studio.AnimSets;
using SharpGLTF.Schema2;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.Tests;

/// <summary>
/// The tests here share the built cast through the class fixture and must not change it; one that
/// does belongs in FigureChangeTests.
/// </summary>
public sealed class FigureTests(BuiltCast built) : IClassFixture<BuiltCast>
{
    readonly SmallCast cast = built.Cast;

    [Fact]
    public void AFigureHasWhatTheGameLooksFor()
    {
        Assert.Empty(built.Result.Mistakes);
        var model = ModelRoot.Load(cast.Folder.Out("figures/linnet-woken.glb"));
        string[] nodes = ["Bip001", "Bip001 Head", "Fx_Center", "Fx_Bottom", "HUDText_Pivot"];
        // What remains after Except is missing from the model; further nodes are allowed.
        Assert.Empty(nodes.Except(model.LogicalNodes.Select(n => n.Name)));
        // Three indices make a triangle, so the first mesh part must have 1000 to 2500 of them.
        Assert.InRange(model.LogicalMeshes[0].Primitives[0].GetIndices().Count / 3, 1000, 2500);
        var notes = ClipNote.Read(File.ReadAllText(cast.Folder.Out("figures/linnet-woken.txt")));
        // The notes count frames at 30 a second, so a clip of 27 frames must last 0.9 seconds. A
        // clip without a note fails at the lookup.
        foreach (var clip in model.LogicalAnimations)
            Assert.Equal(notes[clip.Name].Frames / 30f, clip.Duration, 3);
    }

    [Theory]
    [InlineData(701)]
    [InlineData(131)]
    [InlineData(9011)]
    public void NoActionHangsAndNoBlowIsSkipped(int unit)
    {
        // For the last frame allowed, take 30 frames and a blend time of 0.1 seconds: the blend
        // covers 3 frames, 2 more are kept clear, and a notify may start at 25 at the latest.
        foreach (var action in cast.Set(unit).sequenceDataList)
        {
            // Code that waits for the end of an attack would wait for ever.
            if ((EStateType)action.startActionState is EStateType.State_Attack or EStateType.State_Skill)
                Assert.True(action.nextActionName != "" && action.blendTime > 0, action.name);
            // The last frames melt into the next action and are never reached. Frame 0 comes once, also when the action repeats itself;
            // a chain skill's film never does.
            foreach (var notify in action.notifyList)
                Assert.InRange(
                    notify.startFrame,
                    notify is NotifySound or NotifyCommonVoice || action.name == "Chain_Film" ? 0 : 1,
                    action.frameLength - 30 * action.blendTime - 2
                );
        }
    }

    [Fact]
    public void BlowsLandWhenTheClipStrikes()
    {
        // The strike frame comes from the note written beside the model, so the test still holds
        // when the clip is timed anew.
        var strike = ClipNote.Read(File.ReadAllText(cast.Folder.Out("figures/linnet.txt")))["Attack_01"].Strike;
        var blow = Assert.Single(cast.Action(701, "Attack_01").notifyList.OfType<NotifyHit>());
        // Her staff reaches three metres, beyond the free ground of both fighters.
        Assert.Equal((strike, 4f, .76f), (blow.startFrame, blow.FarDistance, blow.valueRate));

        // Her sweep hurts and knocks down in a cone of 60 degrees.
        var sweep = Assert.Single(cast.Action(701, "Skill_01").notifyList.OfType<NotifyHit>());
        // Angle counts from the middle of the cone to its edge, so 30 stands for the 60 degrees.
        Assert.Equal((4.5f, 30f, true, 0), (sweep.FarDistance, sweep.Angle, sweep.abilityIndex_2, sweep.abilityGroup));
    }

    [Fact]
    public void HeroesCheerOnceAfterAVictoryAndAreHeardWhenTheyFall()
    {
        // Frame 0 is not reached again when the action repeats itself, which keeps the cheer to a
        // single one.
        Assert.Equal(0, Assert.Single(cast.Action(701, "Victory").notifyList.OfType<NotifyCommonVoice>()).startFrame);
        Assert.Single(cast.Action(701, "Die").notifyList.OfType<NotifySound>());
    }

    [Fact]
    public void AChainSkillGivesTheCameraBackBeforeItsBlow()
    {
        // The camera move belongs to Chain_Film alone; Chain_Skill must have none.
        var notifies = cast.Action(701, "Chain_Film").notifyList;
        Assert.Empty(cast.Action(701, "Chain_Skill").notifyList.OfType<NotifyCameraAnim>());
        var camera = Assert.Single(notifies.OfType<NotifyCameraAnim>());
        var strike = notifies.OfType<AbilityNotifyData>().Min(blow => blow.startFrame);
        // The duration is in seconds and the start in frames. A move from frame 0 that lasts 2
        // seconds ends at 60, so the first blow may come at 61 at the earliest.
        Assert.True(camera.startFrame + 30 * camera.duration < strike);
        Assert.True(camera is { blendInTime: 0, blendOutTime: 0 }, "On its way, the camera would look past the hero");
        Assert.Equal(strike, Assert.Single(notifies.OfType<NotifyCameraShake>()).startFrame);
        Assert.Single(notifies.OfType<NotifyChainSkillGameSpeed>());
    }

    [Fact]
    public void TheWayOfALungeLeadsAhead()
    {
        using var root = new BinaryReader(File.OpenRead(cast.Folder.Out("animset/unit_701_Root.bytes")));
        var clips = new Dictionary<string, float[]>();
        // The file holds the number of clips, then for each its name, a count and three floats per
        // count. The order of reading matters: C# evaluates the index on the left first, so the
        // name is read before the numbers, and the spread reads them at once.
        for (var left = root.ReadInt32(); left > 0; left--)
            clips[root.ReadString()] = [.. Enumerable.Range(0, 3 * root.ReadInt32()).Select(_ => root.ReadSingle())];
        // Ending exactly at the end of the file shows that the layout was read correctly.
        Assert.Equal(root.BaseStream.Length, root.BaseStream.Position);
        Assert.Equal(["Attack_03", "Chain_Skill", "Skill_01"], clips.Keys.Order());
        // The last float is the third of the last triple, where the lunge has arrived.
        Assert.InRange(clips["Attack_03"][^1], .3f, .6f);
    }
}

/// <summary>
/// Each test changes content, so each gets a cast of its own; xUnit makes a new instance per test.
/// </summary>
public sealed class FigureChangeTests : IDisposable
{
    readonly SmallCast cast = new();

    public void Dispose() => cast.Dispose();

    [Fact]
    public void AChangeBuildsOnlyWhatItConcerns()
    {
        // The first build makes everything; the counts below hold only against this state.
        cast.Build();
        cast.Replace("figures/monsters.xml", "<figure name=\"mossling\"", "<figure name=\"mossling\" yaw=\"-25\"");
        Assert.Equal(2, cast.Build().Built); // with its elite; the clips are the same, so the set stays

        cast.Replace(
            "figures/clips-heroes.xml",
            "<arms clip=\"Skill_01\" for=\"bow\"",
            "<arms clip=\"Skill_01\" for=\"bow crossbow\""
        );
        Assert.Equal(2, cast.Build().Built); // the only archer, and her woken form

        // A model that somebody has drawn takes the place of ours.
        var drawn = cast.Folder.Out("figures/linnet.glb");
        var ours = cast.Folder.Out("figures/sorrel.glb");
        File.Copy(drawn, Directory.CreateDirectory(cast.Folder.Content.FullPath("figures/models")) + "/sorrel.glb");
        // Only sorrel's figure is built again, and the drawn model arrives byte for byte.
        Assert.Equal(1, cast.Build().Built);
        Assert.Equal(File.ReadAllBytes(drawn), File.ReadAllBytes(ours));

        // So does an arrow: until there is one, a shot strikes at once.
        AnimSetNotifyData shot() => cast.Action(131, "Attack_01").notifyList[1];
        // Call shot again after a build, since the notify found before it belongs to the old set.
        Assert.IsType<NotifyTargetHit>(shot());
        cast.Folder.Write("fx/shot_bow.xml", "<template/>");
        cast.Build();
        Assert.Equal("fx/shot_bow", Assert.IsType<NotifyFireProjectile>(shot()).projectileName);
        // The set must also list the arrow among its resources.
        Assert.Contains(cast.Set(131).resourceDataList, r => (r.resourceType, r.resourcePath) == ("PrefabPath", "fx/shot_bow"));
    }

    [Fact]
    public void MistakesInAHandWrittenSetAreNamedWithTheirLine()
    {
        cast.Folder.Write(
            "animsets/unit_9011.xml",
            """
            <AnimSet><AnimSequenceList>
              <AnimSequence Name="Idle" LinkAnimName="Idel" FrameLength="30" NextActionName="Idle" />
              <AnimSequence Name="Attack_01" LinkAnimName="Attack_01" FrameLength="30" startActionState="2"><AnimNotifyList>
                <Notify NotifyType="UNotify_FireProjectile" StartFrame="31" EndFrame="31" projectile="fx/nothing" />
              </AnimNotifyList></AnimSequence>
              <AnimSequence Name="Skill_01" LinkAnimName="Skill_01" FrameLength="30" NextActionName="Rest"><AnimNotifyList>
                <Notify NotifyType="UNotify_Hit" FarDistance="far" />
              </AnimNotifyList></AnimSequence>
            </AnimSequenceList></AnimSet>
            """
        );
        // Mistakes in other files are left out and the prefix is cut off. Sorting is by text,
        // which matches the order of lines only while their numbers have one digit.
        Assert.Equal(
            [
                "2: The figure has no clip 'Idel'.",
                "3: Attack_01 never ends: it needs a next action and a blend time.",
                "4: The frames 31 to 31 are no window of Attack_01.",
                "4: There is no effect 'fx/nothing'.",
                "6: There is no action 'Rest' to follow Skill_01.",
                "7: FarDistance can't be 'far'.",
            ],
            cast.Folder.Check(new AnimSetBuilder())
                .Where(mistake => mistake.StartsWith("animsets/unit_9011.xml:", StringComparison.Ordinal))
                .Select(mistake => mistake["animsets/unit_9011.xml:".Length..])
                .Order(StringComparer.Ordinal)
        );
    }

    [Fact]
    public void MistakesAreNamedWithTheirPlace()
    {
        // Four mistakes in four files: a strike frame taken away, a part misspelt, and in the
        // tables a small L for the 1 of Skill_01 and a capital O for the 0 of unit_701.
        cast.Replace(
            "figures/clips-heroes.xml",
            "name=\"Attack_02\" frames=\"27\" strike=\"9\"",
            "name=\"Attack_02\" frames=\"27\""
        );
        cast.Replace("figures/heroes-selvas.xml", "<wear>head ", "<wear>haed ");
        cast.Replace("tables/CSVTable/remote_skill_level.csv", "\n70111;default;Skill_01", "\n70111;default;Skill_0l");
        cast.Replace(
            "tables/CSVTable/animset_binary_name.csv",
            "\n701;default;animset/unit_701",
            "\n701;default;animset/unit_7O1"
        );
        // Several builders may report the same mistake, hence Distinct. Assert.Collection wants
        // exactly these four in this order, so a mistake that merely follows from another would
        // fail the test.
        Assert.Collection(
            SmallCast.Builders.SelectMany(cast.Folder.Check).Distinct(),
            m => Assert.Matches(@"^figures/clips-heroes.xml:\d+: The clip 'Attack_02' has no strike frame.$", m),
            m => Assert.Matches(@"^figures/heroes-selvas.xml:\d+: sorrel: There is no part 'haed'.$", m),
            m =>
                Assert.Matches(
                    @"^tables/CSVTable/animset_binary_name.csv:\d+: There is no animation set 'animset/unit_7O1'.$",
                    m
                ),
            m => Assert.Matches(@"^tables/CSVTable/remote_skill_level.csv:\d+: linnet has no action 'Skill_0l'.$", m)
        );
    }
}
