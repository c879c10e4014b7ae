/*
 * Lifts one ability out of a UTable_PassiveSkillAbility row, so that its users needn't know which
 * of the numbered columns it came from. SettingData picks the columns by EArrayPassiveAbility,
 * Fill stores them, and the raid bonus is added last, on top of the row's numbers.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>One of the three abilities in a row of passive abilities.</summary>
public sealed class FAbilityData
{
    public UTable_PassiveSkillAbility? table;
    public EArrayPassiveAbility arrayType;
    public EPassiveAbilityType abilityType;
    public float _1iValue,
        _2iValue;
    public int buffVisualTableID;
    public float regionRaidBuffValue;

    /// <param name="inRegionRaidBuffValue">Is added to both values, as long as the first one isn't 0.</param>
    public void SettingData(UTable_PassiveSkillAbility inTable, EArrayPassiveAbility inArray, float inRegionRaidBuffValue = 0)
    {
        table = inTable;
        arrayType = inArray;
        if (inArray == EArrayPassiveAbility.EArray_1)
            Fill(inTable.ability1, inTable.ability1_ivalue1, inTable.ability1_ivalue2, inTable.ability1_buff_visual_id);
        else if (inArray == EArrayPassiveAbility.EArray_2)
            Fill(inTable.ability2, inTable.ability2_ivalue1, inTable.ability2_ivalue2, inTable.ability2_buff_visual_id);
        else if (inArray == EArrayPassiveAbility.EArray_3)
            Fill(inTable.ability3, inTable.ability3_ivalue1, inTable.ability3_ivalue2, inTable.ability3_buff_visual_id);

        if (_1iValue != 0)
            _1iValue += inRegionRaidBuffValue;
        // Asks for the first value again, now with its bonus; whether the second is 0 plays no
        // part. With a bonus of 5, values of 10 and 0 become 15 and 5, while 0 and 20 stay as they
        // are.
        if (_1iValue != 0)
            _2iValue += inRegionRaidBuffValue;
    }

    void Fill(EPassiveAbilityType kind, float first, float second, int visual)
    {
        abilityType = kind;
        _1iValue = first;
        _2iValue = second;
        buffVisualTableID = visual;
    }

    public void Clear()
    {
        table = null;
        buffVisualTableID = 0;
        abilityType = default;
    }

    public void Dispose() => Clear();
}
