using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Lets the player in by a nickname: the one typed here, or the one that the device keeps.</summary>
public sealed class UQuorvin_Login : LoginController
{
    /// <summary>In the preferences: the name that logged in last. Unlike a kept nickname it is only offered.</summary>
    const string LastNameKey = "LastNickName";

    /// <summary>In the preferences: the new name that was last asked for. Whether the server has given it may be unknown.</summary>
    const string AskedNameKey = "AskedNickName";

    public TextInput loginInput;
    public Button enterButton;

    /// <summary>What belongs to typing a name.</summary>
    public SceneObject nickNameRoot;

    public Label versionLabel;

    string sentName = "";

    /// <summary>Sent by the scene's bootstrap. The launcher has done most of this, unless the game began here.</summary>
    public void PostAwake()
    {
        Log.Info("Can't Play AssetBundle Mode in LocalLogin Scene");
        enterButton.Object.SetActive(false);
        loginInput.Submitted.Set(OnClickLogin);
        nickNameRoot.SetActive(false);
        Tables.LoadFullCSV();
        Tables.UpdateRegionData(UGameStatices.GetRegion());
        SettingConfigScript.UseOwnConfig();
        Player.CreateNetwork(GameServers.Of(SettingConfigScript.ActiveSetting));
        Player.currentSceneMode = ESceneModeType.Scene_Launcher;
        DisableSystemUI.DisableNavUI();
    }

    public override void OnStarted() => CorDownloadLoadingImg();

    /// <summary>Records the version and begins the handshake.</summary>
    void CorDownloadLoadingImg()
    {
        // With the patch that is installed by now: a strict server turns others away.
        ULocalPlayer.GlobalAppVersion = PatchFiles.VersionWith(SettingConfigScript.KestrinConfig);
        versionLabel.Text = $"Ver.{ULocalPlayer.GlobalAppVersion}";
        AWebClientModule.instance!.ConnectServerHandShake(OnSuccess_ServerHandShaked, OnFail_ServerHandShaked);
    }

    void OnSuccess_ServerHandShaked(ResultCode code, HandShakeRes response)
    {
        if (!ULauncherCtrl.HasRecommendedUpdate && DEFINE_COMMON.VersionBuild < response.VersionBuild)
            UISystemDialog.ShowPopupDialog_TwoEX(
                LauncherText(EStrID.Str_Notification),
                LauncherText(EStrID.Str_RecommendAppUpdate),
                LauncherText(EStrID.Confirm),
                LauncherText(EStrID.Cancel)
            );
        var last = Preferences.GetText(LastNameKey);
        var asked = Preferences.GetText(AskedNameKey);
        if (asked == "" || last == "" || asked == last)
            OfferLogin();
        else
            AWebClientModule.instance!.AskForAccount(last, isKnown => SettleName(last, isKnown ? last : asked));
    }

    /// <summary>The game ended, or the line dropped, before the answer to a change of names had come.</summary>
    void SettleName(string last, string now)
    {
        OnRenamed(last, now);
        Preferences.Delete(AskedNameKey);
        Preferences.Save();
        OfferLogin();
    }

    void OfferLogin()
    {
        enterButton.Object.SetActive(true);
        if (UUserNickID.IsAlreadyUserNickID)
            return;
        nickNameRoot.SetActive(true);
        loginInput.Value = Preferences.GetText(LastNameKey);
        loginInput.Focus();
        loginInput.SelectAll();
    }

    /// <summary>There is no way in from here, so the start is tried anew: a new patch may just have come.</summary>
    static void OnFail_ServerHandShaked(ResultCode code, HandShakeRes? response)
    {
        if (response != null)
        {
            UISystemDialog.AppString_PopupDialog_One(
                EStrID.Str_Notification,
                AWebClientModule.Explain(code),
                EStrID.Confirm,
                ULauncherCtrl.ReturnToLogo
            );
            return;
        }
        UISystemDialog.ShowPopupDialog_One("알림", "서버와 정보가 틀립니다.", "확인", AppQuit);
        UISystemDialog.ShowDelayUI(false);
    }

    /// <summary>The name is all there is to type here, so it takes the keys back after a click elsewhere or on a dialog.</summary>
    public override void OnLate()
    {
        if (nickNameRoot.ActiveInHierarchy)
            loginInput.Focus();
    }

    /// <summary>Once the player is on the way in, the question would lie over what comes next.</summary>
    protected override void OnBackKey()
    {
        if (!UISystemDialog.IsWaitIndicatorShown && World.LoadsPending == 0)
            Ask(EStrID.Str_QuitGame, AppQuit);
    }

    public void OnClickLogin()
    {
        sentName = loginInput.Value.Trim();
        LogInByName(sentName, OnSuccessLogin, OnFailServerConnect);
    }

    public override void OnSuccessLogin(int result)
    {
        var last = Preferences.GetText(LastNameKey);
        if (last != "" && sentName != "" && !last.Equals(sentName, StringComparison.OrdinalIgnoreCase))
            UClientGameDataUtil.ChangePlayer(last, sentName);
        Preferences.SetText(LastNameKey, sentName);
        Preferences.Save();
        base.OnSuccessLogin(result);
    }

    /// <summary>The server is about to be asked for a new name. Written at once, in case its answer is never heard.</summary>
    public static void OnRenaming(string now)
    {
        Preferences.SetText(AskedNameKey, now);
        Preferences.Flush();
    }

    /// <summary>The account bears another name from now on. A login by the old one would begin a new account.</summary>
    public static void OnRenamed(string before, string now)
    {
        if (!Preferences.GetText(LastNameKey).Equals(before, StringComparison.OrdinalIgnoreCase))
            return;
        Preferences.SetText(LastNameKey, now);
        Preferences.Save();
    }
}
