/*
 * Shows the ranking lists of the versus screen in two tabs: rivals or the top hundred in one,
 * friends or guild members in the other. In both, a toggle calls ChangeRankList, which notes the
 * choice and asks UIPVPRank for the list; the answer fills a RankingList, which builds one
 * RankSlotSpec per user. Scroll positions are kept in Player so that a list can be restored after
 * the player has left: a line or a link stores one on leaving, the tab reads it to pick its
 * toggle, and ScrollBack uses it up. Init has to run before a tab is shown, because it binds the
 * toggles that start the requests.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The first tab: the rivals beside the places around the player's, or the best hundred.</summary>
public sealed class PVPRank_TopRank : UIBaseCtrl, ITakesAnswer<PvpRankRes>
{
    public enum VersusListChangeState
    {
        Free,
        Charge,
    }

    public enum ETopRankType
    {
        /// <summary>
        /// Matches no list while the tab is hidden, so a late answer is dropped and the loop in
        /// CheckVersusListChangeTime ends. It must not reach the arrays as an index.
        /// </summary>
        None = -1,
        VersusList,
        TopRank,
    }

    public SceneObject tabRoot,
        noRankListRootObj,
        versusChangeFreeMark,
        versusChangeRubyMark;

    /// <summary>By <see cref="ETopRankType"/>.</summary>
    public SceneObject[] rootObj;
    /// <summary>
    /// Indexed by ETopRankType, like rootObj and toggle, so the order set in the scene has to
    /// follow the enum.
    /// </summary>
    public RankingList[] rankings;
    public Toggle[] toggle;
    public VersusCtrl versusCtrl;
    public VersusListChangeConfirm changeConfirm;
    public Button refreshVersusList;
    public Label versusChangeCostLabel;

    ETopRankType currentRankType = ETopRankType.None;
    /// <summary>
    /// Written by CheckVersusListChangeTime on each pass and read when the refresh button is
    /// pressed, so a press acts on the price that is on show.
    /// </summary>
    VersusListChangeState versusListChangeState;
    readonly SingleRequest newRivals = new();

    static int RefreshPrice => Tables.GetDefineTableValue(DEFINE_VALUE.PVP_RIVAL_CHANGE_RUBY_COST);

    public void Init()
    {
        HideTopRankTab();
        // Bind calls the handlers by the toggle's index, so their order has to follow
        // ETopRankType.
        Bind(toggle, OnVersusListToggle, OnTopRankToggle);
        refreshVersusList.Clicked.Set(OnBtnRefreshVersusList);
    }

    public void ShowTopRankTab()
    {
        tabRoot.SetActive(true);
        // RememberPlace stores a position here only for the top hundred, so zero opens the rivals
        // and anything else reopens the top hundred. Choose fires the toggle even if it is on
        // already, and that starts the request.
        Choose(toggle[(int)(Player.pvpTopRankScrollPos == Vector2.Zero ? ETopRankType.VersusList : ETopRankType.TopRank)]);
    }

    public void HideTopRankTab()
    {
        currentRankType = ETopRankType.None;
        tabRoot.SetActive(false);
    }

    public void OnVersusListToggle() => ChangeRankList(ETopRankType.VersusList);

    public void OnTopRankToggle() => ChangeRankList(ETopRankType.TopRank);

    public void ChangeRankList(ETopRankType type)
    {
        // Set before the request, because ShowRootSwap, the answer's handler and the refresh loop
        // all read it.
        currentRankType = type;
        ShowRootSwap();
        noRankListRootObj.SetActive(false);
        var showsRivals = type == ETopRankType.VersusList;
        refreshVersusList.Object.SetActive(showsRivals);
        // The rivals are asked for as eRankType.NONE, and SetTopRankData turns NONE back into
        // VersusList when the answer comes.
        UIPVPRank.RequestRanking(
            showsRivals ? eRankType.NONE : eRankType.PVP_TOP_100,
            SuccessConnectServer_PVPRankInfo,
            FailConnectServer_PVPTopRankInfo
        );
        if (!showsRivals)
            return;
        Arrange(versusCtrl.grid);
        // The loop ends by itself when another list is chosen, so each switch to the rivals has to
        // start it anew.
        RestartTask(nameof(CheckVersusListChangeTime));
    }

    void ShowRootSwap() => ShowOnly(rootObj, (int)currentRankType);

    void ITakesAnswer<PvpRankRes>.Take(PvpRankRes answer) => SuccessConnectServer_PVPRankInfo(answer);

    public void SuccessConnectServer_PVPRankInfo(PvpRankRes ranking)
    {
        if (!this.Lives())
            return;
        SetTopRankData(ranking);
        // The season's end is passed on even if SetTopRankData has dropped the list.
        PvpLobby.pvpRank.SetSesonEndTime(ranking.EndDateTime);
    }

    public void FailConnectServer_PVPTopRankInfo(object code) => PvpLobby.CheckResultCode(code);

    /// <summary>The answer for a list that the player has left meanwhile is dropped.</summary>
    void SetTopRankData(PvpRankRes ranking)
    {
        // If the player switches from the rivals to the top hundred before the first answer
        // arrives, that answer maps to VersusList, differs from TopRank and is ignored.
        var type = ranking.rankType == eRankType.NONE ? ETopRankType.VersusList : ETopRankType.TopRank;
        if (type != currentRankType)
            return;
        CreateTopRankList(ranking.pvpRank);
        AdjustScrollViewPosition();
        noRankListRootObj.SetActive(type == ETopRankType.TopRank && ranking.pvpRank.Count == 0);
    }

    /// <summary>
    /// SetTopRankData has matched currentRankType with the answer before this runs, so it can't be
    /// None here and the index is valid.
    /// </summary>
    void CreateTopRankList(List<_PVP_USER> pvpTopRankList) =>
        rankings[(int)currentRankType]
            .Show(
                pvpTopRankList,
                currentRankType == ETopRankType.TopRank ? RankSlotSpec.RankType.TopRank : RankSlotSpec.RankType.MyRank
            );

    /// <summary>
    /// Has to follow CreateTopRankList, because laying out the new lines resets the view to its
    /// start and would undo the scrolling.
    /// </summary>
    void AdjustScrollViewPosition()
    {
        var list = rankings[(int)currentRankType];
        if (currentRankType == ETopRankType.TopRank)
            list.ScrollBack(ref Player.pvpTopRankScrollPos);
        else
            list.ScrollToOwnLine();
    }

    /// <summary>
    /// Checks once per frame whether a new list of rivals is free, so mark and price change while
    /// the player watches. It stops when currentRankType is no longer VersusList.
    /// </summary>
    IEnumerator CheckVersusListChangeTime()
    {
        var paidSeconds = Tables.GetDefineTableValue(DEFINE_VALUE.PVP_RIVAL_CHANGE_CYCLE);
        var price = $"{RefreshPrice:N0}";
        while (currentRankType == ETopRankType.VersusList)
        {
            // Without user data the last change counts as the earliest possible date, so the wait
            // is long over and the change is free.
            var changed = PvpLobby.PvpServerUserRes?.ChangeMatchListTime ?? default;
            // The cycle must be exceeded, not just reached: with a cycle of 600, exactly 600
            // seconds still cost and 601 are free.
            var isFree = (Player.GetNowTime() - changed).TotalSeconds > paidSeconds;
            versusListChangeState = isFree ? VersusListChangeState.Free : VersusListChangeState.Charge;
            versusChangeFreeMark.SetActive(isFree);
            versusChangeRubyMark.SetActive(!isFree);
            versusChangeCostLabel.Text = isFree ? Text(TextKey.Free) : price;
            yield return null;
        }
    }

    /// <summary>
    /// A free change is requested at once. Otherwise too little cash only brings a message, and a
    /// balance equal to the price or above it opens the confirmation, so nothing is requested from
    /// here at a cost.
    /// </summary>
    public void OnBtnRefreshVersusList()
    {
        if (versusListChangeState == VersusListChangeState.Free)
            RequestNewRivals(isFree: true);
        else if (Player.playerWallet.GetUserReource(EWalletType.Cash) < RefreshPrice)
            UISystemDialog.ShowSlideMessage(TextKey.Ruby_Short_Can_Charge_In_The_Shop);
        else
            changeConfirm.MakeContents(RefreshPrice);
    }

    public void RequestNewRivals(bool isFree) =>
        newRivals.Send<ChangePvpMatchListRes>(
            (done, refused) => Server.RequestPvpVersusListRefresh(done, refused, isFree),
            OnResponseRefreshVersusListSuccess
        );

    void OnResponseRefreshVersusListSuccess(ChangePvpMatchListRes changed)
    {
        if (PvpLobby.PvpServerUserRes is { } user)
        {
            user.MatchList = changed.NewMatchList;
            // CheckVersusListChangeTime subtracts this value from Player.GetNowTime(), so the
            // server's time is converted before it is stored. On its next pass the loop measures
            // the wait from here.
            user.ChangeMatchListTime = Player.GetServerUtcTimeToNow(changed.ChangeDateTime);
        }
        versusCtrl.MakeContents();
        // The wallet takes both balances from the answer; the price isn't subtracted on this side.
        Player.playerWallet.SetUserResource(EWalletType.Cash, changed.BalanceRuby, changed.BalanceFreeRuby);
    }
}

/// <summary>The second tab: where the player's friends stand, or the members of the guild.</summary>
public sealed class PVPRank_FriendRank : UIBaseCtrl
{
    public enum EFriendRankType
    {
        FriendRank,
        GuildRank,
    }

    public SceneObject rootObj,
        noFriendRootObj,
        noGuildRootObj,
        noRankRootObj;

    /// <summary>The notices' pictures; Chinese has some of its own.</summary>
    public SceneObject[] enBG,
        twBG;
    public RankingList ranking;

    /// <summary>By <see cref="EFriendRankType"/>.</summary>
    public Toggle[] toggle;

    /// <summary>
    /// Keeps its value when the tab is hidden, unlike the first tab's, because ShowFriendRankTab
    /// reads it to reopen a list.
    /// </summary>
    EFriendRankType currentRankType;

    public void Init()
    {
        HideFriendRankTab();
        Array.ForEach(enBG, picture => picture.SetActive(!UGameStatices.IsChinese));
        Array.ForEach(twBG, picture => picture.SetActive(UGameStatices.IsChinese));
        Bind(toggle, OnToggleFriendRank, OnToggleGuildRank);
    }

    /// <summary>After a visit it shows the list that the player came from.</summary>
    public void ShowFriendRankTab()
    {
        rootObj.SetActive(true);
        Choose(toggle[(int)(Player.pvpFriendRankScrollPos == Vector2.Zero ? EFriendRankType.FriendRank : currentRankType)]);
    }

    public void HideFriendRankTab()
    {
        ShowNotice(null);
        rootObj.SetActive(false);
    }

    public void OnToggleFriendRank() => ChangeRankList(EFriendRankType.FriendRank);

    public void OnToggleGuildRank() => ChangeRankList(EFriendRankType.GuildRank);

    public void ChangeRankList(EFriendRankType type)
    {
        currentRankType = type;
        UIPVPRank.RequestRanking(
            type == EFriendRankType.FriendRank ? eRankType.PVP_FRIENDS : eRankType.PVP_GUILD,
            SuccessConnectServer_FriendRank,
            FailConnectServer_FriendRank
        );
    }

    void SuccessConnectServer_FriendRank(PvpRankRes answer)
    {
        if (!this.Lives())
            return;
        CreateFriendRankList(answer);
        PvpLobby.pvpRank.SetSesonEndTime(answer.EndDateTime);
    }

    void FailConnectServer_FriendRank(object code) => PvpLobby.CheckResultCode(code);

    void CreateFriendRankList(PvpRankRes answer)
    {
        // False sorts before true and OrderBy is stable, so users with rank 0 move to the end
        // while the rest keep the answer's order: ranks 0, 1, 0, 2 become 1, 2, 0, 0.
        ranking.Show([.. answer.pvpRank.OrderBy(user => user.rank == 0)], RankSlotSpec.RankType.FriendRank);
        RepositionRankList();
        // The first case that fits explains an empty list: the friends' list was asked for, the
        // player has no guild, or the guild has nobody to list. The answer's own rankType decides,
        // not the toggle.
        ShowNotice(
            answer.pvpRank.Count > 0 ? null
            : answer.rankType == eRankType.PVP_FRIENDS ? noFriendRootObj
            : Account.guildNo == 0 ? noGuildRootObj
            : noRankRootObj
        );
    }

    void RepositionRankList() => ranking.ScrollBack(ref Player.pvpFriendRankScrollPos);

    /// <summary>
    /// Null equals none of the notices, so passing it hides them all.
    /// </summary>
    void ShowNotice(SceneObject? shown)
    {
        foreach (var notice in (SceneObject[])[noFriendRootObj, noGuildRootObj, noRankRootObj])
            notice.SetActive(notice == shown);
    }

    public void OnBtnLinkBuddy()
    {
        Player.currentBuddyDetailType = BUDDY_DETAIL_TYPE.Request;
        FollowLink(SceneName.Buddy);
    }

    public void OnBtnLinkGuild() => FollowLink(SceneName.Guild);

    /// <summary>The way back leads to this list, as after a visit.</summary>
    void FollowLink(SceneName screen)
    {
        GetLobbyMenuData().CurrentPVPPageType = EPVPPageType.NormalRankPage;
        // Read while the list is still on screen, so it has to come before GoTo.
        Player.pvpFriendRankScrollPos = ranking.Position;
        Menus.GoTo(screen);
    }
}

/// <summary>The lines of a ranking in their scroll view.</summary>
public sealed class RankingList : Component
{
    /// <summary>Shorter lists fit their view.</summary>
    const int ShortestScrolled = 4;

    public SceneObject preRankSlotItem;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<RankSlotSpec> activeSlotList = [];

    /// <summary>Its x is 1, so that the list's start differs from a position that was never remembered.</summary>
    public Vector2 Position => new(1, scrollView.Panel?.ClipOffset.Y ?? 0);

    /// <summary>
    /// Replaces the lines by one per user, in the given order. Arrange then moves an active list to
    /// its start, so callers scroll afterwards.
    /// </summary>
    public void Show(List<_PVP_USER> users, RankSlotSpec.RankType type)
    {
        DeactiveAllSlotItem();
        foreach (var user in users)
            activeSlotList.AddCell(grid.Object, preRankSlotItem).SetTopRankSlot(user, type);
        Arrange(grid);
    }

    public void ScrollToOwnLine()
    {
        var own = activeSlotList.FindIndex(line => line.PvPUserInfo?.userNo == Account.userNo);
        // The amount runs from 0 at the first line to 1 at the last: index 3 of 10 lines gives 3 /
        // 9, about 0.33. A player who isn't listed has index -1 and the view goes to the end. The
        // minimum length also keeps the divisor above zero.
        if (activeSlotList.Count >= ShortestScrolled)
            scrollView.SetDragAmount(0, own < 0 ? 1 : own / (activeSlotList.Count - 1f));
    }

    /// <summary>A remembered position counts once.</summary>
    public void ScrollBack(ref Vector2 remembered)
    {
        // Moves by the difference between the present and the remembered offset: from 0 to a
        // remembered -300 that is 300.
        if (remembered != Vector2.Zero)
            scrollView.MoveBy(new Vector2(0, Position.Y - remembered.Y));
        remembered = Vector2.Zero;
    }

    void DeactiveAllSlotItem() => activeSlotList.DestroyCells();

    /// <summary>
    /// A disabled list loses its lines and stays empty until Show runs with a new answer.
    /// </summary>
    public override void OnDisabled() => DeactiveAllSlotItem();
}

/// <summary>A line of a ranking. A press visits its player.</summary>
public sealed class RankSlotSpec : UIBaseCtrl
{
    public enum RankType
    {
        TopRank,
        FriendRank,
        MyRank,
    }

    public UIRankRow row;
    public LeagueMark leagueMark;
    public Sprite battleTypeSprite;

    RankType currentRankType;

    public _PVP_USER? PvPUserInfo { get; private set; }

    public void SetTopRankSlot(_PVP_USER user, RankType type)
    {
        PvPUserInfo = user;
        currentRankType = type;
        row.rank.Show(user.rank);
        row.ShowPortrait(user.leaderUnitId, user.leaderCostume.CostumeId);
        // A user without a leader has unit id 0, and the icon is hidden.
        battleTypeSprite.Object.SetActive(user.leaderUnitId != 0);
        Tables.GetUnitTable(user.leaderUnitId)?.GetBattleTypeIcon(battleTypeSprite);
        row.ShowSecondLine(user.GuildName);
        row.ShowName(UGameStatices.CalculUserLevel(user.userExp).Level, user.userName);
        row.scoreLabel.Text = $"{user.score:N0}";
        // Below rank 1 no league is derived from the score, even if there is one.
        leagueMark.Show(user.rank < 1 ? null : LeagueMark.RowOfScore(user.score));
        row.MarkIfOwn(user.userNo);
        row.selectBtn.Clicked.Set(OnBtnVisit);
    }

    public void OnBtnVisit()
    {
        if (PvPUserInfo is not { } user || user.userNo == Account.userNo)
            return;
        // Taken at the press, so RememberPlace stores where the list stood then, even if it runs
        // later. Outside a RankingList it is zero, which counts as nothing remembered.
        var position = Above<RankingList>()?.Position ?? Vector2.Zero;
        VisitLobby(user.userNo, UGameStatices.CONST_PVPInterMission, beforeLeaving: () => RememberPlace(position));
    }

    /// <summary>
    /// MyRank stores no position, because the list of rivals scrolls to the player's own line
    /// instead.
    /// </summary>
    void RememberPlace(Vector2 position)
    {
        GetLobbyMenuData().CurrentPVPPageType = EPVPPageType.NormalRankPage;
        if (currentRankType == RankType.FriendRank)
            Player.pvpFriendRankScrollPos = position;
        else if (currentRankType == RankType.TopRank)
            Player.pvpTopRankScrollPos = position;
    }
}
