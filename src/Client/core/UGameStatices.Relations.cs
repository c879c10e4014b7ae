/*
 * Works out how two heroes affect each other, and converts between places of a team, kinds of
 * skills and numbers of skills. For damage, the two battle styles pick a key of the client data,
 * the rate is read from the tables under that key, and the pawns' passive skills then shift it.
 * Questions of relationship come down to the unit row of the first hero and the id of the second.
 * The conversions calculate with the numbers behind the enums, so renumbering a member there
 * changes results here. These methods keep no state between calls.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>How heroes stand to each other, and which hero and skill belong to which place of a team.</summary>
public static partial class UGameStatices
{
    /// <summary>Defence beats attack, attack beats support, support beats defence.</summary>
    public static EClientGameDataID GetAttributeBattleStyleType(EUnitBattleStyleType attacker, EUnitBattleStyleType defender) =>
        attacker == defender || attacker is < 0 or >= EUnitBattleStyleType.Max ? EClientGameDataID.ATTR_Neutral_DamageRate
        : defender == StyleBeatenBy(attacker) ? EClientGameDataID.ATTR_Advantage_DamageRate
        : EClientGameDataID.ATTR_Disadvantage_DamageRate;

    /// <summary>
    /// The arguments stand in the order defence, attack, support, and each is the style that loses
    /// to the one in its place: defence gets Attack, attack gets Support, support gets Defence.
    /// </summary>
    static EUnitBattleStyleType StyleBeatenBy(EUnitBattleStyleType style) =>
        ByStyle(style, EUnitBattleStyleType.Attack, EUnitBattleStyleType.Support, EUnitBattleStyleType.Defence);

    /// <summary>
    /// Picks one of three values by style. Any other style gives the default of T, which for the
    /// rates below is 0 and so leaves them unchanged.
    /// </summary>
    static T? ByStyle<T>(EUnitBattleStyleType style, T defence, T attack, T support) =>
        style switch
        {
            EUnitBattleStyleType.Defence => defence,
            EUnitBattleStyleType.Attack => attack,
            EUnitBattleStyleType.Support => support,
            _ => default,
        };

    /// <summary>
    /// A missing pawn on either side leads to the neutral key, so the styles are compared only when
    /// both are there.
    /// </summary>
    public static EClientGameDataID GetAttributeBattleStyleType(APawn? attacker, APawn? defender) =>
        attacker == null || defender == null
            ? EClientGameDataID.ATTR_Neutral_DamageRate
            : GetAttributeBattleStyleType(attacker.BattleType, defender.BattleType);

    /// <summary>The rate of their styles, and what their passive skills do against the other's style.</summary>
    public static float GetAttributeDamageRate(APawn? attacker, APawn? defender)
    {
        // Without both pawns the rate is a plain 1, and the tables aren't asked.
        if (attacker == null || defender == null)
            return 1;
        var rate = GetAttributeDamageRate(attacker.BattleType, defender.BattleType);
        // The attacker's bonus goes by the defender's style, the defender's reduction further down
        // by the attacker's. Both are added to the rate, not multiplied: a table rate of 1.5 with
        // a bonus of 0.2 and a reduction of 0.1 gives 1.6.
        if (attacker.MyPassiveSkillBuff is { } up)
            rate += ByStyle(
                defender.BattleType,
                up.Percent_AddAgainstDefenceDmgUp,
                up.Percent_AddAgainstAttackDmgUp,
                up.Percent_AddAgainstSupportDmgUp
            );
        if (defender.MyPassiveSkillBuff is { } down)
            rate -= ByStyle(
                attacker.BattleType,
                down.Percent_AddAgainstDefenceDmgDown,
                down.Percent_AddAgainstAttackDmgDown,
                down.Percent_AddAgainstSupportDmgDown
            );
        return rate;
    }

    /// <summary>
    /// A missing pawn matches nothing, not even another missing one.
    /// </summary>
    public static bool IsCompareBattleStyle(APawn? a, APawn? b) => a != null && b != null && a.BattleType == b.BattleType;

    /// <summary>
    /// Two heroes share a realm when their unit rows have the same unit_group; a pawn without a row
    /// shares none.
    /// </summary>
    public static bool IsCompareRealm(APawn? a, APawn? b) =>
        a?.UnitTable is { } first && b?.UnitTable is { } second && first.unit_group == second.unit_group;

    /// <summary>
    /// The rate from the tables alone, without passive skills; the overload for pawns starts from
    /// it.
    /// </summary>
    public static float GetAttributeDamageRate(EUnitBattleStyleType attacker, EUnitBattleStyleType defender) =>
        Tables.GetClientDataToFloat(GetAttributeBattleStyleType(attacker, defender));

    /// <summary>Whether two heroes are related, which gives them a bonus in one team.</summary>
    public static bool IsRelationship(UTable_Unit? a, UTable_Unit? b) => a != null && b != null && a.IsRelationFriendly(b.id);

    /// <summary>
    /// A missing pawn, or one without a unit row, passes null on and counts as unrelated.
    /// </summary>
    public static bool IsRelationship(APawn? a, APawn? b) => IsRelationship(a?.UnitTable, b?.UnitTable);

    public static bool IsRelationship(int unitA, int unitB) =>
        IsRelationship(Tables.GetUnitTable(unitA), Tables.GetUnitTable(unitB));

    /// <summary>
    /// Compares by the heroes' table ids, so two owned units with the same id give the same answer.
    /// </summary>
    public static bool IsRelationship(UNetworkUnitData? a, UNetworkUnitData? b) =>
        a != null && b != null && IsRelationship(a.unitTableID, b.unitTableID);

    public static float GetRelationTagSkillCoolTimeRate(bool isFriendly) =>
        Tables.GetClientDataToFloat(
            isFriendly ? EClientGameDataID.TAG_AddCoolTime_Friendly : EClientGameDataID.TAG_AddCoolTime_None
        );

    public static float GetRelationTagSkillDamageRate(bool isFriendly) =>
        Tables.GetClientDataToFloat(isFriendly ? EClientGameDataID.TAG_AddDamage_Friendly : EClientGameDataID.TAG_AddDamage_None);

    /// <summary>Whether a passive skill keeps its owner from this kind of loss of control. Each of its three abilities has a kind of its own.</summary>
    public static bool IsUncontrolResist(UTable_PassiveSkillAbility skill, EOnceApplyType type)
    {
        // Types that aren't listed become None, which no skill resists.
        var kind = type switch
        {
            EOnceApplyType.Aerial => EPassiveUncontrolResistType.Aerial,
            EOnceApplyType.Down => EPassiveUncontrolResistType.Down,
            EOnceApplyType.Knockback => EPassiveUncontrolResistType.Knockback,
            EOnceApplyType.Stun => EPassiveUncontrolResistType.Stun,
            EOnceApplyType.Pull => EPassiveUncontrolResistType.Pull,
            EOnceApplyType.TimeStop => EPassiveUncontrolResistType.TimeStop,
            _ => EPassiveUncontrolResistType.None,
        };
        // An ability counts only with the resist type of its own number: UncontrolResist2 in
        // ability1 is passed over. The test for None comes first, since a value in the row could
        // otherwise equal None's number.
        return kind != EPassiveUncontrolResistType.None
            && (
                skill.ability1 == EPassiveAbilityType.UncontrolResist1 && Holds(skill.ability1_ivalue1, skill.ability1_ivalue2)
                || skill.ability2 == EPassiveAbilityType.UncontrolResist2 && Holds(skill.ability2_ivalue1, skill.ability2_ivalue2)
                || skill.ability3 == EPassiveAbilityType.UncontrolResist3 && Holds(skill.ability3_ivalue1, skill.ability3_ivalue2)
            );

        // One ability can name two kinds, and either is enough. The values come as floats and are
        // cut to whole numbers before they are compared. Inside this method the name hides the
        // class's Holds for filtered words.
        bool Holds(float a, float b) => (int)a == (int)kind || (int)b == (int)kind;
    }

    /// <summary>
    /// Whether current is a valid index for max entries: with 3 entries 0 to 2 pass, with none
    /// nothing does.
    /// </summary>
    public static bool IsAbleArrayLength(int max, int current) => current >= 0 && current < max;

    /// <summary>The tag hero has one skill, everybody else a main and a sub skill.</summary>
    public static ESkillArrayType ConvertSkillArrayType(ETeamSlotType slot, ESkillEnumType kind) =>
        slot switch
        {
            _ when kind == ESkillEnumType.None => ESkillArrayType.Invalid,
            >= ETeamSlotType.TeamSlot_Leader and <= ETeamSlotType.TeamSlot_Secondary_4 => (ESkillArrayType)(
                2 * (int)slot + (kind == ESkillEnumType.Main ? 0 : 1)
            ),
            ETeamSlotType.TeamSlot_TagForLeader => ESkillArrayType.Tag_Skill,
            _ => ESkillArrayType.Invalid,
        };

    /// <summary>
    /// Even numbers are main skills and odd ones sub skills, as ConvertSkillArrayType lays them
    /// out. The remainder is cast directly, so the way back fits only while Main is 0 and the sub
    /// skill 1.
    /// </summary>
    public static ESkillEnumType ConvertSkillEnumType(ESkillArrayType skill) =>
        skill switch
        {
            ESkillArrayType.Tag_Skill => ESkillEnumType.ChainSkill,
            >= ESkillArrayType.Leader_Skill_Main and < ESkillArrayType.Tag_Skill => (ESkillEnumType)((int)skill % 2),
            _ => ESkillEnumType.None,
        };

    /// <summary>
    /// Halving undoes the doubling in ConvertSkillArrayType: skills 2 and 3 both lead to slot 1.
    /// Tag_Skill is halved too, so its number has to stay in step with that of
    /// TeamSlot_TagForLeader.
    /// </summary>
    public static ETeamSlotType ConvertTeamSlotType(ESkillArrayType skill) =>
        skill is >= ESkillArrayType.Leader_Skill_Main and <= ESkillArrayType.Tag_Skill
            ? (ETeamSlotType)((int)skill / 2)
            : ETeamSlotType.TeamSlot_INVALID;

    /// <summary>The leader and the tag hero take turns.</summary>
    public static ETeamSlotType GetLinkForTeamSlotType(ETeamSlotType slot) =>
        slot switch
        {
            ETeamSlotType.TeamSlot_Leader => ETeamSlotType.TeamSlot_TagForLeader,
            ETeamSlotType.TeamSlot_TagForLeader => ETeamSlotType.TeamSlot_Leader,
            _ => ETeamSlotType.TeamSlot_INVALID,
        };

    /// <summary>The realm of a world map's theme, whatever its difficulty.</summary>
    public static ERealmType GetRealmType(int themeGroup) =>
        themeGroup is >= 10000 and < 60000 && themeGroup % 10000 <= 3 ? (ERealmType)(themeGroup / 10000) : ERealmType.None;

    /// <summary>A scene in which heroes fight; raids of the guild are none of these.</summary>
    public static bool IsInGameScene(ESceneModeType mode) => BattleKind.Of(mode) != null;
}
