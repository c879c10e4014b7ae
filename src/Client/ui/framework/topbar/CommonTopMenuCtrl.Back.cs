using System.Collections;
using Kestrin.Client.Friends;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// The back button. It leads to the top of the back stack, and in the end to the lobby, unless a screen has taken it for steps of
/// its own.
/// </summary>
public sealed partial class CommonTopMenuCtrl
{
    /// <summary>Screens that end a visit in a friend's account.</summary>
    static readonly HashSet<SceneName> endsVisit =
    [
        SceneName.Buddy,
        SceneName.Guild,
        SceneName.WorldMap,
        SceneName.FestivalLobby,
        SceneName.PVPInterMission,
        SceneName.GoAndStopInterMission,
        SceneName.InfinityTowerInterMission,
    ];

    /// <summary>Screens that a running tutorial may end in.</summary>
    static readonly HashSet<SceneName> endsTutorial =
    [
        SceneName.WorldMap,
        SceneName.PVPInterMission,
        SceneName.InfinityTowerInterMission,
    ];

    /// <summary>What the button does for each who has taken it. The youngest is heard.</summary>
    readonly LinkedList<Action?> backActions = [];

    /// <summary>
    /// The owner takes the back button: a press does this, or nothing without an action. It is free again when the owner gives it
    /// back, is hidden or destroyed. Components of one object count as one owner.
    /// </summary>
    public void SetBackBtnEvent(Component owner, Action? pressed)
    {
        SetTopBarBackBtnEvent(owner);
        if (owner.Object.ActiveInHierarchy)
            owner.Transform.StartTask(Cor_ReturnTopMenuBackButtonEvent(pressed), nameof(Cor_ReturnTopMenuBackButtonEvent));
        else
            Log.Error($"{owner} is hidden and can't take the back button. Take it when it is shown, as in a screen's SetUp.");
    }

    /// <summary>The owner gives the back button back, to whoever had it before.</summary>
    public void SetTopBarBackBtnEvent(Component owner) => owner.Transform.StopTask(nameof(Cor_ReturnTopMenuBackButtonEvent));

    /// <summary>
    /// The world ends this task when it hides or destroys the owner. It runs on the owner's transform, since the owner may stop all
    /// tasks of its own while it is shown.
    /// </summary>
    IEnumerator Cor_ReturnTopMenuBackButtonEvent(Action? pressed)
    {
        var taken = backActions.AddLast(pressed);
        try
        {
            while (true)
                yield return null;
        }
        finally
        {
            backActions.Remove(taken);
        }
    }

    /// <summary>For the button and the back key. False while the button rests.</summary>
    public bool PressBack()
    {
        var pressed = backActions.Last is { } taken ? taken.Value : OnBtnBack;
        pressed?.Invoke();
        return pressed != null;
    }

    /// <summary>The usual way back.</summary>
    public void OnBtnBack()
    {
        GetUIBaseChildComponent<BuddyInfoCtrl>()?.CloseWindow();
        var player = Player;
        player.tutorialEndScene = null;
        var name = GetLobbyMenuData().GetGoBackScene();
        if (UGameStatices.IsLobbyScene(name))
            name = UGameStatices.CONST_LobbySceneName;
        if (!Enum.TryParse<SceneName>(name, out var scene) || scene == SceneName.None)
            return;
        if (scene == SceneName.Lobby)
            GoBackToLobby(player);
        else
            GoBackTo(scene, player);
    }

    void GoBackTo(SceneName scene, ULocalPlayer player)
    {
        var data = GetLobbyMenuData();
        data.ReturnFromLink();
        if (player.isTutorialRunning && endsTutorial.Contains(scene))
            player.tutorialEndScene = $"{scene}";
        if (endsVisit.Contains(scene))
            player.currentNetworkType = EUnitNetworkType.Player;
        if (scene == SceneName.WorldMap)
            data.infinityTowerView = INFINITY_TOWER_VIEW.Tower;
        if (scene == SceneName.HeroInfomation)
            data.CurrentEquipType = EEquipItemType.None;
        if (scene == SceneName.HeroSummon)
        {
            player.playerSceneData.summonHaveItemCount = 0;
            player.summonCinematicResult.Clear();
        }

        // The screen sets itself up at once, and may lead on to another one.
        data.DeleteSceneTopStack();
        data.DeleteTopMenuStack();
        var mode = CommonSceneManager.TransSceneName(scene);
        player.loadingToNextSceneMode = mode;
        player.loadingToNextSceneName = $"{scene}";
        ChangeSceneOnly(mode, $"{scene}");
        if (scene == SceneName.HeroSummon)
        {
            Engine.World.Find<Summon.SummonCinematicCtrl>()?.DestroyRoot();
            Engine.World.Find<Summon.SumminCenematicItemCtrl>()?.DestoryRoot();
        }
    }

    void GoBackToLobby(ULocalPlayer player)
    {
        var scenes = CommonSceneManager.Instance;
        if (player.isTutorialRunning)
            player.tutorialEndScene = UGameStatices.CONST_LobbySceneName;
        if (player.isTutorialRunning && scenes.GetSceneMainCtrl(SceneName.Lobby) is ILobbyScreen { gameSkilTableId: not 1 })
        {
            scenes.DestroyScene(SceneName.Lobby);
            scenes.DelayFade(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
        }
        else
        {
            ClearBackStacks(player);
            if (scenes.ActiveScene(SceneName.Lobby) != null)
            {
                player.loadingToNextSceneMode = ESceneModeType.Scene_Lobby;
                player.loadingToNextSceneName = UGameStatices.GetLobbySkinSenceName();
            }
            else
                ChangeSceneOnly(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
        }

        SetCameraShow(true);
        // From a friend's lobby the way leads on to where the visit began, which may be a page of the region raid.
        if (player.currentNetworkType == EUnitNetworkType.Friend)
            return;
        if (player.playerSceneData.adventureType == EAdventureType.RegionRaidMode)
        {
            player.playerSceneData.adventureType = EAdventureType.NormalMode;
            player.playerSceneData.stageRegionRaidButtonID = 0;
            GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;
        }
        GetLobbyMenuData().CurrentGuildDominionViewType = VIEW_TYPE.None;
    }

    /// <summary>Empties the back stacks. From the heroes of a friend the way leads to the friend's lobby first.</summary>
    static void ClearBackStacks(ULocalPlayer player)
    {
        var data = GetLobbyMenuData();
        var goesOn =
            player.currentNetworkType == EUnitNetworkType.Friend && player.loadingToNextSceneMode != ESceneModeType.Scene_Lobby;
        if (player.currentNetworkType == EUnitNetworkType.Player)
        {
            player.unitBookSelectedCountryID = 0;
            player.isUnitBookToInformation = false;
            data.SelectSummonEventID = 0;
            data.evaluteUnitData = null;
        }
        if (!goesOn)
            player.currentNetworkType = EUnitNetworkType.Player;
        data.DeleteSceneTopStack(!goesOn);
        data.DeleteTopMenuStack(!goesOn);
    }
}
