/*
 * Checks the tooltip window and the texts it shows: which layout opens, what titles, skill cards
 * and orb cards say, how stat values are formatted, and how a boost runs out. xUnit builds the
 * class anew for each case, so the constructor wires a fresh window and sender and resets the
 * shared player. A test puts its data on the sender, and Open adds kind, id and layout and hands
 * the sender to the window; the labels are read afterwards. StatText and BoostSpec are tested
 * directly, without the window.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipCtrl;

namespace Kestrin.Client.Tests;

public class ToolTipTests : WorldTest
{
    readonly ToolTipCtrl window;
    readonly ToolTipSender sender;

    public ToolTipTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
        var root = new SceneObject("Root", new SceneObject("Holder"));
        window = root.AddWithBlanks<ToolTipCtrl>();
        window.root = root;
        window.positionRoot = new SceneObject("Place", root);
        // The tests tell which layout is open by the index in this array.
        window.windowRoot = [.. Enumerable.Range(0, 6).Select(i => new SceneObject($"{i}", window.positionRoot))];
        Label Text() => new SceneObject("Text", root).Add<Label>();
        window.titleLabel = [Text(), Text()];
        window.descLabel = Text();
        window.skillNameLabel = Text();
        window.skillLevelLabel = Text();
        window.skillCoolTimeTitle = Text();
        window.skillCoolTimeLabel = Text();
        window.orbNameLabel = Text();
        window.orbAttributePointLabel = Text();
        window.orbAttributeAddPointLabel = Text();
        SceneObject[] Parts() => [.. Enumerable.Range(0, 4).Select(_ => new SceneObject("Part", root))];
        window.orbBonusAttributeOpen = Parts();
        window.orbBonusAttributeLock = Parts();
        window.orbBonusAttributeIconSprite = [.. Parts().Select(part => part.Add<Sprite>())];
        window.orbBonusAttributeNameLabel = [Text(), Text(), Text(), Text()];
        window.orbBonusAttributePointLabel = [Text(), Text(), Text(), Text()];
        window.orbBonusAttributeLockLabel = [Text(), Text(), Text(), Text()];
        sender = new SceneObject("Sender").AddWithBlanks<ToolTipSender>();
    }

    /// <summary>
    /// Sets kind, id and layout only. A custom title, skill data or orb data must already be on the
    /// sender, because the window reads it during this call.
    /// </summary>
    void Open(TOOLTIP_TYPE type, int id, SHOW_TYPE layout = SHOW_TYPE.TitleAndDesc)
    {
        sender.toolTipType = type;
        sender.toolTipID = id;
        sender.showType = layout;
        window.OpenWindow(sender);
    }

    [Theory]
    [InlineData(TOOLTIP_TYPE.Fixed, 66, "Critical damage", "How hard a critical strike hits.")]
    [InlineData(TOOLTIP_TYPE.SkillConditionExpain, 2, null, null)]
    [InlineData(TOOLTIP_TYPE.Unit, 701, "Linnet", "")]
    [InlineData(TOOLTIP_TYPE.Orb, 1015, null, "")]
    public void A_row_is_told_with_its_title_or_one_of_the_senders(TOOLTIP_TYPE type, int id, string? title, string? text)
    {
        Open(type, id, SHOW_TYPE.OnlyTitle);
        // A null title compares each label with itself and passes, so for such rows the next line
        // asks only for some title.
        Assert.All(window.titleLabel, label => Assert.Equal(title ?? label.Text, label.Text));
        Assert.NotEqual("", window.titleLabel[0].Text);
        if (text != null)
            Assert.Equal(text, window.descLabel.Text);
        // OnlyTitle must open root 1 and no other; a second active root would lengthen the list
        // and fail.
        Assert.Equal([1], Enumerable.Range(0, 6).Where(i => window.windowRoot[i].ActiveSelf));
        // The sender's own title wins over the one from the tables when the same row is opened
        // again.
        sender.CustomToolTipTitle = "Mine";
        Open(type, id);
        Assert.Equal("Mine", window.titleLabel[1].Text);
    }

    [Fact]
    public void What_is_unknown_is_not_shown()
    {
        Open(TOOLTIP_TYPE.ItemTable, 987654321);
        // The window is given one step to go away before it is looked for.
        World.Step();
        Assert.False(window.Lives());
    }

    [Theory]
    [InlineData(ToolTipSkillData.SKILL_TYPE.Main, "Lv.3 ", "3 / 5", "Cooldown")]
    [InlineData(ToolTipSkillData.SKILL_TYPE.ChainSkill, "", "", "Chain gauge")]
    public void A_skill_card_knows_the_heros_level(ToolTipSkillData.SKILL_TYPE type, string name, string level, string cost)
    {
        var skill = sender.skillData = sender.Object.Add<ToolTipSkillData>();
        skill.currentType = type;
        // The main skill level 3 is what the card turns into "Lv.3 " and "3 / 5"; a chain skill
        // shows neither.
        skill.UnitData = new UNetworkUnitData(1, 701, 3, 0, 0, mainSkillLevel: 3);
        Open(TOOLTIP_TYPE.Skill, 0, SHOW_TYPE.SkillInfo);
        Assert.StartsWith(name, window.skillNameLabel.Text);
        Assert.True(window.skillNameLabel.Text.Length > name.Length);
        Assert.Equal((level, cost), (window.skillLevelLabel.Text, window.skillCoolTimeTitle.Text));
    }

    [Fact]
    public void An_orb_card_shows_what_enchanting_gave_and_will_open()
    {
        // The first option is positive and the second negative, which decides how each is written;
        // the zeros are places without a bonus.
        sender.OrbServerInfo = new _ORB_INFO
        {
            OrbID = 1015,
            EnchantGrade = 12,
            OrbType = eOrb.ORB,
            Option = [1052, -1053, 0, 0],
        };
        Open(TOOLTIP_TYPE.OrbInfo, 0, SHOW_TYPE.OrbInfo);
        Assert.StartsWith("+12 ", window.orbNameLabel.Text);
        Assert.StartsWith("[D3F14E](+", window.orbAttributeAddPointLabel.Text);
        // Option 1052 is written plainly, while -1053 is wrapped in a colour. Both count as open;
        // the two zero places show their locks instead.
        Assert.Equal(
            ("+0.9%", "[FCD254]+1.8%[-]"),
            (window.orbBonusAttributePointLabel[0].Text, window.orbBonusAttributePointLabel[1].Text)
        );
        Assert.Equal([true, true, false, false], window.orbBonusAttributeOpen.Select(place => place.ActiveSelf));
        Assert.All(window.orbBonusAttributeLock.Skip(2), place => Assert.True(place.ActiveSelf));
        // Kind and layout are still on the sender, so the window can be opened directly. At grade
        // 0 there is no gain, and its label must be emptied rather than keep the old text.
        sender.OrbServerInfo.EnchantGrade = 0;
        window.OpenWindow(sender);
        Assert.Equal("", window.orbAttributeAddPointLabel.Text);
    }

    [Fact]
    public void Values_are_rounded_marked_and_held_within_their_limits()
    {
        // Halves go to the even neighbour: 1.5 and 2.5 both become 2, and 0.5 becomes 0, which
        // leaves no mark at all.
        Assert.Equal(new StatText("1,002", "[D3F14E](+2)[-]"), StatText.Whole(1000, 1.5f));
        Assert.Equal(new StatText("1,002", "[D3F14E](+2)[-]"), StatText.Whole(1000, 2.5f));
        Assert.Equal(new StatText("1,000"), StatText.Whole(1000, 0.5f));
        Assert.Equal(new StatText("997", "[FF0000](-3)[-]"), StatText.Whole(1000, -3));
        Assert.Equal(new StatText("150.0%"), StatText.Percent(150, 0));
        // A value exactly at its limit is not red. With 21 against 20 the first text stays at
        // 20.0% in red, and the mark carries the real 21.0%.
        Assert.Equal(new StatText("20.0%", "[D3F14E](20.0%)[-]"), StatText.Limited(20, 20));
        Assert.Equal(new StatText("[FF0000]20.0%[-]", "[D3F14E](21.0%)[-]"), StatText.Limited(21, 20));
        // A chance is held at 100%; the flag only decides whether the mark says 100% or the full
        // 120.0%.
        Assert.Equal(new StatText("[FF0000]100%[-]", "[D3F14E](100%)[-]"), StatText.Chance(120, showsExcess: false));
        Assert.Equal(new StatText("[FF0000]100%[-]", "[D3F14E](120.0%)[-]"), StatText.Chance(120, showsExcess: true));
        Assert.Equal(new StatText("0.0%"), StatText.Bonus(0));
    }

    [Fact]
    public void A_boost_runs_out_and_goes()
    {
        var player = ULocalPlayer.Instance;
        player.SetNowTimeDistance(Clock.UtcNow, 9);
        var boost = new SceneObject("Boost").AddWithBlanks<BoostSpec>();
        boost.timeLeftSlider = new SceneObject("Left", boost.Object).Add<Sprite>();
        var now = Clock.UtcNow;
        // Six seconds gone and four left of ten give a bar filled to 0.4.
        boost.MakeSlot(new _BOOST { BeginDateTime = now.AddSeconds(-6), EndDateTime = now.AddSeconds(4) }, true);
        Assert.Equal(0.4, boost.timeLeftSlider.FillAmount, 0.01);
        // 300 steps at 60 a second are five seconds, one more than the boost has left.
        for (var i = 0; i < 60 * 5; i++)
            World.Step();
        Assert.False(boost.Object.ActiveSelf);
        var endless = new SceneObject("Boost").AddWithBlanks<BoostSpec>();
        // This event ended a day ago, yet with false as the second argument the slot stays.
        endless.MakeSlot(new _WORLD_EVENT { BeginDateTime = now.AddDays(-2), EndDateTime = now.AddDays(-1) }, false);
        Assert.True(endless.Object.ActiveSelf);
    }
}
