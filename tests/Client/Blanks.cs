using System.Reflection;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>For tests of a controller without its scene, which set only the widgets that they look at.</summary>
static class Blanks
{
    /// <summary>Adds the component with a blank widget in each required field, and no entries in each required list.</summary>
    public static T AddWithBlanks<T>(this SceneObject owner)
        where T : Component
    {
        // The component must not wake before its fields are set.
        var wasActive = owner.ActiveSelf;
        owner.SetActive(false);
        var component = owner.Add(typeof(T));
        Fill(component, []);
        owner.SetActive(wasActive);
        return (T)component;
    }

    /// <param name="above">The components that this one is a blank for; a field that points back gets one of them.</param>
    static void Fill(Component component, Component[] above)
    {
        var nullability = new NullabilityInfoContext();
        foreach (var field in component.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
            if (field.GetValue(component) == null && nullability.Create(field).ReadState == NullabilityState.NotNull)
                field.SetValue(component, Blank(field, component.Object, [.. above, component]));
    }

    static object? Blank(FieldInfo field, SceneObject parent, Component[] above)
    {
        var type = field.FieldType;
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        if (type.IsAbstract)
            return null;
        if (type == typeof(SceneObject))
            return new SceneObject(field.Name, parent);
        if (!type.IsAssignableTo(typeof(Component)))
            return Activator.CreateInstance(type);
        if (Array.Find(above, type.IsInstanceOfType) is { } known)
            return known;
        var blank = new SceneObject(field.Name, parent);
        if (type == typeof(Transform))
            return blank.Transform;
        var component = blank.Add(type);
        Fill(component, above);
        return component;
    }
}
