/*
 * Lets the player choose one of the special leagues of a group. MakeContents asks for the scores,
 * and only their answer opens the page and builds a slot per league. A press on an open league
 * stores the choice and its team types in Player and Account, then asks for the league's rewards;
 * that answer fills the reward list and opens the ranking page. Both answers can also come in
 * through ITakesAnswer and then take the same path.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The special leagues of one group, with the player's standing in each.</summary>
public sealed class SpecialLeagueListCtrl : UIBaseCtrl, ITakesAnswer<SpecialPvpScoreRes>, ITakesAnswer<SpecialPvpAchieveRes>
{
    public SceneObject root,
        preSlot;
    public MainHubSlot mainHubSlot;
    public Grid grid;
    public Label descLabel;

    readonly List<SpecialPVPLeagueSlot> attachedList = [];

    /// <summary>A league of the group that is shown.</summary>
    UTable_SpecialPVP? specialPVPTable;

    /// <summary>
    /// The rewards of the league chosen last; null from MakeContents until the answer to a choice
    /// arrives.
    /// </summary>
    public SpecialPvpAchieveRes? SpecialPvpAchieveRes { get; private set; }

    public void MakeContents(UTable_SpecialPVP row)
    {
        // Cleared first, so that rewards of an earlier choice aren't taken for this group's.
        SpecialPvpAchieveRes = null;
        specialPVPTable = row;
        PvpLobby.DuePage = Server.RequestSpecialPVPLeagueScore(
            answer => OnResponseScoreSuccess((SpecialPvpScoreRes)answer),
            OnResponseScoreFail,
            row.sp_league_group
        );
    }

    void ITakesAnswer<SpecialPvpScoreRes>.Take(SpecialPvpScoreRes answer) => OnResponseScoreSuccess(answer);

    void OnResponseScoreSuccess(SpecialPvpScoreRes scores)
    {
        // An answer that comes through ITakesAnswer may find no group set, and then there is
        // nothing to show.
        if (specialPVPTable is not { } row)
            return;
        // The page opens before the slots are made, because Arrange scrolls to the start only if
        // the grid is active.
        PvpLobby.ShowPage(EPVPPageType.SpecilLeagueList);
        SetMainHubSlot(row);
        MakeSlot(row, scores);
    }

    static void OnResponseScoreFail() => PvpLobby.StayOnPage();

    void SetMainHubSlot(UTable_SpecialPVP row)
    {
        mainHubSlot.MakeSlot(row);
        descLabel.Text = Text(row.sp_guide_main_id);
    }

    void MakeSlot(UTable_SpecialPVP row, SpecialPvpScoreRes scores)
    {
        // The old slots go first, so that a second answer replaces the list and doesn't lengthen
        // it.
        attachedList.DestroyCells();
        var leagues = Tables.GetSpecialPVPTableList().Where(league => league.sp_league_group == row.sp_league_group);
        foreach (var league in leagues.OrderBy(league => league.sp_league_number))
        {
            var slot = attachedList.AddCell(grid.Object, preSlot);
            // A league that the answer doesn't mention gets an empty score, which the slot shows
            // as dashes.
            slot.MakeSlot(
                league,
                scores.listSpecialPvpLeagueScore.Find(score => score.SpecialPvpLeagueNumber == league.sp_league_number) ?? new()
            );
            slot.selectBtn.Clicked.Set(() => OnBtnSelect(slot));
        }
        Arrange(grid);
    }

    public void OnBtnSelect(SpecialPVPLeagueSlot slot)
    {
        if (slot.isLock || slot.SpecialPVPTable is not { } league)
            return;
        Player.selectSpecialPVPTable = league;
        // Counts on from PVP by the group's id and accepts only the five league teams; outside
        // that range currentTeamType stays as it was.
        if (eTeamType.PVP + (byte)league.pvp_group_id is >= eTeamType.PVP_LEAGUE_1 and <= eTeamType.PVP_LEAGUE_5 and var team)
            Player.currentTeamType = team;
        // The next line copies the team type that Player holds after this call to the account,
        // where AttackTeamType reads it in a special league.
        Player.SelectedSpecialPVPTeamInfoType();
        Account.currSpecialPVPTeamType = Player.selectedSpecialPVPTeamInfoType;
        Server.RequestSpecialPVPReward(answer => OnResponseRewardSuccess((SpecialPvpAchieveRes)answer), null, LeagueOf(league));
    }

    void ITakesAnswer<SpecialPvpAchieveRes>.Take(SpecialPvpAchieveRes answer) => OnResponseRewardSuccess(answer);

    void OnResponseRewardSuccess(SpecialPvpAchieveRes answer)
    {
        SpecialPvpAchieveRes = answer;
        // The rewards are handed over before the page changes, so the ranking page opens with this
        // league's list.
        PvpLobby.pvpRank.rewardRank.SetSpecialRewardList(answer);
        PvpLobby.ChangePVPPageType(EPVPPageType.NormalRankPage);
    }

    public void OnGoBack() => PvpLobby.ChangePVPPageType(EPVPPageType.ContentsHub);
}

/// <summary>One special league in the list of its group.</summary>
public sealed class SpecialPVPLeagueSlot : UIBaseCtrl
{
    static readonly string[] numerals = ["Ⅰ", "Ⅱ", "Ⅲ", "Ⅳ", "Ⅴ"];

    public TextureWidget bgTexture;
    public LeagueMark leagueMark;
    public SceneObject lockMark;
    public Label rankLabel,
        scoreLabel,
        titleLabel,
        leagueNumberLabel;
    public Button selectBtn;

    public UTable_SpecialPVP? SpecialPVPTable { get; private set; }
    /// <summary>
    /// False as long as no league is set, which is why OnBtnSelect checks for the league as well.
    /// </summary>
    public bool isLock => SpecialPVPTable?.sp_league_lock == 1;

    public void MakeSlot(UTable_SpecialPVP row, _SPECIAL_PVP_LEAGUE_SCORE_INFO standing)
    {
        // Set before the marks below, because isLock reads it.
        SpecialPVPTable = row;
        bgTexture.Picture = PictureOf(row.sp_league_img_id);
        lockMark.SetActive(isLock);
        selectBtn.Object.SetActive(!isLock);
        titleLabel.Text = Text(row.sp_league_title_id);
        // League numbers start at 1 and the array at 0, so number 3 takes index 2. A number
        // outside 1 to 5 finds no numeral and shows "1".
        leagueNumberLabel.Text = $"{Text(TextKey.League)} {numerals.ElementAtOrDefault(row.sp_league_number - 1) ?? "1"}";
        // Rank 0 means no rank yet and is shown as a dash, as is a score of 0.
        rankLabel.Text = standing.Rank == 0 ? "-" : UIRankMedal.Words(standing.Rank);
        scoreLabel.Text = standing.Score == 0 ? "-" : Text(TextKey.Point, $"{standing.Score:N0}");
        leagueMark.Show(standing.League);
    }
}
