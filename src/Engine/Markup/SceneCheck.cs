using System.Numerics;
using System.Reflection;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>
/// Builds scenes and templates without waking them and finds what would fail later without a word. A mistake that is meant is
/// allowed with a word in the file: <c>allow="overlap"</c> on the object or above it.
/// </summary>
public static class SceneCheck
{
    /// <summary>A rule: what is wrong with this object, or nothing. The word allows it.</summary>
    public sealed record Rule(string Word, Func<SceneObject, string?> Look);

    static readonly Vector4 screen = new(
        -Graphics.Width / 2f,
        -Graphics.DesignHeight / 2f,
        Graphics.Width / 2f,
        Graphics.DesignHeight / 2f
    );

    /// <summary>Tags by which the game finds shared parts over all scenes: an inactive one is missed, and a second one is made.</summary>
    public static HashSet<string> SharedTags { get; } = [];

    /// <summary>Tags that the game knows; when it has named none all are fine.</summary>
    public static HashSet<string> Tags { get; } = ["MainCamera"];

    /// <summary>Fields in which a controller keeps the window that it hides and shows.</summary>
    public static HashSet<string> WindowFields { get; } = ["rootWindow"];

    /// <summary>Rules for single objects. The game adds its own.</summary>
    public static List<Rule> Rules { get; } =
    [
        new(
            "hidden",
            o => SharedTags.Contains(o.Tag) && !o.ActiveSelf ? $"is found by its tag '{o.Tag}' and must be active" : null
        ),
        new(
            "tag",
            o =>
                o.Tag != "" && Tags.Count > 1 && !Tags.Contains(o.Tag) && !SharedTags.Contains(o.Tag)
                    ? $"the game knows no tag '{o.Tag}'"
                    : null
        ),
        new("small", o => o.Get<Label>()?.Illegibility),
        new("window", o => o.AllComponents.Select(HidesItself).FirstOrDefault(found => found != null)),
        new(
            "on",
            o =>
                o.Get<Toggle>() is { Value: true }
                    ? "a toggle that begins switched on reports at its start; let code switch it on"
                    : null
        ),
        new(
            "sprite",
            o =>
                o.Get<Sprite>() is { SpriteName: not "", Shown: null } sprite
                    ? sprite.Atlas == null
                        ? "the sprite has no atlas"
                        : $"the atlas '{sprite.Atlas.Name}' has no sprite '{sprite.SpriteName}'"
                    : null
        ),
    ];

    /// <summary>All scenes and templates among the <see cref="Resources"/>.</summary>
    public static List<MarkupMistake> All()
    {
        var files = ((string[])["scenes/", "templates/"])
            .SelectMany(Resources.FilesBelow)
            .Where(file => file.Extension == ".xml")
            .DistinctBy(file => file.Path, StringComparer.OrdinalIgnoreCase)
            .ToList();
        var placed = files
            .SelectMany(file => SceneFile.Read(file).Root.Descendants("use").Attributes("template"))
            .Select(name => Templates.File(name.Value))
            .ToHashSet();
        return [.. files.SelectMany(file => Check(file, isComplete: !placed.Contains(SceneFile.Read(file)))).Distinct()];
    }

    /// <param name="isComplete">False for a template that others place: its required fields are checked where it is placed.</param>
    public static List<MarkupMistake> Check(ResourceFile file, bool isComplete = true)
    {
        var found = new List<MarkupMistake>();
        var notes = new MarkupNotes();
        SceneTexts.Strict = true;
        try
        {
            var roots = SceneFile.Read(file).Build(found.Add, notes, isComplete);
            foreach (var texts in roots.SelectMany(root => root.AllBelow<TextIds>(inactive: true)))
                texts.Apply();
            // Rows and columns come to their places when the game runs.
            foreach (var layout in roots.SelectMany(root => root.AllBelow<Layout>(inactive: true)))
                layout.Reposition();
            foreach (var root in roots)
                Visit(root, notes, found);
            if (file.Path.StartsWith("templates/", StringComparison.OrdinalIgnoreCase))
                foreach (var root in roots)
                    if (NeverGoes(root) && !notes.Allows(root, "stays"))
                        found.Add(
                            notes.Mistake(
                                root,
                                "nothing removes this effect when it has ended: it needs a <SelfDestroy /> (or allow=\"stays\")"
                            )
                        );
            var ears = roots.SelectMany(root => root.AllBelow<AudioListener>(inactive: true)).Skip(1);
            found.AddRange(ears.Select(ear => notes.Mistake(ear.Object, "a second listener: only one is heard through")));
            foreach (var root in roots)
                if (root.Below<UIRoot>(inactive: true) is { } ui)
                    Measure(ui.Transform, notes, found);
        }
        finally
        {
            SceneTexts.Strict = false;
        }
        // A mistake in a template shows at each place that uses it.
        return [.. found.Distinct()];
    }

    static void Visit(SceneObject o, MarkupNotes notes, List<MarkupMistake> found)
    {
        foreach (var rule in Rules)
            if (rule.Look(o) is { } reason && !notes.Allows(o, rule.Word))
            {
                var mistake = notes.Mistake(o, $"{reason} (or allow=\"{rule.Word}\")");
                // Often what could not be read there is the reason.
                if (!found.Exists(other => other.File == mistake.File && other.Line == mistake.Line))
                    found.Add(mistake);
            }
        foreach (var child in o.Children)
            Visit(child, notes, found);
    }

    static bool NeverGoes(SceneObject effect)
    {
        var particles = effect.AllBelow<ParticleSystem>(inactive: true);
        return particles.Count > 0
            && !particles.Exists(system => system.Loops)
            && effect.Below<SelfDestroy>(inactive: true) == null
            && !effect.AllBelow<Effect>(inactive: true).Exists(part => part.AutoDestruct);
    }

    /// <summary>Tasks can't start on a hidden object, and no search finds it.</summary>
    static string? HidesItself(Component component)
    {
        foreach (var field in WindowFields)
            if (
                Member.Find(component.GetType(), field)?.Get(component) is EngineObject window
                && (window as SceneObject ?? ((Component)window).Object) is var hidden
                && (hidden == component.Object || component.Object.IsBelow(hidden))
            )
                return $"{component.GetType().Name} stands on the window that it hides: put the window below it";
        return null;
    }

    // --- what a person would see ---

    /// <summary>Something to read or to touch, with its rectangle on the design screen.</summary>
    readonly record struct Piece(SceneObject Object, Vector4 Rect, bool IsText, SceneObject? HiddenBy);

    static void Measure(Transform ui, MarkupNotes notes, List<MarkupMistake> found)
    {
        if (!Matrix4x4.Invert(ui.Matrix, out var toScreen))
            return;
        var pieces = new List<Piece>();
        Collect(ui.Object, toScreen, null, pieces);
        foreach (var piece in pieces)
            if (
                (
                    piece.Rect.X < screen.X - 1
                    || piece.Rect.Y < screen.Y - 1
                    || piece.Rect.Z > screen.Z + 1
                    || piece.Rect.W > screen.W + 1
                ) && !notes.Allows(piece.Object, "outside")
            )
                found.Add(notes.Mistake(piece.Object, $"leaves the screen: {Describe(piece.Rect)} (or allow=\"outside\")"));
        for (var i = 0; i < pieces.Count; i++)
        for (var j = i + 1; j < pieces.Count; j++)
        {
            Piece a = pieces[i],
                b = pieces[j];
            if (a.IsText != b.IsText || a.HiddenBy != b.HiddenBy || !Collide(a.Rect, b.Rect, a.IsText))
                continue;
            if (notes.Allows(a.Object, "overlap") || notes.Allows(b.Object, "overlap"))
                continue;
            found.Add(
                notes.Mistake(
                    b.Object,
                    $"lies over {a.Object.Name}: {Describe(b.Rect)} and {Describe(a.Rect)} (or allow=\"overlap\")"
                )
            );
        }
    }

    /// <summary>Lists scroll: what lies below a clipping panel may be anywhere.</summary>
    static void Collect(SceneObject o, Matrix4x4 toScreen, SceneObject? hiddenBy, List<Piece> into)
    {
        if (!o.ActiveSelf)
            hiddenBy = o;
        if (o.Get<Panel>() is { Clipping: not Clipping.None })
            return;
        if (o.Get<Widget>() is { } widget)
        {
            var isText = widget is Label { Text: not "" };
            if (isText || o.Get<Collider>() != null && o.Get<IClick>() != null)
                into.Add(new Piece(o, RectOf(widget, isText, toScreen), isText, hiddenBy));
        }
        foreach (var child in o.Children)
            Collect(child, toScreen, hiddenBy, into);
    }

    static Vector4 RectOf(Widget widget, bool isText, Matrix4x4 toScreen)
    {
        var own = widget.Rect;
        if (isText && widget is Label label)
        {
            // What is written, not the room that it may take.
            Vector2 size = Vector2.Min(label.TextSize, new Vector2(own.Z - own.X, own.W - own.Y)),
                share = label.Pivot.Offset();
            float left = own.X + (own.Z - own.X - size.X) * share.X,
                bottom = own.Y + (own.W - own.Y - size.Y) * share.Y;
            own = new Vector4(left, bottom, left + size.X, bottom + size.Y);
        }
        var placing = widget.Transform.Matrix * toScreen;
        var a = Vector3.Transform(new Vector3(own.X, own.Y, 0), placing);
        var b = Vector3.Transform(new Vector3(own.Z, own.W, 0), placing);
        return new Vector4(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
    }

    /// <summary>Texts must not touch; of two buttons one may lie on the other, as a cross on a card.</summary>
    static bool Collide(Vector4 a, Vector4 b, bool texts)
    {
        float width = MathF.Min(a.Z, b.Z) - MathF.Max(a.X, b.X),
            height = MathF.Min(a.W, b.W) - MathF.Max(a.Y, b.Y);
        if (width <= 2 || height <= 2)
            return false;
        if (texts)
            return height > 0.25f * MathF.Min(a.W - a.Y, b.W - b.Y);
        return !Holds(a, b) && !Holds(b, a);
    }

    static bool Holds(Vector4 outer, Vector4 inner) =>
        outer.X <= inner.X + 1 && outer.Y <= inner.Y + 1 && outer.Z >= inner.Z - 1 && outer.W >= inner.W - 1;

    static string Describe(Vector4 r) => $"{r.X:0} {r.Y:0} to {r.Z:0} {r.W:0}";
}
