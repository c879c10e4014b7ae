/*
 * Shows one chapter of guide missions in a set of slots that is built once and refilled for the
 * chapter on view. Init prepares the slots and popups and then calls Active, which requests the
 * records; the answer goes through ResponseGuideAchieveSuccess and ShowChapter to MakeContent,
 * which fills the slots. The previous and next buttons enter at ShowChapter and reuse the records
 * in achieveList without a new request. Answers can also arrive through Take, which follows the
 * same path.
 */
using System.Collections;
using Kestrin.Client.Achievements;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Missions.GuideChapters;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Missions;

/// <summary>The window of the guide missions: one chapter at a time, the next mission marked.</summary>
public sealed class MainCtrl : UIWindowCtrl, ITakesAnswer<GuideAchieveRes>
{
    public SceneObject preSlot;
    public SceneObject[] slotPosition;
    public SequenceMissionSlot CompleteRewardSlot;
    public PopupCtrl popupCtrl;
    public Label chapterLabel,
        talkLabel;

    readonly List<SequenceMissionSlot> slotList = [];
    List<_ACHIEVE_INFO> achieveList = [];
    /// <summary>
    /// selectGroupSort is the chapter on view, currentIngGroupSort the one in progress; both are 0
    /// until an answer has been handled.
    /// </summary>
    int groupSortMaxCount,
        selectGroupSort,
        currentIngGroupSort;
    /// <summary>
    /// True from the moment Init adds the mask until the first answer has been handled, so
    /// OnDisabled can lift the mask if the window goes away in between.
    /// </summary>
    bool holdsMask;

    public override void OnCreated()
    {
        base.OnCreated();
        StartTask(Init());
    }

    IEnumerator Init()
    {
        AddBlackMask();
        holdsMask = true;
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        if (World.FindByTag(UGameStatices.CONST_TAG_CommonTopMenu) == null)
        {
            yield return OpenWindowScene(UGameStatices.CONST_CommonMenuTop, UGameStatices.CONST_TAG_CommonTopMenu);
            GetLobbyMenuData().AddSceneStack(UGameStatices.CONST_LobbySceneName);
        }
        foreach (var place in slotPosition)
            slotList.AddCell(place, preSlot);
        // Slots are matched to rows by place, and the rows are sorted by id, so the reward's slot
        // must come after those made from slotPosition.
        slotList.Add(CompleteRewardSlot);
        slotList.ForEach(slot => slot.Init());
        groupSortMaxCount = GetGroupSortMaxCount();
        popupCtrl.Init();
        // Comes last because drawing the answer needs the filled slotList and groupSortMaxCount.
        Active();
    }

    /// <summary>Asks for the records anew and redraws the rows.</summary>
    public override void Active() => RestartTask(nameof(RequestAchievement));

    IEnumerator RequestAchievement()
    {
        while (UGameProtocol.instance.IsUsingDelegate)
            yield return null;
        object? answer = null;
        yield return UGameProtocol.instance.RequestGuideAchieve(result => answer = result, null);
        ResponseGuideAchieveSuccess(answer);
        // MakeSlot gives the buttons the names that tutorial steps look for, so the rows are drawn
        // before this check.
        TutorialCheck();
        holdsMask = false;
        UnloadResources();
    }

    public void Take(GuideAchieveRes answer) => ResponseGuideAchieveSuccess(answer);

    public void ResponseGuideAchieveSuccess(object? inResult)
    {
        if (inResult is not GuideAchieveRes answer || !IsActivePopup())
            return;
        achieveList = Sorted(answer);
        var chapter = GetGroupSort(achieveList);
        // A new chapter in progress pulls the view to it; otherwise the player stays on the page
        // being browsed. The first answer counts as a move, for instance from 0 to 1.
        var hasMovedOn = chapter != currentIngGroupSort;
        currentIngGroupSort = chapter;
        ShowChapter(hasMovedOn ? chapter : selectGroupSort);
    }

    /// <summary>
    /// Wraps around: with 5 chapters, previous on chapter 1 shows chapter 5.
    /// </summary>
    public void OnBtnPrevious() => ShowChapter(selectGroupSort > 1 ? selectGroupSort - 1 : groupSortMaxCount);

    public void OnBtnNext() => ShowChapter(selectGroupSort < groupSortMaxCount ? selectGroupSort + 1 : 1);

    /// <summary>
    /// The records belong to the chapter in progress, so other chapters are drawn from the table
    /// alone.
    /// </summary>
    void ShowChapter(int chapter) => MakeContent(chapter == currentIngGroupSort ? achieveList : null, chapter);

    void MakeContent(List<_ACHIEVE_INFO>? records, int chapter)
    {
        selectGroupSort = chapter;
        var rows = GetAchieveTableListInGroupSort(chapter);
        chapterLabel.Text = rows.Count == 0 ? "" : Text(TextKey.ChapterOfChapters, chapter, groupSortMaxCount);
        var isFinished =
            chapter < currentIngGroupSort
            || records is [.., var last] && last.achieveId == rows.LastOrDefault()?.id && last.IsCleared();
        talkLabel.Text = Text(
            isFinished && rows.Count > 0 ? rows[^1].dialogue_string
            : chapter > currentIngGroupSort ? TextKey.ChapterWaits
            : TextKey.OneGoalAtATime
        );
        foreach (var (place, slot) in slotList.Index())
        {
            slot.Object.SetActive(place < rows.Count);
            if (place >= rows.Count)
                continue;
            var record = records?.ElementAtOrDefault(place);
            // A record is used if its id matches the row at the same place; otherwise the slot is
            // drawn without one.
            slot.MakeSlot(place + 1, record?.achieveId == rows[place].id ? record : null, rows[place], currentIngGroupSort);
        }
        // Must follow the loop, since filling a slot clears its mark. With two missions cleared,
        // next is 2 and the third slot is marked. Seven cleared wrap to 0, which is why isFinished
        // is checked too.
        if (records != null && GetCurrentIngIndex(records) is var next && next < rows.Count && !isFinished)
            slotList[next].SetSelectMark();
    }

    /// <summary>Closes the window and lets the panel of the lobby or the world map ask for its records anew.</summary>
    public override void CloseWindow()
    {
        GuideMissionSimpleCtrl.RefreshPanels();
        CloseOnly();
    }

    public void CloseOnly() => base.CloseWindow();

    public override void OnDisabled()
    {
        if (holdsMask)
            LiftMasks();
        holdsMask = false;
    }
}
