using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// The steps from an accepted login to the first scene, and the messages for a refused one. The publisher's sign-in drives a
/// login screen through the virtual methods.
/// </summary>
public abstract class LoginController : UIBaseCtrl
{
    public enum LoginState
    {
        None,
        SDKSignIn,
        Launcher,
        GameServerAuth,
        SelectChannel,
        Provision,
        LoadUserInfo,
        Login,
        LoadNextScene,
    }

    protected const int FirstTutorial = 1;
    protected const string IntroScene = "Intro";

    /// <summary>What is said, and whether the game ends then. All other codes say that the login failed.</summary>
    static readonly Dictionary<ResultCode, (EStrID Text, bool Quits)> refusals = new()
    {
        [ResultCode.eHANDSHAKE_VERSION_DIFF] = (EStrID.Err_Popup_Msg_Incorrect_Server_Version, true),
        [ResultCode.eAUTH_INVALID_NICK] = (EStrID.Error_InvalidNick, true),
        [ResultCode.eAUTH_DUPLICATE_NICK] = (EStrID.Error_DuplicateNick, false),
        [ResultCode.eAUTH_FAIL_CREATE_ACCOUNT] = (EStrID.Error_FailCreateAccount, false),
        [ResultCode.eAUTH_NOT_EXIST_AUTH_INFO] = (EStrID.Error_NotExistAuthInfo, true),
    };

    public virtual void ShowAccountInfo() { }

    public virtual void SetState(LoginState state) { }

    public virtual void ServiceViewClosed() { }

    /// <summary>The player has read that the program is of no use here.</summary>
    void OnMsgOK_Fail_VersionDiff() => AppQuit();

    /// <summary>The player has read why a login was refused.</summary>
    public virtual void OnMsgOK_Fail_Login() { }

    public virtual void OnSuccessLogin(int result) => AccountEntry.LoadUser(OnComplateLoadUserInfo);

    void OnComplateLoadUserInfo() => OnRequestTutorialInfo();

    protected virtual void OnRequestTutorialInfo() => AccountEntry.LoadTutorials(OnComplateTutorialInfo);

    static void OnComplateTutorialInfo(int tutorialCount) => AccountEntry.LoadLockedHeroes(_ => OnGotoLobbyScene());

    public static void OnGotoLobbyScene()
    {
        Player.LocalPushMgr.CancelLocalPush();
        if (Player.currentTutorialID == FirstTutorial)
            World.LoadAsync(IntroScene);
        else
            GoToRestoreSceneOrLobby();
    }

    protected static void GoToRestoreSceneOrLobby()
    {
        if (Player.restoreScene != ESceneModeType.Scene_None)
            Player.SetLoadingToNextScene(Player.restoreScene, Player.restoreSceneName ?? "");
        else
            Player.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
    }

    protected static void AppQuit() => Device.Quit();

    protected static string LauncherText(EStrID id) => Tables.GetAppStringTableText((int)id);

    /// <summary>The back key closes an open dialog first.</summary>
    public override void OnFrame()
    {
        if (Device.Platform == "Android" && BackKey.IsPressed && !BackKey.CloseTopPopup())
            OnBackKey();
    }

    protected virtual void OnBackKey() { }

    /// <summary>The back key's question.</summary>
    protected static void Ask(EStrID question, Action confirmed)
    {
        BackKey.Sound();
        UISystemDialog.ShowPopupDialog_TwoEX(
            LauncherText(EStrID.Str_Notification),
            LauncherText(question),
            LauncherText(EStrID.Confirm),
            LauncherText(EStrID.Cancel),
            confirmed
        );
    }

    public void OnFailServerConnect(int result)
    {
        var (text, quits) = refusals.GetValueOrDefault((ResultCode)(ushort)result, (EStrID.Error_LoginFail, false));
        UISystemDialog.ShowPopupDialog_One(
            EStrID.Str_Notice,
            text,
            EStrID.Confirm,
            quits ? OnMsgOK_Fail_VersionDiff : OnMsgOK_Fail_Login
        );
        UISystemDialog.ShowDelayUI(false);
    }

    /// <summary>With the nickname that the device keeps, or else the typed one.</summary>
    protected static void LogInByName(string typed, UGameProtocol.IParamDelegate success, UGameProtocol.IParamDelegate failure)
    {
        var nick = UUserNickID.IsAlreadyUserNickID ? UUserNickID.ReadUserNickID() : typed;
        if (!UUserNickID.IsAlreadyUserNickID && !CheckNickName(nick))
            return;
        UISystemDialog.ShowDelayUI(true);
        AccountEntry.LogIn(nick, success, failure);
    }

    /// <summary>Says what is wrong with a nickname. True for a good one.</summary>
    protected static bool CheckNickName(string nick)
    {
        var check = UGameStatices.IsIncludeFilteringID(nick);
        if (check == ECheckSpecialCharType.None)
            return true;
        var text = check switch
        {
            ECheckSpecialCharType.EmptyString => EStrID.Str_NickName_Insert,
            ECheckSpecialCharType.NoticeStringLength => EStrID.Str_NickName_Invalid_Length,
            ECheckSpecialCharType.SpecialCharAndSpace => EStrID.Str_NoSpecialCharAndSpace,
            _ => EStrID.Str_InappropriateWords,
        };
        UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, text, EStrID.Confirm);
        return false;
    }
}
