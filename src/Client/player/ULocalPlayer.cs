using Kestrin.Client.Battle;
using Kestrin.Client.GameOptions;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// The player: the own account with everything that belongs to it, other accounts that are looked at, and what screens remember
/// for each other. Lives as long as the game and is stored nowhere; the server's records fill it.
/// </summary>
public sealed partial class ULocalPlayer : Singleton<ULocalPlayer>
{
    const string StartScene = "Logo";

    public readonly UNetworkPlayerData netPlayerData = new();
    public readonly UPlayerSceneData playerSceneData = new();
    public readonly UAchieveManager achieveManager = new();
    public readonly UPlayerGuildDominionData playerGuildDominionData = new();
    public readonly UPlayerSystemData playSystemData = new();
    public readonly UGamePlay_BattleLog gameplayBattleLog = new();
    public readonly FSummonCinemaResult summonCinematicResult = new();
    public readonly LocalPushManager LocalPushMgr = new();

    /// <summary>Empty until the account is loaded. Each time that is done there is a new one.</summary>
    public UPlayerRsourceWallet playerWallet { get; private set; } = new();

    /// <summary>The server region, as requests name it.</summary>
    public string Region = "Korea";

    /// <summary>The launcher has sent the player to the market for a new version; back again, the game begins anew.</summary>
    public bool isReturnMarket;

    /// <summary>The picture behind the loading pages; there may be none.</summary>
    public Picture? loadingTexture;

    /// <summary>The program with its installed patch. Every request carries it.</summary>
    public static FVersion GlobalAppVersion
    {
        get;
        set
        {
            field = value;
            // From the first part that is no number on, requests keep the version they had.
            _ =
                Set(value.vMajor, ref DEFINE_COMMON.VersionMajor)
                && Set(value.vAppBuild, ref DEFINE_COMMON.VersionBuild)
                && Set(value.vPatchBuild, ref DEFINE_COMMON.VersionPatch);

            static bool Set(string text, ref short number)
            {
                if (!short.TryParse(text, out var part))
                    return false;
                number = part;
                return true;
            }
        }
    } = new();

    /// <summary>The game begins anew at the login.</summary>
    public static void Reset() => ReinstanceSingleton();

    /// <summary>The game's one audio listener stays on the player object over all scenes.</summary>
    public override void OnCreated() => Object.Add<AudioListener>();

    /// <summary>Makes the network's modules that are missing. They live as long as the player object.</summary>
    /// <param name="inServerAdress">Host, with its port if it is not the usual one.</param>
    public void CreateNetwork(string inServerAdress)
    {
        if (AWebClientModule.instance == null)
            new SceneObject("_Instance_WebClientModule", Object).Add<AWebClientModule>().Initialize(inServerAdress);
        if (AChattingModule.instance == null)
            new SceneObject("_Instance_ChatingClientModule", Object).Add<AChattingModule>();
        if (AGuildDominionModule.instance == null)
            new SceneObject("_Instance_GuildDominionClientModule", Object).Add<AGuildDominionModule>();
    }

    public Picture? GetLoadingTexture(int index)
    {
        if (Resources.Load<Picture>($"CommonRes/UI/gameloading/loading_img_{index}") is not { } picture)
            return null;
        return loadingTexture = picture;
    }

    public Picture? GetLastLoadingTexture() => loadingTexture.Alive() ?? GetLoadingTexture(1);

    public override void OnFocus(bool focused)
    {
        if (focused)
            OnFocusGained();
        else if (LocalPushManager.IsWanted && IsLobbyReached)
            LocalPushMgr.RegistLocalPush();
    }

    void OnFocusGained()
    {
        if (isReturnMarket)
        {
            Log.Info("return to market.");
            isReturnMarket = false;
            UISystemDialog.Withdraw();
            World.Load(StartScene);
            return;
        }
        DisableSystemUI.DisableNavUI();
        if (LocalPushManager.IsWanted)
            LocalPushMgr.CancelLocalPush();
        UnlinkSignedOutChannel();
        if (MayCheckClock)
            UGameProtocol.instance.RequestServerTime(null, null);
    }

    static bool MayCheckClock => AWebClientModule.instance != null && IsLobbyReached && !IsStageClearShown;

    /// <summary>The sequence after a won stage waits for answers of its own and is not to be disturbed.</summary>
    static bool IsStageClearShown =>
        UGameplayInfo.instance?.gameplayHUD
            is UGameplayHUD_Adventrue { StageClearCtrl.State: not UIStageClearCtrl.EStageClearState.EState_Inactive };

    /// <summary>The player may have signed out of the game services elsewhere, while the account options show them as linked.</summary>
    void UnlinkSignedOutChannel()
    {
        if (World.Find<Lobby.MainCtrl>() == null || World.Find<UIAccountOption>() == null)
            return;
        var publisher = HVSDKController.Instance;
        if (publisher.IsLinkedChannel(HalvornChannelType.GooglePlus) && !publisher.IsAuthenticated)
            publisher.DisconnectFromChannel(HalvornChannelType.GooglePlus, ChangeAccountOptionWindow);
    }

    public void ChangeAccountOptionWindow(bool _result) => HVSDKController.RedrawAccountOptions();

    /// <summary>In this run of the game; the launcher and the lobby leave a note each.</summary>
    static bool IsLobbyReached => Preferences.GetText(nameof(RESET_NOW_TIME_TYPE.Valid)) == nameof(RESET_NOW_TIME_TYPE.Yes);

    public override void OnQuit() => AccountReports.LoggedOut();
}
