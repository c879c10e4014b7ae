using System.Net;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>The game's server, inside the game or by itself.</summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>The largest body is a request to the gate.</summary>
    const int LargestBody = Data.WebBody.LargestRequest;

    readonly HttpServer web;

    LocalServer(ServerOptions options)
    {
        Game = new GameServer(options);
        var gate = new Gate(Game);
        string[] folders = [.. new[] { options.UnpackedContent, options.Content }.OfType<string>()];
        var content = folders.Length == 0 ? null : new ContentServer(folders);
        if (content != null && !folders.Any(Directory.Exists))
            Log.Warn($"There are no downloads in {options.Content}");
        try
        {
            web = new HttpServer(options.Address, options.Port, LargestBody, Answer);
        }
        catch
        {
            // The port is taken. Left open, the accounts would be in use for the next try.
            Game.Dispose();
            throw;
        }

        HttpAnswer Answer(HttpRequest request) =>
            request switch
            {
                { Method: "POST", Path: Gate.Path } => gate.Answer(request),
                { Method: "GET" } when content != null && request.Path.StartsWith(ContentServer.Path) => content.Answer(request),
                _ => HttpAnswer.Error(HttpStatusCode.NotFound),
            };
    }

    /// <summary>Starts to listen at once.</summary>
    /// <exception cref="IOException">The tables can't be read.</exception>
    public static LocalServer Start(ServerOptions options) => new(options);

    public GameServer Game { get; }

    /// <summary>Where it listens.</summary>
    public IPEndPoint Address => web.Address;

    public string GateUrl => $"http://{Address}{Gate.Path}";

    public void Dispose()
    {
        web.Dispose();
        Game.Dispose();
    }
}
