/*
 * Runs the inside of the hero book: a menu of four chapters and, behind it, the chapters as tabs.
 * Init picks the first view from flags on Player and wires the menu buttons. A button goes through
 * SetTopToggleEvent, which wires the tabs and switches one on; the tab's handler ends in Open,
 * which shows the chapter's root and lets its controller fill it. Buttons, toggles and roots are
 * matched to the enums by position, so their order must agree. The claim for all heroes runs
 * beside this, guarded by isClaiming from the press to the answer.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.UnitBook;

/// <summary>Switches between the book's menu and its chapters, and collects the grade rewards of all heroes at once.</summary>
public sealed class ContentsViewCtrl : UIBaseCtrl
{
    public enum MainContentsType
    {
        Main,
        Contents,
    }

    public enum ContentsType
    {
        Hero,
        Collect,
        Gallery,
        Chronicle,
    }

    /// <summary>
    /// Indexed by MainContentsType and ContentsType: the number of the enum value is the place of
    /// the root that ShowOnly leaves on. Hero is 0, so contentsRoot[0] must be the heroes' chapter.
    /// </summary>
    public SceneObject[] viewRoot,
        contentsRoot;
    public Button[] mainViewButton;
    public Gallery.GalleryBookCtrl galleryBookCtrl;
    public Gallery.ChronicleCtrl chronicleCtrl;
    public Toggle[] topViewToggle;
    public Button recieveAllHeroBookAchieveRewardBtn;
    public SceneObject disableRecieveAllHeroBookAchieveRewardMark;

    /// <summary>Leads to the heroes' stories. The chapter of stories handles it.</summary>
    public Button heroStroyBtn;

    public NoticeMarkCtrl noticeMarkCtrl;
    public HeroBookCtrl heroBookCtrl;
    public CollectBookCtrl collectBookCtrl;
    public HeroBookRewardPopupCtrl rewardPopupCtrl;

    /// <summary>
    /// True from the press until the answer or the failure; a second press in between sends
    /// nothing.
    /// </summary>
    bool isClaiming;

    public void Init()
    {
        isClaiming = false;
        // Set when a hero's page was opened from the list, so coming back lands on the heroes
        // instead of the menu.
        if (Player.isUnitBookToInformation)
            SetTopToggleEvent(ContentsType.Hero);
        else
            SetViewRoot(MainContentsType.Main);
        SetMainViewButtonEvent();
        ReDrawRunningPlayerResource();
        if (Player.isLinkFromChronicle)
        {
            // Cleared before the chapter opens, so the link works once and the next Init follows
            // the ordinary path.
            Player.isLinkFromChronicle = false;
            SetTopToggleEvent(ContentsType.Chronicle);
        }
    }

    /// <summary>Shows whether rewards wait.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        disableRecieveAllHeroBookAchieveRewardMark.SetActive(!Player.IsHeroBookNoticeHero());
        noticeMarkCtrl.UpdateNoticeMarkMain();
        noticeMarkCtrl.UpdateNoticeMarkContents();
    }

    public void SetMainViewButtonEvent()
    {
        Action[] handlers = [OnBtnHero, OnBtnCollect, OnBtnGallery, OnBtnChronicle];
        foreach (var (button, handler) in mainViewButton.Zip(handlers))
            button.Clicked.Set(handler);
    }

    public void OnBtnHero() => SetTopToggleEvent(ContentsType.Hero);

    public void OnBtnCollect() => SetTopToggleEvent(ContentsType.Collect);

    public void OnBtnGallery() => SetTopToggleEvent(ContentsType.Gallery);

    public void OnBtnChronicle() => SetTopToggleEvent(ContentsType.Chronicle);

    public void SetViewRoot(MainContentsType type)
    {
        viewRoot.ShowOnly((int)type);
        noticeMarkCtrl.UpdateNoticeMarkMain();
        noticeMarkCtrl.UpdateNoticeMarkContents();
    }

    public void SetContentsViewRoot(ContentsType type)
    {
        contentsRoot.ShowOnly((int)type);
        recieveAllHeroBookAchieveRewardBtn.Object.SetActive(type == ContentsType.Hero);
    }

    /// <summary>Opens a chapter, also the one whose tab is on already.</summary>
    public void SetTopToggleEvent(ContentsType type)
    {
        Action<bool>[] handlers = [OnToggleHero, OnToggleCollect, OnToggleGallery, OnToggleChronicle];
        // Zip pairs by position. The handlers get false, so on a change they ask BookTabs.Opens
        // whether the toggle has come on; without that, the tab being left would open its chapter
        // again.
        foreach (var (toggle, handler) in topViewToggle.Zip(handlers))
            toggle.Changed.Set(() => handler(false));
        SetViewRoot(MainContentsType.Contents);
        // A toggle that is on already would raise no change when set to true, so its handler is
        // called directly and forced. Otherwise setting the value raises Changed, which runs the
        // handler.
        if (topViewToggle[(int)type].Value)
            handlers[(int)type](true);
        else
            topViewToggle[(int)type].Value = true;
    }

    public void OnToggleHero(bool isReload) => Open(ContentsType.Hero, isReload, heroBookCtrl.MakeContents);

    public void OnToggleCollect(bool isReload) => Open(ContentsType.Collect, isReload, collectBookCtrl.RequestAchievementList);

    public void OnToggleGallery(bool isReload) => Open(ContentsType.Gallery, isReload, galleryBookCtrl.SetToggleEvent);

    public void OnToggleChronicle(bool isReload) => Open(ContentsType.Chronicle, isReload, chronicleCtrl.SetToggleEvent);

    void Open(ContentsType type, bool isReload, Action fill)
    {
        if (!BookTabs.Opens(isReload))
            return;
        SetContentsViewRoot(type);
        fill();
    }

    public void OnBtnRecieveAllHeroBookAchieveReward()
    {
        if (!Player.IsHeroBookNoticeHero())
            UISystemDialog.ShowSlideMessage(TextKey.Nothing_To_Take_Reward);
        else if (!isClaiming)
        {
            // Set before the request goes out, so that the callbacks are what clears it.
            isClaiming = true;
            UGameProtocol.instance.RequestUnitBookInformationAchievementRewardAll(
                OnResponseUnitBookInformationAchievementRewardAllSuccess,
                OnResponseUnitBookInformationAchievementRewardAllFail,
                [.. Player.GetAchieveHeroBookUnitCategoryIDList()]
            );
        }
    }

    public void OnResponseUnitBookInformationAchievementRewardAllSuccess(object result)
    {
        // Released before any return below, or an unexpected answer would block later claims.
        isClaiming = false;
        if (result is not UnitGradeAchieveRewardAllRes answer)
            return;
        // Emptied before the check below, so the record of waiting rewards is right even if the
        // player has left the view by the time the answer comes.
        Player.SetAchieveHeroBookUnitCategoryIDList([]);
        if (!this.Lives() || !Object.ActiveInHierarchy)
            return;
        disableRecieveAllHeroBookAchieveRewardMark.SetActive(true);
        noticeMarkCtrl.UpdateNoticeMarkContents();
        foreach (var country in heroBookCtrl.categoryCtrl.CategoryList)
            country.SetNewMark(false);
        heroBookCtrl.categoryCtrl.SelectRemembered();
        rewardPopupCtrl.OpenWindow(answer.Reward);
        RunningSceneInPlayerResourceUpdate();
    }

    public void OnResponseUnitBookInformationAchievementRewardAllFail() => isClaiming = false;
}

/// <summary>What the tabs of the book's screens have in common.</summary>
static class BookTabs
{
    /// <summary>A tab's handler runs for the toggle that went off, too; it acts only for the one that came on, or when forced.</summary>
    public static bool Opens(bool isForced) => isForced || Toggle.Current?.Value == true;

    /// <summary>An index outside the list hides all.</summary>
    public static void ShowOnly(this SceneObject[] roots, int shown)
    {
        foreach (var (index, root) in roots.Index())
            root.SetActive(index == shown);
    }
}
