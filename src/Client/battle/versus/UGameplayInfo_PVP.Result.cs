/*
 * Takes a versus battle from its end to whatever the player does next. When the camera is done the
 * outcome is noted; a friendly match shows its panel at once, while others report to the server
 * first and show the panel with its answer. From there a retry asks the server for a new match and
 * goes on to the preview, and the remaining methods lead to the lobby, the versus menu or the
 * opponent's place. Failures on the way switch off the automatic play, so that it doesn't go on by
 * itself.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The report of a versus battle, the next match, and the ways out.</summary>
public partial class UGameplayInfo_PVP
{
    /// <summary>Known when the camera stands before the winners.</summary>
    public bool isLocalplayerVictory { get; protected set; }

    protected override void PlayResultMusic()
    {
        // No music is played without the music module or when the ID for this outcome is 0 or
        // less.
        if (
            ABGMModuleComponent.instance is { } music
            && (HasPlayerWon ? music.pvp_VictoryBGM_ID : music.pvp_DefeatBGM_ID) is > 0 and var id
        )
            music.OnPlayBGM(id, isLoop: false, isImmedPlay: true);
    }

    // --- the report ---

    public override void OnFinished_MatchOverCamAnim()
    {
        base.OnFinished_MatchOverCamAnim();
        // Must be set before the branches, because the panel, the request and the handler of its
        // answer all read it.
        isLocalplayerVictory = HasPlayerWon;
        if (IsFriendMatch)
            GAMEPLAYHUD_PVP?.OnActiveResultUI(isLocalplayerVictory, true, null);
        else
            ConnectServer_PVPResult();
    }

    public virtual void ConnectServer_PVPResult() =>
        UGameProtocol.instance.Req_PvpResultReq(
            SuccessConnectServer_PVPResult,
            FailConnectServer_PVPResult,
            isLocalplayerVictory
        );

    /// <summary>
    /// An answer of another type reaches the panel as null, just as in a friendly match, which has
    /// no answer at all.
    /// </summary>
    public virtual void SuccessConnectServer_PVPResult(object? inResponse) =>
        GAMEPLAYHUD_PVP?.OnActiveResultUI(isLocalplayerVictory, true, inResponse as PvpResultRes);

    /// <summary>No panel will open, so every refusal leads out of the battle.</summary>
    public void FailConnectServer_PVPResult(object inCode)
    {
        // Comes before the refusal, so that automatic play is off by the time the player is led
        // out.
        Player.playerSceneData.SetDisableAutoPlay();
        ShowRefusal(inCode, OnGotoLobbyMenu);
    }

    // --- the next match ---

    public override void OnRetryGameplay()
    {
        // The checks run from the kind of match to the team to the stamina, and the first that
        // fails gives the message. A friendly match skips both the leader and the stamina. A
        // missing team counts as one without a leader, and a stamina of 1 is enough. The team type
        // sent must fit the league, as a special one has its own team.
        var server = UGameProtocol.instance;
        var account = Player.netPlayerData;
        if (IsFriendMatch)
            server.Req_PvPFriendMatchReq(ResponsePvPFriendMatch_Success, ResponsePvPFriendMatch_Fail, Opponent.userNo);
        else if ((PlayerTeam?[ETeamSlotType.TeamSlot_Leader] ?? 0) == 0)
            StopMatching(UStringDefine.EStrID.TeamNoLeader);
        else if (Player.playerWallet.GetStaminaCount(StaminaType) <= 0)
            StopMatching(UStringDefine.EStrID.Short_PvP_Stamina);
        else
            server.Req_PvpMatchReq(
                OnSuccessPvPMatch,
                OnFailPvPMatch,
                SpecialLeague == null ? account.currPVPTeamType : account.currSpecialPVPTeamType
            );
    }

    static void StopMatching(GameText reason)
    {
        UISystemDialog.ShowSlideMessage(reason);
        Player.playerSceneData.SetDisableAutoPlay();
    }

    public void ResponsePvPFriendMatch_Success(object inResponse) => GoToPreview();

    public void ResponsePvPFriendMatch_Fail(object inCode)
    {
        // Only an invalid opponent leads out to the lobby; after other codes the player stays on
        // the result. Automatic play ends in both cases.
        if (inCode is ResultCode.eINVALID_PVP_OPPONENT_USER)
            ShowRefusal(inCode, OnGotoLobbyMenu);
        Player.playerSceneData.SetDisableAutoPlay();
    }

    public void OnSuccessPvPMatch(object inResponse)
    {
        // The start is logged here, before the preview, for ranked and special matches; the
        // friendly counterpart goes to the preview without it.
        UIBaseCtrl.SendGamePlayStartLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.PVP,
                UseStaminaType = StaminaType,
                StaminaCount = 1,
                StageId = 0,
                StageDifficult = 1,
            }
        );
        GoToPreview();
    }

    public void OnFailPvPMatch(object inCode)
    {
        // Two codes make a new match pointless for now, an invalid opponent and a season being
        // calculated, so they lead out. With others the player can try again from the result.
        if (inCode is ResultCode.eINVALID_PVP_OPPONENT_USER or ResultCode.ePVP_SEASON_CALCULATE_TIME)
            ShowRefusal(inCode, OnGotoLobbyMenu);
        Player.playerSceneData.SetDisableAutoPlay();
    }

    void GoToPreview() => LeaveTo(ESceneModeType.Scene_PVPEnterPreview, UGameStatices.CONST_TAG_PVPEnterPreview);

    // --- leaving ---

    public virtual void OnVisit() => UGameProtocol.instance.REQ_LoadUserInfo(OnSuccessLoadUserInfo, Opponent.userNo);

    /// <summary>
    /// Runs when the request of OnVisit has succeeded. Both marks are set before the scene changes,
    /// so that the lobby starts with them.
    /// </summary>
    public void OnSuccessLoadUserInfo()
    {
        Player.currentNetworkType = EUnitNetworkType.Friend;
        Player.isVisitFriendFromPVPScene = true;
        LeaveTo(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
    }

    public void OnGotoPvPLobbyMenu()
    {
        // The return type has to be in place before the scene is left.
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.PVPNormal;
        LeaveTo(ESceneModeType.Scene_PVPInterMission, UGameStatices.CONST_PVPInterMission);
    }

    public override void OnGotoBackButtonMenu()
    {
        // A friendly match may have been begun from several menus, so its way back is looked up;
        // other matches go back to the versus menu.
        if (IsFriendMatch)
            LeaveFriendMatch();
        else
            OnGotoPvPLobbyMenu();
    }

    /// <summary>To the list that the match was begun from.</summary>
    public void LeaveFriendMatch()
    {
        // Any mode besides these two ends in the lobby.
        if (Player.currentFriendMatchSceneMode == ESceneModeType.Scene_Buddy)
            OnGotoFriendLobbyMenu();
        else if (Player.currentFriendMatchSceneMode == ESceneModeType.Scene_Guild)
            OnGotoGuildLobbyMenu();
        else
            OnGotoLobbyMenu();
    }

    public void OnGotoFriendLobbyMenu() => LeaveToMenu(ESceneModeType.Scene_Buddy, UGameStatices.CONST_Buddy);

    public void OnGotoGuildLobbyMenu() => LeaveToMenu(ESceneModeType.Scene_Guild, UGameStatices.CONST_Guild);
}
