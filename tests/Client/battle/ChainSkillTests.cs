/*
 * Plays the chain skill through, from the filling of the gauge to the departure of the tag hero,
 * together with the drops and the backdrop around it. A typical run enters with EnterWithTagHero,
 * fills the gauge and reserves the skill with Call, waits for a state or flag with RunUntil, and
 * ends in AssertBattleGoesOn. The helpers work on the one current battle, so table rows have to be
 * changed before entering, and camera values needed for comparison have to be read before the
 * skill begins.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Client.Battle.UIChainGauge;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class ChainSkillTests : HeroFixture
{
    static UIChainGauge Gauge => Leader.ChainGaugeUI!;

    /// <summary>
    /// Rows are changed before Enter because pawns read theirs when they are built. The fighter
    /// goes into slot 5, the tag hero's, and the zeros leave slots 1 to 4 as they are, so the
    /// healer leads.
    /// </summary>
    static void EnterWithTagHero()
    {
        var chain = Tables.GetRemoteSkillTable(Tables.GetRemoteStatTable(Fighter)!.chain_skill_id)!;
        // With 100 points to a full gauge, points and percent are the same number: 2 points show
        // as 2%.
        SetRow("remote_skill_level", chain.level1, "chain_skill_point=100");
        // The leader gets no attack animations, so that its own blows neither disturb the gauge
        // nor strike down a victim meant for the tag hero.
        SetRow("remote_ai", Healer, "attack_anim_1=None; attack_anim_2=None; attack_anim_3=None");
        Enter(Healer, 0, 0, 0, 0, Fighter);
    }

    /// <summary>
    /// Only reserves the skill and returns at once. The tag hero comes in later frames, and only
    /// when there is an enemy, so callers have to let time pass before they look.
    /// </summary>
    static void Call()
    {
        FillChainGauge();
        Hero(TagSlot).ReserveSkill(ESkillEnumType.ChainSkill, false);
    }

    /// <summary>
    /// The mask has to be read before the chain skill begins, because the film changes it while it
    /// runs. The tag hero must be gone, and the camera must follow the leader again.
    /// </summary>
    static void AssertBattleGoesOn(int cullingMask)
    {
        Assert.False(Battle.isTagChainSkill || Battle.isChainSkillCamera || Hero(TagSlot).Object.ActiveSelf);
        Assert.Equal(Layers.Named("Actor"), Leader.Object.Layer);
        Assert.Equal(cullingMask, Battle.localCamera!.WorldCamera.CullingMask);
        Assert.Same(Leader.Transform, Battle.localCamera.FollowTarget);
        Assert.False(Battle.localCamera.actorSkillCamera.ActiveSelf);
    }

    [Fact]
    public void TheGaugeFillsFromBlowsAndFromEachHundredthOfHealth()
    {
        EnterWithTagHero();
        // Half of 3 points is 1.5, which the gauge takes as 2.
        Leader.AddChainGauge(3, 0.5f);
        Assert.Equal(2, Leader.CurrChainGauge);
        Assert.Equal("2%", Gauge.inactivePercentLabel!.Text);

        // A hundredth of 2550 is 25.5. The first 25 fall short of it, and 1 more makes 26 and
        // earns a point. The blow of 1000 earns only one point, not 39. The last 25 earn none,
        // which shows that the count starts anew after each point: measured from full health, the
        // loss would pass the 41st hundredth at 1045.5.
        Leader.Union_HealthPoint = Leader.Union_HealthPointMax = 2550;
        var dummy = Dummy();
        foreach (var (damage, gauge) in new[] { (25, 2), (1, 3), (1000, 4), (25, 4) })
        {
            var result = EApplyAbilityResult.None;
            Leader.DamageForSubtractHealthPoint(
                dummy,
                damage,
                1,
                out _,
                false,
                0,
                ref result,
                false,
                EDamageFixedType.None,
                false
            );
            Assert.Equal(gauge, Leader.CurrChainGauge);
        }

        Assert.False(SkillsOf(TagSlot).IsEnableReserveSkill(ESkillEnumType.ChainSkill));
        // 500 points are far more than fit: the gauge stops at 100, and only then can the skill be
        // reserved.
        Leader.AddChainGauge(500, 1);
        Assert.Equal((100, EChainGaugeState.ELock), (Leader.CurrChainGauge, Gauge.CurrentState));
        Assert.True(SkillsOf(TagSlot).IsEnableReserveSkill(ESkillEnumType.ChainSkill));
    }

    /// <summary>
    /// The wait state is forced upon a hero of the field in the middle of its dash. No frame passes
    /// before the first checks, so setting the state must itself take hold of animation and camera;
    /// the start of the skill must give both back.
    /// </summary>
    [Fact]
    public void APoseOfAHeroOnTheFieldHoldsTheCameraUntilItsSkillBegins()
    {
        Enter(Fighter);
        Dummy();
        MakeReady(SkillsOf(0).MainSkill);
        Assert.True(Leader.ReserveSkill(ESkillEnumType.Main, false));
        RunUntil(() => Leader.MyVuzuAI!.NextAIState == VuzuAI_SkillDashFollowEnemy);
        Leader.MyVuzuAI!.ForceNextAIState = VuzuAI_ChainSkillWait;
        var camera = Battle.localCamera!;
        Assert.True(Leader.DisableDefaultAnim);
        Assert.Equal(camera.chainSmoothMoveSpeed, camera.smoothMoveSpeed);
        RunUntil(() => IsIn(0, VuzuAI_Skill), 3);
        Assert.False(Leader.DisableDefaultAnim);
        Assert.NotEqual(camera.chainSmoothMoveSpeed, camera.smoothMoveSpeed);
    }

    /// <summary>
    /// The same call that adds points in a party with a tag hero must do nothing here.
    /// </summary>
    [Fact]
    public void WithoutATagHeroTheGaugeStaysEmpty()
    {
        Enter(Fighter);
        Leader.AddChainGauge(50, 1);
        Assert.Equal(0, Leader.CurrChainGauge);
    }

    /// <summary>
    /// The order matters: the skill is called while there is no enemy and has to stay reserved
    /// until one appears. Both settings of the director must lead to the same end.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheTagHeroWaitsForAnEnemyStrikesAndLeavesAndItsVictimDiesOnlyThen(bool asFilm)
    {
        EnterWithTagHero();
        Settings.isChainSkillDirector = asFilm;
        var mask = Battle.localCamera!.WorldCamera.CullingMask;
        Call();
        Run(0.5);
        Assert.False(Hero(TagSlot).Object.ActiveSelf);

        var victim = Dummy(ahead: 7, health: 1);
        RunUntil(() => Battle.isTagChainSkill, 2);
        Assert.Equal((0, 1), (Leader.CurrChainGauge, Stage.useChainCount));
        // The skill is made ready first, so that only the running chain skill can be the reason
        // why it cannot be reserved.
        MakeReady(SkillsOf(0).MainSkill);
        Assert.False(SkillsOf(0).IsEnableReserveSkill(ESkillEnumType.Main));

        // One point of health makes the first hit deadly. Health reaches 0 at once, but death is
        // held back until the chain skill is over.
        RunUntil(() => HealthOf(victim) == 0, 10);
        Assert.False(victim.IsDeath);
        RunUntil(() => !Battle.isTagChainSkill, 10);
        Assert.True(victim.IsDeath);
        Run(2);
        AssertBattleGoesOn(mask);
        Assert.Equal(1, Leader.InGameActorSpeed);
        Assert.Equal(EChainGaugeState.EInactive, Gauge.CurrentState);
        Assert.Equal(Layers.Named("Actor"), victim.Object.Layer);
    }

    /// <summary>
    /// Waits for the very frame in which the culling mask changes and checks background and camera
    /// animation there, without another step, so a backdrop that comes one frame late is noticed.
    /// </summary>
    [Fact]
    public void TheFilmShowsItsHeroAndBackdropFromTheFrameInWhichTheSceneryGoes()
    {
        EnterWithTagHero();
        Settings.isChainSkillDirector = true;
        var camera = Battle.localCamera!.WorldCamera;
        var mask = camera.CullingMask;
        Dummy(ahead: 7);
        Call();
        RunUntil(() => camera.CullingMask != mask, 10);
        Assert.Equal(Palette.Plum, camera.Background);
        Assert.Equal(ECameraAnimState.CameraAnim, Battle.localCamera.CameraAnimMod.cameraAnimState);
        // It would still show what hangs on those who are hidden.
        Assert.False(Battle.localCamera.actorSkillCamera.ActiveSelf);
        const string rays = "rays_plants(Clone)";
        // In each frame in which the hero is shown alone it must stand within the middle 60% of
        // the picture's width, with the rays in place. They must be gone as soon as that ends.
        for (; Battle.IsHeroShownAlone; Steps(1))
        {
            Assert.InRange(camera.WorldToViewport(Hero(TagSlot).BodyCenter).X, 0.2f, 0.8f);
            Assert.NotNull(World.Find(rays));
        }
        Assert.Null(World.Find(rays));
    }

    /// <summary>
    /// Stops the skill in the dash, the wait and the strike in turn, since each state has taken
    /// hold of different things by then. Two more frames let the state do its work before it is
    /// broken off.
    /// </summary>
    [Theory]
    [InlineData(VuzuAI_TagRemoteDashMove)]
    [InlineData(VuzuAI_TagRemoteSkillWait)]
    [InlineData(VuzuAI_TagRemoteSkill)]
    public void AChainSkillThatIsStoppedGivesEverythingBack(EVuzuAIState state)
    {
        EnterWithTagHero();
        var mask = Battle.localCamera!.WorldCamera.CullingMask;
        Dummy(ahead: 7);
        Call();
        RunUntil(() => IsIn(TagSlot, state), 10);
        Steps(2);
        Battle.StopChainSkill();
        Run(3);
        AssertBattleGoesOn(mask);
        Assert.Equal(1, Leader.InGameActorSpeed);
    }

    /// <summary>
    /// The defeat comes in the middle of the skill and the revival 0.3 seconds later. The chain
    /// skill still has to come to its end by itself, within 15 seconds, and the stage must no
    /// longer count as over.
    /// </summary>
    [Theory]
    [InlineData(VuzuAI_TagRemoteDashMove)]
    [InlineData(VuzuAI_TagRemoteSkill)]
    public void APartyThatRunsOutOfTimeAndIsRevivedWithinAChainSkillFightsOn(EVuzuAIState state)
    {
        EnterWithTagHero();
        var mask = Battle.localCamera!.WorldCamera.CullingMask;
        Dummy(ahead: 7);
        Call();
        RunUntil(() => IsIn(TagSlot, state), 10);
        Battle.OnTimeOver();
        Run(0.3);
        Battle.GAMEPLAYHUD_ADVENTRUE!.StageFailCtrl!.Get<Fail_YouDiedCtrl>()!.ReviveServerSuccess();
        RunUntil(() => !Battle.isTagChainSkill, 15);
        Run(2);
        AssertBattleGoesOn(mask);
        Assert.False(Leader.IsDeath || Stage.IsGameplayOver);
    }

    /// <summary>
    /// Beyond 15 metres the camera takes a forward offset of -11: 16 metres bring it about, 2 leave
    /// the offset alone. Speed and offset must return to their earlier values whether the skill
    /// ends by itself or is stopped.
    /// </summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(16, false)]
    [InlineData(16, true)]
    public void TheCameraFollowsAsBeforeHoweverFarTheTagHeroHasCome(float metres, bool isStopped)
    {
        SetClientData(EClientGameDataID.TAG_Spawn_Offset, metres);
        EnterWithTagHero();
        var camera = Battle.localCamera!;
        var before = (camera.smoothMoveSpeed, camera.targetFowardOffset);
        Dummy(ahead: 7);
        Call();
        RunUntil(() => IsIn(TagSlot, VuzuAI_TagRemoteDashMove), 10);
        Assert.Equal(metres > 15 ? -11 : before.targetFowardOffset, camera.targetFowardOffset);
        if (isStopped)
            Battle.StopChainSkill();
        RunUntil(() => !Battle.isTagChainSkill, 15);
        Assert.Equal(before, (camera.smoothMoveSpeed, camera.targetFowardOffset));
    }

    /// <summary>
    /// The press on the gauge is dragged into the field and never released, so the tag hero is
    /// still being aimed when the battle ends. There is no strike that could send it away; the end
    /// itself has to do it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATagHeroThatIsBeingAimedLeavesWhenTheBattleEnds(bool isLost)
    {
        EnterWithTagHero();
        Run(1);
        var mask = Battle.localCamera!.WorldCamera.CullingMask;
        FillChainGauge();
        Hand.MoveTo(Battle.uiMainCamera!.WorldToScreen(Gauge.Transform.Position).AsVector2()).Press().MoveTo(new(700, 400));
        Run(0.3);
        Assert.True(IsIn(TagSlot, VuzuAI_TagRemoteSpawn));
        if (isLost)
            Leader.SubtractHealthPoint(Leader.Union_HealthPointMax, false, true);
        else
            Stage.IsGameplayOver = true;
        Run(1.5);
        AssertBattleGoesOn(mask);
    }

    /// <summary>
    /// At a speed of 0.01 the dash cannot cover the way to an enemy 9 metres ahead, so only the
    /// watchdog can end it. The extra second leaves time for the clearing up.
    /// </summary>
    [Fact]
    public void ADashThatNeverArrivesIsGivenUp()
    {
        SetClientData(EClientGameDataID.TAG_Skill_DashSpeed, 0.01f);
        EnterWithTagHero();
        var mask = Battle.localCamera!.WorldCamera.CullingMask;
        Dummy(ahead: 9);
        Call();
        RunUntil(() => Battle.isTagChainSkill, 2);
        Run(UVuzuAI_Remote.TAG_DASH_WATCHDOG_SEC + 1);
        AssertBattleGoesOn(mask);
        Assert.Equal(1, Leader.InGameActorSpeed);
    }

    [Fact]
    public void TheTagHeroAppearsBehindTheLeaderOrBesideWhoStandsThere()
    {
        Enter(Healer, 131, 0, 0, 0, Fighter);
        HoldStill();
        // The leader steps 5 metres away from the others, who stand still, so that the place
        // behind it is free in the first pass.
        Leader.ActorPosition += Battle.GameplayDirection * 5;
        var behind = Leader.ActorPosition - Battle.GameplayDirection * 2;
        foreach (var degrees in new[] { 0, 45 })
        {
            Hero(TagSlot).MyTagController!.SpawnTagRemote();
            var way = Hero(TagSlot).ActorPosition - Leader.ActorPosition;
            Assert.Equal(2, way.Length(), 0.01);
            Assert.Equal(degrees, Vectors.Angle(way, -Battle.GameplayDirection), 0.1);
            Hero(TagSlot).MyTagController!.FinishedTagRemote();
            // Puts the second hero on the spot that was just used. The next pass must therefore
            // swerve by 45 degrees and keep the distance of 2 metres.
            Hero(1).ActorPosition = behind;
        }
    }

    /// <summary>
    /// A full gauge alone does not set off the skill; it has to be locked first. Once locked it
    /// ignores new values, so setting it to 10 leaves 100, and playing the skill empties it.
    /// </summary>
    [Fact]
    public void AnArmedGaugeIsSetOffByTheNextSkillAndTheLeadersReturnEndsIt()
    {
        EnterWithTagHero();
        FillChainGauge();
        Assert.False(Leader.TryPlayChainSkill(Leader));
        Leader.OnLock_ChainGauge();
        Leader.SetChainGauge(10, false);
        Assert.Equal(100, Leader.CurrChainGauge);
        Assert.True(Gauge.activeEffect_Light!.IsActive);
        RunUntil(() => !Gauge.activeEffect_Light.IsActive, 1);

        Assert.True(Leader.TryPlayChainSkill(Leader));
        Assert.True(Hero(TagSlot).IsGod && SkillsOf(0).SubSkill.IsCurrentLockSkillIcon);
        Assert.Equal(0, Leader.CurrChainGauge);

        // The leader steps 1.5 metres aside and comes back. The return also lifts its
        // invulnerability and the lock on the icon, so a change to that movement can leave the
        // leader stuck in the chain skill.
        var start = Leader.ActorPosition;
        Leader.TagToTargetPosition();
        Run(0.5);
        Assert.Equal(1.5, Vector3.Distance(start, Leader.ActorPosition), 0.05);
        Leader.TagToDefaultPosition();
        Run(0.5);
        Assert.Equal(0, Vector3.Distance(start, Leader.ActorPosition), 0.05);
        Assert.False(Leader.IsGod || Leader.CanChainSkill || SkillsOf(0).SubSkill.IsCurrentLockSkillIcon);
    }

    [Fact]
    public void TheBackdropFillsWhatTheHudsCameraSees()
    {
        Enter(Fighter);
        var backdrop = Templates
            .Place("battle/chain-backdrop", Battle.uiMainCamera!.Object.Parent)!
            .Get<UIRootSetupChainSkillBG>()!;
        var camera = backdrop.Below<Camera>()!;
        // An empty viewport is set first, so that the full one found later can only come from the
        // backdrop's own setup.
        camera.Viewport = Vector4.Zero;
        backdrop.Initialize();
        Steps(2);
        Assert.False(backdrop.IsActiveChainSkillBG);
        Assert.Equal(0, Vector4.Distance(new Vector4(0, 0, 1, 1), camera.Viewport), 0.01);
        backdrop.IsActiveChainSkillBG = true;
        Assert.True(backdrop.texBackground!.IsVisible);
    }

    /// <summary>
    /// 10 percent of 12345 is 1234.5 and heals 1234. Cooldown counts are thousandths of a second,
    /// so 2000 takes off 2 seconds.
    /// </summary>
    [Theory]
    [InlineData("HP_UP", 300, 300, 0, 0)]
    [InlineData("HP_PER", 10, 1234, 0, 0)]
    [InlineData("Chain_UP", 7, 0, 7, 0)]
    [InlineData("CoolTime_UP", 2000, 0, 0, 2)]
    public void ADropFliesToItsGoalAndTakesEffectOnce(string kind, int count, int health, int gauge, float seconds)
    {
        SetRow("monster_drop", 90, $"type={kind}; count={count}", like: kind == "Chain_UP" ? 3 : 1);
        EnterWithTagHero();
        Leader.Union_HealthPointMax = 12345;
        Leader.Union_HealthPoint = 100;
        // Cooldowns stand still, so that whatever is missing afterwards was taken off by the drop.
        Battle.IsUpdateSkillCoolTimeSpeed = false;
        var cooling = SkillsOf(0).MainSkill.remainingCoolTime;

        var drop = ADropItem.Throw(
            Tables.GetMonsterDropTable(90),
            Leader.ActorCenterPosition + Vector3.UnitZ,
            Quaternion.Identity,
            Leader
        )!;
        Run(0.3);
        Assert.Equal((100, 0), (HealthOf(Leader), Leader.CurrChainGauge));
        RunUntil(() => !drop.Object.ActiveSelf, 2);
        // The drop has already taken effect on arrival; this second call must add nothing.
        drop.DestroyApplyDrop();
        Assert.Equal((100 + health, gauge), (HealthOf(Leader), Leader.CurrChainGauge));
        Assert.Equal(cooling - seconds, SkillsOf(0).MainSkill.remainingCoolTime, 0.001);
    }

    /// <summary>
    /// There is no gauge to fill, but the drop still needs a goal: it must end within a metre of
    /// the leader and leave the gauge at 0.
    /// </summary>
    [Fact]
    public void WithoutATagHeroASparkFliesToTheHero()
    {
        Enter(Fighter);
        const int Spark = 3;
        var start = Leader.ActorCenterPosition + 3 * Vector3.UnitZ;
        var drop = ADropItem.Throw(Tables.GetMonsterDropTable(Spark), start, Quaternion.Identity, Leader)!;
        RunUntil(() => !drop.Object.ActiveSelf, 2);
        Assert.InRange(Vector3.Distance(Leader.ActorCenterPosition, drop.Transform.Position), 0, 1);
        Assert.Equal(0, Leader.CurrChainGauge);
    }

    /// <summary>
    /// A list of five numbers drops two items, one of three drops none. The drops are asked for
    /// directly, without a fight, so the count over the whole world holds no others.
    /// </summary>
    [Theory]
    [InlineData("1/2/5/6/7", 2)]
    [InlineData("1/2/5", 0)]
    public void OfFourDropsOfAChainSkillTwoFall(string list, int count)
    {
        SetRow("remote_skill", Tables.GetRemoteStatTable(Fighter)!.chain_skill_id, $"str_striker_drop_1={list}");
        EnterWithTagHero();
        Hero(TagSlot).MyTagController!.SpawnDropItem();
        Assert.Equal(count, World.FindAll<ADropItem>().Count);
    }
}
