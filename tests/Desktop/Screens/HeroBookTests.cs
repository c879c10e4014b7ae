/*
 * Plays the hero book like a user and checks what the screens and the server-backed account say
 * afterwards. A test first opens the game with prepared account data, usually through OpenBook,
 * then runs Play scripts whose lines click, wait and check visible texts. Between scripts it reads
 * the static Player data or controls found in World, and compares them with values captured
 * earlier. The order of steps therefore matters: a starting amount must be read before the action
 * that changes it, and a script must have waited for a control before World is asked for it.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.RewardBox;
using Kestrin.Client.UnitBook;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using Page = Kestrin.Client.UnitBook.Information;

namespace Kestrin.Desktop.Tests;

public sealed class HeroBookTests : ScreenTest
{
    const int Ambrose = 2521;

    /// <summary>
    /// Read afresh from the wallet at each use, so a test that needs a starting amount must copy it
    /// into a local first.
    /// </summary>
    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    /// <summary>The lobby asks for the heroes that were met; a test that begins in the book does so itself.</summary>
    void OpenBook(params int[] heroes)
    {
        // The heroes are given while the game is being opened, before the request below asks which
        // heroes were met.
        Open("Ways", call => Array.ForEach(heroes, id => call.Gifts.AddHero(id, 6)));
        var isAnswered = false;
        // The answer arrives later through the callback, so the flag is polled before the book is
        // entered; otherwise the screen could be built without the met heroes.
        UGameProtocol.instance.Req_UnitBookReq(() => isAnswered = true, null);
        Until(() => isAnswered);
        Menus.GoTo(SceneName.HeroBook);
        Play("wait heroCard\nsleep 0.5\ncheck texts");
    }

    /// <summary>
    /// Must start on the book's front screen. The closing check for the name makes a wrong cell
    /// fail here, not later in the calling test.
    /// </summary>
    void OpenPageOfAmbrose() =>
        Play("click heroCard\nclick countryGrid/0003\nclick groupTable/0001/grid/0001\nwait statTab\nsleep 1.5\nexpect Ambrose");

    [Fact]
    public void GradeRewardsAreClaimedOneByOneOrAllAtOnce()
    {
        OpenBook(Ambrose, 111);
        OpenPageOfAmbrose();
        var page = World.Find<Page.MainCtrl>()!;
        Assert.Equal(Page.MainCtrl.CATEGORY_TOGGLE_TYPE.Achievement, page.selectCategory);
        // Counted before any claim, as the baseline for the check after the reward window closes.
        var ready = page.UnitAchievementList.Count(record => record.progressType == 1);
        var slot = World
            .FindAll<Page.AchievementSlot>()
            .First(slot => slot.GetProgressType() == eAchieveType.ACHIEVE_TYPE_READY_REWARD);
        // The same slot is requested twice with no wait between, as a double click would do. The
        // two calls must pay one reward: with 3 ready, 2 must remain.
        page.achievementCtrl.OnBtnRequestReward(slot);
        page.achievementCtrl.OnBtnRequestReward(slot);
        Play("wait rewardWindow\nsleep 0.3\ncheck texts\nkey escape\nsleep 0.5\ncheck texts");
        Assert.Equal(ready - 1, page.UnitAchievementList.Count(record => record.progressType == 1));

        Play(
            "key escape\nwait collectAllBtn\nsleep 0.5\nexpect Bright heroes\nclick collectAllBtn\nwait rewardWindow\ncheck texts\nclick closeBtn"
        );
        // Leaving the hero page must return to the country that was chosen before;
        // countryGrid/0003 corresponds to the zero-based id 2.
        Assert.Equal(2, Player.unitBookSelectedCountryID);
        Assert.DoesNotContain(World.FindAll<UnitSlotSpec>(), cell => cell.IsNoticeMarkOn());
        Play("click collectAllBtn\nexpect There's nothing to collect yet.");
        // Taken after the last claim. The restart loads the account again, so an equal amount
        // shows that the rewards were kept beyond the running client.
        var gold = Gold;
        Restart("Ways");
        Assert.Equal(gold, Gold);
    }

    [Fact]
    public void ANewHeroCountsAsSeenWhenTheBookIsLeft()
    {
        OpenBook();
        // Put straight into the client's list, so the hero is new without any gift or letter.
        Player.netPlayerData.newUnitList.Add(Ambrose);
        Play("click heroCard\nclick countryGrid/0003\nclick groupTable/0002/grid/0003\nexpect Nobody has met this hero");
        // Opening a hero page inside the book does not clear the mark; leaving for the lobby moves
        // the hero from new to acquired.
        Assert.True(Player.netPlayerData.IsNewUnit(Ambrose));
        Play("key escape\nwait Lobby");
        Assert.False(Player.netPlayerData.IsNewUnit(Ambrose));
        Assert.True(Player.netPlayerData.IsAcquiredUnit(Ambrose));
    }

    [Fact]
    public void AHeroFromALetterIsInTheOpenBook()
    {
        OpenBook();
        Play("click heroCard\nclick countryGrid/0003\nsleep 0.3");
        // The cell is fetched before the letter arrives and checked again afterwards, which proves
        // that the open screen updates in place.
        var cell = World.FindAll<UnitSlotSpec>().First(cell => cell.UnitBookTable.id == Ambrose);
        var country = World.Find<CategoryCtrl>()!.CategoryList[2];
        // Heroes still marked new count as met too, so both lists are added. If they hold 3
        // together, the label's part before the slash must become 4.
        var met = Player.netPlayerData.acquiredUnitList.Count + Player.netPlayerData.newUnitList.Count;
        Assert.True(cell.disableMark.ActiveSelf);
        ReceiveHero(Ambrose);
        Assert.Equal($"{met + 1}", World.Find<MainCtrl>()!.haveUnitCount.Text.Split('/')[0]);
        Assert.False(cell.disableMark.ActiveSelf);
        Assert.Equal(Player.IsHeroBookNoticeHero(), country.newMarkObj.ActiveSelf);

        // Ruling out 2/5 first makes the later 2/5 evidence that hero 211 raised the count while
        // the tab was open.
        Play("click collectTab\nwait Reward_1_0001\nexpect not 2/5");
        ReceiveHero(211);
        Play("expect 2/5");
    }

    [Fact]
    public void TheCollectionPaysForARealmAndForASet()
    {
        OpenBook(111, 121, 131, 141, 151);
        var gold = Gold;
        // The first attempt is refused on purpose; the tab must still load the collection when it
        // is opened next.
        RefuseRequest(() => Play("click collectCard"));
        Play(
            "click collectTab\nwait Reward_1_0001\nexpect 5/5\ncheck texts\nclick Reward_1_0001/ready/rewardBtn\nwait rewardWindow\nsleep 0.3\nkey escape\nsleep 0.5\nexpect Done"
        );
        // Checked before a set is claimed, so that the set's reward cannot blur the realm's 5000.
        Assert.Equal(gold + 5000, Gold);

        Play("click setsTab\nsleep 0.5\ncheck texts");
        var first = World.Find("setRows")!.Below<CollectUnitSlot>()!;
        // Saved before the click because the same slot object shows a different reward once this
        // one is claimed.
        var claimed = first.UnitCollectRewardTable.id;
        Play("click setRows/0000/rewardBtn\nwait rewardWindow\nclick closeBtn\nsleep 0.5");
        Assert.NotEqual(claimed, first.UnitCollectRewardTable.id);
        Assert.Equal(
            2,
            World
                .Find<CollectBookCtrl>()!
                .UnitBookAchievementRes!.UnitCollectAchieveList.Find(set => set.tableId == claimed)!
                .progressType
        );
        Play("click heroTab\nclick collectTab\nwait Reward_1_0001");
    }

    [Fact]
    public void SkillsAreTriedWithTheValuesThatThePageShows()
    {
        OpenBook();
        OpenPageOfAmbrose();
        Play(
            """
            click unitArrowRight
            sleep 1.5
            expect not Ambrose
            click unitArrowLeft
            sleep 1.5
            click howToGetBtn
            sleep 0.5
            key escape
            sleep 0.5
            click relationshipBtn
            sleep 0.5
            key escape
            sleep 0.5
            click zoomBtn
            wait closeZoomBtn
            sleep 0.5
            key escape
            click gradeStepper/upBtn
            click levelStepper/upBtn
            expect /60
            check texts
            """
        );
        // Kept as text before the preview starts, to be compared with the fighting hero's maximum
        // health. That value is formatted with F0, a whole number without group separators.
        var health = World.Find<Page.StatCtrl>()!.hpLabel.Text;
        Play(
            """
            click skillTab
            click mainSkill/Shown/skillStepper/upBtn
            check texts
            click leaderTab
            check texts
            click chainTab
            check texts
            click introduceTab
            click skillPreviewBtn
            wait Battle
            sleep 2
            """
        );
        var battle = World.Find<UGameplayInfo_SkillPreview>()!;
        var hero = battle.LeaderRemotePawn!.NetUnitData!;
        // Id, grade, ultimate grade, level and first skill level must match the page; the skill
        // level is 2 after one press of its stepper.
        Assert.Equal(
            (Ambrose, 6, 0, 20, 2),
            (hero.unitTableID, hero.unitGrade, hero.ultimateGrade, hero.unitLevel, hero.skillLevels[0])
        );
        Assert.Equal(health, $"{battle.LeaderRemotePawn.MyActorStat!.Union_HealthPointMax:F0}");
        Assert.NotEqual(UIChainGauge.EChainGaugeState.EInactive, battle.LeaderRemotePawn.ChainGaugeUI!.CurrentState);
        Play("press leader/Sub/Pivot/Slot\nwait tooltip/Name 2\nrelease\nsleep 0.3\nclick leader/Main/Pivot/Slot");
        Play("sleep 4");
        Assert.Equal(1, Player.gameplayBattleLog.mySkillUseCount[0]);
        // Leaving the battle must lead back to the same hero's page, and one more escape to the
        // book.
        Play(
            "key escape\nsleep 0.5\nexpect Ambrose\nexpect not 0:00\nclick Back\nwait statTab\nsleep 1.5\nexpect Ambrose\nkey escape\nwait heroTab"
        );
    }

    [Fact]
    public void APageShowsOpinionsAndThePicture()
    {
        OpenBook(Ambrose);
        OpenPageOfAmbrose();
        Play("click ratingBtn\nwait votes\nsleep 0.5\nkey escape\nsleep 0.5\nclick zoomBtn\nsleep 1");
        Play("key escape\nclick illustBtn\nclick blackToggle\nkey escape\nwait statTab\nkey escape\nwait galleryTab\nsleep 0.5");

        // The picture's own toggles leave the book's tabs alone.
        Play("click galleryTab");
        // Opened directly over the book, so the picture's toggles and the gallery tab exist
        // together.
        World.Find<PopupCtrl>()!.OpenWindow(PopupCtrl.POPUP_TYPE.HeroIllust, Ambrose);
        Play("click blackToggle\nkey escape");
        Assert.True(World.Find("galleryTab")!.Get<Toggle>()!.Value);
    }

    [Fact]
    public void AChestIsOpenedFromItsLetter()
    {
        Open(
            "HeroBook",
            call =>
            {
                // With the other letters gone, the receive button can belong to no letter but the
                // chest's.
                call.Account.Mails.Clear();
                call.Post.Send(call.Account, eMailRecv.GUILD_RAID_REWARD, eTableType.ITEM, 5101, 1);
            }
        );
        var gold = Gold;
        Play("wait heroCard\nsleep 0.5\nclick mailBtn\nwait receive\nsleep 0.5\nclick receive\nclick confirmBtn\nwait nextBtn");
        // Each press advances or closes the result. The limit of 12 keeps a popup that never
        // closes from hanging the test; the check after the loop then fails.
        for (var presses = 0; presses < 12 && PieceRewardBoxManager.instance!.pieceRewardBoxResult.IsActivePopup(); presses++)
            Play("sleep 1.2\nkey escape");
        Play("expect not Always inside");
        // The chest's gold is not a fixed amount, so a range is checked, both ends included.
        Assert.InRange(Gold - gold, 4000, 8000);
        OnServer(call => Assert.Equal(call.Info.Gold, Gold));
    }

    [Fact]
    public void AChestGivesUpItsThingsOneByOne()
    {
        OpenBook();
        var tables = Server.Game.Tables;
        var chest = tables.GetChestInfoTableList()[0].item_id;
        // The pattern skips items without a recipe as well as those needing 7 or fewer, so the 7
        // pieces added below stay short of the requirement.
        var piece = tables
            .GetChestItemTableList()
            .First(row => tables.GetItemCombineTable(row.item_id) is { require_qty: > 7 })
            .item_id;
        Player.netPlayerData.collectItemInfoList.Add(new _COLLECT_ITEM_INFO { Id = piece, Qty = 7 });
        var boxes = PieceRewardBoxManager.instance!;
        boxes.PreviewPieceRewardBox(chest);
        Play("sleep 0.5\nexpect 3,000 ~ 6,000\ncheck texts\nclick confirmBtn\nexpect not Always inside");

        var closings = 0;
        // The result is handed to the popup directly, without opening a chest on the server. The
        // owned count therefore stays at 7, not 10, and the script expects 7 before the slash.
        boxes.OpenPieceRewardBoxResult(
            chest,
            [new() { ItemId = piece, ItemQty = 3 }, new() { ItemId = (int)FIXED_ITEM_ID.Gold, ItemQty = 4000 }],
            () => closings++
        );
        // The early escape must not close the popup. The first thing is still shown after it,
        // nextBtn brings the second and last, and another press lists both with their amounts.
        Play(
            $"""
            sleep 0.2
            key escape
            sleep 1.2
            expect 7/{tables.GetItemCombineTable(piece)!.require_qty}
            check texts
            click nextBtn
            sleep 0.6
            expect Treasure
            expect not Still inside
            click nextBtn
            sleep 0.8
            expect x3
            expect x4,000
            """
        );
        // The callback must wait until the final list is dismissed, and then run exactly once.
        Assert.Equal(0, closings);
        Play("key escape\nexpect not x4,000");
        Assert.Equal(1, closings);
    }
}
