/*
 * Runs a league's page: it shows the standing, fills the list of rivals and switches between three
 * tabs. Init connects the toggles and picks the first tab, and must come before ShowRankPage.
 * Choosing a toggle leads through its handler to SettingRank, which hides all tabs and shows one.
 * The field firstTab carries a tab over to the next showing and is then reset, which is how the
 * page returns to the same tab when the season ends.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>A league's page: the player's standing, the season's time, and tabs for rivals, friends and rewards.</summary>
public sealed class UIPVPRank : UIBaseCtrl
{
    /// <summary>
    /// The values are indexes into rankToggle, and Bind gets its handlers in the same order. A new
    /// tab has to be added in all three places.
    /// </summary>
    public enum ERankType
    {
        VersusList,
        FriendRank,
        RewarkRank,
    }

    /// <summary>The row of the define table with a season's seconds.</summary>
    const int SEASON_MAINTAIN_TIME_DEFINE_VALUE = 49;

    public SceneObject object_RankPageRoot,
        specialDescRoot;
    public PVPRank_TopRank topRank;
    public PVPRank_FriendRank friendRank;
    public PVPRank_RewardRank rewardRank;
    public InformationCtrl informationCtrl;
    public UICountdown seasonEndTime;
    public Label specialDescLabel;

    /// <summary>By <see cref="ERankType"/>.</summary>
    public Toggle[] rankToggle;

    /// <summary>For the next time that the page is shown.</summary>
    ERankType firstTab;

    public ERankType currentRankType { get; private set; }

    public void Init()
    {
        topRank.Init();
        friendRank.Init();
        rewardRank.Init();
        Bind(rankToggle, OnToggleSelectVersusList, OnToggleSelectFriendRank, OnToggleSelectRewardRank);
        // The first match wins. Coming from the daily mission opens the rewards. Otherwise a
        // scroll position kept only for the friends, such as (0, 0) for rivals and (0, 120) for
        // friends, opens the friends' tab. If both lists were scrolled, the rivals' tab opens.
        firstTab =
            Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_PVPInterMission_Daily ? ERankType.RewarkRank
            : Player.pvpTopRankScrollPos == Vector2.Zero && Player.pvpFriendRankScrollPos != Vector2.Zero ? ERankType.FriendRank
            : ERankType.VersusList;
    }

    public void ShowRankPage()
    {
        object_RankPageRoot.SetActive(true);
        informationCtrl.MakeContent();
        rewardRank.SetReadyToReward();
        topRank.versusCtrl.MakeContents();
        Choose(rankToggle[(int)firstTab]);
        // Only a ranking tells when the season ends.
        if (firstTab == ERankType.RewarkRank)
            RequestRanking(eRankType.NONE, topRank.SuccessConnectServer_PVPRankInfo, topRank.FailConnectServer_PVPTopRankInfo);
        // The stored tab serves one showing only. It is reset after both the toggle and the
        // ranking request have read it.
        firstTab = ERankType.VersusList;
        SetSpecialDesc();
    }

    public void DeactiveRankPage() => object_RankPageRoot.SetActive(false);

    public void OnToggleSelectVersusList() => SettingRank(ERankType.VersusList);

    public void OnToggleSelectFriendRank() => SettingRank(ERankType.FriendRank);

    public void OnToggleSelectRewardRank() => SettingRank(ERankType.RewarkRank);

    /// <summary>
    /// Hiding all three first means that the previous tab needn't be known, and choosing the same
    /// tab again simply shows it anew.
    /// </summary>
    void SettingRank(ERankType tab)
    {
        currentRankType = tab;
        topRank.HideTopRankTab();
        friendRank.HideFriendRankTab();
        rewardRank.HideRewardTab();
        if (tab == ERankType.VersusList)
            topRank.ShowTopRankTab();
        else if (tab == ERankType.FriendRank)
            friendRank.ShowFriendRankTab();
        else
            rewardRank.ShowRewardTab();
    }

    void SetSpecialDesc()
    {
        specialDescRoot.SetActive(IsSpecial);
        specialDescLabel.Text = SpecialLeague is { } league ? Text(league.sp_league_title_id) : "";
    }

    public static void RequestRanking(eRankType kind, Action<PvpRankRes> success, UGameProtocol.OnParamDelegate failure) =>
        PvpLobby.DuePage = Server.Req_PvpRankReq(answer => success((PvpRankRes)answer), failure, kind);

    public void SetSesonEndTime(DateTime date) =>
        seasonEndTime.Begin(date, Tables.GetDefineTableValue(SEASON_MAINTAIN_TIME_DEFINE_VALUE), OnSeasonEnd);

    /// <summary>Nobody can fight the last season's rivals any more. A special league closes, and says so at the next request.</summary>
    void OnSeasonEnd()
    {
        if (IsSpecial || PvpLobby.CurrentPVPType != EPVPPageType.NormalRankPage)
            return;
        // Must be set before the page changes, because ShowRankPage reads it. Otherwise the player
        // would be thrown back to the rivals' tab.
        firstTab = currentRankType;
        PvpLobby.ChangePVPPageType(EPVPPageType.NormalRankPage);
    }

    public void OnBtnDefenseTeamReg() => PvpLobby.OnGoToDefenseTeamSettingConfirm();

    /// <summary>No rival is chosen: the first who is left will be fought.</summary>
    public void OnPVPReadyBtn()
    {
        // As long as no rival has the number 0, VersusCtrl.EnsureTarget finds no match for it and
        // aims at the first one left.
        Player.PvpTargetVersusUserNo = 0;
        PvpLobby.ChangePVPPageType(EPVPPageType.TeamSetting);
    }

    public void OnGoBack() =>
        PvpLobby.ChangePVPPageType(IsSpecial ? EPVPPageType.SpecilLeagueList : EPVPPageType.ContentsHub, SpecialLeague);
}
