using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The versus screen. Its four pages: the hub, a group of special leagues, a league's rivals and rankings, the team.</summary>
public sealed partial class PVPInterMissionCtrl : UIScreenCtrl, ITakesAnswer<PvpUserRes>
{
    /// <summary>The row of the special leagues' table that stands for the normal league.</summary>
    public const int NormalLeague = 1;

    public ContentHubCtrl contentHub;
    public SpecialLeagueListCtrl specialLeagueList;
    public UIPVPRank pvpRank;
    public UIPVPTeamSetting pvpTeamSetting;
    public PopupCtrl popupCtrl;
    public DefenseResultCtrl defenseResultCtrl;
    public PVPAutoPlayCountCtrl autoPlayCountCtrl;

    /// <summary>A page is shown when its answer is there; until then, and after a refusal, the one before it stays.</summary>
    EPVPPageType? shownPage;

    /// <summary>Banners and standing have been shown before.</summary>
    bool isHubFilled;

    /// <summary>The hero that the team page takes over from the hero's page.</summary>
    long currentUnitNO;
    ETeamSlotType currentTeamSlot = ETeamSlotType.TeamSlot_INVALID;

    /// <summary>The last answer that fills the page, and the one that fills the hub's banners.</summary>
    public IKeepWaiting? DuePage { get; set; }
    public IKeepWaiting? DueSchedule { get; private set; }

    public EPVPPageType CurrentPVPType { get; private set; }
    public PvpUserRes? PvpServerUserRes { get; set; }
    public UsingTeamStrategyRes? MyTeamTacticsInfo { get; private set; }
    public bool IsReceivedMyTeamTacticsData { get; private set; }

    /// <summary>The team page edits the defence team.</summary>
    public bool isStateDefenseTeamReg { get; private set; }

    protected internal override int TitleKey => TextKey.Pvp_Lobby;

    protected override IEnumerator SetUp()
    {
        isReqPvpMatch = false;
        UGameStatices.UiCameraMulitTouch(false);
        ShowPage(null);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        var page = TakeFirstPage();
        pvpRank.Init();
        pvpTeamSetting.Init();
        // All at once, since waiting for each answer would take two frames instead of one. They come while the hero list opens.
        RequestSchedule();
        Server.RequestPVPSessionReward(answer => ShowSeasonResults((PvpRewardRes)answer), CheckResultCode);
        if (page == EPVPPageType.ContentsHub)
            ChangePVPPageType(page);
        RequestDailyRewards();
        RestartTask(nameof(KeepUpWithDays));
        if (page == EPVPPageType.NormalRankPage && SpecialLeague is { } league)
            Server.RequestSpecialPVPReward(
                answer => pvpRank.rewardRank.SetSpecialRewardList((SpecialPvpAchieveRes)answer),
                null,
                LeagueOf(league)
            );
        yield return ShowHeroList(pvpTeamSetting.listPlace);
        if (HeroList is not { } list)
            yield break;
        list.DisableUnitScroll();
        pvpTeamSetting.InitUnitScrollManage(list);
        if (page != EPVPPageType.ContentsHub)
            ChangePVPPageType(page);
        // The hub opens with its banners and standing, from this time or the last. The rest comes while the mask lifts.
        while (DuePage is { KeepWaiting: true } && !(page == EPVPPageType.ContentsHub && isHubFilled))
            yield return null;
        TopBar?.SetBackBtnEvent(this, OnGoBack);
        if (shownPage == null)
            ChangePVPPageType(EPVPPageType.ContentsHub);
        TopBar?.systemMessageManager.CheckMessageOtherScene();
    }

    /// <summary>A battle, a link, or the page that the player left for another screen.</summary>
    EPVPPageType TakeFirstPage()
    {
        var data = GetLobbyMenuData();
        var page = data.CurrentPVPPageType;
        data.CurrentPVPPageType = EPVPPageType.ContentsHub;
        (currentUnitNO, currentTeamSlot) = data.TakeTargetUnit();
        if (Progress.stageReturnType == UPlayerSceneData.EReturnLobbyType.PVPNormal)
        {
            Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
            return EPVPPageType.NormalRankPage;
        }
        if (Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_PVPInterMission_Daily)
        {
            Player.selectSpecialPVPTable = Tables.GetSpecialPVPTable(NormalLeague);
            return EPVPPageType.NormalRankPage;
        }
        return page == EPVPPageType.TeamSetting && PvpServerUserRes == null ? EPVPPageType.ContentsHub : page;
    }

    void RequestSchedule() => DueSchedule = Server.RequestPVPScheduleList(answer => ShowSchedule((PvpScheduleRes)answer), null);

    void ShowSchedule(PvpScheduleRes schedule)
    {
        Account.EndSpecialTeams(schedule.nowSchedule.StartDate);
        contentHub.MakeContents(schedule);
    }

    void RequestDailyRewards() =>
        Server.RequestPVPAchieveList(
            answer => pvpRank.rewardRank.SetDailRewardList(((PVPAchieveListRes)answer).listAchieveInfo),
            CheckResultCode
        );

    /// <summary>At midnight the daily goals start again, and a week's leagues may close. The server would refuse yesterday's.</summary>
    IEnumerator KeepUpWithDays()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            RequestSchedule();
            RequestDailyRewards();
        }
    }

    void ShowSeasonResults(PvpRewardRes seasons)
    {
        if (!seasons.IsShowReward)
        {
            popupCtrl.seasonResultCtrl.GoOn();
            return;
        }
        Account.isHasMail = true;
        popupCtrl.seasonResultCtrl.OpenSequence(seasons);
    }

    // --- pages ---

    /// <param name="table">For the list of special leagues: a league of its group.</param>
    public void ChangePVPPageType(EPVPPageType page, UTable_SpecialPVP? table = null)
    {
        CurrentPVPType = page;
        switch (page)
        {
            case EPVPPageType.ContentsHub:
                Player.selectSpecialPVPTable = null;
                pvpRank.rewardRank.ForgetSubTab();
                DuePage = Server.Req_PvpUserReq(answer => ShowStandingOnHub((PvpUserRes)answer), CheckResultCode);
                ShowPage(page);
                break;
            case EPVPPageType.NormalRankPage:
                DuePage = Server.Req_PvpUserReq(answer => OnResponsePVPUserDataSuccess((PvpUserRes)answer), OnUserDataFail);
                break;
            case EPVPPageType.TeamSetting:
                IsReceivedMyTeamTacticsData = false;
                Player.SelectedSpecialPVPTeamInfoType();
                if (IsSpecial)
                    Account.currSpecialPVPTeamType = Player.selectedSpecialPVPTeamInfoType;
                var team = isStateDefenseTeamReg ? Player.currentDefenseTeamType : AttackTeamType;
                DuePage = Server.RequestMyTeamTacticsInfo(
                    OnResponseMyTeamTacticsInfo,
                    StayOnPage,
                    team,
                    isInSeries: () => Progress.isAutoPlay
                );
                break;
            case EPVPPageType.SpecilLeagueList when table != null:
                specialLeagueList.MakeContents(table);
                break;
        }
    }

    /// <summary>Hides all other pages.</summary>
    public void ShowPage(EPVPPageType? page)
    {
        shownPage = page;
        contentHub.root.SetActive(page == EPVPPageType.ContentsHub);
        specialLeagueList.root.SetActive(page == EPVPPageType.SpecilLeagueList);
        if (page != EPVPPageType.NormalRankPage)
            pvpRank.DeactiveRankPage();
        if (page != EPVPPageType.TeamSetting)
            pvpTeamSetting.DeactivePVPTeamSetting();
        if (page is not (null or EPVPPageType.TeamSetting))
            isStateDefenseTeamReg = false;
        TopBar?.ChangeTopMenu(TopMenu, false);
    }

    /// <summary>The page that was asked for won't come. Automatic play would wait for it for ever.</summary>
    public void StayOnPage()
    {
        CurrentPVPType = shownPage ?? EPVPPageType.ContentsHub;
        if (shownPage == EPVPPageType.ContentsHub)
            Player.selectSpecialPVPTable = null;
        isStateDefenseTeamReg = shownPage == EPVPPageType.TeamSetting && pvpTeamSetting.EditsDefence;
        Progress.SetDisableAutoPlay();
    }

    void OnUserDataFail(object code)
    {
        StayOnPage();
        CheckResultCode(code);
    }

    void ShowStandingOnHub(PvpUserRes result)
    {
        contentHub.myData.InitPVPInform();
        isHubFilled = true;
        KeepNewDefences(result);
    }

    void ITakesAnswer<PvpUserRes>.Take(PvpUserRes answer) => OnResponsePVPUserDataSuccess(answer);

    public void OnResponsePVPUserDataSuccess(PvpUserRes result)
    {
        if (IsActiveScene())
            ShowLeague(result);
        else
            KeepNewDefences(result);
    }

    void ShowLeague(PvpUserRes result)
    {
        PvpServerUserRes = result;
        result.ChangeMatchListTime = Player.GetServerUtcTimeToNow(result.ChangeMatchListTime);
        ShowPage(EPVPPageType.NormalRankPage);
        pvpRank.ShowRankPage();
        if (Progress.isAutoPlay)
            autoPlayCountCtrl.OpenWindow();
        else
            ShowNewDefences(result.NewPvpDefenseResult);
    }

    /// <summary>The server tells them only once. They wait for the normal league's page.</summary>
    static void KeepNewDefences(PvpUserRes result) => Player.untoldDefences.AddRange(result.NewPvpDefenseResult.DefenseInfo);

    void ShowNewDefences(_PVP_DEFENSE_RESULT news)
    {
        if (!IsSpecial)
        {
            news.DefenseInfo = [.. Player.untoldDefences, .. news.DefenseInfo];
            Player.untoldDefences.Clear();
        }
        if (news.DefenseInfo.Count > 0)
            defenseResultCtrl.MakeContents(news, isCalledSession: false);
    }

    public void OnResponseMyTeamTacticsInfo(object result)
    {
        if (!IsActiveScene())
            return;
        MyTeamTacticsInfo = result as UsingTeamStrategyRes;
        var isBackFromOtherScreen = shownPage == null;
        ShowPage(EPVPPageType.TeamSetting);
        pvpTeamSetting.ShowPVPTeamSetting();
        pvpTeamSetting.InitTeamSettinManage(currentUnitNO, currentTeamSlot, inRefreshUI: isBackFromOtherScreen);
        currentUnitNO = 0;
        currentTeamSlot = ETeamSlotType.TeamSlot_INVALID;
        IsReceivedMyTeamTacticsData = true;
    }

    public void OnGoToDefenseTeamSettingConfirm()
    {
        Player.currentDefenseTeamType = DefenceTeamType;
        isStateDefenseTeamReg = true;
        ChangePVPPageType(EPVPPageType.TeamSetting);
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (shownPage != EPVPPageType.TeamSetting || !IsActiveScene())
            return;
        HeroList?.SaveCurrentSortType();
        HeroList?.SaveCurrentScrollViewPos();
        pvpTeamSetting.InitTeamSettinManage(currentUnitNO, currentTeamSlot, inRefreshUI: true);
    }

    /// <summary>The bar's back button. It rests while a page or a match is on its way.</summary>
    void OnGoBack()
    {
        if (isReqPvpMatch || shownPage != null && shownPage != CurrentPVPType)
            return;
        if (shownPage == EPVPPageType.NormalRankPage)
            pvpRank.OnGoBack();
        else if (shownPage == EPVPPageType.TeamSetting)
            pvpTeamSetting.OnPVPTeamSettingBackBtn();
        else if (shownPage == EPVPPageType.SpecilLeagueList)
            specialLeagueList.OnGoBack();
        else
            TopBar?.OnBtnBack();
    }
}
