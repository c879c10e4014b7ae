/*
 * Fills the table of a member's war deeds, one row for each kind, and the total. Show joins the
 * member's counts with the points that the league gives, so the same deeds can be worth different
 * scores in different leagues. The rows and the total come from one list.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Dominion;

/// <summary>A member's deeds in a war: how often, and for how many points.</summary>
public sealed class WarDeeds : Component
{
    /// <summary>
    /// The numbers index the three label arrays, so the order here must match theirs, and each
    /// array needs a label for every kind.
    /// </summary>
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
    public Label totalScoreLabel;

    public void Show(_Guild_Domination_User_Action done, UTable_DominionLeague league)
    {
        (ACTION_TYPE Kind, int Title, int Count, int Points)[] deeds =
        [
            (ACTION_TYPE.Attack, TextKey.Attack_Sort, done.Attact, league.reward_guild_point_attack),
            (ACTION_TYPE.Conquer, TextKey.Conquer_Sort, done.Clear, league.reward_guild_point_clear),
            (ACTION_TYPE.Defense, TextKey.Deployment_Team, done.Defense, league.reward_guild_point_defense),
            (ACTION_TYPE.DefenseSuccess, TextKey.Defense_Success, done.DefenseSuccess, league.reward_guild_point_safe),
            (ACTION_TYPE.Reap, TextKey.Reap_Mana, done.Natural, league.reward_guild_point_natural),
            (ACTION_TYPE.Upgrade, TextKey.Upgrade_Sort, done.Build, league.reward_guild_point_build),
            (ACTION_TYPE.Item, TextKey.Use_Item, done.Item, league.reward_guild_point_item),
        ];
        // Three attacks at 50 points write 50 into the title, 3 into the count and 150 into the
        // score.
        foreach (var (kind, title, count, points) in deeds)
        {
            titleLabels[(int)kind].Text = $"{Text(title)} [9d9d9d]{Text(TextKey.Count_With_Score, $"{points:N0}")}";
            countLabels[(int)kind].Text = $"{count:N0}{Text(TextKey.Count)}";
            scoreLabels[(int)kind].Text = $"{count * points:N0}{Text(TextKey.Score)}";
        }
        // With two conquests at 100 besides, and nothing else, the total is 150 + 200 = 350.
        totalScoreLabel.Text = $"{deeds.Sum(deed => deed.Count * deed.Points):N0}{Text(TextKey.Score)}";
    }
}
