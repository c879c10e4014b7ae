/*
 * Plays the guild's tabs, shop, missions, letters and chat as a player would, and compares labels
 * and client data with the guild on the server. OpenGuild prepares the guild in its callback and
 * opens the screen; OpenWithChat also logs in to the chats. Join makes the player a member and
 * Lead the master. While the screen is open, OnServer changes the guild without the client's
 * doing, and the next steps show how the client catches up. RefuseRequest and LoseRequest make a
 * request fail instead.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

public sealed class GuildTests : MapTest
{
    const int Progress = 40051;
    /// <summary>
    /// The pauses let a dialog open before the click and close after it. Steps that ask twice
    /// append this twice, and the closing line break lets further steps follow directly.
    /// </summary>
    const string Confirm = "sleep 0.4\ncheck texts\nclick confirmBtn\nsleep 0.6\n";
    const string Ok = "sleep 0.4\nclick OK\nsleep 0.6\n";

    static GuildMainCtrl Screen => World.Find<GuildMainCtrl>()!;

    void OpenGuild(Action<Call>? given = null)
    {
        Open("Guild", given, Progress);
        Settle();
    }

    void Settle()
    {
        // Messages can appear a moment after the screen does. Closing them without this wait could
        // leave a late one over the button that the next step clicks.
        Play("sleep 1.5");
        CloseMessages();
    }

    static Guild Join(Call call, string name)
    {
        // The name must belong to a guild in the store. Add takes the player in directly, without
        // a request or an officer's consent.
        var guild = Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find(name));
        guild.Add(call.Account, call.Now);
        return guild;
    }

    /// <summary>The player leads a guild of neighbours.</summary>
    static void Lead(Call call)
    {
        var guild = Join(call, "NightShift");
        // The first member steps down before the player is raised, so that the guild keeps a
        // single master. This relies on the leader being first in the list.
        guild.Members[0].Position = eGuildPosition.Member;
        guild.Require(call).Position = eGuildPosition.Master;
    }

    [Fact]
    public void AGuildFromItsFoundingToLeavingIt()
    {
        // Just the price of founding a guild: the gold is 0 afterwards, which also shows that the
        // attempt with the taken name cost nothing.
        OpenGuild(call => call.Info.Gold = 20_000);
        Play(
            "check texts\nclick createTab\nclick nameInput\ntype TeaBreak\nclick createBtn\nsleep 0.5\nexpect Another guild has that name\n"
                + Ok
        );
        Play(
            "click newCrestBtn\nsleep 0.3\nclick signs/0019\nclick acceptBtn\nexpect still locked\nclick signs/0010\ncheck texts\nclick acceptBtn"
        );
        Play("click newJoinTypeBtn\nsleep 0.3\nclick manualToggle\n" + Confirm);
        // Ctrl+A selects the refused name, so that typing replaces it instead of adding to it.
        Play("click nameInput\nkey leftcontrol+a\ntype Lamps\nclick createBtn\nwait foundedName\n" + Confirm);
        // What the guild has already achieved is told above the tabs.
        Play("wait banner\nsleep 1\ncheck texts");
        Assert.All(["infoTab", "skillsTab", "storeTab"], tab => Assert.True(Driver.CanClick(Driver.Find(tab)!), tab));
        Settle();
        Play("expect Lv.1 Lamps\nexpect You signed in today: +10\ncheck texts");
        Assert.Equal(0, Gold);
        Assert.Equal([13, 1], Screen.PlayerGuildInfo.EmblemId);
        Assert.Equal("Lamps", Player.netPlayerData.pvpData.guildName);

        Play(
            "click membersTab\nsleep 0.6\nclick requestToggle\nsleep 0.3\ncheck texts\nclick requestRows/0001/acceptBtn\nsleep 0.6\nexpect 2/30"
        );
        // Row 0002 is the applicant who has just been accepted, the only member besides the
        // player. Nominating a deputy asks twice, hence the two confirmations.
        Play(
            "click memberToggle\nclick editBtn\nclick memberRows/0002/titleBtn\nsleep 0.3\ncheck texts\nclick nominateBtn\n"
                + Confirm
                + Confirm
        );
        Play("expect Deputy : 1 / 1\nexpect Done");

        Play("click skillsTab\nsleep 0.6\nclick teachBtn\n" + Ok + "expect 1/16 known\ncheck texts");
        Assert.Equal(10, Screen.PlayerGuildInfo.Point);
        Assert.Equal(eGuildBonus.INCREASE_STAGE_CLEAR_GOLD, Assert.Single(Player.guildBonusList).BonusType);

        // With what two missions pay, it is enough for the shop.
        OnServer(call => Guild.Of(call).Earn(call, Guild.Of(call).Require(call), 5));
        Play(
            "click questsTab\nsleep 0.6\nclick dayToggle\nsleep 0.3\ncheck texts\nclick missions/0001/rewardBtn\nwait claimedItem\n"
                + Confirm
        );
        // Only one of two finished missions has been collected, so the lobby's notice and the
        // day's mark must stay until the second reward is fetched below.
        Assert.True(Player.achieveManager.isNoticeLobbyGuild);
        Assert.True(Screen.guildQuestCtrl.dayMark.ActiveSelf);
        Assert.False(Screen.guildQuestCtrl.weekMark.ActiveSelf);
        Play("click rewardBtn\nwait claimedItem\n" + Confirm);
        Assert.Equal(40, Screen.PlayerGuildInInfo.Point);
        // The number is kept in two places on the client, and both must follow each reward.
        Assert.Equal(40, Player.playerSceneData.ingameStartGuildIndividualPoint);
        Assert.False(Screen.guildQuestCtrl.dayMark.ActiveSelf);
        Assert.False(Player.achieveManager.isNoticeLobbyGuild);
        OnServer(call => Assert.Equal(Guild.Of(call).Info.Point, Screen.PlayerGuildInfo.Point));
        Play("click storeTab\nsleep 0.6\nclick products/005/purchaseBtn\nsleep 0.4\nclick buyBtn\nsleep 0.6\n" + Ok);
        // The product takes all 40 points.
        Assert.Equal(0, Screen.PlayerGuildInInfo.Point);

        // The mastership goes to the other member first, which leaves the player a plain member,
        // without the Edit button, who can then leave.
        Play(
            "click membersTab\nsleep 0.6\nclick editBtn\nclick memberRows/0002/titleBtn\nsleep 0.3\nclick handOverBtn\n"
                + Confirm
                + "key escape"
        );
        Settle();
        Assert.Equal(eGuildPosition.Member, Screen.GetGuildInMyPosition());
        // Whoever leaves is told of the letters with what wasn't fetched.
        Player.netPlayerData.isHasMail = false;
        Play("click membersTab\nsleep 0.6\nexpect not Edit\nclick leaveBtn\n" + Confirm + "wait guildBtn");
        // The flag was cleared just before, so only the letters sent on leaving can have set it
        // again.
        Assert.True(Player.netPlayerData.isHasMail);
        Assert.Equal((0, ""), (Player.netPlayerData.guildNo, Player.netPlayerData.pvpData.guildName));
        Assert.Empty(Player.guildBonusList);
    }

    [Fact]
    public void ATextThatIsTooLongIsRefusedAndStays()
    {
        OpenGuild(call => call.Info.Gold = 20_000);
        Play("click createTab");
        Refuse("nameInput", 13, "click createBtn");
        Play("click nameInput\nkey leftcontrol+a\ntype Lamps");
        Refuse("aboutInput", 151, "click createBtn");
        // Both refusals come before the payment, so no gold is gone yet.
        Assert.Equal(20_000, Gold);
        // One backspace turns the 151 letters into 150, and these are accepted. The refused text
        // was thus just one letter too long.
        Play("click aboutInput\nkey backspace\nclick createBtn\nwait foundedName\n" + Confirm);
        Settle();

        Refuse("noticeInput", 151, "key enter");
        Play("click boardBtn\nsleep 0.6");
        Refuse("chatInput", 101, "click pinBtn");
        Play("key escape\nsleep 0.5\nclick membersTab\nsleep 0.6");
        Refuse("commentInput", 31, "key enter");

        // Replaces the entry's text with one of the given length, submits it and closes the
        // message. The entry must still hold the whole text, so that a player can shorten it
        // instead of typing it again.
        void Refuse(string entry, int length, string submit)
        {
            var text = new string('x', length);
            Play($"click {entry}\nkey leftcontrol+a\ntype {text}\n{submit}\n{Ok}");
            Assert.Equal(text, World.Find(entry)!.Get<TextInput>()!.Value);
        }
    }

    [Fact]
    public void TheMasterStartsMissionsBuysAndRenames()
    {
        OpenGuild(call =>
        {
            Lead(call);
            Guild.Of(call).Require(call).Points = 50;
            // Fixed offers make the rows that the script clicks hold the same missions in each
            // run.
            GuildQuests.Of(call, Guild.Of(call)).Offers =
            [
                .. new[] { 4, 1, 2, 5 }.Select(id => new _SPECIAL_QUEST_INFO { QuestId = id }),
            ];
        });
        var points = Screen.PlayerGuildInfo.Point;
        Play("click questsTab\nsleep 0.6\nclick specials/0003/startBtn\nsleep 0.6\nexpect Under way : 1 / 1\ncheck texts");
        // Starting the mission costs 100 guild points.
        Assert.Equal(points - 100, Screen.PlayerGuildInfo.Point);
        // One mission may be under way at a time, so the second start is refused. The link then
        // leads to another screen, and escape has to come back to the missions.
        Play(
            "click specials/0002/startBtn\nexpect hands full\nclick shortCutBtn\nsleep 2\nexpect not Under way\nkey escape\nwait giveUpBtn\nsleep 0.5"
        );
        Play("click giveUpBtn\nsleep 0.4\nclick Give up\nsleep 0.6\nexpect Under way : 0 / 1\nclick exchangeBtn\nsleep 0.6");
        // The same number as before giving up: the 100 points are not paid back.
        Assert.Equal(points - 100, Screen.PlayerGuildInfo.Point);

        Play(
            "click storeTab\nsleep 0.6\ncheck texts\nclick products/003/purchaseBtn\nsleep 0.4\ncheck texts\nclick buyBtn\nsleep 0.6\n"
                + Ok
        );
        Play("expect Back in 23\nclick products/004/purchaseBtn\nexpect You need more guild medals");
        // Seconds are rounded up and the smaller units dropped from long times: 3660.5 reads as 1
        // h 1 min, and 0.4 as 1 s, so that time still running doesn't look like none. Zero gives
        // an empty text.
        double[] lefts = [3660.5, 59, 0.4, 0];
        Assert.Equal([" 1 h 1 min", " 59 s", " 1 s", ""], lefts.Select(UIBaseCtrl.MakeTimeLeftStr));
        // Product 003 has used up the player's medals, which is why product 004 was refused above.
        Assert.Equal(0, Screen.PlayerGuildInInfo.Point);
        Assert.True(Player.netPlayerData.isHasMail);

        Play("click products/002/purchaseBtn\nsleep 0.4\ntype Lamp\nkey enter\nsleep 0.6\nexpect This name is free\ntype Lamps");
        // The check was made for Lamp. Typing another name makes its answer void, so the button
        // stays locked until Lamps has been checked as well.
        Assert.False(Screen.guildPopupCtrl.guildProductGuildNameChangeCtrl.confirmBtn.IsEnabled);
        Play(
            "click testNameBtn\nsleep 0.6\nexpect This name is free\nclick renameBtn\nsleep 0.4\nexpect New name: Lamps\nclick buyBtn\nsleep 0.6\n"
                + Ok
        );
        Settle();
        Play("expect Lamps\nkey escape\nwait guildBtn");
        Settle();
        AssertNothingBlocks();
    }

    [Fact]
    public void AnOfficerWritesSortsAndExpels()
    {
        OpenGuild(Lead);
        Play("click noticeInput\ntype [FF0000]Soup at 7/89\nkey enter\nsleep 0.6");
        Play("click noticeInput\nkey backspace\nkey enter\nsleep 0.6\nexpect Soup at 7/8");
        Assert.Equal("[FF0000]Soup at 7/8", Screen.PlayerGuildInfo.NoticeMsg);
        // With markup off, the bracketed tag is shown as it was typed instead of being read as
        // formatting.
        Assert.False(Screen.guildInfomationCtrl.noticeLabel.UsesMarkup);
        Play("click changeLanguageBtn\nsleep 0.3\ncheck texts\nclick Korean\nsleep 0.6\nexpect Korean");
        // The notice keeps its slash, but the board shows a blank in its place. A second look at
        // the board so soon is refused as needless.
        Play("click boardBtn\nsleep 0.6\nexpect Soup at 7 8\nclick reloadBtn\nexpect This list is fresh");
        Play("click phrasesBtn\nsleep 0.4\nclick phraseRows/0001\nclick pinBtn\nsleep 0.6\ncheck texts\nkey escape");
        OnServer(call => Assert.Equal(eGuildPosition.Master, Guild.Of(call).Board[0].MemberPosition));

        Play("click membersTab\nsleep 0.6\nclick commentInput\ntype Ahoy\nkey enter\nsleep 0.6\ncheck texts");
        OnServer(call => Assert.Equal("Ahoy", Guild.Of(call).Require(call).Comment));
        // The server refuses this comment, so the entry has to go back to Ahoy, the last one
        // accepted.
        RefuseRequest(() => Play("click commentInput\ntype Unheard\nkey enter"));
        Play("expect Ahoy\nexpect not Unheard");
        Play("click sortBtn\nclick byLevel\nclick sortBtn\nclick byLevel\nclick requestToggle\nexpect Sort\nclick memberToggle");
        // The second press on byLevel turned the order to ascending, and it must survive the visit
        // to the requests. The slots are sorted by name first, because their names give the order
        // on the screen.
        var levels = Screen
            .guildMemberCtrl.guildMemberInfoListCtrl.SlotList.OrderBy(slot => slot.Name)
            .Select(slot => slot.Member.UserLevel);
        Assert.Equal(levels.Order(), levels);
        var count = Screen.PlayerGuildInfo.CurrentMemberCount;
        // Expelling asks twice. The count was read before, so one member fewer must be shown
        // without reopening the tab.
        Play("click editBtn\nclick memberRows/001/exileBtn\n" + Confirm + Confirm + $"expect {count - 1}/30");
        Play("click memberRows/001/visitBtn\nsleep 2\nexpect not Deputy\nkey escape\nwait raidBtn");
        Settle();
        Play("click raidBtn\nwait rankingTab\nsleep 1\nkey escape\nwait raidBtn");
    }

    [Fact]
    public void ARequestIsAnsweredAndAMemberMayOnlyLook()
    {
        OpenGuild();
        // The first enter searches with an empty entry and gets a dialog. The second must close
        // that dialog and not start another search beneath it.
        Play("click searchInput\nkey enter\nwait oneBtn_Dialog\nkey enter\nsleep 0.3");
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Play(
            "click searchInput\ntype TeaBreak\nkey enter\nwait otherMembers/0001\nsleep 0.5\ncheck texts\nclick joinRequestBtn\nsleep 0.6\nexpect 1/5"
        );
        Play(
            "click cancelBtn\nsleep 0.6\nexpect 0/5\nclick searchBtn\nwait otherMembers/0001\nsleep 0.5\nclick joinRequestBtn\nsleep 0.6"
        );
        // Within these four minutes the guild accepts the request, so the lobby's button now leads
        // to the guild and no longer to the search.
        Play("later 4m\nkey escape\nwait guildBtn");
        Settle();
        Play("click guildBtn\nwait raidBtn");
        Settle();
        Assert.Equal(Screen.PlayerGuildInfo.GuildNo, Player.netPlayerData.guildNo);
        Play("expect TeaBreak\nclick changeEmblemBtn\nexpect The guild's officers do this");
        Play("click skillsTab\nsleep 0.6\nclick teachBtn\nexpect officers choose skills");
        Play("click questsTab\nsleep 0.6\ncheck texts\nclick specials/0004/startBtn\nexpect officers choose missions");
        Play("click storeTab\nsleep 0.6\nclick products/002/purchaseBtn\nexpect Only the guild master");

        // The client isn't told here and still takes the player for a member. Entering the guild
        // again has to correct that and end at the search.
        OnServer(call => Guild.Of(call).Remove(call, Guild.Of(call).Require(call)));
        Play("key escape\nwait guildBtn");
        Settle();
        Play("click guildBtn\nwait searchInput");
        Assert.Equal(0, Player.netPlayerData.guildNo);
    }

    [Fact]
    public void WhoeverGoesHomeFromAMissionsLinkFindsTheGuildsFirstTab()
    {
        OpenGuild(Lead);
        Play(
            "click questsTab\nsleep 0.6\nclick dayToggle\nsleep 0.3\nclick directLinkBtn\nsleep 2\nexpect not Daily guild missions"
        );
        // Goes home directly instead of back through the missions. What was kept for the way back
        // must not open that tab at the next visit, so raidBtn has to be there.
        Menus.GoTo(SceneName.Lobby);
        Play("wait guildBtn");
        Settle();
        Play("click guildBtn\nwait raidBtn");
    }

    [Fact]
    public void AMissionIsPaidInRubiesAndAnotherOfficerGivesItUpFirst()
    {
        OpenGuild(call =>
        {
            Lead(call);
            // Any mission with a price in rubies will do. First throws if the tables have none.
            var quest = call.Tables.GetQuestTableList().First(row => row.price_type == (int)eShopPriceType.RUBY);
            GuildQuests.Of(call, Guild.Of(call)).Offers = [new() { QuestId = quest.id, Qty = 1 }];
        });
        var rubies = Player.playerWallet.GetUserReource(eShopPriceType.RUBY);
        Play("click questsTab\nsleep 0.6\nclick specials/0001/startBtn\nsleep 0.6\nexpect Under way : 1 / 1");
        OnServer(call =>
        {
            var quests = GuildQuests.Of(call, Guild.Of(call));
            var price = call.Tables.GetQuestTable(quests.Offers[0].QuestId)!.price_value;
            Assert.Equal(rubies - price, Player.playerWallet.GetUserReource(eShopPriceType.RUBY));
            // Cancelled on the server only, so the client still offers to give the mission up.
            quests.Cancel(call, Guild.Of(call), quests.Offers[0].QuestId);
        });
        // The first 1 / 1 is the old number behind the refusal. It becomes 0 / 1 only after OK,
        // when the screen has been brought up to date.
        Play(
            "click giveUpBtn\nsleep 0.4\nclick Give up\nsleep 0.6\nexpect Under way : 1 / 1\n" + Ok + "expect Under way : 0 / 1"
        );
        AssertNothingBlocks();
    }

    [Fact]
    public void WhatAnotherOfficerDidFirstIsShownAfterTheRefusal()
    {
        OpenGuild(call =>
        {
            Lead(call);
            var elsewhere = Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("TeaBreak"));
            // A member of another guild serves as the applicant, so that the number belongs to an
            // existing account.
            Guild.Of(call).Applicants = [elsewhere.Members[0].No];
            var quest = call.Tables.GetQuestTableList().First(row => row.price_type == (int)eShopPriceType.RUBY);
            GuildQuests.Of(call, Guild.Of(call)).Offers = [new() { QuestId = quest.id, Qty = 1 }];
        });
        Play("click membersTab\nsleep 0.6\nclick requestToggle\nwait requestRows/0001/acceptBtn 5\nsleep 0.3");
        // Done once the row is visible, so the press on acceptBtn concerns a request that the
        // server no longer has.
        OnServer(call => Guild.Of(call).Applicants.Clear());
        Play("click requestRows/0001/acceptBtn\n" + Ok);
        Assert.Empty(Screen.guildMemberCtrl.JoinRequestList);

        Play("click questsTab\nwait specials/0001/startBtn 5\nsleep 0.6");
        OnServer(call =>
        {
            var quest = GuildQuests.Of(call, Guild.Of(call)).Offers[0];
            // The mission begins as if another officer had pressed first. The player's own press
            // is then refused, but must end with the mission shown as under way.
            quest.IsActive = true;
            quest.BeginDateTime = call.Now;
        });
        Play("click specials/0001/startBtn\n" + Ok + "expect Under way : 1 / 1");

        // The client still counts on the old, higher number and sends its request. The refusal has
        // to bring the 7 to the label.
        OnServer(call => Guild.Of(call).Info.Point = 7);
        Play("click exchangeBtn\nexpect needs more guild points\n" + Ok);
        Assert.Equal("7", Screen.guildQuestCtrl.specialGuildPointLabel.Text);
        AssertNothingBlocks();
    }

    [Fact]
    public void WhoeverIsExpelledOrDemotedMeanwhileFindsTheScreenThatIsLeft()
    {
        OpenGuild(Lead);
        Play("click changeEmblemBtn\nsleep 0.3");
        // The choice of a crest is already open, so the client lets the press through and the
        // server has to refuse it. Afterwards Edit must be gone as well.
        OnServer(call => Guild.Of(call).Require(call).Position = eGuildPosition.Member);
        Play("click acceptBtn\nexpect officers do this\n" + Ok + "key escape\nclick membersTab\nsleep 0.6\nexpect not Edit");

        Play("click infoTab\nsleep 0.6\nclick boardBtn\nsleep 1.5");
        OnServer(call => Guild.Of(call).Remove(call, Guild.Of(call).Require(call)));
        // The board is open at this moment. The refusal has to close it and leave the search on
        // the screen, with no popup left over and no guild number.
        Play(
            "click chatInput\ntype Ahoy\nclick pinBtn\nexpect You don't belong to this guild any more\n" + Ok + "wait searchInput"
        );
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Assert.Equal(0, Player.netPlayerData.guildNo);
    }

    [Fact]
    public void WhatOthersHaveEarnedAndDecidedCountsAtTheNextPress()
    {
        OpenGuild(call => Join(call, "NightShift").Info.Point = 5);
        Play("click questsTab\nsleep 0.6");
        OnServer(call =>
        {
            // The player becomes master on the server, but the next press is still answered by the
            // client's old knowledge of a plain member.
            Guild.Of(call).Members[0].Position = eGuildPosition.Member;
            Guild.Of(call).Require(call).Position = eGuildPosition.Master;
        });
        Play("click specials/0004/startBtn\nexpect officers choose missions\nsleep 1\nclick skillsTab\nsleep 0.6");
        OnServer(call => Guild.Of(call).Info.Point = 5000);
        // The first press is refused because the client still knows only the 5 points, and it
        // fetches the new number. The second succeeds with the 5,000.
        Play("click teachBtn\nexpect needs more guild points\nsleep 1\nclick teachBtn\n" + Ok);
        OnServer(call => Assert.Equal(Guild.Of(call).Info.Point, Screen.PlayerGuildInfo.Point));
        // Less than 5,000 shows that the skill has been paid for, not merely that the numbers
        // agree.
        Assert.True(Screen.PlayerGuildInfo.Point < 5000);
    }

    [Fact]
    public void WhenAllGuildsAreFullTheListSaysSo()
    {
        OpenGuild(call =>
        {
            foreach (var no in Guild.All(call.Store))
            {
                var guild = Guild.Of(call.Store, no);
                // Only the count matters for a full guild, so the first member's number is
                // repeated until there is no place left.
                while (guild.Members.Count < guild.MostMembers(call))
                    guild.Members.Add(new GuildMember { No = guild.Members[0].No });
                // Of the neighbours, only officers make no room for a player.
                guild.Members.ForEach(member => member.Position = eGuildPosition.DeputyMaster);
            }
        });
        Play("expect No other guild has room just now\ncheck texts");
    }

    [Fact]
    public void WhoeverIsAcceptedMeanwhileFindsTheNewGuild()
    {
        OpenGuild();
        Play(
            "click searchInput\ntype TeaBreak\nkey enter\nwait otherMembers/0001\nclick joinRequestBtn\nwait cancelBtn\nsleep 0.5"
        );
        // The request is still open on the screen when the player becomes a member. Cancelling it
        // is refused, and the screen must change to the guild by itself.
        OnServer(call => Join(call, "TeaBreak"));
        Play("click cancelBtn\nexpect You already belong to a guild\n" + Ok + "wait raidBtn");
        Settle();
        Play("expect Lv.7 TeaBreak");
        Assert.True(Player.netPlayerData.guildNo > 0);
    }

    [Fact]
    public void WhatAnOfficerIsRefusedWorksAtTheNextTry()
    {
        OpenGuild(call =>
        {
            Lead(call);
            var others = Guild.Of(call).Members.FindAll(member => member.No != call.Account.No);
            others.ForEach(member => member.Position = eGuildPosition.Member);
            // There are just two deputies: one is removed on the server and the other released in
            // the loop below, which is how the count gets to 0.
            others[0].Position = others[1].Position = eGuildPosition.DeputyMaster;
        });
        // The comparisons below need these old values to stay as they are when the screen receives
        // new ones.
        var before = Screen.PlayerGuildInfo;
        Play("click changeEmblemBtn\nsleep 0.3\nclick signs/0010");
        Refuse("click acceptBtn");
        Play("click acceptBtn\nsleep 0.6");
        Assert.NotEqual(before.EmblemId, Screen.PlayerGuildInfo.EmblemId);

        Play("click introduceToggle\nsleep 0.3\nclick introduceInput\nkey leftcontrol+a\ntype Bring spoons");
        Refuse("key enter");
        Play("click introduceInput\nkey enter\nsleep 0.6\nexpect Bring spoons");

        // Chooses the opposite of the present setting, so that there is a change to confirm
        // whichever way the guild began.
        Play(
            $"click membersTab\nsleep 0.6\nclick joinTypeBtn\nsleep 0.3\nclick {(before.AutoReg ? "manualToggle" : "autoToggle")}"
        );
        Refuse("click confirmBtn");
        Play("click confirmBtn\nsleep 0.6");
        Assert.Equal(!before.AutoReg, Screen.PlayerGuildInfo.AutoReg);

        // Whoever has left meanwhile also leaves the list, and the next one can be chosen.
        Play("click editBtn");
        // Each round asks about row 0002, removes that member on the server and confirms, which is
        // refused. The row must then hold the next member, on whom the same choice succeeds.
        foreach (var choice in new[] { "titleBtn\nsleep 0.3\nclick releaseBtn", "exileBtn" })
        {
            var ask = $"click memberRows/0002/{choice}\nsleep 0.4\n";
            Play(ask);
            var gone = Screen.guildMemberCtrl.guildMemberInfoListCtrl.SlotList[1].Member.UserNo;
            OnServer(call => Guild.Of(call).Remove(call, Guild.Of(call).Members.First(member => member.No == gone)));
            Play("click confirmBtn\n" + Ok);
            Assert.DoesNotContain(Screen.guildMemberCtrl.GuildMemberList, member => member.UserNo == gone);
            Play(ask + Confirm + Confirm);
        }
        Play("expect Deputy : 0 /");
        // Three are gone: the two removed on the server and the one expelled. The released deputy
        // stays as a member.
        Assert.Equal(before.CurrentMemberCount - 3, Screen.guildMemberCtrl.GuildMemberList.Count);
        AssertNothingBlocks();

        // For the server, the player is no officer at that moment.
        void Refuse(string ask)
        {
            OnServer(call => Guild.Of(call).Require(call).Position = eGuildPosition.Member);
            Play(ask + "\n" + Ok);
            // The rank is given back, so that the caller can show the same press succeeding at the
            // next try.
            OnServer(call => Guild.Of(call).Require(call).Position = eGuildPosition.Master);
        }
    }

    [Fact]
    public void WhoIsNoLongerAnOfficerIsLedFromTheRequestsToTheMembers()
    {
        OpenGuild(call =>
        {
            Lead(call);
            var asks = Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("TeaBreak")).Members[^1].No;
            Guild.Of(call).Applicants.Add(asks);
        });
        Play("click membersTab\nsleep 0.6\nclick requestToggle\nsleep 0.3\nwait requestRows/0001/acceptBtn 2");
        // The list of requests is open, which a plain member may not see. After the refusal the
        // tab has to change to the members, whose rows have the battleBtn.
        OnServer(call => Guild.Of(call).Require(call).Position = eGuildPosition.Member);
        Play("click requestRows/0001/acceptBtn\n" + Ok + "wait battleBtn 2");
    }

    [Fact]
    public void ARefusedAttendanceLeavesTheTabFilled()
    {
        OpenGuild(Lead);
        // As if another device had signed in for the day.
        Screen.PlayerGuildInInfo.IsAttendance = false;
        // Returning to infoTab signs in again, because the client believes that the day's sign-in
        // is missing. The server counted it when the guild was opened and refuses, but the tab
        // must be filled all the same.
        Play("click questsTab\nsleep 0.6\nclick infoTab\n" + Ok + "expect Lv.10 NightShift");
        AssertNothingBlocks();
    }

    [Fact]
    public void ATabThatWasRefusedItsListAsksAgainAtTheNextTouch()
    {
        OpenGuild(Lead);
        // Each tab is paired with a button that appears only once its list has arrived. The first
        // touch is refused and the second must ask again.
        foreach (
            var (tab, shown) in new[]
            {
                ("questsTab", "specials/0001/startBtn"),
                ("skillsTab", "teachBtn"),
                ("membersTab", "battleBtn"),
                ("storeTab", "products/001/purchaseBtn"),
            }
        )
        {
            RefuseRequest(() => Play($"click {tab}"));
            // Seen widgets are compared by the last part of the path alone: specials/0001/startBtn
            // becomes startBtn.
            Assert.DoesNotContain(Driver.Seen(), widget => widget.Object.Name == shown.Split('/')[^1]);
            Play($"click {tab}\nwait {shown} 5\nsleep 0.5");
        }
        // Leaves the tabs tried above, so that the next press on membersTab opens it afresh.
        Play("click infoTab\nsleep 0.6");
        // The members are known, whatever becomes of the list of those who want to join.
        RefuseRequest(() => Play("click membersTab"), Packet.GuildRecvJoinRequestListRes);
        Play("wait battleBtn 5");
    }

    [Fact]
    public void AFriendlyMatchLeadsBackToTheGuild()
    {
        var tactics = new PVP_TacticsData();
        // The defaults go in first, as they would overwrite the value set after them.
        tactics.SetDefault();
        tactics.basicAIData.skillRemainTime = 7;
        OpenGuild(call =>
        {
            Lead(call);
            call.Get<VersusRecord>().Tactics[(byte)eTeamType.PVP] = tactics.OutData();
            // The player's first hero alone makes up the team for the match.
            call.Info._listTeamInfo.Add(
                new _TEAM_INFO { TeamType = (byte)eTeamType.PVP, UnitNo = call.Info._listUnitInfo[0]._nUnitNo }
            );
        });
        Play("click membersTab\nsleep 0.6\nclick battleBtn\nwait Enter_PVP_Preview");
        Assert.Equal(tactics.OutData(), Player.netPlayerData.pvpTeamStrategy.StrategyInfo);
        // The match is played to its end, hence the long limit of 180.
        Play("wait button_Go_PVPLobby 180\nsleep 2\nkey escape\nwait raidBtn");
        Settle();
        Play("key escape\nwait guildBtn");
    }

    /// <summary>Member's points count for the guild, too; the war's pay in its shop.</summary>
    [Theory]
    [InlineData("click 00001/receive\nsleep 0.5\nclick 00002/receive")]
    [InlineData("click allReceiveBtn\nclick resultOk")]
    public void PointsFromLettersCanBeSpentInTheShopBelow(string receive)
    {
        const int MemberPoints = 71,
            WarPoints = 74;
        OpenGuild(Lead);
        Play("click storeTab\nsleep 0.6\nclick storeTab");
        OnServer(call =>
        {
            // Without older letters, rows 00001 and 00002 are the two sent here, and receiving
            // everything brings nothing else.
            call.Account.Mails.Clear();
            foreach (var item in new[] { MemberPoints, WarPoints })
                call.Post.Send(call.Account, eMailRecv.NOTIFY, eTableType.ITEM, item, 10);
        });
        Play($"click mailBtn\nwait allReceiveBtn\nsleep 0.5\n{receive}\nsleep 0.5\nclick CloseButton\nsleep 1");
        OnServer(call =>
        {
            var guild = Guild.Of(call);
            // The letters were opened above the shop, so its numbers must have changed without a
            // reload. The member's points are compared with the server for guild and player; the
            // war's count apart and stand at 10.
            Assert.Equal(guild.Info.Point, Screen.PlayerGuildInfo.Point);
            Assert.Equal(guild.Require(call).Points, Screen.PlayerGuildInInfo.Point);
            Assert.Equal(10, Screen.PlayerGuildInInfo.DominationPoint);
        });
        Assert.Equal("10", Screen.guildStoreMainCtrl.guildDominionPoint.Text);
    }

    [Fact]
    public void ACostumeInALetterHasItsPicture()
    {
        const int Costume = 70217;
        OpenGuild(Lead);
        OnServer(call =>
        {
            // Leaves the costume's letter as the only one, which Single below depends on.
            call.Account.Mails.Clear();
            call.Post.Send(call.Account, eMailRecv.GUILD_DOMINATION_SEASON, eTableType.ITEM, Costume, 1);
        });
        Play("click mailBtn\nwait allReceiveBtn\nsleep 0.5");
        var gift = World.FindAll<Client.MailBox.UIMailItem>().Single(letter => letter.Object.ActiveInHierarchy).gift;
        Assert.True(gift.unitRoot.ActiveSelf);
        Assert.NotNull(gift.unitTexture.Picture);
    }

    [Fact]
    public void PointsFromALetterShowAboveTheRaid()
    {
        const int MemberPoints = 71;
        OpenGuild(Lead);
        Play("click raidBtn\nwait rankingTab\nsleep 1");
        OnServer(call =>
        {
            call.Account.Mails.Clear();
            call.Post.Send(call.Account, eMailRecv.NOTIFY, eTableType.ITEM, MemberPoints, 4000);
        });
        // Read before the letter is opened. With 10 points until then, 4,010 has to appear above
        // the raid.
        var points = Player.playerSceneData.ingameStartGuildIndividualPoint + 4000;
        Play(
            $"click mailBtn\nwait allReceiveBtn\nsleep 0.5\nclick 00001/receive\nsleep 0.5\nclick CloseButton\nsleep 1\nexpect {points:N0}"
        );
    }

    [Fact]
    public void ALinkOpensTheShopAfterTheDaysAttendance()
    {
        OpenGuild(Lead);
        Play("later 1d");
        Player.currentRiruVivSceneDetail = UGameDefine.MISS_KIM_LINK_SCENE_DETAIL.Scene_Guild_Store;
        GuildMainCtrl.Reopen();
        Settle();
        // Two sign-ins of 10 points each, one when the guild was opened and one for the new day.
        // The second must happen although the link leads past the first tab to the shop.
        Assert.Equal(20, Screen.PlayerGuildInInfo.Point);

        // The secret door has no items.
        var points = Screen.PlayerGuildInfo.Point;
        Play(
            "click products/001/purchaseBtn\nsleep 0.4\nclick buyBtn\nsleep 0.6\n"
                + Ok
                + "click infoTab\nclick boardBtn\nsleep 0.6"
        );
        Play("expect A secret door stands open\ncheck texts");
        // This product is paid with 800 of the guild's points and not with the player's medals.
        Assert.Equal(points - 800, Screen.PlayerGuildInfo.Point);
    }

    /// <summary>The lobby would have connected the chat.</summary>
    void OpenWithChat(Action<Call> given)
    {
        OpenGuild(given);
        AChattingModule.instance!.GetChattingServerInfoList();
        // Both logins are awaited, since a line sent earlier could meet a chat that isn't
        // connected yet.
        Until(
            () => AChattingModule.instance is { eGuildChatState: eCHAT_STATE.Login, eChatState: eCHAT_STATE.Login },
            "both chats"
        );
    }

    static void SayToGuild(Call call, string text)
    {
        var guild = Guild.Of(call);
        // The speaker has to be somebody else, so that the line reaches the player as another
        // member's. First throws if the player is alone in the guild.
        var other = guild.Members.First(member => member.No != call.Account.No);
        call.Server.Chat.SayToGuild(guild.Info.GuildNo, call.Store.FindAccount(other.No), text);
    }

    [Theory]
    [InlineData("click channelTab")]
    [InlineData("click sendButton")]
    public void ALineForTheGuildIsNotToldToEverybodyAfterAnExpulsion(string press)
    {
        OpenWithChat(call => Join(call, "NightShift"));
        Play("click chattingBtn\nclick guildTab\nsleep 0.5\ntype Meet me at the kettle");
        // The player leaves while the unsent line is still in the entry and the guild's tab is
        // open.
        GuildMainCtrl.LeaveGuild();
        Play(press + "\nsleep 0.3");
        var chat = World.Find<Client.Chat.UIChattingManager>()!;
        // The chat has to be back on the channel's tab with an empty entry. Had the text stayed,
        // the next press on sendButton would have told it to everybody.
        Assert.Equal((true, ""), (chat.chatBtn[0].Value, chat.chattingInput.Value));
    }

    [Fact]
    public void TheNextGuildsChatBeginsAnew()
    {
        OpenWithChat(call =>
        {
            Join(call, "NightShift");
            // Said before the client logs in, so it can only come from the guild's history.
            SayToGuild(call, "Who took the kettle?");
        });
        const string read = "click chattingBtn\nclick guildTab\nsleep 0.5\n";
        Play(read + "expect Who took the kettle?");
        Assert.True(World.Find<Client.Chat.UIChattingManager>()!.chattingInput.IsFocused);
        // A second press on the open tab must not take the focus from the entry.
        Play("click guildTab");
        Assert.True(World.Find<Client.Chat.UIChattingManager>()!.chattingInput.IsFocused);
        Play("key escape\nsleep 0.3");
        OnServer(call =>
        {
            // Leaving, joining and the new guild's first line happen in one turn of the server, so
            // the client never finds the player between two guilds.
            Guild.Of(call).Remove(call, Guild.Of(call).Require(call));
            Join(call, "LostGloves");
            SayToGuild(call, "Fresh bread!");
        });
        // Opening the guild again lets the client learn of the new one. The chat must then drop
        // the old lines and load the new history.
        GuildMainCtrl.Reopen();
        Settle();
        Play(read + "expect Fresh bread!\nexpect not Who took the kettle?");
    }

    [Fact]
    public void ALineThatOvertakesTheGuildsHistoryIsShownOnce()
    {
        OpenGuild(call =>
        {
            Join(call, "NightShift");
            SayToGuild(call, "Who took the kettle?");
        });
        var module = AChattingModule.instance!;
        module.GetChattingServerInfoList();
        Until(() => module.eGuildChatState == eCHAT_STATE.Loging, "the login to the guild's chat");
        // Holds the test until the server counts a guild's chat as busy, so that the next step
        // takes its turn in the midst of the login.
        SpinWait.SpinUntil(() => Server.Game.Run(() => Server.Game.Chat.BusyGuilds.Count > 0));
        // While the test has the server's turn, the question for the history waits.
        OnServer(call =>
        {
            Until(() => module.eGuildChatState == eCHAT_STATE.Login);
            // The line goes out at once and also belongs to the history that is answered later.
            // The client thus gets it twice and must recognise it.
            SayToGuild(call, "Found it");
        });
        Play("click chattingBtn\nclick guildTab\nexpect Who took the kettle?\nexpect Found it");
        Assert.Single(Driver.Seen(), widget => widget.Text.Contains("Found it"));
    }

    [Fact]
    public void AnExpelledMemberHearsOfItAtOnce()
    {
        OpenWithChat(call => Join(call, "NightShift"));
        OnServer(call => Guild.Of(call).Remove(call, Guild.Of(call).Require(call)));
        // Nothing is pressed between the expulsion and this wait, so the news has to arrive
        // through the chat's connection.
        Until(() => Player.netPlayerData.guildNo == 0, "the news");
        Play("expect You don't belong to this guild any more\nwait searchInput");
        Assert.Equal(eCHAT_STATE.None, AChattingModule.instance!.eGuildChatState);
    }

    [Fact]
    public void ANewPositionCountsAtOnceOnTheOpenTab()
    {
        const int NewDeputy = 25;
        OpenWithChat(call => Join(call, "NightShift"));
        Play("click membersTab\nsleep 0.6\nexpect not Edit");
        OnServer(call =>
        {
            Guild.Of(call).Require(call).Position = eGuildPosition.DeputyMaster;
            // Changing the position above tells nobody, so the message is sent by hand: a text
            // from the guild's table, a slash and the player's name. It has no speaker.
            call.Server.Chat.SayToGuild(call.Info.GuildNo, null, $"{call.Tables.GetGuildTableValue(NewDeputy)}/{Name}");
        });
        Until(() => Screen.IsOfficer, "the new position");
        // The tab has been open all along, so Edit must appear there without another touch of
        // membersTab.
        Play("sleep 0.6\nclick editBtn\nexpect Say goodbye");
    }

    [Fact]
    public void TheWarsNewsReachWhoeverReadsTheChat()
    {
        OpenWithChat(call => Join(call, "NightShift"));
        Play("click chattingBtn\nsleep 0.5");
        OnServer(call => call.Server.Chat.TellOfWar(Guild.Of(call), hasBegun: true));
        // The client's own text for this news is looked up, because the chat must show just that
        // and nothing around it.
        var news = UGameTableManager.Instance.GetGameStringTableText(TextKey.GuildWarMsg_03);
        Until(() => Driver.Seen().Any(widget => widget.Text == news), "the news");
    }

    [Fact]
    public void WhatTheGuildSaysAfterMidnightIsMarkedAsNew()
    {
        OpenWithChat(call => Join(call, "NightShift"));
        var mark = World.Find<CommonTopMenuCtrl>()!.chattingNewMark;
        Play("click chattingBtn\nsleep 0.5\nkey escape\nlater 1d\nsleep 1");
        // A new day alone brings no mark. It has to wait for the line that follows.
        Assert.False(mark.ActiveSelf);
        OnServer(call => SayToGuild(call, "Good morning"));
        Until(() => mark.ActiveSelf, "the mark");
        // A battle's end or a story closes the chat wholly, whatever lies above it.
        Play("click chattingBtn\nclick channelSelectButton\nexpect Change channel");
        UGameplayInfo.CloseChat();
        Play("sleep 0.3\nexpect not Change channel");
    }

    [Theory]
    [InlineData("dayToggle")]
    [InlineData("weekToggle")]
    public void TheMissionsAreLoadedAnewAtMidnight(string shown)
    {
        OpenGuild(Lead);
        // The test is run with either list open at midnight. Collect must be there first, so that
        // its absence proves the reload; the pause of 8 gives the client time for it.
        Play(
            $"click questsTab\nsleep 0.6\nclick dayToggle\nexpect Collect\nclick {shown}\nlater 1d\nsleep 8\nclick dayToggle\nsleep 0.3"
        );
        Play("expect Daily guild missions\nexpect not Collect");
        // The reward that could be collected belonged to the day before, so the lobby's notice has
        // to go with it.
        Assert.False(Player.achieveManager.isNoticeLobbyGuild);
    }

    [Fact]
    public void ALostRequestLeavesTheScreenUsable()
    {
        OpenGuild(Lead);
        LoseRequest(() => Play("click skillsTab"));
        Play("click Try again\nwait teachBtn\nclick membersTab\nwait leaveBtn");
        // Loses the request that opens the guild, where no tab is there to fall back on. Trying
        // again must still lead in, and escape out.
        LoseRequest(GuildMainCtrl.Reopen);
        Play("click Try again\nwait raidBtn\nsleep 1\nkey escape\nwait guildBtn\nsleep 1");
        AssertNothingBlocks();
    }

    [Fact]
    public void TheBoardLeavesOutWhatItCannotRead()
    {
        OpenGuild(call =>
        {
            Lead(call);
            var guild = Guild.Of(call);
            // The first four entries can't be shown: one has no number, one has too few values,
            // one names a mission that isn't in the tables and one ends in a value that doesn't
            // fit. Only mission 4 remains, and the bad entries must not keep it from appearing.
            guild.Write(new _GUILD_BOARD { Message = "no number" });
            guild.Announce(call, GuildNotice.NewWords, "too few");
            guild.Announce(call, GuildNotice.Quest, 9999);
            guild.Announce(call, GuildNotice.NewUnit, "Pip", 3, "x");
            guild.Announce(call, GuildNotice.Quest, 4);
        });
        Play("click boardBtn\nsleep 0.6\nexpect Guild mission done: Letters to Everyone");
        Assert.Single(World.Find<GuildArticleCtrl>()!.grid.GetChildList());
    }

    [Fact]
    public void TheNameCheckAsksUntilANameIsFree()
    {
        Open("GuildWidgets");
        // The backspace makes another name of the taken one, and the confirmation has it checked
        // again.
        Play("click Name check\nsleep 0.6\nexpect Another guild has that name\nclick checkedName\nkey backspace\n" + Confirm);
        // The first confirmation only brought the answer that the name is free. This second one
        // accepts the name and closes the check.
        Play("expect This name is free\n" + Confirm + "expect not This name is free");
    }
}
