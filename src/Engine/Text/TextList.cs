/*
 * Stacks short-lived labels over an object. Add takes an ended entry from the free list, or makes
 * a label, and places it at height 0; OnFrame then ages, lifts and fades the entries and hands
 * ended ones back. An entry is in one of the two lists at a time, and its label is active only
 * while it is in entries.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Short messages above a figure: each rises from its object, stays for its time and fades. Newer ones push older ones up.</summary>
public sealed class TextList : Component
{
    const double FadeTime = 0.3;

    /// <summary>
    /// Read only when a label is made; one used again keeps its style.
    /// </summary>
    public string Style = "label";
    public float Rise = 30;

    /// <summary>In the order they came. Those that have ended wait to be used again.</summary>
    readonly List<Entry> entries = [],
        free = [];

    sealed class Entry(Label label)
    {
        public readonly Label Label = label;
        public double Age,
            Stays;
        public float Height;
    }

    public bool IsShowing => entries.Count > 0;

    public void Add(string text, Color color, float duration)
    {
        if (string.IsNullOrEmpty(text))
            return;
        var entry = free.Count > 0 ? free[^1] : new Entry(Make());
        free.Remove(entry);
        entries.Add(entry);
        entry.Age = 0;
        entry.Stays = duration;
        entry.Height = 0;
        entry.Label.Text = text;
        entry.Label.Color = color;
        entry.Label.Object.SetActive(true);
        Place(entry);
    }

    Label Make()
    {
        var label = new SceneObject("Text", Object) { Layer = Object.Layer }.Add<Label>();
        label.Overflow = Overflow.Free;
        label.Style = Style;
        label.Effect = TextEffect.Outline;
        label.Depth = Widget.NextDepth(Object);
        return label;
    }

    public override void OnFrame()
    {
        var floor = 0f;
        // Newest first, because floor carries the top of each entry to the next older one; going
        // backwards also keeps RemoveAt from skipping any.
        for (var i = entries.Count - 1; i >= 0; i--)
        {
            var entry = entries[i];
            entry.Age += Clock.RealDelta;
            if (entry.Age >= entry.Stays + FadeTime)
            {
                entry.Label.Object.SetActive(false);
                entries.RemoveAt(i);
                free.Add(entry);
                continue;
            }
            // With Rise 30 and a stay of 2 seconds, it stands at 15 after one second; the minimum
            // of 0.1 avoids dividing by zero.
            var risen = Rise * (float)Math.Min(1, entry.Age / Math.Max(0.1, entry.Stays));
            // Height never shrinks, so older messages don't drop when a newer one ends.
            entry.Height = Math.Max(entry.Height, Math.Max(risen, floor));
            floor = entry.Height + entry.Label.Height;
            Place(entry);
        }
    }

    static void Place(Entry entry)
    {
        entry.Label.Transform.LocalPosition = new Vector3(0, entry.Height, 0);
        entry.Label.Alpha = (float)Math.Clamp((entry.Stays + FadeTime - entry.Age) / FadeTime, 0, 1);
    }
}
