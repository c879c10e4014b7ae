/*
 * Passes calls to the SDK's connection and brings its events back to the game. Each public call
 * goes through Use, which first has the manager register the listener and then takes the
 * implementation from tcpSession. Events come back to TCPSessionAndroid.Tell, which sorts them by
 * "ResponseType" and calls the matching Response method of the one TCPSessionDelegate, and that
 * invokes what the game has set. The manager's flag limits its registration to one for each SDK.
 */
using System.Runtime.CompilerServices;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>
/// The SDK's own connection to the publisher, through which it knows who is playing. <see cref="TCPSessionDelegate"/> hears of it.
/// </summary>
public static class TCPSession
{
    public const string WORLD_ID = "worldID",
        CHARACTER_ID = "characterID";

    public delegate void ConnectedDelegate(string sessionID);

    public delegate void DisconnectedDelegate();

    public delegate void ReconnectDelegate(int cause);

    internal static readonly Feature<ITCPSession> tcpSession = new();

    /// <returns>Whether the SDK has taken the listener.</returns>
    public static bool SetTCPSessionListener() => Use().SetTCPSessionListener();

    /// <summary>
    /// The manager's flag stays set afterwards, so later calls don't register the listener again;
    /// SetTCPSessionListener does.
    /// </summary>
    public static bool RemoveTCPSessionListener() => Use().RemoveTCPSessionListener();

    public static int ConnectWithUserData(JsonMap user) => Use().ConnectWithUserData(user);

    public static bool Disconnect() => Use().Disconnect();

    public static bool IsConnected() => Use().IsConnected();

    /// <summary>
    /// The compiler fills in the caller's name, "Disconnect" for example, so call it without an
    /// argument and directly from the public method.
    /// </summary>
    static ITCPSession Use([CallerMemberName] string operation = "")
    {
        // Comes before the operation, so that the listener is in place when a connection is first
        // asked for.
        TCPSessionDelegateManager.SetTCPSessionDelegate();
        return tcpSession.Use(operation);
    }
}

/// <summary>Who hears of the connection.</summary>
public sealed class TCPSessionDelegate
{
    static readonly TCPSessionDelegate instance = new();

    public TCPSession.ConnectedDelegate? Connected { get; set; }
    public TCPSession.DisconnectedDelegate? Disconnected { get; set; }
    public TCPSession.ReconnectDelegate? Reconnected { get; set; }

    /// <summary>
    /// Registers the listener too, so a game that only sets its delegates hears of events without
    /// calling TCPSession first.
    /// </summary>
    public static TCPSessionDelegate GetInstance()
    {
        TCPSessionDelegateManager.SetTCPSessionDelegate();
        return instance;
    }

    public void ResponseConnected(string sessionID)
    {
        NoteMissing(Connected, nameof(Connected));
        Connected?.Invoke(sessionID);
    }

    public void ResponseDisconnected()
    {
        NoteMissing(Disconnected, nameof(Disconnected));
        Disconnected?.Invoke();
    }

    public void ResponseReconnected(int cause)
    {
        // A missing Reconnected shows in the log as "ChangedState is null"; search for that word.
        NoteMissing(Reconnected, "ChangedState");
        Reconnected?.Invoke(cause);
    }

    /// <summary>
    /// An event without a listener is noted and dropped; it isn't kept for one that is set later.
    /// </summary>
    static void NoteMissing(Delegate? listener, string name)
    {
        if (listener == null)
            Log.Debug($"{name} is null");
    }
}

/// <summary>Has the SDK tell <see cref="TCPSessionDelegate"/>, once.</summary>
static class TCPSessionDelegateManager
{
    static bool isSetTCPSessionDelegate;

    /// <summary>
    /// Runs before the flag can first be set, so no change of SDK after that goes unheard. A new
    /// SDK knows nothing of the old listener and needs its own registration.
    /// </summary>
    static TCPSessionDelegateManager() => Bridge.Replaced += () => isSetTCPSessionDelegate = false;

    public static void SetTCPSessionDelegate()
    {
        if (isSetTCPSessionDelegate)
            return;
        // Set before the call, because Tell reaches this method again through GetInstance: an
        // event that came during registration would otherwise register a second time.
        isSetTCPSessionDelegate = true;
        Log.Debug($"[TCPSession] {Configuration.Versions}");
        // A refusal is only logged. The flag stays set, so the manager doesn't try again until the
        // SDK is replaced.
        var isTaken = TCPSession.tcpSession.Implementation.SetTCPSessionListener();
        Log.Debug($"[TCPSession] SetTCPSessionListener result : {isTaken}");
    }
}

public interface ITCPSession
{
    bool SetTCPSessionListener();
    bool RemoveTCPSessionListener();
    int ConnectWithUserData(JsonMap user);
    bool Disconnect();
    bool IsConnected();
}

public sealed class TCPSessionAndroid : ITCPSession
{
    public bool SetTCPSessionListener() => Bridge.Bool("hvg_tcpsession_setTCPSessionListener", Listener());

    public bool RemoveTCPSessionListener() => Bridge.Bool("hvg_tcpsession_removeTCPSessionListener", Listener());

    public int ConnectWithUserData(JsonMap user) => Bridge.Int("hvg_tcpsession_connectWithUserData", Utils.ToJson(user));

    public bool Disconnect() => Bridge.Bool("hvg_tcpsession_disconnect");

    public bool IsConnected() => Bridge.Bool("hvg_tcpsession_isConnected");

    static int Listener() => CallbackManager.AddHandler(Tell);

    /// <summary>The log gets the kind of an answer only: the session's id is a secret.</summary>
    static void Tell(JsonMap answer)
    {
        // An answer with "onReconnect" and a cause of 3, for example, ends as Reconnected(3).
        var type = answer.GetString("ResponseType");
        Log.Debug($"[TCPSessionCallback] ResponseType: {type}");
        var listener = TCPSessionDelegate.GetInstance();
        switch (type)
        {
            case "onConnected":
                listener.ResponseConnected(answer.GetString("sessionID"));
                break;
            case "onDisconnected":
                listener.ResponseDisconnected();
                break;
            case "onReconnect":
                listener.ResponseReconnected(answer.GetInt("cause"));
                break;
            default:
                Log.Debug($"[TCPSessionCallback] TODO:Impl{type}");
                break;
        }
    }
}

/// <summary>There is no connection to lose.</summary>
public sealed class TCPSessionPlatform : ITCPSession
{
    public bool SetTCPSessionListener() => true;

    public bool RemoveTCPSessionListener() => true;

    public int ConnectWithUserData(JsonMap user) => 0;

    public bool Disconnect() => true;

    /// <summary>
    /// True even after Disconnect, so code that waits for a connection can go on.
    /// </summary>
    public bool IsConnected() => true;
}
