using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GameOptions;

/// <summary>
/// The settings, over any screen or battle. Every way out keeps what was chosen. The kinds of settings are pages, opened by the tabs in
/// the same order.
/// </summary>
public sealed class GameOptionCtrl : UIBasePopupCtrl
{
    public SceneObject object_Root;
    public Button btn_Confirm;
    public Toggle[] toggle_OptionSelect;
    public OptionPage[] pages;

    /// <summary>The page that the account's button opens.</summary>
    public OptionPage accountOption;

    /// <summary>In a battle only these tabs are there.</summary>
    public Toggle[] inGameToggle;

    public override void OnCreated()
    {
        SetActivePopupID();
        if (World.FindByTag(UGameStatices.CONST_TAG_GameController) != null)
            foreach (var tab in toggle_OptionSelect)
                tab.Object.SetActive(inGameToggle.Contains(tab));
        var first = Player.gameOptionCategory == GAME_OPTION_CATEGORY.Account ? Array.IndexOf(pages, accountOption) : 0;
        for (var i = 0; i < toggle_OptionSelect.Length; i++)
        {
            var tab = toggle_OptionSelect[i];
            var page = pages[i];
            tab.Value = i == first;
            tab.Changed.Set(() => page.Object.SetActive(tab.Value));
            page.Object.SetActive(i == first);
        }
    }

    public override void CloseWindow()
    {
        Player.gameOptionCategory = GAME_OPTION_CATEGORY.None;
        var skin = UClientGameDataUtil.clientData.lobbySkinID;
        foreach (var page in pages)
            page.CheckChangeOption();
        UClientGameDataUtil.SaveClientData();
        SetReleasePoupID();
        if (skin != UClientGameDataUtil.clientData.lobbySkinID && GetUIBaseChildComponent<Lobby.HUDCtrl>() != null)
            ReloadLobby();
        World.Destroy(object_Root);
    }

    void ReloadLobby()
    {
        Player.isLoadedLobbyUnit = false;
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
        ChangeScene(
            ESceneModeType.Scene_Lobby,
            UGameStatices.CONST_LobbySceneName,
            UGameStatices.CONST_LobbySceneName,
            isAllStackRemove: true
        );
    }
}

/// <summary>A kind of settings. Its object is on while the page is shown.</summary>
public abstract class OptionPage : UIBaseCtrl
{
    protected static FClientSaveData Settings => UClientGameDataUtil.clientData;

    /// <summary>The player is done: takes over what wasn't taken at once, also when the page was never shown.</summary>
    public virtual void CheckChangeOption() { }

    /// <summary>Shows which one of several is chosen; a choice by the player is handed on.</summary>
    protected static void Bind<T>(Toggle[] choices, T[] values, T now, Action<T> choose)
    {
        for (var i = 0; i < choices.Length; i++)
        {
            var choice = choices[i];
            var value = values[i];
            choice.Value = Equals(value, now);
            choice.Changed.Set(() =>
            {
                if (choice.Value)
                    choose(value);
            });
        }
    }
}
