/*
 * Plays the requests of one player against a test server: summoning, growth, gear, stages, goals,
 * mail and shops. xUnit makes a new instance for each test case, so each has its own server and
 * freshly logged-in player. A test usually prepares the account with server.Change, sends requests
 * through Ask when they have to succeed or through Refused when a certain code has to come back,
 * and then compares the answer or a newly loaded account. Where time matters, the test moves the
 * server's clock itself. StoredIs also restarts the server, to see that the result outlives it.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class OperationTests : IDisposable
{
    /// <summary>
    /// HostileVariants tries a kind of request once, ahead of its first sending, so what a test has
    /// prepared by then decides how far the variants get.
    /// </summary>
    readonly TestServer server = new() { TriesHostileVariants = true };
    readonly Player player;

    /// <summary>
    /// Without a name the player is Ada; the stage ranking and the renaming in the shop rely on
    /// that.
    /// </summary>
    public OperationTests() => player = server.LogIn();

    public void Dispose() => server.Dispose();

    _USER_INFO Load() => player.Load();

    /// <summary>What the server stored must be what the client has worked out from the answers.</summary>
    void StoredIs(Action<_USER_INFO> check)
    {
        // The check runs on both sides of the restart: first on the running server's account, then
        // on what was read back from the store. A change that is answered but not stored passes
        // the first and fails the second.
        check(Load());
        server.Restart();
        check(Load());
    }

    /// <summary>
    /// Puts heroes into the account through the gifts, without a request, and returns their numbers
    /// in the order of creation. The list is filled inside the call, so it is complete once Change
    /// has returned.
    /// </summary>
    List<long> AddHeroes(int count, int id = 701, int grade = 0)
    {
        var numbers = new List<long>();
        server.Change(
            player,
            call => numbers.AddRange(Enumerable.Range(0, count).Select(_ => call.Gifts.AddHero(id, grade)._nUnitNo))
        );
        return numbers;
    }

    // Paid and repeated

    [Fact]
    public void RepeatedRequestIsAnsweredAgainAndPaidOnce()
    {
        server.Change(player, call => call.Info.FreeRuby = 100);
        // The same bytes are posted three times, the last time to a restarted server, so the
        // answer to a request has to be stored together with its effect.
        var body = player.Body(new SummonReq { summonId = 10 });
        var first = (SummonRes)player.Read(player.Post(body)).Protocol!;
        var second = (SummonRes)player.Read(player.Post(body)).Protocol!;
        server.Restart();
        var third = (SummonRes)player.Read(player.Post(body)).Protocol!;

        Assert.Equal(50, first.FreeRuby);
        Assert.Equal(first.ResultsNo, second.ResultsNo);
        Assert.Equal(first.ResultsNo, third.ResultsNo);
        // A new account has three heroes. One summon for 50 of the 100 rubies leaves 50 and makes
        // four heroes; paid twice, it would be 0 and five.
        StoredIs(account => Assert.Equal((50, 4), (account.FreeRuby, account._listUnitInfo.Count)));
    }

    [Fact]
    public void SameRequestAfterALoadIsANewOne()
    {
        // The rubies pay for two summons. With the load between them the equal requests count as
        // two, which makes 3 + 2 = 5 heroes; a repeated answer would leave four.
        server.Change(player, call => call.Info.FreeRuby = 100);
        player.Ask<SummonRes>(new SummonReq { summonId = 10 });
        Load();
        player.Ask<SummonRes>(new SummonReq { summonId = 10 });
        Assert.Equal(5, Load()._listUnitInfo.Count);
    }

    [Fact]
    public void RefusedRequestChangesNothing()
    {
        // The number belongs to a real hero of another player, so the refusals below depend on who
        // owns the hero and not just on whether the number exists.
        var stranger = server.LogIn("Ben").Load()._listUnitInfo[0]._nUnitNo;
        var before = Load();
        var own = before._listUnitInfo[0]._nUnitNo;
        player.Refused(ResultCode.eCOST_NOT_ENOUGH, new SummonReq { summonId = 11 });
        player.Refused(
            ResultCode.eREINFORCE_INVALID_SOURCE_UNIT_ID,
            new ReinForceUnitReq { nTargetUnitNo = own, listSourceUnitNo = [stranger] }
        );
        player.Refused(ResultCode.eTITLE_NOT_FOUND_UNIT, new UnitLockReq { nUnitNo = stranger, bLock = true });
        // The number is the player's own, but it belongs to a hero and not to an item of type 2.
        player.Refused(ResultCode.eITEMSELL_INVALID_ID, new ItemSellReq { ItemType = 2, listItemNo = [own] });
        player.Refused(ResultCode.eNOT_EXIST_BILLING_GOODS, new ShopGoodsBuyResultReq { GoodsId = 503 });
        player.Refused(ResultCode.MAIL_INVALID_NO, new ReceiveMailReq { mailNo = 1 });
        // Gold, rubies and the three heroes are compared before and after a restart, so a refusal
        // that was stored half done would show.
        StoredIs(after =>
            Assert.Equal((before.Gold, before.FreeRuby, 3), (after.Gold, after.FreeRuby, after._listUnitInfo.Count))
        );
    }

    // Summoning

    [Fact]
    public void TenSummonBringsTenHeroesAndMileageForAChosenOne()
    {
        server.Change(
            player,
            call =>
            {
                // Ten summons at 450 use up the 4500 rubies exactly, so afterwards even the single
                // one for 50 is refused. The slots are raised because a hundred new heroes don't
                // fit into a new account.
                call.Info.FreeRuby = 4500;
                call.Info.UnitSlotMaxCount = 200;
            }
        );
        for (var n = 0; n < 10; n++)
        {
            var answer = player.Ask<SummonRes>(new SummonReq { summonId = 11 });
            Assert.Equal(10, answer.ResultsNo.Distinct().Count());
            // Each number has to lead to a hero in the same answer, of grade 3 or better.
            Assert.True(answer.ResultsNo.TrueForAll(no => answer.Unit.Exists(hero => hero._nUnitNo == no && hero._nGrade >= 3)));
        }
        player.Refused(ResultCode.eCOST_NOT_ENOUGH, new SummonReq { summonId = 10 });
        // A full gauge goes on counting: every hero brings its mileage.
        server.Change(player, call => call.Info.FreeRuby = 50);
        // A hundred heroes have brought 100 points and this one makes 101. Using the gauge takes
        // 100 and leaves 1, so the surplus isn't lost.
        Assert.Equal(101, player.Ask<SummonRes>(new SummonReq { summonId = 10 }).SummonPoint);
        Assert.Equal(1, player.Ask<UseSummonPointRes>(new UseSummonPointReq()).SummonPoint);
        player.Ask<ReceiveMailRes>(
            new ReceiveMailReq { mailNo = player.Ask<LoadMailListRes>(new LoadMailListReq()).mail[^1].MailNo }
        );
        // The last hero on offer is asked for by name, and the summon has to bring exactly that
        // one.
        var chosen = player.Ask<ChoiceSummonListRes>(new ChoiceSummonListReq { summonId = 20 }).listUnitId[^1];
        var last = player.Ask<SummonRes>(new SummonReq { summonId = 20, summonUnitId = chosen });
        Assert.Equal(chosen, last.Unit.Find(hero => hero._nUnitNo == last.ResultsNo[0])!._nUnitId);
    }

    [Fact]
    public void FreeSummonComesOnceADayAndTheFirstIsIda()
    {
        var answer = player.Ask<SummonRes>(new SummonReq { summonId = 30 });
        // The first free summon isn't left to chance: it has to bring the hero 2011. For the one
        // on the next day it is enough that it succeeds.
        Assert.Equal(2011, answer.Unit[^1]._nUnitId);
        player.Refused(ResultCode.eFREESUMMON_NOT_ENOUGH_SUMMON_TIME, new SummonReq { summonId = 30 });
        server.Clock.Now = server.Clock.Now.AddDays(1);
        player.Ask<SummonRes>(new SummonReq { summonId = 30 });
    }

    // Growth

    [Fact]
    public void HeroIsReinforcedToTheTopAndRaised()
    {
        server.Change(
            player,
            call =>
            {
                call.Info.Gold = 1_000_000;
                call.Info.UnitSlotMaxCount = 200;
            }
        );
        var target = AddHeroes(1, 111)[0];
        // Loads the account at each use, so the loop below sees the level that the last
        // reinforcement has left.
        _UNIT_INFO Target() => Load()._listUnitInfo.Find(hero => hero._nUnitNo == target)!;
        // Five new material heroes go in at each round until level 10, so the test doesn't depend
        // on how much experience one of them gives.
        while (Target()._nLevel < 10)
            player.Ask<ReinForceUnitRes>(new ReinForceUnitReq { nTargetUnitNo = target, listSourceUnitNo = AddHeroes(5, 811) });
        // Reaching the highest level sends a letter, which is the last in the list at this moment.
        Assert.Equal(eMailRecv.UNIT_MAX_LEVEL, player.Ask<LoadMailListRes>(new LoadMailListReq()).mail[^1].RecvType);
        player.Refused(
            ResultCode.eREINFORCE_TABLE_UNIT_LEVEL,
            new ReinForceUnitReq { nTargetUnitNo = target, listSourceUnitNo = AddHeroes(1, 811) }
        );
        // At the highest level the hero can be raised, but not with just any hero: 701 is refused,
        // while 111, the target's own kind, is taken.
        player.Refused(
            ResultCode.eCLASSUP_INVALID_SOURCE_UNIT,
            new UnitClassUpReq { nTargetUnitNo = target, listSourceUnitNo = AddHeroes(1, 701) }
        );
        player.Ask<UnitClassUpRes>(new UnitClassUpReq { nTargetUnitNo = target, listSourceUnitNo = AddHeroes(1, 111) });
        // Raising keeps the hero's number and starts the new grade at level 1 without experience.
        Assert.Equal((2, 1, 0), (Target()._nGrade, Target()._nLevel, Target()._nExp));

        var skill = player.Ask<SkillLevelUpRes>(
            new SkillLevelUpReq
            {
                nTargetUnitNo = target,
                nSkillNo = 2,
                nSourceUnitNos = AddHeroes(1, 871),
            }
        );
        // The skill is chosen by nSkillNo, so it is the second skill's level that has to go up.
        Assert.Equal(2, skill.listUnitInfo.Find(hero => hero._nUnitNo == target)!._nSkillLevel2);
    }

    [Fact]
    public void FourthStepOfAwakeningChangesTheHero()
    {
        server.Change(
            player,
            call =>
            {
                // Gold and a hundred of each item from 3 to 18 are there so that the four steps
                // don't fail for want of material.
                call.Info.Gold = 10_000_000;
                for (var item = 3; item <= 18; item++)
                    call.Purse.Put(item, 100);
            }
        );
        var target = AddHeroes(1, 141)[0];
        for (var step = 0; step < 4; step++)
            player.Ask<UnitUltimateUpRes>(new UnitUltimateUpReq { nTargetUnitNo = target });
        // Four steps are the end; a fifth is refused because of the hero, not because of the
        // price.
        player.Refused(ResultCode.eULTIMATEUP_INVALID_TARGET_UNIT, new UnitUltimateUpReq { nTargetUnitNo = target });
        // The hero keeps its number but turns from 141 into 142. Single also fails if the number
        // has vanished or is there twice.
        StoredIs(account =>
            Assert.Equal(
                (142, 4),
                account
                    ._listUnitInfo.Where(hero => hero._nUnitNo == target)
                    .Select(hero => (hero._nUnitId, (int)hero._nUltimateGrade))
                    .Single()
            )
        );
    }

    [Fact]
    public void HeroBookPaysForGradesAndCollectionsOnce()
    {
        // A hero of grade 3 makes two rewards due, 1000 and 2000, and one request pays both.
        // Afterwards 1002 counts as paid, while 1004 is still out of reach.
        AddHeroes(1, 111, grade: 3);
        var book = player.Ask<UnitBookRes>(new UnitBookReq());
        Assert.Contains(111, book.listUnitBookGradeAchieveMaxCateId);
        Assert.True(book.bUnitBookAchieve);
        var all = player.Ask<UnitGradeAchieveRewardAllRes>(new UnitGradeAchieveRewardAllReq { MaxLevelCateIds = [111] });
        Assert.Equal([1000, 2000], all.Reward.Select(reward => reward.ItemQty));
        player.Refused(
            ResultCode.eACHIEVE_ALREADY_CLEAR,
            new UnitGradeAchieveRewardReq { UnitMaxLevelCategoryId = 111, UnitGradeAchieveId = 1002 }
        );
        player.Refused(
            ResultCode.eACHIEVE_NOT_PREREQUISITE,
            new UnitGradeAchieveRewardReq { UnitMaxLevelCategoryId = 111, UnitGradeAchieveId = 1004 }
        );
        Assert.Equal(
            8000 + 5000,
            player
                .Ask<UnitBookNationCollectAchieveRewardRes>(
                    new UnitBookNationCollectAchieveRewardReq { UnitBookNationCollectAchieveId = 11 }
                )
                .User.Gold
        );
        player.Refused(
            ResultCode.eACHIEVE_NOT_PREREQUISITE,
            new UnitBookUnitCollectAchieveRewardReq { UnitBookUnitCollectAchieveId = 1 }
        );
    }

    [Fact]
    public void HeroExchangeSwapsAndScouts()
    {
        server.Change(
            player,
            call =>
            {
                call.Info.Gold = 10_000_000;
                call.Info.UnitSlotMaxCount = 200;
            }
        );
        // Of two or three heroes nobody comes back who was just given away, be it awakened.
        for (var swap = 0; swap < 30; swap++)
        {
            // The rounds alternate between one and two heroes 141, always with one 342, so two or
            // three are given away. The awakened 342 stands for 341 here, just as 141 becomes 142
            // by awakening. One lucky round would prove little, hence thirty.
            var given = new UnitMixReq { MixGrade = 4, SourceNos = [.. AddHeroes(1 + swap % 2, 141), .. AddHeroes(1, 342)] };
            Assert.False(player.Ask<UnitMixRes>(given).AcquiredUnitId is 141 or 341);
        }
        // Thirty swaps haven't filled the gauge. Melting three heroes brings it to 1000, and one
        // hatching uses all of that.
        player.Refused(ResultCode.eUNIT_COMPOSE_NOT_ENOUGH_GAUGE, new UnitHatchReq());
        var melted = player.Ask<UnitMeltRes>(new UnitMeltReq { SourceNos = AddHeroes(3, 151) });
        Assert.Equal(1000, melted.UserWealth.ComposeGauge);
        Assert.Equal(0, player.Ask<UnitHatchRes>(new UnitHatchReq()).ComposeGauge);
    }

    // Gear

    [Fact]
    public void OrbIsWornBuiltUpAndSold()
    {
        long orb = 0,
            other = 0;
        server.Change(
            player,
            call =>
            {
                call.Info.Gold = 10_000_000;
                // Both orbs go into slot 1, so that the second can push out the first later. The
                // numbers are given by the server and have to be carried out of the call.
                orb = call.Gifts.AddOrb(1015).OrbNo;
                other = call.Gifts.AddOrb(2015).OrbNo;
                call.Purse.Put(Items.OptionTicket, 1);
            }
        );
        var hero = Load()._listUnitInfo[0]._nUnitNo;
        // This orb fits slot 1 only among the two tried here; the refusal leaves it unworn, and
        // the same request with the right slot succeeds.
        player.Refused(
            ResultCode.eITEMSELL_INVALID_ID,
            new EquipOrbReq
            {
                unitNo = hero,
                orbNo = orb,
                slotId = 2,
            }
        );
        player.Ask<EquipOrbRes>(
            new EquipOrbReq
            {
                unitNo = hero,
                orbNo = orb,
                slotId = 1,
            }
        );
        _ORB_INFO built;
        // Goes by the grade in the answer and counts no requests, so the gold has to last for as
        // many as it takes to reach 15.
        do built = player.Ask<EnchantOrbRes>(new EnchantOrbReq { orbNo = orb }).enchantOrb;
        while (built.EnchantGrade < 15);
        // All four options are filled at grade 15, and exactly one has a negative number. The
        // table row is found by the absolute value, as the next test does it.
        Assert.Equal(4, built.Option.Count(option => option != 0));
        Assert.Equal(1, built.Option.Count(option => option < 0));
        player.Refused(ResultCode.eENCHANT_CANNOT_ENCHANT, new EnchantOrbReq { orbNo = orb });

        var changed = player.Ask<ChangeOrbOptionRes>(
            new ChangeOrbOptionReq
            {
                OrbNo = orb,
                OptionSlot = eOrbOptionSlot.Option_2,
                PriceItemId = Items.OptionTicket,
            }
        );
        // Option_2 is the second option and so has index 1. The only ticket is spent on it, and
        // the answer says so with a quantity of 0.
        Assert.NotEqual(built.Option[1], changed.Orb.Option[1]);
        Assert.Equal(0, changed.OrbOptionTicket.Qty);
        // A worn orb can't be sold. Putting the other one into the same slot takes it off, and the
        // answer names it in removeOrbNo.
        player.Refused(ResultCode.eITEMSELL_INVALID_ID, new ItemSellReq { ItemType = 3, listItemNo = [orb] });
        Assert.Equal(
            orb,
            player
                .Ask<EquipOrbRes>(
                    new EquipOrbReq
                    {
                        unitNo = hero,
                        orbNo = other,
                        slotId = 1,
                    }
                )
                .removeOrbNo
        );
        // The other orb has to be taken off before the sale, for the same reason.
        player.Ask<UnequipOrbRes>(new UnequipOrbReq { orbNo = other });
        Assert.Empty(player.Ask<ItemSellRes>(new ItemSellReq { ItemType = 3, listItemNo = [other] }).listOrbInfo);
    }

    /// <summary>The orb has a fourth option of kind 10, fully enchanted, beside plain ones of the kinds 5, 6 and 7.</summary>
    [Theory]
    [InlineData(1, new[] { 4, 5, 8, 10 })]
    [InlineData(4, new[] { 4, 5, 6, 7, 8, 10 })]
    public void AChangedOptionIsOneOfThoseThatTheGameNames(int slot, int[] kinds)
    {
        // The draws have to bring up each of the four or six kinds at least once; with far fewer,
        // a kind could be missing by mere chance. Each change costs one ticket, so as many are
        // given.
        const int changes = 80;
        var orb = 0L;
        server.Change(
            player,
            call =>
            {
                // The options are written straight into the orb. Slot 1 may then become 4, 5, 8 or
                // 10, but not 6 or 7, which the plain options beside it have; slot 4 may also
                // become 5, 6 or 7, although the plain ones have them.
                var item = call.Gifts.AddOrb(1015);
                ((int[])[1051, 1061, 1071, -1101]).CopyTo(item.Option, 0);
                orb = item.OrbNo;
                call.Purse.Put(Items.OptionTicket, changes);
            }
        );
        HashSet<int> drawn = [];
        for (var i = 0; i < changes; i++)
        {
            var answer = player.Ask<ChangeOrbOptionRes>(
                new ChangeOrbOptionReq
                {
                    OrbNo = orb,
                    OptionSlot = (eOrbOptionSlot)slot,
                    PriceItemId = Items.OptionTicket,
                }
            );
            // Slots count from 1 and the array from 0. The number may be negative, while the table
            // knows it without its sign.
            drawn.Add(server.Game.Tables.GetOrbPrefixTable(Math.Abs(answer.Orb.Option[slot - 1]))!.ability);
            // The choices are worked out again after each change. They stay the same because the
            // other three options do, whatever has just been drawn for this slot.
            Assert.Equal(
                kinds,
                OrbRules.OptionChoices(server.Game.Tables, answer.Orb, slot).Select(row => row.ability).Distinct().Order()
            );
        }
        // Equality works both ways: no kind outside the list was drawn, and none of the list is
        // missing.
        Assert.Equal(kinds, drawn.Order());
    }

    [Fact]
    public void TeamIsStoredWithItsEmptySlots()
    {
        var heroes = Load()._listUnitInfo;
        // Builds a slot from the hero's position in the list loaded above, not from its number.
        _TEAM_INFO Slot(byte slot, int hero) => new() { TeamSlot = slot, UnitNo = heroes[hero]._nUnitNo };
        var answer = player.Ask<UpdateTeamInfoRes>(new UpdateTeamInfoReq { updateTeam = [Slot(3, 2), Slot(0, 1)] });
        // Slots 3 and 0 are sent, in this order. The answer has all four in ascending order, with
        // 0 for the hero of an empty one.
        Assert.Equal([heroes[1]._nUnitNo, 0, 0, heroes[2]._nUnitNo], answer.updatedTeam.Select(slot => slot.UnitNo));
        // One hero can't stand in two slots of a team.
        player.Refused(
            ResultCode.eSTAGE_WAVE_TEAM_UNIT_DUPLICATE,
            new UpdateTeamInfoReq { updateTeam = [Slot(0, 1), Slot(1, 1)] }
        );
        // The hero 811 belongs to the player and is still refused, so owning a hero isn't enough
        // to put it into a team.
        player.Refused(
            Refusal.WrongHero,
            new UpdateTeamInfoReq { updateTeam = [Slot(0, 1), new() { TeamSlot = 1, UnitNo = AddHeroes(1, 811)[0] }] }
        );
        // A stage team may begin without a leader, but doesn't lose the one that it has.
        player.Ask<UpdateTeamInfoRes>(new UpdateTeamInfoReq { teamType = eTeamType.STAGE_2, updateTeam = [Slot(1, 0)] });
        // Slot 0 holds the leader. This request would leave it empty, so it is refused and hero 1
        // goes on leading.
        player.Refused(ResultCode.eTITLE_NOT_FOUND_UNIT, new UpdateTeamInfoReq { updateTeam = [Slot(3, 2)] });
        // Empty slots are stored as rows too, so the team has four of them and not two.
        StoredIs(account =>
            Assert.Equal((4, heroes[1]._nUnitNo), (account._listTeamInfo.Count(slot => slot.TeamType == 0), account.LeaderUnitNo))
        );
    }

    [Fact]
    public void MaterialsBecomeBetterOnesAndFallApartAgain()
    {
        // Three pieces make exactly one of the next kind, so a second try finds nothing left.
        server.Change(player, call => call.Purse.Put(3, 3));
        var made = player.Ask<CombineCrystalRes>(new CombineCrystalReq { targetCrystalId = 3 });
        Assert.Equal((4, 4800), (made.combineCrystalId, made.balanceGold));
        player.Refused(ResultCode.eCOMBINE_CRYSTAL_NOT_ENOUGH_CRYSTAL, new CombineCrystalReq { targetCrystalId = 3 });
        var apart = player.Ask<DismantleCrystalRes>(new DismantleCrystalReq { targetCrystalId = 4 });
        // Falling apart gives all three back. The stack that is used up is answered with quantity
        // 0 and not left out, so the client learns that it is gone.
        Assert.Equal([(3, 3), (4, 0)], apart.listCrystal.Select(stack => (stack.Id, stack.Qty)));
    }

    // Stages

    StageClearReq Won(int stage, string token, int rank = 7)
    {
        // Arguments are evaluated before the body runs. Even when a caller enters the stage within
        // the argument, as the daily stage's test does, these thirty seconds lie between entry and
        // victory.
        server.Pass(TimeSpan.FromSeconds(30));
        return new()
        {
            nStageId = stage,
            szToken = token,
            nRank = rank,
            fClearTime = 60,
            listTeamUnitNo = HeroNumbers(),
            listClearedZoneId = [.. UTable_StageScene.GetLinkSceneIDs(stage, server.Game.Tables)],
        };
    }

    List<long> HeroNumbers() => Load()._listUnitInfo.ConvertAll(hero => hero._nUnitNo);

    [Fact]
    public void StageIsEnteredWonAndPaidOnce()
    {
        // The second stage is closed until the first is won; the same entry succeeds further down.
        player.Refused(ResultCode.eSTAGE_ACCESS_DENIED, new StageEnterReq { nStageId = 10021 });
        var before = Load();
        var entered = player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011, listTeamUnitNo = HeroNumbers() });
        // An entry costs 5 stamina, and it is paid at once, not at the victory.
        Assert.Equal(before.StageStamina - 5, entered.nStageStamina);
        // A wrong token doesn't use up the entry: the right one still wins afterwards.
        player.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, Won(10011, "another"));
        // The request is kept, to be sent a second time after the victory. By then its token is
        // spent, and it is refused as if it had never fitted.
        var request = Won(10011, entered.szToken);
        var cleared = player.Ask<StageClearRes>(request);
        Assert.Equal(before.Gold + cleared.Gold, cleared.userInfo.Gold);
        // The progress is kept per group of stages: under 10000 stands the stage 10011, which was
        // just won.
        Assert.Equal(10011, cleared.userInfo._dicClearedStage[10000]);
        Assert.Equal(3, cleared.nGetStarCount);
        Assert.Contains(cleared.Rewards, reward => reward is { ItemID: Items.Ruby, ItemQty: 10 });
        Assert.All(cleared.userInfo._listUnitInfo, hero => Assert.True(hero._nExp > 0));
        player.Refused(ResultCode.eSTAGE_TOKEN_NOT_MATCHING, request);
        player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10021 });
        var ranking = player.Ask<StageRecordRankingRes>(new StageRecordRankingReq { StageId = 10011 }).listStageRecord;
        // The ranks run from 1 without gaps or ties, however many players are listed. Ada has to
        // be among them, with her heroes.
        Assert.Equal(Enumerable.Range(1, ranking.Count), ranking.Select(record => record.Ranking));
        Assert.Contains(ranking, record => record.UserName == "Ada" && record.listUnit.Count > 0);
    }

    [Fact]
    public void LostStagePaysNothingButComfort()
    {
        // The request has no rank, time or heroes, and so counts as a defeat. It still succeeds,
        // because the token is right.
        var entered = player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011 });
        var lost = player.Ask<StageClearRes>(new StageClearReq { nStageId = 10011, szToken = entered.szToken });
        Assert.Equal((0, 0), (lost.Gold, lost.userInfo._dicClearedStage.Count));
        // The defeat completes the extra goal 101, whose reward ExtraGoalPaysOnce claims.
        Assert.Contains(
            lost.listExAchieveInfo,
            goal => goal is { exAchieveId: 101, progressType: (byte)eAchieveType.ACHIEVE_TYPE_CLEAR }
        );
    }

    [Fact]
    public void StaminaRunsOutAndComesBack()
    {
        // Twelve entries at 5 take 60 of the 61 points, so the thirteenth is refused with 1 left,
        // and the refusal also tells that number.
        for (var n = 0; n < 12; n++)
            player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011 });
        var short1 = (StageEnterRes)player.Refused(ResultCode.eSTAGE_NOT_ENOUGH_STAMINA, new StageEnterReq { nStageId = 10011 });
        Assert.Equal(1, short1.nStageStamina);
        // These minutes have to bring exactly four points: 1 + 4 = 5, which the entry uses up. The
        // ten seconds carry the clock safely past the last of them.
        server.Clock.Now = server.Clock.Now.AddMinutes(24).AddSeconds(10);
        Assert.Equal(0, player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011 }).nStageStamina);
        // At four points in 24 minutes two days would bring hundreds, but the refilling stops at
        // 61.
        server.Clock.Now = server.Clock.Now.AddDays(2);
        Assert.Equal(61, Load().StageStamina);
    }

    [Fact]
    public void DailyStageHasThreeClearsAndAResetForRubies()
    {
        server.Change(
            player,
            call =>
            {
                // Stars are entered for a stage that was never played, and stamina is added so
                // that the entries below don't run short of it.
                call.Get<StageProgress>().Stars[10091] = 7;
                call.Info.FreeRuby = 20;
                call.Staminas.Add(eStaminaType.Adventure, 100);
            }
        );
        StageEnterReq monday = new() { nStageId = 11 };
        // Each round enters and wins, since it is the clears that are counted. The fourth entry is
        // refused until the reset has been paid for.
        for (var n = 0; n < 3; n++)
            player.Ask<StageClearRes>(Won(11, player.Ask<StageEnterRes>(monday).szToken));
        player.Refused(Refusal.TooEarly, monday);
        player.Ask<DynamicStageClearResetRes>(new DynamicStageClearResetReq { DynamicID = 10 });
        player.Ask<StageEnterRes>(monday);
        // On the next day the stage is closed although the count was reset and the last entry was
        // never won, so here it is the day that decides.
        server.Clock.Now = server.Clock.Now.AddDays(1);
        player.Refused(Refusal.TooEarly, monday);
    }

    [Fact]
    public void RevivalsGetDearerAndEnd()
    {
        server.Change(player, call => call.Info.FreeRuby = 100);
        player.Ask<StageEnterRes>(new StageEnterReq { nStageId = 10011 });
        // The prices are 5, 10 and 15 rubies: 100 becomes 95, 85 and 70. The fourth revival is
        // refused with 70 rubies still in the purse.
        Assert.Equal(
            [95, 85, 70],
            Enumerable.Range(0, 3).Select(_ => player.Ask<StageRevivalRes>(new StageRevivalReq { StageId = 10011 }).FreeRubyQty)
        );
        player.Refused(ResultCode.eSTAGE_ACCESS_DENIED, new StageRevivalReq { StageId = 10011 });
    }

    [Fact]
    public void MapPiecesOpenAHiddenStageForAnHour()
    {
        server.Change(player, call => call.Purse.Put(100, 50));
        StageEnterReq hidden = new() { nStageId = 500011 };
        // The stage is tried before it is opened, which shows that the fifty pieces alone don't
        // let anybody in.
        player.Refused(ResultCode.eSTAGECLEAR_INVALID_SECRET_NO, hidden);
        var opened = player.Ask<SecretStageOpenRes>(new SecretStageOpenReq { openType = 1, stagePieceId = 100 }).OpenSecretStage;
        Assert.Equal(500010, opened.StageGroupId);
        // Without a type and a piece the request asks for the opening by gauge, which is too low
        // here.
        player.Refused(ResultCode.eSECRET_STAGE_NOT_ENOUGH_GAGE, new SecretStageOpenReq());
        player.Ask<StageEnterRes>(hidden);
        // The clock stands exactly at the end, and the stage is closed already: the end itself no
        // longer belongs to the hour. The map doesn't list it any more either.
        server.Clock.Now = opened.EndDateTime;
        player.Refused(ResultCode.eSTAGECLEAR_INVALID_SECRET_NO, hidden);
        Assert.Empty(player.Ask<StageWorldMapRes>(new StageWorldMapReq()).SecretStage);
    }

    // Goals, mail, shops

    [Fact]
    public void GoalIsReadyWhenItsCountIsReachedAndPaysOnce()
    {
        // The free summon fulfils the daily goal 1008 by the way; no request reports it.
        player.Ask<SummonRes>(new SummonReq { summonId = 30 });
        var daily = player.Ask<AchieveListRes>(new AchieveListReq()).listAchieveInfo.Find(goal => goal.achieveId == 1008)!;
        Assert.Equal((byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD, daily.progressType);
        var before = Load().FreeRuby;
        var claimed = player.Ask<AchieveRewardRes>(new AchieveRewardReq { listTableId = [1008] });
        // Just the rubies among the rewards are summed, so the goal may pay other things as well.
        Assert.Equal(
            before + claimed.dicRewards[1008].Where(reward => reward.ItemID == Items.Ruby).Sum(reward => reward.ItemQty),
            claimed.userInfo.FreeRuby
        );
        player.Refused(ResultCode.eACHIEVE_ALREADY_CLEAR, new AchieveRewardReq { listTableId = [1008] });
        player.Refused(ResultCode.eACHIEVE_NOT_PREREQUISITE, new AchieveRewardReq { listTableId = [1001] });
        // A day later the same goal is open again and begins at 0, although it was paid the day
        // before.
        server.Clock.Now = server.Clock.Now.AddDays(1);
        Assert.Equal(
            0,
            player.Ask<AchieveListRes>(new AchieveListReq()).listAchieveInfo.Find(goal => goal.achieveId == 1008)!.progressType
        );
    }

    [Fact]
    public void LastTwoMissionsOfAChapterArePaidTogether()
    {
        // Asks anew at each use, because the list grows with the progress.
        List<int> Shown() =>
            player.Ask<GuideAchieveRes>(new GuideAchieveReq()).GuideAchieveList.ConvertAll(goal => goal.achieveId);
        Assert.Equal([30001], Shown());
        server.Change(
            player,
            call =>
            {
                call.Goals.Changed();
                // The first five missions are marked as paid by hand. The won stage 10091 then
                // makes the sixth ready, so it is shown while the seventh isn't yet.
                foreach (var goal in call.Info._listAchieveInfo.Where(goal => goal.achieveId is >= 30001 and <= 30005))
                    goal.progressType = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;
                call.Goals.Did(Goal.ClearStage, 10091);
            }
        );
        Assert.Equal([30001, 30002, 30003, 30004, 30005, 30006], Shown());
        // 30007 becomes due through the payment of 30006, and one request claims both. Two entries
        // in the answer show that the second was judged after the first was paid.
        Assert.Equal(2, player.Ask<AchieveRewardRes>(new AchieveRewardReq { listTableId = [30006, 30007] }).dicRewards.Count);
        Assert.Equal([30008], Shown());
    }

    [Fact]
    public void PresentsOfTheDayLieInTheMailbox()
    {
        var days = player.Ask<AttendanceInfoRes>(new AttendanceInfoReq()).listAttendanceInfo;
        // Two calendars run side by side, both on day 1. IsFirst is true for the first look of the
        // day and false for the second, so the presents are sent once.
        Assert.Equal([(1, true), (1, true)], days.Select(day => ((int)day.CheckDay, day.IsFirst)));
        Assert.All(player.Ask<AttendanceInfoRes>(new AttendanceInfoReq()).listAttendanceInfo, day => Assert.False(day.IsFirst));
        var mails = player.Ask<LoadMailListRes>(new LoadMailListReq()).mail;
        // The order matters: the notice comes first, then the two attendance letters, then the two
        // from the shop.
        Assert.Equal(
            [eMailRecv.NOTIFY, eMailRecv.ATTENDANCE, eMailRecv.ATTENDANCE, eMailRecv.SHOP, eMailRecv.SHOP],
            mails.Select(mail => mail.RecvType)
        );

        var all = player.Ask<ReceiveAlotMailRes>(new ReceiveAlotMailReq { mailType = eMail.OTHERS });
        Assert.Equal((100, 20_000), (all.userInfo.FreeRuby, all.userInfo.Gold));
        // The three material heroes have to be received one by one.
        Assert.Equal(eTableType.UNIT, Assert.Single(all.mail).TableType);
        // The letter brings three heroes to the three that a new account has.
        Assert.Equal(
            6,
            player.Ask<ReceiveMailRes>(new ReceiveMailReq { mailNo = all.mail[0].MailNo }).userInfo._listUnitInfo.Count
        );
    }

    [Fact]
    public void TheMonthsPresentsCanBeLookedAtWhenAllAreReceived()
    {
        (int Day, bool IsFirst) Visit()
        {
            // Only the relay calendar is watched here, as a second one runs beside it.
            var month = player
                .Ask<AttendanceInfoRes>(new AttendanceInfoReq())
                .listAttendanceInfo.Find(running => running.AttendanceType == eAttendanceType.ATTENDANCE_RELAY)!;
            return (month.CheckDay, month.IsFirst);
        }
        // March has 31 days, three more than there are presents, so the days after the last one
        // are met as well.
        server.Clock.Now = new(2026, 3, 1, 10, 0, 0, TimeSpan.Zero);
        for (var day = 1; day <= 31; day++)
        {
            // The second visit on a day is never the first. Day 5 gives (5, true) and then (5,
            // false); day 30 gives (28, false) both times, so the calendar can still be looked at.
            Assert.Equal((Math.Min(day, 28), day <= 28), Visit());
            Assert.Equal((Math.Min(day, 28), false), Visit());
            server.Pass(TimeSpan.FromDays(1));
        }
        // Thirty-one days after 1 March it is 1 April, and the count begins again.
        Assert.Equal((1, true), Visit());
    }

    [Fact]
    public void WhatIsMoreThanAnAccountCanHoldWaitsInTheMailbox()
    {
        const int most = 2000;
        server.Change(
            player,
            call =>
            {
                // The account has room for 50 points. The gift of 100 isn't split: all of it goes
                // into a letter, and the points stay at 1950.
                call.Info.FriendshipPoint = most - 50;
                call.Account.Mails.Clear();
                call.Gifts.Give(eTableType.ITEM, Items.FriendshipPoint, 100);
            }
        );
        var letter = Assert.Single(player.Ask<LoadMailListRes>(new LoadMailListReq()).mail);
        Assert.Equal((Items.FriendshipPoint, 100), (letter.ItemId, letter.ItemQty));
        var receive = new ReceiveMailReq { mailNo = letter.MailNo };
        // A refused letter stays in the mailbox, so the same request can succeed once there is
        // room.
        player.Refused(ResultCode.eFRIENDSHIP_FULL, receive);
        // 1900 + 100 is exactly the limit, which is still allowed.
        server.Change(player, call => call.Info.FriendshipPoint = most - 100);
        Assert.Equal(most, player.Ask<ReceiveMailRes>(receive).userInfo.FriendshipPoint);
    }

    [Fact]
    public void FullPursesStayFull()
    {
        server.Change(
            player,
            call =>
            {
                // Bought and free rubies together are 5 below int.MaxValue, so any sum that isn't
                // capped would overflow. Gold is sent twice, so that the letters' own total would
                // overflow too.
                call.Info.Ruby = 5;
                call.Info.FreeRuby = int.MaxValue - 10;
                call.Account.Mails.Clear();
                foreach (var item in new[] { Items.Ruby, Items.Gold, Items.Gold, Items.Stamina, Items.VersusStamina })
                    call.Post.Send(call.Account, eMailRecv.EVENT, eTableType.ITEM, item, int.MaxValue);
            }
        );
        var received = player.Ask<ReceiveAlotMailRes>(new ReceiveAlotMailReq { mailType = eMail.OTHERS });
        // Two letters of gold are shown as int.MaxValue and not as a sum that has wrapped into the
        // negative.
        Assert.All(received.obtainItem.Values, item => Assert.Equal(int.MaxValue, item.ItemQty));
        // Stamina has a mailbox type of its own, which the request before doesn't receive.
        player.Ask<ReceiveAlotMailRes>(new ReceiveAlotMailReq { mailType = eMail.STAMINA });
        StoredState.Checked(server.Game.Store, player.UserNo);
        // Bought and free rubies are counted together.
        Assert.Equal(int.MaxValue - 50, Paid(player.Ask<SummonRes>(new SummonReq { summonId = 10 })));

        static int Paid(SummonRes answer) => answer.Ruby + answer.FreeRuby;
    }

    [Fact]
    public void PointsOfALeftGuildHoldUpNoOtherMail()
    {
        const int warPoints = 74;
        server.Change(
            player,
            call => call.Post.Send(call.Account, eMailRecv.GUILD_DOMINATION_SEASON, eTableType.ITEM, warPoints, 10)
        );
        // The player is in no guild, so the points have nowhere to go. All the other letters are
        // received, this one stays, and asked for alone it is refused with the reason.
        var all = player.Ask<ReceiveAlotMailRes>(new ReceiveAlotMailReq { mailType = eMail.OTHERS });
        Assert.Equal(100, all.userInfo.FreeRuby);
        Assert.Equal(warPoints, Assert.Single(all.mail).ItemId);
        player.Refused(ResultCode.eGUILD_REWARD_MAIL_FAIL_NOT_EXISTS_GUILD, new ReceiveMailReq { mailNo = all.mail[0].MailNo });
    }

    /// <summary>The table of goods is code, so the content's check doesn't see what it names.</summary>
    [Fact]
    public void WhatGoodsNameIsThere()
    {
        var tables = server.Game.Tables;
        Assert.All(
            Goods.All,
            goods =>
            {
                Assert.NotNull(tables.GetGameStringTable(goods.Text));
                Assert.NotNull(tables.GetGameStringTable(goods.Description));
                Assert.NotNull(tables.GetGameImgTable(goods.Icon));
                // Goods without a chest have 0 here; a chest that is named needs at least one
                // possible content.
                Assert.True(goods.Chest == 0 || Chests.Possible(tables, goods.Chest).Any());
                // Just the entries of the item table are looked up; those of other tables pass
                // without a check.
                foreach (var (table, item, _) in goods.Content)
                    Assert.True(table != eTableType.ITEM || tables.GetItemTable(item) != null);
            }
        );
    }

    [Fact]
    public void ShopSellsByMailWithinItsLimits()
    {
        server.Change(player, call => call.Info.FreeRuby = 1000);
        var shop = player.Ask<ShopGoodsRes>(new ShopGoodsReq { ShopCateType = eShopCateType.NORMAL });
        // Goods without a price or without a row of content would be an empty offer in the shop.
        Assert.All(
            shop.Goods,
            goods => Assert.True(goods.Price.Count > 0 && shop.GoodsItem.Exists(item => item.GoodsId == goods.GoodsId))
        );
        // The count in the answer includes the purchase just made: 1, 2, 3. After that
        // ShopGoodsBuyReq is refused as well, though the purchases went through the other request.
        for (var n = 1; n <= 3; n++)
            Assert.Equal(
                n,
                player
                    .Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 101 })
                    .CurrentOperationEventGoodsLimit[0]
                    .BuyCount
            );
        player.Refused(ResultCode.eSHOP_BUY_COUNT_OVER, new ShopGoodsBuyReq { GoodsId = 101 });
        Assert.Equal(68, player.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 20 }).UserBase.UnitSlotMaxCount);

        // ADA differs from the player's own name just in its capitals and is refused, while Grace
        // is accepted. Another change right after that has to wait.
        player.Refused(ResultCode.eINVALID_NICKNAME, new ShopGoodsBuyResultReq { GoodsId = 21, NewName = "ADA" });
        player.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 21, NewName = "Grace" });
        player.Refused(ResultCode.eLIMIT_REBUY_GOODS_TIME_NOT_ENOUGH, new ShopGoodsBuyReq { GoodsId = 21 });
        // Logging in by the new name leads to the same account number, so the account was renamed
        // and no second one made.
        Assert.Equal(player.UserNo, server.LogIn("Grace").UserNo);
    }

    [Fact]
    public void CostumeIsBoughtAndWornByItsHeroOnly()
    {
        server.Change(player, call => call.Info.Gold = 50_000);
        var costume = player.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = 70707 }).Costume;
        player.Refused(ResultCode.eSHOP_ALREADY_COSTUME, new ShopGoodsBuyReq { GoodsId = 70707 });
        var heroes = Load()._listUnitInfo;
        // The costume fits the first hero. The second belongs to the same player and is refused
        // all the same.
        player.Refused(
            ResultCode.eUNAVAILABLE_COSTUME_UNIT,
            new CostumeEquipReq { UnitNo = heroes[1]._nUnitNo, CostumeNo = costume.CostumeNo }
        );
        player.Ask<CostumeEquipRes>(new CostumeEquipReq { UnitNo = heroes[0]._nUnitNo, CostumeNo = costume.CostumeNo });
        StoredIs(account => Assert.Equal(heroes[0]._nUnitNo, account._listCostumeInfo[0].UnitNo));
        player.Ask<CostumeShowYnRes>(new CostumeShowYnReq { CostumeNo = costume.CostumeNo, ShowYn = default });
        StoredIs(account => Assert.Equal(default, account._listCostumeInfo[0].ShowYn));
    }

    [Fact]
    public void TitleMovesFromHeroToHero()
    {
        // The title is entered by hand, since the test is about wearing it, not earning it.
        server.Change(player, call => call.Info._listAcquiredTitle.Add(1));
        foreach (var hero in Load()._listUnitInfo)
        {
            player.Ask<EquipUnitTitleRes>(new EquipUnitTitleReq { nEquipUnitNo = hero._nUnitNo, nEquipTitleID = 1 });
            // Single fails if the hero before still wears the title, so putting it on has to take
            // it off the other one.
            Assert.Equal(hero._nUnitNo, Assert.Single(Load()._listUnitInfo, other => other._nTitleId == 1)._nUnitNo);
        }
    }

    [Fact]
    public void PiecesBecomeOneHero()
    {
        // The row is taken from the table and the price from the row, so the test holds for other
        // content too.
        var row = server.Game.Tables.GetItemCombineTableList().First(row => row.combine_type == 2);
        server.Change(
            player,
            call =>
            {
                // Gold and pieces are just enough for one hero, so the second request has to be
                // refused.
                call.Info.Gold = row.require_cost;
                call.Purse.Put(row.id, row.require_qty);
            }
        );
        var request = new SummonUnitPieceReq { itemId = row.id };
        var summoned = player.Ask<SummonUnitPieceRes>(request);
        Assert.Equal(row.combine_item_id, summoned.UnitInven.Find(hero => hero._nUnitNo == summoned.SummonUnitNo)!._nUnitId);
        player.Refused(ResultCode.eSUMMON_FAIL, request);
    }

    [Fact]
    public void ExtraGoalPaysOnce()
    {
        // The defeat is reported to the goals directly, without a lost stage.
        server.Change(player, call => call.Goals.Did(Goal.FirstDefeat));
        var claim = new ExAchieveRewardReq { listTableId = [101] };
        Assert.NotEmpty(player.Ask<ExAchieveRewardRes>(claim).dicReward[101]);
        // Any refusal will do here; the test doesn't fix the code.
        Assert.NotEqual(ResultCode.Success, player.Send(claim).Result);
    }

    [Fact]
    public void ExtraGoalWaitsForTheOneBeforeIt()
    {
        var second = server.Game.Tables.GetExAchieveTableList().First(row => row.exprecede_achieve_id != 0);
        // A needed count of 0 makes the goal reached without any deed, so it is just the goal
        // before it that holds up the claim. Once that one needs nothing either, the claim is
        // paid, although the earlier goal was never claimed.
        second.exachieve_qty = 0;
        var claim = new ExAchieveRewardReq { listTableId = [second.id] };
        player.Refused(ResultCode.eEXACHIEVE_NOT_PREREQUISITE, claim);
        server.Game.Tables.GetExAchieveTable(second.exprecede_achieve_id)!.exachieve_qty = 0;
        Assert.NotEmpty(player.Ask<ExAchieveRewardRes>(claim).dicReward[second.id]);
    }

    [Fact]
    public void TimeShopSellsEachPlaceOnceAndRenewsItself()
    {
        server.Change(
            player,
            call =>
            {
                call.Info.Gold = 100_000;
                call.Info.FreeRuby = 1000;
            }
        );
        // Slots count from 1 and the goods from 0, so slot 1 sells Goods[0] and slot 8 sells
        // Goods[7].
        var shop = player.Ask<TimeShopGoodsRes>(new TimeShopGoodsReq()).TimeShop[0];
        TimeShopBuyGoodsReq buy = new()
        {
            TimeShopId = 1,
            TimeShopSlotId = 1,
            TimeShopGoodsId = shop.Goods[0].nGoodsId,
        };
        player.Ask<TimeShopBuyGoodsRes>(buy);
        player.Refused(ResultCode.eSHOP_BUY_COUNT_OVER, buy);
        // Nothing was bought from slot 8, yet it is refused with the same code until
        // TimeShopSlotOpenReq has opened it. Then the same purchase succeeds.
        player.Refused(
            ResultCode.eSHOP_BUY_COUNT_OVER,
            new TimeShopBuyGoodsReq
            {
                TimeShopId = 1,
                TimeShopSlotId = 8,
                TimeShopGoodsId = shop.Goods[7].nGoodsId,
            }
        );
        player.Ask<TimeShopSlotOpenRes>(new TimeShopSlotOpenReq { TimeShopId = 1 });
        player.Ask<TimeShopBuyGoodsRes>(
            new TimeShopBuyGoodsReq
            {
                TimeShopId = 1,
                TimeShopSlotId = 8,
                TimeShopGoodsId = shop.Goods[7].nGoodsId,
            }
        );
        // At the very moment of the renewal the list of purchases is already empty.
        server.Clock.Now = shop.RenewalTime;
        Assert.Empty(player.Ask<TimeShopGoodsRes>(new TimeShopGoodsReq()).TimeShop[0].PuchasedGoodsIds);
    }

    [Fact]
    public void LobbyCheckAnswersAllThatItKnows()
    {
        List<Packet> asked =
        [
            Packet.BoostReq,
            Packet.UnitBookReq,
            Packet.AttendanceInfoReq,
            Packet.None,
            Packet.TimeShopNextRenewalTimeReq,
            Packet.SyncUserRubyReq,
            Packet.AlarmSummonTicktReq,
        ];
        var answers = player
            .Ask<LoadSelectingPacketRes>(new LoadSelectingPacketReq { LoadingPacketList = asked })
            .LoadingProtocolList;
        // An answer's number is its request's number plus one. None is passed over without an
        // answer, so six come back for seven asked, in the order of asking.
        Assert.Equal(
            asked.Where(packet => packet != Packet.None).Select(packet => packet + 1),
            answers.Select(answer => answer.Packet)
        );
    }
}
