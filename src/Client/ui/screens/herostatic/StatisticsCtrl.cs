/*
 * Fills a grid with statistics on one hero category: its share in each kind of battle, or the sets
 * of orbs or emblems it wears. Make empties the grid and sends the request for the chosen tab, and
 * Show builds the rows from the answer or turns on the notice for an empty list. The tab asked for
 * last is remembered, so an answer for an earlier one is dropped.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroStatic;

/// <summary>Shares of all players who have the hero: where they use it, or which orbs it wears.</summary>
public sealed class StatisticsCtrl : UIBaseCtrl
{
    const int Updated = TextKey.RefreshDay,
        Date = TextKey.ContentsStatisticsUpdateTime;

    public SceneObject contentsSlot,
        orbSlot,
        noStaticRoot;
    public Grid grid;
    public Label timeLabel;

    TOP_TOGGLE shown;

    public void Make(TOP_TOGGLE tab, int category)
    {
        shown = tab;
        Clear();
        UGameProtocol.instance.RequestUnitStaticInfo(
            answer =>
            {
                // The window may have been closed, or another tab chosen.
                if (this.Lives() && shown == tab)
                    Show(tab, (UnitStatisticsListRes)answer);
            },
            null,
            tab switch
            {
                TOP_TOGGLE.OrbStatic => eUnitStatisticsType.Orb,
                TOP_TOGGLE.EmblemStatic => eUnitStatisticsType.Orb_Ex,
                _ => eUnitStatisticsType.Unit,
            },
            category
        );
    }

    void Show(TOP_TOGGLE tab, UnitStatisticsListRes answer)
    {
        // Needed a second time: two requests for the same tab can both be answered, and each
        // answer would add its rows.
        Clear();
        var (stones, date) = tab switch
        {
            TOP_TOGGLE.OrbStatic => (answer.OrbStatistics, answer.OrbStatisticsUpdateDate),
            TOP_TOGGLE.EmblemStatic => (answer.OrbExStatistics, answer.OrbExStatisticsUpdateDate),
            _ => ([], answer.UnitStatisticsUpdateDate),
        };
        // Once the answer holds any share, each kind of battle gets a row, and a kind missing from
        // it shows 0%.
        if (tab == TOP_TOGGLE.HeroStatic && answer.UnitStatistics.Count > 0)
            foreach (var kind in Enum.GetValues<ContentsType>())
                Add<ContentsUseSlot>(contentsSlot).Make(kind, answer);
        // A set with no orb of its category in the table gets no row.
        foreach (var set in stones)
            if (Tables.GetOrbTableList().Rows.FirstOrDefault(orb => orb.set_category == (int)set.OrbCategory) is { } orb)
                Add<OrbSlot>(orbSlot).Make(set, orb);
        grid.Reposition();
        // Rows removed by Clear may still be among the children, marked as dying, so counting
        // children would not tell whether the list is empty.
        var isEmpty = grid.Object.Children.All(row => row.Dying);
        noStaticRoot.SetActive(isEmpty);
        Write(
            timeLabel,
            isEmpty
                ? ""
                : $"{Tables.GetGameStringTableText(Updated)} : "
                    + string.Format(Tables.GetGameStringTableText(Date), date.Year, date.Month, date.Day)
        );
    }

    T Add<T>(SceneObject template)
        where T : StatisticsSlot
    {
        var slot = UGameStatices.AddWidgetChild<T>(grid.Object, template)!;
        // Padding to four digits keeps the names in order as text: 0002 comes before 0010, while 2
        // would come after 10.
        slot.Name = $"{grid.Object.Children.Count:0000}";
        return slot;
    }

    void Clear()
    {
        noStaticRoot.SetActive(false);
        Write(timeLabel, "");
        // Walks a copy, because destroying rows may change the list of children. Each row is
        // hidden first, so it is out of sight even if its removal comes later.
        foreach (var row in grid.Object.Children.ToArray())
        {
            row.SetActive(false);
            World.Destroy(row);
        }
    }
}
