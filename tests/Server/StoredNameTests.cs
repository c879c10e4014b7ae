using System.Text.Json.Serialization.Metadata;

namespace Kestrin.Server.Tests;

/// <summary>
/// The names in the saved games. A row with a name that the code no longer knows closes its account, so the list beside the kept
/// saved games holds every name that was ever stored.
/// </summary>
public class StoredNameTests
{
    const string List = "tests/Server/saves/names.txt";
    const string Gone = " gone in format ";

    [Fact]
    public void NoStoredNameGetsLost()
    {
        var stored = Stored.Classes.Concat(Account.Records).SelectMany(row => NamesIn(row.Key, row.Value, [])).ToHashSet();
        var listed = File.ReadAllLines(Checkout.Path(List)).Select(line => line.Split(Gone)).ToList();
        var lost = listed.Where(line => line.Length == 1 && !stored.Contains(line[0])).Select(line => line[0]).ToList();
        Assert.True(
            lost.Count == 0,
            $"""
            The code no longer reads these names, so whoever has them in a saved game is locked out:
            {string.Join('\n', lost)}
            Renamed: give the member [JsonPropertyName("OldName")], the class its old [Stored] name.
            Removed: add a step to StoreFile.Migrations, and write "{Gone}{StoreFile.Format + 1}" behind the name in {List}.
            """
        );
        var early = listed.Where(line => line.Length == 2 && int.Parse(line[1]) > StoreFile.Format).Select(line => line[0]);
        Assert.True(!early.Any(), $"StoreFile.Migrations has no step yet that removes {string.Join(", ", early)}.");

        var added = stored.Except(listed.Where(line => line.Length == 1).Select(line => line[0])).Order(StringComparer.Ordinal);
        Assert.True(!added.Any(), $"New names are stored. Add these lines to {List}:\n{string.Join('\n', added)}");
    }

    /// <summary>The name of a row, and those of its members and of the records inside them.</summary>
    static IEnumerable<string> NamesIn(string name, Type type, Type[] outer)
    {
        yield return name;
        var shape = Stored.Json.GetTypeInfo(type);
        if (outer.Contains(type))
            yield break;
        outer = [.. outer, type];
        // The members of an enumeration are numbers, except as the keys of a map.
        if (shape.KeyType is { IsEnum: true } keys)
            foreach (var key in Enum.GetNames(keys))
                yield return $"{name}.{key}";
        if (shape.ElementType is { } element)
            foreach (var inner in NamesIn(name, element, outer).Skip(1))
                yield return inner;
        foreach (var member in shape.Properties)
        foreach (var inner in NamesIn($"{name}.{member.Name}", member.PropertyType, outer))
            yield return inner;
    }
}
