using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// A lasting connection to a chat or territory war server that logs in by itself. It never blocks: each frame takes the step that
/// is due.
/// </summary>
/// <param name="connected">Called when the server has taken the connection; it answers with <see cref="LogIn"/>.</param>
public sealed class ChannelLink(Action connected)
{
    /// <summary>Seconds after which a silent server is given up.</summary>
    const double Patience = 5;

    double since;
    Protocol? held;

    public eCHAT_STATE State { get; private set; }

    /// <summary>Where the next connection goes.</summary>
    public _CHAT_SERVER_INFO? Server { get; set; }

    public TcpProcess Client { get; } = new();

    /// <summary>Logged in.</summary>
    public bool IsIn => State is eCHAT_STATE.Login or eCHAT_STATE.Sending or eCHAT_STATE.Receive;

    /// <summary>A line may be sent: the one before has come back.</summary>
    public bool IsReady => State is eCHAT_STATE.Login or eCHAT_STATE.Receive;

    /// <summary>
    /// Seconds since the connection was lost or could not be made; 0 while connecting, or before the first attempt.
    /// </summary>
    public double DownFor => State == eCHAT_STATE.Disconnected ? Clock.SinceStart - since : 0;

    /// <summary>The last attempt ended without the server ever taking the connection.</summary>
    public bool WasUnreachable { get; private set; }

    /// <summary>Connects anew, even if it is the same server.</summary>
    public void Connect(_CHAT_SERVER_INFO server)
    {
        Client.Disconnect();
        Server = server;
        Client.Connect(server.PublicIp, server.Port);
        Enter(eCHAT_STATE.Connecting);
    }

    /// <summary>Connects unless it is there already, or on its way.</summary>
    public void Keep(_CHAT_SERVER_INFO server)
    {
        if (Client.IsDisconnected() || Server is not { } old || (old.PublicIp, old.Port) != (server.PublicIp, server.Port))
            Connect(server);
        else
            Server = server;
    }

    /// <summary>Ends it until the next <see cref="Connect"/>.</summary>
    public void Stop()
    {
        Client.Disconnect();
        Server = null;
        held = null;
        Enter(eCHAT_STATE.None);
    }

    /// <summary>Sends at once or, the latest message alone, as soon as the login is through.</summary>
    public void Send(Protocol message)
    {
        if (IsIn)
            Client.SendRequest(message, NetGlobalData.Suid);
        else if (State != eCHAT_STATE.None)
            held = message;
    }

    /// <summary>Sends a line. Until it comes back, no other may follow.</summary>
    public void Say(Protocol line)
    {
        Send(line);
        Enter(eCHAT_STATE.Sending);
    }

    public void OwnLineCame()
    {
        if (IsIn)
            Enter(eCHAT_STATE.Receive);
    }

    /// <summary>Sends the login, which must be the first message.</summary>
    public void LogIn(Protocol message)
    {
        Enter(eCHAT_STATE.Loging);
        Client.SendRequest(message, NetGlobalData.Suid);
    }

    /// <summary>The server has accepted the login.</summary>
    public void LoggedIn()
    {
        Enter(eCHAT_STATE.Login);
        if (held is { } message)
            Send(message);
        held = null;
    }

    /// <summary>Once a frame: hands over what was received and goes on with the login.</summary>
    public void Step()
    {
        Client.Update();
        if (State is eCHAT_STATE.None or eCHAT_STATE.Disconnected)
            return;
        if (State == eCHAT_STATE.Connecting && Client.IsConnected())
        {
            Enter(eCHAT_STATE.Connected);
            connected();
        }
        var isStalled = !IsReady && Clock.SinceStart - since > Patience;
        if (isStalled)
            Client.Disconnect();
        if (!Client.IsDisconnected())
            return;
        WasUnreachable = State == eCHAT_STATE.Connecting;
        Enter(eCHAT_STATE.Disconnected);
    }

    void Enter(eCHAT_STATE state)
    {
        State = state;
        since = Clock.SinceStart;
    }
}
