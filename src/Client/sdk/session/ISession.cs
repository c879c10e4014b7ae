/*
 * Contract that Session calls for the player's account: SessionAndroid asks the device's SDK,
 * SessionPlatform answers as a guest. Getters and world changes are direct calls, while sign-in,
 * channels and one-time passwords report through the delegates declared in Session.
 */
using Kestrin.Data;
using static Kestrin.Client.HalvornS.Session;

namespace Kestrin.Client.HalvornS;

public interface ISession
{
    /// <summary>
    /// Session's constructor calls it, so it runs once for each Session object, before that object
    /// is handed out.
    /// </summary>
    bool CreateSession();
    void SetChannelSignIn(ChannelSignInDelegate? callback);
    void SignIn(SignInDelegate? callback);
    void ConnectToChannel(int channel, ConnectToChannelDelegate? callback);
    void SelectChannelConnectOption(ChannelConnectOption option, SelectChannelConnectOptionDelegate? callback);
    void DisconnectFromChannel(int channel, DisconnectFromChannelDelegate? callback);
    void IssueOTP(IssueOTPDelegate? callback);
    void RequestOTPInfo(string otp, RequestOTPInfoDelegate? callback);
    void CopyPlayerIdWithOTP(string otp, CopyPlayerIdWithOTPDelegate? callback);
    void ResetSession();
    string GetRegion();
    string GetPlayerId();
    string GetGameToken();
    Cipher? GetCipherData(CipherType type);
    string GetChannelId(int channel);
    string GetCountryCode();
    string GetJoinedCountryCode();
    string GetIPAddress();
    void SetWorld(string worldId);
    string GetWorld();
    void RemoveWorld();
    string GetConnectedChannelsByAuthServer();
}
