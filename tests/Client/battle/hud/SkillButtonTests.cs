/*
 * Works the skill buttons with the mouse and checks what a tap, a hold and a drag do to the
 * reserved skill, the tooltip and the speed of the game. A tap reserves, a hold slows time and
 * then explains, and a drag aims while the slow-time budget lasts. Later tests call the panel
 * directly to check cool-downs, hints and statuses. Reserved is read from the game's static state,
 * so it shows the one choice made across all panels.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class SkillButtonTests : HudFixture
{
    static UISkillSlowTimer Timer => Hud.SkillSlowTimer()!;
    static ESkillArrayType Reserved => ARemotePawn.AlreadyLocalReserveSkillArrayType();

    [Fact]
    public void ATapReservesMovesAndTakesBack()
    {
        EnterReady();
        Click(Panel(0).main_Slot);
        Assert.Equal(ESkillArrayType.Leader_Skill_Main, Reserved);
        Assert.True(Shown(Panel(0).main.markReserveSkill));

        // There is one reservation for the whole party, so choosing another hero's skill has to
        // clear the mark on the first.
        Click(Panel(1).sub_Slot);
        Assert.Equal(UGameStatices.ConvertSkillArrayType(ETeamSlotType.TeamSlot_Secondary_1, Sub), Reserved);
        Assert.False(Shown(Panel(0).main.markReserveSkill));

        // The same button again takes the choice back. The press had slowed time, so the speed
        // must be normal afterwards.
        Click(Panel(1).sub_Slot);
        Assert.Equal(ESkillArrayType.Invalid, Reserved);
        Assert.Null(UISlot_Skill.current);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void HoldingExplainsTheSkillStopsTimeAndReservesNothing()
    {
        EnterReady();
        Press(1, Main);
        // After 0.4 s time is slowed to 0.3 but the tooltip is still closed; by 0.6 s it is open.
        Run(0.4);
        Assert.False(Hud.UISkillTooltip!.ActiveSelf);
        Assert.Equal(0.3, Clock.Scale, 3);

        Run(0.2);
        Assert.True(Hud.UISkillTooltip.ActiveSelf);
        Assert.Equal(Hero(1).MySkillSystemForRemote!.MainSkill.levelTable!.GetSkillDec(), Hud.UISkillToolTipDescription!.Text);
        Run(2);
        Assert.Equal(0, Clock.Scale);
        // The hold has lasted 2.6 s, yet about 0.5 s of the 10 are used: the budget isn't spent
        // while the tooltip stops time.
        Assert.Equal(9.5, Timer.currentSlowTime, 0.06);

        Release();
        Assert.False(Hud.UISkillTooltip.ActiveSelf);
        Assert.Equal(1, Clock.Scale);
        Assert.Equal(ESkillArrayType.Invalid, Reserved);
    }

    [Fact]
    public void HoldingAGiantsSkillExplainsItAndStopsTime()
    {
        const int giantID = 99300,
            title = 11657;
        SetRow("monster", giantID, "monster_grade=Gigantes", like: 17525);
        SetRow(
            "stage_scene",
            FirstStage,
            $"boss_id={giantID}; skill_slot1=2; skill_slot2=0; skill_slot3=1; boss_skill_title3={title}"
        );
        EnterReady();
        var giant = (ABossMonsterPawn)Spawn(giantID, ahead: 6);
        // The giant came after the party was stopped, so it has to be held still too.
        HoldStill();
        Hud.SettingBossHUD(giant);
        Run(0.5);
        // The second place in the list holds skill_slot3, because the empty skill_slot2 is passed
        // over. That is why the title was set for number 3.
        MoveTo(OnScreen(giant.bossHud!.bossSkillSlotList[1].bossSkillSlot));
        Steps(Hand.Press().Pending);
        Run(0.6);
        Assert.True(Hud.UISkillTooltip!.ActiveSelf);
        Assert.Equal(Tables.GetGameStringTableText(title), Hud.UISkillToolTipName!.Text);
        Assert.Equal(0, Clock.Scale);

        Release();
        Assert.False(Hud.UISkillTooltip.ActiveSelf);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void ADisabledButtonOnlyExplains()
    {
        EnterReady();
        // The click must reserve nothing and the press must not slow time, but a long hold still
        // opens the tooltip. Moving off the button then starts no drag.
        Panel().SetEnableSlots(false);
        Click(Panel().main_Slot);
        Press(0, Main);
        Assert.Equal(1, Clock.Scale);
        Run(0.6);
        Assert.True(Hud.UISkillTooltip!.ActiveSelf);
        MoveTo(OnScreen(Ground(3)));
        Assert.Null(Battle.draggableSkill);
        Assert.Equal(ESkillArrayType.Invalid, Reserved);
    }

    [Fact]
    public void TheBudgetLastsTwelveAndAHalfSecondsAndThenEndsTheAim()
    {
        EnterReady();
        Press(0, Main);
        // Leaving the button for the ground turns the press into an aim, which is what uses up the
        // budget.
        MoveTo(OnScreen(Ground(3)));
        Run(7);
        Assert.True(Shown(Timer.skillSlowInstantTimeBar));
        // 7.5 seconds at the full rate, then 2.5 at half of it.
        Run(5.2);
        Assert.True(Shown(Timer.skillSlowInstantTimeBar_OverLoad));
        Assert.False(Shown(Timer.skillSlowInstantTimeBar));
        Assert.NotNull(Battle.draggableSkill);

        // 12.2 s are gone, so the aim has to end within the next half second. The mouse is still
        // down, and the skill is reserved all the same. The budget is full again at once.
        RunUntil(() => Battle.draggableSkill == null, seconds: 0.5);
        Assert.Equal(ESkillArrayType.Leader_Skill_Main, Reserved);
        Assert.False(Battle.IsActiveGameSpeed(EPriorityType.DraggingSkill));
        Assert.Equal(10, Timer.currentSlowTime);
    }

    [Fact]
    public void ASavedBudgetRefillsSlowly()
    {
        EnterReady();
        // From 4 to 7 in 10 s is 0.3 a second, so the 6 that are missing take 20 s; the extra 0.1
        // s lets the timer come to rest.
        Timer.SetSlowTimer(4, false);
        Run(10);
        Assert.Equal(7, Timer.currentSlowTime, 0.05);
        Run(10.1);
        Assert.Equal(10, Timer.currentSlowTime);
        Assert.Equal(UISkillSlowTimer.ECurrentState.None, Timer.state);
    }

    [Theory]
    [InlineData("Normal", 2, true)]
    [InlineData("Stack", 2, false)]
    [InlineData("Stack", 0, true)]
    [InlineData("Charge", 1, false)]
    public void ACoolingSkillIsGreyUnlessAUseIsLeft(string kind, int uses, bool isGrey)
    {
        // Row 1111 has to be the leader's main skill, as the test reads that button. The 3 is the
        // number of frames counted below.
        SetRow("remote_skill", 1111, $"cool_type={kind}; cool_type_value=3");
        Enter(Trio);
        var skill = Panel().main;
        Panel().SetActiveCoolTime(Main, true, uses);
        Panel().ReflashCoolTime(Main, 7, 0.25f, false);

        // A Normal skill is grey although 2 is passed, since the uses matter for Stack and Charge
        // alone.
        Assert.Equal(isGrey ? 0.5f : 1, skill.iconSkillTex.Color.R);
        Assert.Equal(0.25f, skill.markCoolTimeFill!.FillAmount);
        var number = kind == "Normal" ? skill.numberCoolTime! : skill.numberStackCoolTime!;
        Assert.True(Shown(number));
        Assert.Equal("7", number.Text);
        Assert.Equal(kind == "Stack" ? 3 : 0, skill.stackTypeObject.Count(frame => frame.ActiveSelf));
        Assert.Equal(kind == "Charge" ? 3 : 0, skill.chargeTypeObject.Count(frame => frame.ActiveSelf));
    }

    [Fact]
    public void BonusTimeTakesOverTheCoolDownAndLeavesAgain()
    {
        EnterReady();
        var skill = Panel().sub;
        Panel().PlayBonusCoolTimeUpAnim(Sub);
        // With the last argument true the 7 and the fill go to the bonus widgets, and the normal
        // ones are emptied.
        Panel().ReflashCoolTime(Sub, 7, 0.25f, true);
        Assert.True(skill.bonusCoolTimeAnim!.IsPlaying());
        Assert.Equal(("", "7"), (skill.numberCoolTime!.Text, skill.numberBonusCoolTime!.Text));
        Assert.Equal((0, 0.25f), (skill.markCoolTimeFill!.FillAmount, skill.markBonusCoolTimeFill!.FillAmount));

        Panel().PlayBonusCoolTimeDownAnim(Sub);
        // The bonus part stays open with one effect while it closes, and both are gone half a
        // second later.
        Assert.True(skill.bonusCoolTimeRootObject!.ActiveSelf);
        Assert.Single(skill.effectRootObject!.Children);
        Run(0.5);
        Assert.False(skill.bonusCoolTimeRootObject.ActiveSelf);
        Assert.Empty(skill.effectRootObject.Children);
    }

    [Fact]
    public void TheBreakHintWaitsForTheCoolDownAndForTheLastMonster()
    {
        SetRow("remote_skill", 1111, "ai_type=Uncontrol");
        EnterReady();
        var hint = Panel().main.skillSpotObject!;
        Panel().SetActiveCoolTime(Main, true, 1);
        // Two monsters ask for the hint during the cool-down, so it is remembered but not shown.
        // Each end takes one away: 2, 1, then 0, where the hint closes.
        Panel().CheckWeakBreakTypeSkill(Leader, Spawn());
        Panel().CheckWeakBreakTypeSkill(Leader, Spawn(right: 2));
        Assert.False(hint.ActiveSelf);

        Panel().SetActiveCoolTime(Main, false, 1);
        Panel().EndWeakBreakSkillActiveDirection(Main);
        Assert.True(hint.ActiveSelf);
        Panel().EndWeakBreakSkillActiveDirection(Main);
        Assert.False(hint.ActiveSelf);

        // One end too many must not push the count below zero, or the next monster would bring it
        // to 0 and get no hint.
        Panel().EndWeakBreakSkillActiveDirection(Main);
        Panel().CheckWeakBreakTypeSkill(Leader, Spawn(right: -2));
        // Hidden by hand, so that the assert proves that the end of the cool-down shows it.
        hint.SetActive(false);
        Panel().SetActiveCoolTime(Main, false, 1);
        Assert.True(hint.ActiveSelf);
    }

    [Fact]
    public void TheNextTeamGetsNoStatusOfTheOneBefore()
    {
        EnterReady();
        var statuses = Panel().main.effectRootOrg!;
        Panel().ShowStatus_Silence(Main, true);
        Assert.Single(statuses.Children, status => status.ActiveSelf);

        // The panel is set up a second time, and the nine statuses must neither double nor stay
        // lit.
        Panel().PostAwake(ETeamSlotType.TeamSlot_Leader, ESpawnActorType.Spawn_LocalRemote);
        Assert.Equal(9, statuses.Children.Count);
        Assert.DoesNotContain(statuses.Children, status => status.ActiveSelf);
    }

    [Fact]
    public void TheTutorialsHighlightPutsEverythingBack()
    {
        EnterReady();
        var before = (OnScreen(Panel(1).main_Slot), OnScreen(Panel(1).sub_Slot));
        Panel(1).StartTask(Panel(1).Cor_TutoSkillEffect());
        Run(1.5);
        Assert.NotEqual(before.Item1, OnScreen(Panel(1).main_Slot));
        // 3 s after the start both buttons have to be back at exactly the same points.
        Run(1.5);
        Assert.Equal(before, (OnScreen(Panel(1).main_Slot), OnScreen(Panel(1).sub_Slot)));
    }
}
