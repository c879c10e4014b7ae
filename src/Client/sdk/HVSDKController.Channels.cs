/*
 * Sends link and unlink requests to the SDK's session and turns each answer into a change of the
 * linked channels, a dialog, a login screen state or a report to the waiting callback.
 * TryConnectChannel keeps the callback and the channel in fields; ConnectChannelResponse picks
 * them up and finishes through Linked or ChannelConnectFailProcess. A channel that conflicts with
 * another account goes on to a question for the player, and the callback may wait until that is
 * answered. IsNewUser splits the outcome: a new player is moved to another login screen state, a
 * known player's screen state is left alone.
 */
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

// Linking the account with channels: the player can then sign in through them on any device.
public sealed partial class HVSDKController
{
    /// <summary>The device has no account with the channel.</summary>
    const int GOOGLE_PLAY_ACCOUNT_NO_ONE = 10002;
    const int ALREADY_AUTHENTICATED = Result.SERVICE;

    /// <summary>Waits for the channel operation that runs. A newer one takes its place.</summary>
    Action<bool>? onCallbackOneBoolean;
    /// <summary>
    /// The SDK's answers don't name the channel, so the one asked for is remembered here. The
    /// connecting one is read again later, when the player declines another account and the channel
    /// is let go.
    /// </summary>
    HalvornChannelType tryConnectChannelType,
        tryDisconnectChannelType;

    /// <param name="callback">Gets whether the channel is linked now.</param>
    public void TryConnectChannel(HalvornChannelType type, Action<bool>? callback)
    {
        // Stays up until the end of ConnectChannelResponse, which hides it on success and failure
        // alike.
        UISystemDialog.ShowDelayUI(true);
        onCallbackOneBoolean = callback;
        tryConnectChannelType = type;
        KestrinLogAPI.ChannelLoginStart(GetCountryCodeFromSession(), NetGlobalData.Suid);
        HVSession.ConnectToChannel((int)type, ConnectChannelResponse);
    }

    /// <summary>
    /// Here the callback gets whether the unlinking succeeded, so true means that the channel is
    /// gone. Only the SDK's set loses it; the game server's list keeps its entry.
    /// </summary>
    public void DisconnectFromChannel(HalvornChannelType type, Action<bool>? callback)
    {
        onCallbackOneBoolean = callback;
        tryDisconnectChannelType = type;
        HVSession.DisconnectFromChannel((int)type, DisconnectFromChannelCallback);
    }

    void DisconnectFromChannelCallback(Result result)
    {
        if (result.IsSuccess)
            linkedChannelListFromHalvorn.Remove(tryDisconnectChannelType);
        Report(result.IsSuccess);
    }

    /// <summary>The channel with which a login request is sent; a guest's without any.</summary>
    public _HV_CHANNEL_INFO GetAlreadyChannelData() =>
        linkedChannelListFromTamrik is [var first, ..]
            ? first
            : new _HV_CHANNEL_INFO { ChannelType = HalvornChannelType.Guest, ChannelId = "" };

    /// <summary>Forgets the account.</summary>
    public void ResetInstanceVar()
    {
        ForgetChannels();
        IsNewUser = false;
    }

    /// <summary>
    /// Both lists go together, because IsGuestUser needs both to be empty. ChangeAccount uses this
    /// alone and leaves IsNewUser as it is.
    /// </summary>
    void ForgetChannels()
    {
        linkedChannelListFromTamrik.Clear();
        linkedChannelListFromHalvorn.Clear();
    }

    void Report(bool success)
    {
        // The field is emptied before the call: a callback that starts another link then keeps the
        // one it sets, and a second Report finds null and does nothing.
        var callback = onCallbackOneBoolean;
        onCallbackOneBoolean = null;
        callback?.Invoke(success);
    }

    _HV_CHANNEL_INFO TriedChannel() =>
        new() { ChannelType = tryConnectChannelType, ChannelId = GetChannelIDFromSession(tryConnectChannelType) };

    void ConnectChannelResponse(Result result, List<Session.ChannelConnectOption>? options)
    {
        if (result.IsSuccess)
            Linked();
        else
            ChannelConnectFailProcess(result.Code, options ?? []);
        UISystemDialog.ShowDelayUI(false);
        // Closes the entry that ChannelLoginStart began. A conflict with another account is logged
        // as 0, even if the player then moves to that account.
        KestrinLogAPI.ChannelLoginEnd(GetCountryCodeFromSession(), result.IsSuccess ? 1 : 0, NetGlobalData.Suid);
    }

    void Linked()
    {
        // Has to come first: SignInToGameServices does nothing unless GooglePlus is already in
        // this set.
        linkedChannelListFromHalvorn.Add(tryConnectChannelType);
        SignInToGameServices();
        Report(true);
        if (IsNewUser)
        {
            // The login request takes its channel from the server's list, so the link is entered
            // before the screen goes on to Login. For a known player the game server is told
            // directly instead.
            linkedChannelListFromTamrik.Add(TriedChannel());
            LoginCtrl?.SetState(LoginController.LoginState.Login);
        }
        else
            UGameProtocol.instance.Req_SynchronizeChannelInfo(TriedChannel());
    }

    void ChannelConnectFailProcess(int code, List<Session.ChannelConnectOption> options)
    {
        var isGoogle = tryConnectChannelType == HalvornChannelType.GooglePlus;
        var isAwaited = onCallbackOneBoolean != null;
        // The first matching guard wins, so narrow cases must stay above general ones. Code 10002
        // for GooglePlus is refused with a dialog; for Facebook with a callback waiting it shows
        // the text and gives up; for Facebook with none waiting it only leads back to the choice.
        switch (code)
        {
            case GOOGLE_PLAY_ACCOUNT_NO_ONE when isGoogle:
                Refuse($"{Text(EStrID.GoogleAccountNoOne)}({code})");
                break;
            case GOOGLE_PLAY_ACCOUNT_NO_ONE when isAwaited:
                Say($"{Text(EStrID.GoogleAccountNoOne)}{code}");
                GiveUp();
                break;
            case GOOGLE_PLAY_ACCOUNT_NO_ONE:
                ChooseAgain();
                break;
            // For a new player with GooglePlus the callback decides: with none waiting the channel
            // is removed and refused, otherwise the next case treats it as linked.
            case ALREADY_AUTHENTICATED when !isAwaited && isGoogle && IsNewUser:
                linkedChannelListFromHalvorn.Remove(HalvornChannelType.GooglePlus);
                Refuse($"{Text(EStrID.GoogleAccountNoOne)}({code})");
                break;
            case ALREADY_AUTHENTICATED when IsNewUser:
                Linked();
                break;
            // A known player's link is just noted and reported. Unlike Linked, this sends nothing
            // to the game server and skips the game services.
            case ALREADY_AUTHENTICATED:
                linkedChannelListFromHalvorn.Add(tryConnectChannelType);
                Report(true);
                break;
            case Result.USER_CANCELED:
                GiveUp();
                break;
            case Result.NOT_AUTHENTICATED:
                if (tryConnectChannelType == HalvornChannelType.AppleGameCenter)
                    Say(Text(EStrID.Str_GameCenterLoginPlz));
                GiveUp();
                break;
            case Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID:
                ConnectChannelFailLoadOtherPID(options);
                break;
            case Result.CONNECT_CHANNEL_OPTION_NEW_CHANNELID:
                ConnectChannelFailNewChannel(options);
                break;
            case Result.NOT_SUPPORTED:
                Refuse(Tables.GetGameStringTableText(TextKey.LinkingNotAvailable));
                break;
            default:
                RefuseUnknown(code);
                break;
        }
    }

    /// <summary>
    /// Serves the game server's codes from ExplainMissingAccount as well as the SDK's.
    /// </summary>
    void RefuseUnknown(int code) => Refuse($"{Text(EStrID.AccountUknownErrText)} ErrorCode : ({code})");

    /// <summary>A new player then chooses another channel.</summary>
    void Refuse(string reason)
    {
        // ChooseAgain runs on confirmation and changes nothing for a known player, whose caller is
        // told false without waiting for it.
        Say(reason, ChooseAgain);
        if (!IsNewUser)
            Report(false);
    }

    /// <summary>Ends a link that came to nothing, so that nobody waits for it.</summary>
    void GiveUp()
    {
        ChooseAgain();
        Report(false);
    }

    void ChooseAgain()
    {
        if (IsNewUser)
            LoginCtrl?.SetState(LoginController.LoginState.SelectChannel);
    }

    static string Text(EStrID id) => Tables.GetGameStringTableText(id);

    static void Say(GameText text, Action? confirmed = null) =>
        UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, text, EStrID.Confirm, confirmed);

    static void Ask(GameText question, Action yes, Action no) =>
        UISystemDialog.ShowPopupDialog_Two(EStrID.Str_Notification, question, EStrID.Confirm, EStrID.Cancel, yes, no);
}
