using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>At hand in every file of the client.</summary>
public static class Visits
{
    /// <summary>Visits another player's lobby.</summary>
    /// <param name="goBackScene">Where the way back leads; the own lobby without one.</param>
    public static void VisitLobby(
        long userNo,
        string? goBackScene = null,
        bool isAllStackRemove = false,
        Action? beforeLeaving = null
    ) =>
        UGameProtocol.instance.RequestVisitUserInfo(
            () =>
            {
                beforeLeaving?.Invoke();
                ResponseVisitSuccess(goBackScene, isAllStackRemove);
            },
            userNo
        );

    /// <summary>Leads to the lobby, which shows the player whose account has been loaded.</summary>
    public static void ResponseVisitSuccess(string? goBackScene, bool isAllStackRemove)
    {
        foreach (var popup in World.FindAll<UIBasePopupCtrl>())
            if (popup.IsActivePopup())
                popup.CloseWindow();
        Player.currentNetworkType = EUnitNetworkType.Friend;
        UIBaseCtrl
            .GetLobbyMenuData()
            .ChangeScene(
                ESceneModeType.Scene_Lobby,
                UGameStatices.CONST_LobbySceneName,
                goBackScene ?? UGameStatices.CONST_LobbySceneName,
                isAllStackRemove
            );
    }
}
