/*
 * Names the codes that battle code and battle tables share: control settings, actor states, skill
 * shapes, damage kinds, effects, conditions and star goals. They are nested in the static partial
 * class UGameDefine, so callers qualify them with its name, and each is stored as an int. There is
 * no logic here; the meaning lies in the numbers and, for kinds named by table text, in the
 * spelling too. Many lists end in Max, which marks the end of the range and is not a real choice.
 * Whether 0 means nothing or is a real member differs from enum to enum, so check it before
 * relying on an unset field.
 */
namespace Kestrin.Data;

public static partial class UGameDefine
{
    /// <summary>Battle control mode.</summary>
    public enum EBattleGameAutoType
    {
        Manual,
        SemiAuto,
        Auto,
        /// <summary>
        /// Equals 3, the number of modes above, so stepping to the next mode can wrap with a
        /// remainder: Auto is 2, and (2 + 1) % 3 is Manual again.
        /// </summary>
        Max,
    }

    /// <summary>Battle speed setting.</summary>
    public enum EBattleGameSpeedType
    {
        Default,
        Mode1,
        Mode2,
        Max,
    }

    /// <summary>Relation of an actor to the player.</summary>
    public enum ERelationType
    {
        Neutrality,
        PlayerOur,
        PlayerEnemy,
        OccasionEnemy,
        AllEnemy,
    }

    /// <summary>Actor state.</summary>
    public enum EStateType
    {
        /// <summary>
        /// Zero, so an actor state that was never set reads as idle.
        /// </summary>
        State_Idle = 0,
        State_Move = 1,
        State_Attack = 2,
        State_Skill = 3,
        State_Uncontrol = 4,
        State_Death = 5,
        State_DeathWait = 6,
        State_Emotion = 7,
    }

    /// <summary>How an actor entered the battle.</summary>
    public enum ESpawnActorType
    {
        /// <summary>
        /// Only this member stands for no origin; being 0, it is what an unset field holds.
        /// </summary>
        SPawn_None,
        SPawn_Monster,
        Spawn_LocalRemote,
        Spawn_MatchRemote,
    }

    /// <summary>Side an ability applies to.</summary>
    public enum ETargetType
    {
        Target_Enemy,
        Target_Our,
        Target_All,
    }

    /// <summary>Whom a target check notify looks for.</summary>
    public enum ETargetCheckNotifyType
    {
        Emeny,
        Our,
        Area,
        OnlyTarget,
    }

    /// <summary>Ability group of a hit.</summary>
    public enum EAbilityGroupType
    {
        Group1,
        Group2,
    }

    /// <summary>Kind of a linked or conditional effect.</summary>
    public enum EAbilityType
    {
        None,
        Buff,
        Instant,
    }

    /// <summary>Skill kind used by the AI.</summary>
    public enum ESkillAIType
    {
        None,
        Buff,
        Damage,
        Uncontrol,
        Heal,
    }

    /// <summary>Reach of an attack.</summary>
    public enum EAttackScopeType
    {
        Melee,
        Range,
    }

    /// <summary>Cooldown kind of a skill.</summary>
    public enum ECooltimeType
    {
        None,
        Normal,
        Stack,
        Charge,
    }

    /// <summary>Order of normal attacks.</summary>
    public enum EDefaultAttackType
    {
        Random,
        Cycle,
    }

    /// <summary>Recovery state of a health gauge.</summary>
    public enum EGaugeStatusType
    {
        None,
        NoRecovery,
        DecreaseRecovery,
    }

    /// <summary>Effect position in an active skill ability row.</summary>
    public enum EArraySkillAbility
    {
        /// <summary>
        /// The digit in the name is one more than the value: EArray_1 is index 0 and EArray_3 is
        /// index 2. Max is 3, the number of effects a row can address through this enum.
        /// </summary>
        EArray_1,
        EArray_2,
        EArray_3,
        Max,
    }

    /// <summary>Effect position in a passive ability row.</summary>
    public enum EArrayPassiveAbility
    {
        /// <summary>
        /// Same numbers as EArraySkillAbility, but a separate type, so the compiler demands a cast
        /// before one can serve as the other.
        /// </summary>
        EArray_1,
        EArray_2,
        EArray_3,
        Max,
    }

    /// <summary>Category of a skill effect.</summary>
    public enum ESkillAbilityCategory
    {
        None = 0,
        Damage = 1,
        List_Damage = 2,
        Buff = 3,
        DeBuff = 4,
        DeBuff_Dot = 5,
        Heal = 6,
        Shield = 7,
        Uncontrol = 8,
        ConditionDamage = 9,
        ConditionDeBuff = 10,
        PureDamage = 11,
        /// <summary>
        /// Counts None as well: 12 values, of which 11 are real categories. An array of this size
        /// can be indexed directly by category.
        /// </summary>
        Max = 12,
    }

    /// <summary>Skill level as an index.</summary>
    public enum ESkillLevel
    {
        /// <summary>
        /// A level shown as 1 is index 0, so convert with level minus one: level 5 becomes 4, the
        /// last index below Max.
        /// </summary>
        SkillLv_1,
        SkillLv_2,
        SkillLv_3,
        SkillLv_4,
        SkillLv_5,
        Max,
    }

    /// <summary>Default damage kinds (named by table text).</summary>
    public enum EDamageApplyType
    {
        /// <summary>
        /// Table text refers to these members by name, so renaming one means changing the tables
        /// with it. Zero is a real kind, plain Damage, and there is no member for a missing kind.
        /// </summary>
        Damage = 0,
        TeamDefPer = 1,
        TeamMaxHPPer = 2,
        TeamHPPer = 3,
        EnemyMaxHPPer = 4,
        EnemyHPPer = 5,
        /// <summary>
        /// This block and the PierceFix block repeat only the first four kinds, without the two
        /// Enemy ones. Pierce_TeamHPPer is 6 + 3 = 9.
        /// </summary>
        Pierce_Damage = 6,
        Pierce_TeamDefPer = 7,
        Pierce_TeamMaxHPPer = 8,
        Pierce_TeamHPPer = 9,
        PierceFix_Damage = 10,
        PierceFix_TeamDefPer = 11,
        PierceFix_TeamMaxHPPer = 12,
        PierceFix_TeamHPPer = 13,
        CritUp_Damage = 14,
        CritUp_TeamDefPer = 15,
        /// <summary>
        /// An extra member that the other blocks lack, which makes this block five long. Offsets
        /// that hold in the Pierce block fail from here on: TeamMaxHPPer is third there and fourth
        /// here.
        /// </summary>
        CritUp_MaxHPPer = 16,
        CritUp_TeamMaxHPPer = 17,
        CritUp_TeamHPPer = 18,
        /// <summary>
        /// Repeats all six plain kinds in their order, as does VampFix from 25. Vamp_EnemyHPPer is
        /// 19 + 5 = 24 and VampFix_EnemyHPPer is 25 + 5 = 30.
        /// </summary>
        Vamp_Damage = 19,
        Vamp_TeamDefPer = 20,
        Vamp_TeamMaxHPPer = 21,
        Vamp_TeamHPPer = 22,
        Vamp_EnemyMaxHPPer = 23,
        Vamp_EnemyHPPer = 24,
        VampFix_Damage = 25,
        VampFix_TeamDefPer = 26,
        VampFix_TeamMaxHPPer = 27,
        VampFix_TeamHPPer = 28,
        VampFix_EnemyMaxHPPer = 29,
        VampFix_EnemyHPPer = 30,
        Fake_Damage = 31,
        CritPierce_Damage = 32,
        CritPierce_TeamDefPer = 33,
        CritPierce_TeamMaxHPPer = 34,
        CritPierce_TeamHPPer = 35,
        TeamHPDown = 36,
        /// <summary>
        /// Equals 37, the number of kinds above, since they run from 0 without a gap. A new kind
        /// belongs before it, and Max has to be raised by hand because its value is written out.
        /// </summary>
        Max = 37,
    }

    /// <summary>List damage kinds (named by table text).</summary>
    public enum EListDamageType
    {
        /// <summary>
        /// The list is built from blocks of five in one fixed order: AtkPer, DefPer, TeamDefPer,
        /// MaxHPPer, FixDamage. A value is therefore 5 times the block plus the position:
        /// List_Vamp_TeamDefPer is in block 6 at position 2, so 6 * 5 + 2 = 32. Inserting a single
        /// kind in the middle would break this pattern.
        /// </summary>
        List_AtkPer = 0,
        List_DefPer = 1,
        List_TeamDefPer = 2,
        List_MaxHPPer = 3,
        List_FixDamage = 4,
        List_Pierce_AtkPer = 5,
        List_Pierce_DefPer = 6,
        List_Pierce_TeamDefPer = 7,
        List_Pierce_MaxHPPer = 8,
        List_Pierce_FixDamage = 9,
        List_PierceFix_AtkPer = 10,
        List_PierceFix_DefPer = 11,
        List_PierceFix_TeamDefPer = 12,
        List_PierceFix_MaxHPPer = 13,
        List_PierceFix_FixDamage = 14,
        /// <summary>
        /// The _R kinds lie 10 above their partners without the suffix: List_Pierce_AtkPer is 5 and
        /// this is 15. The same distance holds for the PierceFix, Vamp and VampFix blocks.
        /// </summary>
        List_Pierce_AtkPer_R = 15,
        List_Pierce_DefPer_R = 16,
        List_Pierce_TeamDefPer_R = 17,
        List_Pierce_MaxHPPer_R = 18,
        List_Pierce_FixDamage_R = 19,
        List_PierceFix_AtkPer_R = 20,
        List_PierceFix_DefPer_R = 21,
        List_PierceFix_TeamDefPer_R = 22,
        List_PierceFix_MaxHPPer_R = 23,
        List_PierceFix_FixDamage_R = 24,
        List_CritUp_AtkPer = 25,
        List_CritUp_DefPer = 26,
        List_CritUp_TeamDefPer = 27,
        List_CritUp_MaxHPPer = 28,
        List_CritUp_FixDamage = 29,
        List_Vamp_AtkPer = 30,
        List_Vamp_DefPer = 31,
        List_Vamp_TeamDefPer = 32,
        List_Vamp_MaxHPPer = 33,
        List_Vamp_FixDamage = 34,
        List_VampFix_AtkPer = 35,
        List_VampFix_DefPer = 36,
        List_VampFix_TeamDefPer = 37,
        List_VampFix_MaxHPPer = 38,
        List_VampFix_FixDamage = 39,
        List_Vamp_AtkPer_R = 40,
        List_Vamp_DefPer_R = 41,
        List_Vamp_TeamDefPer_R = 42,
        List_Vamp_MaxHPPer_R = 43,
        List_Vamp_FixDamage_R = 44,
        List_VampFix_AtkPer_R = 45,
        List_VampFix_DefPer_R = 46,
        List_VampFix_TeamDefPer_R = 47,
        List_VampFix_MaxHPPer_R = 48,
        List_VampFix_FixDamage_R = 49,
        List_CritPierce_AtkPer = 50,
        List_CritPierce_DefPer = 51,
        List_CritPierce_TeamDefPer = 52,
        List_CritPierce_MaxHpPer = 53,
        /// <summary>
        /// The last kind; this enum has no Max, so a loop or an array over it must take its bound
        /// from here: 54 + 1 = 55 kinds.
        /// </summary>
        List_CritPierce_FixDamage = 54,
    }

    /// <summary>Extra damage by crowd control (named by table text).</summary>
    public enum EDamageForConditionApplyType
    {
        /// <summary>
        /// The first five members end in Per and the next five name the same conditions in the same
        /// order without it, so partners are 5 apart: StunAddDamagePer is 3 and StunAddDamage is 8.
        /// </summary>
        AerialAddDamagePer = 0,
        DownAddDamagePer = 1,
        KnockbackAddDamagePer = 2,
        StunAddDamagePer = 3,
        FreezingAddDamagePer = 4,
        AerialAddDamage = 5,
        DownAddDamage = 6,
        KnockbackAddDamage = 7,
        StunAddDamage = 8,
        FreezingAddDamage = 9,
        Max = 10,
    }

    /// <summary>Extra damage by damage over time (named by table text).</summary>
    public enum EDamageForConditionDebuffApplyType
    {
        /// <summary>
        /// Pairs are 4 apart here, not 5 as in EDamageForConditionApplyType: PoisoningAddDamagePer
        /// is 1 and PoisoningAddDamage is 5.
        /// </summary>
        BurningAddDamagePer = 0,
        PoisoningAddDamagePer = 1,
        BleedingAddDamagePer = 2,
        ElectricShockAddDamagePer = 3,
        BurningAddDamage = 4,
        PoisoningAddDamage = 5,
        BleedingAddDamage = 6,
        ElectricShockAddDamage = 7,
        Max = 8,
    }

    /// <summary>Which modifiers damage takes.</summary>
    public enum EDamageFixedType
    {
        None,
        FixedDamage,
        PureDamage,
    }

    /// <summary>Immediate effect of an ability.</summary>
    public enum EImmedApplyType
    {
        /// <summary>
        /// A real effect at 0, with no None in this enum. Code that may have no immediate effect
        /// has to record that some other way, or an unset field reads as DeBuffClear.
        /// </summary>
        DeBuffClear = 0,
        BuffClear = 1,
        List_Heal = 2,
        List_Heal_Fix = 3,
        CoolSubt = 4,
        CoolAdd = 5,
        BuffTimeAdd = 6,
        ChangeDebuff = 7,
        Heal = 8,
        DeBuffTimeAdd = 9,
        ShieldClear = 10,
        ChangeBuff = 11,
        List_ApplyAbility = 12,
        BurstDebuff = 13,
        Brake_Recovery = 14,
        God_BuffClear = 15,
        God_ShieldClear = 16,
        Max = 17,
    }

    /// <summary>One-time buff, debuff, shield and crowd-control effects.</summary>
    public enum EOnceApplyType
    {
        /// <summary>
        /// Negative so that the effects can start at 0 and Max equals their number, 45. It has to
        /// be assigned explicitly, because an unset field is 0 and reads as AtkUp, and it must be
        /// checked before the value is used as an array index.
        /// </summary>
        None = -1,
        AtkUp = 0,
        DefUp = 1,
        FinalDmgUp = 2,
        TakenDmgDown = 3,
        HPMaxPer = 4,
        CritUp = 5,
        CritDmgUp = 6,
        AccuUp = 7,
        ResUp = 8,
        CoolAcc = 9,
        /// <summary>
        /// The seven Shield_ members fill 10 to 16 without a gap. Keep them together, so that a
        /// range check over them stays possible.
        /// </summary>
        Shield_HP = 10,
        Shield_Invincible = 11,
        Shield_DmgReflection = 12,
        Shield_EffReflection = 13,
        Shield_Resurrection = 14,
        Shield_Avenge = 15,
        Shield_DeBuff = 16,
        SpeedUp = 17,
        Hit_Damage = 18,
        /// <summary>
        /// The opposites of the early effects have no single offset: AtkUp to AtkDown is 0 to 19,
        /// but CritUp to CritDown is 5 to 23, because HPMaxPer at 4 has no partner. Pair them by
        /// name, not by arithmetic.
        /// </summary>
        AtkDown = 19,
        DefDown = 20,
        FinalDmgDown = 21,
        TakenDmgUp = 22,
        CritDown = 23,
        CritDmgDown = 24,
        AccuDown = 25,
        ResDown = 26,
        StealStat = 27,
        CoolDeacc = 28,
        Silence = 29,
        Blind = 30,
        BanBuff = 31,
        BanHeal = 32,
        SpeedDown = 33,
        WeakPoint = 34,
        Binding = 35,
        Invalid = 36,
        Stun = 37,
        Aerial = 38,
        Down = 39,
        Knockback = 40,
        Pull = 41,
        TimeStop = 42,
        GuardCancel = 43,
        SkillCancel = 44,
        Max = 45,
    }

    /// <summary>Stacking effects over time.</summary>
    public enum EOverlapApplyType
    {
        /// <summary>
        /// These values are counted by the compiler, from 0 here to 7 for Shock, so Max follows by
        /// itself as 8 when a member is added before it. Adding one anywhere but at the end
        /// renumbers the later effects.
        /// </summary>
        Heal_Dot,
        List_TeamMaxHp_Heal_Dot,
        LagBuff,
        LagDebuff,
        Burn,
        Poison,
        Bleed,
        Shock,
        Max,
    }

    /// <summary>Trigger condition of an ability.</summary>
    public enum EConditionType
    {
        /// <summary>
        /// Zero is a real condition and no member means unconditional, so an unset field looks like
        /// this one.
        /// </summary>
        SelfCrit_Array = 0,
        Hit = 1,
        EnemyHP_Array = 2,
        EnemyHP_Lag_Section = 3,
        TeamHP_Array = 4,
        TeamHP_Lag_Section = 5,
        Critical = 6,
        Critical_Array = 7,
        Death = 8,
        Death_Array = 9,
        Hit_Array = 10,
        AllBuff_Array = 11,
        Enemy_AllDeBuff_Array = 12,
        Buff_Array = 13,
        Enemy_DeBuff_Array = 14,
        Enemy_Uncontrol = 15,
        Enemy_Heal_Array = 16,
        Enemy_Shield = 17,
        Enemy_DeBuff_Dot_Array = 18,
        Spot_Check = 19,
        Enemy_Frost_Array = 20,
        Enemy_Bleed_Array = 21,
        Enemy_Frost = 22,
        Enemy_Burn_Array = 23,
        Enemy_Poison_Array = 24,
        Enemy_Shock_Array = 25,
        Enemy_Silence = 26,
        Enemy_Blind = 27,
        Enemy_Silence_Array = 28,
        Enemy_Blind_Array = 29,
    }

    /// <summary>Outcome of applying an ability.</summary>
    public enum EApplyAbilityResult
    {
        /// <summary>
        /// Separate from Success, and many later members report that something was resisted,
        /// reflected or invalid. A test for anything but None is therefore no test for success;
        /// compare with the members that matter.
        /// </summary>
        None = 0,
        Success = 1,
        Damage = 2,
        Damage_Resist = 3,
        Debuff_Resist = 4,
        DebuffDot_FullCount = 5,
        SubtractShield = 6,
        ReflectDebuff = 7,
        ReflectDebuff_Shield = 8,
        AlreadyUncontrol = 9,
        Death = 10,
        Invalid = 11,
    }

    /// <summary>Effects of passive skills.</summary>
    public enum EPassiveAbilityType
    {
        None = 0,
        ArmorPer = 1,
        AttackPer = 2,
        HealthPer = 3,
        CriPer = 4,
        CriDamagePer = 5,
        FinalDamamgeUp = 6,
        SetActive1 = 7,
        SetActive2 = 8,
        Heal = 9,
        HealPer = 10,
        HealAttackPer = 11,
        ResUp = 12,
        AccuUp = 13,
        BuffTimePer = 14,
        DeBuffTimePer = 15,
        TakenCritDmgDown = 16,
        UncontrolTimePer = 17,
        FinalDamageDown = 18,
        CoolTimeAccelerate = 19,
        DeBuffResist = 20,
        /// <summary>
        /// The digit gives the value: UncontrolResist is 20 plus the digit, and ReflectDeBuff below
        /// is 23 plus the digit, so ReflectDeBuff3 is 26.
        /// </summary>
        UncontrolResist1 = 21,
        UncontrolResist2 = 22,
        UncontrolResist3 = 23,
        ReflectDeBuff1 = 24,
        ReflectDeBuff2 = 25,
        ReflectDeBuff3 = 26,
        Gigantes = 27,
        /// <summary>
        /// The Up group runs PPR, RCK, SCS, while the Dn group runs RCK, SCS, PPR. Partners are
        /// therefore not a fixed distance apart: PPR goes from 28 to 33, but RCK from 29 to 31.
        /// </summary>
        AgnstPPRDmgUp = 28,
        AgnstRCKDmgUp = 29,
        AgnstSCSDmgUp = 30,
        AgnstRCKDmgDn = 31,
        AgnstSCSDmgDn = 32,
        AgnstPPRDmgDn = 33,
        DamageLimit = 34,
        SilenceResist = 35,
        BlindResist = 36,
        BindingResist = 37,
        SpeedDownResist = 38,
        TimeStopResist = 39,
        BurnResist = 40,
        PoisonResist = 41,
        BleedResist = 42,
        ShockResist = 43,
        /// <summary>
        /// Includes None in its 44, so there are 43 real passive effects.
        /// </summary>
        Max = 44,
    }

    /// <summary>When a passive skill holds.</summary>
    public enum EPassiveSkillConditionType
    {
        Type,
        DoubleType,
        Group,
        Team,
        HealthPercent,
        LeaderHealthPercent,
        Master,
    }

    /// <summary>Instant effect: buff or debuff.</summary>
    public enum EInstantCategory
    {
        Instant_Buff,
        Instant_DeBuff,
    }

    /// <summary>What an instant effect changes.</summary>
    public enum EInstantBuff
    {
        /// <summary>
        /// Not interchangeable with EOnceApplyType despite shared names: AtkDown is 1 here and 19
        /// there. Up to CriDown at 9, even values raise and odd ones lower; CritDmgUp at 10 has no
        /// partner and ends that pattern, as AccuUp is 11.
        /// </summary>
        AtkUp = 0,
        AtkDown = 1,
        AtkSpdUp = 2,
        AtkSpdDown = 3,
        FinalDmgUp = 4,
        FinalDmgDown = 5,
        DefUp = 6,
        DefDown = 7,
        CritUp = 8,
        CriDown = 9,
        CritDmgUp = 10,
        AccuUp = 11,
        AccuDown = 12,
        CoolSubt = 13,
        CoolAdd = 14,
        ChgNormalAtk = 15,
        AddAnim = 16,
        Max = 17,
    }

    /// <summary>Instant debuffs (none named).</summary>
    public enum EInstantDebuff
    {
        None,
    }

    /// <summary>Who receives an instant effect.</summary>
    public enum EInstantTarget
    {
        Self,
        Random1,
        Random2,
        Self_Random1,
        Ally,
        All,
    }

    /// <summary>Shape of a drag-aimed skill.</summary>
    public enum EDraggableSkillType
    {
        /// <summary>
        /// Zero is a real shape, so a skill without drag aim has to be set to None explicitly.
        /// </summary>
        Area,
        Buff,
        Projectile,
        SingleTarget,
        Angle_20,
        Angle_30,
        Angle_60,
        Max,
        /// <summary>
        /// Placed after Max, at 8, so a loop from 0 up to Max covers the seven real shapes and
        /// leaves it out. An array sized by Max has no place for it.
        /// </summary>
        None,
    }

    /// <summary>What a drag-aim decal follows.</summary>
    public enum EDragableType
    {
        Character,
        Touch,
    }

    /// <summary>Aiming line of a drag-aimed skill.</summary>
    public enum EDragLineType
    {
        None,
        Melee,
        Range,
        Buff,
    }

    /// <summary>Shape of a drag-aim hit area.</summary>
    public enum EHitAreaType
    {
        None,
        Linear,
        LinearBox,
        Area,
    }

    /// <summary>Monster grades.</summary>
    public enum EMonsterGradeType
    {
        Normal,
        Elite,
        /// <summary>
        /// Lies between Elite and Boss, so a check for Elite or higher takes in gimmick monsters
        /// too, while Boss or higher takes in only Boss and Gigantes.
        /// </summary>
        Gimmick,
        Boss,
        Gigantes,
    }

    /// <summary>Effect of an item dropped in battle.</summary>
    public enum EDropItemEfficacyType
    {
        None,
        HP_UP,
        Chain_UP,
        CoolTime_UP,
        HP_PER,
        GOLD,
        RUBY,
    }

    /// <summary>Points counted for the best hero.</summary>
    public enum EMvpType
    {
        DamagePoint,
        HealPoint,
        BreakStack,
        Break,
        Max,
    }

    /// <summary>Battle counters kept by the client for achievements.</summary>
    public enum EClientAchieve_ConditionType
    {
        /// <summary>
        /// Starts at 3, and 0 to 2 have no name. Counters kept in an array need either nine places
        /// or an index of the value minus 3, which puts Boss_Kill_Count at 5.
        /// </summary>
        Guard_Break_Count = 3,
        Skill_Drag_Count = 4,
        Skill_Count = 5,
        Mon_Kill_Count = 6,
        Elite_Kill_Count = 7,
        Boss_Kill_Count = 8,
    }

    /// <summary>Style of floating battle numbers.</summary>
    public enum DAMAGE_FONT_TYPE
    {
        /// <summary>
        /// The seven styles have the same numbers as their namesakes in DAMAGE_FONT_DEPTH, so
        /// reordering either enum breaks that match. Max is 7 here, which is Zero there.
        /// </summary>
        DisAdvantage,
        Neutral,
        Advantage,
        Critical,
        CriticalDmg,
        Break,
        Miss,
        Max,
    }

    /// <summary>Drawing order of floating battle numbers.</summary>
    public enum DAMAGE_FONT_DEPTH
    {
        DisAdvantage = 0,
        Neutral = 1,
        Advantage = 2,
        Critical = 3,
        CriticalDmg = 4,
        Break = 5,
        Miss = 6,
        Zero = 7,
        Heal = 8,
        Immune = 9,
        State = 10,
        /// <summary>
        /// Stands last, at 11, rather than first, so an unset depth reads as DisAdvantage and not
        /// as None.
        /// </summary>
        None = 11,
    }

    /// <summary>Rank reached in break time.</summary>
    public enum BREAK_RANK
    {
        /// <summary>
        /// Ranks rise with their number, and None is below them all, so they can be compared
        /// directly: S at 5 beats B at 2, and SSS at 7 is the top.
        /// </summary>
        None,
        C,
        B,
        A,
        S,
        SS,
        SSS,
    }

    /// <summary>Frame of a buff icon.</summary>
    public enum BuffIconType
    {
        /// <summary>
        /// Adding 2 gives the Impossible variant of the same side: BadBuff 0 becomes 2 and GoodBuff
        /// 1 becomes 3.
        /// </summary>
        BadBuff,
        GoodBuff,
        BadBuffImpossible,
        GoodBuffImpossible,
    }

    /// <summary>Kind of stage event bonus.</summary>
    public enum EStageEventType
    {
        /// <summary>
        /// Lies outside the index range, as the bonuses start at 0. An unset field reads as Exp, so
        /// no bonus has to be assigned explicitly.
        /// </summary>
        None = -1,
        Exp = 0,
        Gold = 1,
        Stamina = 2,
    }

    /// <summary>Condition of a stage ability.</summary>
    public enum StageAbilityConditionType
    {
        /// <summary>
        /// Takes 0, so an ability without a set condition applies freely. It also counts towards
        /// Max, which is 6 for five hero conditions and this one.
        /// </summary>
        Unconditional = 0,
        NeedUnitSelvas = 1,
        NeedUnitMyers = 2,
        NeedUnitInua = 3,
        NeedUnitJin = 4,
        NeedUnitTraga = 5,
        Max = 6,
    }

    /// <summary>Side a stage ability applies to.</summary>
    public enum StageAbilityTargetType
    {
        AllyAll,
        EnemyAll,
        Max,
    }

    /// <summary>Condition of a saved versus tactic.</summary>
    public enum SkillUseConditionType
    {
        None = 0,
        MaxHP_Over = 1,
        MaxHP_Less = 2,
        CoolTime_Count = 3,
        Shield_Enable = 4,
        OurDebuff_Count = 5,
        EnemyDebuff_Count = 6,
        SkillStack_Count = 7,
        EnemyShield_Enable = 8,
        EnemyDebuff_Uncontrol = 9,
        EnemyDebuff_Bleeding = 10,
        EnemyDebuff_Burn = 11,
        EnemyDebuff_Freeze = 12,
        Max = 13,
    }

    /// <summary>Priority rule of a saved versus tactic.</summary>
    public enum SkillUsePriorityType
    {
        Priority_UseCondition,
        Priority_Fixed,
        /// <summary>
        /// Equals 2, the number of rules above, and is no rule itself.
        /// </summary>
        Priority_Max,
    }

    /// <summary>How a saved skill sequence repeats.</summary>
    public enum SkillSequenceApplyType
    {
        PlayOnce,
        PlayRepeat_CoolTime,
        PlayRepeat_Fixed,
        Max,
    }

    /// <summary>Star condition of a stage.</summary>
    public enum STAGE_CLEAR_TYPE
    {
        None = 0,
        Clear = 1,
        LimitTime = 2,
        CountryCount = 3,
        BattleTypeCount = 4,
        NoChain = 5,
        HeroCount = 6,
        BreakTimeRank = 7,
        DragSkillCount = 8,
        BreakCount = 9,
        ChainCount = 10,
        NoRevive = 11,
        UseFriend = 12,
        TeamHpPercent = 13,
        HeroGrade = 14,
    }

    /// <summary>Bits of the three star conditions in a clear flag.</summary>
    public enum STAGE_CLEAR_TYPE_ORDER
    {
        /// <summary>
        /// The values are powers of two, so several conditions fit in one number: First and Third
        /// give 1 | 4 = 5, and all three give 7. Test a single one with a bitwise and, since
        /// comparing 5 with First for equality fails. Another condition would have to take 8.
        /// </summary>
        None = 0,
        First = 1,
        Second = 2,
        Third = 4,
    }
}
