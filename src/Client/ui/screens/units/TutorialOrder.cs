using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>During a tutorial, puts the hero that it is about first in the list.</summary>
public static class TutorialOrder
{
    /// <summary>The hero that is summoned in the tutorial on teams.</summary>
    const int Newcomer = 2011;

    readonly record struct Rule(int Target, Func<ScrollHero, int>? Then = null);

    static Rule? Of(int tutorial)
    {
        var player = Player;
        var row = Tables.GetTutorialConditionTable(player.currentTutorialID);
        return (TUTORIAL_ID)tutorial switch
        {
            TUTORIAL_ID.SummonAndTeamSetting => new(Newcomer, Free),
            TUTORIAL_ID.ConditionTutoFirstDie => new(player.firstDieTutorialUnitTableID, Free),
            _ when row == null => null,
            TUTORIAL_ID.HeroBuildUp or TUTORIAL_ID.SkillLevelUp => new(row.tutorial_item_id_1),
            TUTORIAL_ID.ConditionAwaken => new(row.tutorial_item_id_1, Free),
            TUTORIAL_ID.HeroEvolution => player.currentTutorialFlowID switch
            {
                23106 or 23126 => new(row.tutorial_item_id_1, hero => hero.Unit.unitGrade),
                23109 => new(row.tutorial_item_id_2),
                23116 => new(row.tutorial_item_id_3),
                _ => null,
            },
            _ => null,
        };

        int Free(ScrollHero hero) => player.netPlayerData.IsRegisteredTeam(hero.Unit.unitNo) ? 1 : 0;
    }

    /// <summary>All other heroes keep their order. Tutorials without a hero change nothing.</summary>
    public static List<ScrollHero> Sort(List<ScrollHero> heroes, int tutorial) =>
        Of(tutorial) is not { } rule
            ? heroes
            :
            [
                .. heroes
                    .OrderBy(hero => hero.Unit.unitTableID == rule.Target ? 0 : 1)
                    .ThenBy(hero => rule.Then?.Invoke(hero) ?? 0),
            ];
}
