using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>Where the objects of a scene were written, and what their authors allow there on purpose.</summary>
sealed class MarkupNotes
{
    readonly Dictionary<SceneObject, (string File, XElement Element)> places = [];
    readonly Dictionary<SceneObject, string[]> allowed = [];

    public void Place(SceneObject o, string file, XElement element) => places[o] = (file, element);

    public void Allow(SceneObject o, string words) => allowed[o] = words.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Here or on something above it.</summary>
    public bool Allows(SceneObject? o, string what)
    {
        for (; o != null; o = o.Parent)
            if (allowed.TryGetValue(o, out var words) && words.Contains(what))
                return true;
        return false;
    }

    public MarkupMistake Mistake(SceneObject o, string reason)
    {
        for (var at = o; at != null; at = at.Parent)
            if (places.TryGetValue(at, out var place))
                return new MarkupMistake(place.File, place.Element, $"{o.Name}: {reason}");
        return new MarkupMistake("", 0, $"{o.Path}: {reason}");
    }
}
