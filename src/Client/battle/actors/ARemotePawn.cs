using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A hero in a battle. Its party has one pool of health, which the leader holds: what strikes a partner strikes the leader.</summary>
public partial class ARemotePawn : AAIPawn
{
    /// <summary>Seconds for which a hero who has been replaced stays in the scene.</summary>
    const float RetiredLifetime = 30;

    UNetworkUnitData? netUnitData;

    /// <summary>Seconds between two escapes, and since the last one.</summary>
    float escapeCheckTime,
        escapeFlowTime;

    public ETeamSlotType TeamSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;
    public USkillSystemRemote? MySkillSystemForRemote { get; private set; }
    public AStatRemote? MyActorStatForRemote { get; private set; }
    public UTagRemoteController? MyTagController { get; private set; }
    public ARemotePawn? LeaderPawn { get; set; }
    public ARemoteLeaderPawn? LeaderPawnForRemote => LeaderPawn as ARemoteLeaderPawn;

    /// <summary>Below 0 until it has had an enemy; so long its combination begins anew with each attack.</summary>
    public float remainingAtkContinue { get; private set; } = -1;

    /// <summary>A partner backs away from an enemy that comes so near.</summary>
    public float escapeRage { get; private set; }
    public bool isEnableEscape { get; set; }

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

    protected static UGameplayInfo? Battle => UGameplayInfo.instance;
    protected static bool IsChainSkillRunning => Battle is { isTagChainSkill: true };

    /// <summary>The six slots of its side.</summary>
    protected ARemotePawn?[] Party => Battle?.GetRemotes(this) ?? [];

    // --- life ---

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

        // The player's five fighters take their buffs and values from zone to zone.
        var kept = IsLocalPlayer && !IsTagRemote ? UInGamePlayerData.instance : null;
        MyActiveSkillBuff = kept?.GetLocalRemoteActiveBuffSystem(TeamSlotType) ?? Object.Add<AActiveSkillBuff>();
        MyPassiveSkillBuff = kept?.GetLocalRemotePassiveBuffSystem(TeamSlotType) ?? Object.Add<APassiveSkillBuff>();
        MyInstantBuff = kept?.GetLocalRemoteInstantBuffSystem(TeamSlotType) ?? Object.Add<AInstantBuffSystem>();
        MyActorStat = MyActorStatForRemote = kept?.GetLocalRemoteStat(TeamSlotType) ?? Object.Add<AStatRemote>();

        MySkillSystem = MySkillSystemForRemote = new USkillSystemRemote();
        MyTagController = Get<UTagRemoteController>();
        LeaderPawn = Battle?.GetRemotePawn(this, ETeamSlotType.TeamSlot_Leader);
        if (IsSecondaryRemote && Tables.GetRemoteAITable(UnitTableID) is { } row)
        {
            escapeRage = row.escape_range;
            escapeCheckTime = row.escape_delay / 1000f;
            escapeFlowTime = 0;
        }
    }

    public override void PreStart_InitializeCSV()
    {
        base.PreStart_InitializeCSV();
        if (!IsLeaderRemote)
            IsGhostMode = true;
        SettingNormalAttack((int)MathF.Ceiling(ChangedNormalAttack?.ivalue2 ?? 0));
        MySkillSystem?.InitializeCSV(this);
        // The skills are new, and a silence from the last zone found none to lock.
        (OnceBuff(EOnceApplyType.Silence) as UActiveBuffOnce_Silence)?.SetLocked(true);
        MyVuzuAI?.InitializeCSV();
        // Nobody brings a fall or a stun along: the new pawn would walk about and then get up from the ground.
        MyActiveSkillBuff?.EndUncontrol();
    }

    /// <summary>The tag hero waits off the field until it is called.</summary>
    public override void OnStarted()
    {
        if (!IsTagRemote)
            return;
        Get<NavAgent>()?.Enabled = false;
        Get<Collider>()?.IsTrigger = true;
        Object.SetActive(false);
    }

    public override void OnFrame()
    {
        base.OnFrame();
        if (bActivatePickingHidden)
            UpdatePickingHidden();
        if (isEnableEscape)
            return;
        escapeFlowTime += InGameActorDeltaTime;
        isEnableEscape = escapeFlowTime >= escapeCheckTime;
        if (isEnableEscape)
            escapeFlowTime = 0;
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        netUnitData = null;
        MySkillSystemForRemote = null;
        MyActorStatForRemote = null;
        MyTagController = null;
        LeaderPawn = null;
    }

    // --- its enemy ---

    public override void SetEnemy(APawn? newEnemy)
    {
        base.SetEnemy(newEnemy);
        if (newEnemy != null && remainingAtkContinue < 0)
            remainingAtkContinue = Tables.GetClientDataToFloat(EClientGameDataID.GAME_Normal_ContinueAttack) / 1000;
    }

    /// <summary>Its leader has no enemy any more. A partner that is held, posed or busy with a skill stays so.</summary>
    public void SetPassEnemyNull()
    {
        SetEnemy(null);
        if (MyVuzuAI is not { IsAIStop: false, isPlayCinematicMode: false } ai || IsAISkillState || IsAIUncontrolState)
            return;
        if (ai.NextAIState is < EVuzuAIState.VuzuAI_StageOverTargetMove or > EVuzuAIState.VuzuAI_MatchOverIdle)
            ai.NextAIState = EVuzuAIState.VuzuAI_LeaderFollow;
    }

    // --- blows ---

    public override bool IsGod
    {
        get => IsLeaderRemote ? base.IsGod : LeaderPawn?.IsGod == true;
        set
        {
            if (IsLeaderRemote)
                base.IsGod = value;
            else
                LeaderPawn?.IsGod = value;
        }
    }

    public override void OnTakeHitted(FHitData inHitData)
    {
        if (IsLeaderRemote)
            base.OnTakeHitted(inHitData);
        else
            LeaderPawn?.OnTakeHitted(inHitData);
    }

    public override void ApplyReflectDebuff(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        EApplyAbilityResult inResultType
    )
    {
        if (IsLeaderRemote)
            base.ApplyReflectDebuff(inFromPawn, inValueRate, inAbilityData, inResultType);
        else
            LeaderPawn?.ApplyReflectDebuff(inFromPawn, inValueRate, inAbilityData, inResultType);
    }

    /// <summary>Each blow that it lands fills the chain gauge.</summary>
    public override void PostTakeHittedInFrom(FHitResult inHitResult, APawn? inTarget, float inValueRate)
    {
        base.PostTakeHittedInFrom(inHitResult, inTarget, inValueRate);
        LeaderPawnForRemote?.AddChainGauge(Battle?.Attack_Chaingauge_Recovery ?? 0, inValueRate);
    }

    /// <summary>A broken monster takes more. The tag hero strikes harder for a friend instead.</summary>
    public override float GetAbilityFinalRate(float inFinalRate, APawn inDefencePawn)
    {
        if (IsTagRemote)
        {
            var areFriends = UGameStatices.IsRelationship(this, MyTagController?.ActuatorPawn);
            return inFinalRate * UGameStatices.GetRelationTagSkillDamageRate(areFriends);
        }
        return inDefencePawn is AMonsterPawn { MyActiveSkillBuff.IsFullBreakTime: true, StackOverBreakCount: >= 0 } broken
            ? inFinalRate * (broken.LevelMonsterTable.table?.guard_brake_damage ?? 1)
            : inFinalRate;
    }

    // --- drops and effects ---

    /// <summary>As large as its template says.</summary>
    public SceneObject? AttachEffect(SceneObject? template, string bone) =>
        template.Lives()
            ? UGameStatices.SpawnAttachEffect(
                template,
                Object,
                bone,
                Vector3.Zero,
                Quaternion.Identity,
                template.Transform.LocalScale
            )
            : null;

    public void ApplyDropItemEfficacy(UTable_MonsterDrop inTable)
    {
        ShowPickUp(inTable);
        switch (inTable.type)
        {
            case EDropItemEfficacyType.HP_UP:
                SubtractHealthPoint(-inTable.count);
                DrawHealText(inTable.count);
                break;
            case EDropItemEfficacyType.HP_PER:
                SubtractHealthPoint(-(int)((long)(MyActorStat?.Union_HealthPointMax ?? 0) * inTable.count / 100));
                break;
            case EDropItemEfficacyType.Chain_UP:
                LeaderPawnForRemote?.AddChainGauge(inTable.count, 1);
                break;
            case EDropItemEfficacyType.CoolTime_UP:
                foreach (var hero in Fighters())
                foreach (var slot in SkillSlots.Both)
                    if (hero.MySkillSystemForRemote?.GetRemoteSkill(slot) is { IsRemainingCooltime: true })
                        hero.MySkillSystemForRemote.SubtractCooltime(slot, inTable.count / 1000f);
                break;
        }
    }

    void ShowPickUp(UTable_MonsterDrop drop)
    {
        if (!UGameStatices.IsNullString(drop.drain_effect))
            AttachEffect(Templates.Find(drop.drain_effect), drop.drain_effect_bone);
        if (!UGameStatices.IsNullString(drop.drain_effect_sound))
            UGameStatices.Play2DSound(this, UResourceDelegator.LoadResource<AudioClip>(drop.drain_effect_sound));

        // Without a tag hero there is no gauge that the text could name.
        if (drop.type == EDropItemEfficacyType.Chain_UP && LeaderPawnForRemote?.ChainGaugeUI is { IsDisableChainGauge: true })
            return;
        var text = Tables.GetGameStringTableText(drop.ui_string);
        if (text == "" || UInGamePlayerData.instance is not { IsGameplayOver: false } || Battle is not { } battle)
            return;
        var depth = battle.gameplayUIRes.GetDamageFontDepth(DAMAGE_FONT_DEPTH.State);
        UIRootCHAStateText.instance?.AddStateText(HUDText_Target, text, drop.Text_Color, drop.Effect_Color, depth);
    }

    /// <summary>The party without empty slots and without the tag hero, in a list of its own.</summary>
    List<ARemotePawn> Fighters()
    {
        List<ARemotePawn> fighters = [];
        foreach (var hero in Party)
            if (hero is { IsTagRemote: false })
                fighters.Add(hero);
        return fighters;
    }

    // --- death ---

    /// <summary>It has fallen during a chain skill, and dies when that ends.</summary>
    public bool IsChainSkillToDie { get; protected set; }

    public override bool IsDeath => !(IsTagRemote && IsChainSkillRunning) && base.IsDeath && !IsChainSkillToDie;

    /// <summary>The party's health is gone; the battle decides what follows.</summary>
    public override void OnDie()
    {
        if (!IsChainSkillRunning)
        {
            IsChainSkillToDie = false;
            // Out of time, the player may have paid for a revival before the chain skill's end.
            if (IsDeath)
                Battle?.OnInGameScene_DeathLeader();
        }
        else if (!IsChainSkillToDie)
        {
            IsChainSkillToDie = true;
            Battle?.AddChainSkillDiePawn(this);
        }
    }

    public override void OnRevivie()
    {
        base.OnRevivie();
        IsChainSkillToDie = false;
    }

    /// <summary>The battle is lost: it falls.</summary>
    public void OnDieForRemote()
    {
        UnReserveSkill(true);
        if (IsActiveSkill)
            EndSkill(true);
        OnBuffSystemShutdown();
        base.OnDie();
    }

    public void OnBuffSystemShutdown()
    {
        MyActiveSkillBuff?.Shutdown();
        MyPassiveSkillBuff?.Shutdown();
        MyInstantBuff?.Shutdown();
    }

    /// <summary>Where the loser of a battle between players vanishes.</summary>
    public virtual void OnCreateRemoteDieFXPrefab()
    {
        var looks = Battle?.gameplayRes;
        if ((IsLocalPlayer ? looks?.diePVPRemoteAllyFXPrefab : looks?.diePVPRemoteEnemyFXPrefab) is not { } template)
            return;
        var scale = ActorScale * template.Transform.LocalScale * (UnitVisualTable?.attach_scale ?? 1);
        UGameStatices.SpawnEffect(template, ActorPosition, ActorRotation, scale);
    }

    [Obsolete(Uncalled.SoFar)]
    public void OnDeactiveMainPawn()
    {
        SetPassable(EPassableType.BattleOver, true);
        Get<NavAgent>()?.Enabled = false;
        World.Destroy(Object, RetiredLifetime);
    }

    [Obsolete(Uncalled.SoFar)]
    public void OnDeactiveTagFriendPawn()
    {
        DeleteMyHUDText();
        World.Destroy(Object);
    }
}
