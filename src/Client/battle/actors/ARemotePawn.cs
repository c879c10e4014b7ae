using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
/// <summary>A hero in a battle.</summary>
public class ARemotePawn : AAIPawn
{
    UNetworkUnitData? netUnitData;

    public ETeamSlotType TeamSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;
    public USkillSystemRemote? MySkillSystemForRemote { get; private set; }
    public AStatRemote? MyActorStatForRemote { get; private set; }
    public UTagRemoteController? MyTagController { get; private set; }
    public ARemotePawn? LeaderPawn { get; set; }
    public ARemoteLeaderPawn? LeaderPawnForRemote => LeaderPawn as ARemoteLeaderPawn;
    public List<SceneObject> chainCameraEffect { get; } = [];
    public float chainCameraSkipFrame { get; set; }
    public bool isChainSkillCameraSkip { get; set; }
    public bool IsChainSkillToDie { get; protected set; }

    public override UNetworkUnitData? NetUnitData => netUnitData;
    public override (AnimSetType Type, int ID)? UnitSet => (AnimSetType.Character, UnitTableID);
    public override bool IsLocalPlayer => InGameSpawnType == ESpawnActorType.Spawn_LocalRemote;
    public override bool IsRemoteActor => true;
    public override bool IsRemoteTagActor => IsTagRemote;
    public bool IsLeaderRemote => TeamSlotType == ETeamSlotType.TeamSlot_Leader;
    public bool IsSecondaryRemote =>
        TeamSlotType is >= ETeamSlotType.TeamSlot_Secondary_1 and <= ETeamSlotType.TeamSlot_Secondary_4;
    public bool IsTagRemote => TeamSlotType == ETeamSlotType.TeamSlot_TagForLeader;
    public bool IsFriendRemote => netUnitData?.networkType == EUnitNetworkType.Friend;
    public bool IsReserveSkill => false;
    public bool IsDragReserveSkill => false;
    public bool IsEnableReserveSkill => false;

    public void StaticVar(
        UNetworkUnitData inUnitData,
        int inUnitVisualTableID,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamType
    )
    {
        netUnitData = inUnitData;
        UnitTableID = inUnitData.unitTableID;
        UnitVisualTableID = inUnitVisualTableID;
        InGameSpawnType = inSpawnType;
        TeamSlotType = inTeamType;
    }

    public override void PreStart()
    {
        base.PreStart();
        BattleType = (EUnitBattleStyleType)(UnitTable?.battle_type ?? 0);
        var kept = IsLocalPlayer && !IsTagRemote ? UInGamePlayerData.instance : null;
        MyActiveSkillBuff = kept?.GetLocalRemoteActiveBuffSystem(TeamSlotType) ?? Object.Add<AActiveSkillBuff>();
        MyPassiveSkillBuff = kept?.GetLocalRemotePassiveBuffSystem(TeamSlotType) ?? Object.Add<APassiveSkillBuff>();
        MyInstantBuff = kept?.GetLocalRemoteInstantBuffSystem(TeamSlotType) ?? Object.Add<AInstantBuffSystem>();
        MyActorStat = MyActorStatForRemote = kept?.GetLocalRemoteStat(TeamSlotType) ?? Object.Add<AStatRemote>();
        MySkillSystem = MySkillSystemForRemote = new USkillSystemRemote();
        MyTagController = Get<UTagRemoteController>();
        LeaderPawn = UGameplayInfo.instance?.GetRemotePawn(this, ETeamSlotType.TeamSlot_Leader);
    }

    public override void PreStart_InitializeCSV()
    {
        base.PreStart_InitializeCSV();
        IsGhostMode = !IsLeaderRemote;
        MySkillSystem?.InitializeCSV(this);
        MyVuzuAI?.InitializeCSV();
    }

    public override void OnStarted() => Object.SetActive(!IsTagRemote);

    public bool ReserveSkill(ESkillEnumType inType, bool isDragSkill) => false;

    public bool ReserveDragSkill(ESkillEnumType inType, APawn? inResultTarget, Vector3 inResultPosition) => false;

    public void BeginSkillDragging(ESkillEnumType inType) { }

    public void UnReserveSkill(bool isForce) { }

    public ESkillEnumType GetReserveSkillEnumType() => ESkillEnumType.None;

    public static ESkillArrayType AlreadyLocalReserveSkillArrayType() => ESkillArrayType.Invalid;

    public static ESkillArrayType AlreadyMatchReserveSkillArrayType() => ESkillArrayType.Invalid;

    public void ChangeNormalAttackForInstantBuff(int NewAITableID, int NewLevel) { }

    public List<ARemotePawn> GetInstantApplyRemotes(EInstantTarget inType) => [];

    public void ApplySkillSlotToBuff(
        int inApplyType,
        bool inIgnoreType,
        APawn? inInstigator,
        out List<ESkillEnumType> out_SlotTypes
    ) => out_SlotTypes = [];

    public void ApplyDropItemEfficacy(UTable_MonsterDrop inTable) { }

    public void OnChainSkillGameSpeed(float inTime) { }

    public void StartPickingHidden() { }

    public void EndPickingHidden() { }

    public bool IsChainSkillDirector() => false;

    public void OnDieForRemote() { }

    public void OnBuffSystemShutdown() { }

    public virtual void OnCreateRemoteDieFXPrefab() { }
}
