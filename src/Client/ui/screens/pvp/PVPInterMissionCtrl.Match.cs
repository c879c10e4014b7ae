/*
 * Takes the player from the team page into a versus match, and keeps each team's tactics text in
 * the last server answer. OnStartPVP checks team, stamina and rival before it asks the server;
 * success changes the scene, failure goes through CheckResultCode. isReqPvpMatch stays set after a
 * success until SetUp runs again, and the back button rests meanwhile. The tactics methods work on
 * PvpServerUserRes and do nothing useful while it is null.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The start of a match, the server's refusals, and the teams' saved tactics.</summary>
public sealed partial class PVPInterMissionCtrl
{
    const int VersusStageGroup = 1510001;

    /// <summary>
    /// One record per id, made on first use and refilled by each later call, so whoever holds it
    /// sees its contents replaced.
    /// </summary>
    readonly Dictionary<byte, PVP_TacticsData> haveTacticsData = [];
    bool isReqPvpMatch;

    public void OnStartPVP()
    {
        if (isReqPvpMatch)
            return;
        if (!AttackTeam.IsValid())
            UISystemDialog.ShowSlideMessage(TextKey.Error_NotSetLeader);
        else if (Player.playerWallet.GetStaminaCount(UGameplayInfo_PVP.StaminaType) <= 0)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(
                IsSpecial ? GetOperatorContentType.GuideSpecialPVPKey : GetOperatorContentType.GuideNormalPVPKey
            );
        else if (!pvpRank.topRank.versusCtrl.EnsureTarget())
            UISystemDialog.ShowSlideMessage(TextKey.VersusNoRivalsLeft);
        else
        {
            // Set before the request goes out, so that a second press is ignored and a failure
            // that comes back at once can still clear it.
            isReqPvpMatch = true;
            Server.Req_PvpMatchReq(SuccessConnectServer_PVPMatch, FailConnectServer_PVPMatch, AttackTeamType);
            return;
        }
        // The refused checks end here and stop automatic play; the request branch has already
        // returned and leaves it running.
        Progress.SetDisableAutoPlay();
    }

    void SuccessConnectServer_PVPMatch(object answer)
    {
        SendGamePlayStartLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.PVP,
                UseStaminaType = UGameplayInfo_PVP.StaminaType,
                StaminaCount = UIPVPTeamSetting.logStaminaCount,
                StageId = 0,
                StageDifficult = 1,
            }
        );
        Progress.stageGroupID = VersusStageGroup;
        Account.UseSavedTactics(AttackTeamType);
        DestroyDontDestroyObject();
        ChangeScene(ESceneModeType.Scene_PVPEnterPreview, UGameStatices.CONST_TAG_PVPEnterPreview, null);
    }

    void FailConnectServer_PVPMatch(object code)
    {
        CheckResultCode(code);
        isReqPvpMatch = false;
        Progress.SetDisableAutoPlay();
    }

    /// <summary>Answers the refusals about which the request layer stays silent.</summary>
    public void CheckResultCode(object code)
    {
        if (code is ResultCode.ePVP_DEFENSE_TEAM_NOT_FOUND)
            AskForDefenceTeam();
        // A missing defence team has had its own dialog above and leaves here, as does any value
        // other than these two codes. For these two the pages are hidden, and the dialog's
        // callback leads to the lobby.
        if (
            code is not ResultCode refusal
            || refusal is not (ResultCode.ePVP_SEASON_CALCULATE_TIME or ResultCode.eINVALID_PVP_OPPONENT_USER)
        )
            return;
        contentHub.Hide();
        specialLeagueList.root.SetActive(false);
        pvpRank.DeactiveRankPage();
        pvpTeamSetting.DeactivePVPTeamSetting();
        UISystemDialog.ShowPopupDialog_ErrorCode(AWebClientModule.GetServerErrorCodeToStringID(refusal), GoToLobby);
        Progress.SetDisableAutoPlay();
    }

    public void AskForDefenceTeam()
    {
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.PVP_DefenseTeam_Dialog_Title,
            TextKey.ErrorPvpDefenseTeamNotFound,
            TextKey.Confirm,
            TextKey.Cancel,
            OnGoToDefenseTeamSettingConfirm
        );
        Progress.SetDisableAutoPlay();
    }

    void GoToLobby()
    {
        Player.currentNetworkType = EUnitNetworkType.Player;
        var lobby = UGameStatices.CONST_LobbySceneName;
        ChangeScene(ESceneModeType.Scene_Lobby, lobby, lobby, isAllStackRemove: true);
    }

    // --- tactics ---

    _PVP_STRATEGY? SavedTactics(byte id) => PvpServerUserRes?.HaveStrategy.Find(saved => saved.StrategyId == id);

    /// <summary>Always the same record for a team's type, with what the server has saved. Nothing before a league was opened.</summary>
    public PVP_TacticsData? GetHaveTacticsData(byte id)
    {
        if (PvpServerUserRes == null)
            return null;
        if (!haveTacticsData.TryGetValue(id, out var tactics))
        {
            haveTacticsData[id] = tactics = new PVP_TacticsData();
            tactics.SetDefault();
        }
        tactics.SetData(SavedTactics(id)?.StrategyInfo);
        tactics.id = id;
        // Saved text that doesn't hold two full orders gives way to the defaults, or some place
        // would have two cards and another none.
        if (!HasEachPlaceOnce(tactics))
            tactics.SetDefault();
        return tactics;
    }

    /// <summary>The editor has one card for each place of both orders.</summary>
    static bool HasEachPlaceOnce(PVP_TacticsData tactics) =>
        IsOrder(tactics.basicAIData.unitCollectSkillPriorityIndex[..TacticsSettingPopupCtrl.OrderedHeroes])
        && IsOrder([.. tactics.skillSequenceData.sequenceList.Select(step => (int)step.skillArrayType)]);

    /// <summary>
    /// The sorted places must be 0 to n-1: [2, 0, 1] becomes 0, 1, 2 and passes, while [0, 2, 2]
    /// fails at its second place.
    /// </summary>
    static bool IsOrder(int[] places) => places.Order().SequenceEqual(Enumerable.Range(0, places.Length));

    /// <summary>
    /// Changes the answer held in memory and sends nothing itself. An id keeps one entry, which is
    /// replaced if it exists and added if not; without an answer the text is dropped.
    /// </summary>
    public void SaveHaveTacticsData(byte id, string text)
    {
        if (SavedTactics(id) is { } saved)
            saved.StrategyInfo = text;
        else
            PvpServerUserRes?.HaveStrategy.Add(new() { StrategyId = id, StrategyInfo = text });
    }
}
