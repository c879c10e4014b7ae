using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// One who fights: a hero of either side or a monster. It ties a unit's rows to the components that fight with it, and answers what
/// all others ask of a unit. Who builds one says who it is, and then sends the two phases of <see cref="AActor"/>.
/// </summary>
public partial class APawn : AAnimActor
{
    const float ShadowHeight = 0.02f;

    SceneObject? myBaseEffect;

    // --- who it is ---

    public int UnitTableID { get; set; }

    /// <summary>Differs from the unit in a costume; 0 stands for the unit's own look.</summary>
    public int UnitVisualTableID { get; set; }
    public UTable_Unit? UnitTable { get; private set; }
    public UTable_UnitVisual? UnitVisualTable { get; private set; }
    public ERelationType RelationType { get; set; }
    public EUnitBattleStyleType BattleType { get; set; } = EUnitBattleStyleType.Attack;
    public ESpawnActorType InGameSpawnType { get; set; }

    /// <summary>A hero's record in its account.</summary>
    public virtual UNetworkUnitData? NetUnitData => null;

    /// <summary>One of the player's own heroes.</summary>
    public virtual bool IsLocalPlayer => false;
    public virtual bool IsMonsterActor => false;

    /// <summary>A hero, of whichever side.</summary>
    public virtual bool IsRemoteActor => false;
    public virtual bool IsRemoteLeader => false;
    public virtual bool IsRemoteTagActor => false;
    public override APawn? InstigatorPawn => this;

    // --- what fights with it; heroes and monsters bring their own stats, buffs and skills ---

    public UMovement? MyMovement { get; private set; }
    public UNavMovement? MyMovementForNav { get; private set; }
    public UActorMaterialColor? MyActorMatColor { get; private set; }
    public UActorRecoil? MyActorRecoil { get; private set; }
    public UStiffenComponent? MyStiffenComp { get; private set; }
    public AStatBase? MyActorStat { get; protected set; }
    public AActiveSkillBuff? MyActiveSkillBuff { get; protected set; }
    public APassiveSkillBuff? MyPassiveSkillBuff { get; protected set; }
    public AInstantBuffSystem? MyInstantBuff { get; protected set; }
    public USkillSystemBase? MySkillSystem { get; protected set; }

    // --- what is shown with it ---

    public UIHUDTextFollowTarget?[] inGameHudTexts { get; } = new UIHUDTextFollowTarget?[1];
    public UIBattleTextHUD? battleTextHUD { get; private set; }

    /// <summary>Where texts float above it.</summary>
    public Transform? HUDText_Target { get; private set; }
    public SceneObject? MyBottomShadow { get; private set; }
    public SceneObject? BottomRingObj { get; set; }

    /// <summary>At whom its looping effect points, and that effect.</summary>
    public APawn? targetEffectPawn { get; private set; }
    public SceneObject? targetLoopEffect { get; private set; }

    // --- its blows and wounds ---

    /// <summary>What the hit that it is taking has come to.</summary>
    public FHitResult HitResultData { get; } = new();

    /// <summary>Whether its present attack is critical: -1 not rolled yet, 0 no, 1 yes.</summary>
    public int BackupCritical { get; set; } = -1;
    public UDmgLog DmgLogInfo { get; } = new();
    public long LogTotalAttack { get; set; }
    public long LogTotalHeal { get; set; }

    // --- its state ---

    /// <summary>Can't be hit, loses no health, and is nobody's target.</summary>
    public bool IsGhostMode { get; set; }

    /// <summary>Is hit, but loses no health.</summary>
    public virtual bool IsGod { get; set; }

    /// <summary>A monster counts as alive until it has played its last act.</summary>
    public virtual bool IsPlayDeathAct
    {
        get => false;
        set { }
    }
    public virtual bool IsDeath => HasFallen;

    /// <summary>Its health is gone for good, even where its death still waits for a chain skill's end.</summary>
    bool HasFallen => MyActorStat is { Union_HealthPoint: < 1 } && !IsPlayDeathAct;
    public virtual bool IsTakeHittable => !IsDeath && isNotifyHittable && !IsGhostMode;
    public virtual bool IsDisableMovement => IsDeath || !isNotifyMoveable;

    /// <summary>Others have to walk round it.</summary>
    public virtual bool ActiveBlocking => false;

    /// <summary>A notify is watching its target.</summary>
    public bool IsNotify_TargetCheck { get; set; }

    public bool IsApplied_Shield_Invincible => HasOnceBuff(EOnceApplyType.Shield_Invincible);
    public bool isApplied_Shield_Resurrection => HasOnceBuff(EOnceApplyType.Shield_Resurrection);
    public bool isApplied_Invalid_Debuff => HasOnceBuff(EOnceApplyType.Invalid);

    public bool HasOnceBuff(EOnceApplyType kind) => MyActiveSkillBuff?.IsAppliedOnceBuff(kind) == true;

    // --- life ---

    /// <summary>A unit that the tables don't know stays unprepared.</summary>
    public override void PreStart()
    {
        UnitTable = Tables.GetUnitTable(UnitTableID);
        if (UnitTable == null)
            return;
        if (UnitVisualTableID == 0)
            UnitVisualTableID = UnitTableID;
        UnitVisualTable = Tables.GetUnitVisualTable(UnitVisualTableID);
        if (UnitVisualTable == null)
            return;

        base.PreStart();
        RelationType = IsLocalPlayer ? ERelationType.PlayerOur : ERelationType.PlayerEnemy;
        MyMovement = Get<UMovement>();
        MyMovementForNav = MyMovement as UNavMovement;
        AddHitFeedback();

        var pivot = UGameplayInfo.instance?.gameplayUIRes.hudTextPivotName;
        HUDText_Target = (pivot == null ? null : TextAnchor(pivot)) ?? Transform;
        myBaseEffect = SpawnBaseEffect(UnitVisualTable);

        DmgLogInfo.ownerName = Name;
        DmgLogInfo.InitDmgInfo();
        LogTotalAttack = 0;
        LogTotalHeal = 0;
    }

    /// <summary>Where the texts stand that ask for this bone.</summary>
    protected virtual Transform? TextAnchor(string bone) => GetBoneTransform(bone);

    void AddHitFeedback()
    {
        MyActorMatColor = Object.Add<UActorMaterialColor>();
        MyActorMatColor.OnPreStart();

        MyActorRecoil = Object.Add<UActorRecoil>();
        MyActorRecoil.OnPreStart();
        if (IsRegionRaidBoss)
            MyActorRecoil.IsDisableScaleFactor = true;

        MyStiffenComp = Object.Add<UStiffenComponent>();
        MyStiffenComp.owner = this;
    }

    /// <summary>The giant of a region raid, which is fought for points and never falls.</summary>
    public bool IsRegionRaidBoss =>
        this is AMonsterPawn { IsBossMonster: true }
        && Player.playerSceneData.stageGroupID == (int)STAGE_THEME_GROUP_ID.Region_Raid;

    /// <summary>Runs again for a monster that comes out of the pool, and for a hero who is revived.</summary>
    public override void PreStart_InitializeCSV()
    {
        ResetSpeedRates();
        base.PreStart_InitializeCSV();
        HitResultData.Dispose();
        MyActorStat?.InitializeCSV(this);
        MyActiveSkillBuff?.InitializeCSV(this);
        MyPassiveSkillBuff?.InitializeCSV(this);
        MyInstantBuff?.InitializeCSV(this);
        CreateShadow();
        ShowBattleText();
    }

    void CreateShadow()
    {
        if (MyBottomShadow.Lives() || UnitVisualTable == null)
            return;
        var feet = GetBoneTransform(UGameStatices.CONST_CHA_BottomBone) ?? Transform;
        var size = new Vector3(2 * UnitVisualTable.attach_scale);
        MyBottomShadow = UGameStatices.CreateFixShadow(
            feet.Object,
            UGameplayInfo.instance?.gameplayRes.CHA_ShadowPrefab,
            ShadowHeight,
            size
        );
    }

    void ShowBattleText()
    {
        if (UInGameHUDText.instance is not { } root)
            return;
        if (battleTextHUD.Lives())
            battleTextHUD.Object.SetActive(true);
        else
            battleTextHUD = new SceneObject($"UIBattleText {Name}", root.Object)
            {
                Layer = root.Object.Layer,
            }.Add<UIBattleTextHUD>();
    }

    public override void OnFrame()
    {
        base.OnFrame();
        MySkillSystem?.UpdateSystem();
        if (enemy != null && (!enemy.Lives() || enemy.IsDeath || enemy.IsGhostMode))
            SetEnemyNull();
        MyMovement?.UpdateMovement(InGameActorDeltaTime);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        MySkillSystem?.Dispose();
        UnitTable = null;
        UnitVisualTable = null;
        MyMovement = MyMovementForNav = null;
        MyActorStat = null;
        MyActorMatColor = null;
        MyActorRecoil = null;
        MyStiffenComp = null;
        MyActiveSkillBuff = null;
        MyPassiveSkillBuff = null;
        MyInstantBuff = null;
        MySkillSystem = null;
        Array.Clear(inGameHudTexts);
        HUDText_Target = null;
        enemy = null;
        HitResultData.Dispose();
        ClearHitNotifyToHittedActor();
        EndTargetEffect();
        World.Destroy(myBaseEffect);
    }

    // --- friend and foe ---

    protected APawn? enemy { get; private set; }

    public virtual APawn? GetEnemy() => enemy;

    public virtual void SetEnemy(APawn? newEnemy) => enemy = newEnemy;

    public virtual void SetEnemyNull() => SetEnemy(null);

    /// <summary>The neutral are enemies only of those who are everybody's.</summary>
    public bool IsEnemy(APawn target) =>
        (RelationType, target.RelationType) switch
        {
            (ERelationType.AllEnemy, _) or (_, ERelationType.AllEnemy) => true,
            (ERelationType.Neutrality, _) or (_, ERelationType.Neutrality) => false,
            var (own, other) => own != other,
        };

    /// <summary>Whether a blow that is meant for this kind of target reaches that pawn.</summary>
    public bool TargetTypeCondition(ETargetType conditionType, APawn target) =>
        conditionType switch
        {
            ETargetType.Target_All => true,
            ETargetType.Target_Our => !IsEnemy(target),
            ETargetType.Target_Enemy => IsEnemy(target),
            _ => false,
        };

    // --- skills and normal attacks ---

    public override int ActiveSkillTableID => MySkillSystem?.ActiveSkillTableID ?? 0;
    public bool IsActiveSkill => MySkillSystem?.IsActiveSkill == true;

    /// <param name="delegateVar">Called when the skill has ended.</param>
    public virtual bool StartSkill(USkillSystemBase.DelegateSkillVar? delegateVar) =>
        MySkillSystem?.StartSkill(delegateVar) == true;

    public virtual void EndSkill(bool cancel) => MySkillSystem?.EndSkill(cancel);

    /// <summary>The row of abilities that its blows without a skill carry.</summary>
    public virtual int GetNormalAttackAbility(EAbilityGroupType inGroup) => 0;

    public virtual void GetNormalAbilityConditionID(out int ref_ConditionID1, out int ref_ConditionID2) =>
        ref_ConditionID1 = ref_ConditionID2 = 0;

    /// <param name="inArray">From 1 to 3.</param>
    public virtual int GetNormalInstantAbilityID(int inArray) => 0;

    public virtual void OnNotifyTargetEffect(APawn? target, SceneObject? loopEffect)
    {
        targetEffectPawn = target;
        targetLoopEffect = loopEffect;
    }

    public virtual void OnNotifyEndTargetEffect() => EndTargetEffect();

    void EndTargetEffect()
    {
        World.Destroy(targetLoopEffect);
        targetEffectPawn = null;
        targetLoopEffect = null;
    }

    // --- buffs ---

    public virtual void OnNotifyAppliedActiveBuff(UActiveBuffBase inBuffData) { }

    public virtual void OnNotifyDeletedActiveBuff(UActiveBuffBase inBuffData) { }

    public virtual void SetActiveStageMasterBonus() => MyPassiveSkillBuff?.SetActiveStageMasterBonus();

    public virtual void SetPassiveBuffAll()
    {
        MyPassiveSkillBuff?.InitializeCSV(this);
        MyPassiveSkillBuff?.SetActiveStageMasterBonus();
    }

    public virtual void SetActiveGuildDominionBonus(ESpawnActorType spawnActorType) =>
        MyPassiveSkillBuff?.SetActiveGuildDominionBonus(spawnActorType);

    /// <summary>A camera's film begins or ends.</summary>
    public virtual void OnSetCinematicMode(bool active) { }
}
