/*
 * Builds single lobby parts under one root object and checks what they show as time passes or the
 * player's data changes. The constructor loads tables, settings and a fresh player, so a test only
 * fills in the data it needs, adds its part and calls Init or SetBoost once. From there Run steps
 * the world, and the part has to follow the clock without further calls. Player and Settings are
 * shared statics, which is why the constructor renews them before each test.
 */
using System.Numerics;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Parts of the lobby by themselves; tests/Desktop plays the whole of it.</summary>
public sealed class LobbyTests : WorldTest
{
    static ULocalPlayer Player => ULocalPlayer.Instance;
    static FClientSaveData Settings => UClientGameDataUtil.clientData;

    readonly SceneObject root;

    public LobbyTests()
    {
        EmptyContent.Add();
        GameTables.Use();
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        UClientGameDataUtil.LoadClientData();
        ULocalPlayer.Reset();
        Player.SetNowTimeDistance(Clock.UtcNow, 0);
        root = new SceneObject("Lobby");
    }

    static void Run(double seconds)
    {
        // Sixty steps make a second, rounded to whole steps: 5.1 seconds are 306 steps.
        for (var i = 0; i < Math.Round(seconds * 60); i++)
            World.Step();
    }

    SceneObject Part(string name) => new(name, root);

    /// <summary>
    /// The expected values hold for a test clock between 11:59 on 1 January 2026, a Thursday, and
    /// 12:00 the next day. Expedition times form a list with "&amp;" before each entry: one past
    /// entry is enough to light the dot, while an empty or unreadable entry such as "soon" counts
    /// for nothing. For the ruby store, the kept day Thursday leaves the dot dark, another day or
    /// no day lights it.
    /// </summary>
    [Theory]
    [InlineData(ALARM_TYPE.Expedition, "&", false)]
    [InlineData(ALARM_TYPE.Expedition, "&2026-01-01T11:59:00", true)]
    [InlineData(ALARM_TYPE.Expedition, "&2026-01-02T12:00:00&2026-01-01T11:59:00", true)]
    [InlineData(ALARM_TYPE.Expedition, "&2026-01-02T12:00:00&soon", false)]
    [InlineData(ALARM_TYPE.RubyStore, "Thursday", false)]
    [InlineData(ALARM_TYPE.RubyStore, "Friday", true)]
    [InlineData(ALARM_TYPE.RubyStore, "", true)]
    public void Dots_follow_the_times_that_are_kept(ALARM_TYPE dot, string kept, bool isLit)
    {
        if (dot == ALARM_TYPE.RubyStore)
            Settings.rubyStoreRefreshTime = kept;
        else
            Settings.expeditionExploreEndTime = kept;
        var dots = root.AddWithBlanks<HUDAlarmCtrl>();
        // One mark per name, in order of value. Indexing by (int)dot works as long as the values
        // of ALARM_TYPE run from 0 without gaps.
        dots.alarmMarks = [.. Enum.GetNames<ALARM_TYPE>().Select(Part)];
        dots.Init();
        Assert.Equal(isLit, dots.alarmMarks[(int)dot]!.ActiveSelf);
    }

    [Fact]
    public void The_guild_has_a_dot_only_for_its_members()
    {
        var dots = root.AddWithBlanks<HUDAlarmCtrl>();
        dots.alarmMarks = [.. Enum.GetNames<ALARM_TYPE>().Select(Part)];
        Player.achieveManager.isNoticeLobbyGuild = true;
        dots.Init();
        // The notice is already set, so it is the missing guild number alone that keeps the dot
        // dark.
        Assert.False(dots.alarmMarks[(int)ALARM_TYPE.Guild]!.ActiveSelf);
        Player.netPlayerData.guildNo = 7;
        // Init is not called again: redrawing the player's resources has to weigh the guild dot
        // anew.
        dots.ReDrawRunningPlayerResource();
        Assert.True(dots.alarmMarks[(int)ALARM_TYPE.Guild]!.ActiveSelf);
    }

    [Fact]
    public void A_request_keeps_its_dot_each_time_the_lobby_is_shown_until_it_is_answered()
    {
        var dots = root.AddWithBlanks<HUDAlarmCtrl>();
        dots.alarmMarks = [.. Enum.GetNames<ALARM_TYPE>().Select(Part)];
        Player.friendDataManage.SettingFriendList([new() { nUserNo = 1, nState = eFriendState.WAIT_ACCEPT }]);
        dots.Init();
        Assert.True(dots.alarmMarks[(int)ALARM_TYPE.Buddy]!.ActiveSelf);
        Player.friendDataManage.DeleteFriendData(new() { RemovedUserNo = 1 });
        // Init runs a second time on the same object and must read the friend list afresh, since
        // the only request was removed in between.
        dots.Init();
        Assert.False(dots.alarmMarks[(int)ALARM_TYPE.Buddy]!.ActiveSelf);
    }

    [Theory]
    [InlineData(eWorldEvent.NONE, 0, 0, 0, 0)]
    [InlineData(eWorldEvent.OPEN_RUBY_STORE, 0, 0, 0, 1)]
    [InlineData(eWorldEvent.INCREASE_HONOR_POINT_REWARD_PVP, 1, 0, 1, 0)]
    public void World_events_show_their_buttons_as_long_as_they_last(
        eWorldEvent running,
        int boost,
        int adventure,
        int versus,
        int rubies
    )
    {
        var hud = root.AddWithBlanks<HUDCtrl>();
        SceneObject[] parts =
        [
            hud.boostBtn = Part("boost"),
            hud.adventureBoostRoot = Part("adventure"),
            hud.pvpBoostRoot = Part("versus"),
            hud.rubyStoreBtn = Part("rubies"),
        ];
        // The NONE row adds no event at all, so it checks that the buttons stay hidden without
        // one.
        if (running != 0)
            Player.worldEventList.Add(new _WORLD_EVENT { EventID = running, EndDateTime = Player.GetNowTime().AddSeconds(5) });
        hud.SetBoost();
        Assert.Equal([boost, adventure, versus, rubies], parts.Select(part => part.ActiveSelf ? 1 : 0));
        // The event ends after 5 seconds. SetBoost is not called again, so the HUD must notice the
        // end by itself.
        Run(5.1);
        Assert.DoesNotContain(parts, part => part.ActiveSelf);
    }

    [Fact]
    public void The_list_of_boosts_closes_with_its_last_row()
    {
        // After 3.1 seconds the 2 second event is over and the 5 second one keeps the list open.
        // After 6.1 seconds only the ruby store event is left, with days to go, and the list
        // closes all the same: that event doesn't count as a row.
        foreach (
            var (running, seconds) in new[] { (eWorldEvent.OPEN_RUBY_STORE, 9e5), (eWorldEvent.NONE, 2), (eWorldEvent.NONE, 5) }
        )
            Player.worldEventList.Add(new() { EventID = running, EndDateTime = Player.GetNowTime().AddSeconds(seconds) });
        var list = root.AddWithBlanks<BoostListCtrl>();
        list.preBoostSlot = Part("row");
        list.preBoostSlot.AddWithBlanks<BoostListSlot>();
        list.OpenWindow(BoostListCtrl.TYPE.Boost);
        Run(3.1);
        Assert.True(list.IsActivePopup());
        Run(3);
        Assert.False(list.IsActivePopup());
    }

    [Fact]
    public void The_banner_follows_when_another_event_takes_the_place_of_the_running_one()
    {
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():n}.png");
        // Two pixels at four bytes each. A file address lets the banner load its picture without a
        // network.
        File.WriteAllBytes(file, new Picture(2, 1, new byte[8]).ToPng());
        var hud = root.AddWithBlanks<HUDCtrl>();
        // Empty, picture, empty: the last round proves that an old picture is taken away when the
        // next event has none.
        foreach (var (picture, isShown) in new[] { ("", false), (new Uri(file).AbsoluteUri, true), ("", false) })
        {
            Player.operationEvent = new()
            {
                OnOff = 1,
                EndDateTime = Clock.UtcNow.AddHours(1),
                BannerImage = picture,
            };
            hud.SetBoost();
            Assert.True(hud.operationEventBannerRoot.ActiveSelf);
            // Loading takes real time, not world time, hence the short sleep between steps. The
            // loop ends as soon as the state is right and gives up after 100 rounds, leaving the
            // failure to the assertion below.
            for (var i = 0; i < 100 && hud.operationEventBannerTexture.Object.ActiveSelf != isShown; i++, Thread.Sleep(5))
                World.Step(0.02);
            Assert.Equal(isShown, hud.operationEventBannerTexture.Object.ActiveSelf);
        }
        File.Delete(file);
    }

    [Fact]
    public void The_events_last_minute_runs_down()
    {
        var hud = root.AddWithBlanks<HUDCtrl>();
        // With 30 seconds left the text must change within 5 seconds, so it has to count in
        // seconds here.
        Player.operationEvent = new() { OnOff = 1, EndDateTime = Clock.UtcNow.AddSeconds(30) };
        hud.SetBoost();
        var first = hud.operationEventTime.Text;
        Run(5);
        Assert.NotEqual(first, hud.operationEventTime.Text);
    }

    /// <summary>
    /// Different ranges of theme numbers can share a text, as 10001 and 20001 do. A theme without a
    /// known kind gives 0.
    /// </summary>
    [Theory]
    [InlineData(10001, 80753)]
    [InlineData(20001, 80753)]
    [InlineData(50003, 0)]
    [InlineData(40003, 80755)]
    [InlineData(1000, 259)]
    [InlineData(2000000, 47)]
    [InlineData(77, 0)]
    public void An_event_names_the_kinds_of_its_stages(int theme, int text) =>
        Assert.Equal(text, OperationEventPopupCtrl.KindOf(theme));

    [Fact]
    public void The_camera_keeps_its_limits_and_comes_home()
    {
        var eye = Part("eye").Add<Camera>();
        var touch = Part("picking").Add<LobbyMainCameraTouch>();
        touch.mainCamera = eye;
        touch.OnPress(true);
        touch.OnDrag(new Vector2(-9e5f, 9e5f));
        // Before Init has run, a drag moves nothing.
        Assert.Equal(Vector3.Zero, eye.Transform.LocalPosition);

        touch.Init(root.Add<LobbyMenuData>());
        World.Step();
        touch.OnDrag(new Vector2(-9e5f, 9e5f));
        // The same huge drag now stops at the limits for height and depth, while X stays at 0.
        Assert.Equal(new Vector3(0, -1, 1.35f), eye.Transform.LocalPosition);
        // X is put beyond its limit of 1.5 by hand. Letting go must bring it back to the edge
        // within 0.4 seconds.
        eye.Transform.LocalPosition = new Vector3(2.1f, 0, 0);
        touch.OnPress(false);
        Run(0.4);
        Assert.Equal(1.5f, eye.Transform.LocalPosition.X, 0.001f);
        touch.OnPress(true);
        Run(5);
        // A finger that stays down holds the camera where it is, even for 5 seconds.
        Assert.Equal(1.5f, eye.Transform.LocalPosition.X, 0.001f);
        touch.OnPress(false);
        Run(3);
        touch.Object.SetActive(false);
        touch.Object.SetActive(true);
        Run(5);
        // Hiding and showing the object breaks off the way home: 8 seconds after letting go the
        // camera still hasn't arrived. Init starts it again, and 4.1 seconds are then enough.
        Assert.NotEqual(Vector3.Zero, eye.Transform.LocalPosition);
        touch.Init(root.Get<LobbyMenuData>()!);
        Run(4.1);
        Assert.Equal(Vector3.Zero, eye.Transform.LocalPosition);
    }
}
