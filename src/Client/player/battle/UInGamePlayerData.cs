using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using EStageType = Kestrin.Data.UTable_ThemaGroup.EStageType;

namespace Kestrin.Client;

/// <summary>
/// A stage from its entry to its end, over all its scenes: the party, the clocks, the counters, and what heroes carry from one
/// scene into the next.
/// </summary>
public sealed partial class UInGamePlayerData : Component
{
    const string ObjectName = "_Instance_InGameData",
        HeroesName = "_Root_Local_Remote_System",
        NextScenePage = "NextScenePage";

    /// <summary>Groups of stages without a row of their own: those of the guild raid and the region raid.</summary>
    const int GuildRaid = 300000,
        RegionRaid = 1200000;

    static UInGamePlayerData? current;

    /// <summary>Nothing outside a stage.</summary>
    public static UInGamePlayerData? instance => current.Alive();

    // The stage.
    public bool IsGameplayOver;
    public readonly UNetworkTeamData enterInGameplayPartySet = new();
    public int FirstStageSceneTableID { get; private set; }
    public int CurrPlayingSceneTableID { get; private set; }
    public string currThemaSceneName { get; private set; } = "";
    public EStageType stageModeType { get; private set; }
    public readonly List<int> clearSceneIDs = [];
    public bool IsFirstStageScene => FirstStageSceneTableID == CurrPlayingSceneTableID;

    // Automatic play, as the mode sets it.
    public bool isPlayingAutoMoving = true,
        isAutoReserveSkill,
        isBestFindEnemy;

    // Carried into the next scene; skills by ESkillArrayType, reserved kinds by team slot.
    public bool IsSavingData;
    public float saveHealthRate = 1; // of the leader
    public int chainGauge;
    public bool isCanChainSkill;
    public readonly float[] saveRemainingCoolTime = new float[(int)ESkillArrayType.Max];
    public readonly int[] saveCoolStack = new int[(int)ESkillArrayType.Max];
    public readonly ESkillEnumType[] saveSkillStates = new ESkillEnumType[5];
    public float RemainSkillSlowTime;
    public bool IsOverloadTime;

    // Clocks, in seconds. The battle's own goes with the scaled time of frames.
    public DateTime saveFlowInGameplayTime;
    public readonly List<int> saveFlowInGameplayTimeEachZone = [];
    public DateTime saveFlowInGameRoundPlayTime = Clock.UtcNow;
    public float inGameplayRemainTimeInitValue,
        saveInGameplayRemainTime,
        inGameplayAlarmTime;
    public bool isPlayingAlarm;
    public float playTime; // as reported to the server

    /// <summary>The remaining time at which skills begin to cool down faster.</summary>
    public float inGameplayBurningTime;
    public float BurningTimeCoolTimeSpeed { get; private set; } = 1;
    public bool isBurningTime;

    // Counters of the result screens and achievements.
    public int reviveCount,
        useChainCount,
        breakCount,
        debuffCount;
    public BREAK_RANK breakRank;
    public int Achieve_GuardBreakCount,
        Achieve_DraggableSkillCount;
    public int Achieve_KillMonsterCount,
        Achieve_KillElitMonsterCount,
        Achieve_KillBossMonsterCount;
    public readonly int[] achieve_SkillAbilityCount = new int[(int)ESkillAbilityCategory.Max];
    public readonly UDmgLog dmgInfo = new();
    public bool isChainGaugeFullSoundAready;

    // The festival's waves.
    public int GoandstopRubyMonsterKillCount,
        GoandstopGoldMonsterKillCount;
    public readonly System.Text.StringBuilder goandstopBonusMonsterHistory = new();
    public bool isGoAndStopFirstEnter = true,
        isGetRubyMonster,
        isGetGoldMonster;

    // Their windows, which are loaded once and last as long as the stage.
    public GoAndStop.InGame.WaveStart.MainCtrl? waveStartMainCtrl;
    public GoAndStop.InGame.NextTeamInfo.MainCtrl? nextTeamMainCtrl;
    public GoAndStop.InGame.Fail.MainCtrl? goAndStopFailMainCtrl;
    public GoAndStop.InGame.Confirm.MainCtrl? goAndStopConfirmAndResultMainCtrl;

    /// <summary>Judge the two conditions of a hit, for one hit at a time.</summary>
    public UAbilityConditionSystem conditionSystem_Firset { get; } = new();
    public UAbilityConditionSystem conditionSystem_Second { get; } = new();

    readonly float[] mvpPoints = new float[(int)ETeamSlotType.TeamSlot_Max];

    public static void CreateInGameDatas()
    {
        DestroyInGameDatas();
        var holder = new SceneObject(ObjectName);
        World.KeepOverLoads(holder);
        current = holder.Add<UInGamePlayerData>();
        current.InitMvpPoint();
    }

    public static void DestroyInGameDatas() => World.Destroy(instance?.Object);

    /// <summary>The party enters the stage.</summary>
    public void PostAwake(UNetworkTeamData? party, int stage)
    {
        if (party == null)
            return;
        FirstStageSceneTableID = CurrPlayingSceneTableID = stage;
        currThemaSceneName = Tables.GetStageScene(stage)?.scene_file ?? "";
        stageModeType = KindOf(stage);
        enterInGameplayPartySet.SetUnits(party);
        saveHealthRate = 1;

        AddPool<AHitDataPool>();
        AddPool<ASkillAbilityDataPool>();
        AddPool<AMonsterSpawnPool>();
        DisposeConditions();
        Array.Clear(saveRemainingCoolTime);
        Array.Clear(saveCoolStack);
        Array.Clear(achieve_SkillAbilityCount);
        saveFlowInGameplayTimeEachZone.Clear();

        UGameplayInfo.instance?.StartClock(this);
        useChainCount = breakCount = debuffCount = reviveCount = 0;
        breakRank = BREAK_RANK.None;
    }

    void AddPool<T>()
        where T : BattleSingle<T>, new()
    {
        if (BattleSingle<T>.instance == null)
            Object.Add<T>();
    }

    void DisposeConditions()
    {
        conditionSystem_Firset.Dispose();
        conditionSystem_Second.Dispose();
    }

    /// <summary>The pools, the heroes' systems and the aims stand on or below its object and end with it.</summary>
    public override void OnDestroyed()
    {
        DisposeConditions();
        ForgetAims();
        clearSceneIDs.Clear();
        Component?[] windows = [waveStartMainCtrl, nextTeamMainCtrl, goAndStopFailMainCtrl, goAndStopConfirmAndResultMainCtrl];
        foreach (var window in windows)
            World.Destroy(window.Alive()?.Object.Root);
        if (current == this)
            current = null;
    }

    static EStageType KindOf(int stage) =>
        Tables.GetStageAttributeTable(stage) is { } row
            ? (EStageType)row.stage_type
            : Tables.GetStageGroupTable(stage)?.stage_thema_group_id switch
            {
                GuildRaid => EStageType.RAID,
                RegionRaid => EStageType.RAIDBOSS,
                _ => EStageType.NONE,
            };

    public void StartStageClock()
    {
        if (Tables.GetStageEnterTable(FirstStageSceneTableID) is not { } row)
            return;
        inGameplayRemainTimeInitValue = saveInGameplayRemainTime = row.time_limit / 1000f;
        inGameplayAlarmTime = row.alarm_time / 1000f;
        isPlayingAlarm = false;
    }

    /// <summary>Battles between players have a limit of their own, and near its end skills cool down faster.</summary>
    public void StartVersusClock(float limit)
    {
        inGameplayRemainTimeInitValue = saveInGameplayRemainTime = limit;
        inGameplayBurningTime = limit - Tables.GetClientDataToFloat(EClientGameDataID.PVP_BurningTime_DelayTime) / 1000;
        BurningTimeCoolTimeSpeed = Tables.GetClientDataToFloat(EClientGameDataID.PVP_BurningTime_CoolTimeSpeed);
        isBurningTime = false;
    }

    /// <summary>The festival's next team begins with full time.</summary>
    public void ReSetTime()
    {
        saveFlowInGameplayTimeEachZone.Clear();
        StartStageClock();
    }

    /// <summary>Leaves for the stage's next scene.</summary>
    public void OnChangeNextScene(int nextScene, string nextSceneName)
    {
        SaveInGameplayData();
        CurrPlayingSceneTableID = nextScene;
        currThemaSceneName = nextSceneName;
        UResourceDelegator.UnusedAssets();
        UResourceDelegator.LoadSceneLevel(NextScenePage);
    }

    /// <summary>Notes what the heroes and the HUD of the next scene go on with.</summary>
    public void SaveInGameplayData()
    {
        var battle = UGameplayInfo.instance;
        if (battle?.GetLocalLeaderRemote() is { } leader)
        {
            saveHealthRate = leader.MyActorStat?.Union_HealthRatio ?? 1;
            chainGauge = leader.CurrChainGauge;
            isCanChainSkill = leader.CanChainSkill;
        }
        foreach (var hero in battle?.GetLocalGameplayingRemotes() ?? [])
            if (hero?.MySkillSystemForRemote is { } skills)
                SaveSkills(hero.TeamSlotType, skills);
        if (battle?.gameplayHUD?.SkillSlowTimer() is { } timer)
        {
            RemainSkillSlowTime = timer.currentSlowTime;
            IsOverloadTime = timer.isOverload;
        }
        IsSavingData = true;
        saveFlowInGameplayTimeEachZone.Add(SecondsInZone);
    }

    void SaveSkills(ETeamSlotType slot, USkillSystemRemote skills)
    {
        SaveCoolTime(UGameStatices.ConvertSkillArrayType(slot, ESkillEnumType.Main), skills.MainSkill);
        SaveCoolTime(UGameStatices.ConvertSkillArrayType(slot, ESkillEnumType.Sub), skills.SubSkill);
        saveSkillStates[(int)slot] = skills is { FlowSkillType: EFlowSkillType.Reserved, CurrentActiveSkill: { } reserved }
            ? UGameStatices.ConvertSkillEnumType(reserved.teamSlotSkillType)
            : ESkillEnumType.None;
    }

    void SaveCoolTime(ESkillArrayType position, FSkillDateRemote skill)
    {
        saveRemainingCoolTime[(int)position] = skill.IsValid ? skill.remainingCoolTime : -1;
        saveCoolStack[(int)position] = skill.IsValid ? skill.currentCooltimeStack : 0;
    }

    int SecondsInZone =>
        saveFlowInGameplayTime.Minute * 60 + saveFlowInGameplayTime.Second - saveFlowInGameplayTimeEachZone.Sum();

    /// <summary>Seconds spent in each scene: "30-45-25".</summary>
    public string GetPlayTimeEachZone() => string.Join('-', saveFlowInGameplayTimeEachZone.Append(SecondsInZone));

    /// <summary>
    /// Holds the buffs and values of the hero in this slot. They stand here and not on the hero, so that the next scene's hero goes on
    /// with them.
    /// </summary>
    public SceneObject GetLocalRemoteSystemTrans(ETeamSlotType slot) => Child(Child(Object, HeroesName), slot.ToString());

    public AActiveSkillBuff GetLocalRemoteActiveBuffSystem(ETeamSlotType inType) =>
        GetLocalRemoteSystemTrans(inType).GetOrAdd<AActiveSkillBuff>();

    public APassiveSkillBuff GetLocalRemotePassiveBuffSystem(ETeamSlotType inType) =>
        GetLocalRemoteSystemTrans(inType).GetOrAdd<APassiveSkillBuff>();

    public AInstantBuffSystem GetLocalRemoteInstantBuffSystem(ETeamSlotType inType) =>
        GetLocalRemoteSystemTrans(inType).GetOrAdd<AInstantBuffSystem>();

    public AStatRemote GetLocalRemoteStat(ETeamSlotType inType) => GetLocalRemoteSystemTrans(inType).GetOrAdd<AStatRemote>();

    static SceneObject Child(SceneObject parent, string name) =>
        parent.Children.FirstOrDefault(child => child.Name == name) ?? new(name, parent);

    public void DeleteLocalRemoteSystem() => World.DestroyNow(Object.Children.FirstOrDefault(child => child.Name == HeroesName));

    public void InitMvpPoint() => Array.Clear(mvpPoints);

    public void AddMvpPoint(ETeamSlotType slot, EMvpType kind, float count) =>
        mvpPoints[(int)slot] += Tables.GetClientDataToFloat(EClientGameDataID.MVP_DamagePoint + (int)kind) * count;

    /// <summary>No slot when nobody has earned a point.</summary>
    public ETeamSlotType FindMVPUnitSlotType() =>
        mvpPoints.Max() is var best and > 0 ? (ETeamSlotType)Array.IndexOf(mvpPoints, best) : ETeamSlotType.TeamSlot_INVALID;

    public void CheckMaximumDmg(UDmgLog pawn) => CheckMaximum(pawn, false);

    public void CheckMaximumHeal(UDmgLog pawn) => CheckMaximum(pawn, true);

    void CheckMaximum(UDmgLog pawn, bool isHeal)
    {
        if (!dmgInfo.Compare(pawn, isHeal))
            dmgInfo.Copy(pawn, isHeal);
    }

    /// <summary>Whether enough stars were won for the stage's bonus, or its realm has a buff from the server.</summary>
    public bool IsEnableStageMasterBonus()
    {
        var bonus = Tables.GetPassiveSkillTable(Tables.GetStageEnterTable(FirstStageSceneTableID)?.master_ability ?? 0);
        var condition = Tables.GetPassiveSkillCondition(bonus?.leader_skill_condition ?? 0);
        if (condition == null || !UGameStatices.UseStageClearType(FirstStageSceneTableID))
            return false;
        var player = Player;
        var stars = UGameStatices.GetStageClearRankCount((int)player.playerSceneData.selectStageClearTypeData);
        var realm = UGameStatices.GetRealmType(Tables.GetStageAttributeTable(FirstStageSceneTableID)?.stage_group_id ?? 0);
        return stars >= (int)condition.ivalue1 || realm != ERealmType.None && player.IsBuffNationEnable(realm);
    }
}
