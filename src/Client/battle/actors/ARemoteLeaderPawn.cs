using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
/// <summary>The hero whom a party follows. It holds the party's health and its chain gauge.</summary>
public sealed class ARemoteLeaderPawn : ARemotePawn
{
    public override bool IsRemoteLeader => true;

    public int Union_HealthPoint { get; set; }
    public int Union_HealthPointMax { get; set; }
    public int Original_Union_HealthPointMax { get; set; }
    public float Union_Defence { get; set; }
    public float Ave_Defence { get; set; }
    public float Union_ResistPercent { get; set; }
    public int GameplayingRemoteCount { get; set; }

    public Vector3 followRemotePosition1 { get; set; }
    public Vector3 followRemotePosition2 { get; set; }
    public Vector3 followRemotePosition3 { get; set; }
    public Vector3 followRemotePosition4 { get; set; }
    public Transform? MoveGoalTarget { get; set; }

    public ETeamSlotType chainSkillActuatorSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;
    public SceneObject? TagUI { get; private set; }
    public UIChainGauge? ChainGaugeUI { get; set; }
    public int ChainGaugeMax { get; private set; }
    public int CurrChainGauge { get; set; }
    public float ChainGaugeRatio => 0;
    public bool CanChainSkill { get; set; }
    public bool IsEnableChainSkill => false;
    public float RemainingAutoSkill { get; set; }
    public float RemainingAutoBreakSkill { get; set; }

    public void PreStart_LeaderRemote()
    {
        foreach (var hero in UGameplayInfo.instance?.GetRemotes(this) ?? [])
            hero?.MyActorStat?.ReflashAllStat(hero.IsTagRemote);
        MyActorStatForRemote?.UnionReflashAllStat(true, false);
    }

    public void SetMoveGoalTarget(Transform? inTarget) => MoveGoalTarget = inTarget;

    public void SetChainGauge(int inPoint, bool bForce) { }

    public void AddChainGauge(int inAdd, float inValueRate) { }

    public void OnLock_ChainGauge() { }

    public void OnInactive_ChainGauge() { }

    public bool TryPlayChainSkill(ARemotePawn inActuator) => false;

    public void OnFinishedChainSkill() { }
}
