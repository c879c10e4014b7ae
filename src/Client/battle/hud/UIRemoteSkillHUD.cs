/*
 * Remembers what a hero's two skills are doing and paints it on their widgets. PostAwake comes
 * first, as it resets that state; PreStart then shows a hero, and from there on callers push
 * cool-downs, stacks, status effects and monsters to break. Arrays indexed by skill hold the last
 * report, which lets ShowSkill paint a cool-down told before the hero appeared and lets IsReady
 * decide about the break hint. The hint depends on three things together: the count of waiting
 * monsters, the cool-down state and the mark of a deactivated skill.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A hero's panel with its two skills. It never looks at the battle: skills, buffs and monsters tell it every change. What is said of
/// a chain skill shows on the main skill's widgets.
/// </summary>
public sealed class UIRemoteSkillHUD : Component
{
    /// <summary>
    /// Length of the arrays below; a skill used as an index must lie from 0 to one below Max.
    /// </summary>
    const int SkillCount = (int)ESkillEnumType.Max;
    const string BonusInClip = "UI_Animation_Ingame (PvP_BonusCoolTime_Up)",
        BonusOutClip = "UI_Animation_Ingame (PvP_BonusCoolTime_Down)";

    /// <summary>
    /// Loops run over these two and not over all skill kinds, because Of leads other kinds to the
    /// main widgets, which would then be handled twice.
    /// </summary>
    static readonly ESkillEnumType[] ownSkills = [ESkillEnumType.Main, ESkillEnumType.Sub];
    static readonly Color spentIcon = new(0.5f, 0.5f, 0.5f);

    public TextureWidget? icon_UnitTexture;
    public Sprite? icon_Battle;
    public Label? label_UnitName,
        label_UnitLevel;
    public SkillWidgets main,
        sub;
    public Color color_NormalCooltime = Color.Black,
        color_StackTypeCooltime = Color.Yellow,
        color_TimeStopCooltime = Color.Red;

    // By ESkillEnumType.
    readonly ECooltimeType[] cooltimeType = new ECooltimeType[SkillCount];
    readonly bool[] isSkillCoolTime = new bool[SkillCount];

    /// <summary>What the skills told last. They may do so before the hero is shown.</summary>
    readonly int[] stacks = new int[SkillCount];

    /// <summary>How many monsters are waiting to be broken by the skill.</summary>
    readonly int[] skillSpotCount = new int[SkillCount];

    /// <summary>
    /// Static, so shared by all panels. PreStart clears it whenever a panel gets a hero; a value
    /// set before the last panel has started is lost.
    /// </summary>
    public static bool isContainResistSkill { get; set; }

    public ETeamSlotType currentSlotType { get; private set; } = ETeamSlotType.TeamSlot_INVALID;
    public ESpawnActorType currentSpawnActorType { get; private set; } = ESpawnActorType.Spawn_LocalRemote;

    /// <summary>The first ability of each skill at the hero's level.</summary>
    public UTable_ActiveSkillAbility?[] activeSkillAbilTable { get; } = new UTable_ActiveSkillAbility?[SkillCount];

    public UISlot_Skill main_Slot => main.slot;
    public UISlot_Skill sub_Slot => sub.slot;

    static UGameplayUIDatas? Tuning => UGameplayInfo.instance?.gameplayUIRes;

    /// <summary>
    /// The three lookups differ only for skills other than Main and Sub. For a chain skill this one
    /// gives the main widgets, OfOwn gives null and EffectsOf gives the sub widgets.
    /// </summary>
    SkillWidgets Of(ESkillEnumType skill) => skill == ESkillEnumType.Sub ? sub : main;

    /// <summary>For effects that a chain skill doesn't have.</summary>
    SkillWidgets? OfOwn(ESkillEnumType skill) => skill is ESkillEnumType.Main or ESkillEnumType.Sub ? Of(skill) : null;

    /// <summary>For effects that a chain skill shows beside the main skill's widgets.</summary>
    SkillWidgets EffectsOf(ESkillEnumType skill) => skill == ESkillEnumType.Main ? main : sub;

    public UISlot_Skill GetSkillSlot(ESkillEnumType inSlot) => Of(inSlot).slot;

    public void SetEnableSlots(bool isEnable) => main.slot.IsEnable = sub.slot.IsEnable = isEnable;

    // --- setting up ---

    public void PostAwake(ETeamSlotType inSlotType, ESpawnActorType inSpawnActorType)
    {
        currentSlotType = inSlotType;
        currentSpawnActorType = inSpawnActorType;
        foreach (var skill in ownSkills)
        {
            Of(skill).SetUp(Tuning);
            Of(skill).slot.OnPostAwake(inSlotType, skill, inSpawnActorType);
            // Not cooling, with one stack, is the state assumed until a skill reports something
            // else; ShowSkill later paints from it.
            SetActiveCoolTime(skill, false, 1);
            SetReserveSkillMark(skill, false);
            SetActiveSkillIcon(skill, true);
        }
    }

    /// <summary>Shows this hero; without one the panel hides.</summary>
    public void PreStart(UNetworkUnitData? inUnitData)
    {
        if (inUnitData == null)
        {
            Object.SetActive(false);
            return;
        }
        isContainResistSkill = false;
        var unit = Tables.GetUnitTable(inUnitData.unitTableID);
        ShowHero(inUnitData, unit);
        var stat = unit == null ? null : Tables.GetRemoteStatTable(unit.id);
        // Without a unit or stat row the id becomes 0 and the call is still made, so that widgets
        // left from an earlier hero are updated too.
        ShowSkill(ESkillEnumType.Main, stat?.main_skill_id ?? 0, inUnitData);
        ShowSkill(ESkillEnumType.Sub, stat?.sub_skill_id ?? 0, inUnitData);
        Object.SetActive(true);
    }

    void ShowHero(UNetworkUnitData record, UTable_Unit? unit)
    {
        icon_Battle?.Object.SetActive(unit != null);
        label_UnitName?.Object.SetActive(unit != null);
        label_UnitLevel?.Object.SetActive(unit != null);
        if (unit == null)
        {
            // An unknown unit still gets a panel: the empty picture, with name, level and battle
            // icon hidden.
            icon_UnitTexture?.Picture = Tuning?.emptyCHAIconTexture;
            return;
        }
        icon_UnitTexture?.Picture = UGameStatices.GetUnitTexture(record.unitTableID, record.EquipCostumeTableID);
        icon_Battle?.Source = UGameStatices.GetBattleTypeToAtlas((EUnitBattleStyleType)unit.battle_type, inBattle: true);
        label_UnitName?.Text = unit.GetUnitName();
        label_UnitLevel?.Text = record.unitLevel.ToString();
    }

    void ShowSkill(ESkillEnumType skill, int skillID, UNetworkUnitData record)
    {
        var widgets = Of(skill);
        var row = Tables.GetRemoteSkillTable(skillID);
        widgets.iconSkillTex.Picture = row?.GetSkillTexture();
        // A skill without a row loses its picture and its collider, and its cool-down widgets are
        // hidden below.
        widgets.slot.MyCollider?.Enabled = row != null;
        // Off until the end of this method, where a break_point above 0 turns it on again.
        // Cor_TutoSkillEffect relies on that state to find the skills that break a guard.
        widgets.stackObject?.SetActive(false);
        if (row == null)
        {
            widgets.markCoolTimeFill?.Object.SetActive(false);
            widgets.numberCoolTime?.Object.SetActive(false);
            widgets.numberStackCoolTime?.Object.SetActive(false);
            return;
        }
        widgets.slot.BindToHUD();

        var level = Tables.GetRemoteSkillLevelTable(row.GetRemoteSkillLevelTableID(record.skillLevels[(int)skill]));
        // A missing level row or an empty ability list gives id 0. If no ability is found, kind
        // and colour of the cool-down are not touched.
        if (Tables.GetActiveSkillAbility(level?.Skill_Abilitys1.FirstOrDefault() ?? 0) is { } ability)
        {
            activeSkillAbilTable[(int)skill] = ability;
            // Must be set before the next two lines: FillColor and SetActiveCoolTime both read it.
            cooltimeType[(int)skill] = row.cool_type;
            widgets.markCoolTimeFill?.Color = FillColor(skill);
            // Passes the remembered values back in, so the state stays the same and only the
            // painting is done, now with the right kind.
            SetActiveCoolTime(skill, isSkillCoolTime[(int)skill], stacks[(int)skill]);
        }

        // For a Stack skill with cool_type_value 3 this passes 3 here and 0 for the charge widgets
        // below; for a Charge skill it is the reverse, and for other kinds both get 0.
        SkillWidgets.ShowFirst(widgets.stackTypeObject, row.cool_type == ECooltimeType.Stack ? row.cool_type_value : 0);
        SkillWidgets.ShowFirst(widgets.chargeTypeObject, row.cool_type == ECooltimeType.Charge ? row.cool_type_value : 0);
        if (level is not { break_point: > 0 })
            return;
        widgets.stackObject?.SetActive(true);
        if (widgets.stackCountImg is { } number)
            UGameStatices.SetStackCountImg(level.break_point, number);
    }

    // --- cool-downs ---

    bool IsNormal(ESkillEnumType skill) => cooltimeType[(int)skill] == ECooltimeType.Normal;

    Color FillColor(ESkillEnumType skill) => IsNormal(skill) ? color_NormalCooltime : color_StackTypeCooltime;

    public void SetActiveCoolTime(ESkillEnumType inSlot, bool isActive, int inStack)
    {
        // A monster may have been counted while the skill was cooling, when
        // CheckWeakBreakTypeSkill held the hint back; the end of the cool-down makes up for it.
        if (!isActive && skillSpotCount[(int)inSlot] > 0)
            ShowSpotUnlessLocked(inSlot);
        isSkillCoolTime[(int)inSlot] = isActive;
        stacks[(int)inSlot] = inStack;
        // The report is stored above before this return, so it isn't lost while the kind is still
        // None.
        if (cooltimeType[(int)inSlot] == ECooltimeType.None)
            return;
        var widgets = Of(inSlot);
        var isNormal = IsNormal(inSlot);
        widgets.markCoolTimeFill?.Object.SetActive(isActive);
        widgets.numberCoolTime?.Object.SetActive(isActive && isNormal);
        widgets.numberStackCoolTime?.Object.SetActive(isActive && !isNormal);
        // A normal skill is greyed while it cools. The other kinds cool while still usable: with 1
        // stack left the number runs but the icon stays white, and only at 0 stacks does it turn
        // grey.
        var isSpent = isNormal ? isActive : inStack < 1;
        widgets.iconSkillTex.Color = isSpent ? spentIcon : Color.White;
    }

    public void SetActiveStackIcon(ESkillEnumType inSlot, ECooltimeType inCoolType, int inStack)
    {
        if (Lights(inSlot, inCoolType) is { } lights)
            SkillWidgets.ShowFirst(lights, inStack);
    }

    /// <summary>
    /// Null for kinds without lights; callers take that as nothing to show or, in IsReady, as not
    /// ready.
    /// </summary>
    List<SceneObject>? Lights(ESkillEnumType skill, ECooltimeType kind) =>
        kind switch
        {
            ECooltimeType.Stack => Of(skill).stackTypeActiveObject,
            ECooltimeType.Charge => Of(skill).chargeTypeActiveObject,
            _ => null,
        };

    /// <summary>Called in every frame of a cool-down. The runtime keeps the texts of small numbers, so this makes no garbage.</summary>
    public void ReflashCoolTime(ESkillEnumType inSlot, int inSeconds, float inRatio, bool isBonus)
    {
        var widgets = Of(inSlot);
        var seconds = inSeconds.ToString();
        // Each call fills one set and empties the other. With 7 seconds and ratio 0.4, a normal
        // skill shows fill 0.4 and "7" on its usual widgets; as a bonus the same values go to the
        // bonus widgets and the usual ones get 0 and blank text.
        widgets.markCoolTimeFill?.FillAmount = isBonus ? 0 : inRatio;
        widgets.numberCoolTime?.Text = !isBonus && IsNormal(inSlot) ? seconds : "";
        widgets.numberStackCoolTime?.Text = !isBonus && !IsNormal(inSlot) ? seconds : "";
        widgets.markBonusCoolTimeFill?.FillAmount = isBonus ? inRatio : 0;
        widgets.numberBonusCoolTime?.Text = isBonus ? seconds : "";
    }

    /// <summary>
    /// Less than one second shows blank, not "0".
    /// </summary>
    public void ReflashBonusCoolTime(ESkillEnumType inSlot, int inSeconds) =>
        Of(inSlot).bonusCoolTime?.Text = inSeconds < 1 ? "" : inSeconds.ToString();

    public void PlayBonusCoolTimeUpAnim(ESkillEnumType inSlot)
    {
        if (Of(inSlot) is not { bonusCoolTimeAnim: { } clips } widgets)
            return;
        widgets.bonusCoolTimeRootObject?.SetActive(true);
        clips.Play(BonusInClip);
    }

    public void PlayBonusCoolTimeDownAnim(ESkillEnumType inSlot) => StartTask(EndBonus(inSlot));

    IEnumerator EndBonus(ESkillEnumType skill)
    {
        if (Of(skill) is not { bonusCoolTimeAnim: { } clips } widgets)
            yield break;
        OfOwn(skill)?.PlayOnce(widgets.SourceBonusCoolTimeFX);
        clips.Play(BonusOutClip);
        // The root stays visible until the clip has ended, as hiding it sooner would cut the
        // motion off. The sound therefore comes at the end too.
        while (clips.IsPlaying(BonusOutClip))
            yield return null;
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_PVP_SkilCoolTime_02_Down);
        widgets.bonusCoolTimeRootObject?.SetActive(false);
    }

    // --- marks and status effects ---

    public void SetReserveSkillMark(ESkillEnumType inSlot, bool isActive)
    {
        // Of would answer None with the main widgets, so without this check the main skill's mark
        // would change.
        if (inSlot != ESkillEnumType.None)
            Of(inSlot).markReserveSkill?.Object.SetActive(isActive);
    }

    public void UnReserveSkillMark()
    {
        foreach (var skill in ownSkills)
            SetReserveSkillMark(skill, false);
    }

    /// <summary>
    /// The mark stands for the opposite, so it is hidden when the skill is active.
    /// ShowSpotUnlessLocked reads the same mark to keep the hint off a locked skill.
    /// </summary>
    public void SetActiveSkillIcon(ESkillEnumType inSlot, bool isActive) =>
        Of(inSlot).markDeactiveSkill?.Object.SetActive(!isActive);

    public void ShowStatus_CooltimeAcce(ESkillEnumType inSlot, bool isShow)
    {
        if (OfOwn(inSlot) is { } widgets)
            ShowStatus(inSlot, widgets.StatusFXCooltimeAcce, isShow);
    }

    public void ShowStatus_CooltimeDece(ESkillEnumType inSlot, bool isShow)
    {
        if (OfOwn(inSlot) is { } widgets)
            ShowStatus(inSlot, widgets.StatusFXCooltimeDece, isShow);
    }

    public void ShowStatus_TimeStop(ESkillEnumType inSlot, bool isShow)
    {
        // The colour goes to the widgets of Of and the effect to those of EffectsOf, so a chain
        // skill tints the main fill but lights the sub's effect. Ending it restores the colour of
        // the skill's kind.
        Of(inSlot).markCoolTimeFill?.Color = isShow ? color_TimeStopCooltime : FillColor(inSlot);
        ShowStatus(inSlot, EffectsOf(inSlot).StatusFXTimeStop, isShow);
    }

    void ShowStatus(ESkillEnumType skill, SceneObject? effect, bool isShow)
    {
        effect?.SetActive(isShow);
        // The end of an effect plays a release, except for a chain skill, for which OfOwn gives
        // null.
        if (!isShow)
            OfOwn(skill)?.PlayRelease();
    }

    public void ShowStatus_Silence(ESkillEnumType inSlot, bool isShow) => EffectsOf(inSlot).StatusFXSilence?.SetActive(isShow);

    /// <summary>Shows nothing: the falling number says enough.</summary>
    public void ShowStatus_StartCooltimeSubt(ESkillEnumType inSlot) { }

    public void ShowStatus_StartCooltimeAdd(ESkillEnumType inSlot, float inValue) =>
        OfOwn(inSlot)?.PlayOnce(Of(inSlot).SourceCoolAdd);

    /// <summary>
    /// For a chain skill the main widgets play the effect that the sub widgets hold.
    /// </summary>
    public void Show_CoolTimeCompleteFX(ESkillEnumType inSlot) => Of(inSlot).PlayOnce(EffectsOf(inSlot).SourceCoolTimeCompleteFX);

    public void ActiveChainSkillEffect(bool isActive, bool isFullEffect)
    {
        foreach (var skill in ownSkills)
        {
            var widgets = Of(skill);
            // Light and root are separate: the light follows isFullEffect and the root isActive.
            // The tweeners are replayed only when the light is to be shown.
            if (isFullEffect)
                UGameStatices.ReplayTweeners(widgets.chainSkill_IconLight?.Object);
            widgets.chainSkill_IconLight?.Object.SetActive(isFullEffect);
            widgets.chainSkill_Root?.SetActive(isActive);
        }
    }

    // --- the hint at skills that break a monster's guard ---

    public void CheckWeakBreakTypeSkill(ARemotePawn? inRemote, AMonsterPawn inMobPawn)
    {
        foreach (var skill in ownSkills)
        {
            // A missing pawn, skill system, skill or row makes the left side null, which differs
            // from Uncontrol, so that skill is passed over.
            if (inRemote?.MySkillSystemForRemote?.GetRemoteSkill(skill)?.table?.ai_type != ESkillAIType.Uncontrol)
                continue;
            // Counted even if the skill isn't ready, so that the hint can follow when the
            // cool-down ends. Each count needs one later call of EndWeakBreakSkillActiveDirection,
            // or the hint won't go out.
            skillSpotCount[(int)skill]++;
            inMobPawn.SetSkillSpotData(currentSlotType, skill);
            if (IsReady(skill))
                ShowSpotUnlessLocked(skill);
        }
    }

    /// <summary>
    /// A normal skill is ready when it isn't cooling. Stack and charge skills are judged by their
    /// lights, one visible light being enough; as the whole hierarchy counts, a hidden panel has
    /// none.
    /// </summary>
    bool IsReady(ESkillEnumType skill) =>
        IsNormal(skill)
            ? !isSkillCoolTime[(int)skill]
            : Lights(skill, cooltimeType[(int)skill])?.Exists(light => light.ActiveInHierarchy) == true;

    void ShowSpotUnlessLocked(ESkillEnumType skill)
    {
        // Needs a hint object and no visible lock; a skill without a markDeactiveSkill counts as
        // unlocked.
        if (Of(skill) is not { skillSpotObject: { } hint, markDeactiveSkill: not { Object.ActiveSelf: true } })
            return;
        // Inactive parts are included in the search, since they are the ones that need turning on
        // before the clip plays.
        foreach (var part in hint.AllBelow<Transform>(inactive: true))
            part.Object.SetActive(true);
        hint.Get<ClipPlayer>()?.Play();
    }

    public void EndWeakBreakSkillActiveDirection(ESkillEnumType inSkillEnumType)
    {
        // Taken by reference, so the new count lands in the array. It stops at 0, so a surplus
        // call can't swallow a later monster. From 2 to 1 the hint stays; from 1 to 0 it goes out.
        ref var count = ref skillSpotCount[(int)inSkillEnumType];
        count = Math.Max(0, count - 1);
        if (count == 0)
            Of(inSkillEnumType).skillSpotObject?.SetActive(false);
    }

    // --- the tutorial ---

    /// <summary>The panel rises, enlarged, and shows off the skills that break a guard.</summary>
    public IEnumerator Cor_TutoSkillEffect()
    {
        const float belowScreen = -80,
            restHeight = 84,
            restSide = 60;
        if (UGameplayInfo.instance is not { gameplayUIRes: var times, gameplayRes: var spot } || Object.Parent is not { } row)
            yield break;
        var x = Transform.LocalPosition.X;
        row.Transform.LocalScale = new Vector3(times.iconExpandScale);
        // In effect a jump below the screen. The wait after it lets this short tween finish before
        // the next one moves the same object.
        TweenPosition.Begin(Object, 0.01f, new Vector3(x, belowScreen, 0));
        yield return Wait.Seconds(0.1);

        EaseOut(TweenPosition.Begin(Object, times.skillIconMoveTime, new Vector3(x, restHeight, 0)));
        yield return Wait.Seconds(1);

        foreach (var skill in ownSkills)
        {
            // ShowSkill left stackObject on only for skills with a break_point, so the others stay
            // in place.
            if (Of(skill) is not { stackObject.ActiveSelf: true, skillIconPivot: { } icon })
                continue;
            // The icon moves 5 outward and down. With a preSkillSpotIconMovePos of 30, a sub icon
            // at X 60 goes to (65, -50) and a main icon at -60 to (-65, -50).
            var place = new Vector3(icon.Transform.LocalPosition.X + 5 * Side(skill), -(spot.preSkillSpotIconMovePos + 20), 0);
            MoveIcon(icon, place, spot.preSkillSpotScale, times.uncontrolSkillMoveTime, delay: 0.01f);
        }
        yield return Wait.Seconds(times.uncontrolSkillMoveDelayTime);

        // Both icons go to their resting places, whether they were moved or not: main at X -60,
        // sub at 60, each at scale 1. The row shrinks back at the same time.
        foreach (var skill in ownSkills)
            if (Of(skill).skillIconPivot is { } icon)
                MoveIcon(icon, new Vector3(restSide * Side(skill), 0, 0), 1, times.restoreUITime, delay: 0);
        EaseOut(TweenScale.Begin(row, times.restoreUITime, new Vector3(times.iconRestoreScale)));
    }

    static int Side(ESkillEnumType skill) => skill == ESkillEnumType.Sub ? 1 : -1;

    static void MoveIcon(SceneObject icon, Vector3 place, float scale, float seconds, float delay)
    {
        EaseOut(TweenScale.Begin(icon, seconds, new Vector3(scale)), delay);
        EaseOut(TweenPosition.Begin(icon, seconds, place), delay);
    }

    static void EaseOut(Tween tween, float delay = 0)
    {
        tween.Method = TweenMethod.EaseOut;
        tween.Delay = delay;
    }
}
