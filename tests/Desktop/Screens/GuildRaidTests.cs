/*
 * Plays the guild raid from the list of bosses through the choice of bonuses and team to the
 * battle and back, and compares what the client shows with the raid on the server. OpenRaid founds
 * a guild for the player and waits for the list. The tests then drive the screen with scripts and
 * change the raid through OnServer, as other players would while the screen is open. A script that
 * appends ToBattle must have chosen a boss before it.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.GuildRaid;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class GuildRaidTests : MapTest
{
    /// <summary>
    /// Starts on the page of a chosen boss and ends when the battle shows its pause button.
    /// </summary>
    const string ToBattle = "click nextBtnTeamSetting\nsleep 0.5\ncheck texts\nclick startRaid\nwait buttonPauseMenu\n";

    static RaidCtrl Raid => World.Find<RaidCtrl>()!;

    /// <summary>The player is the only member, so that nobody else fights.</summary>
    void OpenRaid(Action<Call, GuildRaid>? given = null)
    {
        Open(
            "GuildRaidIntermission",
            call =>
            {
                var guild = Guild.Found(call.Store, "Lamps");
                guild.Add(call.Account, call.Now);
                // Runs after the player has joined and before the screen loads, so what it changes
                // in the raid is already there when the list appears.
                given?.Invoke(call, GuildRaid.Of(call, guild));
            },
            progress: 40051
        );
        Play("wait selectBtn");
        CloseMessages();
    }

    [Fact]
    public void ABossThatFallsBringsAStarAndTheSeasonABox()
    {
        // With 2,000 of 1,035,440 health left, one battle is enough to bring the boss down.
        OpenRaid((_, raid) => raid.Bosses[0].Health = 2000);
        var gold = Gold;
        // The second press on defence takes the first one back, so attack alone is paid for: 5,000
        // gold and bonus 1.
        Play(
            "expect 2,000 / 1,035,440\ncheck texts\nclick selectBtn\nsleep 1\nclick attack\nclick defence\nclick defence\ncheck texts"
        );
        Play(ToBattle + "wait goRetryButton 90\nsleep 1\nexpect The boss is asleep!\nexpect Bonus\ncheck texts");
        Assert.Equal(gold - 5000, Gold);
        Assert.Equal([1], Player.playerSceneData.ingameStartGuildRaidBuffTableIDList);
        AssertNothingBlocks();
        var end = GameEventLog.Events.Last(sent => sent.Values.ContainsKey("GetSuppressionPoint")).Values;
        // The last blow may take more than the boss had left, so 2,000 is only the lower bound.
        Assert.True(int.Parse($"{end["GetSuppressionPoint"]}") >= 2000);
        var points = Player.playerSceneData.ingameStartGuildIndividualPoint;
        Assert.True(points > 0);

        Play("click goRetryButton\nwait selectBtn");
        CloseMessages();
        Play("expect (1/1)\nexpect Tries left: 2/3\nclick rankingTab\nsleep 0.5\ncheck texts\nclick boxesTab\ncheck texts");
        Play("click boxRows/005\nexpect 48,000 ~ 96,000\nclick helpBtn\nclick nextBtn\nsleep 0.3\nexpect 2 / 3\nkey escape");
        // A week later the season is over. Its result has to be confirmed before the new season
        // shows 3/3 tries again.
        Play("later 7d\nclick raidTab\nwait seasonConfirmBtn\nsleep 0.3\nexpect Season rank (Rank 1)\nexpect x500\ncheck texts");
        var bar = World.Find<CommonTopMenuCtrl>()!;
        // The season's 500 come on top of what the battle brought. Single also demands that just
        // one of these labels is active.
        Assert.Equal($"{points + 500:N0}", bar.honorAndFriendShipLabel.Single(label => label.Object.ActiveInHierarchy).Text);
        Play("key enter\nsleep 1\nexpect Tries left: 3/3\nkey escape\nsleep 2");
        Assert.Null(World.Find<RaidCtrl>());
    }

    [Fact]
    public void ABossShowsWhoHasBegunToFightItMeanwhile()
    {
        OpenRaid();
        // Done after the list has loaded, so the client shows the boss as free until selectBtn is
        // pressed.
        OnServer(call => Occupy(call, GuildRaid.Of(call, Guild.Of(call))));
        // The message about it is gone by then.
        Play("expect not is fighting\nclick selectBtn\nsleep 5\nexpect is fighting\nexpect not Choose team");
    }

    [Fact]
    public void ABossIsShownAsOthersHaveLeftIt()
    {
        OpenRaid();
        Play("expect 1,035,440 / 1,035,440");
        // Both values change behind the open list, so the next page can show them only if the
        // client asks the server again.
        OnServer(call =>
        {
            var raid = GuildRaid.Of(call, Guild.Of(call));
            raid.Bosses[0].Health = 2000;
            raid.Points = 70_000;
        });
        Play("click selectBtn\nwait nextBtnTeamSetting\nexpect 2,000 / 1,035,440\nsleep 1\n" + ToBattle);
        Assert.Equal(70_000, Player.playerSceneData.ingameStartGuildRaidSuppressionPoint);
    }

    /// <summary>Somebody else fights a boss.</summary>
    static void Occupy(Call call, GuildRaid raid, int boss = 0)
    {
        raid.Bosses[boss].Fighter = Neighbours.Of(call.Store).Steps.Keys.First();
        raid.Bosses[boss].Since = call.Now;
    }

    [Fact]
    public void AFallenPartyIsRevivedOnceAndItsDamageStays()
    {
        OpenRaid();
        var rubies = Rubies;
        Play("click selectBtn\nsleep 1\n" + ToBattle + "sleep 12");
        // Ends the battle at once instead of waiting for its clock.
        UGameplayInfo.instance!.OnTimeOver();
        Play("wait reviveButton\nsleep 3\ncheck texts\nclick reviveButton\nclick Yes\nsleep 8\nexpect not Help them up?");
        // The revival costs 5 rubies.
        Assert.Equal(rubies - 5, Rubies);
        // The red edges of the screen and a break's blows must not stay over the result.
        var nearDeath = ((UIRemoteHealthGaugeBar)UGameplayInfo.instance.gameplayHUD!.PlayerHealthBar!).object_HpWarningHud!;
        var leader = UGameplayInfo.instance.GetLocalLeaderRemote()!;
        // Nine tenths of the full health, 900 of 1,000 for example, is a blow that switches the
        // warning on. The test must see it on before its absence at the end means anything.
        leader.SubtractHealthPoint(leader.MyActorStat!.Union_HealthPoint * 9 / 10);
        Until(() => nearDeath.ActiveSelf);
        var blows = UIBreakTimeMsg.Instance!;
        // Long enough that the message doesn't run out by itself before the result appears.
        blows.SetDuration(60);
        blows.StartBreakMsg();
        // The revival has been used, so this second end leads straight to the result.
        UGameplayInfo.instance.OnTimeOver();
        Play("wait goRetryButton\nsleep 1\nexpect All damage adds up");
        Assert.False(leader.IsPlayingAnim("Victory") || nearDeath.ActiveSelf || blows.objCombo.ActiveInHierarchy);
        var left = UGameplayInfo.instance.SceneSpawnBoss[0].MyActorStat!.HealthPoint;
        // The boss must have lost at least one point and still stand, hence 1 up to one below its
        // full 1,035,440.
        Assert.InRange(left, 1, 1_035_439);
        Play($"key escape\nwait selectBtn\nexpect {left:N0} / 1,035,440");
    }

    [Fact]
    public void TheListOpensAtTheBossThatWasFought()
    {
        OpenRaid();
        Play("click Hard\nsleep 1\nclick selectBtn\nsleep 1\n" + ToBattle);
        Play(
            "sleep 8\nclick buttonPauseMenu\nclick Button (Quit)\nwait goRetryButton\nsleep 1\nclick goRetryButton\nwait selectBtn"
        );
        // Yawning Bear is the boss that a freshly opened list shows, so its absence proves that
        // the list went to the one just fought.
        Play("sleep 1\nexpect Engine Old Nine\nexpect not Yawning Bear");

        // The same team is done for today.
        Play("click selectBtn\nsleep 1\nclick nextBtnTeamSetting\nsleep 0.5\nclick startRaid\nsleep 0.5");
        Play("expect This hero has fought a raid today.");
    }

    /// <summary>The step notes that it will open again, as a battle does that leads back to its boss.</summary>
    [Fact]
    public void AStepOfTheMapThatWasLeftForTheRaidOpensAgainAndChoosesNoBoss()
    {
        const string toShortcuts = "click riruVivCallBtn\nwait shortCutBtn\nsleep 1\nclick shortCutBtn\nsleep 1\n";
        OpenRaid();
        Play(toShortcuts + "click adventureBtn");
        WaitForMap();
        Play("click goOnBtn\nsleep 0.5\nclick nextStepBtn\nsleep 1\nclick teamManagerBtn\nsleep 2\n" + toShortcuts);
        Play("click guildBtn\nwait raidBtn\nsleep 2\nclick raidBtn\nwait selectBtn\nsleep 1\nexpect Yawning Bear");
        // Each escape goes back one level: from the raid to the guild, from there to the team's
        // page, and from that to the step of the map.
        Play("key escape\nwait raidBtn\nsleep 2\nkey escape\nwait Add places\nsleep 1\nkey escape\nwait teamManagerBtn");
    }

    /// <summary>Our own server never pauses a season and wakes a fallen boss at once, so the refusals are handed in.</summary>
    [Fact]
    public void AFallenBossLeadsBackToTheListAndACountedSeasonOutOfTheScreen()
    {
        OpenRaid();
        Play("click selectBtn\nsleep 1\nclick nextBtnTeamSetting\nsleep 0.5\nexpect Tries left: 3/3");
        // Calls the handler by its name, as if the server had refused the start of the battle.
        // This refusal leads back to the list, while the next one closes the whole raid after its
        // confirmation.
        Raid.Object.Send("OnFailedEnterStage", ResultCode.eGUILD_RAID_ALREADY_DIE_BOSS);
        Play("wait selectBtn\nsleep 0.5\nexpect not Linnet");
        Raid.Object.Send("OnResponseRaidFail", ResultCode.eGUILD_RAID_SEASON_CALCULATE_TIME);
        Play("sleep 0.5\nexpect not Tries left\nclick confirmButton\nsleep 2");
        Assert.Null(World.Find<RaidCtrl>());
        AssertNothingBlocks();
    }

    [Fact]
    public void ABusyBossStaysShutAndOtherScreensLeadBackToTheTeam()
    {
        OpenRaid(
            (call, raid) =>
            {
                Occupy(call, raid);
                // Enough for attack at 5,000, but the 2,000 left don't pay for defence too. That
                // is why bonus 1 alone is selected below, after escape has closed the message.
                call.Info.Gold = 7000;
            }
        );
        Play(
            "expect is fighting\nclick selectBtn\nsleep 0.5\nexpect not Choose team\nclick hard\nsleep 1\nclick selectBtn\nsleep 1"
        );
        Play("click attack\nclick defence\nsleep 0.5\nkey escape\nsleep 0.3");
        Assert.Equal([1], World.Find<RaidInfoCtrl>()!.GetSelectedBonusEffectTableIdList());
        Play("click btnGotoStatistics\nwait Hero statistics\nsleep 2\nkey escape\nwait nextBtnTeamSetting 5\nsleep 1");
        // The stage chosen under hard has to survive the trip to the statistics, and later those
        // to the hero's page and the store.
        Assert.Equal(300002, Raid.SelectBossInfoSlot!.StageEnterTable.id);
        Play("click nextBtnTeamSetting\nsleep 0.5\nclick leader\nwait detailBtn\nsleep 1\nkey escape\nwait startRaid\nsleep 1");
        Play("click goToStore\nsleep 3\nkey escape\nsleep 1\nkey escape\nwait startRaid 5\nsleep 1");
        Assert.Equal(300002, Raid.SelectBossInfoSlot!.StageEnterTable.id);
        Play("key escape\nwait nextBtnTeamSetting\nsleep 0.5\nkey escape\nwait selectBtn\nsleep 1");

        // Who goes home from a hero's page finds the list of bosses the next time.
        Play("click selectBtn\nsleep 1\nclick nextBtnTeamSetting\nsleep 0.5");
        Play(
            "click leader\nwait detailBtn\nsleep 1\nclick riruVivCallBtn\nwait lobbyBtn\nsleep 1\nclick lobbyBtn\nwait guildBtn\nsleep 3"
        );
        CloseMessages();
        Play(
            "click guildBtn\nwait raidBtn\nsleep 3\nclick raidBtn\nwait selectBtn\nsleep 1\nclick selectBtn\nwait nextBtnTeamSetting"
        );
        AssertNothingBlocks();
        Play("sleep 0.5\nkey escape\nwait selectBtn\nsleep 1");

        // Somebody else takes the boss while the player looks at a hero.
        Play("click selectBtn\nsleep 1\nclick nextBtnTeamSetting\nsleep 0.5\nclick leader\nwait detailBtn\nsleep 1");
        // Boss 0 has been taken since the start, and index 1 is the one for which the player is
        // choosing a team. Coming back from the hero must therefore end at the list and not at the
        // team.
        OnServer(call => Occupy(call, GuildRaid.Of(call, Guild.Of(call)), boss: 1));
        Play("key escape\nwait selectBtn\nsleep 1\nexpect not Choose team\nclick hell\nsleep 1\nclick selectBtn\nsleep 1");
        Play("expect Choose team");
    }
}
