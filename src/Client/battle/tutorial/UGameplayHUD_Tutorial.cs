/*
 * Gives a tutorial stage's HUD its opening and its rules for the skill buttons. Once the opening
 * cinematic has begun, a task waits for its end and then has UGameplayInfo_Tutorial start flow 1
 * or 141, unless the zone's script starts the flow. In the first tutorial it also hides menus and
 * labels and skips the base's frame work. Drags and clicks are checked against the slot and its
 * hero before an aim or a touch effect begins.
 */
using System.Collections;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UGameplayInfo_Tutorial;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A stage's HUD with a plainer opening. The first tutorial has no clock, pause or chat, and begins from here.</summary>
public class UGameplayHUD_Tutorial : UGameplayHUD_Adventrue
{
    public const int DRAG_SKILL_CANCEL_TUTORIAL_EVENT_SCRIPT = (int)UIGTutoMgr.TutoState.DragSkillCancel;

    /// <summary>The flows that follow the opening of a zone, without and with a boss.</summary>
    const int FirstFlow = 1,
        BossFlow = 141;

    static bool HasBoss => UGameplayInfo.instance is { SceneSpawnBoss.Length: > 0 };

    /// <summary>These begin with an event of their zone's script.</summary>
    static bool StartsByEvent =>
        Current
            is TUTORIAL_ID.InGame_2
                or TUTORIAL_ID.InGame_3
                or TUTORIAL_ID.InGame_4
                or TUTORIAL_ID.InGame_5
                or TUTORIAL_ID.InGame_6
                or TUTORIAL_ID.ConditionDayDoungeon;

    public override void PreStart_Initialize()
    {
        // The base runs first, so that whatever it shows is hidden afterwards. Parts that are
        // absent are skipped.
        base.PreStart_Initialize();
        if (!IsFirst)
            return;
        SceneObject?[] hidden =
        [
            UGamePlayUILinkObject.Instance?.buttonPauseMenu?.Object,
            UGamePlayUILinkObject.Instance?.buttonPauseMenuPVP?.Object,
            UiChatting?.Object,
            UIAutoButton?.Object,
            UIZoomButton?.Object,
            UiGameSpeedButton?.Object,
            uiObjects_Adventrue?.rootStageProgress,
            uiObjects_Adventrue?.adventrueFlowTimeLabelRoot,
            uiObjects_Adventrue?.adventrueLimitTimeLabelRoot,
            uiObjects_Adventrue?.adventureLimitTimeAnim?.Object,
        ];
        foreach (var part in hidden)
            part?.SetActive(false);
    }

    public override void OnFrame()
    {
        // Work added to the base's OnFrame won't happen in the first tutorial.
        if (!IsFirst)
            base.OnFrame();
    }

    // --- the opening ---

    public override IEnumerator CorGameplayHUDFadeIn()
    {
        // The buttons are set after the base's fade has finished; a slot without a hero has its
        // buttons hidden.
        yield return base.CorGameplayHUDFadeIn();
        // The tag hero's button is the chain gauge.
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot < ETeamSlotType.TeamSlot_TagForLeader; slot++)
            GetLocalPlayerSkillHUD(slot)?.Object.SetActive(UGameplayInfo.instance?.GetLocalRemotePawn(slot) != null);
    }

    public override bool StartCinemaBeginScene()
    {
        if (!base.StartCinemaBeginScene())
            return false;
        StartTask(Cor_FirstTutoStart());
        return true;
    }

    protected override void BeginBossIntro() { }

    protected override void ShowStageTitle() { }

    public override void PlayCinematicCameraAnim()
    {
        if (!HasBoss)
        {
            base.PlayCinematicCameraAnim();
            return;
        }
        currentBossArray = 0;
        BossLoopingCameraAnim();
    }

    IEnumerator Cor_FirstTutoStart()
    {
        // Tutorials begun by a script event reach OnStartTutoral through the callback set in
        // UGameplayInfo_Tutorial.OnStarted. Going on here would start a second flow.
        if (StartsByEvent || UIGTutoMgr.Instance is not { } manager)
            yield break;
        // Read once, so that delay and flow stay a pair even if the bosses change during the
        // waits: bossIntroTuto with 141, startFirstTuto with 1.
        var hasBoss = HasBoss;
        yield return Wait.EndOfFrame;
        yield return Wait.Seconds(hasBoss ? manager.bossIntroTuto : manager.startFirstTuto);
        // A step would freeze the opening, during which the buttons are away.
        yield return Wait.Until(() => !IsPlayingCinematic);
        (UGameplayInfo.instance as UGameplayInfo_Tutorial)?.OnStartTutoral(hasBoss ? BossFlow : FirstFlow);
    }

    // --- the skill buttons ---

    /// <param name="hideCoolTime">A tutorial plays the press: the skill isn't explained and time isn't slowed.</param>
    public override void OnRemoteCTRL_PressDOWN(bool hideCoolTime)
    {
        if (!hideCoolTime)
            base.OnRemoteCTRL_PressDOWN(false);
    }

    public override void OnRemoteCTRL_DragOutSkill()
    {
        // The tooltip goes even when the drag is refused. An aim needs an enabled slot, no skill
        // already being dragged, a living hero who can be controlled, and CanReserve.
        uiRemoteSkillHUDTooltip?.OnHideTooltip();
        if (
            UISlot_Skill.current is { IsEnable: true } slot
            && UGameplayInfo.instance is { draggableSkill: null }
            && HeroOf(slot) is { IsDeath: false, IsAIUncontrolState: false } hero
            && CanReserve(hero, slot)
        )
            BeginAim(hero, slot);
    }

    /// <summary>
    /// Looked up from the running row at each read. Without a manager the id is 0, and a missing
    /// row compares as false.
    /// </summary>
    protected override bool CancelsEveryAim =>
        Tables.GetTutorialFlowTable(UIGTutoMgr.Instance?.curID ?? 0)?.event_script == DRAG_SKILL_CANCEL_TUTORIAL_EVENT_SCRIPT;

    public override void OnRemoteCTRL_ClickSkill()
    {
        base.OnRemoteCTRL_ClickSkill();
        if (UISlot_Skill.current is { IsEnable: true } slot && CanReserve(HeroOf(slot), slot))
            UIGTutoMgr.Instance?.SpawnTouchEffect(slot.teamSlotType, slot.skillEnumType);
    }
}
