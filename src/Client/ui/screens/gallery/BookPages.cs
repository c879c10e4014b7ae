using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Gallery;

/// <summary>A view of the hero book that has tabs of its own. Each visit begins at the first.</summary>
public abstract class BookPages : UIBaseCtrl
{
    public Toggle[] categoryToggle;

    /// <summary>One for each toggle, with a <see cref="BookPage"/> on it.</summary>
    public SceneObject[] viewRoot;

    protected int shownTab { get; private set; }

    public void MakeContents() => SetToggleEvent();

    public void SetToggleEvent()
    {
        foreach (var (tab, toggle) in categoryToggle.Index())
        {
            var page = viewRoot[tab].Get<BookPage>();
            toggle.Changed.Set(() => page?.MakeContents(isReload: false));
        }
        // A toggle that is on already tells nobody.
        if (categoryToggle[shownTab].Value)
            viewRoot[shownTab].Get<BookPage>()?.MakeContents(isReload: true);
        else
            categoryToggle[shownTab].Value = true;
    }

    internal void Show(SceneObject view)
    {
        shownTab = Array.IndexOf(viewRoot, view);
        foreach (var root in viewRoot)
            root.SetActive(root == view);
    }

    /// <summary>When the shown page was refused its list: its tab goes out, since a touch on one that is lit does nothing.</summary>
    internal void AskAgainAtNextTouch() => categoryToggle[shownTab].Value = false;

    public override void OnDisabled() => shownTab = 0;
}

/// <summary>One tab of <see cref="BookPages"/>.</summary>
public abstract class BookPage : UIBaseCtrl
{
    /// <param name="isReload">False from a toggle, which may also have been switched off.</param>
    public void MakeContents(bool isReload)
    {
        if (!isReload && Toggle.Current?.Value != true)
            return;
        Above<BookPages>()?.Show(Object);
        Init();
    }

    protected abstract void Init();
}

/// <summary>A tab with a list, whose slots exist only while it is shown.</summary>
public abstract class BookListPage<TSlot> : BookPage
    where TSlot : Component
{
    public SceneObject preSlot;
    public Layout grid;

    public List<TSlot> attachedList { get; } = [];

    protected ScrollView? View => grid.Above<ScrollView>();

    /// <param name="nameAt">The name of the slot at a position from 0. The grid orders by names.</param>
    protected void MakeSlots<TRow>(IEnumerable<TRow> rows, Func<int, string> nameAt, Action<TSlot, TRow> fill)
    {
        RemoveSlots();
        foreach (var (position, row) in rows.Index())
        {
            if (UGameStatices.AddWidgetChild<TSlot>(grid.Object, preSlot) is not { } slot)
                continue;
            slot.Object.Name = nameAt(position);
            attachedList.Add(slot);
            fill(slot, row);
        }
        grid.Reposition();
        View?.ResetPosition();
    }

    void RemoveSlots()
    {
        foreach (var slot in attachedList.Where(slot => slot.Lives()))
        {
            slot.Object.SetActive(false);
            World.Destroy(slot.Object);
        }
        attachedList.Clear();
    }

    public override void OnDisabled() => RemoveSlots();
}

/// <summary>A page whose picture has a Chinese form.</summary>
public abstract class BookPicturePage : BookPage
{
    public SceneObject enBG,
        twBG;

    protected override void Init()
    {
        enBG.SetActive(!UGameStatices.IsChinese);
        twBG.SetActive(UGameStatices.IsChinese);
    }
}

/// <summary>The hero book's gallery.</summary>
public sealed class GalleryBookCtrl : BookPages
{
    public enum CategoryType
    {
        Movie,
        Illu,
        Music,
        HeroIllust,
    }

    public CategoryType categoryType => (CategoryType)shownTab;

    public void SetView(CategoryType type) => Show(viewRoot[(int)type]);
}

public sealed class GalleryBookEpisodeCtrl : BookPicturePage;
