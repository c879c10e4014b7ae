/*
 * Holds the HUD's adjustable values and picks the look and depth of floating damage numbers.
 * GetDamageFontPrefab first chooses an array by side and team slot, then a place in it by the kind
 * of hit. The arrays are indexed by Style, so its order and their contents must agree. The
 * GetDamageFontDepth overloads rank the kinds of text, and the one for attributes goes through the
 * one for DAMAGE_FONT_DEPTH. UIBattleTextHUD reads battleTextHUD_maxDrawCount from here when it
 * starts.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The HUD's timings and the styles of floating numbers. It stands beside <see cref="UGameplayResourceDatas"/>.</summary>
public sealed class UGameplayUIDatas : Component
{
    /// <summary>The places in each array of styles.</summary>
    enum Style
    {
        /// <summary>
        /// Each value is an index into the style arrays, from 0 here to 6 for Miss. Reordering or
        /// inserting one would make filled arrays give the wrong style.
        /// </summary>
        Disadvantage,
        Neutral,
        Advantage,
        CriticalLabel,
        CriticalNumber,
        Break,
        Miss,
        /// <summary>
        /// Being last, it equals the number of styles, 7. It sizes the arrays and also stands for
        /// "no style" in GetDamageFontPrefab.
        /// </summary>
        Count,
    }

    // Skill icons.
    public float iconExpandScale = 1.5f,
        iconRestoreScale = 1.1f,
        skillIconShowDelayTime = 2,
        skillIconMoveTime = 0.8f,
        skillIconMoveDelayTime = 0.8f,
        uncontrolSkillMoveTime = 0.3f,
        uncontrolSkillMoveDelayTime = 1,
        disableUncontrolStackDelayTime = 0.8f,
        restoreUITime = 0.5f,
        bonusSkillCoolTimeSpeed = 17;
    public Picture? emptyCHAIconTexture;
    public SceneObject? disableEffectObject,
        statusFXCooltimeAcce,
        statusFXCooltimeDece,
        statusFXTimeStop,
        statusFXSilence,
        sourceCoolSubt,
        sourceCoolAdd,
        sourceStatusReleaseFX,
        sourceBonusCoolTimeFX,
        sourceCoolTimeCompleteFX;

    // Floating numbers, by side and by the attacker's place in the party.
    public int battleTextHUD_maxDrawCount = 5;
    public string hudTextPivotName = "HUDText_Pivot",
        hudHPBarPivotName = "HUDText_Pivot";
    /// <summary>
    /// Each side has three arrays for more than three slots: the leader's also serves TagForLeader,
    /// Sub_1 serves Secondary_1 and 3, and Sub_2 serves Secondary_2 and 4.
    /// </summary>
    public UIBattleTextHUD_Options?[] damage_Enemy_Leader_Prefabs = NoStyles(),
        damage_Enemy_Sub_1_Prefabs = NoStyles(),
        damage_Enemy_Sub_2_Prefabs = NoStyles(),
        damage_Player_Leader_Prefabs = NoStyles(),
        damage_Player_Sub_1_Prefabs = NoStyles(),
        damage_Player_Sub_2_Prefabs = NoStyles();
    /// <summary>
    /// GetDamageFontPrefab does not return these, so whoever shows a zero, a heal or an immunity
    /// has to take them from here.
    /// </summary>
    public UIBattleTextHUD_Options? Damage_Zero_Prefab,
        Damage_Heal_Prefab,
        Damage_Immune_Prefab;

    // Bars of health.
    public SceneObject? monsterStatusBar;
    public float monsterStatusDist = 15,
        middleGaugeDecreaseWaitingTime = 1,
        middleGaugeDecreaseValue = 0.02f;

    // Openings.
    public float bossIntroUIShowTime = 2,
        tutorialBenares = 0.7f,
        tutorialJuliang = 3.6f,
        actorAnimSpeed = 0.5f;
    public bool isTutorialBenaresShow;

    // The steps of the results, in seconds.
    public float stayTime = 1,
        fadeInTime = 1,
        fadeOutTIme = 1;
    public Curve fadeOutCurve = new();
    public float waitTimeForTitle = 1.5f,
        waitTimeForClearType = 0.5f,
        waitTimeForGoldUp = 0.9f,
        waitTimeForAccountLevelUp = 0.3f,
        waitTimeForUnitLevelUp = 0.5f,
        expBarLimitTime = 2.6f,
        waitTimeForResultBox = 1.4f,
        waitTImeForFailGuidePopup = 0.4f;

    /// <summary>
    /// Makes a new array at each call, so that the fields don't share one. All places start as
    /// null, which means no style.
    /// </summary>
    static UIBattleTextHUD_Options?[] NoStyles() => new UIBattleTextHUD_Options?[(int)Style.Count];

    /// <param name="isString">For the word above a critical number.</param>
    public UIBattleTextHUD_Options? GetDamageFontPrefab(
        bool isBreak,
        bool isCritical,
        bool isMiss,
        bool isEnemy,
        ETeamSlotType inTeamSlotType,
        EClientGameDataID inAttrInteractionType,
        bool isString
    )
    {
        // A slot not named here gets an empty array, which ends as null at the length check below.
        var styles = inTeamSlotType switch
        {
            ETeamSlotType.TeamSlot_Leader or ETeamSlotType.TeamSlot_TagForLeader => isEnemy
                ? damage_Enemy_Leader_Prefabs
                : damage_Player_Leader_Prefabs,
            ETeamSlotType.TeamSlot_Secondary_1 or ETeamSlotType.TeamSlot_Secondary_3 => isEnemy
                ? damage_Enemy_Sub_1_Prefabs
                : damage_Player_Sub_1_Prefabs,
            ETeamSlotType.TeamSlot_Secondary_2 or ETeamSlotType.TeamSlot_Secondary_4 => isEnemy
                ? damage_Enemy_Sub_2_Prefabs
                : damage_Player_Sub_2_Prefabs,
            _ => [],
        };
        // The arms are tried from the top, so a break wins over a critical, a critical over a
        // miss, and all three over the attribute. A hit that is both critical and a miss, with
        // isString false, gives CriticalNumber, index 4.
        var style = inAttrInteractionType switch
        {
            _ when isBreak => Style.Break,
            _ when isCritical => isString ? Style.CriticalLabel : Style.CriticalNumber,
            _ when isMiss => Style.Miss,
            EClientGameDataID.ATTR_Disadvantage_DamageRate => Style.Disadvantage,
            EClientGameDataID.ATTR_Neutral_DamageRate => Style.Neutral,
            EClientGameDataID.ATTR_Advantage_DamageRate => Style.Advantage,
            _ => Style.Count,
        };
        // The arrays are public and may be replaced by shorter ones, hence the length check: Miss,
        // index 6, in an array of five gives null instead of an exception.
        return style != Style.Count && (int)style < styles.Length ? styles[(int)style] : null;
    }

    /// <summary>
    /// Covers only the attribute: Neutral and Advantage come out as 1, while Disadvantage and all
    /// other values come out as 0. For a break, a critical or a heal, call the other overload.
    /// </summary>
    public int GetDamageFontDepth(EClientGameDataID inAttrInteractionType) =>
        GetDamageFontDepth(
            inAttrInteractionType switch
            {
                EClientGameDataID.ATTR_Disadvantage_DamageRate => DAMAGE_FONT_DEPTH.DisAdvantage,
                EClientGameDataID.ATTR_Neutral_DamageRate => DAMAGE_FONT_DEPTH.Neutral,
                EClientGameDataID.ATTR_Advantage_DamageRate => DAMAGE_FONT_DEPTH.Advantage,
                _ => DAMAGE_FONT_DEPTH.None,
            }
        );

    /// <summary>Is added to a label's own depth: what matters more lies above.</summary>
    public int GetDamageFontDepth(DAMAGE_FONT_DEPTH inDamageType) =>
        inDamageType switch
        {
            DAMAGE_FONT_DEPTH.Neutral or DAMAGE_FONT_DEPTH.Advantage => 1,
            DAMAGE_FONT_DEPTH.Break => 3,
            DAMAGE_FONT_DEPTH.Critical => 4,
            DAMAGE_FONT_DEPTH.CriticalDmg => 5,
            DAMAGE_FONT_DEPTH.Zero => 6,
            DAMAGE_FONT_DEPTH.Miss => 7,
            DAMAGE_FONT_DEPTH.Heal or DAMAGE_FONT_DEPTH.Immune => 8,
            DAMAGE_FONT_DEPTH.State => 9,
            _ => 0,
        };
}

/// <summary>Marks the object that the HUD's events are sent to.</summary>
public sealed class UGameplayUIEvents : Component;
