/*
 * Gives tests of hero screens a common start, shared steps and a comparison with the server. Visit
 * opens the world, lets the test's callback prepare the player, keeps the returned hero's number
 * in Target and ends in GoTo, which changes the scene. Target has to be set before GoTo or
 * TargetHero is used, since both read it. LeaveByBackKey relies on the way back that GoTo gives to
 * the menus.
 */
using Kestrin.Client;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>A screen that grows or consumes heroes, opened for a hero that the test makes.</summary>
public abstract class GrowthScreenTest : ScreenTest
{
    protected const int Hero = 701;
    protected const int Stranger = 531;
    protected const int Apprentice = 821;
    protected const int Journeyman = 851;
    protected const int Professor = 871;
    protected const int StartGold = 500_000;

    protected long Target { get; private set; }

    protected static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    protected static MaterialPicker Picker => World.Find<MaterialPicker>()!;
    protected static SceneName Screen => CommonSceneManager.Instance.CurrentActiveScene();
    protected UNetworkUnitData TargetHero => Player.netPlayerData.FindUnitData(Target)!;

    /// <param name="given">Gives the player what the test needs, and returns the target.</param>
    protected void Visit(SceneName screen, Func<Call, _UNIT_INFO> given)
    {
        Open(
            "Ways",
            call =>
            {
                // Set before the callback runs, so that a test can still choose another amount in
                // it.
                call.Info.Gold = StartGold;
                Target = given(call)._nUnitNo;
            }
        );
        GoTo(screen);
    }

    protected void GoTo(SceneName screen)
    {
        // Written before the change of scene, so that the screen finds its hero when it opens.
        UIBaseCtrl.GetLobbyMenuData().CurrentTargetUnitUID = Target;
        Menus.GoTo(screen, backTo: SceneName.HeroManagement1);
        Until(() => Screen == screen);
        Play("sleep 1");
    }

    protected static _UNIT_INFO AtMaxLevel(Call call, _UNIT_INFO hero)
    {
        // The amount depends on the hero's grade. A grade without a maximum in the tables throws
        // here.
        Levels.Train(call.Tables, hero, LevelRules.MaxHeroExp(call.Tables, hero._nGrade)!.Value);
        return hero;
    }

    protected static List<long> Add(Call call, int id, int count, int grade = 0) =>
        [.. Enumerable.Range(0, count).Select(_ => call.Gifts.AddHero(id, grade)._nUnitNo)];

    /// <summary>Clicks the hero's cell, wherever the list has put it.</summary>
    protected void Tap(long unitNo)
    {
        // The cell is found by the hero's number and clicked by its object's name. First throws if
        // no cell shows this hero.
        var cell = World.FindAll<Client.Units.UIScrollUnitItem>().First(item => item.scrollUnitNO == unitNo);
        Play($"click {cell.Object.Name}");
    }

    protected void Expect(int text) => Play($"expect {UGameTableManager.Instance.GetGameStringTableText(text)}");

    /// <summary>A value of the last game event that has this key.</summary>
    protected static string Reported(string key) =>
        $"{GameEventLog.Events.Last(report => report.Values.ContainsKey(key)).Values[key]}";

    protected void LeaveByBackKey()
    {
        Play("sleep 0.5\nkey escape");
        Until(() => Screen == SceneName.HeroManagement1);
        Play("sleep 1");
    }

    /// <summary>Gold and heroes are the same on both sides.</summary>
    protected void AssertSameAsServer() =>
        OnServer(call =>
        {
            Assert.Equal(call.Info.Gold, Gold);
            // Both sides are sorted, by the hero's number first, so the order in which they keep
            // their heroes doesn't matter. The casts to int give both tuples the same type.
            Assert.Equal(
                call.Info._listUnitInfo.Select(hero =>
                        (hero._nUnitNo, (int)hero._nGrade, hero._nExp, (int)hero._nSkillLevel1, (int)hero._nSkillLevel2)
                    )
                    .Order(),
                Player
                    .netPlayerData.unitDatas.Values.Select(hero =>
                        (hero.unitNo, hero.unitGrade, hero.unitExp, hero.skillLevels[0], hero.skillLevels[1])
                    )
                    .Order()
            );
        });
}
