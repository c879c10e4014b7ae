using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.ContentsStatistics;

/// <summary>A button with what is chosen, and below it, when it is pressed, what else there is.</summary>
public sealed class SubTypeList : UIBaseCtrl
{
    const int MostShown = 5,
        Margins = 20;

    public Label selectLabel;
    public SceneObject list;

    /// <summary>Behind the entries, and as high as they need.</summary>
    public Widget plate;
    public ScrollView scrollView;
    public Grid grid;
    public SceneObject selectItem;

    readonly List<SubTypeSelectItem> items = [];

    public override void OnCreated() => Close();

    public void Close() => list.SetActive(false);

    public void OpenOrClose()
    {
        list.SetActive(!list.ActiveSelf);
        if (list.ActiveSelf)
            scrollView.ResetPosition();
    }

    /// <summary>Returns the entry with the preferred number, or else the first. 0 prefers none.</summary>
    public SubTypeSelectItem Fill(
        List<UTable_ContentsStatistics> rows,
        SubTypeSelectItem.ESubType subType,
        int preferred,
        Action<SubTypeSelectItem> select
    )
    {
        foreach (var item in items)
        {
            item.Object.SetActive(false);
            World.Destroy(item.Object);
        }
        items.Clear();
        foreach (var row in rows)
        {
            var item = UGameStatices.AddWidgetChild<SubTypeSelectItem>(grid.Object, selectItem)!;
            item.Object.Name = $"{items.Count:000}";
            item.Init(row, subType, select);
            items.Add(item);
        }
        grid.Reposition();
        plate.Height = Math.Min(rows.Count, MostShown) * (int)grid.CellHeight + Margins;
        return items.FindLast(item => preferred != 0 && item.TypeNum == preferred) ?? items[0];
    }
}

/// <summary>One choice of such a list.</summary>
public sealed class SubTypeSelectItem : UIBaseCtrl
{
    public enum ESubType
    {
        UseMiddle,
        UseBottom,
    }

    public Label uiLabel;
    public Button uiButton;

    /// <summary>Of a middle choice with several rows, the first.</summary>
    public UTable_ContentsStatistics Row { get; private set; }
    public ESubType SubType { get; private set; }

    public int TypeNum => SubType == ESubType.UseMiddle ? Row.middle : Row.bottom;

    public void Init(UTable_ContentsStatistics row, ESubType subType, Action<SubTypeSelectItem> select)
    {
        Row = row;
        SubType = subType;
        uiLabel.Text = Tables.GetGameStringTableText(subType == ESubType.UseMiddle ? row.middle_string_id : row.bottom_string_id);
        uiButton.Clicked.Set(() => select(this));
    }
}
