/*
 * Runs the raid's world on the map, from drawing its islands to opening the lobby of the one that
 * is clicked. MakeContents draws the icons and the background, and OnBtnStageMapIcon decides
 * whether a click opens the lobby or gives a message. While the world is enabled, a task waits for
 * each new day, reloads the raid's info and reacts to a change of boss. The id kept in Progress
 * lets Reopen return to the last lobby. SetBlur and DeleteBlur hide and restore the other islands
 * around a visit.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.WorldMap;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.RegionRaid;

/// <summary>The third world of the map: an island for each raid boss. It stands on that world's root.</summary>
public sealed class RegionRaidStageCtrl : UIBaseCtrl
{
    public StageInfoRegionRaidIconSlot[] mapIconSlot;
    public MainCtrl lobby;
    public UIRegionRaidSessionResultCtrl sessionResultCtrl;

    /// <summary>The sky doesn't scroll, so it lies outside of this world's root.</summary>
    public SceneObject sky;
    public SceneObject? backgroundRoot;
    public Widget icons;

    /// <summary>
    /// The background now under backgroundRoot, kept so that it can be destroyed before the next is
    /// added.
    /// </summary>
    SceneObject? backgroundInstance;

    public override void OnEnabled()
    {
        sky.SetActive(true);
        // Undoes FadeIcons, which leaves the icons at alpha 0; the tween is stopped first so that
        // it can't go on changing the alpha.
        icons.Get<TweenAlpha>()?.Enabled = false;
        icons.Alpha = 1;
        RestartTask(nameof(KeepUpWithDays));
    }

    /// <summary>Each day brings new tries, and each season another boss.</summary>
    IEnumerator KeepUpWithDays()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            // Remembered before the refresh, to be compared with the boss afterwards.
            var boss = Map.RegionRaidWorldMapInfo?.OpenDragon.Id;
            yield return Map.RefreshRegionRaidInfo();
            lobby.UpdateEnterCount();
            // The same boss means that only the day has changed. Missing info counts as null: null
            // before and after is no change, but null followed by a boss is one.
            if (Map.RegionRaidWorldMapInfo?.OpenDragon.Id == boss)
                continue;
            // An open lobby belongs to the boss that has gone, so it is closed before the icons
            // are redrawn.
            if (lobby.StageSlot != null)
            {
                lobby.Leave();
                UISystemDialog.ShowSlideMessage(TextKey.ErrorDragonRaidSeasonOver);
            }
            SetMapIcon();
            CheckSessionOffResult();
        }
    }

    public override void OnDisabled() => sky.Alive()?.SetActive(false);

    public void MakeContents()
    {
        SetMapIcon();
        SetBackGroundTexture();
    }

    public void SetMapIcon()
    {
        foreach (var icon in mapIconSlot)
        {
            icon.MakeSlot();
            // The loop variable is new for each icon, so each click passes its own island.
            icon.selectBtn.Clicked.Set(() => OnBtnStageMapIcon(icon));
        }
    }

    /// <summary>The raid's red light lies over the sky of the present difficulty.</summary>
    public void SetBackGroundTexture()
    {
        if (backgroundRoot == null)
            return;
        // The background for this difficulty may not be there yet. The method then calls itself
        // again with a delay of 0.2 while this world is active, and gives up once it isn't.
        if (Realms.difficultyBackgroundRoot[(int)Realms.currentDifficulty] is { } background)
        {
            World.Destroy(backgroundInstance);
            backgroundInstance = UGameStatices.AddWidgetChild(backgroundRoot, background);
        }
        else if (Object.ActiveInHierarchy)
            CallLater(nameof(SetBackGroundTexture), 0.2);
    }

    public void OnBtnStageMapIcon(StageInfoRegionRaidIconSlot? slot)
    {
        if (slot == null)
            return;
        // The order decides the message. A boss that isn't in play is announced as coming even
        // during the counting, and the counting is reported before the test for the boss of the
        // season.
        if (slot.IsLockMark())
            UISystemDialog.ShowSlideMessage(TextKey.ComingSoon);
        else if (lobby.IsSeasonCalculateTime)
            UISystemDialog.ShowSlideMessage(TextKey.ErrorDragonRaidSeasonCalculateTime);
        else if (!slot.IsOpenThema())
            UISystemDialog.ShowSlideMessage(TextKey.RaidBossComesAnotherWeek);
        else
        {
            Progress.adventureType = EAdventureType.RegionRaidMode;
            // Stored before the lobby opens, because a failed request may set it back to 0.
            Progress.stageRegionRaidButtonID = slot.StageID;
            SetBlur(slot);
            lobby.OpenWindow(REGION_RAID_VIEW.RankingInfo, slot);
        }
    }

    /// <summary>The icon whose lobby was open last.</summary>
    public StageInfoRegionRaidIconSlot? GetStageInoBase() => IconOf(Progress.stageRegionRaidButtonID);

    /// <summary>
    /// An icon without a stage table matches no id, as null differs from any number. The tables are
    /// loaded by MakeSlot, so SetMapIcon should have run before.
    /// </summary>
    StageInfoRegionRaidIconSlot? IconOf(int stage) => Array.Find(mapIconSlot, icon => icon.StageEnterTable?.id == stage);

    public void JumpingToTeamSettingStep() => Reopen(REGION_RAID_VIEW.TeamSetting);

    /// <summary>Opens the lobby that was open last, unless its season has ended meanwhile.</summary>
    public void Reopen(REGION_RAID_VIEW view)
    {
        // Goes through the same checks as a click, so a closed season gives its message and leaves
        // StageSlot null. The lobby opens on the ranking and is then switched to the team if
        // asked.
        OnBtnStageMapIcon(GetStageInoBase());
        if (lobby.StageSlot != null && view == REGION_RAID_VIEW.TeamSetting)
            lobby.SwapView(view);
    }

    /// <summary>Leaves only the chosen island in sight.</summary>
    public void SetBlur(StageInfoBase selected)
    {
        foreach (var icon in mapIconSlot)
            icon.Object.SetActive(icon == selected);
        Realms.infinityTowerMapIcon.Object.SetActive(false);
    }

    /// <summary>
    /// Reached from the lobby's closing, even while the map is being taken down, so the icons are
    /// checked and the other stage control is looked up first.
    /// </summary>
    public void DeleteBlur()
    {
        foreach (var icon in mapIconSlot)
            icon.Alive()?.Object.SetActive(true);
        if (World.Find<NormalStageCtrl>() is not { } realms)
            return;
        realms.infinityTowerMapIcon.Object.SetActive(true);
        realms.DeleteBlur();
    }

    /// <summary>
    /// Takes the icons from full alpha to none. They stay invisible until this world is enabled
    /// again.
    /// </summary>
    public void FadeIcons(float seconds)
    {
        var fade = icons.Object.GetOrAdd<TweenAlpha>();
        fade.From = 1;
        fade.To = 0;
        fade.Duration = seconds;
        fade.Replay();
    }

    public void SetFocusStageIcon(int stageId) => IconOf(stageId)?.AdjustCenterIcon();

    /// <summary>
    /// Brings the island of the season's boss near the middle, or does nothing without the raid's
    /// info.
    /// </summary>
    public void AdjustMapIcon()
    {
        if (Map.RegionRaidWorldMapInfo is { } info)
            SetFocusStageIcon(info.OpenDragon.Id);
    }

    /// <summary>On each arrival in this world: shows how the last season has ended, once.</summary>
    public void CheckSessionOffResult()
    {
        // Cleared on arrival, so that a counting noted earlier doesn't go on refusing clicks.
        lobby.IsSeasonCalculateTime = false;
        UGameProtocol.instance.Req_StageDragonRaidReward(
            answer =>
            {
                // The player may have left this world before the answer comes, in which case the
                // result isn't shown.
                if (answer is StageDragonRaidRewardRes { IsShowReward: true } result && Object.ActiveInHierarchy)
                    sessionResultCtrl.OpenWindow(result);
            },
            null
        );
    }

    /// <summary>A new season opens without a popup.</summary>
    public static void CheckSessionOpenPopup() { }
}
