/*
 * Fills the events' window from a fixed table of pages, the clock and the player's goals, and
 * stores nothing itself. The list of pages gives each page's id as its group, and a request for
 * goals names that group to get the player's progress on them.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class EventOperations
{
    /// <summary>
    /// Goes to the client as a number, so the order counts: OneGoal is 2 and Goals is 3.
    /// </summary>
    enum View : byte
    {
        Picture = 1,
        OneGoal,
        Goals,
    }

    /// <param name="Name">Of its pictures in the folder "events".</param>
    sealed record Page(int Id, string Name, View View, params int[] Goals);

    /// <summary>The pages of the events' window.</summary>
    static readonly Page[] Pages =
    [
        new(1, "kettles", View.Goals, 6001, 6002, 6003),
        new(2, "buttons", View.Goals, 6004, 6005, 6006),
        new(3, "return", View.OneGoal, 6007),
        new(4, "festival", View.Picture),
    ];

    /// <summary>
    /// Worked out from the clock at each request, so an event is always running and its id changes
    /// with the month.
    /// </summary>
    static OperationEventRes TellEvent(Call call, OperationEventReq request) =>
        new() { ActiveOperationEvent = TokenEvent.Running(call) };

    static ImageEventListRes ListPages(Call call, ImageEventListReq request)
    {
        var week = Tally.Week(call.Now);
        return new ImageEventListRes
        {
            EventAchieveList =
            [
                .. Pages
                    .Where(page => IsShown(call, page))
                    .Select(page => new _EVENT_ACHIEVE
                    {
                        nID = page.Id,
                        nEventAchieveGroup = page.Id,
                        nViewType = (byte)page.View,
                        szTitleUrl = $"events/goals-{page.Name}-tab.png",
                        szImgUrl = $"events/goals-{page.Name}.png",
                        dtStartTime = week.Ticks,
                        dtEndTime = week.AddDays(7).Ticks,
                    }),
            ],
        };
    }

    /// <summary>The event stages take turns by the week. The page of those that are away shows only while a reward waits on it.</summary>
    static bool IsShown(Call call, Page page)
    {
        // The first goal decides for the whole page. A page without goals, such as "festival",
        // looks up 0; when no row is found, null differs from EventStage and the page is shown.
        var first = call.Tables.GetAchieveTable(page.Goals.FirstOrDefault());
        return first?.achieve_condition_type != (int)Goal.EventStage
            || new OpenStages(call).Now().Exists(open => open.StageGroupID == first.achieve_condition_value)
            || call.Goals.Of(eAchieveGroupType.EVENT)
                .Exists(goal =>
                    page.Goals.Contains(goal.achieveId) && goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD
                );
    }

    static EventAchieveRes ListGoals(Call call, EventAchieveReq request)
    {
        // An unknown group or a page without goals ends in an empty list, not in a refusal. Group
        // 3 leaves only goal 6007.
        var goals = Array.Find(Pages, page => page.Id == request.EventAchieveGroupId)?.Goals ?? [];
        return new()
        {
            EventAchieveInfoList = call.Goals.Of(eAchieveGroupType.EVENT).FindAll(goal => goals.Contains(goal.achieveId)),
        };
    }
}
