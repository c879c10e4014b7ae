using System.Reflection;
using System.Reflection.Metadata;

namespace Kestrin.Engine;

/// <summary>
/// Component classes by the names that scene files use: the class alone where that is unambiguous, or as much of the
/// namespace before it as is needed ("Reinforce.MainCtrl").
/// </summary>
public static class ComponentNames
{
    static readonly Lock gate = new();
    static readonly Dictionary<string, Type[]> found = [];

    /// <summary>By the class alone. Only the names are read: to load thousands of classes takes a tenth of a second.</summary>
    static ILookup<string, (Assembly Assembly, string FullName)>? known;

    static ComponentNames() =>
        AppDomain.CurrentDomain.AssemblyLoad += (_, loaded) =>
        {
            // The framework loads its own parts all the time.
            if (IsOurs(loaded.LoadedAssembly.GetName()))
                known = null;
        };

    /// <summary>The class, or why there is none.</summary>
    public static Type? Find(string name, out string error)
    {
        error = "";
        var types = All(name);
        if (types.Length > 1 && Array.Find(types, type => FullName(type) == name) is { } exact)
            return exact;
        if (types.Length == 1)
            return types[0];
        error =
            types.Length == 0
                ? $"there is no component '{name}'"
                : $"'{name}' may be {string.Join(" or ", types.Select(FullName))}: write more of the name";
        return null;
    }

    static Type[] All(string name)
    {
        lock (gate)
        {
            var names = known;
            if (names == null)
            {
                known = names = Assemblies().SelectMany(NamesIn).ToLookup(entry => entry.FullName.Split('.', '+')[^1]);
                found.Clear();
            }
            if (!found.TryGetValue(name, out var types))
                found[name] = types = [
                    .. from entry in names[name[(name.LastIndexOf('.') + 1)..]]
                    where $".{entry.FullName.Replace('+', '.')}".EndsWith($".{name}", StringComparison.Ordinal)
                    select entry.Assembly.GetType(entry.FullName)! into type
                    where type.IsAssignableTo(typeof(Component)) && !type.IsAbstract && type != typeof(Transform)
                    select type,
                ];
            return types;
        }
    }

    static unsafe List<(Assembly Assembly, string FullName)> NamesIn(Assembly assembly)
    {
        var names = new List<(Assembly, string)>();
        if (!assembly.TryGetRawMetadata(out var start, out var length))
            return names;
        var reader = new MetadataReader(start, length);
        foreach (var handle in reader.TypeDefinitions)
            if (NameOf(reader, handle) is var name && !name.Contains('<'))
                names.Add((assembly, name));
        return names;
    }

    static string NameOf(MetadataReader reader, TypeDefinitionHandle handle)
    {
        var type = reader.GetTypeDefinition(handle);
        var name = reader.GetString(type.Name);
        if (type.GetDeclaringType() is { IsNil: false } outer)
            return $"{NameOf(reader, outer)}+{name}";
        return type.Namespace.IsNil ? name : $"{reader.GetString(type.Namespace)}.{name}";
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
}
