/*
 * Checks the party's health bar, the buff icons, the floating texts and the pause menu by running
 * a battle and reading the widgets. A test enters the battle, changes the leader, a widget or the
 * clock, steps the world and compares what is shown. The helpers reach the widgets through the
 * running battle, so they work after it has been entered. Several expected values depend on
 * counted frames or on the seconds since the last change, so an extra step between two asserts can
 * break a test.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class HudWidgetTests : HudFixture
{
    static UIRemoteHealthGaugeBar Bar => (UIRemoteHealthGaugeBar)Hud.PlayerHealthBar!;
    static UIBuffSortIcons Buffs => Hud.UIBuffSortIconsComp!;

    /// <summary>
    /// The product is cut to a whole number, so the share may come out slightly low. The one step
    /// lets the bar take the new health up before the caller looks.
    /// </summary>
    static void SetHealth(float share)
    {
        Leader.Union_HealthPoint = (int)(Leader.Union_HealthPointMax * share);
        Steps(1);
    }

    // --- the party's health ---

    [Fact]
    public void NumbersOverOnePlaceDoNotCoverEachOther()
    {
        Enter(Trio);
        var style = new SceneObject("Style").Add<UIBattleTextHUD_Options>();
        style.fontSize = 30;
        // With both offsets at zero the texts would share one place, so the gaps measured below
        // come from the texts making room for each other.
        style.horizonWorldOffsetMax = style.verticalWorldOffsetMax = 0;
        var texts = World.FindAll<UIBattleTextHUD>().Take(3).ToList();
        foreach (var text in texts)
            text.AddDetailText("1234", 1, style, 0, Leader.Transform, 0);
        Steps(2);
        // Sorting by height makes the difference between neighbours positive. The gap has to lie
        // near the font size of 30.
        var heights = texts.Select(text => text.Entries[0].label.Transform.LocalPosition.Y).Order().ToList();
        Assert.Equal(3, heights.Count);
        Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 24, 32));
    }

    [Fact]
    public void ABlowLingersAMomentAndThenDrains()
    {
        EnterReady();
        var tail = Bar.slider_HpMiddleDecreaseHud;
        SetHealth(0.8f);
        Run(0.2);
        Assert.Equal(0.8, Bar.slider_GaugeBar!.Value, 0.01);
        Assert.Equal($"{Leader.Union_HealthPoint:N0}", Bar.label_GaugeText!.Text);
        Assert.Equal($" / {Leader.Union_HealthPointMax:N0}", Bar.label_GaugeMaxText!.Text);
        Assert.Equal(Bar.color_TakenHPDamageGauge, Bar.slider_GaugeBar.Foreground!.Color);
        // The front bar has dropped at once, while the tail still stands at full: this is the
        // lingering part.
        Assert.Equal(1, tail.Value);

        RunUntil(() => tail.Value < 1);
        // The tail loses 0.02 a frame. RunUntil stops after the first loss, at 0.98, and four more
        // frames make 0.9. Ten losses bring it to 0.8, and the eleventh frame finds it closed and
        // the bar back in its normal colour.
        Steps(4);
        Assert.Equal(0.9, tail.Value, 0.001);
        Steps(6);
        Assert.False(Shown(tail));
        Assert.Equal(Bar.color_NormalHPGauge, Bar.slider_GaugeBar.Foreground.Color);
        Assert.Equal(Vector3.Zero, Bar.Transform.LocalPosition);
    }

    [Fact]
    public void TheTailDrainsAsFastOnASlowMachine()
    {
        EnterReady();
        var tail = Bar.slider_HpMiddleDecreaseHud;
        SetHealth(0.6f);
        RunUntil(() => tail.Value < 1);
        var before = tail.Value;
        // This is one step as long as six frames, not six steps. A drain counted per step would
        // lose 0.02 here, where one that follows the time loses 0.12.
        World.Step(6 * Frame);
        Assert.Equal(before - 6 * 0.02, tail.Value, 0.001);
    }

    [Fact]
    public void NearDeathTheWarningTakesOverAndBlinksFaster()
    {
        EnterReady();
        // A quarter of the health is already inside the warning, which replaces the normal gauge.
        // At a tenth the blinking tween takes 0.25 s instead of 0.5 s.
        SetHealth(0.25f);
        Assert.False(Shown(Bar.slider_GaugeBar));
        Assert.True(Bar.object_HpWarningHud!.ActiveInHierarchy);
        Assert.Equal($"{Leader.Union_HealthPoint:N0}", Bar.label_HpWarning!.Text);
        Assert.Equal(0.5f, Bar.tw_HpWarningHudTop!.Duration);
        SetHealth(0.1f);
        Assert.Equal(0.25f, Bar.tw_HpWarningHudBottom!.Duration);

        // A narrow victory.
        Bar.DisableHpWarningHud();
        // The health is still at a tenth, so the step proves that the warning stays closed after
        // being switched off, and that the normal gauge returns with the right value.
        Steps(1);
        Assert.Equal(
            (true, 0.1, false),
            (Shown(Bar.slider_GaugeBar!), Math.Round(Bar.slider_GaugeBar!.Value, 2), Shown(Bar.slider_HpWarningHud))
        );

        SetHealth(0.5f);
        Assert.True(Shown(Bar.slider_GaugeBar));
        Assert.False(Shown(Bar.slider_HpWarningHud));
        Assert.False(Bar.object_HpWarningHud.ActiveSelf);
    }

    [Fact]
    public void ABanOnHealingThatEndsNearDeathLeavesNoGlow()
    {
        EnterReady();
        // The order matters: the ban begins on the normal bar, the health then falls into the
        // warning, and the ban ends there. The marks belonging to both looks have to go out
        // together.
        Bar.SetGaugeStatus(EGaugeStatusType.NoRecovery);
        SetHealth(0.25f);
        Sprite[] marks = [Bar.sprite_Glow1, Bar.gaugeBG_Status, Bar.gaugeBG_WarningStatus];
        Assert.All(marks, mark => Assert.True(Shown(mark)));
        Bar.SetGaugeStatus(EGaugeStatusType.None);
        Assert.DoesNotContain(marks, Shown);
    }

    [Fact]
    public void AChangedMaximumIsNoBlow()
    {
        EnterReady();
        // The health itself stays as it was, so the share falls from 1 to 0.5 without a loss.
        // Neither the tail nor the damage colour may react to that.
        Leader.Union_HealthPointMax *= 2;
        Bar.ReflashGauge(true);
        Assert.False(Shown(Bar.slider_HpMiddleDecreaseHud));
        Assert.Equal(Bar.color_NormalHPGauge, Bar.slider_GaugeBar!.Foreground!.Color);
        Assert.Equal(0.5, Bar.slider_GaugeBar.Value, 0.01);
    }

    // --- buffs ---

    static UISkillBuffIcon AddBuff(BuffIconType type, float seconds = 10)
    {
        // The row's id follows from the type, so icons of one type share a row and different types
        // don't overwrite each other.
        SetRow("buff_visual", 9000 + (int)type, $"icon_type={(int)type}", like: 11);
        return Buffs.AddBuffIcon(9000 + (int)type, seconds)!;
    }

    [Fact]
    public void BadBuffsComeFirstAndTwentyAreShown()
    {
        EnterReady();
        var good = AddBuff(BuffIconType.GoodBuff);
        var bad = AddBuff(BuffIconType.BadBuffImpossible);
        var later = AddBuff(BuffIconType.GoodBuffImpossible);
        // The names give the places in the sorted row. The bad buff was added second but gets 001,
        // and the two good ones keep the order in which they came.
        Assert.Equal(["001", "002", "003"], [bad.Name, good.Name, later.Name]);

        // Eighteen more make 21 icons, one over what the row shows.
        while (Buffs.Icons.Count < 21)
            AddBuff(BuffIconType.GoodBuff);
        Assert.Equal(20, Buffs.Icons.Count(Shown));
        // Released without the flag, an icon leaves no child with a dash in its name; with the
        // flag, one remains under such a name for the moment. The next buff gets the object of the
        // first released icon again, and with 20 icons left all of them fit.
        Buffs.ReleaseEntry(good, false);
        Assert.DoesNotContain(Buffs.Object.Children, child => child.Name.Contains(" - "));
        Buffs.ReleaseEntry(bad, true);
        Assert.Contains(Buffs.Object.Children, child => child.Name.EndsWith(" - 001"));
        Assert.Same(good, AddBuff(BuffIconType.BadBuff));
        Assert.All(Buffs.Icons, icon => Assert.True(Shown(icon)));
    }

    [Theory]
    [InlineData(2.5f, 10, "2", 0.75f)]
    [InlineData(3.5f, 10, "4", 0.65f)]
    [InlineData(0, 0, null, 0)]
    public void AnIconShowsTheTimeLeft(float left, float total, string? seconds, float fill)
    {
        EnterReady();
        var icon = AddBuff(BuffIconType.GoodBuff, total);
        // The fill is the share of time gone: 1 - 2.5 / 10 = 0.75. The number is rounded with
        // halves going to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. A total of zero
        // means a buff without an end, which shows the infinity mark and no number.
        icon.UpdateTimer(left, total);
        Assert.Equal(seconds, icon.label_buffTime!.Enabled ? icon.label_buffTime.Text : null);
        Assert.Equal(seconds == null, icon.goodBuffMark.infinity.Enabled);
        Assert.Equal(fill, icon.sprite_buffImg!.FillAmount, 0.001);
    }

    // --- floating texts ---

    static UIBattleTextHUD Numbers => Leader.battleTextHUD!;

    /// <summary>
    /// Every call brings fresh options, so no setting carries over from one text to the next.
    /// </summary>
    static void Float(object text, Transform? over = null) =>
        Numbers.AddDetailText(text, 2, new SceneObject().Add<UIBattleTextHUD_Options>(), 0, over ?? Leader.Transform, 0);

    /// <summary>
    /// The texts are sorted, so a comparison tells which are shown but not in what order they
    /// stand.
    /// </summary>
    static string[] ShownTexts(Component root) => [.. root.Object.AllBelow<Label>().Select(label => label.Text).Order()];

    [Fact]
    public void TextsOfOneFrameFollowEachOtherAndTheOldestMakesRoom()
    {
        EnterReady();
        foreach (var text in "abc")
            Float($"{text}");
        // The three texts were added in one frame but come out one by one: one by 0.2 s, two by
        // 0.5 s and three by 0.8 s.
        Run(0.2);
        Assert.Equal(["a"], ShownTexts(Numbers));
        Run(0.3);
        Assert.Equal(["a", "b"], ShownTexts(Numbers));
        Run(0.3);
        Assert.Equal(["a", "b", "c"], ShownTexts(Numbers));

        foreach (var text in "defg")
            Float($"{text}");
        // Three and four texts make seven, but six fit, so "a" has to go. Six children mean that
        // no label is left over from it.
        Assert.Equal("bcdefg", string.Concat(Numbers.Entries.Select(entry => entry.label.Text)));
        Assert.Equal(6, Numbers.Object.Children.Count);
        Run(4);
        Assert.False(Numbers.IsVisible);
    }

    [Fact]
    public void NumbersOfOneSignAddUpWithinASecond()
    {
        EnterReady();
        // 10 and 15f add up to +25 although their types differ, and -10 stands apart. The zero
        // gets no entry, and the string "5" stays a word without a sign. After 1.1 s the 1 can no
        // longer join the 25.
        foreach (var number in new object[] { 10, -10, 15f, 0, "5" })
            Float(number);
        Run(1.1);
        Float(1);
        Assert.Equal(["+25", "-10", "5", "+1"], Numbers.Entries.Select(entry => entry.label.Text));
    }

    [Fact]
    public void WhatIsOutOfSightGetsNoTextExceptInAChainSkill()
    {
        EnterReady();
        var far = new SceneObject().Transform;
        // The same distant place is used twice, so the chain skill is the one thing that differs
        // between the two calls.
        far.Position = Ground(60);
        Float("a", far);
        Assert.False(Numbers.IsVisible);
        Battle.isTagChainSkill = true;
        Float("a", far);
        Assert.True(Numbers.IsVisible);
    }

    [Fact]
    public void WordsOverOnePawnWaitForEachOtherAlsoInAPause()
    {
        EnterReady();
        var words = UIRootCHAStateText.instance!;
        Escape();
        // "b" has to wait for "a" over the same hero, while "c" belongs to another hero and shows
        // at once. The empty word shows nothing.
        foreach (var (hero, word) in new[] { (0, "a"), (0, "b"), (1, "c"), (1, "") })
            words.AddStateText(Hero(hero).HUDText_Target, word, Color.White, Color.Black, 0);
        Run(0.2);
        Assert.Equal(["a", "c"], ShownTexts(words));
        Run(0.85);
        Assert.Equal(["b"], ShownTexts(words));
        Run(0.3);
        Assert.Empty(ShownTexts(words));
        Assert.Equal(5, words.Object.Children.Count);
    }

    [Fact]
    public void AFollowerStaysOverItsTargetAndHidesWithIt()
    {
        EnterReady();
        var follower = new SceneObject("Follower", UInGameHUDText.Instance).Add<UIHUDTextFollowTarget>();
        // The child is what gets hidden, so the test looks at it and not at the follower.
        var child = new SceneObject("Child", follower.Object);
        follower.target = new SceneObject().Transform;
        follower.target.Position = Ground(2);
        follower.uiCamera = Battle.uiMainCamera;
        Steps(2);
        Assert.True(child.ActiveSelf);
        Assert.InRange(Vector2.Distance(OnScreen(Ground(2)), OnScreen(follower)), 0, 2);

        follower.target.Position = Ground(60);
        Steps(1);
        Assert.False(child.ActiveSelf);
    }

    // --- the pause ---

    [Fact]
    public void ThePauseListsTheConditionsWithTheStarsWonBefore()
    {
        // First and Third are set and Second is not, which gives the pattern true, false, true
        // below.
        Player.playerSceneData.selectStageClearTypeData = STAGE_CLEAR_TYPE_ORDER.First | STAGE_CLEAR_TYPE_ORDER.Third;
        EnterReady();
        // 67.2 s are one minute and 7 s, with the fraction dropped.
        Stage.saveFlowInGameplayTime = default(DateTime).AddSeconds(67.2);
        Click(UGamePlayUILinkObject.Instance!.buttonPauseMenu!);

        var menu = Hud.UIPauseMenus!;
        Assert.Equal(0, Clock.Scale);
        Assert.Equal("1:07", menu.flowTime!.Text);
        Assert.Equal([true, false, true], menu.clearTypeRankSprite.Select(Shown));
        Assert.Equal(
            Tables.GetStageEnterTable(FirstStage)!.GetStageClearTypeDesc(STAGE_CLEAR_TYPE_ORDER.Second),
            menu.clearTypeDescLabels[1].Text
        );
        Click(menu.Object.FindBelow("Button (Continue)")!.Transform);
        Assert.False(menu.IsShow);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void ATerritoryWarsClockStopsAtItsLimit()
    {
        Player.SceneChange(ESceneModeType.Scene_InGameGuildDominion, Tables.GetStageScene(UGameplayInfo_PVP.Court)!.scene_file);
        Steps(1);
        var menu = UGameplayInfo.instance!.gameplayHUD!.uiPauseMenu!;
        // A whole day is far past the limit, so the clock has to show the table's limit, read as
        // minutes.
        Player.playerSceneData.ingameStartDateTime = Clock.UtcNow.AddDays(-1);
        menu.OnFrame();
        Assert.Equal($"{Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_INGAME_TOTAL_LIMIT_TIME)}:00", menu.flowTime!.Text);
    }

    [Theory]
    [InlineData(187, "3:07")]
    [InlineData(700, "10:00")]
    public void AGuildRaidsClockRunsOnInThePause(int seconds, string clock)
    {
        // The row is changed before the battle begins, so that the stage starts as a raid.
        SetRow("stage_attribute", FirstStage, $"stage_type={(int)eStageType.Raid}");
        EnterReady();
        var menu = UGameplayInfo.instance!.gameplayHUD!.uiPauseMenu!;
        // 187 s are 3:07. 700 s would be 11:40, but the clock stops at 10:00.
        Player.playerSceneData.ingameStartDateTime = Clock.UtcNow.AddSeconds(-seconds);
        menu.OnFrame();
        Assert.Equal(clock, menu.flowTime!.Text);
    }
}
