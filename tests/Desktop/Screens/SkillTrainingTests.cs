/*
 * Trains a hero's skills on the level-up screen, with a professor as the material that is used up.
 * Visit prepares the account on the server and opens the screen for the hero that the callback
 * returns; scripts then choose material and confirm. The tests compare levels, gold and the
 * remaining material afterwards, also when the server refuses.
 */
using Kestrin.Client;
using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class SkillTrainingTests : GrowthScreenTest
{
    [Theory]
    [InlineData("English")]
    [InlineData("Korean")]
    public void TheChosenSkillRisesToItsLastLevel(string language)
    {
        ChooseLanguage(language);
        long professor = 0;
        Visit(
            SceneName.HeroSkillLevelup,
            call =>
            {
                Add(call, Hero, 1000);
                professor = call.Gifts.AddHero(Professor)._nUnitNo;
                var hero = call.Gifts.AddHero(Hero);
                // One step below the last level, so a single training reaches 5 and the next
                // attempt must be refused.
                hero._nSkillLevel2 = 4;
                return hero;
            }
        );
        // The list reuses its cells, so their number stays small however many heroes it holds.
        Assert.InRange(World.Find<Client.SkillLevelUp.UnitCtrl>()!.cells.Pool.Count, 8, 20);
        Play("click 0001\nclick subSkillBtn\nclick levelUpBtn");
        Expect(TextKey.Err_Popup_Msg_SkillLevel_Unit);
        Play("click levelUpInfoBtn\ncheck texts\nkey escape\nclick 0000\ncheck texts");
        // The professor stands first, at 0000, and is the only material chosen, although 0001 was
        // clicked earlier.
        Assert.Equal([professor], Picker.Chosen);

        // Read before the training, because the screen shows no price once the last level is
        // reached.
        var cost = World.Find<GrowthPrice>()!.cost;
        Play("click levelUpBtn\nclick confirmBtn\nwait closeBtn\ncheck texts\nclick closeBtn");
        Assert.Equal([1, 5], TargetHero.skillLevels[..2]);
        Assert.Equal(StartGold - cost, Gold);
        Assert.DoesNotContain(World.FindAll<UIScrollUnitItem>(), cell => cell.scrollUnitNO == professor);
        Assert.Equal(["4", "5", "3"], [Reported("SkillLevelBefore"), Reported("SkillLevelAfter"), Reported("CharacterdMethod")]);
        AssertSameAsServer();
        Play("expect --\nclick levelUpBtn");
        Expect(TextKey.Err_Popup_Msg_SkillLevelUpMax);
        LeaveByBackKey();
    }

    [Fact]
    public void TheTutorialsHeroComesBeforeTheProfessor()
    {
        Visit(
            SceneName.HeroSkillLevelup,
            call =>
            {
                call.Gifts.AddHero(Professor);
                return call.Gifts.AddHero(Hero);
            }
        );
        Player.currentTutorialID = (int)UGameDefine.TUTORIAL_ID.SkillLevelUp;
        // The tutorial was set behind the screen's back, so the list is built again here. The
        // professor would otherwise take the first place.
        UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        Assert.Equal(Hero, World.Find("skill0")!.Get<UIScrollUnitItem>()!.UnitData!.unitTableID);
    }

    [Fact]
    public void ARefusedTrainingKeepsTheMaterial()
    {
        Visit(
            SceneName.HeroSkillLevelup,
            call =>
            {
                call.Gifts.AddHero(Professor);
                return call.Gifts.AddHero(Hero);
            }
        );
        // The gold goes only on the server. The client still shows enough and sends the request,
        // which the server then refuses.
        OnServer(call => call.Info.Gold = 0);
        Play("click 0000\nclick levelUpBtn\nclick confirmBtn\nsleep 1\nkey escape");
        Assert.Single(Picker.Heroes);
        OnServer(call => call.Info.Gold = StartGold);
        // The material isn't clicked again, so this succeeds only if the choice outlived the
        // refusal.
        Play("click levelUpBtn\nclick confirmBtn\nwait closeBtn");
        Assert.Equal(2, TargetHero.skillLevels[0]);
    }
}
