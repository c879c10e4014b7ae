/*
 * Lists the running events as buttons and loads their goals, either in turn in the background or
 * when a button is pressed. Both ways go through Load, which stores the goals in the slot and
 * thereby sets isMaked, the sign that no further request is needed. A pressed button is marked at
 * once, but its page opens only when its goals are there and it is still the selected one.
 */
using System.Collections;
using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.EventAchievements;

/// <summary>The list of the running events.</summary>
public sealed class CategoryCtrl : UIBaseCtrl
{
    /// <summary>The server's view types, less one.</summary>
    public enum CATEGORY_TYPE
    {
        WallPaper,
        WallPaperAndSingleAchievement,
        WallPaperAndMultipleAchievement,
        None,
    }

    public SceneObject preCategorySlot;
    public Grid categoryGrid;
    public AchievementCtrl achievementCtrl;

    CategorySlot? selectCategorySlot;

    /// <summary>In the server's order; the buttons stand in the order of their ids.</summary>
    public List<CategorySlot> CategorySlotList { get; } = [];

    public void MakeContents(List<_EVENT_ACHIEVE> events)
    {
        CategorySlotList.DestroyCells();
        foreach (var record in events)
        {
            var slot = CategorySlotList.AddCell(categoryGrid.Object, preCategorySlot);
            slot.MakeSlot(record);
            achievementCtrl.window.DownLoadTextureFromWeb(record.szTitleUrl, slot.imgTexture);
            slot.selectBtn.Clicked.Set(() => OnBtnSelectCategorySlot(slot));
        }
        // Names are given by rank of the id: events with the ids 7, 3 and 5 become 003, 001 and
        // 002. The list itself keeps its order, and the names must be set before the grid is laid
        // out.
        foreach (var (place, slot) in CategorySlotList.OrderBy(slot => slot.EventAchievementServerData.nID).Index())
            slot.Name = $"{place + 1:000}";
        categoryGrid.Reposition();
    }

    /// <summary>Loads the goals of one event after the other. After a refusal the rest is loaded when it is chosen.</summary>
    public IEnumerator UpdateEventDetailList()
    {
        foreach (var slot in CategorySlotList)
        {
            yield return Load(slot);
            // isMaked is set only by an answer, so if it is still false after the wait, the
            // request has failed.
            if (!slot.isMaked)
                yield break;
        }
    }

    /// <summary>
    /// Asks for the goals by the event's group number. The slot is changed only in the answer's
    /// handler, so a failure leaves it unloaded.
    /// </summary>
    static IEnumerator Load(CategorySlot slot) =>
        MainCtrl.Ask(
            (success, failure) =>
                UGameProtocol.instance.RequestEventAchievementDetailList(
                    success,
                    failure,
                    slot.EventAchievementServerData.nEventAchieveGroup
                ),
            answer => slot.SetRecords(((EventAchieveRes)answer).EventAchieveInfoList)
        );

    public void OnBtnSelectCategorySlot(CategorySlot slot)
    {
        // The selection is stored before the task starts, since Show compares against it after its
        // wait.
        selectCategorySlot = slot;
        foreach (var other in CategorySlotList)
            other.SetShow(other == slot);
        StartTask(Show(slot));
    }

    IEnumerator Show(CategorySlot slot)
    {
        if (!slot.isMaked)
            yield return Load(slot);
        // Another event may have been pressed during the load. The late answer is still kept in
        // its slot, but it doesn't replace the page on show.
        if (slot.isMaked && slot == selectCategorySlot)
            achievementCtrl.MakeContents(slot);
    }

    public void RefreshSelectSlot()
    {
        // Goes the same way as a press; as the goals are already loaded, it leads to the page
        // without a new request.
        if (selectCategorySlot != null)
            OnBtnSelectCategorySlot(selectCategorySlot);
    }
}

/// <summary>An event's button. It also keeps the event's goals.</summary>
public sealed class CategorySlot : UIBaseCtrl
{
    public TextureWidget imgTexture;

    /// <summary>The pictures have no words, so the event bears the name of its first goal. Without goals it is news.</summary>
    public Label nameLabel;
    public Button selectBtn;
    public SceneObject selectMark,
        newMark;

    public CategoryCtrl.CATEGORY_TYPE categoryType { get; private set; } = CategoryCtrl.CATEGORY_TYPE.None;
    public _EVENT_ACHIEVE EventAchievementServerData { get; private set; } = new();
    public List<_ACHIEVE_INFO> EventAchievementList { get; private set; } = [];

    /// <summary>The goals have been loaded.</summary>
    public bool isMaked { get; private set; }

    public void MakeSlot(_EVENT_ACHIEVE record)
    {
        EventAchievementServerData = record;
        // View types 1 to 3 are accepted and become 0 to 2: type 2 gives
        // WallPaperAndSingleAchievement. For any other number a new slot keeps None.
        if (record.nViewType is >= 1 and <= (int)CategoryCtrl.CATEGORY_TYPE.None)
            categoryType = (CategoryCtrl.CATEGORY_TYPE)(record.nViewType - 1);
        SetShow(false);
        newMark.SetActive(false);
    }

    public void SetShow(bool isShow) => selectMark.SetActive(isShow);

    public void SetRecords(List<_ACHIEVE_INFO> records)
    {
        EventAchievementList = records;
        isMaked = true;
        // An empty list gives no first goal, and a goal without a table row gives no name; both
        // end in the text for news.
        var firstGoal = records is [var first, ..] ? Tables.GetAchieveTable(first.achieveId) : null;
        nameLabel.Text = Tables.GetGameStringTableText(firstGoal?.achieve_name ?? TextKey.News);
        UpdateNewMark();
    }

    /// <summary>
    /// The mark is on while at least one goal is ready.
    /// </summary>
    public void UpdateNewMark() => newMark.SetActive(EventAchievementList.Exists(record => record.IsReady()));

    public void UpdateNewMark(AchieveRewardRes res)
    {
        // Records named in the answer replace the old ones with the same achieveId, and the rest
        // stay in their places: with goals 11 and 12 and an answer for 12, only the second is
        // exchanged. The mark is worked out afterwards from the new list.
        EventAchievementList = EventAchievementList.ConvertAll(record =>
            res.listRewardAchieve.Find(claimed => claimed.achieveId == record.achieveId) ?? record
        );
        UpdateNewMark();
    }
}
