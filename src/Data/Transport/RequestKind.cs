namespace Kestrin.Data;

/// <summary>How the server tells a request that is sent again from a new one.</summary>
public enum Numbering
{
    /// <summary>Its answer is counted, so the next request bears another number.</summary>
    Counted,

    /// <summary>Its answer isn't counted. The same content under the same number is the same request, and is carried out once.</summary>
    ByContent,

    /// <summary>Its answer isn't counted. It asks how things are now, so each one is answered anew.</summary>
    AlwaysNew,
}

/// <summary>What is special about a kind of request. Client and server both read it; most kinds are as usual and need no row.</summary>
public sealed record RequestKind
{
    static readonly RequestKind usual = new();

    static readonly Dictionary<Packet, RequestKind> special = new()
    {
        // The handshake brings the first key, the login the second.
        [Packet.HandShakeReq] = new() { Cipher = CipherMode.Plain },
        [Packet.AuthReq] = new() { Cipher = CipherMode.HandshakeKey },
        [Packet.LogInReq] = new() { Cipher = CipherMode.HandshakeKey },
        [Packet.ChannelSyncUserDataReq] = new() { Cipher = CipherMode.HandshakeKey, Numbering = Numbering.ByContent },
        // What may run beside other requests.
        [Packet.TutorialUpdateReq] = new() { Numbering = Numbering.ByContent },
        [Packet.GuildDominationLobbyReq] = new() { Numbering = Numbering.AlwaysNew },
        [Packet.KestrinTimeSyncReq] = new() { Numbering = Numbering.AlwaysNew, IsUnasked = true },
        [Packet.ChatServerInfoReq] = new() { Numbering = Numbering.AlwaysNew, IsUnasked = true },
        [Packet.SynchronizeChannelInfoReq] = new() { IsUnasked = true },
        [Packet.ReTransmissionReq] = new() { IsUnasked = true },
        // Into battles.
        [Packet.StageEnterReq] = new() { IsEntry = true },
        [Packet.StagePuzzleStartReq] = new() { IsEntry = true },
        [Packet.StageWaveStartReq] = new() { IsEntry = true },
        [Packet.StageDragonRaidStartReq] = new() { IsEntry = true },
        [Packet.PvpMatchReq] = new() { IsEntry = true },
        [Packet.GuildDominationBattleStartReq] = new() { IsEntry = true },
        // In battles and out of them.
        [Packet.StageClearReq] = new() { IsNeededByBattle = true },
        [Packet.StagePuzzleEndReq] = new() { IsNeededByBattle = true },
        [Packet.StageRevivalReq] = new() { IsNeededByBattle = true },
        [Packet.StageWaveEndReq] = new() { IsNeededByBattle = true },
        [Packet.StageDragonRaidEndReq] = new() { IsNeededByBattle = true },
        [Packet.PvpResultReq] = new() { IsNeededByBattle = true },
        [Packet.GuildDominationBattleEndReq] = new() { IsNeededByBattle = true },
    };

    public static RequestKind Of(Packet request) => special.GetValueOrDefault(request, usual);

    public CipherMode Cipher { get; private init; } = CipherMode.SessionKey;

    public Numbering Numbering { get; private init; }

    /// <summary>It costs something. If only the answer is lost, that is paid, and who gives up then gets no battle for it.</summary>
    public bool IsEntry { get; private init; }

    /// <summary>Without an answer to it a battle is never reported, and counts as lost.</summary>
    public bool IsNeededByBattle { get; private init; }

    /// <summary>The game asks it of its own accord, at moments that no player can see. It changes nothing on any screen.</summary>
    public bool IsUnasked { get; private init; }
}
