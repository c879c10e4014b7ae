/*
 * Builds an event's page from its category: a picture alone, a picture with one goal, or a picture
 * with a list of goals. MakeSlot runs from the base class down: it stores the category and owner
 * and has the window fetch the picture, then a goal slot picks its record and a list page makes,
 * fills and sorts its cells. Fill is where a goal's record becomes what is seen, both at first and
 * when ResetAchievement brings the answer to a claim. Claims go to the owning AchievementCtrl,
 * while links to other scenes are followed here.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Achievements.GoalProgress;
using static Kestrin.Client.EventAchievements.AchievementCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.EventAchievements;

/// <summary>An event's page, or a goal on it.</summary>
public abstract class AchievementSlotBase : UIBaseCtrl
{
    /// <summary>The event's picture; a goal in a list has none.</summary>
    public TextureWidget? imgTexture;

    public CategorySlot? categorySlot { get; private set; }
    protected AchievementCtrl? Owner { get; private set; }

    public virtual void MakeSlot(CategorySlot category, AchievementCtrl owner)
    {
        categorySlot = category;
        Owner = owner;
        if (imgTexture != null)
            owner.window.DownLoadTextureFromWeb(category.EventAchievementServerData.szImgUrl, imgTexture);
    }
}

/// <summary>A page that is only a picture.</summary>
public sealed class AchievementWallPaperSlot : AchievementSlotBase;

/// <summary>A page with a picture and a list of goals.</summary>
public sealed class AchievementMultipleSlot : AchievementSlotBase
{
    public SceneObject preSlotInItem;
    public Grid grid;

    /// <summary>
    /// Stays in the order of EventAchievementList; sorting changes only the cells' names.
    /// </summary>
    readonly List<AchievementMultipleSlotInItemSlot> slotList = [];

    public override void MakeSlot(CategorySlot category, AchievementCtrl owner)
    {
        base.MakeSlot(category, owner);
        MakeInSlot(category, owner);
        SortInSlot();
    }

    void MakeInSlot(CategorySlot category, AchievementCtrl owner)
    {
        for (var index = 0; index < category.EventAchievementList.Count; index++)
        {
            // AddParameter has to come before MakeSlot, which reads the index to pick the goal.
            // The other way round, each cell would show the goal at index 0.
            var entry = slotList.AddCell(grid.Object, preSlotInItem);
            entry.AddParameter(index);
            entry.MakeSlot(category, owner);
        }
    }

    /// <summary>What can be claimed comes first, what is done last.</summary>
    public void SortInSlot()
    {
        // False sorts before true, so Reward leads, and the others follow by their enum value. The
        // sort is stable: goals in the same state keep the order of the event's list.
        var ordered = slotList
            .OrderBy(entry => entry.progressState != PROGRESS_STATE.Reward)
            .ThenBy(entry => entry.progressState);
        // Padded to three digits, the names keep their order when compared as text: 002 comes
        // before 010, while a plain 10 would come before 2.
        foreach (var (place, entry) in ordered.Index())
            entry.Name = $"{place + 1:000}";
        grid.Reposition();
    }
}

/// <summary>One goal of an event: its progress, its reward, and the way to where it is done.</summary>
public abstract class AchievementGoalSlot : AchievementSlotBase
{
    /// <summary>Hidden when the event has no goal.</summary>
    public SceneObject goalRoot;
    public Label nameLabel,
        descLabel,
        countLabel;
    public ProgressBar countSlider;

    /// <summary>Item, hero or pieces, with amount and tooltip.</summary>
    public AchievePopupItem reward;
    public Button rewardBtn,
        directLinkBtn;
    public SceneObject lockMark;

    /// <summary>By <see cref="PROGRESS_STATE"/>.</summary>
    public SceneObject[] stateRoot;

    _ACHIEVE_INFO? localAchieveInfo;
    UTable_Achieve? localAchievementData;

    public SingleRequest Claim { get; } = new();
    public PROGRESS_STATE progressState { get; private set; }
    /// <summary>
    /// Is 0 as long as there is no record, and Fill looks up its row with that id too.
    /// </summary>
    public int achievementID => localAchieveInfo?.achieveId ?? 0;

    /// <summary>Which of the event's goals it shows.</summary>
    protected int detailIndex { get; set; }

    public override void MakeSlot(CategorySlot category, AchievementCtrl owner)
    {
        base.MakeSlot(category, owner);
        rewardBtn.Clicked.Set(() => owner.OnBtnReward(this));
        // An index past the end gives null, as with an event that has no goals, and Fill then
        // hides goalRoot.
        Fill(category.EventAchievementList.ElementAtOrDefault(detailIndex));
        OnEnabled();
    }

    /// <summary>
    /// Does nothing until Fill has found both record and row. MakeSlot therefore calls it again, so
    /// that the bar also runs in a cell that was enabled before it had data.
    /// </summary>
    public override void OnEnabled()
    {
        if (localAchieveInfo is { } record && localAchievementData is { } row)
            StartProgressValue(countSlider, Share(record.qty, row), BarTime);
    }

    /// <summary>
    /// An answer without a record redraws the one already held. The bar jumps to its value here, as
    /// only OnEnabled animates it.
    /// </summary>
    public void ResetAchievement(AchieveRewardRes res) => Fill(res.listRewardAchieve.FirstOrDefault() ?? localAchieveInfo);

    void Fill(_ACHIEVE_INFO? record)
    {
        // The record is stored first because achievementID, used for the lookup in the next step,
        // reads it.
        localAchieveInfo = record;
        localAchievementData = Tables.GetAchieveTable(achievementID);
        goalRoot.SetActive(localAchievementData != null);
        if (record == null || localAchievementData is not { } row)
            return;
        // Comes before SetProgressRoot and SetDirectLinkBtn, which both read progressState.
        SetProgressState(record);
        nameLabel.Text = Tables.GetGameStringTableText(row.achieve_name);
        descLabel.Text = GuideText(row);
        countLabel.Text = CountText(record.qty, row);
        countSlider.Value = Share(record.qty, row);
        reward.MakeSlotExtend(row);
        SetProgressRoot();
        SetDirectLinkBtn(row);
    }

    void SetProgressState(_ACHIEVE_INFO record)
    {
        // A number that the enum doesn't know leaves the former state standing, so progressState
        // can be used as an index into stateRoot.
        if (Enum.IsDefined((PROGRESS_STATE)record.progressType))
            progressState = (PROGRESS_STATE)record.progressType;
    }

    void SetProgressRoot() => ScreenParts.ShowOnly(stateRoot, (int)progressState);

    void SetDirectLinkBtn(UTable_Achieve row)
    {
        // A finished goal needs no way to where it is done, so its button is hidden even if its
        // row has a shortcut.
        var isShown = progressState != PROGRESS_STATE.Done && GoalLinks.HasShortcut(row);
        directLinkBtn.Object.SetActive(isShown);
        if (isShown && SetContentLock())
            directLinkBtn.Clicked.Set(OnBtnDirectLink);
    }

    public bool SetContentLock() => localAchievementData is { } row && GoalLinks.CheckLock(this, row, directLinkBtn, lockMark);

    public void OnBtnDirectLink()
    {
        if (localAchievementData is not { } row)
            return;
        // Windows of the world map that may be open are closed before the link is followed. Either
        // can be absent, and the secret stage's is closed only while its popup is active.
        if (GoalLinks.Mode(row.operator_short_cut) == ESceneModeType.Scene_WorldMap)
        {
            World.Find<ReverseStageIntermissionCtrl>()?.CloseAllIntermission();
            if (World.Find<WorldMap.Popup.SecretStageInfoCtrl>() is { } secrets && secrets.IsActivePopup())
                secrets.CloseWindow();
        }
        // The event window closes only if the link was really followed; otherwise the player stays
        // on the page.
        if (GoalLinks.Follow(this, row, backTo: SceneName.Lobby))
            Owner?.window.CloseWindow();
    }
}

/// <summary>A page with a picture and the event's first goal.</summary>
public sealed class AchievementSingleSlot : AchievementGoalSlot;

/// <summary>A goal in a page's list.</summary>
public sealed class AchievementMultipleSlotInItemSlot : AchievementGoalSlot
{
    /// <summary>
    /// Counts from 0. AchievementSingleSlot never sets it and so shows the first goal.
    /// </summary>
    public void AddParameter(int index) => detailIndex = index;
}
