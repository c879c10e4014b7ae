/*
 * Plays one hero's career through the game's own screens: summon, reinforce, class up, awaken,
 * orbs, costume, team and battle. Provide prepares the account on the server before the lobby
 * opens; after that, scripted clicks do the work. ReinforceToTheTop and Awaken both start on the
 * hero's page and end there, so the stages can follow each other, but their order cannot be
 * changed freely. At the end the values read from the page are compared with those of the fighter
 * in battle.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>The server hands out only money and material; all that happens to the hero happens by clicks.</summary>
public sealed class HeroJourneyTests : MapTest
{
    const int Ida = 2011,
        AwakenedIda = 2012,
        IdasCostume = 2017,
        Apprentice = 821,
        FourStarJourneyman = 854,
        FiveStarJourneyman = 855;
    const string OnPage = "wait titleButton\nsleep 1";

    static readonly int[] orbs = [1015, 1025, 1035, 1045];

    /// <summary>
    /// Looked up afresh on each use, because awakening changes the table id. Single demands exactly
    /// one such hero, so this throws until the summon has come in, Provide having removed the one
    /// the account began with.
    /// </summary>
    static UNetworkUnitData Hero => Player.netPlayerData.unitDatas.Values.Single(hero => hero.unitTableID is Ida or AwakenedIda);

    [Fact]
    public void ASummonedHeroGrowsToTheTopAndFightsWithTheValuesOfItsPage()
    {
        HeadStart.CreateAccount(Server.Game, Name, 30091);
        OnServer(Provide);
        Open("Lobby");
        Play("wait weekWindow");
        CloseMessages();
        Play("click summonBtn\nwait summonRubyBtn\nsleep 1\nclick summonRubyBtn\nwait confirmBtn\nsleep 1\nclick confirmBtn");
        Play("wait summonRubyBtn\nsleep 1\nkey escape\nwait unitBtn");
        CloseMessages();
        var atFirst = HeroValues.Of(Hero);

        Play("click unitBtn\nwait teamFightingPowerLabel\nsleep 1\ndrag 600,600 600,400\nsleep 1");
        Play($"click {World.FindAll<UIScrollUnitItem>().First(cell => cell.scrollUnitNO == Hero.unitNo).Object.Name}\n{OnPage}");
        // Each round fills the level, then raises the grade: a hero summoned at 4 passes through
        // levels 40 and 50 and leaves the loop at grade 6, without a reinforcement there.
        for (var grade = Hero.unitGrade; grade < 6; grade++)
        {
            ReinforceToTheTop();
            Play("click classUpButton\nwait classUpBtn\nsleep 1\nclick autoSelectBtn\nclick classUpBtn\nclick confirmBtn");
            Play($"wait closeBtn\nsleep 2\nclick closeBtn\n{OnPage}");
        }
        Awaken();
        Play("click orbButton\nwait detailBtn\nsleep 1");
        // The same cell name serves all four times; the check of EquipOrb below fails if a slot is
        // still empty.
        for (var i = 0; i < orbs.Length; i++)
            Play("click 0001thumnail\nclick equipBtn\nsleep 1");
        Play($"key escape\n{OnPage}\nclick costumeButton\nwait grid/0002/price/buy1Btn\nsleep 1");
        Play("click grid/0002/price/buy1Btn\nsleep 0.5\nclick Price/buy1Btn\nsleep 1\nclick OK\nsleep 1");
        Play($"key escape\n{OnPage}");
        Assert.Equal((6, 6, IdasCostume), (Hero.unitGrade, Hero.ultimateGrade, UGameStatices.GetUnitVisualTableID(Hero)));
        Assert.DoesNotContain(0, Hero.EquipOrb);

        var page = HeroValues.Of(Hero);
        Play($"expect {page.Health}\nexpect {page.Attack}\nexpect {page.Defence}");
        // Own above twice the first total shows growth that owes nothing to Bonus, the part
        // checked separately for being there at all.
        Assert.True(page.Attack.Bonus > 0 && page.Attack.Own > 2 * atFirst.Attack.Total);
        Play("click teamApplyButton\nwait teamFightingPowerLabel\nsleep 1\nclick leader\nsleep 1");
        Assert.Equal(Hero.unitNo, Team[0]);

        Play("key escape\nsleep 1");
        Restart("Ways");
        new StageRun(10011, playsAlone: false).Enter();
        Play("wait Battle");
        // The battle screen can be up before the leader's values are filled in, so a strength
        // above zero is awaited before anything is compared.
        Until(() => UGameplayInfo.instance is UGameplayInfo_Adventrue { LeaderRemotePawn.MyActorStat.BaseStrength: > 0 });
        var fighter = ((UGameplayInfo_Adventrue)UGameplayInfo.instance!).LeaderRemotePawn!;
        var values = fighter.MyActorStat!;
        Assert.Equal(IdasCostume, fighter.UnitVisualTableID);
        Assert.Equal(page.Health.Total, values.BaseHealthPointMax);
        // The page rounds what gear adds.
        Assert.Equal(page.Attack.Total, values.BaseStrength, 0.5);
        Assert.Equal(page.Defence.Total, values.BaseDefence, 0.5);
        Assert.Equal(page.Resistance + Hero.resist, values.BaseResistPercent, 0.5);
    }

    static void Provide(Call call)
    {
        // The first summon is still to come.
        var summoned = call.Info._listUnitInfo.Single(hero => hero._nUnitId == Ida);
        // Team slots and worn orbs refer to the hero by number, so they are cleared along with it.
        // Loose orbs go too, which leaves the four given below as the unworn stock.
        call.Info._listTeamInfo.RemoveAll(slot => slot.UnitNo == summoned._nUnitNo);
        call.Info._listOrbInfo.RemoveAll(orb => orb.UnitNo == summoned._nUnitNo || orb.UnitNo == 0);
        call.Info._listUnitInfo.Remove(summoned);
        call.Get<Summons>().Heroes = 0;

        call.Info.Gold = 2_000_000;
        call.Purse.AddFreeRuby(1000);
        call.Gifts.Give(eTableType.UNIT, Apprentice, 10, option: 6);
        call.Gifts.Give(eTableType.UNIT, FourStarJourneyman, 2);
        call.Gifts.Give(eTableType.UNIT, FiveStarJourneyman, 3);
        foreach (var orb in orbs)
            call.Gifts.AddOrb(orb);
        // LastStep is included, and each step's materials come in just the needed count, with
        // nothing to spare.
        for (var step = 1; step <= WakeUpRules.LastStep; step++)
            foreach (var material in WakeUpRules.Materials(WakeUpRules.Step(call.Tables, Ida, step)!))
                call.Gifts.Give(eTableType.ITEM, material.ItemID, material.NeedCount);
    }

    void ReinforceToTheTop()
    {
        // The hero book announces each new grade.
        CloseMessages();
        Play("click reinforceButton\nwait reinforceBtn\nsleep 1\nclick autoSelectBtn\nclick reinforceBtn\nclick confirmButton");
        Play($"click confirmBtn\nwait skipBtn\nclick skipBtn\nwait closeBtn\nclick closeBtn\n{OnPage}");
        CloseMessages();
        // Ten levels per grade: a hero of grade 5 must stand at level 50.
        Assert.Equal(Hero.unitGrade * 10, Hero.unitLevel);
    }

    void Awaken()
    {
        Play("click ultimateUpButton");
        for (var step = 1; step <= WakeUpRules.LastStep; step++)
        {
            var before = Hero.unitTableID;
            Play("wait wakeUpBtn\nsleep 1\nclick wakeUpBtn\nclick confirmBtn");
            // The id is compared once the new grade has arrived; a changed id brings a further
            // window that takes two clicks on finishBtn.
            Until(() => Hero.ultimateGrade == step, $"step {step}");
            if (Hero.unitTableID != before)
                Play("wait finishBtn\nsleep 1\nclick finishBtn\nsleep 0.5\nclick finishBtn");
            Play("wait skipBtn\nsleep 0.5\nclick skipBtn");
            // A missing button and a hidden one both count as the end, so the escape does not land
            // on a result still showing.
            Until(() => World.Find("skipBtn") is not { ActiveInHierarchy: true }, "the result's end");
            Play("key escape");
        }
        Play(OnPage);
    }
}
