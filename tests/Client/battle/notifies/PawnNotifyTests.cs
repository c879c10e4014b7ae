/*
 * Checks the notifies that switch a state on a pawn, shake the camera, or bring a spirit or a
 * timed effect into the battle, and ends with a whole chain skill. Unlike its sister classes it
 * has no constructor that enters a battle: each test that needs one does so itself, because some
 * must first set client data, table rows or the line-up. Most tests open a notify, observe, close
 * it or let time run, and observe again.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>The notifies that switch something on a pawn or in the battle.</summary>
public class PawnNotifyTests : NotifyFixture
{
    /// <summary>
    /// A marker for the test rows, not a monster id: the tests compare with it and take the leader
    /// instead of spawning anything.
    /// </summary>
    const int TheLeader = 0;

    [Fact]
    public void All_55_kinds_run_with_their_defaults_on_any_owner()
    {
        Begin();
        // A hero, a boss, a common monster and a bare actor that is no pawn, so that a notify
        // which takes its owner for a pawn fails here. They are shared by all kinds, so later
        // notifies meet them as earlier ones left them.
        AAnimActor[] owners = [Leader, Still(Boss), Still(), new SceneObject().Add<AAnimActor>()];
        // Guards the loop below: with an empty or shortened table it would pass while testing
        // less.
        Assert.Equal(55, NotifyKinds.Records.Count);
        foreach (var kind in NotifyKinds.Records.Keys)
        foreach (var owner in owners)
        {
            var notify = UAnimNotifySystem.CreateNotify(NotifyKinds.Create(kind)!);
            Assert.Equal(kind, notify?.GetType().Name);
            Open(notify!, owner).NotifyEnd(owner);
            notify!.Dispose();
        }
        // Lets whatever the notifies set going run on after their windows have closed and they are
        // disposed of.
        Run(0.5);
    }

    /// <param name="expected">What is observed while the window is open, and after it.</param>
    [Theory]
    [InlineData("AnimSpeed", "", TheLeader, "0.5 1")]
    [InlineData("RotateSpeed", "speedRate='0'", TheLeader, "0 0")]
    [InlineData("NotBlocking", "", Mossling, "False True")]
    [InlineData("IgnoreIdle", "", Mossling, "False False")]
    [InlineData("BulletTime", "", Mossling, "0.1 1")]
    [InlineData("GhostState", "", Boss, "True/44 False/46")]
    [InlineData("GhostState", "GhostType='StartType'", Elite, "True/44 True/44")]
    [InlineData("GhostState", "GhostType='EndType'", Elite, "False/47 False/47")]
    [InlineData("SkillImmune", "", Elite, "True False")]
    [InlineData("SkillImmune", "", Mossling, "False False")]
    [InlineData("Die", "", Mossling, "True True")]
    [InlineData("Die", "", Boss, "False False")]
    public void A_window_switches_its_owner(string kind, string values, int monster, string expected)
    {
        // Set before the battle is entered; this 0.1 is the first number in the BulletTime row.
        SetClientData(EClientGameDataID.SPEED_NotifyBulletTime, 0.1f);
        Begin();
        AAIPawn owner = monster == TheLeader ? Leader : Still(monster);
        owner.IsGod = true;
        // Called once inside the window and once after it. For BulletTime it gives the leader's
        // speed relative to the owner's, so 0.1 means that the owner goes on at full speed while
        // the leader crawls. For GhostState it joins the flag with the blocking priority, which
        // the ghost lowers to 44 and which returns to 46 for the boss.
        object Observe() =>
            kind switch
            {
                "AnimSpeed" => owner.GetActorAnimSpeedRate(),
                "RotateSpeed" => owner.MyMovement!.rotationSpeedRate,
                "NotBlocking" => owner.ActiveBlocking,
                "IgnoreIdle" => owner.IsPlayDefaultAnimation,
                "BulletTime" => Leader.InGameActorSpeed / owner.InGameActorSpeed,
                "GhostState" => $"{owner.IsGhostMode}/{owner.BlockingPriority}",
                "SkillImmune" => owner.MyActiveSkillBuff!.IsNotifySkillImmune,
                _ => owner.IsDeath,
            };
        var notify = Open(Write(kind, values), owner);
        // Must be read before NotifyEnd, as the next call to Observe sees only the state after the
        // window.
        var during = Observe();
        notify.NotifyEnd(owner);
        // The invariant culture keeps the decimal point, so that 0.5 does not become 0,5 on some
        // machines.
        Assert.Equal(expected, FormattableString.Invariant($"{during} {Observe()}"));
    }

    [Theory]
    [InlineData(TheLeader, true)]
    [InlineData(Boss, true)]
    [InlineData(Elite, false)]
    public void Only_heroes_and_bosses_shake_the_camera(int monster, bool shakes)
    {
        Begin();
        APawn owner = monster == TheLeader ? Leader : Still(monster);
        // The camera has to come to rest first, or its own movement would count as a shake.
        Run(3);
        var camera = Battle.localCamera!.Transform;
        var before = camera.Position;
        Open(Write("CameraShake", "shakePrefab='camera/shake_heavy'"), owner);
        var farthest = 0f;
        for (var frame = 0; frame < 10; frame++)
        {
            Steps(1);
            // A shake swings back through its starting point, so the greatest distance over ten
            // steps is kept, not the last one.
            farthest = Math.Max(farthest, Vector3.Distance(before, camera.Position));
        }
        Assert.Equal(shakes, farthest > 0.05f);
    }

    [Fact]
    public void A_spirit_appears_at_the_enemy_and_strikes_for_its_pawn()
    {
        Begin();
        var enemy = Place(2, 6);
        Leader.SetEnemy(enemy);
        AddTemplate("spirit", "<ASpiritPawn />");
        Open(Write("FireSpiritPawn", "spiritPawnPrefab='spirit' isAutoTarget='true'", "<scale x='2' y='2' z='2' />"));
        var spirit = World.Find<ASpiritPawn>()!;
        // Hits pass over pawns on another layer, so the spirit has to share the one that Place
        // gave the dummy.
        spirit.Object.Layer = Leader.Object.Layer;
        Assert.Equal((enemy.ActorPosition, 2), (spirit.ActorPosition, spirit.ActorScale.X));
        // The spirit stands on the enemy itself, so a reach of 1 suffices from there, while the
        // leader is more than 6 m away.
        Open(Write("Hit", "FarDistance='1' Angle='180'"), spirit);
        Assert.Single(enemy.Hits);
        Open(Write("Die"), spirit);
        Steps(1);
        Assert.False(spirit.Lives());
    }

    [Fact]
    public void An_effect_scrolls_its_picture_and_ends_after_its_time()
    {
        var effect = new SceneObject();
        var renderer = effect.Add<MeshRenderer>();
        renderer.Material = new Material();
        effect.Add<UScrollingUVAnimation>();
        effect.Add<UEffectObjectLifeTime>().lifeTime = 0.6f;
        Run(0.5);
        // Half a second moves the picture by 0.5, read from the third part of its placing; the
        // object's 0.6 seconds are not yet over.
        Assert.Equal(0.5f, renderer.Material!.GetPlacing("_MainTex").Z, 0.02f);
        Run(0.2);
        Assert.False(effect.Lives());
    }

    [Fact]
    public void A_timed_effect_lasts_as_long_as_it_was_last_asked_for_and_falls_with_its_monster()
    {
        const string Copy = "glow(Clone)";
        Begin();
        AddTemplate("glow", "");
        var monster = Still();
        var glow = Write("EffectTimeLife", "effectPrefab='glow' time='1'", "<scale x='1' y='1' z='1' />");
        Open(glow, monster);
        Run(0.7);
        Open(glow, monster);
        Run(0.7);
        // At 1.4 seconds the first request would have ended, but the second, made at 0.7, has 0.3
        // left. It prolonged the one copy instead of adding another. Half a second later that time
        // is over too.
        Assert.Single(Effects.Root.Children, effect => effect.Name == Copy);
        Run(0.5);
        Assert.Null(World.Find(Copy));

        Open(glow, monster);
        monster.SubtractHealthPoint(monster.MyActorStat!.HealthPointMax, isIgnoreGameOver: true);
        Run(1.5);
        Assert.Null(World.Find(Copy));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_chain_skill_takes_the_camera_strikes_in_slow_motion_and_shows_everybody_again(bool hasCinema, bool skips)
    {
        // A Mossling with so much health that the skill's blows do not end the fight before the
        // slow motion and the return to normal speed are seen.
        SetRow("monster", 9001, "health=1000000", like: Mossling);
        Enlist(slot: 5, unit: 701);
        Enter(121);
        Settings.isChainSkillDirector = hasCinema;
        var monster = Spawn(9001);
        var stat = monster.MyActorStat!;
        // With both minds stopped, neither starts attacks of its own, so the loss of health
        // awaited below can be put down to the chain skill.
        monster.MyVuzuAI!.StopAI();
        Leader.MyVuzuAI!.StopAI();
        Leader.SetEnemy(monster);
        Leader.SetChainGauge(Leader.ChainGaugeMax, true);
        RunUntil(() => Hero(5).ReserveSkill(ESkillEnumType.ChainSkill, false), 10);
        RunUntil(() => Hero(5).IsActiveSkill, 10);
        Run(0.2);
        // Only with the director on does the skill take the camera and hide the monster.
        Assert.Equal((hasCinema, hasCinema), (Battle.isChainSkillCamera, !monster.mySkinnedMeshRenderer!.Enabled));
        if (skips)
            Battle.localCamera!.CameraAnimMod.SkipChainSkillCamera();

        RunUntil(() => stat.HealthPoint < stat.HealthPointMax, 3);
        // Whether the scene played out, was skipped or never ran, the monster must be visible by
        // the time it is hurt.
        Assert.True(monster.mySkinnedMeshRenderer.Enabled);
        RunUntil(() => Clock.Scale < 1, 1);
        RunUntil(() => !Battle.isTagChainSkill, 8);
        Assert.Equal(1, Clock.Scale);
    }
}
