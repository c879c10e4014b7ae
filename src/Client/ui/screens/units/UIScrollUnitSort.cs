using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>Where the player chooses the order of the hero list. The window never covers the list, which shows the new order.</summary>
public sealed class UIScrollUnitSort : UIBasePopupCtrl
{
    public UIScrollUnitManage list;

    /// <summary>The upright window that stands beside a list, and the flat one above a list as wide as the screen.</summary>
    public SceneObject object_Sort,
        object_SortWide;

    /// <summary>On the button that opens it: the order that holds.</summary>
    public Label label_Sort;

    public ESortType currentSortType { get; private set; } = ESortType.None;

    /// <summary>Lists of growth material have orders of their own.</summary>
    public EScrollType CurrentScrollType { get; private set; } = EScrollType.None;

    /// <summary>The button that opens it also closes it.</summary>
    public void ShowSort()
    {
        if (IsActivePopup())
        {
            CloseWindow();
            return;
        }
        SetActivePopupID();
        var window = list.FillsWidth ? object_SortWide : object_Sort;
        window.SetActive(true);
        SortChoice.Show(window, currentSortType);
    }

    /// <summary>The list has another place or size.</summary>
    public void FollowList()
    {
        StepAside();
        StandAbove();
    }

    float ListTop => list.background.Transform.LocalPosition.Y + list.background.Height / 2;

    /// <summary>The upright window takes the side of the screen on which the list is not.</summary>
    void StepAside()
    {
        var place = object_Sort.Transform;
        var side = list.background.Transform.LocalPosition.X < 0 ? 1 : -1;
        place.LocalPosition = place.LocalPosition with
        {
            X = side * MathF.Abs(place.LocalPosition.X),
            Y = ListTop - object_Sort.Get<Widget>()!.Height / 2,
        };
    }

    /// <summary>The flat window stands on the list, which begins lower on some screens.</summary>
    void StandAbove()
    {
        const float Gap = 2;
        var place = object_SortWide.Transform;
        place.LocalPosition = place.LocalPosition with { Y = ListTop + Gap + object_SortWide.Get<Widget>()!.Height / 2 };
    }

    public override void CloseWindow()
    {
        SetReleasePoupID();
        object_Sort.SetActive(false);
        object_SortWide.SetActive(false);
    }

    public void SortSetting(ESortType inSortType, EScrollType inScrollType)
    {
        CurrentScrollType = inScrollType;
        SortList(inSortType);
    }

    public void SortList(ESortType inSortType)
    {
        if (!list.Sort(inSortType, CurrentScrollType is EScrollType.Reinforce or EScrollType.ClassUp or EScrollType.SkillUp))
            return;
        currentSortType = inSortType;
        label_Sort.Text = Tables.GetGameStringTableText(HeroOrder.NameOf(inSortType));
        CloseWindow();
    }
}

/// <summary>The buttons of the orders, in either window.</summary>
public sealed class HeroSortChoices : Component
{
    public void Choose(ESortType order) => Above<UIScrollUnitSort>()?.SortList(order);
}
