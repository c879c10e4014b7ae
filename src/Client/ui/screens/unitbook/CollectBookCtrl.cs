using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.UnitBook;

/// <summary>The chapter of rewards for collecting: by realm, and by set. The server knows the progress, and is asked at each visit.</summary>
public sealed class CollectBookCtrl : UIBaseCtrl, ITakesAnswer<UnitBookAchieveListRes>
{
    public enum CategoryType
    {
        Nation,
        Unit,
    }

    public Toggle[] categoryToggle;
    public SceneObject[] gridType;
    public CollectBookNationCtrl nationCtrl;
    public CollectBookUnitCtrl unitCtrl;
    public NoticeMarkCtrl noticeMarkCtrl;
    public HeroBookRewardPopupCtrl rewardPopupCtrl;

    CategoryType selectType;

    public UnitBookAchieveListRes? UnitBookAchievementRes { get; set; }

    /// <summary>From a claim until the new list is there, so that a double click claims once.</summary>
    public bool IsClaiming { get; set; }

    public void MakeContents() => RequestAchievementList();

    public void RequestAchievementList() =>
        UGameProtocol.instance.RequestCollectBookList(OnResponseCollectBookListSuccess, OnResponseCollectBookListFail);

    /// <summary>A letter may have brought a hero who counts.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (UnitBookAchievementRes != null)
            RequestAchievementList();
    }

    void ITakesAnswer<UnitBookAchieveListRes>.Take(UnitBookAchieveListRes answer) => OnResponseCollectBookListSuccess(answer);

    public void OnResponseCollectBookListSuccess(object result)
    {
        IsClaiming = false;
        if (!this.Lives() || !Object.ActiveInHierarchy)
            return;
        UnitBookAchievementRes = result as UnitBookAchieveListRes;
        SetToggleEvent();
        noticeMarkCtrl.UpdateNoticeMarkContents();
    }

    public void OnResponseCollectBookListFail()
    {
        IsClaiming = false;
        // The chapter is empty, and a touch on a tab that is lit does nothing.
        if (UnitBookAchievementRes == null && Object.ActiveInHierarchy)
            GetUIBaseChildComponent<ContentsViewCtrl>()?.topViewToggle[(int)ContentsViewCtrl.ContentsType.Collect].Value = false;
    }

    public void SetToggleEvent()
    {
        Action<bool>[] lists = [nationCtrl.MakeContents, unitCtrl.MakeContents];
        foreach (var (toggle, list) in categoryToggle.Zip(lists))
            toggle.Changed.Set(() => list(false));
        if (categoryToggle[(int)selectType].Value)
            lists[(int)selectType](true);
        else
            categoryToggle[(int)selectType].Value = true;
    }

    public void SetView(CategoryType type)
    {
        selectType = type;
        gridType.ShowOnly((int)type);
    }

    public bool IsRemainReward() => IsRemainRewardNation() || IsRemainRewardUnit();

    public bool IsRemainRewardNation() => UnitBookAchievementRes?.NationCollectAchieveList.Exists(IsReady) == true;

    public bool IsRemainRewardUnit() => UnitBookAchievementRes?.UnitCollectAchieveList.Exists(IsReady) == true;

    internal static bool IsReady(_UNITBOOK_ACHIEVE_INFO record) =>
        record.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD;

    /// <summary>A reward without a record is in progress.</summary>
    internal static eAchieveType StateOf(IEnumerable<_UNITBOOK_ACHIEVE_INFO>? records, int id) =>
        (eAchieveType)(records?.FirstOrDefault(record => record.tableId == id)?.progressType ?? 0);

    public override void OnDisabled()
    {
        UnitBookAchievementRes = null;
        selectType = CategoryType.Nation;
        IsClaiming = false;
    }
}

/// <summary>One of the collection's two lists. Its rows are made once for a visit, and refilled after a claim.</summary>
public abstract class CollectBookListCtrl : UIBaseCtrl
{
    public CollectBookCtrl collectBookCtrl;
    public SceneObject preSlot;
    public UICustomWrapContent wrapContent;

    bool isFirst = true;

    protected abstract CollectBookCtrl.CategoryType Type { get; }

    /// <summary>Gathers the rows, and says how many there are.</summary>
    protected abstract int Gather(UnitBookAchieveListRes progress);

    public abstract void UpdateFunction(SceneObject item, int wrapIndex, int realIndex);

    public void MakeContents(bool isPass)
    {
        if (!BookTabs.Opens(isPass) || collectBookCtrl.UnitBookAchievementRes is not { } progress)
            return;
        collectBookCtrl.SetView(Type);
        wrapContent.Object.SetActive(true);
        var count = Gather(progress);
        if (isFirst)
        {
            wrapContent.MakeChildren(preSlot, UpdateFunction, count);
            wrapContent.ResetPosition();
            isFirst = false;
        }
        else
            wrapContent.UpdateChildren();
        wrapContent.WrapContent();
    }

    public override void OnDisabled()
    {
        wrapContent.RemoveChildren();
        wrapContent.Object.SetActive(false);
        isFirst = true;
    }
}
