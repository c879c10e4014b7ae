using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class EventOperations
{
    /// <summary>The window's only page: the goals of the running events.</summary>
    const int Page = 1;
    const byte GoalsView = 1;

    static OperationEventRes TellEvent(Call call, OperationEventReq request) =>
        new() { ActiveOperationEvent = TokenEvent.Running(call) };

    static ImageEventListRes ListPages(Call call, ImageEventListReq request)
    {
        var week = Tally.Week(call.Now);
        return new ImageEventListRes
        {
            EventAchieveList =
            [
                new _EVENT_ACHIEVE
                {
                    nID = Page,
                    nEventAchieveGroup = Page,
                    nViewType = GoalsView,
                    szTitleUrl = "events/week_title.jpg",
                    szImgUrl = "events/week.jpg",
                    dtStartTime = week.Ticks,
                    dtEndTime = week.AddDays(7).Ticks,
                },
            ],
        };
    }

    static EventAchieveRes ListGoals(Call call, EventAchieveReq request) =>
        new() { EventAchieveInfoList = request.EventAchieveGroupId == Page ? call.Goals.Of(eAchieveGroupType.EVENT) : [] };
}
