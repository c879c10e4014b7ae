using Kestrin.Data;
using static Kestrin.Data.eTeamType;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The teams of every mode, and which of a mode's teams is chosen.</summary>
public partial class UNetworkUserData
{
    public readonly UNetworkTeamData[] stageTeamDatas = NewTeams(STAGE_1, STAGE_2, STAGE_3, STAGE_4, STAGE_5, STAGE_6);
    public readonly UNetworkTeamData[] raidTeamDatas = NewTeams(RAID_1, RAID_2);
    public readonly UNetworkTeamData[] pvpTeamData = NewTeams(PVP, PVP_2, PVP_3);
    public readonly UNetworkTeamData pvpDefenseTeamData = new(PVP_DEFENSE);
    public readonly UNetworkTeamData[] specialPVPTeamData = NewTeams(specialPVPTeamTypes);
    public readonly UNetworkTeamData[] specialPVPDefenseTeamDatas = NewTeams(
        PVP_DEFENSE_LEAGUE_1,
        PVP_DEFENSE_LEAGUE_2,
        PVP_DEFENSE_LEAGUE_3,
        PVP_DEFENSE_LEAGUE_4,
        PVP_DEFENSE_LEAGUE_5
    );
    public readonly UNetworkTeamData regionRaidTeamData = new(DRAGON_RAID_1);
    public readonly UNetworkTeamData[] guildDominionTeamData = NewTeams(
        GUILD_DOMINATION_TEAM_1,
        GUILD_DOMINATION_TEAM_2,
        GUILD_DOMINATION_TEAM_3,
        GUILD_DOMINATION_TEAM_4,
        GUILD_DOMINATION_TEAM_5,
        GUILD_DOMINATION_TEAM_6
    );

    public ETeamArray currStageTeamType;
    public eTeamType currPVPTeamType = PVP;
    public eTeamType currSpecialPVPTeamType = PVP_LEAGUE_1;
    public int currGuildDominionTeamArray;

    public readonly _PVP_STRATEGY pvpTeamStrategy = new(),
        pvpDefenseTeamStrategy = new();

    /// <summary>The first teams of the five special leagues, then their second and third ones.</summary>
    public static readonly eTeamType[] specialPVPTeamTypes =
    [
        PVP_LEAGUE_1,
        PVP_LEAGUE_2,
        PVP_LEAGUE_3,
        PVP_LEAGUE_4,
        PVP_LEAGUE_5,
        PVP_LEAGUE_1_2,
        PVP_LEAGUE_2_2,
        PVP_LEAGUE_3_2,
        PVP_LEAGUE_4_2,
        PVP_LEAGUE_5_2,
        PVP_LEAGUE_1_3,
        PVP_LEAGUE_2_3,
        PVP_LEAGUE_3_3,
        PVP_LEAGUE_4_3,
        PVP_LEAGUE_5_3,
    ];

    /// <summary>The three teams of each special league, by the league's number less 1.</summary>
    public static readonly Dictionary<int, List<eTeamType>> specialPVPTeamTypeGroup = Enumerable
        .Range(0, 5)
        .ToDictionary(
            league => league,
            league => new List<eTeamType>
            {
                specialPVPTeamTypes[league],
                specialPVPTeamTypes[league + 5],
                specialPVPTeamTypes[league + 10],
            }
        );

    public UNetworkTeamData CurrStageTeamData => GetStageTeamData(currStageTeamType);
    public UNetworkTeamData? CurrPVPTeamData => GetPVPTeamData(currPVPTeamType);
    public UNetworkTeamData CurrSpecialPVPTeamData => GetSpecialPVPTeam(currSpecialPVPTeamType);
    public UNetworkTeamData CurrGuildDominionTeamData => guildDominionTeamData[currGuildDominionTeamArray];

    /// <summary>The chosen territory-war team by its type.</summary>
    public eTeamType CurrGuildDominionTeamType
    {
        get => GUILD_DOMINATION_TEAM_1 + (byte)currGuildDominionTeamArray;
        set => currGuildDominionTeamArray = value - GUILD_DOMINATION_TEAM_1;
    }

    static UNetworkTeamData[] NewTeams(params eTeamType[] types) => [.. types.Select(type => new UNetworkTeamData(type))];

    IEnumerable<UNetworkTeamData> AllTeams =>
        [
            .. stageTeamDatas,
            .. raidTeamDatas,
            .. pvpTeamData,
            pvpDefenseTeamData,
            .. specialPVPTeamData,
            .. specialPVPDefenseTeamDatas,
            regionRaidTeamData,
            .. guildDominionTeamData,
        ];

    public UNetworkTeamData? FindTeamData(eTeamType type) => AllTeams.FirstOrDefault(team => team.TeamType == type);

    /// <summary>The versus team stands behind the stage teams.</summary>
    public UNetworkTeamData GetStageTeamData(ETeamArray team) =>
        team == ETeamArray.PVP ? pvpTeamData[0] : stageTeamDatas[(int)team];

    public UNetworkTeamData? GetPVPTeamData(eTeamType type) => Array.Find(pvpTeamData, team => team.TeamType == type);

    /// <summary>The first one for types that are no special league's.</summary>
    public UNetworkTeamData GetSpecialPVPTeam(eTeamType type) =>
        GetSpecialPVPTeam(Math.Max(0, Array.IndexOf(specialPVPTeamTypes, type)));

    public UNetworkTeamData GetSpecialPVPTeam(int index) => specialPVPTeamData[index];

    public UNetworkTeamData GetSpecialPVPDefenseTeam(eTeamType type) => GetSpecialPVPDefenseTeam(type - PVP_DEFENSE_LEAGUE_1);

    public UNetworkTeamData GetSpecialPVPDefenseTeam(int index) => specialPVPDefenseTeamDatas[index];

    public UNetworkTeamData GetGuildDominionTeamData(eTeamType type) => GetGuildDominionTeamData(type - GUILD_DOMINATION_TEAM_1);

    public UNetworkTeamData GetGuildDominionTeamData(int index) => guildDominionTeamData[index];

    /// <summary>A new season begins without teams.</summary>
    public void InitSpecialTeam() => Empty([.. specialPVPTeamData, .. specialPVPDefenseTeamDatas]);

    /// <summary>The special leagues' teams are of the season that was running then, by the server's clock.</summary>
    public DateTime specialTeamsSince;

    /// <summary>Dissolves the special leagues' teams of an earlier season, as the server does.</summary>
    /// <param name="season">When the season that is running now began.</param>
    public void EndSpecialTeams(DateTime season)
    {
        if (specialTeamsSince >= season)
            return;
        InitSpecialTeam();
        specialTeamsSince = season;
    }

    public void InitGuildDominionTeamDatas() => Empty(guildDominionTeamData);

    static void Empty(UNetworkTeamData[] teams)
    {
        foreach (var team in teams)
            team.ResetUnit();
    }

    public void UpdateTeamInfoForced(ETeamArray index, UNetworkTeamData team) => stageTeamDatas[(int)index].SetUnits(team);

    /// <summary>Slots that the list doesn't name keep their heroes, and so does a team of whose change the server doesn't know.</summary>
    public void SetUserTeamSetting(List<_TEAM_INFO> teams)
    {
        foreach (var info in teams)
            if (FindTeamData((eTeamType)info.TeamType) is { IsUnsent: false } team)
                team.SetUnitNo(SlotOf(info), info.UnitNo);
    }

    /// <summary>The server counts the tag hero behind two partners; only in the region raid there are more.</summary>
    static int SlotOf(_TEAM_INFO info) =>
        info.TeamSlot == (byte)eTeamSlot.TAG_LEADER && info.TeamType != (byte)DRAGON_RAID_1
            ? (int)ETeamSlotType.TeamSlot_TagForLeader
            : info.TeamSlot;

    public static byte ServerSlotOf(ETeamSlotType slot, eTeamType type) =>
        slot == ETeamSlotType.TeamSlot_TagForLeader && type != DRAGON_RAID_1 ? (byte)eTeamSlot.TAG_LEADER : (byte)slot;

    /// <summary>
    /// Guild raid teams and the defence teams of special leagues don't bind a hero: a consumed hero just drops out of them.
    /// </summary>
    IEnumerable<UNetworkTeamData> LooseTeams => [.. raidTeamDatas, .. specialPVPDefenseTeamDatas];

    public bool IsRegisteredTeam(long unitNo) => AllTeams.Except(LooseTeams).Any(team => team.Contains(unitNo));

    public bool IsRegisteredGuildDominionTeam(long unitNo) => guildDominionTeamData.Any(team => team.Contains(unitNo));

    /// <summary>The tactics of all versus teams, as the server keeps them; nothing before the versus data has come.</summary>
    public List<_PVP_STRATEGY>? savedTactics;

    /// <summary>The next versus battle is fought by this team's tactics.</summary>
    public void UseSavedTactics(eTeamType team) =>
        SetPVPUserTeamStrategyInfo((byte)team, savedTactics?.Find(saved => saved.StrategyId == (byte)team)?.StrategyInfo ?? "");

    public void SetPVPUserTeamStrategyInfo(_PVP_STRATEGY strategy) =>
        SetPVPUserTeamStrategyInfo(strategy.StrategyId, strategy.StrategyInfo);

    public void SetPVPUserTeamStrategyInfo(byte id, string info)
    {
        pvpTeamStrategy.StrategyId = id;
        pvpTeamStrategy.StrategyInfo = info;
    }

    public void SetPVPDefenseTeamStrategyInfo(_PVP_STRATEGY strategy)
    {
        pvpDefenseTeamStrategy.StrategyId = strategy.StrategyId;
        pvpDefenseTeamStrategy.StrategyInfo = strategy.StrategyInfo;
    }
}
