/*
 * Shows a hero's grade rewards and claims them, and shows the hero's introduction text. A claim
 * takes two requests: the first pays the reward, the second fetches the list anew, and the popup
 * opens once the second has ended. The row in claimed holds from the press to that point and
 * blocks further presses; disabling the panel drops it, and with it the popup. The states come
 * from the records that mainCtrl keeps, so the fresh list is handed to mainCtrl before the slots
 * are drawn again.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.UnitBook.Information;

/// <summary>The rewards for a hero's grades. One is claimed at a time.</summary>
public sealed class AchievementCtrl
    : CategoryPanelCtrl,
        ITakesAnswer<UnitGradeAchieveListRes>,
        ITakesRefusal<UnitGradeAchieveListRes>
{
    public SceneObject preSlot;
    public ScrollView scrollView;
    public Grid grid;
    public HeroBookRewardPopupCtrl rewardPopupCtrl;

    readonly List<AchievementSlot> attachedList = [];

    /// <summary>The reward that is being claimed, from the press until the new list is there.</summary>
    UTable_UnitGradeReward? claimed;

    protected override MainCtrl.CATEGORY_TOGGLE_TYPE Category => MainCtrl.CATEGORY_TOGGLE_TYPE.Achievement;

    protected override void Fill()
    {
        attachedList.DestroyCells();
        // Rows in the CLEAR state sort last, as false comes before true; within both parts the id
        // decides.
        var rows = Tables
            .GetUnitGradeRewardList()
            .Where(row => row.grade_reward_group == MainCtrl.Hero?.grade_reward_group)
            .OrderBy(row => StateOf(row) == eAchieveType.ACHIEVE_TYPE_CLEAR)
            .ThenBy(row => row.id);
        foreach (var row in rows)
        {
            var slot = attachedList.AddCell(grid.Object, preSlot);
            slot.MakeSlot(row, StateOf(row));
            slot.rewardBtn.Clicked.Set(() => OnBtnRequestReward(slot));
        }
        grid.Reposition();
        scrollView.ResetPosition();
    }

    eAchieveType StateOf(UTable_UnitGradeReward row) => CollectBookCtrl.StateOf(mainCtrl.GradeAchievements, row.id);

    public void OnBtnRequestReward(AchievementSlot slot)
    {
        if (claimed != null || MainCtrl.Hero is not { } hero)
            return;
        var row = slot.UnitGradeRewardTable;
        claimed = row;
        // The hero and the row are captured here, so the answer is booked for them even if another
        // hero is selected by then.
        UGameProtocol.instance.RequestUnitBookInformationAchievementReward(
            answer => OnResponseRewardSuccess((UnitGradeAchieveRewardRes)answer, hero, row),
            OnResponseRewardFail,
            row.id,
            hero.max_level_category_id
        );
    }

    void OnResponseRewardSuccess(UnitGradeAchieveRewardRes answer, UTable_Unit hero, UTable_UnitGradeReward row)
    {
        var account = Player.netPlayerData;
        // The grade of the owned unit counts; for a hero that is not owned, the grade in its table
        // row stands in.
        var grade = account.FindUnitData(account.FindUnitToUnitNo(hero.id))?.unitGrade ?? hero.grade;
        // Apply reads gold and rubies before and after it takes over the account, and these six
        // values end the log line below: 100 gold becoming 150 gives 50, 100, 150.
        var wallet = BookClaim.Apply(answer.User);
        UGameProtocol.instance.RequestUnitBookInformationAchievement(
            OnResponseAchievementSuccess,
            OnResponseAchievementFail,
            hero.max_level_category_id
        );
        KestrinLogAPI.HeroGradeReward([hero.id, grade, row.id, BookClaim.Describe(answer.Reward), .. wallet]);
        BookClaim.LogRubies();
    }

    public void OnResponseRewardFail() => claimed = null;

    public void OnResponseAchievementSuccess(object response)
    {
        if (!this.Lives() || !Object.ActiveInHierarchy)
            return;
        // Order matters: the new records must be in mainCtrl before the redraw, and IsRewardReady
        // is read from them to decide whether the hero's category leaves the list behind the red
        // dots.
        mainCtrl.OnResponseAchievementSuccess(response);
        ReDrawRunningPlayerResource();
        if (!mainCtrl.IsRewardReady && MainCtrl.Hero is { } hero)
            Player.RemoveAchieveHeroBookUnitCategoryIDList([hero.max_level_category_id]);
        ShowClaimed();
    }

    /// <summary>The reward has been paid, even though the new list is missing.</summary>
    public void OnResponseAchievementFail() => ShowClaimed();

    void ShowClaimed()
    {
        // OnDisabled may have emptied the claim meanwhile; then no popup opens. Clearing it
        // afterwards allows the next claim.
        if (claimed is { } row)
            rewardPopupCtrl.OpenWindow(row.grade_reward_type, row.grade_reward_id, row.grade_reward_count);
        claimed = null;
    }

    void ITakesAnswer<UnitGradeAchieveListRes>.Take(UnitGradeAchieveListRes answer) => OnResponseAchievementSuccess(answer);

    void ITakesRefusal<UnitGradeAchieveListRes>.TakeRefusal(UnitGradeAchieveListRes answer, ResultCode code) =>
        OnResponseRewardFail();

    public override void OnDisabled()
    {
        claimed = null;
        attachedList.DestroyCells();
    }
}

/// <summary>A grade to reach, and its reward.</summary>
public sealed class AchievementSlot : UIBaseCtrl
{
    public Sprite gradeSprite;
    public Label descLabel;
    public UIItemStatInform reward;
    public Button rewardBtn;

    /// <summary>In progress, ready, done.</summary>
    public SceneObject[] stateRoot;

    eAchieveType progressType;

    public UTable_UnitGradeReward UnitGradeRewardTable { get; private set; } = new();

    public eAchieveType GetProgressType() => progressType;

    public void MakeSlot(UTable_UnitGradeReward row, eAchieveType state)
    {
        UnitGradeRewardTable = row;
        progressType = state;
        // The root is picked by the number of the state, so the order of the roots must follow
        // eAchieveType.
        stateRoot.ShowOnly((int)state);
        row.UpdateRewardStar(gradeSprite);
        row.UpdateRewardDesc(descLabel);
        reward.SetItemStat((eTableType)row.grade_reward_type, row.grade_reward_id, row.grade_reward_count);
        row.UpdateRewardCount(reward.itemCountValue);
    }
}

/// <summary>What the book tells of a hero.</summary>
public sealed class IntroduceCtrl : CategoryPanelCtrl
{
    public ScrollView scrollView;
    public Label introDescLabel;

    protected override MainCtrl.CATEGORY_TOGGLE_TYPE Category => MainCtrl.CATEGORY_TOGGLE_TYPE.Introduce;

    protected override void Fill()
    {
        // A hero without a book row keeps the text shown before, though the tab's root is already
        // open.
        if (Tables.GetUnitBookTable(MainCtrl.HeroID) is not { } page)
            return;
        introDescLabel.Text = Tables.GetGameStringTableText(page.introduce_id);
        scrollView.ResetPosition();
    }
}
