using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.AnimSets;

/// <summary>An attack or a skill of a unit, as the tables tell it.</summary>
/// <param name="Row">Where it is written.</param>
/// <param name="Starts">The actions that can begin it; a loop and an end may follow.</param>
/// <param name="Abilities">What a strike does, in the two groups from which it can choose.</param>
/// <param name="Instants">Whether the skill has the first, second, third instant ability.</param>
/// <param name="Conditions">Whether the skill has the first, second condition.</param>
/// <param name="Distance">From how far it can be aimed.</param>
sealed record Move(
    CSVData Row,
    bool IsAttack,
    string[] Starts,
    string Loop,
    string End,
    bool Rushes,
    UTable_ActiveSkillAbility?[] Abilities,
    bool[] Instants,
    bool[] Conditions,
    UTable_DragDecal? Aim,
    bool HasOneTarget,
    float Distance
)
{
    public static IEnumerable<Move> Of(int unit, SetTables tables) =>
        tables.Rows.GetRemoteStatTable(unit) is { } hero
            ? OfHero(hero, tables.Rows)
            : OfMonster(tables.Monsters[unit], tables.Rows);

    static IEnumerable<Move> OfHero(UTable_RemoteStat hero, UGameTableManager rows)
    {
        foreach (var id in (int[])[hero.normal_attack_id, hero.main_skill_id, hero.sub_skill_id, hero.chain_skill_id])
        {
            // All levels of a skill have the same actions and aims.
            if (rows.GetRemoteSkillTable(id) is not { } skill || rows.GetRemoteSkillLevelTable(skill.level1) is not { } level)
                continue;
            var isAttack = id == hero.normal_attack_id;
            var starts =
                isAttack && rows.GetRemoteAITable(hero.id) is { } ai
                    ? Names(ai.attack_anim_1, ai.attack_anim_2, ai.attack_anim_3, ai.attack_anim_4, ai.attack_anim_5)
                    : Names(
                        level.start_anim1,
                        level.start_anim2,
                        level.start_anim3,
                        level.start_anim4,
                        level.start_anim5,
                        level.tag_skill_anim
                    );
            yield return new(
                level,
                isAttack,
                starts,
                level.loop_anim,
                level.end_anim,
                level.rush_speed > 0,
                [Ability(level.Skill_Abilitys1), Ability(level.Skill_Abilitys2)],
                [Any(level.Instant_abilitys1), Any(level.Instant_abilitys2), Any(level.Instant_abilitys3)],
                [Any(level.Condition1_Array), Any(level.Condition2_Array)],
                rows.GetDragDecalTable(level.drag_decal_id1),
                level.drag_type == EDraggableSkillType.SingleTarget,
                skill.drag_distance
            );
        }
        UTable_ActiveSkillAbility? Ability(int[] ids) => ids.Length > 0 ? rows.GetActiveSkillAbility(ids[0]) : null;
        static bool Any(int[] ids) => ids.Any(id => id != 0);
    }

    static IEnumerable<Move> OfMonster(IEnumerable<UTable_Monster> monsters, UGameTableManager rows)
    {
        const float oneTarget = 1.5f,
            aimed = 9;
        var attacks = monsters.Select(monster => monster.normal_attack_id).ToHashSet();
        var ids = monsters.SelectMany(monster =>
            new[]
            {
                monster.normal_attack_id,
                monster.skill_id_1,
                monster.skill_id_2,
                monster.skill_id_3,
                monster.skill_id_4,
                monster.skill_id_5,
                monster.skill_id_6,
                monster.skill_id_7,
                monster.skill_id_8,
                monster.skill_id_9,
                monster.skill_id_10,
            }
        );
        foreach (var id in ids.Distinct())
        {
            if (rows.GetMonsterSkillTable(id) is not { } skill)
                continue;
            var aim = rows.GetDragDecalTable(skill.drag_decal_id1);
            yield return new(
                skill,
                attacks.Contains(id),
                Names(skill.start_anim),
                skill.loop_anim,
                skill.end_anim,
                skill.rush_speed > 0,
                [rows.GetActiveSkillAbility(skill.skill_ability1), rows.GetActiveSkillAbility(skill.skill_ability2)],
                [skill.instant_ability1 != 0, skill.instant_ability2 != 0, skill.instant_ability3 != 0],
                [skill.condition1 != 0, skill.condition2 != 0],
                aim,
                aim is { drag_type: EDragableType.Touch, area_far_distance: <= oneTarget },
                aimed
            );
        }
    }

    static string[] Names(params string[] actions) => [.. actions.Where(name => name is not ("" or "None")).Distinct()];

    /// <summary>Every action that the unit must have for this.</summary>
    public IEnumerable<string> Actions => Names([.. Starts, Loop, End]);
}
