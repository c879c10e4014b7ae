using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Lets the player in by a nickname: the one typed here, or the one that the device keeps.</summary>
public sealed class UQuorvin_Login : LoginController
{
    public TextInput loginInput;
    public Button enterButton;

    /// <summary>What belongs to typing a name.</summary>
    public SceneObject nickNameRoot;

    public Label versionLabel;

    /// <summary>Sent by the scene's bootstrap. The launcher has done most of this, unless the game began here.</summary>
    public void PostAwake()
    {
        enterButton.Clicked.Set(OnClickLogin);
        enterButton.Object.SetActive(false);
        nickNameRoot.SetActive(false);
        UGameStatices.isLauncherEnter = true;
        Tables.LoadFullCSV();
        Player.CreateNetwork(GameServers.Of(SettingConfigScript.ActiveSetting));
        Player.currentSceneMode = ESceneModeType.Scene_Launcher;
    }

    public override void OnStarted()
    {
        // With the patch that is installed by now: a strict server turns others away.
        var version = FVersion.Parse(Device.Version);
        if (SettingConfigScript.KestrinConfig is { } config)
            version = version with { vPatchBuild = FVersion.Parse(config.gameVersion).vPatchBuild };
        ULocalPlayer.GlobalAppVersion = version;
        versionLabel.Text = $"Ver.{version}";
        AWebClientModule.instance!.ConnectServerHandShake(OnSuccess_ServerHandShaked, OnFail_ServerHandShaked);
    }

    void OnSuccess_ServerHandShaked(ResultCode code, HandShakeRes response)
    {
        if (DEFINE_COMMON.VersionBuild < response.VersionBuild)
            UISystemDialog.AppString_PopupDialog_One(EStrID.Str_Notification, EStrID.Str_RecommendAppUpdate, EStrID.Confirm);
        nickNameRoot.SetActive(!UUserNickID.IsAlreadyUserNickID);
        enterButton.Object.SetActive(true);
    }

    static void OnFail_ServerHandShaked(ResultCode code, HandShakeRes response) =>
        UISystemDialog.AppString_PopupDialog_One(EStrID.Str_Notification, $"{code}", EStrID.Confirm);

    public void OnClickLogin() => LogInByName(loginInput.Value);

    /// <summary>The top bar, which answers the back key in the menus, isn't there yet.</summary>
    public override void OnFrame()
    {
        if (Input.Down(Key.Escape))
            GetActivePopup()?.CloseWindow();
    }
}
