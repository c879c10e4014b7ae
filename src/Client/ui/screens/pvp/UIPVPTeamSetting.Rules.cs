using Kestrin.Data;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UTable_PVPTeamLimit;

namespace Kestrin.Client.Pvp;

/// <summary>The chosen league's rules about who may be in a team.</summary>
public sealed partial class UIPVPTeamSetting
{
    static List<SpecialTeamLimitData> Rules => VersusRules.Of(Tables, Player.selectSpecialPVPTable);

    /// <summary>Under these rules a half-built team may be wrong, so it goes to the server only with the start.</summary>
    static bool IsJudgedAtStart =>
        HasTeamLimitType(LimitType.AllowDuplicateUnit) || HasTeamLimitType(LimitType.SpecificLeaderUnit);

    public static bool HasTeamLimitType(LimitType _type) => Rules.Exists(rule => rule.limitType == _type);

    static LeagueHero? ForRules(UNetworkUnitData? hero) =>
        hero != null && RowOf(hero) is { } row ? new(row, hero.ultimateGrade) : null;

    /// <summary>Tells the player when a rule is broken.</summary>
    /// <param name="_unitData">The hero that is being placed, or at the start the whole team.</param>
    public static bool CheckTeamLimit(IReadOnlyList<UNetworkUnitData?> _unitData, ETeamSlotType _slotType, bool _startCheck)
    {
        var heroes = _unitData.Select(ForRules).ToList();
        var fits = _startCheck
            ? VersusRules.MayStart(Rules, heroes)
            : heroes
                .OfType<LeagueHero>()
                .All(hero => VersusRules.MayJoin(Rules, hero, _slotType == ETeamSlotType.TeamSlot_Leader));
        if (!fits)
            UISystemDialog.ShowSlideMessage(TextKey.PVPTeamInvalidMsg);
        return fits;
    }

    protected override bool IsAbleResistTeam(long inSlotUnitNO, ETeamSlotType inSlotType)
    {
        if (Account.FindUnitData(currentSelectUnitNO) is not { } hero)
            return false;
        var isJoining = currentSelectSlot == ETeamSlotType.TeamSlot_INVALID;
        var isNamedLeader = inSlotType == ETeamSlotType.TeamSlot_Leader && HasTeamLimitType(LimitType.SpecificLeaderUnit);
        if ((isJoining || isNamedLeader) && !CheckTeamLimit([hero], inSlotType, false))
            return false;
        return IsJudgedAtStart || base.IsAbleResistTeam(inSlotUnitNO, inSlotType);
    }

    /// <summary>Leaves only those in the list whom a special league takes. It holds through all sorts.</summary>
    public void UnitListSort()
    {
        var rules = Rules;
        nobodyFits.Object.SetActive(IsSpecial && !Account.unitDatas.Values.Any(IsTaken));
        nobodyFits.Text = SpecialLeague is { } league ? $"{Text(TextKey.VersusNobodyFits)}\n{Text(league.sp_guide_main_id)}" : "";
        if (IsSpecial)
            ScrollUnitManage.ShowOnly(listed => IsTaken(Account.FindUnitData(listed.scrollUnitNO)));

        bool IsTaken(UNetworkUnitData? data) => ForRules(data) is { } hero && VersusRules.IsListed(rules, hero);
    }
}
