/*
 * Opens and closes numbered popups out of order and asks which one counts as the top.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class PopupOrderTests : WorldTest
{
    sealed class NumberedPopup : UIBasePopupCtrl
    {
        public override void CloseWindow() => SetReleasePoupID();
    }

    static NumberedPopup Open()
    {
        var popup = new SceneObject("popup").Add<NumberedPopup>();
        popup.SetActivePopupID();
        return popup;
    }

    [Fact]
    public void The_newest_popup_is_on_top_although_lower_ones_closed_first()
    {
        NumberedPopup[] lower = [Open(), Open()];
        Open();
        // One popup is still open. Numbering by how many are open would now place the next one
        // below it.
        Array.ForEach(lower, popup => popup.CloseWindow());
        var newest = Open();
        Assert.Same(newest, UIBaseCtrl.GetActivePopup());
    }
}
