/*
 * Reads a title's table row once, at construction, and spreads its five bonuses over two parallel
 * arrays, where the same index gives a bonus's kind and its amount.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>A title that a hero can wear, with its five bonuses.</summary>
public sealed class UNetworkTitleData
{
    public readonly int titleTableID;
    public long useUnitNo; // the wearer, 0 for none
    public readonly EItemAbilityType[] itemAbilityTypes = new EItemAbilityType[5];
    public readonly float[] itemAbillityAmount = new float[5];

    public UNetworkTitleData(int titleTableID)
    {
        this.titleTableID = titleTableID;
        // With an unknown id the object still keeps that id, and both arrays stay at five zeroed
        // entries.
        if (Tables.GetUnitTitletable(titleTableID) is not { } row)
            return;
        ReadOnlySpan<(int Kind, float Amount)> bonuses =
        [
            (row.ability_1, row.ability_1_value),
            (row.ability_2, row.ability_2_value),
            (row.ability_3, row.ability_3_value),
            (row.ability_4, row.ability_4_value),
            (row.ability_5, row.ability_5_value),
        ];
        // Runs by the number of pairs listed above, so that list mustn't outgrow the two arrays of
        // five.
        for (var i = 0; i < bonuses.Length; i++)
        {
            itemAbilityTypes[i] = (EItemAbilityType)bonuses[i].Kind;
            itemAbillityAmount[i] = bonuses[i].Amount;
        }
    }
}
