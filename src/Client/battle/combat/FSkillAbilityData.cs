/*
 * Copies one of the three column groups of an ability row into a flat pooled record, so that users
 * need not know which group it came from. GetUseSkillAbilityData picks the group, takes a record
 * from ASkillAbilityDataPool, or a new one while there is no pool, and has Fill write the values.
 * What the ability does is kept as text; the Is and As properties find its kind by looking that
 * text up among the member names of seven enums. After UnuseSkillAbilityData the record may be
 * lent to someone else, so it must not be touched again.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>One of the three abilities in a row of active abilities. Who takes one gives it back right after use.</summary>
public sealed class FSkillAbilityData : IPooledRecord
{
    /// <summary>
    /// The shared table row, not a copy; changes for one use belong in the fields of this record.
    /// </summary>
    public UTable_ActiveSkillAbility? abilityTable;
    public EArraySkillAbility arrayAbility;

    /// <summary>0 for a normal attack.</summary>
    public int skillTableID;
    /// <summary>
    /// Never None on a record that GetUseSkillAbilityData returns, as such a slot yields no record
    /// at all.
    /// </summary>
    public ESkillAbilityCategory category;

    /// <summary>What it does: the name of a member of one of the four kinds of damage or the three kinds of buff.</summary>
    public string stringEffectType = "";
    /// <summary>
    /// Taken in order from the five value columns of the chosen slot.
    /// </summary>
    public float iValue1,
        iValue2,
        iValue3,
        iValue4,
        iValue5;
    public int invalidValue,
        limitValue;

    /// <summary>In milliseconds.</summary>
    public float timeValue;
    public bool clear;
    public int buffVisualTableID,
        linkedAbilityTableID;

    /// <summary>Its own chance; below 0 it always takes effect.</summary>
    public float percentValue;
    /// <summary>
    /// The one field that GetUseSkillAbilityData doesn't write, so it relies on the reset in
    /// Dispose.
    /// </summary>
    public bool nonReflection;

    /// <summary>
    /// Each kind is tested by name on its own; nothing here makes them exclude one another, so a
    /// name found in two of the enums would answer to both.
    /// </summary>
    public bool IsAbilityForDefaultDamage => Is<EDamageApplyType>();
    public bool IsAbilityForListDamage => Is<EListDamageType>();
    public bool IsAbilityForConditionDamage => Is<EDamageForConditionApplyType>();
    public bool IsAbilityForConditionDebuffDamage => Is<EDamageForConditionDebuffApplyType>();
    public bool IsImmedForActiveBuff => Is<EImmedApplyType>();
    public bool IsOnceForActiveBuff => Is<EOnceApplyType>();
    public bool IsOverlapForActiveBuff => Is<EOverlapApplyType>();

    /// <summary>
    /// Covers the four kinds of damage. An effect name that is in none of the seven enums is
    /// neither damage nor an active buff.
    /// </summary>
    public bool IsDamageAbility =>
        IsAbilityForDefaultDamage || IsAbilityForListDamage || IsAbilityForConditionDamage || IsAbilityForConditionDebuffDamage;
    public bool IsActiveBuffAbility => IsImmedForActiveBuff || IsOnceForActiveBuff || IsOverlapForActiveBuff;

    // Each of these means something only when the ability is of that kind.
    public EDamageApplyType AbilityForDefaultDamageType => As<EDamageApplyType>();
    public EListDamageType AbilityForListDamageType => As<EListDamageType>();
    public EDamageForConditionApplyType AbilityForConditionDamageType => As<EDamageForConditionApplyType>();
    public EDamageForConditionDebuffApplyType AbilityForConditionDebuffDamageType => As<EDamageForConditionDebuffApplyType>();
    public EImmedApplyType ImmedForActiveBuffType => As<EImmedApplyType>();
    public EOnceApplyType OnceForActiveBuffType => As<EOnceApplyType>();
    public EOverlapApplyType OverlapForActiveBuffType => As<EOverlapApplyType>();

    /// <summary>
    /// The first test is needed: for an effect of another kind the type property falls back to the
    /// enum's 0 value, which could equal the kind asked for.
    /// </summary>
    public bool IsImmediate(EImmedApplyType kind) => IsImmedForActiveBuff && ImmedForActiveBuffType == kind;

    /// <summary>
    /// Guards against the same fallback to the 0 value as IsImmediate does.
    /// </summary>
    public bool IsOnce(EOnceApplyType kind) => IsOnceForActiveBuff && OnceForActiveBuffType == kind;

    /// <summary>
    /// The match is exact, including upper and lower case. The name must not be null, as the
    /// dictionary would throw.
    /// </summary>
    bool Is<T>()
        where T : struct, Enum => Members<T>.ByName.ContainsKey(stringEffectType);

    /// <summary>
    /// Gives the enum's 0 value for a name that it lacks, and not an error, so check with Is first.
    /// </summary>
    T As<T>()
        where T : struct, Enum => Members<T>.ByName.GetValueOrDefault(stringEffectType);

    /// <summary>
    /// A generic static class has its own fields for each T, so every enum gets its own dictionary.
    /// </summary>
    static class Members<T>
        where T : struct, Enum
    {
        /// <summary>
        /// Built once, when the enum is first asked for. Later lookups cost neither reflection nor
        /// parsing, which matters as the properties look up the name on every read.
        /// </summary>
        public static readonly Dictionary<string, T> ByName = Enum.GetNames<T>().ToDictionary(name => name, Enum.Parse<T>);
    }

    /// <summary>Nothing without a row, or where the row has no such ability.</summary>
    public static FSkillAbilityData? GetUseSkillAbilityData(
        UTable_ActiveSkillAbility? row,
        int skillTableID,
        EArraySkillAbility array
    )
    {
        // A missing row and a slot outside the three both end as null here, so one test below
        // covers them.
        var category = array switch
        {
            EArraySkillAbility.EArray_1 => row?.ability1_category,
            EArraySkillAbility.EArray_2 => row?.ability2_category,
            EArraySkillAbility.EArray_3 => row?.ability3_category,
            _ => null,
        };
        // Tested before a record is taken, so the caller has nothing to give back when it gets
        // null.
        if (row == null || category is null or ESkillAbilityCategory.None)
            return null;

        // A record from the pool may still hold numbers from its last use; the assignments below
        // and Fill overwrite them all.
        var ability = ASkillAbilityDataPool.instance?.GetSkillAbilityEntry() ?? new FSkillAbilityData();
        ability.abilityTable = row;
        ability.arrayAbility = array;
        ability.skillTableID = skillTableID;
        ability.category = category.Value;
        if (array == EArraySkillAbility.EArray_1)
            ability.Fill(
                row.ability1,
                [row.ability1_ivalue1, row.ability1_ivalue2, row.ability1_ivalue3, row.ability1_ivalue4, row.ability1_ivalue5],
                row.ability1_invalid,
                row.ability1_time_value,
                row.ability1_limit_value,
                row.ability1_clear,
                row.ability1_buff_visual_id,
                row.ability1_linked_ability,
                row.ability1_percent_value
            );
        else if (array == EArraySkillAbility.EArray_2)
            ability.Fill(
                row.ability2,
                [row.ability2_ivalue1, row.ability2_ivalue2, row.ability2_ivalue3, row.ability2_ivalue4, row.ability2_ivalue5],
                row.ability2_invalid,
                row.ability2_time_value,
                row.ability2_limit_value,
                row.ability2_clear,
                row.ability2_buff_visual_id,
                row.ability2_linked_ability,
                row.ability2_percent_value
            );
        else
            ability.Fill(
                row.ability3,
                [row.ability3_ivalue1, row.ability3_ivalue2, row.ability3_ivalue3, row.ability3_ivalue4, row.ability3_ivalue5],
                row.ability3_invalid,
                row.ability3_time_value,
                row.ability3_limit_value,
                row.ability3_clear,
                row.ability3_buff_visual_id,
                row.ability3_linked_ability,
                row.ability3_percent_value
            );
        // From here the caller owns the record and has to return it with UnuseSkillAbilityData.
        return ability;
    }

    /// <summary>
    /// Expects exactly the five values of one slot, as fewer would throw. A field added to the
    /// record must be set here or reset in Dispose, or it keeps the value of the last user.
    /// </summary>
    void Fill(
        string effect,
        ReadOnlySpan<float> values,
        int invalid,
        float time,
        int limit,
        bool isClear,
        int visual,
        int linked,
        float percent
    )
    {
        stringEffectType = effect;
        iValue1 = values[0];
        iValue2 = values[1];
        iValue3 = values[2];
        iValue4 = values[3];
        iValue5 = values[4];
        invalidValue = invalid;
        timeValue = time;
        limitValue = limit;
        clear = isClear;
        buffVisualTableID = visual;
        linkedAbilityTableID = linked;
        percentValue = percent;
    }

    /// <summary>
    /// Does nothing without a pool. Given back twice, it is ignored only while nobody else has
    /// borrowed it in between.
    /// </summary>
    public void UnuseSkillAbilityData() => ASkillAbilityDataPool.instance?.ReleaseSkillAbilityEntry(this);

    /// <summary>
    /// Called by the pool on release. It leaves the numbers alone, because Fill replaces them
    /// before the next use.
    /// </summary>
    public void Dispose()
    {
        abilityTable = null;
        category = ESkillAbilityCategory.None;
        stringEffectType = "";
        skillTableID = linkedAbilityTableID = 0;
        // Only hits set it; whoever takes the record next must not inherit it.
        nonReflection = false;
    }
}
