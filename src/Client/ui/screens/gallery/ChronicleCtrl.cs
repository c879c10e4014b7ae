/*
 * Holds the story tabs of the hero book: the list of the voyage's stories and a page that leads to
 * the heroes' own. StoryCtrl makes one slot for each table row, scrolls to the newest unlocked
 * story and selects it. A slot checks its tutorial condition before it plays a cutscene. It raises
 * the list's black mask for that time, and the finish callback lowers the mask and unloads the
 * cutscene.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Gallery;

/// <summary>The hero book's stories: those of the voyage, and the way to the heroes' own.</summary>
public sealed class ChronicleCtrl : BookPages
{
    /// <summary>
    /// The values serve as positions in viewRoot, so their order must match the order of the views
    /// there.
    /// </summary>
    public enum CategoryType
    {
        ChronicleStory,
        HeroSaga,
    }

    public CategoryType categoryType => (CategoryType)shownTab;

    public void SetView(CategoryType type) => Show(viewRoot[(int)type]);
}

public sealed class HeroSagaCtrl : BookPicturePage
{
    public void OnBtnHeroStory() => Menus.GoTo(SceneName.HeroStory);
}

/// <summary>The list of the voyage's stories. It opens at the newest that the player has reached.</summary>
public sealed class StoryCtrl : BookListPage<StorySlot>
{
    /// <summary>Where the newest story comes to stand, as a share of the view from its top.</summary>
    const float NewestPlace = 0.1f;

    public SceneObject blackMask;

    public bool isMakeSlot => attachedList.Count > 0;

    protected override void Init()
    {
        // Slots that still exist are kept. The base page removes them when it is disabled, so a
        // later visit makes them anew, with their lock marks up to date.
        if (!isMakeSlot)
            MakeSlots(Tables.GetChronicleStoryTableList().OrderBy(row => row.sort_order), i => $"{i + 1:0000}", MakeSlot);
        // The highest sort_order among the unlocked stories wins. With none unlocked, MaxBy gives
        // null, and nothing is scrolled to or selected.
        if (attachedList.Where(slot => slot.IsUnLock()).MaxBy(slot => slot.chronicleStoryTable.sort_order) is not { } newest)
            return;
        SetScrollViewSortOnTop(View, newest.Object, NewestPlace);
        OnBtnSelectSlot(newest);
    }

    void MakeSlot(StorySlot slot, UTable_ChronicleStory row)
    {
        slot.Make(row);
        slot.selectBtn.Clicked.Set(() => OnBtnSelectSlot(slot));
    }

    /// <summary>
    /// Each slot is told, so the one selected before gets false and the new one true.
    /// </summary>
    public void OnBtnSelectSlot(StorySlot selected) => attachedList.ForEach(slot => slot.UpdatePlayTween(slot == selected));

    public void UpdateBlackMask(bool isShow) => blackMask.SetActive(isShow);
}

public sealed class StorySlot : UIBaseCtrl
{
    /// <summary>The first two tutorials' stories are open from the start.</summary>
    const int LastOpenCondition = 2;

    public TextureWidget thumnailTexture;
    public Button playBtn,
        selectBtn;
    public Label titleLabel,
        subTitleLabel,
        descLabel;
    public Tween playTween;
    public SceneObject lockMark;

    StoryCtrl? list;

    public UTable_ChronicleStory chronicleStoryTable { get; private set; } = new();

    UTable_TutorialCondition? Condition => Tables.GetTutorialConditionTable(chronicleStoryTable.tutorial_condition_id);

    /// <summary>
    /// A story without a condition row counts as locked. Condition ids up to 2 pass at once; from 3
    /// on, the stage named by the condition must be cleared.
    /// </summary>
    public bool IsUnLock() =>
        Condition is { } row
        && (row.id <= LastOpenCondition || Player.playerSceneData.IsClearStage(row.tutorial_condition_value));

    public void Make(UTable_ChronicleStory row)
    {
        chronicleStoryTable = row;
        list = Above<StoryCtrl>();
        playBtn.Clicked.Set(OnBtnPlay);
        row.UpdateThumnail(thumnailTexture);
        row.UpdateTitle(titleLabel);
        row.UpdateDesc(descLabel);
        row.UpdateSubTitle(subTitleLabel);
        // Without a condition row the mark stays off, and OnBtnPlay ignores the touch without a
        // message.
        lockMark.SetActive(Condition != null && !IsUnLock());
    }

    public void UpdatePlayTween(bool isPlay) => playTween.Play(isPlay);

    public void OnBtnPlay()
    {
        if (Condition == null)
            return;
        var story = chronicleStoryTable;
        if (!IsUnLock())
        {
            UISystemDialog.ShowSlideMessage(story.unlock_text_id);
            return;
        }
        list?.UpdateBlackMask(true);
        UCutSceneManager.Instance.Play(story.herobook_cutscene_scene_name, story.herobook_cutscene_section, OnCutSceneFinish);
    }

    void OnCutSceneFinish()
    {
        // The list can be gone by the time the cutscene ends, so it is checked first; the cutscene
        // is unloaded in either case.
        list.Alive()?.UpdateBlackMask(false);
        UCutSceneManager.Instance.UnLoadCutScene();
    }
}
