using System.Collections;
using Kestrin.Client.Chat;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Sets the lobby up for a visit, with the friend's team. It sends no requests and shows no messages.</summary>
public sealed class BuddySceneCtrl : LobbySceneCtrl
{
    protected override IEnumerator SetUp()
    {
        UISystemDialog.ShowDelayUI(true);
        // A visit may begin in the chat.
        if (UIChattingManager.instance is { IsOpen: true } chat)
            chat.CloseAtOnce();
        Lobby.SwapLobby(MainCtrl.LOBBY_TYPE.Buddy);
        Lobby.SetHeroSpawnPoints();
        Lobby.SetFriendHeroList();
        if (Player.isVisitFriendFromPVPScene)
        {
            // From the end of a versus battle: the way back leads to the versus lobby, also before the heroes have come.
            Player.isVisitFriendFromPVPScene = false;
            GetLobbyMenuData().AddSceneStack($"{SceneName.Lobby}");
            GetLobbyMenuData().AddSceneStack($"{SceneName.PVPInterMission}");
        }
        try
        {
            yield return BringSharedScenes();
            TopBar?.ChangeTopMenu(ECommonTopMenuType.BuddyVisit, true);
            yield return Lobby.LoadFriendHero();
        }
        finally
        {
            // Also when the player leaves before the heroes have come: not every screen asks the server, which would end it.
            UISystemDialog.ShowDelayUI(false);
        }
        Unmask();
        yield return Lobby.PlayCinema(isIntro: false, swipeA: true);
    }
}
