namespace Kestrin.Data;

/// <summary>One exchange with the game server.</summary>
public sealed class ReqAndRes(ProtocolReq req)
{
    public CipherMode Encrypted { get; } = RequestKind.Of(req.Protocol!.Packet).Cipher;

    public ProtocolReq Req { get; } = req;

    /// <summary>There as soon as the exchange is handed over.</summary>
    public ProtocolRes Res { get; set; } = null!;

    internal readonly CancellationTokenSource Abort = new();

    /// <summary>Its failure has been reported.</summary>
    internal bool HasFailed;

    /// <summary>The server took no connection, so the request can't have reached it: after how many milliseconds to try again.</summary>
    internal double? ConnectAgainAt;
}
