/*
 * Checks that screens left open over the server's midnight replace what belonged to the day, week
 * or season before. A test opens a scene, usually after UseUpTheDay has spent the player's daily
 * chances on the server, and closes the messages that would cover it. A script then moves the time
 * on with its later command, sleeps while the screen catches up, and the new text or state is
 * compared with the old.
 */
using Kestrin.Client.Guild;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>
/// What stays open while a day, a week or a season of the server's ends shows the next one. The tests begin on a Saturday at noon.
/// </summary>
public sealed class MidnightTests : MapTest
{
    /// <summary>
    /// Shared by two cases that look at the same raid after one day and after two.
    /// </summary>
    const string ToRegionRaid = "click regionRaidBtn\nsleep 3\nclick Button (1200002)\nsleep 3";

    /// <summary>The player has done today what can be done once a day.</summary>
    static void UseUpTheDay(Call call)
    {
        var guild = Kestrin.Server.Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("NightShift"));
        // A neighbour who leads would begin a territory war.
        guild.Members[0].Position = eGuildPosition.Member;
        // The player can take the lead because the first member has just been made an ordinary
        // one.
        guild.Add(call.Account, call.Now).Position = eGuildPosition.Master;
        foreach (var bond in Friendships.Of(call).Bonds)
        {
            bond.nState = eFriendState.FRIEND;
            // A friend's help counts as used today, which AFriendWhoHasHelpedCanHelpAgain relies
            // on.
            bond.withFriendDateTime = call.Now;
        }
        foreach (var hero in call.Info._listUnitInfo)
            hero._dtGuildRaidUseDatetime = call.Now;
        // The refill has to come first, or it could give back the DragonRaid tries that are set to
        // nought next.
        call.Staminas.Refill();
        call.Staminas[eStaminaType.DragonRaid].Qty = 0;
    }

    /// <param name="script">Leads to the old text.</param>
    /// <param name="later">The time that passes.</param>
    [Theory]
    [InlineData(
        "GuildRaidIntermission",
        "wait selectBtn\nsleep 1\nclick selectBtn\nsleep 1\nclick nextBtnTeamSetting",
        "Done for today",
        "1d",
        "Tries left: 3/3"
    )]
    [InlineData("GuildRaidIntermission", "wait selectBtn\nsleep 1\nclick rankingTab", "1 d 11 h 59 min", "2d", "6 d 11 h 59 min")]
    [InlineData(
        "WorldMap",
        "click reverseWorldBtn\nsleep 3\nclick Button (Weekly)\nclick reward001/selectBtn\nclick nextStepBtn",
        "Saturday: Gold",
        "1d",
        "Sunday: Everything"
    )]
    [InlineData("WorldMap", ToRegionRaid, "Tries left: 0/3", "1d", "Tries left: 3/3")]
    [InlineData("WorldMap", ToRegionRaid, "Choose team", "2d", "Moon Jelly")]
    [InlineData("Lobby", "click eventBtn\nsleep 0.3\nclick eventAchievementBtn", "Found a Button", "2d", "Kettles in a Row")]
    [InlineData("Lobby", "click attendanceBtn", "Day 1 on board", "1d", "Day 2 on board")]
    public void TheNextDayIsShown(string scene, string script, string old, string later, string next)
    {
        Open(scene, UseUpTheDay, progress: 50291);
        CloseMessages();
        // The old text is expected first, so a script that leads to the wrong place fails before
        // any time passes. From Saturday noon to Monday's midnight is 1 d 12 h, shown as 1 d 11 h
        // 59 min after some seconds. Two days later it's Monday noon, and the new week has 6 d 11
        // h 59 min left.
        Play($"{script}\nsleep 1\nexpect {old}\nlater {later}\nsleep 10\nexpect not {old}\nexpect {next}");
        AssertNothingBlocks();
    }

    [Fact]
    public void AFriendWhoHasHelpedCanHelpAgain()
    {
        Open("WorldMap", UseUpTheDay, progress: 50291);
        CloseMessages();
        Play("click Button (Traga)\nsleep 3\nclick nextStepBtn\nsleep 1\nclick nextBtn\nsleep 1");
        // Without a friend already used, the check after midnight would prove nothing.
        Assert.Contains(World.FindAll<UIAdventureFriendSlot>(), friend => friend.UseFriendUnit);
        Play("later 1d\nsleep 10");
        Assert.DoesNotContain(World.FindAll<UIAdventureFriendSlot>(), friend => friend.UseFriendUnit);
        AssertNothingBlocks();
    }

    [Fact]
    public void EventsThatWereOnTheirWayAtMidnightAreAskedForAnew()
    {
        Open("Lobby", progress: 50291);
        CloseMessages();
        Play("click eventBtn\nsleep 0.3\nclick eventAchievementBtn");
        // The answer is held back while two days pass, so it arrives with Saturday's events when
        // it's Monday.
        HoldAnswer(Packet.ImageEventListReq, () => Play("later 2d\nsleep 8"));
        Play("sleep 10\nexpect Kettles in a Row");
    }

    [Fact]
    public void TheLobbyBringsTheBoostsOfTheNewDay()
    {
        Open("Lobby", progress: 50291);
        CloseMessages();
        Play("later 2d\nsleep 10\nclick boostBtn\nexpect Reinforcing costs 20% less gold.");
    }

    [Fact]
    public void AMemberWhoStaysInTheGuildSignsInAgain()
    {
        Open("Guild", UseUpTheDay, progress: 50291);
        CloseMessages();
        Assert.Equal(10, World.Find<GuildMainCtrl>()!.PlayerGuildInInfo.Point);
        Play("later 1d\nsleep 10");
        // Signing in brings 10 points a day: 10 on the first, 20 after the second.
        Assert.Equal(20, World.Find<GuildMainCtrl>()!.PlayerGuildInInfo.Point);
        Play("click pvpBtn\nsleep 3\nkey escape\nsleep 1\nexpect No rival yet\nlater 3d\nsleep 2\nexpect not The war is over");
    }
}
