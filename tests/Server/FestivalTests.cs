/*
 * Plays the festival features through requests, with time moved by hand: a step asked too early is
 * refused and then asked again once the clock has moved on. The constructor logs in a player and
 * writes experience, money and stage stars straight into the account, so that the tests need not
 * earn them first. Requests that start something hand back a card number or a token, and the
 * request that ends it has to name that same one. Rewards sent by letter are read back from the
 * mail list.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>Expedition, Encore, puzzle, festival shop and the assistant.</summary>
public sealed class FestivalTests : IDisposable
{
    readonly TestServer server = new() { TriesHostileVariants = true };
    readonly Player player;

    public FestivalTests()
    {
        player = server.LogIn();
        server.Change(
            player,
            call =>
            {
                call.Info.Exp = 30_000;
                call.Info.Gold = 100_000;
                call.Info.FreeRuby = 100;
                // AssistantAlwaysKnowsSomethingToDo expects exactly these 100 coins back, so a
                // change here breaks it.
                call.Info.FestivalCoin = 100;
                foreach (var stage in (int[])[10071, 20071])
                    call.Get<StageProgress>().Stars[stage] = 7;
            }
        );
    }

    public void Dispose() => server.Dispose();

    void Later(double hours) => server.Clock.Now = server.Clock.Now.AddHours(hours);

    [Fact]
    public void HouseProducesUntilItIsFull()
    {
        player.Refused(Refusal.TooEarly, new ExpeditionOpenCardReq { CardId = 200 });
        var opened = player.Ask<ExpeditionOpenCardRes>(new ExpeditionOpenCardReq { CardId = 100 });
        // ExpeditionId is the CardId that was asked for, while CardNo names this player's own
        // card. The later requests need the CardNo.
        var house = opened.Card.Find(card => card.ExpeditionId == 100)!.CardNo;
        player.Refused(Refusal.TooEarly, new ExpeditionGatherResourceReq { CardNo = house });
        Later(2);
        // Two hours bring 100 gold, which is 50 an hour. The further hour before the upgrade makes
        // the 50 that the better card still holds as its ResourceQty, so upgrading loses nothing.
        Assert.Equal(
            opened.UserBase.Gold + 100,
            player.Ask<ExpeditionGatherResourceRes>(new ExpeditionGatherResourceReq { CardNo = house }).UserBase.Gold
        );
        Later(1);
        var better = player
            .Ask<ExpeditionUpgradeCardRes>(new ExpeditionUpgradeCardReq { CardNo = house })
            .Card.Find(card => card.CardNo == house)!;
        Assert.Equal((1002, 50), (better.CardId, better.ResourceQty));
        Later(100);
        var full = player.Ask<ExpeditionCardRes>(new ExpeditionCardReq()).Card.Find(card => card.CardNo == house)!;
        // At 50 an hour the hundred hours alone would have made 5,000, so 800 is the limit at
        // which the house stops and turns to CREATE_COMPLETE.
        Assert.Equal((eCardStatusType.CREATE_COMPLETE, 800), (full.CardStatusType, full.ResourceQty));
    }

    [Fact]
    public void AirshipAndHeroesAreCalledBack()
    {
        var cards = player.Ask<ExpeditionCardRes>(new ExpeditionCardReq()).Card;
        var airship = cards.Find(card => card.CardType == eCardType.AIRSHIP)!.CardNo;
        player.Ask<ExpeditionBeginAirshipRes>(new ExpeditionBeginAirshipReq { CardNo = airship });
        // Cancelling frees the airship, so the same card can begin again without any time passing.
        player.Ask<ExpeditionCancelAirshipRes>(new ExpeditionCancelAirshipReq { CardNo = airship });
        player.Ask<ExpeditionBeginAirshipRes>(new ExpeditionBeginAirshipReq { CardNo = airship });
        Later(1);
        var area = player.Ask<ExpeditionEndAirshipRes>(new ExpeditionEndAirshipReq { CardNo = airship }).RewardCard[0].CardNo;
        // The card found is turned into area 20000, because the route below fits the panels of
        // that area.
        server.Change(player, call => call.Get<Expedition>().Cards.Find(card => card.CardNo == area)!.CardId = 20000);
        var heroes = player.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        player.Ask<ExpeditionBeginAreaRes>(
            new ExpeditionBeginAreaReq
            {
                CardNo = area,
                PanelId = [2, 3, 7, 11, 12],
                UnitNo = heroes,
            }
        );
        Assert.NotEmpty(player.Ask<ExpeditionAreaRewardRes>(new ExpeditionAreaRewardReq { CardNo = area }).Reward);
        // Cancelling sets the heroes free and ends the area's use: an attempt to finish it
        // afterwards is refused as Gone, although its rewards could be asked for just before.
        var back = player.Ask<ExpeditionCancelAreaRes>(new ExpeditionCancelAreaReq { CardNo = area });
        Assert.All(back.Unit, hero => Assert.Equal(0, hero._nExploreCardNo));
        player.Refused(Refusal.Gone, new ExpeditionEndAreaReq { CardNo = area });
    }

    [Fact]
    public void AirshipFindsAnAreaThatHeroesExplore()
    {
        var airship = player
            .Ask<ExpeditionCardRes>(new ExpeditionCardReq())
            .Card.Find(card => card.CardType == eCardType.AIRSHIP)!
            .CardNo;
        player.Ask<ExpeditionBeginAirshipRes>(new ExpeditionBeginAirshipReq { CardNo = airship });
        // The flight needs time: the same request is refused at the moment of departure and
        // accepted an hour later.
        player.Refused(Refusal.TooEarly, new ExpeditionEndAirshipReq { CardNo = airship });
        Later(1);
        var landed = player.Ask<ExpeditionEndAirshipRes>(new ExpeditionEndAirshipReq { CardNo = airship });
        const int sendAnAirship = 1006;
        // The goal is reported in the answer to the landing itself, ready to be paid. The enum is
        // cast because progressType is compared as a byte.
        Assert.Contains(
            landed.listAchieveInfo,
            goal => (goal.achieveId, goal.progressType) == (sendAnAirship, (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD)
        );
        var area = landed.RewardCard[0].CardNo;
        // The first area of the tables: start on panel 1, end on panel 12, gold on panel 3.
        server.Change(player, call => call.Get<Expedition>().Cards.Find(card => card.CardNo == area)!.CardId = 20000);
        var heroes = player.Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);
        // In the route accepted below, each step changes the panel number by 1 or 4: 1, 2, 3, 7,
        // 11, 12. Here 2 is followed by 12, a jump of 10, and the route is refused.
        player.Refused(
            Refusal.Senseless,
            new ExpeditionBeginAreaReq
            {
                CardNo = area,
                PanelId = [2, 12],
                UnitNo = heroes,
            }
        );
        // The route is the good one, but a single hero is not enough for this area. Neither
        // refusal may change anything, since the same card and heroes are used again right after.
        player.Refused(
            Refusal.Senseless,
            new ExpeditionBeginAreaReq
            {
                CardNo = area,
                PanelId = [2, 3, 7, 11, 12],
                UnitNo = heroes[..1],
            }
        );
        var begun = player.Ask<ExpeditionBeginAreaRes>(
            new ExpeditionBeginAreaReq
            {
                CardNo = area,
                PanelId = [2, 3, 7, 11, 12],
                UnitNo = heroes,
            }
        );
        Assert.All(begun.Unit, hero => Assert.Equal(area, hero._nExploreCardNo));

        // The price is asked with the clock standing still until the area is ended, so the rubies
        // taken must equal the price quoted. The 100 rubies from the constructor have to cover it.
        var price = player.Ask<ExpeditionRubyFinishAreaRes>(new ExpeditionRubyFinishAreaReq { CardNo = area }).RequireRubyQty;
        var before = player.Load();
        var back = player.Ask<ExpeditionEndAreaRes>(new ExpeditionEndAreaReq { CardNo = area });
        Assert.Equal((before.FreeRuby - price, before.Gold + 500), (back.User.FreeRuby, back.User.Gold));
        Assert.All(back.User._listUnitInfo, hero => Assert.Equal((0, true), (hero._nExploreCardNo, hero._nExp > 0)));
    }

    /// <summary>
    /// Begins a run with one hero in the first of six places and zeros in the others. The answer
    /// carries the token that the end of the first wave must name.
    /// </summary>
    StageWaveStartRes StartWaves()
    {
        var hero = player.Load()._listUnitInfo[0]._nUnitNo;
        return player.Ask<StageWaveStartRes>(
            new StageWaveStartReq
            {
                nStageId = 10011,
                dicTeamUnitNo = new() { [0] = [hero, 0, 0, 0, 0, 0] },
            }
        );
    }

    [Fact]
    public void AllSeeWhoCameFarthest()
    {
        server.Change(
            player,
            call =>
            {
                var run = call.Get<Encore>();
                // Begin comes first and the wave is then set by hand, which saves playing the 39
                // waves before it. Clear records the run at wave 40.
                run.Begin(call);
                run.Wave = 40;
                run.Clear(call, []);
            }
        );
        // Ben has not played, so the ranker he is shown can come only from the other player's run.
        var best = server.LogIn("Ben").Ask<StageWaveInitRes>(new StageWaveInitReq()).Ranker;
        Assert.Equal(("Ada", 40), (best.UserName, best.WaveCount));
        Assert.Equal(40, player.Ask<StageWaveInitRes>(new StageWaveInitReq()).WaveCount);
    }

    /// <summary>
    /// A run left after a cleared wave still sends home all rewards of that wave. If the player had
    /// chosen to go on and left during the next one, only the festival coins are kept.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARunThatWasLeftIsSettledOnceAtTheNextStart(bool isInAFight)
    {
        var start = StartWaves();
        server.Pass(TimeSpan.FromSeconds(10));
        var cleared = player.Ask<StageWaveEndRes>(new StageWaveEndReq { IsClear = true, Token = start.szToken });
        if (isInAFight)
            player.Ask<StageWaveGoOrStopRes>(new StageWaveGoOrStopReq { IsContinueNextWave = true });
        // Loading the account and opening the wave screen both follow the broken run. Whichever of
        // them settles it, the letters compared below must hold the rewards a single time.
        Assert.True(player.Load().IsExistsMail);
        player.Ask<StageWaveInitRes>(new StageWaveInitReq());
        var kept = cleared.Rewards.FindAll(reward => !isInAFight || reward.ItemID == Items.FestivalCoin);
        // Both sides are sorted, so the order in which the letters are listed doesn't matter.
        Assert.Equal(
            kept.Select(reward => (reward.ItemID, reward.ItemQty)).Order(),
            player
                .Ask<LoadMailListRes>(new LoadMailListReq())
                .mail.Where(mail => mail.RecvType == eMailRecv.STAGE_WAVE_REWARD)
                .Select(mail => (mail.ItemId, mail.ItemQty))
                .Order()
        );
    }

    [Fact]
    public void EncorePaysWhatIsTakenHome()
    {
        var start = StartWaves();
        // A refused end doesn't spend the token: the same one is accepted below, after ten
        // seconds.
        player.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, new StageWaveEndReq { IsClear = true, Token = "another" });
        // No wave is over at once.
        player.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, new StageWaveEndReq { IsClear = true, Token = start.szToken });
        server.Pass(TimeSpan.FromSeconds(10));
        // Reported kills are limited by what the wave holds: of 5, 5, 6, 6 and 1 a single 5 is
        // left.
        var cleared = player.Ask<StageWaveEndRes>(
            new StageWaveEndReq
            {
                IsClear = true,
                Token = start.szToken,
                ExMonsterIds = [5, 5, 6, 6, 1],
            }
        );
        // The first wave has one monster with gold, and none with rubies.
        Assert.Equal(new() { [5] = 1 }, cleared.KilledExMonster);
        Assert.Contains(cleared.Rewards, reward => reward.ItemID == cleared.SelectedRewardItemId);
        Assert.Contains(cleared.Rewards, reward => reward.ItemID == Items.FestivalCoin);
        // Going on hands out a new token, and the second wave is ended with that one instead of
        // the first.
        var next = player.Ask<StageWaveGoOrStopRes>(new StageWaveGoOrStopReq { IsContinueNextWave = true });
        server.Pass(TimeSpan.FromSeconds(10));
        var second = player.Ask<StageWaveEndRes>(
            new StageWaveEndReq
            {
                IsClear = true,
                Token = next.NewToken,
                ExMonsterIds = [5],
            }
        );
        // IsContinueNextWave is left at false, so this stops the run and sends the rewards. The
        // run is then used up, and a second stop gets the token error.
        player.Ask<StageWaveGoOrStopRes>(new StageWaveGoOrStopReq());
        player.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, new StageWaveGoOrStopReq());
        var mail = player
            .Ask<LoadMailListRes>(new LoadMailListReq())
            .mail.FindAll(mail => mail.RecvType == eMailRecv.STAGE_WAVE_REWARD);
        Assert.Equal(
            second.Rewards.Find(reward => reward.ItemID == Items.Gold)!.ItemQty + 500,
            mail.Find(mail => mail.ItemId == Items.Gold)!.ItemQty
        );
    }

    [Fact]
    public void BonusMonstersOfTheWavesAreThoseOfTheirSpawnGroups()
    {
        // The first cell of a line is the scene and the fourth its monsters, separated by slashes.
        // Several lines can belong to one scene, so they are grouped before their drops are
        // compared.
        var groups = File.ReadLines(Checkout.Path("content/tables/spawns.csv"))
            .Select(line => line.Split(';'))
            .Where(cells => cells[0].StartsWith("6000"));
        foreach (var scene in groups.GroupBy(cells => int.Parse(cells[0]), cells => cells[3]))
        {
            var loot = scene
                .SelectMany(monsters => monsters.Split('/'))
                .Select(id => server.Game.Tables.GetMonsterTable(int.Parse(id))!.drop_item_1_id);
            // Just the drops 5 and 6 count, with repeats kept. The left side alone is sorted, so
            // WaveLoot has to list its ids in ascending order: drops of 6, 5 and 5 must stand
            // there as 5, 5, 6.
            Assert.Equal(loot.Where(id => id is 5 or 6).Order(), WaveLoot.InScene[scene.Key]);
        }
    }

    /// <summary>
    /// Score grows by 60 and pieces by 10 for each second passed: 5 seconds give 300 and 50, 40
    /// seconds give 2,400 and 400. The last case shows the ceilings of 2,800 and 400, which even an
    /// hour doesn't exceed.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(5, 300, 50)]
    [InlineData(40, 2_400, 400)]
    [InlineData(3_600, 2_800, 400)] // 40 lines, each over the whole board
    public void PuzzlePaysOnceForWhatItsTimeAllowsAndEachKindItsShare(int seconds, int score, int pieces)
    {
        var board = player.Ask<StagePuzzleInitRes>(new StagePuzzleInitReq());
        Assert.Equal(4, board.PuzzlePieceInfo.Select(piece => piece.ItemId).Distinct().Count());
        // The claims are far above what can be paid, so the time sets the limit. With gold at
        // index 0 they are 6,000, 1,000, 2,000 and 3,000: gold's is half of the 12,000, just as
        // paid[0] must be half of the pieces.
        var end = new StagePuzzleEndReq
        {
            Token = player.Ask<StagePuzzleStartRes>(new StagePuzzleStartReq()).Token,
            RewardsInfo = board.PuzzlePieceInfo.ConvertAll(piece => new _BASE_ITEM
            {
                ItemId = piece.ItemId,
                ItemQty = piece.ItemId == Items.Gold ? 6_000 : 1_000 * board.PuzzlePieceInfo.IndexOf(piece),
            }),
        };
        server.Pass(TimeSpan.FromSeconds(seconds));
        // Comparisons with NaN are false, so it can slip through a plain range check. Its refusal
        // leaves the token valid for the good request, whose repetition is then refused.
        player.Refused(Refusal.Senseless, new StagePuzzleEndReq { Token = end.Token, PlayTime = float.NaN });
        Assert.Equal(score, player.Ask<StagePuzzleEndRes>(end).MyRank.Score);
        player.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, end);
        var mails = player.Ask<LoadMailListRes>(new LoadMailListReq()).mail;
        // Turns the letters back into pieces by dividing the amount received by what one piece of
        // that kind is worth.
        var paid = board.PuzzlePieceInfo.ConvertAll(piece =>
            mails.Where(mail => mail.RecvType == eMailRecv.PUZZLE_REWARD && mail.ItemId == piece.ItemId).Sum(mail => mail.ItemQty)
            / piece.BaseRewardCount
        );
        Assert.Equal(pieces, paid.Sum());
        Assert.Equal(pieces / 2, paid[0]);
        // With no pieces both sides are false; otherwise each kind must have been paid at least
        // one.
        Assert.Equal(pieces > 0, paid.TrueForAll(count => count > 0));
    }

    [Fact]
    public void FestivalShopDrawsSomethingThatIsThere()
    {
        for (var draw = 0; draw < 40; draw++)
        {
            // A draw costs 30 coins, so exactly 30 leaves 0 each time, and the request after the
            // loop has nothing to pay with.
            server.Change(player, call => call.Info.FestivalCoin = 30);
            var bought = player.Ask<FestivalStoreBuyRes>(new FestivalStoreBuyReq());
            Assert.Equal(0, bought.UserWealth.FestivalCoint);
            // ResultNo is a number in whichever list belongs to SummonCate, so the search has to
            // follow the category. A category not named here is looked up among the collected
            // items and must be a title.
            Assert.True(
                bought.SummonCate switch
                {
                    eSummonCate.Unit => bought.Unit.Exists(hero => hero._nUnitNo == bought.ResultNo),
                    eSummonCate.Orb => bought.Orb.Exists(orb => orb.OrbNo == bought.ResultNo && orb.OrbType == eOrb.ORB),
                    eSummonCate.Material => bought.Crystal.Exists(item => item.Id == bought.ResultNo),
                    _ => bought.CollectItem.Exists(item => item.Id == bought.ResultNo && item.CateId == eItemType.UNIT_TITLE),
                }
            );
        }
        player.Refused(ResultCode.eCOST_NOT_ENOUGH, new FestivalStoreBuyReq());
    }

    [Fact]
    public void AssistantAlwaysKnowsSomethingToDo()
    {
        var cards = player.Ask<JarvisListRes>(new JarvisListReq()).listJarvis;
        Assert.Contains(cards, card => card.type == eJarvisType.FRIEND_REQUEST_COUNT && card.value1 == 3);
        Assert.All(cards, card => Assert.NotNull(server.Game.Tables.GetRiruVivTable(card.JarvisId)));
        Assert.Equal(100, player.Ask<JarvisUserInfoRes>(new JarvisUserInfoReq())._userInfo.FestivalCoint);
        var page = player.Ask<ImageEventListRes>(new ImageEventListReq()).EventAchieveList[0];
        Assert.NotEmpty(
            player
                .Ask<EventAchieveRes>(new EventAchieveReq { EventAchieveGroupId = page.nEventAchieveGroup })
                .EventAchieveInfoList
        );
    }

    [Fact]
    public void TheAssistantKnowsWhatIsNewInTheShopsAndWhetherTheFreeSummonIsUsed()
    {
        const int FreeSummon = 209;
        // Asks anew at each call, so every assertion sees the account as it stands then.
        List<_JARVIS> Cards() => player.Ask<JarvisListRes>(new JarvisListReq()).listJarvis;

        Assert.Contains(Cards(), card => card.type == eJarvisType.PURCHASE_GOODSS);
        Assert.Contains(Cards(), card => card.JarvisId == FreeSummon);
        Assert.DoesNotContain(Cards(), card => card.type == eJarvisType.PURCHASE_GOODS_SPECIAL);
        server.Change(
            player,
            call =>
            {
                // A free summon that comes due in an hour counts as used, which removes its card.
                // The 30 crystals in turn bring up the card for special goods, which was absent
                // before.
                call.Get<Summons>().NextFree = call.Now.AddHours(1);
                call.Info.DragonCrystal = 30;
            }
        );
        Assert.DoesNotContain(Cards(), card => card.JarvisId == FreeSummon);
        Assert.Contains(Cards(), card => card.type == eJarvisType.PURCHASE_GOODS_SPECIAL);
    }

    [Fact]
    public void TheAssistantAnnouncesEventStagesOnceTheyAreOpen()
    {
        bool IsAnnounced() =>
            player
                .Ask<JarvisListRes>(new JarvisListReq())
                .listJarvis.Exists(card => card.type == eJarvisType.DYNAMIC_STAGE_CHECK);

        Assert.False(IsAnnounced());
        // The constructor's stars for stage 20071 are not enough to announce the event stages;
        // those for 20051 are.
        server.Change(player, call => call.Get<StageProgress>().Stars[20051] = 7);
        Assert.True(IsAnnounced());
    }

    [Fact]
    public void StagesDropTheTokensOfTheRunningEvent()
    {
        var running = player.Ask<OperationEventRes>(new OperationEventReq()).ActiveOperationEvent;
        Assert.True(running.BeginDateTime <= server.Clock.Now && running.EndDateTime > server.Clock.Now);
        // The theme after the last one is not in the game yet.
        Assert.Contains(running.StageThemeIdList, stage => stage.StageThemeId == 50002);
        Assert.DoesNotContain(running.StageThemeIdList, stage => stage.StageThemeId == 10003);
        // The event's window names versus by this theme.
        Assert.Contains(running.StageThemeIdList, stage => stage.StageThemeId == (int)UGameDefine.STAGE_THEME_GROUP_ID.PVP);
        var token = player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011 }).szToken;
        // Lets pass the 60 seconds that the request below claims as its clear time.
        server.Pass(TimeSpan.FromSeconds(60));
        var clear = player.Ask<StageClearRes>(
            new StageClearReq
            {
                nStageId = 10011,
                szToken = token,
                fClearTime = 60,
                listClearedZoneId = [.. UTable_StageScene.GetLinkSceneIDs(10011, server.Game.Tables)],
            }
        );
        Assert.Contains(clear.Rewards, reward => reward.ItemID == Items.EventMoney);
        server.Change(player, call => call.Purse.Put(Items.EventMoney, 38));
        Assert.Equal(0, player.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 122 }).OperationEventMoney.Qty);
    }
}
