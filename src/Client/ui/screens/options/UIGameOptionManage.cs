using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GameOptions;

/// <summary>The window of the settings: a tab and a page for each kind. Every way out keeps what was chosen.</summary>
public sealed class UIGameOptionManage : UIBasePopupCtrl
{
    /// <summary>The kinds of settings, in the order of the tabs and of the pages.</summary>
    public enum EOptionType
    {
        GamePlayOption,
        Account,
        GameInform,
        Alaram,
        Localize,
        Max,
    }

    public SceneObject object_Root;
    public Button btn_Confirm;
    public Toggle[] toggle_OptionSelect;
    public OptionPage[] pages;

    /// <summary>In a battle only these tabs are there.</summary>
    public Toggle[] inGameToggle;

    EOptionType currentOptionType = EOptionType.Max;

    public void Init()
    {
        if (World.FindByTag(UGameStatices.CONST_TAG_GameController) != null)
            foreach (var tab in toggle_OptionSelect)
                tab.Object.SetActive(inGameToggle.Contains(tab));
        foreach (var page in pages)
            page.DeactiveWindow();
    }

    /// <summary>Opens the window on the page that the calling button has asked for.</summary>
    public void SetGameOptionWindow()
    {
        SetActivePopupID();
        var first = Player.gameOptionCategory == GAME_OPTION_CATEGORY.Account ? EOptionType.Account : EOptionType.GamePlayOption;
        foreach (var (type, tab) in toggle_OptionSelect.Index())
            tab.Value = type == (int)first;
        SettingToggleEvent();
        ChangeGameOptionType(first);
    }

    /// <summary>From now on the tabs change the page.</summary>
    public void SettingToggleEvent()
    {
        foreach (var (type, tab) in toggle_OptionSelect.Index())
            tab.Changed.Set(() =>
            {
                if (tab.Value && type != (int)currentOptionType)
                    ChangeGameOptionType((EOptionType)type);
            });
    }

    public void ChangeGameOptionType(EOptionType type)
    {
        currentOptionType = type;
        foreach (var page in pages)
            page.DeactiveWindow();
        pages[(int)type].ActiveWindow();
    }

    public override void CloseWindow() => OnConfirmBtn();

    public override void OnQuit() => KeepChoices();

    public void OnConfirmBtn()
    {
        Player.gameOptionCategory = GAME_OPTION_CATEGORY.None;
        var skin = UClientGameDataUtil.clientData.lobbySkinID;
        KeepChoices();
        SetReleasePoupID();
        if (skin != UClientGameDataUtil.clientData.lobbySkinID && GetUIBaseChildComponent<Lobby.HUDCtrl>() != null)
            ReloadLobby();
        World.Destroy(object_Root);
    }

    void KeepChoices()
    {
        foreach (var page in pages)
            page.CheckChangeOption();
        UClientGameDataUtil.SaveClientData();
    }

    /// <summary>The game begins anew in another language. What was chosen on the other pages holds then, too.</summary>
    public void RestartIn(Language language)
    {
        UClientGameDataUtil.clientData.gameLanguage = $"{language}";
        KeepChoices();
        AWebClientModule.instance?.GotoLogin();
    }

    void ReloadLobby()
    {
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        ChangeScene(
            ESceneModeType.Scene_Lobby,
            UGameStatices.CONST_LobbySceneName,
            UGameStatices.CONST_LobbySceneName,
            isAllStackRemove: true
        );
    }
}
