/*
 * Plays matches between two teams of the same heroes and checks their skills, their positions and
 * the result. Begin sets up both sides, gives each its tactics as stored text, changes to the
 * court and returns once the match clock runs. The tests then read the skill counters in Totals
 * and the heroes in Versus, whose first three places are the leader and two partners. Rows that
 * alter the rules are set before Begin.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>A team against its own copy, in a friendly match, which needs no server.</summary>
public class VersusBattleTests : BattleFixture
{
    const int TagHero = 141;

    static UGameplayInfo_PVP Versus => (UGameplayInfo_PVP)UGameplayInfo.instance!;
    static UGamePlay_BattleLog Totals => Player.gameplayBattleLog;

    /// <summary>
    /// Without an edit a side plays with the default tactics. A team has to name exactly three
    /// heroes, because two empty places and the tag hero follow, and the tag hero must land at
    /// index 5.
    /// </summary>
    static void Begin(Action<PVP_TacticsData>? own = null, Action<PVP_TacticsData>? theirs = null, int[]? team = null)
    {
        var account = Player.netPlayerData;
        var opponent = Player.netOtherPVPUserData;
        // Each hero is enlisted for the player, and the result also goes to the opponent under a
        // number that starts at 1. Zeros are empty places and are skipped.
        foreach (var (slot, unit) in ((int[])[.. team ?? Trio, 0, 0, TagHero]).Index().Where(place => place.Item != 0))
            opponent.unitDatas[slot + 1] = Enlist(slot, unit);
        account.CurrPVPTeamData!.SetUnits(account.CurrStageTeamData);
        opponent.pvpDefenseTeamData.SetUnits(account.CurrStageTeamData);
        opponent.pvpData.isFriendMatch = true;
        account.pvpTeamStrategy.StrategyInfo = Text(own);
        opponent.pvpDefenseTeamStrategy.StrategyInfo = Text(theirs);
        Player.playerSceneData.firstStageSceneTableID = UGameplayInfo_PVP.Court;
        Player.SceneChange(ESceneModeType.Scene_InGamePVP, Tables.GetStageScene(UGameplayInfo_PVP.Court)!.scene_file);
        Steps(2);
        RunUntil(() => Versus.gameplayHUD!.isEnableGameplayTime);

        static string Text(Action<PVP_TacticsData>? edit)
        {
            var tactics = new PVP_TacticsData();
            tactics.SetDefault();
            edit?.Invoke(tactics);
            return tactics.OutData();
        }
    }

    [Theory]
    [InlineData(SkillSequenceApplyType.PlayOnce, true)]
    [InlineData(SkillSequenceApplyType.PlayRepeat_Fixed, false)]
    [InlineData(SkillSequenceApplyType.PlayRepeat_CoolTime, false)]
    public void ASequenceIsFollowedInItsOrderAndConditionsHoldSkillsBack(SkillSequenceApplyType type, bool othersFollow)
    {
        SetRow("define", (int)DEFINE_VALUE.PVP_HEALTH_CORRECTION, "value=20");
        Begin(
            own: tactics =>
            {
                // The steps hold the skills 0 to 5, so after the reversal steps[2] is skill 3 and
                // steps[4] is skill 1. Hence counter 3 must move first and counter 1 second.
                var steps = tactics.skillSequenceData.sequenceList;
                steps.Reverse();
                steps[2].isEnable = steps[4].isEnable = true;
                tactics.skillSequenceData.applyType = type;
            },
            theirs: tactics =>
            {
                var leader = tactics.basicAIData.unitSkillUseControlData[0].skillCondition_Main;
                leader.isEnable = true;
                leader.SetData(0, SkillUseConditionType.MaxHP_Less, 10, true);
                tactics.basicAIData.unitCollectSkillPriorityIndex[1] = 3;
            }
        );
        var used = Totals.mySkillUseCount;
        RunUntil(() => used[..6].Sum() == 1);
        Assert.Equal([0, 0, 0, 1, 0, 0], used[..6]);
        RunUntil(() => used[..6].Sum() == 2);
        Assert.Equal([0, 1, 0, 1, 0, 0], used[..6]);
        // Of the first five skills, a repeated sequence supplies all, from 1 and 3 only. PlayOnce
        // has finished its two steps by then, so at least one other skill is among the five.
        RunUntil(() => used[..6].Sum() == 5, 90);
        Assert.Equal(othersFollow, used[1] + used[3] < 5);

        // The condition on the leader's main skill keeps counter 0 at zero. The priority order has
        // become 0, 3, 2, 3, without hero 1, and so the counters 2 and 3 stay at zero as well.
        // Counter 1 must have moved, or the zeros would prove nothing.
        var theirs = Totals.enemySkillUseCount;
        Assert.Equal((0, 0, 0), (theirs[0], theirs[2], theirs[3]));
        Assert.True(theirs[1] > 0);
    }

    /// <summary>
    /// With no wound both sides are equally healthy and the player wins; a single lost point is
    /// enough to turn the result.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void WhenTheTimeIsOverTheHealthierPartyWinsAndATieIsThePlayers(int wound, bool isWon)
    {
        Begin();
        Versus.PlayerLeaderRemote!.SubtractHealthPoint(wound);
        Stage.saveInGameplayRemainTime = 0.1f;
        RunUntil(Versus.IsEnableBackButton);
        Assert.Equal(isWon, Versus.isLocalplayerVictory);
        Assert.True(Stage.isBurningTime);
        Assert.Equal("000", Versus.GAMEPLAYHUD_PVP!.uiObjects_PVP!.remainTime!.Text);
    }

    [Fact]
    public void AWideLeaderHidesNoPartnerInThePictureOfVictory()
    {
        const int rook = 711;
        const float shieldReach = 1.4f;
        Begin(team: [rook, 121, 521]);
        Stage.saveInGameplayRemainTime = 0.1f;
        RunUntil(Versus.IsEnableBackButton);
        var leader = Across(Versus.playerRemotes[0]!.BodyCenter);
        // This is how far the shield reaches from the leader in the picture, as a share of its
        // width. The absolute value is needed because the camera may see the world's x axis
        // running to the left.
        var hidden = MathF.Abs(Across(Versus.playerRemotes[0]!.BodyCenter + Vector3.UnitX * shieldReach) - leader);
        foreach (var partner in Versus.playerRemotes[1..3])
            // Beyond the shield, and before the panels at both sides.
            Assert.InRange(MathF.Abs(Across(partner!.BodyCenter) - leader), hidden, 0.2f);

        static float Across(Vector3 spot) => Versus.localCamera!.WorldCamera.WorldToViewport(spot).X;
    }

    [Fact]
    public void BothChainSkillsEndAndThePartiesKeepApart()
    {
        Begin();
        Run(8);
        var heroes = World.FindAll<ARemotePawn>().ToList();
        // Every pair is tested, and a hero's comparison with itself is let through, since that
        // distance is 0 and the wait would never end.
        RunUntil(() =>
            heroes.All(a => heroes.All(b => a == b || UGameStatices.GetDistance2D(a.ActorPosition, b.ActorPosition) > 0.8))
        );
        // Both gauges are filled at the same moment, so the two skills compete. The last counter
        // is the chain skill's; each side must have used it once, and neither may still be
        // playing.
        foreach (var leader in (ARemoteLeaderPawn[])[Versus.PlayerLeaderRemote!, Versus.MatchLeaderRemote!])
            leader.SetChainGauge(leader.ChainGaugeMax, true);
        RunUntil(() => Totals.mySkillUseCount[^1] == 1 && Totals.enemySkillUseCount[^1] == 1 && !Versus.isTagChainSkill);
    }

    [Fact]
    public void OpponentsFaceTheOpeningFilm()
    {
        Begin();
        // For directions of length 1, a product below -0.9 means at most about 26 degrees away
        // from looking straight against the direction of play.
        foreach (var hero in Versus.matchRemotes[..3].OfType<ARemotePawn>())
            Assert.True(Vector3.Dot(hero.ActorDirection, Versus.GameplayDirection) < -0.9f, $"{hero.Name} has turned away");
    }

    [Fact]
    public void PartnersDontHideTheirLeader()
    {
        SetRow("define", (int)DEFINE_VALUE.PVP_HEALTH_CORRECTION, "value=20");
        Begin(team: [121, 521, 641]);
        Run(3);
        const int frames = 1200;
        var hidden = new int[2];
        // A side is counted at most once a frame, even if both partners stand before the leader.
        // Up to 200 of the 1200 frames are allowed, because heroes pass each other in a fight.
        for (var i = 0; i < frames; i++)
        {
            Steps(1);
            foreach (var (side, party) in ((ARemotePawn?[][])[Versus.playerRemotes, Versus.matchRemotes]).Index())
                if (IsBefore(party[1]!, party[0]!) || IsBefore(party[2]!, party[0]!))
                    hidden[side]++;
        }
        Assert.All(hidden, count => Assert.InRange(count, 0, frames / 6));

        // As the camera sees them, which looks across the field.
        static bool IsBefore(ARemotePawn partner, ARemotePawn leader)
        {
            var towardsCamera = Vector3.UnitX;
            var between = partner.ActorPosition - leader.ActorPosition;
            // A partner hides the leader if it is less than 0.6 m away along the field and 0.3 to
            // 2.5 m nearer to the camera.
            return MathF.Abs(Vector3.Dot(between, Versus.GameplayDirection)) < 0.6f
                && Vector3.Dot(between, towardsCamera) is > 0.3f and < 2.5f;
        }
    }

    /// <summary>
    /// The second wait runs into its time limit if the hero is left without a new choice after the
    /// interruption.
    /// </summary>
    [Fact]
    public void AHeroWhoseReservedSkillIsInterruptedChoosesAgain()
    {
        Begin();
        var leader = Versus.PlayerLeaderRemote!;
        RunUntil(() => leader.IsReserveSkill);
        leader.UnReserveSkill(true);
        RunUntil(() => leader.IsReserveSkill);
    }

    [Fact]
    public void NeitherSideWinsEveryMatchOfEqualTeams()
    {
        SetRow("define", (int)DEFINE_VALUE.PVP_HEALTH_CORRECTION, "value=1");
        HashSet<bool> winners = [];
        // The set holds at most the two possible winners, so the loop ends as soon as each side
        // has won once. The seeds are fixed, which makes the outcome the same in every run.
        for (var seed = 1; seed <= 8 && winners.Count < 2; seed++)
        {
            Restart(seed);
            Begin();
            RunUntil(() => Versus.victoryLeader != null, 150);
            winners.Add(Versus.victoryLeader!.IsLocalPlayer);
        }
        Assert.Equal(2, winners.Count);
    }
}
