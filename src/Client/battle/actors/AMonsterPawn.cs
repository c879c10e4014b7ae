/*
 * Takes a monster from its table row through the battle to its death. StaticVar reads the row,
 * PreStart builds the parts that stay with the object, and PreStart_InitializeCSV resets what
 * changes from life to life. Damage also feeds the break message, the heroes' points and the
 * stage's script. OnDie can run several times for one death, because a chain skill or a death act
 * puts it off; only the call that gets past both counts the kill, throws the drops and cleans up.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A monster in a battle. It comes from a pool and goes back there when it dies.</summary>
public partial class AMonsterPawn : AAIPawn
{
    /// <summary>The festival's monster that opens a portal.</summary>
    const int PortalMonsterID = 600593;
    const int ShadowlessMonsterID = 800201;

    /// <summary>Its row, and what follows from that.</summary>
    public sealed class ULevelMonsterTable
    {
        /// <summary>
        /// Filled by StaticVar; the other fields stay null until PreStart.
        /// </summary>
        public UTable_Monster? table;
        public UTable_MonsterSkill? normalAttackTable;
        public SceneObject? dieFXPrefab,
            dieFXPrefab_Second;
        public Transform? dieFXBone;
    }

    public enum BonusKind
    {
        None,
        Gold,
        Ruby,
        Portal,
    }

    /// <summary>
    /// The appearing and the lasting effect of this life, kept so that the next life can destroy
    /// them.
    /// </summary>
    readonly List<SceneObject> bonusEffects = [];

    public int monsterTableID { get; private set; }
    public ULevelMonsterTable LevelMonsterTable { get; } = new();

    /// <summary>By which the stage's script knows it.</summary>
    public int spawnUniqueKey { get; set; } = -1;
    public int triggerUniqueKey { get; set; }

    /// <summary>Differs each time it comes out of the pool, so that a skill can tell whether it is still the one it aimed at.</summary>
    public int spawnCountKey { get; set; }

    /// <summary>It has no health left, and dies when the chain skill ends.</summary>
    public bool IsChainSkillToDie { get; private set; }
    /// <summary>
    /// Set once OnDie has tried the death act, so that the next call goes on to the death itself.
    /// </summary>
    public bool IsCheckDeathAct { get; set; }
    public Transform? HUDHPBar_Target { get; private set; }
    /// <summary>
    /// Stays null for bosses, and reads as null once the widget is destroyed.
    /// </summary>
    public UIMonsterStatusBar? MonsterStatusBar
    {
        get => field.Alive();
        private set;
    }

    public override (AnimSetType Type, int ID)? UnitSet => (AnimSetType.Monster, UnitTableID);
    public override bool IsMonsterActor => true;
    /// <summary>
    /// Without a row it counts as Normal, so no guard bar and no boss effects.
    /// </summary>
    public EMonsterGradeType MonsterGradeType => LevelMonsterTable.table?.monster_grade ?? EMonsterGradeType.Normal;
    /// <summary>
    /// Gigantes is a boss too; code meant for ordinary bosses only has to ask IsGigantesMonster as
    /// well.
    /// </summary>
    public bool IsBossMonster => MonsterGradeType is EMonsterGradeType.Boss or EMonsterGradeType.Gigantes;
    public bool IsGigantesMonster => MonsterGradeType == EMonsterGradeType.Gigantes;
    public bool IsEliteMonster => MonsterGradeType == EMonsterGradeType.Elite;
    public bool IsGimmickMonster => MonsterGradeType == EMonsterGradeType.Gimmick;

    /// <summary>It has a guard, and shows that on its own bar.</summary>
    public bool IsEliteOrGimmick => IsEliteMonster || IsGimmickMonster;
    /// <summary>
    /// While it waits for the end of a chain skill it does not count as dead, although its health
    /// is gone.
    /// </summary>
    public override bool IsDeath => base.IsDeath && !IsChainSkillToDie;
    public override bool IsPlayDeathAct => Patterns is { IsInDeathAct: true };
    public AIController? Patterns => (MyVuzuAI as UVuzuAI_Monster)?.AiCtrl;

    /// <summary>
    /// The portal monster's ID wins over whatever it drops.
    /// </summary>
    public BonusKind Bonus => monsterTableID == PortalMonsterID ? BonusKind.Portal : BonusOfDrop;
    /// <summary>
    /// Looks at the first drop slot only, and not at its ratio: gold in slot 2 gives None, and gold
    /// in slot 1 shows even if the roll later fails.
    /// </summary>
    public BonusKind BonusOfDrop =>
        Tables.GetMonsterDropTable(LevelMonsterTable.table?.drop_item_1_id ?? 0)?.type switch
        {
            EDropItemEfficacyType.GOLD => BonusKind.Gold,
            EDropItemEfficacyType.RUBY => BonusKind.Ruby,
            _ => BonusKind.None,
        };

    protected static UGameplayResourceDatas? Res => UGameplayInfo.instance?.gameplayRes;

    // --- set-up ---

    /// <summary>The row is read here already: the pawn's first phase asks whether it is a boss.</summary>
    public void StaticVar(int inUnitTableID, int inLvMobTalbeID, ESpawnActorType inSpawnType)
    {
        UnitTableID = inUnitTableID;
        monsterTableID = inLvMobTalbeID;
        InGameSpawnType = inSpawnType;
        // PreStart gives up at once when this is null, so StaticVar has to come first.
        LevelMonsterTable.table = Tables.GetMonsterTable(monsterTableID);
    }

    public override void PreStart()
    {
        // Without a row not even the base phase runs, so it gets no stats, skills or buffs.
        if (LevelMonsterTable.table is not { } row)
            return;
        LevelMonsterTable.normalAttackTable = NamedRows.Expect(
            Tables.GetMonsterSkillTable(row.normal_attack_id),
            "monster_skill",
            row.normal_attack_id
        );
        LevelMonsterTable.dieFXPrefab = IsBossMonster ? Res?.dieBossMonsterFXPrefab : Res?.dieMonsterFXPrefab;
        LevelMonsterTable.dieFXPrefab_Second = IsBossMonster
            ? Res?.dieBossMonsterFXPrefab_Second
            : Res?.dieMonsterFXPrefab_Second;
        // Falls back to the monster's own transform, so the death effect has a place even on a
        // model without that bone.
        LevelMonsterTable.dieFXBone = UGameStatices.FindChildrenGameObject(Object, Res?.dieMonsterFXBoneName) ?? Transform;
        BattleType = row.mon_battle_type;
        // The maximum is what EndWeakBreak and each new life refill the guard from.
        GuardStackMaxPoint = CurrentGuardStackPoint = row.guard_stack;

        base.PreStart();
        MyActorStat = Object.Add<AStatMonster>();
        MySkillSystem = new USkillSystemMonster();
        MyActiveSkillBuff = Object.Add<AActiveSkillBuff>();
        MyPassiveSkillBuff = Object.Add<APassiveSkillBuff>();
        MyInstantBuff = Object.Add<AInstantBuffSystem>();
        var pivot = UGameplayInfo.instance?.gameplayUIRes.hudHPBarPivotName;
        // Needs the base call above: GetBoneTransform asks MyAnimComp, which is set there. Without
        // a pivot name or bone the bar hangs on the monster's own transform.
        HUDHPBar_Target = (pivot == null ? null : GetBoneTransform(pivot)) ?? Transform;
    }

    public override void PreStart_InitializeCSV()
    {
        base.PreStart_InitializeCSV();
        // Drops the key of the last life; a key given before this phase is lost, and OnDie reports
        // the present one to the script.
        spawnUniqueKey = 0;
        CurrentGuardStackPoint = GuardStackMaxPoint;
        MySkillSystem?.InitializeCSV(this);
        MyActorStat?.ReflashAllStat(true);
        // A guild raid boss starts with the health handed over in the scene data. This comes after
        // the stats are refreshed, so that it is the value that stays.
        if (IsBossMonster && Player.playerSceneData.stageGroupID == (int)STAGE_THEME_GROUP_ID.Guild_Raid)
            MyActorStat?.Union_HealthPoint = Player.playerSceneData.ingameStartBossHP;
        CreateStatusBar();
        CheckBonusMonsterEffect();
        MyVuzuAI?.InitializeCSV();
        if (monsterTableID == ShadowlessMonsterID)
            ShowBottomShadow(false);
    }

    void CreateStatusBar()
    {
        // Bosses use the HUD at the top instead. A bar that is still alive is kept, so repeated
        // calls don't stack widgets.
        if (IsBossMonster || MonsterStatusBar != null || !battleTextHUD.Lives())
            return;
        if (UGameplayInfo.instance?.gameplayUIRes is not { monsterStatusBar: { } template } tuning)
            return;
        MonsterStatusBar = UGameStatices.AddWidgetChild<UIMonsterStatusBar>(battleTextHUD.Object, template);
        // Height of the pivot above the actor's position: a pivot at 3.2 over an actor at 1.0
        // gives 2.2.
        var height = (HUDHPBar_Target ?? Transform).Position.Y - ActorPosition.Y;
        MonsterStatusBar?.Initialize(this, height, tuning.monsterStatusDist);
        if (IsEliteOrGimmick)
            MonsterStatusBar?.StartGaurdStackAnim();
    }

    public void CheckBonusMonsterEffect()
    {
        // Those of its last life.
        bonusEffects.ForEach(World.Destroy);
        bonusEffects.Clear();
        var links = UGamePlayUILinkObject.Instance;
        // None falls to default, a pair of nulls, and ends at the check below. One missing effect
        // is enough to show neither.
        var (appear, lasting) = Bonus switch
        {
            BonusKind.Portal => (links?.portalMonsterAppearEffect, links?.portalMonsterAddEffect),
            BonusKind.Gold => (links?.goldMonsterAppearEffect, links?.goldMonsterAddEffect),
            BonusKind.Ruby => (links?.rubyMonsterAppearEffect, links?.rubyMonsterAddEffect),
            _ => default,
        };
        if (appear == null || lasting == null)
            return;
        bonusEffects.Add(World.Copy(appear, Object, ActorCenterPosition, ActorRotation));
        bonusEffects.Add(World.Copy(lasting, Object, ActorCenterPosition, ActorRotation));
    }

    /// <summary>Back to the values of its row.</summary>
    public void MonsterBattlePowerReset()
    {
        if (MyActorStat is not { } stat || LevelMonsterTable.table is not { } row)
            return;
        stat.HealthPointForced(row.health);
        // Base and present values are both overwritten, so whatever had been added to either is
        // gone. A row with health 5000 leaves 5000 in the present health and in both maximums.
        stat.BaseHealthPointMax = stat.HealthPointMax = row.health;
        stat.BaseStrength = stat.Strength = row.attack;
        stat.BaseDefence = stat.Defence = row.armor;
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        // Only forgets the marks and references; closing a spot on the HUD is the work of
        // EndSkillSpot.
        skillPreSpotDataList.Clear();
        skillSpotDataList.Clear();
        spotEffectObject = spotTimerObject = null;
        HUDHPBar_Target = null;
        MonsterStatusBar = null;
    }

    // --- its normal attack ---

    public override int GetNormalAttackAbility(EAbilityGroupType inGroup) =>
        LevelMonsterTable.normalAttackTable is not { } attack ? 0
        : inGroup == EAbilityGroupType.Group1 ? attack.skill_ability1
        : attack.skill_ability2;

    public override void GetNormalAbilityConditionID(out int ref_ConditionID1, out int ref_ConditionID2)
    {
        ref_ConditionID1 = LevelMonsterTable.normalAttackTable?.condition1 ?? 0;
        ref_ConditionID2 = LevelMonsterTable.normalAttackTable?.condition2 ?? 0;
    }

    /// <summary>
    /// Counts from 1 to 3. Any other number, like a missing attack row, ends as null and so as 0.
    /// </summary>
    public override int GetNormalInstantAbilityID(int inArray) =>
        inArray switch
        {
            1 => LevelMonsterTable.normalAttackTable?.instant_ability1,
            2 => LevelMonsterTable.normalAttackTable?.instant_ability2,
            3 => LevelMonsterTable.normalAttackTable?.instant_ability3,
            _ => null,
        } ?? 0;

    // --- being hurt ---

    public override void OnNotifyAppliedActiveBuff(UActiveBuffBase inBuffData)
    {
        // Damage over time counts as a debuff too; the total is kept for the stage, not for this
        // monster.
        if (inBuffData.category is ESkillAbilityCategory.DeBuff or ESkillAbilityCategory.DeBuff_Dot)
            UInGamePlayerData.instance?.debuffCount += 1;
    }

    public override void OnPassive_ModifyHP(int inOldHP) => MyPassiveSkillBuff?.OnEvent_ModifyHP(inOldHP, out _);

    public override void DamageForSubtractHealthPoint(
        APawn? inFromPawn,
        float inSubtract,
        float inValueRate,
        out int out_Damage,
        bool isCritical,
        int inHitSoundFXID,
        ref EApplyAbilityResult ref_ResultType,
        bool inReflectDamage,
        EDamageFixedType inFixedDamage,
        bool inFromSkillDamage
    )
    {
        // Must run first, since it sets out_Damage, which the break message needs.
        base.DamageForSubtractHealthPoint(
            inFromPawn,
            inSubtract,
            inValueRate,
            out out_Damage,
            isCritical,
            inHitSoundFXID,
            ref ref_ResultType,
            inReflectDamage,
            inFixedDamage,
            inFromSkillDamage
        );
        (MyVuzuAI as UVuzuAI_Monster)?.Alert();
        // Hits that take less than 1 neither shake the camera nor enter the break's total.
        if (IsFullBreak && out_Damage >= 1)
        {
            Shake(Res?.takeHitWeakBreakCameraShakePrefab);
            UIBreakTimeMsg.instance?.UpdateData(this, out_Damage);
        }
        // Credits inSubtract, the amount passed in, while the break message above gets out_Damage.
        AddMvpPoint(inFromPawn, EMvpType.DamagePoint, inSubtract);
        if (ASpawnKismet.instance is not { } script)
            return;
        script.OnMonsterHealth(this);
        script.OnAllMonsterHP();
        script.OnAllMonsterCurrentHP();
        script.OnTriggerMonsterHP();
    }

    protected static void AddMvpPoint(APawn? attacker, EMvpType kind, float points)
    {
        // Only heroes collect points; null and any other pawn are ignored.
        if (attacker is ARemotePawn hero)
            UInGamePlayerData.instance?.AddMvpPoint(hero.TeamSlotType, kind, points);
    }

    static void Shake(UCameraShake? shake)
    {
        if (shake != null)
            UGameplayInfo.instance?.localCamera?.CameraShakeMod.AddCameraShake(shake, 1);
    }

    // --- death ---

    /// <summary>A running chain skill and a death act each put it off, and call it again when they end.</summary>
    public override void OnDie()
    {
        var battle = UGameplayInfo.instance;
        // A death put off twice runs like this: the first call lists the monster here, the call
        // after the chain skill starts the death act, and the call after the act finds
        // IsCheckDeathAct set and goes through to the end.
        if (battle is { isTagChainSkill: true })
        {
            // Further hits in the same chain skill call OnDie again; the flag keeps the monster
            // from being listed twice.
            if (!IsChainSkillToDie)
            {
                IsChainSkillToDie = true;
                battle.AddChainSkillDiePawn(this);
            }
            return;
        }
        if (BeginDeathAct())
            return;
        // Stands below both early returns, so a death that was put off is counted once.
        CountKill();
        MonsterStatusBar?.HideMonsterStatus();
        World.Destroy(MonsterStatusBar?.Object);
        MonsterStatusBar = null;
        base.OnDie();
        // Cleared only after the base call, so during that call IsDeath is still false for a
        // monster from the chain skill's list.
        IsChainSkillToDie = false;
        ShowDeath();
        SpawnDropItems();
        battle?.DeleteMonsterList(this);
        MyActiveSkillBuff?.Shutdown();
        MyPassiveSkillBuff?.Shutdown();
        MyInstantBuff?.Shutdown();
        // Tells the stage's script by key which of its monsters has died.
        ASpawnKismet.instance?.OnDeadMonster(spawnUniqueKey);
        // A giant stays where it fell.
        if (!IsGigantesMonster)
        {
            UGameStatices.Play2DSound(IsBossMonster ? Res?.dieBossMonsterSoundClip : Res?.dieMonsterSoundClip);
            AMonsterSpawnPool.instance?.OnReleaseMonsterPawn(this);
        }
        // Done for giants as well, although they are not released above.
        EndAllSpots();
        // Refills the guard and takes back the break's colour, also when it dies in the middle of
        // a break. With no health left it returns before touching the guard bar.
        EndWeakBreak();
        DestoryEffectAll();
        MyVuzuAI?.RestartAI();
    }

    bool BeginDeathAct()
    {
        if (IsCheckDeathAct || Patterns is not { IsEnableDeathAct: true } patterns)
            return false;
        // Set before the attempt, so an act that can't start is not tried again and the death goes
        // on at once.
        IsCheckDeathAct = true;
        if (patterns.IsInDeathAct || !patterns.SetDeathAction())
            return false;
        IsGhostMode = true;
        // The act may end within another chain skill, which then has to list the monster anew.
        IsChainSkillToDie = false;
        return true;
    }

    void CountKill()
    {
        if (UInGamePlayerData.instance is not { } stage)
            return;
        // Gimmicks are counted with the elites, and giants with the bosses.
        if (IsEliteOrGimmick)
            stage.Achieve_KillElitMonsterCount++;
        else if (IsBossMonster)
            stage.Achieve_KillBossMonsterCount++;
        else
            stage.Achieve_KillMonsterCount++;
    }

    void ShowDeath()
    {
        var first = LevelMonsterTable.dieFXPrefab;
        // Multiplied axis by axis: an actor at 1.2, a prefab at 0.5 and an attach_scale of 2 give
        // 1.2. The second effect uses this scale too, so the first prefab's size affects both.
        var scale = ActorScale * (first?.Transform.LocalScale ?? Vector3.One) * (UnitVisualTable?.attach_scale ?? 1);
        UGameStatices.SpawnEffect(first, (LevelMonsterTable.dieFXBone ?? Transform).Position, ActorRotation, scale);
        UGameStatices.SpawnEffect(LevelMonsterTable.dieFXPrefab_Second, ActorPosition, ActorRotation, scale);
        Shake(Res?.enemyDieCameraShakePrefab);
    }

    /// <summary>Effects that would have ended by themselves; in the pool they would stand still until its next life.</summary>
    public void DestoryEffectAll()
    {
        // Timed effects are counted down in OnFrame and have to be removed by key; the search
        // below finds those that end by themselves, on inactive children too. Lasting ones such as
        // the bonus glow stay until CheckBonusMonsterEffect.
        RmoveAllEffectTimeLife();
        foreach (var effect in Object.AllBelow<Component>(inactive: true))
            if (effect is SelfDestroy or Effect { AutoDestruct: true })
                World.Destroy(effect.Object);
    }

    /// <summary>Rolls each of the five drops of its row.</summary>
    public void SpawnDropItems()
    {
        if (LevelMonsterTable.table is not { } row)
            return;
        // The slots are rolled independently, so one death can throw anything from none to all
        // five.
        SpawnDropItem(row.drop_item_1_id, row.drop_item_1_ratio);
        SpawnDropItem(row.drop_item_2_id, row.drop_item_2_ratio);
        SpawnDropItem(row.drop_item_3_id, row.drop_item_3_ratio);
        SpawnDropItem(row.drop_item_4_id, row.drop_item_4_ratio);
        SpawnDropItem(row.drop_item_5_id, row.drop_item_5_ratio);
    }

    public void SpawnDropItem(int inDropItemTableID, float ProbPercent)
    {
        // ID 0 marks an empty slot. The ratio is in percent: at 25 a roll of 12.5 drops the item
        // and a roll of 30 does not, while 100 always drops.
        if (inDropItemTableID == 0 || Rng.Float(0, 100) > ProbPercent)
            return;
        var collector = UGameplayInfo.instance?.GetLocalLeaderRemote();
        var drop = NamedRows.Expect(Tables.GetMonsterDropTable(inDropItemTableID), "monster_drop", inDropItemTableID);
        ADropItem.Throw(drop, ActorCenterPosition, ActorRotation, collector);
    }
}
