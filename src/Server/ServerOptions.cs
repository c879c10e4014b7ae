using System.Net;
using Kestrin.Data;

namespace Kestrin.Server;

public sealed record ServerOptions
{
    /// <summary>Folder of the accounts.</summary>
    public required string Data { get; init; }

    public required ITableSource Tables { get; init; }

    /// <summary>Folder of the game's downloads; without one this server has none.</summary>
    public string? Content { get; init; }

    /// <summary>Folder of the built content, for a start that packs no downloads: pictures and films are handed out from there.</summary>
    public string? UnpackedContent { get; init; }

    /// <summary>Language of the neighbours' names in a new world, and of their talk unless <see cref="PlayersLanguage"/> says.</summary>
    public string Language { get; init; } = "english";

    /// <summary>For a server inside the game: the language that its player reads at present. Called on any thread.</summary>
    public Func<string>? PlayersLanguage { get; init; }

    /// <summary>
    /// Who may connect: only this machine, unless another address is set. The login asks for a name and no password, so whoever
    /// reaches the server can play every account.
    /// </summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>Port of the game server; 0 chooses a free one.</summary>
    public int Port { get; init; }

    /// <summary>Port of the chat; 0 chooses a free one.</summary>
    public int ChatPort { get; init; }

    /// <summary>Port of the territory wars; 0 chooses a free one.</summary>
    public int WarPort { get; init; }

    /// <summary>The longest time between two talks of the other players.</summary>
    public TimeSpan ChatPause { get; init; } = TimeSpan.FromSeconds(50);

    /// <summary>From a guild's sign-up to the beginning of its territory war.</summary>
    public TimeSpan WarMatching { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>The clients that may play; none set lets all of them in.</summary>
    public Version? ClientVersion { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    public Random Random { get; init; } = Random.Shared;
}
