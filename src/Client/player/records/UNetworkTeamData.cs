using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// The heroes of a team by <see cref="ETeamSlotType"/>, 0 for an empty slot. What is no slot reads as empty and takes nothing.
/// </summary>
public sealed class UNetworkTeamData(eTeamType type = 0)
{
    readonly long[] unitNos = new long[(int)ETeamSlotType.TeamSlot_Max];

    public eTeamType TeamType { get; set; } = type;

    public long this[int slot]
    {
        get => slot >= 0 && slot < unitNos.Length ? unitNos[slot] : 0;
        set
        {
            if (slot >= 0 && slot < unitNos.Length)
                unitNos[slot] = value;
        }
    }

    public long this[ETeamSlotType slot]
    {
        get => this[(int)slot];
        set => this[(int)slot] = value;
    }

    public long GetUnitNo(int slot) => this[slot];

    public long GetUnitNo(ETeamSlotType slot) => this[slot];

    public void SetUnitNo(int slot, long unitNo) => this[slot] = unitNo;

    public void SetUnitNo(ETeamSlotType slot, long unitNo) => this[slot] = unitNo;

    public bool IsValid() => unitNos[0] != 0;

    /// <summary>Unlike <see cref="GetUnitSlot"/>, a team with an empty slot contains the hero 0.</summary>
    public bool Contains(long unitNo) => unitNos.Contains(unitNo);

    public ETeamSlotType GetUnitSlot(long unitNo) =>
        unitNo == 0 ? ETeamSlotType.TeamSlot_INVALID : (ETeamSlotType)Array.IndexOf(unitNos, unitNo);

    /// <summary>A copy.</summary>
    public long[] AllUnitNos => [.. unitNos];

    /// <summary>Table ids by slot; 0 where the account has no such hero.</summary>
    public int[] AllUnitTableIDs(UNetworkUserData user) => [.. unitNos.Select(user.FindUnitToTableID)];

    /// <summary>The player has changed it, and the server hears of that only with the next battle.</summary>
    public bool IsUnsent { get; set; }

    public void ResetUnit()
    {
        Array.Clear(unitNos);
        IsUnsent = false;
    }

    /// <summary>Empties the places of heroes whom the account doesn't have any more.</summary>
    public void DropMissing(UNetworkUserData user)
    {
        for (var slot = 0; slot < unitNos.Length; slot++)
            if (user.FindUnitData(unitNos[slot]) == null)
                unitNos[slot] = 0;
    }

    public void SetData(UNetworkTeamData other)
    {
        TeamType = other.TeamType;
        SetUnits(other);
    }

    public void SetUnits(UNetworkTeamData other) => other.unitNos.CopyTo(unitNos, 0);
}
