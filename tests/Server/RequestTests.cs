/*
 * Checks by reflection that the server can deal with the protocol's request types, so that a new
 * type is tested without being listed here. Requests finds the types and leaves out Others. One
 * test compares them with the server's operations; the other sends each one empty and gathers the
 * failures, so that a single run names them all. xUnit builds a new instance, and with it a new
 * TestServer, for each test.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class RequestTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Requests that need no operation: the login answers its own, and no client sends the others.</summary>
    static readonly Packet[] Others =
    [
        Packet.HandShakeReq,
        Packet.AuthReq,
        Packet.LogInReq,
        Packet.ChannelSyncUserDataReq,
        Packet.EmptyReq,
        Packet.UpdateOrbInfoReq,
        Packet.BuyCashInitializeReq,
        Packet.BuyCashVerifyReq,
    ];

    /// <summary>
    /// A type counts only if its name ends in Req and is also the name of a Packet value, as the
    /// tests get from type to packet by that name.
    /// </summary>
    static IEnumerable<Type> Requests =>
        typeof(Protocol)
            .Assembly.GetTypes()
            .Where(type =>
                type.IsSubclassOf(typeof(Protocol))
                && !type.IsAbstract
                && type.Name.EndsWith("Req")
                && Enum.TryParse<Packet>(type.Name, out var packet)
                && !Others.Contains(packet)
            );

    [Fact]
    public void EveryRequestHasAnOperation() =>
        Assert.Equal(
            [],
            Requests
                .Select(type => Enum.Parse<Packet>(type.Name))
                .Where(packet => !server.Game.Operations.Requests.Contains(packet))
        );

    /// <summary>Also one that makes no sense gets its own answer, and nothing that looks like a fault of the server.</summary>
    [Fact]
    public void EmptyRequestIsAnsweredOrRefused()
    {
        var player = server.LogIn();
        server.Change(
            player,
            call =>
            {
                call.Info.Exp = 5000;
                call.Info.Gold = 50_000;
                call.Info.FreeRuby = 500;
            }
        );
        var failed = new List<string>();
        for (var round = 0; round < 2; round++)
        {
            foreach (var type in Requests.Where(type => type != typeof(ReTransmissionReq)).OrderBy(type => type.Name))
            {
                var request = (Protocol)Activator.CreateInstance(type)!;
                // Null fields get an empty text or a new object, one level deep, and numbers stay
                // 0: the request is complete but says nothing.
                foreach (var field in type.GetFields().Where(field => field.GetValue(request) is null))
                    field.SetValue(request, field.FieldType == typeof(string) ? "" : Activator.CreateInstance(field.FieldType));
                var (result, answer) = player.Send(request);
                // The answer to a request has the packet number that follows its own. A refusal
                // passes as long as it comes in that packet and its code isn't the general Fail.
                if (result == ResultCode.Fail || answer.Packet != request.Packet + 1)
                    failed.Add($"{type.Name}: {result}, {answer.Packet}");
            }
            // Once more as a member of a guild that is at war.
            server.Change(
                player,
                call =>
                {
                    if (call.Info.GuildNo == 0)
                        Guild.Of(call.Store, call.Store.World.Get<Guilds>().Names.Keys.First()).Add(call.Account, call.Now);
                }
            );
            player.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq());
            player.Ask<GuildDominationEnterRes>(new GuildDominationEnterReq());
        }
        Assert.Equal([], failed);
    }
}
