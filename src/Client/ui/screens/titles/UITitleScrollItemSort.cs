using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Titles;

/// <summary>Where the player chooses the order of the title book.</summary>
public sealed class UITitleScrollItemSort : UIPopupCtrl
{
    public UITitleScrollManage list;

    /// <summary>On the button that opens it.</summary>
    public Label sortLabel;

    ETitleSortType current = ETitleSortType.Max;

    public void ShowWindow()
    {
        Open();
        SortChoice.Show(rootObj, current);
    }

    public void SortItem(ETitleSortType order)
    {
        CloseWindow();
        list.SortItem(order);
    }

    public void ShowOrder(ETitleSortType order)
    {
        current = order;
        Write(sortLabel, Tables.GetGameStringTableText(TitleOrder.NameOf(order)));
    }
}
