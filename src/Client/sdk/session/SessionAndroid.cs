/*
 * Turns the calls of Session into named operations of the device's SDK and unpacks what comes
 * back. Text getters use Bridge.Text, changes go through Bridge.Call, and requests use Bridge.Ask,
 * whose lambda maps the answer onto the caller's delegate. Histories and Restriction read the
 * parts that more than one answer shares. Nothing is kept here, so each getter asks through Bridge
 * again. Operation names, argument order and keys must match the other side, which the compiler
 * can't check.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.HalvornS.Session;

namespace Kestrin.Client.HalvornS;

/// <summary>The session that the device's SDK keeps.</summary>
public sealed class SessionAndroid : ISession
{
    /// <summary>
    /// The SDK gets the name of CallbackManager's object along with the request to open the
    /// session.
    /// </summary>
    public bool CreateSession() => Bridge.Bool("hvg_session_createSession", CallbackManager.HalvornGameObject.Name);

    public void ResetSession() => Bridge.Call("hvg_session_resetSession");

    public string GetRegion() => Bridge.Text("hvg_session_getRegion");

    public string GetPlayerId() => Bridge.Text("hvg_session_getPlayerId");

    public string GetGameToken() => Bridge.Text("hvg_session_getGameToken");

    public string GetChannelId(int channel) => Bridge.Text("hvg_session_getChannelId", channel);

    public string GetCountryCode() => Bridge.Text("hvg_session_getCountryCode");

    public string GetJoinedCountryCode() => Bridge.Text("hvg_session_getJoinedCountryCode");

    public string GetIPAddress() => Bridge.Text("hvg_session_getIPAddress");

    public string GetWorld() => Bridge.Text("hvg_session_getWorld");

    public void SetWorld(string worldId) => Bridge.Call("hvg_session_setWorld", worldId);

    public void RemoveWorld() => Bridge.Call("hvg_session_removeWorld");

    public string GetConnectedChannelsByAuthServer() => Bridge.Text("hvg_session_getConnectedChannelsByAuthServer");

    /// <summary>
    /// The cipher comes as JSON text. When that yields no map, the result is null; otherwise its
    /// type is taken from cipherTypeNum in the answer, not from the type asked for, and cast
    /// without a check.
    /// </summary>
    public Cipher? GetCipherData(CipherType type) =>
        Json.ReadMap(Bridge.Text("hvg_session_getCipherData", type)) is { } cipher
            ? new((CipherType)cipher.GetInt("cipherTypeNum"), cipher.GetString("secretKey"), cipher.GetString("aesInitialVector"))
            : null;

    public void SignIn(SignInDelegate? callback) =>
        Bridge.Ask("hvg_session_signIn", callback, (tell, answer) => tell(answer.GetResult()));

    public void SetChannelSignIn(ChannelSignInDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_setChannelSignIn",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetInt("channelCode"))
        );

    /// <summary>
    /// The channel stands after the lambda because Ask takes the operation's arguments last. Each
    /// option keeps the five values that SelectChannelConnectOption sends back for the one chosen.
    /// </summary>
    public void ConnectToChannel(int channel, ConnectToChannelDelegate? callback) =>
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
    /// The order here is type, channel code, player, channel id, region, while the record has
    /// PlayerID before ChannelCode. The arguments go by position, so the record's order must not be
    /// copied here.
    /// </summary>
    public void SelectChannelConnectOption(ChannelConnectOption option, SelectChannelConnectOptionDelegate? callback) =>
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

    public void DisconnectFromChannel(int channel, DisconnectFromChannelDelegate? callback) =>
        Bridge.Ask("hvg_session_disconnectFromChannel", callback, (tell, answer) => tell(answer.GetResult()), channel);

    public void IssueOTP(IssueOTPDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_issueOTP",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetString("otp"), Histories(answer))
        );

    /// <summary>
    /// The history lies inside otpInfo here, so Histories gets that inner map; in IssueOTP it lies
    /// beside otp and Histories gets the whole answer. Restriction reads from the outer answer, so
    /// a restriction can be reported even when the info is null.
    /// </summary>
    public void RequestOTPInfo(string otp, RequestOTPInfoDelegate? callback) =>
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

    public void CopyPlayerIdWithOTP(string otp, CopyPlayerIdWithOTPDelegate? callback) =>
        Bridge.Ask(
            "hvg_session_copyPlayerIdWithOTP",
            callback,
            (tell, answer) => tell(answer.GetResult(), Restriction(answer)),
            otp
        );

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
    /// Null means that no restriction object was found in the answer. A failCount of 2 becomes
    /// FailCount 2 as it stands, and the retry time stays text and isn't parsed.
    /// </summary>
    static RestrictOTPInput? Restriction(JsonMap answer) =>
        answer.GetDictionary("restrictOTPInput") is { } input
            ? new(input.GetInt("failCount"), input.GetString("retryDateTime"))
            : null;
}
