/*
 * Checks an animation set in two passes and gathers what it finds in Mistakes, rather than
 * stopping at the first. The first pass reads the actions and collects their names; the second
 * holds each action and its notifies against those names, the figure's clips and the known
 * effects. Neither collection is cleared, so another Check on the same object adds to both.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.AnimSets;

/// <summary>Finds what is wrong in an animation set that somebody has written by hand.</summary>
/// <param name="hasClip">Whether the unit's figure has a clip of this name.</param>
/// <param name="exists">Whether there is an effect of this name.</param>
sealed class OwnSetCheck(string file, Func<string, bool> hasClip, Func<string, bool> exists)
{
    /// <summary>The actions that it has, as far as they could be read.</summary>
    public HashSet<string> Actions { get; } = [];

    public List<Mistake> Mistakes { get; } = [];

    public void Check(XElement set)
    {
        // Checks wait until all names are collected, since an action may be followed by one that
        // is written further down.
        var read = new List<(XElement Text, AnimSetSequenceData Action)>();
        foreach (var text in AnimSetText.ActionsOf(set))
            try
            {
                var action = AnimSetText.ReadAction(text);
                Actions.Add(action.name);
                read.Add((text, action));
                // Comes last, so that an action with an unreadable notify is already registered:
                // its own values are still checked, and actions that lead to it aren't reported.
                action.notifyList = AnimSetText.ReadNotifies(text);
            }
            catch (FormatException e)
            {
                Mistakes.Add(MistakeOf(file, e));
            }
        foreach (var (text, action) in read)
        {
            Check(text, action);
            foreach (var (notifyText, notify) in AnimSetText.NotifiesOf(text).Zip(action.notifyList))
                Check(notifyText, notify, action);
        }
    }

    public static Mistake MistakeOf(string file, FormatException e) =>
        e is AnimSetText.MistakeException wrong ? new(file, wrong.Line, wrong.Reason) : new(file, 0, e.Message);

    void Check(XElement text, AnimSetSequenceData action)
    {
        if (!hasClip(action.linkAnimName))
            Add(text, $"The figure has no clip '{action.linkAnimName}'.");
        if (action.frameLength < 1)
            Add(text, $"{action.name} has no frames.");
        if (action.nextActionName != "" && !Actions.Contains(action.nextActionName))
            Add(text, $"There is no action '{action.nextActionName}' to follow {action.name}.");
        var isAwaited = (EStateType)action.startActionState is EStateType.State_Attack or EStateType.State_Skill;
        // Either lack is enough: an attack with a next action but a blend time of 0 is reported
        // too.
        if (isAwaited && (action.nextActionName == "" || action.blendTime <= 0))
            Add(text, $"{action.name} never ends: it needs a next action and a blend time.");
    }

    void Check(XElement text, AnimSetNotifyData notify, AnimSetSequenceData action)
    {
        // Only the start is held against the length: of 30 frames, 30 to 40 passes, while 31 to 31
        // and 10 to 9 are reported.
        if (notify.startFrame > action.frameLength || notify.endFrame < notify.startFrame)
            Add(text, $"The frames {notify.startFrame} to {notify.endFrame} are no window of {action.name}.");
        // Paths outside fx/ are not looked up.
        foreach (var (_, path) in NotifyKinds.AssetsOf(notify))
            if (path.StartsWith("fx/", StringComparison.Ordinal) && !exists(path))
                Add(text, $"There is no effect '{path}'.");
    }

    void Add(XElement place, string reason) => Mistakes.Add(new(file, ContentFolder.LineOf(place), reason));
}
