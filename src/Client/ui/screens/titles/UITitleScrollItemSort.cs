using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Titles;

/// <summary>Where the player chooses the order of the title book.</summary>
public sealed class UITitleScrollItemSort : UIPopupCtrl
{
    public UITitleScrollManage list;

    /// <summary>On the button that opens it.</summary>
    public Label sortLabel;

    List<UITitleScrollItem> scrollList = [];
    ETitleSortType current = ETitleSortType.Max;

    public void ShowWindow(List<UITitleScrollItem> inTitleScrollItemList)
    {
        SetScrollList(inTitleScrollItemList);
        Open();
        SortChoice.Show(rootObj, current);
    }

    public void SetScrollList(List<UITitleScrollItem> inTitleScrollItemList) => scrollList = inTitleScrollItemList;

    /// <summary>Names the rows by their places. <see cref="ETitleSortType.Max"/> leaves them as they are.</summary>
    public void SortItem(ETitleSortType order)
    {
        if (scrollList.Count == 0)
            return;
        if (order != ETitleSortType.Max)
            foreach (var (place, title) in TitleOrder.Sort(scrollList.Select(row => row.Title), order).Index())
                scrollList.Find(row => row.Title == title)!.Name = $"{place + 1:0000}title";
        current = order;
        Write(sortLabel, Tables.GetGameStringTableText(TitleOrder.NameOf(order)));
        list.Reposition();
        CloseWindow();
    }
}
