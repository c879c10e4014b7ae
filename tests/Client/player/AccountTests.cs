/*
 * Checks how a server record turns into the local player's account, wallet and cleared stages, and
 * how later single answers change that state. Most tests start from Record(), hand it to
 * ULocalPlayer through WebClientMode_PlayerInfoSetting, and then read the result back through
 * Account, playerWallet or playerSceneData. All of these hang on the static ULocalPlayer.Instance,
 * so the constructor resets it before a test runs. The last two tests need no record: they compute
 * a hero's health and level straight from the game tables.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>An account as the server sends it, and what the client makes of it.</summary>
public class AccountTests : WorldTest
{
    const int Hero = 121,
        Orb = 1011,
        Emblem = 6051,
        Title = 6001,
        Costume = 707;

    /// <summary>
    /// The growth test overwrites cells in these rows, which is why the constructor asks for tables
    /// with own: true.
    /// </summary>
    readonly UGameTableManager tables;

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UNetworkPlayerData Account => Player.netPlayerData;

    public AccountTests()
    {
        tables = GameTables.Use(own: true);
        // xUnit builds a new object of this class for each test, but the player is static and
        // would carry the previous test's account along without this reset.
        ULocalPlayer.Reset();
    }

    /// <summary>
    /// Builds a hero whose second skill level, 99, can't be right. The first test expects it to
    /// come out as 1 while the plausible 2 is kept, so a change to either number has to be followed
    /// there.
    /// </summary>
    static _UNIT_INFO Unit(long no, int id = Hero, byte grade = 3, int level = 1, int exp = 0, int title = 0) =>
        new()
        {
            _nUnitNo = no,
            _nUnitId = id,
            _nGrade = grade,
            _nLevel = level,
            _nExp = exp,
            _nSkillLevel1 = 2,
            _nSkillLevel2 = 99,
            _nTitleId = title,
        };

    /// <summary>
    /// Gives a fresh record at each call, so a test can't disturb another through it. It mixes good
    /// entries with ones the client has to drop: hero 3 is at level 31 although grade 3 ends at 30,
    /// hero 4 and orb 52 have ids that no table row has, and stage group 77 is unknown too. The
    /// expected numbers in several tests are derived from these values.
    /// </summary>
    static _USER_INFO Record() =>
        new()
        {
            UserNo = 9,
            UserName = "Ada",
            GuildNo = 4,
            IsExistsMail = true,
            Exp = 150,
            LeaderUnitNo = 1,
            UnitSlotMaxCount = 80,
            Gold = 1000,
            Ruby = 30,
            FreeRuby = 12,
            HonorPoint = 5,
            SummonPoint = 6,
            ComposeGauge = 7,
            FestivalCoin = 8,
            StageStamina = 40,
            _listUnitInfo = [Unit(1, title: Title), Unit(2, exp: 14850, level: 11), Unit(3, level: 31), Unit(4, id: 999999)],
            _listOrbInfo =
            [
                new()
                {
                    // PrefixID and Option are separate here but end up in one list, prefix first:
                    // 7 and 1 to 4 become [7, 1, 2, 3, 4].
                    OrbNo = 50,
                    OrbID = Orb,
                    UnitNo = 1,
                    EnchantGrade = 2,
                    PrefixID = 7,
                    Option = [1, 2, 3, 4],
                },
                new()
                {
                    OrbNo = 51,
                    OrbID = Emblem,
                    UnitNo = 2,
                },
                new()
                {
                    OrbNo = 52,
                    OrbID = 999999,
                    UnitNo = 1,
                },
            ],
            _listAcquiredTitle = [Title],
            _listCostumeInfo =
            [
                new()
                {
                    CostumeNo = 70,
                    CostumeId = Costume,
                    UnitNo = 2,
                },
            ],
            _listTeamInfo =
            [
                new()
                {
                    // The same TeamSlot lands in different places depending on the team type. Slot
                    // 3 of STAGE_2 becomes index 5 of the six places, while slot 3 of
                    // DRAGON_RAID_1 stays index 3.
                    TeamType = (byte)eTeamType.STAGE_2,
                    TeamSlot = 0,
                    UnitNo = 1,
                },
                new()
                {
                    TeamType = (byte)eTeamType.STAGE_2,
                    TeamSlot = 3,
                    UnitNo = 2,
                },
                new()
                {
                    TeamType = (byte)eTeamType.DRAGON_RAID_1,
                    TeamSlot = 3,
                    UnitNo = 2,
                },
                new() { TeamType = 12, UnitNo = 1 },
            ],
            _listCrystalInfo = [new() { Id = 3, Qty = 5 }, new() { Id = 3, Qty = 6 }],
            _listCollectItemInfo =
            [
                new()
                {
                    // The two items differ in CateId, which matters later: an update for category
                    // 1 must leave item 69 of category 2 alone.
                    Id = 1,
                    Qty = 2,
                    CateId = (eItemType)1,
                },
                new()
                {
                    Id = 69,
                    Qty = 3,
                    CateId = (eItemType)2,
                },
            ],
            _listStaminaInfo =
            [
                new()
                {
                    // Midnight is chosen so that a shift of the clock by some hours also changes
                    // the day, month and year.
                    StaminaType = eStaminaType.SpecialPvp,
                    Qty = 4,
                    UpdateDateTime = new(2030, 1, 1),
                },
            ],
            _dicClearedStage = new() { [10000] = 10031, [77] = 1 },
        };

    [Fact]
    public void The_servers_record_becomes_the_account()
    {
        // Sets the distance of five hours that the stamina time below depends on; without it the
        // expected 19:00 would not come out.
        Player.SetNowTimeDistance(Clock.UtcNow, -5);
        Player.WebClientMode_PlayerInfoSetting(Record());

        // 150 points are 100 for the first level and 50 into the second. The share of 0.25 means
        // that the second level takes about 200. It is rounded because it is a float.
        Assert.Equal((2, 50, 0.25f), (Account.userLevel, Account.userCurrentLevelExp, MathF.Round(Account.userExpPer, 2)));
        // Heroes 3 and 4 are missing: one is above the top level of its grade, the other has an
        // unknown id.
        Assert.Equal([1, 2], Account.unitDatas.Keys);
        var first = Account.FindUnitData(1)!;
        var second = Account.FindUnitData(2)!;
        Assert.Equal((11, 2, 1), (second.unitLevel, second.skillLevels[0], second.skillLevels[1]));
        // Orbs and emblems arrive in one list and are told apart by their item id, so 50 goes to
        // EquipOrb and 51 to EquipEmblem.
        Assert.Equal((50, 0, Title), (first.EquipOrb[0], first.EquipEmblem[0], first.EquipTitle));
        Assert.Equal((51, 70, Costume), (second.EquipEmblem[0], second.EquipCostumeNo, second.EquipCostumeTableID));
        Assert.Equal([7, 1, 2, 3, 4], Account.FindOrbData(50)!.itemAddAbilityID);
        // The list of acquired titles names no wearer. The link to hero 1 comes from that hero's
        // own _nTitleId.
        Assert.Equal(1, Account.FindTitleItem(Title)!.useUnitNo);
        Assert.Equal([1, 0, 0, 0, 0, 2], Account.GetStageTeamData(ETeamArray.Team_2).AllUnitNos);
        Assert.Equal([0, 0, 0, 2, 0, 0], Account.regionRaidTeamData.AllUnitNos);

        var wallet = Player.playerWallet;
        // Cash is the sum of both kinds of ruby, 30 + 12 = 42, while FreeCash shows the 12 alone.
        // Mileage is filled from SummonPoint.
        Assert.Equal(
            (1000, 42, 12, 6),
            (
                wallet.GetUserReource(EWalletType.Gold),
                wallet.GetUserReource(EWalletType.Cash),
                wallet.GetUserReource(EWalletType.FreeCash),
                wallet.GetUserReource(EWalletType.Mileage)
            )
        );
        // The overloads answer differently for the same coin: asked by item id it gives 8, asked
        // by shop price type it gives 0.
        Assert.Equal(
            (8, 42, 0),
            (
                wallet.GetUserReource((int)EItemID.FestivalCoin),
                wallet.GetUserReource(eShopPriceType.RUBY),
                wallet.GetUserReource(eShopPriceType.FESTIVAL_COIN)
            )
        );
        // Two entries with the same crystal id are added up, 5 + 6 = 11, so the second one doesn't
        // replace the first.
        Assert.Equal(11, wallet.GetUltimateMaterialCount(EMaterial.LowQ_Crystal));
        // A kind that the record doesn't mention counts 0, whereas the cast value 7 gives -1.
        // Callers can tell the two apart.
        Assert.Equal(
            (40, 4, 0, -1),
            (
                wallet.GetStaminaCount(EStaminaType.Stamina_Stage),
                wallet.GetStaminaCount(EStaminaType.StaminaSpecialPVP),
                wallet.GetStaminaCount(EStaminaType.Stamina_GuildDominion),
                wallet.GetStaminaCount((EStaminaType)7)
            )
        );
        // 1 January 2030, 00:00, less five hours is 31 December 2029, 19:00.
        Assert.Equal(new DateTime(2029, 12, 31, 19, 0, 0), wallet.GetStaminaTime(EStaminaType.StaminaSpecialPVP));
        // Stage stamina came as a plain number without an entry in the stamina list, so it has no
        // time.
        Assert.Equal(default, wallet.GetStaminaTime(EStaminaType.Stamina_Stage));

        var scenes = Player.playerSceneData;
        Assert.Equal((10031, false), (scenes.GetStageClearID(10000), scenes.stageClearStage.ContainsKey(77)));
        // One cleared id per group stands for the stages up to it: with 10031 stored, 10021 counts
        // as cleared and 10041 doesn't.
        Assert.Equal((true, false), (scenes.IsClearStage(10021), scenes.IsClearStage(10041)));
    }

    [Fact]
    public void Single_answers_change_single_things()
    {
        Player.WebClientMode_PlayerInfoSetting(Record());

        // The answer names the new wearer only. The client itself has to find hero 1, who wore orb
        // 50 until now, and empty that slot, or two heroes would show the same orb.
        Player.WebClientMode_UpdateOrbInfo(
            new()
            {
                OrbNo = 50,
                OrbID = Orb,
                UnitNo = 2,
                EnchantGrade = 15,
            }
        );
        Assert.Equal(
            (0, 50, 15),
            (Account.FindUnitData(1)!.EquipOrb[0], Account.FindUnitData(2)!.EquipOrb[0], Account.FindOrbData(50)!.upgradeCount)
        );

        // Costume 70 comes without a UnitNo, which takes it off hero 2. Costume 71 is new to the
        // account and is put on hero 1 by the same call.
        Player.WebClientMode_UpdateCostumeInfo([
            new() { CostumeNo = 70, CostumeId = Costume },
            new()
            {
                CostumeNo = 71,
                CostumeId = Costume,
                UnitNo = 1,
            },
        ]);
        Assert.Equal((71, 0), (Account.FindUnitData(1)!.EquipCostumeNo, Account.FindUnitData(2)!.EquipCostumeNo));

        // Both ends of the link must be cleared, the hero's EquipTitle and the title's useUnitNo.
        Player.WebClientMode_UnQuipTitleItem(new() { nUnEquipUnitNo = 1, nUnEquipTitleID = Title });
        Assert.Equal((0, 0), (Account.FindUnitData(1)!.EquipTitle, Account.FindTitleItem(Title)!.useUnitNo));

        // An item of category 1 replaces what was held in that category: item 1 falls from 2 to 0,
        // item 2 appears with 9, and item 69 of the other category keeps its 3.
        Player.WebClientMode_UpdateCollectItemInfo(
            new _COLLECT_ITEM_INFO
            {
                Id = 2,
                Qty = 9,
                CateId = (eItemType)1,
            }
        );
        Assert.Equal(
            (0, 9, 3),
            (Account.GetCollectItemInfoCount(1), Account.GetCollectItemInfoCount(2), Account.GetCollectItemInfoCount(69))
        );

        // This merges instead of replacing. Hero 2 gets the new grade but keeps orb 50, which the
        // unit record doesn't mention, hero 5 is added, and hero 1 stays although it isn't in the
        // list. The keys are sorted because their order isn't part of the check.
        Account.SetChangeUserUnitData([Unit(2, grade: 4), Unit(5)]);
        Assert.Equal((4, 50), (Account.FindUnitData(2)!.unitGrade, Account.FindUnitData(2)!.EquipOrb[0]));
        Assert.Equal([1, 2, 5], Account.unitDatas.Keys.Order());

        // The orb goes with its hero, but the emblem stays in the account. Team places aren't
        // cleared either, so hero 2 is still reported as registered.
        Account.DeleteByUnitNo(2);
        Assert.Equal((null, 51), (Account.FindOrbData(50), Account.FindOrbData(51)?.itemNo));
        Assert.Equal(
            (true, true, false),
            (Account.IsRegisteredExploreUnit(2), Account.IsRegisteredTeam(2), Account.IsRegisteredExploreUnit(1))
        );
    }

    sealed class Bar : Component, IWalletCounter
    {
        /// <summary>
        /// Holds the calls in order, written as before-now although the parameters come as now,
        /// before.
        /// </summary>
        public readonly List<string> Counted = [];

        public void StartNumbering(int now, int before, EWalletType type) => Counted.Add($"{type} {before}-{now}");

        public void StartNumbering(int now, int before, EStaminaType type) => Counted.Add($"{type} {before}-{now}");
    }

    [Fact]
    public void The_menu_bar_counts_to_new_amounts()
    {
        Player.WebClientMode_PlayerInfoSetting(Record());
        // The bar is added after the record has been loaded, so the first filling of the wallet
        // isn't counted. The wallet is never handed the bar and has to find it in the scene.
        var bar = new SceneObject("Menu") { Tag = "CommonTopMenu" }.Add<Bar>();
        var wallet = Player.playerWallet;
        // Another player's, read while the bar shows the own one.
        _ = new UPlayerRsourceWallet(new _USER_INFO { StageStamina = 7, PvpStamina = 3 });
        Assert.Empty(bar.Counted);
        // The setter returns the amount that now holds: for Cash the two parts together, 100 + 20
        // = 120, and for FreeCash 0, whatever was passed.
        Assert.Equal(
            (120, 900, 0, 4),
            (
                wallet.SetUserResource(EWalletType.Cash, 100, 20),
                wallet.SetUserResource(EWalletType.Gold, 900),
                wallet.SetUserResource(EWalletType.FreeCash, 5),
                wallet.SetUserResource(EWalletType.Mileage, 4)
            )
        );
        wallet.SetStaminaCount(EStaminaType.Stamina_Stage, 35);
        wallet.SetStaminaCount(EStaminaType.Stamina_GuildDominion, 3);
        // The order follows the calls above. Mileage and guild stamina were changed as well but
        // make the bar count nothing.
        Assert.Equal(["Cash 42-120", "Gold 1000-900", "Stamina_Stage 40-35"], bar.Counted);
        // Tuple parts are evaluated from left to right, so the count is read after the change.
        // Taking 13 from 11 returns 0, yet the stored count is -2.
        Assert.Equal(
            (0, -2),
            (wallet.AddUltimateMaterial(EMaterial.LowQ_Crystal, -13), wallet.GetUltimateMaterialCount(EMaterial.LowQ_Crystal))
        );
    }

    [Fact]
    public void A_kind_of_hero_is_new_until_it_is_looked_at()
    {
        Player.WebClientMode_PlayerInfoSetting(Record());
        Assert.False(Account.IsNewUnit(Hero));
        // This list names kind 111 alone. The next hero of that kind is therefore not new, while
        // the next one of kind Hero is, even though the record had already brought two of them.
        Player.WebClientMode_AcquireUnitList([111]);
        Account.SetChangeUserUnitData([Unit(6, id: 111), Unit(7)]);
        Assert.Equal((true, false, true), (Account.IsNewUnit(Hero), Account.IsNewUnit(111), Account.IsNewUnit4Summon(Hero)));
        // Looking at the hero removes the mark for new but leaves the kind acquired.
        Account.DeleteNewUnit(Hero);
        Assert.Equal((false, true), (Account.IsNewUnit(Hero), Account.IsAcquiredUnit(Hero)));
    }

    [Fact]
    public void Values_grow_with_grade_level_and_awakening()
    {
        var stat = tables.GetRemoteStatTable(Hero)!;
        stat.basic_hp = 1000;
        stat.growth_hp = 999;
        stat.growth_curve = (int)UNIT_GROW_CURVE.Ease_In;
        stat.ultimate_stat_id_2 = 1;
        // This row holds what grade 3 adds to health, on top of the base of 1000.
        tables.GetGradeStat(stat.grade_stat_id_3)!.hp = 200;
        // 14850 experience means level 11, hence row 11. Its 7.5 is a percentage of growth_hp: 999
        // * 7.5 / 100 = 74.925, cut to 74. The 999 is there to show that the fraction is dropped,
        // not rounded up.
        tables.GetIncreaseUnitStatTable(11)!.grow_type_3 = 7.5f;
        var awakening = tables.GetUnitUltimateUpTableList()[0];
        stat.ultimate_stat_id_2 = awakening.id;
        awakening.hp = 30;

        Assert.Equal(1000 + 200 + 74, new UNetworkUnitData(1, Hero, 3, 0, 14850).health);
        // The fourth argument is the awakening. With 2 the row behind ultimate_stat_id_2 adds its
        // 30, with 0 nothing is added.
        Assert.Equal(1000 + 200 + 74 + 30, new UNetworkUnitData(1, Hero, 3, 2, 14850).health);
        // Grade 7 doesn't throw. The hero falls back to grade 1, level 1, one point of health and
        // no experience, so the 14850 is ignored.
        var impossible = new UNetworkUnitData(1, Hero, 7, 0, 14850);
        Assert.Equal((1, 1, 1, 0), (impossible.unitGrade, impossible.unitLevel, impossible.health, impossible.unitExp));
    }

    /// <summary>
    /// The cases sit on the borders of levels. 14850 is exactly where level 11 begins, so nothing
    /// is left within it. 117449 is one short of level 30 and leaves 7829 in level 29. From 117450
    /// on, up to the largest int, the result stays at 30 with 0 within.
    /// </summary>
    [Theory]
    [InlineData(3, 269, 1, 269)]
    [InlineData(3, 14850, 11, 0)]
    [InlineData(3, 117449, 29, 7829)]
    [InlineData(3, 117450, 30, 0)]
    [InlineData(3, int.MaxValue, 30, 0)]
    public void Experience_gives_a_heros_level(int grade, int exp, int level, int within)
    {
        var found = UGameStatices.CalculUnitLevel(exp, grade);
        Assert.Equal((level, within), (found.Level, found.Exp));
        // Percent is a fraction that stays below 1, at the top level too.
        Assert.InRange(found.Percent, 0, 0.9999f);
    }
}
