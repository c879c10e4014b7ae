/*
 * Raises a hero's grade by consuming others, and checks the choice of material, the price, the
 * refusals and the way back from linked screens. Each test starts with Visit, whose callback fills
 * the account on the server and returns the hero to be raised. Taps and button presses then drive
 * the screen, and the results are compared with the preview, with the reported events and, after a
 * restart, with the server.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

public sealed class ClassUpTests : GrowthScreenTest
{
    [Fact]
    public void AHeroGainsAGradeAsPreviewedAndOnlyTheConfirmedHeroesGo()
    {
        List<long> strangers = [];
        long twin = 0,
            journeyman = 0;
        Visit(
            SceneName.HeroClassup,
            call =>
            {
                strangers = Add(call, Stranger, 2, grade: 4);
                // Of the same kind as the hero to be raised, so the screen answers a tap on it
                // with a message of its own instead of just taking it.
                twin = call.Gifts.AddHero(Hero, 4)._nUnitNo;
                journeyman = call.Gifts.AddHero(Journeyman, 4)._nUnitNo;
                return AtMaxLevel(call, call.Gifts.AddHero(Hero, 4));
            }
        );
        // Read before the change, as the values promised here are compared with the hero's real
        // ones afterwards.
        var promised = World.Find<UICharacterCompareClassUpInform>()!.UnitData!;
        Tap(twin);
        Expect(TextKey.SkillUpMaterialUnit);
        Play("key escape\nclick classUpBtn");
        Expect(TextKey.Error_IsNotFullClassUpMaterial);
        Tap(strangers[1]);
        World.Find<UIScrollUnitManage>()!.SortBy(ESortType.TeamUp);
        Play("click autoSelectBtn");
        // The automatic choice keeps the hero picked by hand in first place and only fills the
        // remaining one. The other stranger and the twin are left alone.
        Assert.Equal([strangers[1], journeyman], Picker.Chosen);
        Play("expect not Needed");
        Tap(strangers[0]);
        Expect(TextKey.CantMoreResistMaterialUnit);

        // Noted before the press, while the screen still shows the price of this step.
        var cost = World.Find<GrowthPrice>()!.cost;
        Play("check texts\nclick classUpBtn\nclick confirmBtn\nwait closeBtn\nsleep 2\ncheck texts");
        // Grade 4 becomes 5, the level falls back to 1 and the health is the one previewed.
        Assert.Equal((5, 1, promised.health), (TargetHero.unitGrade, TargetHero.unitLevel, TargetHero.health));
        Assert.Equal(StartGold - cost, Gold);
        // Each consumed hero is reported as number, kind, grade and level, in the order of choice.
        Assert.Equal($"{strangers[1]}-{Stranger}-4-1,{journeyman}-{Journeyman}-4-1", Reported("DeleteCharacterInfo"));
        Assert.Equal(["5", "2", $"{cost}"], [Reported("CharacterGradeAfter"), Reported("CharacterdMethod"), Reported("UseGold")]);
        LeaveByBackKey();
        Assert.False(Player.achieveManager.isDisableNotice);

        Restart("Ways");
        AssertSameAsServer();
        // The right side filters all four candidates in a fixed order, so this fails both if a
        // chosen hero survived and if another one went.
        Assert.Equal(
            [strangers[0], twin],
            strangers.Append(twin).Append(journeyman).Where(Player.netPlayerData.unitDatas.ContainsKey)
        );
    }

    [Fact]
    public void ALowLevelALockAndAnEmptyPurseStopIt()
    {
        long material = 0,
            ready = 0;
        Visit(
            SceneName.HeroClassup,
            call =>
            {
                call.Info.Gold = 0;
                var locked = call.Gifts.AddHero(Stranger, 2);
                locked._bLock = true;
                material = locked._nUnitNo;
                ready = AtMaxLevel(call, call.Gifts.AddHero(Hero, 2))._nUnitNo;
                return call.Gifts.AddHero(Hero, 2);
            }
        );
        Tap(material);
        Play($"click {UGameTableManager.Instance.GetGameStringTableText(TextKey.Unlock_Unit_Confirm)}");
        // The unlocking passes through the server, so a tap straight after the click could still
        // meet the lock.
        Until(() => MaterialPicker.IsFree(material));
        Tap(material);
        Expect(TextKey.Error_LackLevelClassUpTarget);
        Assert.Empty(Picker.Chosen);

        // The first target was below its highest level, which barred the material. With this one
        // the same tap is accepted, and the empty purse is the next thing to stop the step.
        World.Find<Client.ClassUp.ClassUpCtrl>()!.SetUnit(ready);
        Tap(material);
        Play("click classUpBtn");
        Assert.IsType<Client.HowToGet.GetOperatorPopupCtrl>(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void ALookAtTheLeaderLeadsBackToTheSameHero()
    {
        Visit(SceneName.HeroClassup, call => call.Gifts.AddHero(Hero, 2));
        Follow("Scene_HeroManagement_Orb", "Scene_LeaderOrb", "detailBtn");
        Follow("Scene_HeroManagement_Reinforce", "Scene_LeaderBuildUp", "reinforceBtn");
        // The build-up page was opened from the orb page, so the first back key returns to the
        // orbs and the second to the class-up. The trip is repeated after a look at the hero's
        // information, to show that this does not disturb the way back.
        Play("key escape\nwait detailBtn\nsleep 1\nkey escape\nwait classUpBtn\nsleep 1");
        Follow("Scene_HeroInformation", "Scene_LeaderInfo", "titleButton");
        Play("key escape\nwait classUpBtn\nsleep 1");
        Assert.Equal(Target, World.Find<Client.ClassUp.ClassUpCtrl>()!.targetUnitInform.UnitData!.unitNo);
        Follow("Scene_HeroManagement_Orb", "Scene_LeaderOrb", "detailBtn");
        Follow("Scene_HeroManagement_Reinforce", "Scene_LeaderBuildUp", "reinforceBtn");
        Play("key escape\nwait detailBtn\nsleep 1\nkey escape\nwait classUpBtn\nsleep 1");
        Assert.Equal(Target, World.Find<Client.ClassUp.ClassUpCtrl>()!.targetUnitInform.UnitData!.unitNo);

        void Follow(string screen, string page, string shown)
        {
            // Screen is read at the moment of the call, so each link returns to the page it was
            // followed from, even when two are followed in a row.
            GoalLinks.Follow(World.Find<CommonTopMenuCtrl>()!, screen, page, 0, backTo: Screen);
            Play($"wait {shown}\nsleep 1");
        }
    }
}
