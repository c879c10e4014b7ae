/*
 * Queues, adds up and animates the texts that float over one pawn. AddDetailText gets an entry
 * from AddText, which joins a recent number or takes an entry from CreateEntry, and then sets its
 * wait, style and place. OnFrame counts down each entry's wait and then lets Float move it until
 * its time is up. Delete puts finished entries into unUsedList, from which CreateEntry takes them
 * again. entryList is kept oldest first, and the waits and the choice of which entry to drop rely
 * on that.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The numbers that float over one pawn. They go by real time, so they clear away while the battle is slowed.</summary>
public sealed class UIBattleTextHUD : Component
{
    public sealed class TextEntry(Label label)
    {
        public readonly Label label = label;
        public UIBattleTextHUD_Options? options;

        /// <summary>When it was added, in real time.</summary>
        public double time;

        /// <summary>Seconds still to wait, seconds shown so far, and seconds to be shown.</summary>
        public float hideDuration,
            flowDuration,
            duration;

        /// <summary>The sum of the numbers that it stands for; 0 for a text.</summary>
        public float val;
        public Vector3 worldPos;
        public Vector2 offset;

        /// <summary>Moves the label sideways, in spite of its name.</summary>
        public float offsetHeight;

        /// <summary>How far it has risen to keep clear of other texts.</summary>
        public float lift;

        public double GetMovementStart => time;
        public int GetFontSize => label.FontSize;
        public string GetFontStyle => label.Style;
    }

    /// <summary>Numbers that follow each other within so many seconds are added up.</summary>
    const double MergeTime = 1;

    readonly List<TextEntry> entryList = [];
    readonly Stack<TextEntry> unUsedList = [];
    /// <summary>
    /// Only names new labels, so it grows just when unUsedList has none to give.
    /// </summary>
    int counter;
    int maxCount = 5;

    /// <summary>
    /// Also true while the entries are still waiting and no label is shown yet.
    /// </summary>
    public bool IsVisible => entryList.Count > 0;
    public IReadOnlyList<TextEntry> Entries => entryList;

    public static int Comparison(TextEntry A, TextEntry B) => A.time.CompareTo(B.time);

    public override void OnStarted() => maxCount = UGameplayInfo.instance?.gameplayUIRes.battleTextHUD_maxDrawCount ?? maxCount;

    public void AddDetailText(
        object inObj,
        float inDuration,
        UIBattleTextHUD_Options? inOptions,
        int inDepth,
        Transform? in3DAlignTans,
        float offsetHeight
    )
    {
        // AddText comes last because it changes the list: a text without a style or out of sight
        // must leave no entry behind.
        if (inOptions == null || !IsInSight(in3DAlignTans) || AddText(inObj, inDuration, inOptions) is not { } entry)
            return;
        // Adds up the waits of all entries but the last. A new text standing behind two with a
        // waitTime of 0.3 each therefore waits 0.6 seconds.
        entry.hideDuration = 0;
        for (var i = 0; i < entryList.Count - 1; i++)
            entry.hideDuration += entryList[i].options?.waitTime ?? 0;
        // This also restarts a number that has just been added to, so the new sum is shown for its
        // full time.
        entry.flowDuration = 0;
        entry.duration = inDuration;
        entry.options = inOptions;
        entry.offsetHeight = offsetHeight;
        // Taken once, when the text is added, so the text stays at that place in the world if the
        // pawn moves on.
        entry.worldPos = in3DAlignTans == null ? Vector3.Zero : in3DAlignTans.Position + Scatter(inOptions);

        var label = entry.label;
        label.Depth = UInGameHUDText.instance?.TakeDepth(inDepth) ?? inDepth;
        label.BitmapFont = inOptions.bitmapFont;
        label.FontSize = inOptions.fontSize;
        label.Color = inOptions.textColor.WithAlpha(0);
        label.OutlineColor = inOptions.outlineColor;
        label.EffectDistance = inOptions.outlineWidth;
        label.Transform.LocalPosition = Vector3.Zero;
        if (in3DAlignTans != null)
            UInGameHUDText.PlaceOver(entry.worldPos, label.Transform);
        // Hidden until its wait is over, when Float turns it on again.
        label.Object.SetActive(false);
    }

    /// <summary>A chain skill's camera comes back to what was out of sight when it was hit.</summary>
    static bool IsInSight(Transform? anchor) =>
        anchor == null
        || UGameplayInfo.instance is { isTagChainSkill: true }
        || UGameStatices.IsCameraVisibleGameObject(anchor.Position, 0);

    static Vector3 Scatter(UIBattleTextHUD_Options style)
    {
        // Without a camera the world's X axis stands in for its right.
        var right = UGameplayInfo.instance?.localCamera?.Transform.Right ?? Vector3.UnitX;
        return new Vector3(
            right.X * Rng.Float(style.horizonWorldOffsetMin, style.horizonWorldOffsetMax),
            Rng.Float(style.verticalWorldOffsetMin, style.verticalWorldOffsetMax),
            right.Z * Rng.Float(style.horizonWorldOffsetMin, style.horizonWorldOffsetMax)
        );
    }

    /// <summary>An entry with its text and nothing else. A number joins a recent one of the same sign; a text never does.</summary>
    public TextEntry? AddText(object inObj, float inDuration, UIBattleTextHUD_Options? inOptions)
    {
        float? number = inObj switch
        {
            float value => value,
            int value => value,
            _ => null,
        };
        // For a text the number is null, and null == 0 is false, so it passes. A numeric 0 is
        // turned away, so a zero that should be seen has to come as a string.
        if (!Enabled || number == 0)
            return null;
        var entry = RecentWithSign(number ?? 0) ?? CreateEntry();
        entry.val += number ?? 0;
        // A negative sum brings its own minus sign, so only the plus is added. 12.4 joined by 3.3
        // makes 15.7 and reads "+16".
        entry.label.Text = number == null ? inObj.ToString() ?? "" : $"{(entry.val < 0 ? "" : "+")}{(int)MathF.Round(entry.val)}";
        entryList.Sort(Comparison);
        return entry;
    }

    TextEntry? RecentWithSign(float number)
    {
        // The time is that of the entry's first number and is not renewed by later ones. With hits
        // at 0, 0.6 and 1.2 seconds, the second joins the first and the third starts a new entry.
        // A text has the value 0, so its product is never above 0.
        for (var i = entryList.Count - 1; i >= 0; i--)
            if (entryList[i].val * number > 0 && entryList[i].time + MergeTime >= Clock.RealTime)
                return entryList[i];
        return null;
    }

    TextEntry CreateEntry()
    {
        // The oldest goes first. Delete pushes it onto unUsedList, so the TryPop below picks it up
        // again at once and no new label is made.
        if (entryList.Count > maxCount)
            Delete(entryList[0]);
        if (!unUsedList.TryPop(out var entry))
        {
            var label = new SceneObject(counter++.ToString(), Object) { Layer = Object.Layer }.Add<Label>();
            label.Overflow = Overflow.Free;
            label.Transform.LocalScale = new Vector3(UIBattleTextHUD_Options_Buff.SmallestScale);
            entry = new TextEntry(label);
        }
        // A reused entry still carries its last text's values, and without this reset the old sum
        // and lift would go into the new one.
        entry.time = Clock.RealTime;
        entry.val = 0;
        entry.offset = Vector2.Zero;
        entry.lift = 0;
        entry.label.Color = Color.White.WithAlpha(0);
        entry.label.Object.SetActive(true);
        entryList.Add(entry);
        return entry;
    }

    void Delete(TextEntry ent)
    {
        entryList.Remove(ent);
        unUsedList.Push(ent);
        ent.label.Object.SetActive(false);
    }

    public override void OnFrame()
    {
        // Goes backwards because Float may delete the entry in hand, which moves only those behind
        // it, and they are already done.
        for (var i = entryList.Count - 1; i >= 0; i--)
        {
            var entry = entryList[i];
            if (entry.hideDuration > 0)
                entry.hideDuration -= UICamera.RealDelta;
            else
                Float(entry);
        }
    }

    void Float(TextEntry entry)
    {
        entry.flowDuration += UICamera.RealDelta;
        if (entry.flowDuration > entry.duration)
        {
            Delete(entry);
            return;
        }
        var label = entry.label;
        label.Object.SetActive(true);
        // OnDisabled turns labels off without dropping their entries, and this brings them back.
        label.Enabled = true;
        UInGameHUDText.PlaceOver(entry.worldPos, label.Transform);
        if (entry.options != null)
            entry.offset = entry.options.Animate(label, entry.flowDuration / entry.duration);
        // Added to the place that PlaceOver has just set. Without that call in each frame the
        // offsets would pile up.
        label.Transform.LocalPosition += new Vector3(entry.offset.X + entry.offsetHeight, entry.offset.Y, 0);
        // The lift is passed by reference and kept in the entry, so it carries over from frame to
        // frame.
        UInGameHUDText.instance?.KeepClear(label, ref entry.lift);
    }

    public override void OnDisabled()
    {
        // Labels may already be gone when this runs, and their entries must be dropped before the
        // loop touches them.
        entryList.RemoveAll(entry => !entry.label.Lives());
        foreach (var entry in entryList)
            entry.label.Enabled = false;
    }
}
