/*
 * Checks the bar at the top of the menus: title, currency and stamina for each screen, the growth
 * of stamina over time, and amounts that count towards their new value. The constructor gives the
 * player a known wallet and wires a bar with named parts; a test then calls ChangeTopMenu, changes
 * the wallet or the clock, and lets time pass with Run. Wallet and bar share one player instance,
 * so a change to the wallet shows on the bar only as steps go by.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class TopBarTests : WorldTest
{
    readonly CommonTopMenuCtrl bar;

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    public TopBarTests()
    {
        EmptyContent.Add();
        GameTables.Use();
        ULocalPlayer.Reset();
        // Brings the player's time in line with Clock, on which the stamina's own time stamp below
        // is based.
        Player.SetNowTimeDistance(Clock.UtcNow, 0);
        Player.WebClientMode_PlayerInfoSetting(
            new _USER_INFO
            {
                Gold = 1000,
                Ruby = 30,
                FreeRuby = 12,
                FriendshipPoint = 1234,
                StageStamina = 3,
                StageStaminaDateTime = Clock.UtcNow,
                TowerStamina = 10,
                PvpStamina = 4,
            }
        );
        var root = new SceneObject("Bar") { Tag = UGameStatices.CONST_TAG_CommonTopMenu };
        bar = root.AddWithBlanks<CommonTopMenuCtrl>();
        Label Text(string name) => new SceneObject(name, root).Add<Label>();
        SceneObject Part(string name) => new(name, root);
        bar.titleLabel = Text("title");
        bar.goldLabel = Text("gold");
        bar.rubyLabel = Text("ruby");
        bar.staminaLabel = Text("stamina");
        bar.staminaTimeLabel = Text("time");
        bar.accountZone = Part("account");
        bar.titleZone = Part("place");
        bar.topMenuRoot = Part("all");
        // Five currency places, of which a screen shows one; index 1 holds the friendship points.
        bar.honorAndFriendShipRoot = [.. Enumerable.Range(0, 5).Select(i => Part($"currency{i}"))];
        bar.honorAndFriendShipLabel = [.. Enumerable.Range(0, 5).Select(i => Text($"amount{i}"))];
        bar.hideFriendZone = [Part("mine")];
    }

    /// <summary>
    /// Lets game time pass in steps of a sixtieth of a second, so Run(0.3) makes 18 steps.
    /// </summary>
    static void Run(double seconds)
    {
        for (var i = 0; i < Math.Round(seconds * 60); i++)
            World.Step();
    }

    /// <summary>
    /// Stage stamina is matched only up to the slash, as its maximum is not fixed here; tower and
    /// versus stamina are matched with theirs.
    /// </summary>
    [Theory]
    [InlineData(ECommonTopMenuType.Account, "", 0, "3/")]
    [InlineData(ECommonTopMenuType.HeroSummon, "Summon", 1, "3/")]
    [InlineData(ECommonTopMenuType.FestivalShop, null, 2, "3/")]
    [InlineData(ECommonTopMenuType.RegionRaid, null, 3, "3/")]
    [InlineData(ECommonTopMenuType.InfinityTowerInterMission, "Lamp Stair", 0, "10/10")]
    [InlineData(ECommonTopMenuType.PVPInterMission, "Versus", 0, "4/10")]
    [InlineData(ECommonTopMenuType.None, "", 0, "3/")]
    public void Each_screen_finds_its_title_currency_and_stamina(
        ECommonTopMenuType menu,
        string? title,
        int currency,
        string stamina
    )
    {
        bar.ChangeTopMenu(menu, true);
        // A null title leaves the title unchecked for screens where only currency and stamina
        // matter.
        if (title != null)
            Assert.Equal(title, bar.titleLabel.Text);
        // One currency place must be open and the other four closed.
        Assert.Equal([currency], Enumerable.Range(0, 5).Where(i => bar.honorAndFriendShipRoot[i].ActiveSelf));
        Assert.StartsWith(stamina, bar.staminaLabel.Text);
        Assert.Equal(
            ("1,000", "42", "1,234/2,000"),
            (bar.goldLabel.Text, bar.rubyLabel.Text, bar.honorAndFriendShipLabel[1].Text)
        );
        // Among these screens only Account shows the account zone; a visit, tested below, shows it
        // as well.
        Assert.Equal(menu == ECommonTopMenuType.Account, bar.accountZone.ActiveSelf);
    }

    [Fact]
    public void The_territory_field_has_no_bar_and_a_visit_hides_what_is_mine()
    {
        bar.ChangeTopMenu(ECommonTopMenuType.GuildDominionField, false);
        Assert.False(bar.topMenuRoot.ActiveSelf);
        Player.currentNetworkType = EUnitNetworkType.Friend;
        bar.ChangeTopMenu(ECommonTopMenuType.BuddyVisit, false);
        // On a visit the account and title zones are both open, and only what belongs to the
        // player is hidden.
        Assert.Equal(
            (true, true, true, false),
            (bar.topMenuRoot.ActiveSelf, bar.accountZone.ActiveSelf, bar.titleZone.ActiveSelf, bar.hideFriendZone[0].ActiveSelf)
        );
        Player.currentNetworkType = EUnitNetworkType.Player;
    }

    [Fact]
    public void Staminas_grow_on_time_whichever_is_shown()
    {
        bar.ChangeTopMenu(ECommonTopMenuType.Account, false);
        Run(1);
        // A point takes six minutes, so one second after the stamp 05:59 is left.
        Assert.Equal("05:59", bar.staminaTimeLabel.Text);
        // 358 seconds have passed, two short of the point; the next four seconds carry it over
        // 360.
        Run(357);
        Assert.Equal(3, Wallet.GetStaminaCount(EStaminaType.Stamina_Stage));
        Run(4);
        Assert.Equal(4, Wallet.GetStaminaCount(EStaminaType.Stamina_Stage));
        Assert.StartsWith("4/", bar.staminaLabel.Text);
        bar.ChangeTopMenu(ECommonTopMenuType.InfinityTowerInterMission, false);
        Assert.Equal(("", "10/10"), (bar.staminaTimeLabel.Text, bar.staminaLabel.Text));
        // The tower's stamina is on the bar now, but the stage's must keep growing: 722 seconds in
        // all are past the second point at 720.
        Run(360);
        Assert.Equal(5, Wallet.GetStaminaCount(EStaminaType.Stamina_Stage));
    }

    [Fact]
    public void After_a_long_time_away_points_come_until_it_is_current()
    {
        // 33 minutes hold five whole points of six minutes and three minutes over. After seven
        // more seconds about 02:53 is left until the sixth.
        Wallet.SetStamina(EStaminaType.Stamina_Stage, 0, Clock.UtcNow - TimeSpan.FromMinutes(33));
        bar.ChangeTopMenu(ECommonTopMenuType.Account, false);
        Run(7);
        Assert.Equal(5, Wallet.GetStaminaCount(EStaminaType.Stamina_Stage));
        Assert.StartsWith("02:5", bar.staminaTimeLabel.Text);
    }

    [Fact]
    public void After_the_clock_was_set_back_the_next_point_is_no_days_away()
    {
        bar.ChangeTopMenu(ECommonTopMenuType.Account, false);
        // The stamp now lies five days ahead of the player's time. The wait must still start from
        // one six-minute span, not from days.
        Player.SetNowTimeDistance(Clock.UtcNow.AddDays(-5), 0);
        Run(1);
        Assert.Equal("05:59", bar.staminaTimeLabel.Text);
    }

    [Fact]
    public void Amounts_count_to_what_there_is_now()
    {
        bar.ChangeTopMenu(ECommonTopMenuType.Account, false);
        Wallet.SetUserResource(EWalletType.Gold, 5000);
        Run(0.3);
        // After 0.3 seconds the label is still on its way from 1,000 to 5,000, so only a range can
        // be asked for.
        Assert.InRange(int.Parse(bar.goldLabel.Text.Replace(",", "")), 1001, 4999);
        // The goal changes in the middle of a count; the label has to turn round and end at the
        // newer amount.
        Wallet.SetUserResource(EWalletType.Gold, 200);
        Run(1.1);
        Assert.Equal("200", bar.goldLabel.Text);
    }

    [Fact]
    public void A_stamina_that_still_counts_leaves_the_label_to_the_next_one()
    {
        bar.ChangeTopMenu(ECommonTopMenuType.Account, false);
        // Starts a count on the stamina label that is still running when the screen changes 0.2
        // seconds later.
        Wallet.SetStaminaCount(EStaminaType.Stamina_Stage, 90);
        Run(0.2);
        bar.ChangeTopMenu(ECommonTopMenuType.InfinityTowerInterMission, false);
        Run(0.1);
        Assert.Equal("10/10", bar.staminaLabel.Text);
        // Checked again after the old count would have ended, since a late write from it would
        // replace the tower's 10/10.
        Run(1);
        Assert.Equal("10/10", bar.staminaLabel.Text);
    }
}
