using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Short lists whose items are kept and used again.</summary>
public static class WidgetPool
{
    /// <summary>Shows so many items and hides the others. Missing ones are copied from the template.</summary>
    public static List<T> Take<T>(List<T> pool, int count, SceneObject parent, SceneObject template)
        where T : Component
    {
        while (pool.Count < count)
            pool.Add(UGameStatices.AddWidgetChild<T>(parent, template)!);
        foreach (var (index, item) in pool.Index())
            item.Object.SetActive(index < count);
        return pool[..count];
    }
}
