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

    /// <summary>The player has read why a login was refused.</summary>
    public virtual void OnMsgOK_Fail_Login() { }

    /// <summary>Loads the account, then its tutorials and barred heroes, then leaves.</summary>
    public virtual void OnSuccessLogin(int result) =>
        UGameProtocol.instance.REQ_LoadUserInfo(OnRequestTutorialInfo, NetGlobalData.Suid);

    protected void OnRequestTutorialInfo() =>
        UGameProtocol.instance.REQ_TutorialList(_ =>
        {
            UISystemDialog.ShowDelayUI(false);
            UGameProtocol.instance.RequestUnitBlackList(_ => OnCompleteBaseSetting(), null);
        });

    protected virtual void OnCompleteBaseSetting()
    {
        AccountReports.LoggedIn();
        OnGotoLobbyScene();
    }

    public static void OnGotoLobbyScene()
    {
        var player = Player;
        player.LocalPushMgr.CancelLocalPush();
        if (player.currentTutorialID == 1)
            World.LoadAsync("Intro");
        else if (player.restoreScene != ESceneModeType.Scene_None)
            player.SetLoadingToNextScene(player.restoreScene, player.restoreSceneName ?? "");
        else
            player.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
    }

    public void OnFailServerConnect(int result)
    {
        var (text, quits) = refusals.GetValueOrDefault((ResultCode)(ushort)result, (EStrID.Error_LoginFail, false));
        UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notice, text, EStrID.Confirm, quits ? Device.Quit : OnMsgOK_Fail_Login);
        UISystemDialog.ShowDelayUI(false);
    }

    /// <summary>With the nickname that the device keeps, or else the typed one.</summary>
    protected void LogInByName(string typed)
    {
        var nick = UUserNickID.IsAlreadyUserNickID ? UUserNickID.ReadUserNickID() : typed.Trim();
        if (!UUserNickID.IsAlreadyUserNickID && !CheckNickName(nick))
            return;
        UISystemDialog.ShowDelayUI(true);
        AWebClientModule.instance!.OnRequestAuth4PC(
            _ => UGameProtocol.instance.REQ_Login(OnSuccessLogin, OnFailServerConnect, nick, new _HV_CHANNEL_INFO()),
            OnFailServerConnect,
            nick
        );
    }

    /// <summary>Says what is wrong with a nickname. True for a good one.</summary>
    static bool CheckNickName(string nick)
    {
        var check = UGameStatices.IsIncludeFilteringID(nick);
        if (check == ECheckSpecialCharType.None)
            return true;
        var text = check switch
        {
            ECheckSpecialCharType.EmptyString => EStrID.Str_NickName_Insert,
            ECheckSpecialCharType.NoticeStringLength => EStrID.Str_NickName_Invalid_Length,
            _ => EStrID.Str_InappropriateWords,
        };
        UISystemDialog.ShowPopupDialog_One(EStrID.Str_Notification, text, EStrID.Confirm);
        return false;
    }
}
