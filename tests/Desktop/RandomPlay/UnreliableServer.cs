using System.Net;
using Kestrin.Data;
using Kestrin.Server;

namespace Kestrin.Tests;

/// <summary>The game's server behind a line that loses requests and answers. It keeps its address over restarts.</summary>
sealed class UnreliableServer : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-random-").FullName;
    readonly HttpServer web;
    readonly Random serverChance;
    readonly Random lineChance;
    Gate gate;

    public UnreliableServer(int seed)
    {
        serverChance = new Random(seed);
        lineChance = new Random(seed + 1);
        Game = Start();
        gate = new Gate(Game);
        web = new HttpServer(IPAddress.Loopback, 0, WebBody.LargestRequest, Answer);
    }

    public GameServer Game { get; private set; }

    public IPEndPoint Address => web.Address;

    /// <summary>The share of exchanges that fail: most of them after the server has done its work.</summary>
    public double LossRate { get; set; }

    /// <summary>An exchange has failed, and the client still waits for it.</summary>
    public bool HasLost { get; set; }

    /// <summary>
    /// Is told that the game and this server end, in the middle of the next exchange: before or after the work is done. From then
    /// on nothing is answered until <see cref="Restart"/>.
    /// </summary>
    public Action? Killed { get; set; }

    bool isDead;

    public void CutChannels()
    {
        Game.Chat.CloseLinks();
        Game.War.CloseLinks();
    }

    public void Restart()
    {
        Game.Dispose();
        Game = Start();
        gate = new Gate(Game);
        Killed = null;
        isDead = false;
    }

    public void Dispose()
    {
        web.Dispose();
        Game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    GameServer Start() =>
        new(
            new ServerOptions
            {
                Data = folder,
                Tables = new TableFolder(Checkout.Path("content/tables")),
                Random = serverChance,
                ChatPause = TimeSpan.FromDays(1),
                Time = new ServerClock(followsFrames: true),
            }
        );

    HttpAnswer Answer(HttpRequest request)
    {
        if (!isDead && Killed is { } tell)
        {
            isDead = true;
            if (lineChance.Next(4) > 0)
                gate.Answer(request);
            tell();
        }
        if (isDead)
            return HttpAnswer.Error(HttpStatusCode.ServiceUnavailable);
        if (lineChance.NextDouble() >= LossRate)
            return gate.Answer(request);
        if (lineChance.Next(4) > 0)
            gate.Answer(request);
        HasLost = true;
        return HttpAnswer.Error(HttpStatusCode.ServiceUnavailable);
    }
}
