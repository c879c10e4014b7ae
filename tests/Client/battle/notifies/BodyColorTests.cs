/*
 * Checks which colour, picture and shader a body's material ends up with when several causes want
 * to change it at once: priority requests, hit flashes, fades, rims, ambient light and the
 * notifies that swap or blend materials. The constructor enters a battle and adds a small additive
 * material for the swapping tests to load by path. Most tests then act on the leader and compare
 * Skin with the tuning values. Blends are checked by passing NotifyTick a frame directly, so no
 * game time has to run for them.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.EMatPriorityImpactType;

namespace Kestrin.Client.Tests;

public class BodyColorTests : NotifyFixture
{
    /// <summary>
    /// Green and blue are left out and are read as 0, which is why the tests can compare the result
    /// with Color.Red.
    /// </summary>
    const string Red = "<changeColor r='1' a='1' />";

    public BodyColorTests()
    {
        Begin();
        Resources.Add(new MemorySource(("materials/glow.xml", "<material shader='Additive' />")));
    }

    /// <summary>
    /// Looked up anew at each use, so after a swap it gives the material worn now; a test that
    /// needs the earlier one must keep it in a local first.
    /// </summary>
    static Material Skin => Leader.mySkinnedMeshRenderer!.Material!;
    static UGameplayResourceDatas Tuning => Battle.gameplayRes;

    /// <param name="requests">In their order; a minus takes one back.</param>
    [Theory]
    [InlineData("Poisoning Burning", Burning)]
    [InlineData("Burning Burning -Burning", Burning)]
    [InlineData("-Burning Burning -Burning", None)]
    [InlineData("DraggableSkillTarget DraggableSkillTarget -DraggableSkillTarget", None)]
    [InlineData("TakeCriticalHit TakeHit", TakeHit)]
    [InlineData("DraggableSkillTarget TakeHit", DraggableSkillTarget)]
    [InlineData("DraggableSkillTarget TakeHit -DraggableSkillTarget", TakeHit)]
    public void The_most_important_request_is_shown(string requests, EMatPriorityImpactType shown)
    {
        // The rows show two kinds of bookkeeping: two pushes of Burning need two pops, while one
        // pop of DraggableSkillTarget clears both of its pushes. Rank beats recency, as TakeHit
        // pushed after DraggableSkillTarget stays hidden until that one is popped.
        foreach (var request in requests.Split(' '))
            if (request[0] == '-')
                Leader.PopMaterialColor(Enum.Parse<EMatPriorityImpactType>(request[1..]));
            else
                Leader.PushMaterialColor(Enum.Parse<EMatPriorityImpactType>(request));
        var color = shown switch
        {
            Burning => Tuning.burning_Color,
            TakeHit => Tuning.ourDefaultHit_Color,
            DraggableSkillTarget => Tuning.draggableTarget_Color,
            _ => Color.White,
        };
        // Only the hit flash takes the picture away, leaving a flat colour; the other requests
        // tint the picture and keep it.
        Assert.Equal((color, shown == TakeHit), (Skin.Color, Skin.MainPicture == null));
        Assert.Equal(shown == Burning ? Tuning.debuffDiffPower : 1, Skin.GetFloat("_Diff_Power"));
    }

    [Fact]
    public void A_struck_boss_keeps_its_picture_and_brightens_for_a_moment()
    {
        const int Giant = 17435;
        var boss = Spawn(Giant, ahead: 20);
        HoldStill();
        var skin = boss.mySkinnedMeshRenderer!.Material!;
        var picture = skin.MainPicture;
        boss.TakeHitMaterialColor(isCritical: false);
        // Without this check, a skin that had no picture at all would pass the next assertion by
        // comparing null with null.
        Assert.NotNull(picture);
        Assert.Same(picture, skin.MainPicture);
        Assert.InRange(skin.GetColor("_Add_Color").R, 0.05f, 0.25f);
        Run(0.2);
        Assert.Equal(0, skin.GetColor("_Add_Color").R);
    }

    [Fact]
    public void A_second_hit_does_not_lengthen_a_flash_and_a_fade_stays_through_it()
    {
        Tuning.takeHit_Duration = 0.1f;
        Leader.SetForceAlpha(0.5f);
        Leader.TakeHitMaterialColor(false);
        Steps(4);
        Leader.TakeHitMaterialColor(false);
        Assert.Equal(Tuning.ourDefaultHit_Color.WithAlpha(0.5f), Skin.Color);
        // By now seven steps have passed since the first hit but only three since the second, and
        // the colour is white again: the 0.1 seconds count from the first hit. The alpha of 0.5
        // lies over both the flash and the white.
        Steps(3);
        Assert.Equal(Color.White.WithAlpha(0.5f), Skin.Color);
    }

    [Fact]
    public void Rims_and_ambient_light_give_way_to_each_other_and_a_new_life_forgets_them()
    {
        var cave = new SceneObject().Add<AAmbientLight_Collider>();
        cave.mainColor = cave.rimColor = Color.Yellow;
        Leader.SetChangeRimLightColor(ERimColorPriority.SkillImmune_Red, true);
        Leader.SetChangeRimLightColor(ERimColorPriority.ReserveSkill, true);
        Leader.SetEnterColliderAmbient(cave);
        // Leaving a collider other than the one entered must not end the cave's light, so its
        // yellow is still expected below.
        Leader.SetExitColliderAmbient(new SceneObject().Add<AAmbientLight_Collider>(), false);
        // The cave sets both colours, but its rim loses to the requested red one, which also
        // outranks the later ReserveSkill request.
        Assert.Equal((Color.Yellow, Tuning.skillImmuneRed_RimColor), (Skin.Color, Skin.GetColor("_Rim_Color")));
        Leader.SetChangeRimLightColor(ERimColorPriority.SkillImmune_Red, false);
        Assert.Equal(Tuning.revSkill_RimColor, Skin.GetColor("_Rim_Color"));

        Leader.MyActorMatColor!.PushHiddenMesh();
        Assert.False(Leader.mySkinnedMeshRenderer!.Enabled);
        // Nothing was withdrawn before this call: the cave, the ReserveSkill rim and the hidden
        // mesh are all still in force, so the reset alone has to clear them.
        Leader.MyActorMatColor.PreStart_InitializeCSV();
        Assert.Equal((Color.White, 0, true), (Skin.Color, Skin.GetFloat("_Rim_Amp"), Leader.mySkinnedMeshRenderer.Enabled));
    }

    /// <summary>
    /// The rows fit a fade to 0.5 that takes 3 frames at either end of the 30: at frame 1.5 half of
    /// the way is done, giving 1 - 0.5 / 2 = 0.75, and frame 28.5 mirrors it.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 0.75f)]
    [InlineData(15, 0.5f)]
    [InlineData(28.5f, 0.75f)]
    public void A_fade_blends_in_and_out(float frame, float alpha)
    {
        var fade = Write("AlphaBlendActor", "EndFrame='30'");
        fade.NotifyTick(Leader, 0, frame);
        Assert.Equal(alpha, Skin.Color.A, 0.001f);
        fade.NotifyEnd(Leader);
        Assert.Equal(1, Skin.Color.A);
    }

    /// <summary>
    /// Blending starts from white, so green falls as red takes over. Frame 2.5 of 10 gives 1 - 0.25
    /// = 0.75; frame 57.5 is 2.5 before the end and gives the same; frame 50 is where the way back
    /// begins, still fully red.
    /// </summary>
    [Theory]
    [InlineData(2.5f, 0.75f)]
    [InlineData(57.5f, 0.75f)]
    [InlineData(50, 0)]
    public void A_changed_material_blends_to_its_colour_and_back(float frame, float green)
    {
        var own = Skin;
        var change = Open(
            Write("ChangeMaterial_Lerp", "changeMaterial='materials/glow' EndFrame='60' changeFrame='10' revertFrame='10'", Red)
        );
        change.NotifyTick(Leader, 0, frame);
        Assert.Equal((Shaders.Additive, new Color(1, green, green)), (Skin.Shader, Skin.GetColor("_TintColor")));
        change.NotifyEnd(Leader);
        Assert.Same(own, Skin);
    }

    [Fact]
    public void Two_props_in_the_same_window_each_get_their_own_material_back()
    {
        var props = new[] { Prop(), Prop() };
        // ToArray reads the materials now; a lazy query would run only inside the last assertion,
        // after they had been swapped.
        var own = props.Select(prop => prop.BodyRenderers[0].Material).ToArray();
        var change = Write("ChangeMaterial", "changeMaterial='materials/glow'", Red);
        // Both windows are opened on the same notify before either is closed, so a notify that
        // remembered just one former material would hand the wrong one back.
        foreach (var prop in props)
            Assert.Equal(Color.Red, Worn(prop, () => Open(change, prop)).GetColor("_TintColor"));
        // The query is lazy: each NotifyEnd runs as the assertion asks for that prop's material.
        Assert.Equal(own, props.Select(prop => Worn(prop, () => change.NotifyEnd(prop))));

        static Material Worn(AAnimActor prop, Action after)
        {
            after();
            return prop.BodyRenderers[0].Material!;
        }
        static AAnimActor Prop()
        {
            var prop = new SceneObject();
            prop.Add<MeshRenderer>().Material = new Material();
            return prop.Add<AAnimActor>();
        }
    }
}
