using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>What one member has done in the running war, and what the league gives for it.</summary>
public sealed class ContributionInfoCtrl : FieldPopup
{
    public enum ACTION_TYPE
    {
        Attack,
        Conquer,
        Defense,
        DefenseSuccess,
        Reap,
        Upgrade,
        Item,
    }

    /// <summary>By <see cref="ACTION_TYPE"/>.</summary>
    public Label[] titleLabels,
        countLabels,
        scoreLabels;
    public Label totalScoreLabel,
        nameLabel;

    public void OpenWindow(_Guild_Domination_Current_Rank rankInfo)
    {
        if (Tables.GetDominionLeagueTable((int)(War.playerGuildInfo?.League ?? 0)) is not { } league)
            return;
        Open();
        nameLabel.Text = rankInfo.UserName;
        var total = 0;
        foreach (var action in Enum.GetValues<ACTION_TYPE>())
        {
            var (title, count, points) = RowOf(action, rankInfo.UserAction, league);
            titleLabels[(int)action].Text =
                $"{Text(title)} {Palette.Quiet.Paint(Text(TextKey.Count_With_Score, $"{points:N0}"))}";
            countLabels[(int)action].Text = $"{count:N0}{Text(TextKey.Count)}";
            scoreLabels[(int)action].Text = $"{count * points:N0}{Text(TextKey.Score)}";
            total += count * points;
        }
        totalScoreLabel.Text = $"{total:N0}{Text(TextKey.Score)}";
    }

    static (int Title, int Count, int Points) RowOf(
        ACTION_TYPE action,
        _Guild_Domination_User_Action done,
        UTable_DominionLeague league
    ) =>
        action switch
        {
            ACTION_TYPE.Attack => (TextKey.Attack_Sort, done.Attact, league.reward_guild_point_attack),
            ACTION_TYPE.Conquer => (TextKey.Conquer_Sort, done.Clear, league.reward_guild_point_clear),
            ACTION_TYPE.Defense => (TextKey.Deployment_Team, done.Defense, league.reward_guild_point_defense),
            ACTION_TYPE.DefenseSuccess => (TextKey.Defense_Success, done.DefenseSuccess, league.reward_guild_point_safe),
            ACTION_TYPE.Reap => (TextKey.Reap_Mana, done.Natural, league.reward_guild_point_natural),
            ACTION_TYPE.Upgrade => (TextKey.Upgrade_Sort, done.Build, league.reward_guild_point_build),
            _ => (TextKey.Use_Item, done.Item, league.reward_guild_point_item),
        };

    public override void CloseWindow()
    {
        if (IsActivePopup())
            mainCtrl.statusCtrl.DisableAllRankSlotSelectMark();
        base.CloseWindow();
    }
}
