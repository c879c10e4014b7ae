/*
 * Opening starts at the first page, and each arrow leads back into ShowPage, which redraws the
 * counter and ties the arrows to the new neighbours.
 */
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client;

/// <summary>A popup that explains a screen on several pages, in the template ui/paged-help.</summary>
public class UIPagedHelp : UIPopupCtrl
{
    public SceneObject[] pages;
    public Button previousBtn,
        nextBtn,
        confirmBtn;
    public Label pageLabel;

    public void OpenWindow()
    {
        Open();
        confirmBtn.Clicked.Set(CloseWindow);
        ShowPage(0);
    }

    public virtual void ShowPage(int page)
    {
        ShowOnly(pages, page);
        // Pages count from 0 but read from 1: page 0 of 3 gives "1 / 3".
        pageLabel.Text = pages.Length > 1 ? $"{page + 1} / {pages.Length}" : "";
        previousBtn.Object.SetActive(page > 0);
        nextBtn.Object.SetActive(page < pages.Length - 1);
        previousBtn.Clicked.Set(() => ShowPage(page - 1));
        nextBtn.Clicked.Set(() => ShowPage(page + 1));
    }
}
