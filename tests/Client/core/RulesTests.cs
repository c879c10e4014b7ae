/*
 * Checks rules of the game kept in UGameStatices: style advantages, resistances, skill slots,
 * realms, defence teams, guild levels and how a hero's grade and name are shown. The constructor
 * loads the real tables and makes them the shared instance, because helpers such as
 * CalculGuildLevel are given no tables of their own. Expected values are fixed numbers or are
 * taken from rows of the same tables.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class RulesTests : WorldTest
{
    static readonly UGameTableManager tables = new(new TableFolder(Checkout.Path("content/tables")));

    public RulesTests()
    {
        Assert.True(tables.LoadFullCSV());
        UGameTableManager.Instance = tables;
    }

    /// <summary>
    /// Attack beats Support and Support beats Defence; the reverse of the first pair is a
    /// disadvantage. Equal styles and the end marker Max count as neutral.
    /// </summary>
    [Theory]
    [InlineData(EUnitBattleStyleType.Attack, EUnitBattleStyleType.Support, EClientGameDataID.ATTR_Advantage_DamageRate)]
    [InlineData(EUnitBattleStyleType.Support, EUnitBattleStyleType.Attack, EClientGameDataID.ATTR_Disadvantage_DamageRate)]
    [InlineData(EUnitBattleStyleType.Support, EUnitBattleStyleType.Defence, EClientGameDataID.ATTR_Advantage_DamageRate)]
    [InlineData(EUnitBattleStyleType.Defence, EUnitBattleStyleType.Defence, EClientGameDataID.ATTR_Neutral_DamageRate)]
    [InlineData(EUnitBattleStyleType.Max, EUnitBattleStyleType.Defence, EClientGameDataID.ATTR_Neutral_DamageRate)]
    public void Styles_beat_each_other_in_a_ring(
        EUnitBattleStyleType attacker,
        EUnitBattleStyleType defender,
        EClientGameDataID expected
    ) => Assert.Equal(expected, UGameStatices.GetAttributeBattleStyleType(attacker, defender));

    [Fact]
    public void Each_ability_of_a_passive_resists_for_itself()
    {
        // Down is expected as not resisted although the second slot names it, and AtkUp is named
        // by neither slot.
        var skill = new UTable_PassiveSkillAbility
        {
            ability1 = EPassiveAbilityType.UncontrolResist1,
            ability1_ivalue1 = (int)EPassiveUncontrolResistType.Stun,
            ability2 = EPassiveAbilityType.UncontrolResist1,
            ability2_ivalue1 = (int)EPassiveUncontrolResistType.Down,
        };
        Assert.Equal(
            (true, false, false),
            (
                UGameStatices.IsUncontrolResist(skill, EOnceApplyType.Stun),
                UGameStatices.IsUncontrolResist(skill, EOnceApplyType.Down),
                UGameStatices.IsUncontrolResist(skill, EOnceApplyType.AtkUp)
            )
        );
    }

    [Fact]
    public void Skills_find_their_place_in_the_team_and_back()
    {
        Assert.Equal(
            ESkillArrayType.Leader_Skill_Sub,
            UGameStatices.ConvertSkillArrayType(ETeamSlotType.TeamSlot_Leader, ESkillEnumType.ChainSkill)
        );
        Assert.Equal(
            ESkillArrayType.Invalid,
            UGameStatices.ConvertSkillArrayType(ETeamSlotType.TeamSlot_TagForLeader, ESkillEnumType.None)
        );
        // Each place is split into its team slot and its kind of skill and joined again, which
        // must give the same place. The loop counts through the enum, so a value added between the
        // two ends is tested as well.
        for (var skill = ESkillArrayType.Leader_Skill_Main; skill <= ESkillArrayType.Tag_Skill; skill++)
            Assert.Equal(
                skill,
                UGameStatices.ConvertSkillArrayType(
                    UGameStatices.ConvertTeamSlotType(skill),
                    UGameStatices.ConvertSkillEnumType(skill)
                )
            );
    }

    /// <summary>
    /// The ten thousands choose the realm, but the rest must fit too: 50003 lies in one while 10004
    /// does not. A number beyond the realms also gives None.
    /// </summary>
    [Theory]
    [InlineData(50003, ERealmType.TragarUnion)]
    [InlineData(10000, ERealmType.Selvas)]
    [InlineData(10004, ERealmType.None)]
    [InlineData(120000, ERealmType.None)]
    public void Themes_lie_in_realms(int theme, ERealmType expected) => Assert.Equal(expected, UGameStatices.GetRealmType(theme));

    /// <summary>
    /// Team 43 is paired with 33 and team 20 with 30. Zero is the answer for a team that has no
    /// defence.
    /// </summary>
    [Theory]
    [InlineData(43, 33)]
    [InlineData(20, 30)]
    [InlineData(26, 0)]
    [InlineData(3, 0)]
    public void Versus_teams_have_a_defence(int team, int defence) =>
        Assert.Equal((eTeamType)defence, UGameStatices.GetPVPDefenseTeamType((eTeamType)team));

    [Fact]
    public void Guilds_rise_until_the_highest_level()
    {
        var levels = tables.GetGuildLevelTableList();
        Assert.Equal((1, 0, 0f), UGameStatices.CalculGuildLevel(0));
        var second = levels[1];
        // Exactly at its upper limit a guild is still on the second level, with a full bar. The
        // experience returned is counted from the start of that level, not from zero.
        var (level, exp, percent) = UGameStatices.CalculGuildLevel(second.guild_exp_max);
        Assert.Equal((2, second.guild_exp_max - second.guild_exp_min, 1f), (level, exp, percent));
        // Past the last row the highest level stays, with experience and bar at zero.
        Assert.Equal((levels.Count, 0, 0f), UGameStatices.CalculGuildLevel(int.MaxValue));
    }

    [Fact]
    public void Stars_and_names_show_how_far_a_hero_has_come()
    {
        var sprite = new SceneObject().Add<Sprite>();
        UGameStatices.SetUnitGradeNormal(5, sprite, GRADE_WIDTH_TYPE.Big);
        // Five big stars of 55 each make a width of 275.
        Assert.Equal((275, true), (sprite.Width, sprite.Object.ActiveSelf));
        var awakened = new SceneObject().Add<Sprite>();
        UGameStatices.SetUnitGrade(4, sprite, 1, awakened, GRADE_WIDTH_TYPE.Big);
        // Half a width is taken from each centre, so this compares left edges: the awakened star
        // must start exactly where the row of normal stars starts.
        Assert.Equal(sprite.Transform.LocalPosition.X - sprite.Width / 2, awakened.Transform.LocalPosition.X - 55 / 2f);
        var label = new SceneObject().Add<Label>();
        // Any hero with the ultimate upgrade will do, so the test does not depend on a fixed id.
        // Such a name is wrapped in a colour code and its closing mark.
        var woken = tables.GetUnitTableList().First(row => row.IsUltimateUp());
        UGameStatices.SetUnitName(woken.id, label);
        Assert.Equal($"[F492FF]{tables.GetGameStringTableText(woken.ui_string)}[-]", label.Text);
        // An id without a row empties the label and hides it, so no earlier name remains in view.
        UGameStatices.SetUnitName(-1, label);
        Assert.Equal(("", false), (label.Text, label.Object.ActiveSelf));
    }
}
