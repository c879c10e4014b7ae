using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>What the tests with hostile requests look at after each of them.</summary>
static class StoredState
{
    static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    static readonly MethodInfo[] Documents =
    [
        .. typeof(Owner)
            .Assembly.GetExportedTypes()
            .Where(type => type.IsDefined(typeof(StoredAttribute)) && type != typeof(Session))
            .Select(type => typeof(Owner).GetMethod(nameof(Owner.Get))!.MakeGenericMethod(type)),
    ];

    public static string Show(Protocol request) => JsonSerializer.Serialize(request, request.GetType(), Json);

    /// <summary>All that is stored of the players, their guilds and the world. No count in it may be negative.</summary>
    public static string Checked(Store store, params long[] players)
    {
        var accounts = players.Select(no => store.FindAccount(no)!).ToList();
        var owners = accounts.Select(account => store.Open(account.Info.GuildNo)).Append(store.World).Concat(accounts).Distinct();
        List<object> all =
        [
            .. accounts.Select(account => account.Info),
            .. accounts.Select(account => account.Mails),
            .. owners.SelectMany(owner => Documents.Select(get => get.Invoke(owner, null)!)),
        ];
        var json = JsonSerializer.SerializeToElement(all, Json);
        AssertNoNegative(json, "");
        return json.GetRawText();
    }

    static void AssertNoNegative(JsonElement value, string name)
    {
        // Below 0 these mean something: a finished tutorial, an orb's grown option, a lost day of the war, the ladder of the region raid.
        if (name is "Steps" or "Option" or "DailyScore" or "League")
            return;
        if (value.ValueKind == JsonValueKind.Object)
            foreach (var member in value.EnumerateObject())
                AssertNoNegative(member.Value, char.IsLetter(member.Name[^1]) ? member.Name : name);
        else if (value.ValueKind == JsonValueKind.Array)
            foreach (var item in value.EnumerateArray())
                AssertNoNegative(item, name);
        else if (value.ValueKind == JsonValueKind.Number && value.GetDouble() < 0)
            Assert.Fail($"{name} is {value}");
    }
}
