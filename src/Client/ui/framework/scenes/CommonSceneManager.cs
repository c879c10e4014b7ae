using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Knows the menu screens. Each is loaded once and stays, hidden, while others are shown.</summary>
public sealed class CommonSceneManager : Singleton<CommonSceneManager>, IEndsWithSession
{
    readonly Dictionary<SceneName, UIBaseCtrl> sceneMainCtrlDic = [];

    /// <summary>A screen is still being loaded, or its button plays a clip first. It will be shown whatever the player does meanwhile.</summary>
    public bool IsScreenOnItsWay { get; set; }

    /// <summary>Screens that the loading page may show when a scene of their name is wanted.</summary>
    static readonly HashSet<SceneName> afterLoading =
    [
        SceneName.PVPInterMission,
        SceneName.Buddy,
        SceneName.Guild,
        SceneName.WorldMap,
        SceneName.InfinityTowerInterMission,
        SceneName.HeroManagement1,
        SceneName.HeroBook,
        SceneName.HeroBookInfomation,
        SceneName.GoAndStopInterMission,
        SceneName.HeroSummon,
        SceneName.GuildRaidIntermission,
        SceneName.FestivalLobby,
        SceneName.HeroInfomation,
        SceneName.GuildDominionField,
    ];

    public static SceneName TransSceneName(ESceneModeType _type) => SceneModes.Of(_type);

    public static ESceneModeType TransSceneName(SceneName _type) => SceneModes.Of(_type);

    /// <summary>The screen whose scene is called so; each skin's scene is the lobby.</summary>
    public static SceneName ScreenOf(string scene) =>
        UGameStatices.IsLobbyScene(scene) ? SceneName.Lobby
        : Enum.TryParse<SceneName>(scene, out var name) ? name
        : SceneName.None;

    /// <summary>Loads all screens that are missing, one after the other. The lobby comes by itself.</summary>
    public IEnumerator Load()
    {
        for (var name = SceneName.Guild; name < SceneName.None; name++)
            if (name != SceneName.Lobby && GetSceneMainCtrl(name) == null)
                yield return UResourceDelegator.LoadSceneAdditiveLevelCoroutine($"{name}");
    }

    /// <summary>Registers a screen; the first registration of a name wins.</summary>
    public void RegisterMainCtrl(SceneName _sceneName, UIBaseCtrl _ctrl)
    {
        if (GetSceneMainCtrl(_sceneName) == null)
            sceneMainCtrlDic[_sceneName] = _ctrl;
    }

    public UIBaseCtrl? GetSceneMainCtrl(SceneName _name) => sceneMainCtrlDic.GetValueOrDefault(_name).Alive();

    public SceneName CurrentActiveScene()
    {
        foreach (var (name, ctrl) in sceneMainCtrlDic)
            if (ctrl.Lives() && ctrl.IsActiveScene())
                return name;
        return SceneName.None;
    }

    /// <summary>Shows this screen and hides all others, also when there is none of this name.</summary>
    public UIBaseCtrl? ActiveScene(SceneName _sceneName)
    {
        HideScenes(except: _sceneName);
        var shown = GetSceneMainCtrl(_sceneName);
        shown?.Active();
        return shown;
    }

    /// <summary>The screen will be shown in a moment: its background is decoded meanwhile.</summary>
    public void Expect(SceneName _sceneName)
    {
        foreach (var widget in GetSceneMainCtrl(_sceneName)?.Object.Root.AllBelow<TextureWidget>(inactive: true) ?? [])
            if (widget.Picture is { IsBackground: true })
                widget.Expect();
    }

    public void HideScenes(SceneName except = SceneName.None)
    {
        foreach (var (name, ctrl) in sceneMainCtrlDic)
            if (name != except)
                ctrl.Alive()?.Hide();
    }

    /// <summary>False when the loading page has to load the scene.</summary>
    public bool ActiveFromLoadingScene(string _sceneName)
    {
        var name = ScreenOf(_sceneName);
        if (name != SceneName.Lobby && !afterLoading.Contains(name) || GetSceneMainCtrl(name) is not { } screen)
            return false;
        if (name == SceneName.Lobby && Player.isTutorialRunning && screen is ILobbyScreen { gameSkilTableId: not 1 })
        {
            // Tutorials point at widgets of the default lobby.
            DestroyScene(SceneName.Lobby);
            return false;
        }
        ActiveScene(name);
        return true;
    }

    public void DestroyScene(SceneName _name)
    {
        GetSceneMainCtrl(_name)?.DestorySceneAndDependence();
        sceneMainCtrlDic.Remove(_name);
    }

    public void EndSession() => DestoryAllScene();

    /// <summary>Before a battle, which keeps the world map, and at the logout.</summary>
    public void DestoryAllScene(params SceneName[] _exceptionSceneName)
    {
        foreach (var name in sceneMainCtrlDic.Keys.ToArray())
            if (!IsDestroyExceptionScene(name, _exceptionSceneName))
                DestroyScene(name);
        Resources.ReleaseUnused();
    }

    public static bool IsDestroyExceptionScene(SceneName _sceneName, SceneName[] _exceptionSceneName) =>
        _exceptionSceneName.Contains(_sceneName);

    /// <summary>Covers the screen, loads the scene and shows it.</summary>
    public void DelayFade(ESceneModeType inSceneModeType, string inSceneName, MASK_TYPE inMaskType = MASK_TYPE.Black)
    {
        var before = CurrentActiveScene();
        HideScenes();
        StartTask(nameof(DelayFadeIn), inSceneModeType, inSceneName, inMaskType, before);
    }

    IEnumerator DelayFadeIn(ESceneModeType inSceneModeType, string inSceneName, MASK_TYPE inMaskType, SceneName before)
    {
        ScreenMaskCtrl? mask =
            inMaskType == MASK_TYPE.Black ? UISystemDialog.instance?.blackMaskCtrl : UISystemDialog.instance?.whiteMaskCtrl;
        var left = World.Active;
        IsScreenOnItsWay = true;
        try
        {
            if (mask.Lives())
                yield return mask.StartFadeIn();
            yield return Player.CorSceneChangeAync(inSceneModeType, inSceneName);
        }
        finally
        {
            IsScreenOnItsWay = false;
        }
        if (World.Active == left)
        {
            // The scene could not be loaded; the log says why.
            mask.Alive()?.StartFadeOut();
            // After a battle there is no screen to stay on.
            if (before == SceneName.None && inSceneModeType != ESceneModeType.Scene_Lobby)
                DelayFade(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
            else
                StayOn(before);
            UISystemDialog.ShowPopupDialog_ErrorCode((int)UStringDefine.EStrID.Str_Instability_Communication);
        }
        // The lobby shows itself.
        else if (inSceneModeType != ESceneModeType.Scene_Lobby)
            ActiveScene(ScreenOf(inSceneName));
    }

    /// <summary>Takes back what was noted for a screen that doesn't come.</summary>
    void StayOn(SceneName screen)
    {
        Player.loadingToNextSceneMode = TransSceneName(screen);
        Player.loadingToNextSceneName = $"{screen}";
        UIBaseCtrl.GetLobbyMenuData().ArriveAt($"{screen}");
        ActiveScene(screen);
    }
}

/// <summary>The lobby's screen; every skin has a scene of its own.</summary>
public interface ILobbyScreen
{
    /// <summary>The skin's row.</summary>
    int gameSkilTableId { get; }
}
