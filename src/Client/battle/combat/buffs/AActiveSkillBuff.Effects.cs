/*
 * Tracks which start and loop effects are showing on a pawn, by a pair of group numbers. A start
 * effect blocks its group for a time that CountDownStartFXs runs down. A loop effect is shared:
 * PushVisualLoopFX creates it for the first buff of a group and counts the others, and
 * PopVisualLoopFX destroys it with the last. Each push therefore needs one pop with the same
 * groups.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Keeps buffs that look alike from heaping the same effect on a pawn.</summary>
public sealed partial class AActiveSkillBuff
{
    /// <summary>A group that has shown its start effect, and shows none for so many seconds.</summary>
    sealed record FBuffStartFXInfo(int groupIdx, int groupIdxSecond)
    {
        public float remaining;
    }

    /// <summary>A group's loop effect, and how many buffs share it.</summary>
    sealed record FBuffLoopFXInfo(int groupIdx, int groupIdxSecond, SceneObject? loopFX)
    {
        public int count;

        public void Dispose() => World.Destroy(loopFX);
    }

    readonly List<FBuffStartFXInfo> listBuffStartFXs = [];
    readonly List<FBuffLoopFXInfo> listBuffLoopFXs = [];

    /// <summary>By <see cref="EOverlapApplyType"/>.</summary>
    public SceneObject?[] CycleEffects { get; } = new SceneObject?[(int)EOverlapApplyType.Max];

    public bool IsAlreadyStartFX(int inGroupIdx, int inGroupIdxSecond)
    {
        foreach (var shown in listBuffStartFXs)
            if (shown.groupIdx == inGroupIdx && shown.groupIdxSecond == inGroupIdxSecond)
                return true;
        return false;
    }

    /// <summary>
    /// A group that is still listed keeps its remaining time; a second call doesn't extend it.
    /// </summary>
    public void AddBuffStartFX(int inGroupIdx, float inRemaining, int inGroupIdxSecond)
    {
        if (!IsAlreadyStartFX(inGroupIdx, inGroupIdxSecond))
            listBuffStartFXs.Add(new(inGroupIdx, inGroupIdxSecond) { remaining = inRemaining });
    }

    void CountDownStartFXs(float seconds)
    {
        // Runs backwards because RemoveAt moves the later entries down. An entry at exactly 0
        // stays until the next call.
        for (var i = listBuffStartFXs.Count - 1; i >= 0; i--)
            if ((listBuffStartFXs[i].remaining -= seconds) < 0)
                listBuffStartFXs.RemoveAt(i);
    }

    FBuffLoopFXInfo? FindVisualLoopFXInfo(int inGroup, int inGroupSecond)
    {
        foreach (var loop in listBuffLoopFXs)
            if (loop.groupIdx == inGroup && loop.groupIdxSecond == inGroupSecond)
                return loop;
        return null;
    }

    public void PushVisualLoopFX(UActiveBuffBase inBuff)
    {
        if (inBuff.BuffVisualTable is not { } look || UGameStatices.IsNullString(look.loop_effect_prefeb))
            return;
        var second = inBuff.VisualEffecctGroupSecondIdx;
        // ShowLoopFX is called only when the group has no entry yet. The new entry starts at 0 and
        // is counted below like any other.
        if (FindVisualLoopFXInfo(look.loop_effect_group, second) is not { } loop)
            listBuffLoopFXs.Add(loop = new(look.loop_effect_group, second, inBuff.ShowLoopFX()));
        loop.count++;
    }

    public void PopVisualLoopFX(UTable_BuffVisual? inTable, int groupIdxSecond)
    {
        if (inTable == null || UGameStatices.IsNullString(inTable.loop_effect_prefeb))
            return;
        // The count falls only if the group is found, so a pop after ReleaseEffects does nothing.
        if (FindVisualLoopFXInfo(inTable.loop_effect_group, groupIdxSecond) is not { } loop || --loop.count > 0)
            return;
        loop.Dispose();
        listBuffLoopFXs.Remove(loop);
    }

    void ReleaseEffects()
    {
        // The scene objects have to be destroyed before the list that holds them is cleared.
        foreach (var loop in listBuffLoopFXs)
            loop.Dispose();
        listBuffLoopFXs.Clear();
        listBuffStartFXs.Clear();
    }
}
