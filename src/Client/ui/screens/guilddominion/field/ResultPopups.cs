/*
 * Leads the player through the end of a war: EndCtrl, then MVPCtrl, then RankingCtrl, then back to
 * the guild. ResultPopup.OpenWindow fills what the three have in common and then calls the popup's
 * own Show. Closing a popup calls its GoOn, which hands the same result to the next one through
 * PopupCtrl, so the server's answer travels along the whole chain. The slot classes each draw one
 * member, coloured by the side that the member fought on.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>One of the three popups at the end of a war. Closing one leads to the next, and the last to the guild.</summary>
public abstract class ResultPopup : FieldPopup
{
    public GuildSide playerSide,
        enemySide;
    public Label? resultLabel;
    public ClipPlayer animation;

    /// <summary>
    /// Kept for GoOn, which needs the result again when the popup closes.
    /// </summary>
    GuildDominationEndInfoRes? endInfo;

    /// <summary>
    /// Called last by OpenWindow, when the popup is open and both guild sides are filled.
    /// </summary>
    protected abstract void Show(GuildDominationEndInfoRes result);

    protected abstract void GoOn(GuildDominationEndInfoRes result);

    public void OpenWindow(GuildDominationEndInfoRes result)
    {
        endInfo = result;
        Open();
        playerSide.Show(War.playerGuildInfo);
        playerSide.ShowScore(result.TeamScore);
        playerSide.ShowUserCount(result.UserCount);
        enemySide.Show(War.enemyGuildInfo);
        enemySide.ShowScore(result.EnemyTeamScore);
        enemySide.ShowUserCount(result.EnemyUserCount);
        // A war that ran its time and one that ended early share the same word here; EndCtrl tells
        // them apart. An unknown state leaves the text empty.
        Write(
            resultLabel,
            result.GameEndState switch
            {
                eGuildDominationEndState.Win or eGuildDominationEndState.FastWin => Text(TextKey.Win),
                eGuildDominationEndState.Lose or eGuildDominationEndState.FastLose => Text(TextKey.Lose),
                eGuildDominationEndState.Draw => Text(TextKey.Draw),
                _ => "",
            }
        );
        Show(result);
    }

    public void OnBtnConfirm() => CloseWindow();

    /// <summary>
    /// The open state is read before the base call, which ends it. A popup that was already closed
    /// therefore does not lead on, and a second press on the button cannot open the next popup
    /// twice.
    /// </summary>
    public override void CloseWindow()
    {
        var wasOpen = IsActivePopup();
        base.CloseWindow();
        if (wasOpen && endInfo != null)
            GoOn(endInfo);
    }
}

/// <summary>Who has won, and how.</summary>
public sealed class EndCtrl : ResultPopup
{
    const string animName_Win = "UI_Animation_Dominion_Result_WIN",
        animName_Lose = "UI_Animation_Dominion_Result_LOSE",
        animName_TimeOver_Win = "UI_Animation_Dominion_Result_TIME_WIN",
        animName_TimeOver_Lose = "UI_Animation_Dominion_Result_TIME_LOSE",
        animName_TimeOver_Draw = "UI_Animation_Dominion_Result_TIME_DRAW";

    public SceneObject winRoot,
        loseRoot,
        drawRoot;
    public Label descLabel;

    protected override void Show(GuildDominationEndInfoRes result)
    {
        // Each state chooses three things together: the root to show, the line of text and the
        // clip. FastWin, for instance, shows winRoot like Win, but with the early-end line and
        // animName_Win. An unknown state yields nulls, which hide all three roots, empty the line
        // and skip clip and sound.
        var (outcome, line, clip) = result.GameEndState switch
        {
            eGuildDominationEndState.Win => (winRoot, TextKey.GuildDominion_End_Time_End, animName_TimeOver_Win),
            eGuildDominationEndState.Lose => (loseRoot, TextKey.GuildDominion_End_Time_End, animName_TimeOver_Lose),
            eGuildDominationEndState.Draw => (drawRoot, TextKey.GuildDominion_End_Time_End, animName_TimeOver_Draw),
            eGuildDominationEndState.FastWin => (winRoot, TextKey.GuildDominion_End_Fast_Win, animName_Win),
            eGuildDominationEndState.FastLose => (loseRoot, TextKey.GuildDominion_End_Fast_Lose, animName_Lose),
            _ => (null, 0, null),
        };
        foreach (var root in (SceneObject[])[winRoot, loseRoot, drawRoot])
            root.SetActive(root == outcome);
        descLabel.Text = outcome == null ? "" : Text(line);
        if (clip == null)
            return;
        animation.Replay(clip);
        // The sound follows the root and not the state, so Win and FastWin sound alike.
        UGameStatices.Play2DSound(
            outcome == winRoot ? USoundDefine.ESoundID.GuildDominion_Win
            : outcome == loseRoot ? USoundDefine.ESoundID.GuildDominion_Lose
            : USoundDefine.ESoundID.GuildDominion_Draw
        );
    }

    protected override void GoOn(GuildDominationEndInfoRes result) => mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.MVP, result);
}

/// <summary>The best member of both guilds, in four respects.</summary>
public sealed class MVPCtrl : ResultPopup
{
    /// <summary>
    /// The numbers are compared with the Type of the server's entries, so they must agree with it.
    /// The gaps are harmless, because the slots go by order and not by number.
    /// </summary>
    public enum ITEM_TYPE
    {
        /// <summary>The most points of all.</summary>
        None = 0,
        Clear = 2,
        Item = 6,
        DefenseSuccess = 7,
    }

    /// <summary>In the order of <see cref="ITEM_TYPE"/>.</summary>
    public MVP_ItemSlot[] itemSlots;

    protected override void Show(GuildDominationEndInfoRes result)
    {
        animation.Replay();
        // GetValues returns the values in ascending order, so slots 0 to 3 receive types 0, 2, 6
        // and 7. A type without an entry gives null, which SetSlot draws as an empty place.
        foreach (var (cell, type) in itemSlots.Zip(Enum.GetValues<ITEM_TYPE>()))
            cell.SetSlot(result.ListMvp.Find(best => (int)best.Type == (int)type));
    }

    protected override void GoOn(GuildDominationEndInfoRes result) =>
        mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.Ranking, result);
}

public sealed class MVP_ItemSlot : Component
{
    public SceneObject unitRoot,
        emptyUnitRoot,
        playerBGRoot,
        enemyBGRoot,
        emptyBGRoot;
    public TextureWidget unitTexture;
    public Sprite unitBattleTypeSprite;
    public Label unitLevelLabel,
        guildNameLabel,
        userNameLabel,
        scoreLabel,
        typeLabel;

    /// <summary>Nobody, the own guild, the other.</summary>
    public Color[] guildNameColors,
        typeColors;

    public void SetSlot(_Guild_Domination_Game_End_Mvp? mvpInfo)
    {
        // One index serves both colour arrays and the three backgrounds: 0 for nobody, 1 for the
        // own guild, 2 for the other. Each array must follow this order.
        var side =
            mvpInfo == null ? 0
            : IsOurs(mvpInfo.GuildNo) ? 1
            : 2;
        unitRoot.SetActive(mvpInfo != null);
        emptyUnitRoot.SetActive(mvpInfo == null);
        if (mvpInfo != null)
            ShowPortrait(
                unitTexture,
                unitBattleTypeSprite,
                unitLevelLabel,
                mvpInfo.leaderUnitId,
                mvpInfo.leaderUnitLevel,
                mvpInfo.leaderCostume
            );
        guildNameLabel.Text = mvpInfo?.GuildName ?? "";
        guildNameLabel.Color = guildNameColors[side];
        userNameLabel.Text = mvpInfo?.UserName ?? "";
        // Without a member the score is an empty text and not 0.
        scoreLabel.Text = $"{mvpInfo?.Point:N0}";
        typeLabel.Color = typeColors[side];
        // The array repeats the order of side, so exactly one background stays on.
        foreach (var (i, ground) in new[] { emptyBGRoot, playerBGRoot, enemyBGRoot }.Index())
            ground.SetActive(i == side);
    }
}

/// <summary>All who took part, by their points.</summary>
public sealed class RankingCtrl : ResultPopup
{
    public SceneObject preItem;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<Ranking_ItemSlot> rows = [];

    protected override void Show(GuildDominationEndInfoRes result)
    {
        animation.Replay();
        // Rows appear in the order of the server's list; nothing is sorted here, and the rank
        // comes with each member.
        rows.FillRows(grid, preItem, result.ListRank, (row, member) => row.SetSlot(member), "0000");
        scrollView.ResetPosition();
    }

    /// <summary>
    /// The chain ends here, so the result is not passed on.
    /// </summary>
    protected override void GoOn(GuildDominationEndInfoRes result) => mainCtrl.GoToGuild();
}

public sealed class Ranking_ItemSlot : Component
{
    public SceneObject myMark;
    public Sprite BGSprite;
    public Label rankLabel,
        guildNameLabel,
        nameLabel,
        pointLabel;

    /// <summary>No guild, the own guild, the other.</summary>
    public Color[] guildNameColors,
        nameColors,
        BGColors;

    public void SetSlot(_Guild_Domination_Game_End_Rank rankInfo)
    {
        rankLabel.Text = $"{rankInfo.Rank:N0}";
        guildNameLabel.Text = rankInfo.GuildName;
        // The guild's colour goes to the text's effect here, while the member's name below is
        // coloured itself.
        guildNameLabel.EffectColor = guildNameColors.Of(rankInfo.GuildNo);
        nameLabel.Text = rankInfo.UserName;
        nameLabel.Color = nameColors.Of(rankInfo.GuildNo);
        pointLabel.Text = $"{rankInfo.Point:N0}";
        BGSprite.Color = BGColors.Of(rankInfo.GuildNo);
        // The own row is found by comparing the nickname, as no other identity is looked at here.
        myMark.SetActive(rankInfo.UserName == Account.userNick);
    }
}
