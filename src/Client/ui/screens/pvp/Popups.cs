/*
 * Holds the popups of the versus screen, which fill their labels and icons from a table row or a
 * server answer and then rest until they are closed. PopupCtrl opens some of them by kind; others
 * are opened directly by their owner. SeasonResultCtrl is a sequence: closing one season opens the
 * next, with idx as the place reached. DefenseResultCtrl builds one DefenseResultSlot for each
 * attack it is given.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>Opens the versus screen's popups by kind, except during a tutorial.</summary>
public sealed class PopupCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        SeasonResult,
        EntranceLimits,
        RewardItemAcquisition,
        PVPAutoPlayCtrl,
    }

    public SeasonResultCtrl seasonResultCtrl;
    public EnteranceLimitsCtrl enteranceLimitsCtrl;
    public RewardItemAcquisitionCtrl rewardItemAcquisitionCtrl;
    public PVPAutoPlayPopupCtrl pvpAutoPlayPopupCtrl;

    /// <summary>
    /// SeasonResult has no branch here, because the screen starts that sequence itself through
    /// OpenSequence. RewardItemAcquisition needs the achievement's row as its argument; without one
    /// nothing opens.
    /// </summary>
    public void OpenWindow(POPUP_TYPE type, object? arg = null)
    {
        if (Player.isTutorialRunning)
            return;
        if (type == POPUP_TYPE.EntranceLimits)
            enteranceLimitsCtrl.OpenWindow();
        else if (type == POPUP_TYPE.RewardItemAcquisition && arg is UTable_Achieve row)
            rewardItemAcquisitionCtrl.OpenWindow(row);
        else if (type == POPUP_TYPE.PVPAutoPlayCtrl)
            pvpAutoPlayPopupCtrl.OpenWindow();
    }
}

/// <summary>Shows how each finished season has ended and what it pays, one after the other.</summary>
public sealed class SeasonResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    /// <summary>For the normal league, and for a special one.</summary>
    public SceneObject[] titleRoot;
    public LeagueMark leagueMark;
    public Label scoreLabel,
        leagueLabel,
        leagueRewardCountLabel,
        rankLabel,
        rankRewardCountLabel;
    public Sprite leagueRewardSprite,
        rankRewardSprite;

    List<_PVP_HISTORY> historyList = [];
    List<_PVP_REWARD> rewardList = [];
    /// <summary>
    /// The season that is shown or comes next. It counts closed and skipped seasons alike, and
    /// RewardOf relies on it to pair rewards, so it may only move in step with the windows.
    /// </summary>
    int idx;

    /// <summary>
    /// Starts over from the first season, even if an earlier sequence wasn't finished. If this
    /// object is inactive the data is kept, and a later GoOn begins the showing.
    /// </summary>
    public void OpenSequence(PvpRewardRes data)
    {
        historyList = data.History;
        rewardList = data.Reward;
        idx = 0;
        GoOn();
    }

    /// <summary>Shows what the player hasn't seen yet, who may have left the screen too early.</summary>
    public void GoOn()
    {
        if (idx >= historyList.Count || !Object.ActiveInHierarchy)
            return;
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_PVP_Reward);
        OpenWindow();
    }

    void OpenWindow()
    {
        if (idx >= historyList.Count)
            return;
        var season = historyList[idx];
        var forLeague = RewardOf(season, ePvpReward.League);
        var forRank = RewardOf(season, ePvpReward.Rank);
        // A season is skipped if either reward is there with a quantity of 0, or if its league has
        // no row. A reward that is missing altogether is null, which doesn't equal 0, so that
        // season is still shown.
        if (forLeague?.ItemQty == 0 || forRank?.ItemQty == 0 || LeagueMark.RowOf(season.League) is not { } league)
        {
            // Closing moves idx on and calls OpenWindow again, so the skip runs through to the
            // next season that can be shown or to the end of the list.
            CloseWindow();
            return;
        }
        Open();
        // League group 0 is the normal league and takes the first title; any other group takes the
        // second.
        ShowOnly(titleRoot, season.LeagueGroup == 0 ? 0 : 1);
        SetLeagueIcon(league);
        scoreLabel.Text = Text(TextKey.Point, $"{season.Score:N0}");
        SetLeagueReward(league, forLeague);
        SetRankReward(season, forRank);
    }

    void SetLeagueIcon(UTable_PVP league) => leagueMark.Show(league);

    /// <summary>
    /// The icon comes from the league's row and the count from the server's reward. Without a
    /// reward the icon id is 0 and the count is a bare "x".
    /// </summary>
    void SetLeagueReward(UTable_PVP league, _PVP_REWARD? reward)
    {
        leagueLabel.Text = Text(league.ui_string);
        ShowReward(
            leagueRewardSprite,
            leagueRewardCountLabel,
            reward == null ? 0 : league.reward_icon_id,
            $"x{reward?.ItemQty:N0}"
        );
    }

    /// <summary>Several results may belong to one group of leagues; its rewards come in their order.</summary>
    _PVP_REWARD? RewardOf(_PVP_HISTORY season, ePvpReward kind) =>
        rewardList
            .Where(reward => reward.LeagueGroup == season.LeagueGroup && reward.RewardType == kind)
            .ElementAtOrDefault(historyList.Take(idx).Count(earlier => earlier.LeagueGroup == season.LeagueGroup));

    /// <summary>Special leagues pay their ranks in another currency.</summary>
    void SetRankReward(_PVP_HISTORY season, _PVP_REWARD? reward)
    {
        // The season names only its league group, so the rank group is looked up through the first
        // special league row of that group. If none is found, group is null, no rank row matches
        // and the icon id becomes 0.
        var group = Tables
            .GetSpecialPVPTableList()
            .Find(league => league.sp_league_group == season.LeagueGroup)
            ?.pvp_rank_group_id;
        var ranks = Tables.GetPvPRankTableList().Find(row => row.pvp_rank_group == group && row.IsInclude(season.Rank));
        rankLabel.Text = UIRankMedal.Words(season.Rank);
        ShowReward(
            rankRewardSprite,
            rankRewardCountLabel,
            reward == null ? 0 : ranks?.reward_icon_id ?? 0,
            $"x{reward?.ItemQty:N0}"
        );
    }

    /// <summary>
    /// Both the player's closing and a skip come through here. Each call uses up one season, so it
    /// must run once for each; after the last one OpenWindow finds idx past the end and stops.
    /// </summary>
    public override void CloseWindow()
    {
        base.CloseWindow();
        idx++;
        OpenWindow();
    }
}

/// <summary>The reward of the achievement that was just claimed.</summary>
public sealed class RewardItemAcquisitionCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public AchievePopupItem reward;

    public void OpenWindow(UTable_Achieve row)
    {
        Open();
        SetReward(row);
    }

    /// <summary>
    /// Swaps the reward shown without opening the window.
    /// </summary>
    public void SetReward(UTable_Achieve row) => reward.Init(row.achieve_reward_icon, row);
}

/// <summary>A league, a rank in it and its reward.</summary>
public sealed class PVPLeagueResultWindow : UIPopupCtrl
{
    public LeagueMark rankGradeImg;
    public Label rankLabel,
        rewardCountLabel;
    public Sprite rewardIcon;

    public void Init() => CloseWindow();

    /// <param name="score">Is not shown.</param>
    public void ShowLeagueResultWindow(ePvpLeagueType league, int rank, int score, int rewardCount)
    {
        Open();
        rankGradeImg.Show(league);
        rankLabel.Text = $"Rank : {rank}";
        // The icon belongs to the league and not to the rank; a league without a row gives icon id
        // 0.
        ShowReward(rewardIcon, rewardCountLabel, LeagueMark.RowOf(league)?.reward_icon_id ?? 0, $"X {rewardCount}");
    }

    public void OnConfirmBtn() => CloseWindow();
}

/// <summary>Who has attacked the player's defence team, and how it went.</summary>
public sealed class DefenseResultCtrl : UIPopupCtrl
{
    public SceneObject copyResultSlot,
        emptyNote;
    public Label titleLabel,
        winLoseLabel;
    public Grid grid;

    readonly List<DefenseResultSlot> slotList = [];

    /// <param name="isCalledSession">The whole season with its totals, and not only what is new.</param>
    public void MakeContents(_PVP_DEFENSE_RESULT data, bool isCalledSession)
    {
        Open();
        titleLabel.Text = Text(isCalledSession ? TextKey.DefenseSessionResult : TextKey.DefenseResult);
        winLoseLabel.Text = Text(TextKey.WinLose, data.TotalWin, data.TotalLose);
        // The totals are written in either case but stay hidden for new attacks, where they would
        // not match the lines below.
        winLoseLabel.Object.SetActive(isCalledSession);
        emptyNote.SetActive(data.DefenseInfo.Count == 0);
        // The popup is used again for each call, so old lines must go first or the new ones would
        // be added below them.
        slotList.DestroyCells();
        foreach (var attack in data.DefenseInfo)
            slotList.AddCell(grid.Object, copyResultSlot).MakeContents(attack);
        Arrange(grid);
    }
}

public sealed class DefenseResultSlot : UIBaseCtrl
{
    public UICharacterStatInform unitInfo;
    public LeagueMark leagueMark;
    public Label guildNameLabel,
        nameLabel,
        pointLabel;
    public SceneObject winMark,
        loseMark;

    public void MakeContents(_PVP_DEFENSE_INFO info)
    {
        leagueMark.Show(info.League);
        guildNameLabel.Text = info.GuildName;
        nameLabel.Text = $"Lv.{info.AccountLevel} {info.UserName}";
        pointLabel.Text = $"{info.Score:N0}";
        // Each mark tests its own status, so a match that is neither won nor lost shows none.
        winMark.SetActive(info.PvpStatus == eMatchStatus.Win);
        loseMark.SetActive(info.PvpStatus == eMatchStatus.Lose);
        unitInfo.SetCharacterStatByTableID(info.LeaderUnitId);
    }
}

/// <summary>The guide to a group of leagues.</summary>
public sealed class SpecialPVPInformCtrl : UIPopupCtrl
{
    public Label titleLabel,
        mainDescLabel,
        subDescLabel;

    /// <summary>
    /// The three texts come from the string ids of the row, so the same window serves each group of
    /// leagues.
    /// </summary>
    public void OpenWindow(UTable_SpecialPVP row)
    {
        Open();
        titleLabel.Text = Text(row.sp_banner_title_id);
        mainDescLabel.Text = Text(row.sp_guide_main_id);
        subDescLabel.Text = Text(row.sp_guide_sub_id);
    }
}

/// <summary>Explains how heroes of one style or realm help each other.</summary>
public sealed class PVPTeamBuffInformCtrl : UIPopupCtrl
{
    public void OpenWindow() => Open();

    public void OnCloseWindow() => CloseWindow();
}

/// <summary>Says what it takes to enter a match.</summary>
public sealed class EnteranceLimitsCtrl : UIPopupCtrl
{
    public void OpenWindow() => Open();
}

/// <summary>Says that versus is closed for the moment.</summary>
public sealed class PVPSeverCheckWindow : UIPopupCtrl
{
    /// <summary>
    /// Closes the window at the start, so that it appears only once ShowServerCheckWindow is
    /// called.
    /// </summary>
    public void Init() => CloseWindow();

    public void ShowServerCheckWindow() => Open();
}
