using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
/// <summary>Skills that heroes use by themselves, and the chain skill.</summary>
public partial class UGameplayInfo
{
    /// <summary>A chain skill is running.</summary>
    public bool isTagChainSkill { get; set; }
    public bool IsActiveChainSkill => isTagChainSkill;
    public bool isChainSkillCamera { get; set; }
    public bool IsTutorialChainSkill { get; set; }
    public ARemotePawn? ActuatorChainSkillPawn { get; set; }
    public int Attack_Chaingauge_Recovery { get; protected set; }
    public int Damage_Chaingauge_Recovery { get; protected set; }
    public float MinAutoReserveTime { get; protected set; }
    public float MaxAutoReserveTime { get; protected set; }
    protected float breakSkillAutoReserveTime { get; set; }

    /// <summary>Empties the deferred deaths and the lists of the automatic choice, when the controller ends.</summary>
    void ClearSkillLists() { }

    public virtual void OnUpdateAutoSkill(ARemoteLeaderPawn? inLeader) { }

    public virtual void UpdateNormalAutoSkill(ARemoteLeaderPawn inLeader) { }

    public virtual void OnPressAutoButton() { }

    public virtual void SetChangeAutoType(EBattleGameAutoType inType, bool isForce = false, bool isNotSave = false) { }

    public void SetChangeAutoButtonImage(EBattleGameAutoType inType) { }

    public bool IsAutoType(EBattleGameAutoType inType) => UClientGameDataUtil.clientData.battleGameAutoType == inType;

    public virtual void StartChainSkill(ARemotePawn inActuator) { }

    public virtual void EndChainSkill(ARemoteLeaderPawn inLeader) { }

    public void StopChainSkill() { }

    public virtual void AddChainSkillDiePawn(APawn inPawn) { }

    public virtual void OnFinishedChainSkillKillPawns() { }

    public virtual void OnStartChainSkillCamera(ARemotePawn inRemote) { }

    public virtual void OnStartChainSkillHiddenCharacter(ARemotePawn inRemote) { }

    public virtual void OnEndChainSkillCamera(float inSmoothMoveSpeed, float inTargetFowardOffset) { }

    public virtual void OnFinishedChainSkillCamera() { }
}
