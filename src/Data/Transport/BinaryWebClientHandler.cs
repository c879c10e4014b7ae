namespace Kestrin.Data;

/// <summary>Receives the answers of the game server, on the main thread.</summary>
public interface BinaryWebClientHandler
{
    /// <summary>The handshake's key is in use.</summary>
    void OnHandShaked(HandShakeRes response, ResultCode result, DateTime serverTime);

    void OnAuthenticated(AuthRes response, ResultCode result);

    /// <summary>Every other answer; at the login the session's key is already in use.</summary>
    void OnProcess(ReqAndRes exchange);

    /// <summary>No usable answer came. This request and all that waited behind it are dropped.</summary>
    void OnProcessTimeOut(Protocol request);

    /// <summary>An exchange broke off, for the event log; its time-out follows.</summary>
    void OnConnectionError(string message);

    void OnRetry(int retryCount) { }

    /// <summary>The retries are used up.</summary>
    void OnError() { }
}
