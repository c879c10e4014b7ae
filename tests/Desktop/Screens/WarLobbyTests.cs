/*
 * Plays the territory war on screen through scripts of clicks, waits and expectations, and uses
 * OnServer callbacks to arrange or check the server's half of the same state. Tests begin at
 * OpenGuild or at OpenLobby, which builds on it, and go on to signing up, the field, rewards,
 * ranks or history. The script's later step moves the clock instead of waiting, while HoldAnswer,
 * LoseRequest and RefuseRequest disturb the traffic at a chosen moment.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Dominion.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using FieldCtrl = Kestrin.Client.Dominion.Field.MainCtrl;

namespace Kestrin.Desktop.Tests;

/// <summary>The territory war from the guild's screen to its rewards.</summary>
public sealed class WarLobbyTests : MapTest
{
    /// <summary>
    /// The long war test waits for the choosing of opponents and then for the way in, with limits
    /// of 12 and 11, so a much longer matching would run out those waits.
    /// </summary>
    protected override TimeSpan WarMatching => TimeSpan.FromSeconds(20);

    /// <summary>
    /// Looked up anew at each use, because Restart and scene changes can replace the objects; a
    /// stored reference could point at a screen that is gone.
    /// </summary>
    static InformationCtrl Information => World.Find<InformationCtrl>()!;
    static FieldCtrl Field => World.Find<FieldCtrl>()!;

    /// <param name="isLedByNeighbour">Else the player is the master, or a stranger is.</param>
    void OpenGuild(eGuildPosition position, bool isLedByNeighbour = false)
    {
        Open(
            "Guild",
            call =>
            {
                // Whoever stands first in the guild steps down to member before the player joins,
                // so a player added as Master doesn't become a second master beside them.
                var guild = Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("SoupClub"));
                if (!isLedByNeighbour)
                    guild.Members[0].Position = eGuildPosition.Member;
                guild.Add(call.Account, call.Now).Position = position;
            },
            progress: 50091
        );
        CloseMessages();
    }

    void OpenLobby(eGuildPosition position, bool isLedByNeighbour = false)
    {
        OpenGuild(position, isLedByNeighbour);
        Play("click pvpBtn\nwait helpWindow\nsleep 0.5\ncheck texts\nclick nextBtn\ncheck texts\nkey escape\nsleep 0.5");
    }

    void OnWar(Action<Call, War> act) => OnServer(call => act(call, War.Of(call)!));

    /// <summary>
    /// Each stage needs the state left by the one before: the sign-up, the tile taken, the server's
    /// stop, the client's restart and the war's end can't be reordered singly.
    /// </summary>
    [Fact]
    public void AWholeWarWithACutChannelAndARestartEndsInItsRewards()
    {
        OpenLobby(eGuildPosition.Master);
        Play(
            "expect No rival yet\nclick enterBtn\nsleep 0.3\ncheck texts\nclick joinConfirmBtn\nwait Your guild is signed up. 2"
        );
        var band = Client.Chat.UIInstantChatting.instance!;
        band.SetInstantMessage(new() { nGainType = (int)UGameDefine.EChattingType.GuildWarNotice, szMessage = "0/1" });
        Play("expect The territory war opens soon.\nsleep 3.2");
        Assert.False(band.chatObject.ActiveSelf);
        // What players say doesn't drive the server's notice away.
        band.SetInstantMessage(
            new() { nGainType = (int)UGameDefine.EChattingType.Notice, szMessage = $"0/{TextKey.ServerBreakAt}/true/21:00" }
        );
        band.SetInstantMessage(new() { nGainType = (int)UGameDefine.EChattingType.Normal, szMessage = "Ahoy" });
        Play("expect goes into dock at 21:00");
        Play("expect Starts in\nwait Opponents are being chosen. 12\nwait enterBtn 11\ncheck texts");
        OnWar(
            (call, war) =>
            {
                // Pushes the next move an hour past the war's end, so that none changes the tile
                // prepared below before the player attacks it.
                war.NextMove = war.End.AddHours(1);
                var rivals = Guild.Of(call.Store, war.EnemyOf(call.Info.GuildNo));
                var guard = rivals.Members[^1].No;
                var heroes = call.Store.FindAccount(guard)!.Info._listUnitInfo.Take(3).Select(hero => hero._nUnitNo).ToList();
                // The same tile has three names: Tile(3, 4) on the server, FindTile(4, 3) on the
                // field, and the button 0003_0002, whose numbers are the field's less one. It goes
                // to the rivals with a guard, so the attack meets a defence.
                war.Tile(3, 4).GuildNo = rivals.Info.GuildNo;
                war.Place(
                    call,
                    war.Tile(3, 4),
                    new()
                    {
                        UserNo = guard,
                        Type = eTeamType.GUILD_DOMINATION_TEAM_1,
                        Heroes = heroes,
                    }
                );
            }
        );
        // The lobby asks for the war's state just then, and the player grows impatient.
        HoldAnswer(Packet.GuildDominationLobbyReq, () => Play("click enterBtn\nsleep 0.5\nkey escape\nsleep 0.5"));
        Play("wait StartBanner\nsleep 3.5\nclick 0003_0002\nwait TilePanel\nsleep 0.6\nclick tileAttackBtn\nwait TeamPanel");
        Play("sleep 0.3\ncarry 90,490 112,246\nsleep 0.3\ncarry 182,490 250,246\nsleep 0.3\nclick attackBtn");
        Play("wait Enter_GuildDominion_Preview\nsleep 2\nexpect SoupClub\nexpect Ada\ncheck texts");
        // Waits for the battle's clock to run, then takes int.MaxValue health from the rival
        // leader, which settles the fight without playing it out.
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true });
        ((PartyBattle)UGameplayInfo.instance!).MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        Play("wait autoSelectBtn\nsleep 1");
        Assert.True(Field.FindTile(4, 3)!.IsPlayerSort());

        var startAgain = StopServer();
        // The server starts again only after the client has noticed the break and shown its
        // dialog; sooner, there might be no Try again to click.
        Until(() => UISystemDialog.instance!.IsActivePopup());
        startAgain();
        Play("sleep 0.5\nclick Try again\nsleep 1");
        Until(() => AGuildDominionModule.instance!.IsConnected());

        Restart("Guild");
        CloseMessages();
        Play("click pvpBtn\nwait enterBtn\nsleep 1");
        Assert.True(Information.scoreSlider.Value > 0.5f);
        Play("later 61m\nwait The war is over. Back to the guild for the results. 2\nsleep 0.5\nkey escape");
        Play(
            "wait warResultBtn\nsleep 0.5\nexpect Won\nexpect (+50)\nexpect Territory points 130\ncheck texts\nclick warResultBtn\nsleep 1"
        );
        Assert.Equal("130", World.Find<Client.Guild.GuildMainCtrl>()!.guildInfomationCtrl.warPointLabel.Text);
        CloseMessages();

        Play("click pvpBtn\nwait enterBtn\nsleep 1\nclick historyTab\nwait members/0001\nexpect Won\ncheck texts");
        Play(
            "click Lv.20 Ada\nwait deedsCloseBtn\nexpect 30 pts\nsleep 0.3\ncheck texts\nkey escape\nsleep 0.3\nkey escape\nwait pvpBtn"
        );

        Play("later 31d");
        Restart("Guild");
        Play("wait warSeasonBtn\nsleep 0.5\nexpect Lantern Night: Rook\ncheck texts\nclick warSeasonBtn");
        var crest = World.Find<Client.Guild.GuildMainCtrl>()!.PlayerGuildInfo.EmblemId;
        OnServer(call =>
        {
            Assert.Equal(crest, Guild.Of(call).Info.EmblemId);
            Assert.Equal(3, crest.Count);
        });
        AssertNothingBlocks();
    }

    /// <summary>
    /// In both cases the war starts on the server while the confirmation is open. With true the
    /// lobby learns of it before the click; with false the click comes at once and the player has
    /// to be told. Either way the confirmation must end up closed.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOfficerWhoIsSlowerFindsTheGuildSignedUp(bool isShownMeanwhile)
    {
        OpenLobby(eGuildPosition.Master);
        Play("click enterBtn\nwait joinConfirmBtn");
        OnServer(call => War.Start(call, Guild.Of(call)));
        if (isShownMeanwhile)
            Until(() => Information.IsJoin);
        Play("click joinConfirmBtn\nsleep 0.5");
        if (!isShownMeanwhile)
            Play("expect signed up already\nkey escape\nsleep 0.5");
        Assert.False(World.Find<JoinConfirmCtrl>()!.IsActivePopup());
    }

    [Fact]
    public void AMemberCannotSignUpButSeesRewardsAndRanks()
    {
        OpenLobby(eGuildPosition.Member);
        Assert.Equal("", Information.startRemainTimeLabel.Text);
        Play(
            "click enterBtn\nexpect The guild's officers sign up\nclick rewardsTab\nsleep 0.3\nexpect 4,000 ~ 8,000\ncheck texts"
        );
        Play("click leagues/0003\nexpect not 4,000 ~ 8,000\nclick seasonTab\nsleep 1\nexpect +150\ncheck texts");
        // Held before the tab changes, so that the same figure can be checked afterwards for
        // having let go of its preview unit.
        var figure = World.Find<UnitCtrl>()!.figure.unitPreview;
        Assert.NotNull(figure.PreviewUnit);
        Play("click ranksTab\nwait best/0005\ncheck texts");
        Assert.Null(figure.PreviewUnit);
        LoseRequest(() => Play("click historyTab"));
        Play("click Try again\nwait Your guild hasn't been to war yet. 5\nkey escape\nwait pvpBtn\nsleep 1");
        AssertNothingBlocks();
    }

    [Fact]
    public void ATabThatWasRefusedItsContentAsksAgainAtTheNextTouch()
    {
        OpenGuild(eGuildPosition.Master);
        RefuseRequest(() => Play("click pvpBtn\nwait warTab"), Packet.GuildInfoRes);
        RefuseRequest(() => Play("click warTab"), Packet.GuildDominationLobbyRes);
        Play("click warTab\nwait helpWindow\nsleep 0.5\nkey escape\nsleep 0.5\nwait enterBtn");
        // Each tab is touched twice: the first request is refused, so the content can only come
        // from another request sent at the second touch.
        foreach (var (tab, shown) in new[] { ("ranksTab", "best/0005"), ("historyTab", "members/0001") })
        {
            RefuseRequest(() => Play($"click {tab}"));
            Play($"click {tab}\nwait {shown} 5\nsleep 0.5");
        }
        Play("click warTab\nsleep 0.5\nclick enterBtn\nwait joinConfirmBtn");
        AssertNothingBlocks();
    }

    [Theory]
    [InlineData("click enterBtn", "joinConfirmBtn")]
    [InlineData("click ranksTab", "best/0005")]
    [InlineData("click btnGoBack", "pvpBtn")]
    [InlineData("key escape", "pvpBtn")]
    public void WhatThePlayerDoesWhileTheLobbyBringsItselfUpToDateCounts(string action, string follows)
    {
        OpenLobby(eGuildPosition.Master);
        // The action falls while the lobby's answer is held back. What follows from it is awaited
        // only after the answer is let through, so an action dropped in between fails the test.
        HoldAnswer(Packet.GuildDominationLobbyReq, () => Play($"{action}\nsleep 1"));
        Play($"wait {follows} 5\nsleep 1");
        AssertNothingBlocks();
    }

    [Fact]
    public void RanksAndRewardsFollowTheNewDayAndSeason()
    {
        OpenLobby(eGuildPosition.Member);
        Play("click ranksTab\nwait best/0005\nlater 3d\nsleep 10");
        AssertRanks();
        Play("later 28d\nsleep 10");
        AssertRanks();
        Play("expect 02/02/2026\nclick rewardsTab\nsleep 0.5");
        // The score changes only on the server, so the marked league can match it only if the
        // client asks again once the next day has come.
        OnServer(call => GuildWarRecord.Of(call, call.Info.GuildNo).Score = 3000);
        Play("later 1d\nsleep 10");
        var leagues = World.Find<RewardCtrl>()!.episodeGrid.Object.Children.Select(row => row.Get<Reward_EpisodeSlot>()!);
        OnServer(call =>
            Assert.Equal(
                (int)GuildWarRecord.LeagueOf(call, 3000),
                leagues.Single(row => row.selectMark.ActiveSelf).DominionLeagueTable.id
            )
        );
        AssertNothingBlocks();

        void AssertRanks()
        {
            var shown = World
                .Find<RankCtrl>()!
                .topGrid.Object.Children.Select(row => row.Get<Rank_RankSlot>()!.row.scoreLabel.Text);
            List<string> scores = [];
            OnServer(call =>
            {
                // The ladder is brought up to date before the scores are read. They are then
                // sorted downwards, cut to 50 and written with group separators, as 3,000 for
                // 3000, to match the labels.
                WarLadder.CatchUp(call);
                var all = Guild.All(call.Store).Select(no => GuildWarRecord.Of(call, no).Score);
                scores = [.. all.OrderDescending().Take(50).Select(score => $"{score:N0}")];
            });
            Assert.Equal(scores, shown);
        }
    }

    [Fact]
    public void ANeighboursGuildSignsUpByItselfAndTheLastWarOfTheDayStaysInSight()
    {
        OpenLobby(eGuildPosition.Member, isLedByNeighbour: true);
        Play("expect Your guild is signed up.");
        OnWar(
            (call, war) =>
            {
                // With the day's wars used up and this one settled for the rivals, no new sign-up
                // should replace it, so the decided war has to stay on screen.
                GuildWarRecord.Of(call, call.Info.GuildNo).Today = GuildWarRecord.WarsADay;
                war.IsSettled = true;
                war.Winner = war.EnemyOf(call.Info.GuildNo);
            }
        );
        Play("wait This war is decided. 12\nwait winner 1\ncheck texts");
        Assert.Equal(0, Information.winnerRoot.Transform.LocalPosition.X);
    }
}
