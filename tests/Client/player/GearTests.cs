/*
 * Builds stat objects from one hero and compares their totals with sums worked out by hand. The
 * constructor asks for tables of its own, because the tests overwrite abilities and bonuses in the
 * rows, and resets the local player. Each test prepares rows and equipment first and constructs
 * the stat data last, as the totals are read from the finished object.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>What heroes gain from what they wear.</summary>
public class GearTests : WorldTest
{
    readonly UGameTableManager tables;
    /// <summary>
    /// xUnit makes a new instance for each case, so what one test puts on this hero doesn't reach
    /// the next. The 1000 health is the base for percentages: 10 percent is worth 100.
    /// </summary>
    readonly UNetworkUnitData unit = new()
    {
        unitNo = 1,
        unitTableID = 121,
        health = 1000,
    };

    public GearTests()
    {
        tables = GameTables.Use(own: true);
        ULocalPlayer.Reset();
    }

    /// <summary>
    /// Each sum is the orbs' own share plus the set's. Three orbs give 3 * 100, and the set adds
    /// 20, not the 99 of the third step; four give 400 plus 300. The steps replace each other and
    /// aren't added up.
    /// </summary>
    [Theory]
    [InlineData(1, 100 + 1)]
    [InlineData(3, 300 + 20)]
    [InlineData(4, 400 + 300)]
    public void Orbs_count_alone_and_as_a_set(int worn, float health)
    {
        var orbs = tables.GetOrbAllList().FindAll(row => row is { slot: <= 4, grade: 1, set_category: 1 });
        var set = tables.GetOrbSetTable(1)!;
        // The set gives flat health and the orbs a percentage, so both ways of counting must meet
        // in the one total.
        set.ability = (int)EItemAbilityType.HPMax;
        set.set_ability1 = 1;
        set.set_ability2 = 20;
        set.set_ability3 = 99;
        set.set_ability4 = 300;
        foreach (var orb in orbs)
        {
            orb.GetAbilityTable()!.ability = (int)EItemAbilityType.HPMaxPer;
            orb.GetAbilityTable()!.basic = 10;
        }
        var account = new UNetworkUserData { unitDatas = { [1] = unit } };
        account.SetUserOrbData([
            .. orbs.Take(worn)
                .Select(row => new _ORB_INFO
                {
                    OrbNo = row.id,
                    OrbID = row.id,
                    UnitNo = 1,
                }),
        ]);
        Assert.Equal(health, new UOrbStatData(unit, account.orbDatas).final_Add_HP, 0.01f);
    }

    [Fact]
    public void An_option_raised_to_the_end_counts_more()
    {
        var option = tables.GetOrbPrefixTable(tables.GetOrbPrefixTableList().Rows.First().id)!;
        option.ability = (int)EItemAbilityType.CritUp;
        option.basic = 2;
        option.upgrade = 5;
        var orb = new UNetworkOrbData(9, tables.GetOrbAllList()[0].id);
        // The negated id stands for the same option raised to the end: basic 2 and upgrade 5 make
        // the 7 expected below. The 0 leaves the third place empty.
        orb.SetAddItemAbility([option.id, -option.id, 0]);
        unit.EquipOrb[0] = 9;
        var bonus = new UOrbStatData(unit, new() { [9] = orb });
        Assert.Equal(7, bonus.final_Add_CritPercent);
        Assert.Equal(
            (7, 0),
            (bonus.GetItem_NormalValue(EItemAbilityType.CritUp), bonus.GetItem_SetValue(EItemAbilityType.CritUp))
        );
    }

    /// <summary>
    /// The first row shows that the line includes a base: 7 becomes 157. A cooldown bonus of
    /// exactly 50 is shown plainly, while 50.5 is held at 50 with the uncapped sum in red beside
    /// it. Resistance stops at 100 without such a note, and a kind without a line of its own leaves
    /// both texts empty and the tool tip at 0.
    /// </summary>
    [Theory]
    [InlineData(EItemAbilityType.CritDmgUp, 7, "157.0%", "", 66)]
    [InlineData(EItemAbilityType.CoolAcc, 50, "50.0%", "", 67)]
    [InlineData(EItemAbilityType.CoolAcc, 50.5, "50.0%", "[FF0000]50.5%[-]", 67)]
    [InlineData(EItemAbilityType.ResUp, 120, "100%", "", 68)]
    [InlineData(EItemAbilityType.UncontrolTimePer, 3, "3.0%", "", 73)]
    [InlineData(EItemAbilityType.HPMax, 3, "", "", 0)]
    public void A_line_of_values_tells_what_counts(EItemAbilityType kind, float bonus, string value, string added, int toolTip)
    {
        var option = tables.GetOrbPrefixTable(tables.GetOrbPrefixTableList().Rows.First().id)!;
        option.ability = (int)kind;
        option.basic = bonus;
        var orb = new UNetworkOrbData(9, tables.GetOrbAllList()[0].id);
        orb.SetAddItemAbility([option.id, 0, 0]);
        unit.EquipOrb[0] = 9;
        var line = new SceneObject("Line").AddWithBlanks<HeroStatSlot>();
        line.valueLabel = line.Object.Add<Label>();
        line.addValueLabel = line.Object.Add<Label>();
        line.toolTipSender = line.Object.Add<ToolTipSender>();
        line.MakeSlot(kind, new UOrbStatData(unit, new() { [9] = orb }), new UTitleItemStatData(unit, 0));
        Assert.Equal((value, added, toolTip), (line.valueLabel.Text, line.addValueLabel.Text, line.toolTipSender.toolTipID));
    }

    [Fact]
    public void Costumes_in_the_wardrobe_add_a_tenth()
    {
        // The hero takes over the category of the link row, so that the row's costume belongs to
        // this hero.
        var link = tables.GetCostumeLinkTableList()[0];
        tables.GetUnitTable(unit.unitTableID)!.unit_category_ID = link.unit_category_id;
        tables.GetCostumeGradeTable(tables.GetCostumeInfoTable(link.costume_1)!.costume_grade_id)!.add_hp = 50;
        Dictionary<long, UNetworkCostumeData> costumes = new()
        {
            [1] = new(1, link.costume_1, 1, true),
            [2] = new(2, link.costume_1, 0, true),
        };
        unit.EquipCostumeNo = 1;
        // Both costumes share one table row worth 50. The worn one, number 1, counts in full and
        // the other with a tenth: 50 + 5.
        Assert.Equal(55, new UCostumeStatData(unit, costumes).final_Add_HP, 0.01f);
    }

    [Fact]
    public void Power_weighs_everything_together()
    {
        unit.strengthPower = 100;
        unit.defencePower = 40;
        unit.criticalChance = 50;
        unit.unitTableID = 121;
        var player = ULocalPlayer.Instance;
        // The weights are read from the tables, so the expectation follows a change of their data.
        float Weight(EClientGameDataID id) => tables.GetClientDataToFloat(id);
        // A critical chance of 50 percent at 1.5 times the strength adds 75 to the 100. Health and
        // armour join with their weights, and the last factor raises the whole sum, not just the
        // strength. The fraction is cut off by the cast, not rounded.
        var expected =
            (100 + 0.5f * 1.5f * 100 + Weight(EClientGameDataID.Health) * 1000 + Weight(EClientGameDataID.Armor) * 40)
            * (1 + Weight(EClientGameDataID.Bone2Star));
        Assert.Equal((int)expected, player.GetFightingPower(unit));
        Assert.Equal(0, player.GetFightingPower(null));
    }
}
