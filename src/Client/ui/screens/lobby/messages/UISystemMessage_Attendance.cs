using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// The attendance rewards: each running event has a window of its own, one after another. The rewards come by mail.
/// </summary>
public sealed class UISystemMessage_Attendance : UIBaseCtrl
{
    public UIAttendanceTypeWeek weekAttendanceManage;
    public UIAttendanceTypeMonth monthAttendanceManage;
    public UIAttendanceTypeSpecial specialAttendanceManage;

    /// <summary>Pictures before weeks before months. Those that are still to be shown are marked as first.</summary>
    List<AttendanceEventInfo> events = [];
    bool isShow;

    /// <summary>What the player has asked to see again.</summary>
    Predicate<AttendanceEventInfo> isWanted = _ => true;

    public bool IsShowAttendacnce() => isShow;

    /// <summary>Shows what the player has not seen today, and lets the other messages go on.</summary>
    public void ShowAttendance()
    {
        if (isShow)
            return;
        TakeNews();
        CheckShowAttendance();
    }

    void TakeNews()
    {
        SetEachAttendanceList();
        events.FindAll(running => running.IsFirst).ForEach(Report);
    }

    /// <summary>Closes a window that shows yesterday; those with the new day's presents follow.</summary>
    public void ShowNextDay(UIAttendanceView open)
    {
        if (InsertAttendance() == Packet.None)
            Follow();
        else
            UGameProtocol.instance.Req_AttendanceInfoReq(_ => Follow(), null);

        void Follow()
        {
            if (!open.Lives() || !open.IsActivePopup())
                return;
            TakeNews();
            open.CloseWindow();
        }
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

    /// <summary>Shows all that run.</summary>
    public void ShowAttendanceOnly() => ShowAgain(_ => true);

    /// <summary>The month's presents, to which the assistant leads; with them, all that are new.</summary>
    public void OpenMonthAttendance() => ShowAgain(running => running.ExposureType == eExposureType.EXPOSURE_TYPE_2);

    void ShowAgain(Predicate<AttendanceEventInfo> wanted)
    {
        isWanted = wanted;
        if (InsertAttendance() == Packet.None)
            ShowEtcAttendance();
        else
            UGameProtocol.instance.Req_AttendanceInfoReq(ResponseAttendanceSuccess, null);
    }

    /// <summary>The account knows the day's list now.</summary>
    public void ResponseAttendanceSuccess(object answer)
    {
        if (this.Lives())
            ShowEtcAttendance();
    }

    void ShowEtcAttendance()
    {
        if (isShow)
            return;
        SetEachAttendanceList();
        events.FindAll(isWanted).ForEach(running => running.IsFirst = true);
        CheckShowAttendance();
    }

    /// <summary>What to ask the server for: the list, once a day. Months are not compared.</summary>
    public static Packet InsertAttendance()
    {
        var last = Player.currentAttendanceDownDate;
        var now = Player.GetNowTime();
        return (last.Year, last.Day) == (now.Year, now.Day) ? Packet.None : Packet.AttendanceInfoReq;
    }

    /// <summary>Events without a window of their own are left out; the queue would wait for them for ever.</summary>
    void SetEachAttendanceList()
    {
        events =
        [
            .. (Player.attendanceInfoList ?? [])
                .Where(running => Enum.IsDefined(running.ExposureType))
                .OrderBy(running => running.ExposureType),
        ];
        Player.netPlayerData.isHasMail |= events.Exists(running => running.IsFirst);
    }

    public void OnConfirmAttendance() => CheckShowAttendance();

    void CheckShowAttendance()
    {
        if (events.Find(running => running.IsFirst) is not { } next)
        {
            EndAttendance();
            return;
        }
        StartAttendance();
        next.IsFirst = false;
        switch (next.ExposureType)
        {
            case eExposureType.EXPOSURE_EXTRA:
                specialAttendanceManage.ShowSpecialTypeAttendance(next);
                break;
            case eExposureType.EXPOSURE_TYPE_1:
                weekAttendanceManage.ShowWeekTypeAttendance(next);
                break;
            case eExposureType.EXPOSURE_TYPE_2:
                monthAttendanceManage.ShowMonthTypeAttendance(next);
                break;
        }
    }

    void StartAttendance() => SetShown(true);

    void SetShown(bool isShown)
    {
        isShow = isShown;
        UISystemMessage.HoldOthersBack(isShown);
    }

    /// <summary>The player has left the menus with a window open.</summary>
    public override void OnDestroyed()
    {
        if (isShow)
            SetShown(false);
        base.OnDestroyed();
    }

    void EndAttendance()
    {
        SetShown(false);
        if (Player.netPlayerData.isHasMail)
            GetUIBaseChildComponent<CommonTopMenuCtrl>()?.RefreshNewMailNotiAnimation();
        Above<UISystemMessageManager>()!.MoveNextStep_Attendance();
    }
}
