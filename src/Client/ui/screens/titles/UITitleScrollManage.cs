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

    /// <summary>How many titles the player had when the book was last filled.</summary>
    int ownedCount;

    static int OwnedNow => Player.netPlayerData.titleDatas.Count;

    public bool LacksNewTitle => ownedCount != OwnedNow;

    public void CreateTitleItem(Action<int> onClick)
    {
        var titles = Tables.GetUnitTitleTableList();
        foreach (var title in titles.Skip(items.Count))
        {
            var item = UGameStatices.AddWidgetChild<UITitleScrollItem>(grid.Object, preTitleBookItem)!;
            item.SetUnitTitleItem(title, onClick);
            items.Add(item);
        }
        titleScrollItemSort.SetScrollList(items);
        titleScrollItemSort.SortItem(ETitleSortType.Acquire);
        titleScrollItemSort.SortItem(ETitleSortType.Max);
        SetCount(titles.Count);
    }

    void SetCount(int inMaxCount)
    {
        ownedCount = OwnedNow;
        countLabel.Text = $"{ownedCount}/{inMaxCount}";
    }

    /// <summary>The grid places its rows by their names.</summary>
    public void Reposition()
    {
        grid.Reposition();
        scrollView.ResetPosition();
    }

    /// <summary>The button that opens the window also closes it.</summary>
    public void OnBtnSort()
    {
        if (titleScrollItemSort.IsActivePopup())
            titleScrollItemSort.CloseWindow();
        else
            titleScrollItemSort.ShowWindow(items);
    }

    UITitleScrollItem? FindTitleItem(int inTitleItemID) => items.Find(item => item.TitleItemID == inTitleItemID);

    public void SetSelectMark(int inTitleItemID, bool inIsActive) => FindTitleItem(inTitleItemID)?.SetSelectMark(inIsActive);

    public void SetEquipMark(int inTitleItemID, bool inIsActive) => FindTitleItem(inTitleItemID)?.SetEquipMark(inIsActive);

    /// <summary>As the account has it now, without marks.</summary>
    /// <param name="hero">For whom the book is open.</param>
    public void ReflashScrollItemInform(long hero)
    {
        foreach (var item in items)
            item.SetTitleItemInform(hero);
    }
}
