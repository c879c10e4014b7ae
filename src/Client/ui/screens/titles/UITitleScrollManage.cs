using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Titles;

/// <summary>All titles there are, those of the account first.</summary>
public sealed class UITitleScrollManage : UIBaseCtrl
{
    public SceneObject preTitleBookItem;
    public Label countLabel;
    public ScrollView scrollView;
    public Grid grid;
    public UITitleScrollItemSort titleScrollItemSort;

    readonly List<UITitleScrollItem> items = [];

    public void Init(Action<int> onClick)
    {
        var titles = Tables.GetUnitTitleTableList();
        foreach (var title in titles.Skip(items.Count))
        {
            var item = UGameStatices.AddWidgetChild<UITitleScrollItem>(grid.Object, preTitleBookItem)!;
            item.SetUnitTitleItem(title, onClick);
            items.Add(item);
        }
        countLabel.Text = $"{Player.netPlayerData.titleDatas.Count}/{titles.Count}";
        SortItem(ETitleSortType.Acquire);
        titleScrollItemSort.ShowOrder(ETitleSortType.Max);
    }

    /// <summary>The grid places its rows by their names.</summary>
    public void SortItem(ETitleSortType order)
    {
        var place = 0;
        foreach (var title in TitleOrder.Sort(items.Select(item => item.Title!), order))
            items.Find(item => item.Title == title)!.Name = $"{++place:0000}title";
        grid.Reposition();
        scrollView.ResetPosition();
        titleScrollItemSort.ShowOrder(order);
    }

    public void SetSelectMark(int inTitleItemID)
    {
        foreach (var item in items)
            item.SetSelectMark(item.Title!.id == inTitleItemID);
    }

    /// <param name="hero">For whom the book is open.</param>
    public void ReflashScrollItemInform(long hero)
    {
        foreach (var item in items)
            item.SetTitleItemInform(hero);
    }
}
