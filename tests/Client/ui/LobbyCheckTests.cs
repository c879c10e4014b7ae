/*
 * Runs the lobby's server check against a connected server and looks at what it leaves in the
 * shared player, the saved client settings and the static friend alarm. Lobby() builds the check
 * beside the HUD parts; a test logs in first, starts the check and steps the world until it
 * reports that it is done.
 */
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class LobbyCheckTests : OnlineTest
{
    /// <summary>Friends are asked for every half hour, the calendar once a day.</summary>
    [Fact]
    public void The_lobby_asks_again_only_for_what_has_grown_old()
    {
        LogIn();
        Player.SetNowTimeDistance(new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc), 0);
        var check = Lobby();
        var settings = UClientGameDataUtil.clientData;
        settings.buddyCheckTime = "";

        // Minutes add up from call to call, because the clock is moved on from the player's
        // present time.
        string Ask(double minutesLater)
        {
            Player.SetNowTimeDistance(Player.GetNowTime().AddMinutes(minutesLater), 0);
            check.StartServerCheck();
            Until(() => check.IsDone, "the check");
            return settings.buddyCheckTime;
        }

        var first = Ask(0);
        Assert.NotEqual("", first);
        Assert.NotEmpty(Player.attendanceInfoList!);
        Player.attendanceInfoList = null;
        Assert.Equal(first, Ask(29));
        // Minute 29 is within the half hour and keeps the stamp; minute 31 is past it and renews
        // it. The calendar stays null, as the day is the same.
        Assert.NotEqual(first, Ask(2));
        Assert.Null(Player.attendanceInfoList);
        Assert.Equal("Yes", Preferences.GetText("Valid"));

        // The stamp now lies 300 days ahead of the true time. A check that waited for it to grow
        // old would stay silent for months after the clock is put right.
        var underWrongClock = Ask(300 * 24 * 60);
        Assert.NotEqual(underWrongClock, Ask(-300 * 24 * 60));
    }

    static ServerCheckCtrl Lobby()
    {
        var root = new SceneObject("Lobby");
        root.AddWithBlanks<HUDCtrl>();
        root.AddWithBlanks<HUDAlarmCtrl>();
        return root.AddWithBlanks<ServerCheckCtrl>();
    }

    [Fact]
    public void Who_asked_to_be_a_friend_still_waits_when_the_game_starts_again()
    {
        for (var start = 1; start <= 2; start++)
        {
            // Reset clears what the last round learned, so the alarm can only be lit again by
            // asking the server.
            ULocalPlayer.Reset();
            Connect();
            LogIn();
            Assert.False(HUDAlarmCtrl.IsFriendWaiting);
            var check = Lobby();
            check.StartServerCheck();
            Until(() => check.IsDone, "the check");
            Assert.True(HUDAlarmCtrl.IsFriendWaiting);
            World.DestroyNow(check.Object);
        }
    }

    [Fact]
    public void What_other_screens_ask_waits_until_the_server_has_answered()
    {
        LogIn();
        var check = Lobby();
        Player.attendanceInfoList = null;
        var isAnswered = false;
        UGameProtocol.instance.Req_FriendListReq(() => isAnswered = true, null);

        check.RequestExtern(Packet.AttendanceInfoReq);
        check.RequestExtern(Packet.BoostReq);
        Assert.Null(Player.attendanceInfoList);
        Until(() => Player.attendanceInfoList != null, "the calendar");
        // The calendar may arrive only after the friend list's callback has run, which shows that
        // RequestExtern queued behind it.
        Assert.True(isAnswered);
    }
}
