/*
 * Fills the history tab and the popup with one member's deeds. SetContent empties both lists and
 * asks the server, and the answer builds a cell for each ranked member and each past war. A touch
 * on a member's cell goes back to HistoryCtrl, which opens the popup through PopupCtrl and marks
 * that cell. The popup makes its own request and opens only when the answer is there. Closing it
 * takes the marks off again.
 */
using Kestrin.Client.Guild;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Dominion.Lobby;

/// <summary>The tab with past wars and the members' points. It stands on the tab's root.</summary>
public sealed class HistoryCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public SceneObject preRankSlot,
        preHistorySlot;
    public Grid rankGrid,
        historyGrid;
    public SceneObject noWarsYet;

    readonly List<History_RankSlot> rankSlotList = [];
    readonly List<History_HistorySlot> historySlotList = [];

    /// <summary>
    /// The old cells go before the request, so a refusal leaves an empty tab. The tabs then go out,
    /// and the next touch on one asks again.
    /// </summary>
    public void SetContent()
    {
        OnDisabled();
        UGameProtocol.instance.Req_GuildDominationHistory(
            Res_GuildDominationHistory_Success,
            _ => mainCtrl.AskAgainAtNextTouch()
        );
    }

    public void Res_GuildDominationHistory_Success(object inRes)
    {
        if (inRes is not GuildDominationHistoryRes history)
            return;
        // A member's slot is given this controller because its button reports back here; a war's
        // slot only displays.
        rankSlotList.Rebuild(rankGrid, preRankSlot, history.ListUserHistoryRank, (slot, member) => slot.SetSlot(this, member));
        historySlotList.Rebuild(historyGrid, preHistorySlot, history.ListHistory, (slot, war) => slot.SetSlot(war));
        // It was hidden before the request, so the notice shows only when an answer really holds
        // no wars, not while waiting for one.
        noWarsYet.SetActive(history.ListHistory.Count == 0);
    }

    /// <summary>
    /// The loop visits all slots, so the mark of an earlier choice goes out in the same pass that
    /// lights the new one.
    /// </summary>
    public void SelectRankSlot(History_RankSlot inRankSlot)
    {
        mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.ContributionInfo, inRankSlot.RankInfo.userNo);
        foreach (var slot in rankSlotList)
            slot.SetActiveSelectMark(slot == inRankSlot);
    }

    public void DisableAllRankSlotSelectMark() => rankSlotList.ForEach(slot => slot.SetActiveSelectMark(false));

    /// <summary>
    /// SetContent also uses this to empty the tab, so it has to work on lists that hold nothing
    /// yet.
    /// </summary>
    public override void OnDisabled()
    {
        rankSlotList.DestroyCells();
        historySlotList.DestroyCells();
        noWarsYet.SetActive(false);
    }
}

/// <summary>A past war.</summary>
public sealed class History_HistorySlot : Component
{
    /// <summary>
    /// Text is a text key, Plate tints the sprite of the result, and Foot is the lower colour of
    /// the label's gradient.
    /// </summary>
    readonly record struct Verdict(int Text, Color Plate, Color Foot);

    static readonly Verdict won = new(TextKey.Win, RGB(83, 148, 255), RGB(166, 222, 244)),
        lost = new(TextKey.Lose, RGB(239, 69, 69), RGB(223, 123, 123)),
        drawn = new(TextKey.Draw, RGB(166, 166, 166), RGB(183, 164, 154));

    public SceneObject enemyEmblemRoot,
        enemyUnearnedWinRoot;
    public GuildCrest playerCrest,
        enemyCrest;
    public Sprite stateBGSprite;
    public Label playerLevelLabel,
        playerNameLabel,
        playerScoreLabel,
        stateLabel,
        enemyLevelLabel,
        enemyNameLabel,
        enemyScoreLabel;

    /// <summary>
    /// Brings channels of 0 to 255 into the range 0 to 1 at full opacity, so 51 becomes 0.2.
    /// </summary>
    static Color RGB(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f, 1);

    /// <summary>
    /// Only the score of the own side comes from the past war. Emblem, level and name are those in
    /// the current guild info.
    /// </summary>
    public void SetSlot(_Guild_Domination_History inHistoryInfo)
    {
        var war = inHistoryInfo;
        // An empty record stands in when there is no guild info, so the lines below need no null
        // checks.
        var own = Player.playerGuildDominionData.playerGuildInfo ?? new();
        playerCrest.Show(own.EmblemId);
        playerLevelLabel.Text = $"Lv.{own.GuildLevel:N0}";
        playerNameLabel.Text = own.GuildName;
        playerScoreLabel.Text = $"{war.Score:N0}";

        // An enemy number of 0 means the guild had no opponent. The enemy side then shows the
        // unearned win and a score of 0.
        var hadEnemy = war.EnemyGuildNo != 0;
        enemyEmblemRoot.SetActive(hadEnemy);
        enemyUnearnedWinRoot.SetActive(!hadEnemy);
        enemyCrest.Show(war.EnemyEmblemId);
        enemyLevelLabel.Text = hadEnemy ? $"Lv.{war.EnemyLevel:N0}" : "";
        enemyNameLabel.Text = hadEnemy ? war.EnemyGuildName : Text(TextKey.UnearnedWin);
        enemyScoreLabel.Text = hadEnemy ? $"{war.EnemyScore:N0}" : "0";

        // The missing enemy is tested first, so such a war is won even at 0 to 0. Otherwise 120 to
        // 150 is lost and 90 to 90 is drawn.
        var verdict =
            !hadEnemy || war.Score > war.EnemyScore ? won
            : war.Score < war.EnemyScore ? lost
            : drawn;
        stateLabel.Text = Text(verdict.Text);
        stateLabel.GradientBottom = verdict.Foot;
        stateBGSprite.Color = verdict.Plate;
    }
}

/// <summary>A member with the points from all wars.</summary>
public sealed class History_RankSlot : Component
{
    public UIRankRow row;
    public UICharacterStatInform characterStatInform;
    public Sprite memberIconSprite;

    HistoryCtrl? historyCtrl;

    /// <summary>
    /// Starts as an empty record, so it is never null before SetSlot has run.
    /// </summary>
    public _Guild_Domination_History_Rank RankInfo { get; private set; } = new();

    public void SetSlot(HistoryCtrl inHistoryCtrl, _Guild_Domination_History_Rank inRankInfo)
    {
        historyCtrl = inHistoryCtrl;
        var member = RankInfo = inRankInfo;
        SetActiveSelectMark(false);
        row.selectBtn.Clicked.Set(OnBtnSelect);
        row.rank.Show(member.rank);
        // The stat view takes a unit record, so one is put together from the leader fields of the
        // ranking row.
        characterStatInform.SetCharacterStatByData(
            new UNetworkUnitData
            {
                unitTableID = member.leaderUnitId,
                unitLevel = member.leaderUnitLevel,
                unitGrade = member.leaderUnitGrade,
                ultimateGrade = member.leaderUnitUltimate,
                EquipCostumeNo = member.leaderCostume.CostumeNo,
                EquipCostumeTableID = member.leaderCostume.CostumeId,
            }
        );
        // A position without a row in the table gives image number 0.
        memberIconSprite.ShowImage(Tables.GetGuildMemberIconTable((int)member.position)?.guild_member_icon ?? 0);
        row.ShowName(UGameStatices.CalculUserLevel(member.userExp).Level, member.userName);
        row.ShowSecondLine($"{Text(TextKey.GuildDominion_Action_Point)} : {member.totalDominationPoint:N0}");
        row.scoreLabel.Text = $"{Text(TextKey.GuildDominion_Point)} {member.dominionPoint:N0}";
    }

    /// <summary>
    /// Does nothing until SetSlot has handed over the controller.
    /// </summary>
    public void OnBtnSelect() => historyCtrl?.SelectRankSlot(this);

    public void SetActiveSelectMark(bool inEnable) => row.myRankMark.SetActive(inEnable);
}

/// <summary>What a member did in the last war, deed by deed.</summary>
public sealed class ContributionInfoCtrl : UIPopupCtrl
{
    public MainCtrl mainCtrl;
    public WarDeeds deeds;
    public Button closeBtn;

    public void OpenWindow(long inUserNo) => Req_GuildDominationUserHistory(inUserNo);

    public void Req_GuildDominationUserHistory(long inUserNo) =>
        UGameProtocol.instance.Req_GuildDominationUserHistory(Res_GuildDominationUserHistory_Success, null, inUserNo);

    public void Res_GuildDominationUserHistory_Success(object inRes)
    {
        // The deeds are shown by the own guild's league. Missing guild info looks up league 0, and
        // if no row is found the popup stays shut.
        var league = Tables.GetDominionLeagueTable((int)(Player.playerGuildDominionData.playerGuildInfo?.League ?? 0));
        if (inRes is not GuildDominationUserHistoryRes answer || league == null)
            return;
        Open();
        closeBtn.Clicked.Set(OnBtnClose);
        deeds.Show(answer.UserAction, league);
    }

    public void OnBtnClose() => CloseWindow();

    /// <summary>
    /// The marks are cleared here and not in the button's handler, so closing by any route through
    /// this method removes them.
    /// </summary>
    public override void CloseWindow()
    {
        mainCtrl.historyCtrl.DisableAllRankSlotSelectMark();
        base.CloseWindow();
    }
}
