/*
 * Checks the queue that shows news one at a time: level up, heroes at maximum level, attendance
 * calendars and achievement banners. Tests put news into the shared player, start the queue with
 * the check for the lobby or for another scene, and close the top window to make it move on. While
 * the queue is busy it holds back achievement notices and at its end lets them through, with
 * currentShowType standing at End. The constructor builds the manager and its windows by hand.
 */
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class SystemMessageTests : WorldTest
{
    readonly UISystemMessageManager messages;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    public SystemMessageTests()
    {
        GameTables.Use();
        World.Start(new WorldSettings());
        EmptyContent.Add();
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        UClientGameDataUtil.LoadClientData();
        ULocalPlayer.Reset();
        Player.SetNowTimeDistance(Clock.UtcNow, 0);
        var root = new SceneObject("Messages");
        messages = root.AddWithBlanks<UISystemMessageManager>();
        messages.levelUpSystemMessage = Add<UISystemMessage_LevelUp>(root);
        messages.heroMaxLevelSystemMessage = Add<UISystemMessage_HeroMaxLevel>(root);
        var attendance = new SceneObject("attendance", root).AddWithBlanks<UISystemMessage_Attendance>();
        attendance.weekAttendanceManage = new SceneObject("week", attendance.Object).AddWithBlanks<UIAttendanceTypeWeek>();
        attendance.monthAttendanceManage = new SceneObject("month", attendance.Object).AddWithBlanks<UIAttendanceTypeMonth>();
        messages.attendanceSystemMessage = attendance;
        messages.openContent = new SceneObject("content", root).Add<UISystemMessage_OpenContent>();
        var banner = new SceneObject("banner", root);
        messages.achieveSystemMessage = banner.AddWithBlanks<UISystemMessage_Achieve>();
        messages.achieveSystemMessage.achievePopUpRoot = new SceneObject("panel", banner);
        messages.achieveSystemMessage.titleLabel = new SceneObject("title", banner).Add<Label>();
    }

    static T Add<T>(SceneObject root)
        where T : UISystemMessage, new()
    {
        var message = new SceneObject(typeof(T).Name, root).AddWithBlanks<T>();
        // The window must be in place before Init is called.
        message.root = new SceneObject("window", message.Object);
        message.Init();
        return message;
    }

    static void Run(double seconds = 0.1)
    {
        for (var i = 0; i < Math.Round(seconds * 60); i++)
            World.Step();
    }

    /// <summary>
    /// The type name of the top popup, or an empty text when none is open, so one comparison covers
    /// both.
    /// </summary>
    static string Open => UIBaseCtrl.GetActivePopup()?.GetType().Name ?? "";

    /// <summary>
    /// Closes the top popup, gives the queue six steps to move on and returns what is open then. A
    /// popup must be open, or the call fails.
    /// </summary>
    static string Close()
    {
        UIBaseCtrl.GetActivePopup()!.CloseWindow();
        Run();
        return Open;
    }

    [Fact]
    public void News_come_one_after_another_and_the_calendar_only_in_the_lobby()
    {
        // Two entries are marked as first and get a window each; the third isn't and must be
        // passed over.
        Player.attendanceInfoList =
        [
            new()
            {
                Id = 2,
                IsFirst = true,
                ExposureType = eExposureType.EXPOSURE_TYPE_2,
            },
            new()
            {
                Id = 1,
                IsFirst = true,
                ExposureType = eExposureType.EXPOSURE_TYPE_1,
            },
            new() { Id = 3, ExposureType = eExposureType.EXPOSURE_TYPE_1 },
        ];
        Player.netPlayerData.isAccountLevelUp = Player.netPlayerData.isUnitMaxLevel = true;
        messages.CheckMessageOtherScene();
        Run();
        Assert.Equal((nameof(UISystemMessage_LevelUp), true), (Open, Player.achieveManager.isDisableNotice));
        Assert.Equal(nameof(UISystemMessage_HeroMaxLevel), Close());
        // The queue has ended without the calendars, which are kept for the lobby.
        Assert.Equal(("", false), (Close(), Player.achieveManager.isDisableNotice));

        messages.CheckMessageLobbyScene();
        Run();
        Assert.True(messages.attendanceSystemMessage.weekAttendanceManage.IsActivePopup());
        Close();
        Assert.True(messages.attendanceSystemMessage.monthAttendanceManage.IsActivePopup());
        Assert.Equal("", Close());
        messages.CheckMessageLobbyScene();
        Run();
        // Nothing opens a second time, so showing the news has used it up.
        Assert.Equal("", Open);
    }

    [Fact]
    public void An_event_without_a_window_holds_nobody_up()
    {
        // No window exists for type 7. The queue must step over it, since there is nothing whose
        // closing would move it on.
        Player.attendanceInfoList = [new() { IsFirst = true, ExposureType = (eExposureType)7 }];
        messages.CheckMessageLobbyScene();
        Run();
        Assert.Equal(UISystemMessageManager.ESystemType.End, messages.currentShowType);
        Assert.False(Player.achieveManager.isDisableNotice);
    }

    /// <summary>The picture of opened content closes by itself, also when a battle has begun and the top bar is gone.</summary>
    [Fact]
    public void What_closes_after_the_lobby_uses_up_no_news()
    {
        var today = new AttendanceEventInfo { IsFirst = true, ExposureType = eExposureType.EXPOSURE_TYPE_1 };
        Player.attendanceInfoList = [today];
        Player.netPlayerData.isAccountLevelUp = true;
        messages.CheckMessageLobbyScene();
        World.DestroyNow(messages.Object);
        // The manager is destroyed by now, as when a window closes late. Moving on must not take
        // the calendar, or it would be lost without having been seen.
        messages.MoveNextStep_LevelUp();
        Assert.True(today.IsFirst);
    }

    /// <summary>A growth screen shows the heroes at maximum level, too.</summary>
    [Fact]
    public void A_message_that_another_screen_opened_leaves_the_queue_where_it_is()
    {
        Player.netPlayerData.isAccountLevelUp = true;
        messages.CheckMessageOtherScene();
        Player.netPlayerData.isUnitMaxLevel = true;
        // Opened directly, on top of the level-up window that the queue is showing.
        messages.heroMaxLevelSystemMessage.ShowHeroMaxLevel();
        Assert.Equal(nameof(UISystemMessage_HeroMaxLevel), Open);
        Assert.Equal(nameof(UISystemMessage_LevelUp), Close());
        // Closing the window from outside must not count as closing the queue's own, so the queue
        // still stands at the level up.
        Assert.Equal(UISystemMessageManager.ESystemType.AccountLevelUp, messages.currentShowType);
        // The hero window isn't shown again although its flag was set while the queue ran.
        Assert.Equal("", Close());
        Assert.Equal(UISystemMessageManager.ESystemType.End, messages.currentShowType);
    }

    [Fact]
    public void A_tutorial_is_not_disturbed()
    {
        Player.netPlayerData.isAccountLevelUp = Player.isTutorialRunning = true;
        messages.CheckMessageLobbyScene();
        Run();
        Assert.Equal("", Open);
        Player.isTutorialRunning = false;
        // The news was kept while the tutorial ran, and this call takes it up without a new check
        // of the lobby.
        messages.TutorialEndCheckSystemMessage();
        Run();
        Assert.Equal(nameof(UISystemMessage_LevelUp), Open);
    }

    /// <summary>Unknown ones are dropped; those that are claimed on the whole screen wait, and hold nobody up.</summary>
    [Fact]
    public void Of_several_guide_missions_the_newest_has_a_banner()
    {
        var rows = UGameTableManager.Instance.GetAchieveTableList();
        var guides = rows.Where(row => row.achieve_group_id == (int)eAchieveGroupType.GUIDE && row.achieve_direction_type != 2)
            .Take(3)
            .ToArray();
        var other = rows.First(row => row.achieve_group_id == (int)eAchieveGroupType.DAILY && row.achieve_direction_type != 2);
        var waiting = Player.achieveManager.noticeAchieveIDs;
        // An unknown id, three guide missions and a daily one. The unknown id comes first, so the
        // queue has to get past it.
        waiting.AddRange([-5, .. guides.Select(row => row.id), other.id]);
        messages.CheckMessageOtherScene();
        Run();
        var title = messages.achieveSystemMessage.titleLabel;
        Assert.Equal(UGameTableManager.Instance.GetGameStringTableText(guides.MaxBy(row => row.id)!.achieve_name), title.Text);
        // One showing removes the unknown id and all three guides, though only the guide with the
        // highest id had a banner. The daily mission waits its turn.
        Assert.Equal([other.id], waiting);
        // Five seconds are enough for the first banner to leave and the next to follow without
        // anyone closing it.
        Run(5);
        Assert.Equal(UGameTableManager.Instance.GetGameStringTableText(other.achieve_name), title.Text);
        Assert.Empty(waiting);
    }

    [Fact]
    public void A_banner_writes_large_numbers_like_the_list_of_goals()
    {
        var row = UGameTableManager.Instance.GetAchieveTableList().First(row => row.achieve_qty == 100_000);
        var text = new SceneObject("text", messages.Object).Add<Label>();
        // The constructor gives the banner a title only, so this test adds the label it reads.
        messages.achieveSystemMessage.descLabel = text;
        Player.achieveManager.noticeAchieveIDs.Add(row.id);
        messages.CheckMessageOtherScene();
        Run();
        // The goal of 100000 has to appear with its thousands separated.
        Assert.Contains("100,000", text.Text);
    }
}
