/*
 * Drives the hands that act out a skill drag, for one skill or for two in turn. Frame by frame, a
 * task turns the hand's place into a screen point and writes it to UISlot_Skill.draggingPosition.
 * For two sides, DragBothSideLoop picks the side and plays its animation while VirtualDragBothSide
 * keeps the aim on that hand; they share dragBothSideToggle. Starting sets the flag that the loops
 * test before the tasks run, and stopping flips it and ends the tasks.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Hands that show a drag. The aim follows them as it would a finger; they move while the battle stands still.</summary>
public sealed partial class UIGTutoMgr
{
    /// <summary>The leader's sub skill and the first partner's main skill.</summary>
    static readonly int[] bothSideSkills = [1, 2];
    static readonly string[] dragBothSideAniName = ["UI_Animation_Ingame_Hand_03", "UI_Animation_Ingame_Hand_02"];

    public SceneObject dragOneHand;

    /// <summary>Plays "UI_Animation_Ingame_Hand_01" when it is shown.</summary>
    public TimeScaleIndependentAnimation dragSkillCancelActor;

    // One for each side.
    public TimeScaleIndependentAnimation[] dragSkillBothSideToggle;
    public SceneObject[] dragSkillBothSideHandToggle,
        dragSkillBothSideCircle;

    /// <summary>
    /// Indexed by side, in the order of bothSideSkills: side 0 teaches skill 1, side 1 teaches
    /// skill 2. TeachBothSides must fill it before DragBothSideLoop starts.
    /// </summary>
    readonly List<TVirtualDragSkillBothEvent> bothEventList = [];
    int dragBothSideToggle;
    bool continueOneHandDecal,
        stopDragBothSide;

    void AimAt(SceneObject hand) => UISlot_Skill.draggingPosition = camera.WorldToScreen(hand.Transform.Position).AsVector2();

    public void VirtualDragStart()
    {
        continueOneHandDecal = true;
        dragOneHand.SetActive(true);
        RestartTask(nameof(VirtualDragOneHand));
    }

    public void StopVirtualDrag()
    {
        continueOneHandDecal = false;
        StopTask(nameof(VirtualDragOneHand));
        dragOneHand.SetActive(false);
    }

    IEnumerator VirtualDragOneHand()
    {
        while (continueOneHandDecal)
        {
            AimAt(dragOneHand);
            yield return null;
        }
    }

    void TeachBothSides()
    {
        bothEventList.Clear();
        foreach (var skill in bothSideSkills)
        {
            bothEventList.Add(new TVirtualDragSkillBothEvent());
            bothEventList[^1].SetComponent(skill);
        }
        taught = bothEventList[0];
        dragBothSideToggle = 0;
        dragSkillBothSidesAnimation.SetActive(true);
        StartToggleBothSideVirtualDragAni();
    }

    /// <summary>
    /// Doesn't reset the side, so a restart goes on with the hand that was last chosen;
    /// TeachBothSides begins at 0.
    /// </summary>
    public void StartToggleBothSideVirtualDragAni()
    {
        foreach (var hand in dragSkillBothSideHandToggle)
            hand.SetActive(true);
        stopDragBothSide = false;
        RestartTask(nameof(DragBothSideLoop));
        RestartTask(nameof(VirtualDragBothSide));
    }

    public void StopToggleBothSideVirtualDragAni()
    {
        foreach (var shown in dragSkillBothSideCircle.Concat(dragSkillBothSideHandToggle))
            shown.SetActive(false);
        stopDragBothSide = true;
        StopTask(nameof(DragBothSideLoop));
        StopTask(nameof(VirtualDragBothSide));
    }

    IEnumerator DragBothSideLoop()
    {
        while (!stopDragBothSide)
        {
            foreach (var (side, circle) in dragSkillBothSideCircle.Index())
            {
                circle.SetActive(side == dragBothSideToggle);
                dragSkillBothSideToggle[side].Object.SetActive(side == dragBothSideToggle);
            }
            var hand = dragSkillBothSideToggle[dragBothSideToggle];
            hand.Play(dragBothSideAniName[dragBothSideToggle]);
            bothEventList[dragBothSideToggle].SelectEvent(dragBothSideToggle);
            // A box that the player has just taken hold of must not vanish under the finger.
            while (hand.IsPlaying() || TButtonEventListner.current != null)
                yield return null;
            // 1 - side swaps 0 and 1. When the other side has no hero the same hand plays again:
            // if entry 1 has none, side 0 repeats.
            if (bothEventList[1 - dragBothSideToggle].HasHero)
                dragBothSideToggle = 1 - dragBothSideToggle;
            yield return null;
        }
    }

    IEnumerator VirtualDragBothSide()
    {
        while (!stopDragBothSide)
        {
            // The side is read anew each frame, so the aim moves to the other hand once the loop
            // has swapped.
            AimAt(dragSkillBothSideHandToggle[dragBothSideToggle]);
            yield return null;
        }
    }

    IEnumerator CheckDragSkillEndActor()
    {
        // The animation must already be playing when this task starts, or the event ends at once.
        while (dragSkillCancelActor.IsPlaying())
            yield return null;
        dragSkillCancelEvent.EndEvent();
    }
}
