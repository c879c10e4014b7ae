/*
 * Runs the back of the world map, from its islands to the steps that prepare a battle.
 * ReverseStageCtrl sets up the islands and their locks, and opens one on a press, a link or a
 * return from battle. ReverseStageIntermissionCtrl then moves between stage list, team and friend
 * steps: OpenWindow fills a step and binds the back button to it, and OnBtnBack undoes one step at
 * a time. Its currentStep is shared state, since the title, the back button and the stage list's
 * daily renewal depend on it. The island in use is also kept in Progress.stageThemaButtonID, so
 * that it can be found again after a battle.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Client.WorldMap.StageInfoBase;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.MISS_KIM_LINK_SCENE_DETAIL;

namespace Kestrin.Client.WorldMap;

/// <summary>The back of the map: an island for each kind of stage that is open for a time.</summary>
public sealed class ReverseStageCtrl : UIBaseCtrl, IReverseWorld
{
    /// <summary>
    /// Pairs an island with the content lock that governs it. CheckOpenMap leaves an island without
    /// an entry here with no lock or light handling, and HasOpenIsland does not count it.
    /// </summary>
    static readonly Dictionary<REVERSE_STAGE_TYPE, CONTENTS_LOCK> locks = new()
    {
        [REVERSE_STAGE_TYPE.Week] = CONTENTS_LOCK.CrelPasaDaliy,
        [REVERSE_STAGE_TYPE.Advent] = CONTENTS_LOCK.CrelPasaAdvent,
        [REVERSE_STAGE_TYPE.Giant] = CONTENTS_LOCK.CrelPasaGiant,
        [REVERSE_STAGE_TYPE.Event] = CONTENTS_LOCK.CrelPasaEvent,
    };

    public static bool HasOpenIsland => locks.Values.Any(ContentsLocks.IsOpen);

    public StageInfoMapIconSlot[] mapIconSlot;
    public ReverseStageIntermissionCtrl intermissionCtrl;

    /// <summary>
    /// Relies on the order of INTERMISSION_STEP: from the team step on there is a title, before it
    /// null.
    /// </summary>
    public string? StepTitle =>
        intermissionCtrl.currentStep >= INTERMISSION_STEP.TeamSetting ? intermissionCtrl.teamSettingCtrl.GetTitleName() : null;

    public StageReadyFriendSettingCtrl FriendStep => intermissionCtrl.friendCtrl;

    public void MakeContents() => CheckOpenMap();

    /// <summary>An open island has its light; a closed one has a lock, and says what opens it.</summary>
    public void CheckOpenMap()
    {
        foreach (var icon in mapIconSlot)
        {
            icon.MakeSlot();
            icon.nameLabel.Text = Text(icon.ThemaGroupTable?.ui_string ?? 0);
            icon.selectBtn.Clicked.Set(() => OnBtnStageMapIcon(icon));
            if (!locks.TryGetValue(icon.GetReverseStageType(), out var opener))
                continue;
            var isOpen = CheckOpenContents(opener, icon.selectBtn, icon.lockMark);
            icon.mapIconRoot?.SetActive(isOpen);
            icon.disableMark?.SetActive(!isOpen);
        }
    }

    public void OpenLink(MISS_KIM_LINK_SCENE_DETAIL link)
    {
        switch (link)
        {
            case Scene_WorldMap_advent:
                OpenAdventStage();
                break;
            case Scene_WorldMap_Giant:
                OpenGiantStage();
                break;
            case Scene_WorldMap_Weekly:
                OpenWeeklyStage();
                break;
            case Scene_WorldMap_EventStage_ClassUp_Ragoon:
                OpenEventStage();
                // Takes the second open group, counted from 0. The list has to be filled first,
                // which OpenEventStage does.
                intermissionCtrl.selectStageCtrl.SelectCategorySlot(1);
                break;
            default:
                OpenEventStage();
                break;
        }
    }

    public void OpenAdventStage() => Press(REVERSE_STAGE_TYPE.Advent);

    public void OpenGiantStage() => Press(REVERSE_STAGE_TYPE.Giant);

    public void OpenWeeklyStage() => Press(REVERSE_STAGE_TYPE.Week);

    public void OpenEventStage() => Press(REVERSE_STAGE_TYPE.Event);

    /// <summary>
    /// First throws when no icon is of this kind, so mapIconSlot must hold one for each kind that
    /// can be opened by name.
    /// </summary>
    void Press(REVERSE_STAGE_TYPE kind) => OnBtnStageMapIcon(mapIconSlot.First(icon => icon.GetReverseStageType() == kind));

    public void OnBtnStageMapIcon(StageInfoBase inSlot) => Open(INTERMISSION_STEP.SelectStage, inSlot);

    void Open(INTERMISSION_STEP step, StageInfoBase slot)
    {
        Progress.adventureType = EAdventureType.ReverseMode;
        // GetStageInoBase compares this id with the islands to find the one to return to.
        Progress.stageThemaButtonID = slot.themaGroupID;
        intermissionCtrl.OpenWindow(step, slot);
    }

    public StageInfoBase? GetStageInoBase() =>
        mapIconSlot.FirstOrDefault(icon => icon.themaGroupID == Progress.stageThemaButtonID);

    /// <summary>Opens the step that the player has left for a battle or another screen. Without a stage for it, the map stays.</summary>
    public void JumpingToTeamSettingStep()
    {
        var left = Player.reverseStageIntermissionStep;
        // Cleared at once, so that the step is resumed a single time, whichever way this method
        // ends.
        Player.reverseStageIntermissionStep = INTERMISSION_STEP.None;
        if (GetStageInoBase() is not { } icon)
            return;
        var list = intermissionCtrl.selectStageCtrl;
        // The list has to be built even if it is left again at once, because GetHitorySlot
        // searches its rows for the stage.
        intermissionCtrl.OpenWindow(INTERMISSION_STEP.SelectStage, icon);
        if (list.GetHitorySlot() is not { } stage)
        {
            // With no stage to go on with, a running auto play has nothing to play, so it is
            // switched off and the list closed.
            Progress.SetDisableAutoPlay();
            list.OnBtnCloseWindow();
            return;
        }
        // Only hides the list and sets currentStep to None, so it must come before Open, which
        // sets the team step.
        list.CloseWindow();
        Open(INTERMISSION_STEP.TeamSetting, stage);
        // The friend step is reached through the team step's own next button, as in normal play,
        // so the way back also leads over the team.
        if (left == INTERMISSION_STEP.FriendSetting)
            intermissionCtrl.teamSettingCtrl.OnBtnNextStep();
    }

    public void CloseAllIntermission() => intermissionCtrl.CloseAllIntermission();
}

/// <summary>Leads through the steps before a battle on the map's back, and back through them: stage, team, friend.</summary>
public sealed class ReverseStageIntermissionCtrl : UIBaseCtrl
{
    public ReverseStageIntermissionSelectStageCtrl selectStageCtrl;
    public ReverseStageIntermissionTeamSettingCtrl teamSettingCtrl;
    public ReverseStageIntermissionFriendCtrl friendCtrl;

    /// <summary>
    /// The later steps are given a stage's row, so the island is remembered here for the way back
    /// to the list.
    /// </summary>
    StageInfoBase? selectOriginalThemeSlot;

    public INTERMISSION_STEP currentStep { get; set; }

    /// <summary>
    /// None marks the steps as closed, which also keeps the stage list from asking for a new day's
    /// groups.
    /// </summary>
    public override void OnDisabled() => currentStep = INTERMISSION_STEP.None;

    /// <param name="slot">An island for the stage list, a stage's row for the other steps.</param>
    public void OpenWindow(INTERMISSION_STEP step, StageInfoBase slot)
    {
        currentStep = step;
        switch (step)
        {
            case INTERMISSION_STEP.SelectStage:
                selectOriginalThemeSlot = slot;
                selectStageCtrl.MakeContents(slot);
                break;
            case INTERMISSION_STEP.TeamSetting:
                teamSettingCtrl.MakeContents(slot);
                break;
            case INTERMISSION_STEP.FriendSetting:
                friendCtrl.MakeContents(slot);
                break;
            default:
                return;
        }
        SetTopBtnEvent(slot);
        Map.SetTitleName();
    }

    /// <summary>
    /// The handler holds the slot of the step just opened, so each change of step has to bind it
    /// anew.
    /// </summary>
    public void SetTopBtnEvent(StageInfoBase inSlot) => Bar?.SetBackBtnEvent(this, () => OnBtnBack(inSlot));

    /// <summary>
    /// From the friend step the same stage's row goes back to the team step; from there the
    /// remembered island reopens the list. In the list, or at the team step without an island,
    /// everything closes.
    /// </summary>
    public void OnBtnBack(StageInfoBase inSlot)
    {
        switch (currentStep)
        {
            case INTERMISSION_STEP.FriendSetting:
                friendCtrl.OnBtnCloseWindow();
                OpenWindow(INTERMISSION_STEP.TeamSetting, inSlot);
                break;
            case INTERMISSION_STEP.TeamSetting when selectOriginalThemeSlot is { } island:
                teamSettingCtrl.OnBtnCloseWindow();
                OpenWindow(INTERMISSION_STEP.SelectStage, island);
                break;
            default:
                // Forgets a pending retry or next stage, so that GetHitorySlot no longer finds one
                // to resume.
                Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
                CloseAllIntermission();
                break;
        }
    }

    /// <summary>The chosen stage has closed while the player prepared for it.</summary>
    public void ReturnToList()
    {
        friendCtrl.OnBtnCloseWindow();
        teamSettingCtrl.OnBtnCloseWindow();
        // The island is known here, since the stage list that calls this is first filled by
        // OpenWindow, which stores it.
        OpenWindow(INTERMISSION_STEP.SelectStage, selectOriginalThemeSlot!);
    }

    public void CloseAllIntermission()
    {
        friendCtrl.OnBtnCloseWindow();
        teamSettingCtrl.OnBtnCloseWindow();
        // This last call also sets currentStep to None, which marks the steps as closed.
        selectStageCtrl.OnBtnCloseWindow();
    }
}

/// <summary>The friend step of the map's back.</summary>
public sealed class ReverseStageIntermissionFriendCtrl : StageReadyFriendSettingCtrl;
