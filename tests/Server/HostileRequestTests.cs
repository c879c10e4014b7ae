using System.Reflection;
using System.Text.Json;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>
/// Two players of one guild send every kind of request with valid and hostile values. SEED and ROUNDS in the environment choose
/// another or a longer run.
/// </summary>
public sealed class HostileRequestTests : IDisposable
{
    static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    static readonly MethodInfo[] Documents =
    [
        .. typeof(Owner)
            .Assembly.GetExportedTypes()
            .Where(type => type.IsDefined(typeof(StoredAttribute)) && type != typeof(Session))
            .Select(type => typeof(Owner).GetMethod(nameof(Owner.Get))!.MakeGenericMethod(type)),
    ];

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static int Setting(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}");

    [Fact]
    public void NothingFailsRefusalsChangeNothingAndNoCountIsNegative()
    {
        var random = new Random(Setting("SEED", 1));
        Player[] players = [server.LogIn(), server.LogIn("Ben")];
        RequestMaker[] makers = [new(random), new(random)];
        var kinds = server
            .Game.Operations.Requests.Order()
            .Select(packet => server.Game.Operations.NewRequest(packet)!.GetType())
            .ToArray();
        var succeeded = new HashSet<Type>();
        for (var round = 0; round < Setting("ROUNDS", 4); round++)
        {
            foreach (var (index, player) in players.Index())
            {
                Provide(player, round);
                makers[index].Learn(player.Load());
            }
            var before = Everything(players);
            random.Shuffle(kinds);
            foreach (var kind in kinds)
            {
                var who = random.Next(2);
                foreach (var hostility in (double[])[0.3, 0])
                {
                    // Now and then with the other player's numbers.
                    var request = makers[random.Next(8) == 0 ? 1 - who : who].Make(kind, hostility);
                    // This one's answer holds no message that a client could read.
                    if (request is ReTransmissionReq)
                    {
                        players[who].Post(players[who].Body(request)).EnsureSuccessStatusCode();
                        continue;
                    }
                    var (result, answer) = players[who].Send(request);
                    var after = Everything(players);
                    if (result == ResultCode.Success)
                    {
                        succeeded.Add(kind);
                        makers[who].Learn(answer);
                    }
                    else if (result == ResultCode.Fail || before != after)
                    {
                        Assert.Fail($"{kind.Name} in round {round} failed or changed something, {result}: {Show(request)}");
                    }
                    before = after;
                }
                server.Pass(TimeSpan.FromSeconds(random.Next(20)));
            }
            server.Pass(TimeSpan.FromHours(random.Next(60)));
        }
        TestContext.Current.SendDiagnosticMessage(
            $"never carried out: {string.Join(' ', kinds.Except(succeeded).Select(kind => kind.Name))}"
        );
        Assert.True(succeeded.Count > kinds.Length / 2, $"only {succeeded.Count} of {kinds.Length} kinds got past the checks");
    }

    static string Show(Protocol request) =>
        JsonSerializer.Serialize(
            request,
            request.GetType(),
            new JsonSerializerOptions(Json)
            {
                NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
            }
        );

    /// <summary>Means and rights for all operations; in every third round hardly any means.</summary>
    void Provide(Player player, int round) =>
        server.Change(
            player,
            call =>
            {
                var info = call.Info;
                info.Exp = 30_000;
                info.Gold =
                    info.FreeRuby =
                    info.HonorPoint =
                    info.FestivalCoin =
                    info.DragonCrystal =
                        round % 3 == 2 ? 30 : 1_000_000;
                foreach (var stage in Enumerable.Range(1, 45).Select(Neighbours.Stage))
                    call.Get<StageProgress>().Stars[stage] = 7;
                foreach (var item in (int[])[1, 2, 3, 4, 7, 11, 15, 69, 100])
                    call.Purse.Put(item, 30);
                call.Gifts.Give(eTableType.UNIT, 701, 4, 1 + round % 5);
                call.Gifts.Give(eTableType.ORB, 1011, 3);
                if (info.GuildNo != 0)
                    return;
                var guilds = call.Store.World.Get<Guilds>();
                var guild = guilds.Find("Lamps") is > 0 and var no ? Guild.Of(call.Store, no) : Guild.Found(call.Store, "Lamps");
                guild.Add(call.Account, call.Now);
                guild.Info.Point = 100_000;
                guild.Info.EmblemId = [11, 1];
                if (guild.Members is [var founder])
                    founder.Position = eGuildPosition.Master;
            }
        );

    /// <summary>All that is stored of the players, their guilds and the world, checked on the way.</summary>
    string Everything(Player[] players) =>
        server.Game.Run(() =>
        {
            var store = server.Game.Store;
            var accounts = players.Select(player => store.FindAccount(player.UserNo)!).ToList();
            var owners = accounts
                .Select(account => store.Open(account.Info.GuildNo))
                .Append(store.World)
                .Concat(accounts)
                .Distinct();
            List<object> all =
            [
                .. accounts.Select(account => account.Info),
                .. accounts.Select(account => account.Mails),
                .. owners.SelectMany(owner => Documents.Select(get => get.Invoke(owner, null)!)),
            ];
            var json = JsonSerializer.SerializeToElement(all, Json);
            AssertNoNegative(json, "");
            return json.GetRawText();
        });

    static void AssertNoNegative(JsonElement value, string name)
    {
        // Below 0 these mean something: a finished tutorial, an orb's grown option.
        if (name is "Steps" or "Option")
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
