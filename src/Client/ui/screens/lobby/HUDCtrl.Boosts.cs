/*
 * Keeps the lobby's boost buttons, content marks, ruby store button and event banner in step with
 * the boosts and events held by Player. SetBoost restarts one endless task, which sets them all
 * afresh and then sleeps until the next moment at which one of them can change. The only state
 * carried from pass to pass is whether the banner is active, which tells if its picture has been
 * requested.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>The lobby's boost buttons and marks, shown exactly as long as their boosts run.</summary>
public sealed partial class HUDCtrl
{
    /// <summary>
    /// Caps the sleep between two passes, and is also the remaining time from which the event's
    /// countdown is rewritten every second.
    /// </summary>
    const double LongestWait = 60; // seconds

    /// <summary>Holds the two buttons, as far as they are shown.</summary>
    public Grid boostGrid;
    public SceneObject boostBtn,
        regionBuffBtn,
        rubyStoreBtn;

    /// <summary>Marks on the buttons of content that a boost applies to.</summary>
    public SceneObject adventureBoostRoot,
        pvpBoostRoot;

    public SceneObject operationEventBannerRoot;
    public TextureWidget operationEventBannerTexture;
    public Label operationEventName,
        operationEventTime;
    public SceneObject? popularPackageRoot;

    /// <summary>Whenever the account's boosts have changed.</summary>
    public void SetBoost() => RestartTask(nameof(ShowBoosts));

    public void SetPopularPackage(bool isShow) => popularPackageRoot.Alive()?.SetActive(isShow);

    IEnumerator ShowBoosts()
    {
        // The server may have named another event, or its picture couldn't be had the last time.
        operationEventBannerRoot.SetActive(false);
        while (true)
        {
            var adventure = IsAdventureBoostEnable;
            var versus = Player.IsWorldEventEnable(eWorldEvent.INCREASE_HONOR_POINT_REWARD_PVP);
            // A running stage event counts as an adventure boost but is in neither list that
            // IsRemainBoostList searches, so the adventure flag is needed beside it.
            boostBtn.SetActive(adventure || versus || IsRemainBoostList);
            regionBuffBtn.SetActive(Player.buffNationList.Exists(Runs));
            // Comes after both buttons are switched, because the layout depends on which of them
            // are shown.
            boostGrid.Reposition();
            adventureBoostRoot.SetActive(adventure);
            pvpBoostRoot.SetActive(versus);
            rubyStoreBtn.SetActive(Player.IsWorldEventEnable(eWorldEvent.OPEN_RUBY_STORE));
            ShowOperationEvent();
            yield return Wait.Seconds(UntilNextChange());
        }
    }

    /// <summary>
    /// The ruby store event has its own button, so on its own it doesn't bring up the boost button.
    /// </summary>
    static bool IsRemainBoostList =>
        Player.boostList.Exists(Runs)
        || Player.worldEventList.Exists(running => running.EventID != eWorldEvent.OPEN_RUBY_STORE && Runs(running.EndDateTime));

    static bool IsAdventureBoostEnable =>
        Player.IsBoostEnable(eBoostOption.INCREASE_EXP_PER_UNIT_CLEAR_STAGE)
        || Player.IsBoostEnable(eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE)
        || Player.IsStageEventEnable();

    static bool Runs(_BOOST boost) => Runs(boost.EndDateTime);

    static bool Runs(DateTime end) => !Player.IsPassedDateTime(end);

    void ShowOperationEvent()
    {
        var isOn = Player.IsEnableOperationEvent;
        // The picture is requested only when the banner goes from hidden to shown; later passes
        // find it active and just rewrite the texts.
        if (isOn && !operationEventBannerRoot.ActiveSelf)
            Player.SetOperationEventBanner(
                operationEventBannerTexture,
                () => operationEventBannerTexture.Object.SetActive(operationEventBannerTexture.Picture != null)
            );
        operationEventBannerRoot.SetActive(isOn);
        if (!isOn)
            return;
        operationEventName.Text = Player.OperationEventItemName;
        var left = Player.OperationEventRemainTime;
        operationEventTime.Text = (
            left < 3600 ? MakeTimeLeftStr(left) : MakeTimeStrFromSeconds(left, true, true, false, false)
        ).Trim();
    }

    /// <summary>Seconds until something begins or ends, or until the event's time has to be written anew.</summary>
    static double UntilNextChange()
    {
        var now = Player.GetNowTime();
        var times = Player
            .boostList.Select(one => one.EndDateTime)
            .Concat(Player.buffNationList.Select(one => one.EndDateTime))
            .Concat(Player.worldEventList.Select(one => one.EndDateTime))
            .Concat(Player.stageEventList.Select(one => one.EndDateTime));
        // The beginning counts too, so that the banner appears when the event starts.
        if (Player.operationEvent is { } running)
            times = times.Append(running.BeginDateTime).Append(running.EndDateTime);
        // Past times are dropped, or Min would give a wait of zero or less. The appended value
        // keeps the sequence from being empty and caps the wait. With a boost ending in 25 seconds
        // and the event in 300, the candidates are 25, 300 and 60, so the wait is 25; with 40
        // seconds of the event left, a 1 is appended and wins.
        return times
            .Select(time => (Player.GetServerUtcTimeToNow(time) - now).TotalSeconds)
            .Where(left => left > 0)
            .Append(Player.OperationEventRemainTime is > 0 and <= LongestWait ? 1 : LongestWait)
            .Min();
    }
}
