/*
 * Shows the names of buffs and debuffs over pawns with labels that are used again and again. An
 * entry is in showList while it waits or is visible and in unUseList while it is free; TakeEntry
 * and Release move it between the two. AddStateText fills an entry and sets its wait by the texts
 * already queued over the same target. OnFrame counts down first the wait and then the showing
 * time, places the label through Show and releases it when its time is up.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The names of buffs and debuffs that rise over pawns, one after another over each. They go by real time.</summary>
public sealed class UIRootCHAStateText : BattleSingle<UIRootCHAStateText>
{
    /// <summary>
    /// Label and options stay together for the entry's whole life; the other fields belong to one
    /// showing and are set anew by TakeEntry and AddStateText.
    /// </summary>
    public sealed class FStateTextEntry(Label label, UIBattleTextHUD_Options_Buff options)
    {
        public readonly Label label = label;
        public readonly UIBattleTextHUD_Options_Buff options = options;
        public Transform? followTarget;

        /// <summary>Seconds still to wait, and still to be shown.</summary>
        public float hideDuration,
            duration;
        public Vector2 offset;

        /// <summary>How far it has risen to keep clear of other texts.</summary>
        public float lift;
    }

    const int PreparedCount = 5;

    /// <summary>Its object also bears the motion, a <see cref="UIBattleTextHUD_Options_Buff"/>.</summary>
    public Label? textEntryPrefab;

    readonly List<FStateTextEntry> showList = [];
    readonly Stack<FStateTextEntry> unUseList = [];
    int topDepth;

    public override void OnCreated()
    {
        base.OnCreated();
        // Nothing is released inside the loop, so each turn has to make a new label; afterwards
        // all of them go to the free stack.
        for (var i = 0; i < PreparedCount; i++)
            TakeEntry();
        AllReleaseEntry();
    }

    public FStateTextEntry? AddStateText(Transform? inTarget, string? inText, Color inColor, Color inEffectColor, int inDepth)
    {
        // TakeEntry stands last because it already puts the entry into showList; a text refused
        // after it would leave an empty one there.
        if (string.IsNullOrEmpty(inText) || IsLeftOut(inTarget) || TakeEntry() is not { } entry)
            return null;
        entry.label.Color = inColor;
        // Keeps the label's own alpha for the effect and takes only the colour from the caller.
        entry.label.EffectColor = inEffectColor.WithAlpha(entry.label.EffectColor.A);
        entry.label.Text = inText;
        // The depth grows from text to text, so later ones lie in front: from 10, an inDepth of 2
        // gives 13.
        entry.label.Depth = topDepth += 1 + inDepth;
        entry.followTarget = inTarget;
        entry.duration = entry.options.duration;
        entry.hideDuration = 0;
        // One waitTime for each text already over the target: with two of them and a waitTime of
        // 0.3, the new one waits 0.6 seconds. The entry itself is in the list by now and has to be
        // left out.
        foreach (var other in showList)
            if (other != entry && other.followTarget == inTarget)
                entry.hideDuration += entry.options.waitTime;
        return entry;
    }

    /// <summary>In a large party only the leader has words.</summary>
    static bool IsLeftOut(Transform? target) =>
        UGameplayInfo.instance is { HasLargeParty: true } && target?.Above<ARemotePawn>() is { IsLeaderRemote: false };

    public void AddStateTextDelay(
        Transform? inTarget,
        string inText,
        Color inColor,
        Color inEffectColor,
        int inDepth,
        float delayTime
    )
    {
        // While this object is inactive the text is dropped, not kept for later.
        if (Object.ActiveInHierarchy)
            StartTask(AddLater());

        IEnumerator AddLater()
        {
            if (delayTime > 0)
                yield return Wait.Seconds(delayTime);
            // The checks for an empty text and a large party are thus made after the delay, not
            // when it was asked for.
            AddStateText(inTarget, inText, inColor, inEffectColor, inDepth);
        }
    }

    FStateTextEntry? TakeEntry()
    {
        if (textEntryPrefab == null)
            return null;
        if (!unUseList.TryPop(out var entry))
        {
            var label = World.Copy(textEntryPrefab, Object);
            label.Name = textEntryPrefab.Name;
            UGameStatices.ZeroTransform(label.Transform);
            entry = new FStateTextEntry(label, label.Object.GetOrAdd<UIBattleTextHUD_Options_Buff>());
        }
        entry.offset = Vector2.Zero;
        entry.lift = 0;
        // Stays hidden through the wait; Show turns it on.
        entry.label.Object.SetActive(false);
        showList.Add(entry);
        return entry;
    }

    public override void OnFrame()
    {
        // Runs backward because Release removes the entry from this list, which would make a
        // forward loop skip the next one.
        for (var i = showList.Count - 1; i >= 0; i--)
        {
            var entry = showList[i];
            if (entry.hideDuration > 0)
            {
                entry.hideDuration -= UICamera.RealDelta;
                continue;
            }
            entry.duration -= UICamera.RealDelta;
            Show(entry);
            if (entry.duration < 0)
                Release(entry);
        }
    }

    static void Show(FStateTextEntry entry)
    {
        var label = entry.label;
        label.Object.SetActive(true);
        // While the chain skill camera runs or a hero is shown alone, only texts over the acting
        // pawn are drawn. The others are disabled but not released, so their time goes on.
        label.Enabled =
            UGameplayInfo.instance is not { } battle
            || !battle.isChainSkillCamera && !battle.IsHeroShownAlone
            || battle.ActuatorChainSkillPawn?.HUDText_Target == entry.followTarget;
        // If the target is gone the label stays where it was until its time runs out.
        if (!entry.followTarget.Lives())
            return;
        // Placed afresh before the offset is added, or the offsets of successive frames would add
        // up. The motion gets the share of time passed: with 1.5 of 2 seconds left, 0.25.
        UInGameHUDText.PlaceOver(entry.followTarget.Position, label.Transform);
        entry.offset = entry.options.Animate(label, 1 - entry.duration / entry.options.duration);
        label.Transform.LocalPosition += new Vector3(entry.offset, 0);
        UInGameHUDText.instance?.KeepClear(label, ref entry.lift);
    }

    void Release(FStateTextEntry entry)
    {
        showList.Remove(entry);
        unUseList.Push(entry);
        // Lets go of the pawn's transform while the entry lies unused.
        entry.followTarget = null;
        entry.label.Object.SetActive(false);
    }

    public void AllReleaseEntry()
    {
        // Release shortens the list each time, which ends the loop.
        while (showList.Count > 0)
            Release(showList[^1]);
    }
}
