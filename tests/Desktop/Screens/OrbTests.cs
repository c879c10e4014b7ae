/*
 * Plays through the orb and emblem screens: wearing, building up, changing options, selling,
 * sorting and scrolling. OpenOrbs moves the clock to a chosen weekday, gives the player gold and
 * items on the server and opens the list of the leader's orbs. Scripts then act as the player,
 * while Gold, Items and Listed read what the client holds. AssertServerAgrees closes many of the
 * tests by comparing that with the server's record. Amounts are exact, so a test's weekday
 * matters: events change prices and chances.
 */
using Kestrin.Client;
using Kestrin.Client.Orbs;
using Kestrin.Client.Orbs.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using Popups = Kestrin.Client.Orbs.Popup.MainCtrl;
using Sale = Kestrin.Client.OrbMultiSell;

namespace Kestrin.Desktop.Tests;

/// <summary>An item's id is its set, a nought, its slot and its grade.</summary>
public sealed class OrbTests : ScreenTest
{
    /// <summary>
    /// The thumbnail of the first item in the list. The scripts' 0001 is something else: the entry
    /// at index 1, the second item.
    /// </summary>
    const string First = "0001thumnail";

    static int Gold => Gear.Gold;
    /// <summary>
    /// Keyed by the item's own number, since several items can share one table id.
    /// </summary>
    static Dictionary<long, UNetworkOrbData> Items => Player.netPlayerData.orbDatas;
    /// <summary>
    /// Table ids in the order shown, after filter and sorting.
    /// </summary>
    static List<int> Listed => World.Find<SortCtrl>()!.SortedOrbAndEmblemDatas.ConvertAll(item => item.itemTableID);

    /// <summary>
    /// The days to wait are 7 to 13, so the clock goes forward even if today is the day asked for.
    /// From a Saturday (6) to a Wednesday (3) it's (3 - 6 + 7) % 7 + 7 = 11. The time moves before
    /// the scene opens, so the screen starts with that day's events.
    /// </summary>
    void OpenOrbs(int[] ids, int gold = 1_000_000, Action<Call>? given = null, DayOfWeek day = DayOfWeek.Wednesday)
    {
        // Prices and chances depend on the day's world events.
        Play($"later {(day - Clock.UtcNow.DayOfWeek + 7) % 7 + 7}d");
        Open(
            "Ways",
            call =>
            {
                call.Info.Gold = gold;
                foreach (var id in ids)
                    call.Gifts.AddOrb(id);
                // Runs last, so it finds the gold and the orbs in place and can change them.
                given?.Invoke(call);
            }
        );
        Play("click OrbsOfLeader\nwait detailBtn\nsleep 0.5");
    }

    /// <summary>
    /// Both sides are sorted, so the order of the items doesn't matter, but a missing, extra or
    /// differing one does.
    /// </summary>
    void AssertServerAgrees() =>
        OnServer(call =>
        {
            Assert.Equal(call.Info.Gold, Gold);
            Assert.Equal(
                call.Info._listOrbInfo.Select(Describe).Order(),
                Items.Values.Select(item => Describe(item.Record)).Order()
            );
        });

    /// <summary>
    /// One line of text for each item, so a failed comparison shows what differs.
    /// </summary>
    static string Describe(_ORB_INFO orb) => $"{orb.UnitNo} {OrbLog.ItemText(orb)} {orb.PrefixID} {string.Join(' ', orb.Option)}";

    [Fact]
    public void MidnightEndsADiscountBeforeItIsPaid()
    {
        // Thirteen hours from noon lead past midnight, so takeOffBtn is clicked while the popup
        // still shows Sunday's price.
        OpenOrbs([1015], day: DayOfWeek.Sunday);
        Play(
            $"click {First}\nclick equipBtn\nwait equipOrb1\nclick equipOrb1\nclick clearBtn\nexpect -50%\nlater 13h\nclick takeOffBtn"
        );
        Play("expect A new day has new prices\nexpect 0/300");
        // Read after the refusal, when the orb is still worn. The difference is then the one full
        // price.
        var gold = Gold;
        Play("sleep 2\nclick clearBtn\nexpect not -50%\nclick takeOffBtn\nexpect 1/300");
        Assert.Equal(gold - Server.Game.Tables.GetOrbTable(1015)!.unequip_cost, Gold);
        AssertServerAgrees();
    }

    [Fact]
    public void MidnightEndsABuildUpsDiscountAndChanceBeforeTheyArePaid()
    {
        // Friday's price is 400 instead of 500. The click after midnight must cost nothing, and
        // the next one the full 500.
        OpenOrbs([1015], day: DayOfWeek.Friday);
        Play($"click {First}\nclick upgradeBtn\nexpect 400\nlater 13h\nclick buildUpBtn\nexpect A new day has new prices");
        Assert.Equal(1_000_000, Gold);
        Play("sleep 2\nclick upgradeBtn\nexpect 500\nclick buildUpBtn\nsleep 1");
        Assert.Equal(999_500, Gold);
        AssertServerAgrees();
    }

    [Fact]
    public void OrbsAreWornChangedAndTakenOff()
    {
        // 1015 and 1011 are of set 1 and both go in slot 1, while 1025 goes in slot 2. Once 1015
        // is worn, 0001 is 1025, and the two together give the set's effect. That leaves 1011 to
        // compete for the taken place.
        OpenOrbs([1015, 1011, 1025]);
        Assert.Equal([1015, 1011, 1025], Listed);
        Assert.All(Items.Values, item => Assert.NotEqual(0, item.Record.PrefixID));
        Play(
            $"expect 3/300\nclick {First}\ncheck texts\nclick equipBtn\nwait equipOrb1\nclick 0001\nclick equipBtn\nwait equipOrb2"
        );
        Play("expect Good Supper\nexpect Health +4%\nexpect 1/300");

        // The place is taken: backing out loses nothing, going on loses the worn orb.
        Play($"click {First}\nclick equipBtn\nwait regBtn\ncheck texts\nkey escape\nclick equipBtn");
        Assert.Equal(3, Items.Count);
        Play("click regBtn\nexpect 0/300");
        // 1015 was lost when 1011 took its place.
        Assert.Equal([1011, 1025], Items.Values.Select(item => item.itemTableID).Order());

        var gold = Gold;
        Play(
            "click equipOrb1\nclick clearBtn\nkey escape\nclick clearBtn\ncheck texts\nclick takeOffBtn\nexpect 1/300\nexpect not Good Supper"
        );
        // The first clearing was backed out of, so only one is paid.
        Assert.Equal(gold - 200, Gold);
        AssertServerAgrees();
        // After a restart the client holds what the server sends, which shows that the changes
        // were kept.
        Restart("Ways");
        AssertServerAgrees();
    }

    [Fact]
    public void ASeriesStaysWithItsItemWhileTheListIsSortedAnew()
    {
        // Two equal orbs, so only itemNo tells them apart. The second is built up, and may then
        // move in the sorted list.
        OpenOrbs([1015, 1015]);
        var chosen = World.Find<SortCtrl>()!.SortedOrbAndEmblemDatas[1].itemNo;
        Play("click 0001\nclick upgradeBtn\ncheck texts\nclick buildUpBtn\nkey escape\nsleep 1.5");
        // Makes the screen refresh between the first build-up and the series, which must still
        // work on the chosen item.
        UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        Play("click autoBuildUpBtn");
        var start = World.Find<AutoBuildUpCtrl>()!.startBtn;
        // No level to reach has been chosen yet.
        Assert.False(start.IsEnabled);
        Play("click step1");
        Assert.True(start.IsEnabled);
        Play("click startBtn\nsleep 3.5\nexpect Auto build-up");
        // False sorts before true, so the chosen item comes last. It has one step by hand and two
        // from the series.
        Assert.Equal([0, 3], Items.Values.OrderBy(item => item.itemNo == chosen).Select(item => item.upgradeCount));
        // The steps to +1, +2 and +3 cost 500, 1,000 and 1,500.
        Assert.Equal(1_000_000 - 500 - 1000 - 1500, Gold);
        Play(
            "click autoBuildUpBtn\nclick startBtn\nexpect It's past that level already. Choose a higher one.\nkey escape\nkey escape"
        );

        // A double click changes the option once, and afterwards only that option can be chosen.
        Play("click optionChangeBtn\ncheck texts\nclick changeByRubyBtn\nexpect Choose an option first.");
        // Only the server's purse changes here. The restart brings the rubies to the client.
        OnServer(call => call.Purse.AddFreeRuby(100));
        Restart("Ways");
        // Read before the double click, which may cost 10 rubies once and not 20.
        var rubies = OptionChangeCtrl.Rubies;
        Play(
            $"click OrbsOfLeader\nclick {First}\nclick optionChangeBtn\nclick bounsAttributeBtn1\nclick changeByRubyBtn\nclick changeByRubyBtn\nsleep 1"
        );
        Assert.Equal(rubies - 10, OptionChangeCtrl.Rubies);
        // Counted from 1: bounsAttributeBtn1 changes Option[0] and is recorded as slot 1.
        Assert.Equal(1, Items[chosen].Record.ChangedOptionSlot);
        Play(
            "click changeByPointBtn\nexpect You need more option tickets. Missions and the shop have some.\nkey escape\nwait equipBtn"
        );
        AssertServerAgrees();
    }

    [Fact]
    public void AnOptionRaisedByFullEnchantmentBecomesWhatThePopupNames()
    {
        OpenOrbs(
            [1015],
            given: call =>
            {
                call.Purse.AddFreeRuby(100);
                // UnitNo 0 means that nobody wears it, which leaves out orbs on heroes. Single
                // throws unless exactly one fits.
                var orb = call.Info._listOrbInfo.Single(orb => orb.OrbID == 1015 && orb.UnitNo == 0);
                orb.EnchantGrade = 15;
                // The minus marks the option that full enchantment has raised. The new option has
                // to keep the mark.
                orb.Option = [-1051, 1061, 1071, 1041];
            }
        );
        Play($"click {First}\nclick optionChangeBtn\nclick bounsAttributeBtn1\nexpect Health 0.9% ~ 1.8%");
        Play("click changeByRubyBtn\nsleep 1");
        var option = Items.Values.Single().Record.Option[0];
        Assert.True(option < 0 && option != -1051, "Another option, and raised like the one before");
    }

    [Fact]
    public void BuildUpSaysWhyItCannotGoOn()
    {
        // The gold pays for one step of 500. The 100 left can't pay for another, so the series
        // stops and a popup tells where to get gold.
        OpenOrbs([1015, 2015, 3015], gold: 600, call => call.Info._listOrbInfo[0].EnchantGrade = 15);
        Play(
            $"click {First}\nclick upgradeBtn\nexpect Finished\nclick buildUpBtn\nexpect It's at +15, and that's as good as it gets."
        );
        Play("key escape\nkey escape\nclick 0001\nclick upgradeBtn\nclick autoBuildUpBtn\nclick step2\nclick startBtn");
        // The popup comes only after the first attempt has been answered.
        Until(() => World.Find<Client.HowToGet.GetOperatorPopupCtrl>() != null);
        Assert.Equal(100, Gold);
        // Closing the hint leads back to the series' popup, and two more escapes close the rest.
        Play("key escape\nexpect Auto build-up\nkey escape\nkey escape");
        Assert.Null(UIBaseCtrl.GetActivePopup());
        AssertServerAgrees();
    }

    [Fact]
    public void WornOrbsTakeNoRoomInTheBox()
    {
        OpenOrbs([.. Enumerable.Repeat(1011, 300)]);
        // 300 unworn orbs fill the box. Wearing one leaves 299 and makes room, though the player
        // still owns 300.
        OnServer(call => Assert.False(call.Gifts.HasRoomForOrb(1011)));
        Play($"click {First}\nclick equipBtn\nexpect 299/300");
        OnServer(call => Assert.True(call.Gifts.HasRoomForOrb(1011)));
    }

    [Fact]
    public void ARefusedBuildUpLeavesThePopupUsable()
    {
        OpenOrbs([1015]);
        // The client isn't told, so it still believes it can pay and sends a request that the
        // server refuses.
        OnServer(call => call.Info.Gold = 0);
        Play($"click {First}\nclick upgradeBtn\nclick buildUpBtn\nclick OK");
        // Exactly the price of the first step, so the same popup can succeed without being opened
        // again.
        OnServer(call => call.Info.Gold = 500);
        Play("click buildUpBtn\nexpect Supper Orb +1");
    }

    [Fact]
    public void ALostSaleIsSentAgainAndSellsOnce()
    {
        // With no gold at the start, the whole amount afterwards comes from the sale and can be
        // compared with the logged GetGold.
        OpenOrbs([1011, 2011], gold: 0);
        Play($"click {First}\nclick sellBtn");
        var sale = World.Find<SellConfirmCtrl>()!;
        // Confirmed twice while the request is lost. One retry must then sell one orb, leaving
        // 1/300.
        LoseRequest(() =>
        {
            sale.OnBtnSellConfirm();
            sale.OnBtnSellConfirm();
        });
        Play("click Try again\nexpect 1/300\nsleep 0.5");
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Assert.Equal([2011], Listed);
        Assert.Equal($"{Gold}", $"{LastEvent("OrbDelete")["GetGold"]}");
        AssertServerAgrees();

        Play(
            $"click {First}\nclick optionChangeBtn\nclick cashStoreBtn\nwait spot1\nsleep 1\nkey escape\nsleep 0.1\nkey escape\nwait Lobby"
        );
    }

    [Fact]
    public void AnEventLowersThePriceAndRaisesTheChanceAndASeriesCanBePaused()
    {
        // At +9 the next step costs 10 * 500 = 5,000, and Friday's event takes off a fifth: 4,000.
        OpenOrbs([1015], given: call => call.Info._listOrbInfo[0].EnchantGrade = 9, day: DayOfWeek.Friday);
        // The events arrive from the server, and the price and chance expected next depend on
        // them.
        Until(() => Player.worldEventList.Count > 0);
        Play($"click {First}\nclick upgradeBtn\nexpect 4,000\nexpect 44% (+0.0%)");
        // One for the price and one for the chance.
        Assert.Equal(2, World.FindAll<BoostSpec>().Count());
        Play("click buildUpBtn\nsleep 1.5");
        Assert.Equal(996_000, Gold);

        Play("click autoBuildUpBtn\nclick step5\nclick startBtn");
        // Each attempt costs, so the press that stops them counts also while an answer is on its way.
        HoldAnswer(
            Packet.EnchantOrbReq,
            () =>
            {
                Assert.True(UISystemDialog.IsWaitIndicatorShown);
                Play("click autoBuildUpBtn");
            }
        );
        Play("sleep 1.5");
        var paused = Gold;
        Play("sleep 2");
        // Two seconds without a further payment show that the series really waits.
        Assert.Equal(paused, Gold);
        // Cancel lets the series go on, so another attempt is made and misses. OK, after the next
        // click, ends it.
        Play("click Cancel\nwait missBanner\nexpect Not this time. The chance grows by 1.0%.");
        Play("click autoBuildUpBtn\nclick OK\nsleep 1.5\nexpect Auto build-up");
        Assert.True(Gold < paused);
        AssertServerAgrees();

        var popups = World.Find<Popups>()!;
        // A success that follows a failure must hide the failure's banner.
        popups.OpenWindow(Popups.POPUP_TYPE.UpgradeFail, 100);
        popups.OpenWindow(Popups.POPUP_TYPE.UpgradeSuccess);
        Assert.False(popups.upgradeFailCtrl.rootObj.ActiveSelf);
    }

    [Fact]
    public void AnAwakenedHeroWearsEmblemsFromItsPage()
    {
        Open(
            "HeroManagement1",
            call =>
            {
                // Leaves the emblem as the only unworn item, so it's the first in the list and the
                // box is empty once it's worn.
                call.Info._listOrbInfo.RemoveAll(orb => orb.UnitNo == 0);
                call.Gifts.AddOrb(7081);
            },
            progress: 50291
        );
        Play($"sleep 1\nclick leader\nsleep 1\nclick emblemButton\nclick {First}\nclick equipBtn\nclick regBtn\nexpect 0/300");
        // Emblems have slots 5 to 8, stored from index 0, so slot 8 of 7081 is at index 3.
        Assert.Equal(7081, Items[Gear.Hero!.EquipEmblem[3]].itemTableID);
        AssertServerAgrees();
        Play("key escape\nwait emblemButton");
    }

    [Fact]
    public void EmblemsNeedAnAwakenedHero()
    {
        OpenOrbs([6051, 10051, 11051]);
        // Set before the sale opens, because it decides whether orbs or emblems are offered there.
        LobbyMenuData.Shared.CurrentEquipType = EEquipItemType.Emblem;
        Play("click multiSellBtn\nwait registerBtn\nexpect Sell emblems\nkey escape\nwait detailBtn\nsleep 0.5\ncheck texts");
        Assert.Equal([6051, 10051, 11051], Listed);
        Play("click setEffectBtn\nexpect Tight Knots\ncheck texts\nkey escape\nclick emblem5");
        // emblem5 filters by set: of sets 6, 10 and 11 it leaves 11.
        Assert.Equal([11051], Listed);
        Play(
            $"click {First}\nclick equipBtn\nexpect This place opens with awakening: places 1 and 2 at the second step, 3 and 4 at the fourth."
        );
        Assert.All(Items.Values, item => Assert.Equal(0, item.useUnitNo));
    }

    [Fact]
    public void AThousandOrbsScrollInAPoolAndAreSeenOnLeaving()
    {
        // Goes through sets 1 to 5, slots 1 to 4 and grades 1 to 3. For i = 7 that is 3000 + 40 +
        // 2 = 3042.
        OpenOrbs([.. Enumerable.Range(0, 1000).Select(i => (i % 5 + 1) * 1000 + (i % 4 + 1) * 10 + i % 3 + 1)]);
        var list = World.Find<OrbCtrl>()!;
        // The slots are reused while scrolling, so their number stays far below the thousand
        // items.
        Assert.InRange(list.thumbnailWrapContent.Pool.Count, 35, 80);
        var scroll = list.thumbnailWrapContent.Object.Parent!.Get<ScrollView>()!;
        // Scrolls to the very end, where the last item must have been given a slot.
        scroll.SetDragAmount(0, 1);
        Play("sleep 0.2");
        var last = World.Find<SortCtrl>()!.SortedOrbAndEmblemDatas[^1].itemNo;
        Assert.Contains(list.thumbnailWrapContent.Object.AllBelow<OrbSlotSpec>(), slot => slot.ServerData.OrbNo == last);

        // Selling one keeps the list where it is, without holes.
        Play("press 800,400\nrelease\nclick sellBtn\nclick confirmBtn\nexpect 999/300");
        Assert.Contains(list.thumbnailWrapContent.Object.AllBelow<OrbSlotSpec>(), slot => slot.ServerData.OrbNo == last);

        Play("click orb2\nclick top3\nclick listBtn\ncheck texts");
        // Dividing by 10 drops the grade, so 203 means set 2, slot 3.
        Assert.All(Listed, id => Assert.Equal(203, id / 10));
        Play("click orb1");
        // One set in one slot has 1000 / (5 * 4) = 50 items.
        Assert.Equal(50, Player.playerSceneData.orbNewMarkHasNoList.Count);
        Play("key escape");
        // The marks are checked after the scene has gone, since leaving it is what clears them.
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() != SceneName.HeroOrb);
        Assert.DoesNotContain(Items.Values, item => item.Record.IsNew);
        OnServer(call => Assert.DoesNotContain(call.Info._listOrbInfo, orb => orb.IsNew));
    }

    [Fact]
    public void ASaleTakesWhatWasChosenWhateverTheOrder()
    {
        // 25 items: one of grade 4, three of grade 1 and 21 of grade 2, one more than a sale can
        // take.
        OpenOrbs([1014, 2011, 3031, 1031, .. Enumerable.Repeat(4022, 21)], gold: 0);
        Play($"click {First}\nclick sellBtn\nclick goOnBtn\nkey escape\nwait equipBtn\nkey escape");
        Play("click multiSellBtn\nclick sellBtn\nexpect Choose what to sell first.\ncheck texts");
        var screen = World.Find<Sale.MainCtrl>()!;
        Play("click registerBtn\ncheck texts\nclick grade2\nclick regBtn\nexpect 20/20");
        Play($"click {First}\nexpect Twenty at a time. Spoon has only two hands.");
        Play("click registerBtn\nclick grade2\nclick grade1\nclick slot3\nclick slot1\nclick regBtn");
        // Grade 1 in slots 1 and 3, ordered by slot and then by set. 1014 is left out for its
        // grade.
        Assert.Equal([2011, 1031, 3031], screen.RegOrbInfoList.Select(orb => orb.OrbID));

        // 1031 is taken out and 1014 added, so the sale takes 1014, 2011 and 3031.
        Play($"click 002\nclick {First}\nclick sortBtn\ncheck texts\nclick Defence");
        Assert.Equal(3031, screen.sellItemCtrl.OrbDataList[0].itemTableID);
        // Read before selling, which empties the registration. Gold began at 0, so it must equal
        // this price afterwards.
        var price = screen.GetSellCost();
        Play("click sellBtn\nclick YesButton\ncheck texts\nclick confirmBtn\nexpect 0/20");
        Assert.Equal(price, Gold);
        Assert.Equal([1031, 4022], Items.Values.Select(item => item.itemTableID).Distinct().Order());
        AssertServerAgrees();
        Play("key escape\nexpect 22/300");
    }

    [Fact]
    public void TheSaleCanBeSortedByEverySetAndPlace()
    {
        // Bases to which slot and grade are added: 1000 + 12 is 1012, slot 1 and grade 2. The
        // emblems' bases carry 40 more, so 6040 + 12 is 6052, slot 5.
        int[] orbs = [1000, 2000, 3000, 4000, 5000];
        int[] emblems = [6040, 7040, 8040, 9040, 11040];
        OpenOrbs([.. orbs.Concat(emblems).SelectMany(set => (int[])[set + 12, set + 21, set + 33, set + 44])]);
        Play("click multiSellBtn\nwait sellBtn");
        var screen = World.Find<Sale.MainCtrl>()!;
        Check<Sale.Popup.SortOrbCtrl.SORT_TYPE>(screen.popupMainCtrl.sortOrbCtrl.Sort, orbs);
        Check<Sale.Popup.SortEmblemCtrl.SORT_TYPE>(screen.popupMainCtrl.sortEmblemCtrl.Sort, emblems);

        // Enum.GetValues goes by value, so the expected ids have to stand in the enum's order: 8 +
        // 5 + 1 = 14 of them, without the last member. Nothing has been built up, so both orders
        // by level begin with the same item.
        void Check<T>(Action<T> sort, int[] sets)
            where T : struct, Enum
        {
            // By level up and down, grade up and down, the four places, the five sets, and as always.
            int[] first = [12, 12, 44, 21, 12, 21, 33, 44];
            Assert.Equal(
                [.. first.Select(item => sets[0] + item), .. sets.Select(set => set + 12), sets[0] + 12],
                Enum.GetValues<T>().SkipLast(1).Select(FirstBy)
            );

            int FirstBy(T type)
            {
                // Each sorting is read at once, before the next one changes the same list.
                sort(type);
                return screen.sellItemCtrl.OrbDataList[0].itemTableID;
            }
        }
    }
}
