/*
 * Counts a player's daily visits and mails the presents of the attendance events. Visit finds out
 * whether this is the day's first request and which events begin with it, then lets Show advance
 * and describe each event. The Attendance record carries the progress between requests: an event
 * must have been started with Begin before Show returns anything for it. Later requests on the
 * same day show the same events again but send no presents.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class AttendanceOperations
{
    /// <summary>
    /// Measured from midnight of the last visit, since Visit stores dates only. After a visit on
    /// the 1st at any hour, the player counts as returning from just after midnight on the 15th.
    /// </summary>
    static readonly TimeSpan Away = TimeSpan.FromDays(14);

    /// <param name="Group">Rows of the attendance table.</param>
    sealed record Event(int Group, eAttendanceUserType For, eExposureType Layout, int Title);

    /// <summary>Names of the weeks, each with the present at its end.</summary>
    static readonly int[] weeks = [2000025070, 2000025080, 2000025090, 2000025100];

    /// <summary>
    /// The group number selects the reward rows and is also the key of the saved progress, so
    /// renumbering would attach old visits to another event. For the two events other than Month,
    /// Title + 1 is sent as the content id.
    /// </summary>
    static readonly Event FirstWeek = new(1, eAttendanceUserType.USER_NEW, eExposureType.EXPOSURE_TYPE_1, 1900030010);
    static readonly Event Month = new(2, eAttendanceUserType.USER_PLAY, eExposureType.EXPOSURE_TYPE_2, 1900030020);
    static readonly Event Return = new(3, eAttendanceUserType.USER_RETURN, eExposureType.EXPOSURE_TYPE_1, 1900030030);

    /// <summary>The day's first request counts as attendance: its rewards are in the mailbox when the answer leaves.</summary>
    static AttendanceInfoRes Visit(Call call, AttendanceInfoReq request)
    {
        var state = call.Get<Attendance>();
        if (Calendar.IsFromWrongClock(state.LastVisit, call.Now))
        {
            // With today's date stored, this request no longer counts as the day's first, so it
            // sends no present; counting resumes tomorrow. The month's start is set directly
            // because Begin would also erase the visits.
            state.LastVisit = call.Now.Date;
            state.Begins[Month.Group] = FirstOfMonth(call.Now);
        }
        var isFirst = state.LastVisit < call.Now.Date;
        var isNewEvent = false;
        if (isFirst)
        {
            var isRegular = false;
            // The default date must be tested first: it also lies more than 14 days back, so a new
            // account would otherwise begin the returning player's event.
            if (state.LastVisit == default)
                state.Begin(FirstWeek.Group, call.Now);
            else if (call.Now - state.LastVisit > Away)
                state.Begin(Return.Group, call.Now);
            else
                isRegular = true;
            // The year is compared too, for a player who comes back in the same month of a later
            // year. A new account's default date differs in the year, so its month begins here as
            // well.
            if (state.LastVisit.Month != call.Now.Month || state.LastVisit.Year != call.Now.Year)
            {
                isNewEvent = isRegular;
                state.Begin(Month.Group, FirstOfMonth(call.Now));
            }
            // Only now may the old date go, because the tests above need it.
            state.LastVisit = call.Now.Date;
            call.Goals.Did(Goal.SignIn);
        }
        var answer = new AttendanceInfoRes
        {
            listAttendanceInfo =
            [
                .. new[] { FirstWeek, Month, Return }
                    .Select(running => Show(call, state, running, isFirst))
                    .OfType<AttendanceEventInfo>(),
            ],
        };
        if (isNewEvent)
            answer.listAttendanceInfo.Add(Announce(call));
        if (isFirst)
            Parcels.Deliver(call);
        return answer;
    }

    /// <summary>The picture of the month's event, for those who come regularly; the others have enough to read.</summary>
    static AttendanceEventInfo Announce(Call call)
    {
        var running = TokenEvent.Running(call);
        return new AttendanceEventInfo
        {
            Id = running.Id,
            IsFirst = true,
            UserType = eAttendanceUserType.USER_PLAY,
            AttendanceType = eAttendanceType.ATTENDANCE_EXTRA,
            ExposureType = eExposureType.EXPOSURE_EXTRA,
            TitleId = TextKey.NewThisMonth,
            Url = running.PopupImage,
            BeginDateTime = running.BeginDateTime,
            EndDateTime = running.EndDateTime,
        };
    }

    static DateTime FirstOfMonth(DateTime day) => new(day.Year, day.Month, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Changes the state as well as describing it: on the day's first request it raises the visits
    /// and mails a present, so call it once per event and request.
    /// </summary>
    static AttendanceEventInfo? Show(Call call, Attendance state, Event running, bool isFirst)
    {
        var days = call.Tables.GetAttendanceRewardTableList().FindAll(row => row.attendance_group == running.Group);
        if (!state.Begins.TryGetValue(running.Group, out var begin))
            return null;
        var visits = state.Visits.GetValueOrDefault(running.Group);
        if (isFirst && visits >= days.Count)
        {
            // All days are received: the event has ended for this player. Until the month is over, its presents can be looked at.
            if (running != Month)
                return null;
            // The finished month is shown as on a repeated visit, without another present.
            isFirst = false;
        }
        else if (isFirst)
        {
            // The row is taken by its position, so the table must list the days in order: the
            // third visit raises 2 to 3 and takes days[2].
            state.Visits[running.Group] = ++visits;
            var present = days[visits - 1];
            call.Post.Send(
                call.Account,
                eMailRecv.ATTENDANCE,
                (eTableType)present.attendance_reward_type,
                present.attendance_reward_id,
                present.attendance_reward_count
            );
        }
        else if (state.LastDays.GetValueOrDefault(running.Group) != call.Now.Date)
        {
            // On a repeated request, only events already shown today appear; one that ended on an
            // earlier day stays away.
            return null;
        }
        state.LastDays[running.Group] = call.Now.Date;
        // The end of a weekly event moves along with missed days: with 7 rows and 3 visits on the
        // 10th, it is midnight at the start of the 15th, which leaves four days for four presents.
        return new AttendanceEventInfo
        {
            Id = running.Group,
            IsFirst = isFirst,
            UserType = running.For,
            AttendanceType = running == Month ? eAttendanceType.ATTENDANCE_RELAY : eAttendanceType.ATTENDANCE_STORED,
            ExposureType = running.Layout,
            TitleId = running.Title,
            ContentIds = running == Month ? [.. weeks] : [running.Title + 1],
            AttendanceMainDate = [.. days.FindAll(row => row.attendance_date % 7 == 0).Select(row => row.id)],
            BeginDateTime = begin,
            CheckDay = (byte)visits,
            // Missed days wait; only the month ends by itself.
            EndDateTime = running == Month ? begin.AddMonths(1) : call.Now.Date.AddDays(days.Count - visits + 1),
            listAttendanceReward = days.ConvertAll(row => new AttendanceReward
            {
                attendanceDay = (byte)row.attendance_date,
                rewardType = (eTableType)row.attendance_reward_type,
                attendanceRewardId = row.attendance_reward_id,
                attendanceRewardCount = row.attendance_reward_count,
            }),
        };
    }
}

/// <summary>An account's visits, by the groups of the attendance table.</summary>
[Stored("Attendance")]
public sealed class Attendance
{
    public DateTime LastVisit { get; set; }
    public Dictionary<int, DateTime> Begins { get; set; } = [];
    /// <summary>
    /// Presents received since the event began, not days passed.
    /// </summary>
    public Dictionary<int, int> Visits { get; set; } = [];
    public Dictionary<int, DateTime> LastDays { get; set; } = [];

    /// <summary>
    /// Starts the event over from its first present, even if an earlier run was finished.
    /// </summary>
    public void Begin(int group, DateTime day)
    {
        Begins[group] = day.Date;
        Visits[group] = 0;
    }
}
