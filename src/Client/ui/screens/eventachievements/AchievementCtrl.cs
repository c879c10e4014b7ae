/*
 * Shows the goals of the chosen event, counts down its time and handles the claiming of rewards.
 * MakeContents gets an event's button, shows or creates the page for it and restarts the
 * countdown. A successful claim updates the records, then the goal, then the event's button, and
 * ends by selecting the event again, which leads back to MakeContents.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.EventAchievements;

/// <summary>The page of the chosen event, the time that is left, and claims.</summary>
public sealed class AchievementCtrl : UIBaseCtrl
{
    /// <summary>The states of a record, by their numbers.</summary>
    public enum PROGRESS_STATE
    {
        Ing,
        Reward,
        Done,
    }

    public MainCtrl window;
    public SceneObject addParentZone;

    /// <summary>By <see cref="CategoryCtrl.CATEGORY_TYPE"/>.</summary>
    public SceneObject[] preSlot;

    /// <summary>
    /// One page for each event opened so far. Pages are hidden and reused, not rebuilt, until Clear
    /// drops them.
    /// </summary>
    readonly List<AchievementSlotBase> existingSlotList = [];
    CategorySlot? selectCategorySlot;

    public void MakeContents(CategorySlot slot)
    {
        selectCategorySlot = slot;
        MakeSlot(slot);
        RestartTask(nameof(ShowTime));
    }

    /// <summary>Drops the pages of events that are listed anew.</summary>
    public void Clear()
    {
        StopTask(nameof(ShowTime));
        window.localTimeLabel.Text = "";
        existingSlotList.DestroyCells();
    }

    void MakeSlot(CategorySlot category)
    {
        foreach (var page in existingSlotList)
            page.Object.SetActive(page.categorySlot == category);
        // A page made earlier is only sorted again if it has several goals. A new one needs a
        // template at the number of its type; where preSlot has none, no page appears.
        if (existingSlotList.Find(page => page.categorySlot == category) is { } made)
            (made as AchievementMultipleSlot)?.SortInSlot();
        else if (preSlot.ElementAtOrDefault((int)category.categoryType) is { } template)
            existingSlotList.AddCell(addParentZone, template).MakeSlot(category, this);
    }

    IEnumerator ShowTime()
    {
        // The end time is stored in ticks and converted once; the loop then compares it with the
        // current time.
        var end = Player.GetServerUtcTimeToNow(new DateTime(selectCategorySlot!.EventAchievementServerData.dtEndTime));
        while (true)
        {
            // Never below zero, so an event that is over stays at 0 days, 0 hours, 0 minutes. The
            // loop itself ends only when the task is stopped or restarted.
            var left = TimeSpan.FromTicks(Math.Max(0, (end - Player.GetNowTime()).Ticks));
            window.localTimeLabel.Text = ScreenParts.Text(
                TextKey.Remain_Time_With_Day_Hour_Minute,
                left.Days,
                left.Hours,
                left.Minutes
            );
            yield return Wait.Seconds(1);
        }
    }

    public void OnBtnReward(AchievementGoalSlot slot) =>
        slot.Claim.Send<AchieveRewardRes>(
            (done, refused) => UGameProtocol.instance.Req_AchieveReward([slot.achievementID], done, refused),
            answer => ResponseRewardSuccess(answer, slot)
        );

    void ResponseRewardSuccess(AchieveRewardRes res, AchievementGoalSlot getRewardSlot)
    {
        if (Tables.GetAchieveTable(getRewardSlot.achievementID) is { } row)
        {
            KestrinLogAPI.Event($"{row.achieve_reward_id}-{row.achieve_reward_count}");
            AccountReports.Rubies();
        }
        // The claimed goals leave the set of notices before the check below, so this also happens
        // when the page is already closed.
        Player.achieveManager.noticeEventAchievementSet.ExceptWith(res.listRewardAchieve.Select(claimed => claimed.achieveId));
        UGameStatices.Play2DSound(ESoundID.UI_Expedition_Get_Ruby);
        if (!this.Lives())
            return;
        // The goal and the event's records take over the answer before the refresh, because the
        // refresh sorts the page again.
        getRewardSlot.ResetAchievement(res);
        getRewardSlot.categorySlot?.UpdateNewMark(res);
        window.categoryCtrl.RefreshSelectSlot();
    }
}
