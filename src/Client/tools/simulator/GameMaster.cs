using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Simulator;

/// <summary>
/// The developers' battle simulator: it makes heroes from what its scene says and sends them into a stage or a versus battle, without
/// launcher, login or server. It lasts for the whole run, and the simulated battles read its switches.
/// </summary>
public sealed partial class GameMaster : UStartPackage
{
    public enum EGameModeType
    {
        Adventure,
        PVP,
    }

    /// <summary>How much the label over each monster says.</summary>
    public enum MonsterLabel
    {
        KeysNameAndHealth,
        NameAndHealth,
        Health,
        None,
    }

    static GameMaster? instance;

    public static GameMaster? Instance => instance.Alive();

    public bool isShowDebugGUI,
        isShowDebugGameMenu,
        isShowDebugLogViewMenu,
        isShowDebugBossSkillHUD;
    public MonsterLabel nShowDebugMonsterNameType;
    public EGameModeType gameMode;

    /// <summary>The row of the battle's first scene, and a scene file to load in place of that row's.</summary>
    public int stageTableID;
    public string customSceneName = "";

    /// <summary>A spawn script for that scene, in place of its row's.</summary>
    public string customSpawnScript = "";
    public SceneObject? customBossAnimationPrefab;

    /// <summary>The stage's bonus holds as if all stars were won; a passive skill other than 0 takes its place.</summary>
    public bool isUseMasterBonus;
    public int customMasterBonusID;

    // By team slot.
    public GameMaster_UnitStatus[] startUnitStatus = [],
        pvpPlayerUnitStatus = [],
        pvpMatchUnitStatus = [];

    public PVP_TacticsData localTacticsData = new(),
        matchTacticsData = new();

    /// <summary>A side's passive buffs follow from its heroes; otherwise they are those of its list.</summary>
    public bool isUsingSystemPassiveSkillLocal,
        isUsingSystemPassiveSkillMatch;
    public List<int> localPVPPassiveSkilList = [],
        matchPVPPassiveSkilList = [];

    public static UNetworkTeamData? VersusTeamOf(UNetworkUserData user) => user.GetPVPTeamData(eTeamType.PVP);

    public override void OnCreated()
    {
        if (Instance != null)
        {
            World.Destroy(Object);
            return;
        }
        instance = this;
        ClientConfig.RegistConfig();
        UClientGameDataUtil.LoadClientData();
        Player.currentSceneMode = ESceneModeType.Scene_InGameStage;
        Player.LocalPushMgr.CancelLocalPush();
        var server = AWebClientModule.serverURL.ElementAtOrDefault(ClientConfig.config.serverType) ?? "";
        SettingConfigScript.KestrinConfig = new()
        {
            settings =
            {
                new FSetting
                {
                    serverAddress = server,
                    useLog = true,
                    enableLanguage = true,
                },
            },
        };
        base.OnCreated();
        UStartPackage_Launcher.InitGameSystemSetting();
        Tables.LoadFullCSV();
        DisableSystemUI.DisableNavUI();
    }

    public override void OnStarted()
    {
        if (instance != this)
            return;
        World.KeepOverLoads(Object);
        if (Tables.GetStageScene(stageTableID) is not { } zone)
            return;
        Player.playerSceneData.firstStageSceneTableID = stageTableID;
        if (gameMode == EGameModeType.PVP)
            PrepareVersus();
        else
            PrepareAdventure(zone);
        Player.SetLoadingToNextScene(
            gameMode == EGameModeType.PVP
                ? ESceneModeType.Scene_InGamePVPSimulation
                : ESceneModeType.Scene_InGameAdventureSimulation,
            customSceneName == "" ? zone.scene_file : customSceneName
        );
    }

    void PrepareAdventure(UTable_StageScene zone)
    {
        if (customSpawnScript != "")
            zone.spawn_prefeb = customSpawnScript;
        SetStageMasterBonus();
        CreateOrbData(startUnitStatus, Player.netPlayerData);
        var group = Tables.GetStageGroupTable(Tables.GetStageAttributeTable(stageTableID)?.stage_group_id ?? 0);
        Player.playerSceneData.stageGroupID = group?.stage_thema_group_id ?? 0;
        // No server says how much of a guild raid's boss is left: all of it.
        Player.playerSceneData.ingameStartBossHP = int.MaxValue;
    }

    void PrepareVersus()
    {
        CreatePVPOrbData();
        CreatePVPUnitData();
        Player.selectSpecialPVPTable = new();
        Player.netOtherPVPUserData.userNick = "PVP-허수아비";
    }

    void SetStageMasterBonus()
    {
        if (!isUseMasterBonus || Tables.GetStageEnterTable(stageTableID) is not { } stage)
            return;
        if (Tables.GetPassiveSkillTable(customMasterBonusID) != null)
            stage.master_ability = customMasterBonusID;
        Player.playerSceneData.selectStageClearTypeData |=
            STAGE_CLEAR_TYPE_ORDER.First | STAGE_CLEAR_TYPE_ORDER.Second | STAGE_CLEAR_TYPE_ORDER.Third;
    }

    void CreatePVPOrbData()
    {
        CreateOrbData(pvpPlayerUnitStatus, Player.netPlayerData);
        CreateOrbData(pvpMatchUnitStatus, Player.netOtherPVPUserData);
    }

    /// <summary>Gives the owner the party's orbs, emblems and costumes. Their numbers tell the hero's slot.</summary>
    static void CreateOrbData(GameMaster_UnitStatus[] party, UNetworkUserData owner)
    {
        foreach (var (slot, hero) in party.Index())
        {
            if (hero.unitTableID == 0)
                continue;
            AddGear(hero.orbDatas, hero.equipOrbNo, eOrb.ORB, (slot + 1) * 10000);
            AddGear(hero.emblemDatas, hero.equipEmblemNo, eOrb.ORB_EX, (slot + 1) * 1000);
            if (!GameMaster_UnitPresetDataManager.IsValidCostumeData(hero.unitTableID, hero.unitCostumeID))
                continue;
            hero.unitCostumeNo = (slot + 1) * 1000;
            owner.AddCostumeData(new _COSTUME_INFO { CostumeId = hero.unitCostumeID, CostumeNo = hero.unitCostumeNo });
        }

        void AddGear(GameMaster_OrbData[] items, long[] worn, eOrb kind, int firstNumber)
        {
            foreach (var (place, item) in items.Take(worn.Length).Index())
            {
                if (Tables.GetOrbTable(item.orbTableID) is not { } row)
                    continue;
                var number = firstNumber + row.slot;
                if (worn.Contains(number))
                {
                    Log.Error($"The simulator leaves out the orb {row.id}: its hero wears another one in the slot {row.slot}");
                    continue;
                }
                worn[place] = number;
                owner.orbDatas[number] = UNetworkUserData.CreateOrbData(item.ToInfo(number, kind));
            }
        }
    }

    /// <summary>False, and nobody is made, when a side has no leader.</summary>
    bool CreatePVPUnitData()
    {
        if (!HasLeader(pvpPlayerUnitStatus) || !HasLeader(pvpMatchUnitStatus))
            return false;
        Enlist(pvpPlayerUnitStatus, Player.netPlayerData);
        Enlist(pvpMatchUnitStatus, Player.netOtherPVPUserData);
        return true;

        static void Enlist(GameMaster_UnitStatus[] party, UNetworkUserData owner)
        {
            foreach (var (slot, hero) in party.Take((int)ETeamSlotType.TeamSlot_Max).Index())
                if (hero.unitTableID != 0 && owner.unitDatas.TryAdd(slot + 1, hero.ToUnit(slot + 1)))
                    VersusTeamOf(owner)?.SetUnitNo(slot, slot + 1);
        }
    }

    internal static bool HasLeader(GameMaster_UnitStatus[] party) =>
        party is [var leader, ..] && Tables.GetUnitTable(leader.unitTableID) != null;

    public void SetPVPPassiveBuffList()
    {
        var battle = Player.playerSceneData;
        battle.CollectPVPLocalTeamPassiveAbility(VersusTeamOf(Player.netPlayerData), Player.netPlayerData);
        battle.CollectPVPMatchTeamPassiveAbility(VersusTeamOf(Player.netOtherPVPUserData), Player.netOtherPVPUserData);
        if (!isUsingSystemPassiveSkillLocal)
            Replace(battle.inGamePVPLocalPassiveBuffTableIDs, localPVPPassiveSkilList);
        if (!isUsingSystemPassiveSkillMatch)
            Replace(battle.inGamePVPMatchPassiveBuffTableIDs, matchPVPPassiveSkilList);

        static void Replace(List<int> buffs, List<int> chosen)
        {
            buffs.Clear();
            buffs.AddRange(chosen);
        }
    }

    /// <summary>The button for automatic play, without the stage that players must have cleared for it.</summary>
    internal static EBattleGameAutoType NextAutoType(EBattleGameAutoType now) =>
        now switch
        {
            EBattleGameAutoType.SemiAuto => EBattleGameAutoType.Auto,
            EBattleGameAutoType.Auto => EBattleGameAutoType.SemiAuto,
            _ => EBattleGameAutoType.Manual,
        };
}
