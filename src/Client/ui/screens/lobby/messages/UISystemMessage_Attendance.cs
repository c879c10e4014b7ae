using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The attendance rewards: each running event has a window of its own, one after another. The rewards come by mail.
/// </summary>
public sealed class UISystemMessage_Attendance : UIBaseCtrl
{
    /// <summary>Pictures before weeks before months.</summary>
    public UIAttendanceView specialAttendanceManage,
        weekAttendanceManage,
        monthAttendanceManage;

    TaskHandle? showing;

    public bool IsShowAttendacnce() =>
        specialAttendanceManage.IsActivePopup() || weekAttendanceManage.IsActivePopup() || monthAttendanceManage.IsActivePopup();

    /// <summary>Those that the player has not seen today.</summary>
    public IEnumerator ShowAttendance()
    {
        var events = Player.attendanceInfoList?.FindAll(running => running.IsFirst);
        events?.ForEach(Report);
        return Show(events);
    }

    static void Report(AttendanceEventInfo running)
    {
        var layout = running.ExposureType switch
        {
            eExposureType.EXPOSURE_TYPE_1 => 2,
            eExposureType.EXPOSURE_TYPE_2 => 1,
            _ => 3,
        };
        var kind = running.AttendanceType == eAttendanceType.ATTENDANCE_STORED ? 1 : 2;
        KestrinLogAPI.AttendanceEvent($"{(int)running.UserType}-{layout}-{kind}", $"{running.CheckDay}");
    }

    /// <summary>All that run, asked anew on a new day.</summary>
    public void ShowAttendanceOnly()
    {
        if (showing is not { IsDone: false })
            showing = StartTask(ShowCurrent(_ => true));
    }

    /// <summary>The month's presents, to which the assistant leads when today's has not been fetched; with them, all that are new.</summary>
    public void OpenMonthAttendance()
    {
        if (showing is not { IsDone: false })
            showing = StartTask(ShowCurrent(running => running.IsFirst || running.ExposureType == eExposureType.EXPOSURE_TYPE_2));
    }

    IEnumerator ShowCurrent(Predicate<AttendanceEventInfo> isWanted)
    {
        if (Lobby.ServerCheckCtrl.IsAttendanceDue || Player.attendanceInfoList == null)
        {
            var isAnswered = false;
            UGameProtocol.instance.Req_AttendanceInfoReq(_ => isAnswered = true, () => isAnswered = true);
            while (!isAnswered)
                yield return null;
        }
        yield return Show(Player.attendanceInfoList?.FindAll(isWanted));
    }

    IEnumerator Show(List<AttendanceEventInfo>? events)
    {
        if (events == null)
            yield break;
        foreach (var running in events.OrderBy(running => running.ExposureType).ToArray())
        {
            var view = running.ExposureType switch
            {
                eExposureType.EXPOSURE_EXTRA => specialAttendanceManage,
                eExposureType.EXPOSURE_TYPE_1 => weekAttendanceManage,
                _ => monthAttendanceManage,
            };
            if (!view.Lives())
                continue;
            Player.netPlayerData.isHasMail |= running.IsFirst;
            running.IsFirst = false;
            yield return view.Show(running);
        }
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.ReDrawRunningPlayerResource();
    }
}
