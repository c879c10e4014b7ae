using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// Progress of achievements and missions: what the server counts, what only the client can count in a battle, and which marks
/// the screens show because a reward is ready.
/// </summary>
public sealed class UAchieveManager
{
    const int AllGuildMissions = 30105;

    /// <summary>Guild raid conditions whose notices are shown once more when the player comes back from a stage.</summary>
    const int SuppressionJoin = 113,
        SuppressionBoost = 116;

    /// <summary>All achievements in the table's order, and those of the region raid among them. Empty before the first load.</summary>
    public readonly List<int> allAchieveIDs = [],
        regionRaidAchieveIDs = [];

    public readonly Dictionary<int, _ACHIEVE_INFO> progressIDToInfo = [];

    /// <summary>Running achievements that the client counts itself.</summary>
    public readonly List<_ACHIEVE_INFO> clientCheckInfos = [];

    public int achieveScore;

    // Rewards are ready in the lobby, the guild, the guide's missions, the events.
    public bool isNoticeLobby,
        isNoticeLobbyGuild,
        isNoticeLobbyGuideMission;
    public int noticeGuideMissionTableId;
    public readonly HashSet<int> noticeEventAchievementSet = [];

    /// <summary>Screens hold messages back while they are busy.</summary>
    public bool isDisableNotice;

    /// <summary>Achievements whose message is still to be shown, in order.</summary>
    public readonly List<int> noticeAchieveIDs = [],
        noticeAchieveEnterStage = [];

    public void Clear()
    {
        allAchieveIDs.Clear();
        regionRaidAchieveIDs.Clear();
        progressIDToInfo.Clear();
        clientCheckInfos.Clear();
        noticeAchieveIDs.Clear();
        achieveScore = 0;
        noticeGuideMissionTableId = 0;
        isNoticeLobby = isNoticeLobbyGuild = isNoticeLobbyGuideMission = isDisableNotice = false;
    }

    /// <summary>Begins anew with the server's list.</summary>
    /// <param name="isGuidedByTutorial">A tutorial about missions is running: their messages are shown too.</param>
    public void Load(List<_ACHIEVE_INFO> list, int score, bool isGuidedByTutorial)
    {
        Clear();
        achieveScore = score;
        foreach (var info in list)
            Merge(info);
        foreach (var info in list)
        {
            if (info.progressType >= (byte)eAchieveType.ACHIEVE_TYPE_CLEAR || RowOf(info) is not { } row)
                continue;
            if (IsReady(info, row))
            {
                Notice(row);
                if (isGuidedByTutorial && row.achieve_group_id == (int)eAchieveGroupType.GUIDE)
                    noticeAchieveIDs.Add(row.id);
            }
            noticeAchieveIDs.AddRange(noticeAchieveEnterStage);
            noticeAchieveEnterStage.Clear();
        }
        foreach (var row in Tables.GetAchieveTableList())
        {
            allAchieveIDs.Add(row.id);
            if (row.achieve_group_id == (int)eAchieveGroupType.DRAGON_RAID)
                regionRaidAchieveIDs.Add(row.id);
        }
    }

    /// <summary>Replaces the progress of the region raid's achievements alone.</summary>
    public void LoadRegionRaid(List<_ACHIEVE_INFO>? list)
    {
        foreach (var id in regionRaidAchieveIDs)
            progressIDToInfo.Remove(id);
        foreach (var info in list ?? [])
            Merge(info);
    }

    /// <summary>Whether only a battle on this device can count a condition of this kind.</summary>
    public static bool IsOnlyClientAchieveType(int conditionType) =>
        (EClientAchieve_ConditionType)conditionType
            is >= EClientAchieve_ConditionType.Guard_Break_Count
                and <= EClientAchieve_ConditionType.Boss_Kill_Count;

    /// <summary>Of two records the one that got further counts.</summary>
    void Merge(_ACHIEVE_INFO info)
    {
        if (!progressIDToInfo.TryGetValue(info.achieveId, out var known) || info.qty > known.qty)
            progressIDToInfo[info.achieveId] = info;
    }

    /// <summary>Lets the client count an achievement while it is running, unless the server does that.</summary>
    internal void UpdateClientCheck(int achieve)
    {
        if (Tables.GetAchieveTable(achieve) is not { server_check: not 1 } row)
            return;
        clientCheckInfos.RemoveAll(known => known.achieveId == achieve);
        if (!progressIDToInfo.TryGetValue(row.id, out var info))
        {
            if (IsOpen(row))
                clientCheckInfos.Add(new _ACHIEVE_INFO { achieveId = row.id });
        }
        else if (info.progressType == (byte)eAchieveType.ACHIEVE_TYPE_PROGRESS)
            clientCheckInfos.Add(info);
    }

    /// <summary>Changes that come with the answers to most requests.</summary>
    public void OnChangeAchieveInfo(List<_ACHIEVE_INFO> changes)
    {
        foreach (var info in changes)
        {
            if (RowOf(info) is not { } row)
                continue;
            progressIDToInfo[info.achieveId] = info;
            // The next battle counts on from this record: a daily goal may have started again.
            UpdateClientCheck(info.achieveId);
            if (info.progressType >= (byte)eAchieveType.ACHIEVE_TYPE_CLEAR || !IsReady(info, row))
                continue;
            noticeAchieveIDs.Add(info.achieveId);
            if (row.achieve_condition_type is SuppressionJoin or SuppressionBoost)
                noticeAchieveEnterStage.Add(info.achieveId);
            Notice(row);
        }
    }

    /// <summary>The missions of the special leagues are kept by their own screen.</summary>
    static UTable_Achieve? RowOf(_ACHIEVE_INFO info)
    {
        var row = Tables.GetAchieveTable(info.achieveId);
        var group = (eAchieveGroupType?)row?.achieve_group_id;
        return group is eAchieveGroupType.SPECIAL_PVP_MISSION or eAchieveGroupType.SPECIAL_PVP_LEAGUE ? null : row;
    }

    /// <summary>The achievement before it is done.</summary>
    bool IsOpen(UTable_Achieve row) => row.precede_achieve_id < 1 || IsCleared(row.precede_achieve_id);

    bool IsReady(_ACHIEVE_INFO info, UTable_Achieve row) => info.qty >= row.achieve_qty && IsOpen(row);

    bool IsCleared(int achieve) =>
        progressIDToInfo.GetValueOrDefault(achieve)?.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;

    void Notice(UTable_Achieve row)
    {
        switch ((eAchieveGroupType)row.achieve_group_id)
        {
            case >= eAchieveGroupType.DAILY and <= eAchieveGroupType.TITLE:
                isNoticeLobby = true;
                break;
            case eAchieveGroupType.EVENT:
                noticeEventAchievementSet.Add(row.id);
                break;
            case eAchieveGroupType.GUILD_DAILY or eAchieveGroupType.GUILD_WEEKEY:
                isNoticeLobbyGuild = true;
                break;
            case eAchieveGroupType.GUIDE:
                isNoticeLobbyGuideMission = true;
                noticeGuideMissionTableId = row.id;
                break;
        }
    }

    public bool IsAllClearGuildMission() => IsCleared(AllGuildMissions);

    // Counts of a battle. What they change is added to the list; true when a goal was reached.
    public bool ClientAchieve_GuardBreakCount(int count, List<_ACHIEVE_INFO> changed) =>
        Count(EClientAchieve_ConditionType.Guard_Break_Count, null, count, changed);

    public bool ClientAchieve_SkillDragCount(int count, List<_ACHIEVE_INFO> changed) =>
        Count(EClientAchieve_ConditionType.Skill_Drag_Count, null, count, changed);

    public bool ClientAchieve_SkillAbilityCount(int abilityCategory, int count, List<_ACHIEVE_INFO> changed) =>
        Count(EClientAchieve_ConditionType.Skill_Count, abilityCategory, count, changed);

    public bool ClientAchieve_NormalKillCount(int stageType, int count, List<_ACHIEVE_INFO> changed) =>
        Count(EClientAchieve_ConditionType.Mon_Kill_Count, stageType, count, changed);

    public bool ClientAchieve_ElitKillCount(int stageType, int count, List<_ACHIEVE_INFO> changed) =>
        Count(EClientAchieve_ConditionType.Elite_Kill_Count, stageType, count, changed);

    public bool ClientAchieve_BossKillCount(int stageType, int count, List<_ACHIEVE_INFO> changed) =>
        Count(EClientAchieve_ConditionType.Boss_Kill_Count, stageType, count, changed);

    bool Count(EClientAchieve_ConditionType condition, int? value, int count, List<_ACHIEVE_INFO> changed)
    {
        if (count < 1)
            return false;
        var reached = false;
        foreach (var info in clientCheckInfos)
        {
            var row = Tables.GetAchieveTable(info.achieveId);
            if (row?.achieve_condition_type != (int)condition || value != null && row.achieve_condition_value != value)
                continue;
            info.qty += count;
            if (info.qty >= row.achieve_qty)
            {
                info.qty = row.achieve_qty;
                info.progressType = (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD;
                reached = true;
            }
            if (info.qty > 0)
                changed.Add(info);
        }
        return reached;
    }
}
