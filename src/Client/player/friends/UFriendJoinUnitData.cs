/*
 * Remembers one borrowed hero together with the team slot it fills; setting replaces the whole
 * record, clearing writes the unset values back through the same method, and the queries only read
 * it.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>A friend's hero who was put into a stage team.</summary>
public sealed class UFriendJoinUnitData
{
    ETeamArray teamType = ETeamArray.INVALID;
    ETeamSlotType slotType = ETeamSlotType.TeamSlot_INVALID;

    public long friendUserNo { get; private set; }
    public long friendUnitNo { get; private set; }
    public bool isExperienceFriend { get; private set; }

    public void SetFollowUnitInfo(ETeamArray team, ETeamSlotType slot, long userNo, long unitNo, bool isExperience)
    {
        teamType = team;
        slotType = slot;
        friendUserNo = userNo;
        friendUnitNo = unitNo;
        isExperienceFriend = isExperience;
    }

    public void ClearFollowInfo() => SetFollowUnitInfo(ETeamArray.INVALID, ETeamSlotType.TeamSlot_INVALID, 0, 0, false);

    /// <summary>The built-in friend has no account.</summary>
    public bool IsValid() => friendUnitNo > 0 && (isExperienceFriend || friendUserNo > 0);

    /// <summary>
    /// Compares the place alone and doesn't ask IsValid, so a cleared record answers true for the
    /// pair of INVALID values.
    /// </summary>
    public bool IsFollowFriendSlot(ETeamArray team, ETeamSlotType slot) => team == teamType && slot == slotType;
}
