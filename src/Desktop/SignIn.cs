using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin;

/// <summary>Signs in by name without the title's screens, so that <c>--scene</c> can begin with any screen of the menus.</summary>
static class SignIn
{
    /// <param name="tutorial">Is made the current one before the scene begins; a single one waits for its moment.</param>
    public static void Run(string name, string scene, int? tutorial = null) => Run(name, () => Show(scene), tutorial);

    /// <param name="begin">Is called when the account has been loaded.</param>
    public static void Run(string name, Action begin, int? tutorial = null)
    {
        SettingConfigScript.UseOwnConfig();
        UClientGameDataUtil.LoadClientData();
        UStartPackage_Launcher.InitGameSystemSetting();
        GlobalFontManager.ChooseFirstLanguage(Language.English);
        ULanguageSetting.SetLanguage(UClientGameDataUtil.clientData.gameLanguage);
        if (!UGameTableManager.Instance.LoadFullCSV())
            throw new InvalidOperationException("The tables can't be read.");
        ULocalPlayer.Instance.CreateNetwork(GameServers.Gate);
        AccountEntry.Enter(name, () => Begin(begin, tutorial), Refused);
    }

    /// <summary>Stores the language that the next sign-in loads.</summary>
    public static void ChooseLanguage(string language)
    {
        UClientGameDataUtil.LoadClientData();
        UClientGameDataUtil.clientData.gameLanguage = language;
        UClientGameDataUtil.SaveClientData();
    }

    static void Begin(Action begin, int? tutorial)
    {
        if (tutorial is { } id)
            MakeCurrent(id);
        begin();
    }

    /// <summary>As after the title: with all the screens that a player goes to from the lobby.</summary>
    public static void EnterLobby() =>
        ULocalPlayer.Instance.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, $"{SceneName.Lobby}");

    /// <summary>Screens of the menus wait, hidden, until they are shown; anything else is just a scene.</summary>
    public static void Show(string scene)
    {
        if (Enum.TryParse<SceneName>(scene, ignoreCase: true, out var screen) && screen != SceneName.None)
            CommonSceneManager.Instance.DelayFade(CommonSceneManager.TransSceneName(screen), $"{screen}");
        else
            World.Load(scene);
    }

    static void MakeCurrent(int tutorial)
    {
        if (UGameTableManager.Instance.GetTutorialConditionTable(tutorial) is not { } row)
        {
            Log.Error($"There is no tutorial {tutorial}");
            return;
        }
        var player = ULocalPlayer.Instance;
        player.isTutorialStepKeyOn = true;
        if (row.tutorial_start_scene == (int)UGameDefine.TUTORIAL_TYPE.TUTORIAL_TYPE_CONDITION)
        {
            player.remainTutorialConditionTypeList.Add(row.id);
            return;
        }
        player.currentTutorialID = row.id;
        player.currentTutorialFlowID = row.tutorial_flow;
        // All others count as done.
        for (var next = row; next != null && player.remainTutorialList.Add(next.id); )
            next = UGameTableManager.Instance.GetTutorialConditionTable(next.tutorial_next_id);
    }

    static void Refused(int code) => Log.Error($"The sign-in was refused: {(ResultCode)code}");
}
