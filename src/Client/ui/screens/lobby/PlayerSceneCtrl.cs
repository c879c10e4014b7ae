using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The player's own lobby: the team on deck, the ship's arrival, what is new on the server, and then the messages that wait.
/// </summary>
public sealed class PlayerSceneCtrl : LobbySceneCtrl
{
    /// <summary>The team stands and the bars are in; until the lobby is hidden.</summary>
    bool isFirstEnd;

    public override void OnDisabled()
    {
        isFirstEnd = false;
        // The top bar must slide in also when the player leaves during the ship's arrival.
        TopBar?.StartUIAnimation();
    }

    protected override IEnumerator SetUp()
    {
        UISystemDialog.ShowDelayUI(true);
        Lobby.SwapLobby(MainCtrl.LOBBY_TYPE.Player);
        Lobby.SetHeroSpawnPoints();
        Lobby.SetPlayerHeroList();
        Lobby.SetIntroHeroSpawnPoints();
        Lobby.SetIntroHeroList();
        Player.isInfiniTowerEnterTutorial = false;
        yield return BringSharedScenes();
        TopBar?.ChangeTopMenu(ECommonTopMenuType.Account, true);
        if (!isFirstEnd)
            TopBar?.SetPosition();
        var greets = UGameStatices.isLauncherEnter && UGameStatices.IsUseDefaultLobbySkin();
        if (!Player.isLoadedLobbyUnit)
        {
            isFirstEnd = false;
            yield return Lobby.LoadHero();
        }
        if (greets)
        {
            isFirstEnd = false;
            yield return Lobby.LoadIntroHero();
        }
        if (Player.isTutorialRunning || Player.isFirstTutorialRun)
            UGameStatices.isLauncherEnter = greets = false;
        // While the ship comes in, the player may cut that short.
        UISystemDialog.ShowDelayUI(false);
        Unmask();
        if (isFirstEnd)
            Lobby.Uncover();
        else
        {
            TopBar?.SetPosition();
            yield return Lobby.PlayCinema(greets, Player.bLobbyCinematicSwipeA);
            TopBar?.StartUIAnimation();
            Get<HUDCtrl>()!.StartUIAnimation();
        }

        var check = Get<ServerCheckCtrl>()!;
        check.StartServerCheck();
        yield return Wait.Until(() => check.IsDone);
        yield return Festival.Puzzle.KeptResult.Send();
        if (UGameStatices.isLauncherEnter)
            yield return Get<LobbyRemainTransaction>()!.RequestStoreInfo();
        isFirstEnd = true;
        // The question whether to leave the game lies above all windows, so nothing may open below it.
        yield return Wait.Until(() => UISystemDialog.instance?.gameExitPopupCtrl.IsActivePopup() != true);
        TutorialCheck();
        TopBar?.systemMessageManager.CheckMessageLobbyScene();
        RestartTask(nameof(KeepUpWithDays));
    }

    /// <summary>Each day brings boosts of its own, and presents for those on board.</summary>
    IEnumerator KeepUpWithDays()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            Get<ServerCheckCtrl>()!.StartServerCheck();
        }
    }
}
