/*
 * Fires projectiles and area explosions from templates written on the spot into a test battle,
 * then checks where they go, whom they strike and when they end. The constructor begins the
 * battle; a test then places dummies or monsters, launches something through Fire, Explode or an
 * opened notify, advances the clock and reads hit lists or positions. A template has to be added
 * before the launch that names it, and an enemy set before the shot that aims at it. At takes
 * metres to the side, ahead and up, so expected points follow from speed and time. The last tests
 * use the game's own content.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Studio;
using Kestrin.Studio.Scenes;

namespace Kestrin.Client.Tests;

public class ProjectileTests : NotifyFixture
{
    /// <summary>
    /// With a steady six metres a second, distances follow directly from time: half a second is
    /// three metres. Exact sets both homing delays to zero, so no waiting time has to be added to
    /// those sums.
    /// </summary>
    const string Steady = "speed='6' acceleration='0' ",
        Exact = "homing_delay_time='0' exact_delay_time='0' exact_Percent='100' is_trace_ground='false' ";

    /// <summary>
    /// xUnit makes a new instance for each test case, so each one starts with a battle just begun.
    /// A test that needs another hero or a second round calls Restart and Begin itself.
    /// </summary>
    public ProjectileTests() => Begin();

    /// <summary>From a metre above the leader's feet, straight ahead.</summary>
    static AProjectile Fire(string kind, string values, string more = "")
    {
        // The template is the small sphere plus one component of the given kind; anything in
        // "more" becomes a further component beside it, such as HomingApproach.
        AddTemplate("shot", $"<SphereCollider radius='0.2' /><{kind} {values} />{more}");
        var hit = FHitData.UseHitDataPool(Leader, Leader.ActorPosition, 0);
        Assert.True(Leader.SpawnProjectile(Templates.Find("shot"), At(0, 0, 1), Leader.ActorDirection, false, hit));
        // The search by type names no particular shot, so this relies on there being no other
        // projectile in the world.
        return World.Find<AProjectile>()!;
    }

    /// <summary>Where it was last seen.</summary>
    static Vector3 RunToItsEnd(AProjectile projectile)
    {
        // The transform is fetched while the projectile is alive, because its last position is
        // read after the projectile has ended.
        var transform = projectile.Transform;
        RunUntil(() => !projectile.Lives(), 20);
        return transform.LocalPosition;
    }

    /// <summary>
    /// The expected text holds one number for each dummy, at 3, 7 and 12 metres. By default a shot
    /// passes through the first two and ends before the third; life_distance 14 reaches it. A life
    /// of 600 ms at 6 m/s ends at 3.6 metres, past the first dummy alone.
    /// </summary>
    [Theory]
    [InlineData("", "1 1 0")]
    [InlineData("hit_count='1'", "1 0 0")]
    [InlineData("life_distance='14'", "1 1 1")]
    [InlineData("lifeType='Time' life_time='600'", "1 0 0")]
    [InlineData("is_only_target='true'", "0 1 0")]
    [InlineData("hitType='Overlap'", "0 0 0")]
    [InlineData("hitType='NonHit'", "0 0 0")]
    [InlineData("hitType='TickTime' tick_time='140' life_distance='4'", "2 0 0")] // it is in the body from 0.38 to 0.62 s
    public void A_straight_shot_strikes_as_its_template_says(string values, string hits)
    {
        Dummy[] row = [Place(0, 3), Place(0, 7), Place(0, 12)];
        // The middle dummy is the enemy, so is_only_target has to let the shot pass the nearer one
        // without a hit.
        Leader.SetEnemy(row[1]);
        RunToItsEnd(Fire("AProj_Straight", Steady + values));
        // Counts are cut off at two, so a 2 means "two or more": the TickTime case has to strike
        // repeatedly, but the exact number of ticks may vary with the step length.
        var counts = row.Select(dummy => Math.Min(2, dummy.Hits.Count));
        Assert.Equal(hits, string.Join(' ', counts));
    }

    /// <summary>
    /// The metres are worked out by hand. Speed 2 with acceleration 4 gives 2 + 4 / 2 = 4;
    /// acceleration 100 reaches the limit of 5 after 0.03 s, so about 5; a delay of half a second
    /// leaves 0.5 * 6 = 3.
    /// </summary>
    [Theory]
    [InlineData("speed='2' acceleration='4'", 4)]
    [InlineData("speed='2' acceleration='100' max_speed='5'", 5)]
    [InlineData(Steady + "begin_delay_time='500'", 3)]
    [InlineData("isUsingCurveSpeed='true' curveSpeedRate='8'", 4)]
    public void The_way_of_its_first_second(string values, float metres)
    {
        var shot = Fire("AProj_Straight", values);
        Run(1);
        AssertNear(At(0, metres, 1), shot.Transform.Position, 0.15f);
    }

    /// <summary>
    /// A life distance of 6 at 6 m/s lasts one second. Half way the shot is 3 metres ahead, 1 to
    /// the left and half a metre higher; at the end it is 6 ahead and 2 to the left, which is the
    /// widthRate.
    /// </summary>
    [Fact]
    public void A_curve_swerves_to_the_left_and_counts_its_launch_height_twice()
    {
        var shot = Fire("AProj_Curve", Steady + "life_distance='6' widthRate='2'");
        Run(0.5);
        // The ground's height is added to the expected points on top of the height given to At. On
        // a ground at zero the sum would make no difference.
        var ground = Leader.ActorPosition.Y;
        AssertNear(At(-1, 3, 1.5f + ground), shot.Transform.Position, 0.15f);
        AssertNear(At(-2, 6, 1 + ground), RunToItsEnd(shot));
    }

    /// <summary>
    /// The straight shots above show that hitType Overlap strikes nobody by itself, so the single
    /// hit expected here has to come from the explosion named in area_explosion_prefab.
    /// </summary>
    [Fact]
    public void A_thrown_one_arcs_to_the_enemy_and_explodes_once()
    {
        var enemy = Place(3, 4);
        Leader.SetEnemy(enemy);
        AddTemplate("bang", "<SphereCollider radius='2' /><AAreaExplosion />");
        var shot = Fire(
            "AProj_Parabola",
            Steady + "hitType='Overlap' animationCurve='0 0; 0.6 1; 1 0' area_explosion_prefab='bang'"
        );
        // The enemy at (3, 4) is 5 metres away. After 0.5 s the shot has gone 3 of them, which is
        // 0.6 of the way and thus the curve's highest key: 0.6 * (3, 4) = (1.8, 2.4).
        var peak = At(1.8f, 2.4f, 4);
        Run(0.5);
        AssertNear(peak, shot.Transform.Position, 0.25f);
        // The whole flight takes 5 / 6 s, so this second covers the landing and leaves time in
        // which a second explosion would show.
        Run(1);
        Assert.Single(enemy.Hits);
    }

    [Fact]
    public void A_homing_one_follows_its_target_but_not_into_its_next_life()
    {
        var monster = Still(ahead: 6);
        Leader.SetEnemy(monster);
        // NonHit keeps the shot from striking the monster, so that the place where it ends can be
        // compared with the place it was heading for.
        var shot = Fire("AProj_Homing", Steady + Exact + "hitType='NonHit'");
        monster.ActorPosition = At(2, 6);
        Run(0.3);
        var seen = monster.ActorPosition;
        // A changed key marks the same monster object as spawned anew. From here on the shot has
        // to keep to the last place it saw and ignore the move to the other side.
        monster.spawnCountKey++;
        monster.ActorPosition = At(-2, 3);
        AssertNear(seen with { Y = Leader.ActorPosition.Y }, RunToItsEnd(shot));
    }

    [Fact]
    public void A_homing_one_without_a_target_flies_on()
    {
        // With no enemy set the shot keeps its direction and ends 10 metres ahead, the same
        // default range that lets a straight shot strike at 7 metres but not at 12.
        AssertNear(At(0, 10, 1), RunToItsEnd(Fire("AProj_Homing", Steady + Exact)), 0.15f);
    }

    [Fact]
    public void A_homing_one_finds_a_target_before_its_pawn_and_speeds_up_near_it()
    {
        // The dummy behind is nearer, 2 metres against about 4.5, so a search by distance alone
        // would choose it. Angle_180 has to leave it out.
        var behind = Place(0, -2);
        var ahead = Place(2, 4);
        var shot = Fire(
            "AProj_Homing",
            Steady + Exact + "search_type='Angle_180'",
            "<HomingApproach check_distance='2' speed='9' acceleration='0' />"
        );
        // After 0.2 s the shot has flown 1.2 metres and is still more than 3 from its target,
        // outside the check distance of 2, so its speed is still 6. Nearer the target it becomes
        // 9.
        Run(0.2);
        Assert.Equal(6, shot.currentSpeed);
        RunToItsEnd(shot);
        Assert.Equal((9, 1, 0), (shot.currentSpeed, ahead.Hits.Count, behind.Hits.Count));
    }

    [Fact]
    public void One_that_starts_behind_a_pawn_can_still_strike_it()
    {
        var near = Place(0, 1.5f);
        AddTemplate("far", "<SphereCollider /><AProj_Straight is_check_instigator_collision='true' />");
        // The offset starts the shot 4 metres ahead, beyond the dummy at 1.5, so its forward
        // flight would not touch that dummy. The hit depends on is_check_instigator_collision.
        Open(Write("FireProjectile", "projectile='far'", "<offsetPosition z='4' />"));
        Steps(2);
        Assert.Single(near.Hits);
    }

    [Theory]
    [InlineData("FireProjectile", "projectile='fx/nothing'", "doesn't exist")]
    [InlineData("FireProjectile", "projectile='fx/heal'", "is no AProjectile")]
    [InlineData("FireAreaExplosion", "areaExplosion='fx/heal'", "is no AAreaExplosion")]
    [InlineData("FireSpiritPawn", "spiritPawnPrefab='fx/heal'", "is no ASpiritPawn")]
    public void A_wrong_template_costs_a_line_and_leaves_nothing_behind(string kind, string values, string error)
    {
        // The expected message is announced before the notify is opened, because opening it is
        // what raises the error.
        ExpectError(error);
        Open(Write(kind, values));
        Assert.Single(Errors);
        // The fx/heal template exists but lacks the wanted component. If a copy was placed to find
        // that out, its particle systems must be gone again.
        Assert.DoesNotContain(World.FindAll<ParticleSystem>(), system => system.Name.StartsWith("heal"));
    }

    // --- explosions ---

    static AAreaExplosion Explode(string values, string more = "")
    {
        // The blast reaches 2 metres around a point 5 metres ahead, the z of spawnOffset; the
        // tests below choose their places by this circle.
        AddTemplate("blast", $"<SphereCollider radius='2' /><AAreaExplosion {values} />{more}");
        Open(Write("FireAreaExplosion", "areaExplosion='blast'", "<spawnOffset z='5' />"));
        return World.Find<AAreaExplosion>()!;
    }

    /// <summary>Two stand in it, a third walks in after 0.2 s, and a fourth stands a metre outside.</summary>
    [Theory]
    [InlineData("", "1 1 0 0")]
    [InlineData("hit_start_delay_time='300'", "1 1 1 0")]
    [InlineData("hit_type='None'", "0 0 0 0")]
    [InlineData("hit_type='Normal'", "1 1 1 0")]
    [InlineData("hit_type='Normal' hit_count='1'", "1 0 0 0")]
    [InlineData("hit_type='Normal' life_scale_add='1'", "1 1 1 1")]
    [InlineData("hit_type='TimeHit' hit_time='500'", "3 3 3 0")]
    public void An_explosion_strikes_as_its_template_says_with_or_without_a_body(string values, string hits)
    {
        // The same template is run without and with a kinematic body, and both have to give the
        // same hits.
        foreach (var body in (string[])["", "<Body isKinematic='true' />"])
        {
            // Each round needs a world of its own, or dummies and hits of the round before would
            // mix into the counts.
            Restart();
            Begin();
            // The first two stand 1 metre from the centre. The fourth is 3.5 metres from it and is
            // reached just in the case where life_scale_add makes the blast grow.
            Dummy[] row = [Place(0, 4), Place(1, 5), Place(0, 20), Place(0, 8.5f)];
            var explosion = Explode("life_time='1300' " + values, body);
            Run(0.2);
            // By now a default explosion has already struck, so the newcomer is spared; a start
            // delay of 300 ms still catches it. With TimeHit each target has its own rhythm:
            // entering at 0.2 s and struck again every 0.5 s, the newcomer also gets three hits
            // before 1.3 s.
            row[2].ActorPosition = At(-1, 5);
            Run(1.2);
            Assert.False(explosion.Lives());
            Assert.Equal(hits, string.Join(' ', row.Select(dummy => dummy.Hits.Count)));
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("<Body isKinematic='true' />")]
    public void An_explosion_also_strikes_those_whom_a_chain_skills_film_hides(string body)
    {
        var hidden = Place(0, 4);
        // The layer and the camera flag are both set before the blast, because a default explosion
        // strikes right at its start.
        hidden.SetLayer(UGameStatices.CONST_LAYER_ACTOR_SKILL);
        Battle.isChainSkillCamera = true;
        Explode("life_time='500'", body);
        Steps(3);
        Assert.Single(hidden.Hits);
    }

    [Fact]
    public void An_explosion_follows_its_pawn_turns_and_ends_when_it_has_struck()
    {
        // The long life_time of nine seconds rules out an end by age, so the explosion can be seen
        // to end because of its one hit.
        AddTemplate(
            "whirl",
            "<SphereCollider /><AAreaExplosion hit_type='Normal' hit_count='1' is_shutdown_hitdone='true' life_time='9000' life_rotate_add='90' />"
        );
        Open(Write("FireAreaExplosion", "areaExplosion='whirl' positionTraceType='TraceInstigator'"));
        var explosion = World.Find<AAreaExplosion>()!;
        Leader.ActorPosition = At(0, 2);
        Run(1.2);
        AssertNear(Leader.ActorCenterPosition, explosion.Transform.Position);
        // The turn is a single quarter after 1.2 s; a smooth 90 degrees a second would already be
        // 108.
        AssertNear(Vector3.UnitX, explosion.Transform.Forward);
        // The dummy comes last, since its hit ends the explosion and the place and turn must be
        // checked before that.
        Place(0, 0.5f);
        Steps(2);
        Assert.False(explosion.Lives());
    }

    [Fact]
    public void An_explosion_leaves_a_fallen_monster_and_doesnt_follow_it_into_its_next_life()
    {
        var monster = Still(ahead: 6);
        AddTemplate("haze", "<SphereCollider /><AAreaExplosion hit_type='None' life_time='9000' />");
        var hit = FHitData.UseHitDataPool(monster, monster.ActorPosition, 0);
        const EAreaExplosionPositionType follow = EAreaExplosionPositionType.TraceInstigator;
        monster.SpawnAreaExplosion(Templates.Find("haze"), At(0, 0), Vector3.Zero, hit, false, false, false, follow);
        Steps(2);
        // The place is noted before the monster falls, since that is where the haze has to stay.
        var place = monster.ActorCenterPosition;
        monster.SubtractHealthPoint(1_000_000);
        Steps(2);
        // Being handed the same object again is the premise of the test: a haze that followed the
        // object alone would now jump to the new place.
        Assert.Same(monster, Spawn(monster.monsterTableID, ahead: 2));
        Steps(2);
        AssertNear(place, World.Find<AAreaExplosion>()!.Transform.Position);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_zone_takes_its_buff_back_from_who_leaves_it_and_when_it_ends(bool leaves)
    {
        var ability = Leader.GetNormalAttackAbility(default);
        // The debuff would last 60 s by itself, so its loss within about a second has to come from
        // leaving the zone or from the zone's end.
        SetRow(
            "active_skill_ability",
            ability,
            "ability1_category=DeBuff; ability1=AtkDown; ability1_ivalue1=50; ability1_time_value=60000; ability1_percent_value=-1"
        );
        var monster = Still(ahead: 5);
        Explode("hit_type='InOutBuff' life_time='1000'");
        Steps(2);
        Assert.True(monster.HasOnceBuff(UGameDefine.EOnceApplyType.AtkDown));
        if (leaves)
            monster.ActorPosition = At(0, 1);
        // The leaver is checked after 0.1 s, while the zone still has most of its second to live.
        // The one who stays is checked at 1.1 s, after the zone has ended.
        Run(leaves ? 0.1 : 1.1);
        Assert.False(monster.HasOnceBuff(UGameDefine.EOnceApplyType.AtkDown));
    }

    [Fact]
    public void A_fire_point_gives_its_shot_and_its_explosion_a_place_and_a_size()
    {
        AddTemplate(
            "points",
            """
            <ASpawnFireProjectilePoint><notifyFireProjectile projectileName="fx/shot_bow" useCustomPosition="true" useCustomScale="true" /></ASpawnFireProjectilePoint>
            <ASpawnFireAreaExplosionPoint><notifyFireAreaExplosion areaExplosionName="fx/burst_ice" useCustomPosition="true" useCustomScale="true" /></ASpawnFireAreaExplosionPoint>
            """
        );
        var points = Templates.Place("points")!;
        var shot = points.Get<ASpawnFireProjectilePoint>()!.NotifyFireProjectile!;
        var burst = points.Get<ASpawnFireAreaExplosionPoint>()!.NotifyFireAreaExplosion!;
        shot.CustomSpawnPosition = burst.CustomSpawnPosition = At(0, 9, 1);
        shot.CustomSpawnScaleRate = burst.CustomSpawnScaleRate = 2;
        // The dummy is 6.5 metres from the burst's centre along the ground, out of reach at the
        // normal size and within reach at double size.
        var dummy = Place(0, 2.5f);
        Open(shot);
        Open(burst);
        var arrow = World.Find<AProjectile>()!.Transform;
        // Position and size are compared before the clock moves on, because the arrow flies off
        // with the next steps.
        Assert.Equal((At(0, 9, 1), 2), (arrow.Position, arrow.LocalScale.X));
        Steps(2);
        Assert.Single(dummy.Hits); // within twice 3.5 metres
    }

    // --- the game's own ---

    [Fact]
    public void Every_shot_and_burst_of_the_game_strikes_its_target_once_and_ends()
    {
        var dummy = Place(1, 7);
        // Names are grouped by what stands before the first underscore, so fx/shot_bow falls under
        // fx/shot. A group that is missing gives an empty sequence and no error.
        var names = EffectBuilder.Names(new ContentFolder(Checkout.Path("content"))).ToLookup(name => name.Split('_')[0]);
        var shots = names["fx/shot"].Concat(names["fx/aimed"]).Select(name => Write("FireProjectile", $"projectile='{name}'"));
        var bursts = names["fx/burst"].Select(name => Write("FireAreaExplosion", $"areaExplosion='{name}' isAutoTarget='true'"));
        UAnimNotify[] all = [.. shots, .. bursts];
        Leader.SetEnemy(dummy);
        foreach (var notify in all)
            Open(notify);
        Run(3);
        // Without this lower limit the test would also pass if the content folder gave no names:
        // no notifies, no hits.
        Assert.True(all.Length > 50);
        Assert.Equal(all.Length, dummy.Hits.Count);
        Assert.Empty(World.FindAll<AProjectile>());
        Assert.Empty(Effects.Root.Children);
    }

    [Fact]
    public void An_archers_attack_hurts_when_its_arrow_arrives()
    {
        // The constructor has already begun a battle with the default hero, so it is restarted
        // with this one.
        Restart();
        Begin(hero: 131);
        var monster = Still(ahead: 7);
        var stat = monster.MyActorStat!;
        Leader.SetEnemy(monster);
        Leader.PlayAnim("Attack_01", 0);
        RunUntil(() => World.Find<AProjectile>() != null, 2);
        // Counted from the arrow's appearance, health must be untouched at 0.15 s and reduced by
        // 0.45 s. That ties the damage to the arrival and not to the start of the animation or the
        // shot.
        Run(0.15);
        Assert.Equal(stat.HealthPointMax, stat.HealthPoint);
        Run(0.3);
        Assert.True(stat.HealthPoint < stat.HealthPointMax);
    }
}
