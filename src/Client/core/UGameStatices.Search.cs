using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Searches among active objects. Below a parent only the flags from the parent down count, whatever hides the parent itself.
/// </summary>
public static partial class UGameStatices
{
    public static SceneObject? FindGameObject(string name) => World.Find(name);

    public static T? FindObjectToComponent<T>(string inObjName)
        where T : class => World.Find(inObjName)?.Get<T>();

    public static T? FindComponentWithTag<T>(string inTag)
        where T : class => World.FindByTag(inTag)?.Get<T>();

    /// <summary>The first with this name among the parent and what is below it.</summary>
    public static Transform? FindChildrenGameObject(SceneObject? inParent, string? inChildName)
    {
        if (!inParent.Lives() || string.IsNullOrEmpty(inChildName) || !inParent.ActiveSelf)
            return null;
        if (inParent.Name == inChildName)
            return inParent.Transform;
        foreach (var child in inParent.Children)
            if (FindChildrenGameObject(child, inChildName) is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// All with this name below the parent, itself excluded. They come first; the array has a place for each object from the parent
    /// down, and the rest of it stays empty.
    /// </summary>
    [Obsolete(Uncalled.SoFar)]
    public static Transform?[] FindChildTransform(SceneObject? inParent, string inChildName)
    {
        var all = FindChildToComponents<Transform>(inParent, false);
        var found = new Transform?[all.Count];
        var count = 0;
        foreach (var at in all)
            if (at.Object != inParent && at.Name == inChildName)
                found[count++] = at;
        return found;
    }

    public static T? FindChildToComponent<T>(SceneObject? inParent)
        where T : class => inParent.Alive()?.Below<T>();

    public static T? FindChildToComponent<T>(SceneObject? inParent, string? inChildName)
        where T : class => FindChildrenGameObject(inParent, inChildName)?.Get<T>();

    public static T? FindChildToComponent<T>(string? parentName, string? inChildName)
        where T : class => string.IsNullOrEmpty(parentName) ? null : FindChildToComponent<T>(World.Find(parentName), inChildName);

    public static List<T> FindChildToComponents<T>(SceneObject? inParent, bool includeInactive)
        where T : class => inParent.Alive()?.AllBelow<T>(includeInactive) ?? [];

    public static void ZeroTransform(Transform? transform)
    {
        if (!transform.Lives())
            return;
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    /// <summary>A copy below the parent, on its layer; it stands at the parent's origin unless the template's place is to count.</summary>
    public static SceneObject AddWidgetChild(SceneObject inParent, SceneObject inPrefab, bool isApplyPrefabPos = false)
    {
        var added = World.Copy(inPrefab, inParent);
        added.SetLayerBelow(inParent.Layer);
        ZeroTransform(added.Transform);
        if (isApplyPrefabPos)
        {
            added.Transform.LocalPosition = inPrefab.Transform.LocalPosition;
            added.Transform.LocalScale = inPrefab.Transform.LocalScale;
        }
        return added;
    }

    public static T? AddWidgetChild<T>(SceneObject inParent, SceneObject inPrefab, bool isApplyPrefabPos = false)
        where T : class => AddWidgetChild(inParent, inPrefab, isApplyPrefabPos).Below<T>();
}
