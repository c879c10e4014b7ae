using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// How far the account has come in the stages, what is chosen on the world map, and what a battle needs to know of its beginning.
/// </summary>
public sealed partial class UPlayerSceneData
{
    public enum EReturnLobbyType
    {
        Lobby,
        HeroManage,
        Summon,
        World,
        Retry,
        NextStage,
        PVPNormal,
        PVPGuild,
        GuildRaid,
        GuildRaidRetry,
        GoAndStopLobby,
        UnitBook,
        None,
    }

    public enum EStageType
    {
        Secret,
        None,
    }

    /// <summary>The server's ids of the themes.</summary>
    public enum EServerThema
    {
        InfinityTower = 1000,
        Selvas_Normal = 10000,
        Selvas_Hard = 10001,
        Selvas_Hell = 10002,
        Selvas_Nightmare = 10003,
        Myers_Normal = 20000,
        Myers_Hard = 20001,
        Myers_Hell = 20002,
        Myers_Nightmare = 20003,
        Inua_Normal = 30000,
        Inua_Hard = 30001,
        Inua_Hell = 30002,
        Inua_Nightmare = 30003,
        Jin_Normal = 40000,
        Jin_Hard = 40001,
        Jin_Hell = 40002,
        Jin_Nightmare = 40003,
        Tragar_Normal = 50000,
        Tragar_Hard = 50001,
        Tragar_Hell = 50002,
        Tragar_Nightmare = 50003,
        Under_Normal = 60000,
        Under_Hard = 60001,
        Under_Hell = 60002,
        Under_Nightmare = 60003,
        GuildRaid = 300000,
        Titan = 1000000,
        RegionRaid = 1200000,
        GuildDominion = 1510000,
        Max = 1510001,
    }

    /// <summary>A theme or a stage has opened, which the lobby still has to tell.</summary>
    public sealed record MapShowStruct(bool isThema, int stageID);

    /// <summary>The highest cleared stage of every stage group, 0 for none. Groups of adventure stages are themes.</summary>
    public readonly Dictionary<int, int> stageClearStage = [];

    /// <summary>
    /// Where the player goes after a battle. A step of the map that is left for another screen notes here that it is to open again.
    /// </summary>
    public EReturnLobbyType stageReturnType;

    /// <summary>The last battle was of this kind and leads back to the screen where it began.</summary>
    public bool IsReturningTo(STAGE_THEME_GROUP_ID kind) =>
        stageReturnType is EReturnLobbyType.Retry or EReturnLobbyType.NextStage && stageGroupID == (int)kind;

    // Chosen on the world map.
    public EAdventureType adventureType;
    public int selectDifficult,
        selectReverseDifficult;
    public int stageThemaButtonID,
        stageRegionRaidButtonID;
    public int stageGroupID;

    /// <summary>
    /// The stage of the battle. Any but a secret one ends the secret stage that was played before: the way back would lead there.
    /// </summary>
    public int firstStageSceneTableID
    {
        get;
        set
        {
            field = value;
            if (Tables.GetStageAttributeTable(value)?.stage_type == (int)eStageType.Secret)
                return;
            currentSecretStageNO = 0;
            currentSecretStageOpenerNo = 0;
        }
    }

    public int chronicleSceneInfoTableID,
        startChronicleEpisodeTableID;

    // Secret stages: the gauge that opens them, those that are open, and the one being played, which is noted after its stage.
    public int secretStagePoint;
    public readonly List<FSecretMap> secretStageDatas = [];
    public long currentSecretStageNO,
        currentSecretStageOpenerNo;
    public eSecretStageOwnerType currentOwnerType;
    public string currentSecretStageOpenUserName = "";

    /// <summary>Daily, weekly and event stages: open now, and in the next period.</summary>
    public readonly List<OpenWeekStageData> openWeekStageDatas = [],
        nextOpenWeekStageDatas = [];

    /// <summary>The server's day on which the open groups were asked for.</summary>
    public DateTime openWeekStageDay { get; private set; }

    public readonly List<StageEventData> stageEventDatas = [];

    public long regionRaidHighDamageScore;

    // Repeated battles: whether they run, what ends them, and what has happened.
    public bool isAutoPlay;
    public bool isAutoPlayUnitFullCheck,
        isAutoPlayOrbFullCheck,
        isAutoPlayEmblemFullCheck,
        isAutoPlayPopupCheck,
        isAutoPlayMissionFailCheck,
        isAutoPlayUnitLevelMaxCheck,
        isPvPDefeatCheck;
    public bool isFailMission,
        isPopupOpen,
        isUnitLevelMax;

    /// <summary>Stars won in this battle.</summary>
    public STAGE_CLEAR_TYPE_ORDER selectStageClearTypeData;

    // The lobby.
    public bool isRiruVivRunning; // the guide assistant is open
    public bool isLobbyUIHide,
        isLobbyUIShowRun;

    // The hero who shows a skill.
    public int skillPreviewUnitTableID,
        skillPreviewUnitUltimateGrade;
    public int skillPreviewUnitGrade = 1,
        skillPreviewUnitLevel = 1;
    public int skillPreviewMainSkillLevel = 1,
        skillPreviewSubSkillLevel = 1;

    /// <summary>By team slot; -1 for a friend's hero.</summary>
    public readonly int[] ingameStartUnitLevel = new int[(int)ETeamSlotType.TeamSlot_Max];

    /// <summary>When the battle began, by the game's clock: that of the machine jumps in the nights of daylight saving.</summary>
    public DateTime ingameStartDateTime = Clock.UtcNow;
    public int ingameStartBossHP;
    public int ingameStartGuildRaidSuppressionPoint,
        ingameStartGuildIndividualPoint,
        ingameStartGuildPoint;
    public List<int> ingameStartGuildRaidBuffTableIDList = [];
    public string ingameStartGuildRaidGuildName = "";
    public long ingameStartGuildRaidGuildNo;
    public int ingameStartGuildRaidGuildLevel;

    /// <summary>What the stage gives to the heroes of the next battle.</summary>
    public readonly List<UTable_StageAbility> inGameStageAbilitys = [];

    /// <summary>Passive skills for versus teams of one battle style or realm.</summary>
    public readonly List<int> inGamePVPLocalPassiveBuffTableIDs = [],
        inGamePVPMatchPassiveBuffTableIDs = [];

    public readonly List<MapShowStruct> showMapInformation = [];

    /// <summary>Orbs whose mark as new was dismissed.</summary>
    public readonly List<long> orbNewMarkHasNoList = [];
    public int summonHaveItemCount;

    /// <summary>Takes the server's record of cleared stages. Groups that the game doesn't know are left out.</summary>
    public void SetClearStages(Dictionary<int, int> cleared)
    {
        stageClearStage.Clear();
        foreach (var row in Tables.GetStageAttributeTableList())
            stageClearStage[row.stage_group_id] = cleared.GetValueOrDefault(row.stage_group_id);
    }

    public int GetStageClearID(int stageGroup) => stageClearStage.GetValueOrDefault(stageGroup);

    /// <summary>In groups that don't lock their stages every one counts as cleared.</summary>
    public bool IsClearStage(int stage) =>
        Tables.GetStageAttributeTable(stage) is { } row
        && (GetStageClearID(row.stage_group_id) >= stage || Tables.GetStageGroupTable(row.stage_group_id)?.next_check == 0);

    public bool IsNormalStageAllClear(int thema) =>
        Tables.GetThemaGroupTable(thema)?.GetLastStageID() is { } last and not 0 && GetStageClearID(thema) >= last;

    public int GetStageGroupIdByThemaID(int thema) =>
        Tables.GetStageAttributeTable(Tables.GetThemaGroupTable(thema)?.stage_1 ?? 0)?.stage_group_id ?? 0;

    public int GetThemeInLastClearStageID(int thema) => GetStageClearID(thema);

    /// <summary>The stage to play next in a theme: 0 behind the last, -1 when none was cleared yet.</summary>
    public int GetThemeInLastClearNextStageID(int thema, UTable_ThemaGroup row) =>
        GetStageClearID(thema) is var cleared and not 0 ? row.GetThemeInNextStageID(cleared) : -1;

    public int GetFarAwayStage() => stageClearStage.Values.DefaultIfEmpty().Max();

    /// <summary>The last cleared adventure stage of the highest difficulty.</summary>
    public int GetFarAwayWorldMapStage()
    {
        var farthest = 0;
        var grade = 0;
        var thema = 0;
        foreach (var (group, stage) in stageClearStage)
        {
            if (
                stage == 0
                || Tables.GetThemaGroupTable(group)?.GetStageType() != UTable_ThemaGroup.EStageType.ADVENTURE
                || Tables.GetStageEnterTable(stage) is not { } row
            )
                continue;
            if (farthest == 0 || (row.stage_grade, group).CompareTo((grade, thema)) > 0)
            {
                farthest = stage;
                grade = row.stage_grade;
                thema = group;
            }
        }
        return farthest;
    }

    /// <summary>Where the world map points: the farthest stage, or the first of the next region when its theme is done.</summary>
    public int GetNextStageFirstIdFromFarAwayWorldMapStage()
    {
        var farthest = GetFarAwayWorldMapStage();
        var themas = Tables.GetThemaGroupTableList();
        if (themas.Find(row => row.hasStageId(farthest)) is not { } thema)
            return 0;
        if (farthest != thema.GetLastStageID())
            return farthest;
        return themas.Find(row => row.thema_open_groupid == thema.thema_open_groupid + 10000)?.stage_1 ?? farthest;
    }

    /// <summary>The next region's normal theme, in the order in which the story visits them.</summary>
    public EServerThema GetNextThema(EServerThema thema) =>
        thema switch
        {
            EServerThema.Selvas_Normal => EServerThema.Myers_Normal,
            EServerThema.Myers_Normal => EServerThema.Inua_Normal,
            EServerThema.Inua_Normal => EServerThema.Tragar_Normal,
            EServerThema.Tragar_Normal => EServerThema.Jin_Normal,
            EServerThema.Jin_Normal => EServerThema.Under_Normal,
            _ => EServerThema.Max,
        };

    public void SetOpenWeekStageList(List<_DYNAMIC_STAGE> stages)
    {
        Replace(openWeekStageDatas, stages, stage => new(stage));
        openWeekStageDay = Growth.DailyEvents.ServerDay;
    }

    public void SetNextOpenWeekStageList(List<_DYNAMIC_STAGE> stages) =>
        Replace(nextOpenWeekStageDatas, stages, stage => new(stage));

    public void SetWeekStageEventList(List<_STAGE_EVENT> events) => Replace(stageEventDatas, events, info => new(info));

    public void SetSecretStage(List<_SECRET_STAGE_INFO> stages) => Replace(secretStageDatas, stages, stage => new(stage));

    static void Replace<TRecord, T>(List<T> list, List<TRecord> records, Func<TRecord, T> make)
    {
        list.Clear();
        list.AddRange(records.Select(make));
    }

    public void AddSecretStage(_SECRET_STAGE_INFO? info)
    {
        if (info == null)
            return;
        var stage = new FSecretMap(info);
        secretStageDatas.Remove(stage);
        secretStageDatas.Add(stage);
    }

    /// <summary>Notes what a stage opens. To be called before its clear is stored: playing it again opens nothing.</summary>
    public void CheckMapShow(int clearedStage)
    {
        if (Tables.GetStageAttributeTable(clearedStage) is not { } row)
            return;
        if (GetStageClearID(row.stage_group_id) >= clearedStage)
            showMapInformation.Clear();
        else if (row.stage_type == (int)UTable_ThemaGroup.EStageType.ADVENTURE)
            CheckNormalMapShow(clearedStage);
    }

    public void CheckNormalMapShow(int stage)
    {
        if (Tables.GetThemaGroupTableList().Find(row => row.thema_open_stageid == stage) is { } thema)
            showMapInformation.Add(new MapShowStruct(true, thema.id));
    }

    [Obsolete(Uncalled.SoFar)]
    public void CheckIfinityTower(int stage)
    {
        if (Tables.GetStageEnterTable(stage + 1) is { } next)
            showMapInformation.Add(new MapShowStruct(false, next.id));
    }

    [Obsolete(Uncalled.SoFar)]
    public void CheckBossMapShow(int stage)
    {
        var next = Tables.GetStageGroupTableList().Select(row => row.GetNextStageID(stage)).FirstOrDefault(id => id != 0);
        if (next != 0)
            showMapInformation.Add(new MapShowStruct(false, next));
    }

    /// <summary>Ends repeated battles, which kept the screen awake.</summary>
    public void SetDisableAutoPlay()
    {
        if (!isAutoPlay)
            return;
        isAutoPlay = false;
        Device.SleepTimeout = -2;
    }
}
