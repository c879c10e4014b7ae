/*
 * Checks the rules shared by the screens on which heroes are used up: only the chosen ones go,
 * once, and at the price shown. Two theories run over the table of screens; both use Choose, which
 * stocks the account, opens the screen and picks heroes, and then disturb the request with a lost
 * answer or a refusal. The remaining tests cover a price that changes at midnight, a lock that is
 * opened, and what the automatic choice may take. The server's state is the measure at the end of
 * both theories.
 */
using Kestrin.Client;
using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>What holds for every screen that consumes heroes.</summary>
public sealed class ConsumingTests : GrowthScreenTest
{
    const int FourStars = 441;

    /// <summary>The screen, how many heroes of which kind it consumes, and the presses that open it, ask and confirm.</summary>
    public static TheoryData<SceneName, int, int, string, string, string> Screens =>
        new()
        {
            { SceneName.HeroUpgrade, Stranger, 1, "", "click reinforceBtn", "confirmBtn" },
            { SceneName.HeroClassup, Stranger, 1, "", "click classUpBtn", "confirmBtn" },
            { SceneName.HeroSkillLevelup, Professor, 1, "", "click levelUpBtn", "confirmBtn" },
            { SceneName.HeroSell, Stranger, 2, "", "click sellBtn\nclick goOnBtn", "confirmBtn" },
            { SceneName.Compose, Stranger, 2, "click pioneerBtn", "click registBtn", "confirmButton" },
            { SceneName.Compose, FourStars, 2, "click changeBtn\nclick grade4Toggle", "", "mixBtn" },
        };

    [Theory]
    [MemberData(nameof(Screens))]
    public void OnlyTheChosenGoDespiteSortingImpatienceAndALostAnswer(
        SceneName screen,
        int kind,
        int count,
        string open,
        string ask,
        string confirm
    )
    {
        var (offered, chosen) = Choose(screen, kind, count, open);
        Play($"{ask}\nsleep 0.5");

        var client = AWebClientModule.instance!.client;
        var usualTimeOut = client.TimeOut;
        // With the usual time-out the client would wait far longer for a server that cannot answer
        // during the test's turn.
        client.TimeOut = 50; // milliseconds of each attempt
        // While the test has the server's turn, every copy of the request arrives and waits until nobody listens any more.
        Server.Game.Run(() =>
        {
            Play($"click {confirm}");
            // Click returns null when it succeeds, so a result here means that the button was
            // already out of reach after the first press.
            Assert.True(new Driver().Click(confirm) != null, "A second click finds no button");
            // Impatient back keys must not leave the screen while the request is open; the screen
            // is compared after the turn.
            Play("key escape\nkey escape");
            Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance);
        });
        // Restored before the retry, which needs time for a real answer.
        client.TimeOut = usualTimeOut;
        Assert.Equal(screen, Screen);
        Play("sleep 0.5\nexpect The line dropped\nclick Try again\nsleep 4");
        // The copies that arrived during the turn and the retry may together consume the chosen
        // heroes only once. Except keeps the order of the offered ones, so the lists can be
        // compared directly.
        Assert.Equal(offered.Except(chosen), offered.Where(Player.netPlayerData.unitDatas.ContainsKey));
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
        AssertSameAsServer();
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void AfterARefusalTheChoiceStandsAndTheSameHeroesCanGo(
        SceneName screen,
        int kind,
        int count,
        string open,
        string ask,
        string confirm
    )
    {
        var (offered, chosen) = Choose(screen, kind, count, open);
        Play($"{ask}\nsleep 0.5");
        RefuseRequest(() => Play($"click {confirm}"));
        // Compared in order: a refusal may neither drop nor rearrange the choice.
        Assert.Equal(chosen, Picker.Chosen);
        // Where the question has closed, it is asked again.
        if (World.Find(confirm) == null)
            Play($"{ask}\nsleep 0.5");
        Play($"click {confirm}\nsleep 4");
        Assert.Equal(offered.Except(chosen), offered.Where(Player.netPlayerData.unitDatas.ContainsKey));
        AssertSameAsServer();
    }

    (List<long> Offered, List<long> Chosen) Choose(SceneName screen, int kind, int count, string open)
    {
        List<long> offered = [];
        Visit(
            screen,
            call =>
            {
                // Four are offered although at most two are chosen, so that a wrong pick has
                // somewhere to show.
                offered = Add(call, kind, 4, kind == Stranger ? 3 : 0);
                var target = call.Gifts.AddHero(Hero, 3);
                // The class-up accepts material only for a hero at the highest level; the other
                // screens take the target as it is.
                return screen == SceneName.HeroClassup ? AtMaxLevel(call, target) : target;
            }
        );
        Play($"{open}\nsleep 0.5");
        // Leaves out the first and, even with a count of 2, the last: of heroes 0 to 3 it takes 1
        // and 2. A mix-up of list positions would therefore consume a hero who should stay.
        var chosen = offered[1..(1 + count)];
        chosen.ForEach(Tap);
        // Sorted after the choice, so the cells move while the chosen numbers must stay the same.
        // Where there is no such list, nothing is sorted.
        World.Find<UIScrollUnitManage>()?.SortBy(ESortType.TeamUp);
        // Skill training empties its slots at a redraw.
        if (screen != SceneName.HeroSkillLevelup)
            UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        return (offered, chosen);
    }

    [Fact]
    public void ADiscountThatBeginsAtMidnightIsShownAndPaidOnce()
    {
        // From Saturday noon to a minute before Monday.
        Clock.Skip(TimeSpan.FromHours(36) - TimeSpan.FromMinutes(1));
        Visit(
            SceneName.HeroUpgrade,
            call =>
            {
                Add(call, Apprentice, 2);
                return call.Gifts.AddHero(Hero, 5);
            }
        );
        // The question is already open when two minutes pass and the day changes, so the
        // confirmation carries yesterday's price. It must be turned down without taking gold.
        Play("click autoSelectBtn\nexpect not -20%\nclick reinforceBtn\nsleep 0.5\nlater 2m\nclick confirmBtn");
        Play("expect A new day has new prices");
        Assert.Equal(StartGold, Gold);
        Play("sleep 2\nexpect -20%\nclick reinforceBtn\nsleep 0.5");
        // Read only after the discount is on display, so it is the new price that must leave the
        // purse, once.
        var cost = World.Find<GrowthPrice>()!.cost;
        Play("click confirmBtn\nwait closeBtn");
        Assert.Equal(StartGold - cost, Gold);
    }

    [Theory]
    [InlineData(SceneName.HeroUpgrade)]
    [InlineData(SceneName.HeroClassup)]
    public void AHeroWhoIsUnlockedAfterALetterCanBeChosenAtOnce(SceneName screen)
    {
        long locked = 0;
        Visit(
            screen,
            call =>
            {
                var stranger = call.Gifts.AddHero(Stranger, 4);
                stranger._bLock = true;
                locked = stranger._nUnitNo;
                var target = call.Gifts.AddHero(Hero, 4);
                return screen == SceneName.HeroClassup ? AtMaxLevel(call, target) : target;
            }
        );
        // A hero arrives while the screen is open, which changes the list before the locked one is
        // tapped.
        ReceiveHero(FourStars);
        Tap(locked);
        Play($"click {UGameTableManager.Instance.GetGameStringTableText(TextKey.Unlock_Unit_Confirm)}");
        Until(() => MaterialPicker.IsFree(locked));
        // Looked up only now, by number, because a cell found before the arrival or the unlocking
        // might no longer be the one on show.
        var listed = World.Find<UIScrollUnitManage>()!.FindScrollItem(locked)!;
        Assert.False(listed.HasPadlock);
        Assert.Null(listed.Cover);
        Play("click autoSelectBtn");
        Assert.Contains(locked, Picker.Chosen);
    }

    [Theory]
    [InlineData(SceneName.HeroUpgrade)]
    [InlineData(SceneName.HeroClassup)]
    public void TheGamesOwnChoiceKeepsTheOnlyHeroOfAKind(SceneName screen)
    {
        List<long> kinds = [];
        Visit(
            screen,
            call =>
            {
                // Of the attack heroes, one is alone and one could train the target's skill.
                kinds = [Add(call, FourStars, 1, 4)[0], Add(call, Hero, 1, 4)[0], .. Add(call, Stranger, 2, 4)];
                var target = call.Gifts.AddHero(Hero, 4);
                return screen == SceneName.HeroClassup ? AtMaxLevel(call, target) : target;
            }
        );
        Play("click autoSelectBtn");
        // Taking hero 3 leaves hero 2 as the last of the pair, so the next pick passes over it and
        // goes to hero 1, whose kind lives on in the target.
        Assert.Equal(kinds[3], Picker.Chosen[0]);
        Assert.Equal(kinds[1], Picker.Chosen[1]);
    }
}
