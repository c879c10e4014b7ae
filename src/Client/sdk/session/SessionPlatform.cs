using Kestrin.Data;
using static Kestrin.Client.HalvornS.Session;

namespace Kestrin.Client.HalvornS;

/// <summary>Without the publisher's SDK the player is a guest, who can link and move nothing.</summary>
public sealed class SessionPlatform : ISession
{
    public bool CreateSession() => true;

    public void SetChannelSignIn(ChannelSignInDelegate? callback) { }

    public void SignIn(SignInDelegate? callback) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void ConnectToChannel(int channel, ConnectToChannelDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));

    public void SelectChannelConnectOption(ChannelConnectOption option, SelectChannelConnectOptionDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void DisconnectFromChannel(int channel, DisconnectFromChannelDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void IssueOTP(IssueOTPDelegate? callback) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal, "", null));

    public void RequestOTPInfo(string otp, RequestOTPInfoDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null, null));

    public void CopyPlayerIdWithOTP(string otp, CopyPlayerIdWithOTPDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));

    public void ResetSession() { }

    public string GetRegion() => "CN";

    public string GetPlayerId() => "";

    public string GetGameToken() => "";

    public Cipher? GetCipherData(CipherType type) => null;

    public string GetChannelId(int channel) => "";

    public string GetCountryCode() => "";

    public string GetJoinedCountryCode() => "CN";

    public string GetIPAddress() => "";

    public void SetWorld(string worldId) { }

    public string GetWorld() => "";

    public void RemoveWorld() { }

    public string GetConnectedChannelsByAuthServer() => "";
}
