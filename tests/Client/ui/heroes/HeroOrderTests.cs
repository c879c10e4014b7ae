/*
 * Checks the orders in which heroes are listed: by level, grade and realm, with helpers first
 * where heroes are trained, and with a tutorial's heroes in front. Hero makes a list entry with a
 * chosen number, kind, grade and level, and Sorted returns only the numbers, so each expectation
 * reads as a plain list. The kinds must exist in the tables, except where an unknown one is the
 * point.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class HeroOrderTests : WorldTest
{
    // Kinds of heroes: what stands behind them in the tables is what the orders go by.
    const int Linnet = 701,
        Maud = 221,
        Oomo = 331,
        Trainer = 821,
        Whetstone = 841;

    static readonly UGameTableManager tables = GameTables.Use();

    public HeroOrderTests()
    {
        ULocalPlayer.Reset();
        GameTables.Use();
    }

    /// <summary>
    /// The level is not passed directly but follows from the experience, here the lowest value of
    /// that grade and level.
    /// </summary>
    static ScrollHero Hero(long no, int kind, int grade = 3, int level = 1) =>
        new(
            new UNetworkUnitData(
                no,
                kind,
                grade,
                0,
                tables.GetUnitExpTableList().Find(row => row.grade == grade && row.level == level)!.exp_min
            )
        );

    static long[] Sorted(ESortType order, bool forGrowth, params ScrollHero[] heroes) =>
        [.. HeroOrder.Sort([.. heroes], order, forGrowth).Select(hero => hero.Unit.unitNo)];

    /// <summary>
    /// LevelUp puts the highest level first. The grade orders start at their grade and go on round;
    /// within grade 3, level 10 stands before level 5. An order without a rule, such as 35, leaves
    /// the list as it was.
    /// </summary>
    [Theory]
    [InlineData(ESortType.LevelUp, new long[] { 2, 3, 1, 4 })]
    [InlineData(ESortType.LevelDown, new long[] { 4, 1, 3, 2 })]
    [InlineData(ESortType.Grade_3, new long[] { 1, 4, 2, 3 })] // then 2, 1, 6, 5, 4
    [InlineData(ESortType.Grade_5, new long[] { 3, 1, 4, 2 })] // then 4, 3, 2, 1, 6
    [InlineData(ESortType.None, new long[] { 1, 2, 3, 4 })]
    [InlineData((ESortType)35, new long[] { 1, 2, 3, 4 })]
    public void GradesAndLevelsDecide(ESortType order, long[] expected) =>
        Assert.Equal(
            expected,
            Sorted(order, false, Hero(1, Linnet, 3, 10), Hero(2, Linnet, 2, 20), Hero(3, Linnet, 5, 15), Hero(4, Linnet, 3, 5))
        );

    [Fact]
    public void RealmsFollowInTheRoundOfTheWay()
    {
        // One hero stands for each realm. Its number is the realm plus one, which the checks take
        // off again.
        var ofEach = tables
            .GetUnitTableList()
            .Where(row => row.unit_exclusive == 0)
            .DistinctBy(row => row.unit_group)
            .Select(row => Hero(row.unit_group + 1, row.id))
            .ToArray();
        Assert.Equal(
            [1, 2, 3, 4, 5, 7, 0, 6],
            Sorted(ESortType.Selvas, false, ofEach).Select(no => no - 1).Where(realm => realm >= 0)
        );
        // The round is 0, 1, 2, 3, 4, 5, 7, entered at the chosen realm: Selvas begins at 1, Traga
        // at 5. Realm 6 is outside the round and comes last both times.
        Assert.Equal([5, 7, 0, 1, 2, 3, 4, 6], Sorted(ESortType.Traga, false, ofEach).Select(no => no - 1));
    }

    [Fact]
    public void HelpersComeFirstOnlyWhereHeroesAreTrained()
    {
        ScrollHero[] heroes = [Hero(1, Maud), Hero(2, Trainer), Hero(3, Whetstone), Hero(4, Oomo)];
        Assert.Equal([3, 2, 4, 1], Sorted(ESortType.GradeUp, true, heroes));
        // Without growth the helpers 2 and 3 get no precedence and are sorted among the others.
        Assert.Equal([4, 3, 1, 2], Sorted(ESortType.GradeUp, false, heroes));
    }

    [Fact]
    public void EqualHeroesKeepTheirOrderAndUnknownOnesComeLast()
    {
        var heroes = new[] { Hero(5, 999_999), Hero(2, Linnet), Hero(1, Linnet), Hero(3, Linnet, 4) };
        // Heroes 2 and 1 are equal and stay as given, not by number. Grade 4 goes ahead of them,
        // and the kind missing from the tables goes last although it came first.
        Assert.Equal([3, 2, 1, 5], Sorted(ESortType.TeamUp, false, heroes));
    }

    [Fact]
    public void WhomATutorialIsAboutStandsFirstOutsideOfTeamsBeforeThoseInside()
    {
        var account = ULocalPlayer.Instance.netPlayerData;
        // Heroes 3 and 1 are in a team. Of the kind the tutorial is about, 4 is free and so
        // precedes 3; among the rest, 2 precedes 1 in the same way.
        account.stageTeamDatas[0][0] = 3;
        account.stageTeamDatas[0][1] = 1;
        List<ScrollHero> heroes = [Hero(1, Linnet), Hero(2, Linnet), Hero(3, 2011), Hero(4, 2011)];
        Assert.Equal(
            [4, 3, 2, 1],
            TutorialOrder.Sort(heroes, (int)TUTORIAL_ID.SummonAndTeamSetting).Select(hero => hero.Unit.unitNo)
        );
        // A tutorial without an order of its own hands back the very same list, not a copy.
        Assert.Same(heroes, TutorialOrder.Sort(heroes, 400));
    }
}
