using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.ContentsStatistics;

/// <summary>A button with what is chosen, and below it, when it is pressed, what else there is. Of several, one is open at a time.</summary>
public sealed class ChoiceList : UIBaseCtrl
{
    const int MostShown = 5,
        Margins = 20;

    static ChoiceList? open;

    public Button openBtn;
    public Label selectLabel;
    public SceneObject list;

    /// <summary>Behind the entries, and as high as they need.</summary>
    public Widget plate;
    public ScrollView scrollView;
    public Grid grid;

    /// <summary>Template of an entry: a button with one label.</summary>
    public SceneObject selectItem;

    readonly List<SceneObject> items = [];

    public override void OnCreated() => Open(false);

    public void OnBtnOpen() => Open(list.ActiveSelf != true);

    void Open(bool on)
    {
        if (on && open.Lives() && open != this)
            open.Open(false);
        if (on)
            open = this;
        list.SetActive(on);
        if (on)
            scrollView.ResetPosition();
    }

    /// <summary>Chooses the preferred one, or else the first. Without any the whole is hidden.</summary>
    public void Show<T>(List<T> choices, Func<T, int> textOf, T? preferred, Action<T> select)
        where T : class
    {
        foreach (var item in items)
        {
            item.SetActive(false);
            World.Destroy(item);
        }
        items.Clear();
        Object.SetActive(choices.Count > 0);
        if (choices.Count == 0)
            return;
        foreach (var choice in choices)
        {
            var item = UGameStatices.AddWidgetChild(grid.Object, selectItem);
            item.Name = $"{items.Count:000}";
            item.Below<Label>()!.Text = Tables.GetGameStringTableText(textOf(choice));
            item.Below<Button>()!.Clicked.Set(() => Select(choice));
            items.Add(item);
        }
        grid.Reposition();
        plate.Height = Math.Min(choices.Count, MostShown) * (int)grid.CellHeight + Margins;
        Select(preferred ?? choices[0]);

        void Select(T choice)
        {
            Open(false);
            Write(selectLabel, Tables.GetGameStringTableText(textOf(choice)));
            select(choice);
        }
    }
}
