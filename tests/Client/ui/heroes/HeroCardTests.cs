/*
 * Checks the cards that compare two states of a hero, before and after growth or with and without
 * a title, and the order in which titles are listed. Card builds a card of the wanted kind with
 * just the labels and the bar used here, and ExpOf turns a level into the experience that Hero
 * needs. The card is then given the new state and the old one, and its texts and bar are read.
 */
using Kestrin.Client.Titles;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class HeroCardTests : WorldTest
{
    const int Linnet = 701;

    static readonly UGameTableManager tables = GameTables.Use();

    public HeroCardTests()
    {
        ULocalPlayer.Reset();
        GameTables.Use();
    }

    /// <summary>
    /// Experience at a given share of a grade 3 level, counted up from the level's lowest value and
    /// cut to a whole number. The grade must match the 3 in Hero, or the level would come out
    /// differently.
    /// </summary>
    static int ExpOf(int level, double share = 0)
    {
        var row = tables.GetUnitExpTableList().Find(row => row.grade == 3 && row.level == level)!;
        return row.exp_min + (int)(share * (row.exp_max - row.exp_min));
    }

    static UNetworkUnitData Hero(int exp, int title = 0) => new(1, Linnet, 3, 0, exp, titleID: title);

    static T Card<T>()
        where T : UICharacterStatInform, new()
    {
        var card = new SceneObject("card").Add<T>();
        Label Text(string name) => new SceneObject(name, card.Object).Add<Label>();
        card.levelLabel = Text("level");
        card.hpValueLabel = Text("health");
        card.criticalValueLabel = Text("critical");
        card.expSliderBar = new SceneObject("bar", card.Object).Add<ProgressBar>();
        card.expPercentLabel = Text("share");
        return card;
    }

    [Fact]
    public void WhatGrowthChangesIsMarked()
    {
        var card = Card<UICharacterUpgradeCompareStatInfom>();
        card.SetCharacterStat(Hero(ExpOf(9)), Hero(ExpOf(4)));
        // Level and health rise from level 4 to 9 and get the green mark; the critical value stays
        // the same and gets the plain colour.
        Assert.Equal("[D3F14E]Lv. 9[-]", card.levelLabel!.Text);
        Assert.StartsWith("[D3F14E]", card.hpValueLabel!.Text);
        Assert.StartsWith("[EDEDED]", card.criticalValueLabel!.Text);
    }

    [Fact]
    public void TheBarRunsFromChoiceToChoiceThroughAllLevelsBetween()
    {
        var card = Card<UICharacterUpgradeCompareStatInfom>();
        // Equal states leave nothing to run through, so the bar stands at one half at once.
        card.SetCharacterStat(Hero(ExpOf(2, 0.5)), Hero(ExpOf(2, 0.5)));
        Assert.Equal(0.5, card.expSliderBar!.Value, 1);

        // From the middle of level 2 to a quarter of level 4 the bar fills up twice, at the ends
        // of levels 2 and 3, and each time starts again from empty.
        card.SetCharacterStat(Hero(ExpOf(4, 0.25)), Hero(ExpOf(2, 0.5)));
        var wraps = 0;
        // The last value starts at 0, so the first frame cannot be taken for a fall; each later
        // fall is one level passed.
        for (var (frame, last) = (0, 0f); frame < 60; frame++, last = card.expSliderBar.Value)
        {
            World.Step(1 / 60.0);
            if (card.expSliderBar.Value < last)
                wraps++;
        }
        Assert.Equal(2, wraps);
        Assert.Equal(0.25, card.expSliderBar.Value, 1);
    }

    [Fact]
    public void ATitleTellsWhatItAdds()
    {
        var card = Card<UICharacterCompareTitleStatInform>();
        card.plusHpLabel = new SceneObject("gain", card.Object).Add<Label>();
        // Three percent more health.
        card.SetCharacterCompareStatByData(Hero(0, title: 6001), Hero(0));
        Assert.Equal($"[D3F14E]+{MathF.Round(Hero(0).health * 0.03f)}[-]", card.plusHpLabel.Text);
        // With the same title on both sides nothing is gained, and the label is hidden instead of
        // showing +0.
        card.SetCharacterCompareStatByData(Hero(0, title: 6001), Hero(0, title: 6001));
        Assert.False(card.plusHpLabel.Object.ActiveSelf);
        card.SetCharacterStatByData(null);
        Assert.False(card.Object.ActiveSelf);
    }

    [Theory]
    [InlineData(ETitleSortType.Acquire, new[] { 6004, 6007, 6001 })]
    [InlineData(ETitleSortType.NonAcquire, new[] { 6001, 6004, 6007 })]
    [InlineData(ETitleSortType.Armor, new[] { 6004, 6007, 6001 })] // 5 and 4 percent
    [InlineData(ETitleSortType.Health, new[] { 6001, 6004, 6007 })]
    [InlineData(ETitleSortType.Max, new[] { 6007, 6001, 6004 })]
    public void TitlesAreSortedByOneBonus(ETitleSortType order, int[] expected)
    {
        // Given as 6007, 6004, yet expected as 6004, 6007: owned titles are ordered by id, not by
        // when they were added. For Max the list keeps the order it came in.
        ULocalPlayer.Instance.netPlayerData.SetUserTitleData([6007, 6004]);
        Assert.Equal(
            expected,
            TitleOrder
                .Sort(new[] { 6007, 6001, 6004 }.Select(id => tables.GetUnitTitletable(id)!), order)
                .Select(title => title.id)
        );
    }
}
