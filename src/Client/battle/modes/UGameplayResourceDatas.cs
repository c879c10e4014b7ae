/*
 * Keeps the effects, sounds, colours and numbers that battle code looks up, and has no methods: it
 * neither checks nor changes them. Slots without an initialiser begin as null, zero or false, so
 * whoever reads one has to cope with an empty slot. AProjectile shows one such path: on a hit it
 * goes through UGameplayInfo's gameplayRes, copies the three stiffen values into itself and slows
 * its flight by them. The fields are public and shared, so a value changed during a battle reaches
 * later reads, but not copies already taken.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What all battles show and sound like, and their tuning. It stands on the object tagged "GameController".</summary>
public sealed class UGameplayResourceDatas : Component
{
    // The template sets of the kinds of battle.
    public UGameplayModePrefabs? adventrueModePrefab,
        chronicleModePrefab,
        pvpModePrefab,
        tutorialModePrefab,
        regionRaidModePrefab,
        guildDominionModePrefab;

    // Under the feet.
    public SceneObject? CHA_ShadowPrefab,
        leaderBottomRingPrefab,
        remoteBottomRingPrefab,
        enemyLeaderBottomRingPrefab,
        enemyBottomRingPrefab;
    public Color pvpPlayerUnitRingColor = Color.White,
        pvpEnemyUnitRingColor = Color.White;
    public Material? pvpLeaderRemoteMaterial,
        pvpRemoteMaterial;

    // Hits. The usual effect lies between two offsets: sideways, and up.
    public SceneObject? takeHitFXPrefab,
        takeCriticalHitFXPrefab;
    public AudioClip? takeCriticalHitSoundFXClip;
    /// <summary>
    /// With both left at zero the range shrinks to one point, and the place of the effect does not
    /// vary.
    /// </summary>
    public Vector2 takeHitOffsetMin,
        takeHitOffsetMax;
    public UIBattleTextHUD_Options_Buff? resistImgOption,
        missImgOption,
        breakImgOption;

    // A monster winds up.
    public string skillAlertEffectBoneName = "Fx_Center";
    public SceneObject? eliteSkillAlertFXPrefab,
        bossSkillAlertFxPrefab,
        preSkillSpotFXPrefab;
    public float preSkillSpotIconMovePos,
        preSkillSpotScale = 1.13f,
        preSkillSpotUpSpeed = 0.3f,
        preSkillSpotDownSpeed = 0.3f;
    public SceneObject? skillSpotFXPrefab,
        eliteSkillSpotFXPrefab;

    // Its guard.
    public SceneObject? skillGuardCancelFXPrefab;
    public AudioClip? guardStackRespawnSound,
        guardStackBreakSound;
    public SceneObject? guardStackRedStartFXPrefab,
        guardStackBlueStartFXPrefab,
        guardStackRedEndFXPrefab,
        guardStackBlueEndFXPrefab;
    public float guardStackCreateTime = 0.1f,
        guardStackDelayTIme = 1;

    // It is broken, or resists.
    public string skillWeakBreakEffectBoneName = "Fx_Center";
    /// <summary>
    /// Six of these form a grid: broken, resisted, or resisted ByNotify, each once plain and once
    /// for a boss. takeHitBreakWeakTimeFXPrefab stands outside it.
    /// </summary>
    public SceneObject? skillWeakBreakFXPrefab,
        skillResistWeakBreakFXPrefab,
        skillResistWeakBreakByNotifyFXPrefab,
        skillBossWeakBreakFXPrefab,
        skillBossResistWeakBreakFXPrefab,
        skillBossResistWeakBreakByNotifyFXPrefab,
        takeHitBreakWeakTimeFXPrefab;
    /// <summary>
    /// The sounds divide differently from the effects above: the variant here is Elite, not Boss.
    /// The three numbered clips are separate fields, so code that picks one has to name each of
    /// them.
    /// </summary>
    public AudioClip? skillWeakBreakSoundFXClip,
        skillWeakBreakEliteSoundFXClip,
        takeHitBreakWeakTimeSoundFXClip_1,
        takeHitBreakWeakTimeSoundFXClip_2,
        takeHitBreakWeakTimeSoundFXClip_3;
    public float skillWeakShowEffectTime = 0.6f;

    // Shakes of the camera.
    public UCameraShake? skillGuardCancelShakePrefab,
        ourCriticalHitCameraShakePrefab,
        takeHitWeakBreakCameraShakePrefab,
        enemyDieCameraShakePrefab;
    /// <summary>
    /// 1 is neutral for a factor; 0.5 would halve a shake.
    /// </summary>
    public float cameraShakeScale = 1;

    // Coming and falling.
    public SceneObject? spawnMonsterFXPrefab,
        dieMonsterFXPrefab,
        dieMonsterFXPrefab_Second,
        dieBossMonsterFXPrefab,
        dieBossMonsterFXPrefab_Second,
        diePVPRemoteAllyFXPrefab,
        diePVPRemoteEnemyFXPrefab;
    public string dieMonsterFXBoneName = "Bip001 Head";
    public AudioClip? dieMonsterSoundClip,
        dieBossMonsterSoundClip;

    // A debuff is resisted.
    public SceneObject? resistDebuffFXPrefab;
    public string attachResistDebuffFXBoneName = "Fx_Center";
    public int resistDebuffStringTableID;
    /// <summary>
    /// FromBytes takes channels from 0 to 255, so 235 stands for 235 / 255, about 0.92.
    /// </summary>
    public Color resistSkillColor = Color.FromBytes(255, 235, 4),
        resistSkillEffectColor = Color.White;

    // Aiming: shapes and marks.
    public SceneObject? draggable_PlaneMeshPrefab,
        draggable_SingleTarget_MarkUIPrefab,
        draggable_PVP_SingleTarget_MarkUIPrefab,
        draggable_DotEffect_BufFXPrefab,
        draggable_Tag_MarkUIPrefab;
    /// <summary>
    /// Angle shapes have a material each for 20, 30 and 60 degrees; an angle in between has none of
    /// its own here.
    /// </summary>
    public Material? draggable_RoundMAT,
        draggable_BossAttackRoundMAT,
        draggable_Line_MeleeMAT,
        draggable_Line_RangeMAT,
        draggable_Line_ProjectileMAT,
        draggable_SideLine_ProjectMAT,
        draggable_SideLine_AngleMAT,
        draggable_RangeMAT,
        draggable_DirectionMAT,
        draggable_degree20_AngleMAT,
        draggable_degree30_AngleMAT,
        draggable_degree60_AngleMAT,
        draggable_Line_BufMAT,
        draggable_Round_BufMAT,
        draggable_Dot_BufMAT;

    // Aiming: colours.
    public bool colorShare,
        enemyColorShare;
    /// <summary>
    /// The fourth byte, where given, is the alpha: 71 is 71 / 255, about 0.28, 50 about 0.2 and 200
    /// about 0.78, so those shapes let the ground show through. Buff, projectile, angle and area
    /// colours exist once more for the enemy with equal starting values, so a change to one side
    /// leaves the other as it was.
    /// </summary>
    public Color draggable_EnemyColor = Color.FromBytes(255, 152, 152),
        draggable_OurColor = Color.FromBytes(116, 255, 116),
        draggable_MaxRangeColor = Color.FromBytes(116, 255, 116),
        draggable_BufColor = Color.FromBytes(116, 255, 116),
        draggable_ProjectileColor = Color.FromBytes(166, 202, 253, 71),
        draggable_AngleColor = Color.FromBytes(50, 150, 50, 50),
        draggable_AreaColor = Color.FromBytes(255, 152, 152),
        draggable_EnemyBufColor = Color.FromBytes(116, 255, 116),
        draggable_EnemyProjectileColor = Color.FromBytes(166, 202, 253, 71),
        draggable_EnemyAngleColor = Color.FromBytes(50, 150, 50, 50),
        draggable_EnemyAreaColor = Color.FromBytes(255, 152, 152),
        draggable_DirArrowColor = Color.FromBytes(200, 200, 200, 200),
        draggableTarget_Color = Color.FromBytes(255, 0, 0);

    // Aiming: reach, scrolling and sizes.
    public float maxDraggableDist = 15,
        meleeLineTexAniSpeed = 0.4f,
        rangeLineTexAniSpeed = 4,
        projectileTexAniSpeed = 5,
        projectileUVScale = 4,
        dirArrowScale = 1,
        dirArrowOffset = 0.5f;

    // Aiming: heights above the ground, so that the shapes lie on each other in this order.
    public float directionArrowHeight = 0.04f,
        lineHeight = 0.038f,
        rangeRoundHeight = 0.036f,
        enemyRangeRoundHeight = 0.034f,
        bufRangeHeight = 0.032f,
        readerMarkHeight = 0.03f,
        draggableRangeMaxHeight = 0.028f;

    // The tag hero.
    public Material? tagSkillDecal_Mat;
    public Color tagSkillDecal_Color = Color.FromBytes(0, 0, 255);
    public float tagSkillDecal_Scale = 2,
        tagUIAnimationDelay = 0.2f;
    public Vector3 tagMarkPos,
        tagMarkScale;
    public string tagDashAnimName = "Tag_Dash",
        tagHideAnimName = "Tag_Hide";
    public SceneObject? tagSpawnEffect,
        tagDragSpawnEffect,
        tagSkillCancelEffect,
        tagHideEffect;

    // Tints of bodies.
    public Color inBufRange_Color = Color.FromBytes(0, 80, 180),
        enemyDefaultHit_Color = Color.FromBytes(180, 180, 180),
        enemyCriticalHit_Color = Color.White,
        ourDefaultHit_Color = Color.FromBytes(255, 0, 0),
        ourCriticalHit_Color = Color.FromBytes(255, 0, 0),
        freezing_Color = Color.FromBytes(0, 139, 255),
        burning_Color = Color.FromBytes(255, 90, 0),
        bleeding_Color = Color.FromBytes(232, 36, 36),
        poisoning_Color = Color.FromBytes(34, 128, 5),
        electricShock_Color = Color.FromBytes(255, 235, 4),
        weakBreakTakeHit_Color = Color.FromBytes(255, 90, 0);
    public float takeHit_Duration = 0.1f,
        debuffDiffPower = 0.4f,
        guildDominionMonsterDiffusePower = 0.1f;

    // Lights on their rims.
    public Color revSkill_RimColor = Color.FromBytes(255, 173, 86),
        showTag_RimColor = Color.FromBytes(62, 151, 255),
        skillImmuneRed_RimColor = Color.FromBytes(255, 0, 0),
        skillImmuneBlue_RimColor = Color.FromBytes(0, 0, 255),
        skillImmuneNC_RimColor = Color.FromBytes(0, 255, 0);
    /// <summary>
    /// Each look is spread over three declarations that share a prefix: its colour above, its EXP
    /// here and its AMP below. A new look needs an entry in all three.
    /// </summary>
    public float revSkill_RimEXP = 1,
        showTag_RimEXP = 1,
        skillImmuneRed_RimEXP = 1,
        skillImmuneBlue_RimEXP = 1,
        skillImmuneNC_RimEXP = 1;
    public float revSkill_RimAMP = 15,
        showTag_RimAMP = 5,
        skillImmuneRed_RimAMP = 5,
        skillImmuneBlue_RimAMP = 5,
        skillImmuneNC_RimAMP = 5;

    // Who is hit recoils, and who hits stops for a moment.
    public string recoilBoneName = "Bip001";
    public float recoilDist = 0.8f,
        recoilScale = 0.5f,
        recoilTime = 0.1f;
    /// <summary>
    /// AProjectile drops to stiffenSpeedRate at once, waits out the blend time on its first stop
    /// only, then counts the duration down. With these numbers the first stop lasts about 0.05 +
    /// 0.1 = 0.15 s and later ones 0.1 s; at 10 metres a second the first covers about 0.015 metres
    /// instead of 1.5. A duration of 0 or less turns the stop off there.
    /// </summary>
    public float stiffenBlendInTime = 0.05f,
        stiffenDuration = 0.1f,
        stiffenSpeedRate = 0.01f;

    /// <summary>Heroes run to an enemy that is so far away, and stop so far before it.</summary>
    public float dashActiveDistance = 10,
        dashStopOffset = 1;

    /// <summary>Below this share of the party's health the HUD warns.</summary>
    public float hpWarningValue = 0.3f;

    // The time runs out; in seconds.
    public AudioClip? normalAlramSoundClip,
        lastAlramSoundClip;
    /// <summary>
    /// The tick does not divide the span evenly: 10 / 1.5 is about 6.7, so six full ticks fit in
    /// and one second is left over.
    /// </summary>
    public float inGameplayLastAlarmTIme = 10,
        inGameplayLastAlarmTImeTick = 1.5f;

    // Voices, and their chances in percent.
    public VoicePlayType voicePlayType = VoicePlayType.Change;
    /// <summary>
    /// Whole numbers, unlike the share in hpWarningValue: 50 is one time in two, 30 is three times
    /// in ten.
    /// </summary>
    public int commonVoiceRandom = 50,
        beAttackedVoiceRandom = 30;
}
