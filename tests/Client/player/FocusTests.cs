/*
 * Drives the world's focus and the machine's clock after a login and watches whether the player's
 * time is set anew. The clock tests plant a time in the year 2000 first, so a year after 2010
 * shows that an answer has come in since.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class FocusTests : OnlineTest
{
    [Theory]
    [InlineData("Yes", true)]
    [InlineData("No", false)]
    public void Back_from_elsewhere_the_clock_is_checked_once_the_lobby_was_reached(string lobby, bool isChecked)
    {
        LogIn();
        Preferences.SetText("Valid", lobby);
        Player.SetNowTimeDistance(new DateTime(2000, 1, 1), 0);
        World.SetFocus(false);
        World.SetFocus(true);
        Assert.Equal(isChecked, IsClockCheckedSoon());
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(24)]
    public void WhenTheMachinesClockIsSetTheServersIsAskedOnce(int hours)
    {
        LogIn();
        Preferences.SetText("Valid", "Yes");
        Player.SetNowTimeDistance(new DateTime(2000, 1, 1), 0);
        Assert.False(IsClockCheckedSoon());
        Clock.KeepUpWith(Clock.UtcNow.AddHours(hours));
        Assert.True(IsClockCheckedSoon());
        // Planting the old time again shows that one jump of the clock leads to one question and
        // not to a question at each step.
        Player.SetNowTimeDistance(new DateTime(2000, 1, 1), 0);
        Assert.False(IsClockCheckedSoon());
    }

    static bool IsClockCheckedSoon()
    {
        // Gives the answer up to 200 steps of 5 ms, about a second; a false result costs that
        // whole wait.
        for (var i = 0; i < 200 && Player.GetNowTime().Year < 2010; i++, Thread.Sleep(5))
            World.Step(0.001);
        return Player.GetNowTime().Year > 2010;
    }

    [Fact]
    public void Back_from_the_market_the_game_begins_anew()
    {
        // Loads may already be pending here, so the increase by one is what counts.
        var asked = World.LoadsPending;
        Player.isReturnMarket = true;
        World.SetFocus(true);
        Assert.Equal((asked + 1, false), (World.LoadsPending, Player.isReturnMarket));
    }
}
