namespace Kestrin.Data;

/// <summary>One exchange with the game server.</summary>
public sealed class ReqAndRes(ProtocolReq req)
{
    public CipherMode Encrypted { get; } = WebBody.ModeOf(req.Protocol!.Packet);

    public ProtocolReq Req { get; } = req;

    /// <summary>There as soon as the exchange is handed over.</summary>
    public ProtocolRes Res { get; set; } = null!;

    /// <summary>Why no answer could be read.</summary>
    internal Exception? Failure;

    internal readonly CancellationTokenSource Abort = new();
}
