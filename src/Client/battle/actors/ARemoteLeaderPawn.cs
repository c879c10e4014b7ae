using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The hero whom a party follows. It holds the party's health and chain gauge, and shares its enemy and its buffs.</summary>
public sealed partial class ARemoteLeaderPawn : ARemotePawn
{
    AudioClip? beAttackedVoice;

    public override bool IsRemoteLeader => true;
    public override bool IsDeath => base.IsDeath || IsDeathRemotePerson;

    /// <summary>Counts as dead whatever its health.</summary>
    public bool IsDeathRemotePerson { get; set; }

    // The party's values.
    public int Union_HealthPoint { get; set; }
    public int Union_HealthPointMax { get; set; }
    public int Original_Union_HealthPointMax { get; set; }
    public float Union_Defence { get; set; }
    public float Ave_Defence { get; set; }
    public float Union_ResistPercent { get; set; }
    public int GameplayingRemoteCount { get; set; }

    // Where the partners belong.
    public Vector3 followRemotePosition1 { get; set; }
    public Vector3 followRemotePosition2 { get; set; }
    public Vector3 followRemotePosition3 { get; set; }
    public Vector3 followRemotePosition4 { get; set; }

    /// <summary>Seconds until automatic play chooses its next skill, and until it looks for a monster to break.</summary>
    public float RemainingAutoSkill { get; set; }
    public float RemainingAutoBreakSkill { get; set; }

    /// <summary>Marks where an aimed tag hero will strike.</summary>
    public SceneObject? TagUI { get; private set; }

    ARemotePawn[] Partners => Battle?.GetRemoteSecondarys(this) ?? [];
    ARemotePawn? TagHero => Battle?.GetRemotePawn(this, ETeamSlotType.TeamSlot_TagForLeader);

    // --- life ---

    /// <summary>The third phase, when all of the party have read their tables.</summary>
    public void PreStart_LeaderRemote()
    {
        foreach (var hero in Party)
            if (hero is { IsTagRemote: false })
                hero.MyActorStat?.ReflashAllStat(false);
        // Or the leader's own resist would count only once a buff had changed it.
        MyActorStat?.ReflashResistPercent();
        MyActorStatForRemote?.UnionReflashAllStat(true, false);
        TagHero?.MyActorStat?.ReflashAllStat(true);

        ChainGaugeMax =
            TagHero?.MySkillSystemForRemote?.ChainSkill.levelTable?.chain_skill_point
            ?? Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_Gauge_Max);
        if (IsLocalPlayer && UInGamePlayerData.instance is { IsSavingData: true } saved)
            GoOnFrom(saved);
        else
            SetChainGauge(CurrChainGauge, true);

        CreateTagMark();
        beAttackedVoice = Tables.GetSoundFXTable(UnitVisualTable?.beAttackedVoice ?? 0)?.GetAudioClip();
    }

    void GoOnFrom(UInGamePlayerData saved)
    {
        Union_HealthPoint = (int)MathF.Ceiling(saved.saveHealthRate * Union_HealthPointMax);
        SetChainGauge(saved.chainGauge, false);
        if (saved.isCanChainSkill)
            OnLock_ChainGauge();
    }

    void CreateTagMark()
    {
        if (
            TagUI.Lives()
            || UInGameHUDText.instance is not { } root
            || Battle?.gameplayRes.draggable_Tag_MarkUIPrefab is not { } mark
        )
            return;
        TagUI = World.Copy(mark, root.Object);
        UGameStatices.ZeroTransform(TagUI.Transform);
        TagUI.Transform.LocalScale = new Vector3(1, 1, 0);
        TagUI.SetActive(false);
    }

    public override void OnFrame()
    {
        base.OnFrame();
        if (NextEnemy is not { } next)
            return;
        NextEnemy = null;
        SetEnemy(next);
        SetPassSecondaryEnemy(next);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        NextEnemy = null;
        MoveGoalTarget = null;
        TagUI = null;
        ChainGaugeUI = null;
        beAttackedVoice = null;
    }

    public override void PlayBeAttackedVoice()
    {
        // Drawn with the voices off too: an option must not change how a seed's battle goes.
        if (Rng.Int(0, 100) < Battle?.gameplayRes.beAttackedVoiceRandom && UGameStatices.IsPlayVoice())
            UGameStatices.PlayVoice(this, beAttackedVoice);
    }

    // --- its way ---

    public Transform? MoveGoalTarget { get; set; }
    public Vector3 MoveGoalTargetPosition => MoveGoalTarget.Lives() ? MoveGoalTarget.Position : Vector3.Zero;

    /// <summary>The player's leader, and both in a battle between players, walk on only on automatic play.</summary>
    public bool IsCanMoveGoalTarget =>
        MoveGoalTarget.Lives()
        && (
            !IsLocalPlayer && Battle is not { Kind.HasTwoParties: true }
            || UInGamePlayerData.instance is { isPlayingAutoMoving: true }
        );

    public void SetMoveGoalTarget(Transform? inTarget) => MoveGoalTarget = inTarget;

    public Vector3 FollowPositionOf(ETeamSlotType slot) =>
        slot switch
        {
            ETeamSlotType.TeamSlot_Secondary_1 => followRemotePosition1,
            ETeamSlotType.TeamSlot_Secondary_2 => followRemotePosition2,
            ETeamSlotType.TeamSlot_Secondary_3 => followRemotePosition3,
            ETeamSlotType.TeamSlot_Secondary_4 => followRemotePosition4,
            _ => Vector3.Zero,
        };

    // --- the party's enemy ---

    /// <summary>Found when the last one was lost; the party gets it at the end of the leader's frame.</summary>
    public APawn? NextEnemy { get; private set; }

    public override void SetEnemy(APawn? newEnemy)
    {
        base.SetEnemy(newEnemy);
        if (newEnemy == null)
            foreach (var partner in Partners)
                partner.SetPassEnemyNull();
    }

    public override void SetEnemyNull()
    {
        SetEnemy(null);
        if (UInputNavMovement.IsActiveJoystick || MyVuzuAI is not { } ai)
            return;
        if (ai.IsAIState(VuzuAI_Attack) && ai.NextAIState == VuzuAI_Attack)
            ai.NextAIState = VuzuAI_EnemyFollow;
        NextEnemy = ai.FindEnemy();
    }

    /// <summary>Automatic play makes use of a broken guard: the party leaves the nearest enemy for this one.</summary>
    public void StrikeWhileBroken(AMonsterPawn monster)
    {
        if (MayChangeEnemyByItself)
            NextEnemy = monster;
    }

    public void StopStrikingBroken(AMonsterPawn monster)
    {
        if (MayChangeEnemyByItself && GetEnemy() == monster)
            NextEnemy = MyVuzuAI?.FindEnemy();
    }

    bool MayChangeEnemyByItself =>
        !IsDeath && !UInputNavMovement.IsActiveJoystick && UInGamePlayerData.instance is { isAutoReserveSkill: true };

    public void SetPassSecondaryEnemy(APawn? newEnemy)
    {
        foreach (var partner in Partners)
            partner.SetEnemy(newEnemy);
    }

    // --- the party's buffs ---

    public override void OnNotifyAppliedActiveBuff(UActiveBuffBase inBuffData)
    {
        var ability = FSkillAbilityData.GetUseSkillAbilityData(
            inBuffData.SkillAbilityTable,
            inBuffData.instigatorSkillTableID,
            inBuffData.arrayAbilityType
        );
        if (ability != null)
        {
            foreach (var partner in Partners)
                partner.MyActiveSkillBuff?.OnApplyBuff_RemoteSecondary(inBuffData, ability);
            // Only what its own side gives: a tag hero that shared a stun would never end its chain skill.
            if (IsChainSkillRunning && inBuffData.instigator is { } giver && !IsEnemy(giver))
                TagHero?.MyActiveSkillBuff?.OnApplyBuff_RemoteSecondary(inBuffData, ability);
            ability.UnuseSkillAbilityData();
        }
        base.OnNotifyAppliedActiveBuff(inBuffData);
    }

    public override void OnNotifyDeletedActiveBuff(UActiveBuffBase inBuffData)
    {
        if (!inBuffData.IsForcedClear)
            MyActiveSkillBuff?.SetNotifyLagBuff(inBuffData);
        foreach (var partner in Partners)
            partner.MyActiveSkillBuff?.OnDeleteBuff_RemoteSecondary(inBuffData);
        base.OnNotifyDeletedActiveBuff(inBuffData);
    }

    public override void OnPassive_ModifyHP(int inOldHP)
    {
        if (MyPassiveSkillBuff == null)
            return;
        MyPassiveSkillBuff.OnEvent_ModifyHP(inOldHP, out var valuesChanged);
        foreach (var partner in Partners)
        {
            if (partner.MyPassiveSkillBuff is not { } passives)
                continue;
            passives.OnEvent_ModifyHP(inOldHP, out var changed);
            valuesChanged |= changed;
        }
        if (valuesChanged)
            MyActorStatForRemote?.UnionReflashAllStat(false, true);
    }
}
