using System.Reflection;

namespace Kestrin.Engine;

/// <summary>
/// Component classes by the names that scene files use: the class alone where that is unambiguous, or as much of the
/// namespace before it as is needed ("Reinforce.MainCtrl").
/// </summary>
public static class ComponentNames
{
    static readonly Lock gate = new();
    static ILookup<string, Type>? known;

    static ComponentNames() => AppDomain.CurrentDomain.AssemblyLoad += (_, _) => known = null;

    /// <summary>The class, or why there is none.</summary>
    public static Type? Find(string name, out string error)
    {
        error = "";
        Type[] found = [.. Known[name]];
        if (found.Length > 1 && Array.Find(found, type => FullName(type) == name) is { } exact)
            found = [exact];
        if (found.Length == 1)
            return found[0];
        error =
            found.Length == 0
                ? $"there is no component '{name}'"
                : $"'{name}' may be {string.Join(" or ", found.Select(FullName))}: write more of the name";
        return null;
    }

    static ILookup<string, Type> Known
    {
        get
        {
            lock (gate)
                return known ??= (
                    from assembly in Assemblies()
                    from type in assembly.GetTypes()
                    where type.IsAssignableTo(typeof(Component)) && !type.IsAbstract && type != typeof(Transform)
                    from name in Endings(FullName(type))
                    select (name, type)
                ).ToLookup(pair => pair.name, pair => pair.type);
        }
    }

    /// <summary>Those of the game, also when nothing has used them yet.</summary>
    static HashSet<Assembly> Assemblies()
    {
        var found = new HashSet<Assembly>();
        foreach (var loaded in AppDomain.CurrentDomain.GetAssemblies())
            Add(loaded);
        return found;

        void Add(Assembly assembly)
        {
            if (!IsOurs(assembly.GetName()) || !found.Add(assembly))
                return;
            foreach (var needed in assembly.GetReferencedAssemblies())
                if (IsOurs(needed))
                    Add(Assembly.Load(needed));
        }
    }

    static bool IsOurs(AssemblyName assembly) => assembly.Name!.StartsWith("Kestrin", StringComparison.Ordinal);

    static string FullName(Type type) => type.FullName!.Replace('+', '.');

    static IEnumerable<string> Endings(string name)
    {
        yield return name;
        for (var dot = name.IndexOf('.'); dot >= 0; dot = name.IndexOf('.', dot + 1))
            yield return name[(dot + 1)..];
    }
}
