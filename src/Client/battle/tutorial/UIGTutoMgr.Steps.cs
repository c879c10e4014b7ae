/*
 * Turns one row of the tutorial flow into a running step and can take that step back. NextStep
 * takes a row off flowQueue and hands it to Dispatch, which sets the freeze, blind, message and
 * arrow, stores the kind in state and lets Begin arm whatever the kind waits for. When the player
 * has done it, control returns to NextStep. Steps with a skill handler keep it in taught, by which
 * AbandonStep tells how to end them.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What each kind of step does when it begins.</summary>
public sealed partial class UIGTutoMgr
{
    /// <summary>A monster this near to the leader, in metres, can be reached with a skill.</summary>
    const float FightDistance = 5;

    /// <summary>
    /// These handlers are reused by every step of their kind, so what one step leaves in them is
    /// still there when the next begins.
    /// </summary>
    readonly TSkillClickEvent clickSkillEvt = new();
    readonly TSkillDragEvent dragSkillEvt = new();
    readonly TSkillUse skillUse = new();
    readonly TSkillDragCancelEvent dragSkillCancelEvent = new();
    readonly TVirtualDragSkillEvent virtualDragSkillEvt = new();
    readonly TPawnJoinEvent pawnJoinEvt = new();

    /// <summary>The running step's handler, which takes back what it has set up when the step is abandoned.</summary>
    TSkillEvent? taught;
    SceneObject? activeChainSkillCopyIcon;

    public TMoveCheckEvent moveCheckEvt { get; } = new();

    /// <summary>No kind of step selects it.</summary>
    public TSkillDragBothSidesEvent dragSkillBothSidesEvent { get; } = new();

    /// <summary>
    /// Only 1 to 15 name a kind here: 3 gives DragSkill, while 0, -1 or 16 give Common. A begun row
    /// thus never gets None, which would make isPlaying false in mid-chain.
    /// </summary>
    static TutoState KindOf(UTable_TutorialFlow row) =>
        (TutoState)row.event_script is > TutoState.Common and <= TutoState.VirtualDragSkill and var kind
            ? kind
            : TutoState.Common;

    /// <summary>
    /// NextStep asks this of the row still at the head of the queue, and leaves it there while no
    /// enemy is in reach.
    /// </summary>
    static bool UsesSkill(UTable_TutorialFlow row) =>
        KindOf(row)
            is TutoState.ClickSkill
                or TutoState.DragSkill
                or TutoState.SkillUse
                or TutoState.ChainSkillUse
                or TutoState.DragSkillBothSides
                or TutoState.AllUnitSkillChoice
                or TutoState.VirtualDragSkill;

    /// <summary>While the battle stands still, no monster comes nearer and no stun wears off.</summary>
    static bool IsFighting
    {
        get
        {
            if (Battle is not { isTagChainSkill: false, LeaderRemotePawn: { IsAIUncontrolState: false } leader } battle)
                return false;
            // Measured between positions, height included and body sizes ignored: a living monster
            // at 4.9 m counts, one at exactly 5 m doesn't.
            foreach (var monster in battle.SceneSpawnMonsters)
                if (!monster.IsDeath && Vector3.Distance(monster.ActorPosition, leader.ActorPosition) < FightDistance)
                    return true;
            return false;
        }
    }

    void Dispatch(UTable_TutorialFlow row)
    {
        curID = row.id;
        if (row.HasCutscene)
        {
            UGameplayInfo.CloseChat();
            UCutSceneManager.Instance.LoadCutScene(row.cutscene_scene, row.cutscene_section, false);
            // Its end gives the joystick back.
            Battle?.LockJoystick(EJoystickLock.CutScene, true);
        }
        var freezes = row.freeze_check != KeepsRunning;
        // Nothing needs releasing otherwise, since NextStep has let the battle go before it
        // dispatches.
        if (freezes)
            HoldBattle(true);
        VisibleBlind(freezes);
        // Looks at state, which must still be the previous step's, or the highlights of a
        // Breakhighlight step would stay lit.
        ClearPrevEffect();
        ProcessMessage(row);
        // Comes before Begin, which may hide the arrow, give it callbacks or look for its active
        // box.
        ProcessArrow(row);
        state = KindOf(row);
        Begin(row);
        // These kinds wait for nothing. NextStep may dispatch the following row before it returns,
        // so state and curID can't be relied on after this call.
        if (state is TutoState.ResetSkillCool or TutoState.FillChaninCool)
            NextStep();
    }

    /// <summary>
    /// Common has no case: its row arms nothing, and the callback that ProcessMessage gives the
    /// dialog leads on.
    /// </summary>
    void Begin(UTable_TutorialFlow row)
    {
        switch (state)
        {
            case TutoState.CheckMove:
                VisibleBlind(false);
                // The handler is shared, so time counted in an earlier step would otherwise be
                // carried over. OnFrame drives it while state is CheckMove.
                moveCheckEvt.checkTime = 0;
                moveCheckEvt.StartEvent();
                break;
            case TutoState.ClickSkill:
                ShowField();
                tutoArrow.SetCallback(clickSkillEvt.OnClick, null, null, null);
                Teach(clickSkillEvt, row);
                break;
            case TutoState.DragSkill:
                PrepareAiming();
                dragSkillEvt.Listen(tutoArrow);
                Teach(dragSkillEvt, row);
                break;
            case TutoState.JoinRemotePawn:
                pawnJoinEvt.StartEvent();
                break;
            case TutoState.ResetSkillCool:
                ResetSkills();
                TSkillEvent.CancelAim();
                TSkillEvent.ClearCurrent();
                break;
            case TutoState.FillChaninCool:
                // event_value is a percentage: with a maximum of 200, a value of 50 sets the gauge
                // to 100.
                if (Battle?.LeaderRemotePawn is { } leader)
                    leader.SetChainGauge(leader.ChainGaugeMax * row.event_value / 100, false);
                Battle?.IsTutorialChainSkill = true;
                break;
            case TutoState.SkillUse:
                ShowField();
                skillUse.Listen(tutoArrow);
                Teach(skillUse, row);
                break;
            case TutoState.PopUp:
                OpenTutoPopup(row.event_value, isGuide: false);
                break;
            case TutoState.GuideMission:
                // Brings the guide back from guideParking, where OnCreated has put it.
                tutoGuide?.Transform.LocalPosition = Vector3.Zero;
                // Shown first, it would go on with the ending of a mission that another tutorial has cut short.
                tutoGuide?.SetTutoGuide(row.event_value);
                tutoGuide?.Object.SetActive(true);
                break;
            case TutoState.ChainSkillUse:
                TeachChainSkill();
                break;
            case TutoState.Breakhighlight:
                SetSkillIconEffect(true);
                break;
            case TutoState.DragSkillCancel:
                PrepareAiming();
                dragSkillCancelAnimation.SetActive(true);
                tutoArrow.SetCallback(null, null, null, null);
                Teach(dragSkillCancelEvent, row);
                RestartTask(nameof(CheckDragSkillEndActor));
                break;
            case TutoState.DragSkillBothSides:
                PrepareAiming();
                tutoArrow.Object.SetActive(false);
                TeachBothSides();
                break;
            case TutoState.AllUnitSkillChoice:
                PrepareAiming();
                OfferAllSkills(row);
                tutoArrow.Object.SetActive(false);
                break;
            case TutoState.VirtualDragSkill:
                PrepareAiming();
                dragAni.SetActive(true);
                virtualDragSkillEvt.Listen(tutoArrow);
                Teach(virtualDragSkillEvt, row);
                break;
        }
    }

    void Teach(TSkillEvent handler, UTable_TutorialFlow row)
    {
        // Set before StartEvent: a handler that finished at once would otherwise be put back after
        // NextStep had cleared it.
        taught = handler;
        handler.SetComponent(row.event_value);
        handler.StartEvent();
    }

    /// <summary>
    /// Overrides what Dispatch chose for the blind, so the background shows even in a row that lets
    /// the battle run.
    /// </summary>
    void ShowField()
    {
        gradation.SetActive(false);
        background.SetActive(true);
    }

    void ResetSkills()
    {
        EndSkill();
        ResetSkillCoolTime();
    }

    void PrepareAiming()
    {
        // The step may have come in the middle of the player's own drag.
        TSkillEvent.CancelAim();
        ResetSkills();
        ShowField();
    }

    void OfferAllSkills(UTable_TutorialFlow row)
    {
        for (var index = 0; index < unitSkillPoint.Length; index++)
        {
            // Each button needs a handler of its own, for its index. taught keeps the last one,
            // the only one on which AbandonStep calls EndEvent.
            var handler = new TAllUnitSkillEvent();
            taught = handler;
            handler.MakeArrow(index, row);
            handler.StartEvent();
        }
    }

    void TeachChainSkill()
    {
        // Ends what a FillChaninCool step has switched on.
        Battle?.IsTutorialChainSkill = false;
        ShowField();
        tutoArrow.SetCallback(OnChainSkill, null, null, null);
        // Without the icon or an active arrow the step goes on with no copy.
        if (World.Find("ActiveChainSkillIcon") is { } icon && tutoArrow.GetActiveArrow()?.Parent is { } box)
            activeChainSkillCopyIcon = Likeness.Make(icon, box);
    }

    public void OnChainSkill()
    {
        if (World.Find("(Pre)Object (ChainSkill)")?.Get<UIChainGauge>()?.chain_slot is { } slot)
        {
            UISlot_Skill.current = UISlot_Skill.lastOver = slot;
            slot.event_Click.Fire();
            TSkillEvent.ClearCurrent();
        }
        World.Destroy(activeChainSkillCopyIcon);
        // Reached even when no slot was found, so the chain can't get stuck here.
        NextStep();
    }

    /// <summary>Ends the step whatever it waits for, and takes back what its handler has set up.</summary>
    void AbandonStep()
    {
        // The end of a cut-scene goes on by itself.
        if (UCutSceneManager.isActive)
            return;
        // The waiting row was only peeked at. Left in the queue, it would be the next one again
        // and the skip would have no effect. Stop clears the flag along with the queue, so this
        // never meets an empty one.
        if (awaitsFight)
            flowQueue.Dequeue();
        StopAllTasks();
        StopVirtualDrag();
        StopToggleBothSideVirtualDragAni();
        TSkillEvent.CancelAim();
        TSkillEvent.ClearCurrent();
        World.Destroy(activeChainSkillCopyIcon);
        // Without a handler, as in a popup, a guide mission or the wait for a fight, CloseGuide
        // clears both panels and calls NextStep itself.
        if (taught != null)
            taught.EndEvent();
        else
            CloseGuide();
    }
}
