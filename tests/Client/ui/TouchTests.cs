/*
 * Checks what happens on a touch: sparks at the pointer, skill icons that react to clicks, and the
 * popup that explains a skill. The constructor puts a scripted mouse in place of the input and
 * wires the touch component with a short-lived spark as its template. Touch presses and releases
 * over two steps, and Shown counts the effects that are active under the root.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class TouchTests : WorldTest
{
    readonly ScriptedInput mouse = new();
    readonly SceneObject root;

    public TouchTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
        Input.Source = mouse;
        root = new SceneObject("Effects");
        var spark = new SceneObject("Spark");
        // The template itself stays inactive and is not under the root, so Shown cannot count it.
        spark.SetActive(false);
        var particles = spark.Add<ParticleSystem>();
        particles.Burst = 3;
        particles.Rate = 0;
        particles.Duration = 0.1f;
        particles.Life = new Vector2(0.2f, 0.2f);
        spark.Add<UITouchEffectCtrl>();
        var touches = new SceneObject("Touches");
        // Inactive until effect, root and camera are set, so the component does not start running
        // with empty fields.
        touches.SetActive(false);
        var ctrl = touches.Add<UIMainCameraTouch>();
        ctrl.preTouchEffect = spark;
        ctrl.effectRoot = root;
        ctrl.camera = new SceneObject("Eye").Add<Camera>();
        ctrl.camera.Orthographic = true;
        touches.SetActive(true);
    }

    int Shown => root.Children.Count(effect => effect.ActiveSelf);

    /// <summary>
    /// Press and release each get a step of their own, so that both states are seen.
    /// </summary>
    void Touch()
    {
        mouse.Press();
        World.Step();
        mouse.Release();
        World.Step();
    }

    [Fact]
    public void Three_effects_take_turns_and_go_when_their_sparks_are_gone()
    {
        for (var i = 1; i <= 4; i++)
        {
            // Four touches take eight steps, about 0.13 seconds, less than the 0.2 seconds a spark
            // lives. So none has ended by itself, and the fourth touch must reuse one of the
            // three.
            Touch();
            Assert.Equal(Math.Min(i, 3), Shown);
        }
        // 40 steps are about 0.67 seconds, well past the burst of 0.1 and the life of 0.2.
        for (var i = 0; i < 40; i++)
            World.Step();
        Assert.Equal(0, Shown);
    }

    [Theory]
    [InlineData(ESceneModeType.Scene_InGameTutorial, 0)]
    [InlineData(ESceneModeType.Scene_InGameStage, 0)]
    [InlineData(ESceneModeType.Scene_InGameChronicle, 0)]
    [InlineData(ESceneModeType.Scene_InGameInfinityTower, 0)]
    [InlineData(ESceneModeType.Scene_InGameSkillPreview, 0)]
    [InlineData(ESceneModeType.Scene_InGamePVP, 1)]
    [InlineData(ESceneModeType.Scene_InGameGoAndStop, 1)]
    [InlineData(ESceneModeType.Scene_IngameRegionRaid, 1)]
    [InlineData(ESceneModeType.Scene_InGameGuildDominion, 1)]
    public void Some_battles_are_quiet(ESceneModeType battle, int sparks)
    {
        // The scene is set before the touch, as the touch decides by it whether to spark.
        ULocalPlayer.Instance.currentSceneMode = battle;
        Touch();
        Assert.Equal(sparks, Shown);
    }

    [Fact]
    public void Clicks_on_a_skill_open_and_close_in_turn()
    {
        var icon = new SceneObject("Icon").Add<UISkillInfoEventMaker>();
        var calls = "";
        icon.onExtraCallBackPressDown = maker => calls += maker.SkillTableID;
        icon.onExtraCallBackPressUp = () => calls += "x";
        icon.SetSkill(7, 1, ESkillType.Main);
        for (var i = 0; i < 3; i++)
            icon.Click();
        // Clicks one and three open with the skill's id 7, click two closes.
        Assert.Equal("7x7", calls);
    }

    [Fact]
    public void A_skill_is_explained_with_its_level_a_leader_skill_without()
    {
        var popup = new SceneObject("Skill").Add<UIPopupSkillInfo>();
        popup.skillTitleLabel = new SceneObject("Title").Add<Label>();
        var tables = UGameTableManager.Instance;
        var stat = tables.GetRemoteStatTable(701)!;
        popup.SetSkillInform(tables.GetRemoteSkillTable(stat.main_skill_id)!.level3, 3, ESkillType.Main);
        Assert.Matches("^Lv.3 .+", popup.skillTitleLabel.Text);
        // The level 3 is passed here too, but the title must be the bare name without "Lv.3".
        popup.SetSkillInform(stat.leader_skill_id, 3, ESkillType.Leader);
        Assert.Equal(tables.GetPassiveSkillTable(stat.leader_skill_id)!.GetLeaderSkillName(), popup.skillTitleLabel.Text);
    }
}
