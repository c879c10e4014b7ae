/*
 * Carries the publisher's account operations: creating the session, signing in, connecting
 * channels, and moving an account by password. The getters return at once what the SDK tells, or
 * an empty text when it gives none. Operations that are answered later go through Bridge.Ask,
 * whose lambda turns the JSON answer into the records declared here before it calls the delegate.
 * The one thing remembered on this side is Exists, which keeps CreateSession from reaching the SDK
 * twice until Forget clears it.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The player's account with the publisher; one session a run.</summary>
public static class Session
{
    public delegate void SignInDelegate(Result result);

    public delegate void ChannelSignInDelegate(Result result, int channelCode);

    /// <summary>
    /// The options may be null. One of them is meant to go back through SelectChannelConnectOption.
    /// </summary>
    public delegate void ConnectToChannelDelegate(Result result, List<ChannelConnectOption>? channelConnectOptionList);

    public delegate void SelectChannelConnectOptionDelegate(Result result);

    public delegate void DisconnectFromChannelDelegate(Result result);

    /// <summary>
    /// BridgeLog.WriteAnswer recognises this type and RequestOTPInfoDelegate, and leaves their
    /// answers out of the log because they hold a password. A new delegate whose answer holds one
    /// must be added there, or the whole JSON is logged.
    /// </summary>
    public delegate void IssueOTPDelegate(
        Result result,
        string otp,
        List<OTPAuthenticationHistory>? otpAuthenticationHistoryList
    );

    /// <summary>
    /// Each of the two objects is null when the answer lacks it, so test them separately.
    /// </summary>
    public delegate void RequestOTPInfoDelegate(Result result, OTPInfo? otpInfo, RestrictOTPInput? restrictOTPInput);

    public delegate void CopyPlayerIdWithOTPDelegate(Result result, RestrictOTPInput? restrictOTPInput);

    /// <summary>What remains possible when a channel belongs to another account, or to none yet.</summary>
    public sealed record ChannelConnectOption(
        ChannelConnectOptionType Type,
        string PlayerID,
        int ChannelCode,
        string ChannelID,
        string Region
    );

    /// <summary>
    /// CreationData is filled from the key "creationDate" and stays text; nothing here parses it.
    /// </summary>
    public sealed record OTPAuthenticationHistory(string GameCode, string PlayerID, string CreationData);

    public sealed record OTPInfo(
        string OTP,
        string PlayerID,
        string Region,
        List<OTPAuthenticationHistory>? OTPAuthenticationHistoryList
    );

    /// <summary>Wrong passwords so far, and when the next one may be tried.</summary>
    public sealed record RestrictOTPInput(int FailCount, string RetryDateTime);

    /// <summary>
    /// Tells that CreateSession has run, not that a player has signed in. It becomes true without
    /// an SDK as well.
    /// </summary>
    public static bool Exists { get; private set; }

    /// <returns>False when there is a session already; it stays.</returns>
    public static bool CreateSession()
    {
        if (Exists)
        {
            Log.Debug($"[{nameof(Session)}] {nameof(CreateSession)}");
            return false;
        }
        // The text is built before Log.Debug looks at its switch, so both versions are asked for
        // even when the log is off.
        Log.Debug($"[Session] {Configuration.GetBridgePluginVersion()}({Configuration.GetNativePluginVersion()})");
        Bridge.Call("hvg_session_createSession", CallbackManager.HalvornGameObject.Name);
        // Set only after the call has returned: if that throws, Exists stays false and
        // CreateSession can be tried again. The value of the assignment is also the return value.
        return Exists = true;
    }

    /// <summary>
    /// Clears only the flag and tells the SDK nothing; the next CreateSession calls it again.
    /// </summary>
    internal static void Forget() => Exists = false;

    /// <summary>
    /// Leaves Exists as it is, so a CreateSession after this still returns false.
    /// </summary>
    public static void ResetSession() => Bridge.Call("hvg_session_resetSession");

    public static string GetRegion() => Bridge.Text("hvg_session_getRegion");

    /// <summary>
    /// Empty when no SDK is in place or when it answers with something other than text, so check
    /// for that before using it as an id.
    /// </summary>
    public static string GetPlayerID() => Bridge.Text("hvg_session_getPlayerId");

    public static string GetGameToken() => Bridge.Text("hvg_session_getGameToken");

    public static string GetChannelID(int channel) => Bridge.Text("hvg_session_getChannelId", channel);

    public static string GetCountryCode() => Bridge.Text("hvg_session_getCountryCode");

    public static string GetJoinedCountryCode() => Bridge.Text("hvg_session_getJoinedCountryCode");

    public static string GetIPAddress() => Bridge.Text("hvg_session_getIPAddress");

    public static string GetWorld() => Bridge.Text("hvg_session_getWorld");

    public static void SetWorld(string worldId) => Bridge.Call("hvg_session_setWorld", worldId);

    public static void RemoveWorld() => Bridge.Call("hvg_session_removeWorld");

    /// <summary>A JSON object with a member for each channel; empty without one.</summary>
    public static string GetConnectedChannelsByAuthServer() => Bridge.Text("hvg_session_getConnectedChannelsByAuthServer");

    /// <summary>
    /// Null when no JSON object can be read from the SDK's text. The type in the result comes from
    /// the answer's "cipherTypeNum", not from the argument.
    /// </summary>
    public static Cipher? GetCipherData(CipherType type) =>
        Json.ReadMap(Bridge.Text("hvg_session_getCipherData", type)) is { } cipher
            ? new((CipherType)cipher.GetInt("cipherTypeNum"), cipher.GetString("secretKey"), cipher.GetString("aesInitialVector"))
            : null;

    /// <summary>
    /// The answer is read for its result only; the player's id and token come from GetPlayerID and
    /// GetGameToken.
    /// </summary>
    public static void SignIn(SignInDelegate? callback) =>
        Bridge.Ask("hvg_session_signIn", callback, (tell, answer) => tell(answer.GetResult()));

    /// <summary>Hears of every channel that signs in from now on.</summary>
    public static void SetChannelSignInDelegate(ChannelSignInDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_setChannelSignIn",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetInt("channelCode"))
        );

    /// <summary>
    /// When the answer lists options, the connection still needs a choice: show them, then pass the
    /// chosen record unchanged to SelectChannelConnectOption.
    /// </summary>
    public static void ConnectToChannel(int channel, ConnectToChannelDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_connectToChannel",
            callback,
            (tell, answer) =>
                tell(
                    answer.GetResult(),
                    answer.GetList(
                        "channelConnectOptionList",
                        option => new ChannelConnectOption(
                            (ChannelConnectOptionType)option.GetInt("type"),
                            option.GetString("playerId"),
                            option.GetInt("channelCode"),
                            option.GetString("channelId"),
                            option.GetString("region")
                        )
                    )
                ),
            channel
        );

    /// <summary>
    /// The SDK takes these by position, and the order isn't that of the record: the channel's code
    /// comes before the player's id. Three of them are texts, so a swap would compile unnoticed.
    /// </summary>
    public static void SelectChannelConnectOption(ChannelConnectOption option, SelectChannelConnectOptionDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_selectChannelConnectOption",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            option.Type,
            option.ChannelCode,
            option.PlayerID,
            option.ChannelID,
            option.Region
        );

    public static void DisconnectFromChannel(int channel, DisconnectFromChannelDelegate? callback) =>
        Bridge.Ask("hvg_session_disconnectFromChannel", callback, (tell, answer) => tell(answer.GetResult()), channel);

    /// <summary>A password with which the account can move to another device, once.</summary>
    public static void IssueOTP(IssueOTPDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_issueOTP",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetString("otp"), Histories(answer))
        );

    /// <summary>
    /// The history is read from inside "otpInfo" here, while IssueOTP finds it at the top of its
    /// answer. Without an "otpInfo" object the delegate gets null, and the restriction is still
    /// read.
    /// </summary>
    public static void RequestOTPInfo(string otp, RequestOTPInfoDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_requestOTPInfo",
            callback,
            (tell, answer) =>
                tell(
                    answer.GetResult(),
                    answer.GetDictionary("otpInfo") is { } info
                        ? new OTPInfo(
                            info.GetString("otp"),
                            info.GetString("playerId"),
                            info.GetString("region"),
                            Histories(info)
                        )
                        : null,
                    Restriction(answer)
                ),
            otp
        );

    /// <summary>
    /// Brings no account data, only the result and, where the answer has one, the restriction on
    /// further tries.
    /// </summary>
    public static void CopyPlayerIDWithOTP(string otp, CopyPlayerIdWithOTPDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_copyPlayerIdWithOTP",
            callback,
            (tell, answer) => tell(answer.GetResult(), Restriction(answer)),
            otp
        );

    /// <summary>
    /// Expects the map that holds the list directly: the whole answer for IssueOTP, the inner
    /// "otpInfo" for RequestOTPInfo.
    /// </summary>
    static List<OTPAuthenticationHistory>? Histories(JsonMap answer) =>
        answer.GetList(
            "otpAuthenticationHistoryList",
            entry => new OTPAuthenticationHistory(
                entry.GetString("gameCode"),
                entry.GetString("playerId"),
                entry.GetString("creationDate")
            )
        );

    /// <summary>
    /// Null means that the answer has no such object, which differs from a restriction with a
    /// FailCount of 0.
    /// </summary>
    static RestrictOTPInput? Restriction(JsonMap answer) =>
        answer.GetDictionary("restrictOTPInput") is { } input
            ? new(input.GetInt("failCount"), input.GetString("retryDateTime"))
            : null;
}
