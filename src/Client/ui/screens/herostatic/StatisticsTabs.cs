/*
 * Fills a statistics tab for one category: Make asks the server, and Show turns the answer into
 * rows. Each subclass picks through Kind what is requested, and its AddSlots adds the rows and
 * returns the date for the label. The rows are children of the grid's object, and whether the tab
 * is empty is read from them, not from the answer.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HeroStatic;

/// <summary>Shares of all players who have the hero, and the day on which they were counted.</summary>
public abstract class StatisticsTab : UIBaseCtrl
{
    const int Updated = TextKey.RefreshDay,
        Date = TextKey.ContentsStatisticsUpdateTime;

    public SceneObject copySlot,
        noStaticRoot;
    public Grid grid;
    public Label timeLabel;

    protected abstract eUnitStatisticsType Kind { get; }

    /// <summary>Asks the server anew each time.</summary>
    public void Make(int category)
    {
        Clear();
        UGameProtocol.instance.RequestUnitStaticInfo(
            answer =>
            {
                if (this.Lives())
                    Show((UnitStatisticsListRes)answer);
            },
            null,
            Kind,
            category
        );
    }

    void Show(UnitStatisticsListRes answer)
    {
        // Make has cleared already, but two calls may both be waiting; without this, the second
        // answer would add its rows to those of the first.
        Clear();
        var date = AddSlots(answer);
        grid.Reposition();
        // Rows that Clear destroyed can still be among the children, so dying ones don't count.
        // With no children at all this is true too, and the date stays blank.
        var isEmpty = grid.Object.Children.All(row => row.Dying);
        noStaticRoot.SetActive(isEmpty);
        if (!isEmpty)
            Write(
                timeLabel,
                $"{Tables.GetGameStringTableText(Updated)} : "
                    + string.Format(Tables.GetGameStringTableText(Date), date.Year, date.Month, date.Day)
            );
    }

    /// <summary>Returns the day of the shares.</summary>
    protected abstract DateTime AddSlots(UnitStatisticsListRes answer);

    protected T AddSlot<T>()
        where T : StatisticsSlot
    {
        var slot = UGameStatices.AddWidgetChild<T>(grid.Object, copySlot)!;
        // Counted after the row was added, so the first in an empty grid is 0001. Four digits keep
        // the names in the order of adding when sorted as text.
        slot.Name = $"{grid.Object.Children.Count:0000}";
        return slot;
    }

    /// <summary>Sets of orbs or emblems.</summary>
    protected void AddSets(List<OrbStatistics> sets)
    {
        // Only the first table row of a set's category is used; a set whose category has none gets
        // no slot.
        foreach (var set in sets)
            if (Tables.GetOrbTableList().Rows.FirstOrDefault(orb => orb.set_category == (int)set.OrbCategory) is { } orb)
                AddSlot<OrbSlot>().Make(set, orb);
    }

    void Clear()
    {
        noStaticRoot.SetActive(false);
        Write(timeLabel, "");
        foreach (var row in grid.Object.Children.ToArray())
        {
            row.SetActive(false);
            World.Destroy(row);
        }
    }
}

/// <summary>Where players use the hero.</summary>
public sealed class HeroStatic : StatisticsTab
{
    protected override eUnitStatisticsType Kind => eUnitStatisticsType.Unit;

    protected override DateTime AddSlots(UnitStatisticsListRes answer)
    {
        // Without figures no row is added, so that Show finds the tab empty; otherwise each
        // content type gets a row.
        if (answer.UnitStatistics.Count > 0)
            foreach (var kind in Enum.GetValues<ContentsType>())
                AddSlot<ContentsUseSlot>().Make(kind, answer);
        return answer.UnitStatisticsUpdateDate;
    }
}

/// <summary>Which orbs players give the hero.</summary>
public sealed class HeroOrbStatic : StatisticsTab
{
    protected override eUnitStatisticsType Kind => eUnitStatisticsType.Orb;

    protected override DateTime AddSlots(UnitStatisticsListRes answer)
    {
        AddSets(answer.OrbStatistics);
        return answer.OrbStatisticsUpdateDate;
    }
}

/// <summary>Which emblems players give the hero.</summary>
public sealed class HeroEmblemStatic : StatisticsTab
{
    protected override eUnitStatisticsType Kind => eUnitStatisticsType.Orb_Ex;

    protected override DateTime AddSlots(UnitStatisticsListRes answer)
    {
        AddSets(answer.OrbExStatistics);
        return answer.OrbExStatisticsUpdateDate;
    }
}
