/*
 * Gives the game a single account object over an exchangeable ISession. CreateSession comes first:
 * it builds the object, whose constructor also opens the session in the implementation, and
 * GetInstance then hands it out. Instance methods pass their arguments to the ISession from the
 * static feature field; getters return their value directly, and requests report to the delegates
 * declared here. The static instance is cleared when Bridge is replaced, and after that
 * CreateSession has to be called again.
 */
using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>The player's account with the publisher; one session a run.</summary>
public sealed class Session
{
    public delegate void SignInDelegate(Result result);

    /// <summary>
    /// SessionAndroid reads the channel's code from the answer; SessionPlatform drops the delegate,
    /// so it isn't called there.
    /// </summary>
    public delegate void ChannelSignInDelegate(Result result, int channelCode);

    /// <summary>
    /// The list is null on SessionPlatform's refusal. One of its entries is what
    /// SelectChannelConnectOption takes.
    /// </summary>
    public delegate void ConnectToChannelDelegate(Result result, List<ChannelConnectOption>? channelConnectOptionList);

    public delegate void SelectChannelConnectOptionDelegate(Result result);

    public delegate void DisconnectFromChannelDelegate(Result result);

    public delegate void IssueOTPDelegate(
        Result result,
        string otp,
        List<OTPAuthenticationHistory>? otpAuthenticationHistoryList
    );

    /// <summary>
    /// Both details may be null, independently of each other, so a listener checks each one.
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
    )
    {
        public override string ToString() =>
            $"[ChannelConnectOption] Type({Type}), PlayerId({PlayerID}), ChannelCode({ChannelCode}), ChannelId({ChannelID}), Region({Region})";
    }

    public sealed record OTPAuthenticationHistory(string GameCode, string PlayerID, string CreationData)
    {
        /// <summary>
        /// Replaces the record's generated text. The label reads CreationDate although the member
        /// is CreationData; the SDK's key is creationDate too.
        /// </summary>
        public override string ToString() =>
            $"[OTPAuthenticationHistory] GameCode({GameCode}), PlayerId({PlayerID}), CreationDate({CreationData})";
    }

    public sealed record OTPInfo(
        string OTP,
        string PlayerID,
        string Region,
        List<OTPAuthenticationHistory>? OTPAuthenticationHistoryList
    );

    /// <summary>Wrong passwords so far, and when the next one may be tried.</summary>
    public sealed record RestrictOTPInput(int FailCount, string RetryDateTime)
    {
        public override string ToString() => $"[RestrictOTPInput] FailCount({FailCount}), RetryDateTime({RetryDateTime})";
    }

    static readonly Feature<ISession> session = new();
    static Session? instance;

    /// <summary>
    /// Forgets the object when Bridge is replaced, so that CreateSession builds a new one and opens
    /// a session again instead of returning false. A reference that a caller has kept isn't changed
    /// by this; GetInstance gives null until the new object exists.
    /// </summary>
    static Session() => Bridge.Replaced += () => instance = null;

    /// <summary>
    /// Private, so that no code outside can make a second object past the check in CreateSession.
    /// </summary>
    Session()
    {
        Log.Debug($"[Session] {Configuration.Versions}");
        session.Implementation.CreateSession();
    }

    /// <returns>False when there is a session already; it stays.</returns>
    public static bool CreateSession()
    {
        Log.Debug($"[Session] {nameof(CreateSession)}");
        // On the first call instance is null, so an object is made and the result is true. A
        // second call returns false without running the constructor, so the implementation isn't
        // opened twice.
        if (instance != null)
            return false;
        // Assigned only after the constructor returns: if opening throws, instance stays null and
        // a later call can try again.
        instance = new();
        // True says that an object was made here; it doesn't carry the implementation's own
        // answer.
        return true;
    }

    /// <summary>Nothing before <see cref="CreateSession"/>.</summary>
    public static Session? GetInstance() => instance;

    public void ResetSession() => session.Use().ResetSession();

    public string GetRegion() => session.Use().GetRegion();

    public string GetPlayerID() => session.Use().GetPlayerId();

    public string GetGameToken() => session.Use().GetGameToken();

    public string GetChannelID(int channel) => session.Use($"GetChannelID. channel:{channel}").GetChannelId(channel);

    public string GetCountryCode() => session.Use().GetCountryCode();

    public string GetJoinedCountryCode() => session.Use().GetJoinedCountryCode();

    public string GetIPAddress() => session.Use().GetIPAddress();

    public string GetWorld() => session.Use().GetWorld();

    public void SetWorld(string worldId) => session.Use($"SetWorld worldId:{worldId}").SetWorld(worldId);

    public void RemoveWorld() => session.Use().RemoveWorld();

    /// <summary>A JSON object with a member for each channel; empty without one.</summary>
    public string GetConnectedChannelsByAuthServer() => session.Use().GetConnectedChannelsByAuthServer();

    public Cipher? GetCipherData(CipherType type) => session.Use($"GetCipherData cipherType:{type}").GetCipherData(type);

    public void SignIn(SignInDelegate? callback) => session.Use().SignIn(callback);

    /// <summary>Hears of every channel that signs in from now on.</summary>
    public void SetChannelSignInDelegate(ChannelSignInDelegate? callback) =>
        session.Use(nameof(ISession.SetChannelSignIn)).SetChannelSignIn(callback);

    public void ConnectToChannel(int channel, ConnectToChannelDelegate? callback) =>
        session.Use().ConnectToChannel(channel, callback);

    public void SelectChannelConnectOption(ChannelConnectOption option, SelectChannelConnectOptionDelegate? callback) =>
        session.Use().SelectChannelConnectOption(option, callback);

    public void DisconnectFromChannel(int channel, DisconnectFromChannelDelegate? callback) =>
        session.Use().DisconnectFromChannel(channel, callback);

    /// <summary>A password with which the account can move to another device, once.</summary>
    public void IssueOTP(IssueOTPDelegate? callback) => session.Use().IssueOTP(callback);

    public void RequestOTPInfo(string otp, RequestOTPInfoDelegate? callback) => session.Use().RequestOTPInfo(otp, callback);

    public void CopyPlayerIDWithOTP(string otp, CopyPlayerIdWithOTPDelegate? callback) =>
        session.Use("CopyPlayerIdWithOTP").CopyPlayerIdWithOTP(otp, callback);
}
