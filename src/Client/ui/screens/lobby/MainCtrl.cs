using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The lobby screen. Each time it is shown, <see cref="PlayerSceneCtrl"/> sets it up for the player's own team, or <see
/// cref="BuddySceneCtrl"/> for a friend's.
/// </summary>
public sealed partial class MainCtrl : UIBaseCtrl, ILobbyScreen
{
    public enum LOBBY_TYPE
    {
        Player,
        Buddy,
    }

    /// <summary>The skin's row.</summary>
    public int gameSkilTableId = 1;

    /// <summary>What is shown of the own lobby only, and of a friend's only.</summary>
    public SceneObject?[] lobbyRoot;

    /// <summary>Stands above everything until the deck is ready: at the start of the game, and at any other time.</summary>
    public TextureWidget fullScreenImg;
    public SceneObject fullScreen;

    /// <summary>The loading picture that covers the lobby at the start of the game.</summary>
    const int WelcomePicture = 100;

    bool isSetUp;

    int ILobbyScreen.gameSkilTableId => gameSkilTableId;

    public override void OnCreated()
    {
        sceneMainRoot ??= Object.Root;
        World.KeepOverLoads(sceneMainRoot);
        foreach (var o in dependenceObjects)
            if (o.Lives())
                World.KeepOverLoads(o);
        var screens = CommonSceneManager.Instance;
        var old = screens.GetSceneMainCtrl(SceneName.Lobby);
        var isHidden = old != null && !old.IsActiveScene();
        // Its scene file was saved while the game runs: this lobby takes the old one's place, also when another screen is shown.
        if (old != null)
            screens.DestroyScene(SceneName.Lobby);
        screens.RegisterMainCtrl(SceneName.Lobby, this);
        if (isHidden)
            Hide();
    }

    public override void OnStarted()
    {
        Player.lobbyLightmapData = sceneMainRoot?.Below<Atmosphere>();
        UGameStatices.UiCameraMulitTouch(false);
        HVSDKController.Instance.IsNewUser = false;
        Cover();
        SetUp();
    }

    public override void OnDestroyed()
    {
        // The player's data outlives the lobby, and would keep all of it in memory for its light.
        if (Player?.lobbyLightmapData?.Object.Root == Object.Root)
            Player?.lobbyLightmapData = null;
        base.OnDestroyed();
    }

    public override void Active()
    {
        base.Active();
        // A lobby that has just been loaded sets itself up.
        if (isSetUp)
            SetUp();
    }

    void SetUp()
    {
        isSetUp = true;
        if (Player.currentNetworkType == EUnitNetworkType.Friend)
        {
            Player.visitBuddyLobby = true;
            Get<BuddySceneCtrl>()!.Begin();
        }
        else
        {
            // A visit that is left while it still loads would put the other player's heroes among the own ones.
            Get<BuddySceneCtrl>()!.StopAllTasks();
            Player.visitBuddyLobby = false;
            GetLobbyMenuData().ForgetPages();
            Get<PlayerSceneCtrl>()!.Begin();
        }
        Get<HUDCtrl>()!.Init();
        Get<HUDAlarmCtrl>()!.Init();
        LightmapDataReconnect();
    }

    void Cover()
    {
        if (UGameStatices.isLauncherEnter)
        {
            fullScreenImg.Picture = Player.GetLoadingTexture(WelcomePicture);
            fullScreenImg.Object.SetActive(true);
        }
        else
            fullScreen.SetActive(true);
    }

    public void Uncover()
    {
        fullScreenImg.Object.SetActive(false);
        fullScreen.SetActive(false);
    }

    public void SwapLobby(LOBBY_TYPE inType)
    {
        for (var i = 0; i < lobbyRoot.Length; i++)
            lobbyRoot[i].Alive()?.SetActive(i == (int)inType);
    }
}
