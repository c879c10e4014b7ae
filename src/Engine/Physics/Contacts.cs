/*
 * Moves bodies and tells trigger contacts, one step at a time. Step moves the active bodies first,
 * so that Find collects the overlapping pairs at their new places, then compares these with the
 * pairs of the step before to choose between enter, stay and exit. Both lists stand in the same
 * order, so one walk along them matches the pairs. Handlers run through Tell, after Find has
 * completed its list.
 */
namespace Kestrin.Engine;

/// <summary>Components of this class hear of contacts only with a <see cref="Body"/> on their own object.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContactsNeedBodyAttribute : Attribute;

/// <summary>
/// Tells both sides when colliders overlap of which one at least is a trigger: enter and stay in the first step, then stay, at
/// last exit. Pairs report in creation order.
/// </summary>
static class Contacts
{
    /// <summary>The appearances tell whether a side was away in between.</summary>
    record struct Pair(Collider A, Collider B, int Appearances);

    static readonly List<Collider> present = [];
    static readonly List<Body> bodies = [];
    static List<Pair> before = [],
        now = [];

    internal static void Step()
    {
        foreach (var component in ComponentType.Of(typeof(Body)).Living)
            if (component.IsActive)
                bodies.Add((Body)component);
        foreach (var body in bodies)
            body.Step((float)Clock.Delta);
        bodies.Clear();

        Find();
        // Counts the pairs of before that are dealt with. With (1,2) and (1,4) before and (1,3)
        // now, (1,2) ends, (1,3) enters, and (1,4) ends after the loop.
        var old = 0;
        for (var i = 0; i < now.Count; i++)
        {
            var pair = now[i];
            while (old < before.Count && Compare(before[old], pair) < 0)
                End(before[old++]);
            var known = false;
            if (old < before.Count && Compare(before[old], pair) == 0)
            {
                // Appearances only rise, so an equal sum means that neither side reappeared in
                // between. A collider switched off and on again takes 1 + 1 to 2 + 1, and the pair
                // exits and enters anew.
                known = before[old].Appearances == pair.Appearances;
                if (!known)
                    End(before[old]);
                old++;
            }
            if (!known)
            {
                Tell(pair.A, pair.B, Contact.Enter);
                Tell(pair.B, pair.A, Contact.Enter);
            }
            Tell(pair.A, pair.B, Contact.Stay);
            Tell(pair.B, pair.A, Contact.Stay);
        }
        while (old < before.Count)
            End(before[old++]);
        (before, now) = (now, before);
        // After the swap this holds the older pairs, and Find only adds.
        now.Clear();
    }

    static void Find()
    {
        present.Clear();
        foreach (var collider in Physics.Colliders)
            if (collider.IsActive && !collider.OnWidget)
                present.Add(collider);
        for (var i = 0; i < present.Count; i++)
        {
            var a = present[i];
            var around = a.Bounds;
            for (var k = i + 1; k < present.Count; k++)
            {
                var b = present[k];
                if (
                    (a.IsTrigger || b.IsTrigger)
                    && around.Meets(b.Bounds)
                    && a.Object != b.Object
                    && (Hears(a) || Hears(b))
                    && a.Meets(b)
                )
                    now.Add(new Pair(a, b, a.Appearances + b.Appearances));
            }
        }
    }

    /// <summary>
    /// Must agree with the order in which Find adds pairs, by A and then by B, or the walk in Step
    /// would take lasting pairs for ended ones.
    /// </summary>
    static int Compare(in Pair a, in Pair b) =>
        a.A != b.A ? a.A.Sequence.CompareTo(b.A.Sequence) : a.B.Sequence.CompareTo(b.B.Sequence);

    static bool Hears(Collider collider)
    {
        foreach (var component in collider.Object.Components)
            if (component.Kind.HasContacts)
                return true;
        return false;
    }

    /// <summary>A collider that was switched off gets no exit itself; a destroyed one causes none at all.</summary>
    static void End(in Pair pair)
    {
        if (IsGoing(pair.A) || IsGoing(pair.B))
            return;
        if (pair.A.IsActive)
            Tell(pair.A, pair.B, Contact.Exit);
        if (pair.B.IsActive)
            Tell(pair.B, pair.A, Contact.Exit);
    }

    static bool IsGoing(Collider collider) => !collider.Lives() || collider.Doomed || collider.Object.Dying;

    /// <summary>
    /// The names complete "OnTrigger" in the report that Tell makes of a failing handler.
    /// </summary>
    enum Contact
    {
        Enter,
        Stay,
        Exit,
    }

    static void Tell(Collider receiver, Collider other, Contact what)
    {
        var components = receiver.Object.Components;
        // Count is read anew each turn, as a handler may change the components.
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.Kind.HasContacts || !component.IsActive)
                continue;
            if (component.Kind.ContactsNeedBody && component.Get<Body>() == null)
                continue;
            // A handler that throws is reported, and the remaining ones still hear of the contact.
            try
            {
                if (what == Contact.Enter)
                    component.OnTriggerEnter(other);
                else if (what == Contact.Stay)
                    component.OnTriggerStay(other);
                else
                    component.OnTriggerExit(other);
            }
            catch (Exception e)
            {
                World.Report(component, $"OnTrigger{what}", e);
            }
        }
    }
}
