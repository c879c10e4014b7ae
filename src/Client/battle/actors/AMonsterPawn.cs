using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
/// <summary>A monster in a battle.</summary>
public class AMonsterPawn : AAIPawn
{
    public sealed class ULevelMonsterTable
    {
        public UTable_Monster? table;
        public UTable_MonsterSkill? normalAttackTable;
    }

    public int monsterTableID { get; private set; }
    public ULevelMonsterTable LevelMonsterTable { get; } = new();
    public int spawnUniqueKey { get; set; } = -1;
    public int spawnCountKey { get; set; }
    public int triggerUniqueKey { get; set; }
    public bool IsChainSkillToDie { get; protected set; }
    public bool IsCheckDeathAct { get; set; }
    public bool IsBreakSpotState { get; protected set; }
    public bool IsSpotNCState { get; protected set; }
    public bool IsCancelSpot { get; protected set; }
    public int GuardStackMaxPoint { get; protected set; }
    public int CurrentGuardStackPoint { get; set; }
    public int StackOverBreakCount { get; set; }
    public UIMonsterStatusBar? MonsterStatusBar { get; protected set; }

    public override (AnimSetType Type, int ID)? UnitSet => (AnimSetType.Monster, UnitTableID);
    public override bool IsMonsterActor => true;
    public AIController? Patterns => (MyVuzuAI as UVuzuAI_Monster)?.aiCtrl;
    public EMonsterGradeType MonsterGradeType => LevelMonsterTable.table?.monster_grade ?? EMonsterGradeType.Normal;
    public bool IsBossMonster => MonsterGradeType is EMonsterGradeType.Boss or EMonsterGradeType.Gigantes;
    public bool IsGigantesMonster => MonsterGradeType == EMonsterGradeType.Gigantes;
    public bool IsEliteMonster => MonsterGradeType == EMonsterGradeType.Elite;
    public bool IsGimmickMonster => MonsterGradeType == EMonsterGradeType.Gimmick;

    /// <summary>The row is read here already: the pawn's first phase asks whether it is a boss.</summary>
    public void StaticVar(int inUnitTableID, int inLvMobTalbeID, ESpawnActorType inSpawnType)
    {
        UnitTableID = inUnitTableID;
        monsterTableID = inLvMobTalbeID;
        InGameSpawnType = inSpawnType;
        LevelMonsterTable.table = Tables.GetMonsterTable(monsterTableID);
    }

    public override void PreStart()
    {
        base.PreStart();
        MyActorStat = Object.Add<AStatMonster>();
        MyActiveSkillBuff = Object.Add<AActiveSkillBuff>();
        MyPassiveSkillBuff = Object.Add<APassiveSkillBuff>();
        MyInstantBuff = Object.Add<AInstantBuffSystem>();
        MySkillSystem = new USkillSystemMonster();
    }

    public override void PreStart_InitializeCSV()
    {
        base.PreStart_InitializeCSV();
        spawnUniqueKey = 0;
        MyActorStat?.ReflashAllStat(true);
        MySkillSystem?.InitializeCSV(this);
        MyVuzuAI?.InitializeCSV();
    }

    public override void OnDie()
    {
        base.OnDie();
        UGameplayInfo.instance?.DeleteMonsterList(this);
        ASpawnKismet.instance?.OnDeadMonster(spawnUniqueKey);
        AMonsterSpawnPool.instance?.OnReleaseMonsterPawn(this);
    }

    public void SpawnDropItem(int inDropItemTableID, float ProbPercent) { }

    public void MonsterBattlePowerReset() { }

    public virtual void SetPreSkillSpot(bool isActive) { }

    public void SetSkillSpot(bool isActive, float inTime) { }

    public void StartSpotNC(float inTime) { }

    public void EndSpotNC() { }

    public void SetSkillSpotData(ETeamSlotType inSlotType, ESkillEnumType inSkillType) { }

    public void SetCancelSpot(bool isActive) { }

    public void SetSkillImmune(bool isActive, ERimColorPriority inRimType) { }

    public void CheckResistWeakBreak(APawn? inInstigator, bool isSkillResist) { }

    public virtual void GuardStackCounting(int inCancelCount, APawn? inFromPawn, int inSkillTableID) { }

    public virtual void StartBreak() { }

    public virtual void EndBreak() { }

    public virtual void StartWeakBreak(APawn? inInstigator, int inSubtractBreakPoint) { }

    public virtual void EndWeakBreak() { }
}
