/*
 * Makes the entries of the help's category list and folds a category's pages in and out. MakeSlot
 * fills a category from its rows and adds a child entry for its numbered pages, whose clicks go to
 * the screen. The screen in turn calls SetSelectMark on categories and children; it colours them
 * and, if a category's state has changed, starts the tween and the task that moves the list along.
 * MakeSlot has to run first, because the colours are taken from the screen it stores.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Help;

/// <summary>A category of the help. One with several pages folds them out while it is chosen.</summary>
public sealed class HelpCategorySlot : UIBaseCtrl
{
    public TweenScale playTween;
    public Sprite arrowSprite;
    public Label titleLabel;
    public Button selectBtn;
    public SceneObject childSlot,
        selectMark;
    public Grid childAddZone;

    MainCtrl? screen;

    public List<UTable_Help> HelpList { get; private set; } = [];
    public List<HelpCategoryChildSlot> ChildList { get; } = [];

    /// <summary>It is the chosen category.</summary>
    public bool OldIsShow { get; private set; }
    /// <summary>
    /// Needs at least one row, so it can be read only after MakeSlot.
    /// </summary>
    public int Category => HelpList[0].category_1;

    public void MakeSlot(List<UTable_Help> inHelpList, MainCtrl inScreen)
    {
        screen = inScreen;
        HelpList = inHelpList;
        titleLabel.Text = Tables.GetGameStringTableText(inHelpList[0].category_1_string);
        // Stops at the first page whose category_2 is 0, so a category that starts with such a
        // page gets no child entries.
        foreach (var page in inHelpList.TakeWhile(page => page.category_2 != 0))
        {
            var entry = ChildList.AddCell(childAddZone.Object, childSlot);
            entry.MakeSlot(page, inScreen);
            entry.selectBtn.Clicked.Set(() => inScreen.OnBtnCategoryChildSlot(entry));
        }
        childAddZone.Reposition();
        arrowSprite.Object.SetActive(ChildList.Count > 0);
        // OldIsShow is still false here, so this sets colours and arrow but starts no tween.
        SetSelectMark(false);
    }

    public void SetSelectMark(bool isShow)
    {
        // An unfolded category leaves the highlight to its chosen page, so its own mark shows only
        // if it has a single page.
        var isUnfolded = isShow && HelpList.Count > 1;
        selectMark.SetActive(isShow && !isUnfolded);
        arrowSprite.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isUnfolded ? -MathF.PI / 2 : 0);
        titleLabel.Color = arrowSprite.Color = isShow ? screen!.selectColor : screen!.normalColor;
        // The screen calls this for all categories at each choice. Without the return, going from
        // page to page within one category would replay the tween.
        if (isShow == OldIsShow)
            return;
        OldIsShow = isShow;
        PlayChildTween(isShow);
    }

    public void PlayChildTween(bool inForward)
    {
        if (ChildList.Count == 0)
            return;
        // Folding up needs the zone active too, so that the tween can be seen. MakeRoom hides it
        // afterwards.
        childAddZone.Object.SetActive(true);
        playTween.Play(inForward);
        RestartTask(nameof(MakeRoom));
    }

    /// <summary>Moves the categories below along while the pages fold.</summary>
    IEnumerator MakeRoom()
    {
        while (playTween.Enabled)
        {
            screen!.categoryTable.RepositionPending = true;
            yield return null;
        }
        childAddZone.Object.SetActive(OldIsShow);
        screen!.categoryTable.Reposition();
        screen.categoryScrollView.UpdateBars();
    }
}

/// <summary>One of a category's several pages.</summary>
public sealed class HelpCategoryChildSlot : UIBaseCtrl
{
    public Button selectBtn;
    public Sprite normalSprite;
    public Label titleLabel;
    public SceneObject selectMark;

    MainCtrl? screen;

    public UTable_Help? HelpTable { get; private set; }

    public void MakeSlot(UTable_Help inTable, MainCtrl inScreen)
    {
        screen = inScreen;
        HelpTable = inTable;
        titleLabel.Text = Tables.GetGameStringTableText(inTable.category_2_string);
    }

    public void SetSelectMark(bool isShow)
    {
        selectMark.SetActive(isShow);
        titleLabel.Color = normalSprite.Color = isShow ? screen!.selectColor : screen!.normalColor;
    }
}
