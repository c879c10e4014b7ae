/*
 * Lets Session work without the SDK. Requests are refused through CallbackManager.Refuse, and the
 * callback's other parameters get null or a fixed value. Getters pass fixed values through Answer,
 * which logs each query, and the calls that would change something do nothing.
 */
using Kestrin.Data;
using static Kestrin.Client.HalvornS.Session;

namespace Kestrin.Client.HalvornS;

/// <summary>Without the publisher's SDK the player is a guest, who can link and move nothing.</summary>
public sealed class SessionPlatform : ISession
{
    public bool CreateSession() => true;

    /// <summary>
    /// Neither keeps the callback nor sends it a refusal: it would only register a listener, and no
    /// channel signs in here.
    /// </summary>
    public void SetChannelSignIn(ChannelSignInDelegate? callback) { }

    public void SignIn(SignInDelegate? callback) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void ConnectToChannel(int channel, ConnectToChannelDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));

    public void SelectChannelConnectOption(ChannelConnectOption option, SelectChannelConnectOptionDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void DisconnectFromChannel(int channel, DisconnectFromChannelDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void IssueOTP(IssueOTPDelegate? callback) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal, "", null));

    /// <summary>
    /// Both details are null: neither an account nor a restriction is known here.
    /// </summary>
    public void RequestOTPInfo(string otp, RequestOTPInfoDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null, null));

    public void CopyPlayerIdWithOTP(string otp, CopyPlayerIdWithOTPDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));

    public void ResetSession() { }

    public string GetRegion() => Answer("CN");

    public string GetPlayerId() => Answer("");

    public string GetGameToken() => Answer("");

    /// <summary>
    /// The type argument is needed, since null alone gives the compiler nothing to infer T from.
    /// </summary>
    public Cipher? GetCipherData(CipherType type) => Answer<Cipher?>(null);

    public string GetChannelId(int channel) => Answer("");

    public string GetCountryCode() => Answer("");

    public string GetJoinedCountryCode() => Answer("CN");

    public string GetIPAddress() => Answer("");

    /// <summary>
    /// Keeps nothing, so GetWorld's answer doesn't depend on what was set.
    /// </summary>
    public void SetWorld(string worldId) { }

    public string GetWorld() => Answer("");

    public void RemoveWorld() { }

    public string GetConnectedChannelsByAuthServer() => Answer("");

    /// <summary>The log shows that there is nobody behind the value.</summary>
    static T Answer<T>(T value)
    {
        Log.Debug("谁调了我");
        return value;
    }
}
