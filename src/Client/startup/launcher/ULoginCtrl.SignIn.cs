/*
 * Shows the dialogs and buttons that belong to each LoginState and takes the player from the
 * choice of a channel into the game. SetState is the hub through which the title screen and the
 * handlers here change the view. A new player is asked for a name in a cut-scene, while a known
 * one logs in at once with the stored nickname; Sdk.IsNewUser decides which. After the login the
 * cut-scene, if there is one, plays to its end, and then the user, the tutorials and the locked
 * heroes are loaded in turn before the prologue, a restored scene or the lobby opens.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

// The screens of the publisher's sign-in: channels, an account that was found, a new player's name. Only the SDK controller leads
// here; a game without the publisher's SDK goes from the launcher straight to the login by name.
public sealed partial class ULoginCtrl
{
    /// <summary>Places in <see cref="NoticeDlgList"/>.</summary>
    public enum NoticeDlg
    {
        select,
        load,
        LoadConfirm,
        connect,
        common,
        Agreement,
        launcher,
        login,
        /// <summary>
        /// Not a dialog: with select at 0 and login at 7 it is 8, the number of places. A member
        /// put in between shifts the later ones against the list.
        /// </summary>
        max,
    }

    const string NameCutscene = "CreateNickName",
        PrologueCutscene = "Lobby_Prologue";

    public SceneObject?[] NoticeDlgList;

    public SceneObject rootButtonSet;
    public Button btnGuest,
        btnGoogle,
        btnFacebook,
        btnGameCenter;

    public UPIDLoadDlg LoadDlg;

    public SceneObject rootLoginObj;
    public TextInput loginInput;
    public Button loginButton;

    public LoginState state { get; private set; }

    static HVSDKController Sdk => HVSDKController.Instance;

    void InitComponent() => loginInput.Submitted.Set(OnClickLogin);

    /// <summary>On acceptance the SDK controller also takes over the other account's session key.</summary>
    void InitLoadDlg()
    {
        LoadDlg.onAcceptFn = Sdk.SetSelectChannelConnectOptionApply;
        LoadDlg.onCancelFn = Sdk.SetSelectChannelConnectOptionCancel;
    }

    public override void SetState(LoginState state)
    {
        this.state = state;
        switch (state)
        {
            // The Google and Game Center buttons are set while their common root is hidden;
            // SelectChannel shows it later.
            case LoginState.SDKSignIn:
                btnGoogle.Object.SetActive(true);
                btnGameCenter.Object.SetActive(false);
                VisibleBtnSet(false);
                break;
            case LoginState.Launcher:
                ShowOnly(NoticeDlg.launcher);
                break;
            case LoginState.GameServerAuth:
                ShowOnly(NoticeDlg.login);
                break;
            // ReturnToAuth comes here after the Login state has hidden the title, so the title
            // image is set again.
            case LoginState.SelectChannel:
                ShowOnly(NoticeDlg.login);
                VisibleBtnSet(true);
                StartTask(launcherCtrl.SetMainTitleImage());
                break;
            // The other dialogs stay as they are: this one is added to them.
            case LoginState.LoadUserInfo:
                VisibleDlg(NoticeDlg.load, true);
                VisibleBtnSet(false);
                break;
            case LoginState.Login:
                AccountReports.Reached(SignInCheckPoint.AskedForName);
                VisibleAllDlg(false);
                VisibleBtnSet(false);
                AskForName();
                launcherCtrl.HiddenMainTitle();
                break;
        }
    }

    /// <summary>The cut-scene shows the name's entry in its course, and waits for the login.</summary>
    void AskForName()
    {
        if (!UCutSceneManager.isActive)
            UCutSceneManager.Instance.LoadCutScene(NameCutscene, "", false);
    }

    public void VisibleBtnSet(bool isShown) => rootButtonSet.SetActive(isShown);

    public void VisibleLoginSet(bool isShown)
    {
        rootLoginObj.SetActive(isShown);
        // Hiding leaves the input's own flag as it was; OnClickLogin tests that flag, not whether
        // the root is shown.
        if (!isShown)
            return;
        loginInput.Object.SetActive(Sdk.IsNewUser);
        if (Sdk.IsNewUser)
            loginInput.Focus();
    }

    /// <summary>
    /// A place beyond the list or without a dialog is passed over.
    /// </summary>
    public void VisibleDlg(NoticeDlg position, bool isShown) =>
        NoticeDlgList.ElementAtOrDefault((int)position)?.SetActive(isShown);

    public void VisibleAllDlg(bool isShown)
    {
        foreach (var dialog in NoticeDlgList)
            dialog?.SetActive(isShown);
    }

    void ShowOnly(NoticeDlg position)
    {
        VisibleAllDlg(false);
        VisibleDlg(position, true);
    }

    // --- channels ---

    public void OnGuestLogin()
    {
        if (Sdk.IsNewUser)
            SetState(LoginState.Login);
        else
            OnClickLogin();
    }

    public void OnConnectGoogle() =>
        Sdk.TryConnectChannel(HalvornChannelType.GooglePlus, HVSDKController.OnSuccessTryConnectChannel);

    public void OnConnectFacebook() =>
        Sdk.TryConnectChannel(HalvornChannelType.Facebook, HVSDKController.OnSuccessTryConnectChannel);

    public void OnConnectGamecenter() =>
        Sdk.TryConnectChannel(HalvornChannelType.AppleGameCenter, HVSDKController.OnSuccessTryConnectChannel);

    public override void ShowAccountInfo()
    {
        if (Sdk.OtherDTO is { } other)
            LoadDlg.SetData(other.NickName, other.Level);
        SetState(LoginState.LoadUserInfo);
    }

    public void ReturnToAuth()
    {
        // AskForName starts the cut-scene only while none is active, so this one must go before a
        // name can be asked for again.
        UCutSceneManager.Instance.UnLoadCutScene();
        VisibleLoginSet(false);
        SetState(LoginState.SelectChannel);
    }

    // --- login ---

    public void OnClickLogin()
    {
        var nick = Sdk.IsNewUser ? loginInput.Value.Trim() : Player.netPlayerData.userNick;
        // A known player comes from the channels, where the whole entry is hidden.
        if (!loginInput.Object.ActiveSelf || !CheckNickName(nick))
            return;
        UISystemDialog.ShowDelayUI(true);
        // A new player's login carries the channel data that the SDK controller holds; a known
        // player's carries an empty record.
        var channel = Sdk.IsNewUser ? Sdk.GetAlreadyChannelData() : new _HV_CHANNEL_INFO();
        UGameProtocol.instance.REQ_Login(OnSuccessLogin, OnFailServerConnect, nick, channel);
    }

    public override void OnMsgOK_Fail_Login() => loginInput.Value = "";

    public override void OnSuccessLogin(int result)
    {
        VisibleLoginSet(false);
        var cutscenes = UCutSceneManager.Instance;
        // Without a cut-scene there is nothing to wait for, and the loading begins at once.
        if (cutscenes.cutscene == null)
        {
            OnFinishCreateNickName();
            return;
        }
        AccountReports.Reached(SignInCheckPoint.NamedInCutscene);
        // Registered before Resume, so that the cut-scene can't reach its end unheard.
        cutscenes.RunAtEnd(OnFinishCreateNickName);
        cutscenes.Resume();
    }

    public void OnFinishCreateNickName()
    {
        OnLoadUser();
        SetState(LoginState.GameServerAuth);
    }

    void OnLoadUser() => AccountEntry.LoadUser(OnLoadTutorialInfo);

    void OnLoadTutorialInfo() => AccountEntry.LoadTutorials(OnLoadTutorialInfoRes);

    void OnLoadTutorialInfoRes(int tutorialCount) => AccountEntry.LoadLockedHeroes(OnSuccessUnitBlackList, OnFailUnitBlackList);

    void OnSuccessUnitBlackList(object response) => OnCompleteBaseSetting();

    /// <summary>The player has read why, and may sign in again.</summary>
    void OnFailUnitBlackList(object response) => SetState(LoginState.SelectChannel);

    void OnCompleteBaseSetting()
    {
        // Read only after the tutorials have been loaded. The first tutorial leads through the
        // prologue to the intro scene and not to the lobby.
        if (Player.currentTutorialID == FirstTutorial)
            UCutSceneManager.Instance.Play(PrologueCutscene, "", OnFinishPrologue);
        else
            GoToRestoreSceneOrLobby();
    }

    public void OnFinishPrologue() => World.LoadAsync(IntroScene);
}
