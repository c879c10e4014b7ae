/*
 * Turns presses, drags and taps on skill buttons into reservations, aims and tooltips. A press
 * starts the tooltip's delay and may slow the battle; dragging out replaces the side's reservation
 * with an aim; letting go ends the slow time and finishes the aim, while a tap only moves or
 * removes the reservation. The handlers share no state of their own for this: they read the button
 * from UISlot_Skill.current and the running aim from the battle's draggableSkill. The helpers at
 * the end find the hero, reservation and aim on the side the button belongs to.
 */
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Gestures on the skill buttons: a tap reserves the skill, holding explains it, dragging out of the buttons aims it. Which button is
/// meant stands in <see cref="UISlot_Skill.current"/>, so that a tutorial can play a gesture too.
/// </summary>
public partial class UGameplayHUD
{
    /// <summary>Is told whether the aimed skill was cancelled.</summary>
    public delegate void OneBooleanParam(bool isCancel);

    // From the middle of the screen's lower edge.
    public Vector3 normalSkillToolTipPosition { get; protected set; } = new(0, 240, 0);
    public Vector3 bossSkillToolTipPosition { get; protected set; } = new(350, 470, 0);

    /// <summary>
    /// The receiver of the last release that finished an aim and brought one; a release without a
    /// receiver leaves it as it was.
    /// </summary>
    protected OneBooleanParam? callBackOneBooleanParam { get; private set; }

    /// <summary>
    /// False as well where the HUD has no pause menu.
    /// </summary>
    bool IsPaused => uiPauseMenu is { IsShow: true };

    // --- a hero's buttons ---

    public virtual void OnRemoteCTRL_PressDOWN(bool hideCoolTime)
    {
        // Comes before the checks, so a disabled button or a skill that can't be reserved still
        // explains itself. Time slows only for a skill that could be used now.
        uiRemoteSkillHUDTooltip?.OnStartDelayTooltipTime();
        if (
            !hideCoolTime
            && UISlot_Skill.current is { IsEnable: true } slot
            && CanReserve(UGameplayInfo.instance?.GetLocalRemotePawn(slot.teamSlotType), slot)
        )
            StartSkillSlowTime();
    }

    public virtual void OnRemoteCTRL_DragOutSkill()
    {
        uiRemoteSkillHUDTooltip?.OnHideTooltip();
        if (IsPaused)
        {
            // The press may have slowed time, and a paused battle gets no aim that would need it.
            SkillSlowTimer()?.EndSkillSlowTime();
            return;
        }
        // One aim at a time: while draggableSkill is set, a second drag changes nothing.
        if (UISlot_Skill.current is not { IsEnable: true } slot || UGameplayInfo.instance is not { draggableSkill: null })
            return;
        if (HeroOf(slot) is not { IsDeath: false, IsAISkillState: false, IsAIUncontrolState: false } hero)
            return;
        if (!CanReserve(hero, slot))
            return;

        // Only after all checks, because BeginAim gives up the side's reservation; a refused drag
        // must leave that in place.
        BeginAim(hero, slot);
        if (slot.skillEnumType == ESkillEnumType.ChainSkill)
            SetHidePlayerSkillHUD(true);
    }

    /// <summary>
    /// The reservation goes first, and it may be another hero's. The aim is looked up last, since
    /// AimOf goes by the hero's CurrentActiveSkill; without one no decal appears.
    /// </summary>
    protected static void BeginAim(ARemotePawn hero, UISlot_Skill slot)
    {
        CancelReservation(slot);
        hero.BeginSkillDragging(slot.skillEnumType);
        AimOf(hero, slot)?.OnActiveDraggableDecal(hero);
    }

    /// <summary>An aim fires nothing, wherever it is let go.</summary>
    protected virtual bool CancelsEveryAim => false;

    public virtual void OnRemoteCTRL_PressUP(OneBooleanParam? _param)
    {
        // Ahead of every return, so that tooltip, slow time and hidden panel are undone even if
        // the hero has died or nothing was aimed.
        EndGesture();
        if (UISlot_Skill.current is not { IsEnable: true } slot || HeroOf(slot) is not { IsDeath: false } hero)
            return;
        // The running aim is asked, not the hero's reserved skill: a debuff may have taken that away meanwhile.
        if (UGameplayInfo.instance is not { draggableSkill: { } aim } battle)
            return;
        if (UInGamePlayerData.instance is { IsGameplayOver: true })
            return;

        // Letting go over the button itself takes the aim back, as do a pause and the loss of
        // focus.
        var isCancel = IsPaused || Input.HasLostFocus || UISlot_Skill.IsDraggedOver(slot.MyCollider, battle.uiMainCamera);
        // CancelsEveryAim reaches only the aim, not the receiver. Where it is true and the finger
        // is let go in the open, the aim hears true but _param hears false.
        aim.OnFinishDraggableDecal(isCancel || CancelsEveryAim);
        // A tag hero whose skill was called off, and who can't reserve one, is sent to its hiding
        // state.
        if (isCancel && hero is { IsTagRemote: true, IsEnableReserveSkill: false })
            hero.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_TagRemoteHide;
        if (_param == null)
            return;
        callBackOneBooleanParam = _param;
        callBackOneBooleanParam(isCancel);
    }

    /// <summary>A side has one reservation: a tap moves it to this skill, a second tap takes it back.</summary>
    public virtual void OnRemoteCTRL_ClickSkill()
    {
        if (UISlot_Skill.current is not { IsEnable: true } slot || HeroOf(slot) is not { } hero || !CanReserve(hero, slot))
            return;
        // Has to be read before the cancelling below, which would make each tap look like a first
        // one. With hero A's skill reserved, a tap on B's cancels A's and reserves B's; a second
        // tap on B's finds it reserved and only cancels.
        var wasReserved = ReservedOnSideOf(slot) == UGameStatices.ConvertSkillArrayType(hero.TeamSlotType, slot.skillEnumType);
        CancelReservation(slot);
        if (!wasReserved)
            hero.ReserveSkill(slot.skillEnumType, false);
    }

    /// <summary>
    /// Must be harmless for a gesture that started none of this, as boss buttons end here too.
    /// </summary>
    void EndGesture()
    {
        uiRemoteSkillHUDTooltip?.OnHideTooltip();
        EndSkillSlowTime();
        SetHidePlayerSkillHUD(false);
    }

    // --- a boss's buttons only explain ---

    public virtual void OnRemoteCTRL_PressDOWNBossSkill(bool hideCoolTime) => uiRemoteSkillHUDTooltip?.OnStartDelayTooltipTime();

    public virtual void OnRemoteCTRL_DragOutBossSkill() => uiRemoteSkillHUDTooltip?.OnHideTooltip();

    public virtual void OnRemoteCTRL_PressUPBossSkill(OneBooleanParam? _param) => EndGesture();

    // --- the tooltip ---

    public virtual void OnRemoteCTRL_ShowTooltip()
    {
        // Goes by lastOver, not by current as the other gestures do.
        if (UISlot_Skill.lastOver is not { } slot || UISkillTooltip == null)
            return;
        if (slot is UISlot_BossSkill boss)
        {
            // A title set on the button wins over the one from the string table; the description
            // comes from the table either way.
            var title = string.IsNullOrEmpty(boss.custom_tooltip_title)
                ? Tables.GetGameStringTableText(boss.tooltip_title_id)
                : boss.custom_tooltip_title;
            ShowTooltip(bossSkillToolTipPosition, title, Tables.GetGameStringTableText(boss.tooltip_desc_id));
            SkillSlowTimer()?.OnShowBossSkillToolTip();
        }
        else if (
            HeroOf(slot)?.MySkillSystemForRemote?.GetRemoteSkill(slot.skillEnumType) is { IsValid: true, levelTable: { } level }
        )
        {
            ShowTooltip(normalSkillToolTipPosition, Tables.GetGameStringTableText(level.ui_string), level.GetSkillDec());
            SkillSlowTimer()?.OnShowSkillToolTip();
        }
    }

    void ShowTooltip(Vector3 position, string title, string description)
    {
        UISkillTooltip?.SetActive(true);
        UISkillTooltip?.Transform.LocalPosition = position;
        UISkillToolTipName?.Text = title;
        UISkillToolTipDescription?.Text = description;
    }

    public virtual void OnRemoteCTRL_HideTooltip()
    {
        UISkillTooltip?.SetActive(false);
        SkillSlowTimer()?.OnDisableSkillToolTip();
    }

    // --- whose button it is ---

    static bool IsOpponents(UISlot_Skill slot) => slot.spawnActorType == ESpawnActorType.Spawn_MatchRemote;

    protected static ARemotePawn? HeroOf(UISlot_Skill slot) => HeroOnSideOf(slot, slot.teamSlotType);

    /// <summary>
    /// Null if there is no battle, the party has nobody at that place, or the hero is no longer
    /// alive as an object. A dead hero may still be returned, so callers check IsDeath themselves.
    /// </summary>
    static ARemotePawn? HeroOnSideOf(UISlot_Skill slot, ETeamSlotType place)
    {
        var battle = UGameplayInfo.instance;
        var party = IsOpponents(slot) ? battle?.GetMatchRemotes() : battle?.GetLocalRemotes();
        return party?.ElementAtOrDefault((int)place).Alive();
    }

    /// <summary>
    /// A missing hero or skill system counts as no.
    /// </summary>
    protected static bool CanReserve(ARemotePawn? hero, UISlot_Skill slot) =>
        hero?.MySkillSystemForRemote?.IsEnableReserveSkill(slot.skillEnumType) == true;

    static ESkillArrayType ReservedOnSideOf(UISlot_Skill slot) =>
        IsOpponents(slot) ? ARemotePawn.AlreadyMatchReserveSkillArrayType() : ARemotePawn.AlreadyLocalReserveSkillArrayType();

    /// <summary>
    /// The place comes from the reservation, not from the button, since the reserved skill can
    /// belong to any hero of that side.
    /// </summary>
    static void CancelReservation(UISlot_Skill slot) =>
        HeroOnSideOf(slot, UGameStatices.ConvertTeamSlotType(ReservedOnSideOf(slot)))?.UnReserveSkill(false);

    /// <summary>
    /// Null unless the hero has an active skill and the stage's data exist. Each side has its own
    /// aims, looked up by the skill's id.
    /// </summary>
    static ADraggableSkill? AimOf(ARemotePawn hero, UISlot_Skill slot)
    {
        if (
            hero.MySkillSystemForRemote?.CurrentActiveSkill?.table is not { } skill
            || UInGamePlayerData.instance is not { } stage
        )
            return null;
        return IsOpponents(slot) ? stage.GetMatchDraggableSkill(skill.id) : stage.GetDraggableSkill(skill.id);
    }
}
