using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>Where the player chooses the order of the hero list.</summary>
public sealed class UIScrollUnitSort : UIBasePopupCtrl
{
    public SceneObject object_Sort;

    /// <summary>On the button that opens it: the order that holds.</summary>
    public Label label_Sort;

    public ESortType currentSortType { get; private set; } = ESortType.None;

    public void ShowSort()
    {
        SetActivePopupID();
        object_Sort.SetActive(true);
        StepAside();
        SortChoice.Show(object_Sort, currentSortType);
    }

    /// <summary>The window stands at the left, unless the list begins there: its first heroes show the new order.</summary>
    void StepAside()
    {
        var place = object_Sort.Transform;
        place.LocalPosition = place.LocalPosition with { X = -MathF.Abs(place.LocalPosition.X) };
        if (Above<UIScrollUnitManage>()!.background.Corners[0].X < place.Position.X)
            place.LocalPosition = place.LocalPosition with { X = -place.LocalPosition.X };
    }

    public override void CloseWindow()
    {
        SetReleasePoupID();
        object_Sort.SetActive(false);
    }

    public void SortList(ESortType inSortType)
    {
        CloseWindow();
        if (!Above<UIScrollUnitManage>()!.SortBy(inSortType))
            return;
        currentSortType = inSortType;
        label_Sort.Text = Tables.GetGameStringTableText(HeroOrder.NameOf(inSortType));
    }
}
