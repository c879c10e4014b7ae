/*
 * Lists the rivals from the lobby's last answer and decides whom the next match is against.
 * MakeContents completes the bots' data, sorts the rivals and builds a VersusSlot for each. The
 * target is kept in Player as a number and a bot flag, so the team page can ask for it through
 * NameTarget. Everything that picks a rival looks through the built slots, so MakeContents must
 * come first. VersusListChangeConfirm asks for new rivals against payment.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The rivals that the server offers: those who are left first, the weakest on top.</summary>
public sealed class VersusCtrl : UIBaseCtrl
{
    public Grid grid;
    public SceneObject copyVersusSlot;

    readonly List<VersusSlot> versusSlotList = [];

    /// <summary>
    /// Evaluated anew at each use, so it follows the current match status, and it keeps the order
    /// of the slots.
    /// </summary>
    IEnumerable<VersusSlot> Unfought => versusSlotList.Where(slot => slot.ServerData.MatchStatus == eMatchStatus.None);

    /// <summary>Nothing for a player.</summary>
    public static UTable_Bot? BotOf(_PVP_USER_FOR_MATCH_LIST rival) =>
        !rival.IsBot ? null
        : IsSpecial && Tables.GetSpecialPVPBotTable((int)rival.UserNo) is { } special ? special
        : Tables.GetPVPBotTable((int)rival.UserNo);

    public void MakeContents()
    {
        versusSlotList.DestroyCells();
        var rivals = PvpLobby.PvpServerUserRes?.MatchList ?? [];
        // Must come before the sorting, which reads the league and the score that are filled in
        // here.
        rivals.ForEach(CompleteBot);
        // Status decides first, then league, then score. Among unfought rivals, one in a lower
        // league with 900 points stands above one in a higher league with 100.
        var ordered = rivals
            .Where(rival => rival.MatchStatus != eMatchStatus.Playing)
            .OrderBy(rival => rival.MatchStatus)
            .ThenBy(rival => rival.PvpLeague)
            .ThenBy(rival => rival.Score);
        foreach (var rival in ordered)
        {
            var slot = versusSlotList.AddCell(grid.Object, copyVersusSlot);
            slot.MakeSlot(rival);
            slot.startBtn.Clicked.Set(() => OnBtnStartVersus(slot));
        }
        Arrange(grid);
    }

    static void CompleteBot(_PVP_USER_FOR_MATCH_LIST rival)
    {
        if (BotOf(rival) is not { } bot)
            return;
        // A bot's score is taken from its table row and replaces the one in the list. The league
        // is replaced only when none is given, by the player's own.
        rival.Score = bot.bot_score;
        if (rival.PvpLeague == ePvpLeagueType.NONE)
            rival.PvpLeague = Standing.leagueType;
    }

    public void OnBtnStartVersus(VersusSlot slot)
    {
        if (slot.ServerData.MatchStatus != eMatchStatus.None)
            return;
        // The target must be set before the page changes, because the team page asks for its name
        // and would otherwise settle on another rival.
        Aim(slot.ServerData);
        PvpLobby.ChangePVPPageType(EPVPPageType.TeamSetting);
    }

    static void Aim(_PVP_USER_FOR_MATCH_LIST rival)
    {
        Player.PvpTargetVersusUserNo = rival.UserNo;
        Player.PvpTargetVersusUserIsBot = rival.IsBot;
    }

    /// <summary>
    /// Both parts are needed: a bot's number is the key of a row in a bot table, so it can equal a
    /// player's number.
    /// </summary>
    static bool IsTarget(_PVP_USER_FOR_MATCH_LIST rival) =>
        rival.UserNo == Player.PvpTargetVersusUserNo && rival.IsBot == Player.PvpTargetVersusUserIsBot;

    /// <summary>Keeps the chosen rival, or else takes the first who is left. False when all were fought.</summary>
    public bool EnsureTarget()
    {
        // A rival who has been fought is no longer in this list. If that was the target, or no
        // target was set, the first one left takes its place.
        var left = Unfought.Select(slot => slot.ServerData).ToList();
        if (left.Count > 0 && !left.Exists(IsTarget))
            Aim(left[0]);
        return left.Count > 0;
    }

    /// <summary>Settles whom the next match is against, and gives the name. Empty when all were fought.</summary>
    public string NameTarget() => EnsureTarget() ? Unfought.First(slot => IsTarget(slot.ServerData)).nameLabel.Text : "";

    /// <summary>Opens the team page against the first rival who is left. False when all were fought.</summary>
    public bool SetAutoSelectVersusSlot()
    {
        if (Unfought.FirstOrDefault() is not { } slot)
            return false;
        OnBtnStartVersus(slot);
        return true;
    }
}

/// <summary>A rival with the team that defends.</summary>
public sealed class VersusSlot : UIBaseCtrl
{
    public UICharacterStatInform[] unitInfo;
    public Label nameLabel,
        guildNameLabel,
        rankPointLabel;
    public LeagueMark leagueMark;
    public Button startBtn;
    public SceneObject winMark,
        loseMark;

    public _PVP_USER_FOR_MATCH_LIST ServerData { get; private set; } = new();

    public void MakeSlot(_PVP_USER_FOR_MATCH_LIST rival)
    {
        ServerData = rival;
        nameLabel.Text = $"Lv.{rival.AccountLevel} {rival.UserName}";
        guildNameLabel.Text = rival.GuildName;
        rankPointLabel.Text = $"{rival.Score:N0}";
        var bot = VersusCtrl.BotOf(rival);
        // A bot goes by the name of its leading hero. If its row or that hero isn't found, the
        // name with the level stays.
        if (bot != null && Tables.GetUnitTable(bot.bot_leader_unit_id) is { } leader)
            nameLabel.Text = $"{Text(TextKey.PVP_AI)} {Text(leader.ui_string)}";
        // A bot's heroes come from its table row, a player's from the server's data. A bot without
        // a row shows an empty team.
        ShowTeam(rival.IsBot ? [.. bot?.GetUnitInfoList() ?? []] : TeamOf(rival));
        // A league without a table row falls back to the mark of the player's own league.
        leagueMark.Show(Tables.GetPVPTable((int)rival.PvpLeague) ?? LeagueMark.RowOf(Standing.leagueType));
        startBtn.Object.SetActive(rival.MatchStatus == eMatchStatus.None);
        winMark.SetActive(rival.MatchStatus == eMatchStatus.Win);
        loseMark.SetActive(rival.MatchStatus == eMatchStatus.Lose);
    }

    /// <summary>
    /// Empty places become null and aren't left out, so each hero keeps the place in the team. A
    /// number without a hero in the rival's list gives null too.
    /// </summary>
    static List<_UNIT_INFO?> TeamOf(_PVP_USER_FOR_MATCH_LIST rival) =>
        rival.Team.ConvertAll(place => place.UnitID == 0 ? null : rival.Unit.Find(hero => hero._nUnitNo == place.UnitNo));

    void ShowTeam(List<_UNIT_INFO?> heroes)
    {
        // Goes by the cards and not by the heroes: with three heroes and five cards, the last two
        // are cleared and keep nothing from before.
        foreach (var (place, card) in unitInfo.Index())
            card.SetCharacterStatByData(
                heroes.ElementAtOrDefault(place) is { } hero
                    ? new UNetworkUnitData(0, hero._nUnitId, hero._nGrade, hero._nUltimateGrade, hero._nExp)
                    {
                        unitLevel = hero._nLevel,
                    }
                    : null
            );
    }
}

/// <summary>Asks before rubies are paid for new rivals.</summary>
public sealed class VersusListChangeConfirm : UIPopupCtrl
{
    public Label needRubyCountLabel;

    public void MakeContents(int rubyCount)
    {
        Open();
        needRubyCountLabel.Text = $"{rubyCount:N0}";
    }

    public void OnBtnConfirm()
    {
        // The price in the label is only for show. The request carries no amount, just the mark
        // that it isn't free.
        PvpLobby.pvpRank.topRank.RequestNewRivals(isFree: false);
        CloseWindow();
    }
}
