using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The SDK's own connection to the publisher, through which it knows who is playing.</summary>
public static class TCPSession
{
    public const string WORLD_ID = "worldID",
        CHARACTER_ID = "characterID";

    public delegate void ConnectedDelegate(string sessionID);

    public delegate void DisconnectedDelegate();

    public delegate void ReconnectDelegate(int cause);

    static Action<JsonMap>? listener;

    /// <returns>Whether the SDK has taken the listener.</returns>
    public static bool SetTCPSessionListener(
        ConnectedDelegate? connected,
        DisconnectedDelegate? disconnected,
        ReconnectDelegate? reconnected
    )
    {
        listener = answer =>
        {
            Log.Debug($"[TCPSessionCallback] ResponseType: {answer.GetString("ResponseType")}");
            switch (answer.GetString("ResponseType"))
            {
                case "onConnected":
                    connected?.Invoke(answer.GetString("sessionID"));
                    break;
                case "onDisconnected":
                    disconnected?.Invoke();
                    break;
                case "onReconnect":
                    reconnected?.Invoke(answer.GetInt("cause"));
                    break;
                case var unknown:
                    Log.Debug($"[TCPSessionCallback] TODO:Impl{unknown}");
                    break;
            }
        };
        return Bridge.Bool("hvg_tcpsession_setTCPSessionListener", CallbackManager.AddHandler(listener));
    }

    public static bool RemoveTCPSessionListener() =>
        Bridge.Bool("hvg_tcpsession_removeTCPSessionListener", CallbackManager.AddHandler(listener));

    public static int ConnectWithUserData(JsonMap user) => Bridge.Int("hvg_tcpsession_connectWithUserData", Json.Write(user));

    public static bool Disconnect() => Bridge.Bool("hvg_tcpsession_disconnect");

    public static bool IsConnected() => Bridge.Bool("hvg_tcpsession_isConnected");
}
