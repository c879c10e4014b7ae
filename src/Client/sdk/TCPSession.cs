using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The SDK's own connection to the publisher, through which it knows who is playing.</summary>
public static class TCPSession
{
    public const string WORLD_ID = "worldID",
        CHARACTER_ID = "characterID";

    /// <param name="connected">Gets the session's id.</param>
    /// <param name="reconnected">Gets the cause.</param>
    public static void SetTCPSessionListener(Action<string>? connected, Action? disconnected, Action<int>? reconnected) =>
        Bridge.Ask(
            "hvg_tcpsession_setTCPSessionListener",
            () => { },
            (_, answer) =>
            {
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
                }
            }
        );

    public static int ConnectWithUserData(JsonMap user) => Bridge.Int("hvg_tcpsession_connectWithUserData", Json.Write(user));

    public static bool Disconnect() => Bridge.Bool("hvg_tcpsession_disconnect");

    public static bool IsConnected() => Bridge.Bool("hvg_tcpsession_isConnected");
}
