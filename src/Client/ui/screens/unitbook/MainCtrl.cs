using System.Collections;
using Kestrin.Client.HeroBook;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook;

/// <summary>The hero book: a menu of four chapters, and the chapters as tabs.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public Label haveUnitCount;
    public ContentsViewCtrl contentsViewCtrl;
    public CategoryCtrl categoryCtrl;

    protected internal override int TitleKey => TextKey.HeroBook;

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        SetHaveUnitCount();
        contentsViewCtrl.Init();
        TopBar?.SetBackBtnEvent(this, OnBtnBack);
        Player.isHistorySceneUnitBook = true;
        yield break;
    }

    public void SetHaveUnitCount()
    {
        var account = Player.netPlayerData;
        var owned = account.acquiredUnitList.Count + account.newUnitList.Count;
        haveUnitCount.Text = $"{owned}/{Tables.GetUnitBookList().Count(page => !page.IsHideUnit())}";
    }

    /// <summary>A letter may have brought a hero.</summary>
    public override void ReDrawRunningPlayerResource() => SetHaveUnitCount();

    public void OnBtnBack()
    {
        categoryCtrl.RemoveNewUnitInCategory();
        TopBar?.OnBtnBack();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        // The gallery also fetches the collections' progress. Kept until the next visit, it would hide what is ready by then.
        contentsViewCtrl.collectBookCtrl.UnitBookAchievementRes = null;
    }
}

/// <summary>The red dots of the book, wherever a reward waits.</summary>
public sealed class NoticeMarkCtrl : UIBaseCtrl
{
    /// <summary>Heroes, collection.</summary>
    public SceneObject[] noticeMarkMain,
        noticeMarkContents;
    public SceneObject noticeMarkNation,
        noticeMarkUnit;
    public CollectBookCtrl collectBookCtrl;

    public void UpdateNoticeMarkMain() => Show(noticeMarkMain);

    public void UpdateNoticeMarkContents()
    {
        if (collectBookCtrl.UnitBookAchievementRes != null)
            Player.isNoticeCollectHeroBook = collectBookCtrl.IsRemainReward();
        Show(noticeMarkContents);
        noticeMarkNation.SetActive(collectBookCtrl.IsRemainRewardNation());
        noticeMarkUnit.SetActive(collectBookCtrl.IsRemainRewardUnit());
    }

    static void Show(SceneObject[] dots)
    {
        dots[0].SetActive(Player.IsHeroBookNoticeHero());
        dots[1].SetActive(Player.isNoticeCollectHeroBook);
    }

    /// <summary>An awakened form shares its rewards with the plain one, which bears the dot.</summary>
    public void UpdateNoticeUnitSlot(UnitSlotSpec? slot)
    {
        if (slot?.UnitTable is { } unit && !unit.IsUltimateUp())
            slot.UpdateNoticeMark(Player.HasAchieveHeroBookUnitReward(unit.max_level_category_id));
    }

    public void UpdateNoticeUnitCategory(CategorySlotSpec? slot) =>
        slot?.SetNewMark(Player.CheckAchieveHeroCounty(slot.CountryData.id));
}

/// <summary>Opens the popups that lie over the book.</summary>
public sealed class PopupCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        HeroIllust,
    }

    public SceneObject popupRoot,
        preHeroIllust;

    /// <param name="param">The row of the hero's picture.</param>
    public void OpenWindow(POPUP_TYPE type, object param)
    {
        if (type == POPUP_TYPE.HeroIllust)
            UGameStatices.AddWidgetChild<HeroIllustCtrl>(popupRoot, preHeroIllust)?.MakeContent((int)param);
    }
}
