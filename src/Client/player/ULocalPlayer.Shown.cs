using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The account that the hero and team screens show, the player's own or another, and its teams.</summary>
public sealed partial class ULocalPlayer
{
    public EUnitNetworkType currentNetworkType;

    // Teams shown in the team information, by mode.
    public eTeamType selectedTeamInfoType,
        selectedPVPTeamInfoType = eTeamType.PVP,
        selectedSpecialPVPTeamInfoType = eTeamType.PVP_LEAGUE_1;

    // Versus teams being edited.
    public eTeamType currentTeamType = eTeamType.PVP,
        currentDefenseTeamType = eTeamType.PVP_DEFENSE;

    /// <summary>Tactics of the next versus battle, for the log alone.</summary>
    public int selectPVPTacticsIDOnlyLog;

    bool IsOwnShown => currentNetworkType == EUnitNetworkType.Player;
    UNetworkUserData Shown => IsOwnShown ? netPlayerData : netOtherUserData;

    public Dictionary<long, UNetworkUnitData> GetCurrentNetWorkTypeInUnitDatas() => Shown.unitDatas;

    public UNetworkUnitData? GetCurrentNetWorkTypeInUnitData(long unitNo) => Shown.FindUnitData(unitNo);

    public Dictionary<long, UNetworkOrbData> GetCurrentNetWorkTypeInOrbDatas() => Shown.orbDatas;

    public UNetworkOrbData? GetCurrentNetworkTypeInOrbData(long itemNo) => Shown.FindOrbData(itemNo);

    public Dictionary<long, UNetworkCostumeData> GetCurrentNetworkTypeInCostumeDatas() => Shown.costumeDatas;

    public UNetworkCostumeData? GetCurrentNetworkTypeInCostumeData(long costumeNo) => Shown.FindCostumeData(costumeNo);

    public UNetworkTeamData[] GetCurrentNetWorkTypeInTeamDatas() => Shown.stageTeamDatas;

    public UNetworkTeamData GetCurrentNetWorkTypeInTeamData(ETeamArray team) => Shown.GetStageTeamData(team);

    public UNetworkTeamData GetNetPlayerPVPTeamData() => Shown.pvpTeamData[0];

    public ETeamArray GetCurrentNetWorkTypeInStageTeamType() => Shown.currStageTeamType;

    public bool GetCurrentNetWorkTypeRegistTeam(long unitNo) => Shown.IsRegisteredTeam(unitNo);

    public int GetCurrentNetWorkTypeInvenMaxCount() => Shown.unitInvenMaxCount;

    /// <summary>The chosen team; whether that is the versus team always depends on the player's own choice.</summary>
    public UNetworkTeamData GetCurrentNetWorkTypeInTeamData() =>
        netPlayerData.currStageTeamType == ETeamArray.PVP ? GetNetPlayerPVPTeamData() : Shown.CurrStageTeamData;

    // Choose the teams that the team information shows first.
    public void SelectedTeamInfoType() =>
        selectedTeamInfoType =
            !IsOwnShown ? eTeamType.STAGE_1
            : netPlayerData.currStageTeamType == ETeamArray.PVP ? eTeamType.PVP
            : (eTeamType)netPlayerData.currStageTeamType;

    public void SelectedPVPTeamInfoType() => selectedPVPTeamInfoType = IsOwnShown ? netPlayerData.currPVPTeamType : eTeamType.PVP;

    /// <summary>The chosen league's first team, unless one of its teams is chosen already.</summary>
    public void SelectedSpecialPVPTeamInfoType()
    {
        selectedSpecialPVPTeamInfoType = IsOwnShown ? netPlayerData.currSpecialPVPTeamType : eTeamType.PVP_LEAGUE_1;
        if (
            IsOwnShown
            && selectSpecialPVPTable is { } league
            && league.IsSpecialPVP()
            && UNetworkUserData.specialPVPTeamTypeGroup.TryGetValue(league.sp_league_number - 1, out var teams)
            && !teams.Contains(selectedSpecialPVPTeamInfoType)
        )
            selectedSpecialPVPTeamInfoType = teams[0];
    }

    /// <summary>The own team of a versus type; for other types an empty one that belongs to nobody.</summary>
    public UNetworkTeamData GetTeamDataFromType(eTeamType type) =>
        type is >= eTeamType.PVP and <= eTeamType.PVP_LEAGUE_5_3 && netPlayerData.FindTeamData(type) is { } team ? team : new();

    public ETeamSlotType GetCurrTeamDataToTeamSlotType(long unitNo) => netPlayerData.CurrStageTeamData.GetUnitSlot(unitNo);

    /// <summary>Swaps two slots; false when neither is valid. A hero swapped with an invalid slot leaves the team.</summary>
    [Obsolete(Uncalled.SoFar)]
    public bool SawpTeamSlotUnit(ETeamSlotType a, ETeamSlotType b)
    {
        if (!IsSlot(a) && !IsSlot(b))
            return false;
        var team = netPlayerData.CurrStageTeamData;
        (team[a], team[b]) = (team[b], team[a]);
        return true;

        static bool IsSlot(ETeamSlotType slot) => slot is >= 0 and < ETeamSlotType.TeamSlot_Max;
    }

    /// <summary>The team as requests carry it: without empty slots.</summary>
    public static List<_TEAM_INFO> ConvertToServerTeamInfoData(UNetworkTeamData team, eTeamType type)
    {
        var slots = new List<_TEAM_INFO>();
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot < ETeamSlotType.TeamSlot_Max; slot++)
            if (team[slot] is var unitNo and not 0)
                slots.Add(
                    new()
                    {
                        TeamSlot = UNetworkUserData.ServerSlotOf(slot, type),
                        TeamType = (byte)type,
                        UnitNo = unitNo,
                    }
                );
        return slots;
    }

    /// <summary>How many heroes share the most common battle style.</summary>
    public static int GetPVPBattleTypeBuffCount(List<UTable_Unit> units) => MostCommon(units.Select(unit => unit.battle_type));

    /// <summary>How many heroes share the most common realm.</summary>
    public static int GetPVPRealmTypeBuffCount(List<UTable_Unit> units) =>
        MostCommon(units.Select(unit => unit.unit_group).Where(realm => realm != 0));

    static int MostCommon(IEnumerable<int> kinds) =>
        kinds.CountBy(kind => kind).Select(group => group.Value).DefaultIfEmpty().Max();
}
