/*
 * Leads the player from the terms page to the login request, each step starting the next from its
 * callback. Terms and age check must both be closed before the session signs in; then the game
 * server is asked for the account, and its answer fills the channel lists and IsNewUser.
 * CheckLoginOrChannel uses these to link a channel first or to log in. A page that fails to show
 * offers a retry or quitting, while a failed sign-in or server request leads back to the first
 * scene.
 */
using System.Collections;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

// The sign-in through the publisher: terms, children's privacy, sign-in, game server, login. Without the publisher's SDK players
// log in by their nickname instead.
public sealed partial class HVSDKController
{
    /// <summary>What the game server calls the channels.</summary>
    static readonly (string Name, HalvornChannelType Channel)[] channelNames =
    [
        ("facebook", HalvornChannelType.Facebook),
        ("google", HalvornChannelType.GooglePlus),
        ("gameCenter", HalvornChannelType.AppleGameCenter),
    ];

    public void CheckTermsOfServiceOrSignIn()
    {
        AccountReports.Reached(SignInCheckPoint.TermsShown);
        UIView.Show(TermsOfService.TERMS_OF_SERVICE, OnTermsOfServiceStateCallback);
    }

    /// <summary>
    /// Only CLOSED goes on to the age check. FAILED shows the warning and stops there; any other
    /// state, such as OPENED, is passed over.
    /// </summary>
    void OnTermsOfServiceStateCallback(UIViewState state)
    {
        if (state == UIViewState.FAILED)
            WarningTermsOfService();
        if (state != UIViewState.CLOSED)
            return;
        AccountReports.Reached(SignInCheckPoint.TermsClosed, SignInCheckPoint.AgeCheckShown);
        UIView.Show(TermsOfService.COPPA, OnCOPPAViewCallback);
    }

    /// <summary>
    /// Also shown when the age check fails, so a retry begins again with the terms.
    /// </summary>
    void WarningTermsOfService() =>
        UISystemDialog.ShowPopupDialog_Two(
            EStrID.str_ProvisionNotice_Title,
            EStrID.str_ProvisionNotice_Msg,
            EStrID.str_ProvisionNotice_Ok,
            EStrID.str_ProvisionNotice_No,
            CheckTermsOfServiceOrSignIn,
            Device.Quit
        );

    void OnCOPPAViewCallback(UIViewState state)
    {
        if (state == UIViewState.FAILED)
            WarningTermsOfService();
        if (state != UIViewState.CLOSED)
            return;
        AccountReports.Reached(SignInCheckPoint.AgeCheckClosed, SignInCheckPoint.SignInAsked);
        // Set before SignIn, so that channels confirmed during the sign-in reach the linked set.
        HVSession.SetChannelSignInDelegate(OnChannelSignInDelegateResult);
        HVSession.SignIn(OnSessionSignInResult);
    }

    void OnChannelSignInDelegateResult(Result result, int channel)
    {
        if (result.IsSuccess)
            linkedChannelListFromHalvorn.Add((HalvornChannelType)channel);
    }

    /// <summary>
    /// Runs a second time when a new player has moved to another account, so everything after it
    /// must cope with lists that are already filled.
    /// </summary>
    void OnSessionSignInResult(Result result)
    {
        if (result.IsSuccess)
        {
            AccountReports.Reached(SignInCheckPoint.SignedIn, SignInCheckPoint.AuthAsked);
            AWebClientModule.instance?.OnRequestAuth(OnResponseAuthSuccess, OnResponseAuthFail);
        }
        else
            RestartTask(nameof(OnSignInFail));
    }

    /// <summary>
    /// The code makes no difference: the player gets the same retry dialog as after a failed
    /// sign-in.
    /// </summary>
    void OnResponseAuthFail(int code) => RestartTask(nameof(OnSignInFail));

    IEnumerator OnSignInFail()
    {
        yield return UISystemDialog.AppString_PopupDialog_Waiting(
            EStrID.Str_Notification,
            EStrID.Str_Instability_Communication,
            EStrID.Str_Retry,
            OnGotoLogo
        );
    }

    void OnResponseAuthSuccess(AuthRes answer)
    {
        AccountReports.Reached(SignInCheckPoint.AuthAnswered);
        // The server's list is replaced by the answer, while the SDK's set below only grows and
        // keeps what the sign-in delegate has added.
        linkedChannelListFromTamrik.Clear();
        linkedChannelListFromTamrik.AddRange(answer.ChannelList);
        IsNewUser = answer.IsNewUser;
        // An unreadable or missing map counts as empty. With the keys "facebook" and "google" the
        // set gains Facebook and GooglePlus; names that channelNames lacks are skipped.
        var known = Json.ReadMap(HVSession.GetConnectedChannelsByAuthServer()) ?? [];
        linkedChannelListFromHalvorn.UnionWith(
            channelNames.Where(channel => known.ContainsKey(channel.Name)).Select(channel => channel.Channel)
        );
        // Comes last, since the branch needs IsNewUser and the login needs both channel lists.
        CheckLoginOrChannel();
    }

    /// <summary>A new player first links a channel; any other logs in.</summary>
    void CheckLoginOrChannel()
    {
        Player.Region = "";
        Tables.UpdateRegionData(UGameStatices.GetRegion());
        // A new player's login isn't sent from here: Linked sets the screen to Login, and a link
        // that fails leads to the choice of channels.
        if (IsNewUser)
            TryConnectChannel(HalvornChannelType.GooglePlus, OnSuccessTryConnectChannel);
        else
            LogIn();
    }

    /// <summary>Reports that a link made on the way in has ended, well or not.</summary>
    public static void OnSuccessTryConnectChannel(bool isConnected) => AccountReports.Reached(SignInCheckPoint.ChannelAnswered);

    /// <summary>
    /// Sends the first channel of the server's list, or a guest's if that is empty. Without a
    /// registered login screen no request goes out, as there would be nobody to take the answer.
    /// </summary>
    void LogIn()
    {
        SignInToGameServices();
        if (LoginCtrl is { } screen)
            UGameProtocol.instance.REQ_Login(screen.OnSuccessLogin, screen.OnFailServerConnect, "", GetAlreadyChannelData());
    }

    /// <summary>Begins anew at the first scene.</summary>
    public void OnGotoLogo()
    {
        // Tasks end before the resources are reset and the scene is replaced, so that none goes on
        // with what is being discarded.
        StopAllTasks();
        UResourceDelegator.Reset();
        World.Load(UGameStatices.CONST_Logo);
    }

    /// <summary>
    /// Goes on to Login whatever the Game Center answers.
    /// </summary>
    public void AppleGameCenterLogin() => GameCenter.Authenticate(_ => LoginCtrl?.SetState(LoginController.LoginState.Login));

    [Obsolete(Uncalled.SoFar)]
    public void OnObserveAuthStatus(GameCenterAuthStatus status)
    {
        // Both the reported status and a direct query must deny the sign-in before the channel is
        // dropped.
        if (status != GameCenterAuthStatus.Signed && !GameCenter.IsAuthenticated())
            ChangeAccountOptionWindow(0);
    }

    /// <summary>The player has left the Game Center, so the channel is linked no more.</summary>
    public void ChangeAccountOptionWindow(int result)
    {
        // Only the SDK's set changes; the game server's list may still name the channel.
        linkedChannelListFromHalvorn.Remove(HalvornChannelType.AppleGameCenter);
        RedrawAccountOptions();
    }

    /// <summary>After a link has changed behind the player's back.</summary>
    internal static void RedrawAccountOptions()
    {
        // The options may not be open, in which case there is nothing to redraw, but the delay
        // screen is hidden all the same.
        World.Find<GameOptions.UIAccountOption>()?.Invalidate();
        UISystemDialog.ShowDelayUI(false);
    }

    public void OnBtnOtherCountryExitGame() => Device.Quit();
}
