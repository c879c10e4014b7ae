/*
 * Plays complete stages with the automatic mode and checks that they repeat, that the camera
 * returns after an intro, that the chain skill is reached in time and that damaged table rows do
 * no more than log an error. Most tests go through Win, which enlists the team, loads a stage and
 * runs it to its end, calling back after each frame so that a test can record something on the
 * way. Changed rows and the seed must be set before the stage is loaded.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Whole stages on automatic: they repeat exactly, and a wrong row doesn't keep them from their end.</summary>
public class WholeBattleTests : BattleFixture
{
    const int Ida = 2011,
        Tansy = 111;

    /// <summary>Linnet, Rook and Pipit, and Ida as tag hero.</summary>
    static readonly int[] team = [701, 711, 721, 0, 0, Ida];

    /// <summary>
    /// Only the tag hero can be exchanged; the other places come from the team. The death of the
    /// leader fails the test at once instead of after the limit of 300 s. If the current gameplay
    /// is of another kind or has no leader, nobody counts as fallen.
    /// </summary>
    static void Win(int stage, int grade, Action? afterFrame = null, int tagHero = Ida)
    {
        foreach (var (slot, unit) in team.Index().Where(place => place.Item != 0))
            Enlist(slot, slot == (int)ETeamSlotType.TeamSlot_TagForLeader ? tagHero : unit, grade);
        // From stage 2 on "Auto" also uses skills. Each zone looks it up anew.
        Player.playerSceneData.stageClearStage[10000] = 10021;
        Load(stage);
        WaitForOpening();
        Battle.SetChangeAutoType(EBattleGameAutoType.Auto, isForce: true);
        RunUntil(
            () =>
            {
                afterFrame?.Invoke();
                Assert.False(
                    (UGameplayInfo.instance as UGameplayInfo_Adventrue)?.LeaderRemotePawn?.IsDeath ?? false,
                    "The party has fallen"
                );
                return UInGamePlayerData.instance is { IsGameplayOver: true };
            },
            seconds: 300
        );
    }

    /// <summary>
    /// The running totals of every frame are compared, so a battle that merely ends alike isn't
    /// enough. The other seed must give another course, or the equality would say nothing about the
    /// seed.
    /// </summary>
    [Fact]
    public void The_same_seed_gives_the_same_battle_to_the_last_point_of_damage()
    {
        var first = Course(seed: 5);
        Assert.NotEqual(first, Course(seed: 6));
        Assert.Equal(first, Course(seed: 5));

        // Three zones, a boss with its break, chain skills and drops.
        static List<(long Dealt, long Taken)> Course(int seed)
        {
            Restart(seed);
            List<(long, long)> frames = [];
            Win(
                10091,
                grade: 4,
                () => frames.Add((Player.gameplayBattleLog.total_attack, Player.gameplayBattleLog.total_damage))
            );
            return frames;
        }
    }

    [Fact]
    public void An_intro_of_several_bosses_gives_the_camera_back_and_starts_the_fight()
    {
        const int firstStagesMossling = 1801;
        SetRow("monster", firstStagesMossling, "monster_grade=Boss; guard_stack=3");
        SetRow("stage_scene", FirstStage, "boss_camanim_prefab=camera/boss_intro; boss_intro_animation_delay=12");
        Load(FirstStage, team);
        const string pose = "Victory";
        HashSet<Engine.Transform> visited = [];
        // A boss counts as visited once it has been seen in its pose, and the set keeps it though
        // the pose ends. Asking for at least one keeps the wait from ending before the film has
        // begun.
        RunUntil(() =>
        {
            visited.UnionWith(Battle.SceneSpawnMonsters.Where(boss => boss.IsPlayingAnim(pose)).Select(boss => boss.Transform));
            return visited.Count > 0 && !Battle.gameplayHUD!.IsPlayingCinematic;
        });
        Assert.True(visited.Count > 1);
        Assert.Same(Leader.Transform, Battle.localCamera!.FollowTarget);
        RunUntil(() => Player.gameplayBattleLog.total_attack > 0, 20);
    }

    /// <summary>A strong team strikes rarely, but each monster of the first realm leaves a spark for the gauge.</summary>
    [Theory]
    [InlineData(10011)]
    [InlineData(10021)]
    [InlineData(10031)]
    [InlineData(10041)]
    [InlineData(10051)]
    [InlineData(10061)]
    [InlineData(10071)]
    [InlineData(10081)]
    [InlineData(10091)]
    public void A_strong_team_that_returns_to_the_first_realm_still_has_time_for_its_chain_skill(int stage)
    {
        float? full = null;
        Win(
            stage,
            grade: 5,
            () =>
            {
                // Only the first moment with a full gauge is kept, even if the gauge empties and
                // fills again. If that is at 40 s and the stage ends at 52 s, the 12 s left are
                // within the demanded 5 to 60.
                if (UGameplayInfo.instance is UGameplayInfo_Adventrue { LeaderRemotePawn.ChainGaugeRatio: >= 1 })
                    full ??= Stage.playTime;
            }
        );
        Assert.NotNull(full);
        Assert.InRange(Stage.playTime - full.Value, 5, 60);
    }

    /// <summary>
    /// The tag hero is replaced by Tansy, and the stage must count at least one chain skill for a
    /// weaker and for a stronger team.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    public void A_healer_as_tag_hero_earns_the_star_for_the_chain_skill_though_hardly_anybody_is_hurt(int grade)
    {
        Win(10041, grade, tagHero: Tansy);
        Assert.True(Stage.useChainCount > 0);
    }

    // The stage has six Mosslings (1002) in its two zones.
    [Theory]
    [InlineData("monster", 1002, "unit_id=98765", "1002")]
    [InlineData("monster", 1002, "monster_ai=monsterai/nobody", "nobody")]
    [InlineData("monster", 1002, "normal_attack_id=98765", "98765")]
    [InlineData("monster", 1002, "skill_id_1=98765", "98765")]
    [InlineData("monster", 1002, "passive_skill_id_1=98765", "98765")]
    [InlineData("monster", 1002, "drop_item_1_id=98765; drop_item_1_ratio=100", "98765")]
    [InlineData("monster_drop", 3, "drop_item_prefeb=templates/battle/nothing", "battle/nothing")]
    [InlineData("animset_binary_name", 9011, "monster_anim=animset/nothing", "nothing")]
    [InlineData("remote_skill_level", 70111, "skill_ability1=98765", "98765")]
    [InlineData("stage_scene", 10021, "spawn_prefeb=spawn/nothing", "spawn/nothing")]
    public void A_wrong_row_costs_one_line_and_never_the_battle(string table, int id, string cells, string named)
    {
        // Drops are rare, and a wrong one must fall.
        SetRow("monster", 1002, "drop_item_2_id=3; drop_item_2_ratio=50");
        // The row under test comes second, so it is laid over the raised drop. That drop has the
        // id 3, the very row that the case for monster_drop spoils.
        SetRow(table, id, cells);
        ExpectError(named);
        Win(10021, grade: 3);
        // Several monsters share the wrong row, yet it may be reported only once, and no other
        // error may follow from it.
        Assert.Single(Errors);
    }
}
